// Letters: those of the data arrive when their goal is reached, others are written by lords.
#include <algorithm>

#include "base/Utf8.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/guild.h"
#include "constant/serverApi/message.h"
#include "constant/serverApi/room.h"
#include "practice/server/Data.h"
#include "practice/server/arena/Rivals.h"
#include "practice/server/army/Battles.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/items/Claims.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/task/Goals.h"

namespace qv {
namespace {

constexpr std::string_view kTakeAward = "/message/get_award", kDecline = "/message/decline",
                           kWatch = "/message/watch_battle";
enum Kind { kPlain, kAward, kPrivate, kInvitation };
constexpr std::size_t kOnPage = 8;

// Day and hour in China.
std::string timeText(double moment) {
    const auto seconds = static_cast<std::time_t>(moment);
    std::tm parts{};
    ::localtime_r(&seconds, &parts);
    char text[64];
    std::snprintf(
        text, sizeof text, "%02d-%02d %02d:%02d", parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min);
    return text;
}

bool holdsAward(const Value& letter) { return awardOf(letter).state() == Claim::Open; }
Value statusOf(const Value& letter) {
    return letter["award"].size() == 0 ? Value() : Value(holdsAward(letter) ? 1 : 2);
}

void deliver(Call& call) {
    if (!call.lord["letters"].present()) call.lord.set("letters", Value::record());
    const Value letters = practiceData("mails")["letters"];
    const Value race = call.lord["userdata"]["race"];
    for (const Value& letter : letters.rows()) {
        if (letter["race"].present() && !letter["race"].sameText(race)) continue;
        const std::string key = letter["key"].text();
        if (call.lord["letters"][key].present() || !progress(call.lord, letter["after"]).reached()) continue;
        call.lord["letters"].set(key, 1);
        put(call, letter.copy());
    }
    constexpr const char* dots[] = {"message_1", "message_2", "message_3"};
    int unread[3] = {}, sum = 0;
    for (const Value& letter : call.lord["mail"].rows()) {
        const int tab = letter["tab"].integer();
        const bool waits = letter["is_new"].is(1) || holdsAward(letter);  // what lies in it is not to be forgotten
        if (tab < kSent && waits) ++unread[std::clamp(tab, 1, 3) - 1], ++sum;
    }
    for (int tab = 0; tab < 3; ++tab) remind(call.lord, dots[tab], unread[tab]);
    remind(call.lord, gameSys::kREDDOT_MESSAGE, sum);
}

std::vector<Value> lettersOf(const Value& lord, const Value& tab) {
    std::vector<Value> letters;
    for (const Value& row : lord["mail"].rows())
        if (row["tab"].sameText(tab)) letters.push_back(row);
    return letters;
}

Value row(const Value& letter) {
    const Value shown = letter["face"];
    return Value::record(
        {{"mid", letter["mid"]},
         {"title", letter["title"]},
         {"time", timeText(letter["sent"].num())},
         {"face", face(shown.at(0).integer(), shown.at(1).integer(), "", 2)},
         {"is_new", letter["is_new"]},
         {"award_status", statusOf(letter)}});
}

// The letter itself; from now on it counts as read.
Value open(Value letter) {
    if (!letter.present()) return {};
    letter.set("is_new", 0);
    Value content = letter["content"].copy(), buttons = Value::list();
    if (letter["award"].size() > 0)
        content.push({{"type", 7}, {"title", "附件"}, {"content", awardFaces(letter["award"])}});
    if (holdsAward(letter)) {
        Value take = button("领 取", Value{{"url", std::string(kTakeAward)}});
        take.set("param", Value{{"id", letter["mid"]}});
        buttons.push(take);
    }
    const bool isPrivate = letter["tab"].is(kFromLords), invites = letter["invites"].present();
    if (isPrivate) buttons.push(button("回 复", Value::record()));
    const auto answer = [&](const char* name, std::string_view path, const Value& parm, int look) {
        Value made = button(name, Value{{"url", std::string(path)}}, look);
        made.set("param", parm);
        buttons.push(made);
    };
    if (letter["fought"].present()) answer("观 战", kWatch, Value{{"id", letter["mid"]}}, 1);
    if (letter["tab"].is(kReports)) answer("分 享", kShareReport, Value{{"id", letter["mid"]}}, 1);
    if (invites) {
        answer("加 入", serverApi::guild_join_guild, Value{{"gid", letter["invites"]}}, 1);
        answer("拒 绝", kDecline, Value{{"id", letter["mid"]}}, 2);
    }
    return Value{
        {"mid", letter["mid"]},
        {"type", letter["award"].size() > 0 ? kAward
                 : isPrivate                ? kPrivate
                 : invites                  ? kInvitation
                                            : kPlain},
        {"content", content},
        {"btn", buttons},
        {"award_status", statusOf(letter)}};
}

// How many of them his client has already.
std::size_t loaded(const Call& call, const std::vector<Value>& letters) {
    return static_cast<std::size_t>(
        std::clamp(call.parm["curr_num"].num(), 0.0, static_cast<double>(letters.size() + 1)));
}

Value page(Call& call) {
    const std::vector<Value> letters = lettersOf(call.lord, call.parm["tag"]);
    const auto known = loaded(call, letters);
    Value data = Value{{"message_num", letters.size()}, {"msg", "没有信件"}}, rows = Value::list();
    // The newest one is shown with its list. Who looks whether there is something new reads no letter by it.
    if (known == 0 && !letters.empty() && !call.parm["look"].present()) data.set("info", open(letters[0]));
    for (std::size_t i = known; i < std::min(letters.size(), known + kOnPage); ++i) rows.push(row(letters[i]));
    data.set("list", rows);
    return reply(data);
}

void drop(Call& call, const Value& letter) {
    Value left = Value::list();
    for (const Value& row : call.lord["mail"].rows())
        if (!row.same(letter)) left.push(row);
    call.lord.set("mail", left);
}

Value decline(Call& call) {
    drop(call, letterOf(call.lord, call.parm["id"]));
    return {};
}

Value remove(Call& call) {
    const Value gone = letterOf(call.lord, call.parm["id"]);
    if (!gone.present()) return refuse("这封信已经不在了");
    if (holdsAward(gone)) return refuse("请先领取附件");
    drop(call, gone);
    const std::vector<Value> letters = lettersOf(call.lord, call.parm["tag"]);
    const auto known = std::max<std::size_t>(1, loaded(call, letters)) - 1;
    Value rows = Value::list();
    if (known < letters.size()) rows.push(row(letters[known]));
    return reply(
        {{"list", rows}, {"message_num", letters.size()}, {"info", open(letterOf(call.lord, call.parm["next_id"]))}});
}

Value takeAward(Call& call) {
    Value letter = letterOf(call.lord, call.parm["id"]);
    if (!letter.present()) return refuse("这封信已经不在了");
    const Value refusal = claim(call, awardOf(letter));
    return refusal.present() ? refusal : reply({{"info", open(letter)}});
}

// On every page of the mailbox.
Value takeAll(Call& call) {
    bool any = false;
    for (Value letter : call.lord["mail"].rows()) {
        if (!holdsAward(letter)) continue;
        letter.set("is_new", 0);
        claim(call, awardOf(letter));
        any = true;
    }
    return any ? Value() : refuse("没有可以领取的附件");
}

Value removeRead(Call& call) {
    Value left = Value::list();
    for (const Value& letter : call.lord["mail"].rows())
        if (!letter["tab"].sameText(call.parm["tag"]) || letter["is_new"].is(1) || holdsAward(letter))
            left.push(letter);
    if (left.size() == call.lord["mail"].size()) return refuse("没有可以清理的信件");
    constexpr const char* kNames[] = {"系统信件", "报告", "私信", "发件"};
    const std::string all = kNames[std::clamp(call.parm["tag"].integer(), kNews, kSent) - 1];
    const Value asked = askFirst(
        call, serverApi::message_do_delete_all_read_message, "清理所有已读或已领取的" + all + "？还有附件的会留下");
    if (asked.present()) return asked;
    call.lord.set("mail", left);
    return {};
}

Value watch(Call& call) {
    const Value fought = letterOf(call.lord, call.parm["id"])["fought"];
    return fought.present() ? showBattle(call, fought) : refuse("这场战斗已经找不到了");
}

// As letters name their writers and readers.
Value person(const Value& uid, const Value& name, const Value& face) {
    return Value::record({{"uid", uid}, {"name", name}, {"face", face}});
}

Value person(const Value& lord) {
    return person(lord["uid"], lord["nickname"], Value::list({faceKind::kMaster, lord["face"]["ico"].num(101)}));
}

// Not everybody who writes letters is a lord: the smith is known by his own.
Value readerOf(Call& call, const Value& uid) {
    if (const Value lord = call.server.world().lord(uid); lord.present()) return person(lord["userdata"]);
    if (const Rival rival = rivalOf(rivalWithUid(uid)); rival.number > 0)
        return person(uid, rival.name, Value::list({faceKind::kMaster, rivalFace(rival)["ico"]}));
    for (const Value& row : call.lord["mail"].rows())
        if (const Value letter = row["content"].at(0)["content"]; letter["uid"].sameText(uid))
            return person(uid, letter[row["tab"].is(kSent) ? "receive_user" : "send_user"], row["face"]);
    return person(uid, "一位领主", Value::list({faceKind::kMaster, 101}));
}

// To one lord, or to all others of his guild.
Value write(Call& call) {
    constexpr std::size_t kLongest = 1000;  // characters
    constexpr int kMayWriteToAll = 2;       // his rank
    const std::string text = call.parm["content"].text(), title = call.parm["title"].text();
    const bool toGuild = call.parm["type"].text() == "1";
    if (text.empty()) return refuse("信里还没有写字");
    if (utf8Charlen(title) > kLongest || utf8Charlen(text) > kLongest) return refuse("信写得太长了");
    if (const Value guild = ownGuild(call); toGuild && rankOf(call, guild) < kMayWriteToAll)
        return refuse(guild.present() ? rankFrom(guild, kMayWriteToAll) + "才能给全体会员写信" : "你还没有加入公会");
    std::vector<Value> readers;
    for (const std::string& uid :
         toGuild ? ownGuild(call)["members"].keys() : std::vector<std::string>{call.parm["uid"].text()})
        if (const Value lord = call.server.world().lord(uid); lord.present())
            if (!toGuild || !lord.same(call.lord)) readers.push_back(lord);
    const auto letter = [&](int tab, const Value& other, const char* label, const char* field) {
        return Value::record(
            {{"tab", tab},
             {"title", other["name"]},
             {"face", other["face"]},
             {"content", Value::list({Value{
                             {"type", 6},
                             {"content",
                              {{"receiver", label},
                               {field, other["name"]},
                               {"uid", other["uid"]},
                               {"theme", title.empty() ? "（无题）" : title},
                               {"content", text}}}}})}});
    };
    const Value all = person({}, "全体公会成员", Value::list({faceKind::kMaster, 101}));
    put(call, letter(kSent, toGuild ? all : readerOf(call, call.parm["uid"]), "收件人", "receive_user"));
    for (const Value& reader : readers)
        call.server.happen(reader, [&](Call& there) {
            put(there, letter(kFromLords, person(call.lord["userdata"]), "发件人", "send_user"));
            return Value();
        });
    tell(call, "信使已经出发");
    return {};
}

// One that its lord shares with everybody.
Value report(Call& call) {
    const Value shown = letterOf(call.server.world().lord(call.parm["uid"]), call.parm["mid"]);
    if (!shown["shared"].present()) return refuse("这份报告已经找不到了");
    return reply({{"info", {{"content", shown["content"].copy()}}}});
}

}  // namespace

void mail(Server& server) {
    server.afterRequest(deliver);
    server.on(serverApi::message_index, page);
    server.on(serverApi::message_message_info, [](Call& call) {
        return reply({{"info", open(letterOf(call.lord, call.parm["id"]))}});
    });
    server.on(serverApi::message_delete, remove);
    server.on(serverApi::room_report_info, report);
    server.on(kTakeAward, takeAward);
    server.on(kDecline, decline);
    server.on(kWatch, watch);
    server.on(serverApi::message_do_get_all_message_award, takeAll);
    server.on(serverApi::message_do_delete_all_read_message, removeRead);
    server.on(serverApi::message_sendmsg, write);
    server.on(serverApi::guild_send_mail, write);
}

}  // namespace qv
