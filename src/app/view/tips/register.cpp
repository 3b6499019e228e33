#include "app/view/tips/register.h"

#include "app/manager/qvTipManager.h"
#include "app/view/tips/HeroTips.h"
#include "app/view/tips/ItemTips.h"
#include "app/view/tips/RuleTips.h"
#include "app/view/tips/WarTips.h"

namespace qv {

void registerTips() {
    using Tips = qvTipManager;
    addTip(Tips::COMMANDTIPSTYPE, tips::createCommonTips);
    addTip(Tips::SOLDDIERTIPSTYPE, tips::createSoldierTips);
    addTip(Tips::kNextLevelTips, tips::createNextLevelContent);
    addTip(Tips::kWallTips, tips::createWallSoldierTips);
    addTip(Tips::kUnionBossTips, tips::createUnionBossAward);
    addTip(Tips::kQualityTips, tips::createQualityTips);
    addTip(Tips::kHeroSkillTips, tips::createHeroSkillTips);
    addTip(Tips::kRecruitLevelTips, tips::createRecruitLevelTips);
    addTip(Tips::kArenaTips, tips::createArenaTips);
    addTip(Tips::kHeroEquipTips, tips::createHeroTipsOrEquip);
    addTip(Tips::kTurfTips, tips::createTurfInfo);
    addTip(Tips::kArmyTypeTips, [](const Value&) { return tips::createArmyTypeInfo(); });
}

}  // namespace qv
