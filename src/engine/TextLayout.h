// Where the characters of a text stand. Needs no window, so texts can be measured before anything is drawn.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Font.h"
#include "engine/Geometry.h"

namespace qv {

enum class AlignX : std::uint8_t { Left, Middle, Right };
enum class AlignY : std::uint8_t { Top, Middle, Bottom };

struct TextStyle {
    float size = 18;
    Colour colour{};
    std::string font{};  // empty: the game's own
    float outline = 0;   // the text's size includes it on both sides
    Colour outlineColour = kBlack;
    float kerning = 0;  // extra space between characters, may be below 0
    Size box{};         // 0: as wide or high as the text; a width breaks lines between any two Chinese characters
    AlignX x = AlignX::Left;
    AlignY y = AlignY::Top;
    bool breakWords = true;  // off: lines break at blanks only
};

struct TextLayout {
    struct Character {
        const Font* font = nullptr;
        std::uint32_t glyph = 0;
        std::uint32_t at = 0;  // first byte in the text
        Vec2 pen;              // on the baseline, from the lower left corner of the text's size
    };

    Size size;
    std::vector<Character> characters;
};

// Bytes of the sign at the text's start that no line may begin with, such as a comma or a per cent; 0: it may.
std::size_t boundToLineBefore(std::string_view text);

TextLayout layOutText(std::string_view text, const TextStyle&);
Size textSize(std::string_view text, const TextStyle&);

// The start of a one-line text that fits into the room, broken where a reader expects it; at least one character.
struct FittingText {
    std::size_t bytes = 0;  // blanks at the break included
    float width = 0;        // without them
};
FittingText fitText(std::string_view text, const TextStyle&, float room);

}  // namespace qv
