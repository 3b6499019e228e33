// The first two hours of somebody who knows nothing and only does what he is shown.
#include <doctest/doctest.h>

#include "app/player/PlayerTables.h"
#include "base/Random.h"
#include "play/Newcomer.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"
#include "practice/server/Tables.h"

using namespace qv;

namespace {

constexpr const char* kScouted[] = {"203", "207", "303", "306", "403", "407"};

// Once the line is good again.
void checkTables(Player& player) {
    player.net().delays = {};
    player.net().loses = {};
    player.wait(25);
    for (int questions = 0; questions < 5 && player.sees("网络连接错误"); ++questions) player.tap("确定");
    player.wait(10);
    const Value told = allTables(player.server().lastLord(), player.server().now());
    for (const auto& [name, table] :
         {std::pair{"homemap", HOMEMAP_DATA}, {"stagedata", STAGE_DATA}, {"task", TASK_DATA}})
        for (const std::string& field : told[name].keys())
            CHECK_MESSAGE(table[field].json() == told[name][field].json(), name << " " << field);
    for (const std::string& field : told["userdata"].keys())
        if (const Value value = told["userdata"][field]; !value.isRecord() && !value.isList())  // others grow
            CHECK_MESSAGE(USER_DATA[field].sameText(value), field);
}

// Every fifth answer is late by so many seconds, or every eighth is lost.
constexpr double kLost = 0;
void getThroughTutorial(bool undead, double late, bool serverKnowsAgain = true) {
    Player player({.tutorial = true, .undead = undead});
    Newcomer newcomer(player);
    const auto lord = [&] { return player.server().lastLord(); };
    Random random(1);  // else the same answers of what he repeats might always be the lost ones
    player.net().knowsAgain = serverKnowsAgain;
    if (late > 0)
        player.net().delays = [&] { return random.randNumber(5) == 0 ? late : 0; };
    else
        player.net().loses = [&] { return random.randNumber(8) == 0; };
    for (int i = 0; i < 2500 && lord()["deeds"]["strengthen"].num() == 0; ++i) newcomer.goOn();
    INFO(newcomer.lately());
    INFO(player.screen());
    for (const char* deed : {"train", "drilled", "lineup", "wear", "elite", "forge", "strengthen"})
        CHECK_MESSAGE(lord()["deeds"][deed].num() > 0, std::string(deed));
    checkTables(player);
}

}  // namespace

TEST_CASE("a human gets through the tutorial although answers overtake each other") { getThroughTutorial(false, 3); }
TEST_CASE("an undead gets through the tutorial although answers take long") { getThroughTutorial(true, 20); }
TEST_CASE("a human gets through the tutorial although answers are lost") { getThroughTutorial(false, kLost); }
TEST_CASE("an undead gets through the tutorial although the server does again what was lost") {
    getThroughTutorial(true, kLost, false);
}

TEST_CASE("who only follows the hand and his tasks learns why he lost a battle, wins it, and goes out into the world") {
    Player player({.tutorial = true});
    Newcomer newcomer(player);
    const auto lord = [&] { return player.server().lastLord(); };
    const auto goesOnUntil = [&](const char* stage, int mostTouches) {
        for (int i = 0; i < mostTouches && lord()["campaign"][stage].num() == 0; ++i) newcomer.goOn();
        INFO(newcomer.lately());
        CHECK(lord()["campaign"][stage].num() > 0);
    };
    goesOnUntil("105", 260);
    CHECK(lord()["deeds"]["lost 105"].num() > 0);
    CHECK(lord()["teams"]["1"].size() == 4);
    CHECK(lord()["teams"]["1"]["3"].at(2).num() > 0);  // the rider has his men
    goesOnUntil("201", 500);
    goesOnUntil("301", 1100);
    goesOnUntil("408", 2000);
    int stumbles = 0;  // over people who have scouted the order that he never changes
    for (const char* stage : kScouted) stumbles += lord()["deeds"]["lost " + std::string(stage)].num() > 0 ? 1 : 0;
    CHECK(stumbles >= 1);  // mostly three
    for (const char* deed :
         {"wear", "heal", "elite", "research", "march", "arena", "guild", "forge", "strengthen", "rise", "browse",
          "spin", "exam", "throw"})
        CHECK_MESSAGE(lord()["deeds"][deed].num() > 0, std::string(deed));
}

TEST_CASE("who lets his heroes change places as a lost battle tells him wins the next one") {
    Player player({.tutorial = true});
    Newcomer newcomer(player, Newcomer::Defeat::Learns);
    const auto lord = [&] { return player.server().lastLord(); };
    for (int i = 0; i < 3000 && lord()["campaign"]["408"].num() == 0; ++i) newcomer.goOn();
    INFO(newcomer.lately());
    REQUIRE(lord()["campaign"]["408"].num() > 0);
    int stumbles = 0;
    for (const char* stage : kScouted) {
        const int defeats = lord()["deeds"]["lost " + std::string(stage)].integer();
        CAPTURE(std::string(stage));
        CHECK(defeats <= 2);  // luck has its share
        stumbles += defeats > 0 ? 1 : 0;
    }
    CHECK(stumbles >= 1);
}
