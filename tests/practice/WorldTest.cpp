#include <doctest/doctest.h>

#include <limits>

#include "constant/serverApi/bag.h"
#include "constant/serverApi/guild.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/world.h"
#include "practice/Visitor.h"
#include "practice/server/arena/Rivals.h"
#include "practice/server/army/Troops.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/worldmap/Helpers.h"
#include "practice/server/worldmap/Lands.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Raids.h"
#include "practice/server/worldmap/Rallies.h"

using namespace qv;

namespace {

constexpr int kAll = 9999;  // soldiers

Value at(const Value& place) { return Value::record({{"id", place}}); }

// The nearest of a kind on the map around the lord's city.
Value nearest(const Value& map, int kind, double level) {
    for (const std::string& id : map.keys())
        if (map[id]["type"].is(kind) && map[id]["lev"].num() <= level) return map[id];
    return {};
}

}  // namespace

TEST_CASE("an army leaves with its soldiers, fights, and brings home soldiers and spoils") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    const Value map = visitor.ask(serverApi::world_init_map)["data"]["map"];
    CHECK(map[lord["userdata"]["world_loc"].text()]["name"].text() == "云中客");
    const Value monster = nearest(map, 1, 2);
    REQUIRE(monster.present());
    const Value open = visitor.ask("/world/set_out", Value::record({{"type", 3}, {"id", monster["id"]}}))["data"];
    const Value team = visitor.ask(serverApi::worldteam_choose_auto, open.copy())["data"]["team1"];
    const Value troop = team["army_list"].at(0);
    REQUIRE(troop["num"].num() > 0);
    const std::string kind = troop["bid"].text();
    const double held = lord["troops"][kind].num();

    Value wanted = open.copy();
    wanted.set("team1", team["hero"]["bid"].text() + "|" + kind + "_" + troop["num"].text() + "|");
    const Value gone = visitor.ask(serverApi::world_build_team, wanted.copy())["world"]["queue_info"];
    REQUIRE(gone["status"].is(1));
    CHECK(lord["troops"][kind].num() == held - troop["num"].num());
    CHECK(!visitor.ask(serverApi::world_build_team, wanted.copy())["ok"].is(1));  // the hero is on his way

    const Value march = Value::record({{"queue_id", gone["id"]}, {"status", 1}});
    const auto warnsOfPoints = [&] {  // who calls it back
        const Value question =
            visitor.ask("/world/recall", Value{{"queue_id", gone["id"]}, {"asks", 1}})["data"]["msg"];
        return question["content"].text().find("2点行动力不会退回") != std::string::npos;
    };
    CHECK(warnsOfPoints());
    const double food = lord["userdata"]["r_money9"]["value"].num();
    visitor.clock.advance(gone["time"].num() - gone["begintime"].num() - 1);
    const double boots = lord["bag"]["9011"].num();  // would gain nothing any more
    const Value hurried = Value::record({{"bid", 9011}, {"num", 1}, {"queue_id", gone["id"]}});
    CHECK(!visitor.ask(serverApi::bag_opt_bag, hurried.copy())["ok"].is(1));
    CHECK(lord["bag"]["9011"].is(boots));
    visitor.clock.advance(1);
    const Value fight = visitor.ask(serverApi::world_arrived_team, march.copy())["world"]["fight"];
    CHECK(fight["win"].is(1));
    CHECK(fight["remove_id"].same(monster["id"]));
    CHECK_FALSE(warnsOfPoints());  // it has done its work
    CHECK(!visitor.ask(serverApi::world_refresh, at(monster["id"]))["data"]["info"].present());
    visitor.clock.advance(fight["queue_info"]["time"].num() - fight["queue_info"]["begintime"].num());
    CHECK(visitor.ask(serverApi::world_arrived_team, march.copy())["world"]["queue_info"]["status"].is(6));
    CHECK(lord["userdata"]["r_money9"]["value"].num() > food);
    CHECK(lord["troops"][kind].num() + lord["wounded"][kind].num() == held);
    CHECK(lord["mail"].at(0)["title"].text().starts_with("战胜"));
    visitor.ask(serverApi::world_init_map);
    CHECK(lord["deeds"]["hunt"].is(1));  // a battle counts once
}

