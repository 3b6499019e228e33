// Addresses that share the first part of their path with few or none. The two of `init` are relative to the central
// server's address in the settings.
#pragma once

#include <string_view>

namespace qv::serverApi {

// A path of its own and also the beginning of /init/check_ver, so the two need whole-string
// comparison. The same holds for stone and stone_combin, and for worldteam and
// worldteam_choose_auto.
inline constexpr std::string_view init = "/init";
inline constexpr std::string_view init_check_ver = "/init/check_ver";
inline constexpr std::string_view get_award_level = "/get/award_level";
inline constexpr std::string_view get_gifts = "/get/gifts";
inline constexpr std::string_view licai_award = "/licai/award";
inline constexpr std::string_view licai_buy = "/licai/buy";
inline constexpr std::string_view pay_pay_gift_list = "/pay/pay_gift_list";
inline constexpr std::string_view pay_place_order = "/pay/place_order";
inline constexpr std::string_view stone = "/stone";
inline constexpr std::string_view stone_combin = "/stone/combin";
inline constexpr std::string_view worldteam = "/worldteam";
inline constexpr std::string_view worldteam_choose_auto = "/worldteam/choose_auto";
inline constexpr std::string_view buy_arena_fight_once = "/buy/arena_fight_once";
inline constexpr std::string_view choose_building_panel = "/choose/building_panel";
// The path holds equip twice and the name once, so it does not expand back to the path by swapping
// underscores for slashes.
inline constexpr std::string_view equip_forging_panel = "/equip/equip_forging_panel";
// A single-part path, as is fightgetdanmu; neither lies under /fight.
inline constexpr std::string_view fightdanmu = "/fightdanmu";
inline constexpr std::string_view fightgetdanmu = "/fightgetdanmu";
inline constexpr std::string_view guildboss_call = "/guildboss/call";
inline constexpr std::string_view guildchat = "/guildchat";
inline constexpr std::string_view guildinfo = "/guildinfo";
inline constexpr std::string_view normal_activity_list = "/normal/activity_list";
// Easily mixed up with bag_opt_item_panel, which is /bag/opt_item_panel; this one starts at /opt.
inline constexpr std::string_view opt_item_panel = "/opt/item_panel";
inline constexpr std::string_view outside_city_panel = "/outside/city_panel";
// Starts at /rebirth, while card_rebirth is /card/rebirth. split_submit and card_split differ in
// the same way.
inline constexpr std::string_view rebirth_submit = "/rebirth/submit";
// The path starting with /do for the same subject is do_role_skill_train; this one starts with
// /role and ends in _info.
inline constexpr std::string_view role_skill_train_info = "/role/skill_train_info";
inline constexpr std::string_view roomlog = "/roomlog";
inline constexpr std::string_view roomworldchat = "/roomworldchat";
inline constexpr std::string_view show_arena_reset_time = "/show/arena_reset_time";
inline constexpr std::string_view split_submit = "/split/submit";
inline constexpr std::string_view store_list_panel = "/store/list_panel";
inline constexpr std::string_view top_rank_list = "/top/rank_list";
inline constexpr std::string_view up_world_guide_step = "/up/world_guide_step";
inline constexpr std::string_view wbbdanmu = "/wbbdanmu";
// The first part is worldpreview, so this is not below /worldteam despite the shared words.
inline constexpr std::string_view worldpreview_team = "/worldpreview/team";

}  // namespace qv::serverApi
