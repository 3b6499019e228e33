// What the heroes' great attacks are called.
#pragma once

#include <string>

namespace qv {

std::string skillName(int id);  // "奇招" when nobody knows it

}  // namespace qv
