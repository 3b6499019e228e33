#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view do_recruit_hero = "/recruit/do_recruit";
inline constexpr std::string_view recruit_do_recruit_free = "/recruit/do_recruit_free";
inline constexpr std::string_view recruit_do_recruit_free_cancel = "/recruit/do_recruit_free_cancel";
inline constexpr std::string_view recruit_do_recruit_free_get = "/recruit/do_recruit_free_get";
inline constexpr std::string_view recruit_hero_tips = "/recruit/hero_tips";
inline constexpr std::string_view recruit_recruit_hero_lock = "/recruit/recruit_hero_lock";
inline constexpr std::string_view recruit_hero_panel = "/recruit/recruit_panel";
inline constexpr std::string_view recruit_preview = "/recruit/recruit_preview";
inline constexpr std::string_view recruit_recruit_tips = "/recruit/recruit_tips";

}  // namespace qv::serverApi
