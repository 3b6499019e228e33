// Those who are being healed, with the time that it still takes and what the server lets the player do about it. Covers
// the list below.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class HealingView : public Node {
public:
    HealingView(Size, const Value& healing, std::function<void(const Value& button)> pressed);
};

}  // namespace qv
