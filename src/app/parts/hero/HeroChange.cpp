#include "app/parts/hero/HeroChange.h"

#include "base/Loop.h"
#include "constant/eventSys.h"

namespace qv {

void announceHero(const Value& card, const Value& details) {
    Loop::get().events.dispatch(eventSys::NAME_CARDDATA, Value{{"CARDDATA", card}, {"EXTDATA", details}});
}

}  // namespace qv
