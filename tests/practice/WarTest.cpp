// Lords of one world against each other, and side by side.
#include <doctest/doctest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <random>

#include "base/Entries.h"
#include "battle/BattleSim.h"
#include "constant/serverApi/guild.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/world.h"
#include "practice/Visitor.h"
#include "practice/server/Line.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Troops.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/worldmap/Clashes.h"
#include "practice/server/worldmap/Helpers.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Raids.h"
#include "practice/server/worldmap/Rallies.h"

using namespace qv;

namespace {

constexpr int kFoot = 101;

int menOf(const Value& lord) { return soldiersOf(lord) + woundedOf(lord); }  // wherever they are

// Three lords with soldiers and open gates; the first two are in the same guild.
struct Lords : Visitor {
    static constexpr int kPoints = 500;

    explicit Lords(const std::string& saveFile = {}) : Visitor(saveFile) {
        for (const char* name : {"北地狼", "云中客", "晚风"}) {
            begin("account" + std::to_string(tokens.size()), name);
            tokens.push_back(token);
            names.emplace_back(name);
            if (tokens.size() < 3) ask(serverApi::guild_join_guild, {{"gid", 1}});
            Value lord = at(tokens.size() - 1);
            addTroops(lord, kFoot, 400);
            lord["homemap"]["21"].set("is_open", 1);
        }
    }

    Value at(std::size_t lord) { return server.world().lordNamed(names[lord]); }
    Value cityOf(std::size_t lord) { return at(lord)["userdata"]["world_loc"]; }

    Value askAs(std::size_t lord, std::string_view path, const Value& parm = Value::record()) {
        token = tokens[lord];
        return ask(path, parm);
    }

    // Absent: he was refused.
    Value send(std::size_t lord, int type, const Value& place, int soldiers, const Value& more = Value::record()) {
        at(lord)["userdata"]["ap2"].set("value", kPoints);
        token = tokens[lord];
        if (!Visitor::send(type, place, soldiers, more)["ok"].is(1)) return {};
        const Value marches = at(lord)["marches"];
        return marches[marches.keys().back()];
    }

    // These very men, whatever their lord may send.
    Value sendBands(std::size_t lord, int type, const Value& place, const std::vector<Band>& bands, double waits = 0) {
        Value march;
        server.happen(at(lord), [&](Call& call) {
            march = sendMarch(call, type, place.integer(), bands, waits);
            return Value();
        });
        return march;
    }
    Value hero(std::size_t lord, std::size_t number = 0) { return heroesOf(at(lord)).at(number); }

    void awaitReturn(const Value& march) {
        for (int i = 0; i < 900 && !march["is_back"].is(1); ++i) pass(1);
    }

    void pass(double seconds) {
        for (; seconds > 0; seconds -= 20) {
            clock.advance(std::min(seconds, 20.0));
            server.pass();
        }
    }

    // As after a start of the server: records that were one are so no longer.
    void readAnew() {
        Value all = server.world().lords();
        for (const std::string& key : all.keys()) all.set(key, all[key].copy());
    }

    std::vector<std::string> names, tokens;
};

}  // namespace

