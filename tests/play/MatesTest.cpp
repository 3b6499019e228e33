// What the members of a guild do for each other: goods, soldiers in their cities, and help when somebody is raided.
#include <doctest/doctest.h>

#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "play/Mates.h"
#include "play/Raided.h"
#include "practice/server/worldmap/Helpers.h"
#include "practice/server/worldmap/Raids.h"

using namespace qv;

namespace {

double soldiersOf(const Value& lord) {
    double sum = 0;
    for (const std::string& kind : lord["troops"].keys()) sum += lord["troops"][kind].num();
    return sum;
}

}  // namespace

TEST_CASE("goods sent from the map arrive at a member's city, and the carts come home empty") {
    Player player;
    onTheMap::visitMate(player);
    player.tap("运输");
    CHECK(player.sees("5.0%"));
    player.drag(Vec2{330, 487}, Vec2{480, 487});
    const double food = player.server().lastLord()["userdata"]["r_money9"]["value"].num();
    player.tap("出发");
    CHECK_FALSE(player.sees("出发"));
    const Value lord = player.server().lastLord();
    REQUIRE(lord["marches"].size() == 1);
    CHECK(lord["userdata"]["r_money9"]["value"].num() < food - 1000);
    const double way = lord["marches"][lord["marches"].keys().front()]["time"].num() - player.server().now();
    player.wait(way + 5);
    CHECK(player.server().lastLord()["mail"].at(0).json().find("物资送达") != std::string::npos);
    player.wait(way + 10);
    CHECK(player.server().lastLord()["marches"].size() == 0);
    CHECK(player.server().lastLord()["userdata"]["r_money9"]["value"].num() < food - 500);  // it grows meanwhile
}

TEST_CASE("soldiers move into a member's city and come home when they are called") {
    Player player;
    const double before = soldiersOf(player.server().lastLord());
    onTheMap::visitMate(player);
    player.tap("支援");
    CHECK(player.sees("目的坐标"));
    player.tap("支援");
    player.tap("快速选择");
    player.tap("驻防");
    CHECK(player.waitFor("援军已进驻", 300));
    CHECK(soldiersOf(player.server().lastLord()) < before);
    const Value marches = player.server().lastLord()["marches"];
    REQUIRE(marches.size() == 1);
    player.tap("召回");
    player.wait(200);
    CHECK(player.server().lastLord()["marches"].size() == 0);
    CHECK(soldiersOf(player.server().lastLord()) == before);
}

TEST_CASE("helpers in the city turn a raid away, and stay") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        call.lord["userdata"].set("gid", 1);
        return Value();
    });
    gqvSceneManager().replaceSceneWithName("WallScene");
    player.wait(1);
    player.tap("btn_tj");
    player.tap("邀请");
    CHECK(player.waitFor("驻防中", 70));
    bool helped = true;
    SUBCASE("with them") {}
    SUBCASE("sent away before") {
        player.tap("全部遣返");
        helped = false;
    }
    // Somebody who is too strong for the city alone.
    player.server().happen(player.server().lastLord(), [helped](Call& call) {
        const double alone = defenceOf(call.lord);
        int raider = kRivals;
        while (raider > 1 && powerOf(rivalOf(raider)) <= alone) --raider;
        if (helped) REQUIRE(powerOf(rivalOf(raider)) <= alone + helpPower(call, call.now));
        call.lord.set("raid", Value{{"rival", raider}, {"lasts", 20}, {"until", call.now + 20}});
        return Value();
    });
    player.wait(25);
    player.tap("btn_close");
    player.tap("btn_tj");
    const Value lord = player.server().lastLord();
    CHECK_FALSE(lord["raid"].present());
    const std::string report = lord["mail"].at(0).json();
    CHECK((report.find("城墙守住了") != std::string::npos) == helped);
    CHECK((report.find("援军一顿打") != std::string::npos) == helped);
    CHECK(player.sees("驻防中") == helped);
}

TEST_CASE("open lists of attacks follow what comes and goes, on the player and on his guild mates") {
    Player player;
    const Value lord = player.server().lastLord(), mate = player.server().createLord("mate", "晚风", 1, 102);
    for (const Value& one : {mate, lord})
        player.server().happen(one, [](Call& call) { return enterGuild(call, guildOf(call, 1), 1), Value(); });
    player.wait(3);
    pushScreen("UnionWar", 1);
    player.wait(1);
    CHECK_FALSE(player.sees("晚风"));
    player.server().happen(mate, [](Call& call) { return beginRaid(call, 30), Value(); });
    CHECK(player.waitFor("晚风", 3));
    player.tap("btn_close");

    const double way = sendRaider(player, 1);
    REQUIRE(player.waitFor("btn_zc_tz"));
    player.tap("btn_zc_tz");
    REQUIRE(player.waitFor("正在逼近"));
    player.wait(way + 3);
    CHECK(player.sees("城外一片安宁"));
}
