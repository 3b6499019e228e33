// A battle from its first step to its spoils.
#include "app/navigation/Screens.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/others.h"
#include "engine/Stage.h"
#include "play/Conquest.h"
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

// On the ground that a stage's name promises.
const std::vector<Shot> places = [] {
    std::vector<Shot> shots;
    for (const int stage : {102, 103, 104, 107, 201, 202, 203, 301, 401, 501, 601, 701, 801, 901, 1001})
        shots.emplace_back("FightCtrl_at_" + std::to_string(stage), [stage](Player& player) {
            conquer(player, 10);
            gqvHttpRequestManager().send(0, serverApi::fight_stage_normal, Value{{"id", stage}});
            player.waitFor("vs_1");
            for (int step = 0; step < 6; ++step) player.wait(0.5);
        });
    return shots;
}();

const Shot close("FightCtrl_close", [](Player& player) {
    battle(5)(player);
    for (int notch = 0; notch < 12; ++notch) Stage::get().wheelTurned({568, 320}, 1);
    player.wait(0.5);
});
const Shot map("FightMapCtrl", [](Player& player) {
    pushScreen("FightMapCtrl");
    player.wait(0.5);
});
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
// What the server might answer to a report.
Journey answered(const char* data) {
    return [data](Player& player) {
        player.server().trouble(serverApi::fight_result, Value{{"ok", 1}, {"data", Value::parse(data).value()}});
        gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", "/fight skill 2010"}});
        player.waitFor("fight/t_", 90);
        player.wait(2);
    };
}
const Shot lost("FightOverCtrl_lost", answered(R"({"stage_type": 1, "result": {"win": 0, "t_star": 3}})"));
const Shot arena(
    "FightOverCtrl_arena", answered(R"({"stage_type": 4, "result": {"win": 1, "exp_end": 40, "add_exp": 20},
    "award": [{"type": 99, "ico": 1, "name": "金币", "num": 5000}, {"type": 99, "ico": 3, "name": "晶石", "num": 20},
              {"type": 99, "ico": 4, "name": "战星", "num": 12}, {"type": 99, "ico": 9, "name": "粮食", "num": 900}]})"));
const Shot arenaLost("FightOverCtrl_arena_lost", answered(R"({"stage_type": 4, "result": {"win": 0},
    "award": [{"name": "积分", "num": "-6"}, {"type": 99, "ico": 4, "name": "战星", "num": 5}]})"));
const Shot trial("FightOverCtrl_trial", [](Player& player) {
    gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", "/fight skill 2010"}});
    player.waitFor("t_win", 90);
    player.wait(2);
});

}  // namespace
}  // namespace qv
