// The start of the game, and what may be said over any screen.
#include <filesystem>
#include <fstream>

#include "Zip.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/FightLoadingView.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "base/Log.h"
#include "constant/I18N.h"
#include "engine/Files.h"
#include "play/Shots.h"
#include "practice/server/Server.h"

namespace qv {
namespace {

const Shot splash(
    "StartSplash", [](Player& player) { player.restart(); }, Player::At::FirstStart);

const Shot update(
    "StartUpdate",
    [](Player& player) {
        player.server().offerUpdate(4, zip({{"res/filler", std::string(1'500'000, '.')}}));
        player.restart();
        player.waitFor("更新后才能继续游戏");
    },
    Player::At::FirstStart);

const Shot question(
    "AlertQuestion",
    [](Player& player) {
        gqvAlertManager().createAlertView0(
            {.title = I18N("提示"),
             .content = I18N("网络连接错误，是否重新连接？"),
             .time = 65,
             .buttons = {{I18N("确定")}, {I18N("取消")}}});
        player.wait(0.5);
    },
    Player::At::EmptyScene);

const Shot toast(
    "AlertToast",
    [](Player& player) {
        gqvAlertManager().createAlertView1(I18N("服务器出错啦！请稍后再试"));
        player.wait(0.5);
    },
    Player::At::EmptyScene);

const Shot fight(
    "FightLoading",
    [](Player& player) {
        gqvSceneManager().getCurScene()->add<FightLoadingView>("骑兵克法师，法师克步兵");
        player.wait(1.2);
    },
    Player::At::EmptyScene);

const Shot transit(
    "SceneTransit",
    [](Player& player) {
        gqvSceneManager().replaceSceneWithName("WelcomeScene", 1, {.sceneLoading = true});
        player.wait(0.5);
    },
    Player::At::EmptyScene);

const Shot log(
    "WarShowErrorLogCtrl",
    [](Player& player) {
        std::ofstream file(std::filesystem::path(Files::get().writable()) / kErrorLogFile);
        for (int i = 0; i < 12; ++i)  // always of the same time
            file << "time:  2026-01-01 12:00:00\nlog:  网络连接错误，是否重新连接?::\nrequestStatus=0\n\n";
        file.close();
        pushScreen("WarShowErrorLogCtrl", std::string(kErrorLogFile));
        player.wait(0.5);
    },
    Player::At::EmptyScene);

}  // namespace
}  // namespace qv
