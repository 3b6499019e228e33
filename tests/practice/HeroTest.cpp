#include <doctest/doctest.h>

#include <cmath>
#include <set>

#include "base/Entries.h"
#include "constant/serverApi/act.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/game.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/master.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/recruit.h"
#include "practice/Visitor.h"
#include "practice/server/Data.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/control/Control.h"
#include "practice/server/gear/Gear.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/talk/Letters.h"

using namespace qv;

namespace {

struct Fixture {
    Fixture() {
        visitor.begin();
        lord = visitor.server.world().lordNamed("云中客");
        hero = visitor.ask(serverApi::hero_list)["data"]["hero_list"].at(0);
    }
    Value ask(std::string_view path, std::initializer_list<std::pair<const char*, Value>> fields) {
        return visitor.ask(path, Value::record(fields));
    }
    Value posAt(std::size_t place) {  // of who stands there at the altar
        return visitor.ask(serverApi::recruit_hero_panel)["data"]["recruit_data"].at(place - 1)["pos"];
    }

    Visitor visitor;
    Value lord, hero;
};

}  // namespace

TEST_CASE_FIXTURE(Fixture, "potions raise a hero as his page foretells, up to his limit") {
    const std::string bid = hero["bid"].text();
    Value own = lord["heroes"][bid];
    own.set("level", 3), own.set("exp", 120);
    lord["userdata"].set("v_level", 1);  // heroes reach level 10
    const struct {
        const char* potions;
        int level;
        double experience, gold;
    } cases[] = {{"9501:1", 3, 220, 0}, {"9501:3", 4, 127, 150}, {"9503:2", 9, 862, 1650}, {"9503:3", 10, 993, 2100}};
    for (const auto& [potions, level, experience, gold] : cases) {
        CAPTURE(potions);
        own.set("level", 3), own.set("exp", 120);
        lord["bag"].set("9503", 3);
        lord["userdata"].set("v_money1", 5000);
        const Value before = heroValues(lord, own),
                    announced = ask(serverApi::card_upgrade_info, {{"type", 1}, {"bid", bid}})["data"]["levelup_info"];
        const Value data = ask(serverApi::do_upgrade, {{"type", 1}, {"bid", bid}, {"stuff", potions}})["data"];
        for (const std::string& value : before.keys()) {  // of many levels it may be wrong by one
            CAPTURE(value);
            const double gained = heroValues(lord, own)[value].num() - before[value].num();
            const double told = std::round(announced["up"][value].num() * (level - 3));
            CHECK(std::abs(told - gained) <= (level > 4 ? 1 : 0));
        }
        CHECK(data["card_info"]["level"].is(level));
        CHECK(data["levelup_info"]["curr_exp"].num() == experience);
        CHECK(data["user_money1"].num() == 5000 - gold);
    }
    CHECK(!ask(serverApi::do_upgrade, {{"type", 1}, {"bid", bid}, {"stuff", "9503:9"}})["ok"].is(1));
    CHECK(!ask(serverApi::do_upgrade, {{"type", 1}, {"bid", bid}, {"stuff", "9501:4;09501:4"}})["ok"].is(1));
}

TEST_CASE_FIXTURE(Fixture, "whoever grows up to his limit gains what his page foretells, or one more or less") {
    for (const int cid : heroKinds(false)) {
        CAPTURE(cid);
        Value grown;
        visitor.server.happen(lord, [&](Call& call) { return grown = addHero(call, cid), Value(); });
        const Value page = ask(serverApi::card_upgrade_info, {{"type", 1}, {"bid", grown["bid"]}})["data"],
                    each = page["levelup_info"]["up"], limit = page["card_info"]["level_limit"],
                    before = heroValues(lord, grown);
        grown.set("level", limit);
        for (const std::string& value : before.keys()) {
            CAPTURE(value);
            const double told = std::round(each[value].num() * (limit.num() - 1));
            CHECK(std::abs(told - (heroValues(lord, grown)[value].num() - before[value].num())) <= 1);
        }
    }
}

