#include "app/controller/altar/HeroStation.h"

#include <algorithm>

#include "app/controller/altar/Arrival.h"
#include "constant/I18N.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Colouring.h"
#include "kit/Countdown.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/Progress.h"
#include "kit/face/FaceButton.h"
#include "kit/face/Plates.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/TimeNode.h"

namespace qv {

namespace {

// Upwards from the foot of the station.
constexpr Size kStation{280, 420}, kFreeButton{142, 60};
constexpr float kMiddle = kStation.w / 2, kButton = 36, kPrice = 80, kName = 120, kFeet = 122;
constexpr float kAside = 60;  // from the middle, where there are two buttons
constexpr float kFigure = 0.65f;

}  // namespace

HeroStation::HeroStation(const StationActions& actions) : actions_(actions) {
    setSize(kStation);
    place<Sprite>(*this, {kMiddle, kFeet + 14}, kByMiddle, "home/table.png");
}

void HeroStation::clear() {
    if (content_) content_->remove();
    content_ = nullptr;
    figure_ = nullptr;
    recruit_ = lock_ = nullptr;
    hero_ = {};
}

void HeroStation::showOffer(const Value& offer) {
    clear();
    hero_ = offer;
    content_ = add<Node>();
    const int status = offer["status"].integer();
    if (status == kOfferClosed) return addClosed();
    if (status < kOfferClosed || status > kOfferKept) return;
    addFigure();
    place(*content_, heroPlate(offer), {kMiddle, std::min(kFeet + figure_->headHeight() + 28, kStation.h - 22)});
    if (status == kOfferTaken) {
        qvdisplay::colorNode(*figure_);
        place<Sprite>(*content_, {kMiddle, kFeet + 110}, kByMiddle, "home/state_yzm.png");
        return;
    }
    addPrice();
    lock_ = content_->add<qvButton>(
        Vec2{kMiddle, kName},
        ButtonOptions{.normalPath = "home/open_lock.png", .clickCallback = [this] { actions_.keep(hero_); }});
    setStatus(status);
}

void HeroStation::addClosed() {
    place<Sprite>(*content_, {kMiddle, kFeet + 70}, kByMiddle, "home/home_bbtn_lock.png");
    fit(*place(*content_, qvdisplay::newLabel2(hero_["msg"], gameSys::fontSize18), {kMiddle, kFeet + 24}),
        kStation.w - 60);
}

void HeroStation::addFigure() {
    constexpr Size kBody{190, 250};
    if (hero_["status"].integer() != kOfferTaken) addStandingLight(*content_, {kMiddle, kFeet}, hero_);
    figure_ = place<UnitFigure>(*content_, {kMiddle, kFeet}, kByBottom, Unit::Hero, hero_, UnitOptions{kFigure});
    content_->add<qvButton>(
        Vec2{kMiddle, kFeet + kBody.h / 2},
        ButtonOptions{.size = kBody, .clickCallback = [this](qvButton& body) { actions_.about(hero_, body); }});
}

void HeroStation::addPrice() {
    const double wait = hero_["free_need_time"].num();
    const float x = wait > 0 ? kMiddle - kAside : kMiddle;
    const auto frame = [this](float middle) {
        place(*content_, qvdisplay::createScale9Back2({112, 34}), {middle, kPrice});
    };
    const auto button = [this](const char* text, Look look, float middle, Recruit how) {
        return content_->add<qvButton>(
            Vec2{middle, kButton}, ButtonOptions{.look = look, .text = I18N(text), .clickCallback = [this, how] {
                                                     actions_.recruit(hero_, how);
                                                 }});
    };
    const Value soul = hero_["soul"];
    frame(x);
    auto* icon = place<FaceButton>(
        *content_, {x - 26, kPrice}, kByMiddle, soul, FaceOptions{.noTips = true, .noBox = true, .touchStatus = false});
    icon->setNumVisibleMethod(false);
    icon->setScale(0.5f);
    fit(*place(
            *content_, qvdisplay::newLabel2("x" + soul["num"].text("0"), gameSys::fontSize20), {x + 2, kPrice},
            kByLeft),
        50);
    const bool paid = hero_["free_status"].num() == 1;
    recruit_ = button(paid ? "招 募" : "免 费", paid ? Look::Main : Look::Go, x, Recruit::ForSouls);
    if (wait <= 0) return;
    frame(kMiddle + kAside);
    place<TimeNode>(*content_, {kMiddle + kAside, kPrice}, kByMiddle, Value())
        ->updateLabelTime(wait, TimeNode::Form::Hours);
    button("免 费", Look::Go, kMiddle + kAside, Recruit::ForTime);
}

void HeroStation::setStatus(int status) {
    hero_.set("status", status);
    if (lock_) lock_->setNormalTexture(status == kOfferKept ? "home/lock.png" : "home/open_lock.png");
}

void HeroStation::arrive(double after) {
    if (figure_) comeInLight(*figure_, kFigure, after);
}

void HeroStation::showFreeHero(const Value& hero) {
    clear();
    hero_ = hero;
    content_ = add<Node>();
    addFigure();
    place(*content_, heroPlate(hero), {kMiddle, kName});
    if (const int wait = hero["time_remain"].integer(); wait > 0)
        addWaiting(wait, hero["time_need"].num());
    else
        welcome();
}

// Until he is there he can still be told to stay away.
void HeroStation::addWaiting(int seconds, double whole) {
    Node* waiting = content_->add<Node>();
    waiting->setName("waiting");
    auto* bar =
        place<Progress>(*waiting, {kMiddle, kPrice + 13}, kByMiddle, "home/load_num_0.png", "home/load_num_1.png");
    bar->setScale(0.7f, 1);
    auto* time = place(*waiting, qvdisplay::newLabel2("", gameSys::fontSize16), {kMiddle, kPrice + 13});
    place(
        *waiting, qvdisplay::newLabel2(I18N("*倒计时结束后即可领取"), gameSys::fontSize14, gameSys::darkColor),
        {kMiddle, kPrice - 8});
    waiting->add<qvButton>(
        Vec2{kMiddle, kButton},
        ButtonOptions{.size = kFreeButton, .look = Look::Quiet, .text = I18N("取 消"), .clickCallback = [this] {
                          actions_.freeHero(false);
                      }});
    everySecond(*waiting, [this, waiting, bar, time, whole, end = Countdown(seconds + 1.0)] {
        if (end.over()) {
            waiting->remove();
            arrive();
            return welcome();
        }
        const int left = end.left() - 1;
        time->setText(qvdisplay::hourformatTime(left));
        bar->setPercent(whole > 0 ? percent(whole - left, whole) : 100);
    });
}

void HeroStation::welcome() {
    const Vec2 at{kMiddle, kButton};
    content_->add<qvButton>(
        at, ButtonOptions{.size = kFreeButton, .look = Look::Go, .text = I18N("领 取"), .clickCallback = [this] {
                              actions_.freeHero(true);
                          }});
    place<Sprite>(*content_, at, kByMiddle, "")->run(forever(playFrames("animation/home/ani_free_time.plist", 0.1)));
}

}  // namespace qv
