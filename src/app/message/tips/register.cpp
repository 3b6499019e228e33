#include "app/message/tips/register.h"

#include "app/message/qvTipManager.h"
#include "app/message/tips/HeroTips.h"
#include "app/message/tips/ItemTips.h"
#include "app/message/tips/RuleTips.h"
#include "app/message/tips/WarTips.h"
#include "app/navigation/Jumps.h"
#include "constant/gameSys.h"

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
    onJump(gameSys::kJump_Action_205, [](const Value& parm, const JumpOptions& options) {
        if (Node* piece = options.clickItem.get()) gqvTipManager().showTipWithRequest(parm, *piece);
    });
}

}  // namespace qv