TEST_CASE("a city moves to free ground for an order, and armies that nobody asks after come home by themselves") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    const Value map = visitor.ask(serverApi::world_init_map)["data"]["map"];
    CHECK(visitor.send(kGathering, nearest(map, 103, 30)["id"], 10)["ok"].is(1));
    const int home = static_cast<int>(lord["userdata"]["world_loc"].num());
    CHECK(!visitor.ask(serverApi::world_movehome, at(home + 24))["ok"].is(1));
    visitor.clock.advance(3600);
    visitor.ask(serverApi::randname);
    CHECK(lord["marches"].size() == 0);

    CHECK(!visitor.ask(serverApi::world_movehome, at(home))["ok"].is(1));
    int place = home + 1024 * 30;
    while (!visitor.ask(serverApi::world_movehome, at(place))["ok"].is(1) && place < home + 1024 * 60)
        place += 1024 + 2;
    CHECK(lord["userdata"]["world_loc"].is(place));
    CHECK(!visitor.ask(serverApi::world_movehome, at(home))["ok"].is(1));  // there was one order only
}

TEST_CASE("an army that is called home from a field brings what it has got, and the field keeps the rest") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    const Value field = nearest(visitor.ask(serverApi::world_init_map)["data"]["map"], 103, 30);
    const Value gone = visitor.send(kGathering, field["id"], 10)["world"]["queue_info"];
    visitor.clock.advance(gone["time"].num() - gone["begintime"].num());
    const Value there = visitor.arrive(gone)["world"]["new_build"];
    CHECK(there["status"].is(1));
    CHECK(there["uid"].same(lord["userdata"]["uid"]));
    visitor.clock.advance(5);
    const Value left = visitor.ask(kRecall, {{"queue_id", gone["id"]}})["world"]["new_build"];
    const double got = field["num"].num() - left["num"].num();
    CHECK(got >= 4 * there["collect"]["spd"].num());
    CHECK(got <= 6 * there["collect"]["spd"].num());
    CHECK(!left["status"].present());
    const Value loot = lord["marches"][gone["id"].text()]["loot"];
    CHECK(loot[loot.keys().at(0)].num() == got);
}

TEST_CASE("who comes too late has his points back and a letter that says why") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    const Value monster = nearest(visitor.ask(serverApi::world_init_map)["data"]["map"], 1, 2);
    const double points = lord["userdata"]["ap2"]["value"].num();
    const Value gone = visitor.send(kHunting, monster["id"], 1)["world"]["queue_info"];
    CHECK(lord["userdata"]["ap2"]["value"].num() < points);
    visitor.server.happen(lord, [&](Call& call) { return clearLand(call, monster["id"].integer(), 9999), Value(); });
    visitor.clock.advance(gone["time"].num() - gone["begintime"].num());
    visitor.arrive(gone);
    CHECK(lord["userdata"]["ap2"]["value"].num() == points);
    CHECK(lord["mail"].at(0)["title"].text().starts_with("错过"));
}

