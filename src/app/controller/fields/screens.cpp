#include "app/controller/fields/screens.h"

#include "app/constant/gameSys.h"
#include "app/controller/fields/ResBuildCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/PageScene.h"

namespace qv {

void registerFieldScreens() {
    addScene("ResBuildScene",
             [](const Value&) { return std::make_unique<PageScene>("ResBuildScene", "ResBuildCtrl"); });
    addScreen("ResBuildCtrl", [](const Value&) { return std::make_unique<ResBuildCtrl>(); });
    onJump(gameSys::kJump_Action_97,
           [](const Value& parm) { onScene("ResBuildScene", [parm] { showPage("ResBuildCtrl", 0, parm); }); });
}

}  // namespace qv
