#include "app/controller/campaign/StageScene.h"

#include "app/controller/campaign/StageListCtrl.h"
#include "app/controller/campaign/StageMapCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "constant/gameSys.h"

namespace qv {

StageScene::StageScene(Value defStageData) : QVScene("StageScene"), defStageData_(std::move(defStageData)) {}

void StageScene::onEnter() {
    QVScene::onEnter();
    if (defStageData_["stage_type"].is(gameSys::STAGE_NORMAL_LIST))
        gqvLayerManager().push(std::make_unique<StageListCtrl>(defStageData_, Value{{"fromFightOver", 1}}));
    else
        gqvLayerManager().push(std::make_unique<StageMapCtrl>(defStageData_));
}

}  // namespace qv
