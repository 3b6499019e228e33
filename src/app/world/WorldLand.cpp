#include "app/world/WorldLand.h"

#include <algorithm>
#include <array>

#include "engine/Files.h"

namespace qv {

namespace {

// By character, as there are more than a million of them; 0 for what is none.
constexpr auto kDigits = [] {
    std::array<std::uint8_t, 256> digits{};
    for (std::uint8_t i = 0; i < 16; ++i) digits[static_cast<std::uint8_t>("0123456789abcdef"[i])] = i;
    return digits;
}();

}  // namespace

WorldLand::WorldLand(std::string_view file) {
    const auto text = Files::get().read(file);
    const Value land = text ? Value::parse(*text).value_or(Value()) : Value();
    if (const Value size = land["size"], tile = land["tile"]; size.at(0).num() > 0 && tile.at(0).num() > 0)
        map_ = {size.at(0).integer(), size.at(1).integer(), tile.at(0).integer(), tile.at(1).integer()};
    border_ = land["border"].integer(border_);
    ground_ = read(land["ground"], 2, 1);
    closed_ = read(land["closed"], 1, 0);
    trees_ = read(land["trees"], 2, 0);
}

// A text for each row of the map, some hexadecimal digits for each cell.
WorldLand::Cells WorldLand::read(const Value& rows, std::size_t digits, std::uint8_t otherwise) const {
    const auto wide = static_cast<std::size_t>(map_.w), high = static_cast<std::size_t>(map_.h);
    Cells cells(wide * high + 1, otherwise);
    for (std::size_t row = 0; row < std::min(rows.size(), high); ++row) {
        const std::string line = rows.at(row).text();
        const std::size_t known = std::min(wide, line.size() / digits);
        for (std::size_t x = 0; x < known; ++x) {
            int number = 0;
            for (std::size_t i = 0; i < digits; ++i)
                number = 16 * number + kDigits[static_cast<std::uint8_t>(line[digits * x + i])];
            cells[row * wide + x + 1] = static_cast<std::uint8_t>(number);
        }
    }
    return cells;
}

int WorldLand::ground(MapXY p) const { return map_.inMap(p) ? at(ground_, map_.mapXYTocIdx(p)) : border_; }

}  // namespace qv
