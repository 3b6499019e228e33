// Kinds of money and goods, as the server numbers them.
#pragma once

namespace qv::moneySys {

inline constexpr int kGold = 1;
inline constexpr int kGems = 3;
inline constexpr int kWarStars = 4;
inline constexpr int kWood = 5;
inline constexpr int kStone = 6;
inline constexpr int kIron = 7;
inline constexpr int kMithril = 8;
inline constexpr int kFood = 9;
inline constexpr int kCredit = 50;  // for services to the guild

}  // namespace qv::moneySys
