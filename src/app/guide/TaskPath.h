// The way to a task's target: which buttons to press, screen after screen.
#pragma once

#include <vector>

namespace qv::taskSys {

// From a screen (its task id) to the target; empty when no way leads there. `elite`: it is about an elite stage, as
// some targets always are.
std::vector<int> findSteps(int from, int target, bool elite = false);

}  // namespace qv::taskSys
