// Celebrates a new level of the player: what has changed with it, until he taps.
#pragma once

#include <functional>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class BaseCtrl;

class LevelUpView : public Node {
public:
    explicit LevelUpView(const Value& levelUp, std::function<void()> closed = {});

private:
    std::unique_ptr<Node> createPanel(const Value& levelUp) const;

    std::function<void()> closed_;
};

// Over a screen, if the player has risen since he was last told; LEVEL_UP is empty again once he has seen it.
void showLevelUp(Node& owner);

// The same above all screens, on one where awards are taken: as soon as nothing lies over it any more.
void celebrateLevels(BaseCtrl& page);

}  // namespace qv
