#include "battle/Loop.h"

#include <algorithm>

#include "battle/Armies.h"
#include "battle/Firing.h"
#include "battle/Units.h"

namespace qv::fight {

namespace {

// Everybody stands; what flies still lands.
void closeSchedule(Battle& b) {
    b.ticking = false;
    for (ArmyId id = 0; id < static_cast<ArmyId>(b.armies.size()); ++id)
        if (standing(b.army(id))) setEnemyArmy(b, id, -1);
}

void finish(Battle& b, Outcome outcome) {
    b.outcome = std::move(outcome);
    b.tell({.kind = Event::Finished});
}

int getStarNumber(const SideState& left) {
    const double share = left.totalBlood > 0 ? 100 * left.curBlood / left.totalBlood : 0;
    return share >= 10 ? 3 : share >= 5 ? 2 : 1;
}

std::string deadText(const Battle& b) {
    std::string text;
    for (const ArmyId id : b.side(Side::Left).byPosition) {
        const Army& army = b.army(id);
        int fallen = 0;
        for (UnitId u = army.first; u < army.first + army.count; ++u) fallen += b.unit(u).dead && !b.unit(u).hero;
        const std::string bid = army.entry->army ? army.entry->army->bid : "";
        if (fallen > 0 && !bid.empty()) text += bid + "_" + std::to_string(fallen) + "|";
    }
    return text;
}

void report(Battle& b) {
    if (b.stopped) return;
    const SideState& left = b.side(Side::Left);
    finish(
        b, {b.won ? Outcome::Won : Outcome::Lost, b.won ? deadText(b) : "", getStarNumber(left), left.curBlood,
            left.totalBlood});
}

// Runs a side's armies; whether one of them stood.
bool runSide(Battle& b, Side side) {
    bool any = false;
    for (const ArmyId id : b.side(side).byPosition) {
        any = any || standing(b.army(id));
        run(b, id);
    }
    return any;
}

void walkBack(Battle& b) {
    bool any = false;
    for (ArmyId id = 0; id < static_cast<ArmyId>(b.armies.size()); ++id) {
        if (!standing(b.army(id)) || !b.army(id).recovering) continue;
        moveToRecoveryPoint(b, id);
        any = true;
    }
    if (!any) closeSchedule(b);
}

void decide(Battle& b, bool left, bool right) {
    b.decided = true;
    b.won = left && !right;
    for (const Side side : {Side::Left, Side::Right}) {
        if (!(side == Side::Left ? left : right)) continue;
        for (const ArmyId id : b.side(side).armies)
            if (standing(b.army(id))) initRecovery(b, id);
    }
    b.after(1, {.kind = Step::Report});
}

void tick(Battle& b) {
    if (!b.ticking) return;
    b.after(++b.ticks / 20.0 - b.now, {.kind = Step::Tick});
    if (b.decided) return walkBack(b);
    if (secondsLeft(b) < 0) {
        b.decided = true;
        closeSchedule(b);
        return finish(b, {.end = Outcome::TimeOut});
    }
    searchArmy(b);
    const bool left = runSide(b, Side::Left), right = runSide(b, Side::Right);
    if (!left || !right) decide(b, left, right);
}

void clockSecond(Battle& b) {
    ++b.clockSeconds;
    b.tell({.kind = Event::Clock, .id = std::max(secondsLeft(b), 0)});
    if (secondsLeft(b) >= 0) b.after(1, {.kind = Step::ClockSecond});
}

void perform(Battle& b, const Step& step) {
    switch (step.kind) {
        case Step::Tick:
            return tick(b);
        case Step::ClockSecond:
            return clockSecond(b);
        case Step::StartDelayOver:
            return startDelayOver(b, step);
        case Step::AttackAgain:
            return attackAgain(b, step);
        case Step::HeroHit:
            return heroHit(b, step);
        case Step::HeroOver:
            return heroOver(b, step);
        case Step::SoldierHit:
            return soldierHit(b, step);
        case Step::ShotLands:
            return shotLands(b, step);
        case Step::CastRelease:
            return castRelease(b, step);
        case Step::CastStrikes:
            return castStrikes(b, step);
        case Step::CastLands:
            return castLands(b, step);
        case Step::DemageSeries:
            return demageSeries(b, step);
        case Step::StateOver:
            return stateOver(b, step);
        case Step::Report:
            return report(b);
    }
}

}  // namespace

std::unique_ptr<Battle> prepare(const BattleSetup& setup) {
    static const auto noRecord = std::make_shared<const FightRecord>();
    static const auto plainArt = std::make_shared<const BattleArt>();
    auto battle = std::make_unique<Battle>();
    Battle& b = *battle;
    b.record = setup.record ? setup.record : noRecord;
    b.art = setup.art ? setup.art : plainArt;
    b.dice = Random(setup.seed);
    b.telling = setup.events;
    createArmies(b);
    return battle;
}

void start(Battle& b) {
    if (b.ticks > 0 || b.stopped) return;
    for (const Side side : {Side::Left, Side::Right})
        for (const ArmyId id : b.side(side).byPosition) startBuffers(b, b.army(id).hero);
    b.ticking = true;
    b.after(1, {.kind = Step::ClockSecond});
    tick(b);
}

void advance(Battle& b, double seconds) {
    b.advancedTo += std::max(seconds, 0.0);
    while (!b.steps.empty() && b.steps.front().at <= b.advancedTo) {
        const Step step = b.nextStep();
        b.now = step.at;
        perform(b, step);
    }
    b.now = b.advancedTo;
}

void stop(Battle& b) {
    b.stopped = b.decided = true;
    closeSchedule(b);
}

int secondsLeft(const Battle& b) { return static_cast<int>(b.record->info.time) - b.clockSeconds; }

}  // namespace qv::fight
