#include "kit/face/ArmyBlock.h"

#include <algorithm>

namespace qv {

namespace {

double middleOf(const std::vector<fight::Point>& places) {
    const auto [left, right] = std::ranges::minmax_element(places, {}, &fight::Point::x);
    return (left->x + right->x) / 2;
}

}  // namespace

ArmyBlock::ArmyBlock(const Value& hero, const Value& army, ArmyOptions options) : options_(std::move(options)) {
    const fight::Side side = options_.enemy ? fight::Side::Right : fight::Side::Left;
    const bool led = hero.present();
    setSize({static_cast<float>(led ? fight::kArmyWidth : fight::kSoldiersWidth), fight::kArmyHeight});
    passOpacity(true);
    if (led) {
        const auto scale = static_cast<float>(fight::getHeroScale(hero["ani_scale"].num(1)));
        constexpr auto kWhole = static_cast<float>(fight::getHeroScale());  // as in battle, however large
        hero_ = add<UnitFigure>(
            Unit::Hero, hero, UnitOptions{.scale = scale, .enemy = options_.enemy, .shadow = true, .detail = kWhole});
        stand(*hero_, fight::heroPlace(side, hero_->size().w));
    }
    const Value form = army["form"];
    const double heroWidth = led || !options_.enemy ? 0 : fight::kArmyWidth - fight::kSoldiersWidth;
    const int rows = form["row"].integer(5), cols = form["col"].integer(4);
    const auto places = fight::soldierPlaces(side, army["num"].integer(), rows, cols);
    const double aside = options_.middle && !places.empty() ? middleOf(places) - *options_.middle : 0;
    for (const fight::Point place : places) {
        auto* soldier = add<UnitFigure>(
            Unit::Soldier, army,
            UnitOptions{
                .scale = static_cast<float>(fight::getBingScale()),
                .super = army["super"].num() == 1,
                .enemy = options_.enemy,
                .shadow = true});
        soldier->setPhase(static_cast<double>(soldiers_.size()) * 0.382);
        stand(*soldier, {place.x - heroWidth - aside, place.y});
        soldiers_.push_back(soldier);
    }
    play("stand");  // each from his own moment on
}

void ArmyBlock::stand(UnitFigure& figure, fight::Point at) {
    constexpr double kFront = 25;  // on the field, where figures have their full size
    figure.setAnchor({0.5f, 0});
    figure.setPosition({static_cast<float>(at.x), static_cast<float>(at.y)});
    figure.setScale(static_cast<float>(fight::getAngleScale(kFront + at.y)));
    figure.setZ(static_cast<float>(fight::getZOrder(at.y)));
    figure.setDirection(options_.enemy ? 1 : 2);
}

void ArmyBlock::play(std::string_view action) {
    if (hero_) hero_->play(action);
    for (UnitFigure* soldier : soldiers_) soldier->play(action);
}

}  // namespace qv
