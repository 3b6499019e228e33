// Tables that come now as a list, now as a record with keys of its own, such as the queues of the game server.
#pragma once

#include <string_view>
#include <vector>

#include "base/Value.h"

namespace qv {

std::vector<Value> entriesOf(const Value& table);
// The first in which a field has this value; 7 finds "7". Absent: there is none.
Value entryWith(const Value& table, std::string_view field, const Value& value);

}  // namespace qv
