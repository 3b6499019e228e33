#include "app/world/March.h"

#include <algorithm>

#include "app/constant/I18N.h"
#include "app/player/ServerTime.h"

namespace qv {

double getQueueDownTime(const Value& march) {
    const double now = qvdisplay::serverTime(), begin = march["begintime"].num(now);
    return march["time"].num() - begin - std::max(0.0, now - begin);
}

std::pair<std::string, std::string> getQueueNameWithState(const Value& type, const Value& status) {
    const bool works = status.whole() == QUEUE_STATUS_EXE_TASK;
    const auto name = [&]() -> const char* {
        switch (type.whole()) {
            case QUEUE_TYPE_SPY:
                return "侦查";
            case QUEUE_TYPE_COLLECT:
                return "采集";
            case QUEUE_TYPE_ATK_NPC:
            case QUEUE_TYPE_ATK_PLAYER:
                return "战争";
            case QUEUE_TYPE_HELP:
                return "驻防";
            case QUEUE_TYPE_MASS_1:
            case QUEUE_TYPE_MASS_2:
                return works ? "战争" : "集结";
            default:
                return "";
        }
    };
    const auto state = [&]() -> const char* {
        switch (status.whole()) {
            case QUEUE_STATUS_GO:
            case QUEUE_STATUS_MASS_ATK:
                return "行军";
            case QUEUE_STATUS_WAIT:
                return type.whole() == QUEUE_TYPE_MASS_1 || type.whole() == QUEUE_TYPE_MASS_2 ? "等待" : "";
            case QUEUE_STATUS_EXE_TASK:
                return "中..";
            case QUEUE_STATUS_BACK:
                return "返回";
            default:
                return "";
        }
    };
    return {I18N(name()), I18N(state())};
}

bool queueNeedATK(const Value& march) {
    return march["status"].whole() != QUEUE_STATUS_BACK && march["is_fight"].whole() == 1;
}

}  // namespace qv
