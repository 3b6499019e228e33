#include "app/controller/luck/LuckyWheel.h"

#include <array>
#include <cmath>
#include <utility>

#include "app/controller/luck/PrizeLight.h"
#include "app/controller/luck/TarotCard.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWheel{605, 605};
constexpr Vec2 kMiddle{kWheel.w / 2, kWheel.h / 2};
constexpr float kSegment = 30;  // degrees
constexpr double kTurn = 5;     // seconds
constexpr float kFace = 1.06f;  // fills the rim, in which it turns
constexpr float kPrize = 62;    // across

// Of the segments, clockwise from the top, measured from the middle.
constexpr std::array<Vec2, 12> kPlaces{
    {{0, 172.5f},
     {90, 152.5f},
     {150, 92.5f},
     {170, 0},
     {150, -92.5f},
     {90, -152.5f},
     {0, -172.5f},
     {-90, -152.5f},
     {-150, -92.5f},
     {-170, 0},
     {-150, 92.5f},
     {-90, 152.5f}}};
constexpr std::array<const char*, 12> kPrizes{
    "home/ico_money_9.png",  "home/ico_money_5.png",  "home/ico_money_7.png",  "home/ico_money_6.png",
    "home/ico_money_8.png",  "home/ico_zxs_hb_4.png", "home/ico_zxs_hb_1.png", "home/ico_zxs_hb_1.png",
    "home/ico_zxs_hb_2.png", "home/ico_zxs_hb_3.png", "home/ico_zxs_hb_3.png", "home/ico_zxs_hb_3.png"};

}  // namespace

float wheelAngle(int segment, int turns) {
    constexpr int kPointer = 4;  // the segment at three o'clock of a wheel that has not turned
    return kSegment * static_cast<float>(kPointer - segment) + 360 * static_cast<float>(turns);
}

LuckyWheel::LuckyWheel(const Value& segments, const Value& die, std::function<void()> pressed) {
    setSize(kWheel);
    auto* rim = place<Sprite>(*this, kMiddle, kByMiddle, "home/dz_gq.png");
    rim->setScale(kWheel.w / std::max(rim->size().w, 1.0f));
    wheel_ = place<Node>(*this, kMiddle, kByMiddle);
    wheel_->setSize(kWheel);
    place<Sprite>(*wheel_, kMiddle, kByMiddle, "home/zp_1.png")->setScale(kFace);
    addPrizes(segments);
    place<Sprite>(*this, kMiddle + Vec2{75, 0}, kByMiddle, "home/zp_2.png");
    hub_ = place<Sprite>(*this, kMiddle + Vec2{7, 0}, kByMiddle, "home/zp_3.png");
    addButton(die, std::move(pressed));
    place(*this, qvdisplay::onBand(qvdisplay::newLabel2(I18N("点击轮子中央开始转动!"), fontSize18)), {kMiddle.x, -18});
}

void LuckyWheel::addPrizes(const Value& segments) {
    for (std::size_t i = 0; i < kPlaces.size(); ++i) {
        const int ico = segments.at(i)["ico"].integer();
        const bool known = ico >= 1 && ico <= static_cast<int>(kPrizes.size());
        auto picture = std::make_unique<Sprite>(known ? kPrizes[static_cast<std::size_t>(ico - 1)] : "");
        fit(*picture, kPrize, 1.6f);
        prizes_.push_back(place<Node>(*wheel_, kMiddle + kPlaces[i], kByMiddle));
        prizes_.back()->add(std::move(picture))->setAnchor({0.5f, 0.5f});
        if (const double number = segments.at(i)["num"].num(); number > 1)
            place(*prizes_.back(), qvdisplay::newLabel2("×" + qvdisplay::formatNumber(number), fontSize18), {0, -30});
    }
}

void LuckyWheel::addButton(const Value& die, std::function<void()> pressed) {
    button_ = add<qvButton>(
        kMiddle + Vec2{7, 0}, ButtonOptions{
                                  .normalPath = "home/zp_4.png",
                                  .text = I18N("转动"),
                                  .fontsize = fontSize30,
                                  .offset = {0, 12},
                                  .clickCallback = std::move(pressed)});
    const Vec2 below{button_->size().w / 2, 36};
    auto face = std::make_unique<FaceButton>(die, FaceOptions{.noTips = true, .noBox = true, .touchStatus = false});
    face->setNumVisibleMethod(false);
    face->setScale(40 / std::max(face->size().w, 1.0f));
    place(*button_, std::move(face), below - Vec2{18, 0});
    cost_ = place(*button_, qvdisplay::newLabel2("", fontSize20), below + Vec2{4, 0}, kByLeft);
    showCost(die["need_num"]);
}

void LuckyWheel::setReady(bool ready) { button_->setTouchEnabled(ready); }

void LuckyWheel::showCost(const Value& number) { cost_->setText(diceText(number)); }

void LuckyWheel::turnTo(int segment, std::function<void()> stopped) {
    const int turns = 5 + static_cast<int>(Loop::get().clock.wallMs() % 4);
    const float end = wheelAngle(segment, turns);
    // From where it stands, always forwards.
    wheel_->setRotation(std::fmod(wheel_->rotation(), 360.0f));
    hub_->setRotation(std::fmod(hub_->rotation(), 360.0f));
    hub_->run(rotateTo(-end, kTurn, ease::inOut));
    const auto following = tween(kTurn, [this](Node&, float) { turned(); });
    const auto won = static_cast<std::size_t>(segment - 1);
    wheel_->run(
        seq(together(rotateTo(end, kTurn, ease::inOut), following), call([this, won, done = std::move(stopped)] {
                if (won < prizes_.size()) showWon(won);
                done();
            })));
}

// The prizes hang upright, whichever way the wheel stands.
void LuckyWheel::turned() {
    for (Node* prize : prizes_) prize->setRotation(-wheel_->rotation());
}

void LuckyWheel::showWon(std::size_t segment) {
    prizes_[segment]->run(seq(scaleTo(1.35f, 0.15, ease::out), scaleTo(1, 0.25, ease::backOut)));
    shineBehind(*prizes_[segment], 190);
}

}  // namespace qv
