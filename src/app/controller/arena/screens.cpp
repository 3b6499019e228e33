#include "app/controller/arena/screens.h"

#include "app/controller/arena/ArenaCtrl.h"
#include "app/controller/arena/ArenaRankListCtrl.h"
#include "app/navigation/PageScene.h"

namespace qv {

void registerArenaScreens() {
    addScene("ArenaScene", [](const Value&) { return std::make_unique<PageScene>("ArenaScene", "ArenaCtrl"); });
    addScreen("ArenaCtrl", [](const Value&) { return std::make_unique<ArenaCtrl>(); });
    addScreen("ArenaRankListCtrl", [](const Value&) { return std::make_unique<ArenaRankListCtrl>(); });
}

}  // namespace qv
