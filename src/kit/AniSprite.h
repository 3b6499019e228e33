// A small animation that never holds up the screen it is on: it fades in once its pictures are decoded, and begins to
// move a second later.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Sprite.h"

namespace qv {

struct AniOptions {
    std::string filename{};  // a picture that is seen until then
    double frameTime = 0.08;
    int opacity = 160;
    std::function<void(Sprite&, const Action& round)> actionCallback{};  // plays it; else it runs on and on
};

std::unique_ptr<Sprite> newAniSprite(std::string_view sheet, AniOptions = {});

}  // namespace qv
