#include "Masonry.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace masonry {

using art::Picture;

namespace {

const Vec3 kSun = norm({0.13f, 0.80f, 0.80f});  // the way to it

// Two chances from 0 to 1. All that a pixel and its neighbours draw lie evenly, so that few rays do for soft shade.
std::pair<float, float> chances(Seed seed, int number) {
    const float u = 0.7548777f * number + 0.8191725f * seed.x + 0.6710436f * seed.y;
    const float v = 0.5698403f * number + 0.5497005f * seed.x + 0.3819660f * seed.y;
    return {u - std::floor(u), v - std::floor(v)};
}

Vec3 towardsSun(Seed seed) {  // it is as large as its shadows are soft
    const auto [u, v] = chances(seed, seed.ray);
    const float turn = u * 6.283f, off = std::sqrt(v) * 0.055f;
    constexpr Vec3 kAside{0.987f, -0.16f, 0}, kUp{-0.113f, -0.697f, 0.708f};
    return norm(kSun + kAside * (std::cos(turn) * off) + kUp * (std::sin(turn) * off));
}

std::uint8_t byte(float share) { return static_cast<std::uint8_t>(share * 255 + 0.5f); }

// Whether a ray passes a box before it has gone as far as `reach`; `inverse` is 1 / its direction.
bool crosses(Vec3 from, Vec3 inverse, Vec3 low, Vec3 high, float reach) {
    float a = (low.x - from.x) * inverse.x, b = (high.x - from.x) * inverse.x;
    float enters = std::min(a, b), leaves = std::max(a, b);
    a = (low.y - from.y) * inverse.y, b = (high.y - from.y) * inverse.y;
    enters = std::max(enters, std::min(a, b)), leaves = std::min(leaves, std::max(a, b));
    a = (low.z - from.z) * inverse.z, b = (high.z - from.z) * inverse.z;
    enters = std::max(enters, std::min(a, b)), leaves = std::min(leaves, std::max(a, b));
    return leaves >= std::max(enters, 0.0f) && enters < reach;
}

constexpr float kNear = 1e-3f;  // what a ray meets there is the face on which it begins

// Each of these writes into `best` where a ray, seen from the shape's place, meets it first, and says whether that is
// nearer than what `best` held.
bool meetPoly(const Shape& shape, Vec3 start, Vec3 direction, Hit& best) {
    const auto turned = [&](Vec3 p) {
        return Vec3{p.x * shape.cosine + p.y * shape.sine, -p.x * shape.sine + p.y * shape.cosine, p.z};
    };
    const Vec3 from = turned(start), way = turned(direction);
    float enters = -1e9f, leaves = 1e9f;
    int face = -1;
    for (int i = 0; i < shape.planeCount; ++i) {
        const Plane& plane = shape.planes[i];
        const float speed = dot(plane.normal, way), room = plane.far - dot(plane.normal, from);
        if (std::fabs(speed) < 1e-8f) {
            if (room < 0) return false;
            continue;
        }
        const float at = room / speed;
        if (speed < 0) {
            if (at > enters) enters = at, face = i;
        } else {
            leaves = std::min(leaves, at);
        }
        if (enters > leaves) return false;
    }
    if (face < 0 || enters < kNear || enters >= best.far) return false;
    const Vec3 normal = shape.planes[face].normal, place = from + way * enters;
    if (normal.z > 0.98f) {
        best.u = place.x, best.v = place.y, best.endU = shape.halfX, best.endV = shape.halfY;
    } else {
        const Vec3 along = norm({-normal.y, normal.x, 0});
        best.u = dot(along, place);
        best.endU = std::fabs(along.x) * shape.halfX + std::fabs(along.y) * shape.halfY;
        best.v = normal.z < 0.05f ? place.z : (shape.h - place.z) / std::max(0.2f, std::sqrt(1 - normal.z * normal.z));
        best.endV = shape.h;
    }
    best.far = enters;
    best.normal = {
        normal.x * shape.cosine - normal.y * shape.sine, normal.x * shape.sine + normal.y * shape.cosine, normal.z};
    return true;
}

bool meetBall(const Shape& shape, Vec3 start, Vec3 direction, Hit& best) {
    const float rise = 1 / shape.r1;  // in a space where the ball is round
    const Vec3 from{start.x, start.y, start.z * rise}, way{direction.x, direction.y, direction.z * rise};
    const float a = dot(way, way), b = dot(from, way), c = dot(from, from) - shape.r0 * shape.r0, root = b * b - a * c;
    if (root < 0) return false;
    const float far = (-b - std::sqrt(root)) / a;
    if (far < kNear || far >= best.far) return false;
    const Vec3 place = from + way * far, normal = norm({place.x, place.y, place.z * rise});
    if (shape.paint.material == Leaf) {  // ragged crown
        const float rim = -dot(normal, direction);
        const Vec3 leaves = (start + direction * far + shape.place) * (kTufts / shape.paint.grain);
        if (tuftAt(leaves).far > 0.12f + rim * 1.05f) return false;
    }
    best.far = far, best.normal = normal, best.u = std::atan2(place.y, place.x) * shape.r0, best.v = place.z;
    best.endU = 3.14f * shape.r0;
    best.endV = shape.r0;
    return true;
}

// How far up the lower edge of a fir's branches is cut, so that their tips hang down.
float twigs(Vec3 place, const Shape& shape) {
    constexpr float kTips = 9;
    const float turn = std::atan2(place.y, place.x) / 6.2832f * kTips + shape.place.x * 3 + shape.place.z;
    const float aside = std::fabs(turn - std::floor(turn) - 0.5f) * 2;  // 0 at a tip
    return shape.h * aside * (0.16f + 0.12f * hash(static_cast<int>(std::floor(turn + 99)), 5));
}

bool meetRound(const Shape& shape, Vec3 from, Vec3 way, Hit& best) {
    const float widens = (shape.r1 - shape.r0) / shape.h;
    bool met = false;
    const float r = shape.r0 + widens * from.z;  // at the height where the ray begins
    const float a = way.x * way.x + way.y * way.y - widens * widens * way.z * way.z;
    const float b = from.x * way.x + from.y * way.y - widens * way.z * r;
    const float c = from.x * from.x + from.y * from.y - r * r, root = b * b - a * c;
    if (root >= 0 && std::fabs(a) > 1e-9f) {
        const float half = std::sqrt(root);
        for (const float far : {(-b - half) / a, (-b + half) / a}) {
            if (far < kNear || far >= best.far) continue;
            const Vec3 place = from + way * far;
            if (place.z < 0 || place.z > shape.h || shape.r0 + widens * place.z < 0) continue;
            if (shape.paint.material == Leaf && place.z < twigs(place, shape)) continue;
            const Vec3 normal = norm({place.x, place.y, -widens * std::sqrt(place.x * place.x + place.y * place.y)});
            if (dot(normal, way) > 0) continue;
            best.far = far, best.normal = normal;
            best.u = (std::atan2(place.y, place.x) - 0.7854f) * std::max(shape.r0, shape.r1);
            best.endU = 99;
            best.v = widens < -0.05f ? (shape.h - place.z) * std::sqrt(1 + widens * widens) : place.z;
            best.endV = shape.h;
            met = true;
            break;
        }
    }
    if (way.z < 0) {  // its upper face
        const float far = (shape.h - from.z) / way.z;
        const Vec3 place = from + way * far;
        if (far > kNear && far < best.far && place.x * place.x + place.y * place.y < shape.r1 * shape.r1) {
            best.far = far, best.normal = {0, 0, 1};
            best.u = place.x, best.v = place.y, best.endU = best.endV = shape.r1;
            met = true;
        }
    }
    return met;
}

bool meet(const Shape& shape, Vec3 from, Vec3 way, Hit& best) {
    const Vec3 start = from - shape.place;
    if (shape.kind == Shape::Poly) return meetPoly(shape, start, way, best);
    return shape.kind == Shape::Ball ? meetBall(shape, start, way, best) : meetRound(shape, start, way, best);
}

// Light that is caught inside: its heart glows through facets of different depth.
Vec3 gemLight(Vec3 way, const Hit& hit, Vec3 toHeart) {
    const Paint& gem = *hit.paint;
    const Vec3 off = toHeart - way * dot(toHeart, way);
    const float heart = std::exp(-dot(off, off) / (0.16f * gem.grain * gem.grain));
    const float facet = smooth(-0.5f, 1.0f, dot(hit.normal, norm({-0.45f, 0.75f, 0.55f})));
    return gem.colour * (0.16f + 1.1f * facet * facet) + mix(gem.colour, {1, 1, 1}, 0.6f) * (1.5f * heart);
}

// Leaves and rock look to many sides.
Vec3 roughened(Vec3 normal, Vec3 place, const Paint& paint) {
    if (paint.material == Leaf) {
        const Vec3 bough = place * (2.4f / paint.grain);
        return norm(
            normal + tuftAt(place * (kTufts / paint.grain)).way * 1.1f +
            Vec3{noise3(bough, 1) - 0.5f, noise3(bough, 2) - 0.5f, noise3(bough, 3) - 0.35f} * 1.3f);
    }
    if (paint.material == Rock)
        return norm(
            normal +
            Vec3{
                fbm(place.x * 2 + place.z, place.y * 2, 1) - 0.5f, fbm(place.y * 2, place.z * 2, 2) - 0.5f,
                fbm(place.z * 2, place.x * 2, 3) - 0.5f} *
                0.7f);
    return normal;
}

}  // namespace

