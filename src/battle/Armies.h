// Armies: a hero and his soldiers who march, meet an enemy army, pair up and fight as a block.
#pragma once

#include "battle/Battle.h"

namespace qv::fight {

void createArmies(Battle&);

// The living of an army in their order of attack; who of some has no enemy; who of an army is hurt.
std::vector<UnitId> getAliveBingArray(const Battle&, ArmyId);
std::vector<UnitId> getNotEnemyBingArray(const Battle&, std::vector<UnitId> units);
std::vector<UnitId> getBloodNotFullBingArray(const Battle&, ArmyId);
bool isBloodFull(const Battle&, ArmyId);

// One tick of an army.
void run(Battle&, ArmyId);

// Every army that does not fight yet looks for the best enemy army.
void searchArmy(Battle&);

void setEnemyArmy(Battle&, ArmyId, ArmyId enemy);  // −1: the army stands
void updateArmyStatus(Battle&, ArmyId, Status);

// Walks the whole block towards its enemy army.
void moveWholeArmyBing(Battle&, ArmyId);

// Units that have no enemy yet get one.
void searchBingEnemy(Battle&, ArmyId);
// The same by other measures, for rules to come: the first of the enemy's order of attack, or whoever is nearest.
void findEnemyBingByAttackOrder(Battle&, ArmyId);
void findEnemyBingByDistance(Battle&, ArmyId);
// The first pairing when two armies meet, and a place for everybody to fight in.
void lineupBing(Battle&, ArmyId);

// After a won battle the survivors walk back into their formation.
void initRecovery(Battle&, ArmyId);
void moveToRecoveryPoint(Battle&, ArmyId);

// Infantry and cavalry fight in contact, archers and mages from afar.
void checkMeleeCollision(Battle&, ArmyId);
void checkDistantCollision(Battle&, ArmyId);
void rest(Battle&, UnitId);  // whoever has no enemy stands where he is
void updateMeleeBingStatus(Battle&, ArmyId);
void updateDistantBingStatus(Battle&, ArmyId);
Point getMeleeLineupOffset(Battle&, UnitId, UnitId enemy);

}  // namespace qv::fight
