#include "app/world/March.h"

#include <algorithm>

#include "app/player/PlayerTables.h"
#include "app/player/ServerTime.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/text/Formats.h"

namespace qv {

double getQueueDownTime(const Value& march) {
    const double now = qvdisplay::serverTime(), begin = march["begintime"].num(now);
    return march["time"].num() - begin - std::max(0.0, now - begin);
}

QueueProgress getQueueProgress(const Value& march) {
    const double begin = march["begintime"].num(qvdisplay::serverTime()), left = getQueueDownTime(march);
    const double end = march["show_time"].num() > 0 ? march["show_time"].num() : march["time"].num(), all = end - begin;
    const auto [name, state] = getQueueNameWithState(march["type"], march["status"]);
    return {
        .percent = all > 0 ? std::clamp(static_cast<float>((all - left) / all * 100), 0.0f, 100.0f) : 100,
        .left = left,
        .text = march["status_show"].text(name + state) + " " +
                qvdisplay::formatTime(std::max(0.0, left), qvdisplay::Hours::Always)};
}

std::pair<std::string, std::string> getQueueNameWithState(const Value& type, const Value& status) {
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
                return status.is(QUEUE_STATUS_EXE_TASK) ? "战争" : "集结";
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
                return isMass(type.integer()) ? "等待" : "";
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

std::string marchKey(const Value& march) { return march["id"].text(); }

Value dataQToQueue(const Value& values) {
    if (!values.present()) return {};
    Value march = Value{{"qbtn", 0}};
    std::size_t row = 0;
    for (const char* field :
         {"id", "type", "from", "to", "begintime", "time", "status", "name", "uid", "gid", "race", "is_back",
          "is_fight"}) {
        const Value given = values.at(row++);
        const bool optional = row >= 9 && row <= 11;  // uid, gid and race
        if (given.present() || !optional) march.set(field, given.present() ? given : row == 8 ? Value("") : Value(0));
    }
    return march;
}

Relation getRel(const Value& record) {
    if (record["uid"].num(-1) == USER_DATA["uid"].num(-1)) return Relation::Own;
    const double guild = record["gid"].num(-1);
    return guild == USER_DATA["gid"].num(-2) && guild != 0 ? Relation::Guild : Relation::Other;
}

Colour getNameColor(const Value& record) {
    switch (getRel(record)) {
        case Relation::Own:
            return gameSys::greenColor;
        case Relation::Guild:
            return gameSys::blueColor;
        default:
            return gameSys::whiteColor;
    }
}

}  // namespace qv
