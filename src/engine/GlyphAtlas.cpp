#include "engine/GlyphAtlas.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <iterator>

namespace qv {

namespace {

constexpr int kPageSide = 1024;
constexpr int kGap = 1;  // clear pixels between cells, for scaled texts

std::uint32_t bits(Colour c) { return std::bit_cast<std::uint32_t>(c); }

// Both colours are multiplied by how much of the pixel they cover; the face covers the outline.
void mix(std::uint8_t* pixel, int face, int whole, const GlyphAtlas::Look& look) {
    const int edge = std::max(whole - face, 0);
    const auto part = [&](int f, int e) {
        return static_cast<std::uint8_t>((f * face * look.face.a + e * edge * look.edge.a + 255 * 127) / (255 * 255));
    };
    pixel[0] = part(look.face.r, look.edge.r);
    pixel[1] = part(look.face.g, look.edge.g);
    pixel[2] = part(look.face.b, look.edge.b);
    pixel[3] = part(255, 255);
}

}  // namespace

std::size_t GlyphAtlas::Hash::operator()(const Key& key) const {
    std::uint64_t mixed = reinterpret_cast<std::uintptr_t>(key.font);
    for (const std::uint32_t part : {key.glyph, key.size << 10 | key.outline, bits(key.face), bits(key.edge)})
        mixed = (mixed ^ part) * 0x9E3779B97F4A7C15u;
    return static_cast<std::size_t>(mixed ^ mixed >> 32);
}

void GlyphAtlas::setDensity(float density) {
    if (density_ == density) return;
    density_ = density;
    startAgain();
}

GlyphAtlas::Cell GlyphAtlas::cell(const Font& font, std::uint32_t glyph, const Look& look) {
    const auto fixed = [](float size) { return static_cast<std::uint32_t>(std::lround(size * 16)); };
    const Key key{&font, glyph, fixed(look.size), fixed(look.outline), look.face, look.edge};
    if (const auto known = cells_.find(key); known != cells_.end()) return known->second;
    const Cell made = draw(font, glyph, look);
    return cells_[key] = made;
}

GlyphAtlas::Cell GlyphAtlas::draw(const Font& font, std::uint32_t glyph, const Look& look) {
    const Font::Picture drawn = font.draw(glyph, look.size * density_, look.outline * density_);
    if (drawn.w <= 0 || drawn.h <= 0 || !place(drawn.w + kGap, drawn.h + kGap)) return {};

    Picture picture(drawn.w, drawn.h);
    const auto& whole = drawn.whole.empty() ? drawn.face : drawn.whole;
    for (std::size_t i = 0; i < drawn.face.size(); ++i) mix(&picture.pixels[i * 4], drawn.face[i], whole[i], look);
    pages_.back()->put(x_, y_, std::move(picture));

    constexpr float kPart = 1.0f / kPageSide;
    const auto w = static_cast<float>(drawn.w), h = static_cast<float>(drawn.h);
    const auto left = static_cast<float>(drawn.left), bottom = static_cast<float>(drawn.top - drawn.h);
    const Cell cell{
        pages_.back().get(),
        {left / density_, bottom / density_, w / density_, h / density_},
        {static_cast<float>(x_) * kPart, static_cast<float>(y_) * kPart, w * kPart, h * kPart}};
    x_ += drawn.w + kGap;
    return cell;
}

// Room for some screens full of characters, so that no frame needs more than there is.
std::size_t GlyphAtlas::mostPages() const {
    constexpr float kLeast = 6, kScreens = 2.5f;
    return static_cast<std::size_t>(std::max(kLeast, std::ceil(kScreens * density_ * density_)));
}

bool GlyphAtlas::place(int w, int h) {
    if (w > kPageSide || h > kPageSide) return false;
    if (x_ + w > kPageSide) {
        x_ = 0;
        y_ += rowHeight_;
        rowHeight_ = 0;
    }
    if (pages_.empty() || y_ + h > kPageSide) {
        if (pages_.size() >= mostPages()) startAgain();
        pages_.push_back(std::make_unique<Texture>(kPageSide, kPageSide));
        x_ = y_ = rowHeight_ = 0;
    }
    rowHeight_ = std::max(rowHeight_, h);
    return true;
}

void GlyphAtlas::startAgain() {
    ++generation_;
    cells_.clear();
    // Quads of this frame may still wait to be drawn from them.
    std::ranges::move(pages_, std::back_inserter(retired_));
    pages_.clear();
}

}  // namespace qv
