#include "app/world/WorldLand.h"

#include <algorithm>

#include "base/Value.h"
#include "engine/Files.h"

namespace qv {

namespace {

int digit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    return c >= 'a' && c <= 'f' ? c - 'a' + 10 : 0;
}

}  // namespace

WorldLand::WorldLand(std::string_view file) {
    const auto text = Files::get().read(file);
    const Value land = text ? Value::parse(*text).value_or(Value()) : Value();
    if (const Value size = land["size"], tile = land["tile"]; size.at(0).num() > 0 && tile.at(0).num() > 0)
        map_ = {size.at(0).integer(), size.at(1).integer(), tile.at(0).integer(), tile.at(1).integer()};
    border_ = land["border"].integer(border_);
    ground_.assign(static_cast<std::size_t>(map_.w) * static_cast<std::size_t>(map_.h) + 1, 1);
    closed_.assign(ground_.size(), false);
    const auto wide = static_cast<std::size_t>(map_.w);
    for (std::size_t row = 0; row < std::min(land["ground"].size(), static_cast<std::size_t>(map_.h)); ++row) {
        const std::string line = land["ground"].at(row).text();
        for (std::size_t x = 0; x < std::min(wide, line.size() / 2); ++x)
            ground_[row * wide + x + 1] = static_cast<std::uint8_t>(16 * digit(line[2 * x]) + digit(line[2 * x + 1]));
    }
    for (const Value& cell : land["closed"].rows())
        if (const auto c = cell.integer(); c > 0 && static_cast<std::size_t>(c) < closed_.size())
            closed_[static_cast<std::size_t>(c)] = true;
    for (std::size_t i = 0; i + 1 < land["trees"].size(); i += 2)
        trees_[land["trees"].at(i).integer()] = land["trees"].at(i + 1).integer();
}

int WorldLand::ground(MapXY p) const { return map_.inMap(p) ? ground_[index(map_.mapXYTocIdx(p))] : border_; }

int WorldLand::tree(CellIdx c) const {
    const auto found = trees_.find(c.v);
    return found == trees_.end() ? 0 : found->second;
}

}  // namespace qv
