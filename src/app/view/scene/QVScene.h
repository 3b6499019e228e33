// Base of every scene: home city, world map, battle, a feature's own. Screens are pushed by its onEnter.
#pragma once

#include <string>

#include "engine/Node.h"

namespace qv {

class QVScene : public Node {
public:
    explicit QVScene(std::string name);

    const std::string& sceneName() const { return sceneName_; }
    Scope& scope() { return scope_; }  // requests without a screen, timers and listeners of the scene
    virtual void freeMemory();         // once, before the scene goes

    void onRemoved() override { scope_.end(); }

private:
    std::string sceneName_;
    Scope scope_;
};

}  // namespace qv
