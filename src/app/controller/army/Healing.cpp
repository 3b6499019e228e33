#include "app/controller/army/Healing.h"

#include <cmath>

namespace qv {

namespace {

double gemsFor(double amount, const Value& rule) {
    const double price = rule.at(0).num() * std::pow(amount, rule.at(1).num()) + rule.at(2).num();
    return std::isfinite(price) ? std::floor(price + 0.5) : 0;
}

}  // namespace

HealingCost healingCost(const Value& troops, const Value& cardinal) {
    HealingCost cost;
    double count = 0;
    for (const Value& troop : troops.rows()) {
        const double chosen = troop["choose_num"].num();
        count += chosen;
        cost.goods += chosen * troop["price"]["money"].num();
        cost.seconds += chosen * troop["price"]["wait_time"].num();
    }
    if (count == 0) return cost;
    cost.gems = gemsFor(cost.goods, cardinal.at(0));
    if (cost.seconds > 0) cost.gems += gemsFor(cost.seconds / 60, cardinal.at(1));
    return cost;
}

std::string chosenTroops(const Value& troops) {
    std::string chosen;
    for (const Value& troop : troops.rows())
        if (troop["choose_num"].num() > 0)
            chosen += (chosen.empty() ? "" : "|") + troop["bid"].text() + ":" + troop["choose_num"].text();
    return chosen;
}

}  // namespace qv
