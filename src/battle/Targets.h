// Whom an attack hits. Each `attack_tag` from 1001 to 1020 is one rule.
#pragma once

#include "battle/Battle.h"

namespace qv::fight {

// Fills the attack's target set.
void getEnemy(Battle&, Attack&);

// `count` of the list, drawn at random.
void randSoldierNumber(Battle&, std::vector<int>& list, int count);

}  // namespace qv::fight
