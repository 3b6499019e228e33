#include <doctest/doctest.h>

#include <set>

#include "base/Entries.h"
#include "constant/faceKind.h"
#include "constant/serverApi/bag.h"
#include "constant/serverApi/build.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/shop.h"
#include "practice/Visitor.h"
#include "practice/server/Data.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Relics.h"

using namespace qv;

namespace {

Value first(const Value& records) { return records[records.keys().front()]; }
double countOf(const Value& lord, const char* thing) { return lord["bag"][thing].num(); }

}  // namespace

TEST_CASE("what the smithy's lesson forges is better than what a lord begins with, also when that has grown") {
    Visitor visitor;
    visitor.begin();
    for (Value piece : entriesOf(visitor.server.lastLord()["gear"])) piece.set("level", 20);
    for (const Value& step : practiceData("tutorial")["steps"].rows()) {
        const Value wanted = step["guide"]["equip_forge"]["parm"]["card_id"];
        if (!wanted.present()) continue;
        const Value lines = visitor.ask(
            serverApi::building_equip_forge_info, Value::record({{"cid", wanted}}))["data"]["card_info"]["base"];
        CHECK(lines.at(lines.size() - 1)["content"].text().starts_with("+"));
        CHECK_FALSE(lines.at(lines.size() - 1)["content"].sameText("+0"));
    }
}

TEST_CASE("the smith takes his materials, and the piece comes when its time is over") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    const double metal = countOf(lord, "9801");
    const std::size_t pieces = lord["gear"].keys().size();
    const Value wanted = Value::record({{"forge_id", 105}, {"num", 2}, {"sub_type", 1}});
    const Value info = visitor.ask(serverApi::building_equip_forge_info, Value::record({{"cid", 105}}))["data"];
    CHECK(visitor.ask(serverApi::build_do_forge_queue, wanted.copy())["queue"]["3"].size() == 1);
    CHECK(countOf(lord, "9801") == metal - 2 * info["condition"].at(0)["cost_num"].num());
    visitor.clock.advance(2 * info["build_time"].num());
    visitor.ask(serverApi::randname);
    CHECK(lord["gear"].keys().size() == pieces + 2);
}

TEST_CASE("an order at the smithy that is called off gives half of its materials back, after a question") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    const auto held = [&] { return std::pair(countOf(lord, "9801"), lord["userdata"]["r_money7"]["value"].num()); };
    const auto [metal, iron] = held();
    visitor.ask(serverApi::build_do_forge_queue, Value::record({{"forge_id", 105}, {"num", 2}, {"sub_type", 1}}));
    const auto [metalLeft, ironLeft] = held();
    const Value row = visitor.ask(serverApi::building_queue_list, Value::record({{"queue_type", "3"}}))["data"]["list"];
    CHECK(row.at(0)["num"].is(2));
    const Value cancel = row.at(0)["button"].at(0);
    const Value asked = visitor.ask(cancel["url"].text(), cancel["parm"].copy());
    CHECK(lord["queue"]["3"].size() == 1);
    const Value yes = asked["msg"]["button"].at(0);
    CHECK(visitor.ask(yes["url"].text(), yes["parm"].copy())["data"]["list"].size() == 0);
    CHECK(lord["queue"]["3"].size() == 0);
    CHECK(held() == std::pair((metal + metalLeft) / 2, (iron + ironLeft) / 2));
}

TEST_CASE("the first piece of a list is the one that gives most") {
    constexpr int kRing = 300;
    Visitor visitor;
    visitor.begin();
    visitor.server.happen(visitor.server.lastLord(), [](Call& call) {
        call.lord.set("gear", Value::record());
        addGear(call, kRing + 1);  // of a better kind, but nobody has worked on it
        const Value strong = addGear(call, kRing);
        Value(strong).set("level", 20);
        const Value hero = entriesOf(call.lord["heroes"]).front();
        CHECK(gearFor(call.lord, 3, 0).front().same(strong));
        CHECK(betterThanWorn(call.lord, hero, 3, 0).same(strong));
        return Value();
    });
}

