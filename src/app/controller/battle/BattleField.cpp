#include "app/controller/battle/BattleField.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "app/player/qvDataManager.h"
#include "engine/Frames.h"
#include "engine/Painter.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FigureSizes.h"

namespace qv {

namespace {

constexpr Size kLand{1400, 936};
constexpr float kBelowField = 148;  // land below the armies

// Runs on with every frame in which the scene is neither paused nor asleep.
Action eachFrame(std::function<void(double seconds)> step) {
    class Beat : public Action::Step {
    public:
        explicit Beat(std::function<void(double)> step) : step_(std::move(step)) {}
        double advance(Node&, double seconds) override {
            step_(seconds);
            return -1;
        }
        double length() const override { return std::numeric_limits<double>::infinity(); }
        std::unique_ptr<Step> clone() const override { return std::make_unique<Beat>(*this); }

    private:
        std::function<void(double)> step_;
    };
    return Action(std::make_unique<Beat>(std::move(step)));
}

// The ground below all figures, in one go: dark, and in the colour of their side, so that a melee can be read.
class Footings : public Node {
public:
    Footings(const std::vector<std::unique_ptr<FieldUnit>>& units, const fight::BattleArt& art)
        : units_(units),
          art_(art),
          soldiers_{findPicture("fight/foot_1.png"), findPicture("fight/foot_2.png")},
          heroes_{findPicture("fight/foot_hero_1.png"), findPicture("fight/foot_hero_2.png")} {}

protected:
    void draw(Painter& painter) override {
        for (const auto& unit : units_) {
            const UnitFigure& figure = unit->figure();
            const fight::UnitState& state = unit->state();
            const FrameRef& picture = (state.hero ? heroes_ : soldiers_)[unit->enemy() ? 1 : 0];
            if (!figure.visible() || !picture) continue;
            const Size full = picture->full;
            const fight::UnitRecord& record = *state.record;
            const fight::FigureRow& row = state.hero ? art_.heroRow(record.ico)
                                                     : art_.soldierRow(record.ico, record.kind == fight::Kind::Cavalry);
            constexpr double kWider = 1.2;  // than the figure's own shadow
            const float width = static_cast<float>(2 * kWider * row.fw * state.figureScale) * figure.scaleY();
            const float height = width * full.h / full.w;
            const Vec2 foot = unit->foot() + Vec2{0, 4 * figure.scaleY()};  // soles stand a little above the line
            const Piece piece =
                cutPiece(*picture, {0, 0, full.w, full.h}, {foot.x - width / 2, foot.y - height / 2, width, height});
            Colour colour = shownColour();
            colour.a = static_cast<std::uint8_t>(colour.a * figure.opacity() / 255);
            painter.box(*picture->texture, world(), piece.own, piece.spot, colour);
        }
    }

private:
    const std::vector<std::unique_ptr<FieldUnit>>& units_;
    const fight::BattleArt& art_;
    FrameRef soldiers_[2], heroes_[2];  // own, enemy
};

fight::BattleSetup withArt(fight::BattleSetup setup, const std::shared_ptr<const fight::BattleArt>& art) {
    if (!setup.art) setup.art = art;
    return setup;
}

}  // namespace

BattleField& BattleField::showIn(Node& page, const fight::BattleSetup& setup) {
    const Size view = page.size();
    auto* scroll = page.add<ScrollView>(view, Way::Both);
    auto field = std::make_unique<BattleField>(setup);
    const float scale = std::max(1.f, view.w / kLand.w);  // the widest screens show a little more than the land
    const Size whole{kLand.w * scale, view.h};
    BattleField& shown = *place(scroll->inner(), std::move(field), {whole.w / 2, whole.h / 2});
    shown.setScale(scale);
    scroll->setInnerSize(whole);
    scroll->setBounces(false);
    scroll->setGlide(0.8f, 0.4f);
    scroll->setZoomRange(1, 2);
    scroll->setOffset({(view.w - whole.w) / 2, 0});
    shown.setSpeed(qvDataManager::getFightTimeScale());
    return shown;
}

BattleField::BattleField(const fight::BattleSetup& setup)
    : art_(FigureSizes::get().battleArt(setup.record ? *setup.record : fight::FightRecord())),
      battle_(withArt(setup, art_)) {
    setSize(kLand);
    moving_ = add<Node>();
    moving_->setSize(kLand);
    addLand(setup.record ? setup.record->info.bg : 1);
    for (Node** layer : {&ground_, &armies_}) *layer = moving_->add<Node>();
    signs_ = moving_->add<FieldSigns>(battle_);
    for (Node* layer : {ground_, armies_, static_cast<Node*>(signs_)}) {
        layer->setSize({fight::kFieldWidth, fight::kFieldHeight});
        layer->setPosition({0, kBelowField});
    }
    const auto& armies = battle_.armies();
    for (const fight::UnitState& unit : battle_.units()) {
        const bool enemy = !armies[static_cast<std::size_t>(unit.army)].own;
        units_.push_back(std::make_unique<FieldUnit>(unit, enemy, *armies_, *signs_));
    }
    ground_->add<Footings>(units_, *art_)->setZ(1);
    effects_ = makeFieldEffects(*this);
}

BattleField::~BattleField() = default;

void BattleField::addLand(int background) {
    const std::string picture = "fight/background/stage_" + std::to_string(background);
    place<Sprite>(*moving_, {0, kLand.h / 2}, kByLeft, picture + "_0.png");
    place<Sprite>(*moving_, {kLand.w, kLand.h / 2}, kByRight, picture + "_1.png");
    night_ = place<Sprite>(*moving_, {kLand.w / 2, kLand.h / 2}, kByMiddle, "skill/common/hd.png");
    night_->setScale(kLand.w / night_->size().w, kLand.h / night_->size().h);
    night_->setOpacity(0);
    night_->setVisible(false);
}

void BattleField::start() {
    battle_.start();
    run(eachFrame([this](double seconds) { advance(seconds); }));
}

void BattleField::setSpeed(int speed) {
    speed_ = speed;
    for (Node* layer : {night_, ground_, armies_}) layer->setPace(static_cast<float>(speed));
}

void BattleField::advance(double seconds) {
    const double ofBattle = seconds * speed_;
    battle_.advance(ofBattle);
    for (const auto& unit : units_) unit->follow(ofBattle);
    for (const fight::Event& event : battle_.takeEvents()) tell(event);
    signs_->showGathered(seconds);
}

void BattleField::tell(const fight::Event& event) {
    using fight::Event;
    FieldUnit* unit = event.unit < 0 ? nullptr : units_[static_cast<std::size_t>(event.unit)].get();
    switch (event.kind) {
        case Event::Play:
            unit->play(event.pose, event.seconds);
            break;
        case Event::Blood:
            unit->setBlood(event.share);
            signs_->addBlood(event, unit->head());
            break;
        case Event::Text:
            signs_->showWord(event, unit->foot() + Vec2{0, unit->figure().size().w / 2}, unit->figure().size().h / 2);
            break;
        case Event::MarkerOn:
        case Event::MarkerOff:
            unit->mark(event.marker, event.kind == Event::MarkerOn);
            break;
        case Event::Revived:
            unit->revive();
            break;
        case Event::CastBegin:
            signs_->showCast(event.unit, unit->head());
            break;
        case Event::ArmyFell:
            signs_->showFall(event.unit, unit->head());
            break;
        default:
            break;
    }
    if (effects_) effects_->show(event);
    if (onEvent_) onEvent_(event);
}

void BattleField::darken(bool dark) {
    constexpr double kFade = 0.2;
    night_->stopActions();
    night_->run(dark ? seq(show(), fadeTo(255, kFade)) : seq(fadeTo(0, kFade), hide()));
}

void BattleField::shake(int sideways) {
    constexpr double kStep = 0.02;
    moving_->stopActions();
    moving_->run(seq(moveTo({static_cast<float>(sideways) * 10, -10}, kStep), moveTo({0, 0}, kStep)));
}

}  // namespace qv
