#include <doctest/doctest.h>

#include "app/player/PlayerTables.h"
#include "app/player/qvDataManager.h"
#include "app/sdk/SDKManager.h"
#include "app/server/ReplyTables.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/errorCode.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/main.h"
#include "engine/Stage.h"
#include "play/AtOnce.h"
#include "play/OnScreen.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

void startAgain(Player& player) {
    player.restart();
    REQUIRE(player.waitFor("快捷注册"));
}

}  // namespace

TEST_CASE("a new player registers, creates a lord and finds him again the next day") {
    Player player(Player::At::FirstStart);
    player.registerAccount("ranger", "a&b=%+1");
    player.createLord("寒江雪");
    CHECK(USER_DATA["nickname"].text() == "寒江雪");
    CHECK(USER_DATA["race"].is(1));
    const Value uid = USER_DATA["uid"];

    player.comeBack();  // name and password are remembered
    player.wait(1);
    CHECK(USER_DATA["uid"].sameText(uid));
}

TEST_CASE("who reads the news while the game lets him in is let in all the same") {
    Player player(Player::At::FirstStart);
    player.server().announce("丰收节");
    player.registerAccount();
    player.tap("确定");
    player.net().delays = [] { return 1.0; };
    player.tap("buttonStar");
    player.tap("ico_notice");
    CHECK(player.waitFor("btn_wd_0"));
}

TEST_CASE("what is wrong with a name or a password is said, and the form stays") {
    Player player(Player::At::FirstStart);
    player.registerAccount("ranger", "right");
    startAgain(player);

    player.fillIn("ranger", "ab");
    player.tap("登录");
    CHECK(player.sees("账号为3-20位"));
    player.tap("确定");

    player.fillIn("ab", "ranger");
    player.fillIn("●●●●●", "wrong");
    player.tap("登录");
    CHECK(player.waitFor("账号或密码错误"));
    player.tap("确定");
    player.fillIn("●●●●●", "right");
    player.press(EditKey::Return);
    player.wait(0.5);
    CHECK(SDKManager::isLoginSuccess());
    CHECK_FALSE(player.sees("快捷注册"));
}

TEST_CASE("a lost answer leads to a question, never to a dead screen") {
    Player player(Player::At::FirstStart);
    player.tap("快捷注册");
    player.server().trouble("/account/reg", Trouble::Cut);
    player.tap("确定");
    REQUIRE(player.waitFor("网络连接错误，是否重新连接？"));
    player.tap("确定");
    CHECK(SDKManager::isLoginSuccess());
}

TEST_CASE("without the list of servers the start button asks for it again") {
    Player player(Player::At::FirstStart);
    player.server().trouble("/central/init", Trouble::Status500);
    player.tap("快捷注册");
    player.tap("确定");
    REQUIRE(player.waitFor("网络连接错误，是否重新连接？"));
    player.tap("取消");
    CHECK_FALSE(player.sees("晨曦高原"));
    player.tap("buttonStar");
    CHECK(player.sees("晨曦高原"));
}

TEST_CASE("whose account was opened elsewhere before the list of servers came logs in again") {
    Player player(Player::At::FirstStart);
    player.server().trouble("/central/init", Value{{"ok", errorCode::KLoginOthers}});
    player.tap("快捷注册");
    player.tap("确定");
    REQUIRE(player.waitFor("您已掉线"));
    player.tap("确定");
    REQUIRE(player.waitFor("快捷注册"));
    player.tap("登录");
    CHECK(player.waitFor("晨曦高原"));
}

TEST_CASE("while all servers rest the start button asks for the list again") {
    Player player(Player::At::FirstStart);
    player.server().trouble("/central/init", Value{{"ok", 1}, {"token", "t"}, {"server_list", Value::list()}});
    player.tap("快捷注册");
    player.tap("确定");
    player.tap("点击选区");  // it does nothing
    player.tap("buttonStar");
    CHECK(player.sees("晨曦高原"));
    player.tap("buttonStar");
    CHECK(player.waitFor("btn_wd_0"));
}

TEST_CASE("a server that has moved is found at its new place") {
    Player player(Player::At::FirstStart);
    player.registerAccount();
    Value moved = SELECT_SERVER_DATA;
    const std::string host = moved["host"].text();
    moved.set("host", "http://127.0.0.1:1");
    qvDataManager::saveLastServerData(moved);
    startAgain(player);
    player.tap("登录");
    player.waitFor("点击选区");
    CHECK(SELECT_SERVER_DATA["host"].text() == host);
}

TEST_CASE("a new player gets into his city on every shape of screen") {
    for (const auto& [width, height] : {std::pair{1136, 852}, {1136, 640}, {1512, 648}}) {
        CAPTURE(width);
        Player player({.at = Player::At::FirstStart, .width = width, .height = height, .tutorial = true});
        player.registerAccount();
        player.createLord();
        CHECK(player.waitFor("前往"));
    }
}

TEST_CASE("a password that is not to be remembered is gone from the device") {
    Player player(Player::At::FirstStart);
    player.registerAccount("ranger", "right");
    startAgain(player);
    CHECK(player.sees("●●●●●"));
    player.tap("jzmm");
    player.tap("登录");
    startAgain(player);
    CHECK(player.sees("ranger"));
    CHECK_FALSE(player.sees("●"));
}

