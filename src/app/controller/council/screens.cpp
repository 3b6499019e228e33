#include "app/controller/council/screens.h"

#include "app/controller/council/BattleCardCtrl.h"
#include "app/navigation/PageScene.h"

namespace qv {

void registerCouncilScreens() {
    addScene("BattleCardScene", [](const Value& posts) {
        return std::make_unique<PageScene>("BattleCardScene", "BattleCardCtrl", posts);
    });
    addScreen("BattleCardCtrl", [](const Value& posts) { return std::make_unique<BattleCardCtrl>(posts); });
}

}  // namespace qv
