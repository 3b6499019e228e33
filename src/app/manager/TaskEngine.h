// Leads the player to a task's goal, button after button. Screens report when they are ready to be pointed at.
#pragma once

#include <string_view>

#include "base/Single.h"

namespace qv {

class TaskEngine : public Single<TaskEngine> {
public:
    void ctrlLoadFinish(std::string_view screen);
};

}  // namespace qv
