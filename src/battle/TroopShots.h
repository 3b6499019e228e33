// The missiles of archers and mages: how they look and fly.
#pragma once

#include <string_view>

#include "battle/FightRecord.h"

namespace qv::fight {

struct TroopShot {
    int id = 0;
    std::string_view name;     // of its effect
    double speed = 0;          // points a second
    std::string_view picture;  // below "skill/"; a ".plist" plays without end while it flies
    double scale = 0;          // times the shooter's own factor
    double anchorX = 0.5;
    bool arc = false;  // long shots rise and fall
};
const TroopShot* findShot(int id);

// What armies on the map shoot, by the player's own people. Null for who fights hand to hand.
const TroopShot* shotOnMap(Kind, bool hero, bool human);

struct ShotCourse {
    bool arc = false;
    double seconds = 0;
};
// `bodies`: how much of the way lies within shooter and target.
ShotCourse shotCourse(const TroopShot&, Point from, Point to, double bodies = 0);

// Control point of the arc from one point to another.
Point arcControl(Point from, Point to);

}  // namespace qv::fight
