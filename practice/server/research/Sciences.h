// Research: what a lord knows, and what it gives him. His levels stand in his record under `sciences`.
// data/sciences.json holds the maps.
#pragma once

#include "practice/server/Server.h"

namespace qv {

Value scienceKind(int tree);  // its row of the data; absent: there is none
int scienceLevel(const Value& lord, int tree);

// The share that all research adds to something, such as "5" (wood), "build" or "natk1"; 0.04 is four in a hundred.
double learned(const Value& lord, std::string_view gain);

}  // namespace qv
