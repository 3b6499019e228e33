// Other lords who march on the city. The lord sees them coming: `raid` in his record says who, and until when.
#pragma once

#include "practice/server/Server.h"
#include "practice/server/arena/Rivals.h"

namespace qv {

Value armyOf(const std::vector<Fighter>&);  // as reports list heroes and soldiers
void beginRaid(Call&, double seconds);
double defenceOf(const Value& lord);  // of his city, without helpers
Value raidEntry(Call&);               // as the map draws the army that comes; absent: none does

// Lords of this world raid each other. They leave him in peace until his gate opens, and for a while after a defeat.
double peaceOf(const Value& lord, double now);            // seconds
std::string peaceInWords(const Value& lord, double now);  // empty: there is none
std::vector<Fighter> garrisonOf(const Call&);             // his line-up, strengthened by towers and helpers
// How his city fared against an army that has come. Gives what is carried away, by its number.
struct Siege {
    std::string raider;
    std::vector<Fighter> army;
    bool held = false;
    Value fought{};  // as the raider can see it again; absent: strength alone decided
};
Value endure(Call&, const Siege&, double when);

}  // namespace qv
