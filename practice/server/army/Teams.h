// Line-ups: nine cells in which heroes lead soldiers. A lord has one for his city and campaign (1) and one for the
// arena (2), which is the first one until he has saved one for it. They stand in his record under `teams` as
// {cell: [hero, soldiers' kind, how many are there, and should be]}.
#pragma once

#include <string>

#include "practice/server/Server.h"
#include "practice/server/army/Troops.h"

namespace qv {

struct Cell {
    Value hero{};                           // absent: nobody stands here
    int troop = 0, number = 0, wanted = 0;  // soldiers: their kind, how many there are and should be
};

Cell cellOf(const Value& lord, const std::string& team, int cell);
int troopsMissing(const Value& lord, const TroopKind&);  // that the line-up's heroes could lead as well
bool isInTeam(const Value& lord, const Value& heroBid);
int mostTroops(const Value& lord, const Value& hero, const struct TroopKind&);  // that he can lead
bool isFreePlace(const Value& lord, const std::string& team, int cell);
void fitTeams(Value lord);  // nobody leads more soldiers than there are; who comes back takes his place again
void standUp(Call&);        // the first line-up: everybody in front, with the soldiers he can lead
int teamPower(const Value& lord, const std::string& team);
Value idleHero(const Value& lord, const std::string& team);      // who could take a free place; absent: nobody
bool couldLeadMore(const Value& lord, const std::string& team);  // men at home wait for a hero who has room for them
bool couldGrow(const Value& lord, const std::string& team);      // the same, or a hero waits for a free place

void changePlaces(Value lord, const std::string& team, int one, int other);

// "1_31_101_12|2_0_0_0|…" becomes the line-up. Empty: done; else why not.
std::string arrange(Call&, const std::string& team, const std::string& wanted);

}  // namespace qv
