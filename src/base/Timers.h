// Calls after or every so many seconds, by the loop's clock. Missed rounds are not made up for in a burst.
#pragma once

#include <functional>
#include <vector>

namespace qv {

class Timers {
public:
    int after(double seconds, std::function<void()>);
    int every(double seconds, std::function<void()>);  // 0: every frame
    void stop(int id);
    void advance(double seconds);  // a timer that is made during a round counts from the next one

private:
    struct Entry {
        int id = 0;
        double left = 0, period = 0;
        bool repeats = false;
        std::function<void()> call;  // empty once stopped
    };

    int add(double seconds, bool repeats, std::function<void()>);
    Entry* find(int id);

    std::vector<Entry> entries_;
    int lastId_ = 0;
};

}  // namespace qv
