// A hero on the world map with those whom he leads. In data: "7|101_20|102_5|".
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "base/Value.h"

namespace qv {

struct Band {
    Value hero{};
    std::vector<std::pair<int, int>> troops{};  // kinds and numbers
};

Band bandOf(const Value& lord, const std::string& text);
std::string textOf(const Band&);
std::vector<Band> bandsOf(const Value& lord, const Value& march);
bool isAway(const Value& lord, const Value& hero);

int soldiersIn(const std::vector<Band>&);
double commandNeed(int kind);                        // of one soldier: on open ground a hero leads four times as many
double commandLeft(const Value& lord, const Band&);  // below 0: he leads too many
double powerOf(const Value& lord, const std::vector<Band>&);
double speedOf(const Value& lord, const std::vector<Band>&);
double loadOf(const Value& lord, const std::vector<Band>&);  // what they can carry

}  // namespace qv