Shape& Scene::poly(Vec3 place, float turn, const std::vector<Plane>& planes, Vec3 half, float h, const Paint& paint) {
    Shape shape;
    shape.kind = Shape::Poly;
    shape.paint = paint;
    shape.place = place;
    shape.cosine = std::cos(turn);
    shape.sine = std::sin(turn);
    shape.planeCount = static_cast<int>(planes.size());
    for (std::size_t i = 0; i < planes.size(); ++i)
        shape.planes[i] = {norm(planes[i].normal), planes[i].far / std::sqrt(dot(planes[i].normal, planes[i].normal))};
    shape.halfX = half.x, shape.halfY = half.y, shape.h = h;
    const float reachX = std::fabs(half.x * shape.cosine) + std::fabs(half.y * shape.sine),
                reachY = std::fabs(half.x * shape.sine) + std::fabs(half.y * shape.cosine);
    shape.low = {place.x - reachX, place.y - reachY, place.z};
    shape.high = {place.x + reachX, place.y + reachY, place.z + h};
    shapes_.push_back(shape);
    return shapes_.back();
}

void Scene::box(float x, float y, float z, float w, float d, float h, const Paint& paint, float turn) {
    poly(
        {x, y, z}, turn,
        {{{1, 0, 0}, w / 2},
         {{-1, 0, 0}, w / 2},
         {{0, 1, 0}, d / 2},
         {{0, -1, 0}, d / 2},
         {{0, 0, 1}, h},
         {{0, 0, -1}, 0}},
        {w / 2, d / 2, 0}, h, paint);
}

