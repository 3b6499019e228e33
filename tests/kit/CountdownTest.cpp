#include <doctest/doctest.h>

#include "kit/Countdown.h"
#include "kit/PictureSizes.h"

using namespace qv;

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
