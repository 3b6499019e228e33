// The great attacks of a battle: how long they take, and where they are drawn.
#pragma once

#include "battle/Battle.h"
#include "battle/EffectPlan.h"

namespace qv::fight {

Point struckAt(const Battle&, const Army&);  // a hero who stands alone at his feet, not in the middle of his block
EffectTimes castTimes(const Battle&, const Attack&);
FxScene castScene(const Battle&, const Cast&);  // as everybody stands now

}  // namespace qv::fight
