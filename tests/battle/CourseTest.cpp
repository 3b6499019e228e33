// What happens when: great attacks, missiles, the clock and the end.
#include <algorithm>

#include "battle/Armies.h"
#include "battle/Blood.h"
#include "battle/Loop.h"
#include "battle/Records.h"
#include "battle/TroopShots.h"
#include "battle/Units.h"

using namespace qv::fight;
using qv::Value;

namespace {

// Two heroes alone; the left one casts the skill at every attack, or shoots.
std::shared_ptr<const FightRecord> duel(const Value& changesLeft, double limit = 300) {
    const Value scene = readCases("scene.json");
    Value record = Value::record({{"info", Value::record({{"time", limit}})}});
    for (const char* team : {"team_l", "team_r"}) {
        const Value hero = scene["hero"].copy();
        if (std::string_view(team) == "team_l") change(hero, changesLeft);
        record.set(team, Value::list({Value::record({{"position", 2}, {"hero", hero}})}));
    }
    return readFightRecord(record).record;
}

struct Duel {
    std::unique_ptr<Battle> battle;
    Battle& b;

    explicit Duel(const std::string& changesLeft)
        : battle(prepare({.record = duel(*Value::parse(changesLeft))})), b(*battle) {
        setEnemy(b, 0, 1);
        updateStatus(b, 0, Status::Attack);
    }
    double blood(UnitId id) const { return b.unit(id).blood; }
    bool heard(Event::Kind kind) const { return std::ranges::find(b.events, kind, &Event::kind) != b.events.end(); }
};

constexpr const char* kCasts =
    R"({"attack_2": {"attack": 2010, "condition": {"type": 2, "num": 0}}})";  // 0.8 s glow, hits at 1.6 s

}  // namespace

TEST_CASE("a great attack hurts at its moment, again and again") {
    Duel duel(kCasts);
    advance(duel.b, 1.59);
    CHECK(duel.blood(1) == 1000);
    advance(duel.b, 0.02);
    CHECK(duel.blood(1) == 820);
    advance(duel.b, 0.78 + 1.6);  // after a pause
    CHECK(duel.blood(1) == 820);
    advance(duel.b, 0.02);
    CHECK(duel.blood(1) == 640);
}

TEST_CASE("a great attack without an effect hurts at once") {
    Duel duel(R"({"attack_2": {"attack": 0, "condition": {"type": 2, "num": 0}}})");
    advance(duel.b, 0.1);
    CHECK(duel.blood(1) == 820);
}

TEST_CASE("death stops a great attack during its glow, not after it") {
    Duel early(kCasts);
    advance(early.b, 0.79);
    calculateBlood(early.b, 0, {-1e9});
    advance(early.b, 5);
    CHECK(early.blood(1) == 1000);
    CHECK(early.heard(Event::CastCancel));

    Duel late(kCasts);
    advance(late.b, 0.81);
    calculateBlood(late.b, 0, {-1e9});
    advance(late.b, 5);
    CHECK_FALSE(late.heard(Event::CastCancel));
    CHECK(late.blood(1) == 1000);  // the strike still falls, but the dead have no strength
}

TEST_CASE("a soldier who fell while casting fights again when called back") {
    Duel duel(kCasts);
    advance(duel.b, 0.5);
    calculateBlood(duel.b, 0, {-1e9});
    revive(duel.b, 0, 500);
    CHECK(duel.blood(0) == 500);
    setEnemy(duel.b, 0, 1);
    updateStatus(duel.b, 0, Status::Attack);
    advance(duel.b, 1.7);
    CHECK(duel.blood(1) == 820);
}

TEST_CASE("a missile hurts when it arrives") {
    Duel duel(R"({"role_type": 4, "attack_1": {"attack": 401}})");
    advance(duel.b, 0.36);
    CHECK(duel.blood(1) == 1000);
    double flight = 0;
    for (const Event& event : duel.b.events)
        if (event.kind == Event::Shot) flight = event.seconds;
    CHECK(flight == doctest::Approx(186 / 1575.0).epsilon(0.2));
    advance(duel.b, flight);
    CHECK(duel.blood(1) < 1000);
}

TEST_CASE("an arc rises with the distance and never turns back") {
    CHECK(arcControl({0, 0}, {600, 0}).x == doctest::Approx(600 - 1600 / 600.0));
    CHECK(arcControl({0, 0}, {600, 0}).y == doctest::Approx(405));
    CHECK(arcControl({600, 0}, {0, 0}).x == doctest::Approx(1600 / 600.0));
    CHECK(arcControl({0, 0}, {10, 0}).x == 5);
    CHECK(arcControl({0, 0}, {0, 300}).x == 0);
}

