#include "app/message/qvAwardManager.h"

#include "app/message/award/AwardView.h"
#include "app/message/qvTipManager.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvSceneManager.h"
#include "constant/gameSys.h"

namespace qv {

void showAward(const Value& award) {
    if (!award.present() || gqvSceneManager().afterChange([award] { showAward(award); })) return;
    QVScene* scene = gqvSceneManager().getCurScene();
    if (!scene) return;
    closeTip();  // it would lie over it
    scene->add<AwardView>(award)->setZ(gameSys::kUI_ZORDER_AWARD_22222);
}

}  // namespace qv
