#include <doctest/doctest.h>

#include "constant/serverApi/bag.h"
#include "constant/serverApi/build.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/main.h"
#include "practice/Visitor.h"

using namespace qv;

namespace {

Value ids(std::initializer_list<std::pair<const char*, Value>> fields) { return Value::record(fields); }

void makeRich(Value lord) {
    for (const char* store : {"r_money5", "r_money6", "r_money7", "r_money8", "r_money9"})
        lord["userdata"][store].set("value", 1e9);
}

double food(Visitor& visitor) { return visitor.ask(serverApi::main_index)["userdata"]["r_money9"]["value"].num(); }

}  // namespace

TEST_CASE("an upgrade costs what the panel says, runs its time and raises the building") {
    Visitor visitor;
    visitor.settled = false;
    visitor.begin();
    const Value castle = ids({{"build_id", 2}, {"pos", 0}});
    const Value panel = visitor.ask(serverApi::building_levelup, castle.copy())["data"];
    CHECK(panel["curr"]["name"].text() == "城堡");
    REQUIRE(panel["btn"].size() == 1);
    double cost = 0;
    for (std::size_t i = 0; i < panel["next"]["condition"].size(); ++i)
        if (panel["next"]["condition"].at(i)["cid"].is(9)) cost = panel["next"]["condition"].at(i)["cost_num"].num();
    const double before = food(visitor);

    const Value button = panel["btn"].at(0);
    const Value started = visitor.ask(button["url"].text(), button["parm"].copy());
    CHECK(started["userdata"]["r_money9"]["value"].num() == before - cost);
    const Value entry = started["queue"]["1"]["2_0"];
    CHECK(entry["time"].num() == panel["build_time"].num());
    CHECK(!started["homemap"].present());
    CHECK(!visitor.ask(button["url"].text(), button["parm"].copy())["ok"].is(1));

    visitor.clock.advance(entry["time"].num() - 1);
    CHECK(visitor.ask(serverApi::main_index)["homemap"]["2"]["level"].is(3));
    visitor.clock.advance(1);
    const Value finished = visitor.ask(serverApi::building_queue_finish, ids({{"id", entry["id"]}}));
    CHECK(finished["homemap"]["2"]["level"].is(4));
    CHECK(finished["homemap"]["6"]["is_open"].is(1));  // the castle opens the altar
    CHECK(finished["queue"]["1"].size() == 0);
    CHECK(finished["userdata"]["this_exp"].num() > 0);
}

TEST_CASE("why an upgrade cannot begin stays true when he has bought one of the things that he lacks") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.lastLord();
    const auto reason = [&](double food, double wood) {
        makeRich(lord);
        lord["userdata"]["r_money9"].set("value", food);
        lord["userdata"]["r_money5"].set("value", wood);
        return visitor.ask(serverApi::building_levelup, ids({{"build_id", 2}, {"pos", 0}}))["data"]["btn_msg"].text();
    };
    CHECK(reason(0, 1e9) == "粮食不足");
    CHECK(reason(0, 0) == "资源不足");
}

TEST_CASE("work is hurried by goods, by gems and at last for nothing") {
    Visitor visitor;
    visitor.begin();
    const auto left = [&] { return visitor.ask(serverApi::main_index)["queue"]["1"]["2_0"]["time"].num(); };
    const auto begin = [&] {
        return visitor.ask("/building/start", ids({{"build_id", 2}, {"pos", 0}}))["queue"]["1"]["2_0"]["id"];
    };
    // Start from a long upgrade, so that every way has something to do.
    Value lord = visitor.server.world().lordNamed("云中客");
    makeRich(lord);
    for (const char* building : {"2", "3", "8"}) lord["homemap"][building].set("level", 8);
    const Value id = begin();
    const double whole = left();
    REQUIRE(whole > 300);
    CHECK(!visitor.ask(serverApi::building_do_use_free, ids({{"queue_id", id}}))["ok"].is(1));

    const Value row =
        visitor.ask(serverApi::building_queue_upspeed_shop, ids({{"queue_id", id}}))["data"]["shop_data"].at(0);
    const Value used = visitor.ask(serverApi::bag_opt_bag, ids({{"bid", row["bid"]}, {"num", 2}, {"queue_id", id}}));
    CHECK(used["data"]["item"]["num"].num() == row["num"].num() - 2);
    CHECK(left() == whole - 120);
    CHECK(!visitor.ask(serverApi::bag_opt_bag, ids({{"bid", row["bid"]}, {"num", 999}, {"queue_id", id}}))["ok"].is(1));

    visitor.clock.advance(left() - 15);
    CHECK(visitor.ask(serverApi::building_do_use_free, ids({{"queue_id", id}}))["homemap"]["2"]["level"].is(9));

    lord["userdata"].set("v_money3", 100);
    const Value second = visitor.ask("/building/start", ids({{"build_id", 8}, {"pos", 0}}))["queue"]["1"]["8_0"]["id"];
    const Value bought =
        visitor.ask(serverApi::do_queue_speedup, ids({{"queue_id", second}, {"from", 1}, {"sure", 1}}));
    CHECK(bought["homemap"]["8"]["level"].is(9));
    CHECK(bought["userdata"]["v_money3"].num() == 94);
}

