// The world map, as a lord sees it when he first looks beyond his walls.
#include <doctest/doctest.h>

#include "app/controller/world/WorldCtrl.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/world/March.h"
#include "app/world/worldSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/world.h"
#include "play/AtOnce.h"
#include "play/OnScreen.h"
#include "play/OnTheMap.h"
#include "practice/server/Data.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/worldmap/Lands.h"

using namespace qv;

namespace {

constexpr Vec2 kMiddle{568, 320};

struct Traveller : Player {
    Traveller() { onTheMap::open(*this); }
    WorldCtrl& page() { return onTheMap::page(); }
    SIdx goTo(int kind) { return onTheMap::goTo(*this, kind); }
};

// Drags the city that he moves away from what stands in its place.
void findGround(Player& player) {
    for (int tries = 0; tries < 12 && player.sees("movingitem_0"); ++tries)
        player.drag(kMiddle, {tries % 2 ? 500.0f : 440.0f, 300});
}

}  // namespace

TEST_CASE("the city's world button leads to the map, and the way back to the city") {
    Traveller player;
    CHECK(player.sees("云中客"));
    const MapGeometry& map = player.page().getMap().geometry();
    const GridXY home = map.sIdxToSxy({USER_DATA["world_loc"].integer()});
    CHECK(player.sees("X:" + std::to_string(home.x) + " Y:" + std::to_string(home.y)));
    CHECK_FALSE(player.sees("km"));
    for (int i = 0; i < 4; ++i) player.drag({900, 450}, {200, 200});
    CHECK(player.sees("km"));
    player.tap("km");
    CHECK_FALSE(player.sees("km"));
    player.tap("btn_back");
    player.wait(2);
    CHECK(gqvSceneManager().getCureSceneName() == "HomeScene");
}

TEST_CASE("the arrow that points home never lies over the buttons of a place, nor opens any when pressed on") {
    Traveller player;
    for (int i = 0; i < 4; ++i) player.drag({900, 500}, {900, 200});
    REQUIRE(player.sees("km"));  // just below the middle
    WorldMap& map = player.page().getMap();
    const GridXY here = map.getMapPosition();
    map.setMapPositon(map.geometry().sXYToSidx({here.x | 1, here.y}));
    player.tap(kMiddle);
    CHECK(player.sees("world/paopao"));
    CHECK_FALSE(player.sees("km"));
    player.tap(kMiddle + Vec2{250, 0});  // closes them
    CHECK(player.sees("km"));
    player.wait(0.5);
    const Vec2 home = findOnScreen(Stage::get(), "km", Reach::Touchable).at(0).middle;
    pressAgain(player, home, 3);
    CHECK_FALSE(player.sees("km"));
    CHECK_FALSE(player.sees("world/paopao"));
}

TEST_CASE("a place tells where it is and what can be done there; a second tap beside it only closes") {
    Traveller player;
    const SIdx field = player.goTo(TILED_TYPE_RES);
    player.tap(kMiddle);
    CHECK(player.sees("采集"));
    CHECK(player.sees("详情"));
    const GridXY at = player.page().getMap().geometry().sIdxToSxy(field);
    CHECK(player.sees("X:" + std::to_string(at.x) + " Y:" + std::to_string(at.y)));
    CHECK(player.sees("ico_money_" + player.page().mapData().at(field)["ico"].text()));
    player.drag({700, 500}, {760, 500});
    CHECK(player.sees("采集"));
    player.tap(Vec2{300, 500});
    CHECK_FALSE(player.sees("采集"));

    player.page().setMapPosition(field, WorldMap::Pace::AtOnce);
    const WorldMap& map = player.page().getMap();
    player.drag(kMiddle, {200, 320}, 1);
    const Vec2 edge = map.toScreen(map.geometry().sIdxToGLXY(field));
    pressAgain(player, edge, 2, 0.55);  // the first one moves the map
    player.wait(1);
    CHECK(player.sees("采集"));
}

TEST_CASE("an area whose request failed is asked for again") {
    Traveller player;
    int asked = 0;
    player.server().onOpen(serverApi::world_move, [&](const Value&) {
        ++asked;
        return Value{{"ok", 0}};
    });
    for (int i = 0; i < 3; ++i) player.drag({900, 320}, {200, 320});
    player.wait(5);
    CHECK(asked >= 2);
}

TEST_CASE("typed coordinates lead there, and wrong ones say what is possible") {
    Traveller player;
    player.tap("world_btn_look");
    player.tap("确定");
    CHECK(player.sees("X值有效范围1-1024"));
    player.wait(3);
    player.fillIn("di_1", "５0０");  // as a Chinese keyboard may write it
    player.tap("确定");              // of the input
    player.tap("确定");
    CHECK(player.sees("Y值有效范围1-1024"));
}

