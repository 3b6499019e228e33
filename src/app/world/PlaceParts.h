// What several screens show of a place on the world map.
#pragma once

#include <memory>
#include <string>

#include "base/Value.h"
#include "engine/Node.h"
#include "engine/Sheets.h"

namespace qv {

inline constexpr int kSharesPlace = 204;  // the kind of a link in the chat that leads to a place

std::string placeText(const Value& id);  // "K:3 X:10 Y:20": the player's world and the place in it

std::string frameName(int a, int b);    // "tile_a_b"
FrameRef getSpriteFrame(int a, int b);  // of a loaded sheet; null: there is none

// As the map draws it, fitted into a box and standing on its lower edge.
std::unique_ptr<Node> placePicture(const Value& cell, Size box, float mostScale = 1);

}  // namespace qv
