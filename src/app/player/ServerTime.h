// The server's clock, by which all its moments are meant.
#pragma once

#include <cstdint>

namespace qv::qvdisplay {

double serverTime();  // whole seconds since 1970
std::int64_t serverMilliseconds();

}  // namespace qv::qvdisplay
