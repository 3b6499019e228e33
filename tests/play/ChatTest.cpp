// The chat: two lords hear each other at once, and nobody's words act for another.
#include <doctest/doctest.h>

#include "app/controller/chat/ChatUtil.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "constant/serverApi/others.h"
#include "constant/wishSys.h"
#include "engine/Stage.h"
#include "kit/text/Markup.h"
#include "play/AtOnce.h"
#include "play/OnScreen.h"
#include "play/Player.h"
#include "practice/server/Data.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Names.h"
#include "practice/server/Server.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/talk/Letters.h"

using namespace qv;

namespace {

// Somebody else on the same server.
struct Friend {
    explicit Friend(Player& player, const std::string& name = "山外客")
        : server(player.server()), lord(server.createLord("friend", name, 1, 103)) {}

    void says(const std::string& text, std::string_view where = serverApi::roomworldchat) {
        Call call = server.callOf(lord, Value{{"msg", text}, {"color", 5}});
        server.passOn(where, call);
    }

    Server& server;
    Value lord;
};

Value typed(const char* text) { return Value{{"type", 1}, {"msg", text}}; }

}  // namespace

TEST_CASE("places become links and numbers pictures, and nothing else that is typed does anything") {
    const auto link = [](const char* x, const char* y, const std::string& shown) {
        return std::string(R"([color=#00ffff][do={"action":2,"url":99,"parm":{"x":)") + x + R"(,"y":)" + y +
               R"(,"k":1}}])" + shown + "[/do][/color]";
    };
    const auto emoji = [](const char* n) { return std::string("[img=32*32]emoji/emoji_") + n + ".png[/img]"; };
    const std::pair<const char*, std::string> cases[] = {
        {"集合 120:45 吧", "集合 " + link("120", "45", "120:45") + " 吧"},
        {"1:2:3", link("1", "2", "1:2") + ":3"},
        {"007:08", link("7", "8", "007:08")},
        {"#1#64#05", emoji("1") + emoji("64") + emoji("5")},
        {"#0 #65 #100 # 5: :5", "#0 #65 #100 # 5: :5"},
        {"#12:30", "#" + link("12", "30", "12:30")},
        {"[do={}]x[/do]", RichText::plain("[do={}]x[/do]")},
    };
    for (const auto& [text, markup] : cases) CHECK(ChatUtil::messageConvert(typed(text)) == markup);
    const std::string news = R"([color=#62DAFF][do={"url":99,"parm":{"l":[1]}}]5:5[/do][/color])";
    CHECK(ChatUtil::messageConvert(Value{{"type", 9}, {"msg", news}}) == news);
    CHECK(
        ChatUtil::messageConvert(Value{{"type", 20}, {"msg", "看[do={}]这里[/do]"}}) ==
        "看[color=#00ffff][do={}]这里[/do][/color]");
}

TEST_CASE("what another lord says is seen at once: on the bar, over the screen, and in the open chat") {
    Player player;
    Friend other(player);
    player.wait(1);
    other.says("桥头见");
    player.wait(0.5);
    CHECK(player.sees("山外客:桥头见"));
    player.tap("山外客:桥头见");
    other.says("我到了");
    player.wait(0.5);
    CHECK(player.sees("我到了"));
    player.tap({1100, 500});
    CHECK_FALSE(player.sees("最多输入30个字"));
}

TEST_CASE(
    "what is being typed is sent by one touch on the button, and once, however late the answer and quick the finger") {
    for (const double latency : {0.05, 0.4, 1.2}) {
        CAPTURE(latency);
        Player player;
        const Value log = player.server().world().rooms()["1"];
        const auto said = [&log](std::string_view text) {
            int times = 0;
            for (const Value& line : log.rows()) times += line["msg"].text() == text;
            return times;
        };
        player.tap("ico_chat_1");
        const Vec2 send = findOnScreen(Stage::get(), "发送", Reach::Touchable).at(0).middle;
        player.net().latency = latency;
        player.fillIn("最多输入30个字", "马上来");
        pressAgain(player, send, 3, 0.15);
        player.wait(3);
        CHECK(said("马上来") == 1);
        CHECK(player.sees("最多输入30个字"));

        player.server().trouble(serverApi::roomworldchat, refuse("稍后再试"));
        player.fillIn("最多输入30个字", "还在吗");
        touchAtOnce(player, send);
        player.wait(4);
        CHECK(said("还在吗") == 0);
        CHECK_FALSE(player.sees("最多输入30个字"));
        player.tap("还在吗");  // and goes on writing, changes nothing, and sends that
        touchAtOnce(player, send);
        player.wait(3);
        CHECK(said("还在吗") == 1);
    }
}

