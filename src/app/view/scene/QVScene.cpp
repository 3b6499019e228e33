#include "app/view/scene/QVScene.h"

#include "app/manager/qvHttpRequestManager.h"
#include "engine/Stage.h"

namespace qv {

QVScene::QVScene(std::string name) : sceneName_(std::move(name)) { setSize(Stage::get().view()); }

void QVScene::freeMemory() {
    if (auto* requests = qvHttpRequestManager::find()) requests->forget(scope_.number());
    scope_.end();
}

}  // namespace qv
