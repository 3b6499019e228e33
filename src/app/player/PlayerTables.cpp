#include "app/player/PlayerTables.h"

#include "constant/devSys.h"

namespace qv {

Value SELECT_SERVER_DATA, PUSH_DATA, USER_DATA, SYSTEM_DATA, WORLD_TASK, QUEUE_INDEX_DATA, QUEUE_DATA, HOMEMAP_DATA,
    TASK_LIST, STAGE_DATA, LEVEL_UP, FIGHT_DATA, SCRIPT_DATA, LOGIN_AWARD, TASK_DATA, GUIDE_DATA, GUILD_WAR_QUE,
    SEL_STAGE_DATA, CHAT_DATA;
double MAGIC_DATA = 0;
bool PK_SOS = false, RES_SOS = false;
std::string loginToken, platformId, channelId;

void clearTables() {
    for (Value* table :
         {&SELECT_SERVER_DATA, &PUSH_DATA, &USER_DATA, &SYSTEM_DATA, &WORLD_TASK, &QUEUE_INDEX_DATA, &QUEUE_DATA,
          &HOMEMAP_DATA, &TASK_LIST, &STAGE_DATA, &LEVEL_UP, &FIGHT_DATA, &SCRIPT_DATA, &LOGIN_AWARD, &TASK_DATA,
          &GUIDE_DATA, &SEL_STAGE_DATA, &CHAT_DATA})
        *table = Value::record();
    GUILD_WAR_QUE = Value::list();
    MAGIC_DATA = 0;
    PK_SOS = RES_SOS = false;
    loginToken.clear();
    devSys::clearSocketData();
}

}  // namespace qv
