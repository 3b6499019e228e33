#include "app/controller/world/march/WorldBing.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "app/economy/qvGlobalManager.h"
#include "app/player/ServerTime.h"
#include "app/player/qvDataManager.h"
#include "app/world/March.h"
#include "base/Loop.h"
#include "base/Random.h"
#include "battle/BattleArt.h"
#include "battle/TroopShots.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "kit/Missile.h"
#include "kit/Place.h"
#include "kit/face/UnitFigure.h"

namespace qv {

namespace {

constexpr float kHeroScale = 0.2f, kSoldierScale = 0.3f, kCartScale = 0.35f;
constexpr float kColumn = 20, kMan = 15, kBetweenTeams = 45;  // from one to the next
constexpr float kFeet = -10;                                  // below the track
constexpr int kInGroup = 5;                                   // soldiers
constexpr double kCartVanishes = 0.3, kSurrounds = 0.5;       // seconds
constexpr double kHomewards = 150;                            // points a second, to his place in the formation
constexpr double kHeardOf = 30;  // seconds: then the server would have told how another's battle ended
constexpr float kPace = 0.8f;    // of their pictures

double now() { return static_cast<double>(qvdisplay::serverMilliseconds()) / 1000; }

const fight::TroopShot* shotOf(const Value& kind, bool hero) {
    const bool human = gqvGlobalManager().getRace() == gameSys::kRACE_HUMAN;
    return fight::shotOnMap(static_cast<fight::Kind>(std::clamp(kind.integer(1), 0, 4)), hero, human);
}

// Nobody hits the same spot twice.
float scatter() {
    static Random dice(11);  // decoration: no rule depends on it
    const auto off = static_cast<float>(dice.randNumber(30));
    return dice.randNumber(2) == 0 ? -off : off;
}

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
            for (const auto& picture : man->children()) picture->setPace(kPace);  // not of his way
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
        columns_.push_back(
            {.behind = length, .men = {add(Unit::Hero, hero, kHeroScale)}, .shot = shotOf(team["role_type"], true)});
        length += kColumn;
        for (const Value& group : team["army"].rows()) {
            const Value soldier{{"ico", group.at(0)}, {"army_type", group.at(2)}};
            length += kColumn;
            columns_.push_back({.behind = length, .shot = shotOf(group.at(2), false)});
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
    if (status == QUEUE_STATUS_EXE_TASK) return fight();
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
    Value arrived = march_.copy();  // perhaps earlier than the map knew
    arrived.set("status", QUEUE_STATUS_GO);
    setPosition(MarchMove(arrived, map_, now()).end());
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
            man->run(seq(moveTo(spot, kSurrounds), call([this, man, column, fromLeft] {
                             man->setDirection(fromLeft ? 2 : 1);
                             attack(*man, *column);
                         })));
        }
    }
    missiles_ = add<Node>();
    missiles_.get()->setZ(200);
    missiles_.get()->setPace(static_cast<float>(qvDataManager::getFightTimeScale()));
}

// Generals strike without a pause, their soldiers stand a while after each blow.
void WorldBing::attack(UnitFigure& man, const Column& column) {
    if (column.men.size() == 1) {
        man.onHit([this, &man, shot = column.shot] { shoot(man, shot); });
        return man.play("attack");
    }
    constexpr double kBlow = fight::FRAME_ANI_ATTACK_TIME_DEFAULT;
    man.run(forever(seq(
        call([&man] { man.play("attack", false, kPace * kBlow); }), wait(kBlow), call([this, &man, shot = column.shot] {
            man.play("stand");
            shoot(man, shot);
        }),
        wait(fight::ATTACK_DELAY_DEFAULT))));
}

void WorldBing::shoot(const UnitFigure& man, const fight::TroopShot* shot) {
    if (!shot || !visible() || !missiles_) return;
    const Vec2 bow = man.position() + Vec2{0, man.size().h / 2}, aim = goal() + Vec2{scatter(), 128 + scatter()};
    const fight::Point from{bow.x, bow.y}, to{aim.x, aim.y};
    const auto [arc, seconds] = fight::shotCourse(*shot, from, to);
    flyMissile(*missiles_.get(), *shot, {.from = from, .to = to, .arc = arc, .seconds = seconds});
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
