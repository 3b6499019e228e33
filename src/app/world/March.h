// What can be said of one march on the world map from its record alone. Times are the server's, in seconds.
#pragma once

#include <string>
#include <utility>

#include "base/Colour.h"
#include "base/Value.h"
#include "constant/marchSys.h"

namespace qv {

struct QueueTimes {  // seconds
    double gone = 0, left = 0, all = 0;
};
QueueTimes getQueueTimes(const Value& march);
double getQueueDownTime(const Value& march);  // what is left; below 0 once it is over

struct QueueProgress {
    float percent = 0;
    double left = 0;  // seconds
    std::string text{};
};
QueueProgress getQueueProgress(const Value& march);  // for a bar: what it does, and how long still
std::pair<std::string, std::string> getQueueNameWithState(const Value& type, const Value& status);
bool queueNeedATK(const Value& march);     // a battle waits at its target
std::string marchKey(const Value& march);  // the `id` as tables have it

// The short form in which the armies of other players come: thirteen values in a fixed order.
Value dataQToQueue(const Value& values);

// To whom something on the map belongs, by its `uid` and `gid`.
enum class Relation { Own = 1, Guild = 2, Other = 3 };
Relation getRel(const Value& record);
Colour getNameColor(const Value& record);

}  // namespace qv
