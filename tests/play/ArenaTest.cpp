// The arena with its rankings, and a day's treasure hunt.
#include <doctest/doctest.h>

#include <set>

#include "app/navigation/qvSceneManager.h"
#include "base/Entries.h"
#include "constant/moneySys.h"
#include "constant/serverApi/act.h"
#include "constant/serverApi/others.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/heroes/Heroes.h"

using namespace qv;

namespace {

void enter(Player& player, const char* scene) {
    gqvSceneManager().replaceSceneWithName(scene);
    REQUIRE(player.waitFor("btn_back"));
    player.wait(0.5);
}

}  // namespace

TEST_CASE("who has lost in the arena rests, or pays") {
    Player player;
    Value lord = player.server().lastLord();
    lord["arena"].set("rests", player.server().now() + 65);
    enter(player, "ArenaScene");
    CHECK(player.sees("冷却时间"));
    CHECK(player.sees("01:0"));
    player.tap("消除时间");
    REQUIRE(player.waitFor("花费5晶石"));
    player.tap("取消");
    CHECK(player.sees("冷却时间"));
    player.tap("消除时间");
    player.tap("确定");
    CHECK_FALSE(player.sees("冷却时间"));
    CHECK(player.sees("5/5"));
    player.tap("btn_info_jia");
    REQUIRE(player.waitFor("花费20晶石"));
    player.tap("取消");
    CHECK(player.sees("5/5"));
    player.tap("btn_info_jia");
    REQUIRE(player.waitFor("花费20晶石"));
    player.tap("确定");
    CHECK(player.waitFor("6/6"));

    lord["arena"].set("rests", player.server().now() + 3);
    player.tap("刷新");
    CHECK(player.waitFor("冷却时间"));
    player.wait(6);
    CHECK_FALSE(player.sees("冷却时间"));
    lord["arena"].set("rests", player.server().now() + 60);
    player.tap("刷新");
    REQUIRE(player.waitFor("冷却时间"));
    player.tap("btn_back");
    CHECK(player.waitFor("ico_zhan_0"));
}

TEST_CASE("who pays for other rivals meets others, and not the same ones in turn") {
    Player player;
    Value arena = player.server().lastLord()["arena"];
    SUBCASE("as a newcomer") {}
    SUBCASE("at the top of the ladder") { arena.set("score", 99999); }
    enter(player, "ArenaScene");
    player.tap("刷新");
    std::set<int> met;
    for (int times = 0; times < 6; ++times) {
        const Value before = arena["rivals"];
        player.tap("刷新");
        for (const Value& rival : arena["rivals"].rows()) {
            CHECK_FALSE(entryWith(before, "id", rival["id"]).present());
            met.insert(rival["id"].integer());
        }
    }
    CHECK(met.size() > 10);
}

TEST_CASE("what he has confirmed is paid once, though its answer is slow, or lost and he presses again") {
    Trouble trouble = Trouble::Late;
    SUBCASE("slow") {}
    SUBCASE("lost") { trouble = Trouble::Cut; }
    SUBCASE("never asked for") { trouble = Trouble::Status500; }
    Player player;
    const Value lord = player.server().lastLord();
    const double gems = moneyOf(lord, moneySys::kGems);
    enter(player, "ArenaScene");
    player.tap("btn_info_jia");
    REQUIRE(player.waitFor("花费20晶石"));
    player.server().trouble(serverApi::buy_arena_fight_once, trouble);
    player.tap("确定");
    player.wait(1);
    player.tap("取消");  // too late, or nothing is sent again
    if (trouble != Trouble::Late) {
        player.tap("btn_info_jia");
        if (trouble == Trouble::Status500) {  // his yes was for one press
            REQUIRE(player.waitFor("花费20晶石"));
            player.tap("确定");
        }
    }
    CHECK(player.waitFor("6/6"));
    CHECK(moneyOf(lord, moneySys::kGems) == gems - 20);
}

TEST_CASE("a rival is beaten, and stays marked as such") {
    Player player;
    for (Value hero : heroesOf(player.server().lastLord())) hero.set("level", 60);
    enter(player, "ArenaScene");
    player.tap("挑战");
    REQUIRE(player.waitFor("t_win", 120));
    player.wait(5);
    CHECK(player.sees("+24"));
    player.tap("btn_back");
    REQUIRE(player.waitFor("4/5"));
    CHECK(player.sees("ico_win"));
    CHECK(player.sees("924"));
}

TEST_CASE("whose team could be stronger is asked before he spends a fight of the day") {
    Player player;
    Value lord = player.server().lastLord();
    const char* lack = "";
    SUBCASE("all men are away") {
        lack = "一个士兵也没有";
        for (const std::string& kind : lord["troops"].keys())
            addTroops(lord, std::stoi(kind), -troopsHeld(lord, std::stoi(kind)));
        fitTeams(lord);
    }
    SUBCASE("a hero stands idle") {
        lack = "没有上阵";
        Value team = lord["teams"]["1"];
        team.erase(team.keys().front());
    }
    enter(player, "ArenaScene");
    player.tap("挑战");
    REQUIRE(player.waitFor(lack));
    CHECK_FALSE(lord["battle"].present());
    player.tap("挑 战");
    CHECK(player.waitFor("vs_1"));
}