void Scene::gable(float x, float y, float z, float w, float d, float h, bool alongY, const Paint& paint) {
    std::vector<Plane> planes;
    if (alongY)
        planes = {
            {{h, 0, w / 2}, h * w / 2},
            {{-h, 0, w / 2}, h * w / 2},
            {{0, 1, 0}, d / 2},
            {{0, -1, 0}, d / 2},
            {{0, 0, -1}, 0}};
    else
        planes = {
            {{0, h, d / 2}, h * d / 2},
            {{0, -h, d / 2}, h * d / 2},
            {{1, 0, 0}, w / 2},
            {{-1, 0, 0}, w / 2},
            {{0, 0, -1}, 0}};
    poly({x, y, z}, 0, planes, {w / 2, d / 2, 0}, h, paint);
}

void Scene::hip(
    float x, float y, float z, float w, float d, float h, float topW, float topD, const Paint& paint, float turn) {
    const float inX = (w - topW) / 2, inY = (d - topD) / 2;
    poly(
        {x, y, z}, turn,
        {{{h, 0, inX}, h * w / 2},
         {{-h, 0, inX}, h * w / 2},
         {{0, h, inY}, h * d / 2},
         {{0, -h, inY}, h * d / 2},
         {{0, 0, 1}, h},
         {{0, 0, -1}, 0}},
        {w / 2, d / 2, 0}, h, paint);
}

