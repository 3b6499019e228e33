// The two line-ups of a battle, read once from the server's record into plain numbers.
// Names are those of the record. Every number is finite and within sane bounds from here on.
#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/Value.h"
#include "battle/Buffers.h"
#include "battle/Field.h"

namespace qv::fight {

// `role_type` of heroes and their armies, `army_type` of soldiers.
enum class Kind : std::uint8_t { None, Infantry, Archers, Cavalry, Mages };
constexpr bool isMelee(Kind kind) { return kind == Kind::Infantry || kind == Kind::Cavalry; }

struct Stats {
    double blood = 0, natk = 0, satk = 0, pdef = 0, mdef = 0;
    double damage = 0, r_damage = 0, undamage = 0, r_undamage = 0;
    double crit = 0, r_crit = 0, r_crit_damage = 0, tenacity = 0;
    double hit = 0, dodge = 0, block = 0, broken = 0, attack_speed = 0;
};

enum class AttackType : std::uint8_t { Plain, Physical, Magic, Restoring };

// When a unit makes its great attack: every `num` seconds, after `num` normal attacks, or with chance `num`.
struct SkillCondition {
    enum Type : std::uint8_t { Never, Time, Count, Chance } type = Never;
    double num = 0;
};

struct AttackRecord {
    int attack = 0;      // skill id; 0: a strike without an effect
    std::string name{};  // shown over whoever casts it
    AttackType attack_type = AttackType::Plain;
    int attack_tag = 0;  // rule of target choice
    double patk_min = 0, patk_max = 0;
    double atkzone_w = 0, atkzone_h = 0;
    SkillCondition condition;
    std::optional<std::pair<int, int>> attack_num;  // lowest and highest number of targets
};

struct UnitRecord {
    Kind kind = Kind::None;
    std::string name, ico, bid;
    int num = 0, rows = 0, cols = 0;  // soldiers and their block
    int race = 1, level = 0;
    double ani_scale = 1;
    bool fx = false, blood_disable = false, super = false;
    Stats base;
    AttackRecord attack_1, attack_2;
    std::array<std::vector<Buffer>, static_cast<std::size_t>(Moment::Count)> buffers;

    const std::vector<Buffer>& at(Moment moment) const { return buffers[static_cast<std::size_t>(moment)]; }
    int soldiers() const;  // that really stand in the block
};

// One army: a hero and his soldiers on one cell of the formation.
struct Entry {
    int position = 0;                                      // 1 to 9
    int column() const { return (position - 1) / 3 + 1; }  // 1 is nearest the middle of the field
    int row() const { return (position - 1) % 3 + 1; }     // 1 is the top
    UnitRecord hero;
    std::optional<UnitRecord> army;
    double speed = 0, attack_range_min = 0, attack_range_max = 0;
};

struct Info {
    double time = 300;
    int stage = -1;
    Value stage_id;
    int bg = 1;
    std::string name_l, name_r, skip_info;
    bool speed_show = false, skip_show = false, skip_enable = false;
    int speed_limit = 1, skip_num = 0;
    Side own = Side::Left;  // of whoever looks on: the lord of a raided city sees the raid from its right
};

struct FightRecord {
    Info info;
    int stage_type = 0;
    Value flag;                               // goes back to the server as it came
    std::array<std::vector<Entry>, 2> teams;  // in the order of the record

    const std::vector<Entry>& team(Side side) const { return teams[static_cast<std::size_t>(side)]; }
};

struct ReadRecord {
    std::shared_ptr<const FightRecord> record;  // empty: refused
    std::string refusal;
    std::vector<std::string> notes;  // what was left out, and where
};
ReadRecord readFightRecord(const Value&);

}  // namespace qv::fight
