#include <doctest/doctest.h>

#include "TempFolder.h"
#include "app/player/qvDataManager.h"
#include "app/sdk/qv/Accounts.h"
#include "engine/Keyboard.h"
#include "engine/Stage.h"
#include "engine/Store.h"
#include "play/AtOnce.h"
#include "play/OnScreen.h"
#include "play/Player.h"
#include "practice/server/Server.h"

using namespace qv;

namespace {

std::string names(const Accounts& accounts) {
    std::string all;
    const Value list = accounts.list();
    for (std::size_t i = 0; i < list.size(); ++i)
        all += list.at(i)["username"].text() + ":" + list.at(i)["password"].text("-") + " ";
    return all;
}

Value account(const char* name, const Value& password) {
    return Value::record({{"username", name}, {"password", password}, {"token", "t"}});
}

}  // namespace

TEST_CASE("accounts are kept in the order of their use, passwords apart from them") {
    Player player{Player::At::EmptyScene};
    Accounts accounts;
    CHECK_FALSE(accounts.last().present());
    for (const char* name : {"a", "b", "c"}) accounts.remember(account(name, name));
    CHECK(names(accounts) == "a:a b:b c:c ");
    accounts.remember(account("c", "c"));
    CHECK(names(accounts) == "a:a b:b c:c ");
    accounts.remember(account("a", {}));  // no longer to be remembered
    CHECK(names(accounts) == "c:c b:b a:- ");
    for (const char* secret : {"password", "token"})
        CHECK(Store::get().read("key_user_acccout").text().find(secret) == std::string::npos);

    accounts.changePassword("a", "new");
    accounts.changePassword("unknown", "new");
    CHECK(names(accounts) == "c:c b:b a:new ");
    accounts.forget("b");
    accounts.remember(account("b", {}));
    CHECK(names(accounts) == "c:c a:new b:- ");
}

TEST_CASE("passwords that older clients wrote in clear are read, and hidden at the next change") {
    Player player{Player::At::EmptyScene};
    Accounts accounts;
    Store::get().set("key_user_acccout", R"([{"username":"old","password":"clear"}])");
    Store::get().set("key_quickreg_username", "qv_1");
    Store::get().set("key_quickreg_password", "clear2");
    CHECK(names(accounts) == "old:clear ");
    CHECK(accounts.readQuickRegData().password == "clear2");
    accounts.remember(account("new", "x"));
    accounts.saveQuickRegData(accounts.readQuickRegData());
    CHECK(names(accounts) == "old:clear new:x ");
    CHECK(accounts.readQuickRegData().password == "clear2");
    CHECK(Store::get().read("key_user_acccout").text().find("clear") == std::string::npos);
    CHECK(Store::get().read("key_quickreg_password").text().empty());
    accounts.clearQuickRegData();
    CHECK(accounts.readQuickRegData().username.empty());
}

TEST_CASE("the list of accounts goes with its form, also when a second finger changes that") {
    Player player{Player::At::FirstStart};
    for (const char* name : {"a", "b"}) Accounts().remember(account(name, name));
    player.restart();
    player.waitFor("快捷注册");
    player.wait(1);
    const Vec2 other = findOnScreen(Stage::get(), "注册", Reach::Touchable).at(0).middle;
    Stage::get().touchBegan(2, other);
    player.tap("icon_other");
    Stage::get().touchEnded(2, other);
    player.wait(0.5);
    player.tap({20, 20});
    CHECK_FALSE(player.sees("icon_other"));
    CHECK(player.sees("btn_back"));
}

TEST_CASE("a double tap on the arrow opens the list of accounts, and leaves it open") {
    Player player{Player::At::FirstStart};
    for (const char* name : {"a", "b"}) Accounts().remember(account(name, name));
    player.restart();
    player.waitFor("icon_other");
    player.wait(1);
    pressAgain(player, findOnScreen(Stage::get(), "icon_other", Reach::Touchable).at(0).middle, 2, 0.15);
    CHECK(player.sees("icon_del"));
}

TEST_CASE("who is let in before a name has been proposed to him plays on") {
    Player player{Player::At::FirstStart};
    player.registerAccount();
    player.restart();
    player.waitFor("快捷注册");
    player.wait(1);
    const Vec2 quick = findOnScreen(Stage::get(), "快捷注册", Reach::Touchable).at(0).middle;
    Stage::get().touchBegan(2, quick);
    player.server().trouble("/account/login", Trouble::Cut);
    player.tap("登录");
    REQUIRE(player.waitFor("是否重新连接"));
    player.server().trouble("/account/reg/quick", Trouble::Late);
    Stage::get().touchEnded(2, quick);
    player.tap("确定");
    player.wait(4);
    CHECK(player.sees("晨曦高原"));
}

TEST_CASE("a password that cannot be kept is told to the player") {
    const TempFolder home;
    std::filesystem::create_directories(home.path() / "secrets" / "in the way");
    Player player({.at = Player::At::FirstStart, .home = home.path().string()});
    player.registerAccount("ranger", "secret");
    CHECK(player.sees("请记下账号ranger和密码secret"));
}

TEST_CASE("what one account has set is not another one's") {
    Player player(Player::At::FirstStart);
    player.registerAccount("first", "secret");
    player.createLord("云中客");
    qvDataManager::saveIntegerData("own", 5);
    qvDataManager::flush();
    player.restart();
    player.registerAccount("second", "secret");
    CHECK(qvDataManager::readIntegerData("own") == 0);
}

TEST_CASE("nobody types into a form behind its message") {
    Player player{Player::At::FirstStart};
    REQUIRE(player.waitFor("快捷注册"));
    player.tap("请输入账号");
    player.type("x");
    player.tap("登录");
    REQUIRE(player.waitFor("账号为3-20位"));
    CHECK_FALSE(Keyboard::get().isOpen());
}
