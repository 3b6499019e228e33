// What lords are asked to do out on the map, one thing after the other.
#include "constant/gameSys.h"
#include "practice/server/Data.h"
#include "practice/server/items/Claims.h"
#include "practice/server/task/Goals.h"
#include "practice/server/worldmap/Lands.h"

namespace qv {
namespace {

constexpr std::string_view kTakeAward = "/world/errand_award";

Claim awardOf(const Value& lord, const Value& errand) {
    return {
        marksOf(lord), "errand " + errand["title"].text(), progress(lord, errand["goal"]).reached(), errand["award"]};
}

Value present(const Value& lord) {
    const Value errands = practiceData("world")["errands"];
    for (const Value& errand : errands.rows())
        if (awardOf(lord, errand).state() != Claim::Taken) return errand;
    return {};
}

void showErrand(Call& call) {
    const Value errand = present(call.lord);
    const bool done = errand.present() && awardOf(call.lord, errand).reached;
    call.lord.set(
        "world_task", Value{
                          {"no_show", errand.present() ? 0 : 1},
                          {"title", errand["title"].text()},
                          {"status", done ? 1 : 0},
                          {"btn_type", 2},
                          {"btn", done ? button("领 取", request(kTakeAward)) : button("前 往", request(kErrandWay))}});
}

int nearestCity(Call& call, bool ofMate) {
    const int home = homeOf(call, {call.lord, 0});
    int found = 0;
    for (int rival = 1; rival <= kRivals; ++rival) {
        const int city = homeOf(call, {{}, rival});
        const bool fits = isMate(call, {{}, rival}) == ofMate && ownerOf(call, city).rival == rival;
        if (fits && (found == 0 || distance(home, city) < distance(home, found))) found = city;
    }
    return found;
}

int placeFor(Call& call, const std::string& deed) {
    if (deed == "scout" || deed == "rally") return nearestCity(call, false);
    if (deed == "help") return nearestCity(call, true);
    return nearest(call, deed == "gather" ? LandKind::Field : deed == "camp" ? LandKind::Camp : LandKind::Monster);
}

// To the nearest place where it can be done: the present errand, or what a task names. Some things need a guild first.
Value showWay(Call& call) {
    const std::string deed = call.parm["deed"].text(present(call.lord)["goal"].at(1).text());
    if ((deed == "rally" || deed == "help") && call.lord["userdata"]["gid"].num() <= 0) {
        also(call, "c_action", jump(gameSys::kJump_Action_106));
        return reply(Value::record());
    }
    const Point there = pointOf(placeFor(call, deed));
    also(call, "c_action", jump(gameSys::kJump_Action_99, Value{{"x", there.x}, {"y", there.y}, {"choose", 1}}));
    return reply(Value::record());
}

}  // namespace

void errands(Server& server) {
    server.atLogin(showErrand);
    server.afterRequest(showErrand);
    server.on(kErrandWay, showWay);
    server.on(kTakeAward, [](Call& call) {
        const Value errand = present(call.lord);
        return errand.present() ? claim(call, awardOf(call.lord, errand)) : refuse("没有这个任务");
    });
}

}  // namespace qv
