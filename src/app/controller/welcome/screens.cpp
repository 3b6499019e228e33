#include "app/controller/welcome/screens.h"

#include "app/controller/welcome/RegisterCtrl.h"
#include "app/controller/welcome/WelcomeCtrl.h"
#include "app/manager/Replies.h"
#include "app/manager/Screens.h"
#include "app/mitlib/init.h"
#include "app/sdk/SDKManager.h"
#include "app/sdk/UmengManager.h"

namespace qv {

void registerWelcomeScreens() {
    takeReplyField("levelup", [](const Value&) {
        UmengManager::setUserLevelId(USER_DATA["v_level"]);
        SDKManager::get().setRoleLevel();
    });
    addScreen("WelcomeCtrl", [](const Value&) { return std::make_unique<WelcomeCtrl>(); });
    addScreen("RegisterCtrl", [](const Value& lords) { return std::make_unique<RegisterCtrl>(lords); });
}

}  // namespace qv
