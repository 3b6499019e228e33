#include "app/controller/shop/GemCounter.h"

#include "app/navigation/Screens.h"
#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"

namespace qv {

GemCounter::GemCounter()
    : TitleAtt("home/ico_money_3.png", USER_DATA["v_money3"].num(), {.add = [] { pushScreen("PayCtrl"); }}) {
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) { setTitleNumberValue(USER_DATA["v_money3"].num()); });
}

}  // namespace qv
