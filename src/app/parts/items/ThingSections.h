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
void addSectionLines(Column&, const std::string& title, const Value& lines, Colour values);  // nothing without lines

enum class LockedGems : std::uint8_t { Hidden, Shown };

// Equipment: `base`, `other_base` and `stone_list`.
std::unique_ptr<Node> createThingSections(const Value& thing, float width, LockedGems = LockedGems::Hidden);
// A gem: `base`, and where it can be set.
std::unique_ptr<Node> createGemSections(const Value& gem, float width);

}  // namespace qv
