// Smoke, people, birds and lights: what moves in the city by itself. The places belong to the drawn city and come with
// its pictures.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

class CityMap;
class Node;

Value readCityLife();  // "config/home/life.json"

void addLife(CityMap&, const Value& life);                       // on the layers
void addLife(Node& element, const Value& life, std::string id);  // on a building or decoration: "5_9", "4_99_12"

}  // namespace qv
