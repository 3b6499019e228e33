// Where the pictures of a drawn hero or soldier lie.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv::qvdisplay {

std::string getHeroAniBasicPath(const Value& id);                                   // with "/" at the end
std::string getSoldierAniBasicPath(int race, const Value& id, bool enemy = false);  // in the other side's colours

}  // namespace qv::qvdisplay