TEST_CASE("a field is for one lord at a time, who reads what he has brought home") {
    Visitor visitor;
    visitor.begin("first", "北地狼");
    const std::string first = visitor.token;
    const Value field = nearest(visitor.ask(serverApi::world_init_map)["data"]["map"], 103, 9);
    REQUIRE(field.present());
    const auto goes = [&] { return visitor.send(kGathering, field["id"], kAll)["world"]["queue_info"]; };
    const Value early = goes();
    visitor.begin("second", "云中客");
    const std::string second = std::exchange(visitor.token, first);
    const Value lord = visitor.server.world().lordNamed("北地狼"), other = visitor.server.world().lordNamed("云中客");
    visitor.token = second;
    const Value late = goes();
    REQUIRE(late.present());
    visitor.clock.advance(std::max(early["time"].num(), late["time"].num()) - early["begintime"].num());
    visitor.token = first;
    visitor.arrive(early);
    visitor.token = second;
    visitor.arrive(late);
    CHECK(other["mail"].at(0)["title"].text().starts_with("错过"));
    CHECK_FALSE(goes().present());  // while the first one is at work

    visitor.token = first;
    visitor.clock.advance(100000);
    visitor.arrive(early);
    CHECK(lord["mail"].at(0)["title"].text().starts_with("采集"));
}

TEST_CASE("who is raided sees it coming, and reads afterwards how it went") {
    Visitor visitor;
    visitor.begin();
    const Value lord = visitor.server.world().lordNamed("云中客");
    CHECK(visitor.ask(serverApi::roomworldchat, Value::record({{"msg", "/raid 60"}}))["userdata"]["war_warning"].is(2));
    const Value raid =
        visitor.ask(serverApi::world_world_act_about_local, Value::record({{"type", 1}}))["data"]["list"];
    REQUIRE(raid.size() == 1);
    CHECK(raid.at(0)["time"].is(60));
    visitor.clock.advance(60);
    CHECK(visitor.ask(serverApi::randname)["userdata"]["war_warning"].is(0));
    CHECK(lord["mail"].at(0)["title"].text().ends_with("来袭"));
}

TEST_CASE(
    "lords raid each other: who is attacked is warned, loses goods and then has peace, unless he attacks himself") {
    Visitor visitor;
    visitor.begin("first", "北地狼");
    visitor.begin("second", "云中客");
    Value lord = visitor.server.world().lordNamed("云中客"), host = visitor.server.world().lordNamed("北地狼");
    const int city = [&] {
        Call call = visitor.server.callOf(host);
        return homeOf(call, {host, 0});
    }();
    for (const char* field : {"r_money9", "r_money5", "r_money6"}) host["userdata"][field].set("value", 90000);
    for (Value hero : heroesOf(lord)) hero.set("level", 60);
    const auto attacks = [&] { return visitor.send(kRaiding, city, kAll); };
    host["homemap"]["21"].set("is_open", 0);
    CHECK(!attacks()["ok"].is(1));  // his gate is shut

    host["homemap"]["21"].set("is_open", 1);
    const double food = host["userdata"]["r_money9"]["value"].num();
    const Value gone = attacks()["world"]["queue_info"];
    REQUIRE(gone.present());
    CHECK(host["userdata"]["war_warning"].is(2));
    visitor.clock.advance(gone["time"].num() - gone["begintime"].num());
    REQUIRE(visitor.arrive(gone)["world"]["fight"]["win"].is(1));
    const double lost = food - host["userdata"]["r_money9"]["value"].num();
    CHECK(lost > 0);
    CHECK(lord["marches"][gone["id"].text()]["loot"]["9"].num() == lost);
    CHECK(host["userdata"]["war_warning"].is(0));
    CHECK(host["mail"].at(0)["title"].text() == "云中客来袭");
    CHECK(host["wounded"].size() > 0);
    CHECK(lord["deeds"][kKilled].num() == 0);  // the map still shows the battle
    visitor.clock.advance(10);
    visitor.ask(serverApi::main_index);
    CHECK(lord["deeds"][kKilled].num() > 0);

    const auto hasPeace = [&] { return peaceOf(host, visitor.server.now()) > 0; };
    CHECK(hasPeace());
    visitor.clock.advance(3600);
    CHECK(!attacks()["ok"].is(1));

    host.erase("peace");
    lord.set("peace", visitor.server.now() + 3600);  // which he would lose
    lord.set("wounded", Value{{"101", 195}});        // one yes is for both
    const std::string asked = visitor.ask(kSetOut, {{"type", kRaiding}, {"id", city}})["msg"]["content"].text();
    for (const char* warning : {"保护就结束了", "快住满了"}) CHECK(asked.find(warning) != std::string::npos);
    lord.erase("wounded");
    CHECK(visitor.ask(kSetOut, {{"type", kRaiding}, {"id", city}, {"sure", 1}})["c_action"].present());

    const Value late = attacks()["world"]["queue_info"];
    REQUIRE(late.present());
    for (Value one : {lord, host}) one["userdata"].set("gid", 1);  // friends before it comes
    visitor.clock.advance(late["time"].num() - late["begintime"].num());
    visitor.arrive(late);
    CHECK_FALSE(hasPeace());  // nobody has robbed him
    CHECK(lord["marches"][late["id"].text()]["is_back"].is(1));
}

