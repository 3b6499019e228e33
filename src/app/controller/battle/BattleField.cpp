#include "app/controller/battle/BattleField.h"

#include <algorithm>
#include <limits>

#include "app/sound/qvSoundManager.h"
#include "engine/Painter.h"
#include "engine/Sprite.h"
#include "kit/Place.h"
#include "kit/face/FigureSizes.h"
#include "kit/text/Labels.h"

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

// The shadows of all figures, in one go below them.
class Shadows : public Node {
public:
    Shadows(const std::vector<std::unique_ptr<FieldUnit>>& units, const fight::BattleArt& art)
        : units_(units), art_(art), picture_(findPicture("world/card_role_shadow.png")) {}

protected:
    void draw(Painter& painter) override {
        if (!picture_) return;
        const Size full = picture_->full;
        for (const auto& unit : units_) {
            const UnitFigure& figure = unit->figure();
            if (!figure.visible()) continue;
            const fight::UnitState& state = unit->state();
            const fight::UnitRecord& record = *state.record;
            const fight::FigureRow& row = state.hero ? art_.heroRow(record.ico)
                                                     : art_.soldierRow(record.ico, record.kind == fight::Kind::Cavalry);
            const float width = static_cast<float>(2 * row.fw * state.figureScale) * figure.scaleY();
            const float height = width * full.h / full.w;
            const Vec2 foot = unit->foot();
            const Piece piece =
                cutPiece(*picture_, {0, 0, full.w, full.h}, {foot.x - width / 2, foot.y - height / 2, width, height});
            Colour colour = shownColour();
            colour.a = static_cast<std::uint8_t>(colour.a * figure.opacity() / 255);
            painter.box(*picture_->texture, world(), piece.own, piece.spot, colour);
        }
    }

private:
    const std::vector<std::unique_ptr<FieldUnit>>& units_;
    const fight::BattleArt& art_;
    FrameRef picture_;
};

}  // namespace

BattleField::BattleField(const fight::BattleSetup& setup)
    : art_(setup.art ? setup.art : std::make_shared<const fight::BattleArt>(FigureSizes::get().battleArt())),
      battle_([&] {
          fight::BattleSetup known = setup;
          known.art = art_;
          return known;
      }()) {
    setSize(kLand);
    moving_ = add<Node>();
    moving_->setSize(kLand);
    addLand(setup.record ? setup.record->info.bg : 1);
    const auto layer = [this] {
        Node* made = moving_->add<Node>();
        made->setSize({fight::kFieldWidth, fight::kFieldHeight});
        made->setPosition({0, kBelowField});
        return made;
    };
    ground_ = layer();
    armies_ = layer();
    air_ = layer();
    signs_ = layer();
    const auto& armies = battle_.armies();
    for (const fight::UnitState& unit : battle_.units()) {
        const bool enemy = armies[static_cast<std::size_t>(unit.army)].side == fight::Side::Right;
        units_.push_back(std::make_unique<FieldUnit>(unit, enemy, setup.speed, *armies_, *signs_));
    }
    ground_->add<Shadows>(units_, *art_)->setZ(1);
    speed_ = setup.speed;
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
    battle_.setSpeed(speed);
    for (const auto& unit : units_) unit->setSpeed(speed);
}

void BattleField::advance(double seconds) {
    battle_.advance(seconds);
    for (const auto& unit : units_) unit->follow(seconds);
    for (const fight::Event& event : battle_.takeEvents()) tell(event);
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
            showBlood(*unit, event);
            break;
        case Event::Text:
            showWord(*unit, event);
            break;
        case Event::MarkerOn:
        case Event::MarkerOff:
            unit->mark(event.marker, event.kind == Event::MarkerOn);
            break;
        case Event::Revived:
            unit->revive();
            break;
        default:
            break;
    }
    sound(event);
    if (effects_) effects_->show(event);
    if (onEvent_) onEvent_(event);
}

