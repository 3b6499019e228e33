// The home city, as a lord sees it first.
#include <doctest/doctest.h>

#include "app/manager/qvSceneManager.h"
#include "app/mitlib/init.h"
#include "play/Player.h"

using namespace qv;

TEST_CASE("the city moves with the finger and is found again as it was left") {
    Player player;
    CHECK(player.sees("云中客"));
    CHECK(player.sees("1_10.png"));  // the council hall
    for (int i = 0; i < 3; ++i) player.drag({1000, 300}, {100, 300});
    CHECK_FALSE(player.sees("1_10.png"));
    CHECK(player.sees("1_19.png"));  // the library, at the other end
    gqvSceneManager().replaceSceneWithName("HomeScene");
    player.wait(1);
    CHECK(player.sees("1_19.png"));
}

TEST_CASE("a building answers a tap with what can be done there, and a drag with nothing") {
    Player player;
    player.drag({600, 330}, {640, 330});
    CHECK_FALSE(player.sees("升级"));
    player.tap({640, 330});
    CHECK(player.sees("升级"));
    CHECK(player.sees("btn_jz_2"));
    player.tap({300, 40});
    CHECK_FALSE(player.sees("升级"));
}

TEST_CASE("what is locked or not built yet says so") {
    Player player;
    HOMEMAP_DATA.set("21", Value::parse(R"({"is_open": 0, "tips": "领主15级开放"})").value());
    player.tap("home_bbtn_1");
    player.tap("home_bbtn_1_3");
    CHECK(player.sees("领主15级开放"));
    player.tap("home_bbtn_1_1");
    CHECK(player.sees("暂未开放"));
}
