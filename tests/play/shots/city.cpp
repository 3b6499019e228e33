// The home city and what opens from it.
#include "app/navigation/Screens.h"
#include "app/navigation/ServerAction.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/gameSys.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/others.h"
#include "play/Shots.h"
#include "practice/server/Server.h"
#include "practice/server/control/Control.h"

namespace qv {
namespace {

constexpr Vec2 kCastle{640, 330};

void openCastle(Player& player) {
    player.tap(kCastle);
    player.tap("升级");
    player.wait(0.5);
}

// From the fourth level on the castle takes half a minute: time enough to hurry it.
void openSpeedUp(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        obey(call, "level 3 3");
        return obey(call, "level 2 4");
    });
    openCastle(player);
    player.tap("升级");
    player.wait(0.5);
    openCastle(player);
    player.tap("加速");
    player.wait(0.5);
}

const Shot city("HomeMapCtrl", [](Player& player) { player.wait(2); });
const Shot cityEnd("HomeMapCtrl_east", [](Player& player) {
    for (int i = 0; i < 3; ++i) player.drag({900, 400}, {100, 400});
});
const Shot wayToWall("HomeMapCtrl_way", [](Player& player) {  // what the castle still needs
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 2 5"); });
    openCastle(player);
    player.tap("前往");
    player.wait(1);
});
const Shot choice("ChooseNode", [](Player& player) { player.tap(kCastle); });
const Shot upgrade("BuidingUpgradeCtrl", openCastle);
const Shot busy("BuidingUpgradeCtrl_busy", [](Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        for (const char* order : {"level 2 8", "level 1 6", "level 3 6"}) obey(call, order);
        return Value();
    });
    pushScreen("BuidPopCtrl");
    player.wait(1);
    for (int builder = 0; builder < 2; ++builder) {
        player.tap("升级");
        player.wait(1.5);
    }
    player.tap("btn_close");
    player.wait(1);
    player.tap(Vec2{20, 320});  // past the lord's new level
    player.wait(1);
    pushScreen(
        "BuidingUpgradeCtrl", Value{{"building", {{"build_id", gameSys::kBUILD_ID_CANGKU}}}, {"queueType", "1"}});
    player.wait(1);
});
const Shot speedUp("BuidingSpeedCtrl", openSpeedUp);
const Shot batch("BatchFunctionCtrl", [](Player& player) {
    openSpeedUp(player);
    player.tap("批量使用");
    player.wait(0.5);
});
const Shot queues("HomeQueueCtrl", [](Player& player) {
    openCastle(player);
    player.tap("升级");
    player.wait(2);
});
const Shot buildings("BuidPopCtrl", [](Player& player) {
    player.tap("btn_zt_bq");
    player.tap("btn_zt_da");
    player.wait(0.5);
});
const Shot training("QueuePopCtrl", [](Player& player) {
    executeAction(jump(gameSys::kJump_Action_102, {}));
    player.wait(1);
});
const Shot waiting("QueuePopCtrl_waiting", [](Player& player) {
    const auto order = [](int kind, int number) {
        gqvHttpRequestManager().send(0, serverApi::do_army_recruit, Value{{"cid", kind}, {"num", number}});
    };
    order(101, 20), order(201, 10), order(301, 5);
    player.wait(0.5);
    executeAction(jump(gameSys::kJump_Action_102, {}));
    player.wait(3);
});
const Shot lacking("ResUseCtrl", [](Player& player) {
    gqvHttpRequestManager().send(0, serverApi::opt_item_panel, Value{{"cid", 5}, {"need_num", 4000}});
    player.wait(1);
});
const Shot tasks("TaskQueueCtrl", [](Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord["field"]["1"].set("level", 3);
        return Value();
    });
    player.tap("ac_rw_2");
    player.wait(0.5);
});

}  // namespace
}  // namespace qv
