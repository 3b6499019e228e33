#include "app/controller/lineup/FormationCell.h"

#include <algorithm>

#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/ArmyBlock.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kSlab{335, 150};
constexpr Vec2 kMiddle{kSlab.w / 2, kSlab.h / 2};
constexpr Vec2 kHeroStand{310, 60};                      // where a hero will stand who is not there yet
constexpr float kSoldiersMiddle = 143;                   // of what the slab leaves free beside him
constexpr float kSigns = 2;                              // their middle
constexpr float kArmyScale = 1.3f, kRidersScale = 1.1f;  // their lances would hide the signs of the cell behind

// Heroes stand out above the soldiers here.
Value largeFigure(const Value& hero) {
    Value figure = Value::record({{"ani_scale", 1.5}});
    for (const char* field : {"ico", "face", "cid", "fx"}) figure.set(field, hero[field]);
    return figure;
}

std::string gradeOf(const Value& hero) { return std::to_string(std::clamp(hero["sort"].integer(1), 0, 5)); }

}  // namespace

FormationCell::FormationCell(const CellPlace& place, bool onPage) : place_(place), onPage_(onPage) {
    setSize(kSlab);
    setAnchor({0.5f, 0.5f});
    setPosition(place.middle);
    setScale(place.scale);
    const auto slab = [&](const char* picture) {
        auto* sprite = add<Sprite>(picture);
        sprite->setAnchor({0.5f, 0.5f});
        sprite->setPosition(kMiddle);
        sprite->setSkew(place.skew, 0);
        return sprite;
    };
    slab("home/bz_di_1.png");
    green_ = slab("home/bz_di_2.png");
    yellow_ = slab("home/bz_di_3.png");
    constexpr float kBelow = 20;  // the signs
    slab_ = add<Node>();
    slab_->setPosition({0, -kBelow});
    slab_->setSize({kSlab.w, kSlab.h + kBelow});
    // The view hears of touches; this only says that there is something to tap, so that a double tap counts once.
    slab_->onTouch({.swallow = false, .button = true, .began = [](const Touch&) { return false; }});
    show({});
}

void FormationCell::show(const Value& record) {
    record_ = record.present() ? record : Value::record();
    if (content_) content_->remove();
    content_ = add<Node>();
    army_ = nullptr;
    setLight(Light::Usual);
    switch (kind()) {
        case CellKind::Locked:
            return addLock();
        case CellKind::Free:
            return addFreePlace();
        case CellKind::Hero:
            return addHero();
        case CellKind::Bare:
            return;
    }
}

void FormationCell::addLock() {
    Node* lock = place<Sprite>(*content_, kMiddle + Vec2{0, 22}, kByMiddle, "home/lock.png");
    Node* need = place(*content_, qvdisplay::newLabel2(record_["need_level"], gameSys::fontSize18), {kMiddle.x, 34});
    for (Node* part : {lock, need}) part->setScale(1 / place_.scale);  // readable also in the rear
}

void FormationCell::addFreePlace() {
    auto* stand = place<Sprite>(*content_, kHeroStand, kByMiddle, "home/bz_dy_2.png");
    stand->run(forever(seq(fadeTo(100, 0.8), wait(0.1), fadeTo(255, 0.8))));
}

void FormationCell::addHero() {
    place<Sprite>(*content_, kHeroStand, kByMiddle, "home/bz_dy_" + gradeOf(record_) + ".png");
    constexpr float kArmyX = kMiddle.x + 46;
    armyScale_ = record_["role_type"].is(3) ? kRidersScale : kArmyScale;
    const float left = kArmyX - static_cast<float>(fight::kArmyWidth) / 2 * armyScale_;
    army_ = place<ArmyBlock>(
        *content_, {kArmyX, 12}, kByBottom, largeFigure(record_), soldiersOn(record_) > 0 ? record_["army"] : Value(),
        ArmyOptions{.middle = (kSoldiersMiddle - left) / armyScale_});
    army_->setScale(armyScale_);
    armyPlace_ = army_->position();
    addSigns();
}

void FormationCell::addSigns() {
    Node* plate = place<Sprite>(*content_, {150, kSigns}, kByMiddle, "home/pa_btframe_1.png");
    const Vec2 middle{plate->size().w / 2, plate->size().h / 2};
    place<Sprite>(
        *plate, {24, middle.y}, kByMiddle, "cardBg/arm_" + std::to_string(record_["role_type"].integer()) + ".png");
    const int count = soldiersOn(record_), limit = soldierLimit(record_);
    if (count == 0 && onPage_) {
        place(*plate, qvdisplay::newLabel2(I18N("点击上兵"), gameSys::fontSize24, gameSys::yellowColor), middle);
    } else {
        const bool full = limit > 0 && count >= limit;
        place(
            *plate,
            qvdisplay::newLabel2(
                std::to_string(count) + "/" + std::to_string(limit), gameSys::fontSize36,
                full ? gameSys::greenColor : gameSys::redColor),
            middle);
    }
    Node* sign = place<Sprite>(*content_, {274, kSigns}, kByMiddle, "home/ico_basic_command.png");
    fit(*place(
            *content_, qvdisplay::newLabel2(record_["command"].text("0"), gameSys::fontSize30),
            sign->position() + Vec2{24, 0}, kByLeft),
        90);
}

Node* FormationCell::hero() const { return army_ ? army_->hero() : nullptr; }

bool FormationCell::inReach(Vec2 screen) const {
    constexpr float kSides = 100, kBelow = 50;
    return Rect{place_.shift, -kBelow, kSlab.w + kSides + place_.reach.w, kSlab.h + place_.reach.h}.contains(
        fromScreen(screen));
}

bool FormationCell::takesDrop(Vec2 screen) const {
    constexpr float kHeroSide = 120;
    return kind() != CellKind::Locked && Rect{0, 0, kSlab.w + kHeroSide, kSlab.h}.contains(fromScreen(screen));
}

// A page counts whom it can draw, a board whom it can name.
bool FormationCell::exchanges() const { return kind() == CellKind::Hero && record_[onPage_ ? "ico" : "cid"].present(); }

void FormationCell::setLight(Light light) {
    yellow_->setVisible(light == Light::Touched);
    green_->setVisible(
        light == Light::Offered || (light == Light::Usual && kind() == CellKind::Hero && soldiersOn(record_) == 0));
}

void FormationCell::setTarget(bool target) {
    constexpr float kGrown = 1.15f;
    setScale(place_.scale * (target ? kGrown : 1));
}

void FormationCell::lift(Vec2 way) {
    constexpr float kLifted = 1.5f;
    if (!army_) return;
    army_->setPosition(armyPlace_ + way);
    army_->setScale(armyScale_ * (onPage_ && way != Vec2{} ? kLifted : 1));
}

// They go in a flash of light each, while the hero already stands alone.
void FormationCell::sendSoldiersOff() {
    if (!army_) return;
    constexpr double kFlash = 0.3, kFrames = 8;
    for (const auto& figure : army_->children())
        if (figure.get() != army_->hero())
            place<Sprite>(*figure, {figure->size().w / 2 - 5, 0}, kByBottom, "")
                ->run(playFrames("animation/off_line.plist", kFlash / kFrames));
    std::unique_ptr<Node> leaving = army_->detach();
    show(record_);
    content_->add(std::move(leaving))->run(seq(wait(kFlash / 3), fadeOut(kFlash * 2 / 3), removeSelf()));
}

}  // namespace qv
