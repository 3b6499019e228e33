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

void glowPoint(std::uint8_t* pixel, float v, const Tones& run) {
    v = held(v);
    if (v < 0.004f) return;
    const std::array<std::uint32_t, 4> stop = {run.dark, run.middle, run.light, run.white};
    const float place = v * 3;
    const int i = std::min(2, static_cast<int>(place));
    for (int part = 0; part < 3; ++part) {
        const float a = static_cast<float>(stop[i] >> (16 - 8 * part) & 255),
                    b = static_cast<float>(stop[i + 1] >> (16 - 8 * part) & 255);
        pixel[part] = static_cast<std::uint8_t>(a + (b - a) * (place - i) + 0.5f);
    }
    pixel[3] = static_cast<std::uint8_t>(held(v * 1.9f) * 255 + 0.5f);
}

Picture column(const Moment& moment) {
    const Noise noise(moment.seed);
    const float grow = std::min(1.0f, moment.t * 2.6f + 0.25f) * (moment.t < 0.7f ? 1 : 1 - (moment.t - 0.7f) / 0.42f);
    const float cell = moment.w * 0.22f;
    return lit(moment, [&](float u, float v, int x, int y) {
        const float up = v / (2 - 2 * moment.footY);  // 0 at the foot, 1 at the top
        const float height = std::max(0.0f, up);
        const float cloud = noise.clouded(x / cell, (y + moment.t * moment.h * 1.5f) / cell);
        const float wide = 0.60f - 0.42f * height + (cloud - 0.5f) * 0.8f * (0.25f + height);
        float shine = 1.3f - std::pow(std::abs(u + (cloud - 0.5f) * 0.55f * height) / std::max(0.05f, wide), 1.6f);
        shine *= held((grow * 1.05f - height) * 3) * (0.22f + 1.15f * cloud);
        // A flat pool of light lies at the foot, also in front of it.
        const float pool = std::exp(-sq(u / 0.62f) * 2.4f - sq(up * (up < 0 ? 4.0f : 6.0f))) * grow;
        shine *= 0.8f * held((up + 0.05f) / 0.1f);
        return (std::max(0.0f, shine) * (1 - 0.25f * height) + 0.38f * pool) * edgeFade(moment, x, y);
    });
}

Picture burst(const Moment& moment) {
    const Noise noise(moment.seed + 3);
    constexpr int kRays = 15, kSparks = 18;
    std::array<std::pair<float, float>, kRays> rays;
    for (int i = 0; i < kRays; ++i)
        rays[i] = {
            static_cast<float>(i) * 2 * kPi / kRays + chance(moment.seed, i) * 0.45f,
            0.42f + 0.58f * chance(moment.seed, 40 + i)};
    const float t = moment.t, cell = moment.w * 0.13f,
                reach = 1 - std::max(std::abs(moment.footX - 0.5f), std::abs(moment.footY - 0.5f));
    const float open = std::sqrt(t), out = 1 - t * t;
    std::array<std::pair<float, float>, kSparks> sparks;
    for (int i = 0; i < kSparks; ++i) {
        const float turn = chance(moment.seed, 80 + i) * 2 * kPi,
                    r = open * (0.45f + 0.5f * chance(moment.seed, 120 + i));
        sparks[i] = {r * std::cos(turn), r * std::sin(turn)};
    }
    return lit(moment, [&](float u, float v, int x, int y) {
        const float fx = u / reach, fy = v / reach, r = std::hypot(fx, fy), turn = std::atan2(fy, fx);
        if (r > 1.02f) return 0.0f;
        float shine = 0;
        for (const auto& [angle, length] : rays) {
            const float d = std::abs(std::remainder(turn - angle, 2 * kPi)) * r,
                        wide = 0.012f + 0.045f * std::max(0.0f, 1 - r / length);
            if (d < wide * 3) shine += bell(d, wide) * held(1.05f - r / (length * (0.35f + 0.75f * open)));
        }
        const float cloud = noise.clouded(x / cell - fx * open * 2, y / cell + fy * open * 2);
        const float ball = held((0.34f + 0.42f * open - r + (cloud - 0.5f) * 0.5f) * 3.2f) * (0.22f + 0.75f * cloud) *
                           out * out;  // billowing
        const float ring = bell(r - 0.86f * open, 0.07f) * (1 - t) * (0.35f + cloud),
                    core = bell(r, 0.17f * (1.1f - t)) * (1.15f - t);
        float spark = 0;
        for (const auto& [px, py] : sparks)
            if (std::abs(fx - px) < 0.05f && std::abs(fy - py) < 0.05f)
                spark += bell(std::hypot(fx - px, fy - py), 0.016f);
        return (shine * 0.85f * out + ball + ring + core + spark * out) * held((1 - r) * 6);
    });
}

