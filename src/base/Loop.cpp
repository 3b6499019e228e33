#include "base/Loop.h"

#include "base/Guard.h"

namespace qv {

void Loop::post(std::function<void()> call) {
    const std::lock_guard hold(lock_);
    posted_.push_back(std::move(call));
}

void Loop::runPosted() {
    std::vector<std::function<void()>> calls;
    {
        const std::lock_guard hold(lock_);
        calls.swap(posted_);
    }
    for (const auto& call : calls) guarded("a worker's result", call);
}

}  // namespace qv
