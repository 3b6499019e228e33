// A small animation that never holds up the screen it is on: it fades in and plays once its pictures are decoded.
#pragma once

#include <memory>
#include <string_view>

#include "engine/Sprite.h"

namespace qv {

struct AniOptions {
    double frameTime = 0.08;
    int opacity = 160;
    double pause = 0;  // between two rounds, during which it cannot be seen; 0: it plays on and on
};

std::unique_ptr<Sprite> newAniSprite(std::string_view sheet, AniOptions = {});

}  // namespace qv
