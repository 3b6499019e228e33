#include "app/controller/battle/FightBar.h"

#include <cmath>

#include "constant/I18N.h"
#include "engine/ProgressBar.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr float kHeight = 86, kBarMiddle = 25;  // from the upper edge
constexpr Colour kOwnName{128, 196, 255}, kEnemyName{255, 122, 98};

}  // namespace

FightBar::FightBar(const fight::Info& info) : own_(info.own) {
    setSize({Stage::get().view().w, kHeight});
    addSide(fight::Side::Left, info.name_l);
    addSide(fight::Side::Right, info.name_r);
    const float middle = size().w / 2;
    place<Sprite>(*this, {middle, kHeight}, kByTop, "fight/vs_1.png");
    Node* clock = place(*this, qvdisplay::createScale9Back2({80, 30}), {middle, 0}, kByTop);
    time_ = place(*clock, qvdisplay::newLabel2("", gameSys::fontSize18), {40, 15});
    setTime(info.time);
    balance_ = place(*this, qvdisplay::newLabel2("", gameSys::fontSize18), {middle, -34}, kByTop);
    showBalance();
}

// Both sides are built alike from the outer edge: the name, then the bar, which empties towards the middle.
void FightBar::addSide(fight::Side side, const std::string& name) {
    constexpr Size kName{160, 30};
    constexpr float kEdge = 10, kBarFromEdge = 180;
    const bool left = side == fight::Side::Left, own = side == own_;
    const float y = kHeight - kBarMiddle;
    const auto x = [&](float fromEdge) { return left ? fromEdge : size().w - fromEdge; };

    Node* plate = place(*this, qvdisplay::createScale9Back2(kName), {x(kEdge + kName.w / 2), y});
    auto* label = place(
        *plate, qvdisplay::newLabel2(name, gameSys::fontSize18, own ? kOwnName : kEnemyName),
        {kName.w / 2, kName.h / 2});
    constexpr float kRoom = kName.w - 12;
    if (label->size().w > kRoom) label->setScale(kRoom / label->size().w);

    auto* bar = add<Node>();
    auto* back = bar->add<Sprite>("fight/zblood_0.png");
    bar->setSize(back->size());
    bar->setAnchor(kByMiddle);
    bar->setPosition({x(kBarFromEdge + bar->size().w / 2), y});
    if (!left) bar->setScale(-1, 1);
    const Vec2 middle{bar->size().w / 2, bar->size().h / 2};
    back->setPosition(middle);
    SideBar& shown = sides_[static_cast<int>(side)];
    shown.lost = bar->add<ProgressBar>("fight/zblood_4.png");
    shown.lost->setPosition(middle);
    shown.lost->setPercent(100);
    shown.lost->run(forever(seq(wait(0.05), call([&shown] {
                                    const float ahead = shown.lost->percent() - shown.blood->percent();
                                    if (ahead != 0)
                                        shown.lost->setPercent(
                                            shown.blood->percent() + (ahead > 0.2f ? ahead * 0.88f : 0));
                                }))));
    shown.blood = bar->add<ProgressBar>(own ? "fight/zblood_1.png" : "fight/zblood_2.png");
    shown.blood->setPosition(middle);
    bar->add<Sprite>("fight/zblood_3.png")->setPosition(middle);
    shown.percent = place(
        *this, qvdisplay::newLabel2("", gameSys::fontSize18), {x(kBarFromEdge + 14), y}, left ? kByLeft : kByRight);
    setBlood(side, 100);
}

void FightBar::setBlood(fight::Side side, double percent) {
    SideBar& shown = sides_[static_cast<int>(side)];
    shown.blood->setPercent(static_cast<float>(percent));
    shown.percent->setText(std::to_string(static_cast<int>(percent)) + "%");
    shown.left = percent;
    showBalance();
}

// Who is winning, for those who do not compare two numbers. Nobody is before the first blow.
void FightBar::showBalance() {
    if (!balance_) return;
    if (sides_[0].left >= 100 && sides_[1].left >= 100) return balance_->setText("");
    constexpr double kClear = 4;  // per cent
    const double leftAhead = sides_[0].left - sides_[1].left,
                 ahead = own_ == fight::Side::Left ? leftAhead : -leftAhead;
    const bool even = std::abs(ahead) < kClear;
    balance_->setText(I18N(even ? "势均力敌" : ahead > 0 ? "我方占优" : "敌方占优"));
    balance_->setColour(even ? gameSys::WhiteColor : ahead > 0 ? kOwnName : kEnemyName);
}

void FightBar::setTime(double seconds) { time_->setText(qvdisplay::formatTime(std::ceil(seconds))); }

}  // namespace qv
