// What a march on the world map is about, and how far it is.
#pragma once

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

}  // namespace qv
