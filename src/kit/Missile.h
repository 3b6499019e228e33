// The arrow or spell of a normal attack on its way to whoever it hits.
#pragma once

#include "battle/TroopShots.h"
#include "engine/Node.h"

namespace qv {

struct Flight {
    fight::Point from, to;  // in the target's own area
    bool arc = false;       // rises and falls
    double seconds = 0.3;
    double scale = 1;  // of the shooter
};

void flyMissile(Node& target, const fight::TroopShot&, const Flight&);  // removes itself on arrival

}  // namespace qv
