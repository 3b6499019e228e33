// Threads for work that takes long and touches no node: decoding pictures, reading files. Results go back to the
// game through Loop::post.
#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

#include "base/Single.h"

namespace qv {

class Workers : public Single<Workers> {
public:
    explicit Workers(unsigned threads = 0);  // 0: as the machine has cores, within reason
    ~Workers();                              // finishes what runs and drops what waits

    unsigned hands() const { return static_cast<unsigned>(threads_.size()); }
    void run(std::function<void()>);
    void runFirst(std::function<void()>);  // before all that waits
    void waitUntilIdle();                  // for journeys, whose clock knows nothing of threads

private:
    void work();

    std::mutex lock_;
    std::condition_variable wake_, idle_;
    std::deque<std::function<void()>> waiting_;
    unsigned busy_ = 0;
    bool ending_ = false;
    std::vector<std::thread> threads_;
};

}  // namespace qv
