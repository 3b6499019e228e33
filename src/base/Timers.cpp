#include "base/Timers.h"

#include <algorithm>

#include "base/Guard.h"

namespace qv {

int Timers::after(double seconds, std::function<void()> call) { return add(seconds, false, std::move(call)); }
int Timers::every(double seconds, std::function<void()> call) { return add(seconds, true, std::move(call)); }

int Timers::add(double seconds, bool repeats, std::function<void()> call) {
    entries_.push_back({++lastId_, seconds, seconds, repeats, std::move(call)});
    return lastId_;
}

Timers::Entry* Timers::find(int id) {
    const auto entry = std::find_if(entries_.begin(), entries_.end(), [id](const Entry& e) { return e.id == id; });
    return entry == entries_.end() ? nullptr : &*entry;
}

void Timers::stop(int id) {
    if (Entry* entry = find(id)) entry->call = nullptr;
}

void Timers::advance(double seconds) {
    const std::size_t count = entries_.size();
    for (std::size_t i = 0; i < count; ++i) {
        Entry& entry = entries_[i];
        if (!entry.call) continue;
        entry.left -= seconds;
        if (entry.left > 1e-9) continue;
        const std::function<void()> call = entry.call;
        if (entry.repeats)
            entry.left = std::max(entry.left + entry.period, 0.0);
        else
            entry.call = nullptr;
        guarded("a timer", call);  // may add timers: entry is not used after it
    }
    std::erase_if(entries_, [](const Entry& entry) { return !entry.call; });
}

}  // namespace qv
