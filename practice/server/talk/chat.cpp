// Chat: what is said in the world, in the guild and over battles. The other lords are talkative.
#include <cmath>

#include "app/constant/serverApi.h"
#include "practice/server/Control.h"
#include "practice/server/Data.h"
#include "practice/server/features.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/worldmap/Lands.h"

namespace qv {
namespace {

constexpr int kWorld = 1, kGuild = 7, kSystem = 9;
constexpr std::size_t kKept = 60;

const char* linesOf(int channel) { return channel == kGuild ? "guild" : channel == kWorld ? "world" : "battle"; }

Value said(int channel, int type, const std::string& text, const Value& speaker, int colour, double moment) {
    Value who = speaker.copy();
    who["face"].merge({{"uid", who["uid"]}, {"nickname", who["nickname"]}});
    return Value{{"big_type", channel}, {"type", type}, {"msg", text},       {"color", colour},
                 {"uid", who["uid"]},   {"user", who},  {"add_time", moment}};
}

Value speaker(int number) {
    const Rival rival = rivalOf(number);
    return Value{{"uid", rival.uid()}, {"nickname", rival.name}, {"face", rivalFace(rival)}};
}

Value speaker(const Value& lord) {
    const Value user = lord["userdata"];
    return Value{{"uid", user["uid"]}, {"nickname", user["nickname"]}, {"face", user["face"].copy()}};
}

// A channel's log begins with a little talk, so that nobody enters an empty room.
Value logOf(Call& call, int channel) {
    const std::string key = std::to_string(channel);
    Value rooms = call.server.world().rooms();
    if (rooms[key].present()) return rooms[key];
    Value log = Value::list();
    const Value lines = practiceData("chat")[linesOf(channel)];
    for (std::size_t i = 0; i < lines.size(); ++i)
        log.push(said(channel, channel, lines.at(i).text(), speaker(static_cast<int>(i) * 13 + 5), 1,
                      std::floor(call.now - 240.0 * static_cast<double>(lines.size() - i))));
    if (channel == kWorld) {
        const Value news = practiceData("chat")["system"];
        for (const Value& row : news.rows())
            log.push(said(channel, kSystem, row.text(), speaker(1), 1, std::floor(call.now - 60)));
    }
    rooms.set(key, log);
    return log;
}

void add(Call& call, int channel, const Value& message) {
    Value log = logOf(call, channel);
    log.push(message);
    if (log.size() > kKept) log.eraseAt(0);
    const int type = channel == kGuild ? serverApi::socket_ghmessagechat_back : serverApi::socket_wordlobby_back;
    call.server.send(0, type, Value{{"data", message}});
}

// Whoever comes in reads the news of the day at once.
void greet(Call& call) {
    constexpr int kQuietNews = 8;  // does not fly over the page
    Value herald = speaker(1);
    herald.set("nickname", "系统");
    const Value news = practiceData("chat")["system"];
    for (const Value& row : news.rows())
        call.server.send(call.lord["userdata"]["uid"].integer(), serverApi::socket_wordlobby_back,
                         Value{{"data", said(kWorld, kQuietNews, row.text(), herald, 1, std::floor(call.now))}});
}

Value speak(Call& call, int channel) {
    const std::string text = call.parm["msg"].text();
    if (text.empty() || text.size() > 600) return refuse("说点什么吧");
    if (isCommand(text)) return obey(call, text);
    const Value message =
        said(channel, channel, text, speaker(call.lord), call.parm["color"].integer(1), std::floor(call.now));
    add(call, channel, message);
    const Value answers = practiceData("chat")["answers"];
    const std::string answer =
        answers.at(static_cast<std::size_t>(randomBelow(static_cast<int>(answers.size())))).text();
    if (channel == kWorld || channel == kGuild)
        add(call, channel,
            said(channel, channel, answer, speaker(1 + randomBelow(kRivals)), 1, std::floor(call.now) + 1));
    return reply(message);
}

Value history(Call& call) { return reply({{"msg_log", logOf(call, call.parm["chat_type"].integer(kWorld)).copy()}}); }

// Others see what is shared as a line with a link to the place, or to what the thing is.
Value share(Call& call) {
    constexpr int kPlace = 204, kPlaceLine = 21, kOtherLine = 22, kColour = 3, kShowPlace = 99, kShowTip = 205;
    const bool isPlace = call.parm["share_type"].sameText(kPlace);
    const Point there = pointOf(call.parm["loc_id"].integer(1));
    const Value link = isPlace ? jump(kShowPlace, Value{{"x", there.x}, {"y", there.y}})
                               : jump(kShowTip, Value{{"owner", call.lord["userdata"]["uid"]},
                                                      {"bid", call.parm["bid"]},
                                                      {"cid", call.parm["cid"]}});
    const std::string given = withoutBrackets(call.parm["name"].text());
    const std::string name = isPlace ? std::to_string(there.x) + ":" + std::to_string(there.y) : given;
    const std::string text = (!isPlace        ? "看看我的"
                              : given.empty() ? "来这里"
                                              : given) +
                             " [do=" + link.json() + "]" + name + "[/do]";
    add(call, kWorld,
        said(kWorld, isPlace ? kPlaceLine : kOtherLine, text, speaker(call.lord), kColour, std::floor(call.now)));
    tell(call, "已经分享到世界频道");
    return {};
}

}  // namespace

void chat(Server& server) {
    server.on(serverApi::roomlog, history);
    server.on(serverApi::roomworldchat, [](Call& call) { return speak(call, kWorld); });
    server.on(serverApi::guildchat, [](Call& call) { return speak(call, kGuild); });
    server.on(serverApi::wbbdanmu, [](Call& call) { return speak(call, 2); });
    server.on(serverApi::fightdanmu, [](Call& call) { return speak(call, 4); });
    server.on(serverApi::fightgetdanmu, [](Call& call) { return reply({{"danmu", logOf(call, 4).copy()}}); });
    server.on(serverApi::room_do_share, share);
    server.onPacket(serverApi::socket_login, greet);
}

}  // namespace qv
