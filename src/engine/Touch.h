// How a node takes part in touches. Handlers are asked from the topmost drawn node downwards; one that answers yes
// has claimed the touch and gets its moves and its end, whatever lies over it by then. With `swallow` nobody below is
// asked. A node that is removed or falls asleep meanwhile gets nothing more: whoever counts fingers forgets them in
// onExit().
#pragma once

#include <functional>

#include "engine/Geometry.h"

namespace qv {

struct Touch {
    int finger = 0;
    Vec2 at{}, before{}, start{};  // screen points
    bool seen = true;              // else it can be no tap: the player has aimed at something else, see Sight

    bool isNear() const { return (at - start).length() <= 25; }  // to where it began: fingers tremble in a tap
};

struct TouchHandler {
    bool swallow = true;
    bool button = false;  // the player taps it for what is written and drawn on it
    bool quick = false;   // and may do so several times in a moment
    std::function<bool(const Touch&)> began{};
    std::function<void(const Touch&)> moved{}, ended{};
    std::function<void(const Touch&)> cancelled{};  // without one, a cancelled touch counts as ended
};

}  // namespace qv
