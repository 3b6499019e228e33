// How much a hit takes away or gives back: rolled attack, defence, dodge, critical hit, block, modifiers.
#pragma once

#include "battle/Battle.h"

namespace qv::fight {

// One amount for a target, and the text that the target shows with it.
struct DemageRecord {
    double demage = 0;  // negative hurts, positive heals
    std::string_view text{};
};
DemageRecord getAttackDemage(Battle&, UnitId attacker, UnitId target, bool great, int attack);

// Deals an attack to its targets. The soldiers of an army share one roll; every hero has his own.
void calculateAttackDemage(Battle&, const Attack&);

double convertValueToPercent(double rating, int level);
bool convertToBooleanByPercent(Battle&, double chance);

}  // namespace qv::fight
