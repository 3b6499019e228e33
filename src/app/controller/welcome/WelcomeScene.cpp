#include "app/controller/welcome/WelcomeScene.h"

#include "app/navigation/Leaving.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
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
    loginPageStands();
}

}  // namespace qv
