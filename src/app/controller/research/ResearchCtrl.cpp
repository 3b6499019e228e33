#include "app/controller/research/ResearchCtrl.h"

#include "app/controller/research/ResearchFrame.h"
#include "app/message/award/LevelUpView.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/Screens.h"
#include "app/parts/QueueButton.h"
#include "app/parts/WayHome.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/build.h"
#include "constant/taskSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Colouring.h"
#include "kit/Place.h"
#include "kit/text/Labels.h"

namespace qv {

ResearchCtrl::ResearchCtrl() : PageCtrl("ResearchCtrl") {
    addResearchFrame(*this, "home/bz_kj.png", I18N("科技塔"));
    addWayHome(*this);
    fileTaskButton(taskSys::ResearchCtrl_QueuePopCtrl_ID, addResearchQueue(*this));
    celebrateLevels(*this);
    requestData();
    scope().on(eventSys::NAME_QUENEDELDATA, [this](const Value& ended) {
        if (ended[gameSys::kBUILD_QUEUE_TYPE1].present()) requestData();  // the tower may have risen, and open more
    });
}

void ResearchCtrl::requestData() {
    ask(serverApi::build_science_main_panel, {}, [this](const Value& data) { createView(data["science_data"]); });
}

void ResearchCtrl::createView(const Value& fields) {
    constexpr float kBetween = 276, kFirst = -415, kName = 65;  // from the page's middle, and below a field's
    const Size view = Stage::get().view();
    for (const auto& [type, button] : scienceMap_) button->remove();
    scienceMap_.clear();
    float x = view.w / 2 + kFirst;
    for (const Value& field : fields.rows()) {
        const std::string type = field["type"].text();
        auto* button = add<qvButton>(
            Vec2{x, view.h / 2},
            ButtonOptions{
                .normalPath = "home/kj_ico_" + type + ".png", .clickCallback = [this, field] { open(field); }});
        const float middle = button->size().w / 2, low = button->size().h / 2 - kName;
        place<Sprite>(*button, {middle, low}, kByMiddle, "home/pa_btframe_1.png");
        place(*button, qvdisplay::newLabel2(field["name"], gameSys::fontSize24, gameSys::yellowColor), {middle, low});
        if (field["is_disable"].is(1)) {
            qvdisplay::lockNode(*button);
            place<Sprite>(*button, {middle, button->size().h / 2 + 20}, kByMiddle, "home/lock.png");
        }
        scienceMap_[type] = button;
        x += kBetween;
    }
}

void ResearchCtrl::open(const Value& field) {
    if (field["is_disable"].is(1)) return gqvAlertManager().createAlertView1(field["tips"]);
    pushScreen("ResearchMapCtrl", field["type"]);
}

void ResearchCtrl::showJumpPage(int type, const Value&) { pushScreen("ResearchMapCtrl", type); }

Node* ResearchCtrl::getTaskButton(int step, const Value& task) {
    if (step != taskSys::ResearchCtrl_SELITEM_ID) return PageCtrl::getTaskButton(step, task);
    const auto field = scienceMap_.find(task["type"].text("1"));
    return field == scienceMap_.end() ? nullptr : field->second;
}

}  // namespace qv
