// Where an army meets its foe: who fights, what it costs, and what each lord takes home.
#pragma once

#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Reports.h"

namespace qv {

void clash(Call&, Value march);                     // at its target; with all who came along
Fallen comeBack(Call&, Value march, double share);  // from another lord's city, where so many have fallen

}  // namespace qv
