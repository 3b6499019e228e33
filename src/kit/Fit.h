// Long names and large numbers in their places: what is wider than its room is drawn smaller.
//     fit(*place(*panel, qvdisplay::newLabel2(hero["name"], 18), {20, 40}, kByLeft), 120);
#pragma once

#include <algorithm>

#include "engine/Node.h"

namespace qv {

inline void fit(Node& part, float width) { part.setScale(std::min(1.f, width / std::max(part.size().w, 1.f))); }

}  // namespace qv
