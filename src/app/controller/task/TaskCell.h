// A task of the day in its list: what is to be done, how far it has come, and the way there.
#pragma once

#include "base/Value.h"
#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

inline constexpr float kTaskCellHeight = 115;

void fillTaskCell(Node& cell, const Value& task, Callback<const Value&> go);

}  // namespace qv
