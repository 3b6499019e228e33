// What all shapes of light are drawn with: soft edges, repeatable chance, and a strength asked for every point.
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Glow.h"

namespace art {

inline constexpr float kPi = std::numbers::pi_v<float>;
inline float sq(float v) { return v * v; }
inline float held(float v) { return std::clamp(v, 0.0f, 1.0f); }
inline float bell(float v, float width) { return std::exp(-sq(v / width)); }

inline float chance(unsigned seed, int i) {  // the same for the same seed and number
    std::uint32_t h = seed * 0x85EBCA6Bu ^ static_cast<std::uint32_t>(i) * 0xC2B2AE35u;
    h ^= h >> 15, h *= 0x2C1B3C6Du, h ^= h >> 12, h *= 0x297A2D39u, h ^= h >> 15;
    return static_cast<float>(h >> 8) / (1 << 24);
}

// Asks `strength` for every point; x and y run from the foot, 1 = half the width or height of the picture.
template <class Strength>
Picture lit(const Moment& moment, Strength strength) {
    Picture picture(moment.w, moment.h);
    const Tones& run = tones(moment.colour);
    for (int y = 0; y < moment.h; ++y)
        for (int x = 0; x < moment.w; ++x)
            glowPoint(
                picture.at(x, y),
                strength(
                    (x + 0.5f) / moment.w * 2 - 2 * moment.footX, 2 - 2 * moment.footY - (y + 0.5f) / moment.h * 2, x,
                    y),
                run);
    return picture;
}

inline float edgeFade(const Moment& moment, int x, int y) {  // nothing is cut off at the picture's edge
    const float near = static_cast<float>(std::min({x, y, moment.w - 1 - x, moment.h - 1 - y}));
    return held(near / (0.08f * (std::min(moment.w, moment.h)) + 1));
}

}  // namespace art
