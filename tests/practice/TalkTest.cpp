#include <doctest/doctest.h>

#include "constant/serverApi/bag.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/master.h"
#include "constant/serverApi/message.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/room.h"
#include "constant/serverApi/shop.h"
#include "practice/Visitor.h"
#include "practice/server/Stock.h"
#include "practice/server/items/Claims.h"
#include "practice/server/items/Goods.h"
#include "practice/server/talk/Letters.h"

using namespace qv;

TEST_CASE("a letter's gift is taken once, and lords write to each other") {
    Visitor visitor;
    visitor.begin();
    const Value inbox = Value::record({{"tag", 1}, {"curr_num", 0}});
    const Value letter = visitor.ask(serverApi::message_index, inbox.copy())["data"]["info"];
    const Value take = letter["btn"].at(0);
    CHECK(!visitor.ask(serverApi::message_delete, Value::record({{"id", letter["mid"]}, {"tag", 1}}))["ok"].is(1));
    const Value taken = visitor.ask(take["url"].text(), take["param"].copy());
    CHECK(taken["award"]["list"].size() == 2);
    CHECK(taken["data"]["info"]["btn"].size() == 0);
    CHECK(!visitor.ask(take["url"].text(), take["param"].copy())["ok"].is(1));

    const Value first = visitor.server.world().lordNamed("云中客")["userdata"];
    visitor.begin("friend", "山外客");
    visitor.ask(
        serverApi::message_sendmsg,
        Value::record({{"uid", first["uid"]}, {"title", "问候"}, {"content", "桥修好了吗？"}}));
    const Value received = visitor.server.world().lordNamed("云中客")["mail"].at(0);
    CHECK(received["title"].text() == "山外客");
    CHECK(received["content"].at(0)["content"]["content"].text() == "桥修好了吗？");
}

TEST_CASE("whoever is no lord has his name on every letter that is written to him") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.lastLord(), smith{{"send_user", "铁匠"}, {"uid", "smith"}};
    visitor.server.happen(lord, [&](Call& call) {
        put(call, Value{{"tab", kFromLords}, {"content", Value::list({Value{{"content", smith}}})}});
        return Value();
    });
    for (int i = 0; i < 2; ++i) {
        visitor.ask(serverApi::message_sendmsg, Value{{"uid", "smith"}, {"content", "桥修好了吗？"}});
        CHECK(lord["mail"].at(0)["title"].text() == "铁匠");
    }
}

TEST_CASE("nobody pays for what lies in a letter of his") {
    constexpr int kPotion = 9201, kSoul = 9601;
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.lastLord();
    for (const int thing : {kPotion, kSoul}) addItems(lord, thing, -itemsOf(lord, thing));
    visitor.server.happen(lord, [](Call& call) {
        const Value goods = Value::list({Value::list({kPotion, 2}), Value::list({kSoul, 3})});
        put(call, Value{{"tab", kNews}, {"title", "问候"}, {"face", Value::list({9, 35})}, {"award", goods}});
        return Value();
    });
    const double gems = moneyOf(lord, moneySys::kGems);
    SUBCASE("used at once") {
        visitor.ask(serverApi::bag_opt_bag, Value{{"bid", kPotion}, {"num", 1}, {"is_pay", 1}});
        CHECK(itemsOf(lord, kPotion) == 1);
    }
    SUBCASE("in the shop") {
        const Value shown = visitor.ask(serverApi::shop_info, Value{{"from", 1}, {"shop_id", kSoul}});
        CHECK(shown["data"]["mynum"].is(3));
        CHECK(shown["award"]["list"].size() == 2);
    }
    CHECK(moneyOf(lord, moneySys::kGems) == gems);
    CHECK(itemsOf(lord, kSoul) == 3);
}

TEST_CASE("whoever buys what he lacks though it waits for him among the activities is told so first") {
    constexpr int kSandglass = 9002;  // five come with the first day
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.lastLord(), order{{"from", 1}, {"shop_id", kSandglass}, {"num", 1}};
    const double gems = moneyOf(lord, moneySys::kGems);
    addItems(lord, kSandglass, -itemsOf(lord, kSandglass));
    const Value asked = visitor.ask(serverApi::shop_buy, order.copy())["msg"];
    CHECK(asked["content"].text().find("七日之约") != std::string::npos);
    CHECK(moneyOf(lord, moneySys::kGems) == gems);
    const Value yes = asked["button"].at(0);
    visitor.ask(yes["url"].text(), yes["parm"].copy());
    CHECK(itemsOf(lord, kSandglass) == 1);
    CHECK(moneyOf(lord, moneySys::kGems) < gems);
}

TEST_CASE("what is said is kept and answered, and commands are obeyed") {
    Visitor visitor;
    visitor.begin();
    const auto say = [&](const char* text) {
        return visitor.ask(serverApi::roomworldchat, Value::record({{"msg", text}}));
    };
    const auto log = [&] {
        return visitor.ask(serverApi::roomlog, Value::record({{"chat_type", 1}}))["data"]["msg_log"];
    };
    const std::size_t before = log().size();
    CHECK(say("大家好")["data"]["msg"].text() == "大家好");
    CHECK(log().size() == before + 2);
    CHECK(say("/show award")["award"].present());
    CHECK(log().size() == before + 2);
}

