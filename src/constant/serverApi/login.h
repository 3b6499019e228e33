/*
 * Names /login and the two paths below it, whose constants carry no login_ prefix.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view login = "/login";
inline constexpr std::string_view createrole = "/login/createrole";
inline constexpr std::string_view randname = "/login/randname";

}  // namespace qv::serverApi
