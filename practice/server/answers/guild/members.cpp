// Who belongs to a guild, and what members may do with each other.
#include <algorithm>

#include "constant/buttonLook.h"
#include "constant/serverApi/guild.h"
#include "practice/server/Names.h"
#include "practice/server/Records.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Rallies.h"

namespace qv {
namespace {

constexpr std::string_view kRise = "/guild/raise_member", kLower = "/guild/lower_member", kExpel = "/guild/expel",
                           kHelp = "/guild/help_member";
enum Action { kMail = 1, kRiseButton, kLowerButton, kExpelButton, kHelpButton };

Value actionTable() {
    const auto act = [](int look, const char* name, std::string_view url) {
        return Value{
            {"icon", look}, {"name", name}, {"action", 0}, {"url", std::string(url)}, {"parm", Value::record()}};
    };
    return Value{
        {"1", {{"icon", 1}, {"name", "邮 件"}, {"action", 1}, {"type", 3}}},
        {"2", act(1, "升 阶", kRise)},
        {"3", act(2, "降 阶", kLower)},
        {"4", act(buttonLook::kDanger, "踢 出", kExpel)},
        {"5", {{"icon", 1}, {"name", "援 助"}, {"action", 1}, {"type", 2}, {"url", std::string(kHelp)}}}};
}

Value actionsOn(int own, int his, bool hasCity) {
    Value actions = Value::list({kMail});
    if (own > 0 && hasCity) actions.push(kHelpButton);
    if (own < kMayJudge || his >= own) return actions;
    if (his + 1 < own) actions.push(kRiseButton);
    if (his > 1) actions.push(kLowerButton);
    actions.push(kExpelButton);
    return actions;
}

Value membersOf(Call& call, const Value& guild) {
    const Value titles = titlesOf(guild);
    const int own = guild["gid"].same(call.lord["userdata"]["gid"]) ? rankOf(call, guild) : 0;
    std::vector<std::vector<Value>> ranks(kLeader);
    const auto add = [&](int rank, Value shown, const Value& uid, const std::string& name, double power,
                         const char* state, bool hasCity) {
        const auto place = static_cast<std::size_t>(kLeader - std::clamp(rank, 1, kLeader));
        const bool himself = uid.same(call.lord["userdata"]["uid"]);
        shown.merge(
            {{"uid", uid},
             {"gid", guild["gid"]},
             {"nickname", name},
             {"stat_msg", state},
             {"t_atk", power},
             {"grade_name", titles.at(place)},
             {"button", himself ? Value{{"msg", "这是你自己"}} : actionsOn(own, rank, hasCity)}});
        ranks[place].push_back(shown);
    };
    for (const std::string& uid : guild["members"].keys()) {
        const Value user = call.server.world().lord(uid)["userdata"];
        add(guild["members"][uid].integer(), user["face"].copy(), user["uid"], user["nickname"].text(),
            user["t_atk"].num(), call.server.isConnected(std::stoi(uid)) ? "在线" : "离线", true);
    }
    for (const Rival& rival : rivalsIn(guild))
        add(rankOfRival(guild, rival), rivalFace(rival), rival.uid(), rival.name, powerOf(rival),
            rival.number % 3 == 0 ? "在线" : "今天来过",
            landAt(call, homeOf(call, {{}, rival.number})).kind == LandKind::City);
    Value groups = Value::list();
    for (std::size_t i = 0; i < ranks.size(); ++i)
        groups.push(
            Value::record({{"title", titles.at(i)}, {"num", ranks[i].size()}, {"list", Value::list(ranks[i])}}));
    return reply({{"list", groups}, {"btn", actionTable()}});
}

Value members(Call& call) {
    const Value guild = guildOf(call, static_cast<int>(call.parm["gid"].num(call.lord["userdata"]["gid"].num())));
    if (!guild.present()) return refuse("你还没有加入公会");
    live(call, guild);
    return membersOf(call, guild);
}

// `step` 0 puts him out.
Value judge(Call& call, Value guild, int step) {
    const std::string uid = call.parm["to_uid"].text();
    const int rival = rivalWithUid(call.parm["to_uid"]);
    const bool lord = guild["members"][uid].present();
    if (!lord && !isIn(guild, rival)) return refuse("这位领主不在公会里");
    const int own = rankOf(call, guild);
    const int his = lord ? guild["members"][uid].integer() : rankOfRival(guild, rivalOf(rival));
    const int rank = his + step;
    if (own < kMayJudge || his >= own || rank >= own || rank < 1) return refuse("你的等阶不够");
    if (step == 0) {
        const Value member = call.server.world().lord(uid)["userdata"]["nickname"];
        const std::string name = withoutBrackets(lord ? member.text() : rivalOf(rival).name);
        if (const Value asked = askFirst(call, kExpel, "确定要把" + name + "请出公会吗？"); asked.present())
            return asked;
    }
    if (lord) {
        const Value title = titlesOf(guild).at(kLeader - rank);
        guild["members"].set(uid, rank);
        call.server.happen(call.server.world().lord(uid), [&](Call& there) {
            if (step == 0)
                putOut(there, guild, "你已被请出" + spokenName(guild));
            else
                tell(there, "你的等阶变为" + withoutBrackets(title.text()));
            return Value();
        });
    } else if (step == 0) {
        moveRival(call, {}, rival);
        endRallyOf(call, guild, rival);
    } else {
        recordIn(guild, "ranks").set(uid, rank);
    }
    return membersOf(call, guild);
}

// Goods for a member go out from his card as they do from the map.
Value help(Call& call, Value) {
    const int rival = rivalWithUid(call.parm["to_uid"]);
    const Owner owner{rival > 0 ? Value() : call.server.world().lord(call.parm["to_uid"]), rival};
    if (!isMate(call, owner)) return refuse("只能支援会友");
    if (call.lord["sees_fiend"].present()) return refuse("先赶走城外的恶魔");
    call.parm.merge({{"id", homeOf(call, owner)}, {"type", kSupporting}});
    return call.server.passOn(kSetOut, call);
}

}  // namespace

void guildMembers(Server& server) {
    server.on(serverApi::guild_member_list, members);
    server.on(kRise, inGuild([](Call& call, Value guild) { return judge(call, guild, 1); }));
    server.on(kLower, inGuild([](Call& call, Value guild) { return judge(call, guild, -1); }));
    server.on(kExpel, inGuild([](Call& call, Value guild) { return judge(call, guild, 0); }));
    server.on(kHelp, inGuild(help));
}

}  // namespace qv
