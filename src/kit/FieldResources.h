// The five goods of the fields outside the city, in the order in which every screen lists them.
#pragma once

#include <array>

namespace qv {

struct FieldResource {
    int id;
    const char* name;
    const char* icon;
};

inline constexpr std::array<FieldResource, 5> kFieldResources{
    {{9, "粮食", "home/ico_money_9.png"},
     {5, "木材", "home/ico_money_5.png"},
     {6, "石材", "home/ico_money_6.png"},
     {7, "铁矿", "home/ico_money_7.png"},
     {8, "秘银", "home/ico_money_8.png"}}};

}  // namespace qv
