// Goes through all that promises a lord something, and sees whether it comes true.
#include <map>

#include "constant/gameSys.h"
#include "constant/serverApi/army.h"
#include "constant/serverApi/build.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/others.h"
#include "practice/Campaigner.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/army/Battles.h"
#include "practice/server/army/Troops.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/city/Queues.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/lord/Relics.h"
#include "practice/server/worldmap/Raids.h"

using namespace qv;

namespace {

constexpr const char* kBuildings[] = {"2", "1", "3", "8", "10", "11", "12"};
constexpr std::pair<const char*, int> kFields[] = {{"9", 13}, {"5", 14}, {"6", 15}, {"7", 16}, {"8", 17}};

class Fixture : public Campaigner {
protected:
    Fixture() {
        begin();
        lord = server.world().lordNamed("云中客");
        raise(5);
        for (const auto& [money, building] : kFields) {
            lord["userdata"]["r_money" + std::string(money)].set("value", 50000);
            lord["field"].set(std::to_string(building - 12), Value{{"build_id", building}, {"level", 9}});
        }
    }

    void happen(const std::function<void(Call&)>& what) {
        server.happen(lord, [&](Call& call) { return what(call), Value(); });
    }
    void raise(int level) {
        happen([&](Call& call) {
            for (const char* building : kBuildings) lord["homemap"][building].set("level", level);
            applyLevels(call);
        });
    }
    Value data(std::string_view path, std::initializer_list<std::pair<const char*, Value>> parm = {}) {
        return ask(path, Value::record(parm))["data"];
    }

    Value lord;
};

// Shares by their name in data/gains.json.
struct Told : std::map<std::string, double> {
    void add(const Value& gains) {
        for (const std::string& what : gains.keys()) (*this)[what] += gains[what].num();
    }
};

void reach(Call& call, const Value& goal) {
    const std::string kind = goal.at(0).text();
    if (kind == "did") did(call, goal.at(1).text(), goal.at(2).integer());
    if (kind == "lord") call.lord["userdata"].set("v_level", goal.at(1));
    if (kind == "stage") call.lord["campaign"].set(goal.at(1).text(), 3);
}

}  // namespace

TEST_CASE_FIXTURE(Fixture, "all that is promised to a lord adds up under its name") {
    Told told;
    std::function<void(Call&)> change;
    SUBCASE("by buildings") {
        for (const Value& kind : practiceData("buildings")["city"].rows())
            for (const Value& gift : kind["gives"].rows())
                if (gift.at(3).text() == "%") told[gift.at(0).text()] += (givenAt(gift, 9) - givenAt(gift, 5)) / 100;
        change = [this](Call&) { raise(9); };
    }
    SUBCASE("by research") {
        Value known = Value::record();
        for (const Value& map : practiceData("sciences")["maps"].rows())
            for (const Value& column : map["columns"].rows())
                for (const Value& kind : column.rows()) {
                    told[kind["gives"].at(0).text()] += kind["gives"].at(1).num() / 100;
                    known.set(kind["id"].text(), 1);
                }
        change = [known](Call& call) { call.lord.set("sciences", known); };
    }
    SUBCASE("by treasures") {
        const Value lines = practiceData("artifacts")["lines"];
        for (const Value& kind : practiceData("artifacts")["kinds"].rows()) told[kind.at(1).text()] += kind.at(2).num();
        for (const Value& line : lines.rows()) told[line.at(0).text()] += line.at(1).num();
        change = [lines](Call& call) {
            for (int kind = 1; kind <= kRelicKinds; ++kind)
                addRelic(call, kind, 0).merge({{"worn", 1}, {"lines", kind == 1 ? lines : Value::list()}});
        };
    }
    SUBCASE("by offices") {
        const Value hero = heroesOf(lord).front();
        Value posts = Value::record();
        for (const char* hall : {"council", "wall"}) {
            posts.set(hall, Value::record());
            for (const Value& post : practiceData("posts")[hall]["posts"].rows()) {
                told[post["gain"].text()] +=
                    post["percent"].num() * (heroKind(hero["cid"].integer()).quality + 1) / 100;
                posts[hall].set(std::to_string(posts[hall].size() + 1), hero["bid"]);
            }
        }
        change = [posts](Call& call) { call.lord.set("posts", posts); };
    }
    SUBCASE("by the guild") {
        const Value rules = practiceData("guilds");
        for (const Value& kind : rules["sciences"].rows())
            if (!kind["race"].is(2)) told[kind["gain"].text()] += kind["share"].num();  // he is no undead
        for (const Value& kind : rules["guardians"].rows()) told[kind.at(1).text()] += kind.at(2).num();
        change = [rules](Call& call) {
            Value guild = foundGuild(call, "晨钟", "CZ", 1, 1);
            guild.set("guardians", Value::record());
            for (const Value& kind : rules["sciences"].rows()) guild["sciences"].set(kind["sid"].text(), rules["step"]);
            for (int position = 1; position <= 5; ++position) guild["guardians"].set(std::to_string(position), 1);
            enterGuild(call, guild, 5);
        };
    }
    SUBCASE("by books") {
        for (const Value& book : practiceData("books")["books"].rows()) told.add(book["gains"]);
        change = [](Call& call) {
            call.lord.merge({{"spells", Value::record()}, {"campaign", Value::record()}});
            for (const Value& book : practiceData("books")["books"].rows()) {
                reach(call, book["goal"]);
                if (book["lasts"].present()) call.lord["spells"].set(book["id"].text(), call.now);
            }
        };
    }
    SUBCASE("by charms") {
        Value charms = Value::record();
        for (const Value& thing : practiceData("items")["items"].rows())
            if (thing["use"]["gains"].present()) {
                told.add(thing["use"]["gains"]);
                charms.set(thing["cid"].text(), server.now() + 3600);
            }
        change = [charms](Call& call) { call.lord.set("charms", charms); };
    }
    SUBCASE("by the VIP level") {
        const Value levels = practiceData("activities")["vip"], best = levels.at(levels.size() - 1);
        told.add(best["gains"]);
        change = [best](Call& call) { call.lord.set("spent", best["needs"]); };
    }
    SUBCASE("by the altar") {
        told["natk"] = 0.09;
        change = [](Call& call) { did(call, "wake", 45); };
    }
    const Value before = lord["gains"].copy();
    happen(change);
    REQUIRE(!told.empty());
    for (const auto& [what, share] : told) {
        INFO(what, " ", gainName(what).text());
        CHECK(gainName(what).present());
        CHECK(gain(lord, what) - before[what].num() == doctest::Approx(share));
    }
}

