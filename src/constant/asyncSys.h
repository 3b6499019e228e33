// Prefixes of the keys under which groups of pictures load in the background.
#pragma once

#include <string_view>

namespace qv::asyncSys {

inline constexpr std::string_view KEY_HOME_RES = "key_home_res";
inline constexpr std::string_view KEY_FIGHT_RES = "key_fight_res";
inline constexpr std::string_view KEY_WORLD_RES = "key_world_res";

}  // namespace qv::asyncSys
