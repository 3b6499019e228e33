#include "app/parts/hero/HeroChange.h"

#include "base/Loop.h"
#include "constant/eventSys.h"

namespace qv {

void announceHero(const Value& card, const Value& details) {
    const Value change{{"CARDDATA", card}, {"EXTDATA", details}};
    for (const std::string_view event : {eventSys::NAME_CARDDATA, eventSys::NAME_HERODATA})
        Loop::get().events.dispatch(event, change);
}

}  // namespace qv
