// Which picture shows a building in a pop-up, and how large it may be there.
#pragma once

#include <memory>

#include "engine/Sprite.h"

namespace qv {

bool isOfFields(int id);  // outside the walls

// Scaled down to fit into the room, never up. An unknown building is an empty sprite.
std::unique_ptr<Sprite> buildingPicture(int id, Size room);

}  // namespace qv
