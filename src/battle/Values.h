// The combat values of a unit, worked out anew at every question from its record and its effects.
#pragma once

#include <array>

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

// What comes of comparing two foes, with the words that appear over them for the effects that counted.
struct Compared {
    struct Word {
        UnitId over = 0;
        std::string_view text{};
    };
    double value = 0;
    std::array<Word, 5> words{};
    std::size_t count = 0;

    void add(double more, UnitId over, std::string_view text);
};
Compared getRDodgeValue(const Battle&, UnitId, UnitId opponent, bool great);
Compared getRBlockValue(const Battle&, UnitId, UnitId opponent, bool great);
Compared getRCritValue(const Battle&, UnitId, UnitId opponent, bool great);
Compared getRCritDemageValue(const Battle&, UnitId, UnitId opponent, bool great);
Compared getFinalDemagePercentValue(const Battle&, UnitId, UnitId opponent, bool great, int attack);

// Infantry beats archers, archers cavalry, cavalry mages, mages infantry.
bool checkRestrainByType(Kind attacker, Kind target);

// What control effects forbid.
bool getWalkEnable(const Battle&, UnitId);
bool getNormalAttackEnable(const Battle&, UnitId);
bool getSkillAttackEnable(const Battle&, UnitId);

// How many living armies have lined up against this one.
int getAttackingArmyNumber(const Battle&, const Army&);

}  // namespace qv::fight
