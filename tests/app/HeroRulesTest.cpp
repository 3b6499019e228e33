// What a hero's training pop-up reckons by itself, before the server does.
#include <doctest/doctest.h>

#include "app/controller/hero/AptitudeRow.h"
#include "app/controller/hero/Levels.h"

using namespace qv;

namespace {

struct Thing {
    const char* bid;
    double experience;
    int owned;
};

// A level takes 100 points more than the one before, and 50 coins more.
Levels hero(int level, int limit, double inside, const std::vector<Thing>& things) {
    Value steps = Value::record(), stuff = Value::record();
    for (int i = 1; i <= limit; ++i) steps.set(std::to_string(i), Value{{"exp", 50 * i * (i + 1)}, {"money1", 50 * i}});
    for (std::size_t i = 0; i < things.size(); ++i)
        stuff.set(
            std::to_string(i + 1),
            Value{{"bid", things[i].bid}, {"exp", things[i].experience}, {"num", things[i].owned}});
    const Value info{{"curr_exp", inside}, {"next_exp", 100 * level}, {"up_level_info", steps}};
    return Levels(Value{
        {"card_info", {{"level", level}, {"level_limit", limit}}}, {"levelup_info", info}, {"stuff_list", stuff}});
}

}  // namespace

TEST_CASE("experience raises a hero as far as his limit") {
    const Levels young = hero(3, 10, 120, {});
    CHECK(young.usable() == 5080);
    const struct {
        double experience;
        int level;
        double inside, span, gold;
    } cases[] = {{0, 3, 120, 300, 0},         {180, 3, 300, 300, 0},     {181, 4, 1, 400, 150},
                 {500, 4, 320, 400, 150},     {4000, 9, 820, 900, 1650}, {5000, 10, 920, 1000, 2100},
                 {6000, 10, 1000, 1000, 2100}};
    for (const auto& expected : cases) {
        CAPTURE(expected.experience);
        const Growth grown = young.after(expected.experience);
        CHECK(grown.level == expected.level);
        CHECK(grown.experience == expected.inside);
        CHECK(grown.span == expected.span);
        CHECK(grown.gold == expected.gold);
    }
    CHECK(hero(10, 10, 1000, {}).usable() == 0);
    CHECK(hero(11, 10, 0, {}).usable() == 0);
}

TEST_CASE("the automatic choice wastes nothing that it need not") {
    const struct {
        std::vector<Thing> things;
        std::vector<int> chosen;
        const char* order;
    } cases[] = {
        {{{"901", 100, 5}, {"902", 500, 3}, {"903", 2000, 1}}, {5, 3, 1}, "901:5;902:3;903:1"},  // all is not enough
        {{{"901", 100, 10}, {"902", 500, 10}}, {0, 10, 0}, "902:10"},
        {{{"901", 9000, 2}, {"902", 9000, 1}}, {1, 0}, "901:1"},  // one, though it is too much
        {{{"901", 0, 50}, {"902", 100, 2}}, {0, 2}, "902:2"},
        {{}, {}, ""},
    };
    for (const auto& expected : cases) {
        const Levels levels = hero(3, 10, 120, expected.things);
        const std::vector<int> chosen = levels.choose();
        CAPTURE(expected.order);
        for (std::size_t i = 0; i < chosen.size(); ++i) CHECK(chosen[i] == expected.chosen[i]);
        CHECK(levels.order(chosen) == expected.order);
    }
    const Levels grown = hero(10, 10, 1000, {{"901", 100, 5}});
    CHECK(grown.order(grown.choose()).empty());
}

TEST_CASE("only what is shown is ever used") {
    const std::vector<Thing> many(8, Thing{"901", 100, 1});
    const Levels levels = hero(3, 10, 0, many);
    CHECK(levels.potions().size() == 6);
    CHECK(levels.owned() == 600);
}

TEST_CASE("an aptitude's bar shows the last full colour and the part over it") {
    const struct {
        double points, step;
        std::vector<BarPart> parts;
    } cases[] = {
        {25, 10, {{2, 1}, {3, 0.5f}}},
        {20, 10, {{1, 1}, {2, 1}}},
        {21, 10, {{2, 1}, {3, 0.1f}}},
        {5, 10, {{1, 0.5f}}},
        {80, 10, {{7, 1}, {1, 1}}},
        {0, 10, {}},
        {25, 0, {}}};
    for (const auto& expected : cases) {
        CAPTURE(expected.points);
        CHECK(aptitudeBar(expected.points, expected.step) == expected.parts);
    }
}
