// What lords, guilds and ranks may be called.
#pragma once

#include <string>
#include <string_view>

namespace qv {

inline constexpr std::string_view kHerald = "系统";  // the game itself speaks under this name

// Without blanks and line breaks, brackets, signs that the game's font lacks, and the herald's name.
bool isProperName(const std::string& name);

}  // namespace qv
