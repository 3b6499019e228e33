// Who another player is, as his city on the world map tells.
#pragma once

#include "base/Value.h"

namespace qv {

class Node;

void showPlayerInfo(Node& asking, const Value& uid);

}  // namespace qv
