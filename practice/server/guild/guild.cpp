// Guilds are founded, joined, changed and left.
#include <cmath>

#include "app/constant/gameSys.h"
#include "app/constant/serverApi.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Lists.h"
#include "practice/server/Stock.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/features.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/guild/Rallies.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

constexpr int kLeader = 5, kNewcomer = 1;

const Value& rules() { return practiceData("guilds"); }
int membersOf(const Value& guild) { return static_cast<int>(rivalsIn(guild).size() + guild["members"].size()); }

std::string leaderOf(Call& call, const Value& guild) {
    for (const std::string& uid : guild["members"].keys())
        if (guild["members"][uid].is(kLeader))
            return call.server.world().lord(std::stoi(uid))["userdata"]["nickname"].text();
    const std::vector<Rival> rivals = rivalsIn(guild);
    return rivals.empty() ? "" : rivals.front().name;
}

// Joining ----------------------------------------------------------------------------------------------------------

Value card(Call& call, const Value& guild) {
    const bool applied = call.lord["applied"].sameText(guild["gid"]);
    return Value{{"gid", guild["gid"]},
                 {"face", emblemOf(guild)},
                 {"fmt_name", shownName(guild)},
                 {"num", membersOf(guild)},
                 {"total_num", rules()["places"]},
                 {"t_atk", guildPower(call, guild)},
                 {"btn", guild["open"].is(1) ? 3
                         : applied           ? 2
                                             : 1},
                 {"owner_name", leaderOf(call, guild)},
                 {"kouhao", guild["notice"]}};
}

Value listed(Call& call) {
    std::vector<Value> rows;
    for (const Value& guild : allGuilds(call))
        if (shownName(guild).find(call.parm["name"].text()) != std::string::npos) rows.push_back(card(call, guild));
    const Value data = paged(rows, call.parm["p"], 8);
    return reply({{"list", data["list"]}, {"page_total", data["page_num"]}, {"msg", "没有找到这个公会"}});
}

void enter(Call& call, Value guild, int rank) {
    guild["members"].set(call.lord["userdata"]["uid"].text(), rank);
    call.lord["userdata"].set("gid", guild["gid"]);
    call.lord.erase("applied");
    did(call, "guild");
    applyLevels(call);
}

Value join(Call& call) {
    const Value guild = guildOf(call, call.parm["gid"].integer());
    if (!guild.present() || call.lord["userdata"]["gid"].num() > 0) return refuse("你已经有公会了");
    if (membersOf(guild) >= rules()["places"].num()) return refuse("公会已满员");
    if (guild["open"].is(1)) {
        enter(call, guild, kNewcomer);
        also(call, "c_action", jump(gameSys::kJump_Action_106));
        tell(call, "欢迎加入" + shownName(guild));
    } else {
        call.lord.set("applied", guild["gid"]);
        call.lord.set("applied_until", call.now + 60);  // so long they think it over
    }
    return reply({{"info", {{"gid", guild["gid"]}, {"btn", guild["open"].is(1) ? 0 : 2}}}});
}

Value found(Call& call) {
    const std::string name = call.parm["name"].text(), shortName = call.parm["short_name"].text();
    if (call.lord["userdata"]["gid"].num() > 0) return refuse("你已经有公会了");
    if (name.empty() || shortName.empty()) return refuse("公会需要名称和简称");
    for (const Value& guild : allGuilds(call))
        if (guild["name"].text() == name || guild["short"].text() == shortName) return refuse("这个名字已经有公会用了");
    if (!pay(call.lord, "3", rules()["found"].num())) return refuse("晶石不足");
    const Value guild = foundGuild(call, name, shortName, call.parm["flag"].integer(1), call.parm["logo"].integer(1));
    enter(call, guild, kLeader);
    return reply(guildPage(guild));
}

// Settings ---------------------------------------------------------------------------------------------

