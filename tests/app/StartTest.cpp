#include <doctest/doctest.h>

#include "src/app/Game.h"  // not the tests' own

TEST_CASE("a game that cannot start says so and ends") {
    CHECK(qv::runGame(qv::Settings::random(8410, 8411), {.home = "/dev/null/home"}) == 1);
}
