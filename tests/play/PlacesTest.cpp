// What the world map tells of its places, and what can be done there.
#include <doctest/doctest.h>

#include "app/controller/world/detail/NPCInfo.h"
#include "app/navigation/Screens.h"
#include "app/player/ServerTime.h"
#include "constant/serverApi/world.h"
#include "kit/text/Formats.h"
#include "play/AtOnce.h"
#include "play/OnScreen.h"
#include "play/OnTheMap.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

struct Scout : Player {
    Scout() { onTheMap::open(*this); }
};

bool isTop(const char* screen) { return gqvLayerManager().topLayer()->name() == screen; }

}  // namespace

TEST_CASE("a monster is looked at before an army is set up against it") {
    Scout player;
    onTheMap::tapPlace(player, TILED_TYPE_MONSTER);
    CHECK(player.sees("掉落物品"));
    player.tap("攻 击");
    CHECK(gqvLayerManager().findByName("NPCInfo") == nullptr);
    CHECK(isTop("WorldBZCtrl"));
}

TEST_CASE("a place at the edge of the screen moves inwards, so that its buttons can be pressed") {
    Scout player;
    const SIdx field = onTheMap::goTo(player, TILED_TYPE_RES);
    WorldMap& map = onTheMap::page().getMap();
    map.scrollBy({-530, 0});
    player.tap(map.toScreen(map.geometry().sIdxToGLXY(field)));
    player.tap("采集");
    CHECK(isTop("WorldBZCtrl"));
}

TEST_CASE("the buttons of a place never lie under the row of an army, and go when he touches it") {
    Scout player;
    REQUIRE(onTheMap::stayInCamp(player));
    const SIdx city = onTheMap::goTo(player, TILED_TYPE_USER);
    WorldMap& map = onTheMap::page().getMap();
    map.scrollBy({-230, 30});
    player.tap(map.toScreen(map.geometry().sIdxToGLXY(city)));
    player.tap("攻击");
    CHECK(isTop("WorldBZCtrl"));
    player.tap("btn_close");
    player.tap("召 回");
    REQUIRE(player.waitFor("返回"));
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    REQUIRE(map.getCurrentTiledBT(0) != nullptr);
    player.tap("返回");
    CHECK(map.getCurrentTiledBT(0) == nullptr);
}

TEST_CASE("another lord can be looked at from the map") {
    Scout player;
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("详情");
    CHECK(isTop("NPCInfo"));
    CHECK(player.sees("领主战绩"));
    player.tap("btn_close");
    CHECK(isTop("WorldCtrl"));
}

TEST_CASE("a place that vanishes closes its own window, not the one above it") {
    Scout player;
    const double end = qvdisplay::serverTime() + 3;
    const auto open = [end] {
        gqvLayerManager().push(std::make_unique<NPCInfo>(
            Value{{"map_type", 51}, {"refresh_time", end}, {"base", Value{{"ico", 6001}, {"name", "石脊巨魔"}}}}));
    };
    open();
    player.wait(2.5);
    CHECK(player.sees("石脊巨魔"));
    pushScreen("UserInfoCtrl");
    player.wait(3);
    CHECK(isTop("UserInfoCtrl"));
    player.tap("btn_close");
    player.wait(1.5);
    CHECK(isTop("WorldCtrl"));
}

TEST_CASE("a place is kept in mind, found again among its kind, and forgotten") {
    Scout player;
    const SIdx mine = onTheMap::tapPlace(player, TILED_TYPE_RES);
    player.tap("word_bs_plus");
    player.tap("ico_collect_2");
    player.tap("确 定");
    player.tap("gh_ico_ck_1");
    CHECK(player.sees("查看"));
    player.tap("敌人");
    CHECK_FALSE(player.sees("查看"));
    CHECK(player.sees("还没有记下任何地方"));
    player.tap("朋友");
    player.tap("查看");
    CHECK(isTop("WorldCtrl"));
    const MapGeometry& map = onTheMap::page().getMap().geometry();
    CHECK(onTheMap::page().getMap().getMapPosition() == map.sIdxToSxy(mine));
    onTheMap::page().addFavActionRequest(Value{{"id", USER_DATA["world_loc"].integer() + 11 * 1024}});
    player.wait(1);
    player.tap("确 定");
    player.tap("gh_ico_ck_1");
    pressOn(player, findOnScreen(Stage::get(), "btn_sx_3", Reach::Touchable).at(0).middle);
    CHECK(player.sees("查看"));
    player.tap("btn_sx_3");
    CHECK_FALSE(player.sees("查看"));
}

TEST_CASE("a late list of favourites does not show under another tab") {
    Scout player;
    Value lord = player.server().lastLord();
    const Value place{{"fid", 1}, {"fav_type", 1}, {"id", 5}, {"type", 103}, {"ico", 1}, {"name", "旧磨坊"}};
    lord.set("places", Value::list({place}));
    player.tap("gh_ico_ck_1");
    player.server().trouble(serverApi::world_fav, Trouble::Late);
    player.tap("标记");
    player.tap("敌人");
    player.wait(10);
    CHECK(player.sees("还没有记下任何地方"));
    CHECK_FALSE(player.sees("旧磨坊"));
}

