#include "app/player/ServerTime.h"

#include "app/player/PlayerTables.h"
#include "base/Loop.h"

namespace qv::qvdisplay {

// Runs on by the steady clock: the device's own may be set while the game is on. Until the server tells its time it is
// the device's.
std::int64_t serverMilliseconds() {
    const Clock& clock = Loop::get().clock;
    const Value ahead = USER_DATA["timeValue"];
    return ahead.present() ? static_cast<std::int64_t>(1000 * (clock.steady() + ahead.num())) : clock.wallMs();
}
double serverTime() { return static_cast<double>(serverMilliseconds() / 1000); }

}  // namespace qv::qvdisplay
