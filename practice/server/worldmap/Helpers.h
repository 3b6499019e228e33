// Troops of guild members who help to defend a lord's city: `helpers` in his record, each with the `rival` who sent
// them and the moment when they are there.
#pragma once

#include "practice/server/Server.h"

namespace qv {

double helpPower(const Call&);  // of those who have arrived

}  // namespace qv
