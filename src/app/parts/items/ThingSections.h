// What a thing gives, written in ink: titled sections of lines, and the gems that are set into it. For a parchment
// back.
#pragma once

#include <memory>
#include <string>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Column;

inline constexpr Colour kInk{42, 22, 8};
Colour inkOfQuality(int quality);  // as names are coloured, but to be read on parchment

void addSectionTitle(Column&, const std::string& title);
// Nothing without lines. The values stand in a column `from` here, or if that is 0, right behind their titles.
void addSectionLines(
    Column&, const std::string& title, const Value& lines, Colour values, float from = 110, float gap = 10);

// Which names stand in the lines of gems: those of all places, of places with a gem, or the gems' own. Locked places
// have a line with the last only.
enum class GemLines : std::uint8_t { Places, SetPlaces, Gems, GemsAndLocked };

// Equipment: `base`, `other_base` and `stone_list`.
std::unique_ptr<Node> createThingSections(const Value& thing, float width, GemLines);
// A gem: `base`, and where it can be set.
std::unique_ptr<Node> createGemSections(const Value& gem, float width);

}  // namespace qv
