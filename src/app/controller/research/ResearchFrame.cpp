#include "app/controller/research/ResearchFrame.h"

#include "app/navigation/Screens.h"
#include "app/parts/QueueButton.h"
#include "constant/gameSys.h"
#include "engine/Stage.h"
#include "kit/Pictures.h"
#include "kit/Windows.h"
#include "kit/text/QVRichText.h"

namespace qv {

void addResearchFrame(Node& page, std::string_view background, const std::string& title) {
    constexpr float kBelowEdge = 63;
    page.add(qvdisplay::createFullScreenBitmapByName(std::string(background)));
    Node* plate = addPageTitle(page, title)->parent();
    plate->setAnchor({0.5f, 0.5f});
    plate->setPosition({page.size().w / 2, page.size().h - kBelowEdge});
}

QueueButton* addResearchQueue(Node& page) {
    return page.add<QueueButton>(Vec2{55, Stage::get().view().h - 55}, std::string(gameSys::kBUILD_QUEUE_TYPE4), [] {
        pushScreen("QueuePopCtrl", gameSys::kBUILD_QUEUE_TYPE4);
    });
}

}  // namespace qv
