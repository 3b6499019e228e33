// Keeps the chat's button off what a page shows and lets touch. What can be dragged away below it does not count.
#pragma once

#include "engine/Geometry.h"

namespace qv {

class Node;

// The height at which the button covers least of the page around this chat, as near to its own as possible.
float clearHeight(const Node& chat, Rect button);

}  // namespace qv
