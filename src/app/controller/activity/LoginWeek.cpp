#include "app/controller/activity/LoginWeek.h"

#include "app/navigation/BaseCtrl.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/award.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/UnitFigure.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kDay{120, 150}, kLastDay{250, 150};
constexpr float kBetween = 130, kFirst = 10, kTop = 330;
constexpr std::size_t kInRow = 4, kDays = 7;
constexpr int kReady = 1, kTaken = 2;

std::string titlePicture(const Value& day) { return "home/word_7_" + day["day"].text() + ".png"; }

void addShine(Node& tile, Vec2 middle, const char* frames) {
    place<Sprite>(tile, middle, kByMiddle)->run(forever(playFrames(frames)));
}

}  // namespace

LoginWeek::LoginWeek(BaseCtrl& page, const Value& data) : page_(page) {
    place<Sprite>(*this, {kFirst, 352}, kByLeft, "home/word_7_0.png");
    place(*this, qvdisplay::newLabel2(I18N("登录天数越多奖励越丰厚!"), gameSys::fontSize18), {520, 352}, kByRight);
    show(data);
}

void LoginWeek::show(const Value& data) {
    if (days_) days_->remove();
    days_ = add<Node>();
    const Value days = data["list"];
    for (std::size_t i = 0; i < std::min(days.size(), kDays); ++i) addDay(days.at(i), i);
}

void LoginWeek::addDay(const Value& day, std::size_t number) {
    const bool last = number + 1 == kDays;
    const Vec2 at{kFirst + kBetween * static_cast<float>(number % kInRow), number < kInRow ? kTop : kTop - kDay.h - 10};
    const Size size = last ? kLastDay : kDay;
    Node* tile = place(*days_, qvdisplay::scale9BgCustom("home/shop_back.png", {}, {8, 8, 6, 6}, size), at, kByTopLeft);
    last ? addHero(*tile, day) : addGift(*tile, day);
}

void LoginWeek::addGift(Node& tile, const Value& day) {
    constexpr Vec2 kFace{kDay.w / 2, 58};
    const bool ready = day["status"].is(kReady);
    place<Sprite>(tile, {kDay.w / 2, kDay.h - 22}, kByMiddle, titlePicture(day));
    auto* face = place<FaceButton>(
        tile, kFace, kByMiddle, day["award"],
        FaceOptions{
            .callback =
                [this, ready] {
                    if (ready) claim();
                },
            .noTips = ready});
    face->setScale(80 / std::max(face->size().w, 1.0f));
    if (ready) addShine(tile, kFace, "animation/home/game_award_ani.plist");
    if (day["status"].is(kTaken)) place<Sprite>(tile, kFace, kByMiddle, "home/ac_get_1.png");
}

void LoginWeek::addHero(Node& tile, const Value& day) {
    constexpr Vec2 kMiddle{kLastDay.w / 2, kLastDay.h / 2}, kFeet{kLastDay.w - 62, 8};
    const bool ready = day["status"].is(kReady);
    auto* light = place<Sprite>(tile, kFeet + Vec2{0, 65}, kByMiddle, "home/word_7_7_bg.png");
    light->setScale(0.8f);
    light->run(forever(rotateBy(360, 5)));
    place<Sprite>(tile, {12, kLastDay.h - 24}, kByLeft, titlePicture(day));
    place<Sprite>(tile, {12, kLastDay.h - 62}, kByLeft, "home/word_7_7_1.png");
    auto* hero = place<UnitFigure>(tile, kFeet, kByBottom, Unit::Hero, day["award"], UnitOptions{.scale = 0.42f});
    hero->setDirection(1);
    tile.add<qvButton>(
        kMiddle,
        ButtonOptions{.size = kLastDay, .swallowTouches = false, .isScale = false, .clickCallback = [this, ready] {
                          if (ready) claim();
                      }});
    const auto explain = [award = day["award"]](qvButton& self) {
        if (TipCards* cards = TipCards::find()) cards->showTips(self, award);
    };
    const Size body = hero->size();
    hero->add<qvButton>(
        Vec2{body.w / 2, body.h / 2},
        ButtonOptions{
            .size = body, .swallowTouches = false, .isScale = false, .silent = true, .clickCallback = explain});
    if (ready) addShine(tile, kMiddle, "animation/home/game_zz_ani.plist");
    if (day["status"].is(kTaken)) place<Sprite>(tile, kMiddle, kByMiddle, "home/ac_get_1.png");
}

void LoginWeek::claim() {
    page_.act(serverApi::award_get_days_award, {}, scope().wrap([this](const Value& data) { show(data); }));
}

}  // namespace qv
