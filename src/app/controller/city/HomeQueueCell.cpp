#include "app/controller/city/HomeQueueCell.h"

#include <utility>

#include "app/controller/city/HomeQueueCtrl.h"
#include "app/player/PlayerTables.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "engine/ProgressBar.h"
#include "kit/AniSprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

struct RowLook {
    const char *icon = "", *doing = "";
};

RowLook lookOf(const std::string& type) {
    if (type == gameSys::kBUILD_QUEUE_TYPE1) return {"home/ico_zt_jz.png", "建造中..."};
    if (type == gameSys::kBUILD_QUEUE_TYPE2) return {"home/ico_zt_bb.png", "招募中..."};
    if (type == gameSys::kBUILD_QUEUE_TYPE3) return {"home/ico_zt_dz.png", "锻造中..."};
    if (type == gameSys::kBUILD_QUEUE_TYPE4) return {"home/ico_zt_yf.png", "研发中..."};
    if (type == gameSys::kBUILD_QUEUE_TYPE7) return {"home/ico_zt_yl.png", "治疗中..."};
    return {};
}

constexpr float kMiddle = HomeQueueCell::kSize.h / 2;
constexpr Vec2 kButton{HomeQueueCell::kSize.w - 34, kMiddle};

}  // namespace

HomeQueueCell::HomeQueueCell(HomeQueueCtrl& panel, Value record) : panel_(panel), record_(std::move(record)) {
    setSize(kSize);
    place(*this, qvdisplay::createScale9Back2({kSize.w - 64, 38}), {0, kMiddle}, kByLeft);
    place<Sprite>(*this, {20, kMiddle}, kByMiddle, lookOf(record_["type"].text()).icon);
    text_ = place(*this, qvdisplay::newLabel2("", gameSys::fontSize16), {44, kMiddle + 2}, kByLeft);
    record_["time"].num() > 0 && record_["build_time"].num() > 0 ? addRunning() : addIdle();
}

void HomeQueueCell::addRunning() {
    auto* back = add<Sprite>("home/xj_load_2.png");
    bar_ = add<ProgressBar>("home/xj_load_3.png");
    for (Node* part : {static_cast<Node*>(back), static_cast<Node*>(bar_)}) {
        part->setScale(185 / back->size().w, 1);
        part->setPosition({44 + 185 / 2.0f, 7});
    }
    time_ = place(*this, qvdisplay::newLabel2("", gameSys::fontSize16), {kSize.w - 72, kMiddle + 2}, kByRight);
    speed_ = add<qvButton>(
        kButton,
        ButtonOptions{.normalPath = "home/btn_zt_jin.png", .fontsize = gameSys::fontSize14, .clickCallback = [this] {
                          if (left_.left() > 1) panel_.speedUp(record_, free_);
                      }});

    // What it does and what comes of it, in turn.
    const std::string doing = I18N(lookOf(record_["type"].text()).doing), name = record_["name"].text();
    const auto turn = [this](const std::string& text) {
        const auto show = [this, text] {
            constexpr float kBeforeTime = 114;
            text_->setText(text);
            fit(*text_, kBeforeTime);
        };
        return seq(fadeOut(1), call(show), fadeIn(0.1), wait(2));
    };
    text_->setText(doing);
    text_->run(forever(seq(turn(name), turn(doing))));
    tick();
    scope().on(eventSys::NAME_QUENEDATA_COUNTDOWN, [this](const Value&) { tick(); });  // with the buildings' plates
}

void HomeQueueCell::tick() {
    const double told = record_["time"].num();  // counts down too where it is the next to be done
    if (std::exchange(told_, told) != told) left_ = Countdown(told);
    const int left = left_.left();
    const double total = record_["build_time"].num();
    const Value freeTime = USER_DATA["queue_speed_free_time"][record_["type"].text()];
    if (freeTime.present() && left <= freeTime.num() && !free_) showFree();
    bar_->setPercent(percent(total - left, total));
    time_->setText(qvdisplay::formatDay(left));
    if (left == 0 && running()) panel_.updateQueue();
}

void HomeQueueCell::showFree() {
    free_ = true;
    speed_->setNormalTexture("home/btn_zt_free.png");
    speed_->setButtonText(I18N("免费"));
    speed_->add(newAniSprite("animation/home/ani_free_time.plist", {.frameTime = 0.1}))
        ->setPosition({speed_->size().w / 2, speed_->size().h / 2});
}

void HomeQueueCell::addIdle() {
    text_->setText(I18N("空闲中"));
    text_->setTextColour(gameSys::greenColor);
    add<qvButton>(kButton, ButtonOptions{.normalPath = "home/btn_zt_da.png", .clickCallback = [this] {
                                             panel_.startQueue(record_["type"].text());
                                         }});
}

}  // namespace qv
