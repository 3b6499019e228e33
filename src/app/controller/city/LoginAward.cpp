#include "app/controller/city/LoginAward.h"

#include "app/navigation/Screens.h"
#include "app/parts/Features.h"
#include "app/player/PlayerTables.h"
#include "app/player/TableNotes.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

LoginAward::LoginAward() {
    setSize({78, 78});
    setAnchor({0.5f, 0.5f});
    button_ = add<qvButton>(Vec2{39, 39}, ButtonOptions{.normalPath = "home/home_btn_42.png", .clickCallback = [] {
                                                            pushScreen("PublicPopCtrl", Value{{"type", "LoginAward"}});
                                                        }});
    button_->showRedDot(0, {.offset = {-12, -12}});
    scope().on(eventSys::LOGIN_AWARD, [this](const Value&) { createView(); });
    createView();
    everySecond(*this, [this] { tick(); });
}

void LoginAward::createView() {
    if (content_) content_->remove();
    content_ = button_->add<Node>();
    content_->setZ(150);
    const double seconds = LOGIN_AWARD["finishes"].num() - Loop::get().clock.steady();
    waiting_ = seconds > 0;
    left_ = Countdown(seconds);
    if (LOGIN_AWARD["times"].is(5)) {
        auto* mark = content_->add<Sprite>("home/fbk_0.png");
        mark->setScale(0.5f);
        mark->setPosition({12, 66});
    }
    if (waiting_) {
        auto* frame = content_->add<Sprite>("home/pa_btframe_1.png");
        frame->setScale(0.4f, 0.7f);
        frame->setPosition({39, 10});
        auto* time = content_->add(qvdisplay::newLabel2("", gameSys::fontSize16));
        time->setName("time");
        time->setPosition({39, 10});
    } else {
        content_->add<Sprite>("home/text_lj.png")->setPosition({39, 10});
    }
    button_->updateRedDot(!waiting_ && !isLocked(gameSys::kBUILD_ID_LOGIN_AWARD) ? 1 : 0);
    tick();
}

void LoginAward::tick() {
    if (!waiting_) return;
    if (left_.over()) {
        tables::loginAwardWaits();
        return createView();
    }
    if (auto* time = dynamic_cast<Label*>(content_->child("time"))) time->setText(qvdisplay::formatTime(left_.left()));
}

}  // namespace qv
