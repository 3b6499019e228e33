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
        Canvas canvas(kSide, kSide);
        iconPath(canvas, icon, kSide / 2.0, kSide / 2.0, kSide * 0.74);
        canvas.flat(Colour(0xFFFFFF));
        Picture shape = canvas.picture();
        // The neck has to melt before the blurring, or the soft and wide versions would still show
        // the cut.
        if (icon.ends_with("head")) meltNeck(shape);
        sharp = alphas(shape), soft = alphas(blurred(shape, 5)), wide = alphas(blurred(shape, 17));
    }

    // x and y from −1 to 1, y upwards.
    static float at(const std::vector<float>& values, float x, float y) {
        // Pixel centres lie at halves, hence the 0.5: x = 0 gives 111.5, an even mix of columns
        // 111 and 112.
        const float fx = (x * 0.5f + 0.5f) * kSide - 0.5f, fy = (0.5f - y * 0.5f) * kSide - 0.5f;
        const int i = static_cast<int>(std::floor(fx)), j = static_cast<int>(std::floor(fy));
        // Outside counts as empty. The test also keeps the four values read below within the
        // array.
        if (i < 0 || j < 0 || i + 1 >= kSide || j + 1 >= kSide) return 0;
        const float u = fx - i, v = fy - j;
        const float* corner = &values[static_cast<std::size_t>(j) * kSide + static_cast<std::size_t>(i)];
        return (corner[0] * (1 - u) + corner[1] * u) * (1 - v) + (corner[kSide] * (1 - u) + corner[kSide + 1] * u) * v;
    }

private:
    // Where a head was cut off it melts away.
    static void meltNeck(Picture& shape) {
        // Rows 134 to 190: alpha is whole at the first, halved at row 162 and 0 from the last on.
        constexpr int kBegins = kSide * 6 / 10, kEnds = kSide * 85 / 100;
        for (int y = kBegins; y < kSide; ++y)
            for (int x = 0; x < kSide; ++x) {
                std::uint8_t& alpha =
                    shape.px[(static_cast<std::size_t>(y) * kSide + static_cast<std::size_t>(x)) * 4 + 3];
                alpha = static_cast<std::uint8_t>(alpha * held(static_cast<float>(kEnds - y) / (kEnds - kBegins)));
            }
    }

    static std::vector<float> alphas(const Picture& picture) {
        std::vector<float> all(static_cast<std::size_t>(kSide) * kSide);
        for (std::size_t i = 0; i < all.size(); ++i) all[i] = static_cast<float>(picture.px[i * 4 + 3]) / 255;
        return all;
    }
};

// Where the outline is at a moment: its middle as shares of the half picture, its size, and its turn clockwise.
struct Stand {
    float x = 0, y = 0, size = 1, turn = 0;
};

// Quick at first, then slowing: 0.5 gives 0.75. t must stay between 0 and 1, as beyond 1 the value
// falls again.
float outward(float t) { return 1 - (1 - t) * (1 - t); }

// Turns a kind of movement and a time into a place. An unknown or empty name ends at the last line
// and looms.
Stand standAt(const std::string& moves, float t) {
    if (moves == "swing") {  // round the lower left corner, from above forwards
        // The turn goes from -1.35 to 0.95 radians and is done at t = 0.42.
        const float swing = -1.35f + 2.3f * outward(held(t / 0.42f));
        return {0.5f * std::sin(swing + 0.8f) - 0.32f, 0.5f * std::cos(swing + 0.8f) - 0.12f, 0.86f, swing};
    }
    if (moves == "rush") return {-0.55f + 0.62f * outward(held(t / 0.5f)), 0, 0.78f + 0.2f * held(t * 2), 0};
    if (moves == "fall") return {0, 1.15f * sq(held(1 - t / 0.32f)), 1, 0};
    if (moves == "rise") return {0, -0.95f + 0.95f * outward(held(t / 0.36f)), 1, 0};
    if (moves == "spin") return {0, 0, 0.96f, t * 10};
    if (moves == "steady") return {};
    return {0, 0.12f * t, 0.62f + 0.36f * outward(held(t / 0.3f)), 0};  // looms
}

}  // namespace

// The outline is sampled backwards: each pixel is carried into the outline's own frame and looks
// up its strength there.
Picture spirit(const Moment& moment, const std::string& icon, const std::string& moves, float tilt) {
    // Every thread keeps its own outlines, so no lock is needed. try_emplace builds one only for a
    // new icon, and references into a map stay valid as it grows. Nothing is dropped: each icon
    // holds about 0.6 MB per thread.
    static thread_local std::map<std::string, Outline> outlines;
    const Outline& outline = outlines.try_emplace(icon, icon).first->second;
    constexpr int kTrail = 7;
    std::array<Stand, kTrail> stands;
    // The trail is the same movement seen up to 0.13 earlier; before the start all its copies lie
    // on the first place.
    for (int i = 0; i < kTrail; ++i) stands[i] = standAt(moves, std::max(0.0f, moment.t - 0.022f * i));
    const bool steady = moves == "steady", still = moves.empty() || steady;
    const Noise noise(moment.seed);
    const float t = moment.t,
                unit = static_cast<float>(steady ? std::max(moment.w, moment.h) : std::min(moment.w, moment.h)) /
                       2;  // a steady one flies lengthwise
    const float gone = steady ? 0 : held((t - 0.55f) / 0.45f), fade = steady ? 1 : std::min(1.0f, 0.35f + t * 7);
    return lit(moment, [&](float, float, int x, int y) {
        const float px = (x + 0.5f - static_cast<float>(moment.w) / 2) / unit,
                    py = (static_cast<float>(moment.h) / 2 - y - 0.5f) / unit;
        const float cloud = noise.clouded(px * 3 + 8, py * 3 - t * 4 + 20);
        float shine = 0, shown = 0;
        for (int i = 0; i < (still ? 1 : kTrail); ++i) {
            const Stand& stand = stands[i];
            const float turn = stand.turn + tilt * kPi / 180, dx = (px - stand.x * moment.w / 2 / unit) / stand.size,
                        dy = (py - stand.y) / stand.size;
            const float u = dx * std::cos(turn) - dy * std::sin(turn), v = dx * std::sin(turn) + dy * std::cos(turn);
            if (std::abs(u) > 1 || std::abs(v) > 1) continue;
            const float body = Outline::at(outline.sharp, u, v);
            if (i > 0) {
                // The copies get fainter with age, from 0.17 to 0.03, and shine only where the
                // body does not cover them. That needs shown, so the body at i = 0 must come
                // first.
                shine += body * 0.2f * (1 - static_cast<float>(i) / kTrail) * (1 - shown);
                continue;
            }
            shown = body;
            const float inside = Outline::at(outline.soft, u, v), halo = Outline::at(outline.wide, u, v);
            // inside drops towards the outline, so the rim shines brighter than the middle; the
            // halo counts only outside the body.
            shine += body * (0.20f + 0.42f * cloud + 0.62f * held(1.02f - inside)) +
                     0.55f * halo * (1 - body) * (0.45f + 0.8f * cloud);
        }
        // Thin places of the cloud go first. At the end, with gone = 1, only what has a cloud
        // above 0.63 is left.
        shine *= held((1.1f - gone * 0.75f - (1 - cloud) * gone * 0.95f) * 1.7f);  // blows away in shreds
        return shine * fade * edgeFade(moment, x, y);
    });
}

}  // namespace art
