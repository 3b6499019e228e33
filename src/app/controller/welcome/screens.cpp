#include "app/controller/welcome/screens.h"

#include "app/controller/welcome/RegisterCtrl.h"
#include "app/controller/welcome/WelcomeCtrl.h"
#include "app/manager/Screens.h"

namespace qv {

void registerWelcomeScreens() {
    addScreen("WelcomeCtrl", [](const Value&) { return std::make_unique<WelcomeCtrl>(); });
    addScreen("RegisterCtrl", [](const Value& lords) { return std::make_unique<RegisterCtrl>(lords); });
}

}  // namespace qv
