#include <algorithm>

#include "constant/marchSys.h"
#include "practice/server/army/Troops.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Onlookers.h"

namespace qv {
namespace {

// Details of an army, not of carts; who returns cannot be called back, who has arrived cannot be hurried.
Value buttonsOf(const Value& march) {
    Value buttons = march["bands"].size() > 0 ? Value::list({19}) : Value::list();
    if (!march["status"].is(kReturning)) buttons.push(40);
    if (isMoving(march["status"].integer())) buttons.push(41);
    return buttons;
}

}  // namespace

Value marchRecord(const Call& call, const Value& march) {
    const Value user = call.lord["userdata"];
    const int type = march["type"].integer();
    Value record = Value{
        {"uid", user["uid"]},
        {"gid", user["gid"]},
        {"name", user["nickname"]},
        {"race", user["race"]},
        {"is_fight", fights(type) && !march["is_back"].is(1) ? 1 : 0},
        {"is_back", march["is_back"].is(1) ? 1 : 0},
        {"face", user["face"].copy()},
        {"qbtn", march["status"].is(kWorking) || march["status"].is(kWaiting) ? 40 : 41},
        {"btn", buttonsOf(march)}};
    for (const char* field : {"id", "type", "status", "from", "to", "begintime", "time"})
        record.set(field, march[field]);
    if (type == kRecruiting || type == kSupporting)
        record.set(
            "status_show",
            std::string(type == kRecruiting ? "驻扎" : "运输") + (march["status"].is(kWorking)     ? "中"
                                                                  : march["status"].is(kReturning) ? "返回"
                                                                                                   : "行军"));
    return record;
}

Value marchEntry(const Call& call, const Value& march) {
    const Value record = marchRecord(call, march);
    Value values = Value::list(), teams = Value::list();
    for (const char* field :
         {"id", "type", "from", "to", "begintime", "time", "status", "name", "uid", "gid", "race", "is_back",
          "is_fight"})
        values.push(record[field]);
    for (const Band& band : bandsOf(call.lord, march)) {
        constexpr int kInColumn = 5, kColumns = 3;  // behind each hero
        Value army = Value::list();
        for (const auto& [kind, number] : band.troops) {
            const TroopKind troop = troopKind(kind);
            for (int men = 0; men < number && army.size() < kColumns; men += kInColumn)
                army.push(Value::list({kind, 1, troop.troopClass, troop.shot}));
        }
        teams.push(
            {{"hero", band.hero["cid"]},
             {"role_type", heroKind(band.hero["cid"].integer()).heroClass},
             {"army", army}});
    }
    return Value{{"q", values}, {"t", teams}, {"uid", record["uid"]}};
}

Value marchesNear(Call& call, int place) {
    Value entries = Value::list();
    const Value lords = call.server.world().lords();
    for (const std::string& key : lords.keys()) {
        const Call there = call.server.callOf(lords[key]);
        for (const std::string& id : there.lord["marches"].keys())
            if (const Value march = there.lord["marches"][id];
                isMoving(march["status"].integer()) &&
                (there.lord.same(call.lord) || passes(march["from"].integer(), march["to"].integer(), place)))
                entries.push(marchEntry(there, march));
    }
    return entries;
}

// Every two minutes some of the neighbours ride to a monster near their city, and back.
Value rivalMarches(Call& call, int place, double since) {
    constexpr int kEvery = 120, kRides = 8, kNear = 2600;
    Value rides = Value::list();
    const auto round = static_cast<std::int64_t>(call.now) / kEvery;
    for (int rival = 1; rival <= kRivals && rides.size() < kRides; ++rival) {
        if ((round + rival) % 4 != 0) continue;
        const std::int64_t start = round * kEvery + rival % 9, half = (kEvery - 20) / 2;
        const bool back = static_cast<double>(start + half) <= call.now;
        const std::int64_t begin = back ? start + half : start;
        const auto began = static_cast<double>(begin);
        if (began <= since || began > call.now || began + half <= call.now) continue;
        const int home = homeOf(call, {{}, rival});
        if (distance(home, place) > kNear || ownerOf(call, home).rival != rival) continue;
        const Point city = pointOf(home);
        int goal = 0;
        for (int i = 0; i < 90 && goal == 0; ++i)
            if (const int there = placeAt({city.x - 4 + i % 9, city.y - 5 + i / 9});
                landAt(call, there).kind == LandKind::Monster)
                goal = there;
        if (goal == 0) continue;
        const Rival who = rivalOf(rival);
        const int heroClass = heroKind(who.leader).heroClass;
        const Value column = Value::list({troopFor(who.undead ? 2 : 1, heroClass, 1), 1, heroClass, 0});
        rides.push(Value::record(
            {{"uid", who.uid()},
             {"q", Value::list(
                       {kRideIds + rival, kHunting, back ? goal : home, back ? home : goal, begin, begin + half,
                        back ? kReturning : kGoing, who.name, who.uid(), guildOfRival(call, rival), who.undead ? 2 : 1,
                        back ? 1 : 0, 0})},
             {"t", Value::list({Value::record(
                       {{"hero", who.leader}, {"role_type", heroClass}, {"army", Value::list({column, column})}})})}}));
    }
    return rides;
}

}  // namespace qv
