// Names of the countdowns in the one-second timer table.
#pragma once

#include <string_view>

namespace qv::timeSys {

inline constexpr std::string_view KEY_MAGIC_MARKET = "key_magic_market";
inline constexpr std::string_view KEY_BUIDING = "key_buiding";
inline constexpr std::string_view RES_BUILD = "key_res_build";
inline constexpr std::string_view KEY_ARENA_TIME = "key_arena_time";
inline constexpr std::string_view KEY_RCRUIT_ARMY = "key_recruit_army";
inline constexpr std::string_view KEY_RECRUIT_ARMY_RELOAD = "key_recruit_army_reload";
inline constexpr std::string_view KEY_HOME_BUIDING_TIME = "key_home_buiding_time";
inline constexpr std::string_view KEY_QUEUE_POP_TIME = "key_queue_pop_time";
inline constexpr std::string_view KEY_QUEUE_COUNTDOWN_DATA = "key_queue_countdown_data";
inline constexpr std::string_view KEY_RESOURCE_DATA = "key_resource_data";
inline constexpr std::string_view KEY_BUIDING_SPEED = "key_buiding_speed";
inline constexpr std::string_view KEY_BUIDING_ONE_M_RELOAD = "key_buiding_one_m_reload";
inline constexpr std::string_view KEY_BLACK_SMITH = "key_black_smith";
inline constexpr std::string_view KEY_BLACK_SMITH_TIME = "key_black_smith_time";
inline constexpr std::string_view KEY_RESEARCH_TIME = "key_research_time";
inline constexpr std::string_view KEY_RESEARCH_MAP_TIME = "key_research_map_time";
inline constexpr std::string_view KEY_RESEARCH_POP_TIME = "key_research_pop_time";
inline constexpr std::string_view KEY_RESEARCH_MIAN_TIME = "key_research_mian_time";
inline constexpr std::string_view KEY_QUEUE_TIME = "key_queue_time";
inline constexpr std::string_view KEY_CLIENT_NOTIFY = "key_client_notify";
inline constexpr std::string_view KEY_MYSTERYSHOP_TIME = "key_MySteryShop_time";
inline constexpr std::string_view KEY_AP1_RECOVERY = "key_ap1_recovery";
inline constexpr std::string_view KEY_AP2_RECOVERY = "key_ap2_recovery";
inline constexpr std::string_view KEY_WALL_DEFENCE_RECOVERY = "key_wall_defence_recovery";
inline constexpr std::string_view KEY_LOGIN_AWARD = "key_login_award";
inline constexpr std::string_view KEY_UNKNOWN_BOX = "key_unknown_box";
inline constexpr std::string_view KEY_CURE_ARMY_TIME = "key_cure_army_time";
inline constexpr std::string_view KEY_SKILL_BOOK_TIME = "key_skillbook_time";
inline constexpr std::string_view KEY_SKILL_BOOK_VIEW_TIME = "key_skillbook_view_time";
inline constexpr std::string_view KEY_REMIND_ADDITION = "key_remind_addition";

}  // namespace qv::timeSys
