// What a lord gives away for good: for a star, or to be broken up. It is offered the poorest first, and what had been
// put into it comes back.
#pragma once

#include <map>
#include <vector>

#include "practice/server/Server.h"

namespace qv {

// Cards as the client draws them. A hero's tells his `office`, and as `used_msg` why he cannot go; those come last.
std::vector<Value> heroesToGive(const Value& lord);
// That nobody wears; slot 0: of all. What somebody could still need is `wanted`.
std::vector<Value> gearToGive(const Value& lord, int slot = 0);

struct Returned {
    std::map<int, int> goods{};  // by `cid`
    double gold = 0;
    std::vector<int> heroes{};  // by `cid`

    void addHero(const Value& hero);      // what his levels and stars have cost, experience as potions
    void addLearning(const Value& hero);  // what his skill and his aptitudes have cost
    void addPiece(const Value& piece);    // the gold of its levels, and its gems
    Value list() const;                   // as awards are written
};

}  // namespace qv
