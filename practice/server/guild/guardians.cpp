// The guild's five guardians, whose emblems are raised from its credit, and the great beast that its members call.
#include <algorithm>
#include <cmath>

#include "app/constant/serverApi.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/features.h"
#include "practice/server/guild/Guilds.h"

namespace qv {
namespace {

constexpr std::string_view kRaise = "/guild/raise_guardian", kOffer = "/guild/offer_boss";
constexpr int kHighest = 5, kMayRaise = 4;

const Value& rules() { return practiceData("guilds"); }
int levelOf(const Value& guild, int position) { return guild["guardians"][std::to_string(position)].integer(); }
double priceOf(int level) { return rules()["guardianPrice"].num() * level; }

std::string givenAt(const Value& kind, int level) {
    return practiceData("sciences")["gains"][kind.at(1).text()].text() + " [color=#7CE86A]+" +
           numberText(std::round(kind.at(2).num() * level * 1000) / 10) + "%[/color]";
}

Value guardian(Call& call, Value guild) {
    const int position = call.parm["pos"].integer(), level = levelOf(guild, position);
    const Value kind = rules()["guardians"].at(static_cast<std::size_t>(std::max(0, position - 1)));
    if (position < 1 || !kind.present()) return refuse("没有这位守护者");
    Value levels = Value::list();
    for (int row = 1; row <= kHighest; ++row)
        levels.push({{"is_choose", row == level ? 1 : 0},
                     {"attr_info", givenAt(kind, row)},
                     {"tips", row <= level ? "已唤醒" : "需要公会信用" + numberText(priceOf(row))}});
    Value info = Value{{"type", position}, {"max_attr", "最高等级：" + givenAt(kind, kHighest)}};
    if (level == kHighest)
        info.set("btn_msg", "已经达到最高等级");
    else if (rankOf(call, guild) < kMayRaise)
        info.set("btn_msg", "IV阶以上会员可以唤醒");
    else
        info.set("btn", Value{{"title", level == 0 ? "唤 醒" : "升 级"},
                              {"url", std::string(kRaise)},
                              {"parm", {{"pos", position}}}});
    return reply({{"info", info}, {"list", levels}});
}

Value raise(Call& call, Value guild) {
    const int position = call.parm["pos"].integer(), next = levelOf(guild, position) + 1;
    if (position < 1 || position > static_cast<int>(rules()["guardians"].size()) || next > kHighest)
        return refuse("不能再升级了");
    if (rankOf(call, guild) < kMayRaise) return refuse("需要IV阶以上");
    if (guild["credit"].num() < priceOf(next)) return refuse("公会信用不足");
    guild.set("credit", guild["credit"].num() - priceOf(next));
    guild["guardians"].set(std::to_string(position), next);
    return reply(guildPage(guild));
}

// The beast ----------------------------------------------------------------------------------------------------------

Value bossInfo(Call& call, const Value& guild) {
    const Value rule = rules()["boss"];
    const double cool = std::max(0.0, std::ceil(guild["boss_rests"].num() - call.now)), need = rule["need"].num();
    const bool ready = guild["offered"].num() >= need;
    Value data = Value{
        {"type", ready ? 2 : 1},
        {"info_1", ready ? "它已经醒来，在世界地图上选一处地方，把它引出来。"
                         : "献上召唤卷轴，唤醒沉睡的首领。全体会员共同积累进度。"},
        {"info_2", {{"cur_num", std::min(guild["offered"].num(), need)}, {"need_num", need}, {"cool_time", cool}}}};
    if (ready) {
        data.set("info_3", "[color=#FFD65A]IV阶以上会员[/color]可以选择首领，击败它的会员都有奖励。");
        data.set("btn", Value{{"action", 2}});
        return data;
    }
    Value button = itemRow(call.lord, rule["offering"].integer());
    button.merge({{"name", "献 上"}, {"action", 1}, {"url", std::string(kOffer)}, {"need_num", 1}});
    data.set("info_3", Value{{"donate_value", rule["each"]}, {"guild_exp", 5}, {"honner", 10}});
    data.set("btn", button);
    return data;
}

Value offer(Call& call, Value guild) {
    const Value rule = rules()["boss"];
    const int thing = rule["offering"].integer();
    if (guild["boss_rests"].num() > call.now) return refuse("它还在休息");
    if (itemsOf(call.lord, thing) < 1) return refuse(item(thing)["name"].text() + "不足");
    addItems(call.lord, thing, -1);
    addMoney(call.lord, moneySys::kCredit, 10);
    guild.set("exp", guild["exp"].num() + 5);
    guild.set("offered", guild["offered"].num() + rule["each"].num());
    return reply(bossInfo(call, guild));
}

// The same beasts on four tabs, each stronger than before.
Value cards(Call& call, Value guild) {
    constexpr const char* kAdjectives[] = {"", "暴怒的", "梦魇之", "炼狱之"};
    constexpr double kStronger[] = {1, 1.8, 3, 5};
    const auto tab = static_cast<std::size_t>(std::clamp(call.parm["type"].integer(1), 1, 4) - 1);
    const Value bosses = practiceData("world")["bosses"];
    Value rows = Value::list();
    int order = 0;
    for (const std::string& id : bosses.keys()) {
        const int needs = static_cast<int>(tab) * 3 + order++;
        Value card = Value{{"card_id", std::stoi(id)},
                           {"sub_type", static_cast<int>(tab) + 1},
                           {"name", kAdjectives[tab] + bosses[id].at(0).text()},
                           {"sort", static_cast<int>(tab) + 2},
                           {"ico", std::stoi(id)},
                           {"blood", bosses[id].at(1).num() * kStronger[tab]},
                           {"is_call", guild["called"].sameText(id) ? 1 : 0}};
        if (guildLevel(guild) < needs) card.set("info", "公会" + std::to_string(needs) + "级开启");
        rows.push(card);
    }
    const double cool = std::max(0.0, std::ceil(guild["boss_rests"].num() - call.now));
    return reply({{"list", rows}, {"time_info", {{"cool_time", cool}}}});
}

Value cardAwards(Call& call, Value) {
    const int sort = std::clamp(call.parm["sub_type"].integer(1), 1, 4);
    const Value boxes = rules()["boxes"];
    const auto box = [&](int better) {
        return awardFaces(boxes.at(static_cast<std::size_t>(std::min(4, sort - 1 + better))));
    };
    const auto rank = [&](const char* title, int better) { return Value{{"title", title}, {"content", box(better)}}; };
    return reply(
        {{"award", Value::list({Value{{"title", "参与奖励"}, {"content", box(0)}}})},
         {"award_rank", {{"title", "伤害排名"}, {"content", Value::list({rank("第1名", 2), rank("第2-10名", 1)})}}}});
}

Value callBoss(Call& call, Value guild) {
    const Value rule = rules()["boss"];
    const Value card = practiceData("world")["bosses"][call.parm["card_id"].text()];
    if (!card.present()) return refuse("没有这样的首领");
    if (rankOf(call, guild) < kMayRaise) return refuse("需要IV阶以上");
    if (guild["boss_rests"].num() > call.now) return refuse("它还在休息");
    if (guild["offered"].num() < rule["need"].num()) return refuse("召唤进度不足");
    guild.merge(
        {{"offered", 0}, {"called", call.parm["card_id"]}, {"boss_rests", call.now + rule["hours"].num() * 3600}});
    return call.server.passOn(serverApi::world_init_map, call);
}

}  // namespace

bool bossWaits(const Value& guild, double now) {
    return guild["offered"].num() >= rules()["boss"]["need"].num() && guild["boss_rests"].num() <= now;
}

Value guildPage(const Value& guild) {
    Value grooves = Value::list();
    for (int position = 1; position <= static_cast<int>(rules()["guardians"].size()); ++position)
        grooves.push({{"pos", position},
                      {"type", position},
                      {"name", rules()["guardians"].at(static_cast<std::size_t>(position) - 1).at(0)},
                      {"show_spc", levelOf(guild, position) > 0 ? 1 : 0}});
    return Value{{"id", guild["gid"]},
                 {"ico", emblemOf(guild)},
                 {"fmt_name", shownName(guild)},
                 {"v_lev", guildLevel(guild)},
                 {"guild_boss_groove", grooves}};
}

void guardians(Server& server) {
    server.on(serverApi::guild_guild_boss_science_pannel, inGuild(guardian));
    server.on(kRaise, inGuild(raise));
    server.on(serverApi::guild_guild_boss_info,
              inGuild([](Call& call, Value guild) { return reply(bossInfo(call, guild)); }));
    server.on(kOffer, inGuild(offer));
    server.on(serverApi::guild_boss_call_list, inGuild(cards));
    server.on(serverApi::guild_boss_call_info, inGuild(cardAwards));
    server.on(serverApi::guild_confirm_do_boss_call, inGuild(callBoss));
}

}  // namespace qv
