#include "app/controller/pay/GiftPack.h"

#include <algorithm>

#include "app/controller/pay/Offers.h"
#include "app/parts/Purchase.h"
#include "app/parts/award/PublicPopCtrl.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Windows.h"
#include "kit/face/FaceButton.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/QVRichText.h"
#include "kit/text/TimeNode.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kPreview{395, 235};
constexpr float kRow = 66, kRight = 595;  // the middle of what stands at the right
constexpr std::size_t kShown = 3;

}  // namespace

GiftPack::GiftPack(const Value& pack, double since, std::function<void()> bought, std::function<void()> close)
    : pack_(pack), since_(since) {
    setSize(kSize);
    addFrame(std::move(close));
    if (pack["time"].present()) addClock();
    addContents();
    addBuyButton(*this, {kRight, 102}, pack["need_money"], [this, bought = std::move(bought)] {
        buyWithMoney(*this, pack_, bought);
    });
}

void GiftPack::addFrame(std::function<void()> close) {
    constexpr Vec2 kMiddle{kSize.w / 2, kSize.h / 2};
    const std::string bg = pack_["bg"].text() + ".png";
    place(*this, qvdisplay::createWindowPaper(kSize), kMiddle);
    place<Sprite>(*this, kMiddle, kByMiddle, "home/vip_bg_" + bg);
    addPageTitle(*this, I18N("充 值"))->parent()->setPosition({kMiddle.x, kSize.h + 15});  // as over the other offers
    close_ = add<qvButton>(
        Vec2{kSize.w - 15, kSize.h - 15},
        ButtonOptions{.normalPath = "home/btn_close.png", .clickCallback = std::move(close)});
    constexpr Vec2 kName{210, kSize.h - 85};
    place<Sprite>(*this, kName, kByMiddle, "home/pa_btframe_1.png")->setSize({300, 44});
    fit(*place(*this, qvdisplay::newLabel2(pack_["name"], fontSize24, yellowColor), kName), 300);
    place<Sprite>(*this, {210, 280}, kByMiddle, "home/libao_bg_" + bg);
}

int GiftPack::timeLeft() const {
    return periodLeft(pack_["time"].num(), pack_["total_time"].num(), Loop::get().clock.steady() - since_);
}

void GiftPack::addClock() {
    constexpr Size kBand{330, 40};
    Node* band = place(*this, qvdisplay::createScale9Back2(kBand), {210, 102});
    const Node* once =
        place(*band, qvdisplay::newLabel2(I18N("只限一次!"), fontSize18, yellowColor), {20, kBand.h / 2}, kByLeft);
    auto* clock = place<TimeNode>(*band, {40 + once->size().w, kBand.h / 2}, kByLeft, timeLeft(), 5);
    everySecond(*clock, [this, clock] { clock->updateLabelTime(timeLeft()); });
}

void GiftPack::addContents() {
    constexpr float kTop = kSize.h - 85;
    place<Sprite>(*this, {kRight, kTop}, kByMiddle, "home/pa_btframe_1.png")->setSize({kPreview.w, 44});
    place(*this, qvdisplay::newLabel2(I18N("钻石 x") + pack_["bonus"].text(), fontSize24, yellowColor), {kRight, kTop});
    place(*this, qvdisplay::newLabel2(I18N("可获得下列全数物品!"), fontSize18, darkColor), {kRight, kTop - 42});

    const auto showAll = [this] {
        Value now = pack_.copy();
        if (now["time"].present()) now.set("time", timeLeft());
        pushPublicPop({.type = "PayCtrl", .data = now});
    };
    auto* panel = add<qvButton>(
        Vec2{kRight, kTop - 65 - kPreview.h / 2},
        ButtonOptions{.size = kPreview, .isScale = false, .clickCallback = showAll});
    place(*panel, qvdisplay::createScale9Back2(kPreview), {kPreview.w / 2, kPreview.h / 2});
    const Value things = pack_["award"];
    for (std::size_t i = 0; i < std::min(things.size(), kShown); ++i) {
        const Value thing = things.at(i);
        const float y = kPreview.h - 4 - kRow * (static_cast<float>(i) + 0.5f);
        if (i % 2 == 0) place(*panel, qvdisplay::createStripe({kPreview.w - 8, kRow}), {kPreview.w / 2, y});
        auto face = std::make_unique<FaceButton>(thing, FaceOptions{.noTips = true, .touchStatus = false});
        face->setScale(55 / std::max(face->size().w, 1.0f));
        place(*panel, std::move(face), {45, y});
        auto name = qvdisplay::createNicknameLabel(thing["sort"].integer(), thing["name"], fontSize18);
        fit(*place(*panel, std::move(name), {90, y}, kByLeft), kPreview.w - 100);
    }
    place(*panel, qvdisplay::newLabel2(I18N("查看更多"), fontSize18, yellowColor), {kPreview.w / 2, 17});
}

}  // namespace qv
