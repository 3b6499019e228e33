// The world map: looking about, sending armies, moving the city, and places to remember.
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/pushes.h"
#include "constant/serverApi/world.h"
#include "constant/tiledSys.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Stock.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/items/Goods.h"
#include "practice/server/worldmap/Camps.h"
#include "practice/server/worldmap/Helpers.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Onlookers.h"
#include "practice/server/worldmap/Raids.h"

namespace qv {
namespace {

constexpr int kWidth = 16, kHeight = 20;

const Value& rules() { return practiceData("world"); }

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
        made.merge({{"title", title}, {"ico", look}});
        return made;
    };
    const auto type = [](int number) { return Value{{"type", number}}; };
    return Value{
        {"1", event("侦 察", 1, kSetOut, type(kSpying))},
        {"2", event("采 集", 2, kSetOut, type(kGathering))},
        {"4", event("攻 击", 3, kSetOut, type(kRaiding))},
        {"5", event("采 集", 5, kSetOut, type(kGathering))},
        {"6", event("驻 扎", 15, kSetOut, type(kRecruiting))},
        {"7", event("运 输", 6, kSetOut, type(kSupporting))},
        {"9", event("支 援", 9, kSetOut, type(kHelping))},
        {"33", event("援 军", 33, kHelpers, {})},
        {"11", event("攻 击", 3, kDetail, {})},
        {"12", event("出 征", 3, kSetOut, type(kHunting))},
        {"20", event("详 情", 20, kDetail, {})},
        {"13", event("集 结", 14, kSetOut, type(kRallying))},
        {"19", event("队伍详情", 18, kArmy, {})},
        {"34", event("招 募", 34, kRecruit, {})},
        {"40", event("召 回", 40, kRecall, {})},
        {"41", event("加速", 41, kHurry, {})},
        {"42", event("召 回", 40, kRecall, Value{{"asks", 1}})},  // in a window that closes with the answer
        {"90", {{"title", "迁 城"}, {"ico", 90}, {"action", 0}}}};
}

Value ownMarches(const Call& call) {
    Value marches = Value::record();
    for (const std::string& id : call.lord["marches"].keys())
        marches.set(id, marchRecord(call, call.lord["marches"][id]));
    return marches;
}

Value allEntries(Call& call, int place) {
    Value entries = rivalMarches(call, place);
    if (const Value raid = raidEntry(call); raid.present()) entries.push(raid);
    for (const Value& march : marchesNear(call, place).rows()) entries.push(march);
    return entries;
}

// The first look -----------------------------------------------------------------------------------------------------

// Until he has seen it to its end, or has left it twice, and not while he is taught something else.
bool isFirstLook(const Call& call) {
    const Value guide = call.lord["guide"];
    const bool beenOut = call.lord["knows_world"].present() || done(call.lord, "march") > 0;
    return !beenOut && (guide.size() == 0 || guide["world"].present());
}

Value fiendCells() {
    Value cells = Value::record();
    cells.set(
        std::to_string(kFiendPlace), Value::record(
                                         {{"id", kFiendPlace},
                                          {"type", TILED_TYPE_GuideBoss},
                                          {"name", "炎狱火魔"},
                                          {"lev", 60},
                                          {"ico", 6004},
                                          {"btn", Value::list({20, 12})}}));
    return cells;
}

Value fiendWorld(Call& call) {
    call.lord.set("sees_fiend", 1);
    also(call, "guide", call.lord["guide"].copy());  // what the general says may have been lost with an answer
    return Value::record(
        {{"data",
          {{"event", events()},
           {"map", fiendCells()},
           {"march", Value::list()},
           {"area", {{"w", kWidth}, {"h", kHeight}}},
           {"move_guide", kFiendPlace}}},
         {"world", {{"queue", Value::record()}, {"guide", 1}}}});
}

// What moving the city costs, and what he has.
Value movingPrice(const Call& call) {
    const int order = rules()["moving"].integer();
    return Value{
        {"ico", item(order)["ico"]},
        {"type", faceKind::kItem},
        {"show_num", std::to_string(itemsOf(call.lord, order)) + "/1"}};
}

