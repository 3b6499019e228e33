#include "app/screens.h"

#include "app/constant/I18N.h"
#include "app/controller/award/screens.h"
#include "app/controller/city/screens.h"
#include "app/controller/lord/screens.h"
#include "app/controller/notice/screens.h"
#include "app/controller/task/screens.h"
#include "app/controller/welcome/screens.h"
#include "app/debug/WarShowErrorLogCtrl.h"
#include "app/manager/Replies.h"
#include "app/manager/Screens.h"
#include "app/manager/qvAlertManager.h"
#include "app/manager/qvCacheManager.h"
#include "app/mitlib/init.h"
#include "app/sdk/SDKManager.h"
#include "app/sdk/UmengManager.h"
#include "app/view/scene/WelcomeScene.h"
#include "app/view/tips/register.h"
#include "app/world/worldSys.h"

namespace qv {

void registerScreens() {
    takeReplyField("levelup", [](const Value&) {
        UmengManager::setUserLevelId(USER_DATA["v_level"]);
        SDKManager::get().setRoleLevel();
    });
    takeReplyField("data_version", qvCacheManager::updateVersion);
    takeReplyField("world", [](const Value& world) { worldSys::get().updateQueue(world); });
    onMissingScreen([](std::string_view) { gqvAlertManager().createAlertView1(I18N("暂未开放")); });
    registerWelcomeScreens();
    registerCityScreens();
    registerAwardScreens();
    registerNoticeScreens();
    registerTaskScreens();
    registerTips();
    registerLordScreens();
    addScene("WelcomeScene", [](const Value& restarted) { return std::make_unique<WelcomeScene>(restarted.is(1)); });
    addScreen("WarShowErrorLogCtrl",
              [](const Value& file) { return std::make_unique<WarShowErrorLogCtrl>(file.text()); });
}

}  // namespace qv
