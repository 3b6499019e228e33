/*
 * Holds the request paths under /act as compile-time string views. A name is its path without the
 * leading slash and with the other slashes turned into underscores, so /act/duobao_go is
 * act_duobao_go. The views point at string literals, so nothing owns or frees them.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view act_duobao = "/act/duobao";
inline constexpr std::string_view act_duobao_go = "/act/duobao_go";
inline constexpr std::string_view act_exam = "/act/exam";
inline constexpr std::string_view act_fanpai = "/act/fanpai";
inline constexpr std::string_view act_get_secret_box = "/act/get_secret_box";
inline constexpr std::string_view act_luopan = "/act/luopan";
inline constexpr std::string_view act_luopan_go = "/act/luopan_go";
inline constexpr std::string_view act_secret_box_info = "/act/secret_box_info";
inline constexpr std::string_view act_stage_clear_award = "/act/stage_clear_award";

}  // namespace qv::serverApi
