// Whom a task means: the first of these heroes who could use what it leads to.
#pragma once

#include "base/Value.h"

namespace qv {

int heroForTask(const Value& heroes, const Value& task);  // his place in the list; below 0: nobody is meant

}  // namespace qv