TEST_CASE("whatever armies do, every soldier is in one place") {
    Lords lords;
    std::mt19937 random(7);
    const auto below = [&random](std::size_t limit) { return static_cast<std::size_t>(random() % limit); };
    const auto line = lords.server.connect();  // who is in the game leads his armies himself
    line->setUid(lords.at(0)["userdata"]["uid"].integer());
    std::vector<int> before;
    for (std::size_t lord = 0; lord < 3; ++lord) before.push_back(menOf(lords.at(lord)));
    int sent = 0;
    for (int step = 0; step < 250; ++step) {
        const std::size_t lord = below(3), other = (lord + 1 + below(2)) % 3;
        const int soldiers = 5 + static_cast<int>(below(40));
        Call call = lords.server.callOf(lords.at(lord));
        Value march;
        switch (below(10)) {
            case 0:
                march = lords.send(lord, kHunting, nearest(call, LandKind::Monster), soldiers);
                break;
            case 1:
                march = lords.send(lord, kGathering, nearest(call, LandKind::Field), soldiers);
                break;
            case 2:
                lords.at(other).erase("peace");
                march = lords.send(lord, below(2) == 0 ? kRaiding : kRallying, lords.cityOf(other), soldiers);
                break;
            case 3:
                march = lords.send(lord, kHelping, lords.cityOf(other), soldiers);
                break;
            case 4:
                for (const Value& war : lords.askAs(lord, serverApi::world_war_list)["data"]["list"].rows()) {
                    const Value way = lords.askAs(lord, war["btn"]["url"].text(), war["btn"]["parm"].copy())["data"];
                    if (way.present()) march = lords.send(lord, kJoining, way["id"], soldiers, way);
                }
                break;
            case 5:
                if (const Value marches = lords.at(lord)["marches"]; marches.size() > 0)
                    lords.askAs(lord, kRecall, {{"queue_id", marches.keys()[below(marches.size())]}});
                break;
            case 6:
                lords.server.happen(lords.at(lord), [](Call& there) { return sendAllHome(there), Value(); });
                break;
            case 7:
                if (below(3) > 0)
                    lords.readAnew();
                else if (lords.at(lord)["userdata"]["gid"].num() > 0)
                    lords.askAs(lord, serverApi::guild_do_quit_guild, {{"sure", 1}});
                else
                    lords.askAs(lord, serverApi::guild_join_guild, {{"gid", 1}});
                break;
            case 8:  // nobody has looked for long
                lords.clock.advance(static_cast<double>(below(1200)));
                lords.server.pass();
                break;
            default:
                lords.pass(static_cast<double>(below(60)));
        }
        sent += march.present() ? 1 : 0;
        for (std::size_t each = 0; each < 3; ++each) {
            CAPTURE(step);
            CAPTURE(each);
            REQUIRE(menOf(lords.at(each)) == before[each]);
            Value healed = lords.at(each);  // the beds are few
            for (const std::string& kind : healed["wounded"].keys())
                addTroops(healed, std::stoi(kind), healed["wounded"][kind].integer());
            healed.erase("wounded");
        }
    }
    CHECK(sent > 40);
    line->close();
    for (std::size_t lord = 0; lord < 3; ++lord)
        for (const std::string& id : lords.at(lord)["marches"].keys()) lords.askAs(lord, kRecall, {{"queue_id", id}});
    lords.pass(3600);
    for (std::size_t lord = 0; lord < 3; ++lord) CHECK(lords.at(lord)["marches"].size() == 0);
}

TEST_CASE("lords of one rally fight side by side, though the server began anew while it gathered") {
    Lords lords;
    lords.askAs(2, serverApi::guild_join_guild, {{"gid", 1}});
    Call call = lords.server.callOf(lords.at(0));
    const int prey = nearest(call, LandKind::Monster);
    const Value rally = lords.sendBands(0, kRallying, prey, {Band{lords.hero(0), {{kFoot, 50}}}}, 300);
    const Value joins{{"mass_qid", rally["id"]}};
    REQUIRE(lords.send(1, kJoining, prey, 20, joins).present());
    lords.readAnew();
    REQUIRE(lords.send(2, kJoining, lords.cityOf(2), 20, joins).present());  // it goes where the others go
    const auto march = [&](std::size_t lord) {
        const Value marches = lords.at(lord)["marches"];
        return marches[marches.keys().at(0)];
    };
    const auto back = [&](std::size_t lord) { return march(lord)["is_back"].is(1); };
    lords.pass(rally["time"].num() - lords.server.now() + 1);
    for (std::size_t lord = 0; lord < 3; ++lord) {
        CHECK(march(lord)["status"].is(kRallyGoing));
        CHECK(march(lord)["time"].same(march(0)["time"]));  // from wherever he comes
    }
    for (int i = 0; i < 600 && !back(0) && !back(1) && !back(2); ++i) lords.pass(1);
    for (std::size_t lord = 0; lord < 3; ++lord) {
        CHECK(back(lord));
        CHECK(lords.at(lord)["mail"].at(0)["title"].text().starts_with("战胜"));
    }
}

