// A normal attack of archers and mages hurts when its missile arrives.
#pragma once

#include "battle/Battle.h"
#include "battle/TroopShots.h"

namespace qv::fight {

// Lets the missile of a normal attack fly; gives the seconds until it arrives, 0 without one.
double shoot(Battle&, const Attack&);

}  // namespace qv::fight