TEST_CASE_FIXTURE(Fixture, "whoever trains a hero lacks nothing that lies in his letters") {
    Value own = lord["heroes"][hero["bid"].text()];
    own.set("star", 2);
    lord["userdata"].set("v_money1", 1e6);
    for (const auto& [thing, path, type] :
         {std::tuple{kStarStone, serverApi::card_do_evolve, 1},
          std::tuple{kSkillNotes, serverApi::do_role_skill_train, 1},
          std::tuple{kAptitudePill, serverApi::card_add_qty, 2}}) {
        CAPTURE(thing);
        visitor.server.happen(lord, [&, thing = thing](Call& call) {
            addItems(call.lord, thing, -itemsOf(call.lord, thing));
            put(call, Value{{"tab", kNews}, {"title", "谢礼"}, {"award", Value::list({Value::list({thing, 9})})}});
            return Value();
        });
        CHECK(ask(path, {{"bid", hero["bid"]}, {"type", type}})["ok"].is(1));
        CHECK(itemsOf(lord, thing) > 0);
    }
}

TEST_CASE_FIXTURE(Fixture, "all that a hero wears grows evenly, for half of the gold") {
    const Value bid = hero["bid"];
    ask(serverApi::card_do_active_equip_auto, {{"hero_bid", bid}});
    const auto strengthen = [&](double gold) {
        lord["userdata"].set("v_money1", gold);
        return ask(serverApi::card_do_upequip_auto, {{"bid", bid}, {"sure", 1}});
    };
    CHECK(strengthen(40)["msg"]["content"].text().starts_with("金币不足"));
    strengthen(1000);
    CHECK(moneyOf(lord, moneySys::kGold) >= 500);
    CHECK(moneyOf(lord, moneySys::kGold) < 1000);
    std::set<int> levels;
    for (const Value& piece : entriesOf(lord["gear"]))
        if (piece["on"].present()) levels.insert(piece["level"].integer());
    CHECK(*levels.rbegin() - *levels.begin() <= 1);
}

TEST_CASE_FIXTURE(Fixture, "a hero who begins anew or leaves gives back what was put into him, the heroes too") {
    Value one, other;
    visitor.server.happen(lord, [&](Call& call) {
        addMoney(call.lord, moneySys::kGold, 1e6), addMoney(call.lord, moneySys::kGems, 1000);
        for (const int cid : {kStarStone, kSkillNotes, kAptitudePill}) addItems(call.lord, cid, 10);
        one = addHero(call, 113), other = addHero(call, 114);
        return Value();
    });
    one.set("star", 3);
    const Value bid = one["bid"];
    const auto held = [&] {
        std::set<int> kinds;
        for (const Value& each : heroesOf(lord)) kinds.insert(each["cid"].integer());
        return kinds;
    };
    const std::set<int> before = held();
    const int notes = itemsOf(lord, kSkillNotes), pills = itemsOf(lord, kAptitudePill);
    REQUIRE(
        ask(serverApi::card_do_evolve, {{"type", 1}, {"bid", bid}, {"stuff_bid", other["bid"]}, {"sure", 1}})["ok"].is(
            1));
    REQUIRE(ask(serverApi::do_role_skill_train, {{"bid", bid}})["ok"].is(1));
    REQUIRE(ask(serverApi::card_add_qty, {{"type", 2}, {"bid", bid}})["ok"].is(1));
    REQUIRE_FALSE(held().contains(114));

    REQUIRE(ask(serverApi::rebirth_submit, {{"type", 1}, {"choose_list", bid}})["ok"].is(1));
    CHECK(held() == before);
    CHECK(one["trained"].is(1));  // he stays, and keeps what he has learnt
    REQUIRE(ask(serverApi::split_submit, {{"type", 1}, {"choose_list", bid}, {"sure", 1}})["ok"].is(1));
    CHECK(held().size() == before.size() - 1);
    CHECK(itemsOf(lord, kSkillNotes) == notes);
    CHECK(itemsOf(lord, kAptitudePill) == pills);
}

