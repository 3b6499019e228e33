// How lords come into a guild: who applies is let in or refused, and who is invited gets a letter that opens the door.
#include "base/TableTools.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "practice/server/Names.h"
#include "practice/server/Records.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/talk/Letters.h"

namespace qv {
namespace {

constexpr int kNewcomer = 1;
constexpr double kThinking = 60;  // so long a guild without a lord at its head thinks an applicant over

// Somebody is known by one number: a rival's own, or a lord's uid.
int numberOf(const Value& uid) {
    const int rival = rivalWithUid(uid);
    return rival > 0 ? rival : uid.integer();
}

int guildWith(Call& call, int number) {
    const Value lord = call.server.world().lord(number);
    return lord.present() ? lord["userdata"]["gid"].integer() : guildOfRival(call, number);
}

Value personRow(Call& call, int number) {
    const auto row = [](const Value& face, const Value& uid, const Value& name, const Value& power) {
        Value made = face.copy();
        made.merge({{"uid", uid}, {"face", face}, {"name", name}, {"nickname", name}, {"t_atk", power}});
        return made;
    };
    const Value user = call.server.world().lord(number)["userdata"];
    if (user.present()) return row(user["face"], user["uid"], user["nickname"], user["t_atk"]);
    const Rival rival = rivalOf(number);
    return row(rivalFace(rival), rival.uid(), rival.name, powerOf(rival));
}

bool isFull(const Value& guild) { return memberCount(guild) >= placesIn(guild); }

// Applying ------------------------------------------------------------------------------------------------------------

std::vector<Value> judgesOf(Call& call, const Value& guild) {
    std::vector<Value> judges;
    for (const std::string& uid : guild["members"].keys())
        if (guild["members"][uid].num() >= kMayJudge) judges.push_back(call.server.world().lord(uid));
    return judges;
}

void apply(Call& call, Value guild) {
    const Value user = call.lord["userdata"];
    if (hasApplied(call.lord, guild)) return;
    recordIn(call.lord, "applications").set(guild["gid"].text(), call.now + kThinking);
    guild["waiting"].push(user["uid"]);
    for (const Value& judge : judgesOf(call, guild))
        call.server.happen(judge, [&](Call& there) {
            tell(there, withoutBrackets(user["nickname"].text()) + "申请加入公会");
            return Value();
        });
}

bool isInvited(const Value& lord, const Value& guild) {
    for (const Value& letter : lord["mail"].rows())
        if (letter["invites"].sameText(guild["gid"])) return true;
    return false;
}

Value join(Call& call) {
    const Value guild = guildOf(call, call.parm["gid"].integer());
    if (!guild.present()) return refuse("这个公会已经解散");
    if (call.lord["userdata"]["gid"].num() > 0) return refuse("你已经有公会了");
    if (isFull(guild)) return refuse("公会已满员");
    live(call, guild);
    const bool invited = isInvited(call.lord, guild), enters = invited || guild["open"].is(1);
    // His letter may have come under a finger that still throws away the one before it.
    const std::string question = "加入" + spokenName(guild) + "吗？";
    const Value asked = invited ? askFirst(call, serverApi::guild_join_guild, question) : Value();
    if (asked.present()) return asked;
    if (enters) {
        enterGuild(call, guild, kNewcomer);
        tell(call, "欢迎加入" + spokenName(guild));
        if (!invited) also(call, "c_action", jump(gameSys::kJump_Action_106));  // his letter leads there by itself
    } else {
        apply(call, guild);
    }
    return reply({{"info", {{"gid", guild["gid"]}, {"btn", enters ? 0 : 2}}}});
}

// Where a lord may judge, the applicant waits for him.
void hearAnswer(Call& call) {
    const Value applications = call.lord["applications"];
    for (const std::string& gid : applications.keys()) {
        const Value guild = guildOf(call, std::stoi(gid));
        if (applications[gid].num() > call.now || (guild.present() && !judgesOf(call, guild).empty())) continue;
        const bool enters = guild.present() && !isFull(guild);
        enters ? enterGuild(call, guild, kNewcomer) : withdraw(call, gid);
        tell(call, enters ? spokenName(guild) + "通过了你的申请" : "你申请的公会不再收人了");
        if (enters) return;
    }
}

Value applicants(Call& call, Value guild) {
    Value rows = Value::list();
    if (rankOf(call, guild) < kMayJudge)
        return reply({{"list", rows}, {"msg", rankFrom(guild, kMayJudge) + "可以审核申请"}});
    for (const Value& number : guild["waiting"].rows()) rows.push(personRow(call, number.integer()));
    return rows.size() > 0 ? reply({{"list", rows}}) : reply({{"list", rows}, {"msg", "暂无申请记录"}});
}

Value decide(Call& call, Value guild) {
    constexpr int kAccept = 35;
    const int number = numberOf(call.parm["to_uid"]);
    const bool accepts = call.parm["type"].integer() == kAccept;
    if (rankOf(call, guild) < kMayJudge) return refuse("需要" + rankFrom(guild, kMayJudge));
    if (accepts && isFull(guild)) return refuse("公会已满员");
    if (!table::removebyvalue(guild["waiting"], number))
        return tell(call, "这位领主已经不在等候了"), Value();  // out of the list
    const Value lord = call.server.world().lord(number);
    if (!lord.present()) {
        if (accepts) moveRival(call, guild, number);
        return {};
    }
    call.server.happen(lord, [&](Call& there) {
        accepts ? enterGuild(there, guild, kNewcomer) : withdraw(there, guild["gid"].text());
        tell(there, spokenName(guild) + (accepts ? "通过了你的申请" : "婉拒了你的申请"));
        return Value();
    });
    return {};
}

// Inviting ------------------------------------------------------------------------------------------------------------

// Lords without a guild, by name if one is given; those who play here first.
Value candidates(Call& call, Value guild) {
    std::vector<Value> rows;
    bool taken = false;  // one whom he looks for
    const auto add = [&](int number) {
        Value row = personRow(call, number);
        const std::string name = row["nickname"].text();
        if (!isPartOf(name, call.parm["name"].text())) return;
        const Value lord = call.server.world().lord(number);
        if (guildWith(call, number) > 0) return static_cast<void>(taken = true);
        if (lord.present() ? isInvited(lord, guild) : guild["invited"][std::to_string(number)].present())
            row.set("nickname", name + "（已邀请）");
        rows.push_back(row);
    };
    const Value lords = call.server.world().lords();
    for (const std::string& key : lords.keys()) add(lords[key]["userdata"]["uid"].integer());
    for (int number = 1; number <= kRivals; ++number) add(number);
    Value data = paged(rows, call.parm["p"], 10);
    if (rows.empty()) data.set("msg", taken ? "这位领主已经有公会了" : "没有找到这位领主");
    return reply(data);
}

Value invitation(const Call& call, const Value& guild) {
    const auto line = [](const char* title, const std::string& text) {
        return Value{{"title", title}, {"content", withoutBrackets(text)}};
    };
    return Value{
        {"tab", kNews},
        {"title", guild["name"].text() + "的邀请"},
        {"face", Value::list({9, 35})},
        {"invites", guild["gid"]},
        {"content",
         Value::list({Value{
             {"type", 5},
             {"title", "公会邀请"},
             {"content",
              {{"guild_face", emblemOf(guild)},
               {"info", Value::list(
                            {line("公会", guild["name"].text()), line("来信", call.lord["userdata"]["nickname"].text()),
                             line("宣言", guild["notice"].text())})}}}}})}};
}

Value invite(Call& call, Value guild) {
    const int rival = rivalWithUid(call.parm["uid"]);
    const Value lord = call.server.world().lord(call.parm["uid"]);
    if (!lord.present() && rival == 0) return refuse("没有找到这位领主");
    if (guildWith(call, numberOf(call.parm["uid"])) > 0) return refuse("这位领主已经有公会了");
    if (rival > 0 ? guild["invited"][std::to_string(rival)].present() : isInvited(lord, guild))
        return refuse("这位领主已经收到了邀请函");
    if (rival > 0) {
        recordIn(guild, "invited").set(std::to_string(rival), call.now);  // he thinks it over; see live()
    } else {
        call.server.happen(lord, [&](Call& there) {
            put(there, invitation(call, guild));
            tell(there, spokenName(guild) + "寄来了邀请函");
            return Value();
        });
    }
    tell(call, "邀请函已经送出");
    return reply(Value::record());
}

}  // namespace

void guildNewcomers(Server& server) {
    server.afterTime(hearAnswer);
    server.on(serverApi::guild_apply_guild, join);
    server.on(serverApi::guild_join_guild, join);
    server.on(serverApi::guild_apply_list, inGuild(applicants));
    server.on(serverApi::guild_do_manager_apply, inGuild(decide));
    server.on(serverApi::guild_guild_invite, inGuild(candidates));
    server.on(serverApi::guild_find_user, inGuild(candidates));
    server.on(serverApi::guild_guild_invite_check, inGuild(invite));
}

}  // namespace qv
