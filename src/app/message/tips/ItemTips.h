// Tips of things that can be owned: items, equipment, gems, heroes; and of soldiers.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv::tips {

std::unique_ptr<Node> createCommonTips(const Value& record);
std::unique_ptr<Node> createSoldierTips(const Value& record);

}  // namespace qv::tips
