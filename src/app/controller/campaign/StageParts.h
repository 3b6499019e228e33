// What a stage gives and costs, and who holds it: parts of the windows around a fight.
#pragma once

#include <functional>
#include <string>

#include "base/Value.h"
#include "constant/gameSys.h"
#include "engine/Node.h"

namespace qv {

void addSpoils(Node& panel, const Value& stage, float top);  // gold, experience and goods: 190 high, as wide as it
void addCost(Node& panel, Vec2 middle, const std::string& title, const char* icon, const Value& amount);

// Several sweeps at once: ten, or as many as scrolls and stamina (`cost` each) allow.
int sweepsAtOnce(const Value& scrolls, const Value& cost);
std::string sweepMany(const Value& scrolls, const Value& cost);  // "扫荡x10"
void askToSweep(const Value& scrolls, const Value& cost, std::function<void()> sweep);

std::unique_ptr<Node> holderOf(const Value& stage, float scale);  // as large as he is drawn, standing on its edge

}  // namespace qv
