// What happened in a battle, in order of time. The rules only tell; who draws may miss any of it.
// Places, facing and blood are not told but read from the battle's units after every advance.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "battle/Effects.h"
#include "battle/FightRecord.h"

namespace qv::fight {

using UnitId = int;  // place in BattleSim::units(); −1: none
using ArmyId = int;  // place in BattleSim::armies(); −1: none

enum class Pose : std::uint8_t { Stand, Run, Attack, Dead };

struct Event {
    enum Kind : std::uint8_t {
        Play,       // unit, pose; seconds of one pass
        Blood,      // unit; value asked for, share of its blood left; other: who dealt it; id: skill of a great attack
        SideBlood,  // side; share of its blood left, 0 to 100
        Text,       // unit; name of the picture "skill/buffer/ef_<name>.png"
        MarkerOn,   // unit, marker
        MarkerOff,
        Shot,        // unit shoots at other: troop skill id, from and to in the target's own coordinates, arc, seconds
        CastBegin,   // unit, other: the enemy; id: number of the cast, see BattleSim::cast
        CastStrike,  // what the cast launches begins: plan it now, as everybody stands
        CastCancel,  // the caster fell before its launch
        Died,        // unit; other: who killed it
        Revived,
        ArmyFell,  // id: army; unit: the last of it; other: who killed him
        Clock,     // id: seconds left
        Finished   // BattleSim::outcome is there
    };
    Kind kind;
    Side side = Side::Left;
    Pose pose = Pose::Stand;
    Marker marker = Marker::None;
    bool arc = false;
    double at = 0;  // seconds since the start
    UnitId unit = -1, other = -1;
    int id = 0;
    double value = 0, share = 0, seconds = 0;
    std::string_view name{};
    Point from{}, to{};
};

// Whom an attack hits, and at which armies a great attack is drawn.
struct TargetSet {
    bool chosen = false;          // false: the rule found nobody to ask
    bool armies = false;          // the list holds armies, else units
    std::vector<int> list;        // take the damage
    bool drawnElsewhere = false;  // false: drawn at the list itself
    std::vector<ArmyId> drawnAt;
};

struct Cast {
    int skill = 0;  // 0 or unknown: no effect, damage at once
    UnitId caster = -1, enemy = -1;
    TargetSet targets;
    double damageAt = 0;  // seconds from its beginning
};

}  // namespace qv::fight
