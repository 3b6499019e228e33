// The client's settings: given once at its start, read from everywhere.
#pragma once

#include "base/Settings.h"

namespace qv {

const Settings& settings();
void useSettings(Settings);

}  // namespace qv