TEST_CASE("who is put out of the guild calls it no more, and the armies that have joined him come home") {
    Lords lords;
    Call call = lords.server.callOf(lords.at(0));
    Value guild = ownGuild(call);
    guild["members"].set(lords.at(0)["userdata"]["uid"].text(), kLeader);
    const auto called = [&] {
        for (const Value& war : lords.askAs(0, serverApi::world_war_list)["data"]["list"].rows())
            if (war["record_type"].is(2)) return war;
        return Value();
    };
    for (int i = 0; i < 60 && !called()["btn"].present(); ++i) lords.pass(20);
    const Value rally = called();
    const Value march = lords.send(0, kJoining, lords.cityOf(2), 20, {{"mass_qid", rally["queue_id"]}});
    REQUIRE(march["status"].is(kWaiting));
    const Value caller = entriesOf(guild["rallies"]).front()["caller"];
    lords.askAs(0, "/guild/expel", {{"to_uid", rivalOf(caller.integer()).uid()}, {"sure", 1}});
    CHECK_FALSE(called().present());
    CHECK(march["is_back"].is(1));
    CHECK(lords.at(0)["userdata"]["ap2"]["value"].num() == Lords::kPoints);
}

TEST_CASE("a rally takes six lords, and two thousand soldiers of each") {
    Lords lords;
    lords.askAs(2, serverApi::guild_join_guild, {{"gid", 1}});
    Call caller = lords.server.callOf(lords.at(0));
    const int place = nearest(caller, LandKind::Monster);
    Value rally;
    lords.server.happen(lords.at(0), [&](Call& call) {
        rally = sendMarch(call, kRallying, place, {Band{heroesOf(call.lord).front(), {{kFoot, 50}}}}, 900);
        return Value();
    });
    const auto shown = [&](std::size_t lord) {
        for (const Value& war : lords.askAs(lord, serverApi::world_war_list)["data"]["list"].rows())
            if (war["queue_id"].same(rally["id"])) return war;
        return Value();
    };
    const Value joins{{"mass_qid", rally["id"]}};
    lords.pass(800);  // meanwhile three more have come
    CHECK(shown(1)["user_1"]["member_num"].text() == "4/6");

    addTroops(lords.at(1), kFoot, 9000);
    Value hero;
    for (const Value& one : heroesOf(lords.at(1)))
        if (heroKind(one["cid"].integer()).heroClass == kFoot / 100) hero = one;
    hero.set("level", 2000);  // leads more than any can
    const auto ask = [&](int soldiers) {
        Value army{{"type", kJoining}, {"id", place}};
        army.merge(joins);
        army.set("team1", hero["bid"].text() + "|" + std::to_string(kFoot) + "_" + std::to_string(soldiers));
        return lords.askAs(1, serverApi::world_build_team, army);
    };
    const double points = lords.at(1)["userdata"]["ap2"]["value"].num();
    CHECK_FALSE(ask(kMostInRally + 1)["ok"].is(1));
    CHECK(lords.at(1)["userdata"]["ap2"]["value"].num() == points);
    CHECK(ask(kMostInRally)["ok"].is(1));

    REQUIRE(shown(2)["btn"].present());
    rally.set("time", rally["time"].num() + 600);
    for (int i = 0; i < 3; ++i) CHECK(lords.send(2, kJoining, place, 20, joins).present() == (i == 0));
}

