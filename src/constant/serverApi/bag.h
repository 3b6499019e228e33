/*
 * Names the request paths under /bag, with the group word kept in front except where noted below.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view bag_list = "/bag/bag_list";
// No bag_ prefix here, though the path still starts with /bag; the same holds for
// refresh_ap_panel.
inline constexpr std::string_view choose_bag_list = "/bag/choose_bag_list";
inline constexpr std::string_view bag_item_sale = "/bag/item_sale";
inline constexpr std::string_view bag_opt_bag = "/bag/opt_bag";
inline constexpr std::string_view bag_opt_item_panel = "/bag/opt_item_panel";
inline constexpr std::string_view refresh_ap_panel = "/bag/refresh_ap_panel";
inline constexpr std::string_view bag_rename = "/bag/rename";
inline constexpr std::string_view bag_rename_panl = "/bag/rename_panl";

}  // namespace qv::serverApi
