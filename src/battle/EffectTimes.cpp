#include "battle/EffectTimes.h"

namespace qv::fight {

EffectTimes castTimes(const Battle& b, const Attack& attack) {
    const int skill = b.unit(attack.attacker).record->attack_2.attack;
    return skill == 0 ? EffectTimes{} : EffectTimes{0.8, 0.8};
}

}  // namespace qv::fight
