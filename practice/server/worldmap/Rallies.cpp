#include "practice/server/worldmap/Rallies.h"

#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "constant/buttonLook.h"
#include "constant/gameSys.h"
#include "constant/serverApi/pushes.h"
#include "constant/serverApi/world.h"
#include "constant/tiledSys.h"
#include "constant/wishSys.h"
#include "practice/server/Data.h"
#include "practice/server/Names.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/worldmap/Alarms.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Raids.h"

namespace qv {
namespace {

constexpr std::string_view kJoin = "/guild/join_rally", kCallOff = "/guild/end_rally";
constexpr double kEvery = 1200, kGathers = 900;  // seconds: from one call of the members to the next, and open
constexpr int kPlaces = 6, kFollowers = 3, kFarthest = 24;

// The strongest monster within reach, though not at the very gate: worth a common march.
int prey(Call& call) {
    const int home = homeOf(call, {call.lord, 0});
    int found = 0;
    double most = 0;
    for (int far = 4; far <= kFarthest; ++far)
        for (const int place : ringAround(home, far))
            if (const Land land = landAt(call, place); land.kind == LandKind::Monster && landPower(land) > most)
                found = place, most = landPower(land);
    return found;
}

double leftOf(const Call& call, const Value& rally) {
    return std::max(0.0, std::ceil(rally["at"].num() + rally["lasts"].num() - call.now));
}

// The members' present rally, called by one of the strongest; absent between two of them, and in a guild of one.
Value present(Call& call, Value guild) {
    const int slot = static_cast<int>(call.now / kEvery);
    const std::string number = std::to_string(slot);
    if (call.now - slot * kEvery >= kGathers) return {};
    if (const Value called = guild["rallies"][number]; called.present()) {  // it ends when others were there before
        const bool over = landAt(call, called["place"].integer()).kind == LandKind::None;
        return over || !isIn(guild, called["caller"].integer()) ? Value() : called;
    }
    const std::vector<Rival> members = rivalsIn(guild);
    const int place = members.empty() ? 0 : prey(call);
    if (place == 0) return {};
    const std::size_t caller = static_cast<std::size_t>(mixed(slot, 20)) % std::min<std::size_t>(5, members.size());
    const Value rally{
        {"number", call.server.world().number("march")},  // as if it were a lord's
        {"caller", members[caller].number},
        {"place", place},
        {"at", slot * kEvery},
        {"lasts", kGathers},
        {"open", 1}};
    Value rallies = Value::record();  // older ones are over
    rallies.set(number, rally);
    guild.set("rallies", rallies);
    return rally;
}

// A lord's rally is a march of his, until it has reached its goal.
Value calledBy(const Value& lord, const Value& march) {
    return Value{
        {"number", march["rally"]},
        {"uid", lord["userdata"]["uid"]},
        {"place", march["target"]},
        {"at", march["begintime"]},
        {"lasts", march["time"].num() - march["begintime"].num()},
        {"open", march["status"].is(kWaiting) ? 1 : 0},
        {"friends", march["friends"]}};
}

std::vector<Value> allRallies(Call& call, const Value& guild) {
    std::vector<Value> rallies;
    for (const std::string& uid : guild["members"].keys()) {
        const Value lord = call.server.world().lord(uid), marches = lord["marches"];
        for (const std::string& id : marches.keys())
            if (marches[id]["type"].is(kRallying) &&
                (marches[id]["status"].is(kWaiting) || marches[id]["status"].is(kRallyGoing)))
                rallies.push_back(calledBy(lord, marches[id]));
    }
    if (const Value rally = present(call, guild); rally.present()) rallies.push_back(rally);
    return rallies;
}

Value rallyNumbered(Call& call, const Value& guild, const Value& number) {
    for (const Value& rally : allRallies(call, guild))
        if (rally["number"].sameText(number)) return rally;
    return {};
}

bool isOwn(const Call& call, const Value& rally) { return rally["uid"].same(call.lord["userdata"]["uid"]); }

std::vector<Rider> joined(const Call& call, const Value& rally) {
    std::vector<Rider> riders = ridersOf(call, rally["number"]);
    std::erase_if(riders, [](const Rider& rider) { return rider.march["type"].is(kRallying); });
    return riders;
}

// One after another they hear of it and come, as long as the lords have left them places.
std::vector<Rival> followers(const Call& call, const Value& guild, const Value& rally) {
    const double passed = std::max(0.0, call.now - rally["at"].num()) / std::max(1.0, rally["lasts"].num());
    const int left = kPlaces - 1 - static_cast<int>(joined(call, rally).size());
    const int come = rally["open"].is(1) ? std::min({kFollowers, static_cast<int>(passed * kPlaces), left})
                                         : rally["friends"].integer();
    std::vector<Rival> found;
    for (const Rival& rival : rivalsIn(guild))
        if (rival.number != rally["caller"].integer() && std::ssize(found) < come) found.push_back(rival);
    return found;
}

bool hasJoined(const Call& call, const Value& rally) {
    return std::ranges::any_of(joined(call, rally), [&](const Rider& one) { return one.lord.same(call.lord); });
}

struct Caller {
    std::string name{};
    Value face{};
};
Caller callerOf(const Call& call, const Value& rally) {
    if (!rally["uid"].present()) {
        const Rival rival = rivalOf(rally["caller"].integer());
        return {coloured(rival.name, "#62DAFF"), rivalFace(rival)};
    }
    const Value user = call.server.world().lord(rally["uid"])["userdata"];
    return {coloured(user["nickname"].text(), isOwn(call, rally) ? "#7CE86A" : "#62DAFF"), user["face"].copy()};
}

Value target(Call& call, const Value& rally) {
    const int place = rally["place"].integer();
    const Point at = pointOf(place);
    Value land = landRecord(call, place);
    if (!land.present()) land = Value{{"type", TILED_TYPE_TREE}, {"name", "已被击败"}, {"lev", rally["lev"]}};
    land.set("gc", "[color=#E7C67F]" + std::to_string(at.x) + ":" + std::to_string(at.y) + "[/color]");
    return land;
}

Value joinButton(const Value& rally) {
    return Value{
        {"title", "加 入"}, {"action", 1}, {"url", std::string(kJoin)}, {"parm", {{"queue_id", rally["number"]}}}};
}

// Why he cannot join; empty: he can.
std::string refusal(const Call& call, const Value& guild, const Value& rally) {
    if (!rally.present() || leftOf(call, rally) <= 0) return "这次集结已经结束";
    if (isOwn(call, rally)) return "由你发起";
    if (hasJoined(call, rally)) return "已加入";
    if (!rally["open"].is(1)) return "已出发";
    return 1 + followers(call, guild, rally).size() + joined(call, rally).size() < kPlaces ? "" : "成员已满";
}

std::string stateOf(const Value& rally) { return rally["open"].is(1) ? "集结中" : "行军中"; }

// Who defends the place.
Value defender(Call& call, const Value& rally, const Value& land) {
    const Owner owner = landAt(call, rally["place"].integer()).owner;
    Value face = owner.rival > 0        ? rivalFace(rivalOf(owner.rival))
                 : owner.lord.present() ? owner.lord["userdata"]["face"].copy()
                                        : Value{{"type", TILED_TYPE_GHBoss}, {"ico", land["ico"]}, {"sort", 4}};
    face.merge({{"attack_type", 2}, {"name", coloured(land["name"].text(), "#FF6A52")}, {"member_num", "1"}});
    return face;
}

Value rallyRecord(Call& call, const Value& guild, const Value& rally) {
    const Caller caller = callerOf(call, rally);
    const std::vector<Rival> with = followers(call, guild, rally);
    const Value land = target(call, rally);
    Value faces = Value::list({caller.face}), ours = caller.face.copy();
    for (const Rival& rival : with) faces.push(rivalFace(rival));
    for (const Rider& rider : joined(call, rally)) faces.push(rider.lord["userdata"]["face"]);
    ours.merge(
        {{"attack_type", 1},
         {"name", caller.name},
         {"member_list", faces},
         {"member_num", std::to_string(faces.size()) + "/" + std::to_string(kPlaces)}});
    Value record = Value{
        {"record_type", 2},
        {"queue_id", rally["number"]},
        {"attack_type", 1},
        {"title", caller.name + " 号召会友集结"},
        {"use_time", leftOf(call, rally)},
        {"total_time", rally["lasts"]},
        {"status_show", stateOf(rally)},
        {"user_1", ours},
        {"user_2", defender(call, rally, land)},
        {"local_info", land}};
    if (const std::string why = refusal(call, guild, rally); why.empty())
        record.set("btn", joinButton(rally));
    else
        record.set("btn_msg", why);
    return record;
}

Value wars(Call& call, Value guild) {
    Value rows = Value::list();
    for (const Value& rally : allRallies(call, guild)) rows.push(rallyRecord(call, guild, rally));
    addAlarms(call, guild, rows);
    return rows.size() > 0 ? reply({{"list", rows}}) : reply({{"list", rows}, {"info", "公会境内一片安宁"}});
}

Value placeOf(const Call& call, const Rider& rider) {
    const auto& [lord, march] = rider;
    Value place = Value{
        {"face", lord["userdata"]["face"]},
        {"name", coloured(lord["userdata"]["nickname"].text(), "#7CE86A")},
        {"army_num", soldiersIn(bandsOf(lord, march))},
        {"queue_id", march["id"]},
        {"status_show", march["status"].is(kGoing)     ? "行军中"
                        : march["status"].is(kWaiting) ? "待命中"
                                                       : "已出战"}};
    if (march["status"].is(kGoing))
        place.merge({{"status", 1}, {"use_time", std::ceil(march["time"].num() - call.now)}});
    return place;
}

void addPlace(Value places, Value place) {
    place.set("no", std::to_string(places.size() + 1));
    places.push(place);
}

// Those who take part, the caller first.
Value placesIn(Call& call, const Value& guild, const Value& rally) {
    Value places = Value::list();
    std::vector<Rival> rivals = followers(call, guild, rally);
    if (const Value lord = call.server.world().lord(rally["uid"]); lord.present())
        addPlace(places, placeOf(call, {lord, lord["marches"][rally["number"].text()]}));
    else
        rivals.insert(rivals.begin(), rivalOf(rally["caller"].integer()));
    for (const Rival& rival : rivals)
        addPlace(
            places, Value{
                        {"face", rivalFace(rival)},
                        {"name", coloured(rival.name, "#62DAFF")},
                        {"army_num", soldiersOf(rival)},
                        {"queue_id", -rival.number},
                        {"status_show", "待命中"}});
    for (const Rider& rider : joined(call, rally)) addPlace(places, placeOf(call, rider));
    return places;
}

Value detail(Call& call, Value guild) {
    const Value rally = rallyNumbered(call, guild, call.parm["queue_id"]);
    if (!rally.present() || leftOf(call, rally) <= 0) return reply({{"info", "这次集结已经结束"}});
    Value places = placesIn(call, guild, rally);
    const std::string members = std::to_string(places.size()) + "/" + std::to_string(kPlaces);
    Value buttons = Value::list();
    if (isOwn(call, rally) && rally["open"].is(1)) {
        buttons.push(Value{
            {"title", "解 散"},
            {"type", buttonLook::kDanger},
            {"action", 1},
            {"url", std::string(kCallOff)},
            {"parm", {{"queue_id", rally["number"]}}}});
    } else if (refusal(call, guild, rally).empty()) {
        buttons.push(joinButton(rally));
        addPlace(
            places, Value{{"free", 1}, {"title", "[color=#E7C67F]加入集结[/color]"}, {"action", joinButton(rally)}});
    }
    const Value land = target(call, rally);
    const std::string goal = withoutBrackets(land["name"].text());
    return reply(
        {{"title", "集结详情"},
         {"attack_type", 1},
         {"use_time", leftOf(call, rally)},
         {"total_time", rally["lasts"]},
         {"status_show", stateOf(rally)},
         {"local_info", land},
         {"mass_info", Value::list(
                           {titled("发起", callerOf(call, rally).name),
                            titled("目标", goal + " Lv" + land["lev"].text()), titled("成员", members)})},
         {"btn", buttons},
         {"list", places}});
}

Value member(Call& call, Value guild) {
    const int number = call.parm["queue_id"].integer();
    if (number < 0 && number >= -kRivals) return reply({{"team_data", armyOf(fightersOf(rivalOf(-number)))}});
    for (const std::string& uid : guild["members"].keys()) {
        const Value lord = call.server.world().lord(uid), march = lord["marches"][std::to_string(number)];
        if (!march.present()) continue;
        return reply({{"team_data", armyOf(bandsOf(lord, march))}});
    }
    return refuse("这支队伍已经回城");
}

// An army that joins is chosen, and paid for, like any other that attacks.
int attackOn(const Land& land) { return land.kind == LandKind::City ? kRaiding : kHunting; }

Value join(Call& call, Value guild) {
    const Value rally = rallyNumbered(call, guild, call.parm["queue_id"]);
    if (const std::string why = refusal(call, guild, rally); !why.empty()) return refuse(why);
    const Land land = landAt(call, rally["place"].integer());
    if (land.kind == LandKind::None) return refuse("目标已经不在那里");
    if (const std::string why = tooMany(call); !why.empty()) return refuse(why);
    if (const Value question = askBeforeAttack(call, kJoin, rally["place"].integer()); question.present())
        return question;
    const Value army{
        {"type", kJoining},
        {"id", rally["place"]},
        {"mass_qid", rally["number"]},
        {"mass_army_num_real", kMostInRally},
        {"need_ap2", practiceData("world")["points"][std::to_string(attackOn(land))]}};
    if (call.parm[wishSys::kSure].present()) also(call, "c_action", jump(gameSys::kJump_Action_101, army));
    return reply(army);
}

Value callOff(Call& call, Value) {
    const Value march = call.lord["marches"][call.parm["queue_id"].text()];
    if (!march["status"].is(kWaiting)) return refuse("这次集结已经结束");
    const std::string question = "集结会就此解散，所有部队各自回城。确定吗？";
    if (const Value asked = askFirst(call, kCallOff, question); asked.present()) return asked;
    turnBack(call, march);
    return reply({{"remove_mass_qid", march["id"]}});
}

Value setOut(Call& call, Value guild) {
    const Value rally = rallyNumbered(call, guild, call.parm["mass_qid"]);
    if (const std::string why = refusal(call, guild, rally); !why.empty()) return refuse(why);
    const std::size_t before = call.lord["marches"].size();
    call.parm.set("id", rally["place"]);
    call.parm.set("type", attackOn(landAt(call, placeNamed(call))));
    const Value answer = call.server.passOn(serverApi::world_build_team, call);
    if (call.lord["marches"].size() > before) joinRally(call, call.parm["mass_qid"]);
    return answer;
}

}  // namespace

std::vector<Rider> ridersOf(const Call& call, const Value& number) {
    std::vector<Rider> riders;
    const Value lords = call.server.world().lords();
    for (const std::string& key : lords.keys())
        for (const std::string& id : lords[key]["marches"].keys())
            if (const Value march = lords[key]["marches"][id];
                number.present() && march["rally"].same(number) && !march["is_back"].is(1))
                riders.push_back({lords[key], march});
    return riders;
}

bool rallyWaits(Call& call, const Value& guild) {
    const std::vector<Value> rallies = allRallies(call, guild);
    return std::ranges::any_of(rallies, [&](const Value& rally) { return refusal(call, guild, rally).empty(); });
}

void endRallyOf(Call& call, const Value& guild, int rival) {
    for (const Value& rally : entriesOf(guild["rallies"]))
        if (rally["caller"].is(rival)) disband(call, rally["number"]);
}

void callMembers(Call& call, const Value& march) {
    tellMembers(call, ownGuild(call), spokenNameOf(call.lord) + "号召集结，目标" + march["about"].text());
    warsChanged(call, march["id"]);
}

void joinRally(Call& call, const Value& number) {
    const Value rally = rallyNumbered(call, ownGuild(call), number);
    const std::vector<std::string> marches = call.lord["marches"].keys();
    if (!rally.present() || marches.empty()) return;
    Value march = call.lord["marches"][marches.back()];
    march.set("rally", rally["number"]);
    waitWithOthers(call, march, rally["at"].num() + rally["lasts"].num());
    warsChanged(call, number);
}

void warsChanged(Call& call, const Value& rally) {
    const Value notice = Value::record({{"data", {{"war_list", 1}, {"mass_qid", rally}}}});
    for (const std::string& uid : ownGuild(call)["members"].keys())
        call.server.send(std::stoi(uid), serverApi::PK_PushWorldMassNotify, notice);
}

std::vector<Rival> companionsOf(Call& call, const Value& march) {
    return followers(call, ownGuild(call), calledBy(call.lord, march));
}

void guildRallies(Server& server) {
    server.on(serverApi::world_war_list, inGuild(wars));
    server.on(serverApi::world_war_mass_list, inGuild(detail));
    server.on(serverApi::world_war_mass_member_info, inGuild(member));
    server.on(kJoin, inGuild(join));
    server.on(kCallOff, inGuild(callOff));
    server.onKind(serverApi::world_build_team, kJoining, inGuild(setOut));
}

}  // namespace qv
