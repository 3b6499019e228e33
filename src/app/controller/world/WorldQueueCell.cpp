#include "app/controller/world/WorldQueueCell.h"

#include "app/world/MapPlates.h"
#include "app/world/March.h"
#include "app/world/worldSys.h"
#include "constant/I18N.h"
#include "kit/Countdown.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {
constexpr float kFace = 44, kButton = 60;
}  // namespace

WorldQueueCell::WorldQueueCell(Size size, WorldQueueActions actions) : actions_(std::move(actions)) {
    setSize(size);
    add<qvButton>(Vec2{size.w / 2, size.h / 2}, ButtonOptions{.size = size, .isScale = false, .clickCallback = [this] {
                                                                  actions_.tapped(queue_);
                                                              }});
    place(*this, createMapPlate(Size{size.w, size.h - 6}), {size.w / 2, size.h / 2});
    const float left = kFace + 8, width = size.w - left - kButton - 8;
    bar_ =
        place<Progress>(*this, {left + width / 2, size.h / 2}, kByMiddle, "home/load_exp_0.png", "home/load_exp_3.png");
    bar_->setScale(width / bar_->size().w, 1.25f);
    text_ = place(*this, qvdisplay::newLabel2("", 15), {left + width / 2, size.h / 2});
    everySecond(*this, [this] { downTime(); });
}

void WorldQueueCell::setData(const Value& march) {
    queue_ = march;
    if (face_) face_->remove();
    face_ = place<FaceButton>(
        *this, {kFace / 2 + 4, size().h / 2}, kByMiddle, march["face"],
        FaceOptions{.noTips = true, .noLevel = true, .touchStatus = false});
    face_->setScale(kFace / 94);
    setRightButttonState();
    downTime();
}

void WorldQueueCell::downTime() {
    if (!queue_.present()) return;
    const QueueProgress progress = getQueueProgress(queue_);
    bar_->setPercent(progress.percent);
    text_->setText(progress.text);
}

void WorldQueueCell::setRightButttonState() {
    if (rightbt_) rightbt_->remove();
    rightbt_ = nullptr;
    const Value event = worldSys::get().events[queue_["qbtn"].text()];
    if (!event.present()) return;
    const bool hurries = event["title"].text() == I18N("加速");  // its sign says enough without a word
    auto* button = add<qvButton>(
        Vec2{size().w - kButton / 2 - 2, size().h / 2},
        ButtonOptions{
            .size = Size{kButton, 40},
            .normalPath = hurries ? "world/word_bs_" + event["ico"].text() + ".png" : "",
            .look = Look::Go,
            .scale = hurries ? 0.36f : 0.55f,
            .text = hurries ? "" : event["title"].text(),
            .fontsize = 16,
            .clickCallback = [this, event] { actions_.pressed(event, queue_); }});
    const bool fights = queueNeedATK(queue_) && queue_["status"].is(QUEUE_STATUS_EXE_TASK);
    button->setUsable(!fights);
    button->setName(marchKey(queue_));  // who aims at it while a row above goes does not mean the next march
    rightbt_ = button;
}

}  // namespace qv
