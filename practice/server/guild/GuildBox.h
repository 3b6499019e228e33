// The guild's box fills by itself; goods that hurry work hurry it too.
#pragma once

#include "practice/server/Server.h"

namespace qv {

inline constexpr int kHurriesBox = 30;  // `btn_type` of goods that are offered for it

bool hurryBox(Call&, double seconds);  // false: there is nothing to hurry
Value boxTimes(const Call&);           // as the answer to that tells them

}  // namespace qv
