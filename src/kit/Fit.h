// Long names and large numbers in their places: what is wider than its room is drawn smaller.
//     fit(*place(*panel, qvdisplay::newLabel2(hero["name"], 18), {20, 40}, kByLeft), 120);
#pragma once

#include <algorithm>

#include "engine/Node.h"

namespace qv {

inline void fit(Node& part, float width, float usual = 1) {  // `usual`: how large it is drawn where there is room
    part.setScale(std::min(usual, width / std::max(part.size().w, 1.f)));
}

}  // namespace qv
