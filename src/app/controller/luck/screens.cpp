#include "app/controller/luck/screens.h"

#include "app/controller/luck/LuckyDrawCtrl.h"
#include "app/controller/luck/LuckyDrawPageCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/PageScene.h"
#include "app/navigation/qvSceneManager.h"
#include "constant/gameSys.h"

namespace qv {

void registerLuckScreens() {
    addScene(
        "LuckyDrawScene", [](const Value&) { return std::make_unique<PageScene>("LuckyDrawScene", "LuckyDrawCtrl"); });
    addScreen("LuckyDrawCtrl", [](const Value&) { return std::make_unique<LuckyDrawCtrl>(); });
    addScreen("LuckyDrawPageCtrl", [](const Value& game) { return std::make_unique<LuckyDrawPageCtrl>(game); });
    onJump(gameSys::kJump_Action_107, [] { gqvSceneManager().replaceSceneWithName("LuckyDrawScene"); });
}

}  // namespace qv
