// Hiring neutral soldiers where the lord's armies stay.
#include "practice/server/worldmap/Camps.h"

#include <algorithm>
#include <cmath>

#include "constant/gameSys.h"
#include "constant/mapScreen.h"
#include "constant/serverApi/world.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Troops.h"
#include "practice/server/items/Goods.h"
#include "practice/server/worldmap/Marches.h"

namespace qv {
namespace {

constexpr int kEvery = 3600, kComes = 24, kMost = 24;
constexpr int kToken = 9720, kWeapons = 9801, kLeather = 9803;
constexpr const char* kNoRoom = "领地兵力已达上限，请先升级城堡";
constexpr double kVeteran = 0.08;  // the share of those who are better than the others

int gearFor(const TroopKind& soldier) { return soldier.troopClass % 2 == 1 ? kWeapons : kLeather; }

int betterThan(int soldier) {
    const TroopKind kind = troopKind(soldier);
    return troopFor(gameSys::kRACE_NEUTRAL, kind.troopClass, kind.rank + 1);
}

Value condition(const Call& call, int cid, int cost) {
    Value row = itemRow(call.lord, cid);
    row.merge(Value::record({{"cid", cid}, {"cost_num", cost}, {"own_num", itemsOf(call.lord, cid)}}));
    return row;
}

// What the recruiting window shows for the camp where this army stays.
Value offer(Call& call, int place) {
    const Camp camp = campAt(call, place);
    const TroopKind soldier = troopKind(camp.soldier);
    Value card = troopRecord(call.lord, soldier, troopsHeld(call.lord, camp.soldier)), owned = Value::list();
    const int better = betterThan(camp.soldier);
    card.set("num_super", better == camp.soldier ? 0 : troopsHeld(call.lord, better));
    for (const int cid : {kToken, gearFor(soldier)}) {
        Value row = itemRow(call.lord, cid);
        row.merge({{"cid", cid}, {"num", itemsOf(call.lord, cid)}});
        owned.push(row);
    }
    return Value::record(
        {{"type", mapScreen::kRecruitArmy},
         {"id", place},
         {"card_info", card},
         {"condition", Value::list({condition(call, kToken, soldier.rank + 1), condition(call, gearFor(soldier), 1)})},
         {"recruit_num_limit", std::min(camp.waiting, roomForTroops(call.lord))},
         {"recruit_props", owned}});
}

Value panel(Call& call) {
    const int place = placeNamed(call);
    if (!marchAt(call.lord, place).present()) return refuse("那里没有你的驻军");
    if (campAt(call, place).waiting == 0) return refuse("营地里暂时没有人可招，晚些再来");
    if (roomForTroops(call.lord) == 0) return refuse(kNoRoom);
    return reply(offer(call, place));
}

Value recruit(Call& call) {
    const int place = placeNamed(call), number = call.parm["num"].integer();
    const Camp camp = campAt(call, place);
    const TroopKind soldier = troopKind(camp.soldier);
    if (!marchAt(call.lord, place).present()) return refuse("那里没有你的驻军");
    if (number < 1 || number > camp.waiting) return refuse("营地里没有这么多人");
    const int tokens = number * (soldier.rank + 1), gear = gearFor(soldier);
    if (number > roomForTroops(call.lord)) return refuse(kNoRoom);
    if (itemsOf(call.lord, kToken) < tokens || itemsOf(call.lord, gear) < number) return refuse("招募材料不足");
    addItems(call.lord, kToken, -tokens);
    addItems(call.lord, gear, -number);
    int veterans = 0;
    for (int i = 0; i < number; ++i) veterans += chance(kVeteran);
    addTroops(call.lord, camp.soldier, number - veterans);
    if (veterans > 0) addTroops(call.lord, betterThan(camp.soldier), veterans);
    call.server.world().lands().set(
        std::to_string(place), Value{{"waiting", camp.waiting - number}, {"batch", std::floor(call.now / kEvery)}});
    did(call, "recruit");
    did(call, "soldiers", number);
    tell(call, std::to_string(number) + "名" + soldier.name + "加入了你的军队");
    return reply(offer(call, place));
}

// The armies that stay in camps.
Value recruiters(Call& call) {
    Value rows = Value::list();
    for (const std::string& id : call.lord["marches"].keys()) {
        const Value march = call.lord["marches"][id];
        if (!march["type"].is(kRecruiting) || !march["status"].is(kWorking)) continue;
        const int place = march["target"].integer();
        const Camp camp = campAt(call, place);
        const Point there = pointOf(place);
        const auto line = [](const char* title, const std::string& text) {
            return Value{{"title", title}, {"content", "[color=#FFD65A]" + text + "[/color]"}};
        };
        Value row = troopRecord(call.lord, troopKind(camp.soldier), 0);
        row.merge(Value::record(
            {{"queue_id", march["id"]},
             {"id", place},
             {"content", Value::list(
                             {line("营地", march["about"].text()),
                              line("坐标", std::to_string(there.x) + ":" + std::to_string(there.y)),
                              line("可招募", std::to_string(camp.waiting) + "/" + std::to_string(camp.most)),
                              line("兵种", troopKind(camp.soldier).name)})},
             {"now_time", std::floor(call.now)},
             {"next_time", std::floor(call.now) + camp.next},
             {"btn1", 19},
             {"btn2", 34},
             {"btn3", 40}}));
        rows.push(row);
    }
    return reply({{"list", rows}});
}

}  // namespace

Camp campAt(Call& call, int place) {
    constexpr int kRankEvery = 8;  // levels
    const Land land = landAt(call, place);
    const TroopKind kind = troopKind(rulesOf(land).at(0).integer());
    const Value before = call.server.world().lands()[std::to_string(place)];
    const double batches = std::floor(call.now / kEvery) - before["batch"].num();
    Camp camp{
        .soldier = troopFor(gameSys::kRACE_NEUTRAL, kind.troopClass, land.level / kRankEvery),
        .most = kMost,
        .comes = kComes,
        .next = kEvery - static_cast<int>(std::fmod(call.now, kEvery)),
        .every = kEvery};
    if (land.kind == LandKind::Camp)  // not wherever an army of his is at work
        camp.waiting = static_cast<int>(std::min<double>(kMost, before["waiting"].num() + batches * kComes));
    return camp;
}

Value marchAt(const Value& lord, int place) {
    for (const std::string& id : lord["marches"].keys())
        if (const Value march = lord["marches"][id]; march["status"].is(kWorking) && march["target"].is(place))
            return march;
    return {};
}

void recruiting(Server& server) {
    server.on(kRecruit, panel);
    server.on(serverApi::world_do_world_recruit, recruit);
    server.on(serverApi::world_world_recruit_list_panel, recruiters);
}

}  // namespace qv
