/*
 * Names the request paths under /game.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view game_do_team_swap = "/game/do_team_swap";
// The names beginning with stage_ leave out the game_ prefix, so stage_index is /game/index's
// neighbour /game/stage_index, while game_team and game_do_team_swap keep it.
inline constexpr std::string_view stage_copy_info = "/game/stage_copy_info";
inline constexpr std::string_view stage_copy_list = "/game/stage_copy_list";
inline constexpr std::string_view stage_copy_sub_list = "/game/stage_copy_sub_list";
inline constexpr std::string_view stage_index = "/game/stage_index";
inline constexpr std::string_view stage_normal_info = "/game/stage_normal_info";
inline constexpr std::string_view stage_normal_list = "/game/stage_normal_list";
inline constexpr std::string_view stage_normal_sub_list = "/game/stage_normal_sub_list";
inline constexpr std::string_view game_team = "/game/team";

}  // namespace qv::serverApi
