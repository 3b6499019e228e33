// Whoever has lost a battle is shown what would help him most, before his tasks go on.
#pragma once

#include "practice/server/Server.h"

namespace qv {

void noteBattle(Value lord, bool won);
Value counselFor(const Value& lord);  // a row like those of tasks.json; absent when he needs none

}  // namespace qv
