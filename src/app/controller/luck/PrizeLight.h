#pragma once

#include "engine/Node.h"

namespace qv {

// Rays break out behind a prize that has just been won, and fade.
void shineBehind(Node& prize, float across);

}  // namespace qv