TEST_CASE("a cancelled site gives half back and leaves the plot free") {
    Visitor visitor;
    visitor.begin();
    const double before = visitor.ask(serverApi::main_index)["userdata"]["r_money5"]["value"].num();
    const Value started = visitor.ask("/building/start", ids({{"build_id", 13}, {"pos", 6}}));
    CHECK(started["data"]["build_data"]["6"]["build_id"].is(13));
    CHECK(started["userdata"]["queue_up"]["1"]["13_6"].present());
    CHECK(!visitor.ask("/building/start", ids({{"build_id", 14}, {"pos", 6}}))["ok"].is(1));
    const Value stopped =
        visitor.ask("/building/cancel", ids({{"queue_id", started["queue"]["1"]["13_6"]["id"]}, {"sure", 1}}));
    CHECK(!stopped["data"]["build_data"]["6"]["build_id"].present());
    CHECK(stopped["userdata"]["r_money5"]["value"].num() == before - 60);
}

TEST_CASE("stores grow to their limit and no request loses a part of it") {
    Visitor visitor;
    const Value first = visitor.begin()["userdata"]["r_money9"];
    for (int i = 0; i < 3000; ++i) {
        visitor.clock.advance(0.37);
        visitor.ask(serverApi::randname);
    }
    const double grown = first["value"].num() + first["spd"].num() * 0.37 * 3000 / 3600;
    CHECK(food(visitor) == doctest::Approx(grown).epsilon(0.001));
    visitor.clock.advance(1e6);
    CHECK(food(visitor) == first["max"].num());
    const auto made = [&] { return visitor.server.lastLord()["userdata"]["r_money9"]["spd"].num(); };
    CHECK(made() == 0);
    visitor.ask("/building/start", ids({{"build_id", 2}, {"pos", 0}}));
    CHECK(made() == first["spd"].num());
}

TEST_CASE("the list of buildings tells what an upgrade costs before it takes most of a store") {
    Visitor visitor;
    visitor.begin();
    Value wood = visitor.server.lastLord()["userdata"]["r_money5"];
    const auto upgrade = [&](int id) { return visitor.ask("/building/start_listed", ids({{"build_id", id}})); };
    CHECK_FALSE(upgrade(3)["msg"].present());  // a trifle
    wood.set("value", 500);
    const Value yes = upgrade(12)["msg"]["button"].at(0);
    CHECK(wood["value"].is(500));
    visitor.ask(yes["url"].text(), yes["parm"].copy());
    CHECK(wood["value"].num() < 250);
}

TEST_CASE("every level of every building can be paid, shown and built") {
    Visitor visitor;
    visitor.begin();
    makeRich(visitor.server.world().lordNamed("云中客"));
    for (int round = 0; round < 40; ++round)
        for (const int id : {3, 8, 2, 1, 10, 11, 12}) {
            visitor.ask("/building/start", ids({{"build_id", id}, {"pos", 0}}));
            visitor.clock.advance(1e8);
        }
    const Value map = visitor.ask(serverApi::main_index)["homemap"];
    for (const char* id : {"1", "2", "3", "8", "10", "11", "12"}) CHECK(map[id]["level"].is(30));
    const Value list = visitor.ask(serverApi::build_building_queue_panel)["data"]["building_list"];
    CHECK(list.size() > 0);
    for (const Value& row : list.rows()) CHECK(row["btn"].size() == 0);
}

TEST_CASE("a clock that is set back takes no goods and makes no work longer") {
    Visitor visitor;
    visitor.begin();
    const Value castle = visitor.ask("/building/start", ids({{"build_id", 2}, {"pos", 0}}))["queue"]["1"]["2_0"];
    REQUIRE(castle["time"].num() > 5);
    const double had = food(visitor);
    visitor.clock.advance(-8 * 3600);
    CHECK(food(visitor) == had);
    visitor.clock.advance(5);
    const Value left = visitor.ask(serverApi::main_index)["queue"]["1"]["2_0"]["time"];
    CHECK(left.num() == castle["time"].num() - 5);
    CHECK(food(visitor) >= had);
}
