#include "practice/server/worldmap/Clashes.h"

#include <algorithm>
#include <cmath>

#include "constant/gameSys.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/army/Troops.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/lord/Moments.h"
#include "practice/server/worldmap/Helpers.h"
#include "practice/server/worldmap/Onlookers.h"
#include "practice/server/worldmap/Raids.h"
#include "practice/server/worldmap/Rallies.h"
#include "practice/server/worldmap/Reports.h"

namespace qv {
namespace {

const Value& rules() { return practiceData("world"); }

// Bands in the field: who fights hand to hand stands in front, the others behind.
void lineUp(std::vector<Fighter>& all, Fighter fighter) {
    const int heroClass = heroKind(fighter.hero["cid"].integer()).heroClass;
    for (int i = 0; i < kCells; ++i) {
        const int cell = (heroClass % 2 == 1 ? i : i + 3) % kCells + 1;
        if (std::ranges::find(all, cell, &Fighter::cell) != all.end()) continue;
        fighter.cell = cell;
        all.push_back(fighter);
        return;
    }
}

// The other lords of the same rally fight side by side whoever arrives first.
std::vector<Rider> alliesOf(const Call& call, const Value& march) {
    std::vector<Rider> allies = ridersOf(call, march["rally"]);
    std::erase_if(allies, [&](const Rider& ally) {
        const bool waits = ally.march["status"].is(kWaiting) && ally.march["time"].num() > call.now + 2;
        return ally.lord.same(call.lord) || waits;
    });
    return allies;
}

std::vector<Fighter> attackers(Call& call, const Value& march) {
    std::vector<Fighter> all;
    lineUp(all, call.lord, march);
    for (const Rider& ally : alliesOf(call, march)) lineUp(all, ally.lord, ally.march);
    if (march["friends"].num() > 0)
        for (const Rival& companion : companionsOf(call, march))
            for (const Fighter& fighter : fightersOf(companion)) lineUp(all, fighter);
    return all;
}

// Who called the others, whoever of them arrives first.
Value leaderOf(const Call& call, const Value& march) {
    for (const Rider& rider : ridersOf(call, march["rally"]))
        if (rider.march["type"].is(kRallying)) return rider.lord;
    return call.lord;
}

// Share of the soldiers, where strength alone decides.
double fallenAgainst(double theirs, double own) { return std::clamp(0.4 * theirs / std::max(1.0, own), 0.02, 1.0); }

double powerOf(const Value& company) {
    double power = 0;
    for (const Value& one : company.rows()) power += one["power"].num();
    return power;
}

Battle fightCity(Call& call, const Value& march, const Land& land, const Value& company) {
    const Value host = land.owner.lord;
    const Rival rival = rivalOf(land.owner.rival);
    const std::vector<Fighter> garrison = host.present() ? garrisonOf(call.server.callOf(host)) : garrisonOf(rival);
    const double defence = host.present() ? defenceOf(call.server.callOf(host), call.now) : powerOf(garrison);
    Battle battle{.defence = defence, .garrison = garrison};
    if (host.present()) battle.helpers = helpersIn(call.server.callOf(host), call.now);
    battle.attack = powerOf(company);
    if (soldiersOf(garrison) == 0) {  // all are away: there are only the wall and its towers
        battle.won = battle.attack >= defence;
        battle.fallen = fallenAgainst(defence, battle.attack);
        return battle;
    }
    const Call leader = call.server.callOf(leaderOf(call, march));
    const Fought fought = fightAfar(
        leader, {.stageType = gameSys::kFIGHT_MAP,
                 .background = 2,
                 .enemy = host["userdata"]["nickname"].text(rival.name),
                 .foes = garrison,
                 .own = attackers(call, march)});
    battle.won = fought.won;
    battle.attackers = fought.own;
    battle.garrison = fought.foes;
    battle.fought = fought.record;
    return battle;
}

// As the other side sees them.
Value shownArmies(Call& call, const Value& march) {
    Value shown = armyOf(bandsOf(call.lord, march));
    const auto add = [&shown](const Value& army) {
        for (const Value& row : army.rows()) shown.push(row);
    };
    for (const Rider& ally : alliesOf(call, march)) add(armyOf(bandsOf(ally.lord, ally.march)));
    if (march["friends"].num() > 0)
        for (const Rival& companion : companionsOf(call, march)) add(armyOf(fightersOf(companion)));
    return shown;
}

// The lord of the city hears how it went. Those who have won share what they have found.
void plunder(Call& call, const Value& march, const Land& land, Battle& battle, std::size_t winners) {
    Losses losses;
    int soldiers = 0;
    for (const Value& one : battle.company.rows()) soldiers += one["soldiers"].integer();
    const Value leader = battle.leader;
    call.server.happen(land.owner.lord, [&](Call& there) {
        const Siege siege{
            .raider = leader["userdata"]["nickname"].text(),
            .home = homeOf(call, {leader, 0}),
            .army = shownArmies(call, march),
            .soldiers = soldiers,
            .attack = battle.attack,
            .defence = battle.defence,
            .held = !battle.won,
            .garrison = battle.garrison,
            .fought = battle.fought};
        losses = endure(there, siege, call.now);
        return Value();
    });
    battle.foesLosses = losses.fallen;
    battle.loot = losses.taken;
    for (const std::string& money : battle.loot.keys())
        battle.loot.set(money, std::floor(battle.loot[money].num() / static_cast<double>(winners)));
}

// Beasts have no line-up: strength decides, and a little luck.
Battle fightBeast(Call& call, const Value& march, const Land& land, double own) {
    const double theirs = std::max(1.0, landPower(land));
    const bool boss = land.kind == LandKind::Boss;
    const double hurt = boss ? hurtBoss(call, march["target"].integer(), own / theirs) : 0;  // nobody beats him alone
    return {
        .won = boss ? hurt > 0 : own * (95 + randomBelow(11)) / 100 >= theirs,
        .fallen = fallenAgainst(boss ? own : theirs, own),
        .attack = own,
        .defence = theirs,
        .hurt = hurt};
}

// On the map, where others may look on.
void showOutcome(Call& call, const Value& march, const Land& land, bool won) {
    const int place = march["target"].integer();
    Value shown = Value{
        {"id", march["id"]},
        {"win", won ? 1 : 0},
        {"queue_info", marchRecord(call, march)},
        {"march", marchEntry(call, march)}};
    const bool boss = land.kind == LandKind::Boss, changed = boss || land.owner.lord.present();
    if (const Value left = landRecord(call, place); changed && left.present())
        shown.set("new_build", left);
    else if (boss || (won && land.kind == LandKind::Monster))
        shown.set("remove_id", place);
    also(call, "world", Value{{"fight", shown}});
    tellOnlookers(call, march["from"].integer(), march["to"].integer(), [&](Call& there) {
        Value seen = Value{{"id", march["id"]}, {"march", shown["march"]}};
        if (shown["remove_id"].present()) seen.set("remove_id", place);
        if (shown["new_build"].present()) seen.set("new_build", landRecord(there, place));
        return Value{{"fight", seen}};
    });
}

// The map shows the battle for a while, and nothing else tells before how it ends.
void honourLater(Call& call, const Value& march, const Value& honours) {
    constexpr double kBattleShown = 6;
    Value later = honours.copy();
    later.set("seen", call.now + kBattleShown);
    recordIn(call.lord, "honours").set(march["id"].text(), later);
    callAt(call.lord, "battle seen", call.now + kBattleShown);
}

// What the battle brings and costs one of those who fought.
void comeOut(Call& call, Value march, const Land& land, Battle battle) {
    const Value before = march.copy();
    battle.losses = loseTroops(call, march, battle.fallen, battle.attackers);
    if (battle.won) {
        const Value spoils = battle.loot.present() ? battle.loot : rules()["spoils"];
        const int times = battle.loot.present() ? 1 : land.level;
        for (const std::string& money : spoils.keys()) takeLoot(march, money, spoils[money].num() * times);
        Value finds = Value::list();
        for (const Value& find : rules()["finds"].rows())  // [from this level on, goods, how often]
            if (land.level >= find.at(0).num() && chance(find.at(2).num())) finds.push(find.at(1));
        march.set("finds", finds);
        const bool city = land.kind == LandKind::City;
        honourLater(
            call, march,
            {{"experience", rules()["experience"].integer() + 2 * land.level},
             {"hunted", city ? 0 : 1},
             {"killed", city ? soldiersOf(battle.garrison) : 1}});
    }
    reportBattle(call, march, before, land, battle);
    goHome(call, march);
    showOutcome(call, march, land, battle.won);
}

Value companyOf(Call& call, const Value& march, const std::vector<Rider>& allies) {
    Value company = Value::list();
    const auto add = [&company](const Value& uid, const std::string& name, int soldiers, double power) {
        company.push({{"uid", uid}, {"name", name}, {"soldiers", soldiers}, {"power", power}});
    };
    const auto addLord = [&add](const Value& lord, const Value& army) {
        const std::vector<Band> bands = bandsOf(lord, army);
        add(lord["userdata"]["uid"], lord["userdata"]["nickname"].text(), soldiersIn(bands), powerOf(lord, bands));
    };
    addLord(call.lord, march);
    for (const Rider& ally : allies) addLord(ally.lord, ally.march);
    if (march["friends"].num() > 0)
        for (const Rival& companion : companionsOf(call, march))
            add(companion.uid(), companion.name, soldiersOf(companion), powerOf(companion));
    return company;
}

}  // namespace

void lineUp(std::vector<Fighter>& all, const Value& lord, const Value& march) {
    for (const Band& band : bandsOf(lord, march)) {
        Fighter fighter{.lord = lord, .hero = band.hero};
        double power = 0;
        int most = 0;
        for (const auto& [kind, number] : band.troops) {
            power += number * troopPower(lord, troopKind(kind));
            fighter.number += number;
            if (number > most) most = number, fighter.troop = kind;
        }
        // All look like the most numerous kind, and together they are as strong as they are.
        if (most > 0) fighter.backing = power / (fighter.number * troopPower(lord, troopKind(fighter.troop)));
        lineUp(all, fighter);
    }
}

Fallen loseTroops(Call& call, Value march, double share, const std::vector<Fighter>& fought) {
    Fallen all;
    Value bands = Value::list();
    for (Band band : bandsOf(call.lord, march)) {
        const auto fighter = std::ranges::find_if(fought, [&](const Fighter& one) { return one.hero.same(band.hero); });
        const double fallen = fighter == fought.end() ? share : fighter->fallen;
        for (auto& [kind, number] : band.troops) {
            const int lost = static_cast<int>(std::round(number * fallen));
            const int wounded = std::min((lost + 2) / 3, (number + 4) / 5);  // one in three, though never many of all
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

Fallen comeBack(Call& call, Value march, double share) {
    const Fallen fallen = loseTroops(call, march, share);
    turnBack(call, march);
    return fallen;
}

void honour(Call& call) {
    Value all = call.lord["honours"];
    for (const std::string& battle : all.keys()) {
        const Value honours = all[battle];
        if (honours["seen"].num() > call.now) continue;
        all.erase(battle);
        gainExperience(call, honours["experience"].integer());
        did(call, "hunt", honours["hunted"].integer());
        did(call, kKilled, honours["killed"].integer());
    }
}

void clash(Call& call, Value march) {
    const int place = march["target"].integer();
    const Land land = landAt(call, place);
    const std::vector<Rider> allies = alliesOf(call, march);
    std::vector<Value> fighting{march};
    for (const Rider& ally : allies) fighting.push_back(ally.march);
    for (Value one : fighting) one.set(kFights, 1);
    const Value company = companyOf(call, march, allies);
    Battle battle = land.kind == LandKind::City ? fightCity(call, march, land, company)
                                                : fightBeast(call, march, land, powerOf(company));
    battle.company = company;
    battle.leader = leaderOf(call, march);
    if (land.owner.lord.present()) plunder(call, march, land, battle, 1 + allies.size());
    if (battle.won && land.kind == LandKind::Monster) clearLand(call, place, rules()["away"].num());
    for (const Rider& ally : allies)
        call.server.happen(ally.lord, [&](Call& there) { return comeOut(there, ally.march, land, battle), Value(); });
    comeOut(call, march, land, battle);
    for (Value one : fighting) one.erase(kFights);
}

}  // namespace qv
