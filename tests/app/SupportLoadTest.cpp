#include <doctest/doctest.h>

#include "app/controller/fields/SupportLoad.h"

using namespace qv;

TEST_CASE("the carts never bear more than they can: other goods make room, in order") {
    struct Case {
        std::array<int, 5> loaded;
        std::size_t good;
        int amount;
        std::array<int, 5> left;
    };
    const Case cases[] = {
        {{30, 50, 0, 0, 0}, 0, 60, {60, 20, 0, 0, 0}},
        {{100, 0, 0, 0, 0}, 1, 30, {70, 30, 0, 0, 0}},
        {{20, 20, 60, 0, 0}, 3, 50, {0, 0, 50, 50, 0}},
        {{20, 20, 0, 0, 0}, 0, 10, {10, 20, 0, 0, 0}}};
    for (const Case& c : cases) {
        SupportLoad load(100, 0);
        for (std::size_t i = 0; i < c.loaded.size(); ++i) load.set(i, c.loaded[i]);
        load.set(c.good, c.amount);
        CHECK(load.amounts() == c.left);
    }
}

TEST_CASE(
    "the road takes its share of each good, rounded up, but no more for a number that cannot be written exactly") {
    struct Case {
        double rate;
        int food, wood, taxed, arriving;
    };
    const Case cases[] = {{0.05, 1, 0, 1, 0}, {0.1, 15, 15, 4, 26}, {0.07, 100, 0, 7, 93}, {0, 50, 0, 0, 50}};
    for (const Case& c : cases) {
        SupportLoad load(1000, c.rate);
        load.set(0, c.food);
        load.set(1, c.wood);
        CHECK(load.taxed() == c.taxed);
        CHECK(load.arriving() == c.arriving);
    }
    SupportLoad load(1000, 0);
    load.set(0, 100);
    load.set(4, 40);
    CHECK(load.text() == "|9_100|5_0|6_0|7_0|8_40|");
}