TEST_CASE_FIXTURE(Fixture, "the city calls to the heroes as long as something could be done for one of them") {
    visitor.server.happen(lord, [](Call& call) { return obey(call, "level 2 6"); });
    const auto calls = [&] {
        visitor.ask(serverApi::hero_list);
        return lord["userdata"]["remind"]["hero"].is(1);
    };
    CHECK(calls());
    for (const char* stores : {"bag", "gear"}) lord.set(stores, Value::record());
    CHECK_FALSE(calls());
}

TEST_CASE_FIXTURE(Fixture, "whoever stands in the line-up comes first among the heroes") {
    const auto listed = [&] { return visitor.ask(serverApi::hero_list)["data"]["hero_list"]; };
    const Value before = listed(), last = before.at(before.size() - 1)["bid"];
    REQUIRE_FALSE(last.same(hero["bid"]));
    lord.set("teams", Value{{"1", {{"1", Value::list({last, 0, 0})}}}});
    CHECK(listed().at(0)["bid"].same(last));
}

TEST_CASE_FIXTURE(Fixture, "equipment makes a hero stronger and is worn by one alone") {
    const Value bid = hero["bid"];
    const Value dressed = ask(serverApi::card_do_active_equip_auto, {{"hero_bid", bid}})["data"]["hero_data"];
    CHECK(dressed["t_atk"].num() > hero["t_atk"].num());
    const Value sword = dressed["equip"]["1"]["bid"];
    const Value stronger = ask(serverApi::do_upequip, {{"type", 3}, {"bid", sword}})["data"];
    CHECK(stronger["card_info"]["level"].is(2));
    CHECK(stronger["hero_data"]["t_atk"].num() > dressed["t_atk"].num());
    CHECK(
        ask(serverApi::card_do_off_equip_auto, {{"hero_bid", bid}})["data"]["hero_data"]["t_atk"].num() ==
        hero["t_atk"].num());
    Value(lord["gear"][sword.text()]).set("level", 20);  // far better now than one of a finer make
    visitor.server.happen(lord, [](Call& call) {
        addGear(call, 125);
        return Value();
    });
    const Value best = ask(serverApi::card_do_active_equip_auto, {{"hero_bid", bid}})["data"]["hero_data"];
    CHECK(best["equip"]["1"]["bid"].same(sword));
}

TEST_CASE_FIXTURE(Fixture, "a line-up holds only what the lord has") {
    const auto save = [&](const std::string& cells) {
        return ask(serverApi::game_do_team_swap, {{"team_type", 1}, {"team_index", cells}})["ok"].is(1);
    };
    const std::string archer = hero["bid"].text();
    REQUIRE(hero["role_type"].is(2));
    CHECK(save("1_0_0_0|4_" + archer + "_201_14|"));
    CHECK(!save("4_" + archer + "_201_15|"));                        // beyond his command
    CHECK(!save("4_" + archer + "_101_5|"));                         // not his kind of soldiers
    CHECK(!save("9_" + archer + "_201_5|"));                         // a locked cell
    CHECK(!save("4_" + archer + "_201_5|5_" + archer + "_201_5|"));  // in two places
    CHECK(!save("1_0_0_0|"));

    lord["troops"].set("201", Value());
    lord.set("wounded", Value{{"201", 14}});
    CHECK(save("4_" + archer + "_0_0|"));
    addTroops(lord, 201, 14);
    visitor.ask(serverApi::randname);
    CHECK(cellOf(lord, "1", 4).number == 14);  // they are back in their places
}

