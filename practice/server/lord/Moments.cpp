#include "practice/server/lord/Moments.h"

#include <algorithm>
#include <utility>

#include "practice/server/Deeds.h"
#include "practice/server/Records.h"

namespace qv {
namespace {

// A new day is one for everybody.
bool comesBetween(const Value& lord, double before, double now) {
    const Value moments = lord["moments"];
    const std::vector<std::string> all = moments.keys();
    return dayOf(before) != dayOf(now) || std::ranges::any_of(all, [&](const std::string& what) {
               return moments[what].num() > before && moments[what].num() <= now;
           });
}

}  // namespace

void callAt(Value lord, std::string_view what, double moment) {
    Value moments = recordIn(lord, "moments");
    if (moments[what].num() != moment) moments.set(what, moment);
}

void moments(Server& server) {
    server.eachSecond([last = 0.0](Server& server) mutable {
        const double now = server.now(), before = std::exchange(last, now);
        const Value lords = server.world().lords();
        for (const std::string& key : lords.keys())
            if (const Value lord = lords[key]; before > 0 && comesBetween(lord, before, now))
                if (server.isConnected(lord["userdata"]["uid"].integer()))
                    server.happen(lord, [](Call&) { return Value(); });
    });
}

}  // namespace qv
