#include "app/controller/task/screens.h"

#include "app/controller/task/TaskCtrl.h"
#include "app/navigation/Screens.h"

namespace qv {

void registerTaskScreens() {
    addScreen("TaskCtrl", [](const Value&) { return std::make_unique<TaskCtrl>(); });
}

}  // namespace qv
