#include "app/controller/research/ResearchFrame.h"

#include "app/navigation/Screens.h"
#include "app/parts/QueueButton.h"
#include "constant/gameSys.h"
#include "engine/Stage.h"
#include "kit/Pictures.h"
#include "kit/Windows.h"

namespace qv {

void addResearchFrame(Node& page, std::string_view background, const std::string& title) {
    page.add(qvdisplay::createFullScreenBitmapByName(std::string(background)));
    addPageTitle(page, title);
}

QueueButton* addResearchQueue(Node& page) {
    return page.add<QueueButton>(Vec2{55, Stage::get().view().h - 55}, std::string(gameSys::kBUILD_QUEUE_TYPE4), [] {
        pushScreen("QueuePopCtrl", gameSys::kBUILD_QUEUE_TYPE4);
    });
}

}  // namespace qv
