#include "battle/Damage.h"

#include <algorithm>
#include <cmath>

#include "battle/Blood.h"
#include "battle/Values.h"

namespace qv::fight {

namespace {

constexpr double kCritDamage = 0.45;
constexpr double kBlockDamage = 0.5;
constexpr double kRatingBase = 2000, kRatingPerLevel = 400;

// A factor made of modifiers never turns a hit around.
double factor(double modifiers) { return std::max(1 + modifiers, 0.0); }

// The value, and its words appear over those whom they concern.
double told(Battle& b, const Compared& compared) {
    for (std::size_t i = 0; i < compared.count; ++i) b.text(compared.words[i].over, compared.words[i].text);
    return compared.value;
}

struct Roll {
    Battle& b;
    UnitId attacker, target;
    bool great;
    int attack;

    const Stats& mine() const { return b.unit(attacker).record->base; }
    const Stats& theirs() const { return b.unit(target).record->base; }

    double attackValue() const { return getAtkValue(b, attacker, great); }

    double defence(AttackType type) const {
        if (type == AttackType::Physical) return getPDefValue(b, target);
        if (type == AttackType::Magic) return getMDefValue(b, target);
        return 0;
    }

    bool dodged() const {
        const double rating = theirs().dodge - mine().hit;
        return convertToBooleanByPercent(
            b, convertValueToPercent(rating, b.unit(target).record->level) +
                   told(b, getRDodgeValue(b, target, attacker, great)) - b.effect(attacker).get(Mod::Hit));
    }

    // What a critical hit multiplies the amount by; 1 when it is none.
    double critical() const {
        const double rating = getCritValue(b, attacker) - theirs().tenacity;
        const double chance = convertValueToPercent(rating, b.unit(attacker).record->level) +
                              told(b, getRCritValue(b, attacker, target, great)) - b.effect(target).get(Mod::Tenacity);
        if (!convertToBooleanByPercent(b, chance)) return 1;
        const double more = kCritDamage + told(b, getRCritDemageValue(b, attacker, target, great));
        b.text(attacker, "crit");
        return factor(more);
    }

    bool blocked() const {
        const double rating = theirs().block - mine().broken;
        return convertToBooleanByPercent(
            b, convertValueToPercent(rating, b.unit(attacker).record->level) +
                   told(b, getRBlockValue(b, target, attacker, great)) - b.effect(attacker).get(Mod::Broken));
    }

    double percentage(const AttackRecord& record) const {
        if (b.effect(attacker).on(Mod::Strong)) return record.patk_max;
        return b.randNumber(record.patk_max - record.patk_min) + record.patk_min;
    }
};

}  // namespace

double convertValueToPercent(double rating, int level) {
    return rating > 0 ? rating / (rating + level * kRatingPerLevel + kRatingBase) : 0;
}

bool convertToBooleanByPercent(Battle& b, double chance) {
    if (chance >= 1) return true;
    if (!(chance > 0)) return false;
    return std::ceil(100.0 * chance) > b.randNumber(100);
}

DemageRecord getAttackDemage(Battle& b, UnitId attacker, UnitId target, bool great, int attack) {
    if (!alive(b, attacker) || !alive(b, target)) return {};
    const Roll roll{b, attacker, target, great, attack};
    const UnitRecord& unit = *b.unit(attacker).record;
    const AttackRecord& record = great ? unit.attack_2 : unit.attack_1;

    if (record.attack_type == AttackType::Restoring) {
        const double healed = roll.attackValue() * roll.critical();
        return {std::max(healed + roll.mine().damage + healed * roll.mine().r_damage, 0.0)};
    }

    if (b.effect(target).on(Mod::Invinshield)) return {-b.effect(target).get(Mod::InvinshieldDemage)};
    if (roll.dodged()) {
        const double trap = b.effect(attacker).get(Mod::TrapDemage);
        if (trap > 0) return {-b.unit(attacker).maxBlood * trap, "trap"};
        return {0, "dodge"};
    }

    double hit = (roll.attackValue() - roll.defence(record.attack_type)) * roll.percentage(record) / 100;
    if (!b.effect(target).on(Mod::ACrit)) hit *= roll.critical();
    const bool blocked = roll.blocked();
    if (blocked) hit *= 1 - kBlockDamage;
    hit = hit * factor(roll.mine().r_damage - roll.theirs().r_undamage) + roll.mine().damage - roll.theirs().undamage;
    hit *= factor(told(b, getFinalDemagePercentValue(b, attacker, target, great, attack)));
    return {-std::max(hit, 1.0), blocked ? std::string_view("block") : std::string_view()};
}

void calculateAttackDemage(Battle& b, const Attack& attack) {
    if (!attack.targets.chosen || attack.enemy < 0) return;
    std::optional<double> first;
    std::vector<std::optional<DemageRecord>> shared(b.armies.size());  // an army's soldiers have one roll in common
    const auto strike = [&](UnitId id) {
        if (b.unit(id).dead) return;
        const auto roll = [&] { return getAttackDemage(b, attack.attacker, id, attack.great, attack.number); };
        auto& ofArmy = shared[static_cast<std::size_t>(b.unit(id).army)];
        if (!b.unit(id).hero && !ofArmy) ofArmy = roll();
        const DemageRecord hit = b.unit(id).hero ? roll() : *ofArmy;
        if (!first) first = hit.demage;
        calculateBlood(b, id, {hit.demage, hit.text, &attack});
    };
    for (const int target : attack.targets.list) {
        if (!attack.targets.armies) {
            strike(target);
            continue;
        }
        const Army& army = b.army(target);
        for (UnitId id = army.first; id < army.first + army.count; ++id) strike(id);
    }
    b.unit(attack.attacker).firstDemage[attack.great] = first.value_or(0);
}

}  // namespace qv::fight
