#include "Masonry.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace masonry {

using art::Picture;

namespace {

const V kSun = norm({.13f, .80f, .80f});  // the way to it

// Two chances from 0 to 1. All that a pixel and its neighbours draw lie evenly, so that few rays do for soft shade.
std::pair<float, float> chances(Seed seed, int number) {
    const float u = .7548777f * static_cast<float>(number) + .8191725f * static_cast<float>(seed.x) +
                    .6710436f * static_cast<float>(seed.y);
    const float v = .5698403f * static_cast<float>(number) + .5497005f * static_cast<float>(seed.x) +
                    .3819660f * static_cast<float>(seed.y);
    return {u - std::floor(u), v - std::floor(v)};
}

V towardsSun(Seed seed) {  // it is as large as its shadows are soft
    const auto [u, v] = chances(seed, seed.ray);
    const float turn = u * 6.283f, off = std::sqrt(v) * .055f;
    constexpr V kAside{.987f, -.16f, 0}, kUp{-.113f, -.697f, .708f};
    return norm(kSun + kAside * (std::cos(turn) * off) + kUp * (std::sin(turn) * off));
}

std::uint8_t byte(float share) { return std::uint8_t(share * 255 + .5f); }

// Whether a ray from o passes the box from lo to hi before tmax; `inv` is 1 / its direction.
bool crosses(V o, V inv, V lo, V hi, float tmax) {
    float a = (lo.x - o.x) * inv.x, b = (hi.x - o.x) * inv.x;
    float t0 = std::min(a, b), t1 = std::max(a, b);
    a = (lo.y - o.y) * inv.y, b = (hi.y - o.y) * inv.y;
    t0 = std::max(t0, std::min(a, b)), t1 = std::min(t1, std::max(a, b));
    a = (lo.z - o.z) * inv.z, b = (hi.z - o.z) * inv.z;
    t0 = std::max(t0, std::min(a, b)), t1 = std::min(t1, std::max(a, b));
    return t1 >= std::max(t0, 0.f) && t0 < tmax;
}

// Each of these writes into `best` where a ray from q, seen from the shape's place, meets it first,
// and says whether that is nearer than what `best` held.
bool meetPoly(const Shape& s, V q, V d, Hit& best) {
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

bool meetBall(const Shape& s, V q, V d, Hit& best) {
    float f = 1 / s.r1;
    V p{q.x, q.y, q.z * f}, r{d.x, d.y, d.z * f};
    float a = dot(r, r), b = dot(p, r), c = dot(p, p) - s.r0 * s.r0, k = b * b - a * c;
    if (k < 0) return false;
    float t = (-b - std::sqrt(k)) / a;
    if (t < 1e-3f || t >= best.t) return false;
    V h = p + r * t, n = norm({h.x, h.y, h.z * f});
    if (s.paint.m == Leaf) {  // ragged crown
        float rim = -dot(n, d);
        if (tuftAt((q + d * t + s.c) * (kTufts / s.paint.s)).far > .12f + rim * 1.05f) return false;
    }
    best.t = t, best.n = n, best.u = std::atan2(h.y, h.x) * s.r0, best.v = h.z;
    best.hu = 3.14f * s.r0;
    best.hv = s.r0;
    return true;
}

// How far up the lower edge of a fir's branches is cut, so that their tips hang down.
float twigs(V h, const Shape& s) {
    constexpr float kTips = 9;
    const float turn = std::atan2(h.y, h.x) / 6.2832f * kTips + s.c.x * 3 + s.c.z;
    const float aside = std::fabs(turn - std::floor(turn) - .5f) * 2;  // 0 at a tip
    return s.h * aside * (.16f + .12f * hash(int(std::floor(turn + 99)), 5));
}

// a frustum of a cone about the vertical axis
bool meetRound(const Shape& s, V q, V d, Hit& best) {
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
            if (s.paint.m == Leaf && h.z < twigs(h, s)) continue;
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

bool meet(const Shape& s, V o, V d, Hit& best) {
    const V q = o - s.c;
    if (s.kind == Shape::Poly) return meetPoly(s, q, d, best);
    return s.kind == Shape::Ball ? meetBall(s, q, d, best) : meetRound(s, q, d, best);
}

}  // namespace

Shape& Scene::poly(V c, float turn, const std::vector<std::pair<V, float>>& planes, V half, float h, const Paint& p) {
    Shape s;
    s.kind = Shape::Poly;
    s.paint = p;
    s.c = c;
    s.cs = std::cos(turn);
    s.sn = std::sin(turn);
    s.np = int(planes.size());
    for (int i = 0; i < s.np; i++)
        s.pn[i] = norm(planes[i].first), s.pd[i] = planes[i].second / std::sqrt(dot(planes[i].first, planes[i].first));
    s.hu = half.x, s.hv = half.y, s.h = h;
    float ex = std::fabs(half.x * s.cs) + std::fabs(half.y * s.sn),
          ey = std::fabs(half.x * s.sn) + std::fabs(half.y * s.cs);
    s.lo = {c.x - ex, c.y - ey, c.z};
    s.hi = {c.x + ex, c.y + ey, c.z + h};
    shapes_.push_back(s);
    return shapes_.back();
}

void Scene::box(float x, float y, float z, float w, float d, float h, const Paint& p, float turn) {
    poly({x, y, z}, turn,
         {{{1, 0, 0}, w / 2},
          {{-1, 0, 0}, w / 2},
          {{0, 1, 0}, d / 2},
          {{0, -1, 0}, d / 2},
          {{0, 0, 1}, h},
          {{0, 0, -1}, 0}},
         {w / 2, d / 2, 0}, h, p);
}

void Scene::gable(float x, float y, float z, float w, float d, float h, int axis, const Paint& p, float turn) {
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

void Scene::hip(float x, float y, float z, float w, float d, float h, float w1, float d1, const Paint& p, float turn) {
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

void Scene::round(float x, float y, float z, float r0, float r1, float h, const Paint& p) {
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
    shapes_.push_back(s);
}

void Scene::ball(float x, float y, float z, float r, const Paint& p, float flat) {
    Shape s;
    s.kind = Shape::Ball;
    s.paint = p;
    s.c = {x, y, z};
    s.r0 = r, s.r1 = flat;
    s.lo = {x - r, y - r, z - r * flat};
    s.hi = {x + r, y + r, z + r * flat};
    shapes_.push_back(s);
}

void Scene::rock(float x, float y, float z, float r, float h, int seed, const Paint& p) {
    std::vector<std::pair<V, float>> pl{{{0, 0, -1}, 0}};
    for (int i = 0; i < 8; i++) {
        float a = (i + hash(i, seed) * .8f) * 6.283f / 6, up = i < 6 ? .25f + .5f * hash(i, seed, 1) : 1.6f;
        V n = norm({std::cos(a), std::sin(a), up});
        pl.push_back({n, i < 6 ? r * (.62f + .3f * hash(i, seed, 2)) : h * (.75f + .2f * hash(i, seed, 3))});
    }
    poly({x, y, z}, hash(seed, 9) * 6, pl, {r * 1.15f, r * 1.15f, 0}, h * 1.25f, p);
}

Picture Scene::render(int w, int h, float scale, float ox, float oy, int grid) {
    order_.resize(shapes_.size());
    std::iota(order_.begin(), order_.end(), 0);
    nodes_.clear();
    if (!order_.empty()) split(0, int(order_.size()));

    // The camera looks down by 30 degrees, along the diagonal of the ground.
    constexpr float kTilt = 30 * 3.14159265f / 180;
    const V right = norm({1, -1, 0}),
            away = norm({-std::cos(kTilt) * .7071f, -std::cos(kTilt) * .7071f, -std::sin(kTilt)}),
            up = cross(away, right);
    Picture out(w, h);
    for (int y = 0; y < h; y++)
        for (int x = 0; x < w; x++) {
            // no shadow is cut off at the picture's sides
            const float side = smooth(0, 26, float(std::min({x, w - 1 - x, y, h - 1 - y})));
            V sum{};
            float alpha = 0, nearest = 1e9f, farthest = -1e9f;
            int hits = 0;
            for (int k = 0; k < grid * grid; k++) {
                const float jx = (k % grid + .5f) / grid, jy = (k / grid + .5f) / grid;
                const V o = right * ((x + jx - ox) / scale) + up * (-(y + jy - oy) / scale) - away * 200;
                const Seed seed{x, y, k};
                const Hit hit = trace(o, away);
                if (hit.paint) {
                    sum = sum + shade(o, away, hit, seed);
                    alpha += 1;
                    nearest = std::min(nearest, hit.t), farthest = std::max(farthest, hit.t);
                    hits++;
                } else {
                    float a = 0;
                    const V c = shadeGround(o + away * (-o.z / away.z), a, seed);
                    a *= side;
                    sum = sum + c * a;
                    alpha += a;
                }
            }
            if (alpha <= .002f) continue;
            V c = sum * (1 / alpha);
            if (hits > 1 && farthest - nearest > 1.1f) c = c * .74f;  // a thin ink line where one stands before another
            const float grey = dot(c, {.3f, .59f, .11f});
            c = mix({grey, grey, grey}, c, .95f);
            std::uint8_t* p = out.at(x, y);
            p[0] = byte(onScreen(c.x)), p[1] = byte(onScreen(c.y)), p[2] = byte(onScreen(c.z));
            p[3] = byte(clamp01(alpha / float(grid * grid)));
        }
    return out;
}

int Scene::split(int a, int b) {
    Node n;
    n.lo = {1e9f, 1e9f, 1e9f}, n.hi = {-1e9f, -1e9f, -1e9f};
    for (int i = a; i < b; i++) {
        auto& s = shapes_[order_[i]];
        n.lo = {std::min(n.lo.x, s.lo.x), std::min(n.lo.y, s.lo.y), std::min(n.lo.z, s.lo.z)};
        n.hi = {std::max(n.hi.x, s.hi.x), std::max(n.hi.y, s.hi.y), std::max(n.hi.z, s.hi.z)};
    }
    int me = int(nodes_.size());
    nodes_.push_back(n);
    if (b - a <= 3) {
        nodes_[me].first = a, nodes_[me].count = b - a;
        return me;
    }
    V d = n.hi - n.lo;
    int ax = d.x > d.y && d.x > d.z ? 0 : d.y > d.z ? 1 : 2;
    auto key = [&](int i) {
        auto& s = shapes_[i];
        return ax == 0 ? s.lo.x + s.hi.x : ax == 1 ? s.lo.y + s.hi.y : s.lo.z + s.hi.z;
    };
    int m = (a + b) / 2;
    std::nth_element(order_.begin() + a, order_.begin() + m, order_.begin() + b,
                     [&](int i, int j) { return key(i) < key(j); });
    int l = split(a, m), r = split(m, b);
    nodes_[me].left = l, nodes_[me].right = r;
    return me;
}

Hit Scene::trace(V o, V d, float tmax, bool any) const {
    Hit best;
    best.t = tmax;
    if (nodes_.empty()) return best;
    auto iv = [](float v) { return 1.f / (std::fabs(v) < 1e-9f ? 1e-9f : v); };
    V inv{iv(d.x), iv(d.y), iv(d.z)};
    int st[64], n = 0;
    st[n++] = 0;
    while (n) {
        const Node& k = nodes_[st[--n]];
        if (!crosses(o, inv, k.lo, k.hi, best.t)) continue;
        if (k.left < 0) {
            for (int i = k.first; i < k.first + k.count; i++) {
                const Shape& s = shapes_[order_[i]];
                if (!crosses(o, inv, s.lo - V{.01f, .01f, .01f}, s.hi + V{.01f, .01f, .01f}, best.t)) continue;
                if (meet(s, o, d, best)) {
                    best.paint = &s.paint, best.middle = (s.lo + s.hi) * .5f;
                    if (any) return best;
                }
            }
        } else
            st[n++] = k.left, st[n++] = k.right;
    }
    return best;
}

float Scene::open(V p, V n, Seed seed, int rays, float reach) const {
    int blocked = 0;
    for (int i = 0; i < rays; i++) {
        const auto [u, v] = chances(seed, seed.ray * rays + i);
        float a = u * 6.283f, z = v * 2 - 1, r = std::sqrt(std::max(0.f, 1 - z * z));
        V d = norm(n * 1.02f + V{std::cos(a) * r, std::sin(a) * r, z});
        if (trace(p + n * .02f, d, reach, true).paint) blocked++;
    }
    return 1 - float(blocked) / rays;
}

float Scene::lightAt(V p, V n, Seed seed) const {
    const V l = towardsSun(seed);
    float k = dot(n, l);
    if (k <= 0) return 0;
    return trace(p + n * .015f, l, 1e9f, true).paint ? 0 : k;
}

V Scene::shadeGround(V p, float& a, Seed seed) const {
    float pa = 0;
    V c{};
    if (padX > 0) {
        float dx = (p.x - padCx) / padX, dy = (p.y - padCy) / padY, r = std::sqrt(dx * dx + dy * dy);
        pa = 1 - smooth(.72f, 1.f, r + (fbm(p.x * .7f, p.y * .7f, 21) - .5f) * .5f);
    }
    V n{0, 0, 1};
    float lit = trace(p + n * .02f, towardsSun(seed), 1e9f, true).paint ? 0.f : 1.f;
    float o = open(p, n, seed, 1, 2.5f), dark = (1 - lit) * groundShadow + (1 - o) * groundNear;
    dark = std::min(.72f, dark);
    if (padX > 0)
        dark *= 1 - smooth(.95f, 1.25f,
                           std::sqrt((p.x - padCx) * (p.x - padCx) / (padX * padX) +
                                     (p.y - padCy) * (p.y - padCy) / (padY * padY)));
    if (pa > .002f) {
        Hit h;
        h.n = n, h.u = p.x, h.v = p.y, h.paint = &pad;
        V em, al = colourOf(h, p, em);
        c = al * (sun * (lit * dot(n, kSun)) + sky * o);
    }
    // blend the pad with the plain shadow
    a = pa + (1 - pa) * dark;
    if (a < 1e-4f) return {};
    return mix(V{.010f, .012f, .022f}, c, pa / a);
}

// Light that is caught inside: its heart glows through facets of different depth.
static V gemLight(V d, const Hit& h, V toHeart, V colour) {
    const V off = toHeart - d * dot(toHeart, d);
    const float heart = std::exp(-dot(off, off) / (.16f * h.paint->s * h.paint->s));
    const float facet = smooth(-.5f, 1.f, dot(h.n, norm({-.45f, .75f, .55f})));
    return colour * (.16f + 1.1f * facet * facet) + mix(colour, {1, 1, 1}, .6f) * (1.5f * heart);
}

V Scene::shade(V o, V d, const Hit& h, Seed seed) const {
    V p = o + d * h.t, em, al = colourOf(h, p, em), n = h.n;
    const Paint& q = *h.paint;
    if (q.m == Gem) return gemLight(d, h, h.middle - o, q.a);
    if (q.m == Leaf) {
        const V bough = p * (2.4f / q.s);
        n = norm(n + tuftAt(p * (kTufts / q.s)).way * 1.1f +
                 V{noise3(bough, 1) - .5f, noise3(bough, 2) - .5f, noise3(bough, 3) - .35f} * 1.3f);
    }
    if (q.m == Rock)
        n = norm(n + V{fbm(p.x * 2 + p.z, p.y * 2, 1) - .5f, fbm(p.y * 2, p.z * 2, 2) - .5f,
                       fbm(p.z * 2, p.x * 2, 3) - .5f} *
                         .7f);
    al = mix(al, {.84f, .9f, 1}, q.snow * smooth(.42f, .72f, n.z));
    float l = lightAt(p, n, seed), ao = open(p, h.n, seed, 2, 3.2f);
    V amb = sky * (.5f + .5f * n.z) + bounce * (.5f - .35f * n.z);
    V c = al * (sun * l + amb * (.30f + .70f * ao));
    if (q.m == Metal || q.m == Water) {
        V r = norm(kSun - d);
        c = c + sun * (std::pow(std::max(0.f, dot(n, r)), 40.f) * (l > 0 ? .8f : .1f)) +
            al * std::pow(1 + dot(n, d), 3.f) * .8f;
    }
    return c + em;
}

}  // namespace masonry
