// What each kind of buffer does when it fires. Kinds that only change values live in the table of Buffers.cpp.
#include <cmath>

#include "battle/Blood.h"
#include "battle/Firing.h"
#include "battle/Units.h"
#include "battle/Values.h"

namespace qv::fight {

namespace {

template <class Change>
void eachOfArmy(Battle& b, UnitId holder, Change&& change) {
    const Army& army = b.armyOf(holder);
    for (UnitId id = army.first; id < army.first + army.count; ++id) change(id);
}

template <class Change>
void eachSoldier(const Fired& f, Change&& change) {
    eachOfArmy(f.b, f.holder, [&](UnitId id) {
        if (!f.b.unit(id).dead && !f.b.unit(id).hero) change(id);
    });
}

template <class Change>
void eachInReach(const Fired& f, Change&& change) {
    const Reach reach = f.buffer.kind->reach;
    const Army& army = f.b.armyOf(f.holder);
    if (reach == Reach::Holder) {
        if (!f.b.unit(f.holder).dead) change(f.holder);
        return;
    }
    if (!standing(army) && reach != Reach::AllSoldiers) return;
    eachOfArmy(f.b, f.holder, [&](UnitId id) {
        const bool hero = f.b.unit(id).hero;
        if (!f.b.unit(id).dead && (reach == Reach::Army || hero == (reach == Reach::Hero))) change(id);
    });
}

template <class Change>
void eachHeroHit(const Fired& f, Change&& change) {
    for (const UnitId id : f.list)
        if (f.b.unit(id).hero && !f.b.unit(id).dead) change(id);
}

void addValues(const Fired& f, UnitId id) {
    for (std::size_t i = 0; i < f.buffer.values.size(); ++i)
        if (f.buffer.kind->fields[i].mod != Mod::None)
            f.b.effect(id).add(f.buffer.kind->fields[i].mod, f.buffer.values[i]);
}

void setValues(const Fired& f, UnitId id) {
    for (std::size_t i = 0; i < f.buffer.values.size(); ++i)
        if (f.buffer.kind->fields[i].mod != Mod::None)
            f.b.effect(id).set(f.buffer.kind->fields[i].mod, f.buffer.values[i]);
}

void showText(const Fired& f, UnitId id) {
    if (!f.buffer.kind->text.empty()) f.b.text(id, f.buffer.kind->text);
}

void lasting(const Fired& f) {
    eachInReach(f, [&](UnitId id) {
        addValues(f, id);
        showText(f, id);
    });
}

void dfight(const Fired& f) {
    const SideState& side = f.b.side(f.b.unit(f.holder).side);
    const bool last = static_cast<int>(side.armies.size()) - side.dead == 1;
    eachInReach(f, [&](UnitId id) {
        addValues(f, id);
        f.b.effect(id).set(Mod::DFightStatus, last);
        if (last) showText(f, id);
    });
}

void pblood(const Fired& f) {
    eachInReach(f, [&](UnitId id) {
        addMaxBlood(f.b, id, f.b.unit(id).maxBlood * f.buffer.values[0]);
        showText(f, id);
    });
}

// Adds the values and waits for the next time that the blood falls far enough.
void armed(const Fired& f, Mod status) {
    eachInReach(f, [&](UnitId id) {
        addValues(f, id);
        f.b.effect(id).set(status, 0);
    });
}

void state(const Fired& f, UnitId id) {
    if (f.b.unit(id).hero && !f.b.unit(id).dead && startState(f, id, f.buffer.kind->marker)) setValues(f, id);
}

std::vector<UnitId> livingHeroes(const Battle& b, Side side) {
    std::vector<UnitId> heroes;
    for (const ArmyId army : b.side(side).armies)
        if (alive(b, b.army(army).hero)) heroes.push_back(b.army(army).hero);
    return heroes;
}

UnitId take(Battle& b, std::vector<UnitId>& candidates) {
    const auto at = candidates.begin() + b.randNumber(static_cast<double>(candidates.size()));
    const UnitId picked = *at;
    candidates.erase(at);
    return picked;
}

void states(const Fired& f) {
    std::vector<UnitId> candidates = livingHeroes(f.b, f.b.unit(f.holder).side);
    for (int n = f.buffer.num < 0 ? 1 : f.buffer.num; n > 0 && !candidates.empty(); --n)
        state(f, take(f.b, candidates));
}

void clearing(const Fired& f) {
    eachHeroHit(f, [&](UnitId id) {
        bool any = false;
        for (const Marker marker : f.buffer.kind->clears) {
            if (marker == Marker::None || !f.b.effect(id).carries(marker)) continue;
            clearBufferByName(f.b, id, marker);
            any = true;
        }
        if (any) showText(f, id);
    });
}

void lighthouse(const Fired& f) {
    if (!f.attack || !f.b.unit(f.holder).hero || !startState(f, f.holder, Marker::Lighthouse)) return;
    Effects& e = f.b.effect(f.holder);
    e.set(Mod::Lighthouse, 1);
    e.set(Mod::LighthouseDemage, f.buffer.values[0]);
    e.lighthouseTarget = f.attack->attacker;
}

void chains(const Fired& f) {
    if (!f.attack) return;
    eachSoldier(f, [&](UnitId id) {
        startState(f, id, Marker::Chains);
        f.b.effect(id).set(Mod::ChainsDef, f.buffer.values[0]);
    });
    for (const UnitId id : f.list) {
        if (f.b.unit(id).hero || f.b.unit(id).dead) continue;
        startState(f, id, Marker::ChainsAtk);
        if (f.b.effect(id).marked(Mark::Avweak, f.number()).value != 0)
            f.b.text(id, "avweak");
        else
            f.b.effect(id).set(Mod::ChainsAtk, f.buffer.values[1]);
    }
    showText(f, f.holder);
}

void thickskin(const Fired& f) {
    if (!standing(f.b.armyOf(f.holder))) return;
    eachSoldier(f, [&](UnitId id) {
        startState(f, id, Marker::Thickskin);
        f.b.effect(id).set(Mod::ThickskinShield, f.b.unit(id).maxBlood * f.buffer.values[0]);
    });
}

// Soldiers learn from the first of them, dead or alive.
void qiaobu(const Fired& f) {
    const Army& army = f.b.armyOf(f.holder);
    UnitId model = army.first;
    while (model < army.first + army.count && f.b.unit(model).hero) ++model;
    if (model == army.first + army.count) return;
    const double natk = getOriginAtkValue(f.b, model, false) * f.buffer.values[0];
    const double satk = getOriginAtkValue(f.b, model, true) * f.buffer.values[0];
    const double pdef = getOriginPDefValue(f.b, model) * f.buffer.values[1];
    const double mdef = getOriginMDefValue(f.b, model) * f.buffer.values[1];
    eachSoldier(f, [&](UnitId id) {
        startState(f, id, Marker::Qiaobu);
        Effects& e = f.b.effect(id);
        e.set(Mod::QiaobuNatk, natk);
        e.set(Mod::QiaobuSatk, satk);
        e.set(Mod::QiaobuPdef, pdef);
        e.set(Mod::QiaobuMdef, mdef);
    });
}

void heal(const Fired& f, UnitId id, double blood) {
    calculateBlood(f.b, id, {blood});
    showText(f, id);
}

void rlife(const Fired& f) {
    std::vector<UnitId> candidates = livingHeroes(f.b, f.b.unit(f.holder).side);
    if (candidates.empty()) return;
    const UnitId picked = take(f.b, candidates);
    heal(f, picked, f.b.unit(picked).maxBlood * f.buffer.values[0]);
}

void gpunish(const Fired& f) {
    std::vector<UnitId> candidates = livingHeroes(f.b, Side::Left);
    for (const UnitId hero : livingHeroes(f.b, Side::Right)) candidates.push_back(hero);
    const double punishment = f.b.unit(f.holder).firstDemage[f.great()] * f.buffer.values[0];
    for (int n = f.buffer.num; n > 0 && !candidates.empty(); --n) {
        const UnitId id = take(f.b, candidates);
        const bool own = f.b.unit(id).side == f.b.unit(f.holder).side;
        showText(f, id);
        calculateBlood(f.b, id, {punishment * (own ? 1 - f.buffer.values[1] : 1)});
    }
}

void deadall(const Fired& f) {
    for (const UnitId id : f.list) {
        if (f.b.unit(id).hero || f.b.unit(id).dead) continue;
        showText(f, id);
        calculateBlood(f.b, id, {-f.b.unit(id).maxBlood * f.buffer.values[0]});
    }
}

void mark(const Fired& f, Mark mark, double value, double second = 0) {
    if (!f.attack || f.b.unit(f.holder).dead) return;
    f.b.effect(f.holder).mark(mark, f.number(), value, second);
    showText(f, f.holder);
}

}  // namespace

void bufferAni(const Fired& f) {
    const std::array<double, 3>& value = f.buffer.values;
    const bool holderLives = !f.b.unit(f.holder).dead;
    switch (f.buffer.kind->act) {
        case Act::Lasting:
            return lasting(f);
        case Act::Replacing:
            return eachInReach(f, [&](UnitId id) { setValues(f, id); });
        case Act::Radical:
            lasting(f);
            return eachInReach(f, [&](UnitId id) { updateAniSpeed(f.b, id); });
        case Act::DFight:
            return dfight(f);
        case Act::Pblood:
            return pblood(f);
        case Act::Crazy:
            return armed(f, Mod::CrazyStatus);
        case Act::Bloodthirsty:
            return armed(f, Mod::BloodthirstyStatus);

        case Act::Control:
            if (f.great()) eachHeroHit(f, [&](UnitId id) { state(f, id); });
            return;
        case Act::OverTime:
            if (standing(f.b.armyOf(f.holder))) eachHeroHit(f, [&](UnitId id) { startDemageSeries(f, id); });
            return;
        case Act::Immunity:
            if (f.great()) mark(f, f.buffer.kind->mark, 1);
            return;
        case Act::Clearing:
            return clearing(f);
        case Act::HeroState:
            if (f.great()) state(f, f.holder);
            return;
        case Act::HeroStates:
            if (f.great()) states(f);
            return;

        case Act::Lighthouse:
            return lighthouse(f);
        case Act::Chains:
            return chains(f);
        case Act::Puncture:
            return eachHeroHit(f, [&](UnitId id) { state(f, id); });
        case Act::Thickskin:
            return thickskin(f);
        case Act::Qiaobu:
            return qiaobu(f);

        case Act::Rlife:
            return rlife(f);
        case Act::Suckblood:
            if (holderLives) heal(f, f.holder, std::abs(f.b.unit(f.holder).firstDemage[f.great()]));
            return;
        case Act::Scure:
            if (holderLives) heal(f, f.holder, f.b.unit(f.holder).maxBlood * value[0]);
            return;
        case Act::Gpunish:
            return gpunish(f);
        case Act::Deadall:
            if (f.great()) deadall(f);
            return;
        case Act::Light:
            return eachOfArmy(f.b, f.holder, [&](UnitId id) {
                if (!f.b.unit(id).hero) revive(f.b, id, f.b.unit(id).maxBlood * value[0]);
            });

        case Act::Aim:
            return mark(f, Mark::Aim, 1);
        case Act::Clife:
            return mark(f, Mark::CLife, value[0]);
        case Act::Thornshield:
            return mark(f, Mark::Thornshield, value[0], value[1]);
        case Act::Invinaura:
            if (f.great()) mark(f, Mark::Invinaura, value[0]);
            return;
    }
}

}  // namespace qv::fight