TEST_CASE("who presses the chat's bar twice has the chat before him, not the field for typing over it") {
    for (const double pause : {0.35, 0.5}) {
        Player player;
        pressAgain(player, findOnScreen(Stage::get(), "ico_chat_1", Reach::Touchable).at(0).middle, 2, pause);
        player.wait(1);
        CHECK(player.sees("最多输入30个字"));
        CHECK_FALSE(Keyboard::get().isOpen());
    }
}

TEST_CASE("a guild talks among itself") {
    Player player;
    Friend other(player);
    const Value self = player.server().lastLord()["userdata"];
    Value(self).set("gid", 1);
    player.comeBack();
    other.lord["userdata"].set("gid", 2);
    other.says("别家的事", serverApi::guildchat);
    player.tap("ico_chat_1");
    player.tap("公会");
    CHECK_FALSE(player.sees("别家的事"));
    other.lord["userdata"].set("gid", 1);
    other.says("自家的事", serverApi::guildchat);
    player.wait(0.5);
    CHECK(player.sees("自家的事"));
}

TEST_CASE("who says the same twice is heard twice") {
    Player player;
    Friend other(player);
    const auto heard = [&] {
        const std::string screen = player.screen();
        int times = 0;
        for (std::size_t at = screen.find("六六六"); at != std::string::npos; at = screen.find("六六六", at + 1))
            ++times;
        return times;
    };
    player.tap("ico_chat_1");
    for (int i = 0; i < 2; ++i) {
        other.says("六六六");
        player.wait(0.3);
    }
    player.wait(25);  // until the comments have flown by
    CHECK(heard() == 2);
    player.tap({1100, 500});
    CHECK(heard() == 2);  // on the bar
}

TEST_CASE("who is let into a guild while he writes loses none of his words") {
    Player player;
    player.tap("ico_chat_1");
    player.tap("最多输入30个字");
    player.type("你们好");
    player.server().happen(
        player.server().lastLord(), [](Call& call) { return enterGuild(call, guildOf(call, 1), 1), Value(); });
    player.wait(1);
    const Vec2 done = findOnScreen(Stage::get(), "确定", Reach::Touchable).at(0).middle;
    pressAgain(player, done, 2, 0.3);  // the second beside the chat
    CHECK(player.sees("你们好"));
    CHECK(player.sees("公会"));
}

TEST_CASE("who changes his guild no longer reads what the old one has said") {
    Player player;
    Friend other(player);
    const auto join = [&](int gid) {
        player.server().happen(player.server().lastLord(), [gid](Call& call) {
            if (const Value old = ownGuild(call); old.present()) leaveGuild(call, old);
            return enterGuild(call, guildOf(call, gid), 1), Value();
        });
        player.wait(1);
    };
    player.wait(1);
    join(1);
    player.tap("ico_chat_1");
    player.tap("公会");
    player.tap({1100, 500});
    other.lord["userdata"].set("gid", 1);
    other.says("今晚打北境", serverApi::guildchat);
    player.wait(1);
    CHECK(player.sees("山外客:今晚打北境"));
    join(2);
    CHECK_FALSE(player.sees("山外客:今晚打北境"));
    player.server().happen(
        player.server().lastLord(), [](Call& call) { return leaveGuild(call, ownGuild(call)), Value(); });
    player.wait(1);
    other.says("谁要换铁矿");
    player.wait(1);
    CHECK(player.sees("山外客:谁要换铁矿"));
}

