// The lord's magic books.
#include <doctest/doctest.h>

#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "play/Player.h"
#include "practice/server/Deeds.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"
#include "practice/server/control/Control.h"
#include "practice/server/items/Claims.h"

using namespace qv;

TEST_CASE("a spell is used once for two quick taps, and can be used again when it has rested") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        did(call, "built", 10);
        return Value();
    });
    pushScreen("SkillBookCtrl");
    player.wait(0.5);
    player.tap("工匠的晨祷");
    player.net().latency = 1;
    player.tap("启用");
    player.tap("启用");
    player.wait(3);
    CHECK(player.sees("生效至"));

    player.tap("btn_close");
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "skip 39585"); });
    player.tap("主动");
    player.wait(1.5);
    CHECK(player.sees("00:1"));
    player.net().latency = 1.5;  // longer than from one look at the clock to the next
    player.wait(15);
    player.tap("工匠的晨祷");
    CHECK(player.sees("魔书说明"));
    CHECK_FALSE(player.sees("冷却状态中"));
}

TEST_CASE("the list of what helps a lord leads to his spells") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        did(call, "built", 10);
        return Value();
    });
    pushScreen("TurfPopCtrl");
    player.wait(1);
    REQUIRE(player.sees("工匠的晨祷"));
    player.tap("前 往");
    player.wait(1);
    player.tap("工匠的晨祷");
    CHECK(player.sees("魔书说明"));
}

TEST_CASE("the task of the library leads to a book that can be used") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        for (const char* earlier : {"3001", "3002"}) marksOf(call.lord).set(earlier, 1);
        return Value();
    });
    player.tap("ac_rw_2");
    player.wait(0.5);
    player.tap("在图书馆启用魔法书");
    CHECK(player.waitFor("toguild"));  // above it
    pushScreen("SkillBookCtrl");
    player.wait(1);
    player.tap("丰饶之歌");
    player.tap("启 用");
    CHECK(player.sees("生效至"));
}

TEST_CASE("the library is open to a new lord, from a chapter's book as from the city") {
    Player player({.tutorial = true});
    gqvSceneManager().replaceSceneWithName("StageScene", Value{{"jumpParm", {{"stage_id", 1}}}});
    player.wait(3);
    player.tap(Vec2{1066, 70});  // the book
    player.tap("去图书馆");
    REQUIRE(player.waitFor("丰饶之歌"));
    player.tap("btn_close");
    player.wait(0.5);
    player.tap("1_19.png");
    player.tap("btn_jz_19");
    CHECK(player.waitFor("丰饶之歌"));
}
