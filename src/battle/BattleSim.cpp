#include "battle/BattleSim.h"

#include "battle/Battle.h"
#include "battle/Blood.h"
#include "battle/Casts.h"
#include "battle/Loop.h"

namespace qv::fight {

namespace {

// What the getters hand out, written anew only when something may have changed, so that callers can walk it freely.
void refresh(Battle& b) {
    b.unitStates.resize(b.units.size());
    for (std::size_t i = 0; i < b.units.size(); ++i) {
        const Unit& u = b.units[i];
        b.unitStates[i] = {u.army, u.number,   u.hero,  !u.dead,    u.facing != Facing::Left,
                           u.at,   u.aniScale, u.blood, u.maxBlood, u.record};
    }
    b.armyStates.resize(b.armies.size());
    for (std::size_t i = 0; i < b.armies.size(); ++i) {
        const Army& a = b.armies[i];
        b.armyStates[i] = {a.side, a.side == b.record->info.own, a.entry, a.centre, struckAt(b, a), a.first, a.count};
    }
}

}  // namespace

BattleSim::BattleSim(const BattleSetup& setup) : battle_(prepare(setup)) { refresh(*battle_); }
BattleSim::~BattleSim() = default;
BattleSim::BattleSim(BattleSim&&) noexcept = default;
BattleSim& BattleSim::operator=(BattleSim&&) noexcept = default;

void BattleSim::start() {
    fight::start(*battle_);
    refresh(*battle_);
}

void BattleSim::advance(double seconds) {
    fight::advance(*battle_, seconds);
    refresh(*battle_);
}

void BattleSim::stop() {
    fight::stop(*battle_);
    refresh(*battle_);
}

bool BattleSim::decided() const { return battle_->decided; }
const std::optional<Outcome>& BattleSim::outcome() const { return battle_->outcome; }
bool BattleSim::over() const { return battle_->decided && !battle_->ticking; }
double BattleSim::now() const { return battle_->now; }

double BattleSim::bloodShare(Side side) const { return shareLeft(battle_->side(side)); }

std::vector<Event> BattleSim::takeEvents() { return std::exchange(battle_->events, {}); }
const Cast& BattleSim::cast(int number) const { return battle_->casts.at(static_cast<std::size_t>(number)); }

FxScene BattleSim::castScene(int number) const { return fight::castScene(*battle_, cast(number)); }

const std::vector<UnitState>& BattleSim::units() const { return battle_->unitStates; }
const std::vector<ArmyState>& BattleSim::armies() const { return battle_->armyStates; }

Outcome fightOut(const BattleSetup& setup) {
    BattleSim battle(setup);
    battle.start();
    while (!battle.outcome()) battle.advance(60);
    return *battle.outcome();
}

}  // namespace qv::fight
