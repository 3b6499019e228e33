// What moves in the city: people, smoke, water, birds, clouds, flags. Every list ends where it begins.
#include "CityLife.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <random>

#include "Glow.h"
#include "Kit.h"
#include "Recipes.h"

namespace art {

void dab(Picture& p, float x, float y, float r, std::uint32_t colour, float alpha, float hard) {
    for (int j = std::max(0, int(y - r)); j <= std::min(p.h - 1, int(y + r)); j++)
        for (int i = std::max(0, int(x - r)); i <= std::min(p.w - 1, int(x + r)); i++) {
            const float d = std::hypot(float(i) + .5f - x, float(j) + .5f - y) / r;
            if (d >= 1) continue;
            const float k = std::min(1.f, (1 - d) / (1 - hard * .7f)), a = alpha * k * k * (3 - 2 * k);
            std::uint8_t* s = p.at(i, j);
            const float under = float(s[3]) / 255, all = a + under * (1 - a);
            if (all < .002f) continue;
            for (int c = 0; c < 3; c++)
                s[c] =
                    std::uint8_t((float(colour >> (16 - 8 * c) & 255) * a + float(s[c]) * under * (1 - a)) / all + .5f);
            s[3] = std::uint8_t(all * 255 + .5f);
        }
}

float jitter(int i, int k) {
    std::mt19937 dice(unsigned(i * 977 + k * 131 + 7));
    dice.discard(3);
    return float(dice() >> 8) / float(1 << 24);
}

Frames empty(const Order& o, int otherwise) {
    return Frames(std::size_t(o.num("frames", otherwise)), Picture(o.w, o.h));
}

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

// Puffs rise from the lower middle, grow, bend in the wind and thin out.
Frames smoke(const Order& o) {
    Frames frames = empty(o, 24);
    constexpr int kPuffs = 30, kRounds = 3;  // a puff lives for three rounds of the list
    const std::uint32_t light = o.num("dark") ? 0x5E5866 : 0xE2DED6, low = o.num("dark") ? 0x3A3442 : 0xB2ACA4;
    const float wind = float(o.num("wind", .55));
    for (std::size_t f = 0; f < frames.size(); f++)
        for (int i = kPuffs; i-- > 0;) {
            const float age = part((float(f) / float(frames.size()) + float(i)) / kRounds +
                                   float(i / kRounds) * kRounds / float(kPuffs));
            const int who = i / kRounds;
            const float up = std::pow(age, .8f), sway = std::sin(age * 5 + jitter(who, 1) * 6) * .05f * age;
            const float x = float(o.w) * (.28f + wind * .6f * age * age + sway + (jitter(who, 2) - .5f) * .05f);
            const float r = float(o.w) * (.07f + .17f * age) * (.8f + .4f * jitter(who, 3));
            const float y = float(o.h) - r * .5f - 3 - up * (float(o.h) - r * 1.8f);
            const float a = .52f * std::min(1.f, age * 7) * std::pow(1 - age, 1.3f);
            dab(frames[f], x + r * .16f, y + r * .2f, r, low, a * .7f);
            dab(frames[f], x, y, r * .9f, light, a);
        }
    return frames;
}

// A cloud drifts without end: the same clouds flow twice, half a round apart, and melt into each other.
Frames cloud(const Order& o) {
    Frames frames = empty(o, 24);
    const Noise n(unsigned(o.num("seed", 3)), 16);
    const bool fog = o.num("fog") != 0;
    const Colour top = o.colour("top", 0xFFF8EC), low = o.colour("low", 0xB9C4D4);
    const float cell = float(o.h) * (fog ? .5f : .34f), strength = float(o.num("strength", fog ? .55 : .92));
    for (std::size_t f = 0; f < frames.size(); f++) {
        const float t = float(f) / float(frames.size());
        for (int y = 0; y < o.h; y++)
            for (int x = 0; x < o.w; x++) {
                const float u = (float(x) + .5f) / float(o.w) * 2 - 1, v = (float(y) + .5f) / float(o.h) * 2 - 1;
                const float body =
                    1 - std::pow(std::abs(u), 2.2f) - (v > 0 && !fog ? v * v * v * v * 1.6f + v * .3f : v * v * 1.1f);
                if (body <= 0) continue;
                float thick = 0, shade = 0;
                for (int flow = 0; flow < 2; flow++) {
                    const float when = part(t + float(flow) * .5f), share = 1 - std::abs(2 * when - 1),
                                shift = when * .9f;
                    const float px = float(x) / cell - shift + float(flow) * 5, py = float(y) / cell;
                    const float c = n.clouded(px, py);
                    thick += share * c, shade += share * (c - n.clouded(px + .16f, py + .3f));
                }
                const float d =
                    std::clamp((thick * .9f + body * .62f - (fog ? .62f : .70f)) * (fog ? 1.6f : 3.4f), 0.f, 1.f) *
                    std::min(1.f, body * 2.4f);
                if (d < .01f) continue;
                const Colour k = mixed(low, top, std::clamp(.62f - v * .42f + shade * (fog ? .5f : 2.2f), 0.f, 1.f));
                std::uint8_t* s = frames[f].at(x, y);
                s[0] = std::uint8_t(k.r * 255), s[1] = std::uint8_t(k.g * 255), s[2] = std::uint8_t(k.b * 255);
                s[3] = std::uint8_t(d * strength * 255);
            }
    }
    return frames;
}

void bird(Canvas& p, double x, double y, double size, double beat, double bank, Colour body) {
    cairo_t* c = p.c();
    cairo_save(c);
    cairo_translate(c, x, y);
    cairo_rotate(c, bank * .3);
    const double up = -size * .55 * std::sin(beat * 2 * kPi) - size * .12;
    for (double side : {-1.0, 1.0}) {
        cairo_move_to(c, 0, -size * .05);
        cairo_curve_to(c, side * size * .4, up * 1.2 - size * .12, side * size * .7, up - size * .05, side * size,
                       up * .55);
        cairo_curve_to(c, side * size * .6, up * .7 + size * .08, side * size * .3, up * .5 + size * .2, 0, size * .14);
        p.flat(body);
    }
    p.oval(0, size * .03, size * .12, size * .2);
    p.flat(mixed(body, 0x000000, .15));
    cairo_restore(c);
}

// A flock circles; each bird keeps its place in it.
Frames birds(const Order& o) {
    Frames frames = empty(o, 60);
    const int count = int(o.num("count", 5));
    const double size = o.num("bird", 9), flaps = std::round(double(frames.size()) / 9);
    const Colour colour = o.colour("colour", 0xF4F1EA);
    for (std::size_t f = 0; f < frames.size(); f++) {
        Canvas p(o.w, o.h);
        for (int i = 0; i < count; i++) {
            const double t = double(f) / double(frames.size()), a = t * 2 * kPi - i * .27 - jitter(i, 5) * .2;
            const double rx = o.w * .5 - size * 2.4, ry = o.h * .5 - size * 2, far = .78 + .22 * std::sin(a);
            const double x = o.w * .5 + rx * std::cos(a) * (.9 + .1 * jitter(i, 1)),
                         y = o.h * .5 + ry * std::sin(a) * (.7 + .3 * jitter(i, 2));
            const double glide =
                std::sin(a * 2 + jitter(i, 4)) > .2 ? .12 : 1;  // they rest on their wings now and then
            bird(p, x, y, size * far * (.85 + .3 * jitter(i, 3)), part(float(t * flaps) + jitter(i, 6)) * glide,
                 -std::sin(a), mixed(colour, 0x3A4656, (1 - far) * .9));
        }
        frames[f] = p.picture();
    }
    return frames;
}

Frames butterflies(const Order& o) {
    Frames frames = empty(o, 48);
    const std::uint32_t wings[] = {0xFFC83C, 0x7FC8F4, 0xF58AB0, 0xFFF2D0};
    for (std::size_t f = 0; f < frames.size(); f++) {
        Canvas p(o.w, o.h);
        cairo_t* c = p.c();
        for (int i = 0; i < int(o.num("count", 4)); i++) {
            const float t = float(f) / float(frames.size()) * 2 * kPi;
            const double x = o.w * (.5 + .38 * std::sin(t * (1 + i % 2) + i * 1.9)),
                         y = o.h * (.5 + .34 * std::sin(t * 2 + i * 2.4) * std::cos(t + i));
            const double open = .25 + .75 * std::abs(std::sin(t * 12 + i));
            for (double side : {-1.0, 1.0}) {
                p.oval(x + side * 2.6 * open, y - 1.6, 2.8 * open, 3.2);
                p.flat(wings[i % 4]);
                p.oval(x + side * 2.0 * open, y + 2.0, 2.0 * open, 2.2);
                p.flat(mixed(wings[i % 4], 0x6A3A10, .25));
            }
            cairo_rectangle(c, x - .5, y - 3, 1, 6);
            p.flat(0x3A2A1C);
        }
        frames[f] = p.picture();
    }
    return frames;
}

// Golden dust in the light, leaves that fall, souls that rise.
Frames motes(const Order& o) {
    Frames frames = empty(o, 40);
    const std::uint32_t colour =
        std::uint32_t(std::strtoul(o.text("colour", "FFE9A0").c_str() + (o.text("colour")[0] == '#'), nullptr, 16));
    const bool fall = o.num("fall") != 0;
    const int count = int(o.num("count", 22));
    for (std::size_t f = 0; f < frames.size(); f++)
        for (int i = 0; i < count; i++) {
            const float age = part(float(f) / float(frames.size()) + jitter(i, 1)), way = fall ? age : 1 - age;
            const float x = float(o.w) * (.12f + .76f * jitter(i, 2)) + std::sin(age * 2 * kPi + float(i)) * 9,
                        y = float(o.h) * (.06f + .88f * way);
            const float a = std::sin(age * kPi) * (.5f + .5f * std::sin(age * 2 * kPi * 3 + float(i))),
                        r = 1.2f + 1.9f * jitter(i, 3);
            if (fall) {
                const std::uint32_t leaf[] = {0xE0A030, 0xC8682A, 0xA8B040};
                dab(frames[f], x, y, r * 1.5f, leaf[i % 3], std::sin(age * kPi) * .95f, 1);
                continue;
            }
            dab(frames[f], x, y, r * 3.4f, colour, a * .35f);
            dab(frames[f], x, y, r, 0xFFFFFF, a * .9f, .6f);
        }
    return frames;
}

Frames waterfall(const Order& o) {
    Frames frames = empty(o, 16);
    const Noise n(unsigned(o.num("seed", 5)), 12);
    for (std::size_t f = 0; f < frames.size(); f++) {
        const float t = float(f) / float(frames.size());
        for (int y = 0; y < o.h; y++)
            for (int x = 0; x < o.w; x++) {
                const float k = float(y) / float(o.h), u = (float(x) + .5f) / float(o.w) * 2 - 1;
                const float wide = .28f + .3f * k + .08f * std::sin(k * 9),
                            c = n.clouded(float(x) * .32f, float(y) * .055f - t * 12);
                const float a = std::clamp((1 - std::abs(u) / wide) * 2.2f, 0.f, 1.f) * (.42f + .85f * c) *
                                std::min(1.f, k * 14) * std::min(1.f, (1 - k) * 6);
                if (a < .02f) continue;
                const Colour tone = mixed(0x9FC4DC, 0xFFFFFF, std::clamp(c * 1.7 - .3, 0.0, 1.0));
                std::uint8_t* s = frames[f].at(x, y);
                s[0] = std::uint8_t(tone.r * 255), s[1] = std::uint8_t(tone.g * 255), s[2] = std::uint8_t(tone.b * 255);
                s[3] = std::uint8_t(std::min(1.f, a) * 225);
            }
        for (int i = 0; i < 14; i++) {  // spray at its foot
            const float age = part(t + jitter(i, 1));
            dab(frames[f], float(o.w) * (.5f + (jitter(i, 2) - .5f) * .7f), float(o.h) * (.94f - .1f * age),
                4 + 8 * age, 0xF4FAFF, .3f * (1 - age));
        }
    }
    return frames;
}

// A pennant on its pole; waves run from the pole to the tip.
Frames flag(const Order& o) {
    Frames frames = empty(o, 16);
    const Run& t = tone::enamel(o.text("tone", "red"));
    const double w = o.w, h = o.h;
    for (std::size_t f = 0; f < frames.size(); f++) {
        Canvas p(o.w, o.h);
        cairo_t* c = p.c();
        const double time = double(f) / double(frames.size()) * 2 * kPi, x0 = w * .08, high = h * .40;
        constexpr int kStrips = 26;
        for (int i = 0; i < kStrips; i++) {
            auto place = [&](int k) {
                const double u = double(k) / kStrips;
                return std::pair{x0 + u * w * .88, h * .08 + std::sin(u * 7 - time) * h * .075 * u + u * h * .05};
            };
            const auto [xa, ya] = place(i);
            const auto [xb, yb] = place(i + 1);
            const double u = double(i) / kStrips, tip = u < .62 ? 1 : 1 - (u - .62) * .9,
                         slope = std::cos(u * 7 - time);
            const double a0 = high * (1 - tip) / 2, a1 = high * (1 + tip) / 2;
            p.polygon({{xa, ya + a0}, {xb + .6, yb + a0}, {xb + .6, yb + a1}, {xa, ya + a1}});
            const Colour cloth = slope > 0 ? mixed(t[1], t[0], slope * .7) : mixed(t[1], t[2], -slope * .8);
            p.flat(cloth);
            p.polygon(
                {{xa, ya + high * .40}, {xb + .6, yb + high * .40}, {xb + .6, yb + high * .60}, {xa, ya + high * .60}});
            p.flat(mixed(0xF2CB6C, cloth, .25));
        }
        cairo_rectangle(c, x0 - w * .025, h * .04, std::max(2.0, w * .03), h * .94);
        p.down(0, h, {0xD8B078, 0x7E5A34});
        p.disc(x0 - w * .01, h * .04, std::max(2.0, w * .04));
        p.flat(0xF2CB6C);
        frames[f] = p.picture();
    }
    return frames;
}

// A fire that stands still and flickers, with its light around it and sparks above.
Frames fire(const Order& o) {
    Frames frames = empty(o, 12);
    const std::string colour = o.text("colour", "fire");
    const std::uint32_t glow = colour == "fire" ? 0xFFA040 : colour == "ghost" ? 0x50F0B0 : 0xB070FF;
    for (std::size_t f = 0; f < frames.size(); f++) {
        const float t = float(f) / float(frames.size());
        dab(frames[f], float(o.w) / 2, float(o.h) * .74f, float(o.w) * .48f, glow, .26f + .05f * std::sin(t * 2 * kPi));
        over(frames[f],
             flame({.w = o.w, .h = o.h, .t = t, .seed = unsigned(o.num("seed", 4)), .footY = .1f, .colour = colour}), 0,
             0);
        for (int i = 0; i < 8; i++) {
            const float age = part(t + jitter(i, 1));
            dab(frames[f], float(o.w) * (.5f + (jitter(i, 2) - .5f) * .5f + .06f * std::sin(age * 8 + float(i))),
                float(o.h) * (.7f - .62f * age), 1.6f, 0xFFE8A0, (1 - age) * .9f, 1);
        }
    }
    return frames;
}

// Sparks leap around a ball of crystal.
Frames arcs(const Order& o) {
    Frames frames = empty(o, 8);
    const Tones& t = tones(o.text("colour", "storm"));
    const double mx = o.w / 2.0, my = o.h / 2.0, reach = std::min(mx, my) - 6;
    for (std::size_t f = 0; f < frames.size(); f++) {
        Canvas p(o.w, o.h);
        cairo_t* c = p.c();
        cairo_set_line_join(c, CAIRO_LINE_JOIN_ROUND);
        const double fade = 1 - double(f) / double(frames.size()) * .6;
        for (int i = 0; i < 5; i++) {
            const int seed = int(f) * 7 + i;
            const double a = jitter(seed, 1) * 2 * kPi, turn = (jitter(seed, 2) - .5) * 2.6;
            auto path = [&] {
                cairo_new_path(c);
                for (int k = 0; k <= 7; k++) {
                    const double u = k / 7.0, r = reach * (.35 + .6 * u) + (jitter(seed, 10 + k) - .5) * reach * .3;
                    cairo_line_to(c, mx + r * std::cos(a + turn * u), my + r * std::sin(a + turn * u));
                }
            };
            path();
            p.line(Colour(t.middle, .28 * fade), 7);
            path();
            p.line(Colour(t.light, .6 * fade), 3);
            path();
            p.line(Colour(t.white, .95 * fade), 1.2);
        }
        frames[f] = p.picture();
    }
    return frames;
}

Frames life(const Order& o) {
    static const std::map<std::string, Frames (*)(const Order&)> all = {{"stroll", stroll},
                                                                        {"stay", stay},
                                                                        {"drive", drive},
                                                                        {"smoke", smoke},
                                                                        {"cloud", cloud},
                                                                        {"birds", birds},
                                                                        {"butterflies", butterflies},
                                                                        {"motes", motes},
                                                                        {"fountain", fountainFrames},
                                                                        {"waterfall", waterfall},
                                                                        {"flag", flag},
                                                                        {"mill", mill},
                                                                        {"fire", fire},
                                                                        {"hover", hover},
                                                                        {"arcs", arcs}};
    return all.at(o.text("what"))(o);
}

}  // namespace

Chapter lifeRecipes() {
    return {{"CityLife.cpp", "CityFolk.cpp", "Glow.cpp", "Noise.cpp", "solids"}, {}, {{"life", life}}};
}

}  // namespace art
