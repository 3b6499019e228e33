// Whoever has a place on the arena's ladder: the computer's lords, and all lords of this world.
#pragma once

#include <string>
#include <vector>

#include "practice/server/arena/Rivals.h"

namespace qv {

inline constexpr const char* kArenaTeam = "2";

struct Contender {
    int id = 0;  // a rival's number, a lord's uid
    Value uid{};
    std::string name{};
    int level = 0, score = 0, chapters = 0;  // of the campaign, which he has passed
    Value face{};
    std::vector<Fighter> team{};
};
Contender contenderOf(const Call&, const Value& id);  // or his `uid`; without a name there is none

int placeOf(const Call&, int id);           // on the ladder, from 1 on; 0: too low to be counted
std::vector<Value> matchesOf(const Call&);  // lords who have set a line-up and are about as good, the nearest first

// What the rankings compare: 1 the score, 2 power, 3 enemies killed. The best first, each with his id.
std::vector<std::pair<double, int>> ranking(const Call&, int type);

}  // namespace qv
