#include "app/parts/ButtonFunctionCtrl.h"

#include "app/constant/eventSys.h"
#include "app/constant/serverApi.h"
#include "app/player/PlayerTables.h"
#include "app/server/qvHttpRequestManager.h"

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