// Heroes' numbers are larger than soldiers', those of great attacks the largest.
void BattleField::showBlood(const FieldUnit& unit, const fight::Event& event) {
    constexpr Size kCell{22, 32};
    const bool heals = event.value > 0, great = event.id > 0, hero = unit.state().hero;
    const float scale = (hero ? 0.72f : 0.5f) * (great ? 1.35f : 1);
    const double step = hero || great ? 0.24 : 0.2 / speed_;
    const std::string amount = std::to_string(static_cast<long long>(event.value));
    auto* number = signs_->add(qvdisplay::newLabelAtals(
        heals ? "+" + amount : amount, heals ? "icon/numblood_2.png" : "icon/numblood_1.png", kCell, '+'));
    scatter_ = scatter_ > 0.38f ? scatter_ - 0.38f : scatter_ + 0.62f;  // equal places would hide each other
    number->setAnchor({0.5f, 0});
    number->setPosition(unit.head() + Vec2{(scatter_ - 0.5f) * 26, 2});
    number->setScale(scale * 1.5f);
    number->setZ(great ? 3 : hero ? 2 : 1);
    number->run(seq(scaleTo(scale, step, ease::out), moveBy({0, 15}, step),
                    together(moveBy({0, 15}, step), fadeOut(step)), removeSelf()));
}

// What soldiers of one army get at the same moment is said once, over the middle of their block.
void BattleField::showWord(const FieldUnit& unit, const fight::Event& event) {
    const fight::UnitState& state = unit.state();
    Vec2 at = unit.foot() + Vec2{0, unit.figure().size().w / 2};
    if (!state.hero) {
        const Word word{state.army, std::string(event.name), event.at};
        const bool said = !words_.empty() && std::ranges::any_of(words_, [&](const Word& last) {
            return last.army == word.army && last.name == word.name && word.at - last.at < 0.3;
        });
        if (said) return;
        std::erase_if(words_, [&](const Word& last) { return word.at - last.at >= 0.3; });
        words_.push_back(word);
        const fight::Point centre = battle_.armies()[static_cast<std::size_t>(state.army)].centre;
        at = {static_cast<float>(centre.x), static_cast<float>(centre.y)};
    }
    auto* shown = signs_->add<Sprite>("skill/buffer/ef_" + std::string(event.name) + ".png");
    shown->setPosition(at);
    shown->setScale(0.7f);
    shown->setZ(4);
    shown->run(seq(moveBy({0, unit.figure().size().h / 2 + 10}, 0.5), fadeOut(0.15), removeSelf()));
}

void BattleField::sound(const fight::Event& event) {
    using fight::Event;
    constexpr double kApart = 0.12;  // blows that fall together are heard as one
    std::string_view file;
    if (event.kind == Event::Shot) {
        constexpr int kFirstSpell = 400;
        file = event.id > kFirstSpell ? "sound/spell.mp3" : "sound/arrow.mp3";
    } else if (event.kind == Event::Blood && event.value < 0 && event.other >= 0 && event.id == 0) {
        const fight::UnitState& striker = units_[static_cast<std::size_t>(event.other)]->state();
        if (fight::isMelee(striker.record->kind)) file = qvSoundManager::kEFFECT_ATTACK;
    }
    if (file.empty() || event.at < silentUntil_) return;
    silentUntil_ = event.at + kApart;
    gqvSoundManager().playEffect(file);
}

void BattleField::darken(bool dark, double seconds) {
    night_->stopActions();
    night_->run(dark ? seq(show(), fadeTo(255, seconds)) : seq(fadeTo(0, seconds), hide()));
}

void BattleField::shake(int sideways) {
    const double step = 0.02 / speed_;
    moving_->stopActions();
    moving_->run(seq(moveTo({static_cast<float>(sideways) * 10, -10}, step), moveTo({0, 0}, step)));
}

}  // namespace qv
