// The great beast that a guild calls: all members offer for it, a leading one finds a place for it on the map, and who
// has hurt it gets his part when it falls.
#include "practice/server/worldmap/Beasts.h"

#include <algorithm>
#include <cmath>

#include "constant/moneySys.h"
#include "constant/serverApi/guild.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/world.h"
#include "practice/server/Data.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/items/Goods.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/worldmap/Lands.h"
#include "practice/server/worldmap/Onlookers.h"

namespace qv {
namespace {

constexpr std::string_view kOffer = "/guild/offer_boss";
constexpr int kMayCall = 4;

const Value& rules() { return practiceData("guilds"); }
double restOf(const Call& call, const Value& guild) {
    return std::max(0.0, std::ceil(guild["boss_rests"].num() - call.now));
}

// The same beasts on four tabs, each stronger than before.
struct Beast {
    int card = 0, tab = 1, needs = 0;  // level of the guild
    std::string name{};                // empty: there is no such beast
    double power = 0, lasts = 0;
};

Beast beastOf(const Value& card, const Value& tabNumber) {
    constexpr const char* kAdjectives[] = {"", "精英·", "噩梦·", "地狱·"};
    constexpr double kStronger[] = {1, 1.8, 3, 5};
    const int tab = std::clamp(tabNumber.integer(1), 1, 4), row = tab - 1;
    const Value bosses = practiceData("world")["bosses"], rule = bosses[card.text()];
    int order = 0;
    for (const std::string& id : bosses.keys()) order += id < card.text() ? 1 : 0;
    if (!rule.present()) return {};
    return {
        card.integer(),  tab, 3 * row + order, kAdjectives[row] + rule.at(0).text(), rule.at(1).num() * kStronger[row],
        rule.at(2).num()};
}

// Of the one that has been called, as long as it stands on the map.
std::string whereabouts(Call& call, const Value& guild) {
    const Value lands = call.server.world().lands();
    for (const std::string& place : lands.keys()) {
        const Value boss = lands[place]["boss"];
        if (!boss.present() || !boss["gid"].same(guild["gid"]) || boss["until"].num() <= call.now) continue;
        const Point at = pointOf(std::stoi(place));
        return boss["name"].text() + "就在世界地图的" + std::to_string(at.x) + ":" + std::to_string(at.y) +
               "，全体会员都可以去讨伐。\n";
    }
    return "";
}

std::string adviceOn(Call& call, const Value& guild, bool ready) {
    if (restOf(call, guild) > 0) return whereabouts(call, guild) + "冷却以后，再献上刷新卷轴，唤醒下一只。";
    if (ready) return "它已经醒来，在世界地图上选一处地方，把它引出来。";
    return "献上刷新卷轴，唤醒沉睡的Boss。全体会员共同积累进度。\n你有" +
           std::to_string(itemsOf(call.lord, rules()["boss"]["offering"].integer())) + "张刷新卷轴。";
}

Value info(Call& call, const Value& guild) {
    const Value rule = rules()["boss"];
    const double need = rule["need"].num();
    const bool ready = guild["offered"].num() >= need;
    Value data = Value{
        {"type", ready ? 2 : 1},
        {"info_1", adviceOn(call, guild, ready)},
        {"info_2",
         {{"cur_num", std::min(guild["offered"].num(), need)},
          {"need_num", need},
          {"cool_time", restOf(call, guild)}}}};
    if (ready) {
        data.set(
            "info_3", "[color=#FFD65A]" + rankFrom(guild, kMayCall) + "[/color]可以选择Boss，击败它的会员都有奖励。");
        data.set("btn", Value{{"action", 2}});
        return data;
    }
    Value button = itemRow(call.lord, rule["offering"].integer());
    button.merge({{"name", "献 上"}, {"action", 1}, {"url", std::string(kOffer)}, {"need_num", 1}});
    data.set(
        "info_3", Value{{"donate_value", "进度" + rule["each"].text()}, {"guild_exp", "经验5"}, {"honner", "荣誉10"}});
    data.set("btn", button);
    return data;
}

Value offer(Call& call, Value guild) {
    const Value rule = rules()["boss"];
    const int thing = rule["offering"].integer();
    if (restOf(call, guild) > 0) return refuse("它还在休息");
    if (guild["offered"].num() >= rule["need"].num()) {  // by others, since he has opened the page
        tell(call, "它已经醒来，你的卷轴还在");
        return reply(info(call, guild));
    }
    if (itemsOf(call.lord, thing) < 1) return refuseItem(thing);
    addItems(call.lord, thing, -1);
    addMoney(call.lord, moneySys::kCredit, 10);
    guild.set("exp", guild["exp"].num() + 5);
    guild.set("offered", guild["offered"].num() + rule["each"].num());
    tellMembers(call, guild, guild["offered"].num() >= rule["need"].num() ? "公会Boss已经醒来" : "");
    return reply(info(call, guild));
}

Value cards(Call& call, Value guild) {
    Value rows = Value::list();
    const Value bosses = practiceData("world")["bosses"];
    for (const std::string& id : bosses.keys()) {
        const Beast beast = beastOf(id, call.parm["type"]);
        const bool called =
            guild["called"].sameText(id) && guild["called_tab"].is(beast.tab) && restOf(call, guild) > 0;
        Value card =
            Value{{"card_id", beast.card}, {"sub_type", beast.tab}, {"name", beast.name},       {"sort", beast.tab + 1},
                  {"ico", beast.card},     {"blood", beast.power},  {"is_call", called ? 1 : 0}};
        if (guildLevel(guild) < beast.needs) card.set("info", "公会" + std::to_string(beast.needs) + "级开启");
        rows.push(card);
    }
    return reply({{"list", rows}, {"time_info", {{"cool_time", restOf(call, guild)}}}});
}

// What is won against the beasts of a tab, by place among those who hurt it.
Value prizeFor(int tab, std::size_t place) {
    const std::size_t better = place == 0 ? 2 : place < 10 ? 1 : 0;
    return rules()["boxes"].at(std::min<std::size_t>(4, tab - 1 + better));
}

Value awards(Call& call, Value) {
    const int tab = std::clamp(call.parm["sub_type"].integer(1), 1, 4);
    const auto row = [&](const char* title, std::size_t place) {
        return Value{{"title", title}, {"content", awardFaces(prizeFor(tab, place))}};
    };
    return reply(
        {{"award", Value::list({row("参与奖励", 10)})},
         {"award_rank", {{"title", "伤害排名"}, {"content", Value::list({row("第1名", 0), row("前十名", 1)})}}}});
}

// Why he may not call it now; empty: he may.
std::string refusal(Call& call, const Value& guild, const Beast& beast) {
    if (beast.name.empty()) return "没有这样的Boss";
    if (rankOf(call, guild) < kMayCall) return "需要" + rankFrom(guild, kMayCall);
    if (guildLevel(guild) < beast.needs) return "公会等级不足";
    if (restOf(call, guild) > 0) return "它还在休息";
    return guild["offered"].num() < rules()["boss"]["need"].num() ? "召唤进度不足" : "";
}

// Leads to the map. What was offered is spent there, once the beast has its place.
Value choose(Call& call, Value guild) {
    const std::string why = refusal(call, guild, beastOf(call.parm["card_id"], call.parm["sub_type"]));
    return why.empty() ? call.server.passOn(serverApi::world_init_map, call) : refuse(why);
}

void appear(Call& call, Value guild, const Beast& beast, int place) {
    guild.merge(
        {{"offered", 0},
         {"called", beast.card},
         {"called_tab", beast.tab},
         {"boss_rests", call.now + rules()["boss"]["hours"].num() * 3600}});
    guild.erase("boss_woke");
    call.server.world().lands().set(
        std::to_string(place), Value{
                                   {"boss", Value{
                                                {"card", beast.card},
                                                {"tab", beast.tab},
                                                {"name", beast.name},
                                                {"power", beast.power},
                                                {"lev", 5 * beast.tab},
                                                {"uid", call.lord["userdata"]["uid"]},
                                                {"gid", guild["gid"]},
                                                {"blood", 100},
                                                {"hurt", Value::record()},
                                                {"struck", call.now},
                                                {"lasts", beast.lasts},
                                                {"until", call.now + beast.lasts}}}});
    const Point at = pointOf(place);
    tellMembers(call, guild, beast.name + "出现在" + std::to_string(at.x) + ":" + std::to_string(at.y));
    also(call, "world", Value{{"new_build", landRecord(call, place)}});
    showToOthers(call, place);
}

Value summon(Call& call, Value guild) {
    const Beast beast = beastOf(call.parm["card_id"], call.parm["sub_type"]);
    const int place = placeNamed(call);
    if (const std::string why = refusal(call, guild, beast); !why.empty()) return refuse(why);
    if (!isFree(call, place)) return refuse("这里放不下它");
    appear(call, guild, beast, place);
    return reply(Value::record());
}

void shareOut(Call& call, const Value& boss) {
    std::vector<std::pair<double, int>> hunters;
    for (const std::string& uid : boss["hurt"].keys()) hunters.emplace_back(boss["hurt"][uid].num(), std::stoi(uid));
    std::ranges::sort(hunters, std::greater());
    for (std::size_t place = 0; place < hunters.size(); ++place) {
        const auto [hurt, uid] = hunters[place];
        const Value letter = Value{
            {"tab", kNews},
            {"title", "讨伐奖励"},
            {"face", Value::list({9, 53})},
            {"award", prizeFor(boss["tab"].integer(1), place)},
            {"content", Value::list({Value{
                            {"type", 11},
                            {"title", boss["name"]},
                            {"content", Value::list(
                                            {Value{{"title", "你的伤害"}, {"content", numberText(hurt) + "%"}},
                                             Value{{"title", "会友的伤害"}, {"content", numberText(100 - hurt) + "%"}},
                                             Value{{"title", "伤害排名"}, {"content", std::to_string(place + 1)}}})},
                            {"blood", {{"content", 0}}},
                            {"face", {{"ico", boss["card"]}}}}})}};
        const Value lord = call.server.world().lord(uid);
        if (lord.same(call.lord))
            put(call, letter);
        else
            call.server.happen(lord, [&](Call& there) { return put(there, letter), Value(); });
    }
}

// Whoever leads calls it. Where no lord may, the others do within the hour, where he can reach it; where those who may
// stay away, they wait for a day.
void callBeast(Call& call, Value guild) {
    constexpr double kHour = 3600;
    constexpr int kNearest = 4, kFarthest = 12;
    if (!bossWaits(guild, call.now)) return;
    if (!guild["boss_woke"].present()) guild.set("boss_woke", call.now);
    const std::vector<Rival> rivals = rivalsIn(guild);
    const bool isLed = std::ranges::any_of(
        guild["members"].keys(), [&](const std::string& uid) { return guild["members"][uid].num() >= kMayCall; });
    if (rivals.empty() || call.now - guild["boss_woke"].num() < (isLed ? 24 : 0.75) * kHour) return;
    Beast strongest;
    const Value bosses = practiceData("world")["bosses"];
    for (const std::string& id : bosses.keys())
        if (const Beast beast = beastOf(id, 1); beast.needs <= guildLevel(guild) && beast.power > strongest.power)
            strongest = beast;
    const int home = homeOf(call, {call.lord, 0});
    for (int far = kNearest; far <= kFarthest; ++far)
        for (const int place : ringAround(home, far)) {
            if (!isFree(call, place)) continue;
            appear(call, guild, strongest, place);
            return tell(call, rivals.front().name + "召唤了" + strongest.name + "，就在你的城附近");
        }
}

}  // namespace

bool bossWaits(const Value& guild, double now) {
    return guild["offered"].num() >= rules()["boss"]["need"].num() && guild["boss_rests"].num() <= now;
}

// The other members have struck too since the last time, but leave him the end. What is less than one per cent counts
// as one now and then.
double hurtBeast(Call& call, Value boss, double share) {
    constexpr double kEachMinute = 0.02;  // per cent, of each member
    const double left = boss["blood"].num(), own = std::min(left, std::floor(100 * share + randomBelow(100) / 100.0));
    const double minutes = std::max(0.0, call.now - boss["struck"].num(call.now)) / 60;
    const double members = static_cast<double>(rivalsIn(guildOf(call, boss["gid"].integer())).size());
    const double others = std::clamp(std::floor(minutes * members * kEachMinute), 0.0, std::max(0.0, left - own - 1));
    const std::string uid = call.lord["userdata"]["uid"].text();
    Value hurt = recordIn(boss, "hurt");
    hurt.set(uid, hurt[uid].num() + own);
    boss.merge({{"blood", left - own - others}, {"struck", call.now}});
    if (own == left) shareOut(call, boss);
    return own;
}

void beasts(Server& server) {
    server.on(kMembersLive, [](Call& call) { return callBeast(call, ownGuild(call)), Value(); });
    server.on(
        serverApi::guild_guild_boss_info, inGuild([](Call& call, Value guild) { return reply(info(call, guild)); }));
    server.on(kOffer, inGuild(offer));
    server.on(serverApi::guild_boss_call_list, inGuild(cards));
    server.on(serverApi::guild_boss_call_info, inGuild(awards));
    server.on(serverApi::guild_confirm_do_boss_call, inGuild(choose));
    server.on(serverApi::guildboss_call, inGuild(summon));
}

}  // namespace qv
