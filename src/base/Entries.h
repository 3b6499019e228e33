// Tables that come now as a list, now as a record with keys of its own, such as the queues of the game server.
#pragma once

#include <vector>

#include "base/Value.h"

namespace qv {

std::vector<Value> entriesOf(const Value& table);
Value entryWithId(const Value& table, const Value& id);  // 7 finds "7"; absent: there is none

}  // namespace qv
