#include "app/update/UpdateApp.h"

#include <algorithm>
#include <cstdio>

#include "app/message/qvAlertManager.h"
#include "app/navigation/Leaving.h"
#include "app/player/PlayerTables.h"
#include "app/update/Install.h"
#include "base/Entries.h"
#include "base/Form.h"
#include "base/Settings.h"
#include "constant/I18N.h"
#include "constant/serverApi/others.h"
#include "constant/versionSys.h"
#include "engine/Files.h"
#include "engine/Net.h"
#include "engine/ProgressBar.h"
#include "engine/Stage.h"
#include "kit/Pictures.h"
#include "kit/text/Labels.h"
#include "native/Device.h"
#include "native/NativeBridge.h"
#include "native/OpenAddress.h"

namespace qv {

namespace {

constexpr const char* kForceResource = "哇咔咔，发现了一个新的版本！\n更新后才能继续游戏";
constexpr const char* kForceClient = "哇咔咔，发现了一个新的版本！\n下载安装后才能继续游戏";
constexpr const char* kOptionClient = "哇咔咔，发现了一个新的版本，是否下载安装？";

constexpr const char *kInstaller = "tools/GameTools", *kInstall = "installApp";  // of phones

std::string sizeText(double kilobytes) {
    char text[32];
    if (kilobytes < 1024)
        std::snprintf(text, sizeof text, "%dK", std::max(1, static_cast<int>(kilobytes)));
    else
        std::snprintf(text, sizeof text, "%.1fM", kilobytes / 1024);
    return text;
}

void ask(std::string text, std::vector<AlertButton> buttons, std::function<void(int tag)> pressed) {
    gqvAlertManager().createAlertView0(
        {.title = I18N("提示"),
         .content = std::move(text),
         .buttons = std::move(buttons),
         .hasCloseBtn = false,
         .pressed = std::move(pressed)});
}

AlertButton yes() { return {I18N("确定")}; }
AlertButton no() { return {I18N("取消")}; }

}  // namespace

UpdateApp::UpdateApp(bool restarted, std::function<void(bool changed)> done) : done_(std::move(done)) {
    setSize(Stage::get().view());
    version_ = add(qvdisplay::newLabel("", gameSys::fontSize24));
    version_->setAnchor({0, 0});
    version_->setPosition({10, 8});
    version_->setZ(1);
    updateVersionLabel();
    restarted ? requestCheckVer() : showSplash();
}

void UpdateApp::onRemoved() {
    if (Net* net = Net::find()) net->abort(request_);
    scope_.end();
}

void UpdateApp::showSplash() {
    auto* white = add<ColourBox>(kWhite, size());
    white->setZ(2);
    auto* logo = white->add<Sprite>("welcome/logo.png");
    logo->setPosition({size().w / 2, size().h / 2});
    logo->setOpacity(0);
    logo->run(seq(fadeIn(0.3), wait(1.5), fadeOut(0.5), call([this, white] {
                      white->remove();
                      requestCheckVer();
                  })));
}

void UpdateApp::updateVersionLabel() {
    version_->setText("ver" + installedClientVersion() + "." + installedResVersion());
}

void UpdateApp::sayAndRepeat(std::string_view trouble) {
    gqvAlertManager().createAlertView0(
        {.content = I18N(trouble), .buttons = {yes()}, .hasCloseBtn = false, .pressed = [this](int) {
             requestCheckVer();
         }});
}

void UpdateApp::requestCheckVer() {
    if (!child("back")) add(qvdisplay::createFullScreenBitmapByName("welcome/login_bg.png"))->setName("back");
    const Value fields = Value{
        {"udid", device::getOpenUDID()},
        {"chid", channelId},
        {"pfid", platformId},
        {"client_ver", std::string(versionSys::ClientVersion)},
        {"res_ver", installedResVersion()},
        {"package_ver", std::string(device::packageVersion)}};
    const auto answered = [this](const HttpReply& reply) {
        if (reply.status != 200) return sayAndRepeat("网络连接错误，请重试");
        const auto data = Value::parse(reply.body.value_or(""));
        if (!data) return sayAndRepeat("数据错误，请重试");
        checkClient((*data)["system"]["client"], (*data)["system"]["res"]);
    };
    request_ = Net::get().post(
        settings().base + std::string(serverApi::init_check_ver), formBody(fields), scope_.wrap(answered));
}

// A newer game is offered, or demanded.
void UpdateApp::checkClient(const Value& client, const Value& res) {
    const bool forced = client["status"].is(-1);
    if (!forced && !client["status"].is(-2)) return checkRes(res);
    const auto answer = [this, res, page = client["update_url"].text()](int tag) {
        if (tag == 2) return checkRes(res);
        if (NativeBridge::get().offers(kInstaller, kInstall)) return install(page);
        if (!openURL(page)) return sayAndRepeat("网络连接错误，请重试");
        quitGame();
    };
    const std::string text = client["update_msg"].text(I18N(forced ? kForceClient : kOptionClient));
    ask(text, forced ? std::vector{yes()} : std::vector{yes(), no()}, answer);
}

// The phone's own installer takes over.
void UpdateApp::install(const std::string& package) {
    const std::string file = Files::get().writable() + "/update.apk";
    displayProgress(0);
    Net::get().download(
        package, file, scope_.wrap([this](int percent) { displayProgress(percent); }),
        scope_.wrap([this, file](bool arrived) {
            if (!arrived) return sayAndRepeat("网络连接错误，请重试");
            NativeBridge::get().call(kInstaller, kInstall, file);
        }));
}

void UpdateApp::checkRes(const Value& res) {
    const Value list = Value::list(entriesOf(res["new_res"]));
    if (list.size() == 0) return done_(false);
    double kilobytes = 0;
    for (const Value& row : list.rows()) kilobytes += row["file_size"].num();
    if (res["is_force"].present() && !res["is_force"].sameText(0)) return startDownload(list, 0);
    ask(I18N(kForceResource) + "(" + sizeText(kilobytes) + ")", {yes(), no()}, [this, list](int tag) {
        if (tag == 1)
            startDownload(list, 0);
        else
            quitGame();
    });
}

// One after another. What has been installed stays, so a repeated check asks only for the rest.
void UpdateApp::startDownload(const Value& list, std::size_t place) {
    if (place >= list.size()) return done_(true);
    const auto installed = [this, list, place](bool sound) {
        if (!sound) return sayAndRepeat("网络连接错误，请重试");
        updateVersionLabel();
        startDownload(list, place + 1);
    };
    displayProgress(0);
    installArchive(
        list.at(place), scope_.wrap([this](int percent) { displayProgress(percent); }), scope_.wrap(installed));
}

void UpdateApp::displayProgress(int percent) {
    if (!progress_) {
        progress_ = add<Sprite>("welcome/load_0.png");
        progress_->setPosition({size().w / 2, 150});
        bar_ = progress_->add<ProgressBar>("welcome/load_1.png");
        bar_->setAnchor({0, 0.5f});
        bar_->setPosition({19, progress_->size().h / 2});
        percent_ = progress_->add(qvdisplay::newLabel2("0%", gameSys::fontSize24));
        percent_->setPosition({progress_->size().w / 2, progress_->size().h / 2});
    }
    percent = std::clamp(percent, 0, 100);
    bar_->setPercent(static_cast<float>(percent));
    percent_->setText(I18N("更新游戏资源") + std::to_string(percent) + "%");
}

}  // namespace qv
