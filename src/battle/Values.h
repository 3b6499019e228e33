// The combat values of a unit, worked out anew at every question from its record and its effects.
// Values that compare two foes show a buffer text while they are asked, so ask each once per roll.
#pragma once

#include "battle/Battle.h"

namespace qv::fight {

double getOriginAtkValue(const Battle&, UnitId, bool great);
double getAtkValue(const Battle&, UnitId, bool great);
double getOriginPDefValue(const Battle&, UnitId);
double getOriginMDefValue(const Battle&, UnitId);
double getPDefValue(const Battle&, UnitId);
double getMDefValue(const Battle&, UnitId);
double getCritValue(const Battle&, UnitId);
double getAttackSpeedValue(const Battle&, UnitId);

double getRDodgeValue(Battle&, UnitId, UnitId opponent, bool great);
double getRBlockValue(Battle&, UnitId, UnitId opponent, bool great);
double getRCritValue(Battle&, UnitId, UnitId opponent, bool great);
double getRCritDemageValue(Battle&, UnitId, UnitId opponent, bool great);
double getFinalDemagePercentValue(Battle&, UnitId, UnitId opponent, bool great, int attack);

// Infantry beats archers, archers cavalry, cavalry mages, mages infantry.
bool checkRestrainByType(Kind attacker, Kind target);

// What control effects forbid.
bool getWalkEnable(const Battle&, UnitId);
bool getNormalAttackEnable(const Battle&, UnitId);
bool getSkillAttackEnable(const Battle&, UnitId);

// How many living armies have lined up against this one.
int getAttackingArmyNumber(const Battle&, const Army&);

}  // namespace qv::fight
