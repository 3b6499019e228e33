#include "app/controller/welcome/WelcomeScene.h"

#include "app/navigation/Leaving.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "app/update/UpdateApp.h"
#include "base/Settings.h"
#include "constant/I18N.h"
#include "engine/Files.h"

namespace qv {

// An update may have brought other texts.
void WelcomeScene::onEnter() {
    const auto table = [](const char* name) { return Files::get().pathOf(name).value_or(""); };
    loadTexts(table("text/document.json"), table("text/markup.json"), settings().debug);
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
