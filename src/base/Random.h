// Random numbers that depend on nothing but the seed: a battle fought again comes out the same on every machine.
#pragma once

#include <cstdint>

namespace qv {

class Random {
public:
    explicit Random(std::uint64_t seed) : state_(seed) {}

    // 0 to n - 1, all equally likely. Below 1 it is 0 and takes no number out of the sequence.
    int randNumber(int n) {
        if (n < 1) return 0;
        const auto range = static_cast<std::uint32_t>(n);
        const std::uint32_t uneven = -range % range;  // these would make small numbers likelier
        std::uint64_t spread = 0;
        do {
            spread = std::uint64_t{next()} * range;
        } while (static_cast<std::uint32_t>(spread) < uneven);
        return static_cast<int>(spread >> 32);
    }

    double fraction() { return next() / 4294967296.0; }  // 0 to below 1

private:
    // SplitMix64, of which the better half is used.
    std::uint32_t next() {
        std::uint64_t mixed = state_ += 0x9E3779B97F4A7C15;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
        return static_cast<std::uint32_t>((mixed ^ mixed >> 31) >> 32);
    }

    std::uint64_t state_;
};

}  // namespace qv
