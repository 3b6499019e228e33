// The guild's box fills by itself; goods that hurry work hurry it too.
#pragma once

#include "practice/server/Server.h"

namespace qv {

inline constexpr int kHurriesBox = 30;  // `btn_type` of goods that are offered for it

void fillBox(Call&);                   // from now on, unless it fills already
bool hurryBox(Call&, double seconds);  // false: there is nothing to hurry
Value boxTimes(const Call&);           // as the answer to that tells them

}  // namespace qv
