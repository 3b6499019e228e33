#include <doctest/doctest.h>

#include "PictureSizes.h"
#include "app/constant/eventSys.h"
#include "app/mitlib/PagedList.h"
#include "app/mitlib/init.h"
#include "app/view/Countdown.h"
#include "app/view/QueueButton.h"
#include "app/view/QueueView.h"
#include "app/view/RedDots.h"
#include "engine/Label.h"

using namespace qv;

TEST_CASE("pages are added in order; answers to an earlier question change nothing") {
    const auto page = [](int number, int pages, std::initializer_list<int> ids) {
        Value rows = Value::list();
        for (const int id : ids) rows.push(Value::record({{"id", id}}));
        return Value::record({{"page", number}, {"page_num", pages}, {"list", rows}});
    };
    PagedList list;
    const int old = list.restart(), now = list.restart();
    CHECK_FALSE(list.accept(old, page(1, 3, {9})));
    CHECK(list.nextPage() == 0);
    CHECK(list.accept(now, page(1, 3, {1, 2})));
    CHECK(list.nextPage() == 2);
    CHECK(list.nextPage() == 0);  // on its way
    CHECK(list.accept(now, page(2, 3, {2, 3})));
    CHECK(list.items().json() == R"([{"id":1},{"id":2},{"id":3}])");
    CHECK(list.nextPage() == 3);
    CHECK(list.accept(now, page(1, 3, {1})));  // a server that knows one page only
    CHECK(list.nextPage() == 0);
    list.remove("2");
    list.merge(Value::parse(R"([{"id":1,"num":0},{"id":3,"num":2},{"id":7,"num":1},{"id":8}])").value());
    CHECK(list.items().json() == R"([{"id":3,"num":2},{"id":7,"num":1}])");
}

TEST_CASE("a countdown goes on while its node sleeps, and ticks once a second") {
    PictureSizes screen;
    Node* page = screen.root().add<Node>();
    std::string seen;
    int ticks = 0;
    everySecond(*page, [&, left = Countdown(10)] { seen += std::to_string(left.left()) + ' '; });
    everySecond(*page, [&ticks, count = 0]() mutable { ticks = ++count; });
    screen.pass(2.5);
    CHECK(seen == "10 9 8 ");
    page->setAsleep(true);
    screen.pass(4);
    page->setAsleep(false);
    screen.pass(0.1);
    CHECK(seen == "10 9 8 4 ");
    CHECK(ticks == 4);
    CHECK(percent(1, 0) == 0);
    CHECK(percent(3, 2) == 100);
    CHECK(percent(1, 4) == 25);
}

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

    std::string turned;
    auto* trained = screen.root().add<QueueButton>(Vec2{}, "2", [] {});
    trained->onIdle([&] { turned += "idle "; });
    CHECK(trained->getButtonLabel().text() == "01:30");

    QUEUE_DATA.set("2", Value::list());
    QUEUE_DATA.erase("1");
    USER_DATA["remind"].set("bag", 0);
    screen.engine.loop.events.dispatch(eventSys::NAME_QUENEDATA_COUNTDOWN);
    screen.engine.loop.events.dispatch(eventSys::NAME_USERDATA);
    CHECK_FALSE(bar->visible());
    CHECK(trained->getButtonLabel().text() == "空闲中");
    CHECK(turned == "idle ");
    CHECK(button->gerRedDotNum() == 0);
    clearTables();
}
