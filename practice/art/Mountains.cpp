// Mountains of the world map: a field of heights, seen by the camera and lit by the sun of all buildings.
#include <algorithm>
#include <cmath>
#include <vector>

#include "Recipes.h"
#include "solids/Space.h"

namespace art {

namespace {

using namespace masonry;

struct Stone {
    Vec3 low, rock, high;  // the foot, bare faces, what lies on top
    float line;            // from this share of the height on it covers everything
    Vec3 glow{};           // out of the clefts
};

Stone stoneOf(std::string_view look) {
    if (look == "ice") return {rgb(0xB9C8D4), rgb(0x6C7C92), rgb(0xE6EEF6), 0.34f};
    if (look == "fire") return {rgb(0x4A434C), rgb(0x3C363E), rgb(0x2C272E), 0.60f, rgb(0xFF6A1E) * 2.6f};
    return {rgb(0x52702F), rgb(0x7A7871), rgb(0xF2F6F8), 0.62f};
}

// Heights over the ground, by the point: x to the right, y away from the viewer, a unit for 20 points.
class Heights {
public:
    Heights(int seed, float high) : field_(static_cast<std::size_t>(kSide) * kSide), high_(high) {
        for (int j = 0; j < kSide; ++j)
            for (int i = 0; i < kSide; ++i)
                field_[static_cast<std::size_t>(j) * kSide + i] =
                    made((i - kSide / 2) * kStep, (j - kSide / 2) * kStep, seed);
    }
    float at(float x, float y) const {
        const float u = x / kStep + kSide / 2, v = y / kStep + kSide / 2;
        const int i = static_cast<int>(u), j = static_cast<int>(v);
        if (i < 0 || j < 0 || i >= kSide - 1 || j >= kSide - 1) return 0;
        const float* corner = &field_[static_cast<std::size_t>(j) * kSide + i];
        const float inX = u - i, inY = v - j;
        return (corner[0] * (1 - inX) + corner[1] * inX) * (1 - inY) +
               (corner[kSide] * (1 - inX) + corner[kSide + 1] * inX) * inY;
    }
    Vec3 normal(float x, float y) const {
        constexpr float step = 0.07f;
        return norm({at(x - step, y) - at(x + step, y), at(x, y - step) - at(x, y + step), 2 * step});
    }
    float high() const { return high_; }

private:
    static constexpr int kSide = 480;
    static constexpr float kStep = 0.045f;

    float made(float x, float y, int seed) const {
        float best = 0;
        for (int i = 0; i < 3; ++i) {  // a great peak between two lesser ones
            const float cx = i == 0 ? 0 : (i == 1 ? -3.4f : 3.2f) + hash(i, seed) - 0.5f,
                        cy = (hash(i, seed, 1) - 0.5f) * 3.2f, wide = i == 0 ? 5.4f : 3.7f,
                        tall = i == 0 ? 1 : 0.5f + 0.25f * hash(i, seed, 2);
            const float wx = x + (fbm(x * 0.5f, y * 0.5f, seed) - 0.5f) * 2.4f,
                        wy = y + (fbm(x * 0.5f + 9, y * 0.5f, seed) - 0.5f) * 2.4f;
            const float in = 1 - std::hypot(wx - cx, (wy - cy) * 1.15f) / wide;
            if (in > 0) best = std::max(best, tall * std::pow(in, 1.25f));
        }
        if (best <= 0) return 0;
        const auto crest = [&](float size, int k) { return 1 - std::fabs(2 * fbm(x * size, y * size, seed + k) - 1); };
        const float rough = 0.70f * crest(0.36f, 3) + 0.30f * crest(1.0f, 5);
        return high_ * best * (0.55f + 0.55f * rough);
    }

