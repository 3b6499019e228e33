#include "engine/TextLayout.h"

#include <algorithm>
#include <cmath>

#include "base/TextTools.h"
#include "base/Utf8.h"

namespace qv {

namespace {

constexpr std::u32string_view kNotFirst = U"，。、；：！？）》」』】〉”’…—～·,.;:!?)]}%";
constexpr std::u32string_view kNotLast = U"（《「『【〈“‘([{";

// Letters and digits of western scripts, which read badly when torn apart.
bool isWordPart(char32_t code) {
    return (code >= U'0' && code <= U'9') || (code >= U'A' && code <= U'Z') || (code >= U'a' && code <= U'z') ||
           (code >= 0xC0 && code < 0x2000);
}

bool mayBreak(char32_t before, char32_t after, bool breakWords) {
    if (before == U' ') return after != U' ';
    if (!breakWords) return false;
    if (isWordPart(before) && isWordPart(after)) return false;
    return kNotFirst.find(after) == kNotFirst.npos && kNotLast.find(before) == kNotLast.npos;
}

struct Character {
    Font::Glyph glyph;
    char32_t code;
};

struct Line {
    std::size_t first = 0, end = 0;
    float width = 0;
};

// One paragraph, which begins at that byte of the text. Tabs are blanks; other control characters, such as the line
// ends of some systems, take no room.
void addCharacters(
    std::vector<Character>& characters, std::string_view paragraph, std::size_t start, const TextStyle& style) {
    std::string untabbed;
    if (paragraph.find('\t') != paragraph.npos) paragraph = untabbed = replaceAll(std::string(paragraph), "\t", " ");
    for (Font::Glyph glyph : Font::named(style.font).shape(paragraph, style.size)) {
        const char32_t code = Characters(paragraph.substr(glyph.at)).begin()->code;
        if (code < U' ' || takesNoRoom(code)) continue;
        glyph.at += static_cast<std::uint32_t>(start);
        characters.push_back({glyph, code});
    }
}

// The end of the line that begins at `first` and has that much room. A letter may be put together from several glyphs
// and is never torn apart.
std::size_t lineEnd(const std::vector<Character>& text, std::size_t first, float room, const TextStyle& style) {
    std::size_t chance = first, letter = first;  // the last place where the line may end; where the letter begins
    float pen = 0;
    for (std::size_t i = first; i < text.size(); ++i) {
        if (i > first && text[i].glyph.at != text[i - 1].glyph.at) {
            letter = i;
            if (mayBreak(text[i - 1].code, text[i].code, style.breakWords)) chance = i;
        }
        const float right = pen + text[i].glyph.advance;
        if (right > room && text[i].code != U' ') {
            if (chance > first) return chance;
            if (letter > first && style.breakWords) return letter;  // a word longer than the line
        }
        pen = right + style.kerning;
    }
    return text.size();
}

// Blanks at which a line was broken hang over its end.
float lineWidth(const std::vector<Character>& text, std::size_t first, std::size_t end, float kerning) {
    if (end < text.size())
        while (end > first && text[end - 1].code == U' ') --end;
    float width = 0;
    for (std::size_t i = first; i < end; ++i) width += text[i].glyph.advance + kerning;
    return first < end ? width - kerning : 0;
}

bool isInside(char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; }  // a character of several

float share(AlignX x) { return x == AlignX::Left ? 0 : x == AlignX::Middle ? 0.5f : 1; }
float share(AlignY y) { return y == AlignY::Top ? 0 : y == AlignY::Middle ? 0.5f : 1; }

}  // namespace

std::size_t boundToLineBefore(std::string_view text) {
    if (text.empty() || kNotFirst.find(Characters(text).begin()->code) == kNotFirst.npos) return 0;
    std::size_t bytes = 1;
    while (bytes < text.size() && isInside(text[bytes])) ++bytes;
    return bytes;
}

TextLayout layOutText(std::string_view text, const TextStyle& style) {
    TextLayout layout;
    const float edges = 2 * style.outline;
    const float room = style.box.w > 0 ? std::max(style.box.w - edges, 1.0f) : 0;

    std::vector<Character> characters;
    std::vector<Line> lines;
    for (std::size_t start = 0; !text.empty() && start <= text.size();) {
        const std::size_t end = std::min(text.find('\n', start), text.size());
        std::size_t first = characters.size();
        addCharacters(characters, text.substr(start, end - start), start, style);
        do {
            const std::size_t next = room > 0 ? lineEnd(characters, first, room, style) : characters.size();
            lines.push_back({first, next, lineWidth(characters, first, next, style.kerning)});
            first = next;
        } while (first < characters.size());
        start = end + 1;
    }

    const float lineHeight = Font::lineHeight(style.size);
    float width = 0, height = 0;
    for (const Line& line : lines) width = std::max(width, line.width);
    if (!lines.empty()) {
        width += edges;
        height = lineHeight * static_cast<float>(lines.size()) + edges;
    }
    layout.size = {style.box.w > 0 ? style.box.w : width, style.box.h > 0 ? style.box.h : height};

    float top = layout.size.h - std::round((layout.size.h - height) * share(style.y)) - style.outline;
    layout.characters.reserve(characters.size());
    for (const Line& line : lines) {
        float x = style.outline + std::round((layout.size.w - edges - line.width) * share(style.x));
        for (std::size_t i = line.first; i < line.end; ++i) {
            const Font::Glyph& glyph = characters[i].glyph;
            layout.characters.push_back({glyph.font, glyph.index, glyph.at, {x, top - Font::baseline(style.size)}});
            x += glyph.advance + style.kerning;
        }
        top -= lineHeight;
    }
    return layout;
}

Size textSize(std::string_view text, const TextStyle& style) { return layOutText(text, style).size; }

// Of a long text, which is asked for line by line, only the beginning is laid out.
FittingText fitText(std::string_view text, const TextStyle& style, float room) {
    const float edges = 2 * style.outline;
    for (std::size_t length = 256;; length *= 2) {
        std::string_view beginning = text.substr(0, length);
        while (beginning.size() < text.size() && isInside(text[beginning.size()])) beginning.remove_suffix(1);
        std::vector<Character> characters;
        addCharacters(characters, beginning, 0, style);
        const std::size_t end = lineEnd(characters, 0, room - edges, style);
        if (end == characters.size() && beginning.size() < text.size()) continue;
        return {
            end < characters.size() ? characters[end].glyph.at : text.size(),
            lineWidth(characters, 0, end, style.kerning) + edges};
    }
}

}  // namespace qv
