#include "app/controller/lord/screens.h"

#include "app/controller/lord/HeadIconCtrl.h"
#include "app/controller/lord/RenameCtrl.h"
#include "app/controller/lord/UserInfoCtrl.h"
#include "app/controller/lord/UserSettingsCtrl.h"
#include "app/navigation/Screens.h"

namespace qv {

void registerLordScreens() {
    addScreen("UserInfoCtrl", [](const Value& tab) { return std::make_unique<UserInfoCtrl>(tab.integer(1)); });
    addScreen("HeadIconCtrl", [](const Value&) { return std::make_unique<HeadIconCtrl>(); });
    addScreen("UserSettingsCtrl", [](const Value&) { return std::make_unique<UserSettingsCtrl>(); });
    addScreen("RenameCtrl", [](const Value&) { return std::make_unique<RenameCtrl>(); });
}

}  // namespace qv
