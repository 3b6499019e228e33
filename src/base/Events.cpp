#include "base/Events.h"

#include <algorithm>

#include "base/Guard.h"

namespace qv {

int Events::on(std::string_view event, Listener listener, int rank) {
    const int id = ++lastId_;
    names_[id] = event;
    entries_[std::string(event)].push_back({id, rank, std::make_shared<Listener>(std::move(listener))});
    return id;
}

void Events::off(int id) {
    const auto name = names_.find(id);
    if (name == names_.end()) return;
    for (auto& entry : entries_[name->second])
        if (entry.id == id) entry.listener = nullptr;
    names_.erase(name);
    untidy_ = true;
    if (depth_ == 0) sweep();
}

void Events::dispatch(std::string_view event, const Value& payload) {
    const auto found = entries_.find(std::string(event));
    if (found == entries_.end()) return;
    std::vector<Entry>& list = found->second;
    struct Turn {
        int rank, id;
    };
    std::vector<Turn> turns;
    turns.reserve(list.size());
    for (const auto& entry : list)
        if (entry.listener) turns.push_back({entry.rank, entry.id});
    std::stable_sort(turns.begin(), turns.end(), [](const Turn& a, const Turn& b) { return a.rank < b.rank; });

    ++depth_;
    for (const Turn& turn : turns) {
        const auto entry = std::find_if(list.begin(), list.end(), [&](const Entry& e) { return e.id == turn.id; });
        if (entry == list.end() || !entry->listener) continue;
        const auto listener = entry->listener;  // it may remove itself while it runs
        guarded(event, [&] { (*listener)(payload); });
    }
    if (--depth_ == 0 && untidy_) sweep();
}

void Events::sweep() {
    for (auto& [name, list] : entries_) std::erase_if(list, [](const Entry& entry) { return !entry.listener; });
    untidy_ = false;
}

}  // namespace qv
