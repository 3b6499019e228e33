// The fields outside the walls.
#include <doctest/doctest.h>

#include "app/guide/Guide.h"
#include "app/navigation/Screens.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "base/Loop.h"
#include "constant/gameSys.h"
#include "constant/serverApi/master.h"
#include "constant/serverApi/others.h"
#include "engine/Stage.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"

using namespace qv;

namespace {

constexpr Vec2 kSixth{550, 68};  // a free plot

void enterFields(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        for (const char* money : {"5", "6", "9"}) addMoney(call.lord, money, 20000);
        return Value();
    });
    gqvSceneManager().replaceSceneWithName("ResBuildScene");
    player.wait(1);
}

Value plot(Player& player, const char* place) { return player.server().lastLord()["field"][place]; }

void choose(Player& player) {
    player.tap(kSixth);
    player.wait(0.5);
    player.tap("石场");
    player.wait(0.5);
}

void build(Player& player) {
    choose(player);
    player.tap("建造");
    player.wait(0.5);
}

}  // namespace

TEST_CASE("the gate to the world is as shut from the fields as from the city") {
    Player player({.tutorial = true});
    enterFields(player);
    player.tap("home_bbtn_1.png");
    player.wait(0.5);
    SUBCASE("by its button") { player.tap("home_bbtn_1_3"); }
    SUBCASE("by a place that somebody names") {
        executeAction(jump(gameSys::kJump_Action_99, Value{{"x", 20}, {"y", 20}}));
    }
    CHECK(player.waitFor("城门才会向外打开"));
    player.wait(3);
    CHECK(gqvSceneManager().getCureSceneName() == "ResBuildScene");
}

TEST_CASE("a free plot is built on, raised and cleared again") {
    Player player;
    enterFields(player);
    build(player);
    CHECK(player.sees("ico_building"));
    player.wait(30);
    CHECK_FALSE(player.sees("ico_building"));
    CHECK(plot(player, "6")["level"].is(1));
    CHECK(player.sees("res_icon_151"));

    player.tap(kSixth);
    player.wait(0.5);
    player.tap("升级");
    player.wait(40);
    CHECK(plot(player, "6")["level"].is(2));

    player.tap(kSixth);
    player.wait(0.5);
    SUBCASE("in its window") { player.tap("拆除"); }
    SUBCASE("after its window has closed") {
        player.net().delays = [] { return 1.0; };
        player.tap("拆除");
        player.tap("btn_close");
        player.wait(1);
        player.net().delays = {};
    }
    player.wait(0.5);
    CHECK(plot(player, "6").present());
    player.tap("拆除");
    player.wait(1);
    CHECK_FALSE(plot(player, "6").present());
    player.tap(kSixth);
    player.wait(0.5);
    CHECK(player.sees("选择建筑"));
}

TEST_CASE("whoever has gone on to another building is not asked to pull down the first one") {
    Player player;
    enterFields(player);
    player.tap("res_icon_141");
    player.net().delays = [] { return 2.0; };
    player.tap("拆除");
    player.net().delays = {};
    player.tap("btn_close");
    player.tap("res_icon_141", 2);
    player.wait(3);
    CHECK_FALSE(player.sees("不会返还"));
}

TEST_CASE("one touch opens one thing, and an answer that never comes leaves the fields usable") {
    Player player;
    enterFields(player);
    SUBCASE("beside the choice") {
        player.tap(kSixth);
        player.wait(0.5);
        player.tap(Vec2{568, 600});
        CHECK_FALSE(player.sees("选择建筑"));
        player.tap(Vec2{130, 150});
        player.wait(0.5);
        CHECK(player.sees("升级条件"));
        CHECK_FALSE(player.sees("选择建筑"));
    }
    SUBCASE("late") {
        player.net().delays = [] { return 1.0; };
        player.tap(kSixth);
        player.tap(Vec2{130, 150});
        player.wait(3);
        REQUIRE(player.sees("升级条件"));
        player.tap("btn_close");
        CHECK_FALSE(player.sees("选择建筑"));
    }
    SUBCASE("refused") {
        player.server().trouble(serverApi::choose_building_panel, refuse("稍后再试"));
        player.tap(kSixth);
        player.wait(0.5);
        CHECK_FALSE(player.sees("选择建筑"));
        player.tap("home_bbtn_1.png");
        player.wait(0.5);
        player.tap("home_bbtn_1_4");
        CHECK(player.waitFor("ico_zhan_0"));
    }
}

