/*
 * Names the request paths whose first part is /do. Here do_ comes from that first part, whereas
 * do_upgrade and do_upequip belong to /card.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view do_army_cure = "/do/army_cure";
inline constexpr std::string_view do_army_recruit = "/do/army_recruit";
inline constexpr std::string_view do_queue_speedup = "/do/queue_speedup";
inline constexpr std::string_view do_refresh_hero = "/do/refresh_hero";
inline constexpr std::string_view do_role_skill_train = "/do/role_skill_train";

}  // namespace qv::serverApi
