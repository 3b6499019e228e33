// What all shapes of light are drawn with: soft edges, repeatable chance, and a strength asked for every point.
#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Glow.h"

namespace art {

inline constexpr float kPi = std::numbers::pi_v<float>;
inline float sq(float v) { return v * v; }
inline float held(float v) { return std::clamp(v, 0.f, 1.f); }
inline float bell(float v, float width) { return std::exp(-sq(v / width)); }

inline float chance(unsigned seed, int i) {  // the same for the same seed and number
    std::uint32_t h = seed * 0x85EBCA6Bu ^ std::uint32_t(i) * 0xC2B2AE35u;
    h ^= h >> 15, h *= 0x2C1B3C6Du, h ^= h >> 12, h *= 0x297A2D39u, h ^= h >> 15;
    return float(h >> 8) / float(1 << 24);
}

// Asks `strength` for every point; x and y run from the foot, 1 = half the width or height of the picture.
template <class Strength>
Picture lit(const Moment& m, Strength strength) {
    Picture p(m.w, m.h);
    const Tones& run = tones(m.colour);
    for (int y = 0; y < m.h; y++)
        for (int x = 0; x < m.w; x++)
            glowPoint(p.at(x, y),
                      strength((x + .5f) / m.w * 2 - 2 * m.footX, 2 - 2 * m.footY - (y + .5f) / m.h * 2, x, y), run);
    return p;
}

inline float edgeFade(const Moment& m, int x, int y) {  // nothing is cut off at the picture's edge
    const float near = float(std::min({x, y, m.w - 1 - x, m.h - 1 - y}));
    return held(near / (.08f * float(std::min(m.w, m.h)) + 1));
}

}  // namespace art
