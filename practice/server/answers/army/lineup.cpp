// The line-up pages: who stands where, and who could.

#include "base/Entries.h"
#include "constant/gameSys.h"
#include "constant/serverApi/game.h"
#include "practice/server/Deeds.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

std::string teamOf(const Call& call) { return call.parm["team_type"].sameText("2") ? "2" : "1"; }

Value cells(const Value& lord, const std::string& team) {
    Value list = Value::list();
    for (int number = 1; number <= kCells; ++number) {
        const Cell cell = cellOf(lord, team, number);
        Value slot = Value{{"status", 1}};
        if (cell.hero.present()) slot = heroCard(lord, cell.hero);
        if (cell.number > 0) slot.set("army", troopRecord(lord, troopKind(cell.troop), cell.number));
        if (lord["userdata"]["v_level"].num() < opensAt(number))
            slot = Value{{"status", 2}, {"need_level", "领主" + std::to_string(opensAt(number)) + "级开启"}};
        slot.set("position", number);
        list.push(slot);
    }
    return list;
}

// Soldiers of each kind that this team does not lead.
Value freeTroops(const Value& lord, const std::string& team) {
    Value list = Value::list();
    for (const std::string& kind : lord["troops"].keys()) {
        int left = lord["troops"][kind].integer();
        for (int number = 1; number <= kCells; ++number)
            if (const Cell cell = cellOf(lord, team, number); cell.troop == std::stoi(kind)) left -= cell.number;
        if (left > 0) list.push(troopRecord(lord, troopKind(std::stoi(kind)), left));
    }
    return list;
}

// Where the men are whom a hero misses.
std::string wayToSoldiers(const Value& lord) {
    for (const Value& march : entriesOf(lord["marches"]))
        if (march["bands"].size() > 0) return "部队还在城外，等他们回城再来布阵吧";
    const bool heals = woundedOf(lord) > 0 && !isLocked(lord, gameSys::kBUILD_ID_YILIAOSUO);
    return heals ? "去兵营招募，或去医疗所治好伤兵吧" : "去兵营招募一些吧";
}

// Shown beside the first free place, where a lesson's hand does not point anyway.
std::string hintFor(const Value& lord, const std::string& team) {
    if (lord["guide"]["team_hero"].present()) return {};
    if (idleHero(lord, team).present()) return "从下面拖一位英雄到空位";
    return done(lord, "lineup") == 0 ? "拖动英雄，只能和队友互换位置" : "";
}

Value page(Call& call) {
    const std::string team = teamOf(call);
    Value heroes = Value::list();
    for (const Value& hero : heroesOf(call.lord)) heroes.push(heroCard(call.lord, hero));
    return reply(
        {{"msg1", "没有可以上阵的士兵，" + wayToSoldiers(call.lord)},
         {"msg2", "这位英雄带不了更多士兵了"},
         {"msg3", "阵容还没有保存，确定离开吗？"},
         {"msg4", "同一位英雄只能上阵一次"},
         {"msg5", hintFor(call.lord, team)},
         {"team_data", cells(call.lord, team)},
         {"hero_list", heroes},
         {"army_list", freeTroops(call.lord, team)}});
}

Value save(Call& call) {
    const std::string team = teamOf(call);
    if (const std::string fault = arrange(call, team, call.parm["team_index"].text()); !fault.empty())
        return refuse(fault);
    did(call, "lineup");
    if (team == "1") call.lord.set("arranged", 1);  // the tutorial need not teach it any more
    return reply({{"team_data", cells(call.lord, team)}});
}

}  // namespace

void lineup(Server& server) {
    server.atLogin(standUp);
    server.afterTime([](Call& call) { fitTeams(call.lord); });
    server.afterRequest([](Call& call) {
        fitTeams(call.lord);  // soldiers may have come home with it
        addPower(call.lord, "team", teamPower(call.lord, "1"));
        remind(call.lord, gameSys::kREDDOT_LINEUP, couldGrow(call.lord, "1") ? 1 : 0);
    });
    server.on(serverApi::game_team, page);
    server.on(serverApi::game_do_team_swap, save);
}

}  // namespace qv