TEST_CASE_FIXTURE(Fixture, "whatever a lord gets more of is felt in his land") {
    const auto yields = [this](const char* money) {
        return [this, money] {
            Value store = lord["userdata"]["r_money" + std::string(money)];
            store.set("value", 0);  // a full one stands still
            happen([](Call&) {});
            return store["spd"].num();
        };
    };
    const auto speed = [this](std::string_view path, const Value& wanted) {
        return [this, path, wanted] { return 1 / ask(path, wanted.copy())["data"]["build_time"].num(); };
    };
    const auto soldier = [this](int troopClass, const char* value) {
        return [this, troopClass, value] {
            for (const Value& row : battleOf(ask(serverApi::fight_stage_normal, Value{{"id", 101}}))["team_l"].rows())
                if (row["army"]["army_type"].is(troopClass)) return row["army"]["base"][value].num();
            return 0.0;
        };
    };
    const auto army = [this](const char* value) {
        return [this, value] {
            return data(serverApi::worldteam_choose_auto)["team1"]["army_list"].at(0)["base"][value].num();
        };
    };
    const auto mayRecruit = [this](int held, int number) {
        return [this, held, number] {
            lord.set("troops", Value{{"101", held}});
            lord["queue"].erase("2");
            return ask(serverApi::do_army_recruit, Value{{"cid", 101}, {"num", number}})["ok"].num();
        };
    };
    const std::map<std::string, std::function<double()>> felt = {
        {"natk", soldier(1, "natk")},
        {"natk1", soldier(1, "natk")},
        {"natk2", soldier(2, "natk")},
        {"natk3", soldier(3, "natk")},
        {"natk4", soldier(4, "natk")},
        {"pdef", soldier(1, "pdef")},
        {"pdef1", soldier(1, "pdef")},
        {"mdef", soldier(4, "mdef")},
        {"blood3", soldier(3, "blood")},
        {"blood4", soldier(4, "blood")},
        {"5", yields("5")},
        {"6", yields("6")},
        {"7", yields("7")},
        {"8", yields("8")},
        {"9", yields("9")},
        {"build", speed(serverApi::building_levelup, Value{{"build_id", 2}, {"pos", 0}})},
        {"research", speed(serverApi::build_science_upgrade_panel, Value{{"tree_id", 113}})},
        {"train", speed(serverApi::army_recruit_info, Value{{"cid", 101}})},
        {"heal",
         [&] {
             lord.set("wounded", Value{{"101", 1}});
             return 1 / data(serverApi::army_cure_panel)["armys_data"].at(0)["price"]["wait_time"].num();
         }},
        {"march", army("marching_speed")},
        {"load", army("army_weight")},
        {"wall", [&] { return lord["userdata"]["wall_defence"]["max"].num(); }},
        {"tower", [&] { return defenceOf(lord); }},
        {"garrison", [&] { return defenceOf(lord); }},
        {"room", [&] { return lord["userdata"]["r_money9"]["max"].num(); }},
        {"kept",  // from enemies who are in the city and find other things
         [&] {
             const double kept = data(serverApi::store_list_panel)["protects"]["9"].num();
             const Value food = lord["userdata"]["r_money9"], wood = lord["userdata"]["r_money5"];
             Value(food).set("value", kept);
             Value(wood).set("value", 50000);
             lord["userdata"]["wall_defence"].set("value", 0);
             lord.erase("peace");
             lord.set("raid", Value{{"rival", 1}, {"lasts", 1}, {"until", server.now()}});
             ask(serverApi::randname);
             REQUIRE(wood["value"].num() < 50000);
             return food["value"].num() < kept ? 0 : kept;
         }},
        {"troops", mayRecruit(1990, 20)},
        {"drill", mayRecruit(0, 45)},
        {"beds",
         [&] {
             lord.set("wounded", Value::record());
             happen([](Call& call) { layUp(call, "101", 100000); });
             return lord["wounded"]["101"].num();
         }},
        {"levels", [&] { return needsOf(buildingOf(3, 0), 7).front().level <= castleLevel(lord) ? 1 : 0; }},
        {"studies", [&] {
             lord.set("sciences", Value{{"101", 7}});
             const Value next = data(serverApi::build_science_upgrade_panel, {{"tree_id", 101}})["next"];
             return next["condition"].at(0)["reach"].num();
         }}};
    for (const std::string& what : practiceData("gains").keys()) {
        if (what == "about") continue;
        SUBCASE(what.c_str()) {
            REQUIRE_MESSAGE(felt.contains(what), "nobody knows where it is felt");
            const double before = felt.at(what)();
            if (limitOf(lord, what) > 0)
                raise(9);
            else
                happen([&](Call& call) {
                    constexpr int kShell = 6;  // else it brings food alone
                    const Value line = Value::list({what, 0.5});
                    addRelic(call, kShell, 0).merge({{"worn", 1}, {"lines", Value::list({line})}});
                });
            CHECK(felt.at(what)() > before);
        }
    }
}