Value information(Call& call, Value guild) {
    const bool leads = rankOf(call, guild) == kLeader;
    const auto price = [](int gems) { return Value{{"type", 3}, {"num", gems}}; };
    return reply({{"guild_ico", emblemOf(guild)},
                  {"guild_level", guildLevel(guild)},
                  {"exp", std::fmod(guild["exp"].num(), kGuildStep)},
                  {"max_exp", kGuildStep},
                  {"guild_name", guild["name"]},
                  {"guild_sname", guild["short"]},
                  {"owner_name", leaderOf(call, guild)},
                  {"members", std::to_string(membersOf(guild)) + "/" + rules()["places"].text()},
                  {"t_atk", guildPower(call, guild)},
                  {"guild_notice", guild["notice"]},
                  {"guild_slogan", guild["slogan"]},
                  {"show_cont", leads ? Value::list({1, 2, 3, 5, 7, 8, 11, 17, 20}) : Value::list({17})},
                  {"need_apply", guild["open"].is(1) ? 0 : 1},
                  {"grade_name", guild["titles"].present() ? guild["titles"] : rules()["titles"]},
                  {"price_1", price(200)},
                  {"price_2", price(100)}});
}

Value change(Call& call, Value guild) {
    if (rankOf(call, guild) != kLeader) return refuse("只有会长可以更改");
    const std::string type = call.parm["type"].text();
    const auto take = [&](const char* field, const char* from) {
        if (call.parm[from].present()) guild.set(field, call.parm[from]);
    };
    const double price = type == "1" ? 200 : type == "2" ? 100 : 0;
    if (!pay(call.lord, "3", price)) return refuse("晶石不足");
    take("name", "guild_name");
    take("short", "guild_sname");
    take("notice", "notice");
    take(type == "11" ? "notice" : "slogan", "kouhao");
    take("flag", "flag");
    take("logo", "logo");
    if (type == "8") guild.set("open", call.parm["need_apply"].text() == "0" ? 1 : 0);
    if (type == "3") {
        Value titles = Value::list();
        for (const std::string& title : parts(call.parm["grade_name"].text(), '|')) titles.push(title);
        guild.set("titles", titles);
    }
    return {};
}

Value leave(Call& call, Value guild) {
    guild["members"].erase(call.lord["userdata"]["uid"].text());
    call.lord["userdata"].set("gid", 0);
    if (guild["members"].size() == 0 && rivalsIn(guild).empty())
        call.server.world().guilds().erase(guild["gid"].text());
    applyLevels(call);
    return {};
}

Value authority(Call&) {
    constexpr const char* rights[] = {"更改公会资料", "审核申请", "标记科技", "发送公会邮件", "捐献与购物"};
    Value rows = Value::list();
    for (int i = 0; i < 5; ++i) {
        Value flags = Value::list();
        for (int rank = 5; rank >= 1; --rank) flags.push(rank >= 5 - i ? 1 : 0);
        rows.push({{"title", rights[i]}, {"content", flags}});
    }
    return reply({{"authority", rows}});
}

// Dots on the guild's buttons: whoever may judge sees that somebody waits, everybody that a rally gathers.
void showDots(Call& call) {
    constexpr int kMayJudge = 4;
    const Value guild = ownGuild(call);
    const bool judges = guild.present() && rankOf(call, guild) >= kMayJudge;
    remind(call.lord, gameSys::kREDDOT_UNION_APPLY.data(), judges ? static_cast<int>(guild["waiting"].size()) : 0);
    remind(call.lord, gameSys::kREDDOT_UNION_WAR.data(), guild.present() && rallyWaits(call, guild) ? 1 : 0);
}

}  // namespace

void guild(Server& server) {
    server.afterTime([](Call& call) {
        if (!call.lord["applied"].present() || call.lord["applied_until"].num() > call.now) return;
        const Value guild = guildOf(call, call.lord["applied"].integer());
        enter(call, guild, kNewcomer);
        tell(call, shownName(guild) + "通过了你的申请");
    });
    server.afterTime(showDots);
    server.on(serverApi::guild_index, inGuild([](Call&, Value guild) { return reply(guildPage(guild)); }));
    server.on(serverApi::guild_guild_list, listed);
    server.on(serverApi::guild_find_guild, listed);
    server.on(serverApi::guild_apply_guild, join);
    server.on(serverApi::guild_join_guild, join);
    server.on(serverApi::guild_create_guild_panel, [](Call&) { return reply({{"need_money", rules()["found"]}}); });
    server.on(serverApi::guild_create_guild, found);
    server.on(serverApi::guildinfo, inGuild(information));
    server.on(serverApi::guild_update_guild, inGuild(change));
    server.on(serverApi::guild_do_quit_guild, inGuild(leave));
    server.on(serverApi::guild_get_guild_authority_table, authority);
    guildRallies(server);
}

}  // namespace qv
