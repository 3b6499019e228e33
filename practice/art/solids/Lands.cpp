// Ground of the city layers and of the battlefield.
#include <algorithm>
#include <cmath>

#include "Land.h"

namespace masonry {

art::Picture Land::draw() const {
    art::Picture out(w, h);
    for (int y = 0; y < h; y++)
        for (int x = 0; x < w; x++) point(x, y, out.at(x, y));
    return out;
}

float Land::height(float u, float v) const {
    return fbm(u * .16f, v * .16f, seed) * 3.2f + fbm(u * .7f, v * .7f, seed + 9) * .55f;
}

void Land::point(int x, int y, std::uint8_t* px) const {
    float a = 1, top = 0;
    if (edge) {
        top = edge(float(x)) + (noise(x * .11f, 3, seed) - .5f) * 5 + (noise(x * .6f, 5, seed) - .5f) * 4;
        a = clamp01(y - top);
        if (a <= 0) return;
    }
    float X = x / scale, Y = 2 * y / scale, u = (X + Y) * .7071f, v = (Y - X) * .7071f, e = .12f;
    float hx = height(u + e, v) - height(u - e, v), hy = height(u, v + e) - height(u, v - e);
    V n = norm({-hx / (2 * e), -hy / (2 * e), 1.0f});
    float lit = .32f + .95f * std::max(0.f, dot(n, norm({.13f, .80f, .80f})));
    float g = fbm(u * .22f, v * .22f, seed + 2), t = fbm(u * .9f, v * .9f, seed + 3);
    V c = mix(low, mid, smooth(.25f, .55f, g));
    c = mix(c, high, smooth(.5f, .8f, g) * .8f);
    c = c * (.74f + .52f * t);
    float blade = noise(x * .85f, y * .32f, seed + 5) * .6f + noise(x * 1.7f, y * .7f, seed + 6) * .4f;
    c = c * (.78f + .44f * blade);
    c = mix(c, dry * (.8f + .4f * blade), smooth(1 - dryness, 1.02f - dryness * .5f, t * .55f + g * .55f) * .8f);
    float road = 9;
    for (const Road& r : roads) {
        float ax = r.x1 - r.x0, ay = 2 * (r.y1 - r.y0), bx = x - r.x0, by = 2 * (y - r.y0),
              k = clamp01((ax * bx + ay * by) / std::max(1e-3f, ax * ax + ay * ay));
        float dx = bx - ax * k, dy = by - ay * k;
        road = std::min(road, std::sqrt(dx * dx + dy * dy) / r.half + (t - .5f) * .55f);
    }
    if (road < 1.35f) {
        c = mix(dry * (.7f + .6f * blade), c, smooth(.95f, 1.35f, road));
        if (road < 1) {
            float s = .85f, q = u / s + .3f * noise(u * 1.3f, v * 1.3f, 2),
                  p = v / s + .3f * noise(u * 1.3f, v * 1.3f, 3);
            int row = int(std::floor(p));
            q += (row & 1) * .5f;
            int k = int(std::floor(q));
            float j = std::min(std::min(q - k, k + 1 - q), std::min(p - row, row + 1 - p));
            V st = stone * (.72f + .5f * hash(k, row, 51)) * (.85f + .3f * blade);
            st = mix(joint, st, smooth(.03f, .14f, j));
            c = mix(st, c, smooth(.72f, .98f, road));
        }
    }
    c = c * mix(V{1.18f, 1.04f, .84f}, V{.86f, .88f, 1.12f}, cool) * lit * (1.75f - .2f * cool);
    if (edge) c = c * (1 + .5f * smooth(7, 0, y - top));
    c = mix(c, haze, hazeTop + (hazeBottom - hazeTop) * clamp01((y - top) / std::max(1.f, h - top)));
    const auto byte = [](float share) { return std::uint8_t(share * 255 + .5f); };
    px[0] = byte(onScreen(c.x)), px[1] = byte(onScreen(c.y)), px[2] = byte(onScreen(c.z)), px[3] = byte(a);
}

}  // namespace masonry

namespace art {

using namespace masonry;

std::map<std::string, Land> lands() {
    std::map<std::string, Land> m;
    auto wave = [](float base, float amp, float len, int seed) {
        return [=](float x) {
            return base - amp * (noise(x / len, 1, seed) * .75f + noise(x / len * 2.7f, 2, seed) * .25f);
        };
    };
    Land far;
    far.w = 2675, far.h = 330, far.seed = 3, far.scale = 7, far.edge = wave(96, 84, 210, 4), far.hazeTop = .46f,
    far.hazeBottom = .16f, far.dryness = .2f;
    m["g_city2"] = far;
    Land mid;
    mid.w = 3473 + 2 * 60,  // its layer may be drawn a little too far
        mid.h = 560, mid.seed = 11, mid.scale = 15.5f, mid.edge = wave(58, 46, 300, 9), mid.hazeTop = .10f,
    mid.hazeBottom = 0;
    for (int i = 0; i < 8; i++) {
        float x = 60 + i * 470.f, y = 292 + 36 * ((i * 7) % 3 - 1.f), X = x + 470,
              Y = 292 + 36 * ((i * 7 + 7) % 3 - 1.f);
        mid.roads.push_back({x, y, X, Y, 30});
        mid.roads.push_back({x + 190, y - 4, x + 120.f + (i % 2) * 190, 560, 26});
        mid.roads.push_back({x + 300, y, x + 250.f + (i % 3) * 60, 110, 20});
    }
    m["g_city3"] = mid;
    Land front;
    front.w = 2326, front.h = 230, front.seed = 23, front.scale = 18, front.edge = wave(46, 34, 240, 17),
    front.dryness = .36f;
    m["g_city5"] = front;
    for (std::string n : {"g_city2", "g_city3", "g_city5"}) {  // the same strips for the undead city
        Land d = m[n];
        d.low = rgb(0x333C3C), d.mid = rgb(0x4C5958), d.high = rgb(0x747E82), d.dry = rgb(0x5E566C),
        d.stone = rgb(0x7C788A), d.joint = rgb(0x34363C), d.haze = rgb(0x8E8CB8), d.cool = 1;
        m[n + "_2"] = d;
    }
    Land field;
    field.w = 1400, field.h = 760, field.seed = 31, field.scale = 17, field.dryness = .46f,
    field.edge = wave(34, 26, 260, 5), field.hazeTop = .22f;
    field.roads = {};
    m["g_field1"] = field;
    return m;
}

}  // namespace art
