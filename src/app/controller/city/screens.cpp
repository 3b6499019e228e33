#include "app/controller/city/screens.h"

#include "app/controller/city/HomeMapCtrl.h"
#include "app/controller/city/HomeQueueCtrl.h"
#include "app/manager/Screens.h"
#include "app/view/scene/HomeScene.h"

namespace qv {

void registerCityScreens() {
    addScene("HomeScene", [](const Value& from) { return std::make_unique<HomeScene>(from); });
    addScreen("HomeMapCtrl", [](const Value& from) { return std::make_unique<HomeMapCtrl>(from); });
    addScreen("HomeQueueCtrl", [](const Value&) { return std::make_unique<HomeQueueCtrl>(); });
}

}  // namespace qv