TEST_CASE("a rally's battle is its caller's, and those lie in the infirmary who fell in it") {
    constexpr int kArchers = 201;
    Lords lords;
    const auto send = [&](std::size_t lord, int type, double waits) {
        addTroops(lords.at(lord), kArchers, 100);
        const std::vector<Band> bands{
            Band{lords.hero(lord, 0), {{kFoot, 80}}}, Band{lords.hero(lord, 1), {{kArchers, 80}}}};
        return lords.sendBands(lord, type, lords.cityOf(2), bands, waits);
    };
    const Value rally = send(1, kRallying, 60);
    send(0, kRaiding, 0);
    lords.server.happen(lords.at(0), [&](Call& call) { return joinRally(call, rally["id"]), Value(); });
    lords.awaitReturn(rally);
    CHECK(lords.at(2)["mail"].at(0)["title"].text() == "云中客来袭");
    const Value letter = lords.at(0)["mail"].at(0), fought = letter["fought"];
    CHECK(letter["content"].json().find(R"("nickname":"云中客")") != std::string::npos);
    CHECK(fought["info"]["name_l"].text() == "云中客");

    const auto seed = static_cast<std::uint32_t>(fought["info"]["seed"].num());
    fight::BattleSim battle({.record = fight::readFightRecord(fought).record, .seed = seed, .events = false});
    battle.start();
    while (!battle.outcome()) battle.advance(60);
    std::map<std::string, int> fallen;  // of both
    for (const fight::UnitState& unit : battle.units())
        if (battle.armies()[static_cast<std::size_t>(unit.army)].side == fight::Side::Left && !unit.hero)
            fallen[unit.record->bid] += unit.alive ? 0 : 1;
    for (const std::string& kind :
         {std::to_string(kFoot), std::to_string(kArchers)}) {  // others of the guild may have come along
        CAPTURE(kind);
        const double wounded = lords.at(0)["wounded"][kind].num() + lords.at(1)["wounded"][kind].num();
        CHECK((wounded > 0) == (fallen[kind] > 0));
    }
}

TEST_CASE("who waits at home for a rally defends his city") {
    Lords lords;
    Value host = lords.at(0);
    host["teams"].erase("1");  // nobody else does
    constexpr int kBetterFoot = 102;
    addTroops(host, kBetterFoot, 20);
    const Value rally =
        lords.sendBands(0, kRallying, lords.cityOf(1), {Band{lords.hero(0), {{kFoot, 30}, {kBetterFoot, 20}}}}, 3600);
    std::vector<Fighter> fighters;
    lineUp(fighters, host, rally);
    CHECK(fighters.at(0).number == 50);
    CHECK(fighters.at(0).backing > 1);
    lords.awaitReturn(lords.sendBands(2, kRaiding, lords.cityOf(0), {Band{lords.hero(2), {{kFoot, 400}}}}));
    CHECK(lords.at(2)["mail"].at(0)["fought"].present());
    const int left = soldiersIn(bandsOf(host, rally));
    CHECK(left < 50);
    CHECK(left + woundedOf(host) == 50);
}

TEST_CASE("whoever leaves his guild takes his soldiers along, and sends the others home") {
    Lords lords;
    const Value helping = lords.send(1, kHelping, lords.cityOf(0), 20);
    const Value rally = lords.send(0, kRallying, lords.cityOf(2), 20, {{"mass_time", 5}});
    const Value joining = lords.send(1, kJoining, lords.cityOf(2), 20, {{"mass_qid", rally["id"]}});
    REQUIRE(joining.present());
    lords.pass(60);
    std::size_t leaves = 0;
    SUBCASE("the host, who has called the rally") {}
    SUBCASE("the guest, who has joined it") { leaves = 1; }
    lords.askAs(leaves, serverApi::guild_do_quit_guild, {{"sure", 1}});
    for (const Value& march : {helping, joining}) CHECK(march["is_back"].is(1));
    CHECK(lords.at(1)["userdata"]["ap2"]["value"].num() == Lords::kPoints);  // all given back
}

