// The mailbox: letters are read, answered and thrown away, and what they bring is taken.
#include <doctest/doctest.h>

#include <set>

#include "app/navigation/Screens.h"
#include "app/player/PlayerTables.h"
#include "constant/serverApi/guild.h"
#include "constant/serverApi/message.h"
#include "play/AtOnce.h"
#include "play/OnScreen.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"
#include "practice/server/control/Control.h"
#include "practice/server/talk/Letters.h"

using namespace qv;

namespace {

void send(Player& player, int tab, const std::vector<std::string>& titles) {
    player.server().happen(player.server().lastLord(), [&](Call& call) {
        for (const std::string& title : titles)
            put(call, Value{
                          {"tab", tab},
                          {"title", title},
                          {"face", Value::list({9, 35})},
                          {"content", Value::list({Value{{"type", 9}, {"content", "正文" + title}}})}});
        return Value();
    });
}

}  // namespace

TEST_CASE("a letter's gift is taken in the mailbox, once, and then the letter can go") {
    Player player;
    const auto waits = [] { return USER_DATA["remind"]["message"].integer(); };
    player.tap("home_btn_12");
    player.net().latency = 1;
    for (int i = 0; i < 6; ++i) player.tap("删除");  // also just after the answer
    CHECK(player.waitFor("请先领取附件"));
    player.net().latency = 0.05;
    CHECK(waits() == 1);  // read, but not taken
    player.tap("领取");
    player.wait(4);
    player.tap({568, 600});
    CHECK(player.sees("ac_get_1"));
    CHECK(waits() == 0);
    CHECK_FALSE(player.sees("letter_2"));
    player.tap("删除");
    CHECK(player.waitFor("没有信件"));
}

TEST_CASE("whatever is tapped in a hurry, the text belongs to the marked letter") {
    Player player;
    send(player, kNews, {"甲", "乙", "丙"});
    player.tap("home_btn_12");
    player.net().latency = 1;
    player.tap("乙");
    player.tap("甲");
    player.wait(3);
    CHECK(player.sees("正文甲"));
    player.tap("删除");
    player.tap("删除");
    player.tap("报告");
    player.wait(4);
    CHECK(player.sees("没有信件"));
    player.tap("系统");
    player.wait(2);
    CHECK_FALSE(player.sees("甲"));
    CHECK(player.sees("乙"));
}

TEST_CASE("who presses on until his letter is thrown away keeps the next one") {
    Player player;
    send(player, kReports, {"甲", "乙", "丙"});
    player.tap("home_btn_12");
    player.tap("报告");
    pressOn(player, findOnScreen(Stage::get(), "删除", Reach::Touchable).at(0).middle);
    CHECK_FALSE(player.sees("丙"));
    CHECK(player.sees("正文乙"));
}

TEST_CASE("a letter is read until the next one's text is there") {
    Player player;
    send(player, kNews, {"甲", "乙", "丙"});
    player.tap("home_btn_12");
    REQUIRE(player.sees("正文丙"));
    player.server().trouble(serverApi::message_message_info, refuse("稍后再试"));
    player.tap("甲");
    CHECK(player.sees("正文丙"));
    player.tap("甲");
    CHECK(player.sees("正文甲"));
    CHECK_FALSE(player.sees("正文丙"));
    player.tap("丙");
    player.server().trouble(serverApi::message_message_info, refuse("稍后再试"));
    player.tap("乙");
    player.tap("删除");
    CHECK_FALSE(player.sees("丙"));
    CHECK(player.sees("正文乙"));
}

TEST_CASE("letters stand in their order, also when many arrive while one is thrown away") {
    Player player;
    send(player, kReports, std::vector<std::string>(20, "旧的"));
    player.tap("home_btn_12");
    player.tap("报告");
    player.net().delays = [] { return 1.0; };
    player.tap("删除");
    player.net().delays = {};
    send(player, kReports, {"新一", "新二", "新三", "新四", "新五", "新六", "新七", "新八", "新九"});
    player.wait(4);
    const std::string screen = player.screen();
    for (const auto& [first, second] : {std::pair("新九", "新八"), {"新八", "新七"}, {"新七", "新六"}})
        CHECK(screen.find(first) < screen.find(second));
}

TEST_CASE("more letters than a page come while scrolling, and the read ones are cleared away") {
    Player player;
    std::vector<std::string> titles;
    for (int i = 10; i < 40; ++i) titles.push_back("信" + std::to_string(i));
    send(player, kReports, titles);
    player.tap("home_btn_12");
    player.tap("报告");
    CHECK(player.sees("正文信39"));
    for (int i = 0; i < 14; ++i) player.drag({300, 120}, {300, 500}, 0.2);
    player.wait(2);
    CHECK(player.sees("信10"));
    player.tap("信10");
    CHECK(player.sees("正文信10"));
    player.tap("home_btn_51");
    CHECK(player.sees("正文信10"));  // nothing goes by a slip of the thumb
    player.tap("确定");
    CHECK(player.sees("正文信38"));
    CHECK_FALSE(player.sees("信39"));
}

