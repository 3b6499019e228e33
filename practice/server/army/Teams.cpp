#include "practice/server/army/Teams.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <vector>

#include "base/Entries.h"
#include "practice/server/Lists.h"
#include "practice/server/Records.h"
#include "practice/server/army/Troops.h"
#include "practice/server/heroes/Heroes.h"
#include "practice/server/lord/Lord.h"

namespace qv {
namespace {

// Who leads nobody because all men of his class are on the march or in bed has them again when they are back.
void awaitSoldiers(const Value& lord, const Value& cells, const std::map<int, int>& led) {
    const auto elsewhere = [&](int kind) {
        return troopsAway(lord, kind) + lord["wounded"][std::to_string(kind)].integer();
    };
    const auto isFree = [&](int kind) {
        const auto taken = led.find(kind);
        return troopsHeld(lord, kind) > (taken == led.end() ? 0 : taken->second);
    };
    for (const std::string& number : cells.keys()) {
        Value cell = cells[number];
        const Value hero = findHero(lord, cell.at(0));
        const std::vector<int> kinds = troopsLed(lord, heroKind(hero["cid"].integer()).heroClass);
        if (cell.at(3).num() > 0 || std::ranges::any_of(kinds, isFree)) continue;  // else he goes alone on purpose
        const int kind = *std::ranges::max_element(kinds, {}, elsewhere);
        if (elsewhere(kind) == 0) continue;
        cell.setAt(1, kind);
        cell.setAt(3, mostTroops(lord, hero, troopKind(kind)));
    }
}

}  // namespace

int mostTroops(const Value& lord, const Value& hero, const TroopKind& kind) {
    const int block = static_cast<int>(kind.rules["form"].at(0).num() * kind.rules["form"].at(1).num());
    const double command = heroValues(lord, hero)["command"].num();
    return std::min(block, static_cast<int>(command / std::max(1.0, kind.rules["command_need"].num())));
}

Cell cellOf(const Value& lord, const std::string& team, int cell) {
    const Value teams = lord["teams"];
    const Value held = teams[teams[team].present() ? team : "1"][std::to_string(cell)];
    if (!held.present()) return {};
    const int number = held.at(2).integer();
    return {findHero(lord, held.at(0)), held.at(1).integer(), number, held.at(3).integer(number)};
}

int troopsMissing(const Value& lord, const TroopKind& kind) {
    int missing = -troopsHeld(lord, kind.cid);
    for (int place = 1; place <= kCells; ++place)
        if (const Cell cell = cellOf(lord, "1", place);
            cell.hero.present() && heroKind(cell.hero["cid"].integer()).heroClass == kind.troopClass)
            missing += mostTroops(lord, cell.hero, kind);
    return missing;
}

bool isInTeam(const Value& lord, const Value& heroBid) {
    for (const char* team : {"1", "2"})
        for (int cell = 1; cell <= kCells; ++cell)
            if (const Cell held = cellOf(lord, team, cell); held.hero.present() && held.hero["bid"].sameText(heroBid))
                return true;
    return false;
}

bool isFreePlace(const Value& lord, const std::string& team, int cell) {
    return lord["userdata"]["v_level"].num() >= opensAt(cell) && !cellOf(lord, team, cell).hero.present();
}

void fitTeams(Value lord) {
    for (const Value& team : entriesOf(lord["teams"])) {
        std::map<int, int> left;
        for (Value cell : entriesOf(team)) {
            const int troop = cell.at(1).integer(), wanted = cell.at(3).integer(cell.at(2).integer());
            int& free = left.try_emplace(troop, troopsHeld(lord, troop)).first->second;
            cell.setAt(2, std::min(wanted, free));
            free -= std::min(wanted, free);
        }
    }
}

int teamPower(const Value& lord, const std::string& team) {
    double power = 0;
    for (int cell = 1; cell <= kCells; ++cell) {
        const Cell held = cellOf(lord, team, cell);
        if (!held.hero.present()) continue;
        power += heroPower(lord, held.hero);
        if (held.number > 0) power += held.number * troopPower(lord, troopKind(held.troop));
    }
    return static_cast<int>(std::round(power));
}

Value idleHero(const Value& lord, const std::string& team) {
    std::set<std::string> there;
    bool place = false;
    for (int number = 1; number <= kCells; ++number) {
        if (const Value hero = cellOf(lord, team, number).hero; hero.present()) there.insert(hero["cid"].text());
        place = place || isFreePlace(lord, team, number);
    }
    for (const Value& hero : entriesOf(lord["heroes"]))
        if (place && !there.contains(hero["cid"].text())) return hero;
    return {};
}

bool couldLeadMore(const Value& lord, const std::string& team) {
    std::map<int, int> led;
    for (int number = 1; number <= kCells; ++number) {
        const Cell cell = cellOf(lord, team, number);
        led[cell.troop] += cell.number;
    }
    for (int number = 1; number <= kCells; ++number) {
        const Cell cell = cellOf(lord, team, number);
        if (!cell.hero.present()) continue;
        const int heroClass = heroKind(cell.hero["cid"].integer()).heroClass;
        for (const int troop : cell.number > 0 ? std::vector<int>{cell.troop} : troopsLed(lord, heroClass))
            if (troopsHeld(lord, troop) > led[troop] && mostTroops(lord, cell.hero, troopKind(troop)) > cell.number)
                return true;
    }
    return false;
}

bool couldGrow(const Value& lord, const std::string& team) {
    return idleHero(lord, team).present() || couldLeadMore(lord, team);
}

void changePlaces(Value lord, const std::string& team, int one, int other) {
    Value cells = lord["teams"][team];
    const Value first = cells[std::to_string(one)], second = cells[std::to_string(other)];
    if (!first.present()) return;
    cells.set(std::to_string(one), second);
    cells.set(std::to_string(other), first);
}

std::string arrange(Call& call, const std::string& team, const std::string& wanted) {
    Value cells = Value::record();
    std::set<std::string> heroes;
    std::map<int, int> troops;
    for (const std::string& group : parts(wanted, '|')) {
        const std::vector<std::string> given = parts(group, '_');
        if (given.size() != 4) return "阵容数据有误";
        const int cell = Value(given[0]).integer(), number = Value(given[3]).integer();
        const Value hero = findHero(call.lord, given[1]);
        if (!hero.present()) continue;
        if (cell < 1 || cell > kCells || call.lord["userdata"]["v_level"].num() < opensAt(cell))
            return "该阵位尚未开启";
        if (!heroes.insert(hero["cid"].text()).second) return "同一位英雄只能上阵一次";
        const TroopKind kind = troopKind(Value(given[2]).integer());
        const bool leads = number > 0 && kind.troopClass > 0;
        if (leads && kind.troopClass != heroKind(hero["cid"].integer()).heroClass) return "兵种与英雄不符";
        if (leads && number > mostTroops(call.lord, hero, kind)) return "超出英雄的统帅力";
        if (leads && (troops[kind.cid] += number) > troopsHeld(call.lord, kind.cid)) return "士兵数量不足";
        const int men = leads ? number : 0;
        cells.set(std::to_string(cell), Value::list({hero["bid"], leads ? kind.cid : 0, men, men}));
    }
    if (cells.size() == 0) return "至少要有一位英雄上阵";
    awaitSoldiers(call.lord, cells, troops);
    recordIn(call.lord, "teams").set(team, cells);
    return {};
}

void standUp(Call& call) {
    if (call.lord["teams"].present()) return;
    std::string wanted;
    const std::vector<Value> heroes = heroesOf(call.lord);
    int front = 1, back = heroes.size() == 2 ? 2 : 4;  // two stand side by side
    for (const Value& hero : heroes) {
        const int heroClass = heroKind(hero["cid"].integer()).heroClass;
        const int troop = troopFor(call.lord["userdata"]["race"].integer(1), heroClass, 0);
        const int cell = heroClass % 2 == 1 ? front++ : back++;
        if (cell > (heroClass % 2 == 1 ? 3 : 5)) continue;
        const int men = std::min(mostTroops(call.lord, hero, troopKind(troop)), troopsHeld(call.lord, troop));
        wanted += std::to_string(cell) + "_" + hero["bid"].text() + "_" + std::to_string(troop) + "_" +
                  std::to_string(men) + "|";
    }
    arrange(call, "1", wanted);
}

}  // namespace qv
