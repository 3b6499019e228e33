#include "app/controller/battle/FieldUnit.h"

#include <algorithm>
#include <cmath>

#include "engine/Frames.h"
#include "engine/ProgressBar.h"
#include "engine/Sprite.h"

namespace qv {

namespace {

constexpr double kStep = 0.05;   // the rules move everybody so often; between two steps he is drawn on his way
constexpr float kFarthest = 60;  // a longer way is no walk
constexpr double kFade = 0.25;
constexpr auto kWhole = static_cast<float>(fight::getHeroScale());  // the painting of larger ones ends at the belt

Vec2 onField(fight::Point point) { return {static_cast<float>(point.x), static_cast<float>(point.y)}; }

UnitLook lookOf(const fight::UnitRecord& record) {
    return {.ico = record.ico, .race = record.race, .rides = record.kind == fight::Kind::Cavalry, .turned = record.fx};
}

std::unique_ptr<Sprite> signOf(const fight::MarkerLook& look) {
    const std::string picture = "skill/buffer/" + std::string(look.picture);
    if (look.kind == fight::MarkerLook::Frames) {
        auto sign = std::make_unique<Sprite>();
        sign->run(forever(playFrames(picture)));
        return sign;
    }
    auto sign = std::make_unique<Sprite>(picture);
    if (look.kind == fight::MarkerLook::Blinking)
        sign->run(forever(seq(fadeOut(0.35), wait(0.2), fadeIn(0.35), wait(0.2))));
    return sign;
}

}  // namespace

FieldUnit::FieldUnit(const fight::UnitState& unit, bool enemy, Node& armies, Node& signs)
    : unit_(unit), enemy_(enemy), from_(onField(unit.at)), to_(from_), at_(from_), facesRight_(unit.facesRight) {
    const fight::UnitRecord& record = *unit.record;
    const auto scale = static_cast<float>(unit.figureScale);
    figure_ = armies.add<UnitFigure>(
        unit.hero ? Unit::Hero : Unit::Soldier, lookOf(record),
        UnitOptions{.scale = scale, .super = record.super, .enemy = enemy, .detail = kWhole});
    figure_->setAnchor({0.5f, 0});
    figure_->setPhase(unit.index * 0.382);
    if (unit.hero && !record.blood_disable) addBar(signs, enemy);
    figure_->setDirection(facesRight_ ? 2 : 1);
    stand();
}

void FieldUnit::addBar(Node& signs, bool enemy) {
    const auto scale = static_cast<float>(unit_.record->ani_scale);
    bar_ = signs.add<Sprite>("fight/blood_0.png");
    bar_->setAnchor({0.5f, 0});
    bar_->setScale(scale > 1 ? 1 + (scale - 1) / 2 : scale);
    bar_->passOpacity(true);
    blood_ = bar_->add<ProgressBar>(enemy ? "fight/blood_2.png" : "fight/blood_1.png");
    blood_->setAnchor({0.5f, 0.5f});
    blood_->setPosition({bar_->size().w / 2, bar_->size().h / 2});
    setBlood(1);
}

void FieldUnit::follow(double seconds) {
    if (!unit_.alive) return;  // lies where he fell, though his army may march on
    turn(seconds);
    const Vec2 to = onField(unit_.at);
    if (to != to_) {
        const Vec2 way = to - at_;
        const bool walks = way.x * way.x + way.y * way.y < kFarthest * kFarthest;
        from_ = walks ? at_ : to;
        to_ = to;
        onTheWay_ = 0;
    }
    if (at_ == to_) return;
    onTheWay_ += seconds;
    const auto share = static_cast<float>(std::min(onTheWay_ / kStep, 1.0));
    at_ = share < 1 ? from_ + (to_ - from_) * share : to_;
    stand();
}

// In a crowd the way to an enemy changes with every step. Nobody turns his head so often.
void FieldUnit::turn(double seconds) {
    constexpr double kLasts = 0.25;
    turning_ = unit_.facesRight == facesRight_ ? 0 : turning_ + seconds;
    if (turning_ < kLasts) return;
    facesRight_ = unit_.facesRight;
    figure_->setDirection(facesRight_ ? 2 : 1);
}

void FieldUnit::stand() {
    const auto depth = static_cast<float>(fight::getAngleScale(at_.y));
    figure_->setPosition(at_);
    figure_->setScale(depth);
    figure_->setZ(static_cast<float>(fight::getZOrder(at_.y)));
    if (bar_) bar_->setPosition(head());
}

Vec2 FieldUnit::head() const {
    const float depth = figure_->scaleY();
    return {at_.x + (figure_->middle().x - figure_->size().w / 2) * depth, at_.y + (figure_->headHeight() + 3) * depth};
}

void FieldUnit::play(fight::Pose pose, double seconds) {
    using enum fight::Pose;
    switch (pose) {
        case Stand:
            return figure_->play("stand", true, seconds);
        case Run:
            return figure_->play("run", true, seconds);
        case Attack:
            return figure_->play("attack", false, seconds);
        case Dead:
            return fall();
    }
}

// Heroes have a fall of their own, soldiers turn over, riders sink to the side. All fade meanwhile. What still flies to
// them keeps its way.
void FieldUnit::fall() {
    Node& body = figure_->getPersonAni();
    if (unit_.hero)
        figure_->play("dead", false);
    else if (unit_.record->kind == fight::Kind::Cavalry)
        body.run(tween(0.75, [](Node& rider, float share) { rider.setSkew(35 * share, 25 * share); }));
    else
        body.run(rotateTo(facesRight_ ? -90 : 90, 0.5));
    for (Node* node : {static_cast<Node*>(figure_), bar_})
        if (node) node->run(seq(fadeOut(kFade), hide()));
}

void FieldUnit::revive() {
    if (!unit_.hero) {
        Node& body = figure_->getPersonAni();
        body.stopActions();
        body.setRotation(0);
        body.setSkew(0, 0);
    }
    for (Node* node : {static_cast<Node*>(figure_), bar_}) {
        if (!node) continue;
        node->stopActions();
        node->setVisible(true);
        node->run(fadeIn(kFade));
    }
}

void FieldUnit::setBlood(double share) {
    if (blood_) blood_->setPercent(static_cast<float>(share * 100));
}

void FieldUnit::mark(fight::Marker marker, bool on) {
    const auto found = std::ranges::find(signs_, marker, &Sign::marker);
    if (on == (found != signs_.end())) return;
    if (!on) {
        found->node->remove();
        signs_.erase(found);
        return;
    }
    const fight::MarkerLook& look = markerLook(marker);
    constexpr float kAboveBar = 18;
    const Size box = figure_->size();
    const float bar = bar_ ? bar_->size().h * bar_->scaleY() + kAboveBar : 0;  // which would hide what is behind it
    Node* sign = figure_->add(signOf(look));
    sign->setAnchor({static_cast<float>(look.anchorX), static_cast<float>(look.anchorY)});
    sign->setPosition(
        {box.w / 2, look.place == fight::MarkerLook::Head   ? std::max(box.h, figure_->headHeight() + bar)
                    : look.place == fight::MarkerLook::Feet ? 0
                                                            : box.h / 2});
    sign->setZ(1);
    signs_.push_back({marker, sign});
}

}  // namespace qv
