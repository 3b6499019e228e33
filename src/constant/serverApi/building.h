/*
 * Names the request paths under /building. The constants share one namespace with those of the
 * other groups, so a new name has to be unique across all of them; the building_ prefix keeps
 * queue_list or guide from clashing with another group.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view building_building_tips = "/building/building_tips";
inline constexpr std::string_view building_do_use_free = "/building/do_use_free";
inline constexpr std::string_view building_equip_forge_info = "/building/equip_forge_info";
inline constexpr std::string_view building_guide = "/building/guide";
inline constexpr std::string_view building_levelup = "/building/levelup";
inline constexpr std::string_view building_queue_finish = "/building/queue_finish";
inline constexpr std::string_view building_queue_list = "/building/queue_list";
inline constexpr std::string_view building_queue_upspeed_shop = "/building/queue_upspeed_shop";
inline constexpr std::string_view building_science_tips = "/building/science_tips";

}  // namespace qv::serverApi
