#include <doctest/doctest.h>

#include "app/parts/QueueView.h"
#include "app/parts/RedDots.h"
#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"
#include "kit/PictureSizes.h"

using namespace qv;

TEST_CASE("queues and reminders follow the player's data") {
    PictureSizes screen;
    clearTables();
    QUEUE_DATA = Value::parse(R"({"1": {"2_0": {"id": "2_0", "time": 45, "build_time": 300}},
                                  "2": [{"id": 7, "time": 20, "build_time": 0}, {"id": 8, "time": 90}]})")
                     .value();
    USER_DATA = Value::parse(R"({"queue_speed_free_time": {"1": 45}, "remind": {"bag": 2}})").value();
    CHECK(viewQueue("1", "2_0").percent == 85);
    CHECK(viewQueue("1", "2_0").freeFinish);
    CHECK(viewQueue("2", "7").running);
    CHECK_FALSE(viewQueue("2", 8).running);
    CHECK_FALSE(viewQueue("9", 8).running);

    auto* bar = screen.root().add<QueueBar>();
    bar->follow("1", "2_0");
    CHECK(bar->visible());
    Scope scope;
    auto* button = screen.root().add<qvButton>(Vec2{}, ButtonOptions{});
    bindRedDots(scope, {{button, "bag"}});
    CHECK(button->gerRedDotNum() == 2);

    QUEUE_DATA.erase("1");
    USER_DATA["remind"].set("bag", 0);
    screen.engine.loop.events.dispatch(eventSys::NAME_QUENEDATA_COUNTDOWN);
    screen.engine.loop.events.dispatch(eventSys::NAME_USERDATA);
    CHECK_FALSE(bar->visible());
    CHECK(button->gerRedDotNum() == 0);
    clearTables();
}