TEST_CASE_FIXTURE(Fixture, "special soldiers are stronger wherever they fight, and fight once") {
    constexpr int kSpearmen = 101;
    const Value hero = heroesOf(lord).front();
    happen([&](Call& call) {
        addTroops(lord, kSpearmen, -troopsHeld(lord, kSpearmen));  // all are on the march
        const auto blood = [&] {
            const Fought fought = fightAfar(
                call, {.foes = {{1, {}, hero, kSpearmen, 1}},
                       .own = {{1, lord, hero, kSpearmen, 10}, {2, lord, hero, kSpearmen, 10}}});
            const Value own = fought.record["team_l"];
            return std::pair{own.at(0)["army"]["base"]["blood"].num(), own.at(1)["army"]["base"]["blood"].num()};
        };
        const auto [plain, alike] = blood();
        CHECK(plain == alike);
        addSpecials(lord, kSpearmen, 10);
        const auto [special, others] = blood();
        CHECK(special > plain);
        CHECK(others == plain);
    });
}

TEST_CASE_FIXTURE(Fixture, "the army page counts hired soldiers who are all on the march") {
    const int hired = troopFor(gameSys::kRACE_NEUTRAL, 1, 0);
    const auto soldiers = [&] { return data(serverApi::army_my_army_data)["list_1"].at(0)["total_num"].num(); };
    const double before = soldiers();
    lord.set("marches", Value{{"7", {{"id", 7}, {"bands", Value::list({"99|" + std::to_string(hired) + "_30|"})}}}});
    CHECK(soldiers() == before + 30);
}

TEST_CASE("no hourglass costs more than the time in it costs without one") {
    for (const Value& thing : practiceData("items")["items"].rows())
        if (const Value seconds = thing["use"]["seconds"]; seconds.present()) {
            CAPTURE(thing["name"].text());
            CHECK(thing["price"].at(1).num() <= gemPrice(seconds.num()));
        }
}
