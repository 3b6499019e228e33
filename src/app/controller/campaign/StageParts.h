// What a stage gives and costs, and who holds it: parts of the windows around a fight.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Label;

enum Sweep { kOnce = 0, kTenTimes = 1 };  // `diff` of a request for sweeps

// He hears what it has brought also when he has closed the window meanwhile, but not in the middle of a battle.
void sweepStage(std::string_view path, const Value& parm, std::function<void(const Value& data)> swept);

void addSpoils(Node& panel, const Value& stage, float top);  // gold, experience and goods: 190 high, as wide as it
void addCost(Node& panel, Vec2 middle, const std::string& title, const char* icon, const Value& amount);

// The scrolls with which this stage is swept: the server counts them once more when he has bought something.
void followScrolls(Label& number, const Value& stage);

}  // namespace qv
