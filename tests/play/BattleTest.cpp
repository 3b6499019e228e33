// Battles from the server's answer to the way home: one result each, or none.
#include <doctest/doctest.h>

#include "app/navigation/Leaving.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/qvDataManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/gameSys.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/shop.h"
#include "engine/Stage.h"
#include "play/Conquest.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

void fight(Player& player, const char* which = "/fight skill 2010") {
    gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", which}});
    REQUIRE(player.waitFor("vs_1"));
}

bool awaitsReport(Player& player) { return player.server().lastLord()["battle"].present(); }
constexpr const char* kSkipScroll = "9620";
std::string scene() { return gqvSceneManager().getCureSceneName(); }

}  // namespace

TEST_CASE("a battle opens wherever its answer comes, is fought, reported once, and leads out") {
    Player player;
    fight(player);
    CHECK(scene() == "FightingScene");
    CHECK(player.sees("100%"));
    CHECK(awaitsReport(player));
    REQUIRE(player.waitFor("t_win", 90));
    CHECK(player.screen().find(" 0% | 练兵场") != std::string::npos);  // beside the name of those who are beaten
    CHECK_FALSE(awaitsReport(player));
    player.wait(5);
    player.tap("btn_back");
    CHECK(scene() != "FightingScene");
}

TEST_CASE("who leaves a battle has lost it; who pauses it loses no time") {
    Player player;
    fight(player);
    player.wait(2);
    player.tap("btn_bag_zt");
    const std::string before = player.screen();
    player.wait(8);
    CHECK(player.screen() == before);
    player.tap("btn_fight_jx");
    player.wait(2);
    CHECK(player.screen() != before);

    player.tap("btn_bag_zt");
    player.tap("btn_fight_tc");
    player.tap("取消");
    player.tap("btn_fight_tc");
    player.tap("确定");
    CHECK(player.waitFor("按战败计算"));
    CHECK(scene() != "FightingScene");
    CHECK_FALSE(awaitsReport(player));
}

TEST_CASE("a result that the server did not take is sent again, or left behind") {
    Player player;
    player.server().trouble(serverApi::fight_result, Value{{"ok", 0}});
    fight(player);
    REQUIRE(player.waitFor("继续战斗", 90));
    CHECK(scene() == "FightingScene");
    CHECK(awaitsReport(player));
    player.server().trouble(serverApi::fight_result, Value{{"ok", 0}});
    player.tap("btn_fight_jx");
    REQUIRE(player.waitFor("继续战斗"));
    player.tap("继续战斗");
    CHECK(player.waitFor("t_win"));
    CHECK_FALSE(awaitsReport(player));

    player.tap("btn_back");
    player.server().trouble(serverApi::fight_result, Value{{"ok", 0}});
    fight(player);
    REQUIRE(player.waitFor("退出战斗", 90));
    player.tap("btn_fight_tc");
    player.tap("确定");
    CHECK(scene() != "FightingScene");
}

TEST_CASE("a result whose answer is lost comes when the player goes on") {
    Player player;
    Trouble trouble = Trouble::Cut;
    SUBCASE("on its way") {}
    SUBCASE("in part") { trouble = Trouble::Junk; }
    player.server().trouble(serverApi::fight_result, trouble);
    fight(player);
    if (trouble == Trouble::Cut) {
        REQUIRE(player.waitFor("是否重新连接", 90));
        player.tap("取消");
    }
    REQUIRE(player.waitFor("继续战斗", 90));
    player.wait(1);
    player.tap("btn_fight_jx");
    CHECK(player.waitFor("t_win"));
}

TEST_CASE("skipping costs one scroll, even when its report has to be sent twice") {
    Player player;
    conquer(player, 1);
    Value bag = player.server().lastLord()["bag"];
    bag.set(kSkipScroll, 5);
    int used = 0;
    player.server().on(serverApi::fight_skip, [&used](Call&) {
        ++used;
        return Value();
    });
    SUBCASE("after the scroll") {}
    SUBCASE("with the scroll") { player.server().trouble(serverApi::fight_skip, Value{{"ok", 0}}); }
    gqvHttpRequestManager().send(0, serverApi::fight_stage_normal, Value{{"id", 103}});
    REQUIRE(player.waitFor("x5"));
    player.server().trouble(serverApi::fight_result, Value{{"ok", 0}});
    player.tap("fight_pass");
    CHECK(player.sees("x4"));
    player.tap("btn_fight_jx");
    REQUIRE(player.waitFor("t_win"));
    CHECK(used == 1);
    CHECK(bag[kSkipScroll].is(4));
}

