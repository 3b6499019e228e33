// Spirits: the outline of a thing or a creature, made of light. It swings, rushes, falls or looms, and blows away.
#include <array>
#include <map>

#include "Emblem.h"
#include "Light.h"

namespace art {

namespace {

constexpr int kSide = 224;

// An icon as strengths between 0 and 1: sharp, a little soft, very soft.
struct Outline {
    std::vector<float> sharp, soft, wide;

    explicit Outline(const std::string& icon) {
        Canvas p(kSide, kSide);
        iconPath(p, icon, kSide / 2.0, kSide / 2.0, kSide * .74);
        p.flat(Colour(0xFFFFFF));
        Picture shape = p.picture();
        if (icon.ends_with("head")) meltNeck(shape);
        sharp = alphas(shape), soft = alphas(blurred(shape, 5)), wide = alphas(blurred(shape, 17));
    }

    // x and y from −1 to 1, y upwards.
    static float at(const std::vector<float>& values, float x, float y) {
        const float fx = (x * .5f + .5f) * kSide - .5f, fy = (.5f - y * .5f) * kSide - .5f;
        const int i = int(std::floor(fx)), j = int(std::floor(fy));
        if (i < 0 || j < 0 || i + 1 >= kSide || j + 1 >= kSide) return 0;
        const float u = fx - float(i), v = fy - float(j);
        const float* p = &values[std::size_t(j) * kSide + std::size_t(i)];
        return (p[0] * (1 - u) + p[1] * u) * (1 - v) + (p[kSide] * (1 - u) + p[kSide + 1] * u) * v;
    }

private:
    // Where a head was cut off it melts away.
    static void meltNeck(Picture& shape) {
        constexpr int kBegins = kSide * 6 / 10, kEnds = kSide * 85 / 100;
        for (int y = kBegins; y < kSide; y++)
            for (int x = 0; x < kSide; x++) {
                std::uint8_t& alpha = shape.px[(std::size_t(y) * kSide + std::size_t(x)) * 4 + 3];
                alpha = std::uint8_t(float(alpha) * held(float(kEnds - y) / float(kEnds - kBegins)));
            }
    }

    static std::vector<float> alphas(const Picture& p) {
        std::vector<float> all(std::size_t(kSide) * kSide);
        for (std::size_t i = 0; i < all.size(); i++) all[i] = float(p.px[i * 4 + 3]) / 255;
        return all;
    }
};

// Where the outline is at a moment: its middle as shares of the half picture, its size, and its turn clockwise.
struct Stand {
    float x = 0, y = 0, size = 1, turn = 0;
};

float outward(float t) { return 1 - (1 - t) * (1 - t); }

Stand standAt(const std::string& moves, float t) {
    if (moves == "swing") {  // round the lower left corner, from above forwards
        const float a = -1.35f + 2.3f * outward(held(t / .42f));
        return {.5f * std::sin(a + .8f) - .32f, .5f * std::cos(a + .8f) - .12f, .86f, a};
    }
    if (moves == "rush") return {-.55f + .62f * outward(held(t / .5f)), 0, .78f + .2f * held(t * 2), 0};
    if (moves == "fall") return {0, 1.15f * sq(held(1 - t / .32f)), 1, 0};
    if (moves == "rise") return {0, -.95f + .95f * outward(held(t / .36f)), 1, 0};
    if (moves == "spin") return {0, 0, .96f, t * 10};
    if (moves == "steady") return {};
    return {0, .12f * t, .62f + .36f * outward(held(t / .3f)), 0};  // looms
}

}  // namespace

Picture spirit(const Moment& m, const std::string& icon, const std::string& moves, float tilt) {
    static thread_local std::map<std::string, Outline> outlines;
    const Outline& outline = outlines.try_emplace(icon, icon).first->second;
    constexpr int kTrail = 7;
    std::array<Stand, kTrail> stands;
    for (int i = 0; i < kTrail; i++) stands[i] = standAt(moves, std::max(0.f, m.t - .022f * float(i)));
    const bool steady = moves == "steady", still = moves.empty() || steady;
    const Noise n(m.seed);
    const float t = m.t,
                unit = float(steady ? std::max(m.w, m.h) : std::min(m.w, m.h)) / 2;  // a steady one flies lengthwise
    const float gone = steady ? 0 : held((t - .55f) / .45f), shine = steady ? 1 : std::min(1.f, .35f + t * 7);
    return lit(m, [&](float, float, int x, int y) {
        const float px = (float(x) + .5f - float(m.w) / 2) / unit, py = (float(m.h) / 2 - float(y) - .5f) / unit;
        const float c = n.clouded(px * 3 + 8, py * 3 - t * 4 + 20);
        float s = 0, shown = 0;
        for (int i = 0; i < (still ? 1 : kTrail); i++) {
            const Stand& k = stands[i];
            const float a = k.turn + tilt * kPi / 180, dx = (px - k.x * float(m.w) / 2 / unit) / k.size,
                        dy = (py - k.y) / k.size;
            const float u = dx * std::cos(a) - dy * std::sin(a), v = dx * std::sin(a) + dy * std::cos(a);
            if (std::abs(u) > 1 || std::abs(v) > 1) continue;
            const float body = Outline::at(outline.sharp, u, v);
            if (i > 0) {
                s += body * .2f * (1 - float(i) / kTrail) * (1 - shown);
                continue;
            }
            shown = body;
            const float inside = Outline::at(outline.soft, u, v), halo = Outline::at(outline.wide, u, v);
            s += body * (.20f + .42f * c + .62f * held(1.02f - inside)) + .55f * halo * (1 - body) * (.45f + .8f * c);
        }
        s *= held((1.1f - gone * .75f - (1 - c) * gone * .95f) * 1.7f);  // blows away in shreds
        return s * shine * edgeFade(m, x, y);
    });
}

}  // namespace art
