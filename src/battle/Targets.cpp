#include "battle/Targets.h"

#include <algorithm>

#include "battle/Armies.h"

namespace qv::fight {

namespace {

const AttackRecord& recordOf(const Battle& b, const Attack& attack) {
    const UnitRecord& record = *b.unit(attack.attacker).record;
    return attack.great ? record.attack_2 : record.attack_1;
}

// How many targets the reduced rules take; great attacks say it, for normal attacks too.
int randAttackNum(Battle& b, UnitId id, std::size_t candidates) {
    const auto& limits = b.unit(id).record->attack_2.attack_num;
    if (candidates == 0 || !limits) return 0;
    return std::max(b.randNumber(limits->second + 1.0), limits->first);
}

// Around the attacker.
Rect centredZone(const Battle& b, const Attack& attack) {
    const Unit& u = b.unit(attack.attacker);
    const AttackRecord& record = recordOf(b, attack);
    const double height = attack.great ? u.height / u.record->ani_scale : u.height;
    const double middle = u.at.y + u.scale * height / 2;
    return {u.at.x - record.atkzone_w / 2, middle - record.atkzone_h / 2, record.atkzone_w, record.atkzone_h};
}

// From the attacker towards its enemy; normal attacks know only the centred zone.
Rect forwardZone(const Battle& b, const Attack& attack) {
    Rect zone = centredZone(b, attack);
    if (attack.great) {
        const double x = b.unit(attack.attacker).at.x;
        zone.x = b.unit(attack.enemy).at.x > x ? x : x - zone.w;
    }
    return zone;
}

void addUnitsInZone(const Battle& b, Side side, const Rect& zone, std::vector<int>& list) {
    for (const ArmyId armyId : b.side(side).armies) {
        const Army& army = b.army(armyId);
        if (!standing(army)) continue;
        for (UnitId id = army.first; id < army.first + army.count; ++id)
            if (!b.unit(id).dead && overlap(boxOf(b.unit(id)), zone)) list.push_back(id);
    }
}

void addArmies(const Battle& b, Side side, ArmyId without, const Rect* zone, std::vector<int>& list) {
    for (const ArmyId id : b.side(side).armies)
        if (id != without && standing(b.army(id)) && (!zone || overlap(zoneOf(b.army(id)), *zone))) list.push_back(id);
}

ArmyId nearestOther(const Battle& b, ArmyId own) {
    ArmyId best = -1;
    double least = 0;
    for (const ArmyId id : b.side(b.army(own).side).armies) {
        if (id == own || !standing(b.army(id))) continue;
        const double away = distance(b.army(own).centre, b.army(id).centre);
        if (best < 0 || away < least) best = id, least = away;
    }
    return best;
}

ArmyId mostLosses(const Battle& b, Side side) {
    ArmyId best = -1;
    for (const ArmyId id : b.side(side).armies)
        if (standing(b.army(id)) && (best < 0 || b.army(id).dead > b.army(best).dead)) best = id;
    return best;
}

// One row for each `attack_tag`, from 1001 on.
enum class Whom { Enemy, Ahead, Around, InArmy, All, AllOthers, Nearest, MostLosses };
enum class Of { Foes, Friends };
enum class As { Units, Armies };
enum class Shown { AtThem, AtFoe, AtSelf };  // the army at which a great attack is drawn
struct Rule {
    Whom whom;
    Of of;
    As as;
    Shown shown = Shown::AtThem;
    bool some = false;  // only as many as `attack_num` says, by chance
};
constexpr Rule kRules[] = {
    {Whom::Enemy, Of::Foes, As::Units},
    {Whom::InArmy, Of::Foes, As::Armies},
    {Whom::Ahead, Of::Foes, As::Units, Shown::AtSelf, true},
    {Whom::Ahead, Of::Foes, As::Units, Shown::AtSelf},
    {Whom::Ahead, Of::Foes, As::Armies, Shown::AtSelf},
    {Whom::Around, Of::Foes, As::Units, Shown::AtFoe},
    {Whom::Around, Of::Friends, As::Units, Shown::AtSelf},
    {Whom::Around, Of::Foes, As::Units, Shown::AtFoe, true},
    {Whom::Around, Of::Friends, As::Units, Shown::AtSelf, true},
    {Whom::Around, Of::Foes, As::Armies},
    {Whom::Around, Of::Friends, As::Armies},
    {Whom::InArmy, Of::Foes, As::Units, Shown::AtFoe, true},
    {Whom::InArmy, Of::Friends, As::Units, Shown::AtSelf, true},
    {Whom::All, Of::Foes, As::Armies, Shown::AtThem, true},
    {Whom::All, Of::Friends, As::Armies, Shown::AtThem, true},
    {Whom::AllOthers, Of::Friends, As::Armies, Shown::AtThem, true},
    {Whom::All, Of::Foes, As::Armies},
    {Whom::All, Of::Friends, As::Armies},
    {Whom::Nearest, Of::Friends, As::Armies},
    {Whom::MostLosses, Of::Friends, As::Armies},
};

std::vector<int> find(const Battle& b, const Attack& attack, const Rule& rule) {
    const ArmyId own = b.unit(attack.attacker).army;
    const ArmyId army = rule.of == Of::Foes ? b.unit(attack.enemy).army : own;
    const Side side = b.army(army).side;
    std::vector<int> found;
    const auto inZone = [&](const Rect& zone) {
        rule.as == As::Armies ? addArmies(b, side, -1, &zone, found) : addUnitsInZone(b, side, zone, found);
    };
    const auto only = [&](ArmyId id) {
        if (id >= 0) found.push_back(id);
    };
    switch (rule.whom) {
        case Whom::Enemy:
            found.push_back(attack.enemy);
            break;
        case Whom::Ahead:
            inZone(forwardZone(b, attack));
            break;
        case Whom::Around:
            inZone(centredZone(b, attack));
            break;
        case Whom::InArmy:
            found = rule.as == As::Armies ? std::vector{army} : getAliveBingArray(b, army);
            break;
        case Whom::All:
            addArmies(b, side, -1, nullptr, found);
            break;
        case Whom::AllOthers:
            addArmies(b, side, own, nullptr, found);
            break;
        case Whom::Nearest:
            only(nearestOther(b, own));
            break;
        case Whom::MostLosses:
            only(mostLosses(b, side));
            break;
    }
    return found;
}

}  // namespace

void getEnemy(Battle& b, Attack& attack) {
    if (!alive(b, attack.attacker) || !alive(b, attack.enemy)) return;
    const int number = recordOf(b, attack).attack_tag - 1001;
    if (number < 0 || number >= static_cast<int>(std::size(kRules))) return;
    const Rule& rule = kRules[number];

    TargetSet& set = attack.targets;
    set.list = find(b, attack, rule);
    set.armies = rule.as == As::Armies;
    set.chosen = !set.list.empty() || (rule.whom != Whom::Nearest && rule.whom != Whom::MostLosses);
    if (rule.some) randSoldierNumber(b, set.list, randAttackNum(b, attack.attacker, set.list.size()));
    if (rule.shown == Shown::AtThem) return;
    set.drawnElsewhere = true;
    set.drawnAt.push_back(b.unit(rule.shown == Shown::AtFoe ? attack.enemy : attack.attacker).army);
}

void randSoldierNumber(Battle& b, std::vector<int>& list, int count) {
    const auto wanted = static_cast<std::size_t>(std::max(count, 0));
    if (wanted >= list.size()) return;
    const auto draw = [&](std::size_t among) {
        return static_cast<std::size_t>(b.randNumber(static_cast<double>(among)));
    };
    if (list.size() <= 2 * wanted) {
        while (list.size() > wanted) list.erase(list.begin() + static_cast<std::ptrdiff_t>(draw(list.size())));
        return;
    }
    // The picked ones gather at the front in the order of picking; the rest keep their order.
    for (std::size_t taken = 0; taken < wanted; ++taken) {
        const auto at = list.begin() + static_cast<std::ptrdiff_t>(taken);
        const auto pick = at + static_cast<std::ptrdiff_t>(draw(list.size() - taken));
        std::rotate(at, pick, pick + 1);
    }
    list.resize(wanted);
}

}  // namespace qv::fight
