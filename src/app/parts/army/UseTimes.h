// Runs down the `use_time` of armies in a list, so that rows that come into view begin with what is left by then.
#pragma once

#include <utility>
#include <vector>

#include "base/Value.h"
#include "kit/Countdown.h"

namespace qv {

class UseTimes {
public:
    void take(const Value& armies);  // those under way; the others have another `status`
    bool count();                    // once a second; one has come to its end, told once

private:
    std::vector<std::pair<Value, Countdown>> running_;
};

}  // namespace qv
