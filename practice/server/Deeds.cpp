#include "practice/server/Deeds.h"

#include <algorithm>
#include <cmath>
#include <ctime>

#include "base/Entries.h"
#include "practice/server/Records.h"
#include "practice/server/army/Teams.h"
#include "practice/server/campaign/Stages.h"
#include "practice/server/city/Buildings.h"
#include "practice/server/city/Queues.h"
#include "practice/server/heroes/Heroes.h"

namespace qv {
namespace {

int heroesOfClass(const Value& lord, int heroClass) {
    int number = 0;
    for (const Value& hero : entriesOf(lord["heroes"]))
        number += heroKind(hero["cid"].integer()).heroClass == heroClass ? 1 : 0;
    return number;
}

bool leads(const Value& lord, int cid) {
    return std::ranges::any_of(entriesOf(lord["heroes"]), [&](const Value& hero) {
        return hero["cid"].is(cid) && isInTeam(lord, hero["bid"]);
    });
}

int bestLevel(const Value& lord, int building) {
    int level = levelOf(lord, {building, 0, {}});
    for (const std::string& place : lord["field"].keys())
        level = std::max(level, levelOf(lord, {building, std::stoi(place), {}}));
    return level;
}

}  // namespace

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

Progress progress(const Value& lord, const Value& goal) {
    const std::string kind = goal.at(0).text();
    const int second = goal.at(1).integer(), third = goal.at(2).integer();
    if (kind == "lord") return {lord["userdata"]["v_level"].integer(), second};
    if (kind == "level") return {bestLevel(lord, second), third};
    if (kind == "begun") {  // or finished
        const Building building{second, 0, {}};
        const bool works = lord["queue"][kBuildQueue][building.key()].present();
        return {levelOf(lord, building) + (works ? 1 : 0) >= third ? 1 : 0, 1};
    }
    if (kind == "class") return {heroesOfClass(lord, second), 1};
    if (kind == "called") return {isCalled(lord, second) ? 1 : 0, 1};
    if (kind == "placed") return {leads(lord, second) ? 1 : 0, 1};
    if (kind == "stage") return {starsOf(lord, second) > 0 ? 1 : 0, 1};
    if (kind == "taken") return {lord["taken"][goal.at(1).text()].present() ? 1 : 0, 1};
    return {done(lord, goal.at(1).text()), third};
}

}  // namespace qv
