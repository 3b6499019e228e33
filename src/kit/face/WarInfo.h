// Who fights with what: heroes with their troops in two columns, for reports, notices and the wall.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

// Its size is right once it is made; it hangs from its upper edge like everything that is stacked.
std::unique_ptr<Node> createWarInfo(const Value& entries, float width);

// What was won or lost: up to three signs with their amounts in a row.
std::unique_ptr<Node> createWorldMoneyBar(const Value& items, float width);

}  // namespace qv
