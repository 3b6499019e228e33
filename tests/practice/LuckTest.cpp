#include <doctest/doctest.h>

#include "constant/serverApi/act.h"
#include "constant/serverApi/award.h"
#include "constant/serverApi/shop.h"
#include "practice/Visitor.h"

using namespace qv;

TEST_CASE("the wheel takes its dice and gives what it stops on; the cards end with the great prize") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    lord["bag"].set("9701", 500);
    double owned = 500;
    bool cards = false;
    while (!cards) {
        const Value spun = visitor.ask(serverApi::act_luopan_go);
        REQUIRE(spun["data"]["rand_num"].num() >= 1);
        owned -= 4;
        CHECK(spun["data"]["price"]["num"].num() <= owned + 6);
        owned = lord["bag"]["9701"].num();
        cards = spun["data"]["action"].is(1);
        CHECK(spun["award_data"].present() != cards);
    }
    const Value again = visitor.ask(serverApi::act_luopan_go)["data"];  // to the same cards, for nothing
    CHECK(again["action"].is(1));
    CHECK(!again["rand_num"].present());
    CHECK(lord["bag"]["9701"].num() == owned);
    bool over = false;
    for (int place = 1; place <= 9 && !over; ++place) {
        const Value turned = visitor.ask(serverApi::act_fanpai, Value::record({{"pos", place}}))["data"];
        CHECK(turned["list"].at(place - 1)["state"].is(1));
        if (const Value last = turned["msg"]["button"].at(0); last.present())
            over = visitor.ask(last["url"].text())["data"]["action"].is(1);
    }
    CHECK(over);
    CHECK(visitor.ask(serverApi::act_luopan)["data"]["action"].is(0));
}

TEST_CASE("cards that are dealt anew hide the same great prize, and one that lies open is not turned again") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    lord["bag"].set("9701", 500);
    while (!lord["cards"].present()) visitor.ask(serverApi::act_luopan_go);
    const Value last = lord["cards"]["last"];
    for (int i = 0; i < 9; ++i) {
        visitor.ask("/act/shuffle_cards", Value{{"sure", 1}});
        CHECK(lord["cards"]["last"].same(last));
    }
    CHECK(visitor.ask(serverApi::act_fanpai, Value{{"pos", "1"}})["ok"].is(1));
    for (const char* same : {"1", "01", "1.5"})
        CHECK_FALSE(visitor.ask(serverApi::act_fanpai, Value{{"pos", same}})["ok"].is(1));
}

TEST_CASE("the treasure hunt leads over all its boards, and begins anew the next day") {
    Visitor visitor;
    visitor.begin();
    visitor.server.world().lordNamed("云中客")["userdata"].set("v_money3", 10000);
    int boards = 0;
    for (int thrown = 0; thrown < 200 && boards < 5; ++thrown) {
        const Value answer = visitor.ask(serverApi::act_duobao_go, Value{{"sure", 1}})["data"];
        const Value find = answer["msg"]["content"].at(0).at(1)["content"];
        CHECK(find.present() == !find["name"].text().empty());  // everything that lies there is something
        REQUIRE(answer["line"].size() > 0);
        const Value here = answer["act_duobao"], seen = visitor.ask(serverApi::act_duobao)["data"]["map"];
        for (const Value& cell : seen.rows())  // what lay there is marked as taken also when the page is opened anew
            if (find.present() && cell["x"].same(here["x"]) && cell["y"].same(here["y"]))
                CHECK(cell["award"]["award_status"].is(1));
        if (!answer["stage_clear"].present()) continue;
        const Value prize = visitor.ask(serverApi::act_stage_clear_award)["data"];
        CHECK(prize["my_award"].present());
        CHECK(prize["next_stage"].present() == (++boards < 5));
    }
    CHECK(boards == 5);
    CHECK(!visitor.ask(serverApi::act_duobao_go)["ok"].is(1));
    const Value finished = visitor.ask(serverApi::act_duobao)["data"];
    CHECK(finished["times"].is(0));
    const Value cells = finished["map"], last = cells.at(cells.size() - 1);
    CHECK(finished["act_duobao"]["x"].same(last["x"]));
    visitor.clock.advance(86400);
    CHECK(!visitor.ask(serverApi::act_duobao_go, Value{{"curr_day", finished["curr_day"]}})["ok"].is(1));
    CHECK(visitor.ask(serverApi::act_duobao)["data"]["act_duobao"]["current"].is(1));
}

TEST_CASE("a prize that was reached before midnight is given after it, and then the new day's hunt begins") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    const Value cells = visitor.ask(serverApi::act_duobao)["data"]["map"];
    lord["hunt"].set("cell", cells.size() - 1);
    visitor.clock.advance(86400);
    CHECK(visitor.ask(serverApi::act_duobao_go)["data"]["stage_clear"].present());
    const Value prize = visitor.ask(serverApi::act_stage_clear_award)["data"];
    CHECK(prize["my_award"].present());
    CHECK(prize["next_stage"]["stage_id"].is(1));
    CHECK(prize["next_stage"]["times"].is(3));
    CHECK(!visitor.ask(serverApi::act_stage_clear_award)["ok"].is(1));
}

TEST_CASE("a week of logins gives seven presents, and spent gems bring VIP levels") {
    Visitor visitor;
    visitor.begin();
    for (int day = 0; day < 7; ++day) {
        const Value taken = visitor.ask(serverApi::award_get_days_award);
        CHECK(taken["award"]["list"].size() == 1);
        CHECK(!visitor.ask(serverApi::award_get_days_award)["ok"].is(1));
        visitor.clock.advance(86400);
    }
    CHECK(!visitor.ask(serverApi::award_get_days_award)["ok"].is(1));

    const Value first = Value::record({{"id", 1}});
    CHECK(!visitor.ask(serverApi::award_get_award_vip, first.copy())["ok"].is(1));
    visitor.ask(serverApi::shop_buy, Value::record({{"from", 1}, {"shop_id", 9004}, {"num", 4}}));
    const Value page = visitor.ask(serverApi::award_get_award_vip, first.copy());
    CHECK(page["award"]["list"].size() == 2);
    CHECK(page["data"]["list"]["btn_status"].is(3));
}
