#include "engine/Label.h"

#include <algorithm>
#include <cmath>

#include "base/Utf8.h"
#include "engine/GlyphAtlas.h"
#include "engine/Painter.h"

namespace qv {

namespace {

Colour tinted(Colour c, Colour by) {
    const auto part = [](int a, int b) { return static_cast<std::uint8_t>((a * b + 127) / 255); };
    return {part(c.r, by.r), part(c.g, by.g), part(c.b, by.b), part(c.a, by.a)};
}

// Data name colours by their purest values, which glare on a screen. These are the game's tones for them.
Colour toned(Colour c) {
    struct Tone {
        Colour named, shown;
    };
    constexpr Tone kTones[] = {{{255, 0, 0}, {255, 106, 82}},
                               {{0, 255, 0}, {124, 232, 106}},
                               {{0, 255, 255}, {98, 218, 255}},
                               {{255, 0, 255}, {224, 140, 255}},
                               {{255, 255, 0}, {255, 214, 90}}};
    for (const Tone& tone : kTones)
        if (c.r == tone.named.r && c.g == tone.named.g && c.b == tone.named.b)
            return {tone.shown.r, tone.shown.g, tone.shown.b, c.a};
    return c;
}

bool isBlack(Colour c) { return c == kBlack; }

// Characters are sharp only when their pixels meet the screen's.
Transform sharpened(Transform t, float density) {
    if (t.a == 1 && t.d == 1 && t.b == 0 && t.c == 0) {
        t.tx = std::round(t.tx * density) / density;
        t.ty = std::round(t.ty * density) / density;
    }
    return t;
}

}  // namespace

Label::Label(std::string_view text, float size) : Label(text, TextStyle{.size = size}) {}

Label::Label(std::string_view text, TextStyle style) : text_(repairUtf8(std::string(text))), style_(std::move(style)) {
    setAnchor({0.5f, 0.5f});
    layOut();
}

void Label::setText(std::string_view text) {
    if (text_ == text) return;
    text_ = repairUtf8(std::string(text));
    layOut();
}

void Label::setStyle(TextStyle style) {
    style_ = std::move(style);
    layOut();
}

void Label::setTextColour(Colour colour) {
    style_.colour = colour;
    if (!isBlack(style_.outlineColour)) generation_ = 0;
}

void Label::setFontSize(float size) {
    style_.size = size;
    layOut();
}

void Label::setBox(Size box, AlignX x, AlignY y) {
    style_.box = box;
    style_.x = x;
    style_.y = y;
    layOut();
}

void Label::layOut() {
    layout_ = layOutText(text_, style_);
    generation_ = 0;
    setSize(layout_.size);
}

void Label::fetchCells(GlyphAtlas& atlas) {
    generation_ = atlas.generation();
    quads_.clear();
    GlyphAtlas::Look look{.size = style_.size, .outline = style_.outline};
    if (style_.outline > 0 && !isBlack(style_.outlineColour)) {
        look.face = toned(style_.colour);
        look.edge = style_.outlineColour;
    }
    float faceEnd = 0, line = -1;  // of the character before
    for (const auto& character : layout_.characters) {
        const GlyphAtlas::Cell cell = atlas.cell(*character.font, character.glyph, look);
        if (!cell.page) continue;
        Rect place = cell.place, part = cell.part;
        place.x += character.pen.x;
        place.y += character.pen.y;
        if (character.pen.y == line && style_.outline > 0) {
            // The outline must not darken the neighbour's face.
            const float cut = std::clamp(faceEnd - place.x, 0.0f, style_.outline), share = cut / place.w * part.w;
            place.x += cut;
            place.w -= cut;
            part.x += share;
            part.w -= share;
        }
        line = character.pen.y;
        faceEnd = place.x + place.w - style_.outline;
        quads_.push_back({cell.page, place, part});
    }
}

void Label::draw(Painter& painter) {
    GlyphAtlas* atlas = GlyphAtlas::find();
    if (!atlas) return;
    if (generation_ != atlas->generation()) fetchCells(*atlas);

    const bool coloured = style_.outline > 0 && !isBlack(style_.outlineColour);  // the cells have the colours
    const Colour shown = coloured ? shownColour() : tinted(toned(style_.colour), shownColour());
    const Transform place = sharpened(world(), atlas->density());
    for (const Quad& quad : quads_) painter.box(*quad.page, place, quad.place, quad.part, shown, program());
}

}  // namespace qv
