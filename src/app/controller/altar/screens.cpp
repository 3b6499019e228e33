#include "app/controller/altar/screens.h"

#include "app/controller/altar/RecruitHeroCtrl.h"
#include "app/controller/altar/RecruitHeroPreviewCtrl.h"
#include "app/navigation/PageScene.h"

namespace qv {

void registerAltarScreens() {
    addScene("RecruitHeroScene", [](const Value&) {
        return std::make_unique<PageScene>("RecruitHeroScene", "RecruitHeroCtrl");
    });
    addScreen("RecruitHeroCtrl", [](const Value&) { return std::make_unique<RecruitHeroCtrl>(); });
    addScreen("RecruitHeroPreviewCtrl", [](const Value&) { return std::make_unique<RecruitHeroPreviewCtrl>(); });
}

}  // namespace qv
