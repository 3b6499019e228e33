// Who marches on the cities of a guild's members, for its list of wars.
#pragma once

#include "practice/server/Server.h"

namespace qv {

void addAlarms(Call&, const Value& guild, Value rows);

}  // namespace qv
