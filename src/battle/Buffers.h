// The kinds of buffers: what each reads from the record, whom it touches and what it changes.
// A new buffer that only changes values is one more row of the table.
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string_view>

#include "battle/Effects.h"

namespace qv::fight {

// The moments at which buffers fire; `cond` of a record names one of them or two (31 to 34).
enum class Moment : std::uint8_t {
    Start,
    NormalAttackBefore,
    NormalHurtBefore,
    NormalHurtAfter,
    NormalAttackAfter,
    SuperAttackBefore,
    SuperHurtBefore,
    SuperHurtAfter,
    SuperAttackAfter,
    Count
};

// What a kind of buffer does when it fires.
enum class Act : std::uint8_t {
    Lasting,     // adds its values to the units in reach until the battle ends
    Replacing,   // the same, but the last firing counts
    Control,     // great attacks: a timed state on the heroes hit
    OverTime,    // blood lost in steps by the heroes hit
    Immunity,    // great attacks: a mark on the holder
    Clearing,    // takes markers off the heroes hit
    HeroState,   // great attacks: a timed state on the holder
    HeroStates,  // the same on `num` heroes of the holder's side
    DFight,
    Pblood,
    Crazy,
    Bloodthirsty,
    Radical,
    Lighthouse,
    Chains,
    Puncture,
    Thickskin,
    Qiaobu,
    Rlife,
    Suckblood,
    Scure,
    Gpunish,
    Deadall,
    Light,
    Aim,
    Clife,
    Thornshield,
    Invinaura
};

enum class Reach : std::uint8_t {
    Holder,
    Hero,         // of the holder's army
    Soldiers,     // of the holder's army, without the hero
    AllSoldiers,  // the same, whether the army still stands or not
    Army          // every unit of it
};

struct BufferField {
    std::string_view name;  // in `config`; without a name the value is `otherwise`
    Mod mod = Mod::None;
    double otherwise = 0;
};

struct BufferKind {
    std::string_view key;  // `func` of the record
    Act act;
    std::array<BufferField, 3> fields{};
    Reach reach = Reach::Holder;
    std::string_view text{};  // shown on every unit that it changes
    Marker marker = Marker::None;
    Mark mark = Mark::Aim;
    std::array<Marker, 6> clears{};
};

const BufferKind* findBuffer(std::string_view key);
std::span<const BufferKind> allBuffers();

// One buffer that a unit carries into battle.
struct Buffer {
    const BufferKind* kind = nullptr;
    double rand = 0;  // chance at each moment
    double time = 0;  // seconds
    int freq = 0;     // steps of damage over time
    int num = 0;      // heroes chosen; −1 when the record does not say
    std::array<double, 3> values{};
};

}  // namespace qv::fight
