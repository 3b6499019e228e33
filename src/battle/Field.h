// The field of a battle, and where and how large everybody stands on it. Rules and drawing share these numbers, and so
// do line-ups, the hospital and the map, which show armies as they will fight.
#pragma once

#include <cstdint>
#include <vector>

namespace qv::fight {

enum class Side : std::uint8_t { Left, Right };  // the player's, the opponent's
constexpr Side other(Side side) { return side == Side::Left ? Side::Right : Side::Left; }

struct Point {
    double x = 0, y = 0;  // points on the field, y upwards
};

inline constexpr double kFieldWidth = 1400, kFieldHeight = 440;
inline constexpr double kArmyWidth = 180, kArmyHeight = 100;  // the box of one army, a cell of the formation
inline constexpr double kSoldiersWidth = 150;                 // of that box; the rest is the hero's
inline constexpr double kTan25 = 0.46630765815499859;         // the field is seen at a slant of 25 degrees

// Scales of the art. A figure is drawn at this times getAngleScale of its place.
constexpr double getHeroScale(double aniScale = 1) { return 0.22 * aniScale; }
constexpr double getBingScale() { return 0.5; }

// Figures shrink from 1 at the front edge of the formation to 0.85 at the back.
constexpr double getAngleScale(double y) { return 1 - (y - 25) / (405 - 25) * 0.15; }
constexpr double getZOrder(double y) { return kFieldHeight - y; }  // whoever stands lower is drawn in front

inline constexpr int kMostSoldiers = 20;  // beside a hero

// Foot points in the box of an army, from its lower left corner. The soldiers fill column after column, the one next
// to the hero first; every row leans with the field.
Point heroPlace(Side, double heroWidth);
std::vector<Point> soldierPlaces(Side, int soldiers, int rows, int cols);

}  // namespace qv::fight
