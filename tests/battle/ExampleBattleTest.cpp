// One small battle in which every hit has an exact amount; chance only decides who strikes whom and when.
#include "battle/Damage.h"
#include "battle/Loop.h"
#include "battle/Records.h"

using namespace qv::fight;

TEST_CASE("every hit of the example battle has its amount") {
    struct Row {
        const char* attacker;
        bool super;
        const char* target;
        double blood;
    };
    constexpr Row rows[] = {
        {"铁卫", false, "寨主", 250}, {"铁卫", false, "寨骑", 280}, {"铁卫", true, "寨主", 350},
        {"铁卫", true, "寨骑", 380},  {"步兵", false, "寨主", 130}, {"步兵", false, "寨骑", 160},
        {"林语", false, "寨主", 260}, {"林语", false, "寨骑", 299}, {"林语", true, "寨主", 390},
        {"林语", true, "寨骑", 429},  {"弓手", false, "寨主", 91},  {"弓手", false, "寨骑", 130},
        {"寨主", false, "铁卫", 120}, {"寨主", false, "步兵", 150}, {"寨主", true, "铁卫", 180},
        {"寨主", true, "步兵", 210},  {"寨骑", false, "铁卫", 1},   {"寨骑", false, "步兵", 30},
    };
    const auto battle = prepare({.record = exampleBattle()});
    start(*battle);
    const auto find = [&](std::string_view name) {
        UnitId id = 0;
        while (battle->unit(id).record->name != name) ++id;
        return id;
    };
    for (const Row& row : rows) {
        CAPTURE(row.attacker);
        CAPTURE(row.target);
        CHECK(getAttackDemage(*battle, find(row.attacker), find(row.target), row.super, 1).demage == -row.blood);
    }
}

TEST_CASE("the example battle is won in its time, whatever the seed") {
    const auto record = exampleBattle();
    for (std::uint32_t seed = 0; seed < 50; ++seed) {
        const Outcome outcome = fightOut({.record = record, .seed = seed, .events = false});
        CHECK(outcome.end == Outcome::Won);
        CHECK(outcome.star == 3);
        CHECK(outcome.dead.empty());
        CHECK(outcome.totalBlood == 6400);
        CHECK(outcome.curBlood >= 5400);
        CHECK(outcome.curBlood <= 5800);
    }
    BattleSim battle({.record = record, .seed = 7});
    battle.start();
    battle.advance(60);
    double lastFell = 0;
    for (const Event& event : battle.takeEvents())
        if (event.kind == Event::Died) lastFell = event.at;
    CHECK(lastFell >= 7);
    CHECK(lastFell <= 9);
    CHECK(battle.over());
}
