#include "practice/server/Deeds.h"

#include <algorithm>
#include <cmath>
#include <ctime>

#include "practice/server/Records.h"

namespace qv {

int dayOf(double now) {
    const auto seconds = static_cast<std::time_t>(now);
    std::tm here{};
    ::localtime_r(&seconds, &here);
    return static_cast<int>(std::floor((now + static_cast<double>(here.tm_gmtoff)) / 86400));
}

void did(Call& call, const std::string& deed, int times) {
    Value all = recordIn(call.lord, "deeds"), today = recordIn(call.lord, "today");
    if (!today["day"].is(dayOf(call.now))) {
        today = Value{{"day", dayOf(call.now)}};
        call.lord.set("today", today);
    }
    all.set(deed, all[deed].num() + times);
    today.set(deed, today[deed].num() + times);
}

int done(const Value& lord, const std::string& deed) { return lord["deeds"][deed].integer(); }

int doneToday(const Value& lord, const std::string& deed, double now) {
    const Value today = lord["today"];
    return today["day"].is(dayOf(now)) ? today[deed].integer() : 0;
}

}  // namespace qv
