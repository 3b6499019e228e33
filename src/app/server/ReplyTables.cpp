#include "app/server/ReplyTables.h"

#include <algorithm>
#include <map>

#include "app/player/PlayerTables.h"
#include "base/Entries.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"

namespace qv {

namespace {

std::map<std::string, std::function<void(const Value&)>, std::less<>> takers;

void handOver(std::string_view field, const Value& value) {
    const auto taker = takers.find(field);
    if (taker != takers.end()) taker->second(value);
}

void announce(std::string_view event, const Value& payload = {}) { Loop::get().events.dispatch(event, payload); }

void mergeUser(const Value& fresh) {
    // The later it comes, the less it is: the quickest answer was the truest. None is a minute late: then the server's
    // clock has been put right.
    if (given(fresh["ser_time"])) {
        const double ahead = fresh["ser_time"].num() - Loop::get().clock.steady();
        const double known = USER_DATA["timeValue"].num(ahead);
        USER_DATA.set("timeValue", known - ahead < 60 ? std::max(ahead, known) : ahead);
    }
    // Reminders come one by one; those that the reply does not name stay.
    Value reminders = USER_DATA["remind"];
    USER_DATA.merge(fresh);
    if (const Value wait = fresh["remind_addition_time"]; wait.present())
        USER_DATA.set("addition_due", wait.num() > 0 ? Loop::get().clock.steady() + wait.num() : 0);
    if (!fresh["remind"].present()) return;
    if (!reminders.present()) reminders = Value::record();
    reminders.merge(fresh["remind"]);
    USER_DATA.set("remind", reminders);
}

// A server may write a list as a record as soon as its numbers have a gap.
Value asList(const Value& table) { return Value::list(entriesOf(table)); }

// Puts an entry in the place of all that have the same identity.
void replaceSame(Value list, const Value& fresh, std::string_view identity) {
    for (std::size_t i = 0; i < list.size(); ++i)
        if (list.at(i)[identity].sameText(fresh[identity])) list.setAt(i, fresh);
}

void mergeTaskList(const Value& fresh) {
    const Value entries = asList(fresh["list"]);
    if (fresh["status"].is(1)) TASK_LIST = entries;
    for (const Value& entry : entries.rows()) {
        if (fresh["status"].is(2)) replaceSame(TASK_LIST, entry, "type");
        if (!fresh["status"].is(3)) continue;
        for (const Value& row : TASK_LIST.rows()) {
            if (!row["type"].sameText(entry["type"])) continue;
            for (const Value& one : entry["content"].rows()) replaceSame(row["content"], one, "tid");
        }
    }
}

Value removedFromMap(const Value& before, const Value& after) {
    Value removed;
    for (const std::string& key : before.keys())
        if (!after[key].present()) removed.set(key, before[key].copy());
    return removed;
}

Value removedFromList(const Value& before, const Value& after) {
    Value removed;
    for (const Value& old : entriesOf(before))
        if (old["id"].present() && !entryWith(after, "id", old["id"]).present()) removed.push(old.copy());
    return removed;
}

// What the fresh entries of each queue type no longer hold, by type; absent when everything stays.
Value removedFromQueues(const Value& fresh) {
    Value removed;
    for (const std::string& type : fresh.keys()) {
        const bool isMap = type == gameSys::kBUILD_QUEUE_TYPE1 || type == gameSys::kBUILD_QUEUE_TYPE4;
        const Value gone =
            isMap ? removedFromMap(QUEUE_DATA[type], fresh[type]) : removedFromList(QUEUE_DATA[type], fresh[type]);
        if (gone.present()) removed.set(type, gone);
    }
    return removed;
}

void mergeTask(const Value& fresh) {
    const bool known = fresh["tid"].same(TASK_DATA["tid"]) && fresh["status"].same(TASK_DATA["status"]);
    TASK_DATA.merge(fresh);
    TASK_DATA.set("showGuide", !known);
}

void mergeTables(const Value& reply) {
    if (reply["token"].present()) loginToken = reply["token"].text();
    SYSTEM_DATA.merge(reply["system"]);
    if (reply["affiche_url"].present()) SYSTEM_DATA.set("affiche_url", reply["affiche_url"]);
    if (reply["userdata"].present()) mergeUser(reply["userdata"]);
    if (reply["guild_war_que"].present()) GUILD_WAR_QUE = asList(reply["guild_war_que"]);
    if (reply["task_list"].present()) mergeTaskList(reply["task_list"]);
    if (given(reply["queue_index"])) QUEUE_INDEX_DATA = reply["queue_index"];
    if (given(reply["queue"])) QUEUE_DATA.merge(reply["queue"]);
    HOMEMAP_DATA.merge(reply["homemap"]);
    STAGE_DATA.merge(reply["stagedata"]);
    LOGIN_AWARD.merge(reply["login_award"]);
    if (const Value wait = reply["login_award"]["finish_time"]; wait.present())
        LOGIN_AWARD.set("finishes", Loop::get().clock.steady() + wait.num());
    if (reply["task"].present()) mergeTask(reply["task"]);
    WORLD_TASK.merge(reply["world_task"]);
    if (reply["guide"].present()) GUIDE_DATA = reply["guide"];
    if (reply["levelup"].present()) LEVEL_UP = reply["levelup"];
    if (reply["push"].present()) PUSH_DATA = reply["push"];
}

// In the order that eventSys tells.
void announceChanges(const Value& reply, const Value& queueUp, const Value& queueGone) {
    const Value user = reply["userdata"];
    if (given(user["war_warning"])) announce(eventSys::USER_ATT_EVENT);
    if (given(user["war_support"])) announce(eventSys::USER_RES_EVENT);
    if (given(reply["data"]["war_fresh"])) announce(eventSys::USER_NOTIFY_EVENT, Value{{"s", reply}});
    if (reply["levelup"].present() && USER_DATA["v_level"].present()) handOver("levelup", LEVEL_UP);
    if (given(reply["chat_room"])) handOver("chat_room", reply["chat_room"]);
    if (user.present()) announce(eventSys::NAME_USERDATA);
    if (given(user["msglist"])) announce(eventSys::SYSTEM_MESSAGE);
    if (given(reply["queue_finish"])) announce(eventSys::NAME_QUEUE_FINISH_DATA, reply["queue_finish"]);
    if (given(reply["queue"])) announce(eventSys::NAME_QUENEDATA);
    if (queueUp.present()) announce(eventSys::NAME_QUENEUPDATA, queueUp);
    if (queueGone.present()) announce(eventSys::NAME_QUENEDELDATA, queueGone);
    const auto tell = [&](std::string_view field, std::string_view event) {
        if (reply[field].present()) announce(event);
    };
    tell("homemap", eventSys::NAME_HOMEMAPDATA);
    tell("stagedata", eventSys::NAME_STAGEDATA);
    tell("login_award", eventSys::LOGIN_AWARD);
    tell("task", eventSys::TASK_DATA);
    tell("world_task", eventSys::WORLD_TASK);
    tell("guide", eventSys::GUIDE_DATA);
    if (reply["data_version"].present()) handOver("data_version", reply["data_version"]);
    if (reply["world"].isRecord()) handOver("world", reply["world"]);
    tell("task_list", eventSys::TASK_LIST);
}

}  // namespace

bool given(const Value& field) { return field.present() && !field.isFalse(); }

bool tellsTables(const Value& reply) {
    constexpr std::string_view kTables[] = {"userdata", "queue",     "homemap",     "stagedata",  "task",
                                            "guide",    "task_list", "login_award", "world_task", "guild_war_que"};
    const Value world = reply["world"];
    return std::ranges::any_of(kTables, [&reply](std::string_view table) { return reply[table].present(); }) ||
           world["queue"].present() || world["queue_info"].present();  // his armies; of others it tells all the time
}

void takeReplyField(std::string field, std::function<void(const Value&)> taker) {
    takers[std::move(field)] = std::move(taker);
}

void updateGlobalData(const Value& reply) {
    const Value raised = reply["userdata"]["queue_up"], queue = reply["queue"];
    const Value queueUp = given(raised) ? raised.copy() : Value();
    const Value queueGone = given(queue) ? removedFromQueues(queue) : Value();
    mergeTables(reply);
    announceChanges(reply, queueUp, queueGone);
}

}  // namespace qv
