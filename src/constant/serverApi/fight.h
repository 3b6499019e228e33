/*
 * Names the request paths under /fight; both the stage and the sweep paths come in a copy and a
 * normal form.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view fight_arena_fight = "/fight/arena_fight";
// The path holds fight twice, but the name holds it once.
inline constexpr std::string_view fight_result = "/fight/fight_result";
inline constexpr std::string_view fight_stage_copy = "/fight/stage_copy";
inline constexpr std::string_view fight_stage_normal = "/fight/stage_normal";
inline constexpr std::string_view fight_sweep_copy = "/fight/sweep_copy";
inline constexpr std::string_view fight_sweep_normal = "/fight/sweep_normal";

}  // namespace qv::serverApi