namespace {

void setOut(Traveller& player, int type, SIdx place) {
    const Value order{{"action", 1}, {"url", "/world/set_out"}, {"parm", Value{{"type", type}}}};
    player.page().eventRequest(order, place.v);
    player.wait(0.5);
    player.tap("快速选择");
}

}  // namespace

TEST_CASE("a monster is meant wherever his picture is touched") {
    Traveller player;
    const SIdx place = player.goTo(TILED_TYPE_MONSTER);
    const ItemTiledLayer& tiles = player.page().getMap().tiles();
    const Vec2 middle = tiles.getTiled(place)->position();
    for (const Vec2 touched : {Vec2{0, 30}, Vec2{-35, 0}, Vec2{35, 20}})
        CHECK(tiles.figureAt(middle + touched) == place);
    CHECK(tiles.figureAt(middle + Vec2{100, 0}).v == 0);
}

TEST_CASE("an army beats a monster, is seen fighting, and brings its spoils home") {
    Traveller player;
    const SIdx monster = player.goTo(TILED_TYPE_MONSTER);
    setOut(player, QUEUE_TYPE_ATK_NPC, monster);
    player.tap("出征");
    player.wait(1);
    CHECK(player.sees("战争行军"));
    const double food = USER_DATA["r_money9"]["value"].num();
    REQUIRE(player.waitFor("战争中", 200));
    CHECK(player.page().mapData().has(monster));
    player.wait(2);
    CHECK_FALSE(player.sees("领取"));  // nothing tells yet how it ends
    REQUIRE(player.waitFor("战争返回", 10));
    CHECK(player.waitFor("领取", 3));  // the errand's award
    CHECK_FALSE(player.page().mapData().has(monster));
    player.wait(200);
    CHECK_FALSE(player.sees("战争返回"));
    CHECK(worldSys::get().world_queue().size() == 0);
    CHECK(USER_DATA["r_money9"]["value"].num() > food);
}

TEST_CASE("a mine is emptied by those who gather there, also while the player is at home") {
    Traveller player;
    const SIdx mine = player.goTo(TILED_TYPE_RES);
    const double held = player.page().mapData().at(mine)["num"].num();
    setOut(player, QUEUE_TYPE_COLLECT, mine);
    player.tap("采集");
    player.wait(1);
    CHECK(player.sees("采集行军"));
    player.tap("btn_back");
    player.wait(300);
    CHECK(worldSys::get().world_queue().size() == 0);
    player.tap("home_bbtn_1.png");
    player.tap("home_bbtn_1_3");
    player.wait(3);
    CHECK(player.page().mapData().at(mine)["num"].num() < held);
}

TEST_CASE("an army whose arrival was lost on the way comes home all the same") {
    for (const Trouble lost : {Trouble::NoAnswer, Trouble::Cut}) {
        Traveller player;
        const SIdx monster = player.goTo(TILED_TYPE_MONSTER);
        setOut(player, QUEUE_TYPE_ATK_NPC, monster);
        player.tap("出征");
        player.server().trouble(serverApi::world_arrived_team, lost, 2);
        player.wait(300);
        CHECK(worldSys::get().world_queue().size() == 0);
        CHECK_FALSE(player.sees("重新连接"));
    }
}

TEST_CASE("ten screens away and back the map holds no more than before") {
    Traveller player;
    const auto held = [&] { return player.page().getMap().tiles().children().size(); };
    player.wait(5);
    const std::size_t before = held();
    for (const Vec2 way : {Vec2{-800, 0}, Vec2{800, 0}})
        for (int screen = 0; screen < 10; ++screen) {
            player.page().getMap().scrollBy(way);
            player.wait(1);
        }
    player.page().goHome();
    player.wait(3);
    CHECK(held() == before);
}

TEST_CASE("the city moves to free ground, and its old place is empty") {
    Traveller player;
    WorldCtrl& page = player.page();
    const SIdx old{USER_DATA["world_loc"].integer()};
    addItems(player.server().world().lordNamed("云中客"), practiceData("world")["moving"].integer(), 1);
    bool helped = false;
    SUBCASE("it is empty") {}
    SUBCASE("helpers stay in it") {
        helped = true;
        player.server().lastLord().set("helpers", Value::list({Value{{"rival", 1}, {"until", 0}}}));
    }
    player.tap(Vec2{400, 225});
    player.wait(0.5);
    const Vec2 button = findOnScreen(Stage::get(), "迁城", Reach::Touchable).at(0).middle;
    pressAgain(player, button, 2);
    CHECK(player.sees("movingitem"));
    findGround(player);
    player.tap("传送");
    CHECK(player.sees("援军会就此离开") == helped);
    if (helped) player.tap("确定");
    const SIdx fresh{USER_DATA["world_loc"].integer()};
    CHECK(fresh != old);
    CHECK_FALSE(player.sees("movingitem"));
    CHECK_FALSE(page.mapData().has(old));
    CHECK(page.mapData().at(fresh)["id"].is(fresh.v));
}