Picture ray(const Moment& moment) {
    const Noise noise(moment.seed);
    const float slim =
        std::min(1.0f, static_cast<float>(moment.w) / moment.h / 2.6f);  // a square picture holds no thick beam
    const float cell = moment.h * 0.35f * slim, t = moment.t, out = t > 0.72f ? 1 - (t - 0.72f) / 0.36f : 1;
    return lit(moment, [&](float, float v, int x, int y) {
        const float along = (x + 0.5f) / moment.w;
        const float cloud = noise.clouded((x - t * moment.w * 1.5f) / cell, y / cell);
        const float wide = slim * (0.18f + 0.34f * std::pow(std::sin(kPi * held(along)), 0.7f) * out);
        float shine = std::exp(-std::pow(std::abs(v + (cloud - 0.5f) * 0.35f * slim) / std::max(0.02f, wide), 1.7f)) *
                      (0.55f + 0.85f * cloud);
        shine += bell(v, 0.075f * slim) * 1.1f;
        shine *= held((std::min(1.0f, t * 2.6f + 0.2f) - along) * 9) * held(along * 7);
        const float tip = std::min(0.9f, t * 2.6f + 0.12f);
        shine += std::exp(-(sq((along - tip) * moment.w / moment.h * 1.7f) + v * v) / (0.09f * slim)) * 1.1f;
        return shine * out * edgeFade(moment, x, y);
    });
}

Picture slash(const Moment& moment) {
    const Noise noise(moment.seed);
    const float t = moment.t, end = -1.5f + 3.2f * std::min(1.0f, t * 2.6f), out = held((1.04f - t) * 2.2f);
    const float tail = 0.25f + 1.5f * std::max(0.0f, t - 0.25f);  // what the blade leaves behind is soon gone
    return lit(moment, [&](float, float v, int x, int) {
        // A crescent that bends to the right; the blade runs along it from above to below.
        const float fx = ((x + 0.5f) / moment.w - 0.06f) / 0.86f, fy = v / 0.93f, r = std::hypot(fx, fy);
        const float inner = std::hypot(fx + 0.52f, fy * 1.02f), turn = std::atan2(-fy, fx + 0.35f), behind = end - turn;
        if (r > 1.06f) return 0.0f;
        const float body = held((inner - 1) / 0.34f) * held((1.03f - r) * 14),
                    streaks = noise.clouded(r * 22, turn * 1.6f + t * 2);
        const float path = behind < 0 ? bell(behind, 0.10f) : std::exp(-behind * tail);
        float shine = std::pow(body, 1.7f) * (0.25f + 1.05f * streaks) + body * 0.95f * bell(r - 0.975f, 0.03f);
        shine += 1.1f * body * bell(behind, 0.2f);
        return shine * path * out;
    });
}

Picture mark(const Moment& moment) {
    const Noise noise(moment.seed);
    const float t = moment.t, turn = t * 0.8f, fade = std::sin(kPi * std::clamp(t, 0.14f, 0.9f)),
                cell = moment.w * 0.1f;
    const float reachX = 2 * std::min(moment.footX, 1 - moment.footX),
                reachY = 2 * std::min(moment.footY, 1 - moment.footY);
    return lit(moment, [&](float px, float py, int x, int y) {
        const float u = px / reachX, v = py / reachY, r = std::hypot(u, v);
        if (r > 1.05f) return 0.0f;
        const float angle = std::atan2(v, u) + turn, cloud = noise.clouded(x / cell, y / cell);
        float shine = bell(r - 0.90f, 0.024f) + bell(r - 0.72f, 0.02f) + 0.8f * bell(r - 0.34f, 0.02f);
        if (std::sin(angle * 22) > 0.25f && std::sin(angle * 57 + (moment.seed % 7)) > -0.4f)
            shine += bell(r - 0.81f, 0.05f) * 0.8f;
        if (r < 0.72f)
            for (int star = 0; star < 2; ++star)
                for (int i = 0; i < 3; ++i) {
                    const float first = 2 * kPi * (static_cast<float>(i) / 3 + static_cast<float>(star) / 6) - turn,
                                second = first + 2 * kPi / 3;
                    const float ax = 0.72f * std::cos(first), ay = 0.72f * std::sin(first),
                                bx = 0.72f * std::cos(second), by = 0.72f * std::sin(second);
                    const float d =
                        std::abs((u - ax) * (by - ay) - (v - ay) * (bx - ax)) / std::hypot(bx - ax, by - ay);
                    if (d < 0.06f) shine += bell(d, 0.018f) * 0.75f;
                }
        shine = shine * (0.7f + 0.5f * cloud) + 0.3f * std::max(0.0f, 1 - r) * (0.5f + cloud) +
                0.2f * bell(r - 0.8f, 0.14f);
        return shine * fade * held((1.05f - r) * 12);
    });
}

