#include "practice/server/Troubles.h"

#include <algorithm>

namespace qv {

void Troubles::add(std::string_view path, One one, int times) {
    auto& waiting = waiting_[std::string(path)];
    waiting.insert(waiting.end(), static_cast<std::size_t>(std::max(times, 0)), one);
}

Troubles::One Troubles::take(std::string_view path) {
    for (const std::string_view wanted : {path, std::string_view("*")}) {
        const auto waiting = waiting_.find(wanted);
        if (waiting == waiting_.end() || waiting->second.empty()) continue;
        const One first = waiting->second.front();
        waiting->second.erase(waiting->second.begin());
        return first;
    }
    return {};
}

}  // namespace qv
