// Battles for trying out: whole armies with every kind of soldier, or heroes who all use one great attack or buffer.
#pragma once

#include "practice/server/Server.h"

namespace qv {

// "grand", "largest", "skill" with a number, or "buffer" with a name. Gives the reply's fields.
Value startTrial(Call&, const std::string& kind, const std::string& what);

}  // namespace qv