TEST_CASE("two rivals challenged in one breath begin one battle") {
    Player player;
    enter(player, "ArenaScene");
    SUBCASE("from their cards") {
        player.net().latency = 0.5;
        player.tap("挑战", 1);
    }
    SUBCASE("the first one from the view of his team") {
        player.tap(Vec2{142, 350});
        REQUIRE(player.waitFor("游戏进度"));
        player.net().latency = 2;
        player.tap("挑战");
        player.tap("btn_close");
    }
    player.tap("挑战", 2);
    REQUIRE(player.waitFor("vs_1"));
    CHECK(player.server().lastLord()["battle"]["flag"].text() == "100001");  // the first battle of this world
}

TEST_CASE("a ranking that comes late does not fill the tab chosen meanwhile") {
    Player player;
    enter(player, "ArenaScene");
    player.tap("ac_fight_btn_4");
    REQUIRE(player.waitFor("我的积分"));
    player.net().latency = 1;
    player.tap("战力榜");
    player.tap("杀敌榜");
    player.wait(3);
    CHECK(player.sees("我的杀敌数"));
    CHECK_FALSE(player.sees("我的战力"));
}

TEST_CASE("a whole board of the treasure hunt, up to the next one") {
    Player player;
    enter(player, "FindBoxScene");
    REQUIRE(player.sees("第一宫"));
    const auto throwDice = [&] {
        player.tap("投掷");
        if (player.sees("确定")) player.tap("确定");  // the first one that costs gems
    };
    throwDice();
    CHECK(player.sees("2/3"));
    for (int thrown = 1; thrown < 12 && !player.sees("领取"); ++thrown) {
        player.wait(5);
        if (!player.sees("领取")) throwDice();
    }
    REQUIRE(player.sees("领取"));
    player.tap("领取");
    REQUIRE(player.waitFor("下一宫"));
    player.tap("下一宫");
    CHECK(player.sees("第二宫"));

    player.server().trouble(serverApi::act_duobao_go, Value{{"ok", 0}});
    throwDice();  // refused: the dice can be thrown again
    player.wait(0.5);
    throwDice();
    player.wait(6);
    CHECK(player.sees("第二宫"));

    const auto cell = [&] { return player.server().lastLord()["hunt"]["cell"].integer(); };
    player.server().trouble(serverApi::act_duobao_go, Trouble::Junk);
    throwDice();  // only the board tells what came of it
    player.wait(5);
    const int reached = cell();
    throwDice();
    CHECK(cell() > reached);
}

TEST_CASE("after midnight the treasure hunt shows the new day's board before anything moves") {
    Player player;
    enter(player, "FindBoxScene");
    player.server().lastLord()["hunt"].merge({{"board", 2}, {"cell", 3}});
    player.tap("btn_back");
    player.wait(2);
    enter(player, "FindBoxScene");
    REQUIRE(player.sees("第三宫"));
    player.server().world().skip(86400);
    CHECK(player.waitFor("每日次数已经恢复"));
    player.tap("投掷");
    CHECK(player.waitFor("第一宫"));
    CHECK(player.sees("3/3"));
}

TEST_CASE("a prize of the hunt that is refused holds nobody") {
    Player player;
    enter(player, "FindBoxScene");
    player.server().lastLord()["hunt"].set("cell", 11);
    player.tap("投掷");
    REQUIRE(player.waitFor("领取"));
    player.server().trouble(serverApi::act_stage_clear_award, Value{{"ok", 0}});
    player.tap("领取");
    REQUIRE(player.waitFor("btn_close"));
    player.tap("btn_close");
    player.wait(1);
    player.tap("投掷");  // still at the goal
    REQUIRE(player.waitFor("已点亮"));
    player.tap("领取");
    REQUIRE(player.waitFor("下一宫"));
    player.tap("下一宫");
    CHECK(player.waitFor("第二宫"));
}

TEST_CASE("a prize of the hunt that was left waits, for nothing and beyond midnight") {
    Player player;
    enter(player, "FindBoxScene");
    Value lord = player.server().lastLord();
    lord["hunt"].set("cell", 11);
    player.tap("投掷");
    lord["today"].set("throw", 3);  // the last free one
    const Value gems = lord["userdata"]["v_money3"];
    player.tap("btn_back");  // before he has arrived
    player.wait(2);
    SUBCASE("the same day") {}
    SUBCASE("the next day") { player.server().world().skip(86400); }
    enter(player, "FindBoxScene");
    player.tap("投掷");
    REQUIRE(player.waitFor("已点亮"));
    CHECK(lord["userdata"]["v_money3"].same(gems));
    player.tap("领取");
    CHECK(player.waitFor("下一宫"));
}
