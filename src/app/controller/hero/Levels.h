// How far experience takes a hero, as the server will reckon it, so that the player sees it before he decides.
#pragma once

#include <string>
#include <vector>

#include "base/Value.h"

namespace qv {

struct Growth {
    int level = 1;
    double experience = 0, span = 1;  // inside the level, of the whole level
    double gold = 0;
};

// A kind of thing that gives experience.
struct Potion {
    Value record{};
    double experience = 0;  // of each
    int owned = 0;
};

class Levels {
public:
    static constexpr std::size_t kKinds = 6;  // more are not shown, and never used

    explicit Levels(Value data);  // the server's level-up data

    int level() const { return now_.level; }
    int limit() const { return limit_; }
    const std::vector<Potion>& potions() const { return potions_; }

    double usable() const;  // until the bar is full at the highest level
    Growth after(double experience) const;

    double owned() const;
    double sum(const std::vector<int>& counts) const;         // one for each kind
    std::vector<int> choose() const;                          // all that can be used, the largest first
    std::string order(const std::vector<int>& counts) const;  // "9501:3;9502:1"

private:
    double wholeExperience(int level) const;  // until a level is completed, from the very beginning

    Value steps_;
    Growth now_;
    int limit_;
    std::vector<Potion> potions_;
};

}  // namespace qv
