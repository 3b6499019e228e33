// Everything that makes a lord's land and army better, by its name in data/gains.json. All that is promised to him
// under a name is summed up here, and whatever follows from it asks here.
#pragma once

#include <functional>
#include <string>

#include "practice/server/Server.h"

namespace qv {

// The share that is added to something, such as "5" (wood), "build" or "natk1"; 0.04 is four in a hundred.
double gain(const Value& lord, std::string_view what);
Value gainName(const Value& what);
std::string gainText(const Value& what, double share);  // "步兵攻击+4%"

// Sums up what everything gives him (features.cpp lists it), and keeps it with the lord, as it is asked for everywhere.
// True: it has changed.
bool sumGains(Call&);
using AddGain = std::function<void(const Value& what, double share)>;  // is told all that one part of the game gives

int vipLevel(const Value& lord);  // grows with the gems he spends
void vipGives(const Value& lord, const AddGain&);

// The altar grows with the heroes whom he wakes there; each level after the first makes his army hit harder.
constexpr int kMostAltarLevel = 10, kWakesPerLevel = 5;
int altarLevel(const Value& lord);

}  // namespace qv
