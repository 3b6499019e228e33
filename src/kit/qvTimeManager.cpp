#include "kit/qvTimeManager.h"

#include "base/Guard.h"
#include "kit/text/Formats.h"

namespace qv {

namespace {

void tell(const TimeEntry& entry, int seconds) {
    const auto callback = entry.perCallback;  // it may replace itself
    guarded("a countdown", [&] { callback(qvdisplay::formatTime(seconds), seconds); });
}

}  // namespace

qvTimeManager& gqvTimeManager() { return qvTimeManager::get(); }

void qvTimeManager::add(std::string_view key, TimeEntry entry) {
    if (entry.countdownTime <= 0 || !entry.endCallback) return;
    remove(key);
    const auto kept = std::make_shared<TimeEntry>(std::move(entry));
    timeMap_.emplace(key, kept);
    if (!schedule_) {
        schedule_ = std::make_unique<Scope>();
        schedule_->every(1, [this] { tick(); });
    }
    tell(*kept, kept->countdownTime);
}

void qvTimeManager::remove(std::string_view key) {
    const auto entry = timeMap_.find(key);
    if (entry == timeMap_.end()) return;
    timeMap_.erase(entry);
    if (timeMap_.empty()) schedule_.reset();
}

void qvTimeManager::tick() {
    const auto entries = timeMap_;  // they may come and go meanwhile
    for (const auto& [key, entry] : entries) {
        const auto stands = [&, &key = key, &entry = entry] {
            const auto now = timeMap_.find(key);
            return now != timeMap_.end() && now->second == entry;
        };
        if (!stands() || !entry->endCallback) continue;
        const int left = entry->countdownTime - 1;
        if (left >= 0) {
            entry->countdownTime = left;
            tell(*entry, left);
            continue;
        }
        tell(*entry, 0);
        const auto end = entry->endCallback;
        if (end) guarded("the end of a countdown", end);
        if (!stands()) continue;
        if (entry->loop && entry->totalTime > 0)
            entry->countdownTime = entry->totalTime;
        else
            remove(key);
    }
}

TimeEntry* qvTimeManager::entryOf(std::string_view key) const {
    const auto entry = timeMap_.find(key);
    return entry == timeMap_.end() ? nullptr : entry->second.get();
}

int qvTimeManager::getCountTimeByKey(std::string_view key) const {
    const TimeEntry* entry = entryOf(key);
    return entry ? entry->countdownTime : 0;
}

void qvTimeManager::updateCoundTimeByKey(std::string_view key, int seconds) {
    if (TimeEntry* entry = entryOf(key)) entry->countdownTime = seconds;
}

void qvTimeManager::updatePerCallbackByKey(std::string_view key, Callback<const std::string&, int> callback) {
    if (TimeEntry* entry = entryOf(key)) entry->perCallback = std::move(callback);
}

void qvTimeManager::updateEndCallbackByKey(std::string_view key, std::function<void()> callback) {
    if (TimeEntry* entry = entryOf(key)) entry->endCallback = std::move(callback);
}

}  // namespace qv
