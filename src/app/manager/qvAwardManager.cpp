#include "app/manager/qvAwardManager.h"

#include "app/constant/gameSys.h"
#include "app/manager/qvSceneManager.h"
#include "app/view/award/AwardView.h"
#include "app/view/scene/QVScene.h"

namespace qv {

void showAward(const Value& award) {
    QVScene* scene = gqvSceneManager().getCurScene();
    if (award.present() && scene) scene->add<AwardView>(award)->setZ(gameSys::kUI_ZORDER_AWARD_22222);
}

}  // namespace qv
