// What the other members do while time passes: they donate, fill the shop and empty it, feed the beast, and lords from
// elsewhere ask to be let in or follow an invitation.
#include <algorithm>

#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Names.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/items/Goods.h"

namespace qv {
namespace {

constexpr double kBeat = 1200;  // so often somebody does something
constexpr int kPast = 30;       // beats that a newcomer finds behind him
constexpr std::size_t kLog = 30, kWaiting = 6;

const Value& rules() { return practiceData("guilds"); }
Value pick(const Value& rows, int number) { return rows.at(number % rows.size()); }
void raise(Value record, const std::string& field, double amount) {
    record.set(field, std::max(0.0, record[field].num() + amount));
}

void donate(Value guild, int beat) {
    const double gift = rules()["donation"]["1"]["reward"].num();
    const Value marked = guild["marked"].present() ? guild["marked"] : pick(rules()["sciences"], beat)["sid"];
    raise(guild["sciences"], marked.text(), gift);
    raise(guild, "exp", gift);
    raise(guild, "credit", gift * 4);
}

void provide(Value guild, const Rival& member, int beat) {
    const Value offer = pick(rules()["shop"], mixed(beat, 11));
    if (guild["credit"].num() < offer.at(1).num() * 4 || guildLevel(guild) < offer.at(2).num()) return;
    raise(guild, "credit", -offer.at(1).num());
    raise(guild["stock"], offer.at(0).text(), 1);
    noteTrade(guild, Trade::Provided, member.name, offer.at(0).integer(), beat * kBeat);
}

void buy(Value guild, const Rival& member, int beat) {
    const Value thing = pick(rules()["shop"], mixed(beat, 12)).at(0);
    if (guild["stock"][thing.text()].num() < 2) return;
    raise(guild["stock"], thing.text(), -1);
    noteTrade(guild, Trade::Bought, member.name, thing.integer(), beat * kBeat);
}

void apply(Value guild, int beat) {
    const int rival = 1 + mixed(beat, 13) % kRivals;
    Value waiting = guild["waiting"];
    const bool known = guild["gid"].is(firstGuildOf(rival)) || guild["moved"][std::to_string(rival)].present();
    if (known || waiting.size() >= kWaiting) return;
    for (const Value& other : waiting.rows())
        if (other.is(rival)) return;
    waiting.push(rival);
}

// Most of those who got a letter come, one after another.
void welcome(Call& call, Value guild, int beat) {
    for (const std::string& number : guild["invited"].keys()) {
        const int rival = std::stoi(number);
        if (guild["invited"][number].num() > beat * kBeat) continue;
        guild["invited"].erase(number);
        if (mixed(rival, 14) % 4 == 0 || memberCount(guild) >= placesIn(guild)) continue;
        moveRival(call, guild, rival);
        return;
    }
}

// A leader who stays away for three days hands over to the strongest lord next to him in rank.
void handOver(Call& call, Value guild) {
    constexpr double kAway = 72 * 3600;
    constexpr int kSecond = kLeader - 1;
    Value leader, heir, ranks = guild["members"];
    for (const std::string& uid : ranks.keys()) {
        const Value lord = call.server.world().lord(uid);
        if (ranks[uid].is(kLeader)) leader = lord;
        const bool stronger = lord["userdata"]["t_atk"].num() > heir["userdata"]["t_atk"].num(-1);
        if (ranks[uid].is(kSecond) && stronger) heir = lord;
    }
    const Value last = leader["userdata"]["uid"], next = heir["userdata"]["uid"];
    if (!last.present() || !next.present() || call.server.isConnected(last.integer())) return;
    if (call.now - leader["came"].num(call.now) < kAway) return;
    ranks.set(last.text(), kSecond);
    ranks.set(next.text(), kLeader);
}

// Who gives much rises, where other lords do not decide it.
void promote(Call& call, Value guild) {
    constexpr int kHonour[] = {0, 50, 200, 600};  // for the next rank, by the present one
    Value ranks = guild["members"];
    for (const std::string& uid : ranks.keys())
        if (ranks[uid].is(kLeader)) return;
    const std::string own = call.lord["userdata"]["uid"].text();
    const int rank = ranks[own].integer();
    if (rank == 0 || rank >= kLeader - 1 || done(call.lord, "honour") < kHonour[rank]) return;
    ranks.set(own, rank + 1);
    const Value title = titlesOf(guild).at(kLeader - rank - 1);
    tell(call, "你的捐献大家都看在眼里，等阶变为" + withoutBrackets(title.text()));
}

}  // namespace

void noteGift(Value guild, const std::string& who) {
    const Value boxes = rules()["boxes"];
    const std::size_t box = std::min<std::size_t>(static_cast<std::size_t>(guildLevel(guild)) / 3, boxes.size() - 1);
    std::string text = "[color=#62DAFF]" + withoutBrackets(who) + "[/color] 领取";
    for (const Value& thing : awardFaces(boxes.at(box)).rows())
        text += " [color=#FFD65A]" + thing["name"].text() + "[/color]x" + thing["num"].text();
    if (!guild["gifts"].present()) guild.set("gifts", Value::list());
    guild["gifts"].push(text);
    if (guild["gifts"].size() > kLog) guild["gifts"].eraseAt(0);
}

void noteTrade(Value guild, Trade trade, const std::string& who, int thing, double now) {
    Value log = guild["log"][std::to_string(static_cast<int>(trade))];
    log.push(Value{{"who", who}, {"thing", thing}, {"at", now}});
    if (log.size() > kLog) log.eraseAt(0);
}

void live(Call& call, Value guild) {
    const int now = static_cast<int>(call.now / kBeat);
    if (!guild["beat"].present()) {
        Value stock = Value::record();
        for (const Value& offer : rules()["shop"].rows())
            if (guildLevel(guild) >= offer.at(2).num()) stock.set(offer.at(0).text(), 3);
        guild.merge(
            {{"beat", now - kPast},
             {"stock", stock},
             {"log", {{"1", Value::list()}, {"2", Value::list()}}},
             {"waiting", Value::list()},
             {"guardians", Value::record()},
             {"offered", 0}});
    }
    handOver(call, guild);
    promote(call, guild);
    const std::vector<Rival> members = rivalsIn(guild);
    for (int beat = std::max(guild["beat"].integer(), now - 3 * kPast); beat < now; ++beat) {
        if (beat % 8 == 0) apply(guild, beat);
        welcome(call, guild, beat);
        if (members.empty()) continue;
        const Rival& member = members[static_cast<std::size_t>(mixed(beat, 10)) % members.size()];
        switch (beat % 4) {
            case 0:
                provide(guild, member, beat);
                break;
            case 1:
                buy(guild, member, beat);
                break;
            case 2:
                raise(guild, "offered", 2);
                noteGift(guild, member.name);
                break;
            default:
                donate(guild, beat);
        }
    }
    guild.set("beat", now);
    if (rankOf(call, guild) > 0) call.server.passOn(kMembersLive, call);  // it comes to its members
}

}  // namespace qv
