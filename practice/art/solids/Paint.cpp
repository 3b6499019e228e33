// What the faces of solids are made of: stones, tiles, beams; and the doors and windows in them.
#include <algorithm>
#include <cmath>
#include <optional>

#include "Masonry.h"

namespace masonry {

namespace {

V patternOf(const Hit& h, V p, V& emit) {
    const Paint& q = *h.paint;
    float u = h.u / q.s, v = h.v / q.s;
    V c = q.a;
    bool wall = std::fabs(h.n.z) < .3f;
    switch (q.m) {
        case Stone: {
            float bh = .46f, bw = .92f;
            int r = int(std::floor(v / bh));
            float uu = u / bw + (r & 1) * .5f + hash(r, 3) * .25f;
            int k = int(std::floor(uu));
            float fu = uu - k, fv = v / bh - r, e = std::min(std::min(fu, 1 - fu) * bw, std::min(fv, 1 - fv) * bh);
            float t = hash(k, r, 11);
            c = c * (.80f + .40f * t);
            c = mix(c, c * V{1.12f, 1.0f, .86f}, hash(k, r, 12));
            c = c * (1 + .20f * smooth(.72f, .95f, fv) - .16f * smooth(.28f, .06f, fv));
            c = mix(q.b, c, smooth(.012f, .055f, e));
            c = c * (.82f + .36f * fbm(u * 2.2f, v * 2.2f, 5));
            if (wall) c = mix(c, c * V{.62f, .74f, .52f}, .55f * smooth(1.6f, 0.f, p.z + (fbm(u, v, 8) - .5f) * 2));
            break;
        }
        case Plaster: {
            c = c * (.88f + .24f * fbm(u * 1.3f, v * 1.3f, 2));
            c = c * (1 - .22f * smooth(.9f, 0.f, v));
            if (wall) {
                float st = 1.5f, x = u / st, k = std::floor(x), f = (x - k) * st, bw = .11f, d = std::min(f, st - f);
                float row = std::fabs(std::fmod(v + 100.f, 2.2f) - .02f);
                row = std::min(row, 2.2f - row);
                float dia = std::fabs(std::fmod(v + 100.f, 2.2f) / 2.2f * st - (int(k) & 1 ? f : st - f));
                bool br = hash(int(k), int(v / 2.2f), 31) > .45f;
                bool beam =
                    d < bw || row < bw || h.hu - std::fabs(h.u) < .16f || h.hv - h.v < .14f || (br && dia < .10f);
                if (beam)
                    c = q.b * (.75f + .5f * fbm(u * 7, v * 7, 4));
                else if (d < bw + .05f || row < bw + .05f)
                    c = c * .72f;
            }
            break;
        }
        case Plank: {
            float w = .34f, x = u / w;
            int k = int(std::floor(x));
            float f = x - k;
            c = c * (.76f + .44f * hash(k, 1, 17)) * (.78f + .44f * noise(u * 9, v * 1.1f, k));
            c = c * (.45f + .55f * smooth(0, .12f, std::min(f, 1 - f)));
            break;
        }
        case Tile: {
            float th = .40f, tw = .42f;
            int r = int(std::floor(v / th));
            float x = u / tw + (r & 1) * .5f;
            int k = int(std::floor(x));
            float fu = x - k, fv = v / th - r;
            float lip = fv + .30f * (fu * 2 - 1) * (fu * 2 - 1);
            if (lip > 1) lip -= 1, r++;
            c = c * (.72f + .5f * hash(k, r, 13));
            c = mix(c, c * V{1.25f, .95f, .7f}, .5f * hash(k, r, 14));
            c = c * (.55f + .62f * smooth(0, .62f, lip)) * (1 - .3f * smooth(.93f, 1.f, lip));
            c = c * (.8f + .4f * fbm(u * .8f, v * .8f, 6));
            break;
        }
        case Thatch:
            c = c * (.55f + .8f * noise(u * 12, v * 1.6f, 3)) * (.8f + .3f * std::fabs(std::sin(v * 5.f)));
            break;
        case Metal:
            c = c * (.85f + .3f * noise(u * 5, v * 5, 9));
            break;
        case Cloth: {
            float x = u / .55f;
            c = (int(std::floor(x)) & 1) ? q.b : q.a;
            float f = x - std::floor(x);
            c = c * (.86f + .18f * std::sin(f * 3.14f));
            c = c * (.88f + .2f * noise(u * 3, v * 3, 5));
            break;
        }
        case Earth: {
            float g = fbm(p.x * .8f, p.y * .8f, 41);
            c = mix(q.a, q.b, smooth(.38f, .62f, g));
            c = c * (.72f + .56f * fbm(p.x * 5, p.y * 5, 42));
            break;
        }
        case Pave: {
            float s = .8f, x = p.x / s + .3f * noise(p.x * 1.3f, p.y * 1.3f, 2),
                  y = p.y / s + .3f * noise(p.x * 1.3f, p.y * 1.3f, 3);
            int r = int(std::floor(y));
            x += (r & 1) * .5f;
            int k = int(std::floor(x));
            float e = std::min(std::min(x - k, k + 1 - x), std::min(y - r, r + 1 - y));
            c = c * (.74f + .5f * hash(k, r, 51));
            c = mix(q.b, c, smooth(.03f, .13f, e));
            c = c * (.8f + .4f * fbm(p.x * 3, p.y * 3, 52));
            break;
        }
        case Glow:
            emit = q.a * (1.5f + .5f * noise(u * 3, v * 3, 4));
            break;
        case Rock:
            c = c * (.55f + .9f * fbm(p.x * 1.4f + p.z, p.y * 1.4f - p.z * 1.7f, 61));
            c = mix(c, q.b, smooth(.55f, .95f, h.n.z) * .55f);
            break;
        case Leaf: {
            const Tuft tuft = tuftAt(p * (kTufts / q.s));
            const float bough = noise3(p * (1.4f / q.s), 71);
            c = mix(q.a, q.b, clamp01(bough * .9f + .5f * hash(tuft.number, 71) - .15f));
            c = c * (1.12f - .5f * smooth(.25f, .85f, tuft.far));
            break;
        }
        case Water:
            c = c * (.8f + .5f * noise(p.x * 3 + p.y * .6f, p.y * 3, 4));
            emit = q.b * .35f;
            break;
        case Gem:  // shines by itself
            break;
        case Plain:
            c = c * (.9f + .2f * noise(u * 4, v * 4, 1));
            break;
    }
    return c;
}

// The door in the middle of a wall, with the arch around it.
std::optional<V> doorAt(const Hit& h) {
    const Paint& q = *h.paint;
    const bool here = (q.doorFace & 1 && h.n.x > .5f) || (q.doorFace & 2 && h.n.y > .5f) || q.doorFace == 4;
    if (q.door <= 0 || !here) return {};
    const float w = q.door / 2, top = w * 2.0f, x = std::fabs(h.u), y = h.v,
                arch = y > top - w ? std::sqrt(x * x + (y - top + w) * (y - top + w)) : x;
    if (y >= top || arch >= w + .16f) return {};
    if (arch > w) return mix(q.b, q.a, .75f) * 1.25f;
    const int board = int(std::floor(h.u / .22f));
    const float f = h.u / .22f - board;
    V c = rgb(0x5A3A22) * (.7f + .5f * hash(board, 2)) * (.4f + .6f * smooth(0, .15f, std::min(f, 1 - f)));
    if (std::fabs(y - top * .25f) < .07f || std::fabs(y - top * .62f) < .07f) c = rgb(0x2B2A2E);  // iron bands
    return c * (.55f + .45f * smooth(w, w - .25f, arch));
}

std::optional<V> windowAt(const Hit& h, V wall, V& emit) {
    const Paint& q = *h.paint;
    if (q.winStep <= 0) return {};
    const float x = h.u / q.winStep;
    const int column = int(std::lround(x));
    const float dx = std::fabs(x - column) * q.winStep;
    const bool clear = q.door <= 0 || column != 0 || q.winSill > q.door * 1.15f;  // of the door below it
    if (!clear || std::fabs(column * q.winStep) + q.winW * .75f >= h.hu) return {};
    for (int row = 0; row < q.winRows; row++) {
        const float y = h.v - q.winSill - row * q.winRise, w = q.winW / 2, high = q.winH;
        if (y < -.12f || y > high + .14f) continue;
        float arch = y > high - w ? std::sqrt(dx * dx + (y - high + w) * (y - high + w)) : dx;
        if (y < 0) arch = std::max(arch, w - y);
        if (arch > w + .13f) continue;
        if (arch > w) return mix(wall, q.b, .25f) * (y < 0 ? 1.35f : 1.2f);
        if (std::min(dx, std::fabs(y - high * .45f)) < .035f) return rgb(0x2A2018);  // its cross
        if (hash(column + 7, row, int(h.hu * 10)) < q.winLit) {
            emit = q.lit * (.55f + .6f * smooth(w, 0, arch));
            return V{.2f, .1f, .03f};
        }
        return mix(rgb(0x1B2733), rgb(0x5E7A90), smooth(.2f, .9f, (h.u - column * q.winStep + y) * .8f));
    }
    return {};
}

}  // namespace

V colourOf(const Hit& h, V place, V& emit) {
    emit = {};
    const V wall = patternOf(h, place, emit);
    if (std::fabs(h.n.z) >= .12f) return wall;
    if (const auto door = doorAt(h)) return *door;
    return windowAt(h, wall, emit).value_or(wall);
}

}  // namespace masonry
