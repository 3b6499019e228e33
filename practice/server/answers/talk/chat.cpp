// Chat: what is said in the world, in the guild and over battles. The other lords are talkative.
#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "base/TextTools.h"
#include "base/Utf8.h"
#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/pushes.h"
#include "constant/serverApi/room.h"
#include "practice/server/Data.h"
#include "practice/server/Names.h"
#include "practice/server/control/Control.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/worldmap/Lands.h"

namespace qv {
namespace {

constexpr int kWorld = 1, kGuild = 7, kSystem = 9;
constexpr int kQuietNews = 8;  // do not fly over the page
constexpr std::size_t kKept = 60;
constexpr std::size_t kLongestLine = 30;  // signs as they are shown

Value said(int channel, int type, const std::string& text, const Value& speaker, int colour, double moment) {
    Value who = speaker.copy();
    who["face"].merge({{"uid", who["uid"]}, {"nickname", who["nickname"]}});
    return Value{{"big_type", channel}, {"type", type}, {"msg", text},       {"color", colour},
                 {"uid", who["uid"]},   {"user", who},  {"add_time", moment}};
}

Value speaker(const Rival& rival) {
    return Value{{"uid", rival.uid()}, {"nickname", rival.name}, {"face", rivalFace(rival)}};
}

Value speaker(const Value& lord) {
    const Value user = lord["userdata"];
    return Value{{"uid", user["uid"]}, {"nickname", user["nickname"]}, {"face", user["face"].copy()}};
}

bool isStage(int channel) { return channel >= 3 && channel <= 5; }

Value herald() {
    Value herald = speaker(rivalOf(1));
    herald.set("nickname", kHerald);
    return herald;
}

// Each guild talks among itself, and what is said about a stage is kept there.
std::string roomOf(Call& call, int channel) {
    const std::string number = std::to_string(channel);
    if (channel == kGuild) return number + ":" + ownGuild(call)["gid"].text();
    const int stage = call.parm["stage_id"].integer(call.parm["subtype"].integer());
    return isStage(channel) ? number + ":" + std::to_string(stage) : number;
}

std::vector<Rival> talkersIn(Call& call, int channel) {
    if (channel == kGuild) return rivalsIn(ownGuild(call));
    std::vector<Rival> all;
    for (int number = 1; number <= kRivals; ++number) all.push_back(rivalOf(number));
    return all;
}

// News with the names of those who make them.
std::string told(Call& call, std::string text) {
    const Rival rival = rivalOf(1 + randomBelow(kRivals));
    const std::pair<std::string, std::string> names[] = {
        {"{lord}", withoutBrackets(rival.name)},
        {"{level}", std::to_string(castleOf(rival))},
        {"{first}", withoutBrackets(rivalOf(ladderAt(call.now).front()).name)}};
    for (const auto& [place, name] : names)
        if (const std::size_t at = text.find(place); at != std::string::npos) text.replace(at, place.size(), name);
    return text;
}

// A room's log begins with a little talk, so that nobody enters an empty one, except in a guild that is new.
Value logOf(Call& call, int channel) {
    const std::string key = roomOf(call, channel);
    Value rooms = call.server.world().rooms();
    if (rooms[key].present()) return rooms[key];
    Value log = Value::list();
    const Value& talk = practiceData("chat");
    const bool isNewGuild = ownGuild(call)["gid"].num() > static_cast<double>(practiceData("guilds")["first"].size());
    const Value lines = channel == kWorld   ? talk["world"]
                        : channel == kGuild ? (isNewGuild ? Value() : talk["guild"])
                                            : talk["stages"][key.substr(key.find(':') + 1)];
    const std::vector<Rival> talkers = talkersIn(call, channel);
    for (std::size_t i = 0; i < lines.size() && !talkers.empty(); ++i)
        log.push(said(
            channel, channel, lines.at(i).text(), speaker(talkers[(i * 13 + 4) % talkers.size()]), 1,
            std::floor(call.now - 240.0 * static_cast<double>(lines.size() - i))));
    if (channel == kWorld) {
        const Value news = practiceData("chat")["system"];
        for (const Value& row : news.rows())
            log.push(said(channel, kSystem, told(call, row.text()), herald(), 1, std::floor(call.now - 60)));
    }
    rooms.set(key, log);
    return log;
}

void keep(Call& call, int channel, const Value& message) {
    Value log = logOf(call, channel);
    log.push(message);
    if (log.size() > kKept) log.eraseAt(0);
}

void add(Call& call, int channel, const Value& message) {
    keep(call, channel, message);
    const Value pushed = Value{{"data", message}};
    if (channel == kWorld) call.server.send(0, serverApi::socket_wordlobby_back, pushed);
    if (channel != kGuild) return;
    const Value gid = ownGuild(call)["gid"];
    for (const Value& lord : entriesOf(call.server.world().lords()))
        if (const Value user = lord["userdata"]; user["gid"].same(gid))
            call.server.send(user["uid"].integer(), serverApi::socket_ghmessagechat_back, pushed);
}

// Whoever comes in reads the news of the day at once, and once.
void greet(Call& call) {
    const double day = std::floor(call.now / 86400);
    if (call.lord["greeted"].num() == day) return;
    call.lord.set("greeted", day);
    const Value news = practiceData("chat")["system"];
    for (const Value& row : news.rows())
        call.server.send(
            call.lord["userdata"]["uid"].integer(), serverApi::socket_wordlobby_back,
            Value{{"data", said(kWorld, kQuietNews, told(call, row.text()), herald(), 1, std::floor(call.now))}});
}

std::size_t anyOf(std::size_t size) { return static_cast<std::size_t>(randomBelow(static_cast<int>(size))); }

// Where nobody has spoken for some minutes somebody does, or the heralds have news. Nobody has asked for it: it flies
// over no page, and what is only talk is there for whoever opens the chat.
void breakSilence(Call& call) {
    constexpr double kSilence = 200;
    const Value log = logOf(call, kWorld);
    if (call.now - log.at(log.size() - 1)["add_time"].num() < kSilence) return;
    // One line after the other, so that none comes back before all have been told.
    const auto turn = static_cast<std::size_t>(call.now / kSilence);
    const bool isNews = turn % 2 == 0;
    const Value lines = practiceData("chat")[isNews ? "news" : "later"];
    const std::string text = told(call, lines.at(turn / 2 % lines.size()).text());
    for (const Value& row : log.rows())
        if (row["msg"].sameText(text)) return;  // that was said already
    const Value who = isNews ? herald() : speaker(rivalOf(1 + randomBelow(kRivals)));
    const Value message = said(kWorld, isNews ? kQuietNews : kWorld, text, who, 1, std::floor(call.now));
    isNews ? add(call, kWorld, message) : keep(call, kWorld, message);
}

// What one of the others has to say to that; empty when it is no business of theirs.
std::string answerTo(const std::string& text) {
    for (const Value& row : practiceData("chat")["answers"].rows())
        for (const Value& word : row["to"].rows())
            if (text.find(word.text()) != std::string::npos) return row["say"].at(anyOf(row["say"].size())).text();
    return {};
}

// Who talks without a pause has to wait: nobody's words push aside what others should hear.
constexpr const char* kBreathless = "说得太快了，先歇一歇";
bool isOutOfBreath(Call& call) {
    constexpr double kEach = 0.25, kAtOnce = 1;  // seconds
    const double next = std::max(call.lord["spoken"].num(), call.now) + kEach;
    if (next > call.now + kAtOnce) return true;
    call.lord.set("spoken", next);
    return false;
}

// "#12" is one picture: its digits do not count.
std::size_t digitsOfPictures(std::string_view text) {
    constexpr std::size_t kMostDigits = 2;
    std::size_t digits = 0;
    for (std::size_t i = 0; i < text.size(); ++i)
        for (std::size_t d = 1; text[i] == '#' && d <= kMostDigits && i + d < text.size(); ++d) {
            if (text[i + d] < '0' || text[i + d] > '9') break;
            ++digits;
        }
    return digits;
}

Value speak(Call& call, int channel) {
    const std::string text = oneLine(call.parm["msg"].text());
    if (trim(text).empty()) return refuse("说点什么吧");
    if (isCommand(text)) return obey(call, text);
    if (utf8Charlen(text) - digitsOfPictures(text) > kLongestLine) return refuse("一句话最多30个字");
    if (isOutOfBreath(call)) return refuse(kBreathless);
    if (channel == kGuild && !ownGuild(call).present()) return refuse("你还没有加入公会");
    const Value message =
        said(channel, channel, text, speaker(call.lord), call.parm["color"].integer(1), std::floor(call.now));
    add(call, channel, message);
    const std::vector<Rival> talkers = talkersIn(call, channel);
    const std::string answer = answerTo(text);
    if ((channel == kWorld || channel == kGuild) && !talkers.empty() && !answer.empty())
        add(call, channel,
            said(channel, channel, answer, speaker(talkers[anyOf(talkers.size())]), 1, std::floor(call.now) + 1));
    return reply(message);
}

Value speakAboutStage(Call& call) { return speak(call, call.parm["type"].integer() == 5 ? 5 : 4); }

Value history(Call& call) {
    const int channel = call.parm["chat_type"].integer(kWorld);
    const bool isOpen = channel == kWorld || isStage(channel) || (channel == kGuild && ownGuild(call).present());
    return reply({{"msg_log", isOpen ? logOf(call, channel).copy() : Value::list()}});
}

// The newest of the channel that the lord read last.
void remember(Call& call) {
    constexpr std::size_t kShown = 2;
    if (call.parm["chat_type"].integer() == kGuild && !ownGuild(call).present()) call.parm.set("chat_type", kWorld);
    const Value log = history(call)["data"]["msg_log"];
    Value newest = Value::list();
    for (std::size_t i = log.size() - std::min(kShown, log.size()); i < log.size(); ++i) newest.push(log.at(i));
    also(call, "chat_room", newest);
}

// What is shared stands in the world's channel as a line with a link.
void showAll(Call& call, int kind, const std::string& words, const Value& link, const std::string& name) {
    constexpr int kColour = 3;
    const std::string text = words + " [do=" + link.json() + "]" + withoutBrackets(name) + "[/do]";
    add(call, kWorld, said(kWorld, kind, text, speaker(call.lord), kColour, std::floor(call.now)));
    tell(call, "已经分享到世界频道");
}

// A place, or a thing that others can look at.
Value share(Call& call) {
    constexpr int kPlace = 204, kPlaceLine = 21, kOtherLine = 22;
    if (isOutOfBreath(call)) return refuse(kBreathless);
    const std::string given = getSubUtf8Str(withoutBrackets(oneLine(call.parm["name"].text())), kLongestLine);
    const bool isPlace = call.parm["share_type"].sameText(kPlace);
    const int place = placeNamed(call, "loc_id");
    if (isPlace && place == 0) return refuse("地图上没有这个地方");
    const std::string question = "把" + (isPlace ? "这个位置" : given) + "发到世界频道吗？";
    if (const Value asked = askFirst(call, serverApi::room_do_share, question); asked.present()) return asked;
    if (isPlace) {
        const Point there = pointOf(place);
        showAll(
            call, kPlaceLine, given.empty() ? "来这里" : given,
            jump(gameSys::kJump_Action_99, Value{{"x", there.x}, {"y", there.y}}),
            std::to_string(there.x) + ":" + std::to_string(there.y));
    } else {
        const Value thing = Value{
            {"owner", call.lord["userdata"]["uid"]},
            {"bid", call.parm["bid"].whole()},
            {"cid", call.parm["cid"].whole()}};
        showAll(call, kOtherLine, "看看我的", jump(gameSys::kJump_Action_205, thing), given);
    }
    return {};
}

Value shareReport(Call& call) {
    constexpr int kReportLine = 20;
    Value letter = letterOf(call.lord, call.parm["id"]);
    if (!letter["tab"].is(kReports)) return refuse("这份报告已经找不到了");
    if (isOutOfBreath(call)) return refuse(kBreathless);
    if (const Value asked = askFirst(call, kShareReport, "把这份报告发到世界频道吗？"); asked.present()) return asked;
    letter.set("shared", 1);
    showAll(
        call, kReportLine, "请看这份报告",
        jump(gameSys::kJump_Action_203, Value{{"uid", call.lord["userdata"]["uid"]}, {"mid", letter["mid"]}}),
        letter["title"].text());
    return {};
}

}  // namespace

void chat(Server& server) {
    server.on(serverApi::roomlog, history);
    server.on(serverApi::roomworldchat, [](Call& call) { return speak(call, kWorld); });
    server.on(serverApi::guildchat, [](Call& call) { return speak(call, kGuild); });
    server.on(serverApi::wbbdanmu, [](Call& call) { return speak(call, 2); });
    server.on(serverApi::fightdanmu, speakAboutStage);
    server.on(serverApi::fightgetdanmu, [](Call& call) {
        constexpr int kCopy = 2;
        constexpr std::size_t kMost = 2;  // who watches a battle wants to see it, too
        const Value log = logOf(call, call.parm["type"].sameText(kCopy) ? 5 : 4);
        Value newest = Value::list();
        for (std::size_t i = log.size() - std::min(log.size(), kMost); i < log.size(); ++i) newest.push(log.at(i));
        return reply({{"danmu", newest}});
    });
    server.on(serverApi::room_do_share, share);
    server.on(kShareReport, shareReport);
    server.atLogin(remember);
    server.afterTime(breakSilence);
    server.onPacket(serverApi::socket_login, greet);
}

}  // namespace qv
