#include "app/jumps.h"

#include "app/constant/gameSys.h"
#include "app/guide/TaskEngine.h"
#include "app/navigation/Jumps.h"

namespace qv {

using namespace gameSys;

void registerJumps() {
    for (const int task :
         {kJump_Action_500, kJump_Action_600, kJump_Action_601, kJump_Action_602, kJump_Action_700, kJump_Action_800})
        onJump(task, [](const Value& parm) { TaskEngine::get().exeTask(parm); });
}

}  // namespace qv
