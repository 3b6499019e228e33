#include "practice/server/lord/Moments.h"

#include <algorithm>
#include <utility>

#include "base/Entries.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/Reply.h"

namespace qv {
namespace {

bool comesBetween(const Value& lord, double before, double now) {
    return std::ranges::any_of(
        entriesOf(lord["moments"]), [&](const Value& moment) { return moment.num() > before && moment.num() <= now; });
}

}  // namespace

void callAt(Value lord, std::string_view what, double moment) {
    Value moments = recordIn(lord, "moments");
    if (moments[what].num() != moment) moments.set(what, moment);
}

void moments(Server& server) {
    server.eachSecond([last = 0.0](Server& server) mutable {
        const double now = server.now(), before = std::exchange(last, now);
        if (before == 0) return;
        const bool isNewDay = dayOf(before) != dayOf(now);  // one for everybody
        for (const Value& lord : entriesOf(server.world().lords()))
            if (server.isConnected(lord["userdata"]["uid"].integer()) && (isNewDay || comesBetween(lord, before, now)))
                server.happen(lord, [isNewDay](Call& call) {
                    if (isNewDay) tell(call, "新的一天开始了，每日次数已经恢复");  // his page may show the old ones
                    return Value();
                });
    });
}

}  // namespace qv
