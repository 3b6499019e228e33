// Other lords who march on the city. The lord sees them coming: `raid` in his record says who, and until when.
#pragma once

#include "practice/server/Server.h"
#include "practice/server/arena/Rivals.h"

namespace qv {

Value armyOf(const std::vector<Fighter>&);  // as reports list heroes and soldiers
void beginRaid(Call&, double seconds);
double defenceOf(const Value& lord);  // of his city, without helpers
Value raidEntry(Call&);               // as the map draws the army that comes; absent: none does

}  // namespace qv
