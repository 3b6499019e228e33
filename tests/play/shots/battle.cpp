// A battle from its first step to its spoils.
#include "app/constant/serverApi.h"
#include "app/server/qvHttpRequestManager.h"
#include "play/Shots.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

// Whole armies against each other, after so many seconds.
Journey battle(double seconds) {
    return [seconds](Player& player) {
        gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", "/fight grand"}});
        player.waitFor("vs_1");
        for (double passed = 0; passed < seconds; passed += 0.5) player.wait(0.5);  // every step is seen
    };
}

const std::vector<Shot> course = [] {
    std::vector<Shot> shots;
    for (const int second : {0, 1, 2, 3, 4, 5, 6, 8, 10, 13, 16, 20})
        shots.emplace_back("FightCtrl_" + std::to_string(second / 10) + std::to_string(second % 10), battle(second));
    return shots;
}();

const Shot paused("FightCtrl_paused", [](Player& player) {
    battle(3)(player);
    player.tap("btn_bag_zt");
    player.wait(0.5);
});
const Shot leaving("FightCtrl_leaving", [](Player& player) {
    battle(3)(player);
    player.tap("btn_bag_zt");
    player.tap("btn_fight_tc");
    player.wait(0.5);
});
const Shot won("FightOverCtrl_won", [](Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord["userdata"].set("v_level", 5);
        return Value();
    });
    gqvHttpRequestManager().send(0, serverApi::fight_stage_normal, Value{{"id", 101}});
    player.waitFor("vs_1");
    for (int i = 0; i < 8; ++i) player.tap({568, 100});
    player.waitFor("t_win", 60);
    for (int i = 0; i < 8; ++i) player.tap({568, 100});
    player.wait(3);
});
const Shot trial("FightOverCtrl_trial", [](Player& player) {
    gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", "/fight skill 2010"}});
    player.waitFor("t_win", 90);
    player.wait(2);
});

}  // namespace
}  // namespace qv
