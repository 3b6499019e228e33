#include "play/Shots.h"

namespace qv {
namespace {

void chooseRace(Player& player) {
    player.registerAccount();
    player.tap("buttonStar0");
    player.wait(1);
}

constexpr auto kStart = Player::At::FirstStart;

const Shot login("AccountView", {}, kStart);
const Shot registration(
    "AccountView_register", [](Player& player) { player.tap("注册"); }, kStart);
const Shot password(
    "AccountView_password", [](Player& player) { player.tap("xgmm"); }, kStart);
const Shot accounts(
    "AccountView_accounts",
    [](Player& player) {
        for (const char* name : {"ranger", "archer", "marshal"}) {
            player.registerAccount(name);
            player.restart();
        }
        player.waitFor("icon_other");
        player.tap("icon_other");
    },
    kStart);
const Shot message(
    "AccountView_message", [](Player& player) { player.tap("登录"); }, kStart);
const Shot welcome(
    "WelcomeCtrl",
    [](Player& player) {
        player.registerAccount();
        player.wait(2.5);  // until the fireball comes
    },
    kStart);
const Shot servers(
    "WelcomeCtrl_servers",
    [](Player& player) {
        player.registerAccount();
        player.tap("点击选区");
    },
    kStart);
const Shot race("RegisterCtrl", chooseRace, kStart);
const Shot role(
    "RegisterCtrl_role",
    [](Player& player) {
        chooseRace(player);
        player.tap("确定");
        player.wait(1);
    },
    kStart);
void enterAsUndead(Player& player) {
    chooseRace(player);
    player.tap(Vec2{850, 300});
    player.tap("确定");
    player.wait(1);
    player.tap("进入游戏");
    player.wait(6);
}

const Shot undeadCity("HomeMapCtrl_undead", enterAsUndead, kStart);
const Shot undeadEast(
    "HomeMapCtrl_undead_east",
    [](Player& player) {
        enterAsUndead(player);
        for (int i = 0; i < 3; ++i) player.drag({900, 400}, {100, 400});
    },
    kStart);
const Shot input(
    "InputView",
    [](Player& player) {
        chooseRace(player);
        player.tap("确定");
        player.wait(1);
        player.tap("bg_zk");
        player.tap("input_bg");
    },
    kStart);

}  // namespace
}  // namespace qv