TEST_CASE("a member's soldiers defend the city of another lord, and come home after a defeat") {
    Visitor visitor;
    visitor.begin("first", "北地狼");
    const std::string host = visitor.token;
    visitor.ask(serverApi::guild_join_guild, Value::record({{"gid", 1}}));
    visitor.begin("second", "云中客");
    const std::string guest = visitor.token;
    visitor.ask(serverApi::guild_join_guild, Value::record({{"gid", 1}}));
    Value defended = visitor.server.world().lordNamed("北地狼");
    const Value lord = visitor.server.world().lordNamed("云中客");
    Call there = visitor.server.callOf(defended);
    const double defence = defenceOf(lord);
    const Value march = visitor.send(kHelping, homeOf(there, {defended, 0}), 10)["world"]["queue_info"];
    REQUIRE(march.present());
    CHECK(defenceOf(lord) < defence);  // nobody stands in two places
    CHECK(helpPower(there, visitor.server.now()) == 0);
    visitor.clock.advance(march["time"].num() - march["begintime"].num());
    visitor.arrive(march);
    CHECK(helpPower(there, visitor.server.now()) > 0);
    visitor.token = host;
    CHECK(visitor.ask(serverApi::world_help_list)["data"]["list"].at(0)["army_num"].is(10));

    visitor.server.happen(defended, [](Call& call) { return beginRaid(call, 5), Value(); });
    visitor.token = guest;
    const Value wars = visitor.ask(serverApi::world_war_list)["data"]["list"];  // he sees whom his mate has to fear
    CHECK(wars.json().find("北地狼") != std::string::npos);
    visitor.token = host;
    visitor.clock.advance(6);
    visitor.ask(serverApi::main_index);
    CHECK(defended["mail"].at(0)["content"].at(0)["title"].text() == "城墙守住了");
    CHECK(helpPower(there, visitor.server.now()) > 0);  // who has held it stays
    defended.erase("teams");
    defended["userdata"]["wall_defence"].set("value", 0);
    visitor.server.happen(defended, [](Call& call) { return beginRaid(call, 5), Value(); });
    visitor.clock.advance(6);
    visitor.ask(serverApi::main_index);
    CHECK(lord["marches"][march["id"].text()]["is_back"].is(1));
    CHECK(lord["mail"].at(0)["title"].text() == "没能守住北地狼的城");
    visitor.token = guest;
    visitor.clock.advance(9999);
    visitor.arrive(march);
    CHECK(lord["marches"].size() == 0);
}

