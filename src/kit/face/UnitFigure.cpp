#include "kit/face/UnitFigure.h"

#include <cmath>

#include "constant/gameSys.h"
#include "engine/Figure.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/face/FigureSizes.h"

namespace qv {

namespace {

constexpr double kFrame = 0.06;          // seconds of a soldier's frame
constexpr const char* kStandIn = "101";  // for heroes without files

// Tables may leave out where the body stands.
double centreOf(const fight::FigureRow& row) { return row.oc > 0 ? row.oc : row.w / 2; }

}  // namespace

UnitLook lookOf(Unit unit, const Value& record) {
    constexpr int kRiders = 3;
    UnitLook look{
        .race = record["race"].integer(gameSys::kRACE_HUMAN),
        .rides = unit == Unit::Soldier && record["army_type"].num() == kRiders,
        .turned = record["fx"].num() == 1};
    for (const char* field : {"cid", "face", "ico"})
        if (record[field].present()) look.ico = record[field].text();
    return look;
}

std::string getHeroAniBasicPath(const Value& id, bool small) { return "card_1_" + id.text() + (small ? "/sm/" : "/"); }

std::string getSoldierAniBasicPath(int race, const Value& id, bool enemy, bool small) {
    return "card_2_" + id.text() + (enemy && race != gameSys::kRACE_NEUTRAL ? "_1" : "") + (small ? "/sm/" : "/");
}

UnitFigure::UnitFigure(Unit unit, const Value& record, UnitOptions options)
    : UnitFigure(unit, lookOf(unit, record), options) {
    record_ = record;
}

UnitFigure::UnitFigure(Unit unit, const UnitLook& look, UnitOptions options) : look_(look), options_(options) {
    passOpacity(true);
    if (look.ico.empty()) return;
    if (options.small) chooseSmall(unit);
    if (unit == Unit::Hero)
        addHero();
    else
        addSoldier();
    play("stand");
}

void UnitFigure::chooseSmall(Unit unit) {
    const bool hero = unit == Unit::Hero;
    options_.small =
        hero ? !Figure(getHeroAniBasicPath(look_.ico, true)).empty()
             : !FrameList(getSoldierAniBasicPath(look_.race, look_.ico, options_.enemy, true) + "stand.plist").empty();
    (options_.small ? drawn_ : options_.scale) *= hero ? 0.22f : 0.5f;
}

float UnitFigure::points(double length) const { return static_cast<float>(length) * drawn_ * options_.scale; }

// What lies under him, and what shows his size.
void UnitFigure::addGround(double middle, double halfWidth) {
    if (options_.box) add<ColourBox>(Colour{255, 0, 0, 100}, size())->setZ(-1);
    if (options_.box && hero_) {
        auto* feet = add<ColourBox>(Colour{0, 255, 0, 100}, Size{points(halfWidth), size().h});
        feet->setPosition({points(middle - halfWidth / 2), 0});
        feet->setZ(-1);
    }
    if (options_.super) {
        constexpr float kGlow = 120 * 0.85f;
        Sprite* back = add<Sprite>();
        back->setAnchor({8 / 15.0f, 0.42f});
        back->setPosition({size().w / 2, 0});
        back->setScale(size().w / kGlow);
        back->setZ(-1);
        back->run(forever(playFrames("animation/soldier_back_ani.plist")));
    }
    if (!options_.shadow || halfWidth <= 0) return;
    auto* shadow = add<Sprite>("world/card_role_shadow.png");
    shadow->setAnchor({0.5f, 0.5f});
    shadow->setPosition({points(middle), 0});
    shadow->setScale(points(2 * halfWidth) / shadow->size().w);
    shadow->setZ(-1);
}

void UnitFigure::addHero() {
    auto figure = std::make_unique<Figure>(getHeroAniBasicPath(look_.ico, options_.small));
    const bool missing = figure->empty();
    if (missing) figure = std::make_unique<Figure>(getHeroAniBasicPath(kStandIn, options_.small));
    if (figure->empty()) return;
    const fight::FigureRow& row = FigureSizes::get().battleArt().heroRow(missing ? kStandIn : look_.ico);
    setSize({points(row.w), points(row.h)});
    body_ = points(centreOf(row));
    shift_ = points(row.ox + row.w / 2 - centreOf(row));
    hero_ = add(std::move(figure));
    hero_->setSkin(options_.enemy ? "red" : "blue");
    hero_->setDetail(options_.detail);
    hero_->setScale(options_.scale);
    hero_->setPosition({size().w / 2 + shift_, points(row.oy + row.h / 2)});
    const Rect seen = hero_->bounds(options_.detail > 0 ? options_.detail : options_.scale);
    top_ = hero_->position().y + (seen.y + seen.h) * options_.scale;
    if (look_.turned) setDirection(2);
    addGround(row.fx, row.fw);
}

void UnitFigure::addSoldier() {
    const fight::FigureRow& row = FigureSizes::get().battleArt().soldierRow(look_.ico, look_.rides);
    folder_ = getSoldierAniBasicPath(look_.race, look_.ico, options_.enemy, options_.small);
    setSize({points(row.w), points(row.h)});
    body_ = size().w / 2;
    top_ = size().h;
    addGround(row.fx - (centreOf(row) - row.w / 2), row.fw);
    soldier_ = add<Sprite>();
    soldier_->setAnchor(
        row.ow > 0 && row.oh > 0 ? Vec2{static_cast<float>(centreOf(row) / row.ow), static_cast<float>(row.oy / row.oh)}
                                 : Vec2{0.5f, 0});
    soldier_->setPosition({size().w / 2, 0});
    soldier_->setScale(look_.turned ? -options_.scale : options_.scale, options_.scale);
}

void UnitFigure::play(std::string_view action, bool loops, double seconds) {
    if (hero_) hero_->play(0, action, loops);
    if (!soldier_ || action.empty()) return;
    soldier_->stopActions();
    const FrameList frames(folder_ + std::string(action) + ".plist");
    if (frames.empty()) return;
    const double delay = seconds > 0 ? seconds / static_cast<double>(frames.size()) : kFrame;
    const int first = loops ? static_cast<int>(phase_ * static_cast<double>(frames.size())) : 0;
    soldier_->setFrame(frames.at(static_cast<std::size_t>(first)));
    if (!loops) {
        soldier_->run(playFrames(frames, delay));
        return;
    }
    soldier_->run(seq(playFrames(frames.part(first + 1), delay), forever(playFrames(frames, delay))));
}

void UnitFigure::setPhase(double passes) { phase_ = passes - std::floor(passes); }

void UnitFigure::onEvent(std::function<void(std::string_view)> call) {
    if (hero_) hero_->onEvent(std::move(call));
}

void UnitFigure::clearAni() {
    if (hero_) hero_->clear();
}

void UnitFigure::setAniColor(Colour colour) {
    if (hero_) hero_->setColour(colour);
}

Node& UnitFigure::getPersonAni() {
    if (hero_) return *hero_;
    return soldier_ ? *soldier_ : static_cast<Node&>(*this);
}

void UnitFigure::onHit(std::function<void()> call) {
    onEvent([call = std::move(call), hit = false](std::string_view event) mutable {
        const bool hits = event == "attack_frame", over = event == "attack_over";
        if (hits || (over && !hit)) call();
        hit = hits || (hit && !over);
    });
}

void UnitFigure::setDirection(int direction) {
    if (direction != 1 && direction != 2) return;
    const bool mirrored = (direction == 1) != look_.turned;
    const float scale = mirrored ? -options_.scale : options_.scale;
    if (hero_) {
        hero_->setScale(scale, options_.scale);
        hero_->setPosition({size().w / 2 + (mirrored ? -shift_ : shift_), hero_->position().y});
    }
    if (soldier_) soldier_->setScale(scale, options_.scale);
}

Vec2 UnitFigure::middle() const { return {body_, size().h / 2}; }

}  // namespace qv
