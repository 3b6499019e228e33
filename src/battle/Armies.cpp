#include "battle/Armies.h"

#include <algorithm>

#include "battle/Units.h"

namespace qv::fight {

namespace {

template <class Each>
void eachLiving(Battle& b, ArmyId id, Each&& each) {
    const UnitId first = b.army(id).first, end = first + b.army(id).count;
    for (UnitId u = first; u < end; ++u)
        if (!b.unit(u).dead) each(u);
}

// The least of all living armies of a side by a measure; the first of equals stays.
template <class Measure>
ArmyId nearest(const Battle& b, Side side, Measure&& measure) {
    ArmyId best = -1;
    double least = 0;
    for (const ArmyId id : b.side(side).byPosition) {
        if (!standing(b.army(id))) continue;
        const std::optional<double> away = measure(b.army(id));
        if (away && (best < 0 || *away < least)) best = id, least = *away;
    }
    return best;
}

// Lanes of the field: 0 the bottom, 1 the middle, 2 the top; an edge belongs to the lower one.
constexpr double kLaneEdges[] = {-148, 180, 320, 788};
bool inLane(double y, int lane) { return y >= kLaneEdges[lane] && y <= kLaneEdges[lane + 1]; }

ArmyId enemyForMelee(const Battle& b, const Army& army) {
    const auto in = [&](int lane) {
        return nearest(b, other(army.side), [&](const Army& foe) -> std::optional<double> {
            if (!inLane(foe.centre.y, lane)) return {};
            return distance(army.centre, foe.centre);
        });
    };
    const auto anywhere = [&] {
        return nearest(b, other(army.side), [&](const Army& foe) -> std::optional<double> {
            return distance(army.centre, foe.centre);
        });
    };
    if (inLane(army.centre.y, 0)) {
        for (const int lane : {0, 1, 2})
            if (const ArmyId found = in(lane); found >= 0) return found;
    } else if (inLane(army.centre.y, 1)) {
        const ArmyId found = in(1);
        return found >= 0 ? found : anywhere();
    } else if (inLane(army.centre.y, 2)) {
        for (const int lane : {2, 1, 0})
            if (const ArmyId found = in(lane); found >= 0) return found;
    }
    return -1;
}

ArmyId enemyForDistant(const Battle& b, const Army& army) {
    const auto upright = [](Point p) { return Point{p.x + (p.y - kFieldHeight / 2) * kTan25, p.y}; };
    return nearest(b, other(army.side), [&](const Army& foe) -> std::optional<double> {
        return distance(upright(army.centre), upright(foe.centre));
    });
}

bool isEnemyValidInMinAttackZone(const Battle& b, UnitId id, UnitId target) {
    const Army& army = b.armyOf(id);
    if (isMelee(army.kind) || army.entry->attack_range_min <= 0) return true;
    const double bodies = (b.unit(id).width + b.unit(target).width) / 2;
    return distance(b.unit(id).at, b.unit(target).at) >= bodies + army.entry->attack_range_min;
}

void setEnemyEachOther(Battle& b, UnitId id, UnitId target, bool mutual, bool withOrder) {
    if (b.unit(id).dead || b.unit(target).dead) return;
    const bool free = b.unit(target).enemy < 0;
    setEnemy(b, id, target);
    addToEnemyArray(b, target, id);
    if (free && mutual) {
        setEnemy(b, target, id);
        addToEnemyArray(b, id, target);
    }
    if (!withOrder) return;
    Unit& u = b.unit(id);
    Unit& t = b.unit(target);
    if (u.melee && t.melee)
        u.lineupOrder = free ? std::min(u.order, t.order) : t.order;
    else
        u.lineupOrder = u.melee ? t.order : u.order;
    if (!free) return;
    if (u.melee == t.melee)
        t.lineupOrder = u.melee ? std::min(u.order, t.order) : t.order;
    else
        t.lineupOrder = u.melee ? t.order : u.order;
}

// Whether the enemy army fights this one too: then its free units strike back.
bool isMutual(const Battle& b, ArmyId id) { return b.army(b.army(id).enemy).enemy == id; }

template <class Find>
void pairFreeUnits(Battle& b, ArmyId id, bool withOrder, Find&& find) {
    if (b.army(id).enemy < 0) return;
    const bool mutual = isMutual(b, id);
    eachLiving(b, id, [&](UnitId u) {
        if (b.unit(u).enemy >= 0) return;
        const UnitId target = find(u);
        if (target >= 0) setEnemyEachOther(b, u, target, mutual, withOrder);
    });
}

void findEnemyInMeleeEnemyArray(Battle& b, ArmyId id) {
    pairFreeUnits(b, id, false, [&](UnitId u) {
        for (const UnitId attacker : b.unit(u).attackers) {
            const Unit& a = b.unit(attacker);
            if (a.melee && !a.dead && a.army == b.army(id).enemy && isEnemyValidInMinAttackZone(b, u, attacker))
                return attacker;
        }
        return -1;
    });
}

void findEnemyBySameOrder(Battle& b, ArmyId id, bool withOrder) {
    pairFreeUnits(b, id, withOrder, [&](UnitId u) {
        const UnitId twin = b.army(b.army(id).enemy).byOrder[static_cast<std::size_t>(b.unit(u).order)];
        return alive(b, twin) && isEnemyValidInMinAttackZone(b, u, twin) ? twin : -1;
    });
}

void findEnemyBingByNumber(Battle& b, ArmyId id, bool withOrder) {
    pairFreeUnits(b, id, withOrder, [&](UnitId u) {
        UnitId best = -1;
        eachLiving(b, b.army(id).enemy, [&](UnitId foe) {
            if (best >= 0 && b.unit(foe).meleeAttackers >= b.unit(best).meleeAttackers) return;
            if (isEnemyValidInMinAttackZone(b, u, foe)) best = foe;
        });
        return best;
    });
}

// Where the units of a kind of army line up, around its centre: a line, or three columns.
std::array<Point, kSlots + 1> randomLineupPointArray(Battle& b, Kind kind) {
    static constexpr int rows[kSlots] = {0, -1, 1, -2, -3, 2, 3, -4, 4, -1, 1, -2, -3, 2, 3, -1, 1, 2, -2, -3, 3};
    const double spread = isMelee(kind) ? 0 : 35;
    std::array<Point, kSlots + 1> points{};
    for (int slot = 0; slot < kSlots; ++slot) {
        const int row = rows[slot];
        const double column = slot < 9 ? 0 : slot < 15 ? spread : -spread;
        const double lean = kind == Kind::Mages ? 0 : row * 5;
        Point& point = points[static_cast<std::size_t>(slot + 1)];
        point.x = column - lean + b.randNumber(20) - 10;
        point.y = row * 15 + b.randNumber(10) - 5;
    }
    return points;
}

void lineupAction(Battle& b, ArmyId id) {
    Army& army = b.army(id);
    const Army& enemy = b.army(army.enemy);
    const bool melee = isMelee(army.kind);
    std::array<Point, kSlots + 1> points;
    if (melee && isMelee(enemy.kind)) {  // both stand on the same points
        if (!army.hasLineupPoints)
            army.lineupPoints = enemy.hasLineupPoints ? enemy.lineupPoints : randomLineupPointArray(b, army.kind);
        army.hasLineupPoints = true;
        points = army.lineupPoints;
    } else {
        points = randomLineupPointArray(b, army.kind);
    }
    const Point centre = melee || army.hero < 0 ? army.centre : b.unit(army.hero).at;
    eachLiving(b, id, [&](UnitId u) {
        Unit& unit = b.unit(u);
        const int slot = unit.melee && unit.enemy >= 0 ? b.unit(unit.enemy).lineupOrder : unit.order;
        if (slot == 0) return;
        const Point point = points[static_cast<std::size_t>(slot)];
        const Point offset = melee && unit.enemy >= 0 ? getMeleeLineupOffset(b, u, unit.enemy) : Point{};
        unit.lineupPoint = {centre.x + point.x + offset.x, centre.y + point.y + offset.y};
        unit.atLineupPoint = false;
        unit.liningUp = true;
    });
}

}  // namespace

std::vector<UnitId> getAliveBingArray(const Battle& b, ArmyId id) {
    std::vector<UnitId> living;
    for (UnitId u = b.army(id).first; u < b.army(id).first + b.army(id).count; ++u)
        if (!b.unit(u).dead) living.push_back(u);
    return living;
}

std::vector<UnitId> getNotEnemyBingArray(const Battle& b, std::vector<UnitId> units) {
    std::erase_if(units, [&](UnitId u) { return b.unit(u).dead || b.unit(u).enemy >= 0; });
    return units;
}

std::vector<UnitId> getBloodNotFullBingArray(const Battle& b, ArmyId id) {
    std::vector<UnitId> hurt = getAliveBingArray(b, id);
    std::erase_if(hurt, [&](UnitId u) { return b.unit(u).blood >= b.unit(u).maxBlood; });
    return hurt;
}

bool isBloodFull(const Battle& b, ArmyId id) { return getBloodNotFullBingArray(b, id).empty(); }

void updateArmyStatus(Battle& b, ArmyId id, Status status) {
    if (b.army(id).status == status) return;
    b.army(id).status = status;
    if (status == Status::Stand || status == Status::Walk)
        eachLiving(b, id, [&](UnitId u) { updateStatus(b, u, status); });
}

void setEnemyArmy(Battle& b, ArmyId id, ArmyId enemy) {
    if (enemy < 0 || enemy != b.army(id).enemy) eachLiving(b, id, [&](UnitId u) { setEnemy(b, u, -1); });
    b.army(id).enemy = enemy;
    updateArmyStatus(b, id, enemy < 0 ? Status::Stand : Status::Walk);
}

void run(Battle& b, ArmyId id) {
    if (!standing(b.army(id))) return;
    if (b.army(id).enemy < 0) return setEnemyArmy(b, id, -1);
    if (!standing(b.army(b.army(id).enemy))) {
        setEnemyArmy(b, id, -1);
        b.army(id).hasLineupPoints = false;
        return;
    }
    const bool melee = isMelee(b.army(id).kind);
    if (b.army(id).status == Status::Attack) {
        searchBingEnemy(b, id);
        melee ? updateMeleeBingStatus(b, id) : updateDistantBingStatus(b, id);
    } else {
        melee ? checkMeleeCollision(b, id) : checkDistantCollision(b, id);
    }
}

void searchArmy(Battle& b) {
    const bool leftFirst = b.side(Side::Left).armies.size() < b.side(Side::Right).armies.size();
    for (const Side side : {leftFirst ? Side::Left : Side::Right, leftFirst ? Side::Right : Side::Left}) {
        for (const ArmyId id : b.side(side).byPosition) {
            const Army& army = b.army(id);
            if (!standing(army) || army.status == Status::Attack) continue;
            const ArmyId enemy = isMelee(army.kind) ? enemyForMelee(b, army) : enemyForDistant(b, army);
            if (enemy >= 0 && enemy != army.enemy) setEnemyArmy(b, id, enemy);
        }
    }
}

void moveWholeArmyBing(Battle& b, ArmyId id) {
    Army& army = b.army(id);
    const Point goal = b.army(army.enemy).centre;
    const double away = distance(army.centre, goal);
    const double step = army.entry->speed;
    const double dx = away > 0 ? (goal.x - army.centre.x) / away * step : step;
    const double dy = away > 0 ? (goal.y - army.centre.y) / away * step : 0;
    bool marches = false;
    for (UnitId u = army.first; u < army.first + army.count; ++u) {
        if (b.unit(u).startDelay) continue;
        setPositionWithDeltaXY(b, u, dx, dy);
        updateDirection(b, u, goal);
        marches = true;
    }
    if (marches) army.centre = {army.centre.x + dx, army.centre.y + dy};
}

void searchBingEnemy(Battle& b, ArmyId id) {
    findEnemyInMeleeEnemyArray(b, id);
    findEnemyBySameOrder(b, id, false);
    findEnemyBingByNumber(b, id, false);
}

void findEnemyBingByAttackOrder(Battle& b, ArmyId id) {
    pairFreeUnits(b, id, true, [&](UnitId u) {
        UnitId first = -1;
        eachLiving(b, b.army(id).enemy, [&](UnitId foe) {
            if (first < 0 && isEnemyValidInMinAttackZone(b, u, foe)) first = foe;
        });
        return first;
    });
}

void findEnemyBingByDistance(Battle& b, ArmyId id) {
    pairFreeUnits(b, id, false, [&](UnitId u) {
        UnitId best = -1;
        double least = 0;
        eachLiving(b, b.army(id).enemy, [&](UnitId foe) {
            const double away = distance(b.unit(u).at, b.unit(foe).at);
            if ((best < 0 || away < least) && isEnemyValidInMinAttackZone(b, u, foe)) best = foe, least = away;
        });
        return best;
    });
}

void lineupBing(Battle& b, ArmyId id) {
    Army& enemy = b.army(b.army(id).enemy);
    const std::uint32_t me = 1u << id;
    if ((enemy.attackedBy & me) == 0) {
        enemy.attackedBy |= me;
        const bool alone =
            enemy.hero >= 0 && (b.effect(enemy.hero).on(Mod::AloneDef) || b.effect(enemy.hero).on(Mod::AloneRebound));
        if (alone) b.text(enemy.hero, "alone");
    }
    findEnemyBySameOrder(b, id, true);
    findEnemyBingByNumber(b, id, true);
    lineupAction(b, id);
}

void initRecovery(Battle& b, ArmyId id) {
    Army& army = b.army(id);
    army.recovering = true;
    std::size_t place = 1;
    eachLiving(b, id, [&](UnitId u) {
        Unit& unit = b.unit(u);
        const Point local = army.createdAt[unit.hero ? 1 : place];
        unit.recoveryPoint = {army.centre.x - kArmyWidth / 2 + local.x, army.centre.y - kArmyHeight / 2 + local.y};
        unit.recovering = true;
        ++place;
    });
}

void moveToRecoveryPoint(Battle& b, ArmyId id) {
    bool any = false;
    eachLiving(b, id, [&](UnitId u) {
        Unit& unit = b.unit(u);
        if (!unit.recovering) return;
        any = true;
        const double step = getStep(b, u);
        if (step == 0 || distance(unit.at, unit.recoveryPoint) < step) {
            if (step > 0) setPositionWithPoint(b, u, unit.recoveryPoint);
            updateStatus(b, u, Status::Stand);
            unit.recovering = false;
            setDirection(b, u, unit.side == Side::Left ? Facing::Right : Facing::Left);
        } else {
            stepTowards(b, u, unit.recoveryPoint, step);
            updateDirection(b, u, unit.recoveryPoint);
        }
    });
    if (!any) b.army(id).recovering = false;
}

}  // namespace qv::fight
