#include "app/Client.h"

#include "app/mitlib/init.h"
#include "app/screens.h"
#include "base/Settings.h"
#include "engine/Stage.h"

namespace qv {

Client::Client(Settings chosen) : login_(std::make_unique<LoginState>()) {
    useSettings(std::move(chosen));
    registerScreens();
}

Client::~Client() = default;

void Client::start() { gqvSceneManager().replaceSceneWithName("WelcomeScene", {}, {.noNotification = true}); }

void Client::betweenFrames() {
    if (leaving_) {
        leaving_ = false;
        login_.reset();
        Stage::get().bury();
        login_ = std::make_unique<LoginState>();
        gqvSceneManager().replaceSceneWithName("WelcomeScene", {},
                                               {.noNotification = true, .delayCallback = std::move(onLoginPage_)});
    }
    gqvSceneManager().carryOut();
}

void Client::logout(std::function<void()> onLoginPage) {
    if (leaving_) return;
    leaving_ = true;
    onLoginPage_ = std::move(onLoginPage);
}

std::vector<std::string> searchFolders(const std::string& resources, const std::string& home) {
    std::vector<std::string> folders;
    for (const std::string& root : {home + "/download", resources})
        for (const char* folder :
             {"", "/res", "/res/public", "/res/public/cardRole/cardHero", "/res/public/cardRole/cardSoldier"})
            if (!root.empty()) folders.push_back(root + folder);
    return folders;
}

void logoutGame(std::function<void()> onLoginPage) { Client::get().logout(std::move(onLoginPage)); }

}  // namespace qv
