// The first two hours of somebody who knows nothing and only does what he is shown.
#include <doctest/doctest.h>

#include "base/Random.h"
#include "play/Newcomer.h"
#include "practice/server/Server.h"

using namespace qv;

TEST_CASE("a new player gets through the whole tutorial although every eighth answer does not reach him") {
    Player player({.tutorial = true});
    Newcomer newcomer(player);
    const auto lord = [&] { return player.server().lastLord(); };
    constexpr Trouble kLost[] = {Trouble::Cut, Trouble::Empty, Trouble::Junk};
    Random random(1);  // else the same answers of what he repeats might always be the lost ones
    for (int i = 0; i < 6000; ++i)
        player.server().trouble("*", random.randNumber(8) == 0 ? kLost[i % 3] : Trouble::None);
    for (int i = 0; i < 2500 && lord()["deeds"]["strengthen"].num() == 0; ++i) newcomer.goOn();
    INFO(newcomer.lately());
    INFO(player.screen());
    for (const char* deed : {"train", "drilled", "lineup", "wear", "elite", "forge", "strengthen"})
        CHECK_MESSAGE(lord()["deeds"][deed].num() > 0, deed);
}

TEST_CASE("who only follows the hand and his tasks learns why he lost a battle, wins it, and goes out into the world") {
    Player player({.tutorial = true});
    Newcomer newcomer(player);
    const auto lord = [&] { return player.server().lastLord(); };
    const auto goesOnUntil = [&](const char* stage, int mostTouches) {
        for (int i = 0; i < mostTouches && lord()["campaign"][stage].num() == 0; ++i) newcomer.goOn();
        INFO(newcomer.lately());
        CHECK(lord()["campaign"][stage].num() > 0);
    };
    goesOnUntil("105", 260);
    CHECK(lord()["deeds"]["lost 105"].num() > 0);
    CHECK(lord()["teams"]["1"].size() == 4);
    CHECK(lord()["teams"]["1"]["3"].at(2).num() > 0);  // the rider has his men
    goesOnUntil("201", 400);
    goesOnUntil("301", 800);
    goesOnUntil("408", 1500);
    for (const char* deed : {"wear", "heal", "elite", "research", "march", "arena", "guild", "forge", "strengthen",
                             "rise", "browse", "spin", "exam", "throw"})
        CHECK_MESSAGE(lord()["deeds"][deed].num() > 0, deed);
}
