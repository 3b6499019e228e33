#include "kit/face/UnitFigure.h"

#include "app/constant/gameSys.h"
#include "engine/Figure.h"
#include "engine/Sprite.h"
#include "kit/face/FigureSizes.h"

namespace qv {

namespace {

constexpr double kFrame = 0.06;          // seconds of a soldier's frame
constexpr const char* kStandIn = "101";  // for heroes without files

std::string figureId(const Value& record) {
    for (const char* field : {"ico", "face", "cid"})
        if (record[field].present()) return record[field].text();
    return {};
}

}  // namespace

std::string getHeroAniBasicPath(const Value& id) { return "card_1_" + id.text() + "/"; }

std::string getSoldierAniBasicPath(int race, const Value& id, bool enemy) {
    return "card_2_" + id.text() + (enemy && race != gameSys::kRACE_NEUTRAL ? "_1/" : "/");
}

UnitFigure::UnitFigure(Unit unit, const Value& record, UnitOptions options)
    : record_(record), options_(options), delay_(std::make_shared<double>(kFrame)) {
    passOpacity(true);
    const std::string id = figureId(record);
    if (id.empty()) return;
    if (unit == Unit::Hero)
        addHero(id);
    else
        addSoldier(id, options.super);
    play("stand");
}

void UnitFigure::addHero(const std::string& id) {
    auto figure = std::make_unique<Figure>(getHeroAniBasicPath(id));
    const bool missing = figure->empty();
    if (missing) figure = std::make_unique<Figure>(getHeroAniBasicPath(kStandIn));
    if (figure->empty()) return;
    const fight::FigureRow& row = FigureSizes::get().battleArt().heroRow(missing ? kStandIn : id);
    const auto points = [this](double length) { return static_cast<float>(length) * options_.scale; };
    setSize({points(row.w), points(row.h)});
    body_ = points(row.oc);
    shift_ = points(row.ox + row.w / 2 - row.oc);
    hero_ = add(std::move(figure));
    hero_->setSkin(options_.enemy ? "red" : "blue");
    hero_->setScale(options_.scale);
    hero_->setPosition({size().w / 2 + shift_, points(row.oy + row.h / 2)});
    if (record_["fx"].num() == 1) setDirection(2);
}

void UnitFigure::addSoldier(const std::string& id, bool glow) {
    const int race = record_["race"].integer(gameSys::kRACE_HUMAN);
    constexpr int kRiders = 3;
    const fight::FigureRow& row = FigureSizes::get().battleArt().soldierRow(id, record_["army_type"].num() == kRiders);
    const auto points = [this](double length) { return static_cast<float>(length) * options_.scale; };
    folder_ = getSoldierAniBasicPath(race, id, options_.enemy);
    setSize({points(row.w), points(row.h)});
    body_ = size().w / 2;
    if (glow) {
        constexpr float kGlow = 120 * 0.85f;
        Sprite* back = add<Sprite>();
        back->setAnchor({8 / 15.0f, 0.42f});
        back->setPosition({size().w / 2, 0});
        back->setScale(size().w / kGlow);
        back->run(forever(playFrames("animation/soldier_back_ani.plist")));
    }
    soldier_ = add<Sprite>();
    soldier_->setAnchor(row.ow > 0 && row.oh > 0
                            ? Vec2{static_cast<float>(row.oc / row.ow), static_cast<float>(row.oy / row.oh)}
                            : Vec2{0.5f, 0});
    soldier_->setPosition({size().w / 2, 0});
    soldier_->setScale(record_["fx"].num() == 1 ? -options_.scale : options_.scale, options_.scale);
}

void UnitFigure::play(std::string_view action, bool loops) {
    if (hero_) hero_->play(0, action, loops);
    if (!soldier_ || action.empty()) return;
    soldier_->stopActions();
    const Action frames = playFrames(FrameList(folder_ + std::string(action) + ".plist"), delay_);
    soldier_->run(loops ? forever(frames) : frames);
}

void UnitFigure::clearAni() {
    if (hero_) hero_->clear();
    if (soldier_) soldier_->stopActions();
}

void UnitFigure::setSpeed(double speed) {
    if (hero_) hero_->setSpeed(speed);
    *delay_ = kFrame / speed;
}

void UnitFigure::onEvent(std::function<void(std::string_view)> call) {
    if (hero_) hero_->onEvent(std::move(call));
}

void UnitFigure::setDirection(int direction) {
    if (direction != 1 && direction != 2) return;
    const bool mirrored = (direction == 1) != (record_["fx"].num() == 1);
    const float scale = mirrored ? -options_.scale : options_.scale;
    if (hero_) {
        hero_->setScale(scale, options_.scale);
        hero_->setPosition({size().w / 2 + (mirrored ? -shift_ : shift_), hero_->position().y});
    }
    if (soldier_) soldier_->setScale(scale, options_.scale);
}

void UnitFigure::setAniColor(Colour colour) {
    if (hero_) hero_->setColour(colour);
    if (soldier_) soldier_->setColour(colour);
}

Vec2 UnitFigure::middle() const { return {body_, size().h / 2}; }

}  // namespace qv
