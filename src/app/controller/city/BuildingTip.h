// What a building's next level brings and needs, on a card beside its row in the building list.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

constexpr int kNextLevelTip = 5;
std::unique_ptr<Node> createNextLevelContent(const Value& row);

}  // namespace qv
