#include "app/controller/world/screens.h"

#include "app/controller/world/WorldBZCtrl.h"
#include "app/controller/world/WorldCtrl.h"
#include "app/controller/world/WorldScene.h"
#include "app/controller/world/detail/NPCInfo.h"
#include "app/controller/world/detail/UserCenterCtrl.h"
#include "app/controller/world/favourite/LikeView.h"
#include "app/controller/world/recruit/MiddleArmyQueue.h"
#include "app/controller/world/recruit/RecruitMiddleArmy.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/world/worldSys.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/world.h"

namespace qv {

namespace {

void showWorldPlace(const Value& parm) {
    const MapGeometry& map = worldSys::get().map;
    const GridXY place{parm["x"].integer(), parm["y"].integer()};
    if (!map.inMap(place)) return gqvAlertManager().createAlertView1(I18N("错误坐标,坐标范围[1-%d]", 2 * map.w));
    Loop::get().events.dispatch(eventSys::CLOSE_CHAT_PAGE);  // the place may be one that somebody names there
    const auto show = [parm] { showPage("WorldCtrl", gameSys::kJump_Action_99, parm); };
    if (gqvSceneManager().getCureSceneName() == "WorldScene") return show();
    const Value tile{{"id", map.sXYToSidx(place).v}};
    gqvSceneManager().replaceSceneWithName(
        "WorldScene", {}, {.sceneLoading = true, .delayCallback = show, .parm = tile});
}

}  // namespace

void registerWorldScreens() {
    addScreen("UserCenterCtrl", [](const Value& record) { return std::make_unique<UserCenterCtrl>(record); });
    onJump(gameSys::kJump_Action_19, [] { pushScreen("UserCenterCtrl"); });
    addScene(
        "WorldScene", serverApi::world_init_map, [](const Value& init) { return std::make_unique<WorldScene>(init); });
    addScreen("WorldCtrl", [](const Value& init) { return std::make_unique<WorldCtrl>(init); });
    addScreen("WorldBZCtrl", [](const Value& target) { return std::make_unique<WorldBZCtrl>(target); });
    addScreen("NPCInfo", [](const Value& record) { return std::make_unique<NPCInfo>(record); });
    addScreen("LikeView", [](const Value& place) { return std::make_unique<LikeView>(place); });
    addScreen("MiddleArmyQueue", [](const Value&) { return std::make_unique<MiddleArmyQueue>(); });
    addScreen("RecruitMiddleArmy", [](const Value& offer) { return std::make_unique<RecruitMiddleArmy>(offer); });
    onJump(gameSys::kJump_Action_99, showWorldPlace);
    onJump(gameSys::kJump_Action_101, [](const Value& parm, const JumpOptions& options) {
        gqvLayerManager().push(std::make_unique<WorldBZCtrl>(parm, options.ok));
    });
}

}  // namespace qv
