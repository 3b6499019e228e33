// What armies write home: letters among the reports.
#pragma once

#include "practice/server/worldmap/Lands.h"

namespace qv {

// Of those who fall most get up again, the others lie in the infirmary.
struct Fallen {
    int wounded = 0, recovered = 0;
};
std::string inWords(const Fallen&);

struct Battle {
    bool won = false;
    double fallen = 0;               // share of the soldiers who attacked, where strength alone decided
    double attack = 0, defence = 0;  // strength of all on either side, as every report tells it
    Value fought{};                  // as it can be seen again; absent: strength alone decided
    Fallen losses{}, foesLosses{};
    Value leader{};                    // the lord who called the others, or who came alone
    double hurt = 0;                   // a great beast, in per cent of its life
    Value company = Value::list();     // everybody who attacked: `uid`, `name`, `soldiers`, `power`
    std::vector<Fighter> attackers{};  // as they have come out of it; nobody: strength alone decided
    std::vector<Fighter> garrison{};   // of a city
    Value helpers{};                   // of its lord: `name`, `soldiers`
    Value loot{};                      // for each of them; absent: what such a place always holds
};

std::string linkTo(Point);  // its coordinates, which lead there; for texts with mark-up
void reportBattle(Call&, const Value& march, const Value& before, const Land&, Battle);  // before: as it came
void reportScouted(Call&, const Value& march, const Land&);
void reportMissed(Call&, const Value& march, const std::string& why, double points);  // so many are given back
void reportHelped(Call&, const Value& march, int came, const Fallen&);                // in another lord's city
void reportGathered(Call&, const Value& march);
void reportDelivery(Call&, const Value& march);
void reportReceived(Call&, const std::string& sender, const Value& march);  // to the lord whom it reached

}  // namespace qv
