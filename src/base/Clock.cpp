#include "base/Clock.h"

#include <chrono>
#include <ctime>

namespace qv {

double SystemClock::steady() const {
    timespec now{};
    ::clock_gettime(CLOCK_BOOTTIME, &now);  // goes on while the machine sleeps, as the servers do
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

std::int64_t SystemClock::wallMs() const {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

}  // namespace qv
