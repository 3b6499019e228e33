// Masonry: a small ray tracer that draws buildings, trees and rocks from boxes, roofs, round towers and spheres.
// One sun, one sky, one camera for the whole game. Output: straight-alpha RGBA with a soft shadow on the ground.
#pragma once
#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <cstdint>
#include <functional>
#include <string>
#include <thread>
#include <vector>

namespace masonry {

struct V {
    float x = 0, y = 0, z = 0;
};
inline V operator+(V a, V b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
inline V operator-(V a, V b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
inline V operator*(V a, float s) { return {a.x * s, a.y * s, a.z * s}; }
inline V operator*(V a, V b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
inline float dot(V a, V b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline V cross(V a, V b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline V norm(V a) { return a * (1.f / std::sqrt(std::max(1e-12f, dot(a, a)))); }
inline float clamp01(float x) { return x < 0 ? 0 : x > 1 ? 1 : x; }
inline float smooth(float a, float b, float x) {
    float t = clamp01((x - a) / (b - a));
    return t * t * (3 - 2 * t);
}
inline V mix(V a, V b, float t) { return a * (1 - t) + b * t; }

// "#RRGGBB" as linear light
inline V rgb(uint32_t h) {
    auto f = [](uint32_t c) { return std::pow(float(c & 255) / 255.f, 2.2f); };
    return {f(h >> 16), f(h >> 8), f(h)};
}

inline float hash(int x, int y, int s = 0) {
    uint32_t h = uint32_t(x) * 374761393u + uint32_t(y) * 668265263u + uint32_t(s) * 2147483647u + 1274126177u;
    h = (h ^ (h >> 13)) * 1274126177u;
    h ^= h >> 16;
    h = h * 2246822519u;
    return float((h ^ (h >> 15)) & 0xffffff) / 16777216.f;
}
inline float noise(float x, float y, int s = 0) {
    int xi = int(std::floor(x)), yi = int(std::floor(y));
    float u = x - xi, v = y - yi;
    u = u * u * (3 - 2 * u), v = v * v * (3 - 2 * v);
    float a = hash(xi, yi, s), b = hash(xi + 1, yi, s), c = hash(xi, yi + 1, s), d = hash(xi + 1, yi + 1, s);
    return a + (b - a) * u + (c - a) * v + (a - b - c + d) * u * v;
}
inline float fbm(float x, float y, int s = 0) {
    return 0.5f * noise(x, y, s) + 0.27f * noise(x * 2.1f, y * 2.1f, s + 1) + 0.15f * noise(x * 4.3f, y * 4.3f, s + 2) +
           0.08f * noise(x * 8.9f, y * 8.9f, s + 3);
}
inline float noise3(V p, int s = 0) {
    return (noise(p.x + p.z * 0.7f, p.y - p.z * 0.9f, s) + noise(p.y * 1.1f + 7, p.z * 1.3f + p.x * 0.3f, s + 5)) *
           0.5f;
}

enum Material { Stone, Plaster, Plank, Tile, Thatch, Metal, Cloth, Earth, Pave, Glow, Rock, Leaf, Plain, Water };

struct Paint {
    Material m = Plain;
    V a{.5f, .5f, .5f};   // main colour
    V b{.2f, .15f, .1f};  // second colour: mortar, beams, stripes
    float s = 1;          // size of the pattern
    float winStep = 0;    // windows: distance, 0 = none
    float winSill = 1, winW = .5f, winH = .9f, winLit = .5f;
    int winRows = 1;
    float winRise = 2.4f;     // distance of window rows
    float door = 0;           // width of a door in the middle of the face, 0 = none
    int doorFace = 3;         // 1 = +x, 2 = +y, 3 = both
    V lit{1.6f, 1.0f, .38f};  // light in the windows
    Paint windows(float step, float sill, float w, float h, int rows = 1, float rise = 2.4f,
                  float litShare = .5f) const {
        Paint p = *this;
        p.winStep = step, p.winSill = sill, p.winW = w, p.winH = h, p.winRows = rows, p.winRise = rise,
        p.winLit = litShare;
        return p;
    }
    Paint doors(float w, int face = 3) const {
        Paint p = *this;
        p.door = w, p.doorFace = face;
        return p;
    }
    Paint size(float k) const {
        Paint p = *this;
        p.s = k;
        return p;
    }
    Paint tint(V c) const {
        Paint p = *this;
        p.a = c;
        return p;
    }
};

struct Hit {
    float t = 1e9f;
    V n;
    float u = 0, v = 0, hu = 0, hv = 0;
    const Paint* paint = nullptr;
    int id = 0;
};

struct Shape {
    enum Kind { Poly, Round, Ball } kind = Poly;
    Paint paint;
    V c;                   // centre of the base (Poly, Round) or of the ball
    float cs = 1, sn = 0;  // turn about the vertical axis
    std::array<V, 9> pn;
    std::array<float, 9> pd;
    int np = 0;  // planes n.p <= d in local space
    float hu = 1, hv = 1, h = 1, r0 = 1, r1 = 1;
    V lo, hi;
};

class Scene {
public:
    std::vector<Shape> shapes;
    float padX = 0, padY = 0;
    Paint pad;
    float padCx = 0, padCy = 0;  // soft patch of ground
    V sunDir = norm({.13f, .80f, .80f});
    V sun = rgb(0xFFDCA6) * 2.75f, sky = rgb(0x93ABDD) * .84f, bounce = rgb(0xB8905E) * .40f;
    float groundShadow = .52f, groundNear = .34f;  // shade of the sun; shade near standing things

    // ---- solids ---------------------------------------------------------------------------------------------
    Shape& poly(V c, float turn, const std::vector<std::pair<V, float>>& planes, V half, float h, const Paint& p) {
        Shape s;
        s.kind = Shape::Poly;
        s.paint = p;
        s.c = c;
        s.cs = std::cos(turn);
        s.sn = std::sin(turn);
        s.np = int(planes.size());
        for (int i = 0; i < s.np; i++)
            s.pn[i] = norm(planes[i].first),
            s.pd[i] = planes[i].second / std::sqrt(dot(planes[i].first, planes[i].first));
        s.hu = half.x, s.hv = half.y, s.h = h;
        float ex = std::fabs(half.x * s.cs) + std::fabs(half.y * s.sn),
              ey = std::fabs(half.x * s.sn) + std::fabs(half.y * s.cs);
        s.lo = {c.x - ex, c.y - ey, c.z};
        s.hi = {c.x + ex, c.y + ey, c.z + h};
        shapes.push_back(s);
        return shapes.back();
    }
    // a box: middle of its base at (x, y, z), width along x, depth along y
    void box(float x, float y, float z, float w, float d, float h, const Paint& p, float turn = 0) {
        poly({x, y, z}, turn,
             {{{1, 0, 0}, w / 2},
              {{-1, 0, 0}, w / 2},
              {{0, 1, 0}, d / 2},
              {{0, -1, 0}, d / 2},
              {{0, 0, 1}, h},
              {{0, 0, -1}, 0}},
             {w / 2, d / 2, 0}, h, p);
    }
    // gable roof, ridge along x (axis 0) or y (axis 1); the gable ends take the roof paint: put a wall prism under it
    void gable(float x, float y, float z, float w, float d, float h, int axis, const Paint& p, float turn = 0) {
        std::vector<std::pair<V, float>> pl;
        if (axis == 0)
            pl = {{{0, h, d / 2}, h * d / 2},
                  {{0, -h, d / 2}, h * d / 2},
                  {{1, 0, 0}, w / 2},
                  {{-1, 0, 0}, w / 2},
                  {{0, 0, -1}, 0}};
        else
            pl = {{{h, 0, w / 2}, h * w / 2},
                  {{-h, 0, w / 2}, h * w / 2},
                  {{0, 1, 0}, d / 2},
                  {{0, -1, 0}, d / 2},
                  {{0, 0, -1}, 0}};
        poly({x, y, z}, turn, pl, {w / 2, d / 2, 0}, h, p);
    }
    // four-sided roof that ends in a flat top of w1 x d1 (0 = a point)
    void hip(float x, float y, float z, float w, float d, float h, float w1, float d1, const Paint& p, float turn = 0) {
        float ax = (w - w1) / 2, ay = (d - d1) / 2;
        poly({x, y, z}, turn,
             {{{h, 0, ax}, h * w / 2},
              {{-h, 0, ax}, h * w / 2},
              {{0, h, ay}, h * d / 2},
              {{0, -h, ay}, h * d / 2},
              {{0, 0, 1}, h},
              {{0, 0, -1}, 0}},
             {w / 2, d / 2, 0}, h, p);
    }
    // round tower, cone (r1 = 0) or drum
    void round(float x, float y, float z, float r0, float r1, float h, const Paint& p) {
        Shape s;
        s.kind = Shape::Round;
        s.paint = p;
        s.c = {x, y, z};
        s.r0 = r0, s.r1 = r1, s.h = h;
        s.hu = 3.14159f * std::max(r0, r1);
        s.hv = h;
        float r = std::max(r0, r1);
        s.lo = {x - r, y - r, z};
        s.hi = {x + r, y + r, z + h};
        shapes.push_back(s);
    }
    void ball(float x, float y, float z, float r, const Paint& p, float flat = 1) {
        Shape s;
        s.kind = Shape::Ball;
        s.paint = p;
        s.c = {x, y, z};
        s.r0 = r, s.r1 = flat;
        s.lo = {x - r, y - r, z - r * flat};
        s.hi = {x + r, y + r, z + r * flat};
        shapes.push_back(s);
    }
    void rock(float x, float y, float z, float r, float h, int seed, const Paint& p) {
        std::vector<std::pair<V, float>> pl{{{0, 0, -1}, 0}};
        for (int i = 0; i < 8; i++) {
            float a = (i + hash(i, seed) * .8f) * 6.283f / 6, up = i < 6 ? .25f + .5f * hash(i, seed, 1) : 1.6f;
            V n = norm({std::cos(a), std::sin(a), up});
            pl.push_back({n, i < 6 ? r * (.62f + .3f * hash(i, seed, 2)) : h * (.75f + .2f * hash(i, seed, 3))});
        }
        poly({x, y, z}, hash(seed, 9) * 6, pl, {r * 1.15f, r * 1.15f, 0}, h * 1.25f, p);
    }

    // ---- picture --------------------------------------------------------------------------------------------
    struct Picture {
        int w = 0, h = 0;
        std::vector<uint8_t> px;
    };

    // scale: pixels per unit; (ox, oy): where the ground point (0, 0, 0) lies in the picture
    Picture render(int w, int h, float scale, float ox, float oy, int grid = 3, int threads = 0, float tilt = 30) {
        build();
        float e = tilt * 3.14159265f / 180;
        V R = norm({1, -1, 0}), D = norm({-std::cos(e) * .7071f, -std::cos(e) * .7071f, -std::sin(e)}), U = cross(D, R);
        Picture out;
        out.w = w, out.h = h;
        out.px.assign(size_t(w) * h * 4, 0);
        std::atomic<int> next{0};
        if (threads <= 0) threads = int(std::max(1u, std::thread::hardware_concurrency()));
        auto work = [&] {
            for (int y; (y = next++) < h;)
                for (int x = 0; x < w; x++) {
                    V sum{};
                    float alpha = 0;
                    int hits = 0;
                    float near_ = 1e9f, far_ = -1e9f;
                    for (int k = 0; k < grid * grid; k++) {
                        float jx = (k % grid + .5f) / grid, jy = (k / grid + .5f) / grid;
                        V o = R * ((x + jx - ox) / scale) + U * (-(y + jy - oy) / scale) - D * 200;
                        Hit hit = trace(o, D);
                        float a = 0;
                        V c{};
                        if (hit.paint) {
                            a = 1;
                            c = shade(o, D, hit, x * 131 + y * 7919 + k);
                            near_ = std::min(near_, hit.t), far_ = std::max(far_, hit.t);
                            hits++;
                        } else {
                            V p = o + D * (-o.z / D.z);
                            c = ground(p, a, x * 131 + y * 7919 + k);
                            a *= smooth(0, 26,
                                        float(std::min(std::min(x, w - 1 - x),
                                                       std::min(y, h - 1 - y))));  // no shadow is cut off
                        }
                        sum = sum + c * a;
                        alpha += a;
                    }
                    float n = float(grid * grid);
                    if (alpha <= .002f) continue;
                    V c = sum * (1 / alpha);
                    alpha /= n;
                    // a thin ink line where two solids meet in depth
                    if (hits > 1 && far_ - near_ > 1.1f) c = c * .74f;
                    uint8_t* p = &out.px[(size_t(y) * w + x) * 4];
                    V t = tone(c);
                    p[0] = uint8_t(t.x * 255 + .5f), p[1] = uint8_t(t.y * 255 + .5f), p[2] = uint8_t(t.z * 255 + .5f),
                    p[3] = uint8_t(clamp01(alpha) * 255 + .5f);
                }
        };
        std::vector<std::thread> pool;
        for (int i = 0; i < threads; i++) pool.emplace_back(work);
        for (auto& t : pool) t.join();
        return out;
    }

private:
    struct Node {
        V lo, hi;
        int left = -1, right = -1, first = 0, count = 0;
    };
    std::vector<Node> nodes;
    std::vector<int> order;

    void build() {
        order.resize(shapes.size());
        for (size_t i = 0; i < order.size(); i++) order[i] = int(i);
        nodes.clear();
        if (!order.empty()) split(0, int(order.size()));
    }
    int split(int a, int b) {
        Node n;
        n.lo = {1e9f, 1e9f, 1e9f}, n.hi = {-1e9f, -1e9f, -1e9f};
        for (int i = a; i < b; i++) {
            auto& s = shapes[order[i]];
            n.lo = {std::min(n.lo.x, s.lo.x), std::min(n.lo.y, s.lo.y), std::min(n.lo.z, s.lo.z)};
            n.hi = {std::max(n.hi.x, s.hi.x), std::max(n.hi.y, s.hi.y), std::max(n.hi.z, s.hi.z)};
        }
        int me = int(nodes.size());
        nodes.push_back(n);
        if (b - a <= 3) {
            nodes[me].first = a, nodes[me].count = b - a;
            return me;
        }
        V d = n.hi - n.lo;
        int ax = d.x > d.y && d.x > d.z ? 0 : d.y > d.z ? 1 : 2;
        auto key = [&](int i) {
            auto& s = shapes[i];
            return ax == 0 ? s.lo.x + s.hi.x : ax == 1 ? s.lo.y + s.hi.y : s.lo.z + s.hi.z;
        };
        int m = (a + b) / 2;
        std::nth_element(order.begin() + a, order.begin() + m, order.begin() + b,
                         [&](int i, int j) { return key(i) < key(j); });
        int l = split(a, m), r = split(m, b);
        nodes[me].left = l, nodes[me].right = r;
        return me;
    }
    static bool slab(V o, V inv, V lo, V hi, float tmax) {
        float a = (lo.x - o.x) * inv.x, b = (hi.x - o.x) * inv.x;
        float t0 = std::min(a, b), t1 = std::max(a, b);
        a = (lo.y - o.y) * inv.y, b = (hi.y - o.y) * inv.y;
        t0 = std::max(t0, std::min(a, b)), t1 = std::min(t1, std::max(a, b));
        a = (lo.z - o.z) * inv.z, b = (hi.z - o.z) * inv.z;
        t0 = std::max(t0, std::min(a, b)), t1 = std::min(t1, std::max(a, b));
        return t1 >= std::max(t0, 0.f) && t0 < tmax;
    }
    Hit trace(V o, V d, float tmax = 1e9f, bool any = false) const {
        Hit best;
        best.t = tmax;
        if (nodes.empty()) return best;
        auto iv = [](float v) { return 1.f / (std::fabs(v) < 1e-9f ? 1e-9f : v); };
        V inv{iv(d.x), iv(d.y), iv(d.z)};
        int st[64], n = 0;
        st[n++] = 0;
        while (n) {
            const Node& k = nodes[st[--n]];
            if (!slab(o, inv, k.lo, k.hi, best.t)) continue;
            if (k.left < 0) {
                for (int i = k.first; i < k.first + k.count; i++) {
                    const Shape& s = shapes[order[i]];
                    if (!slab(o, inv, s.lo - V{.01f, .01f, .01f}, s.hi + V{.01f, .01f, .01f}, best.t)) continue;
                    if (meet(s, o, d, best)) {
                        best.paint = &s.paint;
                        best.id = order[i];
                        if (any) return best;
                    }
                }
            } else
                st[n++] = k.left, st[n++] = k.right;
        }
        return best;
    }
    static bool meet(const Shape& s, V o, V d, Hit& best) {
        V q = o - s.c;
        if (s.kind == Shape::Poly) {
            V p{q.x * s.cs + q.y * s.sn, -q.x * s.sn + q.y * s.cs, q.z},
                r{d.x * s.cs + d.y * s.sn, -d.x * s.sn + d.y * s.cs, d.z};
            float t0 = -1e9f, t1 = 1e9f;
            int k = -1;
            for (int i = 0; i < s.np; i++) {
                float a = dot(s.pn[i], r), b = s.pd[i] - dot(s.pn[i], p);
                if (std::fabs(a) < 1e-8f) {
                    if (b < 0) return false;
                    continue;
                }
                float t = b / a;
                if (a < 0) {
                    if (t > t0) t0 = t, k = i;
                } else
                    t1 = std::min(t1, t);
                if (t0 > t1) return false;
            }
            if (k < 0 || t0 < 1e-3f || t0 >= best.t) return false;
            V n = s.pn[k], h = p + r * t0;
            if (n.z > .98f)
                best.u = h.x, best.v = h.y, best.hu = s.hu, best.hv = s.hv;
            else {
                V tan = norm({-n.y, n.x, 0});
                best.u = dot(tan, h);
                best.hu = std::fabs(tan.x) * s.hu + std::fabs(tan.y) * s.hv;
                best.v = n.z < .05f ? h.z : (s.h - h.z) / std::max(.2f, std::sqrt(1 - n.z * n.z));
                best.hv = s.h;
            }
            best.t = t0;
            best.n = {n.x * s.cs - n.y * s.sn, n.x * s.sn + n.y * s.cs, n.z};
            return true;
        }
        if (s.kind == Shape::Ball) {
            float f = 1 / s.r1;
            V p{q.x, q.y, q.z * f}, r{d.x, d.y, d.z * f};
            float a = dot(r, r), b = dot(p, r), c = dot(p, p) - s.r0 * s.r0, k = b * b - a * c;
            if (k < 0) return false;
            float t = (-b - std::sqrt(k)) / a;
            if (t < 1e-3f || t >= best.t) return false;
            V h = p + r * t, n = norm({h.x, h.y, h.z * f});
            if (s.paint.m == Leaf) {  // ragged crown
                float rim = -dot(n, d);
                if (noise3((q + d * t) * (5.f / s.paint.s) + s.c * 3) + rim * 1.1f < .58f) return false;
            }
            best.t = t, best.n = n, best.u = std::atan2(h.y, h.x) * s.r0, best.v = h.z;
            best.hu = 3.14f * s.r0;
            best.hv = s.r0;
            return true;
        }
        // frustum of a cone about the vertical axis
        float m = (s.r1 - s.r0) / s.h;
        bool ok = false;
        float a = d.x * d.x + d.y * d.y - m * m * d.z * d.z, rz = s.r0 + m * q.z;
        float b = q.x * d.x + q.y * d.y - m * d.z * rz, c = q.x * q.x + q.y * q.y - rz * rz, k = b * b - a * c;
        if (k >= 0 && std::fabs(a) > 1e-9f) {
            float sq = std::sqrt(k);
            for (float t : {(-b - sq) / a, (-b + sq) / a}) {
                if (t < 1e-3f || t >= best.t) continue;
                V h = q + d * t;
                if (h.z < 0 || h.z > s.h || s.r0 + m * h.z < 0) continue;
                V n = norm({h.x, h.y, -m * std::sqrt(h.x * h.x + h.y * h.y)});
                if (dot(n, d) > 0) continue;
                best.t = t, best.n = n, best.u = (std::atan2(h.y, h.x) - .7854f) * std::max(s.r0, s.r1);
                best.hu = 99;
                best.v = m < -.05f ? (s.h - h.z) * std::sqrt(1 + m * m) : h.z;
                best.hv = s.h;
                ok = true;
                break;
            }
        }
        if (d.z < 0) {
            float t = (s.h - q.z) / d.z;
            V h = q + d * t;
            if (t > 1e-3f && t < best.t && h.x * h.x + h.y * h.y < s.r1 * s.r1)
                best.t = t, best.n = {0, 0, 1}, best.u = h.x, best.v = h.y, best.hu = best.hv = s.r1, ok = true;
        }
        return ok;
    }

    static V tone(V c) {  // soft shoulder, then screen gamma
        auto f = [](float x) {
            x = std::max(0.f, x);
            x = x * (1 + x * .12f) / (1 + x * .62f);
            return clamp01(std::pow(x, 1 / 2.2f) * 1.05f);
        };
        float l = dot(c, {.3f, .59f, .11f});
        c = mix({l, l, l}, c, .95f);
        return {f(c.x), f(c.y), f(c.z)};
    }
    float open(V p, V n, int seed, int rays, float reach) const {
        int blocked = 0;
        for (int i = 0; i < rays; i++) {
            float a = hash(seed, i, 3) * 6.283f, z = hash(seed, i, 4) * 2 - 1, r = std::sqrt(std::max(0.f, 1 - z * z));
            V d = norm(n * 1.02f + V{std::cos(a) * r, std::sin(a) * r, z});
            if (trace(p + n * .02f, d, reach, true).paint) blocked++;
        }
        return 1 - float(blocked) / rays;
    }
    float lightAt(V p, V n, int seed) const {
        V l = norm(sunDir + V{hash(seed, 1, 7) - .5f, hash(seed, 2, 7) - .5f, hash(seed, 3, 7) - .5f} * .09f);
        float k = dot(n, l);
        if (k <= 0) return 0;
        return trace(p + n * .015f, l, 1e9f, true).paint ? 0 : k;
    }
    V ground(V p, float& a, int seed) const {
        float pa = 0;
        V c{};
        if (padX > 0) {
            float dx = (p.x - padCx) / padX, dy = (p.y - padCy) / padY, r = std::sqrt(dx * dx + dy * dy);
            pa = 1 - smooth(.72f, 1.f, r + (fbm(p.x * .7f, p.y * .7f, 21) - .5f) * .5f);
        }
        V n{0, 0, 1};
        float lit =
            trace(p + n * .02f, norm(sunDir + V{hash(seed, 1, 7) - .5f, hash(seed, 2, 7) - .5f, 0} * .1f), 1e9f, true)
                    .paint
                ? 0.f
                : 1.f;
        float o = open(p, n, seed, 1, 2.5f), dark = (1 - lit) * groundShadow + (1 - o) * groundNear;
        dark = std::min(.72f, dark);
        if (padX > 0)
            dark *= 1 - smooth(.95f, 1.25f,
                               std::sqrt((p.x - padCx) * (p.x - padCx) / (padX * padX) +
                                         (p.y - padCy) * (p.y - padCy) / (padY * padY)));
        if (pa > .002f) {
            Hit h;
            h.n = n, h.u = p.x, h.v = p.y, h.paint = &pad;
            V em, al = albedo(h, p, em);
            c = al * (sun * (lit * dot(n, sunDir)) + sky * o);
        }
        // blend the pad with the plain shadow
        a = pa + (1 - pa) * dark;
        if (a < 1e-4f) return {};
        return mix(V{.010f, .012f, .022f}, c, pa / a);
    }

    V albedo(const Hit& h, V p, V& emit) const {
        const Paint& q = *h.paint;
        float u = h.u / q.s, v = h.v / q.s;
        V c = q.a;
        emit = {};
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
                    float st = 1.5f, x = u / st, k = std::floor(x), f = (x - k) * st, bw = .11f,
                          d = std::min(f, st - f);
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
            case Leaf:
                c = mix(q.a, q.b, noise3(p * (3.f / q.s), 71));
                c = c * (.6f + .8f * noise3(p * (8.f / q.s), 72));
                break;
            case Water:
                c = c * (.8f + .5f * noise(p.x * 3 + p.y * .6f, p.y * 3, 4));
                emit = q.b * .35f;
                break;
            case Plain:
                c = c * (.9f + .2f * noise(u * 4, v * 4, 1));
                break;
        }
        bool onWall = std::fabs(h.n.z) < .12f;
        if (onWall && q.door > 0 &&
            ((q.doorFace & 1 && h.n.x > .5f) || (q.doorFace & 2 && h.n.y > .5f) || q.doorFace == 4)) {
            float w = q.door / 2, top = w * 2.0f, x = std::fabs(h.u), y = h.v,
                  arch = y > top - w ? std::sqrt(x * x + (y - top + w) * (y - top + w)) : x;
            if (y < top && arch < w + .16f) {
                if (arch > w) {
                    c = mix(q.b, q.a, .75f) * 1.25f;
                    return c;
                }
                int k = int(std::floor(h.u / .22f));
                float f = h.u / .22f - k;
                V wood = rgb(0x5A3A22);
                c = wood * (.7f + .5f * hash(k, 2)) * (.4f + .6f * smooth(0, .15f, std::min(f, 1 - f)));
                if (std::fabs(y - top * .25f) < .07f || std::fabs(y - top * .62f) < .07f) c = rgb(0x2B2A2E);
                c = c * (.55f + .45f * smooth(w, w - .25f, arch));
                return c;
            }
        }
        if (onWall && q.winStep > 0) {
            float x = h.u / q.winStep;
            int k = int(std::lround(x));
            float dx = std::fabs(x - k) * q.winStep;
            bool clear = q.door <= 0 || k != 0 || q.winSill > q.door * 1.15f;
            if (std::fabs(k * q.winStep) + q.winW * .75f < h.hu && clear)
                for (int r = 0; r < q.winRows; r++) {
                    float y = h.v - q.winSill - r * q.winRise, w = q.winW / 2, hh = q.winH;
                    if (y < -.12f || y > hh + .14f) continue;
                    float arch = y > hh - w ? std::sqrt(dx * dx + (y - hh + w) * (y - hh + w)) : dx;
                    if (y < 0) arch = std::max(arch, w - y);
                    if (arch > w + .13f) continue;
                    if (arch > w) return mix(c, q.b, .25f) * (y < 0 ? 1.35f : 1.2f);
                    bool lit = hash(k + 7, r, int(h.hu * 10)) < q.winLit;
                    float cross = std::min(dx, std::fabs(y - hh * .45f));
                    if (cross < .035f) return rgb(0x2A2018);
                    if (lit) {
                        emit = q.lit * (.55f + .6f * smooth(w, 0, arch));
                        return {.2f, .1f, .03f};
                    }
                    return mix(rgb(0x1B2733), rgb(0x5E7A90), smooth(.2f, .9f, (h.u - k * q.winStep + y) * .8f));
                }
        }
        return c;
    }
    V shade(V o, V d, const Hit& h, int seed) const {
        V p = o + d * h.t, em, al = albedo(h, p, em), n = h.n;
        const Paint& q = *h.paint;
        if (q.m == Leaf)
            n = norm(n + V{noise3(p * 6.f, 1) - .5f, noise3(p * 6.f, 2) - .5f, noise3(p * 6.f, 3) - .3f} * 1.5f);
        if (q.m == Rock)
            n = norm(n + V{fbm(p.x * 2 + p.z, p.y * 2, 1) - .5f, fbm(p.y * 2, p.z * 2, 2) - .5f,
                           fbm(p.z * 2, p.x * 2, 3) - .5f} *
                             .7f);
        float l = lightAt(p, n, seed), ao = open(p, h.n, seed, 2, 3.2f);
        V amb = sky * (.5f + .5f * n.z) + bounce * (.5f - .35f * n.z);
        V c = al * (sun * l + amb * (.30f + .70f * ao));
        if (q.m == Metal || q.m == Water) {
            V r = norm(sunDir - d);
            c = c + sun * (std::pow(std::max(0.f, dot(n, r)), 40.f) * (l > 0 ? .8f : .1f)) +
                al * std::pow(1 + dot(n, d), 3.f) * .8f;
        }
        return c + em;
    }
};

// ---- open land: strips of ground for the city layers, the battlefield and the map
// ------------------------------------
struct Road {
    float x0, y0, x1, y1, half;
};  // in picture points
struct Land {
    int w = 800, h = 400, seed = 1;
    float scale = 15;  // points per unit, as for the buildings on it
    V low = rgb(0x3C5528), mid = rgb(0x5E7A3C), high = rgb(0x8C9A52), dry = rgb(0x9A8052), stone = rgb(0xA0957F),
      joint = rgb(0x55533A), haze = rgb(0xBFD0DA);
    float hazeTop = 0, hazeBottom = 0, dryness = .30f, sun = 1.0f,
          cool = 0;                    // cool: moonlight instead of sunlight
    std::function<float(float)> edge;  // upper outline: y by x; none = fills the picture
    std::vector<Road> roads;

    Scene::Picture draw(int threads = 0) const {
        Scene::Picture out;
        out.w = w, out.h = h;
        out.px.assign(size_t(w) * h * 4, 0);
        std::atomic<int> next{0};
        auto work = [&] {
            for (int y; (y = next++) < h;)
                for (int x = 0; x < w; x++) point(x, y, &out.px[(size_t(y) * w + x) * 4]);
        };
        if (threads <= 0) threads = int(std::max(1u, std::thread::hardware_concurrency()));
        std::vector<std::thread> pool;
        for (int i = 0; i < threads; i++) pool.emplace_back(work);
        for (auto& t : pool) t.join();
        return out;
    }

private:
    float height(float u, float v) const {
        return fbm(u * .16f, v * .16f, seed) * 3.2f + fbm(u * .7f, v * .7f, seed + 9) * .55f;
    }
    void point(int x, int y, uint8_t* px) const {
        float a = 1, top = 0;
        if (edge) {
            top = edge(float(x)) + (noise(x * .11f, 3, seed) - .5f) * 5 + (noise(x * .6f, 5, seed) - .5f) * 4;
            a = clamp01(y - top);
            if (a <= 0) return;
        }
        float X = x / scale, Y = 2 * y / scale, u = (X + Y) * .7071f, v = (Y - X) * .7071f, e = .12f;
        float hx = height(u + e, v) - height(u - e, v), hy = height(u, v + e) - height(u, v - e);
        V n = norm({-hx / (2 * e), -hy / (2 * e), 1.0f});
        float lit = .32f + .95f * sun * std::max(0.f, dot(n, norm({.13f, .80f, .80f})));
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
        auto f = [](float z) {
            z = std::max(0.f, z);
            z = z * (1 + z * .12f) / (1 + z * .62f);
            return uint8_t(clamp01(std::pow(z, 1 / 2.2f) * 1.05f) * 255 + .5f);
        };
        px[0] = f(c.x), px[1] = f(c.y), px[2] = f(c.z), px[3] = uint8_t(a * 255 + .5f);
    }
};

}  // namespace masonry
