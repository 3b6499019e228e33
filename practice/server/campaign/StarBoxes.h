// The boxes of the campaign: three in each chapter, for its stars, and one in an elite chapter, once it is passed.
#pragma once

#include "practice/server/items/Claims.h"

namespace qv {

Claim boxOf(const Value& lord, int chapter, int box);  // 1 to 3
Claim eliteBoxOf(const Value& lord, int chapter);
Value boxesOf(const Value& lord, int chapter);  // as the chapter lists them

}  // namespace qv
