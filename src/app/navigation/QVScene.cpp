#include "app/navigation/QVScene.h"

#include "app/server/qvHttpRequestManager.h"
#include "engine/Stage.h"

namespace qv {

QVScene::QVScene(std::string name) : sceneName_(std::move(name)) { setSize(Stage::get().view()); }

void QVScene::freeMemory() {
    if (auto* requests = qvHttpRequestManager::find()) requests->forget(scope().number());
    clearTimers();
    scope().end();
}

void QVScene::addTimer(std::string key, TimeEntry entry) {
    gqvTimeManager().add(key, std::move(entry));
    timerKeys_.insert(std::move(key));
}

void QVScene::removeTimer(const std::string& key) {
    if (timerKeys_.erase(key) > 0) gqvTimeManager().remove(key);
}

void QVScene::clearTimers() {
    for (const std::string& key : std::exchange(timerKeys_, {}))
        if (auto* times = qvTimeManager::find()) times->remove(key);
}

}  // namespace qv
