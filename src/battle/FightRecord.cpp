#include "battle/FightRecord.h"

#include <algorithm>
#include <cmath>

namespace qv::fight {

namespace {

constexpr double kMost = 1e12;     // of any plain number; sums of these stay exact
constexpr double kMostRate = 1e4;  // of any fraction
constexpr double kLongest = 3600;  // seconds of any time

double number(const Value& record, std::string_view key, double otherwise, double low, double high) {
    const double value = record[key].num(otherwise);
    return std::isnan(value) ? otherwise : std::clamp(value, low, high);
}

int whole(const Value& record, std::string_view key, int otherwise, int low, int high) {
    return static_cast<int>(std::floor(number(record, key, otherwise, low, high)));
}

// Art ids become names of files, so only plain ones count.
std::string artId(const Value& value) {
    std::string id = value.text();
    const bool plain = std::ranges::all_of(id, [](unsigned char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_';
    });
    return plain && id.size() <= 32 ? id : "";
}

// Skill ids count only as whole numbers; the same digits as text find no skill.
int skillId(const Value& value) {
    const double id = value.isNumber() ? value.num() : 0;
    return id > 0 && id < 1e6 && id == std::floor(id) ? static_cast<int>(id) : 0;
}

Stats readStats(const Value& base, const std::string& place, std::vector<std::string>& notes) {
    static constexpr std::pair<const char*, double Stats::*> plain[] = {
        {"blood", &Stats::blood},       {"natk", &Stats::natk},
        {"satk", &Stats::satk},         {"pdef", &Stats::pdef},
        {"mdef", &Stats::mdef},         {"damage", &Stats::damage},
        {"crit", &Stats::crit},         {"undamage", &Stats::undamage},
        {"tenacity", &Stats::tenacity}, {"hit", &Stats::hit},
        {"dodge", &Stats::dodge},       {"block", &Stats::block},
        {"broken", &Stats::broken},     {"attack_speed", &Stats::attack_speed}};
    static constexpr std::pair<const char*, double Stats::*> rates[] = {
        {"r_damage", &Stats::r_damage},
        {"r_undamage", &Stats::r_undamage},
        {"r_crit", &Stats::r_crit},
        {"r_crit_damage", &Stats::r_crit_damage}};
    Stats stats;
    for (const auto& [name, field] : plain) {
        stats.*field = number(base, name, 0, -kMost, kMost);
        const bool written = base[name].present() && std::isnan(base[name].num(std::nan("")));
        if (written) notes.push_back(place + ": `" + name + "` is no number");
    }
    for (const auto& [name, field] : rates) stats.*field = number(base, name, 0, -kMostRate, kMostRate);
    stats.blood = std::max(stats.blood, 0.0);
    return stats;
}

AttackRecord readAttack(const Value& value, bool super) {
    AttackRecord attack;
    attack.attack = skillId(value["attack"]);
    attack.name = value["name"].text();
    const int type = whole(value, "attack_type", 0, 0, 4);
    attack.attack_type = type <= 3 ? static_cast<AttackType>(type) : AttackType::Plain;
    attack.attack_tag = whole(value, "attack_tag", 0, 0, 9999);
    attack.patk_min = number(value, "patk_min", 0, 0, 1e6);
    attack.patk_max = number(value, "patk_max", 0, 0, 1e6);
    attack.atkzone_w = number(value, "atkzone_w", 0, 0, 1e5);
    attack.atkzone_h = number(value, "atkzone_h", super ? attack.atkzone_w : 0, 0, 1e5);
    if (!super) return attack;
    const Value condition = value["condition"];
    if (condition["type"].present() && condition["num"].present()) {
        const int when = whole(condition, "type", 0, 0, 4);
        if (when >= 1 && when <= 3) attack.condition.type = static_cast<SkillCondition::Type>(when);
        attack.condition.num = number(condition, "num", 0, 0, kLongest);
    }
    if (value["attack_num_min"].present() && value["attack_num_max"].present())
        attack.attack_num = {whole(value, "attack_num_min", 0, 0, 1000), whole(value, "attack_num_max", 0, 0, 1000)};
    return attack;
}

Buffer readBuffer(const BufferKind& kind, const Value& config) {
    Buffer buffer{.kind = &kind};
    buffer.rand = number(config, "rand", 0, 0, 1);
    buffer.time = number(config, "time", 0, 0, kLongest);
    buffer.freq = whole(config, "freq", 0, 0, 100);
    buffer.num = whole(config, "num", -1, -1, 100);
    for (std::size_t i = 0; i < kind.fields.size(); ++i) {
        const BufferField& field = kind.fields[i];
        buffer.values[i] =
            field.name.empty() ? field.otherwise : number(config, field.name, field.otherwise, -kMost, kMost);
        if (field.name.starts_with("r_")) buffer.values[i] = std::clamp(buffer.values[i], -kMostRate, kMostRate);
    }
    return buffer;
}

// Sorts buffers by their moments. Those for both kinds of attack (31 to 34) stand before the others.
void readBuffers(UnitRecord& unit, const Value& skill, const std::string& place, std::vector<std::string>& notes) {
    for (const bool common : {true, false}) {
        for (std::size_t i = 0; i < skill.size(); ++i) {
            const Value row = skill.at(i);
            const int cond = whole(row, "cond", 0, 0, 99);
            if ((cond >= 31 && cond <= 34) != common) continue;
            const std::string func = row["func"].text();
            const BufferKind* kind = findBuffer(func);
            if (!kind) {
                notes.push_back(place + ": no buffer is called \"" + func.substr(0, 40) + "\"");
                continue;
            }
            const Buffer buffer = readBuffer(*kind, row["config"]);
            const auto add = [&](int moment) { unit.buffers[static_cast<std::size_t>(moment)].push_back(buffer); };
            if (cond == 1) add(0);
            if ((cond >= 11 && cond <= 14) || common) add(cond % 10);
            if ((cond >= 21 && cond <= 24) || common) add(cond % 10 + 4);
        }
    }
}

UnitRecord readUnit(const Value& value, bool hero, const std::string& place, std::vector<std::string>& notes) {
    UnitRecord unit;
    const int kind = whole(value, hero ? "role_type" : "army_type", hero ? 0 : 1, 0, 5);
    if (kind <= 4) unit.kind = static_cast<Kind>(kind == 0 && !hero ? 1 : kind);
    unit.name = value["name"].text();
    unit.ico = artId(value["ico"]);
    if (hero && unit.ico.empty()) unit.ico = "101";  // who stands in for every hero without a figure
    unit.bid = artId(value["bid"]);
    unit.num = whole(value, "num", 0, 0, 1000);
    unit.rows = whole(value["form"], "row", 0, 0, 1000);
    unit.cols = whole(value["form"], "col", 0, 0, 1000);
    unit.race = whole(value, "race", 1, 0, 99);
    unit.level = whole(value, "level", 0, 0, 1000000);
    unit.ani_scale = number(value, "ani_scale", 1, 0, 20);
    if (unit.ani_scale <= 0) unit.ani_scale = 1;
    unit.fx = value["fx"].num() == 1;
    unit.blood_disable = value["blood_disable"].num() == 1;
    unit.super = value["super"].num() == 1;
    unit.base = readStats(value["base"], place, notes);
    unit.attack_1 = readAttack(value["attack_1"], false);
    unit.attack_2 = readAttack(value["attack_2"], true);
    readBuffers(unit, value["skill"], place, notes);
    return unit;
}

std::vector<Entry> readTeam(const Value& team, const char* name, std::vector<std::string>& notes) {
    std::vector<Entry> entries;
    std::array<bool, 10> taken{};
    for (std::size_t i = 0; i < team.size(); ++i) {
        const Value value = team.at(i);
        if (!value.present() || value.isFalse()) continue;  // an empty place of the formation
        const std::string place = std::string(name) + ", entry " + std::to_string(i + 1);
        const double position = value["position"].num();
        if (!(position >= 1 && position <= 9) || position != std::floor(position)) {
            notes.push_back(place + ": left out, `position` is not 1 to 9");
            continue;
        }
        const auto cell = static_cast<std::size_t>(position);
        if (taken[cell]) {
            notes.push_back(place + ": left out, position " + std::to_string(cell) + " is taken");
            continue;
        }
        Entry entry{.position = static_cast<int>(cell)};
        entry.hero = readUnit(value["hero"], true, place + ", hero", notes);
        if (!value["hero"].present() || entry.hero.kind == Kind::None) {
            notes.push_back(place + ": left out, its hero leads no kind of army");
            continue;
        }
        if (value["army"].present()) entry.army = readUnit(value["army"], false, place + ", army", notes);
        entry.speed = number(value, "speed", 0, 0, 1000);
        entry.attack_range_min = number(value, "attack_range_min", 0, 0, 1e5);
        entry.attack_range_max = number(value, "attack_range_max", 0, 0, 1e5);
        taken[cell] = true;
        entries.push_back(std::move(entry));
    }
    return entries;
}

Info readInfo(const Value& value) {
    Info info;
    info.time = number(value, "time", 300, 0, kLongest);
    info.stage = whole(value, "stage", -1, -1, 1000000);
    info.stage_id = value["stage_id"];
    info.bg = whole(value, "bg", 1, 0, 1000000);
    info.name_l = value["name_l"].text();
    info.name_r = value["name_r"].text();
    info.speed_show = value["speed_show"].num() == 1;
    info.speed_limit = whole(value, "speed_limit", 1, 1, 3);
    info.skip_show = value["skip_show"].num() == 1;
    info.skip_enable = value["skip_enable"].num() == 1;
    info.skip_num = whole(value, "skip_num", 0, 0, 1000000000);
    info.skip_info = value["skip_info"].text();
    if (value["defends"].num() == 1) info.own = Side::Right;
    return info;
}

}  // namespace

int UnitRecord::soldiers() const { return std::min({num, rows * cols, kMostSoldiers}); }

ReadRecord readFightRecord(const Value& value) {
    ReadRecord read;
    if (!value.isRecord()) {
        read.refusal = "the line-up is not a record";
        return read;
    }
    auto record = std::make_shared<FightRecord>();
    record->info = readInfo(value["info"]);
    record->stage_type = whole(value, "stage_type", 0, 0, 1000000);
    record->flag = value["flag"];
    if (value["team_l"].present() && value["team_r"].present()) {
        record->teams[0] = readTeam(value["team_l"], "team_l", read.notes);
        record->teams[1] = readTeam(value["team_r"], "team_r", read.notes);
    } else {
        read.notes.push_back("a side is missing: no army on either side");
    }
    read.record = std::move(record);
    return read;
}

}  // namespace qv::fight