TEST_CASE("whoever comes late to hear of a rally finds neither more nor fewer soldiers than he had") {
    Visitor visitor;
    std::vector<Value> lords;
    for (const auto& [account, name] : {std::pair{"first", "北地狼"}, std::pair{"second", "云中客"}}) {
        visitor.begin(account, name);
        visitor.ask(serverApi::guild_join_guild, Value::record({{"gid", 1}}));
        lords.push_back(visitor.server.world().lordNamed(name));
        addTroops(lords.back(), 101, 200);
    }
    const auto soldiers = [](const Value& lord) {
        double all = 0;
        for (const char* where : {"troops", "wounded"})
            for (const std::string& kind : lord[where].keys()) all += lord[where][kind].num();
        for (const std::string& id : lord["marches"].keys()) all += soldiersIn(bandsOf(lord, lord["marches"][id]));
        return all;
    };
    const double before = soldiers(lords[0]);
    const Value map = visitor.ask(serverApi::world_init_map)["data"]["map"];
    const int prey = nearest(map, 1, 99)["id"].integer();
    const auto send = [&](const Value& lord, int type, double waits) {
        Value march;
        visitor.server.happen(lord, [&](Call& call) {
            return march = sendMarch(call, type, prey, {Band{heroesOf(lord).front(), {{101, 100}}}}, waits), Value();
        });
        return march;
    };
    const Value rally = send(lords[0], kRallying, 60);
    send(lords[1], kHunting, 0);
    visitor.server.happen(lords[1], [&](Call& call) { return joinRally(call, rally["id"]), Value(); });
    visitor.clock.advance(9000);
    for (int i = 0; i < 4; ++i)
        for (const Value& lord : lords) visitor.server.happen(lord, [](Call&) { return Value(); });
    for (const Value& lord : lords) {
        CHECK(lord["marches"].size() == 0);
        CHECK(lord["wounded"].size() > 0);
        CHECK(soldiers(lord) == before);
    }
}

TEST_CASE("a city with strong arrow towers holds against a raid that would else break its gate") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    visitor.ask(serverApi::roomworldchat, Value::record({{"msg", "/raid 60"}}));
    lord["userdata"]["wall_defence"].set("value", 0);
    lord["teams"]["1"].erase("1");  // with all his men he would need no wall
    const double lacking = powerOf(rivalOf(lord["raid"]["rival"].integer())) - defenceOf(lord);
    REQUIRE(lacking > 0);
    lord["userdata"]["wall_defence"].merge({{"value", lacking * 0.8}, {"max", lacking * 0.8}});
    const char* outcome = "城门被撞开了";
    SUBCASE("without them") {}
    SUBCASE("with them") {
        constexpr const char* kArrowTower = "304";
        Value(lord).set("sciences", Value::record({{kArrowTower, 10}}));
        outcome = "城墙守住了";
    }
    visitor.clock.advance(60);
    visitor.ask(serverApi::randname);
    CHECK(lord["mail"].at(0)["content"].at(0)["title"].text() == outcome);
}

TEST_CASE("wherever a lord settles, errands can lead him to a monster, a field and a camp") {
    Visitor visitor;
    for (int number = 0; number < 40; ++number) {
        CAPTURE(number);
        const std::string name = "云中客" + std::to_string(number);
        visitor.begin("tester" + std::to_string(number), name);
        visitor.server.happen(visitor.server.world().lordNamed(name), [](Call& call) {
            for (const LandKind kind : {LandKind::Monster, LandKind::Field, LandKind::Camp})
                CHECK(nearest(call, kind) > 0);
            const int prey = nearest(call, LandKind::Monster);
            sendMarch(call, kHunting, prey, {Band{heroesOf(call.lord).front(), {{101, 5}}}});
            CHECK(nearest(call, LandKind::Monster) != prey);  // his men are on their way to that one
            return Value();
        });
    }
}

