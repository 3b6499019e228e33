#include "practice/server/worldmap/Raids.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "base/Entries.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/pushes.h"
#include "constant/serverApi/world.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Gains.h"
#include "practice/server/Names.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/items/Claims.h"
#include "practice/server/lord/Moments.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/task/Goals.h"
#include "practice/server/worldmap/Clashes.h"
#include "practice/server/worldmap/Helpers.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Rallies.h"
#include "practice/server/worldmap/Reports.h"

namespace qv {
namespace {

constexpr const char* kGoods[] = {"9", "5", "6"};
constexpr double kStolen = 0.04, kDamage = 0.2, kPeace = 8 * 3600;
constexpr double kHelpersFallen = 0.3;                              // who have not held the city
constexpr double kWoundedInVictory = 0.03, kWoundedInDefeat = 0.1;  // of the lord's own men

Rival raiderOf(const Value& raid) { return rivalOf(raid["rival"].integer()); }

Value notice(Call& call, const Threat& threat) {
    const Point home = pointOf(homeOf(call, {call.lord, 0}));
    return Value{
        {"face", threat.face},
        {"type", 4},
        {"name", threat.name},
        {"desc", "[color=#FF8A70]正在逼近[/color]"},
        {"locate_info", "你的城"},
        {"my_locate", " (" + std::to_string(home.x) + ":" + std::to_string(home.y) + ")"},
        {"time", std::max(0.0, std::ceil(threat.until - call.now))},
        {"total_time", threat.lasts},
        {"content", Value::list({Value{{"type", 3}, {"content", threat.army}}})}};
}

bool isGateOpen(const Value& lord) { return lord["homemap"][gameSys::kBUILD_ID_WORLD]["is_open"].is(1); }

void resolve(Call& call) {
    const Value raid = call.lord["raid"];
    const double when = raid["until"].num();
    if (!raid.present() || when > call.now) return;
    const Rival rival = raiderOf(raid);
    call.lord.erase("raid");
    threatsChanged(call);
    if (call.lord["peace"].num() > when)  // somebody else was here before
        return tell(call, withoutBrackets(rival.name) + "的人马看见城上的和平旗，掉头走了");
    const double attack = powerOf(rival), defence = defenceOf(call, when);
    const Siege siege{
        .raider = rival.name,
        .home = homeOf(call, {{}, rival.number}),
        .army = armyOf(fightersOf(rival)),
        .soldiers = soldiersOf(rival),
        .attack = attack,
        .defence = defence,
        .held = defence >= attack};
    endure(call, siege, when);
}

void begin(Call& call, int rival, double seconds) {
    call.lord.set("raid", Value{{"rival", rival}, {"lasts", seconds}, {"until", call.now + seconds}});
    callAt(call.lord, "raid", call.now + seconds);
    threatsChanged(call);
}

std::vector<Value> waitingIn(const Value& lord) {
    std::vector<Value> marches = entriesOf(lord["marches"]);
    std::erase_if(marches, [](const Value& march) { return !march["status"].is(kWaiting); });
    return marches;
}

// Whoever marches elsewhere does not stand on the wall; who still waits for the others of his rally does.
std::vector<Fighter> atHome(const Value& lord) {
    std::vector<Fighter> fighters = fightersOf(lord, "1");
    std::erase_if(fighters, [&](const Fighter& fighter) { return isAway(lord, fighter.hero); });
    for (const Value& march : waitingIn(lord)) lineUp(fighters, lord, march);
    return fighters;
}

// Some of those who have fallen go to the infirmary, the others get up again. Without a battle the same share of all
// has fallen.
Fallen woundGarrison(Call& call, std::vector<Fighter> garrison, double share) {
    struct Men {
        double fell = 0, hurt = 0;
    };
    if (garrison.empty()) {
        garrison = atHome(call.lord);
        for (Fighter& fighter : garrison) fighter.fallen = share;
    }
    Fallen all;
    std::map<int, Men> kinds;
    for (const Fighter& fighter : garrison) {
        if (isAway(call.lord, fighter.hero)) continue;  // he waits for his rally, see below
        kinds[fighter.troop].fell += fighter.number * fighter.fallen;
        kinds[fighter.troop].hurt += fighter.number * std::min(share, fighter.fallen);
    }
    for (const auto& [kind, men] : kinds) {
        const int hurt = static_cast<int>(std::round(men.hurt));
        all.wounded += hurt;
        all.recovered += static_cast<int>(std::round(men.fell)) - hurt;
        if (hurt == 0) continue;
        addTroops(call.lord, kind, -hurt);
        layUp(call, std::to_string(kind), hurt);
    }
    fitTeams(call.lord);
    for (const Value& march : waitingIn(call.lord)) {
        const Fallen fallen = loseTroops(call, march, 0, garrison);
        all.wounded += fallen.wounded;
        all.recovered += fallen.recovered;
    }
    return all;
}

Value notices(Call& call) {
    Value rows = Value::list();
    if (call.parm["type"].text() == "2") return reply({{"list", rows}, {"info", "没有援军在路上"}});
    for (const Threat& threat : threatsTo(call)) rows.push(notice(call, threat));
    return reply({{"list", rows}, {"info", "城外一片安宁"}});
}

// Those that the data tells come once each.
void beginNext(Call& call) {
    if (call.lord["peace"].num() > call.now) return;
    const Value all = practiceData("world")["raids"];
    for (std::size_t i = 0; i < all.size() && !call.lord["raid"].present(); ++i) {
        const Value raid = all.at(i);
        const std::string name = "raid " + std::to_string(i + 1);
        if (marksOf(call.lord)[name].present() || !progress(call.lord, raid["after"]).reached()) continue;
        marksOf(call.lord).set(name, 1);
        begin(call, raid["rival"].integer(), raid["seconds"].num());
    }
}

// The same battle for the other side.
Value seenFromTheWall(const Value& fought) {
    if (!fought.present()) return {};
    Value seen = fought.copy();
    seen["info"].set("defends", 1);
    seen.set("won", fought["won"].is(1) ? 0 : 1);
    return seen;
}

// What the raiders carry away, by its number.
Value rob(const Value& lord) {
    Value taken = Value::record();
    for (const char* money : kGoods) {
        const double owned = moneyOf(lord, money), found = std::max(0.0, owned - keptOf(lord, money));
        const double stolen = std::floor(std::min(found, owned * kStolen));
        addMoney(lord, money, -stolen);
        taken.set(money, stolen);
    }
    return taken;
}

void reportSiege(Call& call, const Siege& siege, const Losses& losses, const Value& helped) {
    const std::string who = withoutBrackets(siege.raider);
    Value lost = Value::list();
    for (const std::string& money : losses.taken.keys())
        if (const double number = losses.taken[money].num(); number > 0)
            lost.push({{"type", faceKind::kProp}, {"ico", std::stoi(money)}, {"num", -number}});
    const std::string store = lost.size() > 0 ? "粮仓少了一角" : "粮仓守得紧，一粒没少";
    const std::string story =
        !siege.held              ? "的人马冲进了外城。城墙起了火，" + store + "。八小时内，只要你不出兵攻打别人，就没有人会再来。"
        : helped.size() > 0      ? "的人马在城下挨了援军一顿打，丢下旗子跑了。"
        : siege.fought.present() ? "的人马倒在了城墙下，没有一个登上墙头。"
                                 : "的人马在墙外转了两圈，骂了几句，走了。";
    Value blocks = Value::list({Value::record(
        {{"type", 4}, {"title", siege.held ? "城墙守住了" : "城门被撞开了"}, {"content", who + story}})});
    const auto row = [](const char* title, double number) { return titled(title, numberText(std::floor(number))); };
    const Value from = titled("敌军来自", linkTo(pointOf(siege.home)));
    blocks.push(
        {{"type", 1},
         {"title", "战况"},
         {"content", Value::list(
                         {from, row("敌军战力", siege.attack), row("守军战力", siege.defence),
                          titled("伤兵", inWords(losses.fallen))})}});
    if (lost.size() > 0) blocks.push({{"type", 2}, {"title", "损失资源"}, {"content", lost}});
    if (!siege.held && helped.size() > 0) blocks.push({{"type", 1}, {"title", "援军已启程回家"}, {"content", helped}});
    blocks.push({{"type", 3}, {"title", "来犯的部队"}, {"content", siege.army}});
    put(call, Value{
                  {"tab", kReports},
                  {"title", who + "来袭"},
                  {"face", Value::list({9, 47})},
                  {"content", blocks},
                  {"fought", seenFromTheWall(siege.fought)}});
}

}  // namespace

std::vector<Threat> threatsTo(const Call& call) {
    std::vector<Threat> threats;
    if (const Value raid = call.lord["raid"]; raid.present()) {
        const Rival rival = raiderOf(raid);
        threats.push_back(
            {.id = rival.number,
             .face = rivalFace(rival),
             .name = rival.name,
             .army = armyOf(fightersOf(rival)),
             .power = static_cast<double>(powerOf(rival)),
             .until = raid["until"].num(),
             .lasts = raid["lasts"].num()});
    }
    const Value lords = call.server.world().lords();
    for (const std::string& key : lords.keys())
        for (const std::string& id : lords[key]["marches"].keys()) {
            const Value lord = lords[key], march = lord["marches"][id], user = lord["userdata"];
            if (!march["whose"].same(call.lord["userdata"]["uid"]) || !fights(march["type"].integer())) continue;
            if (!march["status"].is(kGoing) && !march["status"].is(kRallyGoing)) continue;
            const std::vector<Band> bands = bandsOf(lord, march);
            threats.push_back(
                {.id = march["id"].integer(),
                 .face = user["face"].copy(),
                 .name = user["nickname"].text(),
                 .army = armyOf(bands),
                 .power = powerOf(lord, bands),
                 .until = march["time"].num(),
                 .lasts = march["time"].num() - march["begintime"].num()});
        }
    return threats;
}

void threatsChanged(Call& call) {
    constexpr int kThreats = 99;
    call.server.send(
        call.lord["userdata"]["uid"].integer(), serverApi::PK_ClientWorldNotify,
        Value{{"data", {{"war_fresh", kThreats}}}});
    warsChanged(call);
}

Value armyOf(const std::vector<Band>& bands) {
    Value heroes = Value::list();
    for (const Band& band : bands) {
        Value hero = heroFace(heroKind(band.hero["cid"].integer())), army = Value::list();
        hero.set("info", titled("等级", band.hero["level"].text()));
        for (const auto& [kind, number] : band.troops) army.push(titled(troopKind(kind).name, std::to_string(number)));
        if (band.troops.empty()) army.push(titled("士兵", "0"));
        heroes.push({{"title", heroes.size() == 0 ? "主将" : "副将"}, {"hero", hero}, {"army", army}});
    }
    return heroes;
}

Value armyOf(const std::vector<Fighter>& fighters) {
    std::vector<Band> bands;
    for (const Fighter& fighter : fighters) {
        bands.push_back({fighter.hero});
        if (fighter.number > 0) bands.back().troops.emplace_back(fighter.troop, fighter.number);
    }
    return armyOf(bands);
}

double peaceOf(const Value& lord, double now) {
    constexpr double kDay = 86400;  // or longer
    return isGateOpen(lord) ? std::max(0.0, lord["peace"].num() - now) : kDay;
}

Value askBeforeAttack(Call& call, std::string_view path, int place) {
    const bool endsPeace = isLord(landAt(call, place).owner) && call.lord["peace"].num() > call.now;
    const std::string warning = endsPeace ? "你的城还在和平保护之中。攻打别的领主，保护就结束了。\n" : "";
    return askForBeds(call, path, warning, "攻打" + withoutBrackets(landRecord(call, place)["name"].text()));
}

std::string peaceInWords(const Value& lord, double now) {
    const double hours = std::ceil(peaceOf(lord, now) / 3600);
    return !isGateOpen(lord) ? "城门打开之前" : hours > 0 ? "还有" + numberText(hours) + "小时" : "";
}

std::vector<Fighter> garrisonOf(const Call& call) {
    std::vector<Fighter> garrison = atHome(call.lord);
    double soldiers = 0;  // their strength; heroes stay as they are
    for (const Fighter& fighter : garrison)
        soldiers += fighter.number * fighter.backing * troopPower(call.lord, troopKind(fighter.troop));
    const double more = std::max(0.0, defenceOf(call, call.now) - powerOf(garrison)) / std::max(1.0, soldiers);
    for (Fighter& fighter : garrison) fighter.backing *= 1 + more;
    return garrison;
}

Losses endure(Call& call, const Siege& siege, double when) {
    const bool held = siege.held;
    Losses losses;
    if (!held) {
        losses.taken = rob(call.lord);
        Value wall = call.lord["userdata"]["wall_defence"];
        wall.set("value", std::max(0.0, std::floor(wall["value"].num() - wall["max"].num() * kDamage)));
        call.lord.set("peace", when + kPeace);
    }
    losses.fallen = woundGarrison(call, siege.garrison, held ? kWoundedInVictory : kWoundedInDefeat);
    const Value helped = held ? helpersIn(call, when) : sendHelpersHome(call, when, kHelpersFallen);
    reportSiege(call, siege, losses, helped);
    tell(call, held ? "城墙守住了" : "城池遭到洗劫，快去灭火");
    if (held) {
        did(call, kKilled, siege.soldiers);
        did(call, "held wall");
    }
    return losses;
}

double defenceOf(const Value& lord) {
    const double wall = lord["userdata"]["wall_defence"]["value"].num();  // its towers shoot as long as it stands
    return powerOf(atHome(lord)) * (1 + gain(lord, "garrison")) + wall * (1 + gain(lord, "tower"));
}

double defenceOf(const Call& call, double when) { return defenceOf(call.lord) + helpPower(call, when); }

void beginRaid(Call& call, double seconds) {
    const int level = call.lord["userdata"]["v_level"].integer();
    call.lord.erase("peace");
    int rival = std::clamp(232 - 5 * level - randomBelow(12), 1, kRivals);
    while (rival < kRivals && isMate(call, {{}, rival})) ++rival;  // nobody marches on his own guild
    begin(call, rival, seconds);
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
    return Value{
        {"uid", rival.uid()},
        {"q", Value::list(
                  {800000 + rival.number, 4, homeOf(call, {{}, rival.number}), homeOf(call, {call.lord, 0}),
                   end - raid["lasts"].num(), end, 1, rival.name, rival.uid(), guildOfRival(call, rival.number),
                   rival.undead ? 2 : 1, 0, 0})},
        {"t", teams}};
}

void raids(Server& server) {
    server.afterTime(resolve);
    server.afterRequest(beginNext);
    server.afterRequest([](Call& call) {
        constexpr int kNone = 0, kComing = 2;
        const bool comes = !threatsTo(call).empty();
        if (Value user = call.lord["userdata"]; !user["war_warning"].is(comes ? kComing : kNone))
            user.set("war_warning", comes ? kComing : kNone);
    });
    server.on(serverApi::world_world_act_about_local, notices);
}

}  // namespace qv
