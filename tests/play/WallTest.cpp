// The wall, its defenders and those who help.
#include <doctest/doctest.h>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "constant/serverApi/master.h"
#include "constant/serverApi/world.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

// As a member of a guild, with a wall that burns.
void enterWall(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord["userdata"].set("gid", 1);
        call.lord["userdata"]["wall_defence"].set("value", 300);
        return Value();
    });
    gqvSceneManager().replaceSceneWithName("WallScene");
    player.wait(1);
}

}  // namespace

TEST_CASE("a burning wall is put out and bears everything again") {
    Player player;
    enterWall(player);
    CHECK(player.sees("300/"));
    const double gold = USER_DATA["v_money1"].num();
    player.tap("灭火");
    CHECK(player.sees("300/"));  // first the price is told
    player.tap("确定");
    player.wait(1.5);
    CHECK(USER_DATA["v_money1"].num() == gold - 500);
    CHECK_FALSE(player.sees("300/"));
}

TEST_CASE("a hero on the wall changes what it adds") {
    Player player;
    enterWall(player);
    CHECK(player.sees("还没有英雄任职"));
    player.tap("pa_ico_plus");
    SUBCASE("at once") { player.tap("任命"); }
    SUBCASE("though the answer got lost") {
        player.net().loses = [&player] { return player.server().lastLord()["posts"]["wall"]["1"].present(); };
        player.tap("任命");
        REQUIRE(player.waitFor("是否重新连接"));
        player.net().loses = {};
        player.tap("取消");
        player.wait(1);
    }
    CHECK(player.sees("步兵攻击"));
    CHECK_FALSE(player.sees("还没有英雄任职"));
}

TEST_CASE("a wall has as many posts as the server names, each for its hero") {
    Player player;
    Value posts = Value::list();
    for (int i = 1; i <= 7; ++i)
        posts.push({{"position", i}, {"groove", {{"name", "哨位" + std::to_string(i)}, {"role_type", 1}}}});
    player.server().trouble(serverApi::master_wall_index, Value{{"ok", 1}, {"data", {{"member_data", posts}}}});
    enterWall(player);
    CHECK(player.sees("哨位1"));
    CHECK_FALSE(player.sees("哨位7"));
    player.drag({900, 350}, {300, 350});
    player.wait(2);
    REQUIRE(player.sees("哨位7"));
    Value asked;
    player.server().on(serverApi::master_wall_choose_hero_panel, [&](Call& call) {
        asked = call.parm["pid"];
        return refuse("");
    });
    player.tap("pa_ico_plus", 4);
    CHECK(asked.num() == 7);
}

TEST_CASE("troops of the guild are called, arrive, unfold and are sent home") {
    Player player;
    enterWall(player);
    player.tap("btn_tj");
    player.tap("邀请");
    CHECK(player.sees("行军中"));
    CHECK(player.waitFor("驻防中", 70));
    player.tap("部队数");
    CHECK(player.sees("主将"));
    player.tap("部队数");
    CHECK_FALSE(player.sees("主将"));
    player.tap("部队数");
    player.tap("遣返");
    CHECK_FALSE(player.sees("部队数"));
}

TEST_CASE("the list of helpers can be closed before its answer has come") {
    Player player;
    enterWall(player);
    player.net().delays = [] { return 20.0; };
    player.tap("btn_tj");
    CHECK(player.sees("援军详情"));
    player.tap("btn_close");
    CHECK(gqvLayerManager().topLayer()->name() == "WallCtrl");
    player.net().delays = {};
    player.wait(30);
    CHECK_FALSE(player.sees("援军详情"));
}

TEST_CASE("what the server says to an order for all helpers is read before their list closes") {
    Player player;
    enterWall(player);
    const Value order{{"title", "全部遣返"}, {"url", "/world/help_all"}};
    player.server().on(serverApi::world_help_list, [order](Call&) {
        return reply({{"button", Value::list({order})}});
    });
    player.server().on("/world/help_all", [](Call&) {
        return reply({{"msg", Value::record({{"content", "援军已经回家"}})}});
    });
    player.tap("btn_tj");
    player.tap("全部遣返");
    CHECK(player.sees("援军已经回家"));
    CHECK(player.sees("援军详情"));
    player.tap("确定");
    CHECK(gqvLayerManager().topLayer()->name() == "WallCtrl");
}
