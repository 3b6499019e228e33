// Shows what the player has won, above every screen.
#pragma once

#include "base/Value.h"

namespace qv {

void showAward(const Value& award);  // once no dialog stands above it; nothing for an absent one

}  // namespace qv
