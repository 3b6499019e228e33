#include "battle/Values.h"

#include <algorithm>
#include <bit>

namespace qv::fight {

namespace {

constexpr double kRestrainFinalDemage = 0.3;

double atkModifiers(const Battle& b, UnitId id) {
    const Effects& e = b.effect(id);
    double sum = e.get(Mod::Atk) + e.get(Mod::SAtk) - e.get(Mod::ChainsAtk);
    if (e.on(Mod::DFightStatus)) sum += e.get(Mod::DFightAtk);
    if (e.on(Mod::CrazyStatus)) sum += e.get(Mod::CrazyAtk);
    if (e.on(Mod::ButcherAtk)) sum += std::popcount(b.armyOf(id).killed) * e.get(Mod::ButcherAtk);
    return sum;
}

double defModifiers(const Battle& b, UnitId id) {
    const Effects& e = b.effect(id);
    double sum = e.get(Mod::Def) + e.get(Mod::ChainsDef) - e.get(Mod::PunctureDef);
    if (e.on(Mod::DFightStatus)) sum += e.get(Mod::DFightDef);
    if (e.on(Mod::CrazyStatus)) sum += e.get(Mod::CrazyDef);
    if (e.on(Mod::AloneDef)) sum += getAttackingArmyNumber(b, b.armyOf(id)) * e.get(Mod::AloneDef);
    return sum;
}

// The bonuses of a great attack against a stronger or weaker foe, from the owner's point of view.
struct Matchup {
    Mod beheaded = Mod::None, backwater = Mod::None, suppress = Mod::None, brokenaxe = Mod::None;
};

void match(Compared& sum, const Battle& b, UnitId owner, UnitId opponent, const Matchup& bonus) {
    const Effects& e = b.effect(owner);
    const auto count = [&](Mod mod, std::string_view text) {
        if (mod != Mod::None && e.on(mod)) sum.add(e.get(mod), owner, text);
    };
    if (bonus.beheaded != Mod::None) {
        const double mine = getAtkValue(b, owner, false), theirs = getAtkValue(b, opponent, false);
        if (mine > theirs) count(bonus.beheaded, "beheaded");
        if (mine < theirs) count(bonus.backwater, "backwater");
    }
    const double mine = b.unit(owner).maxBlood, theirs = b.unit(opponent).maxBlood;
    if (mine > theirs) count(bonus.suppress, "suppress");
    if (mine < theirs) count(bonus.brokenaxe, "brokenaxe");
}

Compared compare(const Battle& b, UnitId owner, UnitId opponent, bool great, double own, const Matchup& bonus) {
    Compared sum{.value = own};
    if (great) match(sum, b, owner, opponent, bonus);
    return sum;
}

}  // namespace

void Compared::add(double more, UnitId over, std::string_view text) {
    value += more;
    words.at(count++) = {over, text};
}

double getOriginAtkValue(const Battle& b, UnitId id, bool great) {
    const Stats& base = b.unit(id).record->base;
    const Effects& e = b.effect(id);
    return great ? base.satk + e.get(Mod::QiaobuSatk) : base.natk + e.get(Mod::QiaobuNatk);
}

double getAtkValue(const Battle& b, UnitId id, bool great) {
    return getOriginAtkValue(b, id, great) * (1 + atkModifiers(b, id));
}

double getOriginPDefValue(const Battle& b, UnitId id) {
    return b.unit(id).record->base.pdef + b.effect(id).get(Mod::QiaobuPdef);
}

double getOriginMDefValue(const Battle& b, UnitId id) {
    return b.unit(id).record->base.mdef + b.effect(id).get(Mod::QiaobuMdef);
}

double getPDefValue(const Battle& b, UnitId id) {
    return getOriginPDefValue(b, id) * (1 + defModifiers(b, id) + b.effect(id).get(Mod::Pdef));
}

double getMDefValue(const Battle& b, UnitId id) {
    const Effects& e = b.effect(id);
    return getOriginMDefValue(b, id) * (1 + defModifiers(b, id) + e.get(Mod::Mdef) + e.get(Mod::SMDef));
}

double getCritValue(const Battle& b, UnitId id) {
    const Effects& e = b.effect(id);
    return b.unit(id).record->base.crit * (1 + (e.on(Mod::BloodthirstyStatus) ? e.get(Mod::BloodthirstyCrit) : 0));
}

double getAttackSpeedValue(const Battle& b, UnitId id) {
    return std::max(b.unit(id).record->base.attack_speed * (1 + b.effect(id).get(Mod::AttackSpeed)), 1.0);
}

Compared getRDodgeValue(const Battle& b, UnitId id, UnitId opponent, bool great) {
    return compare(
        b, id, opponent, great, b.effect(id).get(Mod::Dodge) + b.effect(id).get(Mod::SDodge),
        {.brokenaxe = Mod::Brokenaxe4Dodge});
}

Compared getRBlockValue(const Battle& b, UnitId id, UnitId opponent, bool great) {
    return compare(
        b, id, opponent, great, b.effect(id).get(Mod::Block),
        {Mod::Beheaded4Block, Mod::Backwater4Block, Mod::Suppress4Block});
}

Compared getRCritValue(const Battle& b, UnitId id, UnitId opponent, bool great) {
    return compare(
        b, id, opponent, great, b.unit(id).record->base.r_crit + b.effect(id).get(Mod::Crit),
        {Mod::Beheaded2Crit, Mod::Backwater2Crit, Mod::Suppress2Crit, Mod::Brokenaxe2Crit});
}

Compared getRCritDemageValue(const Battle& b, UnitId id, UnitId opponent, bool great) {
    return compare(
        b, id, opponent, great, b.unit(id).record->base.r_crit_damage + b.effect(id).get(Mod::CritDemage),
        {Mod::Beheaded3CritDemage, Mod::Backwater3CritDemage, Mod::Suppress3CritDemage, Mod::Brokenaxe3CritDemage});
}

Compared getFinalDemagePercentValue(const Battle& b, UnitId id, UnitId opponent, bool great, int attack) {
    const Effects& mine = b.effect(id);
    const Effects& theirs = b.effect(opponent);
    Compared sum{.value = mine.get(Mod::FinalDemage)};
    if (great) sum.value += mine.get(Mod::SuperAddFinalDemage);

    const bool aimed = mine.marked(Mark::Aim, attack).value != 0;
    if (aimed) sum.add(0, id, "aim");
    if (aimed || checkRestrainByType(b.unit(id).kind, b.unit(opponent).kind))
        sum.value +=
            kRestrainFinalDemage + mine.get(Mod::RestrainAddFinalDemage) - theirs.get(Mod::RestrainSubFinalDemage);

    if (great) {
        sum.value -= theirs.get(Mod::SuperSubFinalDemage);
        match(
            sum, b, id, opponent,
            {Mod::BeheadedFinalDemage, Mod::BackwaterFinalDemage, Mod::SuppressFinalDemage, Mod::BrokenaxeFinalDemage});
        const auto against = [&](Marker marker, Mod bonus, std::string_view text) {
            if (theirs.carries(marker) && mine.on(bonus)) sum.add(mine.get(bonus), opponent, text);
        };
        against(Marker::Fire, Mod::OilfireFinalDemage, "oilfire");
        against(Marker::Ice, Mod::FrosticeFinalDemage, "frostice");
    }
    sum.value += mine.get(Mod::AddFinalDemage) - theirs.get(Mod::SubFinalDemage) - theirs.get(Mod::BlockShield);
    return sum;
}

bool checkRestrainByType(Kind attacker, Kind target) {
    switch (attacker) {
        case Kind::Infantry:
            return target == Kind::Archers;
        case Kind::Archers:
            return target == Kind::Cavalry;
        case Kind::Cavalry:
            return target == Kind::Mages;
        case Kind::Mages:
            return target == Kind::Infantry;
        case Kind::None:
            break;
    }
    return false;
}

bool getWalkEnable(const Battle& b, UnitId id) { return !b.effect(id).on(Mod::Ice) && !b.effect(id).on(Mod::Dizzy); }

bool getNormalAttackEnable(const Battle& b, UnitId id) {
    return !b.effect(id).on(Mod::Paralysis) && !b.effect(id).on(Mod::Dizzy);
}

bool getSkillAttackEnable(const Battle& b, UnitId id) {
    return !b.effect(id).on(Mod::Seal) && !b.effect(id).on(Mod::Dizzy);
}

int getAttackingArmyNumber(const Battle& b, const Army& army) {
    int number = 0;
    for (std::size_t i = 0; i < b.armies.size(); ++i)
        if ((army.attackedBy >> i & 1) != 0 && standing(b.armies[i])) ++number;
    return number;
}

}  // namespace qv::fight
