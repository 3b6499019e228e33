#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view world_addfav = "/world/addfav";
inline constexpr std::string_view world_arrived_team = "/world/arrived_team";
inline constexpr std::string_view world_build_team = "/world/build_team";
inline constexpr std::string_view world_datainfo = "/world/datainfo";
inline constexpr std::string_view world_delfav = "/world/delfav";
inline constexpr std::string_view world_do_world_recruit = "/world/do_world_recruit";
inline constexpr std::string_view world_fav = "/world/fav";
inline constexpr std::string_view world_help_list = "/world/help_list";
inline constexpr std::string_view world_help_member_info = "/world/help_member_info";
inline constexpr std::string_view world_init_map = "/world/init_map";
inline constexpr std::string_view world_map = "/world/map";
inline constexpr std::string_view world_move = "/world/move";
inline constexpr std::string_view world_movehome = "/world/movehome";
inline constexpr std::string_view world_refresh = "/world/refresh";
inline constexpr std::string_view world_show_fav = "/world/show_fav";
inline constexpr std::string_view world_sync_init_map = "/world/sync_init_map";
inline constexpr std::string_view world_war_list = "/world/war_list";
inline constexpr std::string_view world_war_mass_list = "/world/war_mass_list";
inline constexpr std::string_view world_war_mass_member_info = "/world/war_mass_member_info";
inline constexpr std::string_view world_world_act_about_local = "/world/world_act_about_local";
inline constexpr std::string_view world_world_recruit_list_panel = "/world/world_recruit_list_panel";
inline constexpr std::string_view World_delete_gboss = "/World/delete_gboss";

}  // namespace qv::serverApi
