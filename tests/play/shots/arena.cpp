// The arena with its rankings, and the treasure hunt.
#include "app/navigation/qvSceneManager.h"
#include "play/Shots.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

Journey enter(const char* scene, std::vector<std::string> taps = {}) {
    return [=](Player& player) {
        gqvSceneManager().replaceSceneWithName(scene);
        player.wait(2);
        for (const std::string& tap : taps) {
            player.tap(tap);
            player.wait(1);
        }
        player.wait(0.5);
    };
}

const Shot arena("ArenaCtrl", enter("ArenaScene"));
const Shot rules("ArenaCtrl_rules", enter("ArenaScene", {"btn_info.png"}));
const Shot resting("ArenaCtrl_resting", [](Player& player) {
    Value lord = player.server().lastLord();
    lord["arena"].set("rests", player.server().now() + 90);
    enter("ArenaScene")(player);
});
const Shot asked("ArenaCtrl_idle", [](Player& player) {
    Value team = player.server().lastLord()["teams"]["1"];
    team.erase(team.keys().front());
    enter("ArenaScene", {"挑战"})(player);
});
const Shot rankings("ArenaRankListCtrl", enter("ArenaScene", {"ac_fight_btn_4"}));
const Shot power("ArenaRankListCtrl_power", enter("ArenaScene", {"ac_fight_btn_4", "战力榜"}));
const Shot aboutRankings("ArenaRankListCtrl_rules", enter("ArenaScene", {"ac_fight_btn_4", "btn_info.png"}));
const Shot hunt("FindBoxCtrl", enter("FindBoxScene"));
const Shot finished("FindBoxCtrl_finished", [](Player& player) {
    enter("FindBoxScene")(player);
    player.server().lastLord()["hunt"].merge({{"board", 5}, {"cell", 16}});
    player.tap("btn_back");
    player.wait(2);
    enter("FindBoxScene")(player);
});
const Shot reached("FindBoxCtrl_goal", [](Player& player) {  // the prize was not taken yet
    enter("FindBoxScene")(player);
    player.server().lastLord()["hunt"].set("cell", 10);
    player.tap("btn_back");
    player.wait(2);
    enter("FindBoxScene")(player);
});
const Shot thrown("FindBoxCtrl_walking", [](Player& player) {
    enter("FindBoxScene")(player);
    player.tap("投掷");
    player.wait(1.3);
});
const Shot prize("FindBoxPopCtrl", [](Player& player) {
    Value lord = player.server().lastLord();
    enter("FindBoxScene")(player);
    lord["hunt"].set("cell", 9);
    player.tap("投掷");
    player.wait(6);
});

}  // namespace
}  // namespace qv
