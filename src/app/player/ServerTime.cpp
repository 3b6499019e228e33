#include "app/player/ServerTime.h"

#include "app/player/PlayerTables.h"
#include "base/Loop.h"

namespace qv::qvdisplay {

// Runs on by the steady clock: the device's own may be set while the game is on.
std::int64_t serverMilliseconds() {
    return static_cast<std::int64_t>(1000 * (Loop::get().clock.steady() + USER_DATA["timeValue"].num()));
}
double serverTime() { return static_cast<double>(serverMilliseconds() / 1000); }

}  // namespace qv::qvdisplay
