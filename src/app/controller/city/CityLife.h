// Smoke, people, birds and lights: what moves in the city by itself. data/city/life.json says what stands where: for
// each race the five layers, and on buildings and decorations. `x`, `y` is the middle of the animation, on a building
// counted from the lower left corner of its picture; `z` its order in the layer, `time` that of a frame.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

class CityMap;
class Node;

Value readCityLife();  // of the player's race

void addLife(CityMap&, const Value& life);                       // on the layers
void addLife(Node& element, const Value& life, std::string id);  // on a building or decoration: "5_9", "4_99_12"

}  // namespace qv
