// The world map: looking about, sending armies, moving the city, and places to remember.
#include <algorithm>
#include <cmath>

#include "app/constant/serverApi.h"
#include "practice/server/Data.h"
#include "practice/server/Heroes.h"
#include "practice/server/Marches.h"
#include "practice/server/Stock.h"
#include "practice/server/Troops.h"
#include "practice/server/features.h"

namespace qv {
namespace {

constexpr std::string_view kSetOut = "/world/set_out", kDetail = "/world/tile_info", kRecall = "/world/recall",
                           kHurry = "/world/speed";
constexpr int kWidth = 16, kHeight = 20, kDetailScreen = 11, kMostMarches = 3, kHurryPrice = 5;

const Value& rules() { return practiceData("world"); }
int target(const Call& call) { return static_cast<int>(call.parm["id"].num()); }

Value around(Call& call, int place) {
    Value cells = Value::record();
    const Point middle = pointOf(place);
    for (int y = middle.y - kHeight; y <= middle.y + kHeight; ++y)
        for (int x = middle.x - kWidth; x <= middle.x + kWidth; ++x)
            if (const Value cell = landRecord(call, placeAt({x, y})); cell.present())
                cells.set(cell["id"].text(), cell);
    return cells;
}

Value events() {
    const auto event = [](const char* title, int look, std::string_view path, const Value& parm) {
        Value made = request(path, parm);
        made.merge(Value::record({{"title", title}, {"ico", look}}));
        return made;
    };
    const auto type = [](int number) { return Value::record({{"type", number}}); };
    return Value::record({{"1", event("侦 查", 1, kSetOut, type(kSpying))},
                          {"2", event("采 集", 2, kSetOut, type(kGathering))},
                          {"4", event("攻 击", 3, kSetOut, type(kRaiding))},
                          {"11", event("查 看", 11, kDetail, {})},
                          {"20", event("详 情", 20, kDetail, {})},
                          {"40", event("召 回", 40, kRecall, {})},
                          {"41", event("加 速", 41, kHurry, {})},
                          {"90", Value::record({{"title", "迁 城"}, {"ico", 90}, {"action", 0}})}});
}

Value ownMarches(const Call& call) {
    Value marches = Value::record();
    for (const std::string& id : call.lord["marches"].keys())
        marches.set(id, marchRecord(call, call.lord["marches"][id]));
    return marches;
}

Value allEntries(Call& call, int place) {
    Value entries = rivalMarches(call, place);
    for (const std::string& id : call.lord["marches"].keys())
        if (!call.lord["marches"][id]["status"].is(3)) entries.push(marchEntry(call, call.lord["marches"][id]));
    return entries;
}

Value open(Call& call) {
    const int home = homeOf(call, {call.lord, 0}), place = target(call) > 0 ? target(call) : home;
    const int orders = static_cast<int>(rules()["moving"].num());
    return Value::record(
        {{"data", Value::record({{"event", events()},
                                 {"map", around(call, place)},
                                 {"march", allEntries(call, place)},
                                 {"area", Value::record({{"w", kWidth}, {"h", kHeight}})},
                                 {"mass_type", Value::list({13, 14})}})},
         {"world", Value::record({{"queue", ownMarches(call)},
                                  {"movehome_tips", Value::record({{"ico", item(orders)["ico"]},
                                                                   {"type", 91},
                                                                   {"show_num", itemsOf(call.lord, orders)}})}})}});
}

Value look(Call& call) {
    const int place = static_cast<int>(call.parm["loc"].num());
    return reply({{"map", around(call, place)}, {"loc", place}, {"march", allEntries(call, place)}});
}

// Details ----------------------------------------------------------------------------------------------------------

Value actionOn(const char* name, int type, int place) {
    return Value::record({{"name", name},
                          {"type", 1},
                          {"action", 1},
                          {"url", std::string(kSetOut)},
                          {"param", Value::record({{"type", type}, {"id", place}})}});
}

Value line(const std::string& title, const Value& content) {
    return Value::record({{"title", title}, {"content", content}});
}

Value cityDetail(Call& call, const Land& land, int place) {
    const Value user = land.owner.lord["userdata"];
    const Rival rival = rivalOf(std::max(1, land.owner.rival));
    const bool other = land.owner.rival > 0;
    Value shown = other ? rivalFace(rival) : user["face"].copy();
    shown.set("level", land.level);
    Value buttons = Value::list();
    if (!land.owner.lord.same(call.lord))
        buttons = Value::list({actionOn("侦 查", kSpying, place), actionOn("攻 击", kRaiding, place)});
    const Point here = pointOf(place);
    return Value::record(
        {{"map_type", 60},
         {"base", Value::record({{"name", other ? Value(rival.name) : user["nickname"]},
                                 {"uid", other ? Value(rival.uid()) : user["uid"]},
                                 {"gid", other ? Value(0) : user["gid"]},
                                 {"face", shown}})},
         {"equip", Value::record()},
         {"attr",
          Value::list(
              {Value::record(
                   {{"type", 1},
                    {"content", Value::list({line("坐标", std::to_string(here.x) + ":" + std::to_string(here.y))})}}),
               Value::record(
                   {{"type", 3},
                    {"content",
                     Value::list({Value::record(
                         {{"ico", 1}, {"title", "战力"}, {"content", numberText(std::floor(landPower(land)))}})})}})})},
         {"btn", buttons}});
}

Value detailOf(Call& call, int place) {
    const Land land = landAt(call, place);
    if (land.kind == LandKind::City) return cityDetail(call, land, place);
    const Value cell = landRecord(call, place);
    if (land.kind == LandKind::Monster) {
        Value award = Value::list();
        for (const std::string& money : rules()["spoils"].keys()) {
            Value shown = face(99, std::stoi(money), moneyName(money), 2);
            shown.set("num", rules()["spoils"][money].num() * land.level);
            award.push(shown);
        }
        Value points = line("行动力", rules()["points"]["3"]);
        points.set("ap", 1);
        return Value::record(
            {{"map_type", 51},
             {"info", ""},
             {"base", Value::record({{"ico", cell["ico"]}, {"name", cell["name"]}, {"lev", land.level}})},
             {"attr", Value::list({line("战力", numberText(std::floor(landPower(land)))), points})},
             {"award", award},
             {"btn", Value::list({actionOn("攻 击", kHunting, place)})}});
    }
    return Value::record(
        {{"map_type", 5},
         {"base", Value::record({{"type", 103}, {"ico", cell["ico"]}, {"name", cell["name"]}, {"lev", land.level}})},
         {"attr", Value::list({Value::record({{"title", "剩余"}, {"cur_value", land.amount}, {"spd", 0}})})},
         {"btn", Value::list({actionOn("采 集", kGathering, place)})}});
}

Value detail(Call& call) {
    const int place = target(call);
    const LandKind kind = landAt(call, place).kind;
    if (kind == LandKind::None || kind == LandKind::Site)
        return refuse(kind == LandKind::None ? "这里什么也没有" : "奇观还在沉睡");
    Value data = detailOf(call, place);
    data.merge(Value::record({{"type", kDetailScreen}, {"id", place}}));
    return reply(data);
}

// Setting out ------------------------------------------------------------------------------------------------------

bool fits(int type, const Call& call, const Land& land) {
    switch (land.kind) {
        case LandKind::Monster:
            return type == kHunting;
        case LandKind::Field:
            return type == kGathering;
        case LandKind::City:
            return (type == kSpying || type == kRaiding) && !land.owner.lord.same(call.lord);
        default:
            return false;
    }
}

Value setOut(Call& call) {
    const int place = target(call), type = static_cast<int>(call.parm["type"].num());
    const Land land = landAt(call, place);
    if (!fits(type, call, land)) return refuse("那里已经变了样");
    if (type == kRaiding && land.owner.lord.present()) return refuse("对方处于和平保护之中");
    Value data = Value::record({{"type", type}, {"id", place}});
    if (const Value points = rules()["points"][std::to_string(type)]; points.present()) data.set("need_ap2", points);
    if (type == kGathering)
        data.set("source", Value::record({{"type", rules()["fields"].at(static_cast<std::size_t>(land.row)).at(0)},
                                          {"num", land.amount}}));
    return reply(data);
}

Value heroChoice(Call& call) {
    std::vector<Value> rows;
    const double wanted = call.parm["role_type"].num();
    for (const Value& hero : heroesOf(call.lord)) {
        const bool placed =
            hero["bid"].sameText(call.parm["team1_bid"]) || hero["bid"].sameText(call.parm["team2_bid"]);
        if (placed || isAway(call.lord, hero) ||
            (wanted > 0 && heroKind(static_cast<int>(hero["cid"].num())).heroClass != wanted))
            continue;
        Value card = heroCard(call.lord, hero);
        card.merge(Value::record({{"func", 4}, {"skill_info", Value::list({heroSkill(hero)})}}));
        rows.push_back(card);
    }
    Value data = paged(rows, call.parm["page"], 6);
    data.merge(Value::record({{"hero_list", data["list"]},
                              {"type", call.parm["type"]},
                              {"id", call.parm["id"]},
                              {"info", "没有空闲的英雄"}}));
    data.erase("list");
    return reply(data);
}

// A hero with as many soldiers of his class as he can lead, beginning with the best or the simplest.
Band filled(const Call& call, const Value& hero, bool simplest, const Band& other) {
    Band band{hero, {}};
    std::vector<int> kinds = troopsOf(static_cast<int>(call.lord["userdata"]["race"].num(1)),
                                      heroKind(static_cast<int>(hero["cid"].num())).heroClass);
    if (!simplest) std::ranges::reverse(kinds);
    for (const int kind : kinds) {
        int held = troopsHeld(call.lord, kind);
        for (const auto& [taken, number] : other.troops) held -= taken == kind ? number : 0;
        const int number = std::min(
            held, static_cast<int>(commandLeft(call.lord, band) / troopKind(kind).rules["command_need"].num(1)));
        if (number > 0) band.troops.emplace_back(kind, number);
    }
    return band;
}

Value bandRecord(const Call& call, const Band& band) {
    const HeroKind kind = heroKind(static_cast<int>(band.hero["cid"].num()));
    Value hero = heroFace(kind), army = Value::list();
    hero.merge(Value::record({{"bid", band.hero["bid"]},
                              {"base", Value::record({{"command", commandLeft(call.lord, {band.hero, {}})},
                                                      {"hero_t_atk", heroPower(call.lord, band.hero)},
                                                      {"speed", rules()["heroSpeed"]}})},
                              {"skill_info", Value::list({heroSkill(band.hero)})},
                              {"skill_info_msg", ""}}));
    for (const int cid : troopsOf(static_cast<int>(call.lord["userdata"]["race"].num(1)), kind.heroClass)) {
        const int held = troopsHeld(call.lord, cid);
        if (held == 0) continue;
        const auto chosen = std::ranges::find(band.troops, cid, &std::pair<int, int>::first);
        const TroopKind troop = troopKind(cid);
        const std::string troopClass = std::to_string(troop.troopClass);
        Value row = troopRecord(troop, chosen == band.troops.end() ? 0 : chosen->second);
        row.merge(Value::record({{"num_total", held}}));
        row.set("base", Value::record({{"command_need", troop.rules["command_need"]},
                                       {"army_t_atk", troopPower(troop)},
                                       {"marching_speed", rules()["marching"][troopClass]},
                                       {"army_weight", rules()["load"][troopClass]}}));
        army.push(row);
    }
    return Value::record({{"hero", hero}, {"army_list", army}});
}

Value preview(Call& call) {
    const bool second = call.parm["position"].text() == "2";
    const Band other = bandOf(call.lord, call.parm[second ? "team1" : "team2"].text());
    const Value hero = findHero(call.lord, call.parm[second ? "team2" : "team1"]);
    if (!hero.present()) return refuse("没有这位英雄");
    return reply({{second ? "team2" : "team1",
                   bandRecord(call, filled(call, hero, call.parm["army_option"].text() == "2", other))}});
}

Value chooseBest(Call& call) {
    Value data = Value::record();
    Band first;
    for (const Value& hero : heroesOf(call.lord)) {
        if (isAway(call.lord, hero) || data.size() == 2) continue;
        const Band band = filled(call, hero, false, first);
        data.set(data.size() == 0 ? "team1" : "team2", bandRecord(call, band));
        if (data.size() == 1) first = band;
    }
    return data.size() == 0 ? refuse("没有空闲的英雄") : reply(data);
}

std::string fault(const Call& call, int type, const std::vector<Band>& bands) {
    if (bands.empty()) return "请选择英雄";
    std::map<int, int> wanted;
    for (const Band& band : bands) {
        if (isAway(call.lord, band.hero)) return "英雄正在外面行军";
        if (commandLeft(call.lord, band) < 0) return "超出英雄的统帅";
        for (const auto& [kind, number] : band.troops)
            if ((wanted[kind] += number) > troopsHeld(call.lord, kind)) return "士兵数量不足";
    }
    if (bands.size() == 2 && bands[0].hero.same(bands[1].hero)) return "同一位英雄只能上阵一次";
    if (type != kSpying && wanted.empty()) return "请带上一些士兵";
    if (call.lord["marches"].size() >= kMostMarches) return "最多同时派出" + std::to_string(kMostMarches) + "支队伍";
    return {};
}

Value send(Call& call) {
    const int place = target(call), type = static_cast<int>(call.parm["type"].num());
    if (!fits(type, call, landAt(call, place))) return refuse("那里已经变了样");
    std::vector<Band> bands;
    for (const char* team : {"team1", "team2"})
        if (Band band = bandOf(call.lord, call.parm[team].text()); band.hero.present()) bands.push_back(band);
    if (const std::string why = fault(call, type, bands); !why.empty()) return refuse(why);
    Value points = call.lord["userdata"]["ap2"];
    const double needed = rules()["points"][std::to_string(type)].num();
    if (points["value"].num() < needed) return refuse("行动力不足");
    points.set("value", points["value"].num() - needed);
    sendMarch(call, type, place, bands);
    return reply(Value::record());
}

Handler ofMarch(void (*handler)(Call&, Value march)) {
    return [handler](Call& call) {
        const Value march = call.lord["marches"][call.parm["queue_id"].text()];
        if (!march.present()) return refuse("这支队伍已经回城");
        handler(call, march);
        return reply(Value::record());
    };
}

// The client counts too, and may be a little ahead.
void countedDown(Call& call, Value march) {
    if (march["time"].num() <= call.now + 2) return arrive(call, march);
    also(call, "world", Value::record({{"queue_info", marchRecord(call, march)}}));
}

void hurry(Call& call, Value march) {
    if (!pay(call.lord, "3", kHurryPrice)) return tell(call, "晶石不足");
    hurryMarch(call, march);
    tell(call, "花费" + std::to_string(kHurryPrice) + "晶石，剩余路程减半");
}

Value moveHome(Call& call) {
    const int place = target(call), old = homeOf(call, {call.lord, 0}),
              order = static_cast<int>(rules()["moving"].num());
    if (call.lord["marches"].size() > 0) return refuse("等所有队伍回城再迁移");
    if (!isFree(call, place)) return refuse("这里放不下一座城");
    if (itemsOf(call.lord, order) < 1) return refuse("需要" + item(order)["name"].text());
    addItems(call.lord, order, -1);
    call.lord["userdata"].set("world_loc", place);
    call.server.send(
        0, serverApi::socket_worldmovehome_back,
        Value::record({{"data", Value::record({{"remove_id", old}, {"new_build", landRecord(call, place)}})}}));
    return reply({{"old_id", old}});
}

// Places to remember -------------------------------------------------------------------------------------------------

Value remembered(const Call& call, const Value& kind) {
    Value rows = Value::list();
    for (std::size_t i = 0; i < call.lord["places"].size(); ++i)
        if (const Value place = call.lord["places"].at(i); kind.num() == 0 || place["fav_type"].sameText(kind))
            rows.push(place.copy());
    return rows;
}

Value remember(Call& call) {
    const int place = target(call);
    Value record = landRecord(call, place);
    if (!record.present()) record = Value::record({{"id", place}, {"type", 90}, {"name", "空地"}, {"lev", 0}});
    record.merge(
        Value::record({{"fid", call.server.world().number("place")}, {"fav_type", call.parm["fav_type"].num(1)}}));
    if (!call.lord["places"].present()) call.lord.set("places", Value::list());
    call.lord["places"].push(record);
    tell(call, "已经记在地图上");
    return {};
}

Value forget(Call& call) {
    for (std::size_t i = call.lord["places"].size(); i > 0; --i)
        if (call.lord["places"].at(i - 1)["fid"].sameText(call.parm["id"])) call.lord["places"].eraseAt(i - 1);
    return {};
}

Value placeCard(Call& call) {
    Value record = landRecord(call, target(call));
    if (!record.present()) record = Value::record({{"id", target(call)}, {"type", 90}, {"name", "空地"}, {"lev", 0}});
    return reply({{"info", record}, {"fav_type", Value::record({{"1", "标记"}, {"2", "朋友"}, {"3", "敌人"}})}});
}

Value player(Call& call) {
    const int uid = static_cast<int>(call.parm["uid"].num());
    const Value lord = call.server.world().lord(uid);
    if (!lord.present() && (uid <= 9000 || uid > 9000 + kRivals)) return refuse("没有找到这位领主");
    const Owner owner{lord, lord.present() ? 0 : uid - 9000};
    const int level = lord.present() ? static_cast<int>(lord["userdata"]["v_level"].num()) : rivalOf(owner.rival).level;
    const int place = homeOf(call, owner);
    Value data = cityDetail(call, {LandKind::City, level, 0, 0, owner}, place);
    data.merge(Value::record({{"type", kDetailScreen}, {"id", place}}));
    return reply(data);
}

}  // namespace

void worldMap(Server& server) {
    server.furnish([](Call& call) { homeOf(call, {call.lord, 0}); });
    server.settles([](Call& call) {
        for (const std::string& id : call.lord["marches"].keys())  // what the client has not asked for in time
            for (Value march = call.lord["marches"][id];
                 march["time"].num() + 15 < call.now && call.lord["marches"][id].present();)
                arrive(call, march);
    });
    server.on(serverApi::world_init_map, open);
    server.on(serverApi::world_move, look);
    server.on(serverApi::world_sync_init_map, look);
    server.on(serverApi::world_refresh, [](Call& call) {
        return reply({{"id", target(call)}, {"info", landRecord(call, target(call))}});
    });
    server.on(kDetail, detail);
    server.on(kSetOut, setOut);
    server.on(serverApi::worldteam, heroChoice);
    server.on(serverApi::worldpreview_team, preview);
    server.on(serverApi::worldteam_choose_auto, chooseBest);
    server.on(serverApi::world_build_team, send);
    server.on(serverApi::world_arrived_team, ofMarch(countedDown));
    server.on(kRecall, ofMarch(turnBack));
    server.on(kHurry, ofMarch(hurry));
    server.on(serverApi::world_movehome, moveHome);
    server.on(serverApi::world_map, [](Call& call) { return reply({{"map", remembered(call, 0)}}); });
    server.on(serverApi::world_fav, [](Call& call) {
        return reply({{"list", remembered(call, call.parm["type"])}, {"info", "还没有记下任何地方"}});
    });
    server.on(serverApi::world_addfav, remember);
    server.on(serverApi::world_delfav, forget);
    server.on(serverApi::world_show_fav, placeCard);
    server.on(serverApi::world_datainfo, player);
}

}  // namespace qv
