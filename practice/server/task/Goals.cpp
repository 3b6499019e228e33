#include "practice/server/task/Goals.h"

#include <algorithm>

#include "base/Entries.h"
#include "practice/server/Deeds.h"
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

GoalProgress progress(const Value& lord, const Value& goal) {
    const std::string kind = goal.at(0).text();
    const int second = goal.at(1).integer(), third = goal.at(2).integer();
    if (kind == "lord") return {lord["userdata"]["v_level"].integer(), second};
    if (kind == "level") return {bestLevel(lord, second), third};
    if (kind == "begun") {  // or finished
        const PlacedBuilding building{second, 0, {}};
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
