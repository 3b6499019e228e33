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

void QVScene::holdTouches() {
    constexpr double kUnseen = 0.4;  // longer than a quick finger needs for its second tap
    if (Node* before = child(kArriving)) before->remove();
    Node* veil = add<Node>();
    veil->setName(kArriving);
    veil->setSize(size());
    veil->setZ(1e9f);
    veil->onTouch({.began = [](const Touch&) { return true; }});
    veil->run(seq(wait(kUnseen), removeSelf()));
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
