// Everything that makes a lord's land and army better: research and heroes in office.
#pragma once

#include <string>

#include "practice/server/Server.h"

namespace qv {

// The share that is added to something, such as "5" (wood), "build" or "natk1"; 0.04 is four in a hundred.
double gain(const Value& lord, std::string_view what);

// An office of data/posts.json: of the "council" or the "wall", counted from 1.
struct Post {
    std::string hall;
    int number = 0;
    Value kind{};  // its row of the data; absent: there is none
};
Post postOf(const std::string& hall, const Value& number);
Value holderOf(const Value& lord, const Post&);      // the hero in office
double holderGives(const Value& lord, const Post&);  // the share that he adds

int vipLevel(const Value& lord);  // grows with the gems he spends

// The altar grows with the heroes whom he wakes there; each level after the first makes his army hit harder.
constexpr int kMostAltarLevel = 10, kWakesPerLevel = 5;
int altarLevel(const Value& lord);

}  // namespace qv
