/*
 * Names the request paths under /guild, the longest group after none but itself in this set of
 * constants. Here every name follows its path exactly, slashes becoming underscores, so a name can
 * be worked out from the path and back.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view guild_apply_guild = "/guild/apply_guild";
inline constexpr std::string_view guild_apply_list = "/guild/apply_list";
// The boss call paths of this group differ from guildboss_call, whose path is /guildboss/call and
// so has another first part.
inline constexpr std::string_view guild_boss_call_info = "/guild/boss_call_info";
inline constexpr std::string_view guild_boss_call_list = "/guild/boss_call_list";
inline constexpr std::string_view guild_confirm_do_boss_call = "/guild/confirm_do_boss_call";
// This path is the beginning of the next one, /guild/create_guild_panel. Code that matches by
// prefix would take the panel request for this one, so compare the full string.
inline constexpr std::string_view guild_create_guild = "/guild/create_guild";
inline constexpr std::string_view guild_create_guild_panel = "/guild/create_guild_panel";
inline constexpr std::string_view guild_do_guild_science_upgrade = "/guild/do_guild_science_upgrade";
inline constexpr std::string_view guild_do_manager_apply = "/guild/do_manager_apply";
// The spelling scince is part of the path string, as in guild_scince_donate_rank, while other
// paths here have science; a search for one spelling misses the other.
inline constexpr std::string_view guild_do_mark_guild_scince = "/guild/do_mark_guild_scince";
inline constexpr std::string_view guild_do_quit_guild = "/guild/do_quit_guild";
inline constexpr std::string_view guild_find_guild = "/guild/find_guild";
inline constexpr std::string_view guild_find_user = "/guild/find_user";
inline constexpr std::string_view guild_get_guild_authority_table = "/guild/get_guild_authority_table";
// The doubled guild comes from a last path part that itself starts with guild_:
// /guild/guild_boss_info becomes guild_guild_boss_info.
inline constexpr std::string_view guild_guild_boss_info = "/guild/guild_boss_info";
inline constexpr std::string_view guild_guild_boss_science_pannel = "/guild/guild_boss_science_pannel";
inline constexpr std::string_view guild_guild_box_award_pannel = "/guild/guild_box_award_pannel";
inline constexpr std::string_view guild_guild_box_award_upspeed_pannel = "/guild/guild_box_award_upspeed_pannel";
inline constexpr std::string_view guild_guild_exec_buy_log = "/guild/guild_exec_buy_log";
inline constexpr std::string_view guild_guild_invite = "/guild/guild_invite";
inline constexpr std::string_view guild_guild_invite_check = "/guild/guild_invite_check";
inline constexpr std::string_view guild_guild_list = "/guild/guild_list";
inline constexpr std::string_view guild_guild_science_panel = "/guild/guild_science_panel";
inline constexpr std::string_view guild_guild_send_box_award = "/guild/guild_send_box_award";
// Unlike guildinfo and guildchat, which are single-part paths, this one has the group and a last
// part.
inline constexpr std::string_view guild_index = "/guild/index";
inline constexpr std::string_view guild_join_guild = "/guild/join_guild";
inline constexpr std::string_view guild_member_list = "/guild/member_list";
inline constexpr std::string_view guild_scince_donate_rank = "/guild/scince_donate_rank";
inline constexpr std::string_view guild_send_mail = "/guild/send_mail";
inline constexpr std::string_view guild_update_guild = "/guild/update_guild";

}  // namespace qv::serverApi
