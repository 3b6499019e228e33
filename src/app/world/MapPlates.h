// What texts on the map stand on.
#pragma once

#include <memory>

#include "engine/Sprite.h"

namespace qv {

std::unique_ptr<Scale9> createMapPlate(Size);         // round ends: coordinates, marches
std::unique_ptr<Scale9> createNameBand(float width);  // fades to the sides: names

}  // namespace qv
