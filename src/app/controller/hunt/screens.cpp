#include "app/controller/hunt/screens.h"

#include "app/controller/hunt/FindBoxCtrl.h"
#include "app/navigation/PageScene.h"

namespace qv {

void registerHuntScreens() {
    addScene("FindBoxScene", [](const Value&) { return std::make_unique<PageScene>("FindBoxScene", "FindBoxCtrl"); });
    addScreen("FindBoxCtrl", [](const Value&) { return std::make_unique<FindBoxCtrl>(); });
}

}  // namespace qv
