// What drawing solids counts with: vectors, colours as linear light, and smooth chance.
#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace masonry {

struct Vec3 {
    float x = 0, y = 0, z = 0;
};
inline Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
inline Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
inline Vec3 operator*(Vec3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
// Part by part, as for light on a colour; the sum of the products is `dot`.
inline Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
inline float dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Vec3 cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
// The floor keeps a zero vector at zero instead of dividing by zero.
inline Vec3 norm(Vec3 a) { return a * (1.0f / std::sqrt(std::max(1e-12f, dot(a, a)))); }
inline float clamp01(float x) { return x < 0 ? 0 : x > 1 ? 1 : x; }
// Rises from 0 at a to 1 at b, level at both ends; halfway gives 0.5, a quarter of the way 0.156.
// With a greater than b it falls instead, but the two must differ.
inline float smooth(float a, float b, float x) {
    float t = clamp01((x - a) / (b - a));
    return t * t * (3 - 2 * t);
}
inline Vec3 mix(Vec3 a, Vec3 b, float t) { return a * (1 - t) + b * t; }

// "#RRGGBB" as linear light
inline Vec3 rgb(std::uint32_t h) {
    // Looks at the lowest byte only, so the shifts below need no mask. Half-bright 0x80 becomes
    // about 0.22.
    auto f = [](std::uint32_t c) { return std::pow((c & 255) / 255.0f, 2.2f); };
    return {f(h >> 16), f(h >> 8), f(h)};
}

// Unsigned numbers may wrap, so negative places work too. The last 24 bits fit a float exactly,
// which keeps the result below 1. Any change here reshapes whatever is drawn by chance.
inline float hash(int x, int y, int s = 0) {
    std::uint32_t h = static_cast<std::uint32_t>(x) * 374761393u + static_cast<std::uint32_t>(y) * 668265263u +
                      static_cast<std::uint32_t>(s) * 2147483647u + 1274126177u;
    h = (h ^ (h >> 13)) * 1274126177u;
    h ^= h >> 16;
    h = h * 2246822519u;
    return ((h ^ (h >> 15)) & 0xffffff) / 16777216.0f;
}
inline float noise(float x, float y, int s = 0) {
    // Floor, not a plain cast, which would round towards zero and merge the cells on both sides of
    // it.
    int xi = static_cast<int>(std::floor(x)), yi = static_cast<int>(std::floor(y));
    float u = x - xi, v = y - yi;
    // Makes the slope zero at the cell borders, so no creases show there.
    u = u * u * (3 - 2 * u), v = v * v * (3 - 2 * v);
    float a = hash(xi, yi, s), b = hash(xi + 1, yi, s), c = hash(xi, yi + 1, s), d = hash(xi + 1, yi + 1, s);
    return a + (b - a) * u + (c - a) * v + (a - b - c + d) * u * v;
}
inline float fbm(float x, float y, int s = 0) {
    // The weights add up to 1, so the sum stays within 0 to 1. It uses the seeds s to s + 3.
    return 0.5f * noise(x, y, s) + 0.27f * noise(x * 2.1f, y * 2.1f, s + 1) + 0.15f * noise(x * 4.3f, y * 4.3f, s + 2) +
           0.08f * noise(x * 8.9f, y * 8.9f, s + 3);
}
inline float noise3(Vec3 p, int s = 0) {
    const int xi = static_cast<int>(std::floor(p.x)), yi = static_cast<int>(std::floor(p.y)),
              zi = static_cast<int>(std::floor(p.z));
    const auto soft = [](float t) { return t * t * (3 - 2 * t); };
    const float u = soft(p.x - xi), v = soft(p.y - yi), w = soft(p.z - zi);
    const auto layer = [&](int z) {
        // Flat hashing serves for space: each height reads another part of the same plane.
        const int x = xi + z * 131, y = yi - z * 57;
        const float a = hash(x, y, s), b = hash(x + 1, y, s), c = hash(x, y + 1, s), d = hash(x + 1, y + 1, s);
        return a + (b - a) * u + (c - a) * v + (a - b - c + d) * u * v;
    };
    return layer(zi) * (1 - w) + layer(zi + 1) * w;
}

// Leaves grow in tufts: the way from the middle of the nearest one, 1 = as far as they reach, and its number.
struct Tuft {
    Vec3 way;
    // Larger than any squared distance tuftAt can meet (about 5.1), so the first cell replaces it.
    float far = 9;
    int number = 0;
};
inline Tuft tuftAt(Vec3 p) {
    Tuft best;
    // Each unit cell holds one middle, kept 0.2 away from its walls. Taking off a half picks the
    // two nearest cells along each axis, eight in all. Distances stay squared until the end, which
    // is enough to compare them.
    const int x0 = static_cast<int>(std::floor(p.x - 0.5f)), y0 = static_cast<int>(std::floor(p.y - 0.5f)),
              z0 = static_cast<int>(std::floor(p.z - 0.5f));
    for (int i = 0; i < 8; ++i) {
        const int x = x0 + (i & 1), y = y0 + (i >> 1 & 1), z = z0 + (i >> 2), k = x + z * 131, l = y - z * 57;
        const Vec3 middle{
            x + 0.2f + 0.6f * hash(k, l, 1), y + 0.2f + 0.6f * hash(k, l, 2), z + 0.2f + 0.6f * hash(k, l, 3)};
        const Vec3 way = p - middle;
        if (const float far = dot(way, way); far < best.far) best = {way, far, k * 7 + l};
    }
    best.far = std::sqrt(best.far);
    return best;
}

// Light as the screen shows it, 0 to 1: a soft shoulder, then the screen's gamma.
inline float onScreen(float x) {
    // A negative number would make pow return NaN. Light of 1 shows as about 0.89, which leaves
    // room for brighter spots.
    x = std::max(0.0f, x);
    x = x * (1 + x * 0.12f) / (1 + x * 0.62f);
    return clamp01(std::pow(x, 1 / 2.2f) * 1.05f);
}

}  // namespace masonry
