#include "app/controller/battle/screens.h"

#include "app/controller/battle/FightCtrl.h"
#include "app/controller/battle/FightOverCtrl.h"
#include "app/controller/battle/FightSkillCtrl.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"

namespace qv {

namespace {

class FightingScene : public QVScene {
public:
    FightingScene() : QVScene("FightingScene") {}
    void onEnter() override {
        QVScene::onEnter();
        gqvLayerManager().push(std::make_unique<FightCtrl>());
    }
};

}  // namespace

void registerBattleScreens() {
    addScene("FightingScene", [](const Value&) { return std::make_unique<FightingScene>(); });
    addScreen("FightOverCtrl", [](const Value& spoils) { return std::make_unique<FightOverCtrl>(spoils); });
    addScreen("FightSkillCtrl", [](const Value& index) { return std::make_unique<FightSkillCtrl>(index.integer()); });
}

}  // namespace qv
