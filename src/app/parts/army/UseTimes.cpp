#include "app/parts/army/UseTimes.h"

namespace qv {

void UseTimes::take(const Value& armies) {
    running_.clear();
    for (const Value& army : armies.rows())
        if (army["status"].integer(1) == 1 && army["use_time"].num() > 0)
            running_.emplace_back(army, army["use_time"].num());
}

bool UseTimes::count() {
    for (auto& [army, end] : running_) army.set("use_time", end.left());
    return std::erase_if(running_, [](const auto& army) { return army.second.over(); }) > 0;
}

}  // namespace qv
