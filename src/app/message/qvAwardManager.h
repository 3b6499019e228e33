// Shows what the player has won, above every screen and below questions.
#pragma once

#include "base/Value.h"

namespace qv {

void showAward(const Value& award);  // nothing for an absent one

}  // namespace qv
