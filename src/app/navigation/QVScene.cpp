#include "app/navigation/QVScene.h"

#include "app/server/qvHttpRequestManager.h"
#include "engine/Stage.h"

namespace qv {

QVScene::QVScene(std::string name) : sceneName_(std::move(name)) {
    setSize(Stage::get().view());
    scope();  // older than its screens: what is asked for in its name belongs to the one on top
}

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
    timerKeys_.erase(key);
    gqvTimeManager().remove(key);
}

void QVScene::clearTimers() {
    for (const std::string& key : std::exchange(timerKeys_, {}))
        if (auto* times = qvTimeManager::find()) times->remove(key);
}

void QVScene::setPerCallbackEmptyByKey(const std::string& key) { gqvTimeManager().updatePerCallbackByKey(key, {}); }

void QVScene::setEndCallbackByKey(const std::string& key, std::function<void()> callback) {
    gqvTimeManager().updateEndCallbackByKey(key, std::move(callback));
}

}  // namespace qv
