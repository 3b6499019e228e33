#include <doctest/doctest.h>

#include "constant/serverApi/army.h"
#include "constant/serverApi/bag.h"
#include "constant/serverApi/build.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/login.h"
#include "practice/Visitor.h"
#include "practice/server/Stock.h"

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
    CHECK(changed.at(0)["tree_id"].is(201));
    CHECK(changed.at(0)["level"].is(1));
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
    CHECK(
        visitor.ask(serverApi::army_recruit_info, wanted.copy())["data"]["card_info"]["num"].num() ==
        info["card_info"]["num"].num() + 10);
    CHECK(!visitor.ask(serverApi::do_army_recruit, Value::record({{"cid", 106}, {"num", 1}}))["ok"].is(1));
}

TEST_CASE("a long hourglass runs for a last moment of work only if the lord says so") {
    Visitor visitor;
    visitor.begin();
    addItems(visitor.server.world().lordNamed("云中客"), 9005, 1);  // eight hours
    visitor.ask(serverApi::do_army_recruit, Value::record({{"cid", 101}, {"num", 1}}));
    const Value work = visitor.ask(serverApi::building_queue_list, Value::record({{"queue_type", 2}}))["data"]["list"];
    REQUIRE(work.size() == 1);
    const Value id = work.at(0)["queue_id"];
    const Value asked =
        visitor.ask(serverApi::bag_opt_bag, Value::record({{"bid", 9005}, {"num", 1}, {"queue_id", id}}));
    CHECK_FALSE(asked["ok"].is(1));
    const Value yes = asked["msg"]["button"].at(0);
    const Value used = visitor.ask(yes["url"].text(), yes["parm"].copy());
    CHECK(used["data"]["item"]["num"].is(0));
    CHECK(used["data"]["status"].is(1));
}

TEST_CASE("recruits wait for a free place, begin at once when there is one, and are paid back when they leave") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    const auto order = [&] {
        return visitor.ask(serverApi::do_army_recruit, Value::record({{"cid", 101}, {"num", 2}}));
    };
    const auto line = [&] {
        return visitor.ask(serverApi::building_queue_list, Value::record({{"queue_type", "2"}}))["data"];
    };
    const double seconds = order()["queue"]["2"].at(0)["build_time"].num();
    const double food = lord["userdata"]["r_money9"]["value"].num();
    for (int i = 0; i < 4; ++i) CHECK(order()["ok"].is(1));
    CHECK_FALSE(order()["ok"].is(1));
    CHECK(line()["queue_wait_num_use"].is(4));

    const Value leave = line()["list_wait"].at(3)["button"];
    const double before = lord["userdata"]["r_money9"]["value"].num();
    CHECK(visitor.ask(leave["url"].text(), leave["parm"].copy())["data"]["queue_wait_num_use"].is(3));
    CHECK(lord["userdata"]["r_money9"]["value"].num() == doctest::Approx(before + (food - before) / 4));

    const int held = lord["troops"]["101"].integer();
    visitor.clock.advance(seconds * 2.5);  // nobody looked when the second one began
    const Value second = line();
    CHECK(lord["troops"]["101"].integer() == held + 4);
    CHECK(second["queue_wait_num_use"].is(1));
    CHECK(
        lord["queue"]["2"].at(0)["time_at"].num() - visitor.server.now() == doctest::Approx(seconds / 2).epsilon(0.2));
}
