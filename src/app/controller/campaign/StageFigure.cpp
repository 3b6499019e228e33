#include "app/controller/campaign/StageFigure.h"

#include <algorithm>

#include "constant/faceKind.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FacePictures.h"
#include "kit/face/UnitFigure.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kFigure{120, 150};
constexpr float kMiddle = kFigure.w / 2;
constexpr float kGround = 35;  // where the feet of a hero are

}  // namespace

StageFigure::StageFigure(const Value& stage, std::function<void(const Value&)> tapped, On on)
    : stage_(stage), tapped_(std::move(tapped)) {
    setSize(kFigure);
    addName(addHolder(on) + 20);
    addStars();
    button_ = add<qvButton>(
        Vec2{kMiddle, kFigure.h / 2},
        ButtonOptions{.size = kFigure, .swallowTouches = false, .isScale = false, .clickCallback = [this] { open(); }});
}

float StageFigure::addHolder(On on) {
    if (on == On::Table) place<Sprite>(*this, {kMiddle, 0}, kByBottom, "home/table.png")->setScale(0.45f);
    auto* shadow = add<Sprite>("world/card_role_shadow.png");
    shadow->setPosition({kMiddle, stage_["type"].is(faceKind::kHero) ? kGround : 30.f});
    if (stage_["type"].is(faceKind::kHero)) {
        const float scale = on == On::Table ? 0.25f : 0.3f;
        const auto* hero = place<UnitFigure>(
            *this, {kMiddle, kGround}, kByBottom, Unit::Hero, stage_,
            UnitOptions{.scale = scale, .enemy = true, .detail = scale});
        if (hero->size().w > 0) shadow->setScale(hero->size().w / shadow->size().w);
        return kGround + hero->size().h;
    }
    shadow->setScale(0.6f);
    auto* card = place<Sprite>(*this, {kMiddle, 30}, kByBottom, getCardPathBy999(stage_["ico"]));
    card->setScale(0.8f);
    return 30 + card->size().h - 15;
}

void StageFigure::addName(float y) {
    auto name = qvdisplay::newLabel2(stage_["stage_name"], gameSys::fontSize18);
    name_ = place<Sprite>(*this, {kMiddle, y}, kByMiddle, "home/pa_btframe_1.png");
    name_->setSize({name->size().w + 20, name->size().h});
    place(*this, std::move(name), {kMiddle, y});
}

void StageFigure::addStars() {
    constexpr Vec2 kPlaces[] = {{kMiddle - 35, 25}, {kMiddle, 15}, {kMiddle + 35, 25}};
    const int places = std::clamp(stage_["t_star"].integer(), 0, 3);
    for (int i = 0; i < places; ++i) {
        place<Sprite>(*this, kPlaces[i], kByMiddle, "home/star_0.png");
        if (stage_["star"].num() > i) place<Sprite>(*this, kPlaces[i], kByMiddle, "home/star_1.png");
    }
}

void StageFigure::highlight() {
    if (std::exchange(lit_, true)) return;
    auto* light = place<Sprite>(*this, name_->position(), kByMiddle);
    light->setScale(0.95f);
    light->setZ(-1);
    light->run(forever(playFrames("animation/home/ani_stage_open.plist", 0.1)));
}

}  // namespace qv
