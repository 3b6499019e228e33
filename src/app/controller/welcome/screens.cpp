#include "app/controller/welcome/screens.h"

#include "app/controller/welcome/RegisterCtrl.h"
#include "app/controller/welcome/WelcomeCtrl.h"
#include "app/controller/welcome/WelcomeScene.h"
#include "app/navigation/Screens.h"

namespace qv {

void registerWelcomeScreens() {
    addScene("WelcomeScene", [](const Value& restarted) { return std::make_unique<WelcomeScene>(restarted.is(1)); });
    addScreen("WelcomeCtrl", [](const Value&) { return std::make_unique<WelcomeCtrl>(); });
    addScreen("RegisterCtrl", [](const Value& lords) { return std::make_unique<RegisterCtrl>(lords); });
}

}  // namespace qv
