// The smooth chance behind ground, fire and clouds.
#include <algorithm>
#include <cmath>

#include "Glow.h"

namespace art {

float Noise::node(int x, int y) const {
    x = (x % cells_ + cells_) % cells_, y = (y % cells_ + cells_) % cells_;
    std::uint32_t h = seed_ ^ static_cast<std::uint32_t>(x) * 0x27D4EB2Fu ^ static_cast<std::uint32_t>(y) * 0x165667B1u;
    h ^= h >> 15, h *= 0x2C1B3C6Du, h ^= h >> 12, h *= 0x297A2D39u, h ^= h >> 15;
    return static_cast<float>(h >> 8) / (1 << 24);
}

float Noise::at(float x, float y) const {
    const float fx = std::floor(x), fy = std::floor(y);
    float u = x - fx, v = y - fy;
    u = u * u * (3 - 2 * u), v = v * v * (3 - 2 * v);
    const int i = static_cast<int>(fx), j = static_cast<int>(fy);
    const float a = node(i, j), b = node(i + 1, j), c = node(i, j + 1), d = node(i + 1, j + 1);
    return a + (b - a) * u + (c - a) * v + (a - b - c + d) * u * v;
}

float Noise::clouded(float x, float y) const {
    return 0.55f * at(x, y) + 0.28f * at(x * 2 + 7, y * 2) + 0.17f * at(x * 4 + 3, y * 4);
}

double smooth(double from, double to, double x) {
    const double share = std::clamp((x - from) / (to - from), 0.0, 1.0);
    return share * share * (3 - 2 * share);
}

}  // namespace art
