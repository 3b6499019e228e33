// The other lords of the practice world. They stand on a ladder; the same number is always the same lord.
#pragma once

#include <string>
#include <vector>

#include "practice/server/army/Battles.h"

namespace qv {

inline constexpr int kRivals = 200, kUidsBelow = 9000;

struct Rival {
    int number = 0;  // his place on the ladder, from 1 on
    std::string name{};
    int level = 0, score = 0, leader = 0;  // his first hero
    bool undead = false;

    int uid() const { return kUidsBelow + number; }
};

Rival rivalOf(int number);
int mixed(int number, int salt);        // looks thrown, but stays the same
int rivalWithUid(const Value& uid);     // his number; 0: no rival has it
int scoreAt(const Rival&, double now);  // they fight each other too: it goes up and down by the hour
std::vector<int> ladderAt(double now);  // their numbers, the best first
std::vector<Fighter> fightersOf(const Rival&);
int soldiersOf(const Rival&);
int soldiersOf(const std::vector<Fighter>&);
std::vector<Fighter> garrisonOf(const Rival&);  // who defends his city
int powerOf(const std::vector<Fighter>&);
int powerOf(const Rival&);
Value rivalFace(const Rival&);
Value wardrobeOf(
    const Rival&,
    const Value& hero);  // like a lord's: what this hero wears, as if his `bid` were his `cid`

int castleOf(const Rival&);  // its level: he may be far beyond the highest

// Why a lord may not be called so; empty: he may.
std::string nameFault(const World&, const std::string& nickname);

}  // namespace qv
