#include "app/world/March.h"

#include <algorithm>

#include "app/player/PlayerTables.h"
#include "app/player/ServerTime.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "kit/text/Formats.h"

namespace qv {

QueueTimes getQueueTimes(const Value& march) {
    const double now = qvdisplay::serverTime(), begin = march["begintime"].num(now);
    const double all = march["time"].num() - begin, gone = std::max(0.0, now - begin);
    return {.gone = gone, .left = all - gone, .all = all};
}

double getQueueDownTime(const Value& march) { return getQueueTimes(march).left; }

QueueProgress getQueueProgress(const Value& march) {
    const QueueTimes times = getQueueTimes(march);
    const double shown = march["show_time"].num();  // the end that the bar shows, if it has one of its own
    const double all = shown > 0 ? times.all + shown - march["time"].num() : times.all;
    const auto [name, state] = getQueueNameWithState(march["type"], march["status"]);
    return {
        .percent = all > 0 ? std::clamp(static_cast<float>((all - times.left) / all * 100), 0.0f, 100.0f) : 100,
        .left = times.left,
        .text = march["status_show"].text(name + state) + " " +
                qvdisplay::formatTime(std::max(0.0, times.left), qvdisplay::Hours::Always)};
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
