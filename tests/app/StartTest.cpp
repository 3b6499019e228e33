#include <doctest/doctest.h>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include "TempFolder.h"
#include "src/app/Game.h"  // not the tests' own

TEST_CASE("a game that cannot start says so and ends") {
    CHECK(qv::runGame(qv::Settings::random(8410, 8411), {.home = "/dev/null/home"}) == 1);
}

TEST_CASE("two games never write into one folder") {
    const qv::TempFolder home;
    const int other = ::open((home.path() / ".lock").c_str(), O_CREAT | O_RDWR, 0600);
    REQUIRE(::flock(other, LOCK_EX) == 0);
    CHECK_FALSE(qv::holdAlone(home.path().string()));
    ::close(other);
}
