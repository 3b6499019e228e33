#include "practice/server/worldmap/Alarms.h"

#include <algorithm>
#include <cmath>

#include "practice/server/Names.h"
#include "practice/server/arena/Rivals.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/worldmap/Raids.h"

namespace qv {
namespace {

Value attackRecord(Value attacker, Value victim, int id, double left, double lasts) {
    attacker.merge({{"attack_type", 1}, {"name", coloured(attacker["name"].text(), "#FF6A52")}});
    victim.merge({{"attack_type", 2}, {"name", coloured(victim["name"].text(), "#62DAFF")}});
    return Value{
        {"record_type", 1},
        {"queue_id", id},
        {"attack_type", 2},
        {"title", "会友的城市即将遭到攻击"},
        {"use_time", std::max(0.0, std::ceil(left))},
        {"total_time", lasts},
        {"status_show", "行军中"},
        {"user_1", attacker},
        {"user_2", victim}};
}

Value fighting(Value face, const std::string& name, double power) {
    face.merge({{"name", name}, {"gc", "战力 " + numberText(std::floor(power))}});
    return face;
}

// As the lord who reads it sees it.
std::string alarm(const Value& reader, const Value& victim, const Threat& threat) {
    if (victim.same(reader)) return "你的城市即将遭到攻击";
    const bool own = reader["userdata"]["nickname"].text() == threat.name;
    return own ? "你的部队正在进军" : "会友的城市即将遭到攻击";
}

// What the members of this world have to fear.
void addThreats(Call& call, const Value& guild, Value rows) {
    for (const std::string& uid : guild["members"].keys()) {
        const Value lord = call.server.world().lord(uid), user = lord["userdata"];
        if (!lord.present()) continue;
        const Call there = call.server.callOf(lord);
        for (const Threat& threat : threatsTo(there)) {
            Value row = attackRecord(
                fighting(threat.face.copy(), threat.name, threat.power),
                fighting(user["face"].copy(), user["nickname"].text(), defenceOf(there, call.now)), 700000 + threat.id,
                threat.until - call.now, threat.lasts);
            row.set("title", alarm(call.lord, lord, threat));
            rows.push(row);
        }
    }
}

// A city of one of the computer's members that somebody marches on, now and then.
Value attackNearby(Call& call, Value guild) {
    constexpr double kMarches = 900;
    const int slot = static_cast<int>(call.now / kMarches);
    const std::vector<Rival> members = rivalsIn(guild);
    const Rival attacker = rivalOf(1 + mixed(slot, 21) % kRivals);
    if (members.empty() || slot % 3 == 0 || guild["gid"].is(guildOfRival(call, attacker.number))) return {};
    if (!guild["attacked"]["slot"].is(slot)) {  // it stays his city, whoever comes or goes meanwhile
        const Rival chosen = members[static_cast<std::size_t>(mixed(slot, 22)) % members.size()];
        guild.set("attacked", Value{{"slot", slot}, {"rival", chosen.number}});
    }
    const Rival victim = rivalOf(guild["attacked"]["rival"].integer());
    if (!isIn(guild, victim.number)) return {};
    const auto side = [](const Rival& rival) { return fighting(rivalFace(rival), rival.name, powerOf(rival)); };
    return attackRecord(side(attacker), side(victim), 600000 + slot, (slot + 1) * kMarches - call.now, kMarches);
}

}  // namespace

void addAlarms(Call& call, const Value& guild, Value rows) {
    addThreats(call, guild, rows);
    if (const Value attack = attackNearby(call, guild); attack.present()) rows.push(attack);
}

}  // namespace qv
