#include "app/controller/task/screens.h"

#include "app/controller/task/TaskCtrl.h"
#include "app/guide/Guide.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "constant/gameSys.h"

namespace qv {

using namespace gameSys;

void registerTaskScreens() {
    addScreen("TaskCtrl", [](const Value&) { return std::make_unique<TaskCtrl>(); });
    for (const int task :
         {kJump_Action_500, kJump_Action_600, kJump_Action_601, kJump_Action_602, kJump_Action_700, kJump_Action_800})
        onJump(task, [](const Value& parm) { Guide::get().exeTask(parm); });
}

}  // namespace qv
