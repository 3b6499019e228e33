// A lord who has settled in: all doors are open to him, he has four heroes with their men, full stores and something of
// everything, and nobody takes him by the hand any more. Most tests begin with him.
#pragma once

#include "practice/server/Server.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Claims.h"
#include "practice/server/lord/Relics.h"

namespace qv {

inline void settleIn(Call& call) {
    if (call.lord["taught"].present()) return;
    call.lord.merge({{"taught", 1}, {"knows_world", 1}});
    for (const char* raid : {"raid 1", "raid 2"}) marksOf(call.lord).set(raid, 1);
    for (const std::string& door : call.lord["homemap"].keys()) call.lord["homemap"][door].set("is_open", 1);

    Value user = call.lord["userdata"];
    const std::pair<const char*, int> stores[] = {{"9", 8000}, {"5", 8000}, {"6", 6000}, {"7", 1500}, {"8", 40}};
    for (const auto& [money, amount] : stores) user["r_money" + std::string(money)].set("value", amount);
    user.merge({{"v_money1", 50000}, {"v_money3", 300}, {"queue_num_4", 1}});
    const std::pair<int, int> things[] = {
        {9501, 10}, {9502, 2},  {9003, 1},   {9601, 20}, {9602, 20}, {9603, 12}, {9604, 12}, {9701, 20}, {9720, 12},
        {9710, 1},  {9011, 2},  {9012, 1},   {9801, 12}, {9802, 8},  {9803, 12}, {9804, 1},  {9805, 1},  {30218, 1},
        {40112, 6}, {40124, 2}, {60109, 12}, {11, 5},    {21, 4},    {31, 3},    {12, 1},    {51, 2}};
    for (const auto& [thing, number] : things) addItems(call.lord, thing, number - itemsOf(call.lord, thing));

    const std::pair<int, int> relics[] = {{1, 1}, {3, 0}, {7, 1}, {5, 0}, {1, 2}, {6, 1}};
    for (const auto& [kind, quality] : relics) addRelic(call, kind, quality);

    for (const std::string& bid : call.lord["heroes"].keys()) call.lord["heroes"][bid].set("exp", 0);
    const int race = user["race"].integer();
    for (const int hero : race == 2 ? std::array{209, 206} : std::array{118, 103}) addHero(call, hero);
    constexpr int kSoldiers[] = {60, 40, 16, 12};
    call.lord.erase("troops");
    for (int kind = 1; kind <= 4; ++kind) addTroops(call.lord, troopFor(race, kind, 0), kSoldiers[kind - 1]);
    call.lord.erase("teams");
    standUp(call);
}

}  // namespace qv
