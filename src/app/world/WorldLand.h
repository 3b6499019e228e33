// The land itself, as its file "world/ditu_2_bg.tmx" has it: which ground each cell shows, where trees and rocks stand,
// and where nobody can settle.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "app/world/MapGeometry.h"
#include "base/Value.h"

namespace qv {

class WorldLand {
public:
    explicit WorldLand(std::string_view file = "world/ditu_2_bg.tmx");  // missing: even ground without anything

    const MapGeometry& map() const { return map_; }
    int ground(MapXY) const;                             // number of its picture; beyond the edge that of the border
    int tree(CellIdx c) const { return at(trees_, c); }  // its number; 0: none
    bool closed(CellIdx c) const { return at(closed_, c) != 0; }

private:
    using Cells = std::vector<std::uint8_t>;  // by number, from 1

    static int at(const Cells& cells, CellIdx c) {
        return c.v > 0 && c.v < static_cast<int>(cells.size()) ? cells[static_cast<std::size_t>(c.v)] : 0;
    }
    Cells read(const Value& rows, std::size_t digits, std::uint8_t otherwise) const;

    MapGeometry map_;
    int border_ = 19;
    Cells ground_, closed_, trees_;
};

}  // namespace qv
