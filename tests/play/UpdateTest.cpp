// Newer files before the login.
#include <doctest/doctest.h>

#include <algorithm>
#include <cctype>

#include "TempFolder.h"
#include "Zip.h"
#include "base/Settings.h"
#include "base/WholeFile.h"
#include "constant/I18N.h"
#include "constant/serverApi/others.h"
#include "engine/Files.h"
#include "engine/Picture.h"
#include "engine/Sheets.h"
#include "engine/Store.h"
#include "native/Digest.h"
#include "native/NativeBridge.h"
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
    CHECK(news() == "five");
    CHECK_FALSE(player.sees("ver1.1.1"));  // the login page stands

    player.restart();
    player.wait(4);
    CHECK_FALSE(player.sees("更新后才能继续游戏"));
    CHECK(news() == "five");
}

TEST_CASE("texts and pictures that an update brings show at once, also those of a second one") {
    Player player(Player::At::FirstStart);
    const TempFolder folder;
    const auto update = [&](int version, int side) {
        const auto picture = folder.path() / "sign.png";
        writePicture(picture.string(), Picture(side, side));
        const std::string texts = R"({"快捷注册": "注册)" + std::to_string(version) + R"("})";
        player.server().offerUpdate(
            version, zip({{"text/document.json", texts}, {"res/public/sign.png", *readWholeFile(picture)}}));
        player.restart();
        REQUIRE(player.waitFor("更新后才能继续游戏"));
        player.tap("确定");
        CHECK(player.sees("注册" + std::to_string(version)));
        return findPicture("sign.png");
    };
    const FrameRef first = update(4, 10), second = update(5, 20);  // somebody still shows the first one
    CHECK(first->full.w == 10);
    CHECK(second->full.w == 20);
    CHECK(I18N("治疗士兵需要花费%d晶石", 30).starts_with("[color"));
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
    player.server().trouble(
        std::string(pathOf(settings().base)) + std::string(serverApi::init_check_ver), Trouble::Status500);
    player.restart();
    REQUIRE(player.waitFor("网络连接错误，请重试"));
    player.tap("确定");
    CHECK_FALSE(player.sees("ver1.1.1.3"));
}

TEST_CASE("downloads of an older game are gone after the game itself was replaced") {
    Player player(Player::At::FirstStart);
    player.server().offerUpdate(4, newsOf("four"));
    player.restart();
    REQUIRE(player.waitFor("更新后才能继续游戏"));
    player.tap("确定");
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
    player.server().onOpen(
        std::string(pathOf(settings().base)) + std::string(serverApi::init_check_ver), [&](const Value&) {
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

TEST_CASE("only the announced archive is installed, its digest in capitals or not") {
    Player player(Player::At::FirstStart);
    std::string comes = "ours", digest = getSha256Value(newsOf("ours"));
    std::ranges::transform(digest, digest.begin(), [](unsigned char sign) { return std::toupper(sign); });
    SUBCASE("the announced one") {}
    SUBCASE("another one") { comes = "somebody else's"; }
    player.server().offerUpdate(7, newsOf(comes.c_str()));
    const Value update{
        {"version", 7},
        {"update_url", "http://" + player.server().host() + "/update/7.zip"},
        {"file_size", 1},
        {"sha256", digest}};
    player.server().onOpen(
        std::string(pathOf(settings().base)) + std::string(serverApi::init_check_ver), [&](const Value&) {
            return Value{{"system", {{"res", {{"is_force", 0}, {"new_res", Value::list({update})}}}}}};
        });
    player.restart();
    REQUIRE(player.waitFor("更新后才能继续游戏"));
    player.tap("确定");
    CHECK(player.waitFor("网络连接错误，请重试") == (comes != "ours"));
    CHECK(news() == (comes == "ours" ? comes : ""));
}

TEST_CASE("a phone's own installer gets the newer game") {
    Player player(Player::At::FirstStart);
    player.server().offerUpdate(4, "the package");
    const Value client{{"status", -1}, {"update_url", "http://" + player.server().host() + "/update/4.zip"}};
    player.server().onOpen(
        std::string(pathOf(settings().base)) + std::string(serverApi::init_check_ver), [&](const Value&) {
            return Value::record({{"system", Value::record({{"client", client}})}});
        });
    player.restart();
    std::string installed;
    NativeBridge::get().offer("tools/GameTools", "installApp", [&](const Value& file, const auto&) {
        installed = readWholeFile(file.text()).value_or("");
        return Value();
    });
    REQUIRE(player.waitFor("下载安装后才能继续游戏"));
    player.tap("确定");
    CHECK(installed == "the package");
}
