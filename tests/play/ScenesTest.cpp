// On the way from scene to scene, and from window to window, nothing is lost and nobody is led astray.
#include <doctest/doctest.h>

#include "app/message/qvAwardManager.h"
#include "app/navigation/PopCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "kit/qvButton.h"
#include "play/AtOnce.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"

using namespace qv;

TEST_CASE("a gift is seen though the answer that brings it opens another scene") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        showAward(call, Value::list({face(9, 9001, "加速1分钟")}));
        return Value();
    });
    gqvSceneManager().replaceSceneWithName("WallScene");
    REQUIRE(player.waitFor("text_gxhd"));
    player.wait(1);
    CHECK(player.sees("text_gxhd"));
    CHECK(gqvSceneManager().getCureSceneName() == "WallScene");
}

TEST_CASE("while a scene is on its way all is told at once, and whoever opens something else meanwhile stays") {
    Player player;
    player.net().latency = 3;
    gqvSceneManager().replaceSceneWithName("WallScene");
    player.net().latency = 0.05;
    player.wait(0.1);
    player.server().happen(player.server().lastLord(), [](Call& call) {
        tell(call, "粮草到了");
        return Value();
    });
    CHECK(player.waitFor("粮草到了", 1));
    const char* expected = "WallScene";
    SUBCASE("he waits") {}
    SUBCASE("he looks at an award first") {
        showAward(Value{{"list", Value::list({face(9, 9001, "加速1分钟")})}});
        player.wait(5);
        CHECK(player.sees("text_gxhd"));
        player.tap(Vec2{20, 20});
    }
    SUBCASE("he looks at his queues meanwhile") { player.tap("btn_zt_bq"); }
    SUBCASE("he opens the shop") {
        player.tap("home_btn_7");
        expected = "HomeScene";
    }
    player.wait(5);
    CHECK(gqvSceneManager().getCureSceneName() == expected);
}

TEST_CASE("a scene that was asked for long ago throws nobody out of the one that he has chosen since") {
    Player player;
    player.net().latency = 3;
    gqvSceneManager().replaceSceneWithName("WallScene");
    player.wait(1);
    player.net().latency = 0.05;
    SUBCASE("the arena") { gqvSceneManager().replaceSceneWithName("ArenaScene"); }
    SUBCASE("the council") { gqvSceneManager().replaceSceneWithName("BattleCardScene"); }
    player.wait(1);
    const std::string chosen = gqvSceneManager().getCureSceneName();
    CHECK(chosen != "HomeScene");
    player.wait(4);
    CHECK(gqvSceneManager().getCureSceneName() == chosen);
}

TEST_CASE("the second tap of a double one does not reach what lies under a window that it has closed, others do") {
    constexpr Vec2 kHere{568, 320}, kElsewhere{200, 100};
    Player player(Player::At::EmptyScene);
    int below = 0;
    const auto open = [](const char* name, Vec2 at, std::function<void(PopCtrl&)> pressed) {
        auto* window = static_cast<PopCtrl*>(gqvLayerManager().push(std::make_unique<PopCtrl>(name)));
        window->add<qvButton>(at, ButtonOptions{.size = Size{90, 50}, .clickCallback = [=] { pressed(*window); }});
        return window;
    };
    PopCtrl* lower = open("Below", kHere, [&](PopCtrl&) { ++below; });
    lower->add<qvButton>(kElsewhere, ButtonOptions{.clickCallback = [&] { below += 10; }});
    open("Above", kHere, [](PopCtrl& window) { window.closeSelf(); });
    player.wait(1);
    for (const Vec2 at : {kHere, kHere, kElsewhere}) {
        touchAtOnce(player, at);
        player.wait(0.05);
    }
    CHECK(gqvLayerManager().getCount() == 1);
    CHECK(below == 10);
    player.tap(kHere);
    CHECK(below == 11);
}