TEST_CASE_FIXTURE(Fixture, "souls wake a hero, and who is kept stays through a refresh") {
    const Value offers = visitor.ask(serverApi::recruit_hero_panel)["data"]["recruit_data"];
    ask(serverApi::recruit_recruit_hero_lock, {{"pos", posAt(2)}, {"status", 1}});
    const Value leaving = posAt(1), fresh = visitor.ask(serverApi::do_refresh_hero)["data"];
    CHECK(fresh["recruit_data"].at(1)["cid"].sameText(offers.at(1)["cid"]));
    CHECK(fresh["refresh"]["need"]["button_type"].is(2));

    for (const char* soul : {"9601", "9602", "9603", "9604"}) lord["bag"].set(soul, 100);
    const std::size_t heroes = lord["heroes"].size();
    CHECK(!ask(serverApi::do_recruit_hero, {{"pos", leaving}})["ok"].is(1));  // nor does another one come for him
    const Value woken = ask(serverApi::do_recruit_hero, {{"pos", posAt(2)}});
    CHECK(woken["award"]["list"].at(0)["cid"].sameText(offers.at(1)["cid"]));
    CHECK(lord["heroes"].size() == heroes + 1);
    CHECK(!ask(serverApi::do_recruit_hero, {{"pos", posAt(2)}})["ok"].is(1));
    ask(serverApi::do_recruit_hero, {{"pos", posAt(1)}});

    lord["bag"].set("9610", 60);
    visitor.ask(serverApi::do_refresh_hero);
    ask(serverApi::recruit_recruit_hero_lock, {{"pos", posAt(2)}, {"status", 1}});
    for (int draw = 0; draw < 50; ++draw) {  // nobody comes who stands there already
        const Value called = visitor.ask(serverApi::do_refresh_hero)["data"]["recruit_data"];
        CHECK(!called.at(0)["cid"].sameText(called.at(1)["cid"]));
    }
}

TEST_CASE_FIXTURE(Fixture, "whoever is led to the altar can call and wake the hero he is told of, however poor he is") {
    visitor.ask(serverApi::do_refresh_hero);  // the free one; other heroes stand there now
    lord.erase("taught");
    lord.set("bag", Value::record());
    for (const std::string& bid : lord["heroes"].keys())
        if (heroKind(lord["heroes"][bid]["cid"].integer()).heroClass == 4) lord["heroes"].erase(bid);
    recordIn(lord, "deeds").merge({{"build", 1}, {"lost 105", 1}});
    visitor.ask(serverApi::randname);
    const Value wanted = lord["guide"]["recruit_hero"]["parm"]["card_id"];
    REQUIRE(wanted.present());
    for (const std::size_t pos : {1, 2})
        ask(serverApi::recruit_recruit_hero_lock, {{"pos", posAt(pos)}, {"status", 1}});
    CHECK(visitor.ask(serverApi::do_refresh_hero)["ok"].is(0));  // nobody could come
    ask(serverApi::recruit_recruit_hero_lock, {{"pos", posAt(2)}, {"status", 3}});
    CHECK(visitor.ask(serverApi::recruit_hero_panel)["data"]["refresh"]["need"]["button_type"].is(1));
    const Value called = visitor.ask(serverApi::do_refresh_hero)["data"];
    CHECK(called["recruit_data"].at(1)["cid"].same(wanted));
    CHECK(called["refresh"]["need"]["button_type"].is(2));  // from now on it costs as always

    const auto isPlainMage = [&](int cid) {
        return heroKind(cid).heroClass == 4 && heroKind(cid).quality <= 2 && !wanted.is(cid);
    };
    const std::vector<int> kinds = heroKinds(false);
    const auto mage = std::ranges::find_if(kinds, isPlainMage);
    REQUIRE(mage != kinds.end());
    Value(lord["altar"]["offers"].at(0)).merge({{"cid", *mage}, {"status", 1}});  // comes for nothing, after a while
    REQUIRE(ask(serverApi::recruit_do_recruit_free, {{"pos", posAt(1)}})["ok"].is(1));
    CHECK(lord["guide"]["recruit_hero"]["parm"]["card_id"].same(wanted));
    lord.set("taught", 1);  // the lesson ends, its gift stays
    visitor.ask(serverApi::randname);
    REQUIRE_FALSE(lord["guide"]["recruit_hero"].present());
    addItems(lord, 9604, 50);
    CHECK(ask(serverApi::do_recruit_hero, {{"pos", posAt(2)}})["ok"].is(1));
    CHECK(itemsOf(lord, 9604) == 50);
}

