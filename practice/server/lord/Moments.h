// Moments at which something of a lord's changes by itself, and with it his red dots. He hears of them although he asks
// for nothing.
#pragma once

#include "practice/server/Server.h"

namespace qv {

void callAt(Value lord, std::string_view what, double moment);  // in the place of the last one for the same; 0: never

}  // namespace qv