// He may buy one while he looks for a place.
void tellMovingPrice(Call& call) {
    const Value price = movingPrice(call);
    if (!call.lord["looks_at"].present() || price["show_num"].same(call.lord["moving_price"])) return;
    call.lord.set("moving_price", price["show_num"]);
    also(call, "world", Value{{"movehome_tips", price}});
}

// The city's badge tells its lord's level and name.
void showNewBadge(Call& call) {
    const Value user = call.lord["userdata"], shown = call.lord["badge_shown"];
    const Value badge = user["v_level"].text() + user["nickname"].text();
    if (!call.lord["looks_at"].present() || call.more["world"]["new_build"].present()) return;  // there is room for one
    call.lord.set("badge_shown", badge);
    if (!shown.present() || shown.sameText(badge)) return;
    const int home = homeOf(call, {call.lord, 0});
    also(call, "world", Value{{"new_build", landRecord(call, home)}});
    showToOthers(call, home);
}

Value open(Call& call) {
    const int home = homeOf(call, {call.lord, 0}), place = placeNamed(call) > 0 ? placeNamed(call) : home;
    if (isFirstLook(call)) return fiendWorld(call);
    call.lord.erase("sees_fiend");
    lookAt(call, place);
    return Value::record(
        {{"data",
          {{"event", events()},
           {"loc", place},
           {"map", around(call, place)},
           {"march", allEntries(call, place)},
           {"area", {{"w", kWidth}, {"h", kHeight}}},
           {"mass_type", Value::list({13, 14})}}},
         {"world", {{"queue", ownMarches(call)}, {"movehome_tips", movingPrice(call)}}}});
}

// Who comes here for the first time meets a fiend before his city settles.
Value leaveFiend(Call& call) {
    call.lord.erase("sees_fiend");
    call.lord.set("knows_world", 1);
    also(call, "world", Value{{"queue", ownMarches(call)}});
    const int home = homeOf(call, {call.lord, 0});
    lookAt(call, home);
    return reply({{"map", around(call, home)}});
}

// Though he may not have fought it.
void comeHome(Call& call) {
    if (!call.lord["sees_fiend"].present()) return;
    call.lord.erase("sees_fiend");
    if (call.lord["left_fiend"].present()) call.lord.set("knows_world", 1);
    call.lord.set("left_fiend", 1);
}

Value look(Call& call) {
    const int place = placeNamed(call, "loc");
    if (call.lord["sees_fiend"].present())
        return reply({{"map", fiendCells()}, {"loc", place}, {"march", Value::list()}});
    lookAt(call, place);
    return reply({{"map", around(call, place)}, {"loc", place}, {"march", allEntries(call, place)}});
}

// What lords put there ---------------------------------------------------------------------------------------------

Value moveHome(Call& call) {
    const int place = placeNamed(call), old = homeOf(call, {call.lord, 0}), order = rules()["moving"].integer();
    if (call.lord["marches"].size() > 0) return refuse("等所有队伍回城再迁移");
    if (place == old) return refuse("你的城就在这里");
    if (!isFree(call, place, old)) return refuse("这里放不下一座城");
    if (itemsOf(call.lord, order) < 1) {  // the marker waits while he buys one
        call.lord.set("wanted", order);   // lies in front there
        also(call, "c_action", jump(gameSys::kJump_Action_1));
        return refuse("需要" + item(order)["name"].text());
    }
    const Value question = helpersIn(call, call.now).size() > 0
                               ? askFirst(call, serverApi::world_movehome, "城里的援军会就此离开。确定迁城吗？")
                               : Value();
    if (question.present()) return question;
    addItems(call.lord, order, -1);
    sendAllHome(call);
    call.lord["userdata"].set("world_loc", place);
    showToOthers(call, old);
    showToOthers(call, place);
    return reply({{"old_id", old}});
}

// Places to remember -------------------------------------------------------------------------------------------------

Value remembered(const Call& call, const Value& kind) {
    Value rows = Value::list();
    for (const Value& row : call.lord["places"].rows())
        if (kind.num() == 0 || row["fav_type"].sameText(kind)) rows.push(row.copy());
    return rows;
}

