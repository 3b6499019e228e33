// The practice world's tables, which are data: practice/data/NAME.json. Read once; a fault in a file names it.
#pragma once

#include <string_view>

#include "base/Value.h"

namespace qv {

const Value& practiceData(std::string_view name);

// What differs by people stands there as {"living": …, "undead": …}.
Value forPeople(const Value& data, bool undead);

}  // namespace qv
