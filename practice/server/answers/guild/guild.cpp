// Guilds are found, founded, changed and left.
#include "constant/serverApi/guild.h"

#include <algorithm>
#include <cmath>

#include "base/PrintWidth.h"
#include "base/TextTools.h"
#include "constant/buttonLook.h"
#include "constant/gameSys.h"
#include "constant/moneySys.h"
#include "constant/serverApi/others.h"
#include "constant/wishSys.h"
#include "practice/server/Data.h"
#include "practice/server/Lists.h"
#include "practice/server/Names.h"
#include "practice/server/Stock.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/worldmap/Beasts.h"
#include "practice/server/worldmap/Rallies.h"

namespace qv {
namespace {

constexpr std::size_t kLongestWords = 150;      // of notice and slogan
constexpr int kNewName = 200, kNewShort = 100;  // gems

const Value& rules() { return practiceData("guilds"); }

// Finding and founding ---------------------------------------------------------------------------------------------

Value listed(Call& call) {
    std::vector<Value> rows;
    for (const Value& guild : allGuilds(call))
        if (isPartOf(shownName(guild), call.parm["name"].text())) rows.push_back(cardOf(call, guild));
    const Value data = paged(rows, call.parm["p"], 8);
    if (rows.empty()) tell(call, "没有找到这个公会");
    return reply({{"list", data["list"]}, {"page_total", data["page_num"]}});
}

std::string nameIn(const Value& field) { return std::string(trim(field.text())); }

bool isTaken(Call& call, const char* field, const std::string& name) {
    const Value own = ownGuild(call);
    return std::ranges::any_of(allGuilds(call), [&](const Value& guild) {
        return !guild.same(own) && lowered(guild[field].text()) == lowered(name);
    });
}

// What speaks against a name. Its length is counted as in print, where a Chinese sign is as wide as two letters.
std::string faultOf(Call& call, const std::string& name) {
    constexpr int kLeast = 3, kMost = 16;
    if (cutToWidth(name, kLeast - 1) == name || cutToWidth(name, kMost) != name)
        return "公会名称需要3-16个字符，汉字算两个";
    if (!isProperName(name)) return "公会名称含有非法字符";
    return isTaken(call, "name", name) ? "这个名字已经有公会用了" : "";
}

std::string shortFaultOf(Call& call, const std::string& name) {
    constexpr std::size_t kMost = 3;
    const auto plain = [](unsigned char sign) { return std::isalnum(sign) != 0; };
    if (name.size() > kMost || !std::ranges::all_of(name, plain)) return "公会简称最多3个英文字符或数字";
    return isTaken(call, "short", name) ? "这个简称已经有公会用了" : "";
}

int emblemPart(const Value& chosen) { return std::clamp(chosen.integer(1), 1, 10); }

Value found(Call& call) {
    const std::string name = nameIn(call.parm["name"]), shortName = nameIn(call.parm["short_name"]);
    if (call.lord["userdata"]["gid"].num() > 0) return refuse("你已经有公会了");
    if (name.empty() || shortName.empty()) return refuse("公会需要名称和简称");
    for (const std::string& fault : {faultOf(call, name), shortFaultOf(call, shortName)})
        if (!fault.empty()) return refuse(fault);
    if (!pay(call.lord, moneySys::kGems, rules()["found"].num())) return refuseMoney(moneySys::kGems);
    const Value guild = foundGuild(call, name, shortName, emblemPart(call.parm["flag"]), emblemPart(call.parm["logo"]));
    enterGuild(call, guild, kLeader);
    return reply(guildPage(guild));
}

// Settings ---------------------------------------------------------------------------------------------

Value information(Call& call, Value guild) {
    call.lord.set("guild_read", call.now);
    const bool leads = rankOf(call, guild) == kLeader;
    const auto price = [](int gems) { return Value{{"type", moneySys::kGems}, {"num", gems}}; };
    return reply(
        {{"guild_ico", emblemOf(guild)},
         {"guild_level", guildLevel(guild)},
         {"exp", std::fmod(guild["exp"].num(), kGuildStep)},
         {"max_exp", kGuildStep},
         {"guild_name", guild["name"]},
         {"guild_sname", guild["short"]},
         {"owner_name", leaderOf(call, guild)["nickname"]},
         {"members", std::to_string(memberCount(guild)) + "/" + std::to_string(placesIn(guild))},
         {"t_atk", guildPower(call, guild)},
         {"guild_notice", guild["notice"]},
         {"guild_slogan", guild["slogan"]},
         {"show_cont", leads ? Value::list({1, 2, 3, 5, 7, 8, 11, 17, 20}) : Value::list({17})},
         {"need_apply", guild["open"].is(1) ? 0 : 1},
         {"grade_name", titlesOf(guild)},
         {"price_1", price(kNewName)},
         {"price_2", price(kNewShort)}});
}

Value change(Call& call, Value guild) {
    if (rankOf(call, guild) != kLeader) return refuse("只有会长可以更改");
    const Value parm = call.parm;
    const bool renames = parm["guild_name"].present() || parm["guild_sname"].present();
    const std::string name = parm["guild_name"].present() ? nameIn(parm["guild_name"]) : guild["name"].text(),
                      shortName = parm["guild_sname"].present() ? nameIn(parm["guild_sname"]) : guild["short"].text();
    const bool renamed = name != guild["name"].text(), abbreviated = shortName != guild["short"].text();
    if (renames && !renamed && !abbreviated) return refuse("名字没有变化");
    if (name.empty() || shortName.empty()) return refuse("公会需要名称和简称");
    for (const std::string& fault :
         {renamed ? faultOf(call, name) : std::string(), abbreviated ? shortFaultOf(call, shortName) : std::string()})
        if (!fault.empty()) return refuse(fault);
    for (const char* words : {"notice", "kouhao"})
        if (utf8Charlen(parm[words].text()) > kLongestWords) return refuse("不能超过150个字符");
    const std::vector<std::string> titles = parts(parm["grade_name"].text(), '|');
    const auto fits = [](const std::string& title) {
        return !title.empty() && utf8Charlen(title) <= 6 && isProperName(title);
    };
    if (parm["grade_name"].present() && (titles.size() != 5 || !std::ranges::all_of(titles, fits)))
        return refuse("称号需要1-6个字符，不能有空格和括号");
    if (!pay(call.lord, moneySys::kGems, parm["guild_name"].present() ? kNewName : renames ? kNewShort : 0))
        return refuseMoney(moneySys::kGems);

    guild.merge({{"name", name}, {"short", shortName}});
    if (parm["notice"].present()) guild.set("notice", parm["notice"]);
    if (parm["kouhao"].present()) guild.set("slogan", parm["kouhao"]);
    for (const char* part : {"flag", "logo"})
        if (parm[part].present()) guild.set(part, emblemPart(parm[part]));
    if (parm["need_apply"].present()) guild.set("open", parm["need_apply"].text() == "0" ? 1 : 0);
    if (parm["grade_name"].present()) guild.set("titles", Value::list({titles.begin(), titles.end()}));
    if (renames) tellMembers(call, guild, "公会改名为" + spokenName(guild));
    if (parm["flag"].present() || parm["logo"].present()) tellMembers(call, guild, "公会换了新的徽章");
    if (parm["notice"].present() || parm["kouhao"].present()) {
        guild.set("written", call.now);
        call.lord.set("guild_read", call.now);
        tellMembers(call, guild, "公会信息有了新的内容");
    }
    return {};
}

// A slip must not cost anybody his guild: it is asked for once more.
Value leave(Call& call, Value guild) {
    const bool leads = rankOf(call, guild) == kLeader;
    if (!call.parm[wishSys::kSure].present()) {
        const std::string name = "[color=#FFD65A]" + spokenName(guild) + "[/color]";
        show(
            call, Value{
                      {"type", 0},
                      {"title", leads ? "解散公会" : "退出公会"},
                      {"content", leads ? name + "的" + std::to_string(memberCount(guild)) +
                                              "名成员将失去公会，科技与信用也不再保留。确定要解散吗？"
                                        : "离开后，" + name + "的科技不再帮助你。确定要退出吗？"},
                      {"button", Value::list(
                                     {button(
                                          leads ? "解 散" : "退 出",
                                          request(serverApi::guild_do_quit_guild, Value{{wishSys::kSure, 1}}),
                                          buttonLook::kDanger),
                                      Value{{"name", "取 消"}}})}});
        return {};
    }
    leaveGuild(call, guild);
    if (!leads) return {};
    for (const std::string& uid : guild["members"].keys())
        call.server.happen(call.server.world().lord(uid), [&](Call& there) {
            return putOut(there, guild, spokenName(guild) + "已经解散"), Value();
        });
    for (const Rival& rival : rivalsIn(guild)) moveRival(call, {}, rival.number);
    call.server.world().guilds().erase(guild["gid"].text());
    return {};
}

Value authority(Call&) {
    constexpr const char* rights[] = {"更改公会资料", "审核申请", "标记科技", "发送公会邮件", "捐献、购物与邀请"};
    Value rows = Value::list();
    for (int i = 0; i < 5; ++i) {
        Value flags = Value::list();
        for (int rank = 5; rank >= 1; --rank) flags.push(rank >= 5 - i ? 1 : 0);
        rows.push({{"title", rights[i]}, {"content", flags}});
    }
    return reply({{"authority", rows}});
}

// Dots on the guild's buttons: whoever may judge sees that somebody waits, whoever may call it that the beast is awake,
// everybody that a rally gathers and that something was written. His box has none: he is told once that it is full.
void showDots(Call& call) {
    const Value guild = ownGuild(call);
    const bool judges = guild.present() && rankOf(call, guild) >= kMayJudge;
    remind(call.lord, gameSys::kREDDOT_UNION_APPLY, judges ? static_cast<int>(guild["waiting"].size()) : 0);
    remind(call.lord, gameSys::kREDDOT_UNION_BOSS, judges && bossWaits(guild, call.now) ? 1 : 0);
    remind(call.lord, gameSys::kREDDOT_UNION_SLOGAN, guild["written"].num() > call.lord["guild_read"].num() ? 1 : 0);
    remind(call.lord, gameSys::kREDDOT_UNION_WAR, guild.present() && rallyWaits(call, guild) ? 1 : 0);
    const Value box = call.lord["guild_box"];
    if (!guild.present() || !box.present() || box.num() > call.now || call.lord["box_told"].same(box)) return;
    call.lord.set("box_told", box);
    tell(call, "公会宝箱装满了，可以领取了");
}

}  // namespace

void guild(Server& server) {
    server.atLogin([](Call& call) { call.lord.set("came", call.now); });
    server.afterRequest(showDots);
    server.afterRequest([](Call& call) {
        Value user = call.lord["userdata"];
        const Value guild = ownGuild(call);
        const std::string name = guild.present() ? guild["name"].text() : "";
        if (user["guild_name"].text() != name) user.set("guild_name", name);
        Value shown = guild.present() ? emblemOf(guild) : Value::record();  // on the guild's page, while it is open
        if (guild.present()) shown.merge({{"fmt_name", shownName(guild)}, {"v_lev", guildLevel(guild)}});
        if (user["guild_ico"].json() != shown.json()) user.set("guild_ico", shown);
    });
    server.on(serverApi::guild_index, inGuild([](Call&, Value guild) { return reply(guildPage(guild)); }));
    server.on(serverApi::guild_guild_list, listed);
    server.on(serverApi::guild_find_guild, listed);
    server.on(serverApi::guild_create_guild_panel, [](Call&) { return reply({{"need_money", rules()["found"]}}); });
    server.on(serverApi::guild_create_guild, found);
    server.on(serverApi::guildinfo, inGuild(information));
    server.on(serverApi::guild_update_guild, inGuild(change));
    server.on(serverApi::guild_do_quit_guild, inGuild(leave));
    server.on(serverApi::guild_get_guild_authority_table, authority);
}

}  // namespace qv