TEST_CASE("no letter is missing for who throws one away while another arrives") {
    Player player;
    std::set<std::string> titles, seen;
    for (int i = 10; i < 40; ++i) titles.insert("信" + std::to_string(i));
    send(player, kReports, {titles.begin(), titles.end()});
    player.tap("home_btn_12");
    player.tap("报告");
    player.net().delays = [] { return 1.0; };
    send(player, kReports, {"新的"});
    player.wait(0.1);
    player.net().delays = {};
    player.tap("删除");
    titles.erase("信39");
    player.wait(2);
    for (int i = 0; i < 40; ++i) {
        for (const std::string& title : titles)
            if (player.sees(title)) seen.insert(title);
        player.drag({300, 200}, {300, 420}, 0.5);
    }
    CHECK(seen == titles);
}

TEST_CASE("letters that are not loaded yet are there after the read ones have been cleared away") {
    Player player;
    std::vector<std::string> titles;
    for (int i = 10; i < 25; ++i) titles.push_back("信" + std::to_string(i));
    send(player, kReports, titles);
    Value letters = player.server().lastLord()["mail"];
    letters.at(0).set("award", Value::list({Value::list({"3", 20})}));  // it stays, like all that are loaded
    letters.at(10).set("is_new", 0);
    player.tap("home_btn_12");
    player.tap("报告");
    player.tap("home_btn_51");
    player.tap("确定");
    for (int i = 0; i < 10; ++i) player.drag({300, 120}, {300, 500}, 0.2);
    CHECK(player.sees("信10"));
    player.tap("信10");
    player.net().delays = [] { return 1.0; };
    send(player, kReports, {"新的"});
    player.wait(0.1);
    player.net().delays = {};
    player.tap("home_btn_51");
    player.tap("确定");
    player.wait(2);
    CHECK(player.sees("新的"));
}

TEST_CASE("an invitation that is refused goes") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "mail"); });
    player.tap("home_btn_12");
    player.tap("北境守望的邀请");
    player.tap("拒绝");
    CHECK_FALSE(player.sees("北境守望的邀请"));
    CHECK(player.sees("删除"));
}

TEST_CASE("who has accepted an invitation stands in his guild, though the answer was lost") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) { return obey(call, "mail"); });
    player.tap("home_btn_12");
    player.tap("北境守望的邀请");
    player.tap("加 入");  // perhaps his finger only throws away the letter before
    player.server().trouble(serverApi::guild_join_guild, Trouble::Cut);
    player.tap("确 定");
    REQUIRE(player.waitFor("取 消", 60));
    player.tap("取 消");
    CHECK(player.waitFor("入会审核"));
}

TEST_CASE("letters that arrive while one reads do not hide the older ones") {
    Player player;
    std::vector<std::string> titles;
    for (int i = 10; i < 30; ++i) titles.push_back("信" + std::to_string(i));
    send(player, kReports, titles);
    player.tap("home_btn_12");
    player.tap("报告");
    send(player, kReports, std::vector<std::string>(20, "新的"));
    for (int i = 0; i < 20; ++i) player.drag({300, 120}, {300, 500}, 0.2);
    player.wait(2);
    CHECK(player.sees("信10"));
}

TEST_CASE("a letter that arrives in the open tab can be opened there, and does not disturb who reads another") {
    Player player;
    player.tap("home_btn_12");
    player.tap("报告");
    REQUIRE(player.waitFor("没有信件"));
    send(player, kReports, {"第一份"});
    REQUIRE(player.waitFor("正文第一份"));
    send(player, kReports, {"第二份"});
    REQUIRE(player.waitFor("第二份"));
    CHECK(player.sees("正文第一份"));
    CHECK(player.server().lastLord()["mail"].at(0)["is_new"].is(1));
    player.tap("第二份");
    CHECK(player.waitFor("正文第二份"));
}

TEST_CASE("a letter that arrives while its tab is loading is in the list") {
    Player player;
    player.net().latency = 1.2;
    player.tap("home_btn_12");
    player.wait(0.2);
    send(player, kNews, {"甲", "乙"});
    player.wait(0.2);
    send(player, kNews, {"丙"});
    player.wait(8);
    for (const char* title : {"甲", "乙", "丙"}) CHECK(player.sees(title));
}

TEST_CASE("a letter reaches its lord word for word, and he answers") {
    Player player;
    const Value self = player.server().lastLord()["userdata"];
    pushScreen("SendEmail", Value{{"type", 2}, {"data", {{"uid", self["uid"]}, {"nickname", "[img]"}}}});
    player.wait(0.5);
    CHECK(player.sees("[img]"));
    player.fillIn("请输入主题", "a&uid=7");
    player.tap("确定");
    player.fillIn("请输入内容", "1+1=2 100% [do={}]");
    player.tap("确定");
    player.tap("发送");
    CHECK_FALSE(player.sees("收件人"));
    player.tap("home_btn_12");
    player.tap("私信");
    CHECK(player.sees("a&uid=7"));
    CHECK(player.sees("1+1=2 100% [do={}]"));
    player.tap("回复");
    CHECK(player.sees("收件人"));
}

TEST_CASE("an answer goes to whoever wrote, also when he is no lord") {
    Player player;
    player.server().happen(player.server().lastLord(), [](Call& call) {
        return obey(call, "level 2 5");  // the smith moves in
    });
    player.tap("home_btn_12");
    player.tap("私信");
    player.tap("回复");
    player.fillIn("请输入内容", "要两把");
    player.tap("确定");
    player.tap("发送");
    player.tap("发件");
    CHECK(player.sees("要两把"));
    CHECK(player.sees("铁匠 霍恩"));
}