TEST_CASE("peace is kept, and nobody loses his own unasked") {
    Lords lords;
    Value lord = lords.at(0);
    const auto peace = [&] { return lord["peace"].num() > lords.server.now(); };
    lord.set("raid", Value{{"rival", 1}, {"lasts", 60}, {"until", lords.server.now() + 60}});
    lord.set("peace", lords.server.now() + 3600);  // somebody else was faster
    const double food = moneyOf(lord, "9");
    lords.pass(60);
    lords.askAs(0, serverApi::main_index);
    CHECK_FALSE(lord["raid"].present());
    CHECK(moneyOf(lord, "9") >= food);

    const Value rally = lords.send(1, kRallying, lords.cityOf(2), 20, {{"mass_time", 5}});
    const Value war = lords.askAs(0, serverApi::world_war_list)["data"]["list"].at(0)["btn"];
    CHECK(lords.askAs(0, war["url"].text(), war["parm"].copy())["msg"]["button"].size() == 2);
    Value sure = war["parm"].copy();
    sure.set("sure", 1);
    CHECK(lords.askAs(0, war["url"].text(), sure)["c_action"].present());
    CHECK(peace());
    REQUIRE(lords.send(0, kJoining, lords.cityOf(2), 20, {{"mass_qid", rally["id"]}}).present());
    CHECK_FALSE(peace());
    lord.set("peace", lords.server.now() + 3600);  // his city falls while he waits
    lords.pass(300);
    CHECK_FALSE(peace());

    lord.set("peace", lords.server.now() + 3600);
    Call call = lords.server.callOf(lord);
    int rival = 1;
    while (landAt(call, homeOf(call, {{}, rival})).kind != LandKind::City || isMate(call, {{}, rival})) ++rival;
    const Value open{{"type", kRaiding}, {"id", homeOf(call, {{}, rival})}};
    CHECK(lords.askAs(0, kSetOut, open.copy())["msg"]["button"].size() == 2);  // nor by the computer's lords
    REQUIRE(lords.send(0, kRaiding, open["id"], 20).present());
    CHECK_FALSE(peace());
}

TEST_CASE("a city without soldiers is as strong as its reports tell, and whoever fell there is accounted for") {
    Lords lords;
    Value host = lords.at(2);
    host["teams"].erase("1");
    bool strong = false;
    SUBCASE("behind a weak wall") {}
    SUBCASE("behind a strong one") { strong = true; }
    host["userdata"]["wall_defence"].merge({{"value", strong ? 90000 : 1}, {"max", 90000}});
    const Value march = lords.send(0, kRaiding, lords.cityOf(2), 30);
    const int men = soldiersIn(bandsOf(lords.at(0), march));
    lords.pass(march["time"].num() - lords.server.now() + 1);
    const std::string attacker = lords.at(0)["mail"].at(0).json(), defender = host["mail"].at(0).json();
    CHECK(attacker.find(strong ? "铩羽而归" : "大获全胜") != std::string::npos);
    CHECK(defender.find(strong ? "城墙守住了" : "城门被撞开了") != std::string::npos);
    if (!strong) return;
    const std::string all = std::to_string(men / 5) + "，另有" + std::to_string(men - men / 5) + "人倒下后归队";
    CHECK(attacker.find(all) != std::string::npos);
}

TEST_CASE("what happens to several lords at once is saved as a whole") {
    const std::string file = (std::filesystem::temp_directory_path() / "qv-several.json").string();
    std::filesystem::remove(file);
    Lords lords(file);
    const auto saved = [&] {
        std::ifstream stream(file);
        return std::string(std::istreambuf_iterator(stream), {}).find("half done") != std::string::npos;
    };
    lords.server.happen(lords.at(0), [&](Call& call) {
        call.lord.set("note", "half done");
        call.server.happen(lords.at(1), [](Call&) { return Value(); });
        CHECK_FALSE(saved());
        return Value();
    });
    CHECK(saved());
    std::filesystem::remove(file);
}

TEST_CASE("nobody marches on the city of his own guild") {
    Lords lords;
    Value lord = lords.at(0);
    lord["userdata"].set("v_level", 20);  // else only the weakest come
    lords.server.happen(lord, [&](Call& call) {
        for (int rival = 1; rival < kRivals; ++rival) moveRival(call, ownGuild(call), rival);
        beginRaid(call, 60);
        return Value();
    });
    CHECK(lord["raid"]["rival"].is(kRivals));
}

TEST_CASE("what an army has found comes home") {
    constexpr int kSack = 9001;
    Lords lords;
    Call call = lords.server.callOf(lords.at(0));
    Value march = lords.send(0, kHunting, nearest(call, LandKind::Monster), 20);
    REQUIRE(march.present());
    const int had = itemsOf(lords.at(0), kSack);
    lords.awaitReturn(march);
    march.set("finds", Value::list({Value::list({kSack, 1})}));
    lords.pass(march["time"].num() - lords.server.now() + 5);
    REQUIRE(lords.at(0)["marches"].size() == 0);
    CHECK(itemsOf(lords.at(0), kSack) == had + 1);
}
