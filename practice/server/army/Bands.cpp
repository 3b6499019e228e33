#include "practice/server/army/Bands.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "practice/server/Data.h"
#include "practice/server/Gains.h"
#include "practice/server/Lists.h"
#include "practice/server/army/Troops.h"
#include "practice/server/heroes/Heroes.h"

namespace qv {
namespace {

const Value& rules() { return practiceData("world"); }

double ofClass(const char* table, const TroopKind& kind) {
    return rules()[table][std::to_string(kind.troopClass)].num();
}

}  // namespace

Band bandOf(const Value& lord, const std::string& text) {
    const std::vector<std::string> given = parts(text, '|');
    Band band{findHero(lord, given.empty() ? Value() : Value(given.front())), {}};
    const std::size_t bar = text.find('|');
    if (bar != std::string::npos)
        for (const auto& [kind, number] : amounts(text.substr(bar + 1), '|', '_'))
            band.troops.emplace_back(std::atoi(kind.c_str()), number);
    return band;
}

std::string textOf(const Band& band) {
    std::string text = band.hero["bid"].text() + "|";
    for (const auto& [kind, number] : band.troops)
        if (number > 0) text += std::to_string(kind) + "_" + std::to_string(number) + "|";
    return text;
}

std::vector<Band> bandsOf(const Value& lord, const Value& march) {
    std::vector<Band> bands;
    for (const Value& row : march["bands"].rows()) bands.push_back(bandOf(lord, row.text()));
    return bands;
}

bool isAway(const Value& lord, const Value& hero) {
    for (const std::string& id : lord["marches"].keys())
        for (const Value& row : lord["marches"][id]["bands"].rows())
            if (parts(row.text(), '|').front() == hero["bid"].text()) return true;
    return false;
}

int soldiersIn(const std::vector<Band>& bands) {
    int soldiers = 0;
    for (const Band& band : bands)
        for (const auto& [kind, number] : band.troops) soldiers += number;
    return soldiers;
}

double commandNeed(int kind) { return troopKind(kind).rules["command_need"].num(1) / 4; }

double commandLeft(const Value& lord, const Band& band) {
    double left = heroValues(lord, band.hero)["command"].num();
    for (const auto& [kind, number] : band.troops) left -= number * commandNeed(kind);
    return left;
}

double powerOf(const Value& lord, const std::vector<Band>& bands) {
    double power = 0;
    for (const Band& band : bands) {
        power += heroPower(lord, band.hero);
        for (const auto& [kind, number] : band.troops) power += number * troopPower(lord, troopKind(kind));
    }
    return power;
}

// As the client counts it: heroes once, soldiers each, rounded.
double speedOf(const Value& lord, const std::vector<Band>& bands) {
    if (bands.empty()) return rules()["heroSpeed"].num();  // carts alone
    double sum = 0, weight = 0;
    for (const Band& band : bands) {
        sum += rules()["heroSpeed"].num(), ++weight;
        for (const auto& [kind, number] : band.troops)
            sum += number * ofClass("marching", troopKind(kind)), weight += number;
    }
    return std::floor(sum / std::max(1.0, weight) * (1 + gain(lord, "march")) + 0.5);
}

double loadOf(const Value& lord, const std::vector<Band>& bands) {
    double load = 0;
    for (const Band& band : bands)
        for (const auto& [kind, number] : band.troops) load += number * ofClass("load", troopKind(kind));
    return std::floor(load * (1 + gain(lord, "load")));
}

}  // namespace qv
