#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

std::string placeText(const Value& id);  // "K:3 X:10 Y:20": the player's world and the place in it

}  // namespace qv
