// Battles from the server's answer to the way home: one result each, or none.
#include <doctest/doctest.h>

#include "app/constant/serverApi.h"
#include "app/navigation/Leaving.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/qvDataManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "play/Player.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

void fight(Player& player, const char* which = "/fight skill 2010") {
    gqvHttpRequestManager().send(0, serverApi::get_gifts, Value{{"cardno", which}});
    REQUIRE(player.waitFor("vs_1"));
}

bool awaitsReport(Player& player) { return player.server().lastLord()["battle"].present(); }
std::string scene() { return gqvSceneManager().getCureSceneName(); }

}  // namespace

TEST_CASE("a battle opens wherever its answer comes, is fought, reported once, and leads out") {
    Player player;
    fight(player);
    CHECK(scene() == "FightingScene");
    CHECK(player.sees("100%"));
    CHECK(awaitsReport(player));
    REQUIRE(player.waitFor("t_win", 90));
    CHECK_FALSE(awaitsReport(player));
    player.wait(5);
    player.tap("btn_back");
    player.wait(1);
    CHECK(scene() != "FightingScene");
}

TEST_CASE("who leaves a battle reports nothing; who pauses it loses no time") {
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
    player.wait(120);
    CHECK(scene() != "FightingScene");
    CHECK(awaitsReport(player));
}

TEST_CASE("a refused report leaves a page that can be left") {
    Player player;
    player.server().trouble(serverApi::fight_result, Value{{"ok", 0}});
    fight(player);
    player.wait(90);
    CHECK(scene() == "FightingScene");
    CHECK_FALSE(player.sees("t_win"));
    player.tap("btn_bag_zt");
    player.tap("btn_fight_tc");
    player.tap("确定");
    player.wait(1);
    CHECK(scene() != "FightingScene");
}

TEST_CASE("another battle's answer in the middle of one begins that battle") {
    Player player;
    fight(player);
    player.wait(2);
    fight(player, "/fight buffer fire");
    player.wait(2);
    CHECK(scene() == "FightingScene");
    REQUIRE(player.waitFor("t_win", 90));
    CHECK_FALSE(awaitsReport(player));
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
