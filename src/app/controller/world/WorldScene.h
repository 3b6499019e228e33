// The scene of the world map, with the answer to world_init_map.
#pragma once

#include "app/navigation/QVScene.h"
#include "base/Value.h"

namespace qv {

class WorldScene : public QVScene {
public:
    explicit WorldScene(Value init);
    void onEnter() override;

private:
    Value init_;
};

}  // namespace qv
