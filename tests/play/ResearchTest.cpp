// Learning in the science tower.
#include <doctest/doctest.h>

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/build.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Reply.h"
#include "practice/server/Server.h"
#include "practice/server/control/Control.h"

using namespace qv;

namespace {

constexpr const char* kHand = "ts_point_2";  // on what can be begun

void raiseTower(Player& player) {
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "level 8 5"); });
}

void enterTower(Player& player) {
    raiseTower(player);
    gqvSceneManager().replaceSceneWithName("ResearchScene");
    player.wait(2);
}

}  // namespace

TEST_CASE("a research runs on its map, and what builds on it opens when it is done") {
    Player player;
    enterTower(player);
    player.tap("军事");
    CHECK(player.sees("研究"));
    CHECK(player.sees("0/10"));
    CHECK(player.sees(kHand));
    player.tap("card_102_100");
    player.tap("btn_y_1");
    if (player.sees("btn_close")) player.tap("btn_close");
    player.wait(1);
    CHECK_FALSE(player.sees("空闲中"));
    CHECK_FALSE(player.sees(kHand));  // nothing else can begin now
    CHECK(player.waitFor("1/10", 60));
    CHECK(player.waitFor("空闲中"));
    CHECK(player.waitFor(kHand));
    CHECK(player.server().lastLord()["sciences"]["101"].is(1));
}

TEST_CASE("whoever comes into the tower before the scholars hears when they will") {
    Player player({.tutorial = true});
    gqvSceneManager().replaceSceneWithName("ResearchScene");
    CHECK(player.waitFor("学者们才肯搬进塔楼"));
}

TEST_CASE("a map that has missed one answer shows the next level") {
    Player player;
    enterTower(player);
    player.tap("军事");
    for (const Trouble trouble : {Trouble::Junk, Trouble::None}) {
        player.tap("card_102_100");
        player.tap("btn_y_1");
        if (player.sees("btn_close")) player.tap("btn_close");
        player.server().trouble(serverApi::build_science_tree_panel, trouble);
        player.wait(400);
    }
    CHECK(player.sees("2/10"));
}

TEST_CASE("a map is shown though a building was finished while it was on its way") {
    Player player;
    enterTower(player);
    player.net().delays = [] { return 1.0; };
    player.tap("军事");
    Loop::get().events.dispatch(eventSys::NAME_QUENEDELDATA, Value{{"1", Value{{"3_0", Value::record()}}}});
    player.wait(2);
    CHECK(player.sees("0/10"));
}

TEST_CASE("a field that is closed says why; without an answer the way back stays") {
    Player player;
    SUBCASE("closed") {
        enterTower(player);
        player.tap("远征");
        CHECK(player.sees("科技塔"));
        CHECK_FALSE(gqvLayerManager().findByName("ResearchMapCtrl"));
    }
    SUBCASE("no answer") {
        player.server().trouble(serverApi::build_science_main_panel, refuse("稍后再试"));
        enterTower(player);
        player.tap("btn_back");
        CHECK(player.waitFor("ico_zhan_0"));
    }
}

TEST_CASE("the server leads to a research on the right map, whichever map is open") {
    Player player;
    enterTower(player);
    player.tap("经济");
    executeAction(jump(gameSys::kJump_Action_92, Value{{"type", 1}, {"tree_id", 109}}));
    player.wait(2);
    CHECK(player.sees("升级条件"));
    player.tap("btn_close");
    CHECK(player.sees("百战之师"));
    CHECK(gqvLayerManager().getTopPage()->shownKind().is(1));
    executeAction(jump(gameSys::kJump_Action_95, Value{{"type", 1}, {"queue_status", 1}}));
    player.wait(1);
    CHECK(gqvLayerManager().topLayer()->name() == "QueuePopCtrl");
}

TEST_CASE("researches that end in the same moment all show their new levels") {
    Player player;
    enterTower(player);
    player.tap("军事");
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord.set("sciences", Value{{"101", 3}, {"102", 7}});
        return Value();
    });
    Loop::get().events.dispatch(
        eventSys::NAME_QUENEDELDATA, Value{{"4", Value{{"101", Value::record()}, {"102", Value::record()}}}});
    player.wait(1);
    CHECK(player.sees("3/10"));
    CHECK(player.sees("7/10"));

    Value(player.server().lastLord()["sciences"]).set("101", 4);
    Loop::get().events.dispatch(eventSys::NAME_QUENEDELDATA, Value{{"1", Value{{"8_0", Value::record()}}}});
    player.wait(1);
    CHECK(player.sees("4/10"));  // a higher tower opens others, so that all are asked for anew
}

TEST_CASE("fields that an answer leaves out are gone from the tower's page, and come back with the next one") {
    Player player;
    enterTower(player);
    const auto ask = [&player] {
        Loop::get().events.dispatch(eventSys::NAME_QUENEDELDATA, Value{{"1", Value::record()}});
        player.wait(0.5);
    };
    for (int i = 0; i < 2; ++i) {
        player.server().trouble(serverApi::build_science_main_panel, *Value::parse(R"({"ok": 1, "data": {}})"));
        ask();
        CHECK_FALSE(player.sees("军事"));
    }
    ask();
    CHECK(player.sees("军事"));

    player.server().trouble(serverApi::build_science_tree_panel, *Value::parse(R"({"ok": 1, "data": {}})"));
    player.tap("军事");
    CHECK_FALSE(player.sees("0/10"));
    ask();
    CHECK(player.sees("0/10"));  // so do the researches of a map
}
