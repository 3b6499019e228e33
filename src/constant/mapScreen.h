// What opens from the world map: the `type` of the answer to one of its buttons, or the number of a button that asks
// for nothing. Some screens have several.
#pragma once

#include "constant/marchSys.h"

namespace qv::mapScreen {

inline constexpr int kSpyHero = QUEUE_TYPE_SPY, kSendRes = QUEUE_TYPE_SUPPORT, kSupport = QUEUE_TYPE_HELP;
inline constexpr int kUserInfo = 10, kNpcInfo = 11, kTeamInfo = 19, kHelpInfo = 33, kRecruitArmy = 34, kMoveHome = 90;

constexpr bool isNpcInfo(int code) { return code == kNpcInfo || code == 20 || code == 30; }
constexpr bool isTeamInfo(int code) { return code == kTeamInfo || code == 18; }
constexpr bool isArmySetup(int code) {  // for a march of that type, or of that in the answer's parameters
    return code == QUEUE_TYPE_COLLECT || code == QUEUE_TYPE_ATK_NPC || code == QUEUE_TYPE_ATK_PLAYER || isMass(code) ||
           code == QUEUE_TYPE_ATK_Budui || code == 12 || code == 26;
}

}  // namespace qv::mapScreen
