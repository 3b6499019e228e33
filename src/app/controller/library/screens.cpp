#include "app/controller/library/screens.h"

#include "app/controller/library/SkillBookCtrl.h"
#include "app/controller/library/WorldSkillBookCtrl.h"
#include "app/navigation/Screens.h"

namespace qv {

void registerLibraryScreens() {
    addScreen("SkillBookCtrl", [](const Value& tab) { return std::make_unique<SkillBookCtrl>(tab.integer(1)); });
    addScreen("WorldSkillBookCtrl", [](const Value&) { return std::make_unique<WorldSkillBookCtrl>(); });
}

}  // namespace qv
