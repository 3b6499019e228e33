#include "app/screens.h"

#include "app/controller/welcome/screens.h"
#include "app/debug/WarShowErrorLogCtrl.h"
#include "app/manager/Screens.h"
#include "app/view/scene/WelcomeScene.h"

namespace qv {

void registerScreens() {
    registerWelcomeScreens();
    addScene("WelcomeScene", [](const Value& restarted) { return std::make_unique<WelcomeScene>(restarted.is(1)); });
    addScreen("WarShowErrorLogCtrl",
              [](const Value& file) { return std::make_unique<WarShowErrorLogCtrl>(file.text()); });
}

}  // namespace qv
