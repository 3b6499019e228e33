#include "app/parts/ButtonFunctionCtrl.h"

#include "app/player/PlayerTables.h"
#include "app/server/qvHttpRequestManager.h"
#include "base/Loop.h"
#include "constant/serverApi/master.h"
#include "kit/Countdown.h"

namespace qv {

ButtonFunctionCtrl::ButtonFunctionCtrl(Vec2 middle, ButtonOptions options) : qvButton(middle, std::move(options)) {
    everySecond(*this, [this] {
        const double due = USER_DATA["addition_due"].num();
        if (due <= asked_ || Loop::get().clock.steady() < due + 1) return;  // whole seconds were sent
        asked_ = due;
        gqvHttpRequestManager().send(0, serverApi::master_master_addition, {});
    });
}

}  // namespace qv
