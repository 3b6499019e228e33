#include <doctest/doctest.h>

#include "base/Events.h"

using namespace qv;

TEST_CASE("a listener still knows at the next event what it has remembered") {
    Events events;
    int sum = 0;
    events.on("news", [&sum, heard = 0](const Value&) mutable { sum += ++heard; });
    for (int i = 0; i < 3; ++i) events.dispatch("news");
    CHECK(sum == 6);
}
