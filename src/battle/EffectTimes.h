// When the damage of a super attack lands: the effect that is drawn decides it.
#pragma once

#include "battle/Battle.h"

namespace qv::fight {

// Seconds from the beginning of a cast at battle speed 1.
struct EffectTimes {
    double releaseAt = 0;  // from here on the caster's death no longer stops it
    double damageAt = 0;
};
EffectTimes castTimes(const Battle&, const Attack&);

}  // namespace qv::fight
