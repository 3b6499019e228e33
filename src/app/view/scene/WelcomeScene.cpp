#include "app/view/scene/WelcomeScene.h"

#include "app/Client.h"
#include "app/manager/Screens.h"
#include "app/update/UpdateApp.h"

namespace qv {

void WelcomeScene::onEnter() {
    QVScene::onEnter();
    if (!update_) update_ = add<UpdateApp>(afterUpdate_, [this](bool changed) { updated(changed); });
}

void WelcomeScene::updated(bool changed) {
    if (changed) {
        gqvSceneManager().replaceSceneWithName("WelcomeScene", 1, {.noNotification = true});
        return;
    }
    update_->remove();
    pushScreen("WelcomeCtrl");
    Client::get().loginPageStands();
}

}  // namespace qv