void Scene::round(float x, float y, float z, float r0, float r1, float h, const Paint& paint) {
    const float widest = std::max(r0, r1);
    Shape shape;
    shape.kind = Shape::Round;
    shape.paint = paint;
    shape.place = {x, y, z};
    shape.r0 = r0, shape.r1 = r1, shape.h = h;
    shape.low = {x - widest, y - widest, z};
    shape.high = {x + widest, y + widest, z + h};
    shapes_.push_back(shape);
}

void Scene::ball(float x, float y, float z, float r, const Paint& paint, float flat) {
    Shape shape;
    shape.kind = Shape::Ball;
    shape.paint = paint;
    shape.place = {x, y, z};
    shape.r0 = r, shape.r1 = flat;
    shape.low = {x - r, y - r, z - r * flat};
    shape.high = {x + r, y + r, z + r * flat};
    shapes_.push_back(shape);
}

void Scene::rock(float x, float y, float z, float r, float h, int seed, const Paint& paint) {
    std::vector<Plane> planes{{{0, 0, -1}, 0}};
    for (int i = 0; i < 8; ++i) {  // six faces around, two on top
        const bool around = i < 6;
        const float turn = (i + hash(i, seed) * 0.8f) * 6.283f / 6,
                    up = around ? 0.25f + 0.5f * hash(i, seed, 1) : 1.6f;
        planes.push_back(
            {norm({std::cos(turn), std::sin(turn), up}),
             around ? r * (0.62f + 0.3f * hash(i, seed, 2)) : h * (0.75f + 0.2f * hash(i, seed, 3))});
    }
    poly({x, y, z}, hash(seed, 9) * 6, planes, {r * 1.15f, r * 1.15f, 0}, h * 1.25f, paint);
}

Picture Scene::render(int w, int h, float scale, float ox, float oy, int grid) {
    order_.resize(shapes_.size());
    std::iota(order_.begin(), order_.end(), 0);
    nodes_.clear();
    if (!order_.empty()) split(0, static_cast<int>(order_.size()));

    // The camera looks down by 30 degrees, along the diagonal of the ground.
    constexpr float kTilt = 30 * 3.14159265f / 180;
    const Vec3 right = norm({1, -1, 0}),
               away = norm({-std::cos(kTilt) * 0.7071f, -std::cos(kTilt) * 0.7071f, -std::sin(kTilt)}),
               up = cross(away, right);
    Picture out(w, h);
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) {
            // no shadow is cut off at the picture's sides
            const float side = smooth(0, 26, static_cast<float>(std::min({x, w - 1 - x, y, h - 1 - y})));
            Vec3 sum{};
            float alpha = 0, nearest = 1e9f, farthest = -1e9f;
            int hits = 0;
            for (int ray = 0; ray < grid * grid; ++ray) {
                const float inX = (ray % grid + 0.5f) / grid, inY = (ray / grid + 0.5f) / grid;
                const Vec3 from = right * ((x + inX - ox) / scale) + up * (-(y + inY - oy) / scale) - away * 200;
                const Seed seed{x, y, ray};
                const Hit hit = trace(from, away);
                if (hit.paint) {
                    sum = sum + shade(from, away, hit, seed);
                    alpha += 1;
                    nearest = std::min(nearest, hit.far), farthest = std::max(farthest, hit.far);
                    ++hits;
                } else {
                    float share = 0;
                    const Vec3 ground = shadeGround(from + away * (-from.z / away.z), share, seed);
                    share *= side;
                    sum = sum + ground * share;
                    alpha += share;
                }
            }
            if (alpha <= 0.002f) continue;
            Vec3 colour = sum * (1 / alpha);
            if (hits > 1 && farthest - nearest > 1.1f)
                colour = colour * 0.74f;  // a thin ink line where one stands before another
            const float grey = dot(colour, {0.3f, 0.59f, 0.11f});
            colour = mix({grey, grey, grey}, colour, 0.95f);
            std::uint8_t* pixel = out.at(x, y);
            pixel[0] = byte(onScreen(colour.x)), pixel[1] = byte(onScreen(colour.y));
            pixel[2] = byte(onScreen(colour.z)), pixel[3] = byte(clamp01(alpha / (grid * grid)));
        }
    return out;
}

