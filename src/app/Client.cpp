#include "app/Client.h"

#include "app/navigation/Leaving.h"
#include "app/screens.h"
#include "app/update/Install.h"
#include "base/Log.h"
#include "base/Settings.h"
#include "engine/Files.h"
#include "engine/Keyboard.h"
#include "engine/Stage.h"
#include "native/DataFolder.h"

namespace qv {

Client::Client(Settings chosen, SecretStore::Keyring keyring) : secrets_(Files::get().writable(), keyring) {
    useSettings(std::move(chosen));
    registerScreens();
    Keyboard::get().onBack = [] { SDKManager::get().showSdkExitUI(); };
    login_ = std::make_unique<LoginState>();
}

Client::~Client() = default;

void Client::start() {
    openLogs(Files::get().writable());
    clearOldDownloads();
    gqvSceneManager().replaceSceneWithName("WelcomeScene", {}, {.noNotification = true});
}

void Client::betweenFrames() {
    if (std::exchange(leaves_, false)) {
        login_.reset();
        Stage::get().bury();
        login_ = std::make_unique<LoginState>();
        gqvSceneManager().replaceSceneWithName("WelcomeScene", {}, {.noNotification = true});
    }
    gqvSceneManager().carryOut();
}

void Client::logout(std::function<void()> onLoginPage) {
    if (away_) return;
    away_ = leaves_ = true;
    onLoginPage_ = std::move(onLoginPage);
}

std::vector<std::string> searchFolders(const std::string& resources, const std::string& home) {
    std::vector<std::string> folders;
    for (const std::string& root : {home + "/download", resources})
        for (const char* folder :
             {"", "/src", "/res", "/res/public", "/res/public/cardRole/cardHero", "/res/public/cardRole/cardSoldier",
              "/res/sdk"})
            if (!root.empty()) folders.push_back(root + folder);
    folders.push_back(dataFolder("data", CLIENT_DATA));
    return folders;
}

void Client::loginPageStands() {
    away_ = false;
    if (const auto call = std::exchange(onLoginPage_, nullptr)) call();
}

void logoutGame(std::function<void()> onLoginPage) {
    SDKManager::get().logout([onLoginPage] { Client::get().logout(onLoginPage); });
}
void loginPageStands() { Client::get().loginPageStands(); }
void quitGame() { Client::get().quit(); }

}  // namespace qv
