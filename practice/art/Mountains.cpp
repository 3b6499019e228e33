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
    V low, rock, high;  // the foot, bare faces, what lies on top
    float line;         // from this share of the height on it covers everything
    V glow{};           // out of the clefts
};

Stone stoneOf(std::string_view look) {
    if (look == "ice") return {rgb(0xB9C8D4), rgb(0x6C7C92), rgb(0xE6EEF6), .34f};
    if (look == "fire") return {rgb(0x4A434C), rgb(0x3C363E), rgb(0x2C272E), .60f, rgb(0xFF6A1E) * 2.6f};
    return {rgb(0x52702F), rgb(0x7A7871), rgb(0xF2F6F8), .62f};
}

// Heights over the ground, by the point: x to the right, y away from the viewer, a unit for 20 points.
class Heights {
public:
    Heights(int seed, float high) : field_(std::size_t(kSide) * kSide), high_(high) {
        for (int j = 0; j < kSide; j++)
            for (int i = 0; i < kSide; i++)
                field_[std::size_t(j) * kSide + i] = made((i - kSide / 2) * kStep, (j - kSide / 2) * kStep, seed);
    }
    float at(float x, float y) const {
        const float u = x / kStep + kSide / 2, v = y / kStep + kSide / 2;
        const int i = int(u), j = int(v);
        if (i < 0 || j < 0 || i >= kSide - 1 || j >= kSide - 1) return 0;
        const float* p = &field_[std::size_t(j) * kSide + i];
        const float a = u - i, b = v - j;
        return (p[0] * (1 - a) + p[1] * a) * (1 - b) + (p[kSide] * (1 - a) + p[kSide + 1] * a) * b;
    }
    V normal(float x, float y) const {
        constexpr float e = .07f;
        return norm({at(x - e, y) - at(x + e, y), at(x, y - e) - at(x, y + e), 2 * e});
    }
    float high() const { return high_; }

private:
    static constexpr int kSide = 480;
    static constexpr float kStep = .045f;

    float made(float x, float y, int seed) const {
        float best = 0;
        for (int i = 0; i < 3; i++) {  // a great peak between two lesser ones
            const float cx = i == 0 ? 0 : (i == 1 ? -3.4f : 3.2f) + hash(i, seed) - .5f,
                        cy = (hash(i, seed, 1) - .5f) * 3.2f, wide = i == 0 ? 5.4f : 3.7f,
                        tall = i == 0 ? 1 : .5f + .25f * hash(i, seed, 2);
            const float wx = x + (fbm(x * .5f, y * .5f, seed) - .5f) * 2.4f,
                        wy = y + (fbm(x * .5f + 9, y * .5f, seed) - .5f) * 2.4f;
            const float in = 1 - std::hypot(wx - cx, (wy - cy) * 1.15f) / wide;
            if (in > 0) best = std::max(best, tall * std::pow(in, 1.25f));
        }
        if (best <= 0) return 0;
        const auto crest = [&](float size, int k) { return 1 - std::fabs(2 * fbm(x * size, y * size, seed + k) - 1); };
        const float rough = .70f * crest(.36f, 3) + .30f * crest(1.0f, 5);
        return high_ * best * (.55f + .55f * rough);
    }

    std::vector<float> field_;
    float high_;
};

Picture mountain(const Order& o) {
    constexpr float kUnit = 20, kRise = .866f, kDepth = .5f, kFar = 7, kStep = .04f;
    const V sun = norm({-.474f, -.658f, .8f});
    const int seed = int(o.num("seed", 1));
    const Heights land(seed, float(o.num("high", 8)));
    const Stone stone = stoneOf(o.text("look"));
    const auto sunAt = [&](V p) {  // 0 in the shadow of what stands before the sun
        float light = 1;
        for (float t = .15f; t < 9; t += .15f) {
            const V q = p + sun * t;
            light = std::min(light, .5f + (q.z - land.at(q.x, q.y)) * 9 / (t + 1));
        }
        return clamp01(light);
    };
    const auto shade = [&](V p) {
        const V n = land.normal(p.x, p.y);
        const float share = p.z / land.high(), grain = fbm(p.x * 3.1f, p.y * 3.1f + p.z * 2, seed + 20);
        V c = mix(stone.rock, stone.low, smooth(.34f, .06f, share + (grain - .5f) * .3f) * smooth(.35f, .7f, n.z));
        c = c * (.66f + .68f * fbm(p.x * 1.3f + p.z, p.y * 1.3f - p.z * 1.7f, seed + 21));
        c = mix(c, stone.high,
                smooth(stone.line, stone.line + .16f, share + (grain - .5f) * .34f) * smooth(.26f, .52f, n.z));
        const float cleft = std::fabs(fbm(p.x * .8f, p.y * .8f, seed + 30) - .5f);
        const V light =
            rgb(0xFFDCA6) * (2.9f * std::max(0.f, dot(n, sun)) * sunAt(p)) + rgb(0x93ABDD) * (.42f + .46f * n.z);
        return c * light + stone.glow * (smooth(.02f, .004f, cleft) * smooth(.12f, .3f, share));
    };
    Picture out(o.w, o.h);
    for (int y = 0; y < o.h; y++)
        for (int x = 0; x < o.w; x++) {
            V sum{};
            float solid = 0, dark = 0;
            for (int k = 0; k < 4; k++) {
                const float right = (float(x) + .25f + .5f * float(k % 2) - float(o.w) / 2) / kUnit,
                            up = (float(o.h) * .66f - float(y) - .25f - .5f * float(k / 2)) / kUnit;
                float away = -kFar;
                const auto height = [&] { return (up - kDepth * away) / kRise; };
                while (height() > 0 && land.at(right, away) < std::max(.02f, height())) away += kStep;
                if (height() > 0)
                    sum = sum + shade({right, away, land.at(right, away)}), solid++;
                else
                    dark += 1 - sunAt({right, up / kDepth, .02f});
            }
            const float edge = smooth(0, 22, float(std::min({x, y, o.w - 1 - x, o.h - 1 - y}))),
                        alpha = (solid + dark * .42f * edge) / 4;
            if (alpha < .01f) continue;
            const V c = sum * (1 / (4 * alpha));
            const auto tone = [](float v) {
                return std::uint8_t(clamp01(std::pow(v * (1 + v * .12f) / (1 + v * .62f), 1 / 2.2f) * 1.05f) * 255);
            };
            std::uint8_t* px = out.at(x, y);
            px[0] = tone(c.x), px[1] = tone(c.y), px[2] = tone(c.z), px[3] = std::uint8_t(clamp01(alpha) * 255);
        }
    return out;
}

}  // namespace

Chapter mountainRecipes() { return {{"Mountains.cpp", "solids"}, {{"mountain", mountain}}}; }

}  // namespace art