TEST_CASE("who talks without a pause has to wait, and no line is longer than its field says") {
    Visitor visitor;
    visitor.begin();
    const auto say = [&](const std::string& text) {
        return visitor.ask(serverApi::roomworldchat, Value::record({{"msg", text}}))["ok"].is(1);
    };
    int heard = 0;
    for (int i = 0; i < 50; ++i) heard += say("第" + std::to_string(i) + "句") ? 1 : 0;
    CHECK(heard <= 5);
    visitor.clock.advance(2);
    CHECK(say("#12#13#14" + std::string(27, 'a')));  // each of its pictures is one sign
    CHECK_FALSE(say(std::string(31, 'a')));
    CHECK_FALSE(say(" \n "));
    CHECK(say("两\n行"));
    const Value log = visitor.ask(serverApi::roomlog, Value::record({{"chat_type", 1}}))["data"]["msg_log"];
    CHECK(log.at(log.size() - 1)["msg"].text() == "两 行");
}

TEST_CASE("a hero in office speeds up the work, until he leaves it") {
    Visitor visitor;
    visitor.begin();
    const auto buildTime = [&] {
        return visitor
            .ask(serverApi::building_levelup, Value::record({{"build_id", 2}, {"pos", 0}}))["data"]["build_time"]
            .num();
    };
    const double before = buildTime();
    const Value office = Value::record({{"pid", 1}, {"page", 1}});
    const Value change =
        visitor.ask(serverApi::master_appoint_hero, office.copy())["data"]["hero_list"].at(0)["button"];
    CHECK(visitor.ask(change["url"].text(), change["param"].copy())["data"]["member_data"].at(0)["reach"].is(0));
    CHECK(buildTime() < before);
    const Value leave = visitor.ask(serverApi::master_appoint_hero, office.copy())["data"]["hero_list"].at(0)["button"];
    visitor.ask(leave["url"].text(), leave["param"].copy());
    CHECK(buildTime() == before);
}

TEST_CASE("a shared thing's name cannot act for those who read it") {
    Visitor visitor;
    visitor.begin();
    visitor.ask(
        serverApi::room_do_share,
        Value::record({{"share_type", 205}, {"sure", 1}, {"name", "剑[/do][do={}]"}, {"bid", 1}}));
    const Value log = visitor.ask(serverApi::roomlog, Value::record({{"chat_type", 1}}))["data"]["msg_log"];
    CHECK(log.at(log.size() - 1)["msg"].text().ends_with("]剑/dodo={}[/do]"));
}

TEST_CASE("others can look at what a lord shares") {
    Visitor visitor;
    visitor.begin();
    const Value gear = visitor.server.world().lordNamed("云中客")["gear"];
    const Value piece = gear[gear.keys().front()];
    visitor.ask(
        serverApi::room_do_share,
        Value::record(
            {{"share_type", 205}, {"sure", 1}, {"name", "短剑"}, {"bid", piece["bid"]}, {"cid", piece["cid"]}}));
    visitor.begin("friend", "山外客");
    const Value log = visitor.ask(serverApi::roomlog, Value::record({{"chat_type", 1}}))["data"]["msg_log"];
    const std::string said = log.at(log.size() - 1)["msg"].text();
    const std::size_t start = said.find("[do=") + 4;
    const Value link = Value::parse(said.substr(start, said.find("]短剑") - start)).value_or(Value());
    const Value shown = visitor.ask(serverApi::cardinfo, link["parm"].copy())["data"];
    CHECK(shown["type"].is(1));
    CHECK(shown["card_info"]["bid"].same(piece["bid"]));
}

TEST_CASE("gifts are not cleared away with the mail, and those of all pages are taken at once") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    const std::size_t letters = lord["mail"].size();
    REQUIRE(awardOf(lord["mail"].at(0)).state() == Claim::Open);
    visitor.ask(serverApi::message_index, Value{{"tag", 1}, {"curr_num", 0}});  // reads the newest
    visitor.ask(serverApi::message_do_delete_all_read_message, Value{{"tag", 1}});
    CHECK(lord["mail"].size() == letters);
    visitor.ask(serverApi::message_do_get_all_message_award, Value{{"tag", 2}});
    CHECK(awardOf(lord["mail"].at(0)).state() == Claim::Taken);
}

TEST_CASE("nothing is used in a number that cannot be paid") {
    constexpr int kSack = 9101, kAsked = 5;
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    Value(lord["bag"]).erase("9101");
    Value money = lord["userdata"];
    money.set("v_money3", item(kSack)["price"].at(1));  // for one
    const double food = moneyOf(lord, "9"), gems = moneyOf(lord, "3");
    const Value use{{"bid", kSack}, {"num", kAsked}, {"is_pay", 1}, {"sure", 1}};
    CHECK_FALSE(visitor.ask(serverApi::bag_opt_bag, use)["ok"].is(1));
    CHECK(moneyOf(lord, "9") == food);
    CHECK(moneyOf(lord, "3") == gems);
}
