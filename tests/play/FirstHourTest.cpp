// The first quarter of an hour of somebody who knows nothing and only does what he is shown.
#include <doctest/doctest.h>

#include "play/Newcomer.h"
#include "practice/server/Server.h"

using namespace qv;

TEST_CASE("who only follows the hand and his tasks learns why he lost a battle, and wins it") {
    Player player({.tutorial = true});
    Newcomer newcomer(player);
    std::string story;
    constexpr int kMostTouches = 260;
    const auto lord = [&] { return player.server().lastLord(); };
    for (int i = 0; i < kMostTouches && lord()["campaign"]["105"].num() == 0; ++i) story += newcomer.goOn() + "; ";
    INFO(story);
    CHECK(lord()["campaign"]["105"].num() > 0);
    CHECK(lord()["deeds"]["lost 105"].num() > 0);
    CHECK(lord()["teams"]["1"].size() == 4);
    CHECK(lord()["teams"]["1"]["3"].at(2).num() > 0);  // the rider has his men
}