// Sorts the shapes of order_ from `first` to `end` into a tree and returns the number of its node.
int Scene::split(int first, int end) {
    Node node;
    node.low = {1e9f, 1e9f, 1e9f}, node.high = {-1e9f, -1e9f, -1e9f};
    for (int i = first; i < end; ++i) {
        const Shape& shape = shapes_[order_[i]];
        node.low = {
            std::min(node.low.x, shape.low.x), std::min(node.low.y, shape.low.y), std::min(node.low.z, shape.low.z)};
        node.high = {
            std::max(node.high.x, shape.high.x), std::max(node.high.y, shape.high.y),
            std::max(node.high.z, shape.high.z)};
    }
    const int self = static_cast<int>(nodes_.size());
    nodes_.push_back(node);
    if (end - first <= 3) {
        nodes_[self].first = first, nodes_[self].count = end - first;
        return self;
    }
    const Vec3 size = node.high - node.low;
    const int axis = size.x > size.y && size.x > size.z ? 0 : size.y > size.z ? 1 : 2;
    const auto middleOf = [&](int number) {
        const Shape& shape = shapes_[number];
        return axis == 0   ? shape.low.x + shape.high.x
               : axis == 1 ? shape.low.y + shape.high.y
                           : shape.low.z + shape.high.z;
    };
    const int middle = (first + end) / 2;
    std::nth_element(order_.begin() + first, order_.begin() + middle, order_.begin() + end, [&](int a, int b) {
        return middleOf(a) < middleOf(b);
    });
    const int left = split(first, middle), right = split(middle, end);
    nodes_[self].left = left, nodes_[self].right = right;
    return self;
}

// What a ray meets first within its reach; with `any`, whatever it finds first.
Hit Scene::trace(Vec3 from, Vec3 way, float reach, bool any) const {
    Hit best;
    best.far = reach;
    if (nodes_.empty()) return best;
    const auto inverse = [](float v) { return 1.0f / (std::fabs(v) < 1e-9f ? 1e-9f : v); };
    const Vec3 inverseWay{inverse(way.x), inverse(way.y), inverse(way.z)}, air{0.01f, 0.01f, 0.01f};
    int open[64], count = 0;
    open[count++] = 0;
    while (count > 0) {
        const Node& node = nodes_[open[--count]];
        if (!crosses(from, inverseWay, node.low, node.high, best.far)) continue;
        if (node.left >= 0) {
            open[count++] = node.left, open[count++] = node.right;
            continue;
        }
        for (int i = node.first; i < node.first + node.count; ++i) {
            const Shape& shape = shapes_[order_[i]];
            if (!crosses(from, inverseWay, shape.low - air, shape.high + air, best.far)) continue;
            if (!meet(shape, from, way, best)) continue;
            best.paint = &shape.paint, best.middle = (shape.low + shape.high) * 0.5f;
            if (any) return best;
        }
    }
    return best;
}

