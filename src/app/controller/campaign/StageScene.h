// The scene of the campaign. Its argument says what to show: a mode of the map by `stage_type`, or the chapter that was
// left for a battle.
#pragma once

#include "app/navigation/QVScene.h"
#include "base/Value.h"

namespace qv {

class StageScene : public QVScene {
public:
    explicit StageScene(Value defStageData);
    void onEnter() override;

private:
    Value defStageData_;
};

}  // namespace qv
