#pragma once

#include <string_view>

namespace qv::serverApi {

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

}  // namespace qv::serverApi
