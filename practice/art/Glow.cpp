#include "Glow.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "Light.h"

namespace art {

const Tones& tones(std::string_view name) {
    static const std::map<std::string, Tones, std::less<>> all = {
        {"fire", {0x5A0C00, 0xE04408, 0xFFB838, 0xFFF8D8}},   {"ice", {0x08285A, 0x2A86E0, 0x8FE2FF, 0xFFFFFF}},
        {"holy", {0x5A3A00, 0xE8A828, 0xFFEC9A, 0xFFFFFF}},   {"dark", {0x240046, 0x8A2CD8, 0xDE98FF, 0xFFF2FF}},
        {"nature", {0x0A3A0C, 0x38A832, 0xB4F46A, 0xFCFFE0}}, {"storm", {0x101A5A, 0x4460F4, 0xB0D0FF, 0xFFFFFF}},
        {"blood", {0x4A0008, 0xC01424, 0xFF7A68, 0xFFEAE2}},  {"smoke", {0x4E4C4A, 0x8A8784, 0xBCB8B2, 0xE8E4DC}},
        {"steel", {0x2C4458, 0x7C98AE, 0xD4E4F0, 0xFFFFFF}},  {"ghost", {0x0C4A3A, 0x2EB48A, 0x9CF8D0, 0xF2FFF8}}};
    const auto found = all.find(name);
    return found == all.end() ? all.at("holy") : found->second;
}

void glowPoint(std::uint8_t* px, float v, const Tones& run) {
    v = held(v);
    if (v < .004f) return;
    const std::array<std::uint32_t, 4> stop = {run.dark, run.middle, run.light, run.white};
    const float p = v * 3;
    const int i = std::min(2, int(p));
    for (int k = 0; k < 3; k++) {
        const float a = float(stop[i] >> (16 - 8 * k) & 255), b = float(stop[i + 1] >> (16 - 8 * k) & 255);
        px[k] = std::uint8_t(a + (b - a) * (p - float(i)) + .5f);
    }
    px[3] = std::uint8_t(held(v * 1.9f) * 255 + .5f);
}

Picture column(const Moment& m) {
    const Noise n(m.seed);
    const float grow = std::min(1.f, m.t * 2.6f + .25f) * (m.t < .7f ? 1 : 1 - (m.t - .7f) / .42f);
    const float cell = float(m.w) * .22f;
    return lit(m, [&](float u, float v, int x, int y) {
        const float up = v / (2 - 2 * m.footY);  // 0 at the foot, 1 at the top
        const float k = std::max(0.f, up);
        const float c = n.clouded(float(x) / cell, (float(y) + m.t * float(m.h) * 1.5f) / cell);
        const float wide = .60f - .42f * k + (c - .5f) * .8f * (.25f + k);
        float s = 1.3f - std::pow(std::abs(u + (c - .5f) * .55f * k) / std::max(.05f, wide), 1.6f);
        s *= held((grow * 1.05f - k) * 3) * (.22f + 1.15f * c);
        // A flat pool of light lies at the foot, also in front of it.
        const float pool = std::exp(-sq(u / .62f) * 2.4f - sq(up * (up < 0 ? 4.f : 6.f))) * grow;
        s *= .8f * held((up + .05f) / .1f);
        return (std::max(0.f, s) * (1 - .25f * k) + .38f * pool) * edgeFade(m, x, y);
    });
}

Picture burst(const Moment& m) {
    const Noise n(m.seed + 3);
    constexpr int kRays = 15, kSparks = 18;
    std::array<std::pair<float, float>, kRays> rays;
    for (int i = 0; i < kRays; i++)
        rays[i] = {float(i) * 2 * kPi / kRays + chance(m.seed, i) * .45f, .42f + .58f * chance(m.seed, 40 + i)};
    const float t = m.t, cell = float(m.w) * .13f,
                reach = 1 - std::max(std::abs(m.footX - .5f), std::abs(m.footY - .5f));
    const float open = std::sqrt(t), out = 1 - t * t;
    std::array<std::pair<float, float>, kSparks> sparks;
    for (int i = 0; i < kSparks; i++) {
        const float a = chance(m.seed, 80 + i) * 2 * kPi, r = open * (.45f + .5f * chance(m.seed, 120 + i));
        sparks[i] = {r * std::cos(a), r * std::sin(a)};
    }
    return lit(m, [&](float u, float v, int x, int y) {
        const float fx = u / reach, fy = v / reach, r = std::hypot(fx, fy), a = std::atan2(fy, fx);
        if (r > 1.02f) return 0.f;
        float s = 0;
        for (const auto& [angle, length] : rays) {
            const float d = std::abs(std::remainder(a - angle, 2 * kPi)) * r,
                        wide = .012f + .045f * std::max(0.f, 1 - r / length);
            if (d < wide * 3) s += bell(d, wide) * held(1.05f - r / (length * (.35f + .75f * open)));
        }
        const float c = n.clouded(float(x) / cell - fx * open * 2, float(y) / cell + fy * open * 2);
        const float ball =
            held((.34f + .42f * open - r + (c - .5f) * .5f) * 3.2f) * (.22f + .75f * c) * out * out;  // billowing
        const float ring = bell(r - .86f * open, .07f) * (1 - t) * (.35f + c),
                    core = bell(r, .17f * (1.1f - t)) * (1.15f - t);
        float spark = 0;
        for (const auto& [px, py] : sparks)
            if (std::abs(fx - px) < .05f && std::abs(fy - py) < .05f)
                spark += bell(std::hypot(fx - px, fy - py), .016f);
        return (s * .85f * out + ball + ring + core + spark * out) * held((1 - r) * 6);
    });
}

Picture ray(const Moment& m) {
    const Noise n(m.seed);
    const float slim = std::min(1.f, float(m.w) / float(m.h) / 2.6f);  // a square picture holds no thick beam
    const float cell = float(m.h) * .35f * slim, t = m.t, out = t > .72f ? 1 - (t - .72f) / .36f : 1;
    return lit(m, [&](float, float v, int x, int y) {
        const float k = (float(x) + .5f) / float(m.w);
        const float c = n.clouded((float(x) - t * float(m.w) * 1.5f) / cell, float(y) / cell);
        const float wide = slim * (.18f + .34f * std::pow(std::sin(kPi * held(k)), .7f) * out);
        float s =
            std::exp(-std::pow(std::abs(v + (c - .5f) * .35f * slim) / std::max(.02f, wide), 1.7f)) * (.55f + .85f * c);
        s += bell(v, .075f * slim) * 1.1f;
        s *= held((std::min(1.f, t * 2.6f + .2f) - k) * 9) * held(k * 7);
        const float tip = std::min(.9f, t * 2.6f + .12f);
        s += std::exp(-(sq((k - tip) * float(m.w) / float(m.h) * 1.7f) + v * v) / (.09f * slim)) * 1.1f;
        return s * out * edgeFade(m, x, y);
    });
}

Picture slash(const Moment& m) {
    const Noise n(m.seed);
    const float t = m.t, end = -1.5f + 3.2f * std::min(1.f, t * 2.6f), out = held((1.04f - t) * 2.2f);
    const float tail = .25f + 1.5f * std::max(0.f, t - .25f);  // what the blade leaves behind is soon gone
    return lit(m, [&](float, float v, int x, int) {
        // A crescent that bends to the right; the blade runs along it from above to below.
        const float fx = ((float(x) + .5f) / float(m.w) - .06f) / .86f, fy = v / .93f, r = std::hypot(fx, fy);
        const float inner = std::hypot(fx + .52f, fy * 1.02f), a = std::atan2(-fy, fx + .35f), behind = end - a;
        if (r > 1.06f) return 0.f;
        const float body = held((inner - 1) / .34f) * held((1.03f - r) * 14),
                    streaks = n.clouded(r * 22, a * 1.6f + t * 2);
        const float path = behind < 0 ? bell(behind, .10f) : std::exp(-behind * tail);
        float s = std::pow(body, 1.7f) * (.25f + 1.05f * streaks) + body * .95f * bell(r - .975f, .03f);
        s += 1.1f * body * bell(behind, .2f);
        return s * path * out;
    });
}

Picture mark(const Moment& m) {
    const Noise n(m.seed);
    const float t = m.t, turn = t * .8f, shine = std::sin(kPi * std::clamp(t, .14f, .9f)), cell = float(m.w) * .1f;
    const float reachX = 2 * std::min(m.footX, 1 - m.footX), reachY = 2 * std::min(m.footY, 1 - m.footY);
    return lit(m, [&](float px, float py, int x, int y) {
        const float u = px / reachX, v = py / reachY, r = std::hypot(u, v);
        if (r > 1.05f) return 0.f;
        const float a = std::atan2(v, u) + turn, c = n.clouded(float(x) / cell, float(y) / cell);
        float s = bell(r - .90f, .024f) + bell(r - .72f, .02f) + .8f * bell(r - .34f, .02f);
        if (std::sin(a * 22) > .25f && std::sin(a * 57 + float(m.seed % 7)) > -.4f) s += bell(r - .81f, .05f) * .8f;
        if (r < .72f)
            for (int star = 0; star < 2; star++)
                for (int i = 0; i < 3; i++) {
                    const float p = 2 * kPi * (float(i) / 3 + float(star) / 6) - turn, q = p + 2 * kPi / 3;
                    const float ax = .72f * std::cos(p), ay = .72f * std::sin(p), bx = .72f * std::cos(q),
                                by = .72f * std::sin(q);
                    const float d =
                        std::abs((u - ax) * (by - ay) - (v - ay) * (bx - ax)) / std::hypot(bx - ax, by - ay);
                    if (d < .06f) s += bell(d, .018f) * .75f;
                }
        s = s * (.7f + .5f * c) + .3f * std::max(0.f, 1 - r) * (.5f + c) + .2f * bell(r - .8f, .14f);
        return s * shine * held((1.05f - r) * 12);
    });
}

Picture bolt(const Moment& m) {
    const float t = m.t, flash = t < .15f ? .55f : std::max(0.f, 1 - (t - .15f) / .85f), foot = 1 - m.footY;
    const auto moment = unsigned(t * 8.01f);
    constexpr int kSteps = 14;
    std::array<float, kSteps + 1> main{}, side{};  // x by height, from the foot upwards
    for (int i = 1; i <= kSteps; i++) {
        main[i] = main[i - 1] * .82f + (chance(m.seed * 31 + moment, i) - .5f) * .42f;
        side[i] = i < 5 ? main[i] : side[i - 1] + (chance(m.seed * 57 + moment, i) - .28f) * .3f;
    }
    const Noise n(m.seed);
    return lit(m, [&](float u, float v, int x, int y) {
        const float k = std::max(0.f, v / 2 / foot) * kSteps;
        const int i = std::min(kSteps - 1, int(k));
        const float f = std::min(1.f, k - float(i)), d = std::abs(u - main[i] - (main[i + 1] - main[i]) * f),
                    e = std::abs(u - side[i] - (side[i + 1] - side[i]) * f);
        float s =
            (bell(d, .045f) * 1.5f + .42f * bell(d, .22f) + (i > 4 ? .7f * bell(e, .026f) : 0)) * held((v + .1f) * 10);
        s += 1.2f * std::exp(-sq(u / .55f) * 3 - sq(v / .16f)) + .25f * bell(std::hypot(u, v), .6f);
        return s * flash * (.75f + .5f * n.at(float(x) / 9, float(y) / 9)) * held(float(std::min(x, m.w - x)) / 8) *
               held(float(m.h - y) / 8) * held(float(y) / (.3f * float(m.h)));
    });
}

Picture missile(const Moment& m) {
    const Noise n(m.seed, 8);
    const float cell = float(m.h) * .3f, head = .84f;
    const float along = float(m.w) / float(m.h);
    return lit(m, [&](float, float v, int x, int y) {
        const float k = (float(x) + .5f) / float(m.w);
        const float c = n.clouded(float(x) / cell + m.t * 8 * -1, float(y) / cell);  // the tail streams backwards
        const float behind = std::max(0.f, (head - k) / head), wide = .62f * (1 - behind) + .05f;
        float s = held((head + .07f - k) * 11) * std::exp(-sq((v + (c - .5f) * .7f * behind) / wide) * 2.2f) *
                  (1 - behind * .9f) * (.45f + .9f * c);
        s += 1.3f * std::exp(-(sq((k - head) * along * 2) + v * v) / .16f) +
             .5f * bell(v, .08f) * (1 - behind) * held((head - k) * 16 + 1);
        return s * edgeFade(m, x, y);
    });
}

Picture flame(const Moment& m) {
    const Noise n(m.seed, 6);
    const float cell = float(m.w) * .26f;
    return lit(m, [&](float u, float v, int x, int y) {
        const float k = v / (2 - 2 * m.footY) + .06f;
        if (k < 0) return 0.f;
        const float c = n.clouded(float(x) / cell, float(y) / cell + m.t * 6),
                    d = n.at(float(x) / cell * .6f + 3, float(y) / cell * .7f + m.t * 6);
        const float wide = .62f * std::sqrt(held(k / .16f)) * std::pow(std::max(0.f, 1.08f - k), .75f);
        const float body = 1 - std::abs(u + (d - .5f) * 1.1f * k) / std::max(.03f, wide);
        const float s =
            held(body * 1.5f) * (1.12f - .78f * k) * (.5f + .75f * c) - std::max(0.f, k - .3f) * (1 - c) * .75f;
        return std::max(0.f, s) * edgeFade(m, x, y);
    });
}

GlowShape shapeNamed(std::string_view name) {
    static const std::map<std::string, GlowShape, std::less<>> all = {
        {"column", column}, {"burst", burst},     {"ray", ray},       {"slash", slash},     {"mark", mark},
        {"bolt", bolt},     {"missile", missile}, {"flame", flame},   {"aura", aura},       {"lance", lance},
        {"drill", drill},   {"claws", claws},     {"cross", cross},   {"flurry", flurry},   {"blast", blast},
        {"hit", hit},       {"shock", shock},     {"crack", crack},   {"tornado", tornado}, {"pillar", pillar},
        {"vortex", vortex}, {"star", star},       {"shards", shards}, {"orbit", orbit}};
    const auto found = all.find(name);
    return found == all.end() ? nullptr : found->second;
}

}  // namespace art
