// A hero as a card in lists to choose from: who he is, what he wears, and why he cannot be had.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

inline constexpr Size kHeroCardSize{262, 134};
std::unique_ptr<Node> createHeroCard(const Value& hero, bool chosen);

}  // namespace qv
