#include "app/controller/guild/box/UnionBoxSpeedCtrl.h"

#include "app/message/award/AwardParts.h"
#include "app/parts/items/PropsListCtrl.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"
#include "kit/text/TimeNode.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{500, 550};
constexpr float kList = 375, kTexts = 170, kMiddle = 440;

}  // namespace

UnionBoxSpeedCtrl::UnionBoxSpeedCtrl(const Value& panel) : PopCtrl("UnionBoxSpeedCtrl", {.size = kWindow}) {
    Node& content = *setBackGroundType(1, {}).content;
    const Value box = panel["build_data"];
    place(content, qvdisplay::newLabel2(box["head_title"], fontSize24, yellowColor2), {kWindow.w / 2, kWindow.h - 26});
    addBox(content, box);
    need_ = Value{{"type", box["type"]}, {"ico", box["ico"]}};  // the list reads it whenever something is used
    setTimes(box["total_time"], box["finish_time"]);
    auto* items = content.add<PropsListCtrl>(
        Size{kWindow.w - 10, kList},
        PropsListOptions{.list = panel["shop_data"], .need = need_, .use = BatchUse::Time});
    items->setPosition({5, 5});
    nothing_ = place(
        content, qvdisplay::newLabel2(panel["shop_data"].size() > 0 ? Value() : panel["info_1"], fontSize20),
        {kWindow.w / 2, kList / 2});
    scope().on(eventSys::PROPSLIST_USED, [this](const Value& reply) { used(reply["data"]); });
    everySecond(content, [this] { tick(); });
}

void UnionBoxSpeedCtrl::addBox(Node& content, const Value& box) {
    place(content, turningLight(360), {88, kMiddle})->setScale(0.3f);
    place<FaceButton>(content, {88, kMiddle}, kByMiddle, box, FaceOptions{.noTips = true})->setNumVisibleMethod(false);
    place(
        content, qvdisplay::createNicknameLabel(box["sort"].integer(), box["name"], fontSize20), {kTexts, kMiddle + 32},
        kByLeft);
    bar_ = place<Progress>(content, {kTexts, kMiddle}, kByLeft, "home/load_num_0.png", "home/load_num_1.png");
    time_ = place<TimeNode>(content, {kTexts, kMiddle - 32}, kByLeft, Value(0));
}

void UnionBoxSpeedCtrl::used(const Value& data) {
    if (data["status"].is(1)) return closeSelf();
    if (data["info_1"].present()) nothing_->setText(data["info_1"].text());
    const Value times = data["refresh_time"];
    setTimes(times["wait_time"], times["finish_time"]);
    show();
}

void UnionBoxSpeedCtrl::setTimes(const Value& whole, const Value& left) {
    whole_ = whole.num();
    end_ = Countdown(left.num());
    need_.merge({{"finish_time", left.num()}, {"build_time", whole.num()}});
}

void UnionBoxSpeedCtrl::show() {
    shown_ = end_.left();
    time_->updateLabelTime(shown_);
    bar_->setPercent(percent(whole_ - shown_, whole_));
    need_.set("finish_time", shown_);
}

void UnionBoxSpeedCtrl::tick() { shown_ > 0 ? show() : closeSelf(); }

}  // namespace qv
