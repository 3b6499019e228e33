// What can be said of one march on the world map from its record alone. Times are the server's, in seconds.
#pragma once

#include <string>
#include <utility>

#include "base/Colour.h"
#include "base/Value.h"

namespace qv {

// The `type` of a march.
enum QueueType {
    QUEUE_TYPE_SPY = 1,
    QUEUE_TYPE_COLLECT = 2,
    QUEUE_TYPE_ATK_NPC = 3,
    QUEUE_TYPE_ATK_PLAYER = 4,
    QUEUE_TYPE_SUPPORT = 6,
    QUEUE_TYPE_HELP = 9,
    QUEUE_TYPE_MASS_1 = 13,
    QUEUE_TYPE_MASS_2 = 14,
    QUEUE_TYPE_ATK_Budui = 15,
};

// Its `status`.
enum QueueStatus {
    QUEUE_STATUS_GO = 1,
    QUEUE_STATUS_WAIT = 2,
    QUEUE_STATUS_EXE_TASK = 3,  // at its target: fights, collects, helps
    QUEUE_STATUS_BACK = 4,
    QUEUE_STATUS_FINISH = 6,
    QUEUE_STATUS_MASS_ATK = 11,  // a rally on its way
};

constexpr bool isGoing(int status) { return status == QUEUE_STATUS_GO || status == QUEUE_STATUS_MASS_ATK; }
constexpr bool isMoving(int status) { return isGoing(status) || status == QUEUE_STATUS_BACK; }  // an army is on the map
constexpr bool isMass(int type) { return type == QUEUE_TYPE_MASS_1 || type == QUEUE_TYPE_MASS_2; }

double getQueueDownTime(const Value& march);  // seconds left, below 0 once it is over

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
