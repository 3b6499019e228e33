#include "app/player/ServerTime.h"

#include "app/player/PlayerTables.h"
#include "base/Loop.h"

namespace qv::qvdisplay {

std::int64_t serverMilliseconds() { return Loop::get().clock.wallMs() + 1000 * USER_DATA["timeValue"].whole(); }
double serverTime() { return static_cast<double>(serverMilliseconds() / 1000); }

}  // namespace qv::qvdisplay
