#include "app/controller/campaign/screens.h"

#include "app/controller/campaign/FightMapCtrl.h"
#include "app/controller/campaign/StageDetailCtrl.h"
#include "app/controller/campaign/StageListCtrl.h"
#include "app/controller/campaign/StageMapCtrl.h"
#include "app/controller/campaign/StageScene.h"
#include "app/controller/campaign/SweepCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"

namespace qv {

namespace {

template <class Screen>
void withStage(const char* name) {
    addScreen(name, [](const Value& stage) { return std::make_unique<Screen>(stage); });
}

Callback<const Value&, const JumpOptions&> toChapter(int type) {
    return [type](const Value& parm) {
        gqvSceneManager().replaceSceneWithName("StageScene", Value{{"stage_type", type}, {"jumpParm", parm}});
    };
}

}  // namespace

void registerCampaignScreens() {
    addScene("StageScene", [](const Value& from) { return std::make_unique<StageScene>(from); });
    withStage<StageMapCtrl>("StageMapCtrl");
    withStage<StageListCtrl>("StageListCtrl");
    withStage<StageDetailCtrl>("StageDetailCtrl");
    addScreen(
        "SweepCtrl", [](const Value& sweep) { return std::make_unique<SweepCtrl>(sweep["data"], sweep["stage"]); });
    addScreen("FightMapCtrl", [](const Value&) { return std::make_unique<FightMapCtrl>(); });
    onJump(gameSys::kJump_Action_40, toChapter(gameSys::STAGE_TYPE_NORMAL));
    onJump(gameSys::kJump_Action_41, toChapter(gameSys::STAGE_TYPE_COPY));
}

}  // namespace qv
