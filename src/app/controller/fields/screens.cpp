#include "app/controller/fields/screens.h"

#include "app/controller/fields/ResBuildCtrl.h"
#include "app/controller/fields/SendResCtrl.h"
#include "app/controller/fields/TurfPopCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/PageScene.h"
#include "constant/gameSys.h"

namespace qv {

void registerFieldScreens() {
    addScene(
        "ResBuildScene", [](const Value&) { return std::make_unique<PageScene>("ResBuildScene", "ResBuildCtrl"); });
    addScreen("ResBuildCtrl", [](const Value&) { return std::make_unique<ResBuildCtrl>(); });
    addScreen("SendResCtrl", [](const Value& transport) { return std::make_unique<SendResCtrl>(transport); });
    addScreen("TurfPopCtrl", [](const Value&) { return std::make_unique<TurfPopCtrl>(); });
    onJump(gameSys::kJump_Action_97, [](const Value& parm) {
        onScene("ResBuildScene", [parm] { showPage("ResBuildCtrl", 0, parm); });
    });
}

}  // namespace qv
