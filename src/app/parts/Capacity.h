// How full something is, in the upper left corner of its window: "医疗容量 82/200".
#pragma once

#include <string>

#include "kit/Windows.h"

namespace qv {

class Label;

Label* addCapacity(const Window&, const std::string& title);  // gives the number's label

}  // namespace qv
