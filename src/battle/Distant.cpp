// Archers and mages: they stop in range, gather around their hero and shoot from where they stand.
#include "battle/Armies.h"
#include "battle/Units.h"

namespace qv::fight {

namespace {

void moveToLineupPoint(Battle& b, UnitId id) {
    Unit& u = b.unit(id);
    const double step = getStep(b, id);
    if (!u.atLineupPoint && distance(u.at, u.lineupPoint) > step) return stepTowards(b, id, u.lineupPoint, step);
    if (!u.atLineupPoint) setPositionWithPoint(b, id, u.lineupPoint);
    u.atLineupPoint = true;
    u.liningUp = false;
}

}  // namespace

void checkDistantCollision(Battle& b, ArmyId id) {
    Army& army = b.army(id);
    const Army& enemy = b.army(army.enemy);
    if (distance(army.centre, enemy.centre) > army.entry->attack_range_max && !overlap(zoneOf(army), zoneOf(enemy))) {
        updateArmyStatus(b, id, Status::Walk);
        return moveWholeArmyBing(b, id);
    }
    updateArmyStatus(b, id, Status::Attack);
    if (army.hero >= 0) army.centre = b.unit(army.hero).at;
    lineupBing(b, id);
}

void updateDistantBingStatus(Battle& b, ArmyId id) {
    const UnitId first = b.army(id).first, end = first + b.army(id).count;
    for (UnitId u = first; u < end; ++u) {
        const Unit& unit = b.unit(u);
        if (unit.dead) continue;
        if (unit.enemy < 0) {
            rest(b, u);
        } else if (b.unit(unit.enemy).dead) {
            rest(b, u);
            setEnemy(b, u, -1);
        } else if (unit.liningUp) {
            moveToLineupPoint(b, u);
        } else {
            updateDirection(b, u);
            updateStatus(b, u, Status::Attack);
        }
    }
}

}  // namespace qv::fight
