#include "app/controller/battle/FightBar.h"

#include "engine/ProgressBar.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kHeight = 86, kBarMiddle = 25;  // from the upper edge

}  // namespace

FightBar::FightBar(const fight::Info& info, const fight::BattleSim& battle) : own_(info.own) {
    setSize({Stage::get().view().w, kHeight});
    addSide(fight::Side::Left, info.name_l);
    addSide(fight::Side::Right, info.name_r);
    const float middle = size().w / 2;
    place<Sprite>(*this, {middle, kHeight}, kByTop, "fight/vs_1.png");
    Node* clock = place(*this, qvdisplay::createScale9Back2({80, 30}), {middle, 0}, kByTop);
    time_ = place(*clock, qvdisplay::newLabel2("", gameSys::fontSize18), {40, 15});
    setTime(info.time);
    for (const fight::Side side : {fight::Side::Left, fight::Side::Right}) setBlood(side, battle.bloodShare(side));
}

// Both sides are built alike from the outer edge: the name, then the bar, which empties towards the middle.
void FightBar::addSide(fight::Side side, const std::string& name) {
    constexpr Size kName{160, 30};
    constexpr float kEdge = 10, kBarFromEdge = 180;
    const bool left = side == fight::Side::Left, own = side == own_;
    const float y = kHeight - kBarMiddle;
    const auto x = [&](float fromEdge) { return left ? fromEdge : size().w - fromEdge; };

    Node* plate = place(*this, qvdisplay::createScale9Back2(kName), {x(kEdge + kName.w / 2), y});
    fit(*place(
            *plate, qvdisplay::newLabel2(name, gameSys::fontSize18, own ? gameSys::blueColor2 : gameSys::redColor),
            {kName.w / 2, kName.h / 2}),
        kName.w - 12);

    auto* bar = add<Node>();
    auto* back = bar->add<Sprite>("fight/zblood_0.png");
    bar->setSize(back->size());
    bar->setAnchor(kByMiddle);
    bar->setPosition({x(kBarFromEdge + bar->size().w / 2), y});
    if (!left) bar->setScale(-1, 1);
    const Vec2 middle{bar->size().w / 2, bar->size().h / 2};
    back->setPosition(middle);
    SideBar& shown = sides_[static_cast<int>(side)];
    shown.blood = bar->add<ProgressBar>(own ? "fight/zblood_1.png" : "fight/zblood_2.png");
    shown.blood->setPosition(middle);
    bar->add<Sprite>("fight/zblood_3.png")->setPosition(middle);
    shown.percent = place(
        *this, qvdisplay::newLabel2("", gameSys::fontSize18), {x(kBarFromEdge + 14), y}, left ? kByLeft : kByRight);
}

void FightBar::follow(const fight::Event& event) {
    if (event.kind == fight::Event::SideBlood) setBlood(event.side, event.share);
    if (event.kind == fight::Event::Clock) setTime(event.id);
}

void FightBar::setBlood(fight::Side side, double percent) {
    SideBar& shown = sides_[static_cast<int>(side)];
    shown.blood->setPercent(static_cast<float>(percent));
    shown.percent->setText(std::to_string(static_cast<int>(percent)) + "%");
}

void FightBar::setTime(double seconds) { time_->setText(qvdisplay::formatTime(seconds)); }

}  // namespace qv
