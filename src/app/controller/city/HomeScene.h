// The scene of the home city. Its argument says how the player came: 1 from the login, 2 by a jump to a building,
// 3 from a battle to his heroes.
#pragma once

#include "app/navigation/QVScene.h"
#include "base/Value.h"

namespace qv {

class HomeScene : public QVScene {
public:
    explicit HomeScene(Value fromValue);
    void onEnter() override;

private:
    Value fromValue_;
};

}  // namespace qv
