// The only source of time. Tests move a ManualClock; everything else only reads.
#pragma once

#include <cstdint>

namespace qv {

class Clock {
public:
    virtual ~Clock() = default;
    virtual double steady() const = 0;        // seconds, never jumps back
    virtual std::int64_t wallMs() const = 0;  // milliseconds since 1970
};

class SystemClock : public Clock {
public:
    double steady() const override;
    std::int64_t wallMs() const override;
};

class ManualClock : public Clock {
public:
    explicit ManualClock(std::int64_t startMs = 1'700'000'000'000) : startMs_(startMs) {}
    double steady() const override { return seconds_; }
    std::int64_t wallMs() const override { return startMs_ + static_cast<std::int64_t>(seconds_ * 1000 + 0.5); }
    void advance(double seconds) { seconds_ += seconds; }

private:
    std::int64_t startMs_;
    double seconds_ = 0;
};

}  // namespace qv
