// Base of every scene: home city, world map, battle, a feature's own. Screens are pushed by its onEnter.
#pragma once

#include <functional>
#include <set>
#include <string>

#include "engine/Node.h"
#include "kit/qvTimeManager.h"

namespace qv {

class QVScene : public Node {
public:
    explicit QVScene(std::string name);

    const std::string& sceneName() const { return sceneName_; }
    virtual void freeMemory();  // once, before the scene goes

    // Countdowns (qvTimeManager) that end with the scene.
    void addTimer(std::string key, TimeEntry);
    void removeTimer(const std::string& key);
    void clearTimers();
    void setPerCallbackEmptyByKey(const std::string& key);
    void setEndCallbackByKey(const std::string& key, std::function<void()>);

    void onRemoved() override { scope().end(); }

private:
    std::string sceneName_;
    std::set<std::string> timerKeys_;
};

}  // namespace qv