TEST_CASE("what is built stands on its plot though nobody has waited for the answer") {
    Player player;
    enterFields(player);
    SUBCASE("as it got lost") {
        player.net().loses = [&player] { return plot(player, "6").present() || plot(player, "6")["level"].present(); };
        build(player);
        REQUIRE(player.waitFor("是否重新连接"));
        player.net().loses = {};
        player.tap("取消");
    }
    SUBCASE("as he has closed the window") {
        choose(player);
        player.net().delays = [] { return 1.0; };
        player.tap("建造");
        player.tap("btn_close");
        player.tap(kSixth);  // which looks free as yet
        player.wait(1.2);
        CHECK(player.sees("这里已经有建筑了"));
    }
    player.wait(1);
    CHECK(player.sees("ico_building"));
    player.wait(30);
    CHECK(player.sees("res_icon_151"));
}

TEST_CASE("of two free plots that are touched quickly the second one is built on") {
    Player player;
    enterFields(player);
    player.net().delays = [] { return 1.0; };
    player.tap(Vec2{825, 217});  // the eighth, also free
    player.tap(kSixth);
    player.wait(1);
    player.tap("石场");
    player.wait(1);
    player.tap("建造");
    player.wait(1);
    CHECK(plot(player, "6").present());
    CHECK_FALSE(plot(player, "8").present());
}

TEST_CASE("a bonus that has run out is asked for once, however late the answer comes") {
    Player player;
    int asked = 0;
    player.server().on(serverApi::master_master_addition, [&](Call&) {
        const Value bonus =
            ++asked == 1 ? Value{{"title", "丰收"}, {"time", 3}, {"total_time", 9}} : Value{{"title", "歉收"}};
        return reply({{"list", Value::list({Value{{"title", "增益"}, {"content", Value::list({bonus})}}})}});
    });
    pushScreen("TurfPopCtrl");
    REQUIRE(player.waitFor("丰收"));
    player.net().latency = 2.5;
    player.wait(20);
    CHECK(player.sees("歉收"));
    CHECK(asked == 2);
}

TEST_CASE("there are as many plots as the newest answer tells, and as the land has room for") {
    Player player;
    player.server().trouble(serverApi::outside_city_panel, Value{{"ok", 1}, {"data", {{"total_num", 999999999}}}});
    enterFields(player);
    CHECK(player.sees("zy_tile_1"));
    player.server().trouble(
        serverApi::outside_city_panel,
        *Value::parse(R"({"ok": 1, "data": {"total_num": 1, "outside_data": {"1": {"bg": 3}}}})"));
    Loop::get().events.dispatch(kTablesCameAnew, {});
    player.wait(1);
    CHECK(player.sees("zy_tile_3"));
    CHECK_FALSE(player.sees("zy_tile_1"));
}

TEST_CASE("tasks and the server lead to a plot") {
    Player player;
    SUBCASE("by a jump from elsewhere") {
        executeAction(jump(gameSys::kJump_Action_97, Value{{"pos", 4}}));
        CHECK(player.waitFor("toguild"));
        player.tap(Vec2{568, 500});
        CHECK_FALSE(player.sees("toguild"));
    }
    SUBCASE("to raise what stands there") {
        enterFields(player);
        Guide::get().exeTask(Value{{"target", 307}, {"build_id", 13}, {"pos", 1}, {"force", 1}});
        player.wait(0.5);
        player.drag({130, 150}, {10, 150});  // the land waits, too
        Stage::get().wheelTurned({130, 150}, -9);
        player.wait(1);
        player.tap(Vec2{130, 150});
        player.wait(1);
        player.tap("升级");
        player.wait(0.5);
        CHECK(player.server().lastLord()["queue"]["1"]["13_1"].present());
    }
}
