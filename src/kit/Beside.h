// Parts in a row, each behind the last one. The row becomes as wide as all of them, and may be fitted as one:
//     auto amount = std::make_unique<Node>();
//     addBeside(*amount, qvdisplay::newLabel2(have, 20, gameSys::redColor));
//     addBeside(*amount, qvdisplay::newLabel2("/" + most, 20));
//     fit(*place(*panel, std::move(amount), {220, 57}, kByLeft), 215);
#pragma once

#include "kit/Place.h"

namespace qv {

inline void addBeside(Node& row, std::unique_ptr<Node> part, float gap = 0) {
    const float left = row.size().w > 0 ? row.size().w + gap : 0;
    const Node* added = place(row, std::move(part), {left, 0}, kByLeft);
    row.setSize({left + added->size().w, 0});
}

}  // namespace qv