float Scene::open(Vec3 place, Vec3 normal, Seed seed, int rays, float reach) const {
    int blocked = 0;
    for (int i = 0; i < rays; ++i) {
        const auto [u, v] = chances(seed, seed.ray * rays + i);
        const float turn = u * 6.283f, z = v * 2 - 1, r = std::sqrt(std::max(0.0f, 1 - z * z));
        const Vec3 way = norm(normal * 1.02f + Vec3{std::cos(turn) * r, std::sin(turn) * r, z});
        if (trace(place + normal * 0.02f, way, reach, true).paint) ++blocked;
    }
    return 1 - static_cast<float>(blocked) / rays;
}

float Scene::lightAt(Vec3 place, Vec3 normal, Seed seed) const {
    const Vec3 way = towardsSun(seed);
    const float light = dot(normal, way);
    if (light <= 0) return 0;
    return trace(place + normal * 0.015f, way, 1e9f, true).paint ? 0 : light;
}

// The patch of ground under the solids, and their shadow, which also falls beside it.
Vec3 Scene::shadeGround(Vec3 place, float& alpha, Seed seed) const {
    const Vec3 up{0, 0, 1};
    const float lit = trace(place + up * 0.02f, towardsSun(seed), 1e9f, true).paint ? 0.0f : 1.0f;
    const float sight = open(place, up, seed, 1, 2.5f);
    float dark = std::min(0.72f, (1 - lit) * groundShadow + (1 - sight) * groundNear), patch = 0;
    if (padX > 0) {
        const float dx = (place.x - padCx) / padX, dy = (place.y - padCy) / padY, off = std::sqrt(dx * dx + dy * dy);
        patch = 1 - smooth(0.72f, 1.0f, off + (fbm(place.x * 0.7f, place.y * 0.7f, 21) - 0.5f) * 0.5f);
        dark *= 1 - smooth(
                        0.95f, 1.25f,
                        std::sqrt(
                            (place.x - padCx) * (place.x - padCx) / (padX * padX) +
                            (place.y - padCy) * (place.y - padCy) / (padY * padY)));
    }
    Vec3 colour{};
    if (patch > 0.002f) {
        Hit hit;
        hit.normal = up, hit.u = place.x, hit.v = place.y, hit.paint = &pad;
        Vec3 emit;
        colour = colourOf(hit, place, emit) * (sun * (lit * dot(up, kSun)) + sky * sight);
    }
    alpha = patch + (1 - patch) * dark;
    if (alpha < 1e-4f) return {};
    return mix(Vec3{0.010f, 0.012f, 0.022f}, colour, patch / alpha);
}

Vec3 Scene::shade(Vec3 from, Vec3 way, const Hit& hit, Seed seed) const {
    const Paint& paint = *hit.paint;
    if (paint.material == Gem) return gemLight(way, hit, hit.middle - from);
    const Vec3 place = from + way * hit.far, normal = roughened(hit.normal, place, paint);
    Vec3 emit, own = colourOf(hit, place, emit);
    own = mix(own, {0.84f, 0.9f, 1}, paint.snow * smooth(0.42f, 0.72f, normal.z));
    const float light = lightAt(place, normal, seed), sight = open(place, hit.normal, seed, 2, 3.2f);
    const Vec3 around = sky * (0.5f + 0.5f * normal.z) + bounce * (0.5f - 0.35f * normal.z);
    Vec3 colour = own * (sun * light + around * (0.30f + 0.70f * sight));
    if (paint.material == Metal || paint.material == Water) {
        const Vec3 mirrored = norm(kSun - way);
        colour = colour + sun * (std::pow(std::max(0.0f, dot(normal, mirrored)), 40.0f) * (light > 0 ? 0.8f : 0.1f)) +
                 own * std::pow(1 + dot(normal, way), 3.0f) * 0.8f;
    }
    return colour + emit;
}

}  // namespace masonry
