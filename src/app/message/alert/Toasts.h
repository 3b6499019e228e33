// Short messages in the middle of the screen, the newest lowest, for as long as it takes to read them.
#pragma once

#include "base/Value.h"

namespace qv::alert {

// A text, or a list of rows of which the first shows. What can still be read there is not said twice: it stays longer.
void showToast(const Value& content, double seconds);

}  // namespace qv::alert
