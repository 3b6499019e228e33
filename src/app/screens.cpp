#include "app/screens.h"

#include "app/controller/welcome/screens.h"
#include "app/debug/WarShowErrorLogCtrl.h"
#include "app/manager/Replies.h"
#include "app/manager/Screens.h"
#include "app/view/scene/WelcomeScene.h"
#include "app/world/worldSys.h"

namespace qv {

void registerScreens() {
    takeReplyField("world", [](const Value& world) { worldSys::get().updateQueue(world); });
    registerWelcomeScreens();
    addScene("WelcomeScene", [](const Value& restarted) { return std::make_unique<WelcomeScene>(restarted.is(1)); });
    addScreen("WarShowErrorLogCtrl",
              [](const Value& file) { return std::make_unique<WarShowErrorLogCtrl>(file.text()); });
}

}  // namespace qv
