#include "battle/Targets.h"

#include <algorithm>

namespace qv::fight {

namespace {

const AttackRecord& recordOf(const Battle& b, const Attack& attack) {
    const UnitRecord& record = *b.unit(attack.attacker).record;
    return attack.isSkill ? record.attack_2 : record.attack_1;
}

// How many targets the reduced rules take; super attacks say it, for normal attacks too.
int randAttackNum(Battle& b, UnitId id, std::size_t candidates) {
    const auto& limits = b.unit(id).record->attack_2.attack_num;
    if (candidates == 0 || !limits) return 0;
    return std::max(b.randNumber(limits->second + 1.0), limits->first);
}

// Around the attacker.
Rect centredZone(const Battle& b, const Attack& attack) {
    const Unit& u = b.unit(attack.attacker);
    const AttackRecord& record = recordOf(b, attack);
    const double height = attack.isSkill ? u.height / u.record->ani_scale : u.height;
    const double middle = u.at.y + u.scale * height / 2;
    return {u.at.x - record.atkzone_w / 2, middle - record.atkzone_h / 2, record.atkzone_w, record.atkzone_h};
}

// From the attacker towards its enemy; normal attacks know only the centred zone.
Rect forwardZone(const Battle& b, const Attack& attack) {
    Rect zone = centredZone(b, attack);
    if (attack.isSkill) {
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

void addLiveUnits(const Battle& b, ArmyId armyId, std::vector<int>& list) {
    const Army& army = b.army(armyId);
    for (UnitId id = army.first; id < army.first + army.count; ++id)
        if (!b.unit(id).dead) list.push_back(id);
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

}  // namespace

void getEnemy(Battle& b, Attack& attack) {
    TargetSet& set = attack.targets;
    if (!alive(b, attack.attacker) || !alive(b, attack.enemy)) return;
    const ArmyId own = b.unit(attack.attacker).army, theirs = b.unit(attack.enemy).army;
    const Side side = b.unit(attack.attacker).side, foes = other(side);

    const auto reduce = [&] { randSoldierNumber(b, set.list, randAttackNum(b, attack.attacker, set.list.size())); };
    const auto drawAt = [&](ArmyId army) {
        set.drawnElsewhere = true;
        set.drawnAt.push_back(army);
    };
    const auto only = [&](ArmyId army) {
        set.chosen = army >= 0;
        if (army >= 0) set.list.push_back(army);
    };
    const auto unitsAround = [&](Side where, ArmyId shownAt) {
        addUnitsInZone(b, where, centredZone(b, attack), set.list);
        drawAt(shownAt);
    };
    const auto armiesOf = [&](Side where, ArmyId without) { addArmies(b, where, without, nullptr, set.list); };

    const int tag = recordOf(b, attack).attack_tag;
    set.chosen = tag >= 1001 && tag <= 1020;
    set.armies = tag == 1002 || tag == 1005 || tag == 1010 || tag == 1011 || tag >= 1014;
    switch (tag) {
        case 1001:
            set.list.push_back(attack.enemy);
            break;
        case 1002:
            set.list.push_back(theirs);
            break;
        case 1003:
        case 1004:
            addUnitsInZone(b, foes, forwardZone(b, attack), set.list);
            if (tag == 1003) reduce();
            drawAt(own);
            break;
        case 1005: {
            const Rect zone = forwardZone(b, attack);
            addArmies(b, foes, -1, &zone, set.list);
            drawAt(own);
            break;
        }
        case 1006:
            unitsAround(foes, theirs);
            break;
        case 1007:
            unitsAround(side, own);
            break;
        case 1008:
            unitsAround(foes, theirs), reduce();
            break;
        case 1009:
            unitsAround(side, own), reduce();
            break;
        case 1010:
        case 1011: {
            const Rect zone = centredZone(b, attack);
            addArmies(b, tag == 1010 ? foes : side, -1, &zone, set.list);
            break;
        }
        case 1012:
            addLiveUnits(b, theirs, set.list), reduce(), drawAt(theirs);
            break;
        case 1013:
            addLiveUnits(b, own, set.list), reduce(), drawAt(own);
            break;
        case 1014:
            armiesOf(foes, -1), reduce();
            break;
        case 1015:
            armiesOf(side, -1), reduce();
            break;
        case 1016:
            armiesOf(side, own), reduce();
            break;
        case 1017:
            armiesOf(foes, -1);
            break;
        case 1018:
            armiesOf(side, -1);
            break;
        case 1019:
            only(nearestOther(b, own));
            break;
        case 1020:
            only(mostLosses(b, side));
            break;
        default:
            break;
    }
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