TEST_CASE("requests that no button sends change nothing on the map") {
    Visitor visitor;
    visitor.begin("neighbour", "晚风");
    Value neighbour = visitor.server.world().lordNamed("晚风");
    neighbour["homemap"]["21"].set("is_open", 0);
    const Value city = neighbour["userdata"]["world_loc"];
    visitor.begin();
    const Value monster = nearest(visitor.ask(serverApi::world_init_map)["data"]["map"], 1, 30);
    const auto stands = [&] {
        return visitor.ask(serverApi::world_refresh, at(monster["id"]))["data"]["info"].present();
    };
    CHECK(stands());
    visitor.server.happen(visitor.server.world().lordNamed("云中客"), [&](Call& call) {
        return clearLand(call, monster["id"].integer(), 600), Value();
    });
    visitor.ask(serverApi::World_delete_gboss, at(monster["id"]));
    CHECK_FALSE(stands());
    const Value late = visitor.ask(kSetOut, Value{{"type", kHunting}, {"id", monster["id"]}});
    CHECK(late["world"]["remove_id"].same(monster["id"]));  // his map still shows it

    const Value team = visitor.ask(serverApi::worldteam_choose_auto)["data"]["team1"];
    const std::string band = team["hero"]["bid"].text() + "|" + team["army_list"].at(0)["bid"].text() + "_10|";
    const auto sends = [&](int type, const Value& place) {
        return visitor.ask(serverApi::world_build_team, Value{{"type", type}, {"id", place}, {"team1", band}});
    };
    for (const int type : {3, 4, 13, 14}) {
        CAPTURE(type);
        CHECK_FALSE(sends(type, city)["ok"].is(1));  // his gate is shut
        for (const int beyond : {99999999, std::numeric_limits<int>::min()})
            CHECK_FALSE(sends(type, beyond)["ok"].is(1));
    }
    CHECK(visitor.server.world().lordNamed("云中客")["marches"].size() == 0);
    visitor.ask(serverApi::world_move, Value{{"loc", std::numeric_limits<int>::min()}});
}

TEST_CASE("a cart of goods carries goods alone, and only camps have soldiers to hire") {
    Visitor visitor;
    visitor.begin();
    Value lord = visitor.server.world().lordNamed("云中客");
    visitor.ask(serverApi::guild_join_guild, Value{{"gid", 1}});
    const Value mate = visitor.ask(serverApi::world_map, Value{{"type", 2}})["data"]["map"].at(0)["id"];
    const auto carries = [&](const char* load) {
        const Value parm{{"type", kSupporting}, {"id", mate}, {"support", load}};
        return visitor.ask(serverApi::world_build_team, parm)["ok"].is(1);
    };
    addMoney(lord, moneySys::kGems, 300);
    const double gems = moneyOf(lord, moneySys::kGems);
    for (const char* load : {"|3_100|", "|5_100|3_100|", "|03_100|"}) {
        CAPTURE(load);
        CHECK_FALSE(carries(load));
    }
    CHECK(moneyOf(lord, moneySys::kGems) == gems);
    CHECK(carries("|5_100|"));

    visitor.server.happen(lord, [&](Call& call) {
        const int field = nearest(call, LandKind::Field);
        sendMarch(call, kGathering, field, {Band{heroesOf(lord).front(), {{101, 5}}}}).set("status", kWorking);
        addItems(lord, 9720, 50), addItems(lord, 9801, 50), addItems(lord, 9803, 50);
        return Value();
    });
    const Value field = lord["marches"][lord["marches"].keys().back()]["target"];
    const int soldiers = soldiersOf(lord);
    CHECK_FALSE(visitor.ask(serverApi::world_do_world_recruit, Value{{"id", field}, {"num", 5}})["ok"].is(1));
    CHECK(soldiersOf(lord) == soldiers);
}

TEST_CASE("fields are richer from belt to belt towards the middle, as the small map tells") {
    Visitor visitor;
    visitor.begin();
    const auto levels = [&](int x, int y) {
        std::pair<double, double> found{99, 0};
        const Value map = visitor.ask(serverApi::world_move, Value{{"loc", placeAt({x, y})}})["data"]["map"];
        for (const std::string& id : map.keys())
            if (map[id]["type"].is(103))
                found = {std::min(found.first, map[id]["lev"].num()), std::max(found.second, map[id]["lev"].num())};
        return found;
    };
    CHECK(levels(120, 120) == std::pair(1.0, 3.0));
    CHECK(levels(512, 560) == std::pair(5.0, 7.0));
}
