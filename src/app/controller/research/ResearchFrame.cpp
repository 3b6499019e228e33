#include "app/controller/research/ResearchFrame.h"

#include "app/navigation/Screens.h"
#include "app/parts/QueueButton.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

qvButton* addResearchFrame(Node& page, std::string_view background, const std::string& title,
                           std::function<void()> back) {
    const Size view = Stage::get().view();
    page.add(qvdisplay::createFullScreenBitmapByName(std::string(background)));
    auto* plate = place<Sprite>(page, {view.w / 2, view.h - 10}, kByTop, "home/title_bg_1.png");
    place(*plate, qvdisplay::newLabel2(title, gameSys::fontSize24), {plate->size().w / 2, plate->size().h / 2});
    return page.add<qvButton>(Vec2{view.w - 45, view.h - 45},
                              ButtonOptions{.normalPath = "home/btn_back.png", .clickCallback = std::move(back)});
}

QueueButton* addResearchQueue(Node& page) {
    return page.add<QueueButton>(Vec2{55, Stage::get().view().h - 55}, std::string(gameSys::kBUILD_QUEUE_TYPE4),
                                 [] { pushScreen("QueuePopCtrl", gameSys::kBUILD_QUEUE_TYPE4); });
}

}  // namespace qv
