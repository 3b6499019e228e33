// Other lords who march on the city. The lord sees them coming: `raid` in his record says who, and until when.
#pragma once

#include "practice/server/Server.h"
#include "practice/server/army/Bands.h"
#include "practice/server/worldmap/Reports.h"

namespace qv {

// Heroes and soldiers, as reports list them.
Value armyOf(const std::vector<Fighter>&);
Value armyOf(const std::vector<Band>&);
void beginRaid(Call&, double seconds);       // whether there is peace or not
double defenceOf(const Value& lord);         // of his city, without helpers
double defenceOf(const Call&, double when);  // with them
Value raidEntry(Call&);                      // as the map draws the army that comes; absent: none does

// Armies on their way to his city, of the computer's lords and of those of this world.
struct Threat {
    int id = 0;
    Value face{};
    std::string name{};
    Value army{};
    double power = 0, until = 0, lasts = 0;
};
std::vector<Threat> threatsTo(const Call&);
void threatsChanged(Call&);  // he and his guild may be looking at them

// Lords of this world raid each other. They leave him in peace until his gate opens, and for a while after a defeat.
double peaceOf(const Value& lord, double now);  // seconds
// Whose own peace would end with it, or whose wounded would find no beds. Absent: he may go.
Value askBeforeAttack(Call&, std::string_view path, int place);
std::string peaceInWords(const Value& lord, double now);  // empty: there is none
std::vector<Fighter> garrisonOf(const Call&);             // his line-up, with towers and helpers behind it

struct Siege {
    std::string raider;
    int home = 0;  // where his city stands
    Value army{};
    int soldiers = 0;                // in it
    double attack = 0, defence = 0;  // strength
    bool held = false;
    std::vector<Fighter> garrison{};  // as it has come out of the battle; nobody: there was none
    Value fought{};                   // as the raider can see it again
};
struct Losses {
    Value taken = Value::record();  // what was carried away, by its number
    Fallen fallen{};
};
Losses endure(Call&, const Siege&, double when);  // what becomes of his city

}  // namespace qv
