// Tips around building and war: what a building's next level brings, who defends a wall, what a territory gives, and
// which troops counter which.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv::tips {

std::unique_ptr<Node> createNextLevelContent(const Value& building);
std::unique_ptr<Node> createWallSoldierTips(const Value& teams);
std::unique_ptr<Node> createTurfInfo(const Value& text);
std::unique_ptr<Node> createArmyTypeInfo();

}  // namespace qv::tips
