// Sends some of a kind away for good, to make room for others: how many?
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class SackView : public Node {
public:
    SackView(Size, const Value& troop, std::function<void(int count)> confirmed);  // stays until its owner removes it
};

}  // namespace qv