TEST_CASE("while the city's new place is awaited the player may leave, and a lost answer is no lost city") {
    Traveller player;
    addItems(player.server().world().lordNamed("云中客"), practiceData("world")["moving"].integer(), 1);
    const int old = USER_DATA["world_loc"].integer();
    player.tap(Vec2{400, 225});
    player.tap("迁城");
    findGround(player);
    SUBCASE("he leaves") {
        player.server().trouble(serverApi::world_movehome, Trouble::Late);
        player.tap("传送");
        player.tap("取消");
        CHECK_FALSE(player.sees("movingitem"));
        player.wait(5);
    }
    SUBCASE("the answer is lost") {
        player.server().trouble(serverApi::world_movehome, Trouble::Cut);
        player.tap("传送");
        player.tap("取消");  // not again
        player.wait(1);
    }
    CHECK(USER_DATA["world_loc"].integer() != old);
    CHECK(player.page().mapData().at(SIdx{USER_DATA["world_loc"].integer()})["name"].text() == "云中客");
    CHECK_FALSE(player.page().mapData().has({old}));
    CHECK_FALSE(player.sees("movingitem"));
}

TEST_CASE("the city is called to a far place that the player has jumped to") {
    Player player;
    addItems(player.server().world().lordNamed("云中客"), practiceData("world")["moving"].integer(), 1);
    const SIdx old{USER_DATA["world_loc"].integer()};
    executeAction(jump(gameSys::kJump_Action_99, Value{{"x", 620}, {"y", 700}}));
    REQUIRE(player.waitFor("X:620"));
    player.wait(1);
    WorldCtrl& page = static_cast<WorldCtrl&>(*gqvLayerManager().findByName("WorldCtrl"));
    REQUIRE_FALSE(page.mapData().has(old));
    player.tap(Vec2{300, 320});
    player.tap("迁城");
    CHECK(player.sees("city_1_1"));
    findGround(player);
    player.tap("传送");
    const SIdx fresh{USER_DATA["world_loc"].integer()};
    CHECK(fresh != old);
    CHECK(page.mapData().at(fresh)["name"].text() == "云中客");
}

TEST_CASE(
    "who has no order for moving his city buys one and goes on where he was; however often he taps, he pays once") {
    Traveller player;
    const int order = practiceData("world")["moving"].integer();
    Value lord = player.server().lastLord();
    addItems(lord, order, -itemsOf(lord, order));
    const SIdx old{USER_DATA["world_loc"].integer()};
    player.page().mapEventMgr().open(90, Value{{"parm", Value{{"id", old.v + 30 * 1024}}}}, {});
    player.wait(1);
    findGround(player);
    player.tap("传送");
    CHECK(gqvLayerManager().topLayer()->name() == "ShopCtrl");
    player.server().happen(lord, [&](Call& call) { return addItems(call.lord, order, 2), Value(); });
    player.tap("btn_close");
    CHECK(player.sees("2/1"));
    player.server().trouble(serverApi::world_movehome, Trouble::Late);
    player.tap("传送");
    player.drag({568, 320}, {400, 300});
    player.tap("传送");
    player.wait(5);
    CHECK_FALSE(player.sees("movingitem"));
    CHECK(USER_DATA["world_loc"].integer() != old.v);
    CHECK(itemsOf(lord, order) == 1);
}

TEST_CASE("a city that another lord has moved, and the own one's new level, are seen as they are") {
    Traveller player;
    const SIdx home{USER_DATA["world_loc"].integer()};
    const Value other = player.server().createLord("other", "晚风", 1, 102);
    SUBCASE("at once") {}
    SUBCASE("when the line is back") {
        player.net().reachable = false;
        player.server().cutConnections();
        player.wait(1);
    }
    player.server().happen(other, [&](Call& call) {
        addItems(call.lord, practiceData("world")["moving"].integer(), 1);
        for (int place = home.v + 6; place < home.v + 200 && !isFree(call, place); place += 2)
            call.parm.set("id", place + 2);
        return call.server.passOn(serverApi::world_movehome, call);
    });
    player.wait(1);
    player.net().reachable = true;
    player.wait(3);
    const Value city = player.page().mapData().at(SIdx{other["userdata"]["world_loc"].integer()});
    CHECK(city["name"].text() == "晚风");
    CHECK(city["btn"].size() > 1);  // not only what its own lord can do there
    player.server().happen(player.server().lastLord(), [](Call& call) { return gainExperience(call, 3000), Value(); });
    player.wait(1);
    CHECK(USER_DATA["v_level"].num() > 1);
    CHECK(player.page().mapData().at(home)["lev"].same(USER_DATA["v_level"]));
}

