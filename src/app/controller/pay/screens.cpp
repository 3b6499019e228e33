#include "app/controller/pay/screens.h"

#include "app/controller/pay/PayCtrl.h"
#include "app/controller/pay/VipInfoCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "constant/gameSys.h"

namespace qv {

void registerPayScreens() {
    addScreen("PayCtrl", [](const Value&) { return std::make_unique<PayCtrl>(); });
    addScreen("VipInfoCtrl", [](const Value&) { return std::make_unique<VipInfoCtrl>(); });
    onJump(gameSys::kJump_Action_10, [] { pushScreen("PayCtrl"); });
}

}  // namespace qv
