// The data of the player who is logged in, as the server sends it. Replies are merged into these tables and
// announced by events; screens only read. All of them start empty with every login.
#pragma once

#include <string>

#include "base/Value.h"

namespace qv {

extern Value SELECT_SERVER_DATA;  // the chosen game server
extern Value PUSH_DATA;
extern Value USER_DATA;  // the player: name, levels, money, reminders …
extern Value SYSTEM_DATA;
extern Value WORLD_TASK;
extern Value QUEUE_INDEX_DATA;
extern Value QUEUE_DATA;    // by queue type: what is being built, researched, recruited
extern Value HOMEMAP_DATA;  // the buildings of the city
extern Value TASK_LIST;
extern Value STAGE_DATA;
extern Value LEVEL_UP;
extern Value FIGHT_DATA;   // the current battle
extern Value SCRIPT_DATA;  // and its story
extern Value LOGIN_AWARD;
extern Value TASK_DATA;  // the task on the task bar
extern Value GUIDE_DATA;
extern Value CHAT_DATA;  // by channel: its newest messages
extern Value GUILD_WAR_QUE;
extern Value SEL_STAGE_DATA;  // the stage last chosen
extern double MAGIC_DATA;     // prize flag of the last battle
extern bool PK_SOS, RES_SOS;  // the player silenced these alarms

extern std::string loginToken;  // sent with every request

// Through which platform and channel the game came to this device. No login changes them.
extern std::string platformId, channelId;

void clearTables();

}  // namespace qv
