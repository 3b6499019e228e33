// The great attacks of a battle: how long they take, and where they are drawn.
#pragma once

#include "battle/Battle.h"
#include "battle/EffectPlan.h"

namespace qv::fight {

// Its centre. A hero who stands alone is struck at his feet, a fallen army where its last man lies: both may be far
// from where their block once met the enemy.
Point struckAt(const Battle&, const Army&);
EffectTimes castTimes(const Battle&, const Attack&);
FxScene castScene(const Battle&, const Cast&);  // as everybody stands now

}  // namespace qv::fight