TEST_CASE("of many spare pieces only those are kept that the line-up could wear") {
    constexpr int kCoat = 400, kAtOnce = 4;
    Visitor visitor;
    visitor.begin();
    visitor.server.happen(visitor.server.lastLord(), [](Call& call) {
        call.lord.set("gear", Value::record());
        for (int i = 0; i < 30; ++i) addGear(call, kCoat);
        return Value();
    });
    const Value added = visitor.ask(serverApi::card_split, Value{{"type", faceKind::kEquip}, {"auto_add", 1}});
    CHECK(added["data"]["list"].size() == kAtOnce);
}

TEST_CASE("a gem makes its wearer's hero stronger, and comes back from a piece that is broken up") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    Value piece = first(lord["gear"]);
    const double gems = countOf(lord, "11");
    const Value set = Value::record({{"type", 4}, {"position", piece["bid"]}, {"sub_position", 1}, {"stone_bid", 11}});
    CHECK(!visitor.ask(serverApi::card_do_active, set.copy())["ok"].is(1));
    piece.set("level", 3);
    const Value card = visitor.ask(serverApi::card_do_active, set.copy())["data"]["card_info"];
    CHECK(card["stone_list"]["1"]["stone_data"]["cid"].is(11));
    CHECK(countOf(lord, "11") == gems - 1);
    const Value about = visitor.ask(serverApi::cardinfo, Value{{"type", 3}, {"bid", piece["bid"]}})["data"];
    CHECK(about["card_info"]["list"].at(1)["data"].size() == 1);
    const Value broken = Value::record({{"type", 3}, {"choose_list", piece["bid"]}, {"preview", 0}, {"sure", 1}});
    CHECK(visitor.ask(serverApi::split_submit, broken.copy())["award"]["list"].size() > 0);
    CHECK(countOf(lord, "11") == gems);
    CHECK(!visitor.ask(serverApi::split_submit, broken.copy())["ok"].is(1));
}

TEST_CASE("a reborn hero begins anew, and what his levels and stars have cost comes back") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    Value grown = first(lord["heroes"]).copy();
    grown.merge({{"bid", 777}, {"level", 5}, {"exp", 0}, {"star", 3}});
    lord["heroes"].set("777", grown);
    lord["userdata"].set("v_money3", 60);
    const double stones = countOf(lord, "9510");
    const Value offer = Value::record({{"type", 1}});
    CHECK(visitor.ask(serverApi::card_rebirth, offer.copy())["data"]["list"].size() == 1);
    visitor.ask(serverApi::rebirth_submit, Value::record({{"type", 1}, {"choose_list", 777}, {"preview", 0}}));
    CHECK(grown["level"].is(1));
    CHECK(grown["star"].is(1));
    CHECK(countOf(lord, "9510") == stones + 2 + 4);
    CHECK(lord["userdata"]["v_money3"].is(10));
    CHECK(visitor.ask(serverApi::card_rebirth, offer.copy())["data"]["list"].size() == 0);
}

TEST_CASE("a treasure gives the lord its gain; refining uses up the other one, after a question, and can be undone") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    const Value places = visitor.ask(serverApi::main_master_info)["data"]["equip"];
    CHECK(places["1"]["status"].is(1));
    const Value choices =
        visitor.ask(serverApi::choose_bag_list, Value::record({{"type", 7}, {"equip_type", 1}}))["data"]["list"];
    REQUIRE(choices.size() == 2);
    const Value worn = choices.at(0)["bid"];
    const Value wear = Value::record({{"position", 1}, {"equip_bid", worn}});
    CHECK(visitor.ask(serverApi::card_do_active_equip_master, wear.copy())["data"]["equip"]["1"]["bid"].same(worn));

    const std::string lines = lord["relics"][worn.text()]["lines"].json();
    const Value refine = Value::record({{"bid", worn}, {"stuff_bid", choices.at(1)["bid"]}, {"pos", 1}});
    const Value question = visitor.ask(serverApi::card_do_replace_equip_master, refine.copy())["msg"],
                yes = question["button"].at(0);
    CHECK(question["content"].text().ends_with(choices.at(0)["base"].at(0)["title"].text() + "吗？"));
    CHECK(lord["relics"][choices.at(1)["bid"].text()].present());
    CHECK(visitor.ask(yes["url"].text(), yes["parm"].copy())["data"]["replace"].present());
    CHECK(!lord["relics"][choices.at(1)["bid"].text()].present());
    const Value restore = Value::record({{"bid", worn}, {"type", 1}});
    visitor.ask(serverApi::card_do_replace_equip_master_op, restore.copy());
    CHECK(lord["relics"][worn.text()]["lines"].json() == lines);

    Value poor, best;
    visitor.server.happen(
        lord, [&](Call& call) { return poor = addRelic(call, 1, 0), best = addRelic(call, 1, 5), Value(); });
    std::set<std::string> gains;
    for (const Value& line : best["lines"].rows()) gains.insert(line.at(0).text());
    CHECK(gains.size() == 5);
    const Value another = Value::record({{"bid", worn}, {"stuff_bid", poor["bid"]}, {"pos", 0}});
    const Value added = visitor.ask(serverApi::card_do_replace_equip_master, another.copy())["data"]["replace"];
    CHECK(added["new_attr"].present());
    CHECK(!added["need_money"].present());  // no line was there before
    CHECK(!visitor.ask(serverApi::card_do_replace_equip_master_op, restore.copy())["ok"].is(1));
}

