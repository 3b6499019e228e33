// Shapes of single spells: thrusts, cuts, blasts, storms, crystals. Those that many share are in Glow.cpp.
#include <array>
#include <vector>

#include "Canvas.h"
#include "Light.h"

namespace art {

namespace {

// The picture's edge is 1 on every side, however near the foot is to one of them.
std::pair<float, float> around(const Moment& m, float u, float v) {
    return {u / (2 * (u < 0 ? m.footX : 1 - m.footX)), v / (2 * (v < 0 ? m.footY : 1 - m.footY))};
}

}  // namespace

// A ring of light on the ground from which sparks rise. Its middle stays free for whoever stands there.
Picture aura(const Moment& m) {
    constexpr int kStreaks = 26;
    struct Streak {
        float x, y, high, length;
    };
    std::array<Streak, kStreaks> streaks;
    const float t = m.t, ring = .80f * (.55f + .45f * std::min(1.f, t * 4)), tall = float(m.h) / float(m.w);
    for (int i = 0; i < kStreaks; i++) {
        const float a = (float(i) + .7f * chance(m.seed, i)) * 2 * kPi / kStreaks;
        const float rise = std::fmod(t * 1.25f + chance(m.seed, 50 + i), 1.f);
        streaks[i] = {ring * std::cos(a), .34f * ring * std::sin(a), rise * 1.55f, .22f + .3f * chance(m.seed, 90 + i)};
    }
    const float shine = std::min(1.f, .35f + t * 4) * held((1.04f - t) * 3.4f);
    const Noise n(m.seed);
    return lit(m, [&](float u, float v, int x, int y) {
        const float up = v * tall, r = std::hypot(u, up / .34f), a = std::atan2(up / .34f, u);
        float s = 1.15f * bell(r - ring, .045f) + .5f * bell(r - ring * .84f, .03f) + .42f * bell(r - ring, .16f);
        s *= .65f + .55f * n.clouded(a * 2.4f + t * 5, r * 3);
        s += .10f * held(1 - r);
        for (const Streak& k : streaks) {
            const float d = std::abs(u - k.x);
            if (d > .06f) continue;
            const float along = (up - k.y - k.high) / k.length + 1;  // 0 at its lower end, 1 at its head
            if (along < 0 || along > 1.1f) continue;
            s += bell(d, .010f + .018f * along) * along * held((1.7f - k.high) * 1.4f) * held(k.high * 5) * 1.2f;
        }
        s += .20f * held(1 - std::abs(u) / ring) * std::abs(u) / ring * held(up * 8) * held(1 - up / 1.25f);
        return s * shine * edgeFade(m, x, y);
    });
}

// A needle of light that shoots to the right and tears rings into the air.
Picture lance(const Moment& m) {
    const Noise n(m.seed);
    const float t = m.t, tip = std::min(.95f, .30f + t * 2.4f), tail = held((t - .30f) * 1.45f) * .95f;
    const float across = float(m.w) / float(m.h);
    return lit(m, [&](float, float v, int x, int y) {
        const float k = (float(x) + .5f) / float(m.w), left = tip - k;
        const float wide = .05f + .42f * std::pow(held(left / .85f), .75f) * held((k - tail) * 3 + .25f);
        const float c = n.clouded(k * 5 - t * 9, v * 5);
        float s = left < 0 ? 0 : std::exp(-sq(v / wide)) * (.10f + 1.1f * c) * (.45f + .75f * held(1 - left));
        if (left >= 0) s += 1.15f * bell(v, .045f + .05f * held(left)) * (.55f + .5f * held(1 - left * 1.4f));
        s *= held((k - tail) * 7);
        s += 1.2f * std::exp(-sq(left * across * 5.5f) - sq(v * 4.6f)) * held((1.05f - t) * 2);
        for (int i = 0; i < 3; i++) {  // where it has broken through
            const float at = .34f + .22f * float(i), age = t * 2.4f + .30f - at;
            if (age < 0 || age > 1) continue;
            const float r = std::hypot((k - at + .05f * age) * across * 5.5f, v) / (.22f + .66f * std::sqrt(age));
            s += .9f * bell(r - 1, .10f + .1f * age) * sq(1 - age);
        }
        return s * edgeFade(m, x, y);
    });
}

// A turning drill, its point to the right.
Picture drill(const Moment& m) {
    const Noise n(m.seed);
    const float t = m.t, grow = std::min(1.f, .45f + t * 2.2f), out = held((1.05f - t) * 3);
    const float across = float(m.w) / float(m.h);
    return lit(m, [&](float, float v, int x, int y) {
        const float k = (float(x) + .5f) / float(m.w) / grow, left = .95f - k;
        const float round = .62f * std::pow(held(left), .9f);
        float s = 0;
        if (left > 0 && std::abs(v) < round) {
            const float w = v / round, lift = std::sqrt(1 - w * w);
            const float turn = 2 * std::asin(w) + k * 22 - t * 30;
            const float thread = .5f + .5f * std::sin(turn);
            s = (.18f + .95f * std::pow(thread, 3.f)) * (.35f + .75f * lift) * (.6f + .6f * n.clouded(turn, k * 6));
            s += .6f * bell(std::abs(w) - .97f, .05f);
            s *= held(k * 4.5f);
        }
        s += .38f * std::exp(-sq(std::max(0.f, std::abs(v) - round) / .14f)) * held(left * 5) * held(k * 4);
        s += 1.1f * std::exp(-sq(left * across * 5) - sq(v * 7));
        return s * out * edgeFade(m, x, y);
    });
}

namespace {

struct Cut {
    float x0, y0, x1, y1;  // from and to, 1 = half the smaller side of the picture
    float bend, wide, begin;
};

Picture cuts(const Moment& m, const std::vector<Cut>& all) {
    const Noise n(m.seed);
    const float unit = float(std::min(m.w, m.h)) / 2, t = m.t;
    return lit(m, [&](float u, float v, int x, int y) {
        const float px = u * float(m.w) / 2 / unit, py = v * float(m.h) / 2 / unit;
        float s = 0;
        for (const Cut& c : all) {
            const float age = t - c.begin;
            if (age < 0) continue;
            const float dx = c.x1 - c.x0, dy = c.y1 - c.y0, length = std::hypot(dx, dy);
            const float k = ((px - c.x0) * dx + (py - c.y0) * dy) / (length * length);
            if (k < 0 || k > 1) continue;
            const float head = held(age / .13f), tail = held((age - .26f) / .42f);
            const float off = ((px - c.x0) * dy - (py - c.y0) * dx) / length - c.bend * 4 * k * (1 - k);
            const float wide = c.wide * std::pow(std::sin(kPi * k), .8f) * (1 - .55f * held(age * 1.6f)) + .004f;
            const float shown = held((head - k) * 9 + .1f) * held((k - tail) * 6 + .15f) * held((.95f - age) * 3);
            const float body = held(1.15f - std::abs(off) / wide);
            s += shown * (1.25f * body + .42f * bell(off, wide * 2.6f + .03f) * (.5f + n.clouded(k * 9, off * 9)));
        }
        return s * edgeFade(m, x, y);
    });
}

}  // namespace

// Four claws that tear from above to below.
Picture claws(const Moment& m) {
    std::vector<Cut> all;
    for (int i = 0; i < 4; i++) {
        const float x = -.62f + .40f * float(i), short_ = i == 0 || i == 3 ? .16f : 0;
        all.push_back({x - .22f, .86f - short_, x + .30f, -.84f + short_, -.17f, .085f, .03f * float(i)});
    }
    return cuts(m, all);
}

Picture cross(const Moment& m) {
    return cuts(m, {{-.82f, .80f, .82f, -.80f, -.10f, .13f, 0}, {.82f, .80f, -.82f, -.80f, .10f, .13f, .16f}});
}

// Many quick cuts from all sides.
Picture flurry(const Moment& m) {
    std::vector<Cut> all;
    for (int i = 0; i < 8; i++) {
        const float a = chance(m.seed, i) * 2 * kPi, b = a + kPi + (chance(m.seed, 20 + i) - .5f) * 1.1f;
        all.push_back({.9f * std::cos(a), .9f * std::sin(a), .9f * std::cos(b), .9f * std::sin(b),
                       (chance(m.seed, 40 + i) - .5f) * .3f, .034f, .065f * float(i)});
    }
    return cuts(m, all);
}

// Fire that bursts, rolls outwards and tears.
Picture blast(const Moment& m) {
    const Noise n(m.seed), fine(m.seed + 5);
    constexpr int kSparks = 16;
    const float t = m.t;
    const float front = .30f + .58f * std::sqrt(t), cell = 1 / .30f;
    struct Spark {
        float x, y, far;
    };
    std::array<Spark, kSparks> sparks;
    for (int i = 0; i < kSparks; i++) {
        const float a = (float(i) + chance(m.seed, i)) * 2 * kPi / kSparks;
        sparks[i] = {std::cos(a), std::sin(a), (.5f + .5f * chance(m.seed, 30 + i)) * std::sqrt(t) * 1.02f};
    }
    return lit(m, [&](float u, float v, int, int) {
        const auto [fx, fy] = around(m, u, v);
        const float r = std::hypot(fx, fy);
        if (r > 1.03f) return 0.f;
        const float c = n.clouded(fx * cell * (1 - .3f * t) + 4, fy * cell * (1 - .3f * t) - t * 1.2f + 4);
        const float d = fine.clouded(fx * 7 + 9, fy * 7 - t * 3 + 9);
        const float body = held((front - r + (c - .5f) * .62f) * 4.5f);
        const float hollow = held((r - 1.25f * (t - .30f) + (d - .5f) * .75f) * 3.2f + .3f);
        float s = body * hollow * (.06f + 1.25f * c) * (1.08f - .72f * t);
        s += 1.1f * std::exp(-r * r * 14) * held(1 - t * 2.6f) +
             .30f * bell(r - front * 1.05f, .05f) * held(1 - t * 1.7f);
        for (const Spark& k : sparks) {
            const float along = fx * k.x + fy * k.y, off = std::abs(fx * k.y - fy * k.x);
            if (off > .05f || along < k.far * .62f || along > k.far) continue;
            s += 1.2f * bell(off, .012f) * held((along / k.far - .62f) * 3.2f) * (1 - t);
        }
        return s * held((1 - r) * 8) * held((1.03f - t) * 5);
    });
}

// Where a blow lands: a flash, splinters of light and a thin ring.
Picture hit(const Moment& m) {
    constexpr int kSplinters = 20;
    const float t = m.t, open = std::sqrt(t);
    struct Splinter {
        float x, y, near, far, wide;
    };
    std::array<Splinter, kSplinters> all;
    for (int i = 0; i < kSplinters; i++) {
        const float a = (float(i) + .8f * chance(m.seed, i)) * 2 * kPi / kSplinters,
                    far = open * (.45f + .55f * chance(m.seed, 30 + i));
        all[i] = {std::cos(a), std::sin(a), far * (.12f + .8f * t), far, .012f + .022f * chance(m.seed, 60 + i)};
    }
    const Noise n(m.seed);
    return lit(m, [&](float u, float v, int, int) {
        const auto [fx, fy] = around(m, u, v);
        const float r = std::hypot(fx, fy);
        if (r > 1.02f) return 0.f;
        const float a = std::atan2(fy, fx),
                    spikes = .55f + .45f * std::sin(a * 7 + float(m.seed % 9)) * std::sin(a * 3 + 1);
        float s = 1.5f * std::exp(-r * r / sq((.10f + .26f * held(t * 5) * (1 - t)) * (.45f + spikes))) *
                  held(1.2f - t * 1.7f);
        s += .8f * bell(r - .80f * open, .03f) * sq(1 - t) * held(t * 5 - .4f) *
             (.5f + n.clouded(fx * 4 + 5, fy * 4 + 5));
        for (const Splinter& k : all) {
            const float along = fx * k.x + fy * k.y, off = std::abs(fx * k.y - fy * k.x);
            if (along < k.near || along > k.far || off > .08f) continue;
            const float share = (along - k.near) / std::max(.02f, k.far - k.near);
            s += 1.25f * bell(off, k.wide * (1.1f - share)) * (.35f + .65f * share) * held((1.02f - t) * 2.2f);
        }
        return s * held((1 - r) * 8);
    });
}

// A wave that runs over the ground, with dust behind it.
Picture shock(const Moment& m) {
    const Noise n(m.seed);
    const float t = m.t, front = .22f + .68f * std::sqrt(t);
    const float reachX = 2 * std::min(m.footX, 1 - m.footX), reachY = 2 * std::min(m.footY, 1 - m.footY);
    return lit(m, [&](float px, float py, int, int) {
        const float u = px / reachX, v = py / reachY, r = std::hypot(u, v), a = std::atan2(v, u);
        if (r > 1.03f) return 0.f;
        const float c = n.clouded(3 + u * 4, 3 + v * 4), spokes = n.clouded(a * 3.4f + 12, r * 1.2f + 3);
        float s = 1.3f * bell(r - front - (spokes - .5f) * .12f, .04f + .04f * t) * (.15f + 1.1f * spokes);
        s += held((front - r) * 5) * (.75f * sq(spokes) + .14f * c) * held(r * 2.2f);
        s += 1.2f * std::exp(-r * r * 16) * held(1 - t * 1.8f);
        return s * held((1.03f - t) * 1.7f) * held((1 - r) * 9);
    });
}

// Broken ground, still glowing in its depths.
Picture crack(const Moment& m) {
    struct Line {
        float x0, y0, x1, y1, wide;
    };
    std::vector<Line> lines;
    const auto run = [&](auto&& self, float x, float y, float a, float length, float wide, int depth,
                         int seed) -> void {
        for (int i = 0; i < 5 && std::hypot(x, y) < .93f; i++) {
            const float turn = a + (chance(m.seed, seed * 13 + i) - .5f) * 1.15f, step = length / 5;
            const float nx = x + step * std::cos(turn), ny = y + step * std::sin(turn);
            lines.push_back({x, y, nx, ny, wide * (1 - .17f * float(i))});
            if (depth > 0 && i > 0 && chance(m.seed, seed * 17 + i) > .45f)
                self(self, nx, ny, turn + (chance(m.seed, seed * 19 + i) > .5f ? .8f : -.8f), length * .5f, wide * .6f,
                     depth - 1, seed * 3 + i);
            x = nx, y = ny;
        }
    };
    constexpr int kRays = 9;
    for (int i = 0; i < kRays; i++)
        run(run, 0, 0, (float(i) + .5f * chance(m.seed, i)) * 2 * kPi / kRays, .72f + .3f * chance(m.seed, 70 + i),
            .042f, 1, i + 2);
    const float reachX = 2 * std::min(m.footX, 1 - m.footX), reachY = 2 * std::min(m.footY, 1 - m.footY);
    const auto nearest = [&](float px, float py) {
        const float u = px / reachX, v = py / reachY;
        float best = 9;
        for (const Line& l : lines) {
            const float dx = l.x1 - l.x0, dy = l.y1 - l.y0;
            const float k = held(((u - l.x0) * dx + (v - l.y0) * dy) / (dx * dx + dy * dy));
            best = std::min(best, std::hypot(u - l.x0 - k * dx, v - l.y0 - k * dy) / l.wide);
        }
        return best;
    };
    Picture ground = lit(m, [&](float u, float v, int, int) {
        const float r = std::hypot(u / reachX, v / reachY), d = nearest(u, v);
        return (.75f * std::exp(-d * .62f) + .22f * held(.8f - r)) * held((1.02f - r) * 2.2f);
    });
    for (int y = 0; y < m.h; y++)
        for (int x = 0; x < m.w; x++) {
            const float u = (x + .5f) / m.w * 2 - 2 * m.footX, v = 2 - 2 * m.footY - (y + .5f) / m.h * 2;
            const float dark = held(1.35f - nearest(u, v)) * held((1 - std::hypot(u / reachX, v / reachY)) * 4);
            std::uint8_t* p = ground.at(x, y);
            constexpr std::array<float, 3> soil = {26, 14, 8};
            for (int i = 0; i < 3; i++) p[i] = std::uint8_t(float(p[i]) + (soil[i] - float(p[i])) * dark);
            p[3] = std::uint8_t(std::max(float(p[3]), 235 * dark));
        }
    return ground;
}

// A funnel of wind that turns on its foot.
Picture tornado(const Moment& m) {
    const Noise n(m.seed, 8);
    const float t = m.t, shine = std::min(1.f, .4f + t * 4) * held((1.05f - t) * 4);
    return lit(m, [&](float u, float v, int x, int y) {
        const float k = v / (2 - 2 * m.footY);
        if (k < -.06f) return 0.f;
        const float round =
            .10f + .56f * std::pow(std::max(0.f, k), 1.25f) + .035f * std::sin(k * 17 - t * 4 * kPi) * held(k * 3);
        const float w = (u - .13f * k * std::sin(k * 5 + t * 2 * kPi)) / round;
        float s = 0;
        if (std::abs(w) < 1) {
            const float turn = std::asin(w);
            const float band = n.clouded(turn * .9f + t * 8, k * 15 + turn * 1.2f);
            s = std::pow(band, 2.4f) * 3.1f * (.45f + .55f * w * w) +
                .35f * bell(std::abs(w) - .93f, .08f) * band * 1.6f;
            s += .12f;
        }
        s += .55f * std::exp(-sq(u / .34f) - sq(k * 11)) * (.5f + n.clouded(u * 4 + t * 8, k * 9));
        return s * held((1 - k) * 3.2f) * held((k + .06f) * 16) * shine * edgeFade(m, x, y);
    });
}

// A shaft of light from above in which sparks sink or rise.
Picture pillar(const Moment& m) {
    const Noise n(m.seed);
    constexpr int kMotes = 34;
    const float t = m.t, wide = .62f * std::min(1.f, t * 4 + .2f) * std::sqrt(held((1.06f - t) * 1.9f));
    const float tall = float(m.h) / float(m.w), top = 2 - 2 * m.footY;
    std::array<std::pair<float, float>, kMotes> motes;
    for (int i = 0; i < kMotes; i++)
        motes[i] = {(chance(m.seed, i) * 2 - 1) * wide * .95f, std::fmod(chance(m.seed, 50 + i) + t * .8f, 1.f) * top};
    return lit(m, [&](float u, float v, int x, int y) {
        const float k = v / (2 - 2 * m.footY), w = std::abs(u) / std::max(.02f, wide);
        const float rays = n.clouded(u * 9 + 9, 3 + t * .8f);
        float s = held((1.1f - w) * 3) * (.16f + .62f * rays) * held(1 - k * .55f) +
                  .40f * bell(w - .95f, .10f) * (1 - .6f * k);
        s += .85f * bell(u, wide * .16f + .01f) * (1 - .5f * k);
        for (const auto& [mx, my] : motes)
            if (std::abs(u - mx) < .09f && std::abs(v - my) * tall < .16f)
                s += 1.1f * std::exp(-sq((u - mx) / .03f) - sq((v - my) * tall / .055f));
        s *= held((k + .02f) * 12) * held((1 - k) * 3);
        s += 1.05f * std::exp(-sq(u / (wide + .05f)) * 2.2f - sq(v / .13f)) * held((1.05f - t) * 2);
        return s * edgeFade(m, x, y);
    });
}

// Arms of light that are sucked into a hole in the ground.
Picture vortex(const Moment& m) {
    const Noise n(m.seed);
    const float t = m.t, shine = std::min(1.f, .3f + t * 3.5f) * held((1.05f - t) * 2.6f);
    const float reachX = 2 * std::min(m.footX, 1 - m.footX), reachY = 2 * std::min(m.footY, 1 - m.footY);
    return lit(m, [&](float px, float py, int, int) {
        const float u = px / reachX, v = py / reachY, r = std::hypot(u, v) + .001f;
        if (r > 1.02f) return 0.f;
        const float a = std::atan2(v, u) + 2.6f * std::log(r) + t * 7;
        const float arm = .5f + .5f * std::sin(a * 4), c = n.clouded(6 + 2 * std::cos(a), 6 + 2 * std::sin(a) + r * 5);
        float s =
            (std::pow(arm, 2.2f) * 1.15f + .22f) * (.35f + .95f * c) * held((1 - r) * 2.4f) * held((r - .10f) * 5);
        s += .95f * bell(r - .17f, .05f);
        return s * shine;
    });
}

// A star with four long points.
Picture star(const Moment& m) {
    const float t = m.t, size = std::sin(kPi * std::clamp(t * .92f + .06f, 0.f, 1.f)), turn = (t - .5f) * .5f;
    const float reach = 1 - std::max(std::abs(m.footX - .5f), std::abs(m.footY - .5f));
    return lit(m, [&](float u, float v, int, int) {
        const float fx = u / reach / (size + .02f), fy = v / reach / (size + .02f);
        const float a = fx * std::cos(turn) - fy * std::sin(turn), b = fx * std::sin(turn) + fy * std::cos(turn);
        const float r = std::hypot(a, b);
        if (r > 1.02f) return 0.f;
        const float diagonal = std::abs((a + b) * (a - b)) * .5f;
        return (1.1f * std::exp(-std::abs(a * b) * 150) * sq(1 - r) +
                .6f * std::exp(-diagonal * 260) * sq(held(1 - r * 1.7f)) + 1.4f * std::exp(-r * r * 60) +
                .28f * std::exp(-r * r * 7)) *
               held((1 - r) * 6) * std::min(1.f, size * 1.5f);
    });
}

// Small stars that circle; loops.
Picture orbit(const Moment& m) {
    constexpr int kStars = 4;
    struct Place {
        float x, y, size;
    };
    std::array<Place, kStars> stars;
    for (int i = 0; i < kStars; i++) {
        const float a = (float(i) + m.t) * 2 * kPi / kStars;
        stars[i] = {.72f * std::cos(a), -.34f * std::sin(a), .30f + .11f * std::sin(a)};  // those in front are larger
    }
    return lit(m, [&](float u, float v, int x, int y) {
        float s = .30f * bell(std::hypot(u / .72f, v / .34f) - 1, .10f);
        for (const Place& k : stars) {
            const float a = std::abs(u - k.x) / k.size, b = std::abs(v - k.y) / k.size, r = std::hypot(a, b);
            if (r < 1) s += (1.5f * std::exp(-a * b * 34) * sq(1 - r) + std::exp(-r * r * 16)) * held((1 - r) * 5);
        }
        return s * edgeFade(m, x, y);
    });
}

// Crystals that shoot out of the ground and shatter.
Picture shards(const Moment& m) {
    constexpr int kCrystals = 9;
    const Tones& run = tones(m.colour);
    const float t = m.t, grow = std::sqrt(std::min(1.f, t * 3.4f + .12f)), gone = held((t - .58f) / .42f);
    Picture out = lit(m, [&](float u, float v, int x, int y) {
        return (.95f * std::exp(-sq(u / .8f) * 2 - sq(v / .16f)) +
                .25f * std::exp(-sq(u / .6f) - sq((v - .4f) / .6f))) *
               (1 - gone) * std::min(1.f, t * 5 + .3f) * edgeFade(m, x, y);
    });
    Canvas p(m.w, m.h);
    const float footX = m.footX * float(m.w), footY = (1 - m.footY) * float(m.h);
    const float high = footY * .95f, wide = float(m.w) * std::min(m.footX, 1 - m.footX);
    for (int i = 0; i < kCrystals; i++) {
        const int place = (i * 4) % kCrystals;  // the middle ones last, in front
        const float side = float(place) / (kCrystals - 1) * 2 - 1, lean = side * .72f + (chance(m.seed, i) - .5f) * .2f;
        const float length =
            high * (1 - .5f * std::abs(side)) * (.7f + .3f * chance(m.seed, 20 + i)) * grow * (1 - .25f * gone);
        const float x = footX + side * wide * .42f, y = footY + float(m.h) * .03f * chance(m.seed, 40 + i) + gone * 8;
        const float half = length * .11f + 2, ax = std::cos(lean), ay = std::sin(lean);
        const float tipX = x + ay * length, tipY = y - ax * length, kneeX = x + ay * length * .74f,
                    kneeY = y - ax * length * .74f;
        const auto facet = [&](float from, float to, Colour colour) {
            p.polygon({{x + from * half * ax * .6f, y + from * half * ay * .6f},
                       {kneeX + from * half * ax, kneeY + from * half * ay},
                       {tipX, tipY},
                       {kneeX + to * half * ax, kneeY + to * half * ay},
                       {x + to * half * ax * .6f, y + to * half * ay * .6f}});
            p.flat(colour);
        };
        facet(-1, -.2f, Colour(run.white, .96));
        facet(-.2f, .35f, Colour(run.light, .94));
        facet(.35f, 1, Colour(run.middle, .94));
    }
    Picture crystals = p.picture();
    fade(crystals, 1 - gone);
    over(out, crystals, 0, 0);
    return out;
}

}  // namespace art
