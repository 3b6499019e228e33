#include "practice/server/city/Queues.h"

#include <algorithm>
#include <cmath>

#include "base/Entries.h"
#include "base/TableTools.h"
#include "constant/faceKind.h"
#include "constant/moneySys.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/do.h"
#include "practice/server/Data.h"
#include "practice/server/Deeds.h"
#include "practice/server/Records.h"
#include "practice/server/Stock.h"
#include "practice/server/Tables.h"
#include "practice/server/items/Goods.h"

namespace qv {
namespace {

constexpr std::string_view kCancelListed = "/queue/cancel_listed", kLeaveLine = "/queue/leave_line";
constexpr int kLine = 4;
constexpr std::string_view kTypes[] = {kBuildQueue, kRecruitQueue, kForgeQueue, kResearchQueue, kHealQueue};

// Questions name the work: by the time they come he may be looking at another one.
std::string quoted(const Work& work) { return "“" + work.entry["name"].text() + "”"; }

bool isMap(std::string_view type) { return type == kBuildQueue || type == kResearchQueue; }

std::vector<Work> allWork(const Value& lord) {
    std::vector<Work> work;
    for (const std::string_view type : kTypes)
        for (const Value& entry : entriesOf(lord["queue"][type])) work.push_back({std::string(type), entry});
    return work;
}

// Only recruits wait for a place. Whoever waited longest takes a free place; his work began then.
void beginWaiting(Call& call, double then) {
    Value line = call.lord["waiting"];
    while (line.size() > 0 && freePlaces(call.lord, kRecruitQueue) > 0) {
        const Value order = line.at(0);
        line.eraseAt(0);
        startWork(call, kRecruitQueue, "", order["seconds"].num(), order["entry"])
            .set("time_at", then + order["seconds"].num());
    }
}

void finishWork(Call& call, const Work& work, double then) {
    endWork(call.lord, work);
    call.server.finished(call, work.type, work.entry);
    also(call, "queue_finish", Value{{"type", work.type}, {"id", work.entry["id"]}});
    beginWaiting(call, then);
}

void finishWhatIsDone(Call& call) {
    const auto end = [](const Work& one) { return one.entry["time_at"].num(); };
    for (;;) {
        const std::vector<Work> work = allWork(call.lord);
        const auto next = std::ranges::min_element(work, {}, end);
        if (next == work.end() || secondsLeft(next->entry, call.now) > 0) return;
        finishWork(call, *next, end(*next));
    }
}

// Everything with which work can be hurried, and what it is. In its last seconds it is finished at once.
Value speedUpPanel(Call& call) {
    const Work work = findWork(call.lord, call.parm["queue_id"]);
    if (!work.entry.present()) return refuse("该队列已完成");
    if (isFree(call.lord, work, call.now)) {
        shortenWork(call, work, secondsLeft(work.entry, call.now));
        return {};
    }
    Value rows = Value::list();
    const Value items = practiceData("items")["items"];
    for (const Value& row : items.rows())
        if (row["use"]["seconds"].present()) rows.push(itemRow(call.lord, row["cid"].integer()));
    const int price = gemPrice(secondsLeft(work.entry, call.now));
    Value shown = Value{
        {"queue_type", work.type},
        {"queue_id", work.entry["id"]},
        {"from", 1},
        {"money", {{"type", moneySys::kGems}, {"num", std::to_string(price)}}}};
    shown.merge(work.entry["shows"]);
    return reply({{"shop_data", rows}, {"build_data", shown}, {"type", 1}});
}

Value buyTheRest(Call& call) {
    const Work work = findWork(call.lord, call.parm["queue_id"]);
    if (!work.entry.present()) return refuse("该队列已完成");
    const double left = secondsLeft(work.entry, call.now);
    const bool free = isMap(work.type) && isFree(call.lord, work, call.now);
    if (const int price = free ? 0 : gemPrice(left); price > 0) {
        const Value asked = askForGems(call, serverApi::do_queue_speedup, price, "立刻完成" + quoted(work));
        if (asked.present()) return asked;
        pay(call.lord, moneySys::kGems, price);
    }
    shortenWork(call, work, left);
    return {};
}

Value finishFree(Call& call) {
    const Work work = findWork(call.lord, call.parm["queue_id"]);
    if (!work.entry.present()) return {};  // it ended by itself meanwhile
    if (!isFree(call.lord, work, call.now)) return refuse("剩余时间过长，还不能免费完成");
    shortenWork(call, work, secondsLeft(work.entry, call.now));
    return {};
}

// The client's countdown has reached 0; it may run a little ahead. It gets all queues, as it may have missed an end.
Value countedDown(Call& call) {
    const Work work = findWork(call.lord, call.parm["id"]);
    if (work.entry.present() && secondsLeft(work.entry, call.now) < 2) finishWork(call, work, call.now);
    return Value{{"queue", outgoing(call.lord["queue"], call.now)}};
}

int lengthOfLine(const Value& lord) { return static_cast<int>(lord["waiting"].size()); }

Value waitingLine(const Value& lord) {
    Value cards = Value::list();
    for (const Value& order : lord["waiting"].rows()) {
        Value card = order["entry"]["face"].copy();
        card.merge(
            {{"name", order["entry"]["name"].text() + "x" + card["num"].text()},
             {"button", request(kLeaveLine, Value{{"id", order["id"]}})}});
        cards.push(card);
    }
    for (int i = lengthOfLine(lord); i < kLine; ++i) cards.push(Value{{"status", 1}, {"desc", "空位"}});
    return Value{{"list_wait", cards}, {"queue_wait_num", kLine}, {"queue_wait_num_use", lengthOfLine(lord)}};
}

// All work of a type, for its pop-up.
Value listWork(Call& call) {
    const std::string type = call.parm["queue_type"].text(call.parm["type"].text());
    const bool research = type == kResearchQueue;
    Value rows = Value::list();
    for (const Work& work : allWork(call.lord)) {
        if (work.type != type) continue;
        const Value parm = Value{{"queue_id", work.entry["id"]}, {"type", std::stoi(type)}};
        Value row = work.entry["face"].present() ? work.entry["face"].copy() : face(faceKind::kBuilding, 1, "");
        row.merge(Value::record(
            {{"queue_type", type},
             {"queue_id", work.entry["id"]},
             {"name", work.entry["name"]},
             {"button", Value::list(
                            {button("取 消", request(kCancelListed, parm), 2),
                             button("加 速", request(serverApi::building_queue_upspeed_shop, parm), 1)})}}));
        rows.push(row);
    }
    Value line = type == kRecruitQueue ? waitingLine(call.lord) : Value{{"list_wait_disable", 1}};
    line.merge(
        {{"title", research                ? "研究队列"
                   : type == kRecruitQueue ? "招募队列"
                                           : "锻造队列"},
         {"list", rows},
         {"info1", research                ? "学者们正围着炉火打盹"
                   : type == kRecruitQueue ? "操场空着，教官在擦靴子"
                                           : "炉火未熄，铁砧冰凉"}});
    return reply(line);
}

Value cancelListed(Call& call) {
    const Work work = findWork(call.lord, call.parm["queue_id"]);
    if (!work.entry.present()) return refuse("该队列已完成");
    if (const Value question = askToStop(call, kCancelListed, work); question.present()) return question;
    const Value stopped = call.server.passOn(kStopWork, call);
    if (stopped["ok"].present() && !stopped["ok"].is(1)) return stopped;
    beginWaiting(call, call.now);
    return listWork(call);
}

// Who has not begun gets everything back.
Value leaveLine(Call& call) {
    Value line = call.lord["waiting"];
    for (std::size_t i = 0; i < line.size(); ++i) {
        if (!line.at(i)["id"].sameText(call.parm["id"])) continue;
        const Value paid = line.at(i)["paid"];
        for (const std::string& money : paid.keys()) addMoney(call.lord, money, paid[money].num());
        line.eraseAt(i);
        break;
    }
    call.parm.set("queue_type", kRecruitQueue);
    return listWork(call);
}

}  // namespace

Value startWork(Call& call, std::string_view type, const std::string& key, double seconds, Value entry) {
    // The list of queues unfolds for his first work. It hides buildings, so from then on he folds it as he likes.
    if (!call.lord["queue"].present()) also(call, "userdata", Value{{"queue_show", 1}});
    Value queue = recordIn(call.lord, "queue");
    if (!queue[type].present()) queue.set(type, isMap(type) ? Value::record() : Value::list());
    entry.set("id", call.server.world().number("queue"));
    entry.set("time_at", call.now + seconds);
    entry.set("build_time", std::ceil(seconds));
    if (isMap(type))
        queue[type].set(key, entry);
    else
        queue[type].push(entry);
    return entry;
}

bool waitInLine(Call& call, double seconds, const Value& entry, const Value& paid) {
    if (!call.lord["waiting"].present()) call.lord.set("waiting", Value::list());
    if (lengthOfLine(call.lord) >= kLine) return false;
    call.lord["waiting"].push(
        {{"id", call.server.world().number("queue")}, {"seconds", seconds}, {"entry", entry}, {"paid", paid}});
    return true;
}

Work findWork(const Value& lord, const Value& id) {
    for (Work& work : allWork(lord))
        if (work.entry["id"].sameText(id)) return work;
    return {};
}

void endWork(Value lord, const Work& work) {
    Value entries = lord["queue"][work.type];
    table::removebyvalue(entries, work.entry);
    entries.erase(table::keyof(entries, work.entry));
}

void shortenWork(Call& call, const Work& work, double seconds) {
    Value entry = work.entry;
    entry.set("time_at", entry["time_at"].num() - seconds);
    did(call, "hurry");
    if (secondsLeft(entry, call.now) <= 0) finishWork(call, work, call.now);
}

Value askToStop(const Call& call, std::string_view path, const Work& work) {
    return askFirst(call, path, "现在停下" + quoted(work) + "，\n只能收回一半资源。确定吗？");
}

int freePlaces(const Value& lord, std::string_view type) {
    const int places = lord["userdata"]["queue_num_" + std::string(type)].integer();
    return std::max(0, places - static_cast<int>(lord["queue"][type].size()));
}

double secondsLeft(const Value& entry, double now) { return std::max(0.0, entry["time_at"].num() - now); }

Value hurryFirst(const Value& lord, std::string_view type, const std::string& why) {
    Value first;
    for (const Work& work : allWork(lord))
        if (work.type == type && (!first.present() || work.entry["time_at"].num() < first["time_at"].num()))
            first = work.entry;
    Value hurry = button("加 速", request(serverApi::building_queue_upspeed_shop, Value{{"queue_id", first["id"]}}));
    hurry.set("title", why);
    return hurry;
}

int gemPrice(double seconds) {
    return seconds <= 0 ? 0 : static_cast<int>(std::floor(0.28 * std::pow(seconds / 60, 0.95) + 2 + 0.5));
}

bool isFree(const Value& lord, const Work& work, double now) {
    constexpr double kAhead = 2;  // the countdown on which a player taps may be
    const Value free = lord["userdata"]["queue_speed_free_time"][work.type];
    return free.present() && secondsLeft(work.entry, now) <= free.num() + kAhead;
}

void queues(Server& server) {
    server.afterTime(finishWhatIsDone);
    server.on(serverApi::building_queue_list, listWork);
    server.on(kCancelListed, cancelListed);
    server.on(kLeaveLine, leaveLine);
    server.on(serverApi::building_queue_finish, countedDown);
    server.on(serverApi::building_queue_upspeed_shop, speedUpPanel);
    server.on(serverApi::do_queue_speedup, buyTheRest);
    server.on(serverApi::building_do_use_free, finishFree);
}

}  // namespace qv
