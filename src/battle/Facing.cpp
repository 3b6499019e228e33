// Moves, facing, and who fights whom.
#include <algorithm>

#include "battle/Units.h"
#include "battle/Values.h"

namespace qv::fight {

void setDirection(Battle& b, UnitId id, Facing facing) {
    if (facing != Facing::Unset) b.unit(id).facing = facing;
}

void updateDirection(Battle& b, UnitId id, Point towards) {
    Unit& u = b.unit(id);
    if (u.at.x == towards.x) u.at.x -= 1;  // two figures never hide each other
    setDirection(b, id, u.at.x < towards.x ? Facing::Right : Facing::Left);
}

void updateDirection(Battle& b, UnitId id) {
    const Unit& u = b.unit(id);
    if (u.enemy < 0) return setDirection(b, id, Facing::Left);
    updateDirection(b, id, u.hasAroundPoint ? u.aroundPoint : b.unit(u.enemy).at);
}

void setPositionWithPoint(Battle& b, UnitId id, Point point) {
    Unit& u = b.unit(id);
    if (u.startDelay || u.casting || !getWalkEnable(b, id)) return;
    u.at = point;
    u.scale = getAngleScale(point.y);
    updateStatus(b, id, Status::Walk);
}

void setPositionWithDeltaXY(Battle& b, UnitId id, double dx, double dy) {
    const Point at = b.unit(id).at;
    setPositionWithPoint(b, id, {at.x + dx, at.y + dy});
}

void stepTowards(Battle& b, UnitId id, Point point, double step) {
    const Point at = b.unit(id).at;
    const double away = distance(at, point);
    if (away > 0) setPositionWithDeltaXY(b, id, (point.x - at.x) / away * step, (point.y - at.y) / away * step);
}

double getStep(const Battle& b, UnitId id) { return b.armyOf(id).entry->speed; }

void setEnemy(Battle& b, UnitId id, UnitId enemy) {
    Unit& u = b.unit(id);
    u.enemy = enemy;
    if (enemy >= 0) return updateDirection(b, id);
    u.liningUp = u.closingIn = u.hasAroundPoint = false;
    u.atLineupPoint = true;
}

void addToEnemyArray(Battle& b, UnitId target, UnitId attacker) {
    Unit& t = b.unit(target);
    if (std::ranges::find(t.attackers, attacker) != t.attackers.end()) return;
    t.attackers.push_back(attacker);
    t.meleeAttackers += b.unit(attacker).melee;
}

void removeFromEnemyArray(Battle& b, UnitId target, UnitId attacker) {
    Unit& t = b.unit(target);
    const auto found = std::ranges::find(t.attackers, attacker);
    if (found == t.attackers.end()) return;
    t.attackers.erase(found);
    t.meleeAttackers -= b.unit(attacker).melee;
}

int getMeleePlace(Battle& b, UnitId target, UnitId attacker) {
    Unit& t = b.unit(target);
    const int places = getAllowSingleBingEnemyNumber(t.record->ani_scale);
    if (!b.unit(attacker).melee) return places + 1;

    // Army by army, attackers from the one that the target's army fights come before those from others.
    const ArmyId engaged = b.army(t.army).enemy;
    int place = 0, strangerPlace = 0;
    std::size_t mine = t.attackers.size(), stranger = 0;
    for (std::size_t i = 0; i < t.attackers.size(); ++i) {
        const Unit& other = b.unit(t.attackers[i]);
        if (!other.melee || other.dead) {
            if (t.attackers[i] == attacker) break;
            continue;
        }
        ++place;
        if (strangerPlace == 0 && place <= places && other.army != engaged) strangerPlace = place, stranger = i;
        if (t.attackers[i] == attacker) {
            mine = i;
            break;
        }
    }
    if (place > places && b.unit(attacker).army == engaged && strangerPlace > 0 && mine < t.attackers.size()) {
        b.unit(t.attackers[stranger]).status = Status::Stand;  // it will look for a new place
        std::swap(t.attackers[stranger], t.attackers[mine]);
        place = strangerPlace;
    }
    return place == 0 ? places + 1 : place;
}

}  // namespace qv::fight
