// Sending armies over the world map, and calling them back.
#include <algorithm>
#include <cmath>
#include <limits>
#include <map>

#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/pushes.h"
#include "constant/serverApi/world.h"
#include "constant/wishSys.h"
#include "practice/server/Data.h"
#include "practice/server/Gains.h"
#include "practice/server/Lists.h"
#include "practice/server/Names.h"
#include "practice/server/Stock.h"
#include "practice/server/army/Troops.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/worldmap/Camps.h"
#include "practice/server/worldmap/Clashes.h"
#include "practice/server/worldmap/Helpers.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Onlookers.h"
#include "practice/server/worldmap/Raids.h"
#include "practice/server/worldmap/Rallies.h"

namespace qv {
namespace {

constexpr double kLate = 15;  // seconds

const Value& rules() { return practiceData("world"); }

bool fits(int type, Call& call, const Land& land) {
    switch (land.kind) {
        case LandKind::Monster:
            return type == kHunting;
        case LandKind::Boss:
            return (type == kHunting || type == kRallying) && land.boss["gid"].same(call.lord["userdata"]["gid"]);
        case LandKind::Field:
        case LandKind::Ruin:
            return type == kGathering;
        case LandKind::Camp:
            return type == kRecruiting;
        case LandKind::City:
            if (type == kSupporting) return isMate(call, land.owner);
            if (type == kHelping) return isMate(call, land.owner) && !land.owner.lord.same(call.lord);
            if (type == kSpying) return !land.owner.lord.same(call.lord);
            return (type == kRaiding || type == kRallying) && !land.owner.lord.same(call.lord) &&
                   !isMate(call, land.owner);
        default:
            return false;
    }
}

// Why no such army can go there; empty: it can.
std::string refusal(int type, Call& call, const Land& land, int place) {
    if (!fits(type, call, land)) return "那里已经变了样";
    if (type == kRallying && call.lord["userdata"]["gid"].num() <= 0) return "先加入一个公会";
    if (const Value there = type == kGathering ? gathererAt(call, place) : Value(); there.present())
        return (there.same(call.lord) ? "你" : there["userdata"]["nickname"].text()) + "的队伍正在那里采集";
    const bool peace = fights(type) && land.owner.lord.present() && peaceOf(land.owner.lord, call.now) > 0;
    return peace ? "对方处于和平保护之中：" + peaceInWords(land.owner.lord, call.now) : "";
}

constexpr int kRallyMinutes[] = {5, 10, 30, 60};

Value rallyTerms() {
    Value times = Value::list();
    for (const int minutes : kRallyMinutes)
        times.push({{"id", minutes}, {"title", std::to_string(minutes) + "分钟"}, {"time", minutes * 60}});
    return Value{{"mass_type", 1}, {"mass_army_num_real", kMostInRally}, {"mass_time", times}};
}

double gathersFor(const Call& call) {
    const int minutes = call.parm["mass_time"].integer();
    return 60 * (std::ranges::find(kRallyMinutes, minutes) == std::end(kRallyMinutes) ? kRallyMinutes[0] : minutes);
}

// Goods for a member of the guild.
constexpr double kTax = 0.05, kCartSpeed = 60;

int carriedBy(const Value& lord) { return 1000 + 500 * castleLevel(lord); }

Value transport(Call& call, const Land& land, int place) {
    const Rival rival = rivalOf(land.owner.rival);
    const Value user = land.owner.lord["userdata"];
    Value face = user.present() ? user["face"].copy() : rivalFace(rival);
    face.set("nickname", user.present() ? user["nickname"] : Value(rival.name));
    const double way = distance(homeOf(call, {call.lord, 0}), place);
    return reply(
        {{"type", kSupporting},
         {"id", place},
         {"face", face},
         {"base",
          {{"r_support_tax", kTax},
           {"support_weight", carriedBy(call.lord)},
           {"marching_time", std::ceil(way / rules()["heroSpeed"].num(kCartSpeed))}}}});
}

Value sendGoods(Call& call, int place) {
    if (!isMate(call, landAt(call, place).owner)) return refuse("只能支援会友");
    double sum = 0;
    const auto goods = amounts(call.parm["support"].text(), '|', '_');
    for (const auto& [money, amount] : goods) {
        if (std::ranges::find(kProduce, money) == std::end(kProduce)) return refuse("只能运送资源");
        if (moneyOf(call.lord, money) < amount) return refuseMoney(money);
        sum += amount;
    }
    if (sum <= 0) return refuse("请选择要运送的资源");
    if (sum > carriedBy(call.lord)) return refuse("超出运输量");
    if (const std::string why = tooMany(call); !why.empty()) return refuse(why);
    for (const auto& [money, amount] : goods) pay(call.lord, money, amount);
    Value march = sendMarch(call, kSupporting, place, {});
    Value load = Value::record();
    for (const auto& [money, amount] : goods) load.set(money, amount - std::ceil(amount * kTax - 0.000001));
    march.set("loot", load);
    return reply(Value::record());
}

// Room for soldiers in a member's city. Who goes there is chosen next.
int roomIn(const Land& land) {
    return land.owner.lord.present() ? roomForHelpers(land.owner.lord) : 60 + 20 * land.level;
}

// As many as a rally takes of each lord, or as there are beds for in a member's city.
int mostSoldiers(Call& call, int place) {
    const int type = call.parm["type"].integer();
    if (type == kHelping) return roomIn(landAt(call, place)) - helpersAt(call, place);
    return isMass(type) || call.parm["mass_qid"].present() ? kMostInRally : std::numeric_limits<int>::max();
}

Value quarters(Call& call, const Land& land, int place) {
    const Rival rival = rivalOf(land.owner.rival);
    const Value host = land.owner.lord["userdata"];
    const Point there = pointOf(place);
    const int here = helpersAt(call, place), most = roomIn(land);
    Value data = Value::record(
        {{"type", kHelping},
         {"userinfo",
          {{"face", host.present() ? host["face"].copy() : rivalFace(rival)},
           {"name", host["nickname"].text(rival.name)},
           {"my_locate", "[color=#FFD65A]" + std::to_string(there.x) + ":" + std::to_string(there.y) + "[/color]"}}},
         {"storage", {{"tips", "城内可容纳的援军"}, {"cur_num", here}, {"limit_num", most}}}});
    Value go = request(kSetOut, Value{{"type", kHelping}, {"id", place}, {"chosen", 1}});
    go.set("title", "支 援");
    data.set(here < most ? "button" : "btn_msg", here < most ? go : Value("这座城里已经住满了援军"));
    return reply(data);
}

Value setOut(Call& call) {
    const int place = placeNamed(call), type = call.parm["type"].integer();
    if (call.lord["sees_fiend"].present()) {  // as near as he seems
        constexpr int kSteps = 2;
        return reply({{"type", kHunting}, {"id", homeOf(call, {call.lord, 0}) + kSteps}});
    }
    const Land land = landAt(call, place);
    if (const std::string why = refusal(type, call, land, place); !why.empty())
        return tellPlace(call, place), refuse(why);
    if (const std::string why = tooMany(call); !why.empty()) return refuse(why);
    const Value question = fights(type) ? askBeforeAttack(call, kSetOut, place) : Value();
    if (question.present()) return question;
    if (type == kSupporting) return transport(call, land, place);
    if (type == kHelping && !call.parm["chosen"].present()) return quarters(call, land, place);
    Value data = Value{{"type", type}, {"id", place}};
    if (const Value points = rules()["points"][std::to_string(type)]; points.present()) data.set("need_ap2", points);
    if (type == kRallying) data.merge(rallyTerms());
    if (type == kHelping) data.set("help_army_num_real", mostSoldiers(call, place));
    if (type == kGathering) data.set("source", Value{{"type", rulesOf(land).at(0)}, {"num", land.amount}});
    if (call.parm[wishSys::kSure].present()) also(call, "c_action", jump(gameSys::kJump_Action_101, data));
    return reply(data);
}

Value heroChoice(Call& call) {
    std::vector<Value> rows;
    const double wanted = call.parm["role_type"].num();
    for (const Value& hero : heroesOf(call.lord)) {
        const bool placed =
            hero["bid"].sameText(call.parm["team1_bid"]) || hero["bid"].sameText(call.parm["team2_bid"]);
        if (placed || isAway(call.lord, hero) || (wanted > 0 && heroKind(hero["cid"].integer()).heroClass != wanted))
            continue;
        Value card = heroCard(call.lord, hero);
        card.set("base", Value{{"marching_speed", speedOf(call.lord, {Band{hero, {}}})}});
        card.merge(
            {{"func", call.parm["type"].num() == kSpying ? 4 : 3}, {"skill_info", Value::list({heroSkill(hero)})}});
        rows.push_back(card);
    }
    Value data = paged(rows, call.parm["page"], 6);
    data.merge({{"hero_list", data["list"]}, {"type", call.parm["type"]}, {"id", call.parm["id"]}});
    data.erase("list");
    if (rows.empty()) data.set("info", Value::list({"没有空闲的英雄"}));
    return reply(data);
}

// A hero with as many soldiers of his class as he can lead, beginning with the best or the simplest.
Band filled(Call& call, const Value& hero, bool simplest, const Band& other) {
    Band band{hero, {}};
    std::vector<int> kinds = troopsLed(call.lord, heroKind(hero["cid"].integer()).heroClass);
    if (!simplest) std::ranges::reverse(kinds);
    const int most = mostSoldiers(call, placeNamed(call)) - soldiersIn({other});
    for (const int kind : kinds) {
        int held = troopsHeld(call.lord, kind);
        for (const auto& [taken, number] : other.troops) held -= taken == kind ? number : 0;
        const int led = static_cast<int>(commandLeft(call.lord, band) / commandNeed(kind));
        const int number = std::min({held, led, most - soldiersIn({band})});
        if (number > 0) band.troops.emplace_back(kind, number);
    }
    return band;
}

Value bandRecord(const Call& call, const Band& band) {
    const HeroKind kind = heroKind(band.hero["cid"].integer());
    const double faster = 1 + gain(call.lord, "march");
    Value hero = heroFace(kind), army = Value::list();
    hero.merge(
        {{"bid", band.hero["bid"]},
         {"base",
          {{"command", commandLeft(call.lord, {band.hero, {}})},
           {"hero_t_atk", heroPower(call.lord, band.hero)},
           {"speed", rules()["heroSpeed"].num() * faster}}},
         {"skill_info", Value::list({heroSkill(band.hero)})},
         {"skill_info_msg", ""}});
    std::vector<int> kinds = troopsLed(call.lord, kind.heroClass);
    std::ranges::reverse(kinds);  // the best first
    for (const int cid : kinds) {
        const int held = troopsHeld(call.lord, cid);
        if (held == 0) continue;
        const auto chosen = std::ranges::find(band.troops, cid, &std::pair<int, int>::first);
        const TroopKind troop = troopKind(cid);
        const std::string troopClass = std::to_string(troop.troopClass);
        Value row = troopRecord(call.lord, troop, chosen == band.troops.end() ? 0 : chosen->second);
        row.merge({{"num_total", held}});
        row.set(
            "base", Value{
                        {"command_need", commandNeed(cid)},
                        {"army_t_atk", troopPower(call.lord, troop)},
                        {"marching_speed", rules()["marching"][troopClass].num() * faster},
                        {"army_weight", rules()["load"][troopClass].num() * (1 + gain(call.lord, "load"))}});
        army.push(row);
    }
    return Value{{"hero", hero}, {"army_list", army}};
}

Value preview(Call& call) {
    const bool second = call.parm["position"].text() == "2";
    const Band other = bandOf(call.lord, call.parm[second ? "team1" : "team2"].text());
    const Value hero = findHero(call.lord, call.parm[second ? "team2" : "team1"]);
    if (!hero.present()) return refuse("没有这位英雄");
    return reply(
        {{second ? "team2" : "team1",
          bandRecord(call, filled(call, hero, call.parm["army_option"].text() == "2", other))}});
}

Value chooseBest(Call& call) {
    Value data = Value::record();
    Band first;
    for (const char* team : {"team1", "team2"}) {  // who leads the strongest men; then who does of those that are left
        Band best;
        for (const Value& hero : heroesOf(call.lord)) {
            if (isAway(call.lord, hero) || hero.same(first.hero)) continue;
            Band band = filled(call, hero, false, first);
            if (!best.hero.present() || powerOf(call.lord, {band}) > powerOf(call.lord, {best})) best = std::move(band);
        }
        if (best.hero.present()) data.set(team, bandRecord(call, best));
        if (!first.hero.present()) first = std::move(best);
    }
    return data.size() == 0 ? refuse("没有空闲的英雄") : reply(data);
}

std::string fault(const Call& call, int type, const std::vector<Band>& bands) {
    if (bands.empty()) return "请选择英雄";
    std::map<int, int> wanted;
    for (const Band& band : bands) {
        if (isAway(call.lord, band.hero)) return "英雄正在外面行军";
        if (commandLeft(call.lord, band) < 0) return "超出英雄的统帅力";
        for (const auto& [kind, number] : band.troops) {
            if (troopKind(kind).troopClass != heroKind(band.hero["cid"].integer()).heroClass)
                return "英雄不会带领这种士兵";
            if ((wanted[kind] += number) > troopsHeld(call.lord, kind)) return "士兵数量不足，请清除后重新选择";
        }
    }
    if (bands.size() == 2 && bands[0].hero.same(bands[1].hero)) return "同一位英雄只能上阵一次";
    const bool mayGoAlone = type == kSpying || call.lord["sees_fiend"].present();  // from whom he only flees
    if (!mayGoAlone && wanted.empty()) return "请带上一些士兵";
    return tooMany(call);
}

Value send(Call& call) {
    const int place = placeNamed(call), type = call.parm["type"].integer();
    const bool fiend = call.lord["sees_fiend"].present();
    if (type == kSupporting) return sendGoods(call, place);
    if (const std::string why = fiend ? "" : refusal(type, call, landAt(call, place), place); !why.empty())
        return refuse(why);
    std::vector<Band> bands;
    for (const char* team : {"team1", "team2"})
        if (Band band = bandOf(call.lord, call.parm[team].text()); band.hero.present()) bands.push_back(band);
    if (const std::string why = fault(call, type, bands); !why.empty()) return refuse(why);
    if (const int most = mostSoldiers(call, place); soldiersIn(bands) > most)
        return refuse(
            type == kHelping ? "对方城里住不下这么多援军" : "集结时每人最多派出" + std::to_string(most) + "名士兵");
    if (fiend) return sendToFiend(call, bands), reply(Value::record());
    Value points = call.lord["userdata"]["ap2"];
    const double needed = rules()["points"][std::to_string(type)].num();
    if (points["value"].num() < needed) return refuse("行动力不足，10分钟恢复1点");
    points.set("value", points["value"].num() - needed);
    Value march = sendMarch(call, type, place, bands, type == kRallying ? gathersFor(call) : 0);
    if (needed > 0) march.set("spent", needed);
    if (fights(type) && isLord(landAt(call, place).owner)) call.lord.erase("peace");  // who attacks can be attacked
    if (type == kRallying) callMembers(call, march);
    return reply(Value::record());
}

// What is lost if the army turns round now; empty: nothing.
std::string lossOf(const Value& march) {
    const int status = march["status"].integer();
    const std::string all = march["type"].is(kRallying) ? "集结会就此解散，所有部队各自回城。" : "";
    return all + (march["spent"].num() > 0 && isGoing(status) ? march["spent"].text() + "点行动力不会退回。" : "");
}

Value recall(Call& call) {
    const Value named = call.parm["queue_id"];  // else it is the one that is at work there
    const Value march = named.present() ? call.lord["marches"][named.text()] : marchAt(call.lord, placeNamed(call));
    if (!march.present()) return refuse("这支队伍已经回城");
    if (march["is_back"].is(1)) return refuse("这支队伍已经在回城的路上");
    const std::string loss = lossOf(march),
                      question = "要召回派往" + withoutBrackets(march["about"].text()) + "的部队吗？" + loss;
    if (call.parm["asks"].present())
        return reply(
            {{"msg",
              {{"content", question},
               {"button", Value::list(
                              {button("召 回", request(kRecall, Value{{"queue_id", march["id"]}, {wishSys::kSure, 1}})),
                               button("取 消", Value::record(), 2)})}}}});
    if (const Value asked = loss.empty() ? Value() : askFirst(call, kRecall, question); asked.present()) return asked;
    turnBack(call, march);
    tell(call, "部队已经掉头回城");
    return reply(Value::record());
}

// The client counts too, and may be a little ahead. It also asks for the army against the fiend, which is a dream.
Value countedDown(Call& call) {
    const Value march = call.lord["marches"][call.parm["queue_id"].text()];
    if (march["time"].num() > call.now + 2)
        also(call, "world", Value{{"queue_info", marchRecord(call, march)}});
    else if (isDue(march, call.now + 2))
        arrive(call, march);
    return reply(Value::record());
}

// Armies arrive whether their lords ask for it or not, as others look on or are attacked. Who plays has time to ask.
void leadOn(Server& server) {
    const Value lords = server.world().lords();
    for (const std::string& key : lords.keys()) {
        const Value lord = lords[key], marches = lord["marches"];
        const std::vector<std::string> ids = marches.keys();
        const double until = server.now() - (server.isConnected(lord["userdata"]["uid"].integer()) ? kLate : 0);
        if (std::ranges::none_of(ids, [&](const std::string& id) { return isDue(marches[id], until); })) continue;
        server.happen(lord, [&](Call& call) {
            for (const std::string& id : ids)
                if (isDue(marches[id], until)) arrive(call, marches[id]);
            return Value();
        });
    }
}

// The neighbours ride whether somebody moves his map or not.
void showRides(Server& server, double since) {
    const Value lords = server.world().lords();
    for (const std::string& key : lords.keys()) {
        Call call = server.callOf(lords[key]);
        const int uid = call.lord["userdata"]["uid"].integer();
        if (!call.lord["looks_at"].present() || call.lord["sees_fiend"].present() || !server.isConnected(uid)) continue;
        const Value rides = rivalMarches(call, call.lord["looks_at"].integer(), since);
        if (rides.size() > 0)
            server.send(uid, serverApi::socket_worldqueue_back, Value{{"data", Value{{"marchs", rides}}}});
    }
}

}  // namespace

void marching(Server& server) {
    server.eachSecond([since = 0.0](Server& world) mutable {
        leadOn(world);
        if (since > 0) showRides(world, since);
        since = world.now();
    });
    server.afterTime([](Call& call) {
        for (const std::string& id : call.lord["marches"].keys())  // what the client has not asked for in time
            while (isDue(call.lord["marches"][id], call.now - kLate)) arrive(call, call.lord["marches"][id]);
        honour(call);
    });
    server.on(kLeavesGuild, [](Call& call) { return leaveMates(call), Value(); });
    server.on(kSetOut, setOut);
    server.on(serverApi::worldteam, heroChoice);
    server.on(serverApi::worldpreview_team, preview);
    server.on(serverApi::worldteam_choose_auto, chooseBest);
    server.on(serverApi::world_build_team, send);
    server.on(serverApi::world_arrived_team, countedDown);
    server.on(kRecall, recall);
}

}  // namespace qv
