#include "kit/Countdown.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "base/Loop.h"

namespace qv {

namespace {

double now() { return Loop::get().clock.steady(); }

class Ticker : public Node {
public:
    explicit Ticker(std::function<void()> tick) : tick_(std::move(tick)) {}
    void onEnter() override {
        stopActions();
        run(forever(seq(call([this] { tick_(); }), wait(1))));  // no copy, which would forget what the tick has kept
    }

private:
    std::function<void()> tick_;
};

}  // namespace

Countdown::Countdown(double seconds) : end_(now() + seconds), told_(false) {}

int Countdown::left() const {
    constexpr double kLate = 0.1;  // a tick may come a frame too early and still shows its own second
    constexpr double kForEver = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(std::ceil(end_ - now() - kLate), 0.0, kForEver));
}

bool Countdown::ended() { return over() && !std::exchange(told_, true); }

void everySecond(Node& node, std::function<void()> tick) { node.add<Ticker>(std::move(tick)); }

float percent(double part, double whole) {
    if (!(whole > 0) || !std::isfinite(part / whole)) return 0;
    return static_cast<float>(std::clamp(part / whole * 100, 0.0, 100.0));
}

}  // namespace qv
