#include "practice/server/worldmap/Marches.h"

#include <algorithm>
#include <cmath>

#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/guild/Rallies.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/talk/Letters.h"
#include "practice/server/worldmap/Camps.h"
#include "practice/server/worldmap/Onlookers.h"
#include "practice/server/worldmap/Raids.h"
#include "practice/server/worldmap/Reports.h"

namespace qv {
namespace {

const Value& rules() { return practiceData("world"); }

// The next leg begins where the last one ended, however late somebody asks.
void step(const Call& call, Value march, int status, double seconds) {
    const double ended = march["time"].num(call.now), start = std::floor(ended < call.now + 2 ? ended : call.now);
    march.merge({{"status", status}, {"begintime", start}, {"time", std::ceil(start + seconds)}});
}

void goHome(const Call& call, Value march, double seconds) {
    if (!march["is_back"].is(1)) {
        const Value here = march["to"];
        march.merge({{"to", march["from"]}, {"from", here}, {"is_back", 1}});
    }
    step(call, march, kReturning, seconds);
}

double wayHome(Call& call, const Value& march) {
    return distance(march["target"].integer(), homeOf(call, {call.lord, 0})) /
           speedOf(call.lord, bandsOf(call.lord, march));
}

// Whose city it threatens is warned once; then his alarm goes on or off by itself.
void warn(Call& call, Value march) {
    const Value host = call.server.world().lord(march["against"].integer());
    if (!march["against"].present() || !host.present()) return;
    const bool comes = march["status"].is(kGoing) || march["status"].is(kRallyGoing);
    call.server.happen(host, [&](Call& there) {
        if (comes && !march["warned"].present())
            tell(there, withoutBrackets(call.lord["userdata"]["nickname"].text()) + "的军队正向你的城逼近");
        return Value();
    });
    if (comes) march.set("warned", 1);
}

void tellOthers(Call& call, const Value& march) {
    warn(call, march);
    const Value entry = marchEntry(call, march);
    tellOnlookers(call, march["from"].integer(), march["to"].integer(), [&entry](Call&) {
        return Value{{"march", entry}};
    });
}

// To its lord, and to whoever looks on.
void tellAll(Call& call, const Value& march) {
    also(call, "world", Value{{"queue_info", marchRecord(call, march)}, {"march", marchEntry(call, march)}});
    tellOthers(call, march);
}

void takeLoot(Value march, const std::string& money, double amount) {
    Value loot = recordIn(march, "loot");
    loot.set(money, std::floor(loot[money].num() + amount));
}

// Some fall; of these most get up again and march on, the others lie in the infirmary.
struct Fallen {
    int wounded = 0, recovered = 0;
};
Fallen loseTroops(Call& call, Value march, double share) {
    Fallen all;
    Value bands = Value::list();
    for (Band band : bandsOf(call.lord, march)) {
        for (auto& [kind, number] : band.troops) {
            const int lost = static_cast<int>(std::round(number * share)), wounded = (lost + 2) / 3;
            all.wounded += wounded;
            all.recovered += lost - wounded;
            number -= wounded;
            layUp(call, std::to_string(kind), wounded);
        }
        bands.push(textOf(band));
    }
    march.set("bands", bands);
    return all;
}

// Bands in the field: who fights hand to hand stands in front, the others behind.
void line(std::vector<Fighter>& all, Fighter fighter) {
    const int heroClass = heroKind(fighter.hero["cid"].integer()).heroClass;
    for (int i = 0; i < kCells; ++i) {
        const int cell = (heroClass % 2 == 1 ? i : i + 3) % kCells + 1;
        if (std::ranges::find(all, cell, &Fighter::cell) != all.end()) continue;
        fighter.cell = cell;
        all.push_back(fighter);
        return;
    }
}

void line(std::vector<Fighter>& all, const Value& lord, const Value& march) {
    for (const Band& band : bandsOf(lord, march)) {
        Fighter fighter{.lord = lord, .hero = band.hero};
        double power = 0;  // all count as soldiers of the first kind
        for (const auto& [kind, number] : band.troops) power += number * troopPower(lord, troopKind(kind));
        if (!band.troops.empty()) fighter.troop = band.troops.front().first;
        if (power > 0)
            fighter.number = std::max(1, static_cast<int>(power / troopPower(lord, troopKind(fighter.troop))));
        line(all, fighter);
    }
}

// Of the other lords in the same rally, who fight side by side whoever arrives first.
struct Ally {
    Value lord, march;
};
std::vector<Ally> alliesOf(const Call& call, const Value& march) {
    std::vector<Ally> allies;
    const auto add = [&](const Value& uid, const std::string& id) {
        const Value lord = call.server.world().lord(uid.integer()), other = lord["marches"][id];
        const bool waited = other["status"].is(kWaiting) && other["time"].num() <= call.now + 2;
        if (!lord.same(call.lord) && (waited || other["status"].is(kRallyGoing))) allies.push_back({lord, other});
    };
    for (const std::string& id : march["armies"].keys()) add(march["armies"][id], id);
    add(march["caller"], march["rally"].text());
    return allies;
}

std::vector<Fighter> attackers(Call& call, const Value& march) {
    std::vector<Fighter> all;
    line(all, call.lord, march);
    for (const Ally& ally : alliesOf(call, march)) line(all, ally.lord, ally.march);
    if (march["friends"].num() > 0)
        for (const Rival& companion : companionsOf(call, march))
            for (const Fighter& fighter : fightersOf(companion)) line(all, fighter);
    return all;
}

Battle fightCity(Call& call, const Value& march, const Land& land) {
    const Value host = land.owner.lord;
    const Rival rival = rivalOf(land.owner.rival);
    const std::vector<Fighter> garrison = host.present() ? garrisonOf(call.server.callOf(host)) : garrisonOf(rival);
    const double defence = host.present() ? defenceOf(call.server.callOf(host), call.now) : powerOf(garrison);
    if (garrison.empty())  // all are away: there are only the wall and its towers
        return {.won = powerOf(attackers(call, march)) >= defence, .defence = defence};
    const Fought fought = fightAfar(
        call, {.stageType = kOnTheMap,
               .background = 2,
               .enemy = host["userdata"]["nickname"].text(rival.name),
               .foes = garrison,
               .own = attackers(call, march)});
    return {
        .won = fought.won, .fallen = fought.fallen, .defence = defence, .fought = fought.record, .garrison = garrison};
}

// The lord of the city hears how it went. Those who have won share what they have found.
void plunder(Call& call, const Value& march, const Land& land, Battle& battle, std::size_t winners) {
    Losses losses;
    call.server.happen(land.owner.lord, [&](Call& there) {
        const Siege siege{
            .raider = call.lord["userdata"]["nickname"].text(),
            .home = homeOf(call, {call.lord, 0}),
            .army = fightersIn(call.lord, march),
            .attack = battle.attack,
            .defence = battle.defence,
            .held = !battle.won,
            .fought = battle.fought};
        losses = endure(there, siege, call.now);
        return Value();
    });
    battle.foesWounded = losses.wounded;
    battle.loot = losses.taken;
    for (const std::string& money : battle.loot.keys())
        battle.loot.set(money, std::floor(battle.loot[money].num() / static_cast<double>(winners)));
}

// Beasts have no line-up: strength decides, and a little luck.
Battle fightBeast(Call& call, const Value& march, const Land& land) {
    constexpr double kFriend = 0.4;  // what each who has joined adds
    double own = powerOf(call.lord, bandsOf(call.lord, march)) * (1 + kFriend * march["friends"].num());
    for (const Ally& ally : alliesOf(call, march)) own += powerOf(ally.lord, bandsOf(ally.lord, ally.march));
    const double theirs = std::max(1.0, landPower(land));
    const bool boss = land.kind == LandKind::Boss;
    const double hurt = boss ? hurtBoss(call, march["target"].integer(), own / theirs) : 0;  // nobody beats him alone
    return {
        .won = boss || own * (95 + randomBelow(11)) / 100 >= theirs,
        .fallen = 0.4 * theirs / std::max(1.0, own),
        .defence = theirs,
        .hurt = hurt};
}

// What the battle brings and costs one of those who fought.
void comeOut(Call& call, Value march, const Land& land, Battle battle) {
    const int place = march["target"].integer();
    const Value before = march.copy();
    const Fallen fallen = loseTroops(call, march, battle.won ? std::clamp(battle.fallen, 0.02, 0.4) : 0.6);
    battle.wounded = fallen.wounded;
    battle.recovered = fallen.recovered;
    if (battle.won) {
        const Value spoils = battle.loot.present() ? battle.loot : rules()["spoils"];
        const int times = battle.loot.present() ? 1 : land.level;
        for (const std::string& money : spoils.keys()) takeLoot(march, money, spoils[money].num() * times);
        gainExperience(call, rules()["experience"].integer() + 2 * land.level);
        for (const Value& find : rules()["finds"].rows()) {  // [from this level on, goods, how often]
            if (land.level < find.at(0).num() || !chance(find.at(2).num())) continue;
            const Value goods = Value::list({find.at(1)}), shown = awardFaces(goods).at(0);
            addGoods(call, goods);
            tell(call, "部队在战场上找到了" + shown["name"].text() + "×" + shown["num"].text());
        }
        const bool city = land.kind == LandKind::City;
        if (!city) did(call, "hunt");
        did(call, kKilled, city ? soldiersOf(battle.garrison) : 1);
    }
    reportBattle(call, march, before, land, battle);
    goHome(call, march, wayHome(call, march));
    Value shown = Value{
        {"id", march["id"]},
        {"win", battle.won ? 1 : 0},
        {"queue_info", marchRecord(call, march)},
        {"march", marchEntry(call, march)}};
    const bool boss = land.kind == LandKind::Boss, changed = boss || land.owner.lord.present();
    if (const Value left = landRecord(call, place); changed && left.present())
        shown.set("new_build", left);
    else if (boss || (battle.won && land.kind == LandKind::Monster))
        shown.set("remove_id", place);
    also(call, "world", Value{{"fight", shown}});
    tellOnlookers(call, march["from"].integer(), march["to"].integer(), [&](Call& there) {
        Value seen = Value{{"id", march["id"]}, {"march", shown["march"]}};
        if (shown["remove_id"].present()) seen.set("remove_id", place);
        if (shown["new_build"].present()) seen.set("new_build", landRecord(there, place));
        return Value{{"fight", seen}};
    });
}

Value companyOf(Call& call, const Value& march, const std::vector<Ally>& allies) {
    Value company = Value::list();
    const auto add = [&company](const Value& uid, const std::string& name, int soldiers, double power) {
        company.push({{"uid", uid}, {"name", name}, {"soldiers", soldiers}, {"power", power}});
    };
    const auto addLord = [&add](const Value& lord, const Value& army) {
        int soldiers = 0;
        const std::vector<Band> bands = bandsOf(lord, army);
        for (const Band& band : bands)
            for (const auto& [kind, number] : band.troops) soldiers += number;
        add(lord["userdata"]["uid"], lord["userdata"]["nickname"].text(), soldiers, powerOf(lord, bands));
    };
    addLord(call.lord, march);
    for (const Ally& ally : allies) addLord(ally.lord, ally.march);
    if (march["friends"].num() > 0)
        for (const Rival& companion : companionsOf(call, march)) {
            int soldiers = 0;
            for (const Fighter& fighter : fightersOf(companion)) soldiers += fighter.number;
            add(companion.uid(), companion.name, soldiers, powerOf(companion));
        }
    return company;
}

void fight(Call& call, Value march) {
    const int place = march["target"].integer();
    const Land land = landAt(call, place);
    const std::vector<Ally> allies = alliesOf(call, march);
    std::vector<Value> fighting{march};
    for (const Ally& ally : allies) fighting.push_back(ally.march);
    for (Value one : fighting) one.set(kFights, 1);
    Battle battle = land.kind == LandKind::City ? fightCity(call, march, land) : fightBeast(call, march, land);
    battle.company = companyOf(call, march, allies);
    for (const Value& one : battle.company.rows()) battle.attack += one["power"].num();
    if (land.owner.lord.present()) plunder(call, march, land, battle, 1 + allies.size());
    if (battle.won && land.kind == LandKind::Monster) clearLand(call, place, rules()["away"].num());
    for (const Ally& ally : allies)
        call.server.happen(ally.lord, [&](Call& there) { return comeOut(there, ally.march, land, battle), Value(); });
    comeOut(call, march, land, battle);
    for (Value one : fighting) one.erase(kFights);
    warn(call, march);
}

void showPlace(Call& call, int place) {
    const Value left = landRecord(call, place);
    also(call, "world", left.present() ? Value{{"new_build", left}} : Value{{"remove_id", place}});
    showToOthers(call, place);
}

// Who has gathered takes along what he has got by now.
void stopWorking(Call& call, Value march) {
    const int place = march["target"].integer();
    const Value gathers = march["gathers"];
    const double got = std::min(gatheredBy(march, call.now), landAt(call, place).amount);
    goHome(call, march, wayHome(call, march));
    if (!gathers.present()) return;
    march.erase("gathers");
    if (got > 0) {
        takeFrom(call, place, got);
        takeLoot(march, gathers["money"].text(), got);
        reportGathered(call, march);
    }
    showPlace(call, place);
}

void deliver(Call& call, const Value& receiver, const Value& march) {
    call.server.happen(receiver, [&](Call& there) {
        for (const std::string& money : march["loot"].keys()) addMoney(there.lord, money, march["loot"][money].num());
        reportReceived(there, call.lord["userdata"]["nickname"].text(), march);
        return Value();
    });
}

// Others were faster. It has cost him the way alone, and who was away reads of it later.
void comeTooLate(Call& call, const Value& march, const std::string& why) {
    const double spent = rules()["points"][march["type"].text()].num();
    Value points = call.lord["userdata"]["ap2"];
    points.set("value", points["value"].num() + spent);
    reportMissed(call, march, why, spent);
    tell(call, why);
}

void reachTarget(Call& call, Value march) {
    const int place = march["target"].integer(), type = march["type"].integer();
    const Land land = landAt(call, place);
    const double back = march["time"].num() - march["begintime"].num();
    if (land.kind == LandKind::None)
        return comeTooLate(call, march, march["about"].text() + "已经不在那里了"), goHome(call, march, back);
    if (fights(type) && land.owner.lord.present() && peaceOf(land.owner.lord, call.now) > 0)
        return comeTooLate(call, march, "城上已经挂起了和平旗"), goHome(call, march, back);
    if (fights(type)) return fight(call, march);
    if (type == kRecruiting) return did(call, "camp"), step(call, march, kWorking, kStay);
    if (type == kGathering) {
        if (gathererAt(call, place).present())
            return comeTooLate(call, march, "已经有人在那里采集"), goHome(call, march, back);
        const double load = std::min(loadOf(call.lord, bandsOf(call.lord, march)), land.amount);
        march.set("gathers", Value{{"money", rulesOf(land).at(0)}, {"most", load}});
        did(call, "gather");
        step(call, march, kWorking, load / rules()["gathering"].num());
        return showPlace(call, place);
    }
    if (type == kHelping) {
        did(call, "help");
        tell(call, "援军已进驻" + march["about"].text() + "的城");
        step(call, march, kWorking, kStay);
        if (land.owner.lord.present())
            call.server.happen(land.owner.lord, [&](Call& there) {
                tell(there, withoutBrackets(call.lord["userdata"]["nickname"].text()) + "的援军进驻了你的城");
                return Value();
            });
        return;
    }
    if (type == kSupporting) {
        reportDelivery(call, march);
        if (land.owner.lord.present()) deliver(call, land.owner.lord, march);
        march.erase("loot");
        return goHome(call, march, back);
    }
    reportScouted(call, march, land);
    did(call, "scout");
    goHome(call, march, back);
}

// Who has heard the call rides along.
void setOutTogether(Call& call, Value march) {
    if (landAt(call, march["target"].integer()).kind == LandKind::None) {
        tell(call, "集结的目标已经被击败，部队回城了");
        return turnBack(call, march);
    }
    const std::size_t friends = companionsOf(call, march).size();
    march.set("friends", static_cast<int>(friends));
    tell(call, friends > 0 ? std::to_string(friends) + "位会友带兵加入，集结部队出发了" : "没有人响应，部队独自出发了");
    step(
        call, march, kRallyGoing,
        distance(march["from"].integer(), march["target"].integer()) / speedOf(call.lord, bandsOf(call.lord, march)));
    rallyChanged(call, march["id"]);
    did(call, "rally");
}

void comeHome(Call& call, Value march) {
    for (const Band& band : bandsOf(call.lord, march))
        for (const auto& [kind, number] : band.troops) addTroops(call.lord, kind, number);
    for (const std::string& money : march["loot"].keys()) addMoney(call.lord, money, march["loot"][money].num());
    if (march["loot"].size() > 0) tell(call, "部队带着战利品回城了");
    march.set("status", kOver);
    call.lord["marches"].erase(march["id"].text());
}

// Without the lord who called it a rally is over for all.
void disband(Call& call, const Value& march) {
    for (const std::string& id : march["armies"].keys())
        if (const Value lord = call.server.world().lord(march["armies"][id].integer()); lord["marches"][id].present())
            call.server.happen(lord, [&](Call& there) {
                turnBack(there, lord["marches"][id]);
                tell(there, "集结已经解散，部队回城了");
                return Value();
            });
    rallyChanged(call, march["id"]);
}

}  // namespace

std::vector<Fighter> fightersIn(const Value& lord, const Value& march) {
    std::vector<Fighter> fighters;
    line(fighters, lord, march);
    return fighters;
}

int helpersAt(const Call& call, int place) {
    int soldiers = 0;
    const Value lords = call.server.world().lords();
    for (const std::string& key : lords.keys())
        for (const std::string& id : lords[key]["marches"].keys())
            if (const Value march = lords[key]["marches"][id];
                march["type"].is(kHelping) && march["target"].is(place) && !march["is_back"].is(1))
                soldiers += soldiersIn(bandsOf(lords[key], march));
    return soldiers;
}

void comeBack(Call& call, Value march, double fallen) {
    loseTroops(call, march, fallen);
    turnBack(call, march);
}

Value sendMarch(Call& call, int type, int place, const std::vector<Band>& bands, double waits) {
    const int home = homeOf(call, {call.lord, 0});
    const Value there = landRecord(call, place);
    Value texts = Value::list();
    for (const Band& band : bands) {
        for (const auto& [kind, number] : band.troops) addTroops(call.lord, kind, -number);
        texts.push(textOf(band));
    }
    fitTeams(call.lord);
    const std::int64_t id = call.server.world().number("march");
    Value march = Value{{"id", id},
                        {"type", type},
                        {"from", home},
                        {"to", place},
                        {"target", place},
                        {"bands", texts},
                        {"about", there["name"]},
                        {"land", there["type"]},
                        {"look", there["ico"]},
                        {"lev", there["lev"]}};
    const Value owner = landAt(call, place).owner.lord["userdata"]["uid"];
    if (fights(type)) march.set("against", owner);
    if (type == kHelping) march.set("host", owner);
    if (waits > 0)
        step(call, march, kWaiting, waits);
    else
        step(call, march, kGoing, std::ceil(distance(home, place) / speedOf(call.lord, bands)));
    recordIn(call.lord, "marches").set(std::to_string(id), march);
    did(call, "march");
    tellAll(call, march);
    return march;
}

void waitWithOthers(Call& call, Value march, double until) {
    march.merge({{"type", kJoining}, {"status", kWaiting}, {"time", std::ceil(until)}});
    tellAll(call, march);
}

void sendToFiend(Call& call, const std::vector<Band>& bands) {
    constexpr int kSteps = 6;
    Value texts = Value::list();
    for (const Band& band : bands) texts.push(textOf(band));
    const double now = std::floor(call.now);
    const Value march{{"id", -100},        {"type", kHunting}, {"status", kGoing}, {"from", kFiendPlace - kSteps},
                      {"to", kFiendPlace}, {"begintime", now}, {"time", now + 8},  {"bands", texts}};
    also(call, "world", Value{{"queue_info", marchRecord(call, march)}, {"march", marchEntry(call, march)}});
}

double gatheredBy(const Value& march, double now) {
    const double most = march["gathers"]["most"].num(), time = std::max(0.0, now - march["begintime"].num());
    return std::min(most, std::floor(time * rules()["gathering"].num()));
}

bool isDue(const Value& march, double when) {
    return march.present() && !march[kFights].present() && march["time"].num() <= when;
}

void arrive(Call& call, Value march) {
    const int status = march["status"].integer();
    if (status == kWaiting)
        setOutTogether(call, march);
    else if (status == kGoing || status == kRallyGoing)
        reachTarget(call, march);
    else if (status == kWorking)
        stopWorking(call, march);
    else
        comeHome(call, march);
    if (call.more["world"]["fight"]["id"].same(march["id"])) return;  // it brings the march itself
    if (!march["status"].is(kOver)) tellOthers(call, march);
    also(call, "world", Value{{"queue_info", marchRecord(call, march)}});
    if (march["status"].is(kReturning) || march["status"].is(kRallyGoing))
        also(call, "world", Value{{"march", marchEntry(call, march)}});
}

void turnBack(Call& call, Value march) {
    const int status = march["status"].integer();
    if (march["type"].is(kRallying) && !march["is_back"].is(1)) disband(call, march);
    if (status == kWaiting) march.set("to", march["from"]);
    if (status == kWorking)
        stopWorking(call, march);
    else if (status != kReturning)
        goHome(call, march, status == kWaiting ? 1 : call.now - march["begintime"].num());
    tellAll(call, march);
}

void hurryMarch(Call& call, Value march, double share) {
    march.set("time", std::ceil(call.now + (march["time"].num() - call.now) * (1 - share)));
    tellAll(call, march);
}

}  // namespace qv
