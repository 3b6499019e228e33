// Ground of the city layers and of the battlefield.
#include <algorithm>
#include <cmath>

#include "Land.h"

namespace masonry {

art::Picture Land::draw() const {
    art::Picture out(w, h);
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) point(from + x, y, out.at(x, y));
    return out;
}

float Land::outline(float x) const {
    float y = edge(x);
    for (const Hill& hill : hills) y -= hill.high * smooth(1, 0.25f, std::abs(x - hill.x) / hill.half);
    return y;
}

float Land::height(float u, float v) const {
    return fbm(u * 0.16f, v * 0.16f, seed) * 3.2f + fbm(u * 0.7f, v * 0.7f, seed + 9) * 0.55f;
}

// Grass in patches, worn to dry earth where it is thin; `wear` and `blade` are the chance of the place.
Vec3 Land::meadow(float u, float v, float wear, float blade) const {
    const float patch = fbm(u * 0.22f, v * 0.22f, seed + 2);
    Vec3 colour = mix(low, mid, smooth(0.25f, 0.55f, patch));
    colour = mix(colour, high, smooth(0.5f, 0.8f, patch) * 0.8f);
    colour = colour * (0.74f + 0.52f * wear);
    colour = colour * (0.78f + 0.44f * blade);
    return mix(
        colour, dry * (0.8f + 0.4f * blade),
        smooth(1 - dryness, 1.02f - dryness * 0.5f, wear * 0.55f + patch * 0.55f) * 0.8f);
}

// How far the nearest road is: below 1 on its stones, up to 1.35 on its edge.
float Land::toRoad(int x, int y, float wear) const {
    float nearest = 9;
    for (const Road& road : roads) {
        const float alongX = road.x1 - road.x0, alongY = 2 * (road.y1 - road.y0);
        const float fromX = x - road.x0, fromY = 2 * (y - road.y0);
        const float share =
            clamp01((alongX * fromX + alongY * fromY) / std::max(1e-3f, alongX * alongX + alongY * alongY));
        const float dx = fromX - alongX * share, dy = fromY - alongY * share;
        nearest = std::min(nearest, std::sqrt(dx * dx + dy * dy) / road.half + (wear - 0.5f) * 0.55f);
    }
    return nearest;
}

Vec3 Land::pavement(float u, float v, float blade) const {
    constexpr float kSlab = 0.85f;
    float x = u / kSlab + 0.3f * noise(u * 1.3f, v * 1.3f, 2);
    const float y = v / kSlab + 0.3f * noise(u * 1.3f, v * 1.3f, 3);
    const int row = static_cast<int>(std::floor(y));
    x += (row & 1) * 0.5f;
    const int column = static_cast<int>(std::floor(x));
    const float rim = std::min(std::min(x - column, column + 1 - x), std::min(y - row, row + 1 - y));
    const Vec3 slab = stone * (0.72f + 0.5f * hash(column, row, 51)) * (0.85f + 0.3f * blade);
    return mix(joint, slab, smooth(0.03f, 0.14f, rim));
}