TEST_CASE("what was said while the line was cut is there afterwards, and the day's news are told once") {
    Player player;
    Friend other(player);
    player.wait(1);
    player.tap("ico_chat_1");
    const std::size_t news = practiceData("chat")["system"].size();
    player.net().reachable = false;
    player.server().cutConnections();
    other.says("桥断了");
    player.wait(3);
    player.net().reachable = true;
    player.wait(12);
    CHECK(player.sees("桥断了"));
    const std::string screen = player.screen(), told = "丰收节";
    std::size_t times = 0;
    for (std::size_t at = screen.find(told); at != std::string::npos; at = screen.find(told, at + 1)) ++times;
    CHECK(times <= news);
    player.tap({1100, 500});
    player.wait(12);
    CHECK(player.sees("桥断了"));  // on the bar
}

TEST_CASE("whatever the other lords and the heralds say fits the city's bar") {
    Player player;
    const std::pair<std::string, std::string> longest[] = {
        {"{lord}", "上官归雁"}, {"{first}", "上官归雁"}, {"{level}", "46"}};
    const auto check = [&](const Value& lines, const std::string& speaker) {
        for (const Value& line : lines.rows()) {
            std::string text = line.text();
            for (const auto& [place, name] : longest)
                if (const std::size_t at = text.find(place); at != std::string::npos)
                    text.replace(at, place.size(), name);
            CAPTURE(text);
            const std::string shown = ChatUtil::messageConvert(Value{{"type", 9}, {"msg", text}}, "20*20");
            CHECK(ChatUtil::createLine(speaker + ":" + shown, 1000, {.size = 14})->size().w <= 310);
        }
    };
    const Value& talk = practiceData("chat");
    for (const char* lines : {"system", "news"}) check(talk[lines], std::string(kHerald));
    for (const char* lines : {"world", "later", "guild"}) check(talk[lines], longest[0].second);
    for (const Value& answer : talk["answers"].rows()) check(answer["say"], longest[0].second);
}

TEST_CASE("a line that comes while the chat is being opened stands there once") {
    Player player;
    Friend other(player);
    player.wait(1);
    player.server().pieceLength = 20;  // the push is still on its way when the log is there
    other.says("山外有雨");
    player.tap("ico_chat_1");
    REQUIRE(player.waitFor("山外有雨"));
    player.fillIn("最多输入30个字", "我带了伞");
    player.tap("确定");
    player.net().delays = [] { return 3.0; };
    player.tap("发送");
    player.net().delays = {};
    player.tap("世界");  // his own words are there before their answer
    player.wait(20);     // until the comments have flown by
    for (const std::string said : {"山外有雨", "我带了伞"}) {
        const std::string screen = player.screen();
        REQUIRE(player.sees(said));
        CHECK(screen.find(said) == screen.rfind(said));
    }
}

TEST_CASE("an answer stands below the words that it answers, however slow the way") {
    Player player;
    player.tap("ico_chat_1");
    player.net().latency = 0.5;
    player.fillIn("最多输入30个字", "有人吗");
    player.tap("确定");
    player.tap("发送");
    player.wait(25);  // until the comments have flown by
    const auto said = findOnScreen(Stage::get(), "有人吗", Reach::Visible);
    REQUIRE_FALSE(said.empty());
    const Value log = player.server().world().rooms()["1"];
    const Value answer = log.at(log.size() - 1);
    CHECK(answer["msg"].text() != "有人吗");
    CHECK(findOnScreen(Stage::get(), answer["msg"].text(), Reach::Visible).at(0).middle.y < said[0].middle.y);
}

TEST_CASE("who is let into a guild can talk there at once") {
    Player player;
    player.wait(1);
    player.server().happen(player.server().lastLord(), [](Call& call) {
        enterGuild(call, guildOf(call, 1), 1);
        return Value();
    });
    player.wait(1);
    player.tap("ico_chat_1");
    player.tap("公会");
    CHECK(player.sees("科技捐献"));
}

