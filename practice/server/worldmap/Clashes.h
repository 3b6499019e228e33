// Where an army meets its foe: who fights, what it costs, and what each lord takes home.
#pragma once

#include "practice/server/worldmap/Marches.h"

namespace qv {

void clash(Call&, Value march);  // at its target; with all who came along
std::vector<Fighter> fightersIn(const Value& lord, const Value& march);

// Some fall; of these most get up again and march on, the others lie in the infirmary.
struct Fallen {
    int wounded = 0, recovered = 0;
};
Fallen loseTroops(Call&, Value march, double share);

}  // namespace qv
