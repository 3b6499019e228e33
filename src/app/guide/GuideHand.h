// The hand that points at a button, its fingertip in the middle. Where the screen ends it comes from the other side.
#pragma once

#include <memory>

#include "engine/Geometry.h"

namespace qv {

class Node;

std::unique_ptr<Node> newHand(Vec2 fingertip = {}, bool fromBelow = false);

}  // namespace qv
