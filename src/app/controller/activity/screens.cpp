#include "app/controller/activity/screens.h"

#include "app/controller/activity/FBTestCtrl.h"
#include "app/controller/activity/GameActivityCtrl.h"
#include "app/navigation/Screens.h"

namespace qv {

void registerActivityScreens() {
    addScreen("GameActivityCtrl", [](const Value&) { return std::make_unique<GameActivityCtrl>(); });
    addScreen("FBTestCtrl", [](const Value&) { return std::make_unique<FBTestCtrl>(); });
}

}  // namespace qv