TEST_CASE("a player stays on the server that he chose") {
    Player player(Player::At::FirstStart);
    player.registerAccount();
    CHECK(player.sees("晨曦高原"));
    const Vec2 bar = findOnScreen(Stage::get(), "serverbarbg", Reach::Touchable).at(0).middle;
    for (int taps = 0; taps < 2; ++taps) player.tap(bar);  // the second one chooses nothing
    player.tap("龙脊要塞");
    CHECK_FALSE(player.sees("晨曦高原"));
    startAgain(player);
    player.tap("登录");
    CHECK(player.sees("龙脊要塞"));
}

TEST_CASE("a double tap on the bar of servers chooses none, however many there are") {
    Player player(Player::At::FirstStart);
    Value servers = Value::list();
    for (int id = 1; id <= 20; ++id) servers.push(Value{{"id", id}, {"name", id}, {"host", "elsewhere"}});
    player.server().trouble("/central/init", Value{{"ok", 1}, {"token", "t"}, {"server_list", servers}});
    player.registerAccount();
    player.wait(1);
    pressAgain(player, findOnScreen(Stage::get(), "serverbarbg", Reach::Touchable).at(0).middle, 2);
    CHECK(SELECT_SERVER_DATA["id"].is(1));
}

TEST_CASE("who is on his way to a server chooses no other meanwhile, and sets out once") {
    Player player(Player::At::FirstStart);
    player.registerAccount();
    player.net().latency = 5;
    player.tap("点击选区");
    player.tap("buttonStar");
    CHECK_FALSE(player.sees("龙脊要塞"));
    player.tap("点击选区");
    CHECK_FALSE(player.sees("龙脊要塞"));
    player.server().trouble(serverApi::login, refuse("你已经在路上了"));
    player.wait(1);
    player.tap("buttonStar");
    CHECK(player.waitFor("btn_wd_0"));
    CHECK_FALSE(player.waitFor("你已经在路上了", 3));
}

TEST_CASE("letters that no font has do not get into a lord's name") {
    Player player(Player::At::FirstStart);
    player.registerAccount();
    player.createLord("寒\U0001F600江\U0010FFFD雪\u0301");
    CHECK(USER_DATA["nickname"].text() == "寒江雪");
}

TEST_CASE("a proposed name comes too late for one that was typed") {
    Player player(Player::At::FirstStart);
    player.registerAccount();
    player.tap("buttonStar0");
    player.net().latency = 5;
    player.tap("确定");
    player.tap("进入游戏");
    CHECK(player.sees("请输入角色名"));
    player.tap("点击输入名称");
    player.fillIn("input_bg", "江上客");
    player.tap("确定");
    player.wait(6);
    CHECK(player.sees("江上客"));
    player.tap("btn_random");
    player.wait(6);
    CHECK_FALSE(player.sees("江上客"));
    player.tap("btn_random");
    player.tap("bg_zk");
    player.fillIn("input_bg", "孤舟客");
    player.tap("确定");
    player.wait(6);
    CHECK(player.sees("孤舟客"));
}

TEST_CASE("a name that is proposed while he has its field open stays when he types none") {
    Player player(Player::At::FirstStart);
    player.registerAccount();
    player.tap("buttonStar0");
    player.net().latency = 3;
    player.tap("确定");
    player.tap("点击输入名称");
    player.wait(4);
    player.tap("确定");
    player.tap("进入游戏");
    player.wait(4);
    CHECK_FALSE(USER_DATA["nickname"].text().empty());
}

TEST_CASE("accounts used before are chosen from a list, and forgotten in it") {
    Player player(Player::At::FirstStart);
    for (const char* name : {"ranger", "archer", "marshal"}) {
        player.registerAccount(name, name);
        startAgain(player);
    }
    player.tap("icon_other");
    player.tap("archer");
    CHECK(player.sees("archer"));
    CHECK_FALSE(player.sees("marshal"));
    player.tap("icon_other");
    player.tap("icon_del", 1);  // marshal's: the latest stands on top
    player.tap("取消");
    CHECK(player.sees("marshal"));
    for (const char* left : {"archer", "ranger", "请输入账号"}) {
        player.tap("icon_del", 1);
        player.tap("确定");
        CHECK(player.sees(left));
    }
    CHECK_FALSE(player.sees("marshal"));
    CHECK_FALSE(player.sees("icon_other"));
}

TEST_CASE("after a login elsewhere another player finds nothing of the first") {
    Player player(Player::At::FirstStart);
    player.registerAccount("first", "secret");
    player.createLord("云中客");
    updateGlobalData(*Value::parse(R"({"userdata":{"trophies":3},"stagedata":{"9":1}})"));

    Server& server = player.server();
    Call call = server.callOf(server.world().lord(USER_DATA["uid"]));
    server.enter(call, server.admit("first"));  // on another device
    gqvHttpRequestManager().send(0, serverApi::main_index, {});
    REQUIRE(player.waitFor("您已掉线"));
    player.tap("确定");
    REQUIRE(player.waitFor("快捷注册"));
    CHECK(USER_DATA.size() == 0);

    player.registerAccount("second", "secret");
    player.createLord("寒江雪");
    CHECK(USER_DATA["nickname"].text() == "寒江雪");
    CHECK_FALSE(USER_DATA["trophies"].present());
    CHECK_FALSE(STAGE_DATA["9"].present());
}
