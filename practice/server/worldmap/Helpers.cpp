#include "practice/server/worldmap/Helpers.h"

#include <cmath>
#include <functional>

#include "constant/gameSys.h"
#include "constant/mapScreen.h"
#include "constant/serverApi/world.h"
#include "practice/server/Names.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/guild/Guilds.h"
#include "practice/server/lord/Lord.h"
#include "practice/server/worldmap/Clashes.h"
#include "practice/server/worldmap/Marches.h"
#include "practice/server/worldmap/Raids.h"
#include "practice/server/worldmap/Reports.h"

namespace qv {
namespace {

constexpr std::string_view kInvite = "/world/help_invite", kSendBack = "/world/help_send_back";
constexpr std::size_t kPlaces = 5;
constexpr double kWay = 60, kSentPart = 0.25;  // seconds; of a member's power

int wallLevel(const Value& lord) { return levelOf(lord, {gameSys::kBUILD_ID_CHENGQIANG, 0, {}}); }
bool isThere(const Value& helper, double when) { return helper["until"].num() <= when; }

// Armies of other lords of this world that stay in his city, or are on their way.
struct Guest {
    Value lord, march;
    int id() const { return 100000 + march["id"].integer(); }  // rivals have their numbers
    bool isThere() const { return march["status"].is(kWorking); }
    int soldiers() const { return soldiersIn(bandsOf(lord, march)); }
};
std::vector<Guest> guestsOf(const Call& call) {
    std::vector<Guest> guests;
    const Value lords = call.server.world().lords();
    for (const std::string& key : lords.keys())
        for (const std::string& id : lords[key]["marches"].keys())
            if (const Value march = lords[key]["marches"][id]; march["type"].is(kHelping) &&
                                                               march["whose"].same(call.lord["userdata"]["uid"]) &&
                                                               !march["is_back"].is(1))
                guests.push_back({lords[key], march});
    return guests;
}

int soldiersFor(const Call& call) {
    int soldiers = 0;
    for (const Value& helper : call.lord["helpers"].rows()) soldiers += soldiersOf(rivalOf(helper["rival"].integer()));
    for (const Guest& guest : guestsOf(call)) soldiers += guest.soldiers();
    return soldiers;
}

Value rowOf(const Call& call, const Value& helper, int number) {
    const Rival rival = rivalOf(helper["rival"].integer());
    Value row = Value{
        {"no", std::to_string(number)},
        {"face", rivalFace(rival)},
        {"name", "[color=#62DAFF]" + withoutBrackets(rival.name) + "[/color]"},
        {"army_num", soldiersOf(rival)},
        {"status_show", isThere(helper, call.now) ? "驻防中" : "行军中"},
        {"queue_id", rival.number}};
    if (!isThere(helper, call.now))
        row.merge({{"status", 1}, {"use_time", std::ceil(helper["until"].num() - call.now)}, {"total_time", kWay}});
    return row;
}

Value rowOf(const Call& call, const Guest& guest, int number) {
    const Value user = guest.lord["userdata"], march = guest.march;
    Value row = Value{
        {"no", std::to_string(number)},
        {"face", user["face"].copy()},
        {"name", "[color=#62DAFF]" + withoutBrackets(user["nickname"].text()) + "[/color]"},
        {"army_num", guest.soldiers()},
        {"status_show", guest.isThere() ? "驻防中" : "行军中"},
        {"queue_id", guest.id()}};
    if (!guest.isThere())
        row.merge(
            {{"status", 1},
             {"use_time", std::ceil(march["time"].num() - call.now)},
             {"total_time", march["time"].num() - march["begintime"].num()}});
    return row;
}

Value list(Call& call) {
    Value rows = Value::list();
    for (const Guest& guest : guestsOf(call)) rows.push(rowOf(call, guest, static_cast<int>(rows.size()) + 1));
    for (Value helper : call.lord["helpers"].rows()) {
        rows.push(rowOf(call, helper, static_cast<int>(rows.size()) + 1));
        if (isThere(helper, call.now)) helper.set("seen", 1);
    }
    const bool anybody = rows.size() > 0;
    if (rows.size() < kPlaces) {
        Value invite = request(kInvite);
        invite.set("title", "邀 请");
        rows.push(Value::record(
            {{"no", std::to_string(rows.size() + 1)},
             {"free", 1},
             {"title", "[color=#E7C67F]请一位会友来协防[/color]"},
             {"action", request(kInvite)},
             {"btn", Value::list({invite})}}));
    }
    Value back = request(kSendBack);
    back.merge({{"type", 2}, {"title", "全部遣返"}});
    return reply(
        {{"list", rows},
         {"button", anybody ? Value::list({back}) : Value::list()},
         {"storage", {{"cur_num", soldiersFor(call)}, {"limit_num", roomForHelpers(call.lord)}}},
         {"info", "暂无援军"}});
}

Value detail(Call& call) {
    const int number = call.parm["queue_id"].integer();
    const auto shown = [number](const Value& army) {
        Value back = request(kSendBack, Value{{"queue_id", number}});
        back.set("title", "遣 返");
        return reply({{"team_data", army}, {"btn", Value::list({back})}});
    };
    for (const Guest& guest : guestsOf(call))
        if (guest.id() == number) return shown(armyOf(bandsOf(guest.lord, guest.march)));
    for (const Value& helper : call.lord["helpers"].rows())
        if (helper["rival"].is(number)) return shown(armyOf(fightersOf(rivalOf(number))));
    return refuse("这支援军已经离开");
}

// The member who has not come yet and whose troops fit in.
Value invite(Call& call, Value guild) {
    Value helpers = call.lord["helpers"];
    if (!helpers.present()) call.lord.set("helpers", helpers = Value::list());
    if (helpers.size() >= kPlaces) return refuse("城内住不下更多援军");
    bool anybody = false;
    for (const Rival& rival : rivalsIn(guild)) {
        bool came = false;
        for (const Value& helper : helpers.rows()) came = came || helper["rival"].is(rival.number);
        if (came) continue;
        anybody = true;
        if (soldiersFor(call) + soldiersOf(rival) > roomForHelpers(call.lord)) continue;
        helpers.push(Value{{"rival", rival.number}, {"until", call.now + kWay}});
        tell(call, withoutBrackets(rival.name) + "的援军已经上路");
        return list(call);
    }
    return refuse(anybody ? "援军容量不足，请先升级城墙" : "没有会友可以出兵");
}

// Gives how many of them have fallen, which `report` tells their lord.
Fallen sendHome(
    Call& call, const Guest& guest, double share, const std::function<void(Call&, const Fallen&)>& report = {}) {
    Value march = guest.march;
    Fallen fallen;
    march.set(kFights, 1);
    call.server.happen(guest.lord, [&](Call& there) {
        march.erase(kFights);
        fallen = comeBack(there, guest.march, share);
        if (report) report(there, fallen);
        tell(there, "援军从" + spokenNameOf(call.lord) + "的城启程回家");
        return Value();
    });
    return fallen;
}

Value sendBack(Call& call) {
    Value helpers = call.lord["helpers"];
    const Value wanted = call.parm["queue_id"];
    if (!wanted.present()) sendAllHome(call);
    for (std::size_t i = helpers.size(); i-- > 0;)
        if (helpers.at(i)["rival"].sameText(wanted)) helpers.eraseAt(i);
    for (const Guest& guest : guestsOf(call))
        if (wanted.integer() == guest.id()) sendHome(call, guest, 0);
    return list(call);
}

}  // namespace

int roomForHelpers(const Value& lord) { return 60 + 20 * wallLevel(lord); }

void sendAllHome(Call& call) {
    call.lord.erase("helpers");
    for (const Guest& guest : guestsOf(call)) sendHome(call, guest, 0);
}

double helpPower(const Call& call, double when) {
    double power = 0;
    for (const Value& helper : call.lord["helpers"].rows())
        if (isThere(helper, when)) power += kSentPart * powerOf(rivalOf(helper["rival"].integer()));
    for (const Guest& guest : guestsOf(call))
        if (guest.isThere()) power += powerOf(guest.lord, bandsOf(guest.lord, guest.march));
    return power;
}

Value helpersIn(const Call& call, double when) {
    Value all = Value::list();
    for (const Value& helper : call.lord["helpers"].rows())
        if (const Rival rival = rivalOf(helper["rival"].integer()); isThere(helper, when))
            all.push({{"name", rival.name}, {"soldiers", soldiersOf(rival)}});
    for (const Guest& guest : guestsOf(call))
        if (guest.isThere()) all.push({{"name", guest.lord["userdata"]["nickname"]}, {"soldiers", guest.soldiers()}});
    return all;
}

Value sendHelpersHome(Call& call, double when, double fallen) {
    Value lines = Value::list(), helpers = call.lord["helpers"];
    for (std::size_t i = helpers.size(); i-- > 0;) {
        if (!isThere(helpers.at(i), when)) continue;
        const Rival rival = rivalOf(helpers.at(i)["rival"].integer());
        const int came = soldiersOf(rival), lost = static_cast<int>(std::ceil(came * fallen));
        lines.push(
            Value{{"title", rival.name}, {"content", std::to_string(came) + "人，阵亡" + std::to_string(lost) + "人"}});
        helpers.eraseAt(i);
    }
    for (const Guest& guest : guestsOf(call)) {
        if (!guest.isThere()) continue;
        const int came = guest.soldiers();
        const Fallen hurt = sendHome(
            call, guest, fallen, [&](Call& there, const Fallen& own) { reportHelped(there, guest.march, came, own); });
        lines.push(Value{
            {"title", guest.lord["userdata"]["nickname"]},
            {"content", std::to_string(came) + "人，伤兵" + inWords(hurt)}});
    }
    return lines;
}

void helpers(Server& server) {
    server.afterRequest([](Call& call) {
        int news = 0;
        for (const Value& helper : call.lord["helpers"].rows())
            news += isThere(helper, call.now) && !helper["seen"].present() ? 1 : 0;
        remind(call.lord, gameSys::kREDDOT_WALL_HELP, news);
    });
    server.on(serverApi::world_help_list, list);
    server.on(kHelpers, [](Call& call) {
        Value shown = list(call);
        shown["data"].set("type", mapScreen::kHelpInfo);
        return shown;
    });
    server.on(serverApi::world_help_member_info, detail);
    server.on(kInvite, inGuild(invite));
    server.on(kSendBack, sendBack);
}

}  // namespace qv
