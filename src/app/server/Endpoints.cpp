#include "app/server/Endpoints.h"

#include <algorithm>
#include <utility>

#include "constant/serverApi/army.h"
#include "constant/serverApi/bag.h"
#include "constant/serverApi/card.h"
#include "constant/serverApi/fight.h"
#include "constant/serverApi/game.h"
#include "constant/serverApi/login.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/recruit.h"
#include "constant/serverApi/shop.h"

namespace qv {

namespace {

// Whose path is not simply the key with its first "_" turned into "/".
constexpr std::pair<std::string_view, std::string_view> kOthers[] = {
    {"army_info_panel", serverApi::army_info_panel},
    {"auto_army_panel", serverApi::auto_army_panel},
    {"bag_list", serverApi::bag_list},
    {"card_equip_info", serverApi::card_equip_info},
    {"card_evolve_info", serverApi::card_evolve_info},
    {"card_qty_info", serverApi::card_qty_info},
    {"card_upequip_info", serverApi::card_upequip_info},
    {"card_upgrade_info", serverApi::card_upgrade_info},
    {"cardinfo", serverApi::cardinfo},
    {"choose_bag_list", serverApi::choose_bag_list},
    {"createrole", serverApi::createrole},
    {"do_addarmy", serverApi::do_addarmy},
    {"do_autoarmy", serverApi::do_autoarmy},
    {"do_off_equip_stone", serverApi::do_off_equip_stone},
    {"do_recruit_hero", serverApi::do_recruit_hero},
    {"do_stone_better", serverApi::do_stone_better},
    {"do_upequip", serverApi::do_upequip},
    {"do_upgrade", serverApi::do_upgrade},
    {"equip_forging_panel", serverApi::equip_forging_panel},
    {"fight_result", serverApi::fight_result},
    {"fight_skip", serverApi::fight_skip},
    {"hero_list", serverApi::hero_list},
    {"randname", serverApi::randname},
    {"recruit_hero_panel", serverApi::recruit_hero_panel},
    {"recruit_preview", serverApi::recruit_preview},
    {"refresh_ap_panel", serverApi::refresh_ap_panel},
    {"stage_copy_info", serverApi::stage_copy_info},
    {"stage_copy_list", serverApi::stage_copy_list},
    {"stage_copy_sub_list", serverApi::stage_copy_sub_list},
    {"stage_index", serverApi::stage_index},
    {"stage_normal_info", serverApi::stage_normal_info},
    {"stage_normal_list", serverApi::stage_normal_list},
    {"stage_normal_sub_list", serverApi::stage_normal_sub_list},
    {"up_hero_remind", serverApi::up_hero_remind},
};

}  // namespace

std::string endpointPath(std::string_view url) {
    if (url.find('/') != std::string_view::npos) return (url.starts_with('/') ? "" : "/") + std::string(url);
    const auto other = std::ranges::find(kOthers, url, &std::pair<std::string_view, std::string_view>::first);
    if (other != std::end(kOthers)) return std::string(other->second);
    std::string path(url);
    if (const std::size_t room = path.find('_'); room != std::string::npos) path[room] = '/';
    return "/" + path;
}

}  // namespace qv
