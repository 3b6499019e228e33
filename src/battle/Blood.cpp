#include "battle/Blood.h"

#include <algorithm>
#include <cmath>

#include "battle/Firing.h"
#include "battle/Units.h"

namespace qv::fight {

namespace {

constexpr double kMostBlood = 1e15;  // however often it grows

void changeSideBlood(Battle& b, Side side, double change) {
    if (change == 0) return;
    SideState& state = b.side(side);
    state.curBlood += change;
    b.tell({.kind = Event::SideBlood, .side = side, .share = shareLeft(state)});
}

// Takes what a thick skin still bears off a hurt.
double shielded(Battle& b, UnitId id, double change) {
    const double shield = b.effect(id).get(Mod::ThickskinShield);
    if (change >= 0 || shield <= 0) return change;
    const double rest = shield + change;
    b.effect(id).set(Mod::ThickskinShield, std::max(rest, 0.0));
    if (rest <= 0) clearBufferByName(b, id, Marker::Thickskin);
    return std::min(rest, 0.0);
}

void tellBlood(Battle& b, UnitId id, double asked, const Attack* attack) {
    const Unit& u = b.unit(id);
    if (!b.telling) return;
    b.tell(
        {.kind = Event::Blood,
         .unit = id,
         .other = attack ? attack->attacker : -1,
         .id = attack && attack->great ? b.unit(attack->attacker).record->attack_2.attack : 0,
         .value = asked,
         .share = u.maxBlood > 0 ? std::clamp(u.blood / u.maxBlood, 0.0, 1.0) : 0});
}

void addBlood(Battle& b, UnitId id, double amount, const Attack* attack) {
    Unit& u = b.unit(id);
    const double asked = std::floor(amount);
    const double change = std::clamp(shielded(b, id, asked), -u.blood, std::max(u.maxBlood - u.blood, 0.0));
    u.blood += change;
    changeSideBlood(b, u.side, change);
    tellBlood(b, id, asked, attack);
}

// The side's last army fights harder, and the army that struck the last blow recovers.
void armyFell(Battle& b, ArmyId fallen, UnitId killer) {
    Army& army = b.army(fallen);
    if (army.reported) return;
    army.reported = true;
    SideState& side = b.side(army.side);
    ++side.dead;
    b.tell({.kind = Event::ArmyFell, .side = army.side, .unit = army.lastFallen, .other = killer, .id = fallen});

    if (static_cast<int>(side.armies.size()) - side.dead <= 1) {
        for (const ArmyId id : side.armies) {
            const Army& last = b.army(id);
            if (!standing(last)) continue;
            for (UnitId u = last.first; u < last.first + last.count; ++u) {
                Effects& e = b.effect(u);
                if (b.unit(u).hero || (!e.on(Mod::DFightAtk) && !e.on(Mod::DFightDef))) continue;
                e.set(Mod::DFightStatus, 1);
                b.text(u, "dfight");
            }
        }
    }
    if (killer < 0 || !standing(b.armyOf(killer))) return;
    const Army& winner = b.armyOf(killer);
    for (UnitId u = winner.first; u < winner.first + winner.count; ++u) {
        const double share = b.effect(u).get(Mod::RecoveryBlood);
        if (b.unit(u).hero || b.unit(u).dead || share == 0) continue;
        calculateBlood(b, u, {b.unit(u).maxBlood * share});
        b.text(u, "recovery");
    }
}

void beDead(Battle& b, UnitId id, UnitId killer) {
    Unit& u = b.unit(id);
    u.dead = true;
    b.tell({.kind = Event::Died, .unit = id, .other = killer});
    if (u.enemy >= 0) removeFromEnemyArray(b, u.enemy, id);
    Army& army = b.army(u.army);
    army.lastFallen = id;
    if (++army.dead >= army.count) {
        army.status = Status::Dead;
        armyFell(b, u.army, killer);
    }
}

void die(Battle& b, UnitId id, UnitId killer) {
    beDead(b, id, killer);
    updateStatus(b, id, Status::Dead);
    if (killer < 0) return;
    if (b.unit(id).hero && b.unit(killer).hero)
        calculateBlood(b, killer, {b.unit(killer).maxBlood * b.effect(killer).get(Mod::RestBlood)});

    Army& winner = b.armyOf(killer);
    const std::uint32_t fallen = 1u << b.unit(id).army;
    if (standing(b.armyOf(id)) || (winner.killed & fallen) != 0) return;
    winner.killed |= fallen;
    for (UnitId u = winner.first; u < winner.first + winner.count; ++u)
        if (b.effect(u).on(Mod::ButcherAtk)) b.text(u, "butcher");
}

// What a hurt sends on to others before it is taken. Gives what is left of it.
double passOn(Battle& b, UnitId id, const BloodChange& change) {
    const Effects& e = b.effect(id);
    const UnitId attacker = change.attack ? change.attack->attacker : -1;
    const auto send = [&](UnitId to, double share) {
        if (to >= 0 && share != 0) calculateBlood(b, to, {.demage = change.demage * share, .passedOn = true});
    };
    send(attacker, e.get(Mod::AloneRebound));
    if (e.on(Mod::Lighthouse)) send(e.lighthouseTarget, e.get(Mod::LighthouseDemage));
    const double aura = change.attack ? e.marked(Mark::Invinaura, change.attack->number).value : 0;
    if (aura == 0) return change.demage;
    b.text(id, "invinaura");
    send(attacker, aura);
    return 0;
}

double throughThorns(Battle& b, UnitId id, double demage, const Attack& attack) {
    const auto [block, rebound] = b.effect(id).marked(Mark::Thornshield, attack.number);
    if (rebound != 0) calculateBlood(b, attack.attacker, {.demage = demage * rebound, .passedOn = true});
    return demage * (1 - block);
}

// At no blood left. Gives whether something saved the unit. What saves never hurts.
bool saved(Battle& b, UnitId id, const Attack* attack) {
    const Effects& e = b.effect(id);
    if (e.on(Mod::Nodie)) {
        calculateBlood(b, id, {std::max(e.get(Mod::NodieBlood), 0.0)});
        return true;
    }
    const double reserve = attack && attack->great ? e.marked(Mark::CLife, attack->number).value : 0;
    if (reserve == 0) return false;
    calculateBlood(b, id, {std::max(reserve, 0.0)});
    b.text(id, "clife");
    return true;
}

// Little blood makes some rage, much lost blood makes some thirst for more.
void stir(Battle& b, UnitId id, double before) {
    const Unit& u = b.unit(id);
    Effects& e = b.effect(id);
    const double rage = u.maxBlood * e.get(Mod::CrazyBlood);
    if (!e.on(Mod::CrazyStatus) && u.blood <= rage && rage <= before) {
        e.set(Mod::CrazyStatus, 1);
        b.text(id, "crazy");
    }
    const double thirst = u.maxBlood * e.get(Mod::BloodthirstyBlood);
    if (!e.on(Mod::BloodthirstyStatus) && u.maxBlood - before < thirst && thirst <= u.maxBlood - u.blood) {
        e.set(Mod::BloodthirstyStatus, 1);
        b.text(id, "bloodthirsty");
    }
}

}  // namespace

void calculateBlood(Battle& b, UnitId id, BloodChange change) {
    if (b.unit(id).dead) return;
    if (!change.text.empty()) b.text(id, change.text);
    double demage = change.demage;
    const bool hurt = demage < 0;
    if (hurt && !change.passedOn) demage = passOn(b, id, change);
    if (demage == 0 || b.unit(id).dead) return;

    if (!hurt) demage *= std::max(1 + b.effect(id).get(Mod::PhysiqueBlood), 0.0);
    if (hurt && change.attack && !change.attack->great && b.unit(id).hero) {
        demage = throughThorns(b, id, demage, *change.attack);
        if (b.unit(id).dead) return;
    }
    const double before = b.unit(id).blood;
    addBlood(b, id, demage, change.attack);
    if (b.unit(id).blood > 0) {
        stir(b, id, before);
    } else if (hurt && !saved(b, id, change.attack)) {
        die(b, id, change.attack ? change.attack->attacker : -1);
    }
}

double shareLeft(const SideState& side) {
    return side.totalBlood > 0 ? std::clamp(std::ceil(100 * side.curBlood / side.totalBlood), 0.0, 100.0) : 0;
}

void addMaxBlood(Battle& b, UnitId id, double amount) {
    Unit& u = b.unit(id);
    u.maxBlood = std::clamp(u.maxBlood + amount, 0.0, kMostBlood);
    const double before = u.blood;
    u.blood = std::clamp(u.blood + amount, 0.0, u.maxBlood);
    changeSideBlood(b, u.side, u.blood - before);
    tellBlood(b, id, amount, nullptr);
}

void revive(Battle& b, UnitId id, double blood) {
    Unit& u = b.unit(id);
    if (!u.dead || !(blood > 0)) return;
    u.dead = false;
    Army& army = b.army(u.army);
    --army.dead;
    if (army.status == Status::Dead && army.dead < army.count) army.status = Status::Stand;
    b.tell({.kind = Event::Revived, .unit = id});
    setEnemy(b, id, -1);
    calculateBlood(b, id, {blood});
    u.status = Status::None;
    updateStatus(b, id, Status::Stand);
    b.text(id, "light");
}

}  // namespace qv::fight
