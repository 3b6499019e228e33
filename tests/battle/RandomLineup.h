// Line-ups by chance: every kind of army, every target rule, any buffers with any values.
#pragma once

#include "base/Random.h"
#include "base/Value.h"

namespace qv::fight {

struct Wildness {
    int mostArmies = 2, mostSoldiers = 6, mostBuffers = 4;  // armies a side, soldiers an army, buffers a unit
};
Value randomLineup(Random&, const Wildness& = {});

}  // namespace qv::fight
