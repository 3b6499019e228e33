#include "app/controller/welcome/WelcomeCtrl.h"

#include "app/controller/welcome/ServerListView.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvResourceManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/TableNotes.h"
#include "app/player/qvDataManager.h"
#include "app/sdk/SDKManager.h"
#include "app/server/Signature.h"
#include "app/sound/qvSoundManager.h"
#include "base/Entries.h"
#include "base/Settings.h"
#include "constant/I18N.h"
#include "constant/devSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/others.h"
#include "constant/versionSys.h"
#include "engine/Frames.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "kit/Pictures.h"
#include "kit/qvButton.h"
#include "native/Device.h"

namespace qv {
namespace {

// The server may have moved since it was chosen.
Value present(const Value& server, const Value& list) {
    const Value now = entryWith(list, "id", server["id"]);
    return now.present() ? now : server;
}

}  // namespace

WelcomeCtrl::WelcomeCtrl() : PageCtrl("WelcomeCtrl") {
    gqvSoundManager().playMusic(qvSoundManager::kMUSIC_Login);
    addControls();
    login();
}

void WelcomeCtrl::addControls() {
    const float middle = size().w / 2;
    add(qvdisplay::createFullScreenBitmapByName("welcome/login_bg.png"));
    addSky();

    constexpr float kStart = 70, kServer = 158;
    startBtn_ = add<qvButton>(
        Vec2{middle, kStart}, ButtonOptions{
                                  .normalPath = "welcome/buttonStar0.png",
                                  .selectPath = "welcome/buttonStar1.png",
                                  .clickCallback = [this] { start(); }});
    chooseBtn_ = add<qvButton>(
        Vec2{middle, kServer},
        ButtonOptions{
            .normalPath = "welcome/serverbarbg.png", .isScale = false, .clickCallback = [this] { showServers(); }});
    const Size bar = chooseBtn_->size();
    const TextStyle text{.size = gameSys::fontSize24, .outline = 2};
    chooseBtn_->add<Label>(I18N("点击选区"), text)->setPosition({bar.w * 0.72f, bar.h / 2});
    serverName_ = chooseBtn_->add<Label>("", text);
    serverName_->setTextColour(gameSys::yellowColor2);
    serverName_->setPosition({bar.w * 0.32f, bar.h / 2});
    startBtn_->setUsable(false);
    chooseBtn_->setUsable(false);

    auto* logo = add<Sprite>("welcome/logo.png");
    logo->setScale(1.2f);
    logo->setPosition({middle, (kServer + bar.h / 2 + size().h) / 2});
    add<qvButton>(
        Vec2{size().w - 55, size().h - 55},
        ButtonOptions{.normalPath = "welcome/ico_notice.png", .clickCallback = [this] { showAnnounce(); }});
}

// Mist lies in the valley, and now and then a fireball crosses the sky.
void WelcomeCtrl::addSky() {
    for (const Vec2 share : {Vec2{0.1f, 0.47f}, Vec2{0.42f, 0.43f}, Vec2{0.88f, 0.56f}}) {
        auto* mist = add<Sprite>();
        mist->setScale(2, 0.9f);
        mist->setOpacity(75);
        mist->setPosition({size().w * share.x, size().h * share.y});
        mist->run(forever(playFrames("welcome/ani_back.plist", 0.1)));
        mist->run(forever(seq(moveBy({90, 0}, 14, ease::inOut), moveBy({-90, 0}, 14, ease::inOut))));
    }
    auto* fireball = add<Sprite>();
    fireball->setRotation(12);
    fireball->run(forever(playFrames("welcome/ani_fireball.plist", 0.1)));
    const Vec2 start{-200, size().h * 0.95f}, way{size().w + 400, -size().h * 0.25f};
    fireball->run(forever(seq(moveTo(start, 0), wait(3), moveBy(way, 2.5), wait(6))));
}

void WelcomeCtrl::login() {
    SDKManager::get().login(*this, scope().wrap([this](const Value& user) {
        if (!user.present()) {
            gqvAlertManager().createAlertView1(I18N("登录失败，请重新登录"));
            return startBtn_->setUsable(true);  // to try again
        }
        tables::loggedIn(user);
        if (!serverListData_.present() || listedFor_ != user["id"].text()) requestServerList();
    }));
}

void WelcomeCtrl::requestServerList() {
    const Value user = USER_DATA["sdkUserInfo"];
    const Value parm = Value{
        {"isdev", devSys::ISDEV_VALUE},
        {"package_ver", std::string(device::packageVersion)},
        {"base_client", std::string(versionSys::ClientVersion)},
        {"udid", device::getOpenUDID()},
        {"pfid", platformId},
        {"chid", channelId},
        {"puid", user["id"]},
        {"token", user["token"]}};
    const auto arrived = [this, account = user["id"].text()](const Value& reply) {
        serverListData_ = reply;
        listedFor_ = account;
        loginToken = reply["token"].text();
        const Value last = qvDataManager::readLastServerData();
        const Value list = reply["server_list"];
        chooseServer(last["host"].present() ? present(last, list) : list.at(0));
        startBtn_->setUsable(true);
        chooseBtn_->setUsable(list.size() > 0);
        showAnnounce();
    };
    const auto failed = [this](const Value&) { startBtn_->setUsable(true); };  // to ask again
    sendCustomRequest(settings().base + std::string(serverApi::init), parm, arrived, failed, {.noCommonParm = true});
}

void WelcomeCtrl::chooseServer(const Value& server) {
    tables::chooseServer(server);
    qvDataManager::saveLastServerData(SELECT_SERVER_DATA);
    serverName_->setText(SELECT_SERVER_DATA["name"].text());
    chooseBtn_->setVisible(true);
}

void WelcomeCtrl::showServers() {
    chooseBtn_->setVisible(false);
    auto* list =
        add<ServerListView>(serverListData_["server_list"], [this](const Value& server) { chooseServer(server); });
    list->setPosition({chooseBtn_->position().x, chooseBtn_->box().y});
    servers_ = list;
}

void WelcomeCtrl::showAnnounce() {
    const std::string address = SYSTEM_DATA["affiche_url"].text();
    if (!address.empty()) pushScreen("AnnouncementView", address);
}

void WelcomeCtrl::start() {
    gqvResourceManager().preloadPlistImage();
    if (!SDKManager::isLoginSuccess()) return login();
    if (serverListData_["server_list"].size() == 0) return requestServerList();  // there may be some again
    if (!SELECT_SERVER_DATA["host"].present()) {
        if (chooseBtn_->visible()) showServers();
        return;
    }
    if (servers_) servers_.get()->remove();
    chooseBtn_->setVisible(true);
    chooseBtn_->setUsable(false);  // he is on his way to this one
    gqvHttpRequestManager().setHost(SELECT_SERVER_DATA["host"].text());
    const std::string puid = USER_DATA["sdkUserInfo"]["id"].text();
    sendRequest(
        serverApi::login,
        Value{
            {"chat_type", qvDataManager::readIntegerData("CHAT_DEFAULT_TYPE", 1)},
            {"var", std::string(versionSys::ClientVersion)},
            {"puid", puid},
            {"udid", device::getOpenUDID()},
            {"sc", qvfunction::getScWithPuid(puid)}},
        [this](const Value& reply) { enter(reply); }, [this](const Value&) { chooseBtn_->setUsable(true); },
        {.oneAtATime = true});
}

void WelcomeCtrl::enter(const Value& reply) {
    if (reply["reg"].is(1)) {
        closeSelf();
        pushScreen("RegisterCtrl", reply);
    } else {
        gqvSceneManager().replaceSceneWithName("HomeScene", 1);
    }
}

}  // namespace qv
