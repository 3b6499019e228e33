// The button of the player's bonuses, in the city and on the world map. When the next one is due, it asks the server
// for them, so that his data follow without a screen being open.
#pragma once

#include "kit/qvButton.h"

namespace qv {

class ButtonFunctionCtrl : public qvButton {
public:
    explicit ButtonFunctionCtrl(Vec2 middle, ButtonOptions = {});

private:
    double asked_ = 0;  // for the bonus that was due at this moment
};

}  // namespace qv
