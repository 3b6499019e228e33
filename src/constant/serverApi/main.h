/*
 * Names the request paths under /main. Several contain master after the group, as in
 * /main/master_info, and these are separate from the paths that start with /master, whose
 * constants begin with master_ directly.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view main_index = "/main/index";
inline constexpr std::string_view main_master_info = "/main/master_info";
inline constexpr std::string_view main_master_manor_info = "/main/master_manor_info";
inline constexpr std::string_view main_master_more_info = "/main/master_more_info";
inline constexpr std::string_view main_task_list = "/main/task_list";
inline constexpr std::string_view main_task_point_award = "/main/task_point_award";
inline constexpr std::string_view main_task_point_box = "/main/task_point_box";
inline constexpr std::string_view main_update_user_info = "/main/update_user_info";

}  // namespace qv::serverApi
