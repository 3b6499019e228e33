// The land itself, as its file "world/ditu_2_bg.tmx" has it: which ground each cell shows, where trees and rocks stand,
// and where nobody can settle.
#pragma once

#include <cstdint>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "app/world/MapGeometry.h"

namespace qv {

class WorldLand {
public:
    explicit WorldLand(std::string_view file = "world/ditu_2_bg.tmx");  // missing: even ground without anything

    const MapGeometry& map() const { return map_; }
    int ground(MapXY) const;  // number of its picture; beyond the edge that of the border
    int tree(CellIdx) const;  // its number; 0: none
    bool closed(CellIdx c) const { return c.v > 0 && c.v < static_cast<int>(closed_.size()) && closed_[index(c)]; }

private:
    static std::size_t index(CellIdx c) { return static_cast<std::size_t>(c.v); }

    MapGeometry map_;
    int border_ = 19;
    std::vector<std::uint8_t> ground_;
    std::vector<bool> closed_;
    std::unordered_map<int, int> trees_;
};

}  // namespace qv
