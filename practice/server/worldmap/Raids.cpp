#include "practice/server/worldmap/Raids.h"

#include <algorithm>
#include <cmath>

#include "constant/serverApi.h"
#include "practice/server/Claims.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Gains.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/features.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/worldmap/Helpers.h"
#include "practice/server/worldmap/Lands.h"

namespace qv {
namespace {

constexpr const char* kGoods[] = {"9", "5", "6"};
constexpr double kStolen = 0.04, kDamage = 0.2;
constexpr double kFallenInVictory = 0.08, kFallenInDefeat = 0.3;  // of the helpers

Rival raiderOf(const Value& raid) { return rivalOf(raid["rival"].integer()); }

Value notices(Call& call) {
    const Value raid = call.lord["raid"];
    Value rows = Value::list();
    if (raid.present() && call.parm["type"].text() != "2") {
        const Rival rival = raiderOf(raid);
        const Point home = pointOf(homeOf(call, {call.lord, 0}));
        rows.push({{"face", rivalFace(rival)},
                   {"type", 4},
                   {"name", rival.name},
                   {"desc", "[color=#FF8A70]正在逼近[/color]"},
                   {"locate_info", "你的城"},
                   {"my_locate", " (" + std::to_string(home.x) + ":" + std::to_string(home.y) + ")"},
                   {"time", std::max(0.0, std::ceil(raid["until"].num() - call.now))},
                   {"total_time", raid["lasts"]},
                   {"content", Value::list({Value{{"type", 3}, {"content", armyOf(fightersOf(rival))}}})}});
    }
    return reply({{"list", rows}, {"info", call.parm["type"].text() == "2" ? "没有援军在路上" : "城外一片安宁"}});
}

bool isHere(const Call& call) {
    const Value raid = call.lord["raid"];
    return raid.present() && raid["until"].num() <= call.now;
}

void resolve(Call& call) {
    if (!isHere(call)) return;
    const Value raid = call.lord["raid"];
    const Rival rival = raiderOf(raid);
    Value wall = call.lord["userdata"]["wall_defence"], lost = Value::list();
    const double when = raid["until"].num();
    const bool held = defenceOf(call.lord) + helpPower(call, when) >= powerOf(rival);
    for (const char* money : kGoods) {
        const double owned = moneyOf(call.lord, money), found = std::max(0.0, owned - keptOf(call.lord, money));
        const double stolen = held ? 0 : std::floor(std::min(found, owned * kStolen));
        addMoney(call.lord, money, -stolen);
        lost.push({{"type", 99}, {"ico", std::stoi(money)}, {"num", -stolen}});
    }
    if (!held) wall.set("value", std::max(0.0, std::floor(wall["value"].num() - wall["max"].num() * kDamage)));
    const Value helped = sendHelpersHome(call, when, held ? kFallenInVictory : kFallenInDefeat);
    const char* story = !held               ? "的人马冲进了外城。城墙起了火，粮仓少了一角。"
                        : helped.size() > 0 ? "的人马在城下挨了援军一顿打，丢下旗子跑了。"
                                            : "的人马在墙外转了两圈，骂了几句，走了。";
    Value blocks = Value::list({Value::record({{"type", 4},
                                               {"title", held ? "城墙守住了" : "城门被撞开了"},
                                               {"content", withoutBrackets(rival.name) + story}})});
    if (!held) blocks.push({{"type", 2}, {"title", "损失资源"}, {"content", lost}});
    if (helped.size() > 0) blocks.push({{"type", 1}, {"title", "援军已启程回家"}, {"content", helped}});
    put(call,
        Value::record(
            {{"tab", kReports}, {"title", rival.name + "来袭"}, {"face", Value::list({9, 47})}, {"content", blocks}}));
    tell(call, held ? "城墙守住了" : "城池遭到洗劫，快去灭火");
    call.lord.erase("raid");
    call.lord["userdata"].set("war_warning", 0);
    did(call, "raided");
}

void begin(Call& call, int rival, double seconds) {
    call.lord.set("raid", Value{{"rival", rival}, {"lasts", seconds}, {"until", call.now + seconds}});
    call.lord["userdata"].set("war_warning", 2);
}

// Those that the data tells come once each.
void beginNext(Call& call) {
    const Value all = practiceData("world")["raids"];
    for (std::size_t i = 0; i < all.size() && !call.lord["raid"].present(); ++i) {
        const Value raid = all.at(i);
        const std::string name = "raid " + std::to_string(i + 1);
        if (marksOf(call.lord)[name].present() || !progress(call.lord, raid["after"]).reached()) continue;
        marksOf(call.lord).set(name, 1);
        begin(call, raid["rival"].integer(), raid["seconds"].num());
    }
}

}  // namespace

Value armyOf(const std::vector<Fighter>& fighters) {
    Value heroes = Value::list();
    for (const Fighter& fighter : fighters) {
        const HeroKind kind = heroKind(fighter.hero["cid"].integer());
        Value hero = heroFace(kind);
        hero.set("info", Value{{"title", "等级"}, {"content", fighter.hero["level"].text()}});
        const Value army = Value{{"title", fighter.number > 0 ? troopKind(fighter.troop).name : "士兵"},
                                 {"content", std::to_string(fighter.number)}};
        heroes.push(Value::record(
            {{"title", heroes.size() == 0 ? "主将" : "副将"}, {"hero", hero}, {"army", Value::list({army})}}));
    }
    return heroes;
}

double defenceOf(const Value& lord) {
    const double wall = lord["userdata"]["wall_defence"]["value"].num();  // its towers shoot as long as it stands
    return teamPower(lord, "1") * (1 + gain(lord, "garrison")) + wall * (1 + gain(lord, "tower"));
}

void beginRaid(Call& call, double seconds) {
    const int level = call.lord["userdata"]["v_level"].integer();
    begin(call, std::clamp(232 - 5 * level - randomBelow(12), 1, kRivals), seconds);
}

Value raidEntry(Call& call) {
    const Value raid = call.lord["raid"];
    if (!raid.present()) return {};
    const Rival rival = raiderOf(raid);
    const double end = std::ceil(raid["until"].num());
    Value teams = Value::list();
    for (const Fighter& fighter : fightersOf(rival)) {
        const TroopKind troop = troopKind(fighter.troop);
        const Value group = Value::list({fighter.troop, 2, troop.troopClass, troop.shot});
        teams.push({{"hero", fighter.hero["cid"]}, {"role_type", troop.troopClass}, {"army", Value::list({group})}});
    }
    return Value{{"uid", rival.uid()},
                 {"q", Value::list({800000 + rival.number, 4, homeOf(call, {{}, rival.number}),
                                    homeOf(call, {call.lord, 0}), end - raid["lasts"].num(), end, 1, rival.name,
                                    rival.uid(), guildOfRival(call, rival.number), rival.undead ? 2 : 1, 0, 0})},
                 {"t", teams}};
}

void raids(Server& server) {
    server.afterTime(resolve);
    server.onPacket(serverApi::socket_ping, [](Call& call) {  // he hears of it though he asks for nothing
        if (isHere(call)) call.server.happen(call.lord, [](Call&) { return Value(); });
    });
    server.afterRequest(beginNext);
    server.on(serverApi::world_world_act_about_local, notices);
}

}  // namespace qv
