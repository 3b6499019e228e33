#include "app/controller/luck/TarotCard.h"

#include "app/controller/luck/PrizeLight.h"
#include "constant/I18N.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/moneySys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Vec2 kMiddle{TarotCard::kSize.w / 2, TarotCard::kSize.h / 2};

}  // namespace

std::string diceText(const Value& number) { return number.is(0) ? I18N("免费") : number.text(); }

TarotCard::TarotCard(const Value& card, const Value& price, Callback<> touched) : canTurn_(card["state"].is(0)) {
    setSize(kSize);
    side_ = place<Sprite>(*this, kMiddle, kByMiddle);
    cost_ = place<Node>(*this, {kMiddle.x, 24}, kByMiddle);
    auto* plate = cost_->add<Sprite>("home/pa_btframe_1.png");
    plate->setScale(0.5f, 0.8f);
    place<Sprite>(*cost_, {-20, 0}, kByMiddle, "home/ico_zxs_hb_2.png")->setScale(0.4f);
    number_ = place(*cost_, qvdisplay::newLabel2(diceText(price), gameSys::fontSize18), {0, 0}, kByLeft);
    const bool open = card["type"].present() && card["ico"].present();
    if (open) {
        prize_ = place<Node>(*this, kMiddle, kByMiddle);
        auto* face = prize_->add<FaceButton>(card, FaceOptions{.noBox = true});
        face->setAnchor({0.5f, 0.5f});
        face->setNumVisibleMethod(card["type"].is(faceKind::kProp) && card["ico"].is(moneySys::kGems));
        if (card["show_spac"].is(1))
            prize_->add<Sprite>()->run(forever(playFrames("animation/home/ani_show_arawd.plist")));
    }
    showSide(open);
    add<qvButton>(
        kMiddle, ButtonOptions{
                     .size = kSize,
                     .swallowTouches = false,
                     .isScale = false,
                     .silent = true,
                     .clickCallback = [this, touched = std::move(touched)] {
                         if (canTurn_) touched();
                     }});
}

void TarotCard::showSide(bool up) {
    side_->setPicture(up ? "home/tlp_bg_1.png" : "home/tlp_bg_0.png");
    cost_->setVisible(!up);
    if (prize_) prize_->setVisible(up);
}

void TarotCard::turnUp() {
    constexpr double kHalf = 0.14;
    showSide(false);
    const auto reveal = [this] {
        showSide(true);
        if (prize_) shineBehind(*prize_, 170);
    };
    run(seq(scaleTo(0, 1.08f, kHalf, ease::in), call(reveal), scaleTo(1, 1, kHalf, ease::backOut)));
}

void TarotCard::gather(Vec2 middle, Vec2 home, const Value& price) {
    constexpr double kWay = 0.5;
    canTurn_ = true;
    stopActions();  // it may be on its way already, or half turned
    setScale(1);
    run(
        seq(moveTo(middle, kWay), call([this, price] {
                number_->setText(diceText(price));
                showSide(false);
            }),
            moveTo(home, kWay)));
}

}  // namespace qv
