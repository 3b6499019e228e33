#include "app/controller/city/screens.h"

#include "app/controller/city/BuidPopCtrl.h"
#include "app/controller/city/BuidingResListCtrl.h"
#include "app/controller/city/BuidingSpeedCtrl.h"
#include "app/controller/city/BuidingUpgradeCtrl.h"
#include "app/controller/city/HomeMapCtrl.h"
#include "app/controller/city/HomeQueueCtrl.h"
#include "app/controller/city/HomeScene.h"
#include "app/controller/city/QueuePopCtrl.h"
#include "app/controller/city/ResUseCtrl.h"
#include "app/controller/city/TaskQueueCtrl.h"
#include "app/guide/TaskView.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "constant/gameSys.h"

namespace qv {

namespace {

template <class Screen>
void plain(const char* name) {
    addScreen(name, [](const Value&) { return std::make_unique<Screen>(); });
}

template <class Screen>
void withArguments(const char* name) {
    addScreen(name, [](const Value& arguments) { return std::make_unique<Screen>(arguments); });
}

}  // namespace

void registerCityScreens() {
    addScene("HomeScene", [](const Value& from) { return std::make_unique<HomeScene>(from); });
    withArguments<HomeMapCtrl>("HomeMapCtrl");
    withArguments<BuidingSpeedCtrl>("BuidingSpeedCtrl");
    withArguments<BuidingUpgradeCtrl>("BuidingUpgradeCtrl");
    withArguments<ResUseCtrl>("ResUseCtrl");
    plain<BuidPopCtrl>("BuidPopCtrl");
    plain<BuidingResListCtrl>("BuidingResListCtrl");
    plain<HomeQueueCtrl>("HomeQueueCtrl");
    plain<TaskQueueCtrl>("TaskQueueCtrl");
    plain<TaskView>("TaskView");
    addScreen("QueuePopCtrl", [](const Value& type) { return std::make_unique<QueuePopCtrl>(type.text()); });

    onJump(gameSys::kJump_Action_20, [] { gqvSceneManager().replaceSceneWithName("HomeScene"); });
    onJump(gameSys::kJump_Action_91, [](const Value& parm) {
        onScene(
            "HomeScene", [parm] { showPage("HomeMapCtrl", gameSys::kCITY_BUILDING, parm); }, 2);
    });
    onJump(
        gameSys::kJump_Action_94, [] { onScene("HomeScene", [] { showPage("HomeMapCtrl", gameSys::kCITY_BUILD); }); });
    onJump(gameSys::kJump_Action_102, [] { pushScreen("QueuePopCtrl", gameSys::kBUILD_QUEUE_TYPE2); });
    onJump(gameSys::kJump_Action_103, [] { pushScreen("QueuePopCtrl", gameSys::kBUILD_QUEUE_TYPE3); });
    onJump(gameSys::kJump_Action_104, [] { pushScreen("QueuePopCtrl", gameSys::kBUILD_QUEUE_TYPE4); });
}

}  // namespace qv
