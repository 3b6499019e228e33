/*
 * Names the request paths under /master. A name is the path with slashes as underscores, which
 * doubles the word in master_master_addition because its last part starts with master_ too.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view master_appoint_hero = "/master/appoint_hero";
inline constexpr std::string_view master_magic_panel = "/master/magic_panel";
inline constexpr std::string_view master_master_addition = "/master/master_addition";
inline constexpr std::string_view master_parliament_index = "/master/parliament_index";
inline constexpr std::string_view master_put_out_fire = "/master/put_out_fire";
inline constexpr std::string_view master_wall_choose_hero_panel = "/master/wall_choose_hero_panel";
inline constexpr std::string_view master_wall_index = "/master/wall_index";

}  // namespace qv::serverApi
