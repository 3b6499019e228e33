#include "app/controller/research/screens.h"

#include "app/controller/research/ResearchCtrl.h"
#include "app/controller/research/ResearchMapCtrl.h"
#include "app/navigation/Jumps.h"
#include "app/navigation/PageScene.h"
#include "app/navigation/qvLayerManager.h"
#include "constant/gameSys.h"

namespace qv {

namespace {

// The map of the right kind, then one of its researches (1) or the queue (2).
void showResearch(int mode, const Value& parm) {
    BaseCtrl* map = gqvLayerManager().popByName("ResearchMapCtrl");
    if (!map || !map->shownKind().sameText(parm["type"])) {
        showPage("ResearchCtrl", parm["type"].integer(), parm);
        map = gqvLayerManager().popByName("ResearchMapCtrl");
    }
    if (map) map->showJumpPage(mode, parm);
}

}  // namespace

void registerResearchScreens() {
    addScene(
        "ResearchScene", [](const Value&) { return std::make_unique<PageScene>("ResearchScene", "ResearchCtrl"); });
    addScreen("ResearchCtrl", [](const Value&) { return std::make_unique<ResearchCtrl>(); });
    addScreen("ResearchMapCtrl", [](const Value& type) { return std::make_unique<ResearchMapCtrl>(type); });
    onJump(gameSys::kJump_Action_92, [](const Value& parm) {
        onScene("ResearchScene", [parm] { showResearch(1, parm); });
    });
    onJump(gameSys::kJump_Action_95, [](const Value& parm) {
        onScene("ResearchScene", [parm] {
            if (parm["queue_status"].is(1)) showResearch(2, parm);
        });
    });
}

}  // namespace qv
