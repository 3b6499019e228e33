// The guild's five guardians, whose emblems are raised from its credit.
#include <cmath>

#include "constant/serverApi/guild.h"
#include "practice/server/Data.h"
#include "practice/server/Gains.h"
#include "practice/server/guild/Guilds.h"

namespace qv {
namespace {

constexpr std::string_view kRaise = "/guild/raise_guardian";
constexpr int kHighest = 5, kMayRaise = 4;

const Value& rules() { return practiceData("guilds"); }
int levelOf(const Value& guild, int position) { return guild["guardians"][std::to_string(position)].integer(); }
double priceOf(int level) { return rules()["guardianPrice"].num() * level; }

std::string givenAt(const Value& kind, int level) {
    return gainName(kind.at(1)).text() + " [color=#7CE86A]+" +
           numberText(std::round(kind.at(2).num() * level * 1000) / 10) + "%[/color]";
}

Value guardian(Call& call, Value guild) {
    const int position = call.parm["pos"].integer(), level = levelOf(guild, position);
    const Value kind = rules()["guardians"].at(position - 1);
    if (!kind.present()) return refuse("没有这位守护者");
    Value levels = Value::list();
    for (int row = 1; row <= kHighest; ++row)
        levels.push(
            {{"is_choose", row == level ? 1 : 0},
             {"attr_info", givenAt(kind, row)},
             {"tips", row <= level ? "已唤醒" : "需要公会信用" + numberText(priceOf(row))}});
    Value info = Value{
        {"type", position},
        {"max_attr", "最高等级：" + givenAt(kind, kHighest) + "\n公会信用：[color=#FFD65A]" +
                         numberText(guild["credit"].num()) + "[/color]"}};
    if (level == kHighest)
        info.set("btn_msg", "已经达到最高等级");
    else if (rankOf(call, guild) < kMayRaise)
        info.set("btn_msg", rankFrom(guild, kMayRaise) + "可以唤醒");
    else
        info.set(
            "btn", Value{
                       {"title", level == 0 ? "唤 醒" : "升 级"},
                       {"url", std::string(kRaise)},
                       {"parm", {{"pos", position}, {"level", level + 1}}}});
    return reply({{"info", info}, {"list", levels}});
}

Value raise(Call& call, Value guild) {
    const int position = call.parm["pos"].integer(), next = levelOf(guild, position) + 1;
    if (position < 1 || position > static_cast<int>(rules()["guardians"].size()) || next > kHighest)
        return refuse("不能再升级了");
    if (call.parm["level"].present() && call.parm["level"].num() != next) return refuse("已经有人唤醒过了");
    if (rankOf(call, guild) < kMayRaise) return refuse("需要" + rankFrom(guild, kMayRaise));
    if (guild["credit"].num() < priceOf(next)) return refuse("公会信用不足");
    guild.set("credit", guild["credit"].num() - priceOf(next));
    guild["guardians"].set(std::to_string(position), next);
    return reply(guildPage(guild));
}

}  // namespace

void guardians(Server& server) {
    server.on(serverApi::guild_guild_boss_science_pannel, inGuild(guardian));
    server.on(kRaise, inGuild(raise));
}

}  // namespace qv