TEST_CASE("a strike that is broken off never lands") {
    Duel duel("{}");
    advance(duel.b, 0.3);
    updateStatus(duel.b, 0, Status::Stand);
    advance(duel.b, 5);
    CHECK(duel.blood(1) == 1000);
}

TEST_CASE("the clock ends a battle in which nobody falls") {
    BattleSim battle({.record = duel({}, 10)});  // without walking they never meet
    battle.start();
    while (!battle.outcome()) battle.advance(0.1);
    CHECK(battle.outcome()->end == Outcome::TimeOut);
    CHECK(battle.now() == doctest::Approx(11).epsilon(0.02));
}

TEST_CASE("a battle has one outcome, one second after the last blow; a battle that was left has none") {
    BattleSim battle({.record = exampleBattle(), .seed = 1});
    battle.start();
    while (!battle.decided()) battle.advance(0.05);
    const double decidedAt = battle.now();
    CHECK_FALSE(battle.outcome());
    battle.advance(0.94);
    CHECK_FALSE(battle.outcome());
    battle.advance(100);
    int finished = 0;
    for (const Event& event : battle.takeEvents()) {
        if (event.kind != Event::Finished) continue;
        ++finished;
        CHECK(event.at == doctest::Approx(decidedAt + 1).epsilon(0.02));
    }
    CHECK(finished == 1);
    CHECK(battle.over());

    BattleSim left({.record = exampleBattle(), .seed = 1});
    left.start();
    left.advance(3);
    left.stop();
    left.advance(600);
    CHECK_FALSE(left.outcome());
}

TEST_CASE("more blood for the soldiers counts for the side") {
    const Value scene = readCases("scene.json");
    const Value hero = scene["hero"].copy();
    Value(hero).set(
        "skill", *Value::parse(R"([{"cond": 1, "func": "pblood", "config": {"rand": 1, "r_pblood": 0.5}}])"));
    Value record = Value::record();
    for (const char* team : {"team_l", "team_r"})
        record.set(team, Value::list({Value::record({{"position", 2}, {"hero", hero}, {"army", scene["army"]}})}));
    const auto battle = prepare({.record = readFightRecord(record).record});
    start(*battle);
    CHECK(battle->side(Side::Left).totalBlood == 2000);
    CHECK(battle->side(Side::Left).curBlood == 2500);
}

TEST_CASE(
    "a great attack on an army is drawn where somebody stands or has fallen, not where the army once met another") {
    constexpr double kNear = 30;
    int drawn = 0;
    for (std::uint32_t seed = 1; seed <= 4; ++seed) {
        BattleSim battle(
            {.record = recordOf(qv::readWholeFile("practice/fight/largest.json").value_or("")), .seed = seed});
        const auto isNear = [&](ArmyId id, Point at) {
            const ArmyState& army = battle.armies()[static_cast<std::size_t>(id)];
            const auto first = battle.units().begin() + army.first;
            return std::any_of(
                first, first + army.count, [at](const UnitState& unit) { return distance(unit.at, at) < kNear; });
        };
        for (battle.start(); !battle.outcome(); battle.advance(0.05))
            for (const Event& event : battle.takeEvents()) {
                if (event.kind != Event::CastStrike) continue;
                const FxScene scene = battle.castScene(event.id);
                for (std::size_t i = 0; scene.armies && i < scene.targets.size(); ++i, ++drawn)
                    CHECK(isNear(scene.targetIds[i], scene.targets[i]->centre));
            }
    }
    CHECK(drawn > 50);
}

TEST_CASE("men without an enemy can take the nearest of an army, or the first") {
    const Value scene = readCases("scene.json");
    const Value entry = Value::record({{"position", 2}, {"hero", scene["hero"]}, {"army", scene["army"]}});
    const Value record = Value::record({{"team_l", Value::list({entry})}, {"team_r", Value::list({entry})}});
    const auto battle = prepare({.record = readFightRecord(record).record});
    Battle& b = *battle;
    const UnitId first = b.army(1).first, last = first + b.army(1).count - 1;
    b.unit(last).at = b.unit(0).at;
    setEnemyArmy(b, 0, 1);
    findEnemyBingByDistance(b, 0);
    CHECK(b.unit(0).enemy == last);
    setEnemyArmy(b, 0, -1);
    setEnemyArmy(b, 0, 1);
    findEnemyBingByAttackOrder(b, 0);
    CHECK(b.unit(0).enemy == first);
    CHECK(getNotEnemyBingArray(b, getAliveBingArray(b, 0)).empty());
    CHECK(isBloodFull(b, 1));
    calculateBlood(b, last, {-1});
    CHECK(getBloodNotFullBingArray(b, 1) == std::vector{last});
}
