#include "app/parts/ButtonFunctionCtrl.h"

#include "app/player/PlayerTables.h"
#include "app/server/qvHttpRequestManager.h"
#include "constant/eventSys.h"
#include "constant/serverApi.h"

namespace qv {

ButtonFunctionCtrl::ButtonFunctionCtrl(Vec2 middle, ButtonOptions options) : qvButton(middle, std::move(options)) {
    arm();
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) { arm(); });
    everySecond(*this, [this] { tick(); });
}

void ButtonFunctionCtrl::arm() {
    const double seconds = USER_DATA["remind_addition_time"].num();
    due_ = Countdown(seconds);
    armed_ = seconds > 0;
}

void ButtonFunctionCtrl::tick() {
    if (!armed_ || !due_.over()) return;
    armed_ = false;
    gqvHttpRequestManager().send(0, serverApi::master_master_addition, {});
}

}  // namespace qv
