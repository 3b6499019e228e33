// Tasks of the day, boxes and offers, and who marches on the city.
#include "app/navigation/Screens.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/world.h"
#include "play/Shots.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Server.h"
#include "practice/server/control/Control.h"

namespace qv {
namespace {

void openTasks(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        did(call, "stage", 3);
        return Value();
    });
    player.tap("home_btn_7.png");
    player.wait(1);
}

const Shot tasks("TaskCtrl", openTasks);
const Shot taskBox("PublicPopCtrl_TaskCtrl", [](Player& player) {
    openTasks(player);
    player.tap("box_1");
    player.wait(1);
});

void openPop(Player& player, const char* type, const Value& data = {}) {
    pushScreen("PublicPopCtrl", Value::record({{"type", type}, {"title", "星级奖励"}, {"data", data}}));
    player.wait(1);
}

const Shot closedBox("PublicPopCtrl_LoginAward", [](Player& player) { openPop(player, "LoginAward"); });
const Shot openBox("PublicPopCtrl_LoginAward_ready", [](Player& player) {
    player.wait(62);
    openPop(player, "LoginAward");
});

Shot pop(const char* type) {
    return Shot("PublicPopCtrl_" + std::string(type), [type](Player& player) {
        openPop(player, type, practiceData("samples")[type]);
    });
}
const Shot pops[] = {pop("StarAwardCtrl"), pop("StageMapCtrl"), pop("award_list"), pop("MysteryShop"), pop("PayCtrl")};

const Shot levels("PublicPopCtrl_BuidingUpgradeCtrl", [](Player& player) {
    gqvHttpRequestManager().send(
        0, serverApi::building_building_tips, Value::record({{"build_id", 2}}),
        [&](const Value& reply) { openPop(player, "BuidingUpgradeCtrl", reply["data"]); });
    player.wait(1);
});

void openNotices(Player& player) {
    player.server().on(
        serverApi::world_world_act_about_local, [](Call&) { return reply(practiceData("samples")["marches"]); });
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "/show warning"); });
    player.wait(0.5);
    player.tap("btn_zc_tz");
    player.wait(1);
}
const Shot notices("ClientWorldNotifyCtrl", openNotices);
const Shot details("ClientWorldNotifyCtrl_details", [](Player& player) {
    openNotices(player);
    player.tap("霜牙");
    player.wait(0.5);
});

const Shot announcement("AnnouncementView", [](Player& player) {
    player.server().announce(practiceData("news")["text"].text());
    pushScreen("AnnouncementView", player.server().announcement());
    player.wait(0.5);
});

}  // namespace
}  // namespace qv
