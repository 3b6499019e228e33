// The great beast that a guild calls to the world map.
#pragma once

#include "practice/server/Server.h"

namespace qv {

bool bossWaits(const Value& guild, double now);  // to be called
// By the lord, with this share of all its life. Gives how many per cent it has lost by him.
double hurtBeast(Call&, Value boss, double share);

}  // namespace qv