void Land::point(int x, int y, std::uint8_t* pixel) const {
    float cover = 1, top = 0;
    if (edge) {
        top = outline(static_cast<float>(x)) + (noise(x * 0.11f, 3, seed) - 0.5f) * 5 +
              (noise(x * 0.6f, 5, seed) - 0.5f) * 4;
        cover = clamp01(y - top);
        if (cover <= 0) return;
    }
    // The place on the ground, as the camera of the buildings sees it.
    const float right = x / scale, near = 2 * y / scale, u = (right + near) * 0.7071f, v = (near - right) * 0.7071f;
    const float wear = fbm(u * 0.9f, v * 0.9f, seed + 3);
    const float blade = noise(x * 0.85f, y * 0.32f, seed + 5) * 0.6f + noise(x * 1.7f, y * 0.7f, seed + 6) * 0.4f;
    Vec3 colour = meadow(u, v, wear, blade);
    const float road = toRoad(x, y, wear);
    if (road < 1.35f) colour = mix(dry * (0.7f + 0.6f * blade), colour, smooth(0.95f, 1.35f, road));
    if (road < 1) colour = mix(pavement(u, v, blade), colour, smooth(0.72f, 0.98f, road));

    constexpr float kStep = 0.12f;
    const float slopeX = height(u + kStep, v) - height(u - kStep, v),
                slopeY = height(u, v + kStep) - height(u, v - kStep);
    float fall = 0;  // to the right, on the side of a hill
    if (!hills.empty()) {
        const float at = static_cast<float>(x);
        fall = (outline(at + 8) - outline(at - 8)) / 16 * 0.7071f * smooth(260, 20, y - top);
    }
    const Vec3 normal = norm({fall - slopeX / (2 * kStep), -fall - slopeY / (2 * kStep), 1.0f});
    const float lit = 0.32f + 0.95f * std::max(0.0f, dot(normal, norm({0.13f, 0.80f, 0.80f})));
    colour = colour * mix(Vec3{1.18f, 1.04f, 0.84f}, Vec3{0.86f, 0.88f, 1.12f}, cool) * lit * (1.75f - 0.2f * cool);
    if (edge) colour = colour * (1 + 0.5f * smooth(7, 0, y - top));
    colour = mix(colour, haze, hazeTop + (hazeBottom - hazeTop) * clamp01((y - top) / std::max(1.0f, h - top)));
    const auto byte = [](float share) { return static_cast<std::uint8_t>(share * 255 + 0.5f); };
    pixel[0] = byte(onScreen(colour.x)), pixel[1] = byte(onScreen(colour.y));
    pixel[2] = byte(onScreen(colour.z)), pixel[3] = byte(cover);
}

}  // namespace masonry

namespace art {

using namespace masonry;

namespace {

// An upper outline that swings by `swing` below `base`.
std::function<float(float)> wave(float base, float swing, float length, int seed) {
    return [=](float x) {
        return base - swing * (noise(x / length, 1, seed) * 0.75f + noise(x / length * 2.7f, 2, seed) * 0.25f);
    };
}

// A main road through the whole layer, with ways that leave it to the front and to the back.
std::vector<Road> cityRoads() {
    constexpr float kPart = 470;
    std::vector<Road> roads;
    const auto height = [](int part) { return 292 + 36 * ((part * 7) % 3 - 1.0f); };
    for (int i = 0; i < 8; ++i) {
        const float x = 60 + i * kPart, y = height(i);
        roads.push_back({x, y, x + kPart, height(i + 1), 30});
        roads.push_back({x + 190, y - 4, x + 120.0f + (i % 2) * 190, 560, 26});
        roads.push_back({x + 300, y, x + 250.0f + (i % 3) * 60, 110, 20});
    }
    return roads;
}

Land undeadLand(Land land) {
    land.low = rgb(0x333C3C), land.mid = rgb(0x4C5958), land.high = rgb(0x747E82), land.dry = rgb(0x5E566C);
    land.stone = rgb(0x7C788A), land.joint = rgb(0x34363C), land.haze = rgb(0x8E8CB8), land.cool = 1;
    return land;
}

}  // namespace

std::map<std::string, Land> lands() {
    std::map<std::string, Land> all = {
        {"g_city2",
         {.w = 2675,
          .h = 330,
          .seed = 3,
          .scale = 7,
          .hazeTop = 0.46f,
          .hazeBottom = 0.16f,
          .dryness = 0.2f,
          .edge = wave(96, 84, 210, 4)}},
        {"g_city3",
         {.w = 3473 + 2 * 60,  // its layer may be drawn a little too far
          .h = 560,
          .seed = 11,
          .scale = 15.5f,
          .hazeTop = 0.10f,
          .edge = wave(58, 46, 300, 9),
          .roads = cityRoads()}},
        {"g_city4",
         {.w = 3473 + 2 * 60, .h = 175, .seed = 19, .scale = 17, .dryness = 0.36f, .edge = wave(34, 16, 260, 13)}},
        {"g_city5",
         {.h = 340,
          .seed = 23,
          .scale = 18,
          .low = rgb(0x2E4A1C),
          .mid = rgb(0x4E6E2C),
          .high = rgb(0x869444),
          .dryness = 0.36f,
          .edge = wave(268, 34, 240, 17)}},
        {"g_field1",
         {.w = 1400,
          .h = 760,
          .seed = 31,
          .scale = 17,
          .hazeTop = 0.22f,
          .dryness = 0.46f,
          .edge = wave(34, 26, 260, 5)}}};
    for (const char* name : {"g_city2", "g_city3", "g_city5"}) all[name + std::string("_2")] = undeadLand(all[name]);
    return all;
}

}  // namespace art
