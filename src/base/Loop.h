// What happens between two frames besides drawing: results of workers, timers, events. One thread runs all of it.
#pragma once

#include <functional>
#include <mutex>
#include <vector>

#include "base/Clock.h"
#include "base/Events.h"
#include "base/Single.h"
#include "base/Timers.h"

namespace qv {

class Loop : public Single<Loop> {
public:
    explicit Loop(const Clock& clock) : clock(clock) {}

    // From any thread: runs on the loop's own thread in the next frame.
    void post(std::function<void()>);
    void runPosted();

    const Clock& clock;
    Events events;
    Timers timers;

private:
    std::mutex lock_;
    std::vector<std::function<void()>> posted_;
};

inline std::int64_t getSecondTime() { return Loop::get().clock.wallMs() / 1000; }  // the device's, since 1970

}  // namespace qv
