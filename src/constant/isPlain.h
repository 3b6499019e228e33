// What nobody would miss: of the lowest grade, without levels, stars, gems or an office, and not `wanted` by anybody.
// Where things or heroes are given away for good, only such are chosen before the player has chosen himself.
#pragma once

#include "base/Value.h"

namespace qv {

bool isPlain(const Value& card);  // a hero's record or a piece of equipment's

}  // namespace qv
