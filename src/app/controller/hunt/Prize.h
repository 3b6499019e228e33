// A prize of the treasure hunt: a thing, or a chest that shows up to four things which may be in it.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

struct PrizeOptions {
    bool tips = true;
    Node* boxNode = nullptr;  // see ButtonOptions
};

std::unique_ptr<Node> createPrize(const Value& prize, PrizeOptions = {});

}  // namespace qv
