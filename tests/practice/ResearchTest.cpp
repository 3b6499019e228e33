#include <doctest/doctest.h>

#include "practice/Visitor.h"

using namespace qv;

TEST_CASE("research takes its price and time, and then the fields yield more") {
    Visitor visitor;
    const double before = visitor.begin()["userdata"]["r_money9"]["spd"].num();
    const Value wanted = Value::record({{"tree_id", 201}});
    const Value panel = visitor.ask(serverApi::build_science_upgrade_panel, wanted.copy())["data"];
    const Value button = panel["btn"].at(0);
    const Value started = visitor.ask(button["url"].text(), button["parm"].copy());
    CHECK(started["queue"]["4"]["201"]["time"].num() == panel["build_time"].num());
    const Value listed = visitor.ask(serverApi::building_queue_list, Value::record({{"queue_type", 4}}))["data"];
    CHECK(listed["list"].at(0)["queue_id"].sameText(started["queue"]["4"]["201"]["id"]));
    CHECK(!visitor.ask(button["url"].text(), button["parm"].copy())["ok"].is(1));

    visitor.clock.advance(panel["build_time"].num());
    const Value done = visitor.ask(serverApi::randname);
    CHECK(done["userdata"]["r_money9"]["spd"].num() == doctest::Approx(before * 1.04).epsilon(0.001));
    const Value changed =
        visitor.ask(serverApi::build_science_tree_panel, Value::record({{"type", 2}, {"tree_id", 201}}))["data"];
    CHECK(changed.size() == 3);  // itself and the two that build on it
}

TEST_CASE("recruits cost what they should and come when their time is over") {
    Visitor visitor;
    const double food = visitor.begin()["userdata"]["r_money9"]["value"].num();
    const Value wanted = Value::record({{"cid", 101}, {"num", 10}});
    const Value info = visitor.ask(serverApi::army_recruit_info, wanted.copy())["data"];
    const Value started = visitor.ask(serverApi::do_army_recruit, wanted.copy());
    CHECK(started["userdata"]["r_money9"]["value"].num() == food - 10 * info["condition"].at(0)["cost_num"].num());
    visitor.clock.advance(10 * info["build_time"].num());
    const Value finished = visitor.ask(serverApi::randname);
    CHECK(finished["queue_finish"]["2"]["army"]["num"].is(10));
    CHECK(visitor.ask(serverApi::army_recruit_info, wanted.copy())["data"]["card_info"]["num"].num() ==
          info["card_info"]["num"].num() + 10);
    CHECK(!visitor.ask(serverApi::do_army_recruit, Value::record({{"cid", 106}, {"num", 1}}))["ok"].is(1));
}
