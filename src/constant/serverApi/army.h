/*
 * Names the request paths under /army. Some constants drop the group word from the front, so look
 * up a path by its string rather than by a name built from it.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view army_army_disband = "/army/army_disband";
// The repeated word is written once here, unlike in army_army_disband above.
inline constexpr std::string_view army_info_panel = "/army/army_info_panel";
inline constexpr std::string_view auto_army_panel = "/army/auto_army_panel";
inline constexpr std::string_view army_cure_panel = "/army/cure_panel";
inline constexpr std::string_view do_addarmy = "/army/do_addarmy";
inline constexpr std::string_view army_do_army_cure_money = "/army/do_army_cure_money";
inline constexpr std::string_view do_autoarmy = "/army/do_autoarmy";
inline constexpr std::string_view army_my_army_data = "/army/my_army_data";
inline constexpr std::string_view army_recruit_info = "/army/recruit_info";
inline constexpr std::string_view army_recruit_list = "/army/recruit_list";

}  // namespace qv::serverApi
