#include "practice/server/worldmap/Marches.h"

#include <algorithm>
#include <cmath>

#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Gains.h"
#include "practice/server/Lists.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/guild/Rallies.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/worldmap/Camps.h"
#include "practice/server/worldmap/Reports.h"

namespace qv {
namespace {

constexpr int kGoing = 1, kWaiting = 2, kWorking = 3, kReturning = 4, kOver = 6, kRallyGoing = 11;

const Value& rules() { return practiceData("world"); }
double ofClass(const char* table, const TroopKind& kind) {
    return rules()[table][std::to_string(kind.troopClass)].num();
}

double powerOf(const Value& lord, const std::vector<Band>& bands) {
    double power = 0;
    for (const Band& band : bands) {
        power += heroPower(lord, band.hero);
        for (const auto& [kind, number] : band.troops) power += number * troopPower(troopKind(kind));
    }
    return power;
}

// As the client counts it: heroes once, soldiers each, rounded.
double speedOf(const std::vector<Band>& bands) {
    if (bands.empty()) return rules()["heroSpeed"].num();  // carts alone
    double sum = 0, weight = 0;
    for (const Band& band : bands) {
        sum += rules()["heroSpeed"].num(), ++weight;
        for (const auto& [kind, number] : band.troops)
            sum += number * ofClass("marching", troopKind(kind)), weight += number;
    }
    return std::floor(sum / std::max(1.0, weight) + 0.5);
}

double loadOf(const Value& lord, const std::vector<Band>& bands) {
    double load = 0;
    for (const Band& band : bands)
        for (const auto& [kind, number] : band.troops) load += number * ofClass("load", troopKind(kind));
    return std::floor(load * (1 + gain(lord, "load")));
}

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
    return distance(march["target"].integer(), homeOf(call, {call.lord, 0})) / speedOf(bandsOf(call.lord, march));
}

void takeLoot(Value march, const std::string& money, double amount) {
    if (!march["loot"].present()) march.set("loot", Value::record());
    march["loot"].set(money, std::floor(march["loot"][money].num() + amount));
}

// Some fall; of these most find home by themselves, the others lie in the infirmary.
int loseTroops(Call& call, Value march, double share) {
    int fallen = 0;
    Value bands = Value::list();
    for (Band band : bandsOf(call.lord, march)) {
        std::string text = band.hero["bid"].text() + "|";
        for (auto& [kind, number] : band.troops) {
            const int lost = static_cast<int>(std::round(number * share)), wounded = (lost + 2) / 3;
            fallen += lost;
            number -= wounded;
            const std::string name = std::to_string(kind);
            if (!call.lord["wounded"].present()) call.lord.set("wounded", Value::record());
            if (wounded > 0) call.lord["wounded"].set(name, call.lord["wounded"][name].num() + wounded);
            if (number > 0) text += name + "_" + std::to_string(number) + "|";
        }
        bands.push(text);
    }
    march.set("bands", bands);
    return fallen;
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

std::vector<Fighter> attackers(Call& call, const Value& march) {
    std::vector<Fighter> all;
    for (const Band& band : bandsOf(call.lord, march)) {
        Fighter fighter{.lord = call.lord, .hero = band.hero};
        double power = 0;  // all count as soldiers of the first kind
        for (const auto& [kind, number] : band.troops) power += number * troopPower(troopKind(kind));
        if (!band.troops.empty()) fighter.troop = band.troops.front().first;
        if (power > 0) fighter.number = std::max(1, static_cast<int>(power / troopPower(troopKind(fighter.troop))));
        line(all, fighter);
    }
    if (march["type"].is(kRallying))
        for (const Rival& companion : companionsOf(call, march))
            for (const Fighter& fighter : fightersOf(companion)) line(all, fighter);
    return all;
}

Battle fightCity(Call& call, const Value& march, const Land& land) {
    const Rival rival = rivalOf(land.owner.rival);
    const Fought fought = fightAfar(call, {.stageType = kOnTheMap,
                                           .background = 2,
                                           .enemy = rival.name,
                                           .foes = garrisonOf(rival),
                                           .own = attackers(call, march)});
    return {.won = fought.won, .fallen = fought.fallen, .fought = fought.record};
}

// Beasts have no line-up: strength decides, and a little luck.
Battle fightBeast(Call& call, const Value& march, const Land& land) {
    constexpr double kFriend = 0.4;  // what each who has joined adds
    const double own = powerOf(call.lord, bandsOf(call.lord, march)) * (1 + gain(call.lord, "natk")) *
                       (1 + kFriend * march["friends"].num()),
                 theirs = std::max(1.0, landPower(land));
    const bool boss = land.kind == LandKind::Boss;
    if (boss) hurtBoss(call, march["target"].integer(), own / theirs);  // nobody beats him alone
    return {.won = boss || own * (95 + randomBelow(11)) / 100 >= theirs, .fallen = 0.4 * theirs / std::max(1.0, own)};
}

void fight(Call& call, Value march) {
    const int place = march["target"].integer();
    const Land land = landAt(call, place);
    Battle battle = land.owner.rival > 0 ? fightCity(call, march, land) : fightBeast(call, march, land);
    const Value before = march.copy();
    battle.losses = loseTroops(call, march, battle.won ? std::clamp(battle.fallen, 0.02, 0.4) : 0.6);
    if (battle.won) {
        const Value spoils = rules()["spoils"];
        for (const std::string& money : spoils.keys()) takeLoot(march, money, spoils[money].num() * land.level);
        if (land.kind == LandKind::Monster) clearLand(call, place, rules()["away"].num());
        gainExperience(call, rules()["experience"].integer() + 2 * land.level);
        did(call, "hunt");
    }
    reportBattle(call, march, before, land, battle);
    goHome(call, march, wayHome(call, march));
    Value shown = Value{{"id", march["id"]},
                        {"win", battle.won ? 1 : 0},
                        {"queue_info", marchRecord(call, march)},
                        {"march", marchEntry(call, march)}};
    const bool boss = land.kind == LandKind::Boss;
    if (const Value left = landRecord(call, place); boss && left.present())
        shown.set("new_build", left);
    else if (boss || (battle.won && land.kind == LandKind::Monster))
        shown.set("remove_id", place);
    also(call, "world", Value{{"fight", shown}});
}

void showPlace(Call& call, int place) {
    const Value left = landRecord(call, place);
    also(call, "world", left.present() ? Value{{"new_build", left}} : Value{{"remove_id", place}});
}

// Who has gathered takes along what he has got by now.
void stopWorking(Call& call, Value march) {
    const int place = march["target"].integer();
    const Value gathers = march["gathers"];
    const double got = std::min(gatheredBy(march, call.now), landAt(call, place).amount);
    goHome(call, march, wayHome(call, march));
    if (!gathers.present()) return;
    march.erase("gathers");
    if (got > 0) takeFrom(call, place, got), takeLoot(march, gathers["money"].text(), got);
    showPlace(call, place);
}

void deliver(Call& call, const Value& receiver, const Value& march) {
    call.server.happen(receiver, [&](Call& there) {
        for (const std::string& money : march["loot"].keys()) addMoney(there.lord, money, march["loot"][money].num());
        reportReceived(there, call.lord["userdata"]["nickname"].text(), march);
        return Value();
    });
}

void reachTarget(Call& call, Value march) {
    const int place = march["target"].integer(), type = march["type"].integer();
    const Land land = landAt(call, place);
    const double back = march["time"].num() - march["begintime"].num();
    if (land.kind == LandKind::None) {
        tell(call, "目标已经不在那里了");
        return goHome(call, march, back);
    }
    if (type == kHunting || type == kRaiding || type == kRallying) return fight(call, march);
    if (type == kRecruiting) return did(call, "camp"), step(call, march, kWorking, kStay);
    if (type == kGathering) {
        const double load = std::min(loadOf(call.lord, bandsOf(call.lord, march)), land.amount);
        march.set("gathers", Value{{"money", rulesOf(land).at(0)}, {"most", load}});
        did(call, "gather");
        step(call, march, kWorking, load / rules()["gathering"].num());
        return showPlace(call, place);
    }
    if (type == kHelping)
        return tell(call, "援军已进驻" + march["about"].text() + "的城"), step(call, march, kWorking, kStay);
    if (type == kSupporting) {
        reportDelivery(call, march);
        if (land.owner.lord.present()) deliver(call, land.owner.lord, march);
        march.erase("loot");
        return goHome(call, march, back);
    }
    reportScouted(call, march, land);
    goHome(call, march, back);
}

// Who has heard the call rides along.
void setOutTogether(Call& call, Value march) {
    const std::size_t friends = companionsOf(call, march).size();
    march.set("friends", static_cast<int>(friends));
    tell(call, friends > 0 ? std::to_string(friends) + "位会友带兵加入，集结部队出发了" : "没有人响应，部队独自出发了");
    step(call, march, kRallyGoing,
         distance(march["from"].integer(), march["target"].integer()) / speedOf(bandsOf(call.lord, march)));
    rallyChanged(call, march["id"]);
}

void comeHome(Call& call, Value march) {
    for (const Band& band : bandsOf(call.lord, march))
        for (const auto& [kind, number] : band.troops) addTroops(call.lord, kind, number);
    for (const std::string& money : march["loot"].keys()) addMoney(call.lord, money, march["loot"][money].num());
    if (march["loot"].size() > 0) tell(call, "部队带着战利品回城了");
    march.set("status", kOver);
    call.lord["marches"].erase(march["id"].text());
}

}  // namespace

Band bandOf(const Value& lord, const std::string& text) {
    const std::vector<std::string> given = parts(text, '|');
    Band band{findHero(lord, given.empty() ? Value() : Value(given.front())), {}};
    const std::size_t bar = text.find('|');
    if (bar != std::string::npos)
        for (const auto& [kind, number] : amounts(text.substr(bar + 1), '|', '_'))
            band.troops.emplace_back(std::atoi(kind.c_str()), number);
    return band;
}

std::vector<Band> bandsOf(const Value& lord, const Value& march) {
    std::vector<Band> bands;
    for (const Value& row : march["bands"].rows()) bands.push_back(bandOf(lord, row.text()));
    return bands;
}

bool isAway(const Value& lord, const Value& hero) {
    for (const std::string& id : lord["marches"].keys())
        for (const Value& row : lord["marches"][id]["bands"].rows())
            if (parts(row.text(), '|').front() == hero["bid"].text()) return true;
    return false;
}

int soldiersIn(const std::vector<Band>& bands) {
    int soldiers = 0;
    for (const Band& band : bands)
        for (const auto& [kind, number] : band.troops) soldiers += number;
    return soldiers;
}

int helpersAt(const Call& call, int place) {
    int soldiers = 0;
    for (const std::string& id : call.lord["marches"].keys())
        if (const Value march = call.lord["marches"][id];
            march["type"].is(kHelping) && march["target"].is(place) && !march["is_back"].is(1))
            soldiers += soldiersIn(bandsOf(call.lord, march));
    return soldiers;
}

double commandLeft(const Value& lord, const Band& band) {
    double left = heroValues(lord, band.hero)["command"].num() * 4;  // on open ground he leads four times as many
    for (const auto& [kind, number] : band.troops) left -= number * troopKind(kind).rules["command_need"].num();
    return left;
}

Value sendMarch(Call& call, int type, int place, const std::vector<Band>& bands, double waits) {
    const int home = homeOf(call, {call.lord, 0});
    const Value there = landRecord(call, place);
    Value texts = Value::list();
    for (const Band& band : bands) {
        std::string text = band.hero["bid"].text() + "|";
        for (const auto& [kind, number] : band.troops) {
            text += std::to_string(kind) + "_" + std::to_string(number) + "|";
            addTroops(call.lord, kind, -number);
        }
        texts.push(text);
    }
    fitTeams(call.lord);
    const std::int64_t id = call.server.world().number("march");
    Value march = Value{
        {"id", id},       {"type", type},           {"from", home},          {"to", place},         {"target", place},
        {"bands", texts}, {"about", there["name"]}, {"land", there["type"]}, {"look", there["ico"]}};
    if (waits > 0)
        step(call, march, kWaiting, waits);
    else
        step(call, march, kGoing, std::ceil(distance(home, place) / speedOf(bands)));
    if (!call.lord["marches"].present()) call.lord.set("marches", Value::record());
    call.lord["marches"].set(std::to_string(id), march);
    did(call, "march");
    also(call, "world", Value{{"queue_info", marchRecord(call, march)}, {"march", marchEntry(call, march)}});
    return march;
}

void sendToFiend(Call& call, const std::vector<Band>& bands) {
    constexpr int kSteps = 6;
    Value texts = Value::list();
    for (const Band& band : bands) {
        std::string text = band.hero["bid"].text() + "|";
        for (const auto& [kind, number] : band.troops)
            text += std::to_string(kind) + "_" + std::to_string(number) + "|";
        texts.push(text);
    }
    const double now = std::floor(call.now);
    const Value march{{"id", -100},        {"type", kHunting}, {"status", kGoing}, {"from", kFiendPlace - kSteps},
                      {"to", kFiendPlace}, {"begintime", now}, {"time", now + 8},  {"bands", texts}};
    also(call, "world", Value{{"queue_info", marchRecord(call, march)}, {"march", marchEntry(call, march)}});
}

double gatheredBy(const Value& march, double now) {
    const double most = march["gathers"]["most"].num(), time = std::max(0.0, now - march["begintime"].num());
    return std::min(most, std::floor(time * rules()["gathering"].num()));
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
    if (call.more["world"]["fight"].present()) return;  // it brings the march itself
    also(call, "world", Value{{"queue_info", marchRecord(call, march)}});
    if (march["status"].is(kReturning) || march["status"].is(kRallyGoing))
        also(call, "world", Value{{"march", marchEntry(call, march)}});
}

void turnBack(Call& call, Value march) {
    const int status = march["status"].integer();
    if (status == kWaiting) march.set("to", march["from"]);
    if (status == kWorking)
        stopWorking(call, march);
    else if (status != kReturning)
        goHome(call, march, status == kWaiting ? 1 : call.now - march["begintime"].num());
    also(call, "world", Value{{"queue_info", marchRecord(call, march)}, {"march", marchEntry(call, march)}});
}

void hurryMarch(Call& call, Value march) {
    march.set("time", std::ceil(call.now + (march["time"].num() - call.now) / 2));
    also(call, "world", Value{{"queue_info", marchRecord(call, march)}, {"march", marchEntry(call, march)}});
}

// Details of an army, not of carts; who returns cannot be called back.
Value buttonsOf(const Value& march) {
    Value buttons = march["bands"].size() > 0 ? Value::list({19}) : Value::list();
    if (!march["status"].is(kReturning)) buttons.push(40);
    buttons.push(41);
    return buttons;
}

Value marchRecord(const Call& call, const Value& march) {
    const Value user = call.lord["userdata"];
    const int type = march["type"].integer();
    Value record = Value{
        {"uid", user["uid"]},
        {"gid", user["gid"]},
        {"name", user["nickname"]},
        {"race", user["race"]},
        {"is_fight", (type == kHunting || type == kRaiding || type == kRallying) && !march["is_back"].is(1) ? 1 : 0},
        {"is_back", march["is_back"].is(1) ? 1 : 0},
        {"face", user["face"].copy()},
        {"qbtn", march["status"].is(kWorking) || march["status"].is(kWaiting) ? 40 : 41},
        {"btn", buttonsOf(march)}};
    for (const char* field : {"id", "type", "status", "from", "to", "begintime", "time"})
        record.set(field, march[field]);
    if (type == kRecruiting || type == kSupporting)
        record.set("status_show",
                   std::string(type == kRecruiting ? "驻扎" : "运输") + (march["status"].is(kWorking)     ? "中"
                                                                         : march["status"].is(kReturning) ? "返回"
                                                                                                          : "行军"));
    return record;
}

Value marchEntry(const Call& call, const Value& march) {
    const Value record = marchRecord(call, march);
    Value values = Value::list(), teams = Value::list();
    for (const char* field : {"id", "type", "from", "to", "begintime", "time", "status", "name", "uid", "gid", "race",
                              "is_back", "is_fight"})
        values.push(record[field]);
    for (const Band& band : bandsOf(call.lord, march)) {
        Value army = Value::list();
        for (const auto& [kind, number] : band.troops) {
            const TroopKind troop = troopKind(kind);
            army.push(Value::list({kind, std::clamp(number / 5, 1, 4), troop.troopClass, troop.rules["attack"]}));
        }
        teams.push({{"hero", band.hero["cid"]},
                    {"role_type", heroKind(band.hero["cid"].integer()).heroClass},
                    {"army", army}});
    }
    return Value{{"q", values}, {"t", teams}, {"uid", record["uid"]}};
}

// Every two minutes some of the neighbours ride to a monster near their city, and back.
Value rivalMarches(Call& call, int place) {
    constexpr int kEvery = 120, kRides = 8, kNear = 2600;
    Value rides = Value::list();
    const auto round = static_cast<std::int64_t>(call.now) / kEvery;
    for (int rival = 1; rival <= kRivals && rides.size() < kRides; ++rival) {
        if ((round + rival) % 4 != 0) continue;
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
        const std::int64_t start = round * kEvery + rival % 9, half = (kEvery - 20) / 2;
        const bool back = static_cast<double>(start + half) <= call.now;
        const std::int64_t begin = back ? start + half : start;
        if (static_cast<double>(begin + half) <= call.now) continue;
        rides.push(Value::record(
            {{"uid", who.uid()},
             {"q", Value::list({900000 + rival, kHunting, back ? goal : home, back ? home : goal, begin, begin + half,
                                back ? kReturning : kGoing, who.name, who.uid(), guildOfRival(rival),
                                who.undead ? 2 : 1, back ? 1 : 0, 0})},
             {"t",
              Value::list({Value::record({{"hero", who.leader},
                                          {"role_type", heroClass},
                                          {"army", Value::list({Value::list({troopFor(who.undead ? 2 : 1, heroClass, 1),
                                                                             2, heroClass, 0})})}})})}}));
    }
    return rides;
}

}  // namespace qv
