#include "battle/RandomLineup.h"

#include <array>
#include <cmath>

#include "battle/Buffers.h"
#include "battle/EffectTable.h"

namespace qv::fight {

namespace {

double between(Random& dice, double low, double high) { return low + (high - low) * dice.fraction(); }

// Fractions stay near what a server would send, now and then far from it or below 0.
double randomRate(Random& dice) {
    const int luck = dice.randNumber(20);
    return between(dice, luck == 0 ? -2 : 0, luck < 3 ? 3 : 0.5);
}

template <class List>
const auto& oneOf(Random& dice, const List& list) {
    return list[static_cast<std::size_t>(dice.randNumber(static_cast<int>(std::size(list))))];
}

Value randomBuffer(Random& dice) {
    static constexpr std::array moments{1, 1, 11, 12, 13, 14, 21, 22, 23, 24, 31, 32, 33, 34};
    const BufferKind& kind = oneOf(dice, allBuffers());
    Value config = Value::record(
        {{"rand", randomRate(dice) + 0.2},
         {"time", dice.randNumber(8)},
         {"freq", dice.randNumber(6)},
         {"num", dice.randNumber(4)}});
    for (const BufferField& field : kind.fields)
        if (!field.name.empty()) config.set(field.name, randomRate(dice));
    return Value::record({{"cond", oneOf(dice, moments)}, {"func", std::string(kind.key)}, {"config", config}});
}

Value randomAttack(Random& dice, bool super) {
    static constexpr std::array foes{1001, 1001, 1001, 1002, 1003, 1004, 1005, 1006, 1008, 1010, 1012, 1014, 1017};
    static constexpr std::array friends{1007, 1009, 1011, 1013, 1015, 1016, 1018, 1019, 1020};
    const bool heals = dice.randNumber(super ? 5 : 30) == 0;
    const int least = 50 + dice.randNumber(60);
    Value attack = Value::record(
        {{"attack_type", heals ? 3 : 1 + dice.randNumber(2)},
         {"attack_tag", heals ? oneOf(dice, friends) : oneOf(dice, foes)},
         {"patk_min", least},
         {"patk_max", least + dice.randNumber(60)},
         {"atkzone_w", dice.randNumber(500)},
         {"atkzone_h", dice.randNumber(300)}});
    if (!super) {
        static constexpr std::array shots{0, 0, 0, 201, 203, 204, 401, 402, 405};
        attack.set("attack", oneOf(dice, shots));
        return attack;
    }
    attack.set("attack", oneOf(dice, allCasts()).id);
    attack.set("attack_num_min", dice.randNumber(3));
    attack.set("attack_num_max", dice.randNumber(8));
    const int when = 1 + dice.randNumber(3);
    attack.set("condition", Value::record({{"type", when}, {"num", when == 3 ? 0.3 : 1.0 + dice.randNumber(5)}}));
    return attack;
}

Value randomUnit(Random& dice, const char* kindName, double strength, int mostBuffers) {
    Value base = Value::record();
    for (const char* name : {"natk", "satk"}) base.set(name, between(dice, 50, 150) * strength);
    for (const char* name : {"pdef", "mdef"}) base.set(name, between(dice, 0, 60) * strength);
    for (const char* name : {"crit", "dodge", "block", "hit", "broken", "tenacity"})
        base.set(name, dice.randNumber(2000));
    base.set("blood", std::floor(between(dice, 300, 1500) * strength));
    base.set("attack_speed", 1 + dice.randNumber(3));
    Value buffers = Value::list();
    for (int i = dice.randNumber(mostBuffers + 1); i > 0; --i) buffers.push(randomBuffer(dice));
    return Value::record(
        {{kindName, 1 + dice.randNumber(4)},
         {"level", dice.randNumber(60)},
         {"ani_scale", between(dice, 0.5, 3)},
         {"base", base},
         {"attack_1", randomAttack(dice, false)},
         {"attack_2", randomAttack(dice, true)},
         {"skill", buffers}});
}

Value randomTeam(Random& dice, const Wildness& wild) {
    std::array<int, 9> positions{1, 2, 3, 4, 5, 6, 7, 8, 9};
    Value team = Value::list();
    const int armies = 1 + dice.randNumber(wild.mostArmies);
    for (int i = 0; i < armies; ++i) {
        std::swap(
            positions[static_cast<std::size_t>(i)], positions[static_cast<std::size_t>(i + dice.randNumber(9 - i))]);
        const Value hero = randomUnit(dice, "role_type", 2, wild.mostBuffers);
        Value troop = randomUnit(dice, "army_type", 0.5, wild.mostBuffers);
        if (dice.randNumber(10) > 0) troop.set("army_type", hero["role_type"]);
        troop.set("bid", 100 + i);
        troop.set("num", dice.randNumber(wild.mostSoldiers + 1));
        troop.set("form", Value::record({{"row", 1 + dice.randNumber(5)}, {"col", 1 + dice.randNumber(5)}}));
        const bool shoots = hero["role_type"].num() == 2 || hero["role_type"].num() == 4;
        team.push(Value::record(
            {{"position", positions[static_cast<std::size_t>(i)]},
             {"hero", hero},
             {"army", troop},
             {"speed", 1 + dice.randNumber(4)},
             {"attack_range_min", shoots ? dice.randNumber(2) * 30 : 0},
             {"attack_range_max", shoots ? 200 + dice.randNumber(250) : 10}}));
    }
    return team;
}

}  // namespace

Value randomLineup(Random& dice, const Wildness& wild) {
    Value record = Value::record({{"info", Value::record({{"time", 60}})}});
    record.set("team_l", randomTeam(dice, wild));
    record.set("team_r", randomTeam(dice, wild));
    return record;
}

}  // namespace qv::fight