TEST_CASE("a report that another lord shares can be read by all, his others cannot") {
    Player player;
    Friend other(player);
    player.server().happen(other.lord, [&](Call& call) {
        for (const char* title : {"旧战报", "新战报"})
            put(call, Value{
                          {"tab", kReports},
                          {"title", title},
                          {"content", Value::list({Value{{"type", 9}, {"content", "正文"}}})}});
        call.parm = Value{{"id", call.lord["mail"].at(0)["mid"]}, {wishSys::kSure, 1}};
        return player.server().passOn(kShareReport, call);
    });
    player.tap("ico_chat_1");
    player.tap("新战报");
    CHECK(player.sees("正文"));
    const Value kept = Value{{"uid", other.lord["userdata"]["uid"]}, {"mid", other.lord["mail"].at(1)["mid"]}};
    pushScreen("ShareBrower", kept);
    CHECK(player.waitFor("这份报告已经找不到了"));
}

TEST_CASE("what is said while a channel's talk is on its way is not lost, and a refused answer takes nothing away") {
    Player player;
    Friend other(player);
    constexpr double kFlownBy = 12;  // as a comment
    player.wait(1);
    player.net().latency = 1;
    player.tap("ico_chat_1");
    other.says("恰好现在");
    player.wait(kFlownBy);
    CHECK(player.sees("恰好现在"));
    player.server().trouble(serverApi::roomlog, refuse("稍后再试"));
    player.tap("世界");
    player.wait(2);
    CHECK(player.sees("恰好现在"));
}

TEST_CASE("what is typed while the last line is on its way stays in the field") {
    Player player;
    player.tap("ico_chat_1");
    player.fillIn("最多输入30个字", "第一句");
    player.tap("确定");
    player.net().latency = 5;
    player.tap("发送");
    player.fillIn("第一句", "第二句");
    player.tap("确定");
    player.wait(20);
    player.net().latency = 0.05;
    player.tap("发送");
    CHECK(player.sees("最多输入30个字"));
    CHECK(player.sees("第二句"));
}

TEST_CASE("hostile words stand in the chat as they were typed, and a place leads to the map") {
    Player player;
    Friend other(player, "[img]");
    player.tap("ico_chat_1");
    other.says("[do={}]点我[/do] [size=99]大");
    player.wait(1);
    CHECK(player.sees("点我"));
    CHECK(player.sees("[img]"));
    player.tap("点我");
    CHECK(player.sees("最多输入30个字"));
    other.says("集合 500:500");
    player.wait(0.5);
    player.tap("500:500");
    player.wait(4);
    CHECK_FALSE(player.sees("最多输入30个字"));
    CHECK(gqvLayerManager().findByName("WorldCtrl"));
}

TEST_CASE("who reads older messages of a long talk keeps his place until he speaks himself") {
    Player player;
    player.server().on(serverApi::roomlog, [](Call&) {
        Value log = Value::list();
        for (int i = 0; i < 100; ++i)
            log.push(Value{
                {"big_type", 1},
                {"type", 1},
                {"msg", "第" + std::to_string(i) + "句"},
                {"user", {{"uid", 5}, {"nickname", "说书人"}, {"face", {{"type", 5}, {"ico", 102}}}}}});
        return reply({{"msg_log", log}});
    });
    Friend other(player);
    player.tap("ico_chat_1");
    CHECK(player.sees("第99句"));
    for (int i = 0; i < 20; ++i) player.drag({500, 520}, {500, 140}, 0.2);
    player.wait(2);
    CHECK_FALSE(player.sees("第99句"));
    other.says("新的");
    player.wait(0.1);
    CHECK_FALSE(player.sees("第99句"));
    player.fillIn("最多输入30个字", "我也来了");
    player.tap("确定");
    player.tap("发送");
    CHECK(player.sees("第99句"));
}

TEST_CASE("an answer that comes late does not bring another channel's talk") {
    Player player;
    player.server().lastLord()["userdata"].set("gid", 1);
    player.comeBack();
    player.tap("ico_chat_1");
    player.net().latency = 1;
    player.tap("公会");
    player.tap("世界");
    player.wait(3);
    CHECK(player.sees("丰收节"));
    player.tap("世界");
    player.tap("公会");
    player.wait(3);
    CHECK(player.sees("科技捐献"));
    CHECK_FALSE(player.sees("丰收节"));
}
