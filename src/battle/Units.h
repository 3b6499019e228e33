// What one unit does: it stands, walks, attacks and falls as its army asks, and keeps attacking by itself.
#pragma once

#include "battle/Battle.h"

namespace qv::fight {

void updateStatus(Battle&, UnitId, Status next);
void setEnemy(Battle&, UnitId, UnitId enemy);  // −1 also forgets line-up and circling
void updateAniSpeed(Battle&, UnitId);          // after a change of its attack speed

// Who has taken whom as enemy.
void addToEnemyArray(Battle&, UnitId target, UnitId attacker);
void removeFromEnemyArray(Battle&, UnitId target, UnitId attacker);
// The attacker's place around its target, from 1; one more than there are places when it has none.
int getMeleePlace(Battle&, UnitId target, UnitId attacker);

void updateDirection(Battle&, UnitId, Point towards);
void updateDirection(Battle&, UnitId);  // towards its around point, else its enemy
void setDirection(Battle&, UnitId, Facing);

// Moves are refused while a unit waits to set off or casts, or an effect forbids walking. Who moves, runs.
void setPositionWithPoint(Battle&, UnitId, Point);
void setPositionWithDeltaXY(Battle&, UnitId, double dx, double dy);
void stepTowards(Battle&, UnitId, Point, double step);
double getStep(const Battle&, UnitId);  // of its own moves, one tick long

// Steps that have come due.
void startDelayOver(Battle&, const Step&);
void attackAgain(Battle&, const Step&);
void heroHit(Battle&, const Step&);
void heroOver(Battle&, const Step&);
void soldierHit(Battle&, const Step&);
void shotLands(Battle&, const Step&);
void castRelease(Battle&, const Step&);
void castStrikes(Battle&, const Step&);
void castLands(Battle&, const Step&);

}  // namespace qv::fight