// The cities of the others in his guild, and the places that he keeps in mind as friends.
Value friends(Call& call) {
    constexpr int kFriend = 2;
    Value rows = remembered(call, kFriend);
    const Value guild = ownGuild(call);
    if (!guild.present()) return rows;
    const auto add = [&](const Owner& owner) {
        if (const int home = homeOf(call, owner); home > 0) rows.push({{"id", home}, {"fav_type", kFriend}});
    };
    for (const Rival& rival : rivalsIn(guild)) add({{}, rival.number});
    for (const std::string& uid : guild["members"].keys())
        if (const Value lord = call.server.world().lord(uid); !lord.same(call.lord)) add({lord, 0});
    return rows;
}

Value placeRecord(Call& call) {
    const int place = placeNamed(call);
    const Value land = landRecord(call, place);
    return land.present() ? land : Value{{"id", place}, {"type", TILED_TYPE_TREE}, {"name", "空地"}, {"lev", 0}};
}

void forgetPlace(Call& call, const char* field, const Value& value) {
    for (std::size_t i = call.lord["places"].size(); i > 0; --i)
        if (call.lord["places"].at(i - 1)[field].sameText(value)) call.lord["places"].eraseAt(i - 1);
}

Value remember(Call& call) {
    Value number;
    for (const Value& row : call.lord["places"].rows())
        if (row["id"].sameText(call.parm["id"])) number = row["fid"];
    forgetPlace(call, "id", call.parm["id"]);  // it is of one kind only
    Value record = placeRecord(call);
    record.merge(
        {{"fid", number.present() ? number : Value(call.server.world().number("place"))},
         {"fav_type", call.parm["fav_type"].num(1)}});
    if (!call.lord["places"].present()) call.lord.set("places", Value::list());
    call.lord["places"].push(record);
    tell(call, "已经记在地图上");
    return {};
}

Value forget(Call& call) {
    forgetPlace(call, "fid", call.parm["id"]);
    return {};
}

Value placeCard(Call& call) {
    return reply({{"info", placeRecord(call)}, {"fav_type", {{"1", "标记"}, {"2", "朋友"}, {"3", "敌人"}}}});
}

}  // namespace

void worldMap(Server& server) {
    server.atLogin(comeHome);
    server.onPacket(serverApi::socket_worldlogout, comeHome);
    server.atLogin([](Call& call) {
        homeOf(call, {call.lord, 0});
        also(call, "world", Value{{"queue", ownMarches(call)}});
    });
    server.afterRequest(tellMovingPrice);
    server.afterRequest(showNewBadge);
    server.on(serverApi::world_init_map, open);
    server.on(serverApi::up_world_guide_step, leaveFiend);
    server.on(serverApi::world_move, look);
    server.on(serverApi::world_sync_init_map, [](Call& call) {  // who was away knows nothing of his armies either
        if (!call.lord["sees_fiend"].present())
            also(call, "world", Value{{"queue", ownMarches(call)}, {"movehome_tips", movingPrice(call)}});
        return look(call);
    });
    server.on(serverApi::world_refresh, [](Call& call) {
        return reply({{"id", placeNamed(call)}, {"info", landRecord(call, placeNamed(call))}});
    });
    server.on(serverApi::world_movehome, moveHome);
    server.on(serverApi::World_delete_gboss, [](Call& call) {  // its time has run out
        Value lands = call.server.world().lands();
        const std::string place = std::to_string(placeNamed(call));
        if (lands[place]["boss"].present() && landAt(call, placeNamed(call)).kind == LandKind::None) lands.erase(place);
        return reply(Value::record());
    });
    server.on(serverApi::world_map, [](Call& call) { return reply({{"map", friends(call)}}); });
    server.on(serverApi::world_fav, [](Call& call) {
        return reply({{"list", remembered(call, call.parm["type"])}, {"info", "还没有记下任何地方"}});
    });
    server.on(serverApi::world_addfav, remember);
    server.on(serverApi::world_delfav, forget);
    server.on(serverApi::world_show_fav, placeCard);
}

}  // namespace qv