TEST_CASE("the only spear of the riders does not go for the star of a bow unasked") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    const auto pieceOf = [&](int cid) { return entryWith(lord["gear"], "cid", cid)["bid"]; };
    const Value bow = pieceOf(122);
    const auto rise = [&](int cid) {
        return visitor.ask(serverApi::card_do_evolve, Value{{"type", 3}, {"bid", bow}, {"stuff_bid", pieceOf(cid)}});
    };
    const auto isAdvised = [&] {
        return visitor
            .ask(serverApi::cardinfo, Value{{"type", 3}, {"bid", bow}})["data"]["card_info"]["remind"]["star_up"]
            .is(1);
    };
    CHECK(isAdvised());
    CHECK(rise(104)["ok"].is(1));  // there is a better sword
    CHECK_FALSE(isAdvised());
    CHECK(rise(119)["msg"]["button"].present());
    CHECK(pieceOf(119).present());
}

TEST_CASE("nobody gains souls by breaking up those whom he has woken") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    for (const int cid : heroKinds(false)) {
        visitor.server.happen(lord, [&](Call& call) { return addHero(call, cid), Value(); });
        const HeroKind kind = heroKind(cid);
        const std::string soul = std::to_string(9600 + kind.heroClass);
        const double before = countOf(lord, soul.c_str());
        visitor.ask(
            serverApi::split_submit,
            Value{{"type", faceKind::kHero}, {"bid", lord["heroes"].keys().back()}, {"sure", 1}});
        CHECK(countOf(lord, soul.c_str()) > before);
        CHECK(countOf(lord, soul.c_str()) - before < practiceData("heroes")["soulPrice"].at(kind.quality).num());
    }
}

TEST_CASE("enough fragments make a hero") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    const std::size_t heroes = lord["heroes"].keys().size();
    const Value tab = visitor.ask(serverApi::bag_list, Value::record({{"type", 11}}))["data"]["list"];
    REQUIRE(tab.size() == 1);
    const Value wanted = Value::record({{"type", 1}, {"bid", tab.at(0)["bid"]}});
    CHECK(!visitor.ask(serverApi::shop_exchange_card, wanted.copy())["ok"].is(1));
    lord["bag"].set(tab.at(0)["bid"].text(), tab.at(0)["part_num"]);
    const auto isCalledFor = [&] {
        visitor.ask(serverApi::hero_list);
        return lord["userdata"]["remind"]["bag_hero"].is(1);
    };
    CHECK(isCalledFor());
    CHECK(visitor.ask(serverApi::shop_exchange_card, wanted.copy())["data"]["list"].at(0)["num"].is(0));
    CHECK(lord["heroes"].keys().size() == heroes + 1);

    lord["bag"].set(tab.at(0)["bid"].text(), tab.at(0)["part_num"]);  // for the same one again
    CHECK_FALSE(isCalledFor());
    const Value yes = visitor.ask(serverApi::shop_exchange_card, wanted.copy())["msg"]["button"].at(0);
    CHECK(lord["heroes"].keys().size() == heroes + 1);
    visitor.ask(yes["url"].text(), yes["parm"].copy());
    CHECK(lord["heroes"].keys().size() == heroes + 2);
}
