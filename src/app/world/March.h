// What can be said of one march on the world map from its record alone. Times are the server's, in seconds.
#pragma once

#include <string>
#include <utility>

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

double getQueueDownTime(const Value& march);  // seconds left, below 0 once it is over
std::pair<std::string, std::string> getQueueNameWithState(const Value& type, const Value& status);
bool queueNeedATK(const Value& march);  // a battle waits at its target

}  // namespace qv
