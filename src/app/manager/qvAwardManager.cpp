#include "app/manager/qvAwardManager.h"

#include "app/constant/gameSys.h"
#include "app/controller/model/BaseCtrl.h"
#include "app/manager/Screens.h"
#include "app/manager/qvSceneManager.h"
#include "app/view/scene/QVScene.h"

namespace qv {

void showAward(const Value& award) {
    QVScene* scene = gqvSceneManager().getCurScene();
    if (!award.present() || !scene || !hasScreen("AwardView")) return;
    auto view = makeScreen("AwardView", award);
    view->setZ(gameSys::kUI_ZORDER_AWARD_22222);
    scene->adopt(std::move(view));
}

}  // namespace qv
