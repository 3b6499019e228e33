// Newer files before the login.
#include <doctest/doctest.h>

#include "Zip.h"
#include "app/constant/serverApi.h"
#include "base/Settings.h"
#include "engine/Files.h"
#include "engine/Store.h"
#include "play/Player.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

std::string newsOf(const char* content) {
    return zip({{"res/public/news.txt", content}, {"res/filler", std::string(400'000, '.')}});
}

std::string news() { return Files::get().read("news.txt").value_or(""); }

}  // namespace

TEST_CASE("updates are installed one after another, then the game starts anew with them") {
    Player player(Player::At::FirstStart);
    player.server().offerUpdate(4, newsOf("four"));
    player.server().offerUpdate(5, newsOf("five"));
    player.restart();
    REQUIRE(player.waitFor("更新后才能继续游戏(780K)"));
    player.tap("确定");
    player.wait(1);
    CHECK(news() == "five");
    CHECK_FALSE(player.sees("ver1.1.1"));  // the login page stands

    player.restart();
    player.wait(4);
    CHECK_FALSE(player.sees("更新后才能继续游戏"));
    CHECK(news() == "five");
}

TEST_CASE("of an update that breaks off, what was sound stays, and only the rest is asked for") {
    Player player(Player::At::FirstStart);
    player.server().offerUpdate(4, newsOf("four"));
    player.server().offerUpdate(5, newsOf("five").substr(0, 300'000));
    player.restart();
    REQUIRE(player.waitFor("更新后才能继续游戏(682K)"));
    player.tap("确定");
    REQUIRE(player.waitFor("网络连接错误，请重试"));
    CHECK(news() == "four");
    player.tap("确定");
    CHECK(player.waitFor("更新后才能继续游戏(292K)"));
}

TEST_CASE("a start without news goes on to the login, a failed check is repeated") {
    Player player(Player::At::FirstStart);
    player.server().trouble(std::string(pathOf(settings().base)) + std::string(serverApi::init_check_ver),
                            Trouble::Status500);
    player.restart();
    REQUIRE(player.waitFor("网络连接错误，请重试"));
    player.tap("确定");
    player.wait(1);
    CHECK_FALSE(player.sees("ver1.1.1.3"));
}

TEST_CASE("downloads of an older game are gone after the game itself was replaced") {
    Player player(Player::At::FirstStart);
    player.server().offerUpdate(4, newsOf("four"));
    player.restart();
    REQUIRE(player.waitFor("更新后才能继续游戏"));
    player.tap("确定");
    player.wait(1);
    CHECK(news() == "four");
    Store::get().set("key_war_old_client_version", "99.0.0");
    Store::get().flush();
    player.restart();
    CHECK(news().empty());
    CHECK(player.sees("ver1.1.1.3"));
}

TEST_CASE("a newer game is demanded or offered") {
    Player player(Player::At::FirstStart);
    Value client = Value::record({{"status", -1}, {"update_msg", "有新版本"}});
    player.server().onOpen(std::string(pathOf(settings().base)) + std::string(serverApi::init_check_ver),
                           [&](const Value&) {
                               return Value::record({{"system", Value::record({{"client", client}})}});
                           });
    player.restart();
    REQUIRE(player.waitFor("有新版本"));
    CHECK_FALSE(player.sees("取消"));
    client.set("status", -2);
    player.restart();
    REQUIRE(player.waitFor("取消"));
    player.tap("取消");
    CHECK(player.waitFor("快捷注册"));
}
