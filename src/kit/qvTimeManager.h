// Countdowns that outlive their screens, by key (timeSys). One tick a second serves them all; it takes off exactly one
// second and is never made up for. Zero is seen twice: a countdown of N seconds ends with tick N + 1.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "base/Life.h"
#include "base/Single.h"
#include "kit/Callback.h"

namespace qv {

struct TimeEntry {
    int countdownTime = 0;
    Callback<const std::string&, int> perCallback{};  // the time left, formatted and in seconds; at once and every tick
    std::function<void()> endCallback{};              // without one the time stands still
    bool loop = false;                                // starts again from totalTime
    int totalTime = 0;
};

class qvTimeManager : public Single<qvTimeManager> {
public:
    void add(std::string_view key, TimeEntry);  // replaces the entry of that key; nothing without time or end
    void remove(std::string_view key);

    bool has(std::string_view key) const { return timeMap_.contains(key); }
    int getCountTimeByKey(std::string_view key) const;
    void updateCoundTimeByKey(std::string_view key, int seconds);
    void updatePerCallbackByKey(std::string_view key, Callback<const std::string&, int>);
    void updateEndCallbackByKey(std::string_view key, std::function<void()>);
    std::size_t timeCount() const { return timeMap_.size(); }

private:
    TimeEntry* entryOf(std::string_view key) const;
    void tick();

    std::map<std::string, std::shared_ptr<TimeEntry>, std::less<>> timeMap_;
    std::unique_ptr<Scope> schedule_;  // while there is an entry
};

qvTimeManager& gqvTimeManager();

}  // namespace qv