TEST_CASE("two fingers on two buttons open one of them") {
    Player player;
    conquer(player, 1);
    player.server().lastLord()["bag"].set(kSkipScroll, 5);
    gqvHttpRequestManager().send(0, serverApi::fight_stage_normal, Value{{"id", 103}});
    REQUIRE(player.waitFor("x5"));
    player.wait(1);
    constexpr Vec2 kSkip{1082, 32}, kPause{1086, 560};
    Stage& stage = Stage::get();
    stage.touchBegan(0, kSkip);
    stage.touchBegan(1, kPause);
    stage.touchEnded(0, kSkip);
    stage.touchEnded(1, kPause);
    CHECK(player.waitFor("t_win"));
}

TEST_CASE("nobody leaves a battle before his new level has been celebrated") {
    Player player;
    player.server().trouble(
        serverApi::fight_result,
        Value{
            {"ok", 1},
            {"levelup", {{"data", Value::list({Value{{"title", "等级"}, {"old", 1}, {"new", 2}}})}}},
            {"data", {{"result", {{"win", 1}, {"t_star", 3}, {"star", 3}, {"exp_begin", 10}, {"exp_end", 20}}}}}});
    fight(player);
    REQUIRE(player.waitFor("t_win", 90));
    CHECK_FALSE(player.sees("upgrade_text"));  // the bar comes first
    player.tap("btn_back");
    REQUIRE(player.waitFor("upgrade_text"));
    player.wait(1);
    player.tap(Vec2{568, 100});
    player.tap("btn_back");
    CHECK(scene() != "FightingScene");
}

TEST_CASE("another battle's answer in the middle of one begins that battle") {
    Player player;
    fight(player);
    player.wait(2);
    fight(player, "/fight skill 3290");
    player.wait(2);
    CHECK(scene() == "FightingScene");
    REQUIRE(player.waitFor("t_win", 90));
    CHECK_FALSE(awaitsReport(player));
}

TEST_CASE("a battle whose answer comes late is fought, whatever he has opened since: the server counts it") {
    Player player;
    player.net().latency = 3;
    gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", "/fight skill 2010"}});
    player.net().latency = 0.05;
    player.wait(1);
    player.tap("home_btn_7");
    CHECK(player.waitFor("vs_1"));
}

TEST_CASE("no battle that he has lost by beginning another one tears him out of that") {
    Player player;
    player.net().latency = 3;
    gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", "/fight skill 2010"}});
    player.net().latency = 0.05;
    SUBCASE("which has begun") {}
    SUBCASE("which is about to begin") { player.wait(2); }
    gqvSceneManager().replaceSceneWithName("ArenaScene");
    player.wait(0.5);
    player.tap("挑战");
    REQUIRE(player.waitFor("vs_1"));
    player.wait(3);
    CHECK(FIGHT_DATA["stage_type"].is(gameSys::kFIGHT_ARENA));
}

TEST_CASE("who reports a battle that counts no more is led out of it") {
    Player player;
    fight(player);
    player.server().lastLord().erase("battle");
    CHECK(player.waitFor("战斗数据已失效", 90));
    CHECK(scene() == "HomeScene");
}

TEST_CASE("a battle whose answer meets a change of scene is fought all the same") {
    Player player;
    gqvSceneManager().replaceSceneWithName("ArenaScene", {}, {.sceneLoading = true});
    player.wait(0.2);  // behind the curtain
    gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", "/fight skill 2010"}});
    CHECK(player.waitFor("vs_1"));
}

TEST_CASE("a logout in the middle of a battle ends it without a result") {
    Player player;
    fight(player);
    player.wait(2);
    player.tap("btn_bag_zt");
    logoutGame();
    player.wait(100);
    CHECK(scene() == "WelcomeScene");
    CHECK(awaitsReport(player));
}

TEST_CASE("the speed is the player's own and stays within the battle's limit") {
    Player player;
    qvDataManager::saveFightTimeScale(3);
    fight(player);  // new lords may double it
    CHECK(player.sees("speed_1"));
    player.tap("speed_1");
    CHECK(player.sees("speed_2"));
    CHECK(qvDataManager::getFightTimeScale() == 2);
    player.tap("speed_2");
    CHECK(player.sees("speed_1"));
}
