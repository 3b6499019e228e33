// How a soldier is shown where he can be hired: his picture on his shadow, how many there are, and what they cost.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

inline constexpr float kSoldierOffer = 142;  // its width

// `price`: gems as `v_money1`, and souls as `soul_info` if any. He stands `foot` above the lower edge.
std::unique_ptr<Node> createSoldierOffer(
    const Value& soldier, const Value& count, const Value& price, float height, float foot);

}  // namespace qv
