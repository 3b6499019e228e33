#include "app/view/scene/HomeScene.h"

#include "app/manager/Screens.h"
#include "app/manager/qvGlobalManager.h"
#include "app/mitlib/init.h"
#include "app/sdk/SDKManager.h"
#include "app/socket/AppSocket.h"
#include "engine/Files.h"

namespace qv {

namespace {

// The same names mean the city of the lord's own people.
void showCityOf(const std::string& race) {
    std::vector<std::string> folders = Files::get().folders();
    std::erase_if(folders,
                  [](const std::string& folder) { return folder.ends_with("/res/1") || folder.ends_with("/res/2"); });
    std::vector<std::string> own;
    for (const std::string& folder : folders)
        if (folder.ends_with("/res")) own.push_back(folder + "/" + race);
    folders.insert(folders.begin(), own.begin(), own.end());
    if (folders != Files::get().folders()) Files::get().setFolders(std::move(folders));
}

}  // namespace

HomeScene::HomeScene(Value fromValue) : QVScene("HomeScene"), fromValue_(std::move(fromValue)) {
    if (!fromValue_.is(1)) return;
    if (USER_DATA["race"].present()) showCityOf(USER_DATA["race"].text());
    AppSocket::get().connect();
    gqvGlobalManager().loginStatus = true;
    SDKManager::get().setLoginServer();
}

void HomeScene::onEnter() {
    QVScene::onEnter();
    pushScreen("HomeMapCtrl", fromValue_);
    if (fromValue_.is(3)) pushScreen("HeroListCtrl");
}

}  // namespace qv
