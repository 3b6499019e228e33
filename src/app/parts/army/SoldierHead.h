#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

// At the top of a window: a kind of soldier, and how many of them the player has.
void addSoldierHead(Node& content, const Value& card);

}  // namespace qv
