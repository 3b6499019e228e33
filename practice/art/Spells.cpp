// Shapes of single spells: thrusts, cuts, blasts, storms, crystals. Those that many share are in Glow.cpp.
#include <array>
#include <vector>

#include "Canvas.h"
#include "Light.h"

namespace art {

namespace {

// The picture's edge is 1 on every side, however near the foot is to one of them.
std::pair<float, float> around(const Moment& moment, float u, float v) {
    // u and v count in half pictures from the foot, so the left edge lies at -2 * footX and the
    // right one at 2 * (1 - footX). With footX 0.25, u = -0.5 gives -1 and u = 1.5 gives 1.
    return {u / (2 * (u < 0 ? moment.footX : 1 - moment.footX)), v / (2 * (v < 0 ? moment.footY : 1 - moment.footY))};
}

}  // namespace

// A ring of light on the ground from which sparks rise. Its middle stays free for whoever stands there.
Picture aura(const Moment& moment) {
    constexpr int kStreaks = 26;
    struct Streak {
        float x, y, high, length;
    };
    std::array<Streak, kStreaks> streaks;
    // The ring opens from 0.44 to 0.80 by t = 0.25. tall turns v, which counts in half heights,
    // into half widths, so that shapes keep their proportions in a picture that is not square.
    const float t = moment.t, ring = 0.80f * (0.55f + 0.45f * std::min(1.0f, t * 4)),
                tall = static_cast<float>(moment.h) / moment.w;
    for (int i = 0; i < kStreaks; ++i) {
        const float turn = (i + 0.7f * chance(moment.seed, i)) * 2 * kPi / kStreaks;
        // fmod sends a streak back to the ground once it has reached the top. The offsets 0, 50
        // and 90 give turn, rise and length numbers of their own; with more than 40 streaks, 50 +
        // i would run into 90 + i.
        const float rise = std::fmod(t * 1.25f + chance(moment.seed, 50 + i), 1.0f);
        streaks[i] = {
            ring * std::cos(turn), 0.34f * ring * std::sin(turn), rise * 1.55f,
            0.22f + 0.3f * chance(moment.seed, 90 + i)};
    }
    const float fade = std::min(1.0f, 0.35f + t * 4) * held((1.04f - t) * 3.4f);
    const Noise noise(moment.seed);
    return lit(moment, [&](float u, float v, int x, int y) {
        // Dividing by 0.34 undoes the flattening of the ring: r is the same all along the ellipse,
        // and one bell around r = ring draws it.
        const float up = v * tall, r = std::hypot(u, up / 0.34f), turn = std::atan2(up / 0.34f, u);
        float shine =
            1.15f * bell(r - ring, 0.045f) + 0.5f * bell(r - ring * 0.84f, 0.03f) + 0.42f * bell(r - ring, 0.16f);
        shine *= 0.65f + 0.55f * noise.clouded(turn * 2.4f + t * 5, r * 3);
        shine += 0.10f * held(1 - r);
        for (const Streak& streak : streaks) {
            const float d = std::abs(u - streak.x);
            // The bell below is at most 0.010 + 0.018 * 1.1 = 0.03 wide, so this limit is twice
            // that. Wider streaks need a wider limit, or they get hard edges.
            if (d > 0.06f) continue;
            const float along = (up - streak.y - streak.high) / streak.length + 1;  // 0 at its lower end, 1 at its head
            if (along < 0 || along > 1.1f) continue;
            shine += bell(d, 0.010f + 0.018f * along) * along * held((1.7f - streak.high) * 1.4f) *
                     held(streak.high * 5) * 1.2f;
        }
        // A faint curtain above the ring: the product is 0 at u = 0 and at the ring and greatest
        // halfway between, which leaves the middle dark.
        shine += 0.20f * held(1 - std::abs(u) / ring) * std::abs(u) / ring * held(up * 8) * held(1 - up / 1.25f);
        return shine * fade * edgeFade(moment, x, y);
    });
}

// A needle of light that shoots to the right and tears rings into the air.
Picture lance(const Moment& moment) {
    const Noise noise(moment.seed);
    // The tip runs from 0.30 to 0.95 and is there at t = 0.27. The tail sets out at t = 0.30 and
    // catches up with it just before t = 1, which uses up the needle.
    const float t = moment.t, tip = std::min(0.95f, 0.30f + t * 2.4f), tail = held((t - 0.30f) * 1.45f) * 0.95f;
    const float across = static_cast<float>(moment.w) / moment.h;
    return lit(moment, [&](float, float v, int x, int y) {
        // along is a share of the whole width and does not depend on the foot; only the height v
        // does.
        const float along = (x + 0.5f) / moment.w, left = tip - along;
        const float wide = 0.05f + 0.42f * std::pow(held(left / 0.85f), 0.75f) * held((along - tail) * 3 + 0.25f);
        const float cloud = noise.clouded(along * 5 - t * 9, v * 5);
        float shine =
            left < 0 ? 0 : std::exp(-sq(v / wide)) * (0.10f + 1.1f * cloud) * (0.45f + 0.75f * held(1 - left));
        if (left >= 0) shine += 1.15f * bell(v, 0.045f + 0.05f * held(left)) * (0.55f + 0.5f * held(1 - left * 1.4f));
        shine *= held((along - tail) * 7);
        shine += 1.2f * std::exp(-sq(left * across * 5.5f) - sq(v * 4.6f)) * held((1.05f - t) * 2);
        for (int i = 0; i < 3; ++i) {  // where it has broken through
            // age grows at the speed of the tip, so it is 0 just when the tip passes this place.
            // The ring at 0.56 is born at t = 0.26 / 2.4 = 0.11 and ends with age 1 at t = 0.525.
            const float at = 0.34f + 0.22f * i, age = t * 2.4f + 0.30f - at;
            if (age < 0 || age > 1) continue;
            const float r =
                std::hypot((along - at + 0.05f * age) * across * 5.5f, v) / (0.22f + 0.66f * std::sqrt(age));
            shine += 0.9f * bell(r - 1, 0.10f + 0.1f * age) * sq(1 - age);
        }
        return shine * edgeFade(moment, x, y);
    });
}

// A turning drill, its point to the right.
Picture drill(const Moment& moment) {
    const Noise noise(moment.seed);
    const float t = moment.t, grow = std::min(1.0f, 0.45f + t * 2.2f), out = held((1.05f - t) * 3);
    const float across = static_cast<float>(moment.w) / moment.h;
    return lit(moment, [&](float, float v, int x, int y) {
        // Dividing by grow scales the drill from the left edge: its point, at 0.95, lies at 0.43
        // of the width when t = 0 and at 0.95 from t = 0.25 on.
        const float along = (x + 0.5f) / moment.w / grow, left = 0.95f - along;
        const float round = 0.62f * std::pow(held(left), 0.9f);
        float shine = 0;
        // Both tests are needed: they keep round above 0 as a divisor and w between -1 and 1 for
        // sqrt and asin.
        if (left > 0 && std::abs(v) < round) {
            const float w = v / round, lift = std::sqrt(1 - w * w);
            // w is the sine of the angle round the axis, so asin unrolls the surface and the
            // threads crowd together towards the rims. along slants them, t makes them run.
            const float turn = 2 * std::asin(w) + along * 22 - t * 30;
            const float thread = 0.5f + 0.5f * std::sin(turn);
            shine = (0.18f + 0.95f * std::pow(thread, 3.0f)) * (0.35f + 0.75f * lift) *
                    (0.6f + 0.6f * noise.clouded(turn, along * 6));
            shine += 0.6f * bell(std::abs(w) - 0.97f, 0.05f);
            shine *= held(along * 4.5f);
        }
        // Inside the drill max gives 0 and the glow is even; outside it falls off with the
        // distance from the flank.
        shine += 0.38f * std::exp(-sq(std::max(0.0f, std::abs(v) - round) / 0.14f)) * held(left * 5) * held(along * 4);
        shine += 1.1f * std::exp(-sq(left * across * 5) - sq(v * 7));
        return shine * out * edgeFade(moment, x, y);
    });
}

namespace {

struct Cut {
    float x0, y0, x1, y1;  // from and to, 1 = half the smaller side of the picture
    // bend is how far the middle bulges, to the right of the direction of travel when positive;
    // wide is the thickness at the middle, begin the t at which the cut starts.
    float bend, wide, begin;
};

// Draws cuts for claws, cross and flurry. Places count from the foot, and from and to must differ,
// since their distance is a divisor.
Picture cuts(const Moment& moment, const std::vector<Cut>& all) {
    const Noise noise(moment.seed);
    const float unit = static_cast<float>(std::min(moment.w, moment.h)) / 2, t = moment.t;
    return lit(moment, [&](float u, float v, int x, int y) {
        // From half widths and half heights to units that are equal in both directions, so that a
        // cut keeps its angle in a picture of any shape.
        const float px = u * moment.w / 2 / unit, py = v * moment.h / 2 / unit;
        float shine = 0;
        for (const Cut& cut : all) {
            const float age = t - cut.begin;
            if (age < 0) continue;
            const float dx = cut.x1 - cut.x0, dy = cut.y1 - cut.y0, length = std::hypot(dx, dy);
            // The pixel projected onto the straight line: 0 at the start of the cut, 1 at its end.
            const float along = ((px - cut.x0) * dx + (py - cut.y0) * dy) / (length * length);
            if (along < 0 || along > 1) continue;
            // The head needs 0.13 to cross; the tail waits until 0.26 and has wiped the cut out at
            // 0.68.
            const float head = held(age / 0.13f), tail = held((age - 0.26f) / 0.42f);
            // Signed distance from a parabola: 4 * along * (1 - along) is 0 at the ends and 1 in
            // the middle, where the cut is off its line by the full bend.
            const float off = ((px - cut.x0) * dy - (py - cut.y0) * dx) / length - cut.bend * 4 * along * (1 - along);
            // The sine makes both ends pointed. The 0.004 leaves something to divide by there, as
            // body divides by wide.
            const float wide =
                cut.wide * std::pow(std::sin(kPi * along), 0.8f) * (1 - 0.55f * held(age * 1.6f)) + 0.004f;
            const float shown =
                held((head - along) * 9 + 0.1f) * held((along - tail) * 6 + 0.15f) * held((0.95f - age) * 3);
            const float body = held(1.15f - std::abs(off) / wide);
            shine += shown * (1.25f * body +
                              0.42f * bell(off, wide * 2.6f + 0.03f) * (0.5f + noise.clouded(along * 9, off * 9)));
        }
        return shine * edgeFade(moment, x, y);
    });
}

}  // namespace

// Four claws that tear from above to below.
Picture claws(const Moment& moment) {
    std::vector<Cut> all;
    for (int i = 0; i < 4; ++i) {
        // The two outer claws start lower and end higher by 0.16. Each claw begins 0.03 after its
        // left neighbour.
        const float x = -0.62f + 0.40f * i, short_ = i == 0 || i == 3 ? 0.16f : 0;
        all.push_back({x - 0.22f, 0.86f - short_, x + 0.30f, -0.84f + short_, -0.17f, 0.085f, 0.03f * i});
    }
    return cuts(moment, all);
}

// Two strokes from the upper corners to the opposite lower ones. The second waits until 0.16, when
// the first has crossed at 0.13. Their bends have opposite signs because they travel in mirrored
// directions: both bulge upwards.
Picture cross(const Moment& moment) {
    return cuts(
        moment,
        {{-0.82f, 0.80f, 0.82f, -0.80f, -0.10f, 0.13f, 0}, {0.82f, 0.80f, -0.82f, -0.80f, 0.10f, 0.13f, 0.16f}});
}

// Many quick cuts from all sides.
Picture flurry(const Moment& moment) {
    std::vector<Cut> all;
    for (int i = 0; i < 8; ++i) {
        // The end lies opposite the start, give or take 0.55 radians, so every cut passes near the
        // middle and none comes close to zero length.
        const float turn = chance(moment.seed, i) * 2 * kPi,
                    back = turn + kPi + (chance(moment.seed, 20 + i) - 0.5f) * 1.1f;
        all.push_back(
            {0.9f * std::cos(turn), 0.9f * std::sin(turn), 0.9f * std::cos(back), 0.9f * std::sin(back),
             (chance(moment.seed, 40 + i) - 0.5f) * 0.3f, 0.034f, 0.065f * i});
    }
    return cuts(moment, all);
}

// Fire that bursts, rolls outwards and tears.
Picture blast(const Moment& moment) {
    const Noise noise(moment.seed), fine(moment.seed + 5);
    constexpr int kSparks = 16;
    const float t = moment.t;
    // front is the radius of the fire, from 0.30 to 0.88, fast at first and then slowing.
    const float front = 0.30f + 0.58f * std::sqrt(t), cell = 1 / 0.30f;
    struct Spark {
        float x, y, far;
    };
    std::array<Spark, kSparks> sparks;
    for (int i = 0; i < kSparks; ++i) {
        const float turn = (i + chance(moment.seed, i)) * 2 * kPi / kSparks;
        sparks[i] = {
            std::cos(turn), std::sin(turn), (0.5f + 0.5f * chance(moment.seed, 30 + i)) * std::sqrt(t) * 1.02f};
    }
    return lit(moment, [&](float u, float v, int, int) {
        const auto [fx, fy] = around(moment, u, v);
        const float r = std::hypot(fx, fy);
        if (r > 1.03f) return 0.0f;
        // The factor 1 - 0.3 * t spreads the pattern, so the billows grow with time, and
        // subtracting t * 1.2 from the height lets them climb.
        const float cloud = noise.clouded(fx * cell * (1 - 0.3f * t) + 4, fy * cell * (1 - 0.3f * t) - t * 1.2f + 4);
        const float d = fine.clouded(fx * 7 + 9, fy * 7 - t * 3 + 9);
        // The cloud shifts the edge by up to 0.31 either way, which makes the front ragged instead
        // of round.
        const float body = held((front - r + (cloud - 0.5f) * 0.62f) * 4.5f);
        // From t = 0.30 a hole eats outwards from the middle. At t = 0.7 and d = 0.5 its radius is
        // 0.5: nothing is left inside 0.41, and the fire is whole from 0.72.
        const float hollow = held((r - 1.25f * (t - 0.30f) + (d - 0.5f) * 0.75f) * 3.2f + 0.3f);
        float shine = body * hollow * (0.06f + 1.25f * cloud) * (1.08f - 0.72f * t);
        shine += 1.1f * std::exp(-r * r * 14) * held(1 - t * 2.6f) +
                 0.30f * bell(r - front * 1.05f, 0.05f) * held(1 - t * 1.7f);
        for (const Spark& spark : sparks) {
            const float along = fx * spark.x + fy * spark.y, off = std::abs(fx * spark.y - fy * spark.x);
            if (off > 0.05f || along < spark.far * 0.62f || along > spark.far) continue;
            shine += 1.2f * bell(off, 0.012f) * held((along / spark.far - 0.62f) * 3.2f) * (1 - t);
        }
        return shine * held((1 - r) * 8) * held((1.03f - t) * 5);
    });
}

// Where a blow lands: a flash, splinters of light and a thin ring.
Picture hit(const Moment& moment) {
    constexpr int kSplinters = 20;
    const float t = moment.t, open = std::sqrt(t);
    struct Splinter {
        float x, y, near, far, wide;
    };
    std::array<Splinter, kSplinters> all;
    for (int i = 0; i < kSplinters; ++i) {
        // near moves from 0.12 to 0.92 of far, so a splinter shortens into its own tip while it
        // flies outwards.
        const float turn = (i + 0.8f * chance(moment.seed, i)) * 2 * kPi / kSplinters,
                    far = open * (0.45f + 0.55f * chance(moment.seed, 30 + i));
        all[i] = {
            std::cos(turn), std::sin(turn), far * (0.12f + 0.8f * t), far,
            0.012f + 0.022f * chance(moment.seed, 60 + i)};
    }
    const Noise noise(moment.seed);
    return lit(moment, [&](float u, float v, int, int) {
        const auto [fx, fy] = around(moment, u, v);
        const float r = std::hypot(fx, fy);
        if (r > 1.02f) return 0.0f;
        // 7 and 3 are whole numbers, so the spikes join where atan2 jumps from pi to -pi. spikes
        // stays at 0.10 or above, which keeps the divisor below from reaching 0.
        const float turn = std::atan2(fy, fx),
                    spikes = 0.55f + 0.45f * std::sin(turn * 7 + (moment.seed % 9)) * std::sin(turn * 3 + 1);
        float shine = 1.5f * std::exp(-r * r / sq((0.10f + 0.26f * held(t * 5) * (1 - t)) * (0.45f + spikes))) *
                      held(1.2f - t * 1.7f);
        shine += 0.8f * bell(r - 0.80f * open, 0.03f) * sq(1 - t) * held(t * 5 - 0.4f) *
                 (0.5f + noise.clouded(fx * 4 + 5, fy * 4 + 5));
        for (const Splinter& splinter : all) {
            const float along = fx * splinter.x + fy * splinter.y, off = std::abs(fx * splinter.y - fy * splinter.x);
            if (along < splinter.near || along > splinter.far || off > 0.08f) continue;
            // share is 0 at the inner end and 1 at the tip. Just after the start far and near
            // almost meet, and max keeps the divisor from vanishing.
            const float share = (along - splinter.near) / std::max(0.02f, splinter.far - splinter.near);
            shine +=
                1.25f * bell(off, splinter.wide * (1.1f - share)) * (0.35f + 0.65f * share) * held((1.02f - t) * 2.2f);
        }
        return shine * held((1 - r) * 8);
    });
}

// A wave that runs over the ground, with dust behind it.
Picture shock(const Moment& moment) {
    const Noise noise(moment.seed);
    const float t = moment.t, front = 0.22f + 0.68f * std::sqrt(t);
    // The nearer edge sets the reach on both sides, so the wave stays centred on the foot, unlike
    // with around. footX 0.3 gives 0.6. The foot must lie inside the picture, as a reach of 0
    // would be a divisor.
    const float reachX = 2 * std::min(moment.footX, 1 - moment.footX),
                reachY = 2 * std::min(moment.footY, 1 - moment.footY);
    return lit(moment, [&](float px, float py, int, int) {
        const float u = px / reachX, v = py / reachY, r = std::hypot(u, v), turn = std::atan2(v, u);
        if (r > 1.03f) return 0.0f;
        // spokes changes quickly with the angle and slowly with r, which draws it out into rays.
        // It also dents the front by up to 0.06.
        const float cloud = noise.clouded(3 + u * 4, 3 + v * 4), spokes = noise.clouded(turn * 3.4f + 12, r * 1.2f + 3);
        float shine = 1.3f * bell(r - front - (spokes - 0.5f) * 0.12f, 0.04f + 0.04f * t) * (0.15f + 1.1f * spokes);
        // Dust appears only behind the front and is at full strength 0.2 further in.
        shine += held((front - r) * 5) * (0.75f * sq(spokes) + 0.14f * cloud) * held(r * 2.2f);
        shine += 1.2f * std::exp(-r * r * 16) * held(1 - t * 1.8f);
        return shine * held((1.03f - t) * 1.7f) * held((1 - r) * 9);
    });
}

// Broken ground, still glowing in its depths.
Picture crack(const Moment& moment) {
    struct Line {
        float x0, y0, x1, y1, wide;
    };
    std::vector<Line> lines;
    // Walks one crack in five steps and adds a line for each. It is handed itself as self because
    // a lambda has no name to call; depth falls with each branch and ends the recursion.
    const auto run = [&](auto&& self, float x, float y, float a, float length, float wide, int depth,
                         int seed) -> void {
        for (int i = 0; i < 5 && std::hypot(x, y) < 0.93f; ++i) {
            // The turn strays from the first direction a, not from the last step, so a crack
            // zigzags but never curls back.
            const float turn = a + (chance(moment.seed, seed * 13 + i) - 0.5f) * 1.15f, step = length / 5;
            const float nx = x + step * std::cos(turn), ny = y + step * std::sin(turn);
            lines.push_back({x, y, nx, ny, wide * (1 - 0.17f * i)});
            if (depth > 0 && i > 0 && chance(moment.seed, seed * 17 + i) > 0.45f)
                self(
                    self, nx, ny, turn + (chance(moment.seed, seed * 19 + i) > 0.5f ? 0.8f : -0.8f), length * 0.5f,
                    wide * 0.6f, depth - 1, seed * 3 + i);
            x = nx, y = ny;
        }
    };
    constexpr int kRays = 9;
    for (int i = 0; i < kRays; ++i)
        run(run, 0, 0, (i + 0.5f * chance(moment.seed, i)) * 2 * kPi / kRays,
            0.72f + 0.3f * chance(moment.seed, 70 + i), 0.042f, 1, i + 2);
    const float reachX = 2 * std::min(moment.footX, 1 - moment.footX),
                reachY = 2 * std::min(moment.footY, 1 - moment.footY);
    const auto nearest = [&](float px, float py) {
        const float u = px / reachX, v = py / reachY;
        float best = 9;
        for (const Line& line : lines) {
            const float dx = line.x1 - line.x0, dy = line.y1 - line.y0;
            const float along = held(((u - line.x0) * dx + (v - line.y0) * dy) / (dx * dx + dy * dy));
            best = std::min(best, std::hypot(u - line.x0 - along * dx, v - line.y0 - along * dy) / line.wide);
        }
        return best;
    };
    Picture ground = lit(moment, [&](float u, float v, int, int) {
        const float r = std::hypot(u / reachX, v / reachY), d = nearest(u, v);
        return (0.75f * std::exp(-d * 0.62f) + 0.22f * held(0.8f - r)) * held((1.02f - r) * 2.2f);
    });
    // A second pass lays dark soil over the finished glow, so it has to follow lit. u and v count
    // from the foot, as nearest expects.
    for (int y = 0; y < moment.h; ++y)
        for (int x = 0; x < moment.w; ++x) {
            const float u = (x + 0.5f) / moment.w * 2 - 2 * moment.footX,
                        v = 2 - 2 * moment.footY - (y + 0.5f) / moment.h * 2;
            // Full soil up to 0.35 of a line's width and none from 1.35 on, with a fade over the
            // outer quarter of the reach.
            const float dark = held(1.35f - nearest(u, v)) * held((1 - std::hypot(u / reachX, v / reachY)) * 4);
            std::uint8_t* pixel = ground.at(x, y);
            constexpr std::array<float, 3> soil = {26, 14, 8};
            for (int i = 0; i < 3; ++i) pixel[i] = static_cast<std::uint8_t>(pixel[i] + (soil[i] - pixel[i]) * dark);
            // Alpha is only ever raised, so the crack covers what lies beneath it and the glow
            // around it keeps its own alpha.
            pixel[3] = static_cast<std::uint8_t>(std::max(static_cast<float>(pixel[3]), 235 * dark));
        }
    return ground;
}

// A funnel of wind that turns on its foot.
Picture tornado(const Moment& moment) {
    const Noise noise(moment.seed, 8);
    const float t = moment.t, fade = std::min(1.0f, 0.4f + t * 4) * held((1.05f - t) * 4);
    return lit(moment, [&](float u, float v, int x, int y) {
        const float height = v / (2 - 2 * moment.footY);
        if (height < -0.06f) return 0.0f;
        // max is needed because height goes down to -0.06 here, and pow of a negative number with
        // a broken exponent is not a number.
        const float round = 0.10f + 0.56f * std::pow(std::max(0.0f, height), 1.25f) +
                            0.035f * std::sin(height * 17 - t * 4 * kPi) * held(height * 3);
        // The sway grows with height, so the foot stays in place while the funnel swings once
        // round during t from 0 to 1.
        const float w = (u - 0.13f * height * std::sin(height * 5 + t * 2 * kPi)) / round;
        float shine = 0;
        if (std::abs(w) < 1) {
            const float turn = std::asin(w);
            const float band = noise.clouded(turn * 0.9f + t * 8, height * 15 + turn * 1.2f);
            shine = std::pow(band, 2.4f) * 3.1f * (0.45f + 0.55f * w * w) +
                    0.35f * bell(std::abs(w) - 0.93f, 0.08f) * band * 1.6f;
            shine += 0.12f;
        }
        shine += 0.55f * std::exp(-sq(u / 0.34f) - sq(height * 11)) * (0.5f + noise.clouded(u * 4 + t * 8, height * 9));
        return shine * held((1 - height) * 3.2f) * held((height + 0.06f) * 16) * fade * edgeFade(moment, x, y);
    });
}

// A shaft of light from above in which sparks sink or rise.
Picture pillar(const Moment& moment) {
    const Noise noise(moment.seed);
    constexpr int kMotes = 34;
    // The shaft opens fully by t = 0.2, begins to narrow at about t = 0.53 and still has a third
    // of its width at t = 1.
    const float t = moment.t, wide = 0.62f * std::min(1.0f, t * 4 + 0.2f) * std::sqrt(held((1.06f - t) * 1.9f));
    const float tall = static_cast<float>(moment.h) / moment.w, top = 2 - 2 * moment.footY;
    std::array<std::pair<float, float>, kMotes> motes;
    for (int i = 0; i < kMotes; ++i)
        motes[i] = {
            (chance(moment.seed, i) * 2 - 1) * wide * 0.95f,
            std::fmod(chance(moment.seed, 50 + i) + t * 0.8f, 1.0f) * top};
    return lit(moment, [&](float u, float v, int x, int y) {
        const float height = v / (2 - 2 * moment.footY), w = std::abs(u) / std::max(0.02f, wide);
        const float rays = noise.clouded(u * 9 + 9, 3 + t * 0.8f);
        float shine = held((1.1f - w) * 3) * (0.16f + 0.62f * rays) * held(1 - height * 0.55f) +
                      0.40f * bell(w - 0.95f, 0.10f) * (1 - 0.6f * height);
        shine += 0.85f * bell(u, wide * 0.16f + 0.01f) * (1 - 0.5f * height);
        // The limits are about three times the radii 0.03 and 0.055, where exp(-9) is already
        // invisible. They spare most pixels the exponential.
        for (const auto& [mx, my] : motes)
            if (std::abs(u - mx) < 0.09f && std::abs(v - my) * tall < 0.16f)
                shine += 1.1f * std::exp(-sq((u - mx) / 0.03f) - sq((v - my) * tall / 0.055f));
        shine *= held((height + 0.02f) * 12) * held((1 - height) * 3);
        // The pool of light at the foot is added after the fades along the height, which would
        // otherwise cut off its lower half.
        shine += 1.05f * std::exp(-sq(u / (wide + 0.05f)) * 2.2f - sq(v / 0.13f)) * held((1.05f - t) * 2);
        return shine * edgeFade(moment, x, y);
    });
}

// Arms of light that are sucked into a hole in the ground.
Picture vortex(const Moment& moment) {
    const Noise noise(moment.seed);
    const float t = moment.t, fade = std::min(1.0f, 0.3f + t * 3.5f) * held((1.05f - t) * 2.6f);
    const float reachX = 2 * std::min(moment.footX, 1 - moment.footX),
                reachY = 2 * std::min(moment.footY, 1 - moment.footY);
    return lit(moment, [&](float px, float py, int, int) {
        // The 0.001 keeps the logarithm below away from 0.
        const float u = px / reachX, v = py / reachY, r = std::hypot(u, v) + 0.001f;
        if (r > 1.02f) return 0.0f;
        // The logarithm winds the arms into a spiral, and t draws them inwards: in 0.1 of time a
        // point of an arm moves to exp(-0.7 / 2.6) = 0.76 of its radius.
        const float turn = std::atan2(v, u) + 2.6f * std::log(r) + t * 7;
        // Four whole waves make four arms that join without a seam. The noise takes cosine and
        // sine of the turn for the same reason.
        const float arm = 0.5f + 0.5f * std::sin(turn * 4),
                    cloud = noise.clouded(6 + 2 * std::cos(turn), 6 + 2 * std::sin(turn) + r * 5);
        float shine = (std::pow(arm, 2.2f) * 1.15f + 0.22f) * (0.35f + 0.95f * cloud) * held((1 - r) * 2.4f) *
                      held((r - 0.10f) * 5);
        shine += 0.95f * bell(r - 0.17f, 0.05f);
        return shine * fade;
    });
}

// A star with four long points.
Picture star(const Moment& moment) {
    // The star swells from 0.19 to full size near t = 0.48 and shrinks to 0.06 at the end, turning
    // a quarter radian to either side of upright.
    const float t = moment.t, size = std::sin(kPi * std::clamp(t * 0.92f + 0.06f, 0.0f, 1.0f)),
                turn = (t - 0.5f) * 0.5f;
    const float reach = 1 - std::max(std::abs(moment.footX - 0.5f), std::abs(moment.footY - 0.5f));
    return lit(moment, [&](float u, float v, int, int) {
        const float fx = u / reach / (size + 0.02f), fy = v / reach / (size + 0.02f);
        const float acrossX = fx * std::cos(turn) - fy * std::sin(turn),
                    acrossY = fx * std::sin(turn) + fy * std::cos(turn);
        const float r = std::hypot(acrossX, acrossY);
        if (r > 1.02f) return 0.0f;
        // This is the product of the two coordinates after a turn by 45 degrees, so the second set
        // of points lies between the first.
        const float diagonal = std::abs((acrossX + acrossY) * (acrossX - acrossY)) * 0.5f;
        // The product of both distances is 0 on the axes, which gives long thin points: at (0.5,
        // 0) the light is whole, at (0.5, 0.02) it is down to exp(-1.5) = 0.22.
        return (1.1f * std::exp(-std::abs(acrossX * acrossY) * 150) * sq(1 - r) +
                0.6f * std::exp(-diagonal * 260) * sq(held(1 - r * 1.7f)) + 1.4f * std::exp(-r * r * 60) +
                0.28f * std::exp(-r * r * 7)) *
               held((1 - r) * 6) * std::min(1.0f, size * 1.5f);
    });
}

// Small stars that circle; loops.
Picture orbit(const Moment& moment) {
    constexpr int kStars = 4;
    struct Place {
        float x, y, size;
    };
    std::array<Place, kStars> stars;
    for (int i = 0; i < kStars; ++i) {
        // During t from 0 to 1 each star moves a quarter round, to where its neighbour began, so
        // the last picture passes into the first.
        const float turn = (i + moment.t) * 2 * kPi / kStars;
        stars[i] = {
            0.72f * std::cos(turn), -0.34f * std::sin(turn),
            0.30f + 0.11f * std::sin(turn)};  // those in front are larger
    }
    return lit(moment, [&](float u, float v, int x, int y) {
        float shine = 0.30f * bell(std::hypot(u / 0.72f, v / 0.34f) - 1, 0.10f);
        for (const Place& star : stars) {
            const float offX = std::abs(u - star.x) / star.size, offY = std::abs(v - star.y) / star.size,
                        r = std::hypot(offX, offY);
            if (r < 1)
                shine += (1.5f * std::exp(-offX * offY * 34) * sq(1 - r) + std::exp(-r * r * 16)) * held((1 - r) * 5);
        }
        return shine * edgeFade(moment, x, y);
    });
}

// Crystals that shoot out of the ground and shatter.
Picture shards(const Moment& moment) {
    constexpr int kCrystals = 9;
    const Tones& run = tones(moment.colour);
    // The crystals are grown at t = 0.26 and begin to go at t = 0.58.
    const float t = moment.t, grow = std::sqrt(std::min(1.0f, t * 3.4f + 0.12f)), gone = held((t - 0.58f) / 0.42f);
    Picture out = lit(moment, [&](float u, float v, int x, int y) {
        return (0.95f * std::exp(-sq(u / 0.8f) * 2 - sq(v / 0.16f)) +
                0.25f * std::exp(-sq(u / 0.6f) - sq((v - 0.4f) / 0.6f))) *
               (1 - gone) * std::min(1.0f, t * 5 + 0.3f) * edgeFade(moment, x, y);
    });
    Canvas canvas(moment.w, moment.h);
    const float footX = moment.footX * moment.w, footY = (1 - moment.footY) * moment.h;
    const float high = footY * 0.95f, wide = moment.w * std::min(moment.footX, 1 - moment.footX);
    for (int i = 0; i < kCrystals; ++i) {
        // 4 and 9 share no factor, so every place is filled once, in the order 0, 4, 8, 3, 7, 2,
        // 6, 1, 5. With 8 or 10 crystals some places would stay empty.
        const int place = (i * 4) % kCrystals;  // the middle ones last, in front
        const float side = static_cast<float>(place) / (kCrystals - 1) * 2 - 1,
                    lean = side * 0.72f + (chance(moment.seed, i) - 0.5f) * 0.2f;
        const float length = high * (1 - 0.5f * std::abs(side)) * (0.7f + 0.3f * chance(moment.seed, 20 + i)) * grow *
                             (1 - 0.25f * gone);
        const float x = footX + side * wide * 0.42f,
                    y = footY + moment.h * 0.03f * chance(moment.seed, 40 + i) + gone * 8;
        // (ax, ay) points across the crystal and (ay, -ax) along it, as y runs downwards here. A
        // lean of 0 stands upright.
        const float half = length * 0.11f + 2, ax = std::cos(lean), ay = std::sin(lean);
        const float tipX = x + ay * length, tipY = y - ax * length, kneeX = x + ay * length * 0.74f,
                    kneeY = y - ax * length * 0.74f;
        // One long face from foot over knee to tip and back; from and to are shares of the half
        // width, -1 being the left edge. Neighbouring faces must share a bound, or a gap opens.
        const auto facet = [&](float from, float to, Colour colour) {
            canvas.polygon(
                {{x + from * half * ax * 0.6f, y + from * half * ay * 0.6f},
                 {kneeX + from * half * ax, kneeY + from * half * ay},
                 {tipX, tipY},
                 {kneeX + to * half * ax, kneeY + to * half * ay},
                 {x + to * half * ax * 0.6f, y + to * half * ay * 0.6f}});
            canvas.flat(colour);
        };
        facet(-1, -0.2f, Colour(run.white, 0.96));
        facet(-0.2f, 0.35f, Colour(run.light, 0.94));
        facet(0.35f, 1, Colour(run.middle, 0.94));
    }
    Picture crystals = canvas.picture();
    // Only the crystals are faded here, since the glow in out already contains 1 - gone.
    fade(crystals, 1 - gone);
    over(out, crystals, 0, 0);
    return out;
}

}  // namespace art
