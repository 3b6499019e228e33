// Where a task of the day is done, by the number that the server gives for it.
#pragma once

#include "base/Value.h"

namespace qv {

bool refuseTask(const Value& number);  // true where the door is still shut: the player has been told why
void goToTask(const Value& number);

}  // namespace qv
