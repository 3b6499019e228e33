// Equipment: swords, helmets, rings … in six slots. A lord's pieces stand in his record under `gear`, each with `cid`,
// `level`, `star` and, when it is worn, the hero's `bid` as `on`. data/gear.json holds the kinds.
#pragma once

#include <string>
#include <vector>

#include "practice/server/Server.h"

namespace qv {

inline constexpr int kSlots = 6, kMostGearLevel = 30, kMostGearStars = 5;

Value gearKind(int cid);  // [number, name, quality, class]; absent: there is none
int slotOf(const Value& piece);
std::string wearersOf(int cid);  // in words
Value addGear(Call&, int cid);
Value findGear(const Value& lord, const Value& bid);
Value wornBy(const Value& lord, const Value& hero, int slot);  // absent: the slot is empty

// What a piece adds to a value such as "natk".
double gearGives(const Value& piece, std::string_view value);

Value gearRecord(const Value& piece);                                    // as the client draws it, with its lines
std::vector<Value> gearFor(const Value& lord, int slot, int heroClass);  // not worn, the best first
Value betterThanWorn(const Value& lord, const Value& hero, int slot, int heroClass);  // absent: he wears the best
// The lord has nothing else as good for the same place of the same people, who may still come.
bool isBestOfItsKind(const Value& lord, const Value& piece);
int strengtheningPrice(const Value& piece);
int highestGearLevel(const Value& lord);
double goldForStar(const Value& piece);
Value gearHints(const Value& lord, const Value& piece);  // red dots: levels, stars and gems that he could give it now
Value gearCard(const Value& lord, const Value& piece);   // all that there is to tell

}  // namespace qv
