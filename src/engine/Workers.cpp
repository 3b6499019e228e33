#include "engine/Workers.h"

#include <algorithm>

#include "base/Guard.h"

namespace qv {

Workers::Workers(unsigned threads) {
    if (threads == 0) threads = std::clamp(std::thread::hardware_concurrency(), 2u, 8u) - 1;
    for (unsigned i = 0; i < threads; ++i) threads_.emplace_back([this] { work(); });
}

Workers::~Workers() {
    {
        const std::lock_guard hold(lock_);
        ending_ = true;
    }
    wake_.notify_all();
    for (std::thread& thread : threads_) thread.join();
}

void Workers::run(std::function<void()> job) {
    {
        const std::lock_guard hold(lock_);
        waiting_.push_back(std::move(job));
    }
    wake_.notify_one();
}

void Workers::runFirst(std::function<void()> job) {
    {
        const std::lock_guard hold(lock_);
        waiting_.push_front(std::move(job));
    }
    wake_.notify_one();
}

void Workers::waitUntilIdle() {
    std::unique_lock hold(lock_);
    idle_.wait(hold, [this] { return busy_ == 0 && waiting_.empty(); });
}

void Workers::work() {
    std::unique_lock hold(lock_);
    for (;;) {
        wake_.wait(hold, [this] { return ending_ || !waiting_.empty(); });
        if (ending_) return;
        std::function<void()> job = std::move(waiting_.front());
        waiting_.pop_front();
        ++busy_;
        hold.unlock();
        guarded("a worker", job);
        job = nullptr;  // with all it holds, before anybody has to wait for that
        hold.lock();
        --busy_;
        idle_.notify_all();
    }
}

}  // namespace qv
