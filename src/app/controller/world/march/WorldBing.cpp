#include "app/controller/world/march/WorldBing.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "app/player/ServerTime.h"
#include "app/world/March.h"
#include "battle/TroopShots.h"
#include "engine/Frames.h"
#include "engine/Sprite.h"
#include "kit/Missile.h"
#include "kit/Place.h"
#include "kit/face/ArmyBlock.h"

namespace qv {

namespace {

constexpr float kScale = 0.72f;                     // of armies as they stand in battle
constexpr Size kSize{150, 80};                      // where it can be tapped
constexpr double kHeroScale = 1.6;                  // he stands out, as in line-ups
constexpr int kRows = 3, kMost = 12, kInGroup = 5;  // soldiers
constexpr double kVanishes = 0.6, kAppears = 0.5, kWalksRound = 0.5, kReloads = 0.7;  // seconds
constexpr double kHeardOf = 30;              // seconds: then the server would have told how another's battle ended
constexpr double kPace = 0.4;                // of missiles: the way is shorter than on a battlefield
constexpr float kFront = 65, kBehind = 125;  // from where the army is to the middle of its first team; to the next one
constexpr float kRowsBelow = -24;            // the track runs through the middle of the rows

double now() { return static_cast<double>(qvdisplay::serverMilliseconds()) / 1000; }

Value soldiers(const Value& team) {
    Value army = Value::record();
    int number = 0;
    for (const Value& group : team["army"].rows()) {
        if (number == 0) army.merge({{"ico", group.at(0)}, {"army_type", group.at(2)}});
        number += kInGroup * group.at(1).integer(1);
    }
    number = std::min(number, kMost);
    army.merge({{"num", number}, {"form", Value{{"row", kRows}, {"col", (number + kRows - 1) / kRows}}}});
    return army;
}

}  // namespace

WorldBing::WorldBing(const Value& march, const Value& teams, const MapGeometry& map, Layers layers)
    : march_(march), map_(map), move_(march, map, now()) {
    setSize(kSize);
    setAnchor(kByBottom);
    passOpacity(true);
    body_ = add<Node>();
    body_->passOpacity(true);
    body_->setPosition({kSize.w / 2, 0});
    const auto add = [](Node& layer, const std::string& sheet) {
        auto* sprite = place<Sprite>(layer, Vec2{}, kByBottom);
        sprite->run(forever(playFrames(sheet)));
        return sprite;
    };
    dust_ = add(layers.ground, "world/dust.plist");
    banner_ = add(layers.sky, "world/banner_" + std::to_string(static_cast<int>(getRel(march))) + ".plist");
    addTeams(teams);
    face(move_.flipped());
    if (now() - march["begintime"].num(now()) < 1) {  // it leaves its city
        setOpacity(0);
        run(fadeIn(kAppears));
    }
    frameUpdate();
}

// The first team leads; a second one follows behind it. Goods travel alone.
void WorldBing::addTeams(const Value& teams) {
    if (teams.size() == 0)
        place<Sprite>(*body_, {-kFront, kRowsBelow}, kByBottom)
            ->run(forever(playFrames(march_["race"].is(2) ? "world/cart_2.plist" : "world/cart_1.plist")));
    for (std::size_t i = 0; i < std::min<std::size_t>(2, teams.size()); ++i) {
        const Value team = teams.at(i), hero = Value{{"ico", team["hero"].text("1")}, {"ani_scale", kHeroScale}};
        auto* block = body_->add<ArmyBlock>(hero, soldiers(team), ArmyOptions{.action = "run", .shadows = false});
        block->setAnchor(kByBottom);
        block->setScale(kScale);
        blocks_.push_back(block);
        const fight::TroopShot* shot = fight::findShot(team["army"].at(0).at(3).integer());
        shots_.push_back(shot && shot->preview ? shot : nullptr);
    }
}

void WorldBing::face(bool left) {
    body_->setScale(left ? -1 : 1, 1);
    for (std::size_t i = 0; i < blocks_.size(); ++i) {
        blocks_[i]->setPosition({-kFront - kBehind * static_cast<float>(i), kRowsBelow});
        blocks_[i]->setScale(kScale);
    }
}

void WorldBing::udpateQueue(const Value& march) {
    const int before = march_["status"].integer(), status = march["status"].integer();
    march_ = march;
    if (status == before) return move_.setEnd(march["time"].num(), now());
    if (status == QUEUE_STATUS_EXE_TASK) return queueNeedATK(march) ? fight() : static_cast<void>(0);
    const Vec2 here = position();
    move_ = MarchMove(march, map_, now());
    move_.startFrom(here, now());
    fighting_ = false;
    for (const Weak<Node>& part : {clash_, missiles_})
        if (part) part.get()->remove();
    stopActions();
    face(move_.flipped());
    for (ArmyBlock* block : blocks_) block->play("run");
}

void WorldBing::fight() {
    if (fighting_) return;
    fighting_ = true;
    if (!blocks_.empty()) blocks_.front()->play("attack");
    addClash();
    missiles_ = banner_.get()->parent()->add<Node>();
    for (std::size_t i = 0; i < blocks_.size(); ++i)
        if (shots_[i])
            run(
                seq(wait(kWalksRound),
                    forever(seq(call([this, i, volley = 0]() mutable { shoot(i, volley++); }), wait(kReloads)))));
    if (blocks_.size() < 2) return;
    ArmyBlock* second = blocks_[1];  // takes what they fight from behind
    constexpr float kOtherSide = 2 * MarchMove::kHalt + kFront;
    run(seq(on(second, moveTo({kOtherSide, kRowsBelow}, kWalksRound)), call([second] {
                second->setScale(-kScale, kScale);
                second->play("attack");
            })));
}

Vec2 WorldBing::goal() const { return position() + Vec2{move_.flipped() ? -MarchMove::kHalt : MarchMove::kHalt, 50}; }

// Every third soldier, each time others.
void WorldBing::shoot(std::size_t i, int volley) {
    if (!visible() || !missiles_) return;
    const ArmyBlock& block = *blocks_[i];
    const fight::TroopShot& shot = *shots_[i];
    int number = volley;
    for (const auto& figure : block.children()) {
        if (figure.get() == block.hero() || ++number % 3 != 0) continue;
        const Vec2 bow = missiles_.get()->fromScreen(figure->toScreen({figure->size().w / 2, figure->size().h / 2}));
        const Vec2 aim =
            goal() + Vec2{static_cast<float>(number * 17 % 50 - 25), static_cast<float>(number * 23 % 40 - 20)};
        flyMissile(
            *missiles_.get(), shot,
            {.from = {bow.x, bow.y},
             .to = {aim.x, aim.y},
             .arc = shot.arc,
             .seconds = static_cast<double>((aim - bow).length()) / (kPace * shot.speed)});
    }
}

// Blows flash over what they fight.
void WorldBing::addClash() {
    Node* sky = banner_.get()->parent();
    const Vec2 goal = this->goal();
    constexpr std::array<Vec2, 3> kBlows{{{-22, 4}, {18, 26}, {4, -14}}};
    auto* clash = place<Sprite>(*sky, goal, kByMiddle);
    std::vector<Action> blows;
    for (const Vec2 off : kBlows)
        blows.push_back(
            seq(call([clash, at = goal + off] { clash->setPosition(at); }), playFrames("world/clash.plist", 0.05),
                wait(0.2)));
    clash->run(forever(seq(std::move(blows))));
    clash_ = clash;
}

void WorldBing::onRemoved() {
    for (const Weak<Node>& part : {dust_, banner_, clash_, missiles_})
        if (part) part.get()->remove();
}

void WorldBing::frameUpdate() {
    const double time = now();
    const float behind = move_.flipped() ? 40.0f : -40.0f;
    dust_.get()->setPosition(position() + Vec2{behind, -30});
    dust_.get()->setVisible(visible() && !fighting_);
    banner_.get()->setPosition(position() + Vec2{-behind / 2, 34});
    banner_.get()->setVisible(visible() && opacity() > 200);
    if (fighting_) return;
    setPosition(move_.at(time));
    if (!queueNeedATK(march_) && move_.left(time) < kVanishes)
        setOpacity(static_cast<int>(255 * move_.left(time) / kVanishes));
}

bool WorldBing::over() const {
    const bool forgotten = getRel(march_) != Relation::Own && now() > march_["time"].num() + kHeardOf;
    return forgotten || (!fighting_ && !queueNeedATK(march_) && move_.left(now()) <= 0);
}

bool WorldBing::covers(Vec2 onMap) const {
    const Vec2 away = onMap - middle();
    return std::abs(away.x) < kSize.w / 2 && std::abs(away.y) < kSize.h / 2;
}

Vec2 WorldBing::middle() const { return position() + Vec2{move_.flipped() ? kFront : -kFront, kSize.h / 2 - 10}; }

}  // namespace qv
