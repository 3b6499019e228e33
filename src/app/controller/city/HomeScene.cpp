#include "app/controller/city/HomeScene.h"

#include "app/economy/qvGlobalManager.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvResourceManager.h"
#include "app/player/PlayerTables.h"
#include "app/sdk/SDKManager.h"
#include "app/server/AppSocket.h"

namespace qv {

HomeScene::HomeScene(Value fromValue) : QVScene("HomeScene"), fromValue_(std::move(fromValue)) {
    if (!fromValue_.is(1)) return;
    if (USER_DATA["race"].present()) qvResourceManager::setRace(gqvGlobalManager().getRace());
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
