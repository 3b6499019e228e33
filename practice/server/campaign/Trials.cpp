#include "practice/server/campaign/Trials.h"

#include "battle/Buffers.h"
#include "battle/EffectTable.h"
#include "practice/server/army/Battles.h"

namespace qv {
namespace {

struct Place {
    int cell, hero, troop, soldiers;
};

// Nine armies against eight; the dead are many, but of a lower level.
constexpr Place kOwn[] = {{1, 112, 106, 20}, {2, 105, 303, 12}, {3, 111, 304, 12}, {4, 403, 103, 20}, {5, 101, 102, 20},
                          {6, 108, 104, 20}, {7, 104, 203, 20}, {8, 103, 402, 12}, {9, 922, 202, 20}};
constexpr Place kFoes[] = {{1, 208, 122, 20}, {2, 205, 123, 20}, {3, 301, 342, 12}, {4, 215, 121, 20},
                           {5, 309, 142, 20}, {7, 212, 222, 20}, {8, 214, 422, 12}, {9, 223, 221, 20}};

template <class Places>
std::vector<Fighter> fighters(const Places& places, int level, std::size_t most) {
    std::vector<Fighter> all;
    for (const Place& place : places) {
        if (all.size() == most) break;
        all.push_back(
            {place.cell,
             {},
             Value{{"cid", place.hero}, {"level", level}, {"star", 2}, {"qty", Value::list()}},
             place.troop,
             place.soldiers});
    }
    return all;
}

// A buffer with values that a server might send, at the moment of its kind.
Value bufferRecord(const fight::BufferKind& kind) {
    constexpr int kStart = 1, kAfterGreatAttack = 24;
    Value config{{"rand", 1}, {"time", 4}, {"freq", 4}, {"num", 2}};
    for (const fight::BufferField& field : kind.fields)
        if (!field.name.empty()) config.set(field.name, field.name.starts_with("r_") ? 0.2 : 20);
    const bool lasts = kind.marker == fight::Marker::None && kind.mark == fight::Mark::Aim;
    return Value{{"cond", lasts ? kStart : kAfterGreatAttack}, {"func", std::string(kind.key)}, {"config", config}};
}

}  // namespace

Value startTrial(Call& call, const std::string& kind, const std::string& what) {
    const bool whole = kind == "grand";
    const std::size_t most = whole ? 9 : 3;
    BattlePlan plan{.kind = "trial", .stageType = 1, .stageId = 101, .background = 1, .enemy = "练兵场"};
    plan.own = fighters(kOwn, 30, most);
    plan.foes = fighters(kFoes, 27, most);
    if (kind == "skill") {
        const int skill = static_cast<int>(Value(what).num());
        if (!fight::findCast(skill)) return refuse("没有这个绝技");
        plan.greatAttack = Value{{"attack", skill}, {"condition", {{"type", 2}, {"num", 1}}}};
    } else if (kind == "buffer") {
        const fight::BufferKind* buffer = fight::findBuffer(what);
        if (!buffer) return refuse("没有这个效果");
        plan.buffer = bufferRecord(*buffer);
        plan.greatAttack = Value{{"condition", {{"type", 2}, {"num", 1}}}};
    } else if (!whole) {
        return refuse("grand, skill NUMBER, buffer NAME");
    }
    return startBattle(call, "1", plan);
}

void trials(Server& server) {
    onReport(server, "trial", [](Call& call, const Report& report) {
        return reply({{"stage_type", 1}, {"result", spoils(call, report, 3, 0, 0)}});
    });
}

}  // namespace qv
