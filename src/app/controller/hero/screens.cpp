#include "app/controller/hero/screens.h"

#include "app/controller/hero/HeroFunctionCtrl.h"
#include "app/controller/hero/HeroListCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/Screens.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"

namespace qv {

void registerHeroScreens() {
    addScreen("HeroListCtrl", [](const Value&) { return std::make_unique<HeroListCtrl>(); });
    addScreen("HeroFunctionCtrl", [](const Value& heroes) { return std::make_unique<HeroFunctionCtrl>(heroes); });
    onJump(gameSys::kJump_Action_70, [] { onScene("HomeScene", [] { showPage("HeroFunctionCtrl", 5); }); });
    onJump(gameSys::kJump_Action_71, [](const Value&, const JumpOptions& options) {
        Loop::get().events.dispatch(eventSys::QUALITY_EVENT, Value{{"data", options.data}});
    });
}

}  // namespace qv
