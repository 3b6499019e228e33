// How long a great skill takes in this battle.
#pragma once

#include "battle/Battle.h"
#include "battle/EffectTimes.h"

namespace qv::fight {

EffectTimes castTimes(const Battle&, const Attack&);

}  // namespace qv::fight
