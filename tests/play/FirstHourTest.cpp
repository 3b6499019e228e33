// The first half hour of somebody who knows nothing and only does what he is shown.
#include <doctest/doctest.h>

#include "app/player/PlayerTables.h"
#include "play/Newcomer.h"
#include "practice/server/Server.h"

using namespace qv;

TEST_CASE("who only follows the hand and his tasks repairs his castle, wins battles and leads a rider into the team") {
    Player player({.tutorial = true});
    Newcomer newcomer(player);
    std::string story;
    constexpr int kMostTouches = 130, kFirstTaskOfHisOwn = 1028;
    for (int i = 0; i < kMostTouches && !(TASK_DATA["tid"].is(kFirstTaskOfHisOwn) && GUIDE_DATA.size() == 0); ++i)
        story += newcomer.goOn() + "; ";
    INFO(story);
    CHECK(TASK_DATA["tid"].is(kFirstTaskOfHisOwn));
    CHECK(GUIDE_DATA.size() == 0);
    const Value lord = player.server().lastLord();
    CHECK(lord["campaign"]["103"].num() > 0);
    CHECK(lord["teams"]["1"].size() == 3);
    CHECK(lord["teams"]["1"]["3"].at(2).num() > 0);  // with soldiers
}
