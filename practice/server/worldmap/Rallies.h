// Members call each other to march together. Those that the practice guild calls, against a monster near the lord's
// city, stand under `rallies` in its record; a lord's own is a march of his that waits. The army of whoever joins waits
// with the others, and goes with them.
#pragma once

#include "practice/server/arena/Rivals.h"

namespace qv {

// An army that rides in a rally, and whose it is.
struct Rider {
    Value lord{}, march{};
};
std::vector<Rider> ridersOf(const Call&, const Value& number);  // its caller among them, but nobody who turns back

inline constexpr int kMostInRally = 2000;  // soldiers of one lord

bool rallyWaits(Call&, const Value& guild);                  // for him
void joinRally(Call&, const Value& number);                  // with the march that has just set out
void endRallyOf(Call&, const Value& guild, int rival);       // he has left the guild
void callMembers(Call&, const Value& march);                 // to a rally that has just begun
void warsChanged(Call&, const Value& rally = {});            // tells the members who look at them, or at this rally
std::vector<Rival> companionsOf(Call&, const Value& march);  // who ride along in a lord's own

}  // namespace qv
