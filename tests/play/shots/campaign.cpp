// The campaign: its maps, a chapter, and the windows before a fight.
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "engine/Stage.h"
#include "play/Conquest.h"
#include "play/Shots.h"

namespace qv {
namespace {

Journey enter(int chapters, std::vector<std::string> taps = {}, std::vector<int> starsBeyond = {3, 2, 1, 1}) {
    return [=](Player& player) {
        conquer(player, chapters, starsBeyond);
        enterCampaign(player);
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(1);
        }
        player.wait(1);
    };
}

// Every painting, with what moves there.
Journey chapter(int number) {
    return [=](Player& player) {
        conquer(player, number - 1, {3, 2, 3, 1});
        enterCampaign(player);
        gqvSceneManager().replaceSceneWithName("StageScene", Value{{"jumpParm", {{"stage_id", number}}}});
        player.wait(3);
    };
}

const Shot map("StageMapCtrl", enter(3));
const Shot taskOnMap("StageMapCtrl_task", [](Player& player) {
    enter(2)(player);
    TASK_DATA.set("status", 1);
    Loop::get().events.dispatch(eventSys::TASK_DATA);
    player.wait(1);
});
const Shot eliteMap("StageMapCtrl_elite", enter(3, {"home_btn_18"}));
const Shot eliteBox("StageMapCtrl_box", [](Player& player) {
    conquer(player, 3, {3});
    player.server().lastLord()["campaign"].merge({{"10101", 3}, {"10102", 3}, {"10103", 3}});
    enterCampaign(player);
    player.tap("home_btn_18");
    player.wait(2);
});
const Shot chapters[] = {{"StageListCtrl_1", chapter(1)}, {"StageListCtrl_2", chapter(2)},
                         {"StageListCtrl_3", chapter(3)}, {"StageListCtrl_4", chapter(4)},
                         {"StageListCtrl_5", chapter(5)}, {"StageListCtrl_6", chapter(6)},
                         {"StageListCtrl_7", chapter(7)}, {"StageListCtrl_8", chapter(8)},
                         {"StageListCtrl_9", chapter(9)}, {"StageListCtrl_10", chapter(10)}};
const Shot book("StageListCtrl_book", [](Player& player) {
    enter(3, {"list_map_4.png"})(player);
    player.tap(Vec2{Stage::get().view().w - 70, 70});
    player.wait(0.5);
});
const Shot cleared("StageListCtrl_cleared", [](Player& player) {
    enter(3)(player);
    MAGIC_DATA = 1;
    player.drag({400, 500}, {1100, 500});  // to the first chapters, which narrow screens do not show with the newest
    player.wait(1);
    player.tap("list_map_2.png");
    player.wait(1.5);
});
const Shot detail("StageDetailCtrl", enter(3, {"list_map_4.png", "谷口哨站"}));
const Shot locked("StageDetailCtrl_locked", enter(1, {"list_map_2.png", "弃置矿道"}, {3}));
const Shot sweeps("SweepCtrl", [](Player& player) {
    conquer(player, 3, {3});
    player.server().lastLord()["bag"].set("9620", 30);
    enterCampaign(player);
    for (const char* button : {"list_map_4.png", "谷口哨站", "扫荡x10"}) {
        player.tap(button);
        player.wait(1);
    }
    player.tap(Vec2{20, 20});  // past the new level
    player.wait(1);
});
const Shot elite("StageDetailCtrl_elite", enter(3, {"home_btn_18", "list_map_101"}));
const Shot sweptElite("StageDetailCtrl_elite_swept", [](Player& player) {
    conquer(player, 3, {3});
    player.server().lastLord()["campaign"].set("10101", 3);
    enterCampaign(player);
    for (const char* button : {"home_btn_18", "list_map_101", "外围狼群"}) {
        player.tap(button);
        player.wait(1);
    }
});
const Shot lockedElite("StageDetailCtrl_elite_locked", enter(3, {"home_btn_18", "list_map_103"}));

}  // namespace
}  // namespace qv
