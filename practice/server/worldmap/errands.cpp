// What lords are asked to do out on the map, one thing after the other.
#include "practice/server/Claims.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/features.h"

namespace qv {
namespace {

constexpr std::string_view kTakeAward = "/world/errand_award";

Claim awardOf(const Value& lord, const Value& errand) {
    return {marksOf(lord), "errand " + errand["title"].text(), progress(lord, errand["goal"]).reached(),
            errand["award"]};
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
    call.lord.set("world_task", Value{{"no_show", errand.present() ? 0 : 1},
                                      {"title", errand["title"].text()},
                                      {"status", done ? 1 : 0},
                                      {"btn_type", done ? 2 : 1},
                                      {"btn", button("领 取", request(kTakeAward))}});
}

}  // namespace

void errands(Server& server) {
    server.atLogin(showErrand);
    server.afterRequest(showErrand);
    server.on(kTakeAward, [](Call& call) {
        const Value errand = present(call.lord);
        return errand.present() ? claim(call, awardOf(call.lord, errand)) : refuse("没有这个任务");
    });
}

}  // namespace qv
