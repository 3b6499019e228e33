// Tips that the server writes whole: what a guild's boss gives, and how the arena works.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv::tips {

std::unique_ptr<Node> createUnionBossAward(const Value& data);
std::unique_ptr<Node> createArenaTips(const Value& sections);

}  // namespace qv::tips
