// Blood lost and won, with everything that shields, reflects or saves; death and revival.
#pragma once

#include "battle/Battle.h"

namespace qv::fight {

struct BloodChange {
    double demage = 0;               // negative hurts, positive heals
    std::string_view text{};         // shown on the unit: dodge, trap or block
    const Attack* attack = nullptr;  // empty: nobody's attack, so there is nobody to answer
    bool passedOn = false;           // was reflected or shared before: taken, but not passed on again
};
void calculateBlood(Battle&, UnitId, BloodChange);

// Raises the most blood a unit can have and what it has by the same amount.
void addMaxBlood(Battle&, UnitId, double amount);

// In per cent, as it is shown: rounded up, so that it is nothing only when nobody stands.
double shareLeft(const SideState&);

void revive(Battle&, UnitId, double blood);

}  // namespace qv::fight
