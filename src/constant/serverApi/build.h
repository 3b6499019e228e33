/*
 * Holds the request paths under /build, a different first part from /building. The two groups
 * share no path, so a constant from one cannot stand in for one from the other.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view build_building_queue_panel = "/build/building_queue_panel";
inline constexpr std::string_view build_do_forge_queue = "/build/do_forge_queue";
inline constexpr std::string_view build_forge_list_panel = "/build/forge_list_panel";
inline constexpr std::string_view build_science_main_panel = "/build/science_main_panel";
inline constexpr std::string_view build_science_tree_panel = "/build/science_tree_panel";
inline constexpr std::string_view build_science_upgrade_panel = "/build/science_upgrade_panel";

}  // namespace qv::serverApi