Picture bolt(const Moment& moment) {
    const float t = moment.t, flash = t < 0.15f ? 0.55f : std::max(0.0f, 1 - (t - 0.15f) / 0.85f),
                foot = 1 - moment.footY;
    const auto flicker = static_cast<unsigned>(t * 8.01f);
    constexpr int kSteps = 14;
    std::array<float, kSteps + 1> main{}, side{};  // x by height, from the foot upwards
    for (int i = 1; i <= kSteps; ++i) {
        main[i] = main[i - 1] * 0.82f + (chance(moment.seed * 31 + flicker, i) - 0.5f) * 0.42f;
        side[i] = i < 5 ? main[i] : side[i - 1] + (chance(moment.seed * 57 + flicker, i) - 0.28f) * 0.3f;
    }
    const Noise noise(moment.seed);
    return lit(moment, [&](float u, float v, int x, int y) {
        const float joint = std::max(0.0f, v / 2 / foot) * kSteps;
        const int i = std::min(kSteps - 1, static_cast<int>(joint));
        const float share = std::min(1.0f, joint - i), d = std::abs(u - main[i] - (main[i + 1] - main[i]) * share),
                    besides = std::abs(u - side[i] - (side[i + 1] - side[i]) * share);
        float shine = (bell(d, 0.045f) * 1.5f + 0.42f * bell(d, 0.22f) + (i > 4 ? 0.7f * bell(besides, 0.026f) : 0)) *
                      held((v + 0.1f) * 10);
        shine += 1.2f * std::exp(-sq(u / 0.55f) * 3 - sq(v / 0.16f)) + 0.25f * bell(std::hypot(u, v), 0.6f);
        return shine * flash * (0.75f + 0.5f * noise.at(static_cast<float>(x) / 9, static_cast<float>(y) / 9)) *
               held(static_cast<float>(std::min(x, moment.w - x)) / 8) * held(static_cast<float>(moment.h - y) / 8) *
               held(y / (0.3f * moment.h));
    });
}

Picture missile(const Moment& moment) {
    const Noise noise(moment.seed, 8);
    const float cell = moment.h * 0.3f, head = 0.84f;
    const float longer = static_cast<float>(moment.w) / moment.h;
    return lit(moment, [&](float, float v, int x, int y) {
        const float along = (x + 0.5f) / moment.w;
        const float cloud = noise.clouded(x / cell + moment.t * 8 * -1,
                                          y / cell);  // the tail streams backwards
        const float behind = std::max(0.0f, (head - along) / head), wide = 0.62f * (1 - behind) + 0.05f;
        float shine = held((head + 0.07f - along) * 11) *
                      std::exp(-sq((v + (cloud - 0.5f) * 0.7f * behind) / wide) * 2.2f) * (1 - behind * 0.9f) *
                      (0.45f + 0.9f * cloud);
        shine += 1.3f * std::exp(-(sq((along - head) * longer * 2) + v * v) / 0.16f) +
                 0.5f * bell(v, 0.08f) * (1 - behind) * held((head - along) * 16 + 1);
        return shine * edgeFade(moment, x, y);
    });
}

Picture flame(const Moment& moment) {
    const Noise noise(moment.seed, 6);
    const float cell = moment.w * 0.26f;
    return lit(moment, [&](float u, float v, int x, int y) {
        const float height = v / (2 - 2 * moment.footY) + 0.06f;
        if (height < 0) return 0.0f;
        const float cloud = noise.clouded(x / cell, y / cell + moment.t * 6),
                    d = noise.at(x / cell * 0.6f + 3, y / cell * 0.7f + moment.t * 6);
        const float wide = 0.62f * std::sqrt(held(height / 0.16f)) * std::pow(std::max(0.0f, 1.08f - height), 0.75f);
        const float body = 1 - std::abs(u + (d - 0.5f) * 1.1f * height) / std::max(0.03f, wide);
        const float shine = held(body * 1.5f) * (1.12f - 0.78f * height) * (0.5f + 0.75f * cloud) -
                            std::max(0.0f, height - 0.3f) * (1 - cloud) * 0.75f;
        return std::max(0.0f, shine) * edgeFade(moment, x, y);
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
