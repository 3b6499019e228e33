// What lords, guilds and ranks may be called.
#pragma once

#include <string>
#include <string_view>

namespace qv {

class World;

inline constexpr std::string_view kHerald = "系统";  // the game itself speaks under this name

// Without blanks and line breaks, brackets, signs that the game's font lacks, and the herald's name.
bool isProperName(const std::string& name);

// Why a lord may not be called so; empty: he may.
std::string nameFault(const World&, const std::string& nickname);

// Capitals make no difference, neither to whoever looks for a name nor between two names.
std::string lowered(std::string name);
inline bool isPartOf(const std::string& name, const std::string& wanted) {
    return lowered(name).find(lowered(wanted)) != std::string::npos;
}

}  // namespace qv
