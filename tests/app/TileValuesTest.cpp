#include <doctest/doctest.h>

#include "app/controller/world/detail/TileValues.h"

using namespace qv;

TEST_CASE("soldiers come to a camp in groups until it is full") {
    const Value camp{{"cur_recruit_num", 10}, {"max_recruit_num", 22}, {"add", 5}, {"ret_time", 3}, {"total_time", 60}};
    for (const auto& [seconds, count] : {std::pair{0, 10}, {3, 10}, {4, 15}, {63, 15}, {64, 20}, {124, 22}, {5000, 22}})
        CHECK_MESSAGE(recruitsAfter(camp, seconds) == count, seconds);
    CHECK(recruitsAfter(Value{{"cur_recruit_num", 30}, {"max_recruit_num", 22}, {"add", 5}}, 100) == 30);
}

TEST_CASE("a time that returns begins anew a second after its end") {
    for (const auto& [seconds, left] : {std::pair{0, 2}, {2, 0}, {3, 9}, {12, 0}, {13, 9}})
        CHECK_MESSAGE(repeatedTime(2, 10, seconds) == left, seconds);
    CHECK(repeatedTime(2, 0, 50) == 0);
}
