// What lords, guilds and ranks may be called.
#pragma once

#include <string>
#include <string_view>

namespace qv {

inline constexpr std::string_view kHerald = "系统";  // the game itself speaks under this name

// Without blanks and line breaks, brackets, signs that the game's font lacks, and the herald's name.
bool isProperName(const std::string& name);

// Capitals make no difference, neither to whoever looks for a name nor between two names.
std::string lowered(std::string name);
inline bool isPartOf(const std::string& name, const std::string& wanted) {
    return lowered(name).find(lowered(wanted)) != std::string::npos;
}

std::string withoutBrackets(std::string name);                      // for texts with mark-up, where a name could act
std::string coloured(const std::string& name, const char* colour);  // for the same

}  // namespace qv
