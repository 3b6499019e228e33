// Tips beside what they explain.
#include "app/manager/qvSceneManager.h"
#include "app/manager/qvTipManager.h"
#include "app/view/scene/QVScene.h"
#include "engine/Sprite.h"
#include "play/Shots.h"
#include "practice/server/Data.h"

namespace qv {
namespace {

Shot tip(const char* name, int kind) {
    return Shot("Tip_" + std::string(name), [name, kind](Player& player) {
        auto* thing = gqvSceneManager().getCurScene()->add<Sprite>("home/ico_zhan.png");
        thing->setPosition({400, 330});
        const Value data = practiceData("samples")["tip_" + std::string(name)];
        gqvTipManager().showTips(*thing, data.present() ? data : Value::record(), kind);
        player.wait(0.2);
    });
}

const Shot tips[] = {
    tip("item", qvTipManager::COMMANDTIPSTYPE),     tip("equipment", qvTipManager::COMMANDTIPSTYPE),
    tip("soldier", qvTipManager::SOLDDIERTIPSTYPE), tip("nextLevel", qvTipManager::kNextLevelTips),
    tip("wall", qvTipManager::kWallTips),           tip("turf", qvTipManager::kTurfTips),
    tip("armyTypes", qvTipManager::kArmyTypeTips),
};

}  // namespace
}  // namespace qv
