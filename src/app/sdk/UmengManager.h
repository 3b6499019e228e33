// Tells the analytics of the device what the player reaches.
#pragma once

#include <string_view>

#include "base/Value.h"

namespace qv::UmengManager {

void addEvent(std::string_view id, std::string_view label);
void setUserLevelId(const Value& level);

}  // namespace qv::UmengManager