TEST_CASE("of two marked places whose marks he wants to change at once the last one opens") {
    Scout player;
    Value places = Value::list();
    for (int i = 1; i <= 2; ++i) places.push(Value{{"fid", i}, {"fav_type", 1}, {"id", 2 * i}, {"name", "旧磨坊"}});
    player.server().lastLord().set("places", places);
    player.tap("gh_ico_ck_1");
    player.server().trouble(serverApi::world_show_fav, Trouble::Late, 2);
    player.tap("btn_sx_4");
    player.tap("btn_sx_4", 2);
    REQUIRE(player.waitFor("选择收藏类型"));
    player.tap("确 定");
    CHECK(player.server().lastLord()["places"].at(1)["id"].is(4));
}

TEST_CASE("an army that stays in a camp recruits neutral soldiers for what the player has, as many as he said first") {
    Scout player;
    REQUIRE(onTheMap::stayInCamp(player));
    Value lord = player.server().lastLord();
    lord["bag"].set("9720", 3);
    SUBCASE("from the list of such armies") { player.tap("ico_ld_3"); }
    SUBCASE("from the camp") {
        player.tap("驻扎中");
        player.wait(1);
    }
    player.tap("招募");
    CHECK(isTop("RecruitMiddleArmy"));
    player.tap("btn_jian");
    player.server().trouble(serverApi::world_do_world_recruit, Trouble::Late);
    player.tap("招募");
    player.tap("btn_jian");
    player.tap("招募");  // before the answer
    CHECK(player.waitFor("加入了你的军队"));
    CHECK(lord["bag"]["9720"].num() == 1);
    CHECK(isTop("RecruitMiddleArmy"));
}

TEST_CASE("a spell is cast over the map, once; a tap beside the books ends them") {
    Scout player;
    player.tap("home_btn_43");
    player.tap("skillbook_bg_0");
    CHECK(player.sees("魔书说明"));
    player.tap("启 用");
    CHECK_FALSE(player.sees("启用"));
    player.tap("btn_close");
    CHECK_FALSE(player.sees("魔书说明"));
    player.tap(Vec2{40, 320});
    CHECK(isTop("WorldCtrl"));
}

TEST_CASE("a long list of what neutral soldiers ask for can be pulled, and goes on counting") {
    Player player(Player::At::EmptyScene);
    Value prices = Value::list();
    for (int i = 1; i <= 6; ++i)
        prices.push(Value{{"cid", 9000 + i}, {"name", "条件" + std::to_string(i)}, {"cost_num", i}, {"own_num", 100}});
    pushScreen("RecruitMiddleArmy", Value{{"condition", prices}, {"recruit_num_limit", 10}});
    player.wait(1);
    CHECK_FALSE(player.sees("条件6"));
    player.drag({568, 300}, {568, 420});
    player.wait(2);
    REQUIRE(player.sees("条件6"));
    CHECK_FALSE(player.sees("条件1"));
    CHECK(player.sees("/60"));
    player.tap("btn_jian");
    CHECK(player.sees("/54"));
}

TEST_CASE("on the small map the names of places lead there too") {
    Scout player;
    const MapGeometry& map = onTheMap::page().getMap().geometry();
    for (const auto& [name, place] :
         {std::pair{"我的城堡", USER_DATA["world_loc"].integer()}, {"影牙奇观要塞", 170506}}) {
        CAPTURE(name);
        player.tap("world_btn_3");
        player.tap(name);
        const GridXY there = map.sIdxToSxy({place});
        CHECK(player.sees("X:" + std::to_string(there.x) + " Y:" + std::to_string(there.y)));
    }
}

TEST_CASE("the scout is there when his window said so") {
    Scout player;
    onTheMap::tapPlace(player, TILED_TYPE_USER);
    player.tap("侦察");
    const std::string window = player.screen();
    player.tap("侦 察");
    const Value marches = player.server().lastLord()["marches"], march = marches[marches.keys().front()];
    const int way = static_cast<int>(march["time"].num() - march["begintime"].num());
    CHECK(window.find(qvdisplay::formatTime(way)) != std::string::npos);
}

TEST_CASE("a place whose mark was changed can be forgotten, and open ground has a picture") {
    Scout player;
    onTheMap::page().addFavActionRequest(Value{{"id", USER_DATA["world_loc"].integer() + 11 * 1024}});
    player.wait(1);
    CHECK(player.sees("ground_64.png"));
    player.tap("确 定");
    player.tap("gh_ico_ck_1");
    CHECK(player.sees("空地"));
    player.tap("btn_sx_4");
    player.tap("ico_collect_3");
    player.tap("确 定");
    player.tap("btn_sx_3");
    player.tap("敌人");
    CHECK_FALSE(player.sees("空地"));
}

TEST_CASE("an answer of the map that comes late opens nothing over what the player reads meanwhile") {
    Scout player;
    onTheMap::tapPlace(player, TILED_TYPE_RES);
    player.server().trouble("/world/set_out", Trouble::Late);
    player.tap("采集");
    player.tap("home_btn_52");
    player.wait(5);
    CHECK(isTop("HospitalPopCtrl"));
}

TEST_CASE("who chooses another place before the first one's answer comes sends nobody to the first one") {
    Scout player;
    const SIdx camp = onTheMap::goTo(player, TILED_TYPE_Zhaomu);
    onTheMap::tapPlace(player, TILED_TYPE_RES);
    player.server().trouble("/world/set_out", Trouble::Late);
    player.server().trouble(serverApi::world_refresh, Trouble::Late);  // of the camp, before its buttons open
    player.tap("采集");
    onTheMap::page().getMap().mapClickIndex(camp);
    player.wait(5);
    CHECK(isTop("WorldCtrl"));
    CHECK(onTheMap::page().getMap().getCurrentTiledBT(0) != nullptr);
}
