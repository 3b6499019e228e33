// Line-ups as they may come from outside: each is fought, or refused with its reason.
#include <cmath>
#include <map>

#include "battle/Records.h"

using namespace qv::fight;
using qv::Value;

namespace {

// Entries say only what they have besides the hero and army of the scene.
Value team(const Value& scene, const Value& entries) {
    Value team = Value::list();
    for (std::size_t i = 0; i < entries.size(); ++i) {
        if (entries.at(i)["position"].present() || entries.at(i)["hero"].present()) {
            Value entry = Value::record({{"speed", 3}, {"attack_range_max", 10}});
            entry.set("hero", scene["hero"].copy());
            entry.set("army", scene["army"].copy());
            change(entry, entries.at(i));
            team.push(entry);
        } else {
            team.push(entries.at(i));
        }
    }
    return team;
}

Value recordOf(const Value& scene, const Value& row) {
    if (row["record"].present()) return row["record"];
    Value record = Value::record({{"info", row["info"]}});
    if (row["left"].present()) record.set("team_l", team(scene, row["left"]));
    if (row["right"].present()) record.set("team_r", team(scene, row["right"]));
    return record;
}

void checkRecord(const FightRecord& record, const Value& expected) {
    if (expected["speed limit"].present()) CHECK(record.info.speed_limit == expected["speed limit"].num());
    if (!expected["pictures"].present()) return;
    const Entry& entry = record.team(Side::Left).at(0);
    CHECK(entry.hero.ico == expected["pictures"].at(0).text());
    CHECK(entry.army->ico == expected["pictures"].at(1).text());
}

void checkStart(const BattleSim& battle, const Value& expected) {
    if (expected["units"].present()) {
        std::array<int, 2> units{};
        for (const UnitState& unit : battle.units())
            ++units[static_cast<std::size_t>(battle.armies()[static_cast<std::size_t>(unit.army)].side)];
        CHECK(units[0] == expected["units"].at(0).num());
        CHECK(units[1] == expected["units"].at(1).num());
    }
    for (std::size_t i = 0; i < expected["centres"].size(); ++i) {
        CHECK(battle.armies().at(i).centre.x == doctest::Approx(expected["centres"].at(i).at(0).num()));
        CHECK(battle.armies().at(i).centre.y == doctest::Approx(expected["centres"].at(i).at(1).num()));
    }
}

void checkEnd(const Outcome& outcome, double at, const Value& expected) {
    static const std::map<std::string, Outcome::End> ends{
        {"won", Outcome::Won}, {"lost", Outcome::Lost}, {"late", Outcome::TimeOut}};
    if (expected["end"].present()) CHECK(outcome.end == ends.at(expected["end"].text()));
    if (expected["star"].present()) CHECK(outcome.star == expected["star"].num());
    if (expected["dead"].present()) CHECK(outcome.dead == expected["dead"].text());
    if (expected["at"].present()) CHECK(at == doctest::Approx(expected["at"].num()));
    if (expected["left blood"].present()) CHECK(outcome.totalBlood == expected["left blood"].num());
    CHECK(std::isfinite(outcome.curBlood));
}

}  // namespace

TEST_CASE("each line-up fights as its case says, or is refused") {
    const Value scene = readCases("scene.json"), rows = readCases("lineups.json");
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const std::string name = rows.at(i)["case"].text();
        const Value expected = rows.at(i)["expect"];
        CAPTURE(name);
        const ReadRecord read = readFightRecord(recordOf(scene, rows.at(i)));
        CHECK(read.refusal == expected["refused"].text());
        if (!read.record) continue;
        if (expected["notes"].present()) CHECK(read.notes.size() == expected["notes"].num());

        checkRecord(*read.record, expected);
        BattleSim battle({.record = read.record, .seed = 1});
        checkStart(battle, expected);
        battle.start();
        battle.advance(4000);  // no battle lasts longer than an hour
        double endedAt = 0;
        for (const Event& event : battle.takeEvents())
            if (event.kind == Event::Finished) endedAt = event.at;
        REQUIRE(battle.outcome());
        checkEnd(*battle.outcome(), endedAt, expected);
    }
}
