// Where a task of the day is done, by the number that the server gives for it.
#pragma once

#include "base/Value.h"

namespace qv {

void goToTask(const Value& number);

}  // namespace qv
