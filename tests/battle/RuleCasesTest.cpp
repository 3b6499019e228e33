// Plays the rule cases of tests/battle/cases/rules. A case is data; cases/README.md says how to write one.
#include <algorithm>
#include <filesystem>
#include <map>
#include <set>
#include <sstream>

#include "battle/Armies.h"
#include "battle/Blood.h"
#include "battle/Firing.h"
#include "battle/Loop.h"
#include "battle/Records.h"
#include "battle/Units.h"
#include "battle/Values.h"

using namespace qv::fight;
using qv::Value;

namespace {

constexpr double kOneAttack = 0.55;  // seconds; by then every strike of the scene has landed

std::string names(const std::set<std::string>& found) {
    std::string all;
    for (const std::string& name : found) all += all.empty() ? name : ", " + name;
    return all;
}

// A list of names, or a single one, in the order of the alphabet.
std::string names(const Value& value) {
    std::set<std::string> found;
    for (std::size_t i = 0; i < value.size(); ++i) found.insert(value.at(i).text());
    if (value.isText()) found.insert(value.text());
    return names(found);
}

// [condition, buffer, {config}]; it fires whenever it can, unless the case says otherwise.
Value bufferRecord(const Value& row) {
    Value config = row.at(2).copy();
    if (!config["rand"].present()) config.set("rand", 1);
    return Value::record({{"cond", row.at(0)}, {"func", row.at(1)}, {"config", config}});
}

Value lineup(const Value& scene, const Value& row) {
    Value record = Value::record();
    for (const std::string side : {"L", "R"}) {
        Value team = Value::list();
        for (int position = 1; position <= 3; ++position) {
            const std::string name = side + std::to_string(position);
            Value hero = scene["hero"].copy(), army = scene["army"].copy();
            hero.set("name", name);
            for (const auto& [unit, who] : {std::pair(hero, name), std::pair(army, name + ".n")}) {
                change(unit, row["change"][who]);
                Value buffers = Value::list();
                for (std::size_t i = 0; i < row["buffers"][who].size(); ++i)
                    buffers.push(bufferRecord(row["buffers"][who].at(i)));
                Value(unit).set("skill", buffers);
            }
            team.push(Value::record({{"position", position}, {"hero", hero}, {"army", army}}));
        }
        record.set(side == "L" ? "team_l" : "team_r", team);
    }
    return record;
}

class Scene {
public:
    Scene(const Value& scene, const Value& row)
        : record_(readFightRecord(lineup(scene, row))), battle_(prepare({.record = record_.record})), b(*battle_) {
        for (const std::string& note : record_.notes) FAIL_CHECK(note);
        for (const Side side : {Side::Left, Side::Right})
            for (const ArmyId army : b.side(side).byPosition) startBuffers(b, b.army(army).hero);
    }

    // "L1 strikes R1", "L1 casts at R1", "L1 meets R1", "L1.1 dies", "L1 falls", "wait 2"
    void act(const std::string& sentence) {
        std::istringstream words(sentence);
        std::string who, verb, whom;
        words >> who >> verb >> whom;
        if (who == "wait") return advance(b, std::stod(verb));
        if (verb == "dies") return calculateBlood(b, unit(who), {.demage = -1e9});
        if (verb == "falls") return armyFalls(b.armyOf(unit(who)));
        if (verb == "meets") return armiesMeet(b.unit(unit(who)).army, b.unit(unit(whom)).army);
        const bool casts = verb == "casts";
        if (casts) words >> whom;
        REQUIRE_MESSAGE((casts || verb == "strikes"), sentence);
        attack(unit(who), unit(whom), casts);
    }

    void check(const Value& expected) {
        collect();
        for (const std::string& who : expected.keys()) {
            CAPTURE(who);
            if (who == "hurt" || who == "healed")
                checkGroup(expected[who], who == "hurt" ? hurt_ : healed_);
            else
                for (const std::string& what : expected[who].keys()) checkUnit(unit(who), what, expected[who][what]);
        }
        hurt_.clear();
        healed_.clear();
        texts_.clear();
    }

private:
    // "L1": the hero; "L1.2": his second soldier.
    UnitId unit(const std::string& name) {
        for (UnitId id = 0; id < static_cast<UnitId>(b.units.size()); ++id)
            if (nameOf(id) == name) return id;
        FAIL("nobody is called " << name);
        return 0;
    }
    std::string nameOf(UnitId id) const {
        const std::string& hero = b.unit(b.armyOf(id).hero).record->name;
        return b.unit(id).hero ? hero : hero + "." + std::to_string(b.unit(id).number);
    }

    // One attack; nobody else acts, and the attacker stands again after it.
    void attack(UnitId id, UnitId enemy, bool casts) {
        b.unit(id).attacksMade = casts ? 1000 : 0;  // the scene's heroes cast after so many strikes
        setEnemy(b, id, enemy);
        updateStatus(b, id, Status::Attack);
        advance(b, kOneAttack);
        updateStatus(b, id, Status::Stand);
    }