TEST_CASE_FIXTURE(Fixture, "who is on his way for nothing and is sent back stands at the altar after the next call") {
    constexpr int kPlain[] = {107, 103};
    Value altar = lord["altar"];
    for (const std::size_t pos : {1, 2}) {
        altar["offers"].at(pos - 1).set("cid", kPlain[pos - 1]);
        REQUIRE(ask(serverApi::recruit_do_recruit_free, {{"pos", posAt(pos)}})["ok"].is(1));
        ask(serverApi::recruit_do_recruit_free_cancel, {{"sure", 1}});
    }
    const Value offers = ask(serverApi::do_refresh_hero, {{"sure", 1}})["data"]["recruit_data"];
    for (const std::size_t place : {0, 1}) CHECK(offers.at(place)["cid"].is(kPlain[place]));

    REQUIRE(ask(serverApi::recruit_do_recruit_free, {{"pos", posAt(1)}})["ok"].is(1));
    altar["free"].set("ready", 0);
    ask(serverApi::recruit_do_recruit_free_cancel, {{"sure", 1}});
    CHECK(ask(serverApi::recruit_do_recruit_free_get, {})["ok"].is(1));  // he was there already
}

TEST_CASE_FIXTURE(Fixture, "red dots show what a lord has left undone, and go when it is done") {
    const Value dots = lord["userdata"]["remind"];
    const auto seen = [&](const char* key) {
        visitor.ask(serverApi::hero_list);
        return dots[key].integer();
    };
    CHECK(seen("wall_hero") == 0);  // a new lord has other things to do
    lord["homemap"]["2"].set("level", 5);
    CHECK(seen("wall_hero") == 1);
    CHECK(seen("exam") == 0);
    visitor.ask(serverApi::act_exam);
    CHECK(seen("exam") > 0);
    for (int post = 1; post <= 4; ++post) {
        const Value free = ask(serverApi::master_wall_choose_hero_panel, {{"pid", post}})["data"]["hero_list"];
        if (free.size() > 0) ask("/master/do_appoint", {{"hall", "wall"}, {"pid", post}, {"bid", free.at(0)["bid"]}});
    }
    CHECK(seen("wall_hero") == 0);

    const std::string first = hero["bid"].text();
    ask(serverApi::game_do_team_swap, {{"team_index", "1_" + first + "_0_0|"}});
    CHECK(seen("game_team") == 1);  // three stay at home

    CHECK(seen("use_plus") == 1);
    ask("/master/cast", {{"id", 1}});
    CHECK(seen("use_plus") == 0);
    visitor.clock.advance(10 * 3600);
    CHECK(seen("use_plus") == 1);
}

TEST_CASE("every great attack belongs to a hero, and healers heal their own") {
    const Value attacks = practiceData("heroes")["attacks"], heroes = practiceData("../art/data/tables")["heroes"];
    std::set<std::string> known;
    int healers = 0;
    for (const std::string& cid : heroes.keys()) {
        const Value skill = heroSkill(Value{{"cid", cid}, {"star", 1}});
        CAPTURE(cid);
        CHECK(attacks[skill["attack"].text()].present());
        CHECK(skill["power"].num() > 0);
        known.insert(skill["attack"].text());
        if (!skill["heals"].is(1)) continue;
        ++healers;
        CHECK(skill["info"].text().find("友军恢复") != std::string::npos);
    }
    CHECK(known.size() == attacks.size());
    CHECK(healers > 0);
}
