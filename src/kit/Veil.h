// For what stands over a screen without being one: darkens what lies below a layer, and keeps all touches from it.
#pragma once

#include "engine/Sprite.h"
#include "engine/Touch.h"

namespace qv {

inline void addVeil(Node& layer, std::uint8_t darkness = 100) {
    layer.add<ColourBox>(Colour{6, 9, 14, darkness}, layer.size());
    layer.onTouch({.began = [&layer](const Touch& touch) { return layer.screenBox().contains(touch.at); }});
}

}  // namespace qv
