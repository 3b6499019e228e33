// The missiles of archers and mages: how they look and fly.
#pragma once

#include <string_view>

#include "battle/Field.h"

namespace qv::fight {

struct TroopShot {
    int id = 0;
    std::string_view name;     // of its effect
    double speed = 0;          // points a second
    std::string_view picture;  // below "skill/"; a ".plist" plays without end while it flies
    double scale = 0;          // times the shooter's own factor
    double anchorX = 0.5;
    bool arc = false;      // long shots rise and fall
    bool preview = false;  // may be shown outside a battle
};
const TroopShot* findShot(int id);

// Control point of the arc from one point to another.
Point arcControl(Point from, Point to);

}  // namespace qv::fight
