#include "app/controller/world/march/WorldBing.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/player/ServerTime.h"
#include "app/world/March.h"
#include "base/Loop.h"
#include "base/Random.h"
#include "battle/TroopShots.h"
#include "constant/eventSys.h"
#include "kit/Missile.h"
#include "kit/Place.h"
#include "kit/face/UnitFigure.h"

namespace qv {

namespace {

constexpr float kHeroScale = 0.2f, kSoldierScale = 0.3f, kCartScale = 0.35f;
constexpr float kColumn = 20, kMan = 15, kBetweenTeams = 45;             // from one to the next
constexpr float kFeet = -10;                                             // below the track
constexpr int kInGroup = 5;                                              // soldiers
constexpr double kCartVanishes = 0.3, kSurrounds = 0.5, kReloads = 0.7;  // seconds
constexpr double kHomewards = 150;  // points a second, to his place in the formation
constexpr double kHeardOf = 30;     // seconds: then the server would have told how another's battle ended
constexpr double kPace = 0.4;       // of missiles: the way is shorter than on a battlefield

double now() { return static_cast<double>(qvdisplay::serverMilliseconds()) / 1000; }

bool isCart(const Value& march) { return march["type"].is(QUEUE_TYPE_COLLECT) || march["type"].is(QUEUE_TYPE_SUPPORT); }

}  // namespace

Value carriageOf(const Value& race) { return Value{{"ico", race.num(1) == 1 ? 9527 : 9528}}; }

WorldBing::WorldBing(const Value& march, const Value& teams, const MapGeometry& map)
    : march_(march), map_(map), length_(addMen(teams)), move_(march, map, now(), length_) {
    passOpacity(true);
    const bool starts = now() - march["begintime"].num(now()) < 1 && move_.left(now()) >= 3;
    leaves_ = starts && move_.rest(now()) > length_;
    lineUp();
    for (const Column& column : columns_)
        for (UnitFigure* man : column.men) man->setVisible(!leaves_);
    frameUpdate();
}

// Each general leads his soldiers, the first one leads all.
float WorldBing::addMen(const Value& teams) {
    const auto add = [this](Unit unit, const Value& record, float scale) {
        auto* man = place<UnitFigure>(*this, Vec2{}, kByBottom, unit, record, UnitOptions{.scale = scale});
        if (!isCart(march_))
            for (const auto& picture : man->children()) picture->setPace(0.8f);  // not of his way
        return man;
    };
    if (isCart(march_)) {
        columns_.push_back({.behind = 0, .men = {add(Unit::Hero, carriageOf(march_["race"]), kCartScale)}});
        return 0;
    }
    float length = 0;
    for (const Value& team : teams.rows()) {
        if (!columns_.empty()) length += kBetweenTeams;
        const Value hero{{"ico", team["hero"].text("1")}};
        columns_.push_back({.behind = length, .men = {add(Unit::Hero, hero, kHeroScale)}});
        length += kColumn;
        for (const Value& group : team["army"].rows()) {
            const Value soldier{{"ico", group.at(0)}, {"army_type", group.at(2)}};
            const fight::TroopShot* shot = fight::findShot(group.at(3).integer());
            length += kColumn;
            columns_.push_back({.behind = length, .shot = shot && shot->preview ? shot : nullptr});
            constexpr int kMostGroups = 10;
            for (int man = 0; man < kInGroup * std::min(group.at(1).integer(1), kMostGroups); ++man) {
                columns_.back().men.push_back(add(Unit::Soldier, soldier, kSoldierScale));
                columns_.back().men.back()->setPhase(man * 0.382);
            }
        }
    }
    return length;
}

void WorldBing::lineUp(double pace) {
    const Vec2 way = move_.direction();
    for (const Column& column : columns_) {
        float aside = column.men.size() > 1 ? -2 * kMan : 0;
        for (UnitFigure* man : column.men) {
            const Vec2 spot{-column.behind * way.x - aside * way.y, -column.behind * way.y + aside * way.x + kFeet};
            aside += kMan;
            man->stopActions();
            man->setOpacity(255);
            if (pace > 0)
                man->run(moveTo(spot, static_cast<double>((spot - man->position()).length()) / pace));
            else
                man->setPosition(spot);
            man->setZ(column.men.size() == 1 ? 100 : -spot.y);
            man->setDirection(move_.flipped() ? 1 : 2);
            man->play("run");
        }
    }
}

void WorldBing::udpateQueue(const Value& march) {
    const int before = march_["status"].integer(), status = march["status"].integer();
    march_ = march;
    if (status == before) return move_.setEnd(march["time"].num(), now());
    if (status == QUEUE_STATUS_EXE_TASK) return queueNeedATK(march) ? fight() : static_cast<void>(0);
    const Vec2 here = position();
    move_ = MarchMove(march, map_, now(), length_);
    move_.startFrom(here, now());
    leaves_ = fighting_ = false;
    stopActions();
    if (missiles_) missiles_.get()->remove();
    lineUp(kHomewards);
}

Vec2 WorldBing::goal() const {
    return map_.sIdxToGLXY({march_["to"].integer()}) - Vec2{0, static_cast<float>(map_.th) / 2} - position();
}

// One column comes from the left, the next one from the right; the generals stand nearest.
void WorldBing::fight() {
    if (std::exchange(fighting_, true)) return;
    Loop::get().events.dispatch(eventSys::WORLD_ATK_BEGIN, march_);
    std::vector<const Column*> order;
    for (const Column& column : columns_) order.insert(column.men.size() == 1 ? order.begin() : order.end(), &column);
    Random dice(static_cast<std::uint64_t>(march_["id"].whole()));
    constexpr float kHalfGoal = 64, kRoom = 20, kFarther = 10, kHigher = 5;
    float number = 0;
    for (const Column* column : order) {
        const bool fromLeft = static_cast<int>(++number) % 2 == 1, leads = column->men.size() == 1;
        for (UnitFigure* man : column->men) {
            float out = kHalfGoal + man->size().w / 2 + kRoom + kFarther * number;
            float up = kHigher * std::max(0.0f, number - 2);
            if (!leads)
                out += static_cast<float>(dice.randNumber(50) - 10), up += static_cast<float>(dice.randNumber(50) - 5);
            const Vec2 spot = goal() + Vec2{fromLeft ? -out : out, up};
            man->setVisible(true);
            man->setZ(leads ? 100 : -spot.y);
            man->setDirection(spot.x < man->position().x ? 1 : 2);
            man->stopActions();
            man->run(seq(moveTo(spot, kSurrounds), call([man, fromLeft] {
                             man->setDirection(fromLeft ? 2 : 1);
                             man->play("attack");
                         })));
        }
    }
    missiles_ = add<Node>();
    missiles_.get()->setZ(200);
    run(seq(wait(kSurrounds), forever(seq(call([this, volley = 0]() mutable { shoot(volley++); }), wait(kReloads)))));
}

// Every third soldier, each time others.
void WorldBing::shoot(int volley) {
    if (!visible() || !missiles_) return;
    for (const Column& column : columns_) {
        int number = volley;
        for (const UnitFigure* man : column.men) {
            if (!column.shot || ++number % 3 != 0) continue;
            const Vec2 bow = man->position() + Vec2{0, man->size().h / 2}, aim = goal() + Vec2{0, 128};
            flyMissile(
                *missiles_.get(), *column.shot,
                {.from = {bow.x, bow.y},
                 .to = {aim.x, aim.y},
                 .arc = column.shot->arc,
                 .seconds = static_cast<double>((aim - bow).length()) / (kPace * column.shot->speed)});
        }
    }
}

// Whoever has not left his city yet, or is in his goal already, is not to be seen.
void WorldBing::frameUpdate() {
    if (fighting_) return;
    constexpr double kAppears = 0.2;
    const double time = now();
    setPosition(move_.at(time));
    const float out = leaves_ ? move_.gone(time) : length_;
    const float in = queueNeedATK(march_) ? 0 : length_ - move_.rest(time);
    for (const Column& column : columns_)
        for (UnitFigure* man : column.men) {
            const bool shown = column.behind <= out && column.behind >= in;
            if (shown && !man->visible()) {
                man->setOpacity(0);
                man->run(fadeIn(kAppears));
            }
            man->setVisible(shown);
        }
    if (isCart(march_)) setOpacity(static_cast<int>(255 * std::min(1.0, move_.left(time) / kCartVanishes)));
}

bool WorldBing::over() const {
    const bool forgotten = getRel(march_) != Relation::Own && now() > march_["time"].num() + kHeardOf;
    return forgotten || (!fighting_ && !queueNeedATK(march_) && move_.left(now()) <= 0);
}

// Who touches the places between which it marches means them.
bool WorldBing::covers(Vec2 onMap) const {
    constexpr float kPlace = 64;
    for (const char* place : {"from", "to"})
        if ((onMap - map_.sIdxToGLXY({march_[place].integer()})).length() < kPlace) return false;
    return std::ranges::any_of(
        children(), [at = onMap - position()](const auto& one) { return one->visible() && one->box().contains(at); });
}

Vec2 WorldBing::middle() const { return position() - move_.direction() * (length_ / 2) + Vec2{0, -kFeet}; }

}  // namespace qv
