// The button of the player's bonuses, in the city and on the world map. When the next one is due, it asks the server
// for them, so that his data follow without a screen being open.
#pragma once

#include "kit/Countdown.h"
#include "kit/qvButton.h"

namespace qv {

class ButtonFunctionCtrl : public qvButton {
public:
    explicit ButtonFunctionCtrl(Vec2 middle, ButtonOptions = {});

private:
    void arm();  // anew with every change of the player's data
    void tick();

    Countdown due_;
    bool armed_ = false;
};

}  // namespace qv