    std::vector<float> field_;
    float high_;
};

Picture mountain(const Order& order) {
    constexpr float kUnit = 20, kRise = 0.866f, kDepth = 0.5f, kFar = 7, kStep = 0.04f;
    const Vec3 sun = norm({-0.474f, -0.658f, 0.8f});
    const int seed = static_cast<int>(order.num("seed", 1));
    const Heights land(seed, static_cast<float>(order.num("high", 8)));
    const Stone stone = stoneOf(order.text("look"));
    const auto sunAt = [&](Vec3 p) {  // 0 in the shadow of what stands before the sun
        float light = 1;
        for (float t = 0.15f; t < 9; t += 0.15f) {
            const Vec3 there = p + sun * t;
            light = std::min(light, 0.5f + (there.z - land.at(there.x, there.y)) * 9 / (t + 1));
        }
        return clamp01(light);
    };
    const auto shade = [&](Vec3 p) {
        const Vec3 normal = land.normal(p.x, p.y);
        const float share = p.z / land.high(), grain = fbm(p.x * 3.1f, p.y * 3.1f + p.z * 2, seed + 20);
        Vec3 colour = mix(
            stone.rock, stone.low, smooth(0.34f, 0.06f, share + (grain - 0.5f) * 0.3f) * smooth(0.35f, 0.7f, normal.z));
        colour = colour * (0.66f + 0.68f * fbm(p.x * 1.3f + p.z, p.y * 1.3f - p.z * 1.7f, seed + 21));
        colour = mix(
            colour, stone.high,
            smooth(stone.line, stone.line + 0.16f, share + (grain - 0.5f) * 0.34f) * smooth(0.26f, 0.52f, normal.z));
        const float cleft = std::fabs(fbm(p.x * 0.8f, p.y * 0.8f, seed + 30) - 0.5f);
        const Vec3 light = rgb(0xFFDCA6) * (2.9f * std::max(0.0f, dot(normal, sun)) * sunAt(p)) +
                           rgb(0x93ABDD) * (0.42f + 0.46f * normal.z);
        return colour * light + stone.glow * (smooth(0.02f, 0.004f, cleft) * smooth(0.12f, 0.3f, share));
    };
    Picture out(order.w, order.h);
    for (int y = 0; y < order.h; ++y)
        for (int x = 0; x < order.w; ++x) {
            Vec3 sum{};
            float solid = 0, dark = 0;
            for (int ray = 0; ray < 4; ++ray) {
                const float right = (x + 0.25f + 0.5f * (ray % 2) - static_cast<float>(order.w) / 2) / kUnit,
                            up = (order.h * 0.66f - y - 0.25f - 0.5f * (ray / 2)) / kUnit;
                float away = -kFar;
                const auto height = [&] { return (up - kDepth * away) / kRise; };
                while (height() > 0 && land.at(right, away) < std::max(0.02f, height())) away += kStep;
                if (height() > 0)
                    sum = sum + shade({right, away, land.at(right, away)}), ++solid;
                else
                    dark += 1 - sunAt({right, up / kDepth, 0.02f});
            }
            const float edge = smooth(0, 22, static_cast<float>(std::min({x, y, order.w - 1 - x, order.h - 1 - y}))),
                        alpha = (solid + dark * 0.42f * edge) / 4;
            if (alpha < 0.01f) continue;
            const Vec3 colour = sum * (1 / (4 * alpha));
            const auto tone = [](float v) {
                return static_cast<std::uint8_t>(
                    clamp01(std::pow(v * (1 + v * 0.12f) / (1 + v * 0.62f), 1 / 2.2f) * 1.05f) * 255);
            };
            std::uint8_t* pixel = out.at(x, y);
            pixel[0] = tone(colour.x), pixel[1] = tone(colour.y), pixel[2] = tone(colour.z),
            pixel[3] = static_cast<std::uint8_t>(clamp01(alpha) * 255);
        }
    return out;
}

}  // namespace

Chapter mountainRecipes() { return {{"Mountains.cpp", "solids"}, {{"mountain", mountain}}}; }

}  // namespace art
