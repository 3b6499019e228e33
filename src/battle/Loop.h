// The course of a battle: what is due next, the tick, the clock, and the end.
#pragma once

#include "battle/Battle.h"

namespace qv::fight {

std::unique_ptr<Battle> prepare(const BattleSetup&);  // the armies stand in formation
void start(Battle&);
void advance(Battle&, double seconds);
void stop(Battle&);
int secondsLeft(const Battle&);  // below 0 when the time is up

}  // namespace qv::fight
