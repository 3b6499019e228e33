#include "app/controller/army/screens.h"

#include "app/controller/army/HospitalCtrl.h"
#include "app/controller/army/HospitalPopCtrl.h"
#include "app/controller/army/RecruitArmyCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/PageScene.h"
#include "constant/gameSys.h"

namespace qv {

void registerArmyScreens() {
    addScene("RecruitArmyScene", [](const Value&) {
        return std::make_unique<PageScene>("RecruitArmyScene", "RecruitArmyCtrl");
    });
    addScreen("RecruitArmyCtrl", [](const Value&) { return std::make_unique<RecruitArmyCtrl>(); });
    addScene(
        "HospitalScene", [](const Value&) { return std::make_unique<PageScene>("HospitalScene", "HospitalCtrl"); });
    addScreen("HospitalCtrl", [](const Value&) { return std::make_unique<HospitalCtrl>(); });
    addScreen("HospitalPopCtrl", [](const Value&) { return std::make_unique<HospitalPopCtrl>(); });
    onJump(gameSys::kJump_Action_93, [](const Value& parm) {
        onScene("RecruitArmyScene", [parm] {
            if (parm["queue_status"].is(1)) showPage("RecruitArmyCtrl", 0);
        });
    });
}

}  // namespace qv