    void armyFalls(const Army& army) {
        for (UnitId id = army.first; id < army.first + army.count; ++id) calculateBlood(b, id, {.demage = -1e9});
    }

    void armiesMeet(ArmyId one, ArmyId other) {
        b.army(one).enemy = other;
        lineupBing(b, one);
    }

    void collect() {
        for (const Event& event : std::exchange(b.events, {})) {
            if (event.kind == Event::Text) texts_[event.unit].insert(std::string(event.name));
            if (event.kind == Event::Blood && event.value < 0) hurt_.insert(nameOf(event.unit));
            if (event.kind == Event::Blood && event.value > 0) healed_.insert(nameOf(event.unit));
        }
    }

    // A list of names, or how many they are.
    static void checkGroup(const Value& expected, const std::set<std::string>& found) {
        if (expected.isNumber())
            CHECK(static_cast<double>(found.size()) == expected.num());
        else
            CHECK(names(found) == names(expected));
    }

    std::set<std::string> markers(UnitId id) {
        std::set<std::string> found;
        for (int marker = 1; marker < static_cast<int>(Marker::Count); ++marker)
            if (b.effect(id).carries(static_cast<Marker>(marker)))
                found.insert(std::string(markerLook(static_cast<Marker>(marker)).name));
        return found;
    }

    void checkUnit(UnitId id, const std::string& what, const Value& expected) {
        CAPTURE(what);
        if (what == "shows" || what == "carries") {
            CHECK(names(what == "shows" ? texts_[id] : markers(id)) == names(expected));
            return;
        }
        const Unit& u = b.unit(id);
        const std::map<std::string, double> values = {
            {"blood", u.blood},
            {"most blood", u.maxBlood},
            {"lives", !u.dead},
            {"crit", getCritValue(b, id)},
            {"natk", getAtkValue(b, id, false)},
            {"satk", getAtkValue(b, id, true)},
            {"pdef", getPDefValue(b, id)},
            {"mdef", getMDefValue(b, id)},
            {"attack speed", getAttackSpeedValue(b, id)},
            {"pause", u.pause},
            {"may walk", getWalkEnable(b, id)},
            {"may strike", getNormalAttackEnable(b, id)},
            {"may cast", getSkillAttackEnable(b, id)},
        };
        REQUIRE_MESSAGE(values.contains(what), what);
        const double wanted = expected.isNumber() ? expected.num() : expected.isFalse() ? 0 : 1;
        CHECK(values.at(what) == doctest::Approx(wanted));
    }

    ReadRecord record_;
    std::unique_ptr<Battle> battle_;
    Battle& b;
    std::set<std::string> hurt_, healed_;
    std::map<UnitId, std::set<std::string>> texts_;
};

void play(const Value& sceneRecord, const Value& row) {
    Scene scene(sceneRecord, row);
    Value steps = Value::list({row});
    for (std::size_t i = 0; i < row["then"].size(); ++i) steps.push(row["then"].at(i));
    for (std::size_t i = 0; i < steps.size(); ++i) {
        CAPTURE(i);
        const Value step = steps.at(i);
        for (std::size_t k = 0; k < step["do"].size(); ++k) scene.act(step["do"].at(k).text());
        scene.check(step["expect"]);
    }
}

}  // namespace

TEST_CASE("every rule case comes out as it says") {
    const Value scene = readCases("scene.json");
    std::size_t played = 0;
    for (const auto& file : std::filesystem::directory_iterator("tests/battle/cases/rules")) {
        const Value rows = readCases("rules/" + file.path().filename().string());
        for (std::size_t i = 0; i < rows.size(); ++i, ++played) {
            const std::string name = file.path().filename().string() + ": " + rows.at(i)["case"].text();
            CAPTURE(name);
            play(scene, rows.at(i));
        }
    }
    CHECK(played > 0);
}

TEST_CASE("every kind of buffer and every target rule has its case") {
    std::set<std::string> buffers, rules;
    for (const auto& file : std::filesystem::directory_iterator("tests/battle/cases/rules")) {
        const Value rows = readCases("rules/" + file.path().filename().string());
        for (std::size_t i = 0; i < rows.size(); ++i) {
            for (const std::string& who : rows.at(i)["buffers"].keys())
                for (std::size_t k = 0; k < rows.at(i)["buffers"][who].size(); ++k)
                    buffers.insert(rows.at(i)["buffers"][who].at(k).at(1).text());
            for (const std::string& who : rows.at(i)["change"].keys())
                for (const char* attack : {"attack_1", "attack_2"})
                    rules.insert(rows.at(i)["change"][who][attack]["attack_tag"].text());
        }
    }
    for (const BufferKind& kind : allBuffers()) {
        CAPTURE(kind.key);
        CHECK(buffers.contains(std::string(kind.key)));
    }
    for (int tag = 1001; tag <= 1020; ++tag) {
        CAPTURE(tag);
        CHECK(rules.contains(std::to_string(tag)));
    }
}
