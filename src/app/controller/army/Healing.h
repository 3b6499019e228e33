// What it takes to heal the chosen of the wounded: goods and time, or gems to have it done at once.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

struct HealingCost {
    double goods = 0, seconds = 0;
    double gems = 0;
};

// `troops` carry `choose_num`; `cardinal` holds the factor, exponent and base of the gems for the goods and for time.
HealingCost healingCost(const Value& troops, const Value& cardinal);
std::string chosenTroops(const Value& troops);  // "1203:50|1207:8"

}  // namespace qv
