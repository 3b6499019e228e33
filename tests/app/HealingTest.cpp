#include <doctest/doctest.h>

#include "app/controller/army/Healing.h"

using namespace qv;

TEST_CASE("healing costs follow the chosen soldiers; a price rule that makes no number counts as nothing") {
    const auto troops = [](int chosen) {
        return Value::list(
            {Value{{"bid", 1203}, {"choose_num", chosen}, {"price", {{"money", 20}, {"wait_time", 30}}}},
             Value{{"bid", 1207}, {"price", {{"money", 35}, {"wait_time", 45}}}}});
    };
    const Value rule = Value::parse("[[0.05, 0.9, 1], [0.28, 0.95, 2]]").value();
    const HealingCost ten = healingCost(troops(10), rule);
    CHECK(ten.goods == 200);
    CHECK(ten.seconds == 300);
    CHECK(ten.gems == 7 + 3);
    CHECK(healingCost(troops(0), rule).gems == 0);
    CHECK(healingCost(troops(10), Value::parse("[[1, 1000, 0], [0.28, 0.95, 2]]").value()).gems == 3);
    const Value unpriced = Value::list({Value{{"bid", 1203}, {"choose_num", 1}}});
    CHECK(healingCost(unpriced, rule).goods == 0);
    CHECK(healingCost(troops(10), {}).goods == 200);
    CHECK(chosenTroops(troops(10)) == "1203:10");
    CHECK(chosenTroops(troops(0)).empty());
}
