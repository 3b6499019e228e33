// Tips beside what they explain.
#include "app/message/qvTipManager.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/serverApi/arena.h"
#include "constant/serverApi/recruit.h"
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
    tip("armyTypes", qvTipManager::kArmyTypeTips),  tip("unionBoss", qvTipManager::kUnionBossTips),
    tip("quality", qvTipManager::kQualityTips),     tip("heroEquip", qvTipManager::kHeroEquipTips),
};

Shot answer(const char* name, int kind, std::string_view path, const Value& parm = {}) {
    return Shot("Tip_" + std::string(name), [kind, path, parm](Player& player) {
        auto* thing = gqvSceneManager().getCurScene()->add<Sprite>("home/ico_zhan.png");
        thing->setPosition({400, 330});
        gqvHttpRequestManager().send(0, path, parm, [thing, kind](const Value& reply) {
            gqvTipManager().showTips(*thing, reply["data"], kind);
        });
        player.wait(0.5);
    });
}

const Shot answers[] = {
    answer("heroSkill", qvTipManager::kHeroSkillTips, serverApi::recruit_hero_tips, Value::record({{"cid", 104}})),
    answer("recruitLevel", qvTipManager::kRecruitLevelTips, serverApi::recruit_recruit_tips),
    answer("arena", qvTipManager::kArenaTips, serverApi::arena_arena_tips),
};

const Shot building("Tip_building", [](Player& player) {
    pushScreen("BuidPopCtrl");
    player.wait(0.5);
    player.tap("btn_info", 2);
    player.wait(0.3);
});

}  // namespace
}  // namespace qv
