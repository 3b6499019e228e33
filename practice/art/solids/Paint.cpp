// What the faces of solids are made of: stones, tiles, beams; and the doors and windows in them.
#include <algorithm>
#include <cmath>
#include <optional>

#include "Masonry.h"

namespace masonry {

namespace {

// Each of these gives the colour of a place: (u, v) on the face, measured in the pattern's size, and `place` in space.
Vec3 stones(const Paint& paint, float u, float v, Vec3 place, bool wall) {
    constexpr float kHigh = 0.46f, kWide = 0.92f;
    const int row = static_cast<int>(std::floor(v / kHigh));
    const float x = u / kWide + (row & 1) * 0.5f + hash(row, 3) * 0.25f;
    const int column = static_cast<int>(std::floor(x));
    const float across = x - column, up = v / kHigh - row;
    const float edge = std::min(std::min(across, 1 - across) * kWide, std::min(up, 1 - up) * kHigh);
    Vec3 c = paint.colour * (0.80f + 0.40f * hash(column, row, 11));
    c = mix(c, c * Vec3{1.12f, 1.0f, 0.86f}, hash(column, row, 12));
    c = c * (1 + 0.20f * smooth(0.72f, 0.95f, up) - 0.16f * smooth(0.28f, 0.06f, up));
    c = mix(paint.second, c, smooth(0.012f, 0.055f, edge));
    c = c * (0.82f + 0.36f * fbm(u * 2.2f, v * 2.2f, 5));
    if (!wall) return c;
    const float moss = 0.55f * smooth(1.6f, 0.0f, place.z + (fbm(u, v, 8) - 0.5f) * 2);
    return mix(c, c * Vec3{0.62f, 0.74f, 0.52f}, moss);
}

Vec3 plaster(const Paint& paint, float u, float v, const Hit& hit, bool wall) {
    Vec3 c = paint.colour * (0.88f + 0.24f * fbm(u * 1.3f, v * 1.3f, 2));
    c = c * (1 - 0.22f * smooth(0.9f, 0.0f, v));
    if (!wall) return c;
    constexpr float kPosts = 1.5f, kRows = 2.2f, kBeam = 0.11f;
    const float x = u / kPosts, post = std::floor(x), off = (x - post) * kPosts, beside = std::min(off, kPosts - off);
    float row = std::fabs(std::fmod(v + 100.0f, kRows) - 0.02f);
    row = std::min(row, kRows - row);
    const bool rising = static_cast<int>(post) & 1;
    const float brace = std::fabs(std::fmod(v + 100.0f, kRows) / kRows * kPosts - (rising ? off : kPosts - off));
    const bool braced = hash(static_cast<int>(post), static_cast<int>(v / kRows), 31) > 0.45f;
    const bool atEdge = hit.endU - std::fabs(hit.u) < 0.16f || hit.endV - hit.v < 0.14f;
    if (beside < kBeam || row < kBeam || atEdge || (braced && brace < 0.10f))
        return paint.second * (0.75f + 0.5f * fbm(u * 7, v * 7, 4));
    return beside < kBeam + 0.05f || row < kBeam + 0.05f ? c * 0.72f : c;
}

Vec3 planks(const Paint& paint, float u, float v) {
    constexpr float kWide = 0.34f;
    const int plank = static_cast<int>(std::floor(u / kWide));
    const float across = u / kWide - plank;
    const Vec3 c =
        paint.colour * (0.76f + 0.44f * hash(plank, 1, 17)) * (0.78f + 0.44f * noise(u * 9, v * 1.1f, plank));
    return c * (0.45f + 0.55f * smooth(0, 0.12f, std::min(across, 1 - across)));
}

Vec3 tiles(const Paint& paint, float u, float v) {
    constexpr float kHigh = 0.40f, kWide = 0.42f;
    int row = static_cast<int>(std::floor(v / kHigh));
    const float x = u / kWide + (row & 1) * 0.5f;
    const int column = static_cast<int>(std::floor(x));
    const float across = x - column;
    float lip = v / kHigh - row + 0.30f * (across * 2 - 1) * (across * 2 - 1);  // its lower end is round
    if (lip > 1) lip -= 1, ++row;
    Vec3 c = paint.colour * (0.72f + 0.5f * hash(column, row, 13));
    c = mix(c, c * Vec3{1.25f, 0.95f, 0.7f}, 0.5f * hash(column, row, 14));
    c = c * (0.55f + 0.62f * smooth(0, 0.62f, lip)) * (1 - 0.3f * smooth(0.93f, 1.0f, lip));
    return c * (0.8f + 0.4f * fbm(u * 0.8f, v * 0.8f, 6));
}

Vec3 cloth(const Paint& paint, float u, float v) {  // in stripes
    const float x = u / 0.55f, fold = x - std::floor(x);
    const Vec3 c = (static_cast<int>(std::floor(x)) & 1) ? paint.second : paint.colour;
    return c * (0.86f + 0.18f * std::sin(fold * 3.14f)) * (0.88f + 0.2f * noise(u * 3, v * 3, 5));
}

Vec3 earth(const Paint& paint, Vec3 place) {
    const Vec3 c = mix(paint.colour, paint.second, smooth(0.38f, 0.62f, fbm(place.x * 0.8f, place.y * 0.8f, 41)));
    return c * (0.72f + 0.56f * fbm(place.x * 5, place.y * 5, 42));
}

Vec3 pavement(const Paint& paint, Vec3 place) {
    constexpr float kSlab = 0.8f;
    float x = place.x / kSlab + 0.3f * noise(place.x * 1.3f, place.y * 1.3f, 2);
    const float y = place.y / kSlab + 0.3f * noise(place.x * 1.3f, place.y * 1.3f, 3);
    const int row = static_cast<int>(std::floor(y));
    x += (row & 1) * 0.5f;
    const int column = static_cast<int>(std::floor(x));
    const float edge = std::min(std::min(x - column, column + 1 - x), std::min(y - row, row + 1 - y));
    Vec3 c = paint.colour * (0.74f + 0.5f * hash(column, row, 51));
    c = mix(paint.second, c, smooth(0.03f, 0.13f, edge));
    return c * (0.8f + 0.4f * fbm(place.x * 3, place.y * 3, 52));
}

Vec3 leaves(const Paint& paint, Vec3 place) {
    const Tuft tuft = tuftAt(place * (kTufts / paint.grain));
    const float bough = noise3(place * (1.4f / paint.grain), 71);
    const Vec3 c = mix(paint.colour, paint.second, clamp01(bough * 0.9f + 0.5f * hash(tuft.number, 71) - 0.15f));
    return c * (1.12f - 0.5f * smooth(0.25f, 0.85f, tuft.far));
}

Vec3 patternOf(const Hit& hit, Vec3 place, Vec3& emit) {
    const Paint& paint = *hit.paint;
    const float u = hit.u / paint.grain, v = hit.v / paint.grain;
    const bool wall = std::fabs(hit.normal.z) < 0.3f;
    const Vec3 c = paint.colour;
    switch (paint.material) {
        case Stone:
            return stones(paint, u, v, place, wall);
        case Plaster:
            return plaster(paint, u, v, hit, wall);
        case Plank:
            return planks(paint, u, v);
        case Tile:
            return tiles(paint, u, v);
        case Thatch:
            return c * (0.55f + 0.8f * noise(u * 12, v * 1.6f, 3)) * (0.8f + 0.3f * std::fabs(std::sin(v * 5.0f)));
        case Metal:
            return c * (0.85f + 0.3f * noise(u * 5, v * 5, 9));
        case Cloth:
            return cloth(paint, u, v);
        case Earth:
            return earth(paint, place);
        case Pave:
            return pavement(paint, place);
        case Rock: {
            const Vec3 bare = c * (0.55f + 0.9f * fbm(place.x * 1.4f + place.z, place.y * 1.4f - place.z * 1.7f, 61));
            return mix(bare, paint.second, smooth(0.55f, 0.95f, hit.normal.z) * 0.55f);
        }
        case Leaf:
            return leaves(paint, place);
        case Water:
            emit = paint.second * 0.35f;
            return c * (0.8f + 0.5f * noise(place.x * 3 + place.y * 0.6f, place.y * 3, 4));
        case Glow:
            emit = c * (1.5f + 0.5f * noise(u * 3, v * 3, 4));
            return c;
        case Gem:  // shines by itself
            return c;
        case Plain:
            return c * (0.9f + 0.2f * noise(u * 4, v * 4, 1));
    }
    return c;
}

// The door in the middle of a wall, with the arch around it.
std::optional<Vec3> doorAt(const Hit& hit) {
    const Paint& paint = *hit.paint;
    const bool here = (paint.doorFace & TowardsX && hit.normal.x > 0.5f) ||
                      (paint.doorFace & TowardsY && hit.normal.y > 0.5f) || paint.doorFace == AllRound;
    if (paint.door <= 0 || !here) return {};
    const float w = paint.door / 2, top = w * 2.0f, x = std::fabs(hit.u), y = hit.v,
                arch = y > top - w ? std::sqrt(x * x + (y - top + w) * (y - top + w)) : x;
    if (y >= top || arch >= w + 0.16f) return {};
    if (arch > w) return mix(paint.second, paint.colour, 0.75f) * 1.25f;
    const int board = static_cast<int>(std::floor(hit.u / 0.22f));
    const float across = hit.u / 0.22f - board;
    Vec3 c =
        rgb(0x5A3A22) * (0.7f + 0.5f * hash(board, 2)) * (0.4f + 0.6f * smooth(0, 0.15f, std::min(across, 1 - across)));
    if (std::fabs(y - top * 0.25f) < 0.07f || std::fabs(y - top * 0.62f) < 0.07f) c = rgb(0x2B2A2E);  // iron bands
    return c * (0.55f + 0.45f * smooth(w, w - 0.25f, arch));
}

std::optional<Vec3> windowAt(const Hit& hit, Vec3 wall, Vec3& emit) {
    const Paint& paint = *hit.paint;
    if (paint.winStep <= 0) return {};
    const float x = hit.u / paint.winStep;
    const int column = static_cast<int>(std::lround(x));
    const float dx = std::fabs(x - column) * paint.winStep;
    const bool clear = paint.door <= 0 || column != 0 || paint.winSill > paint.door * 1.15f;  // of the door below it
    if (!clear || std::fabs(column * paint.winStep) + paint.winW * 0.75f >= hit.endU) return {};
    for (int row = 0; row < paint.winRows; ++row) {
        const float y = hit.v - paint.winSill - row * paint.winRise, w = paint.winW / 2, high = paint.winH;
        if (y < -0.12f || y > high + 0.14f) continue;
        float arch = y > high - w ? std::sqrt(dx * dx + (y - high + w) * (y - high + w)) : dx;
        if (y < 0) arch = std::max(arch, w - y);
        if (arch > w + 0.13f) continue;
        if (arch > w) return mix(wall, paint.second, 0.25f) * (y < 0 ? 1.35f : 1.2f);
        if (std::min(dx, std::fabs(y - high * 0.45f)) < 0.035f) return rgb(0x2A2018);  // its cross
        if (hash(column + 7, row, static_cast<int>(hit.endU * 10)) < paint.winLit) {
            emit = paint.lit * (0.55f + 0.6f * smooth(w, 0, arch));
            return Vec3{0.2f, 0.1f, 0.03f};
        }
        return mix(rgb(0x1B2733), rgb(0x5E7A90), smooth(0.2f, 0.9f, (hit.u - column * paint.winStep + y) * 0.8f));
    }
    return {};
}

}  // namespace

Vec3 colourOf(const Hit& hit, Vec3 place, Vec3& emit) {
    emit = {};
    const Vec3 wall = patternOf(hit, place, emit);
    if (std::fabs(hit.normal.z) >= 0.12f) return wall;
    if (const auto door = doorAt(hit)) return *door;
    return windowAt(hit, wall, emit).value_or(wall);
}

}  // namespace masonry
