// What members give for their guild's sciences, and what these give them.
#include <algorithm>
#include <cmath>

#include "app/constant/serverApi.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/features.h"
#include "practice/server/guild/Guilds.h"

namespace qv {
namespace {

constexpr const char* kHonour = "50";
constexpr int kMayMark = 3;

const Value& rules() { return practiceData("guilds"); }

Value donationRules(bool special) { return rules()["donation"][special ? "2" : "1"]; }
int donationsLeft(const Call& call, bool special) {
    return std::max(
        0, donationRules(special)["a_day"].integer() - doneToday(call.lord, special ? "donate2" : "donate1", call.now));
}
Value donationCount(const Call& call, bool special) {
    return Value{{"max", donationRules(special)["a_day"]},
                 {"value", donationsLeft(call, special)},
                 {"retime", 86400},
                 {"remain", 0}};
}

Value scienceRecord(const Value& guild, const Value& kind) {
    const int level = guildScience(guild, kind["sid"].integer());
    const double step = rules()["step"].num(), share = kind["share"].num() * 100;
    const auto offer = [](bool special) {
        const Value cost = donationRules(special)["cost"], reward = donationRules(special)["reward"];
        return Value::record({{"cost_props",
                               {{"type", std::stoi(cost.at(0).text())},
                                {"money_type", std::stoi(cost.at(0).text())},
                                {"num", cost.at(1)}}},
                              {"reward", {{"guild_exp", reward}, {"honner", reward}, {"guild_credit", reward}}}});
    };
    return Value{{"sid", kind["sid"]},
                 {"name", kind["name"]},
                 {"level", level},
                 {"desc", kind["desc"]},
                 {"type", 102},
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

Value scienceOf(const Value& sid) {
    for (const Value& row : rules()["sciences"].rows())
        if (row["sid"].sameText(sid)) return row;
    return {};
}

std::string markedText(const Value& guild) {
    const Value marked = scienceOf(guild["marked"]);
    return "本周优先：" + (marked.present() ? marked["name"].text() : "随意");
}

Value sciences(Call& call, Value guild) {
    const int category = call.parm["type"].integer(1);
    Value rows = Value::list();
    for (const Value& row : rules()["sciences"].rows())
        if (row["category"].is(category)) rows.push(scienceRecord(guild, row));
    return reply({{"type", category},
                  {"guild_science_list", rows},
                  {"normal", donationCount(call, false)},
                  {"spacial", donationCount(call, true)},
                  {"info", markedText(guild)},
                  {"tips", "捐献让公会科技升级，全体会员受益。每次捐献都会得到公会信用，可以在公会商店换取物品。"}});
}

Value donate(Call& call, Value guild) {
    const Value kind = scienceOf(call.parm["sid"]);
    const bool special = call.parm["pay_type"].text() == "1";
    const Value donation = donationRules(special);
    if (!kind.present()) return refuse("没有这项科技");
    if (donationsLeft(call, special) == 0) return refuse("今天的捐献次数已经用完");
    if (!pay(call.lord, donation["cost"].at(0).text(), donation["cost"].at(1).num()))
        return refuse(moneyName(donation["cost"].at(0).text()) + "不足");
    did(call, special ? "donate2" : "donate1");
    did(call, "honour", donation["reward"].integer());
    addMoney(call.lord, kHonour, donation["reward"].num());
    guild.set("exp", guild["exp"].num() + donation["reward"].num());
    guild.set("credit", guild["credit"].num() + 4 * donation["reward"].num());
    guild["sciences"].set(kind["sid"].text(), guild["sciences"][kind["sid"].text()].num() + donation["reward"].num());
    applyLevels(call);
    return reply({{"guild_science_list", Value::list({scienceRecord(guild, kind)})},
                  {"normal", donationCount(call, false)},
                  {"spacial", donationCount(call, true)}});
}

Value mark(Call& call, Value guild) {
    if (rankOf(call, guild) < kMayMark) return refuse("长老以上才能标记");
    const bool marked = guild["marked"].sameText(call.parm["sid"]);
    guild.set("marked", marked ? Value() : call.parm["sid"]);
    return reply({{"priority", marked ? 0 : 1}, {"info", markedText(guild)}});
}

Value donors(Call& call, Value guild) {
    const bool today = call.parm["type"].num() == 0;
    std::vector<std::pair<double, Value>> rows;
    const auto add = [&](const Value& shown, const Value& name, double honour) {
        if (honour > 0) rows.emplace_back(honour, Value{{"face", shown}, {"name", name}, {"hornor", honour}});
    };
    for (const Rival& rival : rivalsIn(guild))
        add(rivalFace(rival), rival.name, today ? rival.number % 7 * 10 : rival.level * 45);
    for (const std::string& uid : guild["members"].keys()) {
        const Value lord = call.server.world().lord(std::stoi(uid));
        add(lord["userdata"]["face"].copy(), lord["userdata"]["nickname"],
            today ? doneToday(lord, "honour", call.now) : done(lord, "honour"));
    }
    std::ranges::stable_sort(rows, std::greater(), &std::pair<double, Value>::first);
    Value list = Value::list();
    for (std::size_t i = 0; i < std::min<std::size_t>(rows.size(), 30); ++i) list.push(rows[i].second);
    return list.size() > 0 ? reply({{"list", list}}) : reply({{"list", list}, {"msg", "今天还没有人捐献"}});
}

// What the guild's sciences give its members; kept with each lord, as his gains are asked for everywhere.
void shareGains(Call& call) {
    const Value guild = ownGuild(call);
    Value gains = Value::record();
    for (std::size_t i = 0; i < rules()["sciences"].size() && guild.present(); ++i) {
        const Value kind = rules()["sciences"].at(i);
        gains.set(kind["gain"].text(), kind["share"].num() * guildScience(guild, kind["sid"].integer()));
    }
    for (std::size_t i = 0; i < rules()["guardians"].size() && guild.present(); ++i) {
        const Value kind = rules()["guardians"].at(i);
        const std::string what = kind.at(1).text();
        gains.set(what, gains[what].num() + kind.at(2).num() * guild["guardians"][std::to_string(i + 1)].num());
    }
    call.lord.set("guild_gains", gains);
}

}  // namespace

void donations(Server& server) {
    server.afterTime(shareGains);
    server.on(serverApi::guild_guild_science_panel, inGuild(sciences));
    server.on(serverApi::guild_do_guild_science_upgrade, inGuild(donate));
    server.on(serverApi::guild_do_mark_guild_scince, inGuild(mark));
    server.on(serverApi::guild_scince_donate_rank, inGuild(donors));
}

}  // namespace qv
