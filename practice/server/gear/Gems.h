// Gems, which lie in the bag like other goods and are set into equipment. A gem's number is its kind and its level,
// such as 13; a piece of equipment holds those of its four places under `stones`. data/gems.json holds the rules.
#pragma once

#include <string_view>

#include "practice/server/Server.h"

namespace qv {

inline constexpr int kGemPlaces = 4;

Value gem(int number);                                        // as goods are described; absent: there is none
double gemsGive(const Value& piece, std::string_view value);  // what those in a piece add to a value such as "natk"
bool isGemPlaceOpen(const Value& piece, int place);
Value gemPlaces(const Value& piece);                    // as the client draws them
Value gemHints(const Value& lord, const Value& piece);  // the places that a gem of the bag would make better

}  // namespace qv
