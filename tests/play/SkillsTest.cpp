// The page on which developers watch one skill after another.
#include <doctest/doctest.h>

#include "app/navigation/Screens.h"
#include "play/Player.h"

using namespace qv;

TEST_CASE("any skill can be watched, one after another or from the list") {
    Player player({.at = Player::At::EmptyScene});
    pushScreen("FightSkillCtrl", 1);
    player.wait(1);
    CHECK(player.sees("1010 斩击"));
    CHECK_FALSE(player.sees("上一个"));
    player.tap("下一个");
    CHECK(player.sees("1020 火箭"));
    player.tap("技能列表");
    player.tap("2010 巨力斩");
    CHECK(player.sees("当前技能：2010 巨力斩"));
    CHECK_FALSE(player.sees("1050 十字斩"));
    player.wait(12);  // several casts
    CHECK(player.sees("木桩营"));
    player.tap("上一个");
    CHECK(player.sees("1120 鬼火"));
}

TEST_CASE("all figures and things are shown by kind, and a figure moves as it is told") {
    Player player({.at = Player::At::EmptyScene});
    pushScreen("BookCtrl");
    player.wait(1);
    CHECK(player.sees("cid:107"));
    player.tap("道具");
    player.tap("士兵");  // before the things have come
    player.wait(1);
    CHECK(player.sees("cid:101"));
    CHECK_FALSE(player.sees("加速"));
}