namespace {

// What a general says; each tap brings the next line.
void hear(Player& player, int lines, float y = 250) {
    for (int line = 0; line < lines; ++line) {
        player.tap(Vec2{568, y});
    }
}

void lookOut(Player& player) {
    onTheMap::open(player);
    REQUIRE(player.waitFor("城门外面", 15));
    hear(player, 3);
}

// On his first way into the world.
void meetFiend(Player& player) {
    player.server().world().lordNamed("云中客").erase("knows_world");
    lookOut(player);
}

}  // namespace

TEST_CASE("whoever looks at the world for the first time meets a fiend, loses an army, and finds his city") {
    Player player;
    meetFiend(player);
    SUBCASE("at one go") {}
    SUBCASE("although his line breaks") {
        player.server().cutConnections();
        player.wait(3);
        CHECK(player.server().lastLord()["sees_fiend"].present());
    }
    SUBCASE("after he had left the game before the attack") {
        player.comeBack();
        player.wait(2);
        lookOut(player);  // from the beginning
    }
    SUBCASE("after he had left the game while his army burned") {
        onTheMap::attackFiend(player);
        player.wait(12);
        player.comeBack();
        player.wait(2);
        lookOut(player);  // from the beginning
    }
    onTheMap::attackFiend(player);
    CHECK(player.waitFor("快撤", 30));
    hear(player, 2);
    CHECK(player.waitFor("您的城就立在这里了", 20));
    hear(player, 2, 200);
    CHECK(player.sees("云中客"));
    CHECK(player.sees("这里告诉您下一步做什么"));
    player.tap(kMiddle);
    CHECK(player.sees("随时可以从这里回城"));
    player.tap("btn_back");
    player.wait(2);
    CHECK(gqvSceneManager().getCureSceneName() == "HomeScene");
}

TEST_CASE("against the fiend a lord chooses his generals as he likes, whatever the hand shows") {
    Player player;
    meetFiend(player);
    player.tap(kMiddle);
    player.wait(1.5);
    player.tap("出征");
    REQUIRE(player.waitFor("先选一位主将"));
    SUBCASE("both at once") { player.tap("快速选择"); }
    SUBCASE("whoever stands there already") {
        player.tap(Vec2{140, 470});
        player.tap("上阵");
        player.tap(kMiddle);  // what is explained has been read
    }
    SUBCASE("another one") {
        player.tap(Vec2{140, 470});
        player.tap("罗兰");
        player.tap("上阵");
        player.tap(kMiddle);
        CHECK(player.sees("罗兰"));
    }
    REQUIRE(player.sees("全部清除"));
    player.tap("出征");
    CHECK(player.waitFor("快撤", 30));
}

TEST_CASE("whoever wants to may read about the fiend first, change his mind, or go home") {
    Player player;
    meetFiend(player);
    player.tap(kMiddle);
    player.wait(1.5);
    player.tap("详情");
    CHECK(player.waitFor("守军战力"));
    player.tap("btn_close");
    player.wait(1);
    player.tap(kMiddle);  // the hand is back
    player.wait(1.5);
    player.server().trouble("/world/set_out", Trouble::Refused);
    player.tap("出征");
    player.wait(1);
    CHECK(player.sees("toguild"));
    player.tap(kMiddle);
    player.wait(1.5);
    player.tap("出征");
    REQUIRE(player.waitFor("先选一位主将"));
    player.tap("btn_close");
    player.wait(1);
    CHECK(player.sees("toguild"));
    player.tap("btn_back");
    REQUIRE(player.waitFor("ico_zhan_0"));
    player.wait(1);
    CHECK_FALSE(player.server().lastLord()["sees_fiend"].present());
    lookOut(player);  // from the beginning
    player.tap("btn_back");
    REQUIRE(player.waitFor("ico_zhan_0"));
    onTheMap::open(player);
    CHECK(player.waitFor("云中客", 15));  // nobody is called back for ever
}

TEST_CASE("the first look begins although its first answer was lost, and again when its last one was refused") {
    Player player;
    player.server().world().lordNamed("云中客").erase("knows_world");
    player.server().trouble(serverApi::world_init_map, Trouble::Empty);
    onTheMap::open(player);
    player.tap("取消");
    player.tap("home_bbtn_1_3");  // the menu is still open
    REQUIRE(player.waitFor("城门外面", 15));
    hear(player, 3);
    onTheMap::attackFiend(player);
    REQUIRE(player.waitFor("快撤", 30));
    player.server().trouble(serverApi::up_world_guide_step, Trouble::Refused);
    hear(player, 2);
    REQUIRE(player.waitFor("ico_zhan_0"));
    lookOut(player);
}
