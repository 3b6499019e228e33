#include <doctest/doctest.h>

#include "app/mitlib/init.h"
#include "app/sdk/SDKManager.h"
#include "play/Player.h"
#include "practice/server/DirectNet.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

void fillIn(Player& player, std::string_view field, std::string_view text) {
    player.tap(field);
    player.press(EditKey::SelectAll);
    player.type(text);
}

void registerAccount(Player& player, std::string_view name = "ranger", std::string_view password = "a&b=%+1") {
    player.tap("注册");
    fillIn(player, "请输入昵称", name);
    fillIn(player, "请输入密码", password);
    player.tap("注册");
    REQUIRE(player.waitFor("点击选区"));
    player.wait(0.5);
}

void createLord(Player& player, std::string_view name) {
    player.tap("buttonStar0");
    REQUIRE(player.waitFor("btn_wd_0"));
    player.tap("btn_wd_1");  // the other race
    player.tap("btn_wd_0");
    player.tap("确定");
    player.wait(0.5);
    player.tap("bg_zk");
    player.tap("input_bg");
    player.press(EditKey::SelectAll);
    player.type(name);
    player.tap("确定");
    CHECK(player.sees(name));
    player.tap("lz_103");
    player.tap("进入游戏");
    player.wait(1);
}

}  // namespace

TEST_CASE("a new player registers, creates a lord and finds him again the next day") {
    Player player(Player::At::FirstStart);
    registerAccount(player);
    createLord(player, "寒江雪");
    CHECK(USER_DATA["nickname"].text() == "寒江雪");
    CHECK(USER_DATA["race"].is(1));
    const Value uid = USER_DATA["uid"];

    player.restart();
    player.tap("登录");  // name and password are remembered
    player.wait(0.5);
    player.tap("buttonStar0");
    player.wait(1);
    CHECK(USER_DATA["uid"].sameText(uid));
}

TEST_CASE("what is wrong with a name or a password is said, and the form stays") {
    Player player(Player::At::FirstStart);
    registerAccount(player, "ranger", "right");
    player.restart();

    fillIn(player, "ranger", "ab");
    player.tap("登录");
    CHECK(player.sees("合法用户名为字母,数字,下划线,@.长度为3-20"));
    player.tap("确定");

    fillIn(player, "ab", "ranger");
    fillIn(player, "●●●●●", "wrong");
    player.tap("登录");
    CHECK(player.waitFor("用户名或密码错误"));
    player.tap("确定");
    fillIn(player, "●●●●●", "right");
    player.tap("登录");
    player.wait(0.5);
    CHECK(SDKManager::isLoginSuccess());
    CHECK_FALSE(player.sees("快捷注册"));
}

TEST_CASE("a lost answer leads to a question, never to a dead screen") {
    Player player(Player::At::FirstStart);
    player.tap("快捷注册");
    player.wait(0.5);
    player.server().trouble("/account/reg", Trouble::Cut);
    player.tap("确定");
    REQUIRE(player.waitFor("网络连接错误，是否重新连接?"));
    player.tap("确定");
    player.wait(0.5);
    CHECK(SDKManager::isLoginSuccess());
}

TEST_CASE("a password that is not to be remembered is gone from the device") {
    Player player(Player::At::FirstStart);
    registerAccount(player, "ranger", "right");
    player.restart();
    CHECK(player.sees("●●●●●"));
    player.tap("jzmm");
    player.tap("登录");
    player.wait(0.5);
    player.restart();
    CHECK(player.sees("ranger"));
    CHECK_FALSE(player.sees("●"));
}
