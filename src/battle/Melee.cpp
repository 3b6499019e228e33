// Infantry and cavalry: their units walk up to their enemies and fight in contact.
#include <algorithm>

#include "battle/Armies.h"
#include "battle/Units.h"

namespace qv::fight {

namespace {

double bodies(const Unit& a, const Unit& b) { return (a.width + b.width) / 2; }
double getInterWidth(const Unit& u) { return u.scale * std::min(15.0, u.width / 4); }
double getInterHeight(const Unit& u) { return 2 * u.scale; }

bool hasPlace(const Battle& b, UnitId enemy, int place) {
    return place <= getAllowSingleBingEnemyNumber(b.unit(enemy).record->ani_scale);
}

// The middle of the overlap of two armies' boxes.
Point getIntersectsRectCenterPoint(const Rect& a, const Rect& b) {
    const double w = a.w / 2 + b.w / 2 - std::abs(a.x + a.w / 2 - b.x - b.w / 2);
    const double h = a.h / 2 + b.h / 2 - std::abs(a.y + a.h / 2 - b.y - b.h / 2);
    return {a.x < b.x ? a.x + a.w - w / 2 : b.x + b.w - w / 2, a.y < b.y ? a.y + a.h - h / 2 : b.y + b.h - h / 2};
}

void attackArmy(Battle& b, ArmyId id, bool lineup) {
    Army& army = b.army(id);
    const Army& enemy = b.army(army.enemy);
    updateArmyStatus(b, id, Status::Attack);
    army.centre =
        enemy.status == Status::Attack ? enemy.centre : getIntersectsRectCenterPoint(zoneOf(army), zoneOf(enemy));
    if (lineup) lineupBing(b, id);
}

// The spot beside its enemy from which a unit strikes; none when all places are taken.
std::optional<Point> getNormalAttackOffPointByEnemyNumber(Battle& b, UnitId id, UnitId enemy) {
    const int place = getMeleePlace(b, enemy, id);
    if (!hasPlace(b, enemy, place)) return {};
    const Unit& u = b.unit(id);
    const Unit& e = b.unit(enemy);
    const double r = b.randNumber(5);
    const double away = (scaledWidth(e) + scaledWidth(u)) / 2 - getInterWidth(u);
    const bool odd = place % 2 == 1;
    double x = 0;
    if (e.enemy == id)
        x = e.facing == Facing::Left ? -away + r : away - r;
    else if (e.enemy >= 0)
        x = (e.at.x < b.unit(e.enemy).at.x) == odd ? away + r : -away - r;
    return Point{x, place <= 2 ? 0 : (place - 2) / 2.0 * getInterHeight(e)};
}

void moveToEnemy(Battle& b, UnitId id, UnitId enemy) {
    if (b.unit(enemy).closingIn && b.unit(enemy).enemy == id) return;  // it comes by itself
    const std::optional<Point> offset = getNormalAttackOffPointByEnemyNumber(b, id, enemy);
    Unit& u = b.unit(id);
    if (!offset) {
        u.circling = true;
        return;
    }
    u.circling = u.hasAroundPoint = false;
    const Unit& e = b.unit(enemy);
    const Point spot{e.at.x + offset->x, e.at.y + offset->y};
    const double step = getStep(b, id);
    if (distance(u.at, spot) <= step) {
        u.closingIn = false;
        setPositionWithPoint(b, id, spot);
        updateDirection(b, id);
        updateStatus(b, id, Status::Attack);
        return;
    }
    stepTowards(b, id, spot, step);
    updateDirection(b, id, spot);
    if (distance(u.at, spot) <= bodies(u, e)) u.closingIn = true;
}

// No place at the enemy: the unit walks about it until there is one.
void moveToEnemyAround(Battle& b, UnitId id, UnitId enemy) {
    Unit& u = b.unit(id);
    const Unit& e = b.unit(enemy);
    if (!u.hasAroundPoint) {
        const auto size = [](const Unit& unit) {
            const double scale = unit.scale / unit.record->ani_scale;
            return Point{scale * unit.width, scale * unit.height};
        };
        const Point mine = size(u), theirs = size(e);
        double dx = b.randNumber(theirs.x);
        if (b.randNumber(100) < 50) dx = -dx;
        const double dy = b.randNumber(theirs.y) - mine.y / 2;
        u.aroundPoint.x = std::max(std::min(e.at.x + dx, kFieldWidth - mine.x / 2), mine.x / 2);
        u.aroundPoint.y = std::max(std::min(e.at.y + dy, kFieldHeight - mine.y / 2), 0.0);
        u.hasAroundPoint = true;
    }
    const double step = getStep(b, id);
    const bool arrives = distance(u.at, u.aroundPoint) < step;
    stepTowards(b, id, u.aroundPoint, step);
    updateDirection(b, id);
    if (arrives) u.hasAroundPoint = false;
}

void arriveInLineup(Battle& b, UnitId id, Point from) {
    Unit& u = b.unit(id);
    if (u.enemy < 0) {
        u.liningUp = false;
        return updateStatus(b, id, Status::Stand);
    }
    const Unit& e = b.unit(u.enemy);
    if (distance(e.at, from) <= b.army(u.army).entry->attack_range_max + bodies(u, e)) {
        u.liningUp = false;
        if (!hasPlace(b, u.enemy, getMeleePlace(b, u.enemy, id))) return updateStatus(b, id, Status::Stand);
        updateDirection(b, id);
        updateStatus(b, id, Status::Attack);
    } else if (e.status == Status::Attack || e.status == Status::Stand) {
        u.liningUp = false;  // it will not come nearer
    } else {
        updateStatus(b, id, Status::Stand);
    }
}

void moveToLineupPoint(Battle& b, UnitId id) {
    Unit& u = b.unit(id);
    const Point from = u.at;
    if (!u.atLineupPoint) {
        const double step = getStep(b, id);
        if (distance(from, u.lineupPoint) > step) return stepTowards(b, id, u.lineupPoint, step);
        setPositionWithPoint(b, id, u.lineupPoint);
        u.atLineupPoint = true;
    }
    arriveInLineup(b, id, from);
}

}  // namespace

void rest(Battle& b, UnitId id) {
    Unit& u = b.unit(id);
    if (u.liningUp) u.atLineupPoint = true;
    u.liningUp = u.circling = false;
    updateStatus(b, id, Status::Stand);
}

Point getMeleeLineupOffset(Battle& b, UnitId id, UnitId enemy) {
    const int place = getMeleePlace(b, enemy, id);
    if (!hasPlace(b, enemy, place)) return {};
    const Unit& u = b.unit(id);
    const Unit& e = b.unit(enemy);
    const double r = b.randNumber(10);
    const double near = scaledWidth(u) / 2 - getInterWidth(u) / 2, far = scaledWidth(e) - getInterWidth(e) / 2 + near;
    const double x = place % 2 == 1 ? -near + r : far - r;
    return {e.facing == Facing::Left ? x : -x, place <= 2 ? 0 : (place - 2) / 2.0 * getInterHeight(e)};
}

void checkMeleeCollision(Battle& b, ArmyId id) {
    const ArmyId enemyId = b.army(id).enemy;
    const Army& enemy = b.army(enemyId);
    if (!overlap(zoneOf(b.army(id)), zoneOf(enemy))) {
        updateArmyStatus(b, id, Status::Walk);
        return moveWholeArmyBing(b, id);
    }
    if (enemy.enemy == id) return attackArmy(b, id, true);
    if (enemy.status != Status::Attack) {
        setEnemyArmy(b, enemyId, id);
        return attackArmy(b, id, true);
    }
    // It fights somebody else. Archers and mages turn on whoever reaches them, unless they are already in contact.
    const bool inContact = enemy.enemy >= 0 && overlap(zoneOf(b.army(enemy.enemy)), zoneOf(enemy));
    if (!isMelee(enemy.kind) && !inContact) setEnemyArmy(b, enemyId, id);
    attackArmy(b, id, false);
}

void updateMeleeBingStatus(Battle& b, ArmyId id) {
    const UnitId first = b.army(id).first, end = first + b.army(id).count;
    for (UnitId u = first; u < end; ++u) {
        Unit& unit = b.unit(u);
        if (unit.dead) continue;
        if (unit.enemy < 0) {
            rest(b, u);
        } else if (b.unit(unit.enemy).dead) {
            rest(b, u);
            setEnemy(b, u, -1);
        } else if (unit.liningUp) {
            moveToLineupPoint(b, u);
        } else if (unit.circling) {
            updateStatus(b, u, Status::Walk);
            hasPlace(b, unit.enemy, getMeleePlace(b, unit.enemy, u)) ? moveToEnemy(b, u, unit.enemy)
                                                                     : moveToEnemyAround(b, u, unit.enemy);
        } else if (unit.status != Status::Attack) {
            updateStatus(b, u, Status::Walk);
            moveToEnemy(b, u, unit.enemy);
        }
    }
}

}  // namespace qv::fight
