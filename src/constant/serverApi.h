// Every operation of the servers by the name the client calls it by. Client and practice server share this list.
// Paths are relative to the host of the chosen game server.
#pragma once

#include <string_view>

namespace qv::serverApi {

// These two are relative to the central server's address in the settings.
inline constexpr std::string_view init = "/init";
inline constexpr std::string_view init_check_ver = "/init/check_ver";

inline constexpr std::string_view act_duobao = "/act/duobao";
inline constexpr std::string_view act_duobao_go = "/act/duobao_go";
inline constexpr std::string_view act_exam = "/act/exam";
inline constexpr std::string_view act_fanpai = "/act/fanpai";
inline constexpr std::string_view act_get_secret_box = "/act/get_secret_box";
inline constexpr std::string_view act_luopan = "/act/luopan";
inline constexpr std::string_view act_luopan_go = "/act/luopan_go";
inline constexpr std::string_view act_secret_box_info = "/act/secret_box_info";
inline constexpr std::string_view act_stage_clear_award = "/act/stage_clear_award";

inline constexpr std::string_view arena_arena_tips = "/arena/arena_tips";
inline constexpr std::string_view arena_do_refresh_arena = "/arena/do_refresh_arena";
inline constexpr std::string_view arena_index = "/arena/index";
inline constexpr std::string_view arena_team = "/arena/team";

inline constexpr std::string_view army_army_disband = "/army/army_disband";
inline constexpr std::string_view army_info_panel = "/army/army_info_panel";
inline constexpr std::string_view auto_army_panel = "/army/auto_army_panel";
inline constexpr std::string_view army_cure_panel = "/army/cure_panel";
inline constexpr std::string_view do_addarmy = "/army/do_addarmy";
inline constexpr std::string_view army_do_army_cure_money = "/army/do_army_cure_money";
inline constexpr std::string_view do_autoarmy = "/army/do_autoarmy";
inline constexpr std::string_view army_my_army_data = "/army/my_army_data";
inline constexpr std::string_view army_recruit_info = "/army/recruit_info";
inline constexpr std::string_view army_recruit_list = "/army/recruit_list";

inline constexpr std::string_view award_copy_award_once_info = "/award/copy_award_once_info";
inline constexpr std::string_view award_get_award_vip = "/award/get_award_vip";
inline constexpr std::string_view award_get_copy_award_once = "/award/get_copy_award_once";
inline constexpr std::string_view award_get_days_award = "/award/get_days_award";
inline constexpr std::string_view award_get_star_award = "/award/get_star_award";
inline constexpr std::string_view award_star_award_info = "/award/star_award_info";
inline constexpr std::string_view award_vip_award_list = "/award/vip_award_list";

inline constexpr std::string_view bag_list = "/bag/bag_list";
inline constexpr std::string_view choose_bag_list = "/bag/choose_bag_list";
inline constexpr std::string_view bag_item_sale = "/bag/item_sale";
inline constexpr std::string_view bag_opt_bag = "/bag/opt_bag";
inline constexpr std::string_view bag_opt_item_panel = "/bag/opt_item_panel";
inline constexpr std::string_view refresh_ap_panel = "/bag/refresh_ap_panel";
inline constexpr std::string_view bag_rename = "/bag/rename";
inline constexpr std::string_view bag_rename_panl = "/bag/rename_panl";

inline constexpr std::string_view build_building_queue_panel = "/build/building_queue_panel";
inline constexpr std::string_view build_do_forge_queue = "/build/do_forge_queue";
inline constexpr std::string_view build_forge_list_panel = "/build/forge_list_panel";
inline constexpr std::string_view build_science_main_panel = "/build/science_main_panel";
inline constexpr std::string_view build_science_tree_panel = "/build/science_tree_panel";
inline constexpr std::string_view build_science_upgrade_panel = "/build/science_upgrade_panel";

inline constexpr std::string_view building_building_tips = "/building/building_tips";
inline constexpr std::string_view building_do_use_free = "/building/do_use_free";
inline constexpr std::string_view building_equip_forge_info = "/building/equip_forge_info";
inline constexpr std::string_view building_guide = "/building/guide";
inline constexpr std::string_view building_levelup = "/building/levelup";
inline constexpr std::string_view building_queue_finish = "/building/queue_finish";
inline constexpr std::string_view building_queue_list = "/building/queue_list";
inline constexpr std::string_view building_queue_upspeed_shop = "/building/queue_upspeed_shop";
inline constexpr std::string_view building_science_tips = "/building/science_tips";

inline constexpr std::string_view card_add_qty = "/card/add_qty";
inline constexpr std::string_view card_equip_info = "/card/card_equip_info";
inline constexpr std::string_view card_evolve_info = "/card/card_evolve_info";
inline constexpr std::string_view cardinfo = "/card/card_info";
inline constexpr std::string_view card_qty_info = "/card/card_qty_info";
inline constexpr std::string_view card_upequip_info = "/card/card_upequip_info";
inline constexpr std::string_view card_upgrade_info = "/card/card_upgrade_info";
inline constexpr std::string_view card_do_active = "/card/do_active";
inline constexpr std::string_view card_do_active_equip_auto = "/card/do_active_equip_auto";
inline constexpr std::string_view card_do_active_equip_master = "/card/do_active_equip_master";
inline constexpr std::string_view card_do_evolve = "/card/do_evolve";
inline constexpr std::string_view card_do_lock_equip_master = "/card/do_lock_equip_master";
inline constexpr std::string_view card_do_off = "/card/do_off";
inline constexpr std::string_view card_do_off_equip_auto = "/card/do_off_equip_auto";
inline constexpr std::string_view do_off_equip_stone = "/card/do_off_equip_stone";
inline constexpr std::string_view card_do_replace_equip_master = "/card/do_replace_equip_master";
inline constexpr std::string_view card_do_replace_equip_master_op = "/card/do_replace_equip_master_op";
inline constexpr std::string_view do_stone_better = "/card/do_stone_better";
inline constexpr std::string_view do_upequip = "/card/do_upequip";
inline constexpr std::string_view card_do_upequip_auto = "/card/do_upequip_auto";
inline constexpr std::string_view do_upgrade = "/card/do_upgrade";
inline constexpr std::string_view card_evolve_choose_stuff = "/card/evolve_choose_stuff";
inline constexpr std::string_view card_hero_info = "/card/hero_info";
inline constexpr std::string_view hero_list = "/card/hero_list";
inline constexpr std::string_view card_rebirth = "/card/rebirth";
inline constexpr std::string_view card_split = "/card/split";
inline constexpr std::string_view up_hero_remind = "/card/up_hero_remind";

inline constexpr std::string_view do_army_cure = "/do/army_cure";
inline constexpr std::string_view do_army_recruit = "/do/army_recruit";
inline constexpr std::string_view do_queue_speedup = "/do/queue_speedup";
inline constexpr std::string_view do_refresh_hero = "/do/refresh_hero";
inline constexpr std::string_view do_role_skill_train = "/do/role_skill_train";

inline constexpr std::string_view fight_arena_fight = "/fight/arena_fight";
inline constexpr std::string_view fight_result = "/fight/fight_result";
inline constexpr std::string_view fight_stage_copy = "/fight/stage_copy";
inline constexpr std::string_view fight_stage_normal = "/fight/stage_normal";
inline constexpr std::string_view fight_sweep_copy = "/fight/sweep_copy";
inline constexpr std::string_view fight_sweep_normal = "/fight/sweep_normal";

inline constexpr std::string_view game_do_team_swap = "/game/do_team_swap";
inline constexpr std::string_view stage_copy_info = "/game/stage_copy_info";
inline constexpr std::string_view stage_copy_list = "/game/stage_copy_list";
inline constexpr std::string_view stage_copy_sub_list = "/game/stage_copy_sub_list";
inline constexpr std::string_view stage_index = "/game/stage_index";
inline constexpr std::string_view stage_normal_info = "/game/stage_normal_info";
inline constexpr std::string_view stage_normal_list = "/game/stage_normal_list";
inline constexpr std::string_view stage_normal_sub_list = "/game/stage_normal_sub_list";
inline constexpr std::string_view game_team = "/game/team";

inline constexpr std::string_view get_award_level = "/get/award_level";
inline constexpr std::string_view get_gifts = "/get/gifts";

inline constexpr std::string_view guild_apply_guild = "/guild/apply_guild";
inline constexpr std::string_view guild_apply_list = "/guild/apply_list";
inline constexpr std::string_view guild_boss_call_info = "/guild/boss_call_info";
inline constexpr std::string_view guild_boss_call_list = "/guild/boss_call_list";
inline constexpr std::string_view guild_confirm_do_boss_call = "/guild/confirm_do_boss_call";
inline constexpr std::string_view guild_create_guild = "/guild/create_guild";
inline constexpr std::string_view guild_create_guild_panel = "/guild/create_guild_panel";
inline constexpr std::string_view guild_do_guild_science_upgrade = "/guild/do_guild_science_upgrade";
inline constexpr std::string_view guild_do_manager_apply = "/guild/do_manager_apply";
inline constexpr std::string_view guild_do_mark_guild_scince = "/guild/do_mark_guild_scince";
inline constexpr std::string_view guild_do_quit_guild = "/guild/do_quit_guild";
inline constexpr std::string_view guild_find_guild = "/guild/find_guild";
inline constexpr std::string_view guild_find_user = "/guild/find_user";
inline constexpr std::string_view guild_get_guild_authority_table = "/guild/get_guild_authority_table";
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
inline constexpr std::string_view guild_index = "/guild/index";
inline constexpr std::string_view guild_join_guild = "/guild/join_guild";
inline constexpr std::string_view guild_member_list = "/guild/member_list";
inline constexpr std::string_view guild_scince_donate_rank = "/guild/scince_donate_rank";
inline constexpr std::string_view guild_send_mail = "/guild/send_mail";
inline constexpr std::string_view guild_update_guild = "/guild/update_guild";

inline constexpr std::string_view licai_award = "/licai/award";
inline constexpr std::string_view licai_buy = "/licai/buy";

inline constexpr std::string_view login = "/login";
inline constexpr std::string_view createrole = "/login/createrole";
inline constexpr std::string_view randname = "/login/randname";

inline constexpr std::string_view main_index = "/main/index";
inline constexpr std::string_view main_master_info = "/main/master_info";
inline constexpr std::string_view main_master_manor_info = "/main/master_manor_info";
inline constexpr std::string_view main_master_more_info = "/main/master_more_info";
inline constexpr std::string_view main_task_list = "/main/task_list";
inline constexpr std::string_view main_task_point_award = "/main/task_point_award";
inline constexpr std::string_view main_task_point_box = "/main/task_point_box";
inline constexpr std::string_view main_update_user_info = "/main/update_user_info";

inline constexpr std::string_view master_appoint_hero = "/master/appoint_hero";
inline constexpr std::string_view master_magic_panel = "/master/magic_panel";
inline constexpr std::string_view master_master_addition = "/master/master_addition";
inline constexpr std::string_view master_parliament_index = "/master/parliament_index";
inline constexpr std::string_view master_put_out_fire = "/master/put_out_fire";
inline constexpr std::string_view master_wall_choose_hero_panel = "/master/wall_choose_hero_panel";
inline constexpr std::string_view master_wall_index = "/master/wall_index";

inline constexpr std::string_view message_delete = "/message/delete";
inline constexpr std::string_view message_do_delete_all_read_message = "/message/do_delete_all_read_message";
inline constexpr std::string_view message_do_get_all_message_award = "/message/do_get_all_message_award";
inline constexpr std::string_view message_index = "/message/index";
inline constexpr std::string_view message_message_info = "/message/message_info";
inline constexpr std::string_view message_sendmsg = "/message/sendmsg";

inline constexpr std::string_view pay_pay_gift_list = "/pay/pay_gift_list";
inline constexpr std::string_view pay_place_order = "/pay/place_order";

inline constexpr std::string_view do_recruit_hero = "/recruit/do_recruit";
inline constexpr std::string_view recruit_do_recruit_free = "/recruit/do_recruit_free";
inline constexpr std::string_view recruit_do_recruit_free_cancel = "/recruit/do_recruit_free_cancel";
inline constexpr std::string_view recruit_do_recruit_free_get = "/recruit/do_recruit_free_get";
inline constexpr std::string_view recruit_hero_tips = "/recruit/hero_tips";
inline constexpr std::string_view recruit_recruit_hero_lock = "/recruit/recruit_hero_lock";
inline constexpr std::string_view recruit_hero_panel = "/recruit/recruit_panel";
inline constexpr std::string_view recruit_preview = "/recruit/recruit_preview";
inline constexpr std::string_view recruit_recruit_tips = "/recruit/recruit_tips";

inline constexpr std::string_view room_do_share = "/room/do_share";
inline constexpr std::string_view room_report_info = "/room/report_info";
inline constexpr std::string_view room_zhanxing_info = "/room/zhanxing_info";

inline constexpr std::string_view shop_buy = "/shop/buy";
inline constexpr std::string_view shop_click_add_guide_source = "/shop/click_add_guide_source";
inline constexpr std::string_view shop_do_war_market_x_refresh = "/shop/do_war_market_x_refresh";
inline constexpr std::string_view shop_exchange_card = "/shop/exchange_card";
inline constexpr std::string_view shop_guild_shop_exec = "/shop/guild_shop_exec";
inline constexpr std::string_view shop_info = "/shop/info";
inline constexpr std::string_view shop_market_arena = "/shop/market_arena";
inline constexpr std::string_view shop_market_from = "/shop/market_from";
inline constexpr std::string_view shop_market_guild = "/shop/market_guild";
inline constexpr std::string_view shop_product = "/shop/product";
inline constexpr std::string_view fight_skip = "/shop/use_skip_fight";
inline constexpr std::string_view shop_war_market_exchange = "/shop/war_market_exchange";
inline constexpr std::string_view shop_war_market_lock = "/shop/war_market_lock";
inline constexpr std::string_view shop_war_market_x = "/shop/war_market_x";

inline constexpr std::string_view stone = "/stone";
inline constexpr std::string_view stone_combin = "/stone/combin";

inline constexpr std::string_view world_addfav = "/world/addfav";
inline constexpr std::string_view world_arrived_team = "/world/arrived_team";
inline constexpr std::string_view world_build_team = "/world/build_team";
inline constexpr std::string_view world_datainfo = "/world/datainfo";
inline constexpr std::string_view world_delfav = "/world/delfav";
inline constexpr std::string_view world_do_world_recruit = "/world/do_world_recruit";
inline constexpr std::string_view world_fav = "/world/fav";
inline constexpr std::string_view world_help_list = "/world/help_list";
inline constexpr std::string_view world_help_member_info = "/world/help_member_info";
inline constexpr std::string_view world_init_map = "/world/init_map";
inline constexpr std::string_view world_map = "/world/map";
inline constexpr std::string_view world_move = "/world/move";
inline constexpr std::string_view world_movehome = "/world/movehome";
inline constexpr std::string_view world_refresh = "/world/refresh";
inline constexpr std::string_view world_show_fav = "/world/show_fav";
inline constexpr std::string_view world_sync_init_map = "/world/sync_init_map";
inline constexpr std::string_view world_war_list = "/world/war_list";
inline constexpr std::string_view world_war_mass_list = "/world/war_mass_list";
inline constexpr std::string_view world_war_mass_member_info = "/world/war_mass_member_info";
inline constexpr std::string_view world_world_act_about_local = "/world/world_act_about_local";
inline constexpr std::string_view world_world_recruit_list_panel = "/world/world_recruit_list_panel";

inline constexpr std::string_view worldteam = "/worldteam";
inline constexpr std::string_view worldteam_choose_auto = "/worldteam/choose_auto";

inline constexpr std::string_view World_delete_gboss = "/World/delete_gboss";
inline constexpr std::string_view buy_arena_fight_once = "/buy/arena_fight_once";
inline constexpr std::string_view choose_building_panel = "/choose/building_panel";
inline constexpr std::string_view equip_forging_panel = "/equip/equip_forging_panel";
inline constexpr std::string_view fightdanmu = "/fightdanmu";
inline constexpr std::string_view fightgetdanmu = "/fightgetdanmu";
inline constexpr std::string_view guildboss_call = "/guildboss/call";
inline constexpr std::string_view guildchat = "/guildchat";
inline constexpr std::string_view guildinfo = "/guildinfo";
inline constexpr std::string_view normal_activity_list = "/normal/activity_list";
inline constexpr std::string_view opt_item_panel = "/opt/item_panel";
inline constexpr std::string_view outside_city_panel = "/outside/city_panel";
inline constexpr std::string_view rebirth_submit = "/rebirth/submit";
inline constexpr std::string_view role_skill_train_info = "/role/skill_train_info";
inline constexpr std::string_view roomlog = "/roomlog";
inline constexpr std::string_view roomworldchat = "/roomworldchat";
inline constexpr std::string_view show_arena_reset_time = "/show/arena_reset_time";
inline constexpr std::string_view split_submit = "/split/submit";
inline constexpr std::string_view store_list_panel = "/store/list_panel";
inline constexpr std::string_view top_rank_list = "/top/rank_list";
inline constexpr std::string_view up_world_guide_step = "/up/world_guide_step";
inline constexpr std::string_view wbbdanmu = "/wbbdanmu";
inline constexpr std::string_view worldpreview_team = "/worldpreview/team";

// Message types of the long connection.
inline constexpr int socket_login = 1001;
inline constexpr int socket_login_back = 1002;
inline constexpr int socket_ping = 1003;
inline constexpr int socket_ping_back = 1004;
inline constexpr int socket_userData_back = 1010;
inline constexpr int PK_ClientWorldNotify = 1011;
inline constexpr int socket_unionWar = 1012;
inline constexpr int socket_wordlobby_back = 1020;
inline constexpr int socket_ghmessagechat_back = 1021;
inline constexpr int socket_sysmessgaechat_back = 1022;
inline constexpr int socket_world_relogin = 1030;
inline constexpr int socket_worldlogin_back = 1031;
inline constexpr int socket_worldlogout = 1032;
inline constexpr int socket_worldlogout_back = 1033;
inline constexpr int socket_worldmovehome_back = 1034;
inline constexpr int socket_worldupStatus_back = 1035;
inline constexpr int socket_worldqueue_back = 1036;
inline constexpr int PK_ClientGuildMassIn = 1040;
inline constexpr int PK_ClientGuildMassOut = 1041;
inline constexpr int PK_PushWorldMassNotify = 1042;

}  // namespace qv::serverApi
