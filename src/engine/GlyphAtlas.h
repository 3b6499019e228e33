// Drawn characters, packed into few textures. A character and its outline share one cell, so that a text needs one
// quad a character: the colour of the text tints the white face and leaves the black outline as it is.
#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "base/Single.h"
#include "engine/Font.h"
#include "engine/Geometry.h"
#include "engine/Texture.h"

namespace qv {

class GlyphAtlas : public Single<GlyphAtlas> {
public:
    struct Cell {
        const Texture* page = nullptr;  // null: nothing to draw, as for a blank
        Rect place;                     // points, from the pen
        Rect part;                      // share of the page, from its upper left corner
    };
    struct Look {
        float size = 0, outline = 0;
        Colour face = kWhite, edge = kBlack;  // other outlines than black are drawn with the colours in the cell
    };

    explicit GlyphAtlas(float density = 1) : density_(density) {}  // pixels of the screen in a point

    Cell cell(const Font&, std::uint32_t glyph, const Look&);
    float density() const { return density_; }
    void setDensity(float);

    // Cells are good until this changes; what was already handed to the painter stays until the frame is drawn.
    unsigned generation() const { return generation_; }
    void frameDrawn() { retired_.clear(); }

private:
    struct Key {
        const Font* font;
        std::uint32_t glyph, size, outline;
        Colour face, edge;
        bool operator==(const Key&) const = default;
    };
    struct Hash {
        std::size_t operator()(const Key&) const;
    };

    Cell draw(const Font&, std::uint32_t glyph, const Look&);
    bool place(int w, int h);  // at x_, y_ of the last page
    std::size_t mostPages() const;
    void startAgain();

    float density_;
    unsigned generation_ = 1;
    std::unordered_map<Key, Cell, Hash> cells_;
    std::vector<std::unique_ptr<Texture>> pages_, retired_;
    int x_ = 0, y_ = 0, rowHeight_ = 0;
};

}  // namespace qv
