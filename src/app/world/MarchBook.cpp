#include "app/world/MarchBook.h"

#include <algorithm>

#include "app/world/March.h"

namespace qv {

namespace {

constexpr double kAskAgain = 10;  // seconds
constexpr int kMostTimes = 5;

double left(const Value& march, double now) {
    const double begin = march["begintime"].num(now);
    return march["time"].num() - std::max(begin, now);
}

}  // namespace

Value MarchBook::apply(const Value& world, double now) {
    if (const Value all = world["queue"]; all.present()) {
        marches_ = all.isRecord() && all.size() > 0 ? all : Value::record();
        ++changes_;
    }
    if (const Value march = world["queue_info"]; march.present()) {
        marches_.set(marchKey(march), march);
        ++changes_;
    }
    const Value result = world["fight"], known = find(result["id"]);
    Value march = (known.present() ? known : result["queue_info"]).copy();
    if (!march.present()) march = findRally(result["mass_id"]).copy();
    if (!march.present()) return {};
    if (march["status"].is(QUEUE_STATUS_BACK)) {  // shown where it had gone to
        const Value from = march["from"];
        march.merge({{"from", march["to"]}, {"to", from}});
    }
    const auto [name, state] = getQueueNameWithState(march["type"], QUEUE_STATUS_EXE_TASK);
    march.merge(
        {{"status", QUEUE_STATUS_EXE_TASK},
         {"status_show", name + state},
         {"begintime", now},
         {"time", now + kBattleShown},
         {"is_fight", 1}});
    marches_.set(marchKey(march), march);
    battles_[marchKey(march)] = {.result = result, .shown = march, .due = now + kBattleShown, .changes = changes_};
    return march;
}

MarchBook::Due MarchBook::due(double now) {
    Due due;
    for (const auto& [id, battle] : battles_)
        if (battle.due <= now) due.results.push_back(battle.result);
    for (const std::string& id : marches_.keys()) {
        const Value march = marches_[id];
        const bool over = march["status"].is(QUEUE_STATUS_FINISH);
        if (!over && (left(march, now) > 0 || battles_.contains(id))) continue;
        const Ask next = over ? Ask::GiveUp : ask(id, march, now);
        if (next == Ask::Now) due.arrived.push_back(march);
        if (next != Ask::GiveUp) continue;
        marches_.erase(id);
        asked_.erase(id);
        due.changed = true;
    }
    return due;
}

MarchBook::Ask MarchBook::ask(const std::string& id, const Value& march, double now) {
    Asked& asked = asked_[id];
    if (!asked.march.same(march)) asked = {.march = march};
    if (asked.times > 0 && now < asked.at + kAskAgain) return Ask::Wait;
    if (asked.times == kMostTimes) return Ask::GiveUp;
    asked.at = now;
    ++asked.times;
    return Ask::Now;
}

void MarchBook::settle(Value result) {
    for (auto it = battles_.begin(); it != battles_.end(); ++it) {
        if (!it->second.result.same(result)) continue;
        const Battle battle = it->second;
        const std::string id = it->first;
        battles_.erase(it);
        if (marches_[id].same(battle.shown)) marches_.erase(id);  // its result brings what it does now
        if (result["queue"].present() && changes_ != battle.changes) {
            if (!result["queue_info"].present()) result.set("queue_info", result["queue"][id]);
            result.erase("queue");
        }
        return;
    }
}

Value MarchBook::find(const Value& idOrKey) const {
    const Value march = marches_[idOrKey.text()];
    return march.present() ? march : findRally(idOrKey);
}

Value MarchBook::findRally(const Value& key) const {
    for (const std::string& id : marches_.keys())
        if (marches_[id]["key"].sameText(key)) return marches_[id];
    return {};
}

}  // namespace qv
