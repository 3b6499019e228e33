#include "engine/Label.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "base/Utf8.h"
#include "engine/GlyphAtlas.h"
#include "engine/Painter.h"

namespace qv {

namespace {

Colour tinted(Colour c, Colour by) {
    const auto part = [](int a, int b) { return static_cast<std::uint8_t>((a * b + 127) / 255); };
    return {part(c.r, by.r), part(c.g, by.g), part(c.b, by.b), part(c.a, by.a)};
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

void Label::findLines() {
    const auto& characters = layout_.characters;
    lines_.clear();
    for (std::size_t i = 0; i < characters.size(); ++i) {
        if (i == 0 || characters[i].pen.y != characters[i - 1].pen.y) lines_.push_back({i, i});
        ++lines_.back().end;
    }
    quads_.assign(characters.size(), {});
}

// Generously, since characters may reach over their line.
Rect Label::around(const Line& line) const {
    const Vec2 first = layout_.characters[line.first].pen, last = layout_.characters[line.end - 1].pen;
    const float reach = 1.5f * style_.size + style_.outline;
    return {first.x - reach, first.y - reach, last.x - first.x + 2 * reach, 2 * reach};
}

void Label::fetch(const Line& line, GlyphAtlas& atlas) {
    GlyphAtlas::Look look{.size = style_.size, .outline = style_.outline};
    if (style_.outline > 0 && !isBlack(style_.outlineColour)) {
        look.face = style_.colour;
        look.edge = style_.outlineColour;
    }
    float faceEnd = -std::numeric_limits<float>::max();  // of the character before
    for (std::size_t i = line.first; i < line.end; ++i) {
        const auto& character = layout_.characters[i];
        const GlyphAtlas::Cell cell = atlas.cell(*character.font, character.glyph, look);
        if (!cell.page) continue;
        Rect place = cell.place, part = cell.part;
        place.x += character.pen.x;
        place.y += character.pen.y;
        if (style_.outline > 0) {
            // The outline must not darken the neighbour's face.
            const float cut = std::clamp(faceEnd - place.x, 0.0f, style_.outline), share = cut / place.w * part.w;
            place.x += cut;
            place.w -= cut;
            part.x += share;
            part.w -= share;
        }
        faceEnd = place.x + place.w - style_.outline;
        quads_[i] = {cell.page, place, part};
    }
}

void Label::draw(Painter& painter) {
    GlyphAtlas* atlas = GlyphAtlas::find();
    if (!atlas) return;
    if (generation_ != atlas->generation()) {
        generation_ = atlas->generation();
        findLines();
    }

    const bool coloured = style_.outline > 0 && !isBlack(style_.outlineColour);  // the cells have the colours
    const Colour shown = coloured ? shownColour() : tinted(style_.colour, shownColour());
    const Transform place = sharpened(world(), atlas->density());
    for (Line& line : lines_) {
        if (painter.hides(place.box(around(line)))) continue;
        if (!std::exchange(line.fetched, true)) fetch(line, *atlas);
        for (std::size_t i = line.first; i < line.end; ++i)
            if (const Quad& quad = quads_[i]; quad.page)
                painter.box(*quad.page, place, quad.place, quad.part, shown, program());
    }
}

}  // namespace qv
