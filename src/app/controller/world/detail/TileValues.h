// What stands at the right of a place's lines: texts, and figures that run on while the player looks.
#pragma once

#include <memory>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

using LineValue = std::unique_ptr<Node> (*)(const Value& line, std::size_t number);  // null: it has none

std::unique_ptr<Node> plainValue(const Value& line, std::size_t number);
std::unique_ptr<Node> fieldValue(const Value& line, std::size_t number);  // what is left there, what was gathered
std::unique_ptr<Node> bossValue(const Value& line, std::size_t number);   // bars
std::unique_ptr<Node> campValue(const Value& line, std::size_t number);   // the second one begins anew at its end

// A count of the soldiers who wait in a camp, and how it grows.
double recruitsAfter(const Value& camp, int seconds);
double repeatedTime(double first, double again, int seconds);  // left of a time that returns

// Calls every second with how many have passed, the first time with 0.
void whilePassing(Node&, std::function<void(int seconds)>);

}  // namespace qv
