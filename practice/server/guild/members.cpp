// Who belongs to a guild, what members may do with each other, and who wants to come in.
#include <algorithm>

#include "app/constant/serverApi.h"
#include "practice/server/Data.h"
#include "practice/server/Lists.h"
#include "practice/server/features.h"
#include "practice/server/guild/Guilds.h"

namespace qv {
namespace {

constexpr std::string_view kRise = "/guild/raise_member", kLower = "/guild/lower_member", kExpel = "/guild/expel";
constexpr int kLeader = 5, kMayJudge = 4;
enum Action { kMail = 1, kRiseButton, kLowerButton, kExpelButton };

const Value& rules() { return practiceData("guilds"); }

Value actionTable() {
    const auto act = [](int look, const char* name, std::string_view url) {
        return Value{
            {"icon", look}, {"name", name}, {"action", 0}, {"url", std::string(url)}, {"parm", Value::record()}};
    };
    return Value{{"1", {{"icon", 1}, {"name", "邮 件"}, {"action", 1}, {"type", 3}}},
                 {"2", act(1, "升 阶", kRise)},
                 {"3", act(2, "降 阶", kLower)},
                 {"4", act(2, "踢 出", kExpel)}};
}

Value actionsOn(int own, int his) {
    Value actions = Value::list({kMail});
    if (own < kMayJudge || his >= own) return actions;
    if (his + 1 < own) actions.push(kRiseButton);
    if (his > 1) actions.push(kLowerButton);
    actions.push(kExpelButton);
    return actions;
}

Value membersOf(Call& call, const Value& guild) {
    const Value titles = guild["titles"].present() ? guild["titles"] : rules()["titles"];
    const int own = guild["gid"].same(call.lord["userdata"]["gid"]) ? rankOf(call, guild) : 0;
    std::vector<std::vector<Value>> ranks(kLeader);
    const auto add = [&](int rank, Value shown, const Value& uid, const std::string& name, double power,
                         const char* state) {
        const auto place = static_cast<std::size_t>(kLeader - std::clamp(rank, 1, kLeader));
        const bool himself = uid.same(call.lord["userdata"]["uid"]);
        shown.merge({{"uid", uid},
                     {"gid", guild["gid"]},
                     {"nickname", name},
                     {"stat_msg", state},
                     {"t_atk", power},
                     {"grade_name", titles.at(place)},
                     {"button", himself ? Value{{"msg", "这是你自己"}} : actionsOn(own, rank)}});
        ranks[place].push_back(shown);
    };
    for (const std::string& uid : guild["members"].keys()) {
        const Value user = call.server.world().lord(std::stoi(uid))["userdata"];
        add(guild["members"][uid].integer(), user["face"].copy(), user["uid"], user["nickname"].text(),
            user["t_atk"].num(), call.server.isConnected(std::stoi(uid)) ? "在线" : "离线");
    }
    for (const Rival& rival : rivalsIn(guild))
        add(rankOfRival(guild, rival), rivalFace(rival), rival.uid(), rival.name, powerOf(rival),
            rival.number % 3 == 0 ? "在线" : "今天来过");
    Value groups = Value::list();
    for (std::size_t i = 0; i < ranks.size(); ++i)
        groups.push(Value::record(
            {{"title", titles.at(i)}, {"num", static_cast<int>(ranks[i].size())}, {"list", Value::list(ranks[i])}}));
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
    if (!lord && rival == 0) return refuse("他不在公会里");
    const int own = rankOf(call, guild);
    const int his = lord ? guild["members"][uid].integer() : rankOfRival(guild, rivalOf(rival));
    const int rank = his + step;
    if (own < kMayJudge || his >= own || rank >= own || rank < 1) return refuse("你的等阶不够");
    if (step == 0 && lord) {
        guild["members"].erase(uid);
        call.server.world().lord(std::stoi(uid))["userdata"].set("gid", 0);
    } else if (step == 0) {
        moveRival(call, {}, rival);
    } else if (lord) {
        guild["members"].set(uid, rank);
    } else {
        if (!guild["ranks"].present()) guild.set("ranks", Value::record());
        guild["ranks"].set(uid, rank);
    }
    return membersOf(call, guild);
}

// Who wants to come in -----------------------------------------------------------------------------------------------

Value lordRow(const Rival& rival) {
    Value face = rivalFace(rival);
    Value row = face.copy();
    row.merge({{"uid", rival.uid()}, {"face", face}, {"nickname", rival.name}, {"t_atk", powerOf(rival)}});
    return row;
}

Value applicants(Call&, Value guild) {
    Value rows = Value::list();
    for (const Value& number : guild["waiting"].rows()) rows.push(lordRow(rivalOf(number.integer())));
    return rows.size() > 0 ? reply({{"list", rows}}) : reply({{"list", rows}, {"msg", "暂无申请记录"}});
}

Value decide(Call& call, Value guild) {
    constexpr int kAccept = 35;
    const int rival = rivalWithUid(call.parm["to_uid"]);
    if (rankOf(call, guild) < kMayJudge) return refuse("你的等阶不够");
    const bool accepts = call.parm["type"].integer() == kAccept;
    if (accepts &&
        rivalsIn(guild).size() + guild["members"].size() >= static_cast<std::size_t>(rules()["places"].num()))
        return refuse("公会已满员");
    Value waiting = guild["waiting"];
    for (std::size_t i = waiting.size(); i > 0; --i)
        if (waiting.at(i - 1).is(rival)) waiting.eraseAt(i - 1);
    if (accepts) moveRival(call, guild, rival);
    return {};
}

// Lords of other guilds, by name if one is given.
Value candidates(Call& call, Value guild) {
    std::vector<Value> rows;
    for (int number = 1; number <= kRivals; ++number) {
        const Rival rival = rivalOf(number);
        if (!guild["gid"].is(guildOfRival(number)) && rival.name.find(call.parm["name"].text()) != std::string::npos)
            rows.push_back(lordRow(rival));
    }
    Value data = paged(rows, call.parm["p"], 10);
    if (rows.empty()) data.set("msg", "没有找到这位领主");
    return reply(data);
}

}  // namespace

void guildMembers(Server& server) {
    server.on(serverApi::guild_member_list, members);
    server.on(kRise, inGuild([](Call& call, Value guild) { return judge(call, guild, 1); }));
    server.on(kLower, inGuild([](Call& call, Value guild) { return judge(call, guild, -1); }));
    server.on(kExpel, inGuild([](Call& call, Value guild) { return judge(call, guild, 0); }));
    server.on(serverApi::guild_apply_list, inGuild(applicants));
    server.on(serverApi::guild_do_manager_apply, inGuild(decide));
    server.on(serverApi::guild_guild_invite, inGuild(candidates));
    server.on(serverApi::guild_find_user, inGuild(candidates));
    server.on(serverApi::guild_guild_invite_check, inGuild([](Call& call, Value) {
                  tell(call, "邀请函已经送出");
                  return reply(Value::record());
              }));
}

}  // namespace qv
