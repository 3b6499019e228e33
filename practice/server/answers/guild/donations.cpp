// What members give for their guild's sciences, and what these give them.
#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "constant/faceKind.h"
#include "constant/serverApi/guild.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/talk/Letters.h"

namespace qv {
namespace {

constexpr const char* kHonour = "50";
constexpr int kMayMark = 3, kCreditEach = 4;  // credit for each point of honour

const Value& rules() { return practiceData("guilds"); }

Value donationRules(bool special) { return rules()["donation"][special ? "2" : "1"]; }
int donationsLeft(const Call& call, bool special) {
    return std::max(
        0, donationRules(special)["a_day"].integer() - doneToday(call.lord, special ? "donate2" : "donate1", call.now));
}
Value donationCount(const Call& call, bool special) {
    return Value{
        {"max", donationRules(special)["a_day"]},
        {"value", donationsLeft(call, special)},
        {"retime", 86400},
        {"remain", 0}};
}

Value scienceRecord(const Value& guild, const Value& kind) {
    const int level = guildScience(guild, kind["sid"].integer());
    const double step = rules()["step"].num(), share = kind["share"].num() * 100;
    const auto offer = [](bool special) {
        const Value cost = donationRules(special)["cost"], reward = donationRules(special)["reward"];
        return Value::record(
            {{"cost_props",
              {{"type", std::stoi(cost.at(0).text())},
               {"money_type", std::stoi(cost.at(0).text())},
               {"num", cost.at(1)}}},
             {"reward", {{"guild_exp", reward}, {"honner", reward}, {"guild_credit", kCreditEach * reward.num()}}}});
    };
    return Value{
        {"sid", kind["sid"]},
        {"name", kind["name"]},
        {"level", level},
        {"desc", kind["desc"]},
        {"type", faceKind::kScience},
        {"ico", kind["ico"]},
        {"is_unlock", 1},
        {"priority", guild["marked"].sameText(kind["sid"]) ? 1 : 0},
        {"exp", std::fmod(guild["sciences"][kind["sid"].text()].num(), step)},
        {"max_exp", step},
        {"curr_value", numberText(share * level) + "%"},
        {"next_value", numberText(share * (level + 1)) + "%"},
        {"general_upgrade", offer(false)},
        {"special_upgrade", offer(true)}};
}

Value scienceOf(const Value& sid) { return entryWith(rules()["sciences"], "sid", sid); }

std::string markedText(const Value& guild) {
    const Value marked = scienceOf(guild["marked"]);
    return "本周优先：" + (marked.present() ? marked["name"].text() : "随意");
}

Value sciences(Call& call, Value guild) {
    const int category = call.parm["type"].integer(1);
    Value rows = Value::list();
    for (const Value& row : rules()["sciences"].rows())
        if (row["category"].is(category)) rows.push(scienceRecord(guild, row));
    return reply(
        {{"type", category},
         {"guild_science_list", rows},
         {"normal", donationCount(call, false)},
         {"spacial", donationCount(call, true)},
         {"info", markedText(guild)},
         {"tips", "捐献让公会科技升级，全体会员受益。每次捐献都会得到公会荣誉，可以在公会商店换取物品。"}});
}

// Weeks end on Sundays at 23:00 in China.
constexpr double kDay = 86400, kFirstSunday = 3 * kDay + 15 * 3600;
int weekOf(double now) { return static_cast<int>(std::floor((now - kFirstSunday) / (7 * kDay))); }

void noteWeek(Call& call, const Value& guild, double honour) {
    call.lord.set("donated_to", guild["gid"]);
    Value weeks = recordIn(call.lord, "donated");
    const std::string week = std::to_string(weekOf(call.now));
    weeks.set(week, weeks[week].num() + honour);
}

Value donate(Call& call, Value guild) {
    const Value kind = scienceOf(call.parm["sid"]);
    const bool special = call.parm["pay_type"].text() == "1";
    const Value donation = donationRules(special);
    if (!kind.present()) return refuse("没有这项科技");
    if (donationsLeft(call, special) == 0) return refuse("今天的捐献次数已经用完");
    if (!pay(call.lord, donation["cost"].at(0).text(), donation["cost"].at(1).num()))
        return refuseMoney(donation["cost"].at(0).text());
    did(call, special ? "donate2" : "donate1");
    did(call, "honour", donation["reward"].integer());
    noteWeek(call, guild, donation["reward"].num());
    addMoney(call.lord, kHonour, donation["reward"].num());
    guild.set("exp", guild["exp"].num() + donation["reward"].num());
    guild.set("credit", guild["credit"].num() + kCreditEach * donation["reward"].num());
    guild["sciences"].set(kind["sid"].text(), guild["sciences"][kind["sid"].text()].num() + donation["reward"].num());
    tellMembers(call, guild);
    return reply(
        {{"guild_science_list", Value::list({scienceRecord(guild, kind)})},
         {"normal", donationCount(call, false)},
         {"spacial", donationCount(call, true)}});
}

Value mark(Call& call, Value guild) {
    if (rankOf(call, guild) < kMayMark) return refuse(rankFrom(guild, kMayMark) + "才能标记");
    if (!scienceOf(call.parm["sid"]).present()) return refuse("没有这项科技");
    const bool marked = guild["marked"].sameText(call.parm["sid"]);
    guild.set("marked", marked ? Value() : call.parm["sid"]);
    tellMembers(call, guild, markedText(guild));
    return reply({{"priority", marked ? 0 : 1}, {"info", markedText(guild)}});
}

// The ranking ---------------------------------------------------------------------------------------------------------

struct Donor {
    Value face{}, name{};
    double honour = 0;
};
enum Period { kToday, kWeek, kEver };

// The best first. `days` of the week have passed.
std::vector<Donor> donorsOf(Call& call, const Value& guild, int period, int week, double days) {
    std::vector<Donor> donors;
    for (const Rival& rival : rivalsIn(guild)) {
        const double daily = rival.number % 7 * 10, weekly = daily * std::ceil(days);
        donors.push_back(
            {rivalFace(rival), rival.name,
             period == kToday  ? daily
             : period == kWeek ? weekly
                               : weekly + rival.level * 45});
    }
    for (const std::string& uid : guild["members"].keys()) {
        const Value lord = call.server.world().lord(uid), user = lord["userdata"];
        donors.push_back(
            {user["face"].copy(), user["nickname"],
             period == kToday  ? doneToday(lord, "honour", call.now)
             : period == kWeek ? lord["donated"][std::to_string(week)].num()
                               : done(lord, "honour")});
    }
    std::erase_if(donors, [](const Donor& donor) { return donor.honour <= 0; });
    std::ranges::stable_sort(donors, std::greater(), &Donor::honour);
    return donors;
}

Value ranking(Call& call, Value guild) {
    const int week = weekOf(call.now);
    const double days = (call.now - kFirstSunday) / kDay - 7.0 * week;
    Value list = Value::list();
    for (const Donor& donor : donorsOf(call, guild, call.parm["type"].integer(), week, days))
        list.push({{"face", donor.face}, {"name", donor.name}, {"hornor", donor.honour}});
    Value data = Value{{"list", list}};
    if (list.size() == 0) data.set("msg", "还没有人捐献");
    return reply(data);
}

// Prizes for the weeks that have ended come by letter, also to a lord who has left that guild since. A guild that is no
// more has no ranks, but thanks him.
void awardWeeks(Call& call) {
    const Value weeks = call.lord["donated"], now = call.lord["userdata"]["gid"];
    for (const std::string& week : weeks.keys()) {
        if (std::stoi(week) >= weekOf(call.now) || call.lord["awarded"].num() >= std::stod(week)) continue;
        call.lord.set("awarded", std::stoi(week));
        const Value guild = guildOf(call, call.lord["donated_to"].integer(now.integer()));
        int place = 1;
        if (guild.present())
            for (const Donor& donor : donorsOf(call, guild, kWeek, std::stoi(week), 7))
                place += donor.honour > weeks[week].num() ? 1 : 0;
        const std::size_t box = !guild.present() || place > 10 ? 1 : place > 3 ? 2 : 3;
        const std::string rank =
            guild.present() ? "上周你的捐献在公会中排名[color=#FFD65A]第" + std::to_string(place) + "[/color]。"
                            : "你上周捐献过的公会已经解散。";
        put(call, Value{
                      {"tab", kNews},
                      {"title", "捐献排名奖励"},
                      {"face", Value::list({9, 53})},
                      {"award", rules()["boxes"].at(box)},
                      {"content", Value::list({Value{
                                      {"type", 4},
                                      {"title", guild.present() ? spokenName(guild) : "公会捐献"},
                                      {"content", rank + "感谢你添的每一块砖。"}}})}});
    }
}

}  // namespace

void donations(Server& server) {
    server.afterTime(awardWeeks);
    server.on(serverApi::guild_guild_science_panel, inGuild(sciences));
    server.on(serverApi::guild_do_guild_science_upgrade, inGuild(donate));
    server.on(serverApi::guild_do_mark_guild_scince, inGuild(mark));
    server.on(serverApi::guild_scince_donate_rank, inGuild(ranking));
}

}  // namespace qv
