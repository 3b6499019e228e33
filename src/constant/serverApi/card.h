/*
 * Collects the request paths under /card. Names take three forms: the path with slashes as
 * underscores, the same with a doubled card written once, and the last path part alone without
 * card_. The string decides what is requested, so check it when choosing between similar names.
 */
#pragma once

#include <string_view>

namespace qv::serverApi {

inline constexpr std::string_view card_add_qty = "/card/add_qty";
// Stands for /card/card_equip_info, so the doubled word is written once. A later path
// /card/equip_info would need another name, since this one is taken.
inline constexpr std::string_view card_equip_info = "/card/card_equip_info";
inline constexpr std::string_view card_evolve_info = "/card/card_evolve_info";
// Written without an underscore, unlike card_qty_info beside it.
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
// Last path part only, while its neighbours keep card_.
inline constexpr std::string_view do_off_equip_stone = "/card/do_off_equip_stone";
inline constexpr std::string_view card_do_replace_equip_master = "/card/do_replace_equip_master";
inline constexpr std::string_view card_do_replace_equip_master_op = "/card/do_replace_equip_master_op";
inline constexpr std::string_view do_stone_better = "/card/do_stone_better";
// The path is also the beginning of card_do_upequip_auto, so tell the two apart by whole-string
// comparison, not by prefix.
inline constexpr std::string_view do_upequip = "/card/do_upequip";
inline constexpr std::string_view card_do_upequip_auto = "/card/do_upequip_auto";
inline constexpr std::string_view do_upgrade = "/card/do_upgrade";
inline constexpr std::string_view card_evolve_choose_stuff = "/card/evolve_choose_stuff";
inline constexpr std::string_view card_hero_info = "/card/hero_info";
inline constexpr std::string_view hero_list = "/card/hero_list";
inline constexpr std::string_view card_rebirth = "/card/rebirth";
inline constexpr std::string_view card_split = "/card/split";
inline constexpr std::string_view up_hero_remind = "/card/up_hero_remind";

}  // namespace qv::serverApi
