// The mystery box above the city: it opens after a while, and the next one takes longer.
#include <algorithm>
#include <cmath>

#include "constant/gameSys.h"
#include "constant/serverApi/act.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/items/Goods.h"

namespace qv {
namespace {

// The box that waits, by its number of the day.
Value boxOf(const Value& table) { return practiceData("boxes")["boxes"].at(table["times"].integer() - 1); }

void placeNext(Call& call) {
    const int most = static_cast<int>(practiceData("boxes")["boxes"].size());
    Value table = Value{{"times", std::min(most, doneToday(call.lord, "box", call.now) + 1)}};
    table.set("wait_time", boxOf(table)["wait"]);
    table.set("finish_time_at", call.now + table["wait_time"].num());
    call.lord.set("login_award", table);
}

Value waiting(Call& call) {
    const Value table = call.lord["login_award"], box = boxOf(table);
    return reply(
        {{"finish_time", std::max(0.0, std::ceil(table["finish_time_at"].num() - call.now))},
         {"wait_time", table["wait_time"]},
         {"times", table["times"]},
         {"info", box["info"]},
         {"list", awardFaces(Value::list({box["award"]})).at(0)}});
}

Value open(Call& call) {
    if (const double left = call.lord["login_award"]["finish_time_at"].num() - call.now; left > 0) {
        constexpr double kMinute = 60;
        const bool isLong = left > kMinute;
        tell(
            call, "再等" + std::to_string(static_cast<int>(std::ceil(isLong ? left / kMinute : left))) +
                      (isLong ? "分钟" : "秒") + "就能打开");
        also(call, "c_action", jump(gameSys::kJump_Action_91));  // into the city: its window closes
        return waiting(call);
    }
    giveGoods(call, Value::list({boxOf(call.lord["login_award"])["award"]}));
    did(call, "box");
    placeNext(call);
    return waiting(call);
}

}  // namespace

void boxes(Server& server) {
    server.atLogin([](Call& call) {
        if (!call.lord["login_award"].present()) placeNext(call);
    });
    server.on(serverApi::act_secret_box_info, waiting);
    server.on(serverApi::act_get_secret_box, open);
}

}  // namespace qv
