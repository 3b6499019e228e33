#include "practice/server/worldmap/Marches.h"

#include <algorithm>
#include <cmath>

#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Teams.h"
#include "practice/server/army/Troops.h"
#include "practice/server/items/Goods.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/worldmap/Camps.h"
#include "practice/server/worldmap/Clashes.h"
#include "practice/server/worldmap/Helpers.h"
#include "practice/server/worldmap/Onlookers.h"
#include "practice/server/worldmap/Raids.h"
#include "practice/server/worldmap/Rallies.h"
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

// Whose city it threatens is warned once; then his alarm goes on or off by itself.
void warn(Call& call, Value march) {
    const Value host = call.server.world().lord(march["whose"]);
    if (!fights(march["type"].integer()) || !host.present()) return;
    const bool comes = march["status"].is(kGoing) || march["status"].is(kRallyGoing);
    call.server.happen(host, [&](Call& there) {
        if (comes && !march["warned"].present()) tell(there, spokenNameOf(call.lord) + "的军队正向你的城逼近");
        threatsChanged(there);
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

void showPlace(Call& call, int place) {
    tellPlace(call, place);
    showToOthers(call, place);
}

// Who has gathered takes along what he has got by now.
void stopWorking(Call& call, Value march) {
    const int place = march["target"].integer();
    const Value gathers = march["gathers"];
    const double got = std::min(gatheredBy(march, call.now), landAt(call, place).amount);
    goHome(call, march);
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

// The points that it has cost him; gives how many.
double giveBack(Call& call, Value march) {
    const double spent = march["spent"].num();
    Value points = call.lord["userdata"]["ap2"];
    points.set("value", points["value"].num() + spent);
    march.erase("spent");
    return spent;
}

// Others were faster. It has cost him the way alone, and who was away reads of it later.
void comeTooLate(Call& call, const Value& march, const std::string& why) {
    reportMissed(call, march, why, giveBack(call, march));
    tell(call, why);
}

// Empty: he is in time.
std::string whyTooLate(Call& call, const Value& march, const Land& land) {
    const int type = march["type"].integer();
    const bool left = march["whose"].present() && !march["whose"].same(land.owner.lord["userdata"]["uid"]);
    if (land.kind == LandKind::None || left) return march["about"].text() + "已经不在那里了";
    if (fights(type) && land.owner.lord.present() && peaceOf(land.owner.lord, call.now) > 0)
        return "城上已经挂起了和平旗";
    if (fights(type) && isMate(call, land.owner)) return "那座城的领主已经是会友了";
    if (type == kGathering && gathererAt(call, march["target"].integer()).present()) return "已经有人在那里采集";
    return {};
}

void beginGathering(Call& call, Value march, const Land& land) {
    const double load = std::min(loadOf(call.lord, bandsOf(call.lord, march)), land.amount);
    march.set("gathers", Value{{"money", rulesOf(land).at(0)}, {"most", load}});
    step(call, march, kWorking, load / rules()["gathering"].num());
    showPlace(call, march["target"].integer());
}

void moveIn(Call& call, const Value& march, const Land& land) {
    did(call, "help");
    tell(call, "援军已进驻" + march["about"].text() + "的城");
    step(call, march, kWorking, kStay);
    if (land.owner.lord.present())
        call.server.happen(land.owner.lord, [&](Call& there) {
            tell(there, spokenNameOf(call.lord) + "的援军进驻了你的城");
            return Value();
        });
}

void reachTarget(Call& call, Value march) {
    const Land land = landAt(call, march["target"].integer());
    const double back = march["time"].num() - march["begintime"].num();
    if (const std::string why = whyTooLate(call, march, land); !why.empty())
        return comeTooLate(call, march, why), goHome(call, march, back);
    const int type = march["type"].integer();
    if (fights(type)) return clash(call, march), warn(call, march);
    if (type == kRecruiting) return did(call, "camp"), step(call, march, kWorking, kStay);
    if (type == kGathering) return beginGathering(call, march, land);
    if (type == kHelping) return moveIn(call, march, land);
    if (type == kSupporting) {
        reportDelivery(call, march);
        if (land.owner.lord.present()) deliver(call, land.owner.lord, march);
        march.erase("loot");
    } else {
        reportScouted(call, march, land);
        did(call, "scout");
    }
    goHome(call, march, back);
}

// All of a rally are there at the same moment, as the slowest of them is.
double wayTogether(const Call& call, const Value& rally) {
    double longest = 0;
    for (const auto& [lord, march] : ridersOf(call, rally))
        longest = std::max(
            longest,
            distance(march["from"].integer(), march["target"].integer()) / speedOf(lord, bandsOf(lord, march)));
    return longest;
}

// Peace may have come to one of them while he waited; who attacks can be attacked.
void endPeace(Call& call, const Value& rally) {
    for (const auto& [lord, march] : ridersOf(call, rally)) {
        if (peaceOf(lord, call.now) <= 0) continue;
        call.server.happen(lord, [](Call& there) {
            there.lord.erase("peace");
            tell(there, "集结部队去攻城了，和平保护就此结束");
            return Value();
        });
    }
}

// Who has heard the call rides along.
void setOutTogether(Call& call, Value march) {
    const Land land = landAt(call, march["target"].integer());
    if (land.kind == LandKind::None) {
        tell(call, "集结的目标已经不在那里，部队回城了");
        return turnBack(call, march);
    }
    const std::size_t friends = companionsOf(call, march).size();
    const std::size_t others = friends + std::max<std::size_t>(ridersOf(call, march["rally"]).size(), 1) - 1;
    march.set("friends", friends);
    if (isLord(land.owner)) endPeace(call, march["rally"]);
    tell(call, others > 0 ? std::to_string(others) + "位会友带兵同行，集结部队出发了" : "没有人响应，部队独自出发了");
    step(call, march, kRallyGoing, wayTogether(call, march["rally"]));
    warsChanged(call, march["id"]);
    did(call, "rally");
}

void comeHome(Call& call, Value march) {
    for (const Band& band : bandsOf(call.lord, march))
        for (const auto& [kind, number] : band.troops) addTroops(call.lord, kind, number);
    for (const std::string& money : march["loot"].keys()) addMoney(call.lord, money, march["loot"][money].num());
    if (march["loot"].size() > 0) tell(call, "部队带着战利品回城了");
    if (march["loot"].size() > 0 && march["type"].is(kGathering)) did(call, "gather");
    addGoods(call, march["finds"]);
    const Value found = awardFaces(march["finds"]);
    for (const Value& thing : found.rows())
        tell(call, "他们在战场上找到了" + thing["name"].text() + "×" + thing["num"].text());
    march.set("status", kOver);
    call.lord["marches"].erase(march["id"].text());
}

}  // namespace

void disband(Call& call, const Value& rally) {
    for (const Rider& rider : ridersOf(call, rally))
        call.server.happen(rider.lord, [&](Call& there) {
            if (rider.march["is_back"].is(1)) return Value();  // the time until now has brought him to it
            giveBack(there, rider.march);
            turnBack(there, rider.march);
            tell(there, "集结已经解散，部队回城了");
            return Value();
        });
    warsChanged(call, rally);
}

void goHome(Call& call, Value march) {
    const double way = distance(march["target"].integer(), homeOf(call, {call.lord, 0}));
    goHome(call, march, way / speedOf(call.lord, bandsOf(call.lord, march)));
}

void takeLoot(Value march, const std::string& money, double amount) {
    Value loot = recordIn(march, "loot");
    loot.set(money, std::floor(loot[money].num() + amount));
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

void leaveMates(Call& call) {
    for (const std::string& id : call.lord["marches"].keys()) {
        const Value march = call.lord["marches"][id];
        const bool together = march["rally"].present() || march["type"].is(kHelping);
        if (together && !march["is_back"].is(1)) turnBack(call, march);
    }
    sendAllHome(call);
}

std::string tooMany(const Call& call) {
    constexpr int kMost = 3;
    return call.lord["marches"].size() < kMost ? "" : "最多同时派出" + std::to_string(kMost) + "支队伍";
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
    march.set("whose", landAt(call, place).owner.lord["userdata"]["uid"]);
    if (type == kRallying) march.set("rally", id);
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
    const Value march{{"id", -100},        {"type", kHunting}, {"status", kGoing}, {"from", kFiendPlace + kSteps},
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
    const bool calledOff = march["type"].is(kRallying) && !march["is_back"].is(1);
    if (status == kWaiting) {  // it has not left yet
        march.set("to", march["from"]);
        giveBack(call, march);
    }
    if (status == kWorking)
        stopWorking(call, march);
    else if (status != kReturning)
        goHome(call, march, status == kWaiting ? 1 : call.now - march["begintime"].num());
    tellAll(call, march);
    if (calledOff) disband(call, march["id"]);
}

void hurryMarch(Call& call, Value march, double share) {
    const double time = std::ceil(call.now + (march["time"].num() - call.now) * (1 - share));
    march.set("time", time);
    tellAll(call, march);
    if (!march["status"].is(kRallyGoing)) return;
    for (const Rider& rider : ridersOf(call, march["rally"]))  // they stay together
        if (!rider.lord.same(call.lord))
            call.server.happen(rider.lord, [&](Call& there) {
                Value(rider.march).set("time", time);
                tellAll(there, rider.march);
                return Value();
            });
}

}  // namespace qv
