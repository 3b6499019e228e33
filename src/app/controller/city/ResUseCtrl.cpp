#include "app/controller/city/ResUseCtrl.h"

#include "app/controller/city/Parts.h"
#include "app/economy/qvGlobalManager.h"
#include "app/parts/items/PropsListCtrl.h"
#include "app/world/March.h"
#include "app/world/worldSys.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{500, 550}, kHead{490, 80};
constexpr float kTitle = 50;
enum ShowType { kResource = 1, kQueue = 2 };

}  // namespace

ResUseCtrl::ResUseCtrl(const Value& shopData) : PopCtrl("BuidingResUseCtrl", {.size = kWindow}) {
    content_ = setBackGroundType(1, {}).content;
    const Value info = shopData["info"];
    addTitle(
        *content_, info["head_title"].text(I18N("物品使用")), {kWindow.w / 2, kWindow.h - 26}, gameSys::darkColor,
        gameSys::fontSize24);
    const int showType = info["show_type"].integer();
    if (showType == kResource) addResHead(info);
    if (showType == kQueue) addQueueHead(info);

    const bool headed = showType == kResource || showType == kQueue;
    const float height = kWindow.h - kTitle - 3 - (headed ? kHead.h : 0);
    PropsListOptions options{
        .list = shopData["list"], .need = need_, .use = shopData["func"].is(1) ? BatchUse::Props : BatchUse::Resource};
    if (showType == kQueue) options.closeHolder = scope().wrap([this] { closeSelf(); });
    content_->add<PropsListCtrl>(Size{kWindow.w - 10, height}, std::move(options))->setPosition({5, 3});
}

void ResUseCtrl::addResHead(const Value& info) {
    need_ = Value{{"ico", info["ico"]}, {"need_num", info["need_num"].num()}};
    auto* head =
        place(*content_, qvdisplay::createScale9Back2(kHead), {kWindow.w / 2, kWindow.h - kTitle - kHead.h / 2});
    stock_ = head->add<AmountLine>(
        "home/ico_money_" + info["ico"].text() + ".png", "",
        AmountLook{.fontSize = gameSys::fontSize24, .iconScale = 0.8f, .textOffset = {10, 0}});
    needed_ = place(*head, qvdisplay::newLabel2("", gameSys::fontSize24), {0, kHead.h / 2}, kByLeft);
    updateData();
    scope().on(eventSys::NAME_USERRESDATA, [this](const Value&) { updateData(); });
}

// A march that can be hurried. The pop-up ends with it.
void ResUseCtrl::addQueueHead(const Value& info) {
    need_ = Value{{"queue_id", info["id"]}};
    worldSys::get().updateQueue(info);
    const Vec2 middle{kWindow.w / 2, kWindow.h - kTitle - kHead.h / 2};
    content_->add(qvdisplay::newLabel2(info["txt"], gameSys::fontSize18, gameSys::darkColor))
        ->setPosition(middle + Vec2{0, 20});
    bar_ = place<Progress>(*content_, middle - Vec2{0, 14}, kByMiddle, "home/load_num_0.png", "home/load_num_1.png");
    bar_->setScale(450 / bar_->size().w, 1);
    left_ = place(*content_, qvdisplay::newLabel2("", gameSys::fontSize16), bar_->position());
    march_ = info["queue_info"];
    if (!march_["time"].present()) return bar_->setPercent(0);
    scope().every(0.1, [this] { showMarch(); });
    scope().on(eventSys::PROPSLIST_USED, [this](const Value& reply) {
        const Value now = reply["data"]["queue_info"];
        if (now["id"].sameText(march_["id"]) && now["status"].sameText(march_["status"])) march_ = now;
    });
}

void ResUseCtrl::showMarch() {
    const QueueProgress now = getQueueProgress(march_);
    if (now.left <= 1) return closeSelf();
    bar_->setPercent(now.percent);
    left_->setText(now.text);
}

void ResUseCtrl::updateData() {
    const double stock = gqvGlobalManager().getResValueByCid(need_["ico"]), need = need_["need_num"].num();
    need_.set("num", stock);
    stock_->setString(qvdisplay::stringFormatUnit(stock));
    stock_->setTextColor(stock >= need ? gameSys::whiteColor : gameSys::redColor);
    needed_->setText(need > 0 ? "/" + qvdisplay::stringFormatUnit(need) : "");
    const float end = stock_->size().w - 2 * needed_->style().outline;  // the outlines of neighbours overlap
    const float left = (kHead.w - end - needed_->size().w) / 2;
    stock_->setPosition({left, (kHead.h - stock_->size().h) / 2});
    needed_->setPosition({left + end, kHead.h / 2});
}

}  // namespace qv
