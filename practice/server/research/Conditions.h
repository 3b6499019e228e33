// What must be there before work can begin: the rows that its panel shows, and whether all are met.
#pragma once

#include <string>

#include "practice/server/city/Buildings.h"

namespace qv {

struct Conditions {
    Value rows = Value::list();
    bool met = true, locked = false;  // locked: not for lack of money alone
    std::string lacking{};            // the first reason why the work cannot begin

    void money(const Value& lord, const std::string& kind, double amount);
    void building(const Value& lord, const Need&);
    void science(const Value& lord, int tree, int level);
};

}  // namespace qv
