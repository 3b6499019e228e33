#include "app/controller/council/screens.h"

#include "app/controller/council/BattleCardCtrl.h"
#include "app/navigation/PageScene.h"
#include "constant/serverApi/master.h"

namespace qv {

void registerCouncilScreens() {
    addScene("BattleCardScene", serverApi::master_parliament_index, [](const Value& posts) {
        return std::make_unique<PageScene>("BattleCardScene", "BattleCardCtrl", posts["data"]);
    });
    addScreen("BattleCardCtrl", [](const Value& posts) { return std::make_unique<BattleCardCtrl>(posts); });
}

}  // namespace qv
