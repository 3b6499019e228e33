/*
 * Gives the request paths under /arena as constants; arena_arena_tips doubles the word because
 * both path parts contain it.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view arena_arena_tips = "/arena/arena_tips";
inline constexpr std::string_view arena_do_refresh_arena = "/arena/do_refresh_arena";
inline constexpr std::string_view arena_index = "/arena/index";
inline constexpr std::string_view arena_team = "/arena/team";

}  // namespace qv::serverApi
