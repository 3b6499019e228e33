// Thousands of battles between random line-ups: all end, and all come out the same everywhere.
#include <bit>
#include <cmath>

#include "battle/Loop.h"
#include "battle/RandomLineup.h"
#include "battle/Records.h"

using namespace qv::fight;

namespace {

std::shared_ptr<const FightRecord> randomRecord(std::uint32_t seed) {
    qv::Random dice(seed);
    return readFightRecord(randomLineup(dice)).record;
}

struct Digest {
    std::uint64_t sum = 0xCBF29CE484222325;

    void add(double value) {
        sum ^= std::bit_cast<std::uint64_t>(value);
        sum *= 0x100000001B3;
        sum ^= sum >> 29;
    }
    void add(const BattleSim& battle) {
        add(battle.outcome()->end);
        add(battle.outcome()->curBlood);
        for (const UnitState& unit : battle.units()) add(unit.at.x), add(unit.at.y), add(unit.blood);
    }
};

constexpr double kLongest = 65;  // seconds; the time limit is 60

void fight(BattleSim& battle, double frame) {
    battle.start();
    while (battle.now() < kLongest) battle.advance(std::min(frame, kLongest - battle.now()));
}

}  // namespace

TEST_CASE("ten thousand battles with random buffers end") {
    int won = 0, lost = 0, late = 0;
    std::shared_ptr<const FightRecord> record;
    for (std::uint32_t seed = 1; seed <= 10000; ++seed) {
        if (seed % 2 == 1) record = randomRecord(seed);  // each is fought twice
        BattleSim battle({.record = record, .seed = seed, .events = false});
        fight(battle, kLongest);
        CAPTURE(seed);
        REQUIRE(battle.outcome());
        const Outcome& outcome = *battle.outcome();
        ++(outcome.end == Outcome::Won ? won : outcome.end == Outcome::Lost ? lost : late);
        CHECK(std::isfinite(outcome.curBlood));
    }
    CHECK(won > 3000);
    CHECK(lost > 3000);
    CHECK(late < 2000);
}

// When a rule changes on purpose, take the new number over. It must be the same for every compiler and build.
TEST_CASE("two thousand battles have their fingerprint") {
    Digest digest;
    for (std::uint32_t seed = 1; seed <= 2000; ++seed) {
        BattleSim battle({.record = randomRecord(seed), .seed = seed, .events = false});
        fight(battle, kLongest);
        digest.add(battle);
    }
    CHECK(digest.sum == 9090477133496434648U);
}

TEST_CASE("whoever lines up stays with his army") {
    for (std::uint32_t seed = 1; seed <= 600; ++seed) {
        CAPTURE(seed);
        const auto battle = prepare({.record = randomRecord(seed), .seed = seed, .events = false});
        for (start(*battle); battle->now < kLongest; advance(*battle, 0.05))
            for (const Unit& unit : battle->units)
                if (unit.liningUp && !unit.dead)
                    REQUIRE(distance(unit.lineupPoint, battle->army(unit.army).centre) < 250);
    }
}

TEST_CASE("the frame rate and being watched change nothing") {
    for (std::uint32_t seed = 1; seed <= 60; ++seed) {
        CAPTURE(seed);
        std::array<Digest, 3> digests;
        for (const auto& [frame, watched, digest] :
             {std::tuple(60.0, false, &digests[0]), std::tuple(1.0 / 60, true, &digests[1]),
              std::tuple(0.07, false, &digests[2])}) {
            BattleSim battle({.record = randomRecord(seed), .seed = seed, .events = watched});
            fight(battle, frame);
            digest->add(battle);
        }
        CHECK(digests[0].sum == digests[1].sum);
        CHECK(digests[0].sum == digests[2].sum);
    }
}

// Whoever draws a battle knows only what it tells.
TEST_CASE("who moves is seen to run, and the dead carry no markers") {
    for (std::uint32_t seed = 1; seed <= 60; ++seed) {
        CAPTURE(seed);
        BattleSim battle({.record = randomRecord(seed), .seed = seed});
        const std::vector<UnitState>& units = battle.units();  // good as long as the battle
        std::vector<UnitState> before = units;
        std::vector<Pose> poses(units.size(), Pose::Stand);
        std::vector<int> markers(units.size(), 0);
        std::vector<int> slides(units.size(), 0);  // steps in a row; one is the arrival
        battle.start();
        while (battle.now() < kLongest) {
            battle.advance(0.05);
            for (const Event& event : battle.takeEvents()) {
                const auto unit = static_cast<std::size_t>(std::max(event.unit, 0));
                if (event.kind == Event::Play) poses[unit] = event.pose;
                if (event.kind == Event::MarkerOn) ++markers[unit];
                if (event.kind == Event::MarkerOff) --markers[unit];
            }
            for (std::size_t i = 0; i < units.size(); ++i) {
                const double way = std::hypot(units[i].at.x - before[i].at.x, units[i].at.y - before[i].at.y);
                slides[i] = units[i].alive && way > 1.5 && poses[i] != Pose::Run ? slides[i] + 1 : 0;
                REQUIRE(slides[i] < 3);
                if (!units[i].alive) REQUIRE(markers[i] == 0);
            }
            before = units;
        }
    }
}
