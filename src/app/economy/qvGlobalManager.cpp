#include "app/economy/qvGlobalManager.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/server/AppSocket.h"
#include "app/server/qvHttpRequestManager.h"
#include "app/sound/qvSoundManager.h"
#include "base/Entries.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/building.h"
#include "constant/serverApi/main.h"
#include "constant/serverApi/pushes.h"
#include "constant/timeSys.h"
#include "engine/Engine.h"
#include "kit/qvTimeManager.h"

namespace qv {

namespace {

constexpr std::array kQueueTypes = {
    gameSys::kBUILD_QUEUE_TYPE1, gameSys::kBUILD_QUEUE_TYPE2, gameSys::kBUILD_QUEUE_TYPE3, gameSys::kBUILD_QUEUE_TYPE4,
    gameSys::kBUILD_QUEUE_TYPE7};

// Builds and researches go on side by side; every other queue works at one entry after the other.
bool worksAtAll(std::string_view type) {
    return type == gameSys::kBUILD_QUEUE_TYPE1 || type == gameSys::kBUILD_QUEUE_TYPE4;
}

void everySecond(std::string_view key, std::function<void()> step) {
    gqvTimeManager().add(
        key, {.countdownTime = 1, .perCallback = std::move(step), .endCallback = [] {}, .loop = true, .totalTime = 1});
}

void announce(std::string_view event, const Value& payload = {}) { Loop::get().events.dispatch(event, payload); }

bool isBelowMax(const Value& record) {
    return record["value"].present() && record["max"].present() && record["value"].num() < record["max"].num();
}

// Runs for as long as the record stands from which it was started: an event without news leaves it alone.
void recover(std::string_view key, const Value& record, Value& started, TimeEntry entry) {
    if (!record["remain"].present() || !record["retime"].present()) return;
    if (started.present() && started.same(record) && gqvTimeManager().has(key)) return;
    started = record;
    entry.totalTime = record["retime"].integer();
    entry.countdownTime = entry.totalTime - record["remain"].integer();
    entry.loop = true;
    gqvTimeManager().add(key, std::move(entry));
}

// Action points come one by one.
void recoverPoints(
    const char* name, std::string_view key, std::string_view event, Value& started,
    Callback<const std::string&, int> tick = {}) {
    if (!isBelowMax(USER_DATA[name])) return gqvTimeManager().remove(key);
    const auto add = [=] {
        Value points = USER_DATA[name];
        if (!isBelowMax(points)) return gqvTimeManager().remove(key);
        points.set("value", std::min(points["value"].num() + 1, points["max"].num()));
        if (!isBelowMax(points)) gqvTimeManager().remove(key);
        announce(event, Value{{"value", points["value"]}, {"max", points["max"]}});
    };
    recover(key, USER_DATA[name], started, {.perCallback = std::move(tick), .endCallback = add});
}

// Whole seconds since then: after a long frame more than one has passed at a tick.
double secondsSince(double& seen) {
    const double now = Loop::get().clock.steady();
    const double passed = seen == 0 ? 1 : std::max(0.0, std::round(now - seen));
    seen = seen == 0 ? now : seen + passed;
    return passed;
}

}  // namespace

qvGlobalManager& gqvGlobalManager() { return qvGlobalManager::get(); }

void qvGlobalManager::init() {
    updateQueueData();
    const auto userChanged = [this](const Value&) {
        updateResData();
        updateWall();
        updateAp1();
        updateAp2();
    };
    scope_.on(eventSys::NAME_USERDATA, userChanged, Hear::Last);
    userChanged({});

    AppSocket::get().registerEvent(
        serverApi::socket_unionWar, scope_.number(), [this](const Value& body) { guildRally(body); });

    scope_.on(
        eventSys::NAME_QUENEDATA, [this](const Value&) { rebuildQueueingTimeMap(); }, Hear::Last);
    scope_.on(
        kToForeground, [this](const Value&) { enterForeground(); }, Hear::Last);
}

// ---- queues

void qvGlobalManager::updateQueueData() {
    everySecond(timeSys::KEY_QUEUE_COUNTDOWN_DATA, [this] { stepQueues(); });
}

// Holds the queue table's own records, so that they count down for everybody.
void qvGlobalManager::rebuildQueueingTimeMap() {
    queueingTimeMap_ = Value::record();
    for (const std::string& type : QUEUE_DATA.keys()) {
        const Value entries = QUEUE_DATA[type];
        if (worksAtAll(type)) {
            queueingTimeMap_.set(type, entries);
            continue;
        }
        Value next;
        for (const Value& entry : entriesOf(entries)) {
            if (!entry["id"].present() || !entry["time"].present()) continue;
            if (!next.present() || entry["time"].num() < next["time"].num()) next = entry;
        }
        if (next.present()) queueingTimeMap_.set(type, Value::list({next}));
    }
}

void qvGlobalManager::stepQueues() {
    const double passed = secondsSince(queuesSeen_);
    for (const Value& queue : entriesOf(queueingTimeMap_))
        for (Value& entry : entriesOf(queue)) {
            if (entry["time"].num() <= 0) continue;
            const double left = std::max(0.0, entry["time"].num() - passed);
            entry.set("time", left);
            if (left <= 0 && entry["id"].present())
                gqvHttpRequestManager().send(0, serverApi::building_queue_finish, Value{{"id", entry["id"]}});
        }
    announce(eventSys::NAME_QUENEDATA_COUNTDOWN);
}

int qvGlobalManager::getSupportQueueNumberByType(std::string_view type) const {
    return USER_DATA["queue_num_" + std::string(type)].integer();
}

int qvGlobalManager::getFreeQueueNumberByType(std::string_view type) const {
    return std::max(0, getSupportQueueNumberByType(type) - static_cast<int>(QUEUE_DATA[type].size()));
}

int qvGlobalManager::getQueueingNumberByType(std::string_view type) const {
    return getSupportQueueNumberByType(type) - getFreeQueueNumberByType(type);
}

int qvGlobalManager::getTotalFreeQueueNumberByTypeArray(std::initializer_list<std::string_view> types) const {
    int free = 0;
    for (const auto type : types) free += getFreeQueueNumberByType(type);
    return free;
}

int qvGlobalManager::getTotalFreeQueueNumber() const {
    int free = 0;
    for (const auto type : kQueueTypes) free += getFreeQueueNumberByType(type);
    return free;
}

int qvGlobalManager::getTotalSupportQueueNumber() const {
    int places = 0;
    for (const auto type : kQueueTypes) places += getSupportQueueNumberByType(type);
    return places;
}

Value qvGlobalManager::getQueueDataByTypeAndId(const Value& type, const Value& id) const {
    return entryWith(QUEUE_DATA[type.text()], "id", id);
}

// ---- goods

void qvGlobalManager::updateResData() {
    resourcesSeen_ = 0;
    everySecond(timeSys::KEY_RESOURCE_DATA, [this] { stepResources(); });
}

void qvGlobalManager::stepResources() {
    const double passed = secondsSince(resourcesSeen_);
    for (const char* name : {"r_money5", "r_money6", "r_money7", "r_money8", "r_money9"}) {
        Value goods = USER_DATA[name];
        if (!goods["value"].present() || !goods["max"].present() || !goods["spd"].present()) continue;
        const double value = goods["value"].num(), max = goods["max"].num(), made = goods["spd"].num() / 3600 * passed;
        double now = value;
        if (made < 0) now = value + made;
        if (made > 0 && value < max) now = std::min(value + made, max);  // what the server gave beyond it stays
        goods.set("value", std::max(now, 0.0));
    }
    announce(eventSys::NAME_USERRESDATA);
}

Value qvGlobalManager::getResDataByCid(const Value& id) const {
    const Value goods = USER_DATA["r_money" + id.text()];
    return goods.present() ? goods : Value::record();
}

double qvGlobalManager::getResValueByCid(const Value& id) const {
    const Value money = USER_DATA["v_money" + id.text()];
    return std::floor(money.present() ? money.num() : getResDataByCid(id)["value"].num());
}

// ---- wall and action points

void qvGlobalManager::updateWall() {
    const Value wall = USER_DATA["wall_defence"];
    if (isBelowMax(wall))
        recover(timeSys::KEY_WALL_DEFENCE_RECOVERY, wall, wallStarted_, {.endCallback = [this] { recoverWall(); }});
}

void qvGlobalManager::recoverWall() {
    Value wall = USER_DATA["wall_defence"];
    if (!wall["value"].present() || !wall["max"].present() || !wall["spd"].present())
        return gqvTimeManager().remove(timeSys::KEY_WALL_DEFENCE_RECOVERY);
    const double max = wall["max"].num();
    const double value = wall["value"].num() + std::floor(wall["spd"].num() * wall["retime"].num() / 3600);
    if (value >= max) gqvTimeManager().remove(timeSys::KEY_WALL_DEFENCE_RECOVERY);
    wall.set("value", std::min(value, max));
    announce(eventSys::NAME_WALL_DEFENCE, Value{{"value", wall["value"]}, {"max", max}});
}

bool qvGlobalManager::isWallDefenceFull() const { return !isBelowMax(USER_DATA["wall_defence"]); }

void qvGlobalManager::updateAp1() {
    const auto tick = [](const std::string& time) {
        announce(eventSys::NAME_USERAP1_COUNTDOWN, Value{{"time", time}});
    };
    recoverPoints("ap1", timeSys::KEY_AP1_RECOVERY, eventSys::NAME_USERAP1, ap1Started_, tick);
}

void qvGlobalManager::updateAp2() {
    recoverPoints("ap2", timeSys::KEY_AP2_RECOVERY, eventSys::NAME_USERDATA, ap2Started_);
}

double qvGlobalManager::getAp1Countdown() const {
    const Value points = USER_DATA["ap1"];
    if (!isBelowMax(points) || !points["retime"].present() || !points["remain"].present()) return 0;
    return points["retime"].num() - points["remain"].num();
}

int qvGlobalManager::getRace() const { return USER_DATA["race"].integer(gameSys::kRACE_HUMAN); }

// ---- the world outside

// A rally of the guild began or ended; the reminder counts them.
void qvGlobalManager::guildRally(const Value& notice) {
    const Value guild = notice["guild"], rally = notice["mass_qid"];
    if (!guild.present() || !rally.present()) return;
    std::size_t place = 0;
    while (place < GUILD_WAR_QUE.size() && !GUILD_WAR_QUE.at(place).sameText(rally)) ++place;
    const bool listed = place < GUILD_WAR_QUE.size();
    if (guild.is(0) && listed) GUILD_WAR_QUE.eraseAt(place);
    if (guild.is(1) && !listed) GUILD_WAR_QUE.push(rally);

    Value reminders = USER_DATA["remind"];
    reminders.set("guild", GUILD_WAR_QUE.size());
    USER_DATA.set("remind", reminders);
    announce(eventSys::NAME_USERDATA);
}

void qvGlobalManager::enterForeground() {
    gqvSoundManager().comeBack();
    if (!loginStatus) return;
    AppSocket::get().enterForeground();
    if (gqvSceneManager().getCureSceneName() != "WorldScene")
        gqvHttpRequestManager().send(0, serverApi::main_index, {});
}

}  // namespace qv
