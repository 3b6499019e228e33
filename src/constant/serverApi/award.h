/*
 * Lists the request paths under /award as views of string literals, usable in constant
 * expressions. Being inline, a constant is one object across the program even when several source
 * files include the header.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view award_copy_award_once_info = "/award/copy_award_once_info";
inline constexpr std::string_view award_get_award_vip = "/award/get_award_vip";
inline constexpr std::string_view award_get_copy_award_once = "/award/get_copy_award_once";
inline constexpr std::string_view award_get_days_award = "/award/get_days_award";
inline constexpr std::string_view award_get_star_award = "/award/get_star_award";
inline constexpr std::string_view award_star_award_info = "/award/star_award_info";
inline constexpr std::string_view award_vip_award_list = "/award/vip_award_list";

}  // namespace qv::serverApi
