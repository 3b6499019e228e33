#include "app/controller/forge/screens.h"

#include "app/controller/forge/BlackSmithCtrl.h"
#include "app/controller/forge/SplitRebornCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/PageScene.h"
#include "app/navigation/qvSceneManager.h"
#include "constant/gameSys.h"

namespace qv {

void registerForgeScreens() {
    addScene("BlackSmithScene", [](const Value&) {
        return std::make_unique<PageScene>("BlackSmithScene", "BlackSmithCtrl");
    });
    addScene("SplitRebornScene", [](const Value&) {
        return std::make_unique<PageScene>("SplitRebornScene", "SplitRebornCtrl");
    });
    addScreen("BlackSmithCtrl", [](const Value&) { return std::make_unique<BlackSmithCtrl>(); });
    addScreen("SplitRebornCtrl", [](const Value&) { return std::make_unique<SplitRebornCtrl>(); });
    onJump(gameSys::kJump_Action_63, [] { gqvSceneManager().replaceSceneWithName("SplitRebornScene"); });
    onJump(gameSys::kJump_Action_96, [](const Value& parm) {
        onScene("BlackSmithScene", [parm] {
            if (parm["queue_status"].is(1)) showPage("BlackSmithCtrl", 0, parm);
        });
    });
}

}  // namespace qv
