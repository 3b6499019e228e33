/*
 * Builds the larger parts of a scene, such as towers, walls, roofs and trees, out of a few plain
 * solids. Two functions fill the palettes, and a Site keeps one of them as its kit, from which the
 * builders take the paints that callers don't hand over. Boxes and rounds are given by their foot,
 * balls by their middle, and parts overlap a little so that no gap shows between them. Chance
 * comes from hash alone, so the same seed gives the same shape again. Builders may be called in
 * any order.
 */
#include "Site.h"

#include <algorithm>
#include <cmath>

namespace art {

Materials human() {
    Materials kit;
    kit.stone = Paint(Stone, 0xB4AA9C, 0x4E463E);
    kit.stone2 = Paint(Stone, 0x8F877E, 0x3E3934);
    kit.plaster = Paint(Plaster, 0xDCCBA8, 0x50331F);
    kit.plank = Paint(Plank, 0x9A6B40, 0x4A2F1A);
    kit.roof = Paint(Tile, 0x34668F);
    kit.roof2 = Paint(Tile, 0x9C4630);
    kit.gold = Paint(Metal, 0xD99E3C);
    kit.cloth = Paint(Cloth, 0xC23A2E, 0xF0D9A0);
    kit.cloth2 = Paint(Cloth, 0x2F6FB5, 0xE8DDC0);
    kit.thatch = Paint(Thatch, 0xB8934E);
    kit.earth = Paint(Earth, 0x64823A, 0x9C835A);
    kit.pave = Paint(Pave, 0xA39883, 0x5C5B40);
    kit.rock = Paint(Rock, 0x9A9388, 0x7F9A50);
    kit.leaf = Paint(Leaf, 0x3E6E2A, 0x84A03C);
    kit.pine = Paint(Leaf, 0x1F4A30, 0x4A7A48, 0.7f);
    kit.glow = Paint(Glow, 0x6FD8FF);
    kit.iron = Paint(Metal, 0x6A6F78);
    return kit;
}

Materials undead() {
    Materials kit;
    // Besides the colours, this switches the light in Site's constructor, the bare trees, the bone
    // spikes and the tints of sacks and lamps.
    kit.dark = true;
    kit.stone = Paint(Stone, 0x8A8699, 0x2E2A3A);
    kit.stone2 = Paint(Stone, 0x6C6880, 0x25212F);
    kit.plaster = Paint(Plaster, 0x9C95A0, 0x332A38);
    kit.plank = Paint(Plank, 0x6A5560, 0x2A2028);
    kit.roof = Paint(Tile, 0x5A4A86);
    kit.roof2 = Paint(Tile, 0x3C6B66);
    kit.gold = Paint(Metal, 0xC9C2A0);
    kit.cloth = Paint(Cloth, 0x6A3A8C, 0xB9B090);
    kit.cloth2 = Paint(Cloth, 0x2F7A6A, 0xA8A890);
    kit.thatch = Paint(Thatch, 0x7A7080);
    kit.earth = Paint(Earth, 0x5C6650, 0x6E6570);
    kit.pave = Paint(Pave, 0x7C788A, 0x3C4038);
    kit.rock = Paint(Rock, 0x716E80, 0x4E5C50);
    kit.leaf = Paint(Leaf, 0x4E5F4A, 0x7E6F86);
    kit.pine = Paint(Leaf, 0x34504C, 0x5A6A66, 0.7f);
    kit.glow = Paint(Glow, 0x6CFFB0);
    kit.iron = Paint(Metal, 0x5A5C6A);
    // Pointers, so that the kit's own paints change and not copies. It must follow the assignments
    // above, which would overwrite `lit`.
    for (Paint* wall : {&kit.stone, &kit.stone2, &kit.plaster, &kit.plank}) wall->lit = rgb(0x7CFFB8) * 1.5f;
    return kit;
}

// Only the dark kit sets sun, sky and bounce here; with the other they keep what Scene gave them.
Site::Site(const Materials& materials) : kit(materials) {
    if (kit.dark) {
        sun = rgb(0xD8D2FF) * 1.9f;
        sky = rgb(0x8F9AD8) * 1.0f;
        bounce = rgb(0x6A8A78) * 0.5f;
    }
}

// There is one patch for each site: a second call replaces the first.
void Site::ground(float x, float y, float reachX, float reachY, const Paint& paint) {
    padCx = x, padCy = y, padX = reachX, padY = reachY, pad = paint;
}

void Site::flag(float x, float y, float z, float h, const Paint& paint, float w) {
    round(x, y, z, 0.06f, 0.05f, h, kit.iron);
    ball(x, y, z + h, 0.13f, kit.gold);
    // the cloth hangs along the screen, in three folds
    for (int i = 0; i < 3; ++i) {
        // With w = 1.3 a fold is 0.43 wide, and the middles lie 0.44 apart along the diagonal (1,
        // -1), so the boxes, 0.455 wide, just overlap. The middle fold is pushed aside and turned
        // the other way, which makes the wave. The tops sink from 0.10 to 0.32 below the pole's
        // end while the lower edges rise, so the cloth narrows towards its tip.
        float fold = w / 3;
        box(x + (i + 0.5f) * fold * 0.72f, y - (i + 0.5f) * fold * 0.72f + (i == 1 ? 0.1f : 0),
            z + h - 1.05f + i * 0.06f, fold * 1.05f, 0.05f, 0.95f - i * 0.17f, paint.size(9),
            -0.785f + (i == 1 ? 0.28f : -0.2f));
    }
}

void Site::banner(float x, float y, float z, float w, float h, Faces face, const Paint& paint) {
    if (face == TowardsY) {
        box(x, y, z, w, 0.07f, h, paint.size(9));
        // As thick as the cloth but moved 0.03 outwards, so that the emblem stands out from it.
        // Faces other than TowardsY take the branch below.
        box(x, y + 0.03f, z + h * 0.42f, w * 0.42f, 0.07f, w * 0.42f, kit.gold);
        box(x, y + 0.02f, z + h, w * 1.15f, 0.12f, 0.1f, kit.gold);
    } else {
        box(x, y, z, 0.07f, w, h, paint.size(9));
        box(x + 0.03f, y, z + h * 0.42f, 0.07f, w * 0.42f, w * 0.42f, kit.gold);
        box(x + 0.02f, y, z + h, 0.12f, w * 1.15f, 0.1f, kit.gold);
    }
}

void Site::teeth(float x0, float y0, float x1, float y1, float z) {
    constexpr float kThick = 0.4f, kApart = 0.95f;
    float dx = x1 - x0, dy = y1 - y0, length = std::sqrt(dx * dx + dy * dy);
    // Rounding down keeps the teeth at least 0.95 apart: a length of 10 gives 10 teeth, 1.0 apart,
    // with gaps of 0.48. A short stretch still gets one. The half step below leaves equal room at
    // both ends.
    int count = std::max(1, static_cast<int>(length / kApart));
    for (int i = 0; i < count; ++i) {
        float along = (i + 0.5f) / count;
        box(x0 + dx * along, y0 + dy * along, z, 0.52f, kThick, 0.62f, kit.stone, std::atan2(dy, dx));
    }
}

void Site::ringTeeth(float x, float y, float r, float z, int count) {
    for (int i = 0; i < count; ++i) {
        float turn = 6.2832f * i / count;
        // The extra quarter turn lays each tooth's width along the ring instead of pointing
        // outwards.
        box(x + std::cos(turn) * r, y + std::sin(turn) * r, z, 0.5f, 0.36f, 0.6f, kit.stone, turn + 1.5708f);
    }
}

void Site::tower(float x, float y, float r, float h, Top top, const Paint& tiles, float z, int windowRows) {
    // Only a tower on the ground gets a plinth; one set on top of something else passes its z and
    // goes without.
    if (z == 0) round(x, y, 0, r * 1.22f, r, h * 0.16f, kit.stone2);
    round(
        x, y, z, r, r * 0.97f, h,
        kit.stone.windows(2.1f * r, h * 0.36f, r * 0.36f, r * 0.78f, windowRows, h * 0.3f, 0.75f));
    round(x, y, z + h - 0.2f, r * 0.97f, r * 1.22f, 0.55f, kit.stone2);
    round(x, y, z + h + 0.35f, r * 1.22f, r * 1.22f, 0.5f, kit.stone);
    if (top != Pointed) ringTeeth(x, y, r * 1.08f, z + h + 0.85f, std::max(7, static_cast<int>(r * 5)));
    if (top != Battlements) {
        // A plain pointed roof sits on the rim, 0.85 above the shaft, and overhangs it (1.42 r
        // against 1.22 r). Over battlements it must stay inside the ring of teeth at 1.08 r, so it
        // is narrower and starts at 1.9, just below the top of the small turret, which runs from
        // 0.85 to 1.95.
        float eaves = top == Pointed ? r * 1.42f : r * 0.86f, foot = z + h + (top == Pointed ? 0.85f : 1.9f);
        if (top == PointedOverBattlements) round(x, y, z + h + 0.85f, r * 0.72f, r * 0.72f, 1.1f, kit.stone);
        round(x, y, foot, eaves, 0, eaves * 2.15f, tiles);
        round(x, y, foot - 0.12f, eaves * 0.93f, eaves * 1.0f, 0.16f, kit.plank);
        // The spike starts below the tip of the cone, which is 2.15 eaves high, so it grows out of
        // the tiles.
        round(x, y, foot + eaves * 2.0f, 0.14f, 0.02f, 0.9f, kit.gold);
        ball(x, y, foot + eaves * 2.13f, 0.2f, kit.gold);
    }
}

void Site::wall(float x0, float y0, float x1, float y1, float h, float thick, bool loopholes) {
    float dx = x1 - x0, dy = y1 - y0, length = std::sqrt(dx * dx + dy * dy), turn = std::atan2(dy, dx),
          x = (x0 + x1) / 2, y = (y0 + y1) / 2;
    box(x, y, 0, length, thick * 1.3f, h * 0.16f, kit.stone2, turn);
    box(x, y, 0, length, thick, h, loopholes ? kit.stone.windows(2.8f, h * 0.45f, 0.22f, 0.8f, 1, 2, 0) : kit.stone,
        turn);
    box(x, y, h - 0.25f, length, thick * 1.25f, 0.3f, kit.stone2, turn);
    // Half the thickness, square to the wall. From (0, 0) to (10, 0) with thick = 1 this is (0,
    // 0.5), so the rows of teeth run at y = 0.5 and y = -0.5. The two ends must differ, since the
    // length divides here.
    float sideX = -dy / length * thick * 0.5f, sideY = dx / length * thick * 0.5f;
    // The coping ends at h + 0.05, and the teeth stand on it.
    teeth(x0 + sideX, y0 + sideY, x1 + sideX, y1 + sideY, h + 0.05f);
    teeth(x0 - sideX, y0 - sideY, x1 - sideX, y1 - sideY, h + 0.05f);
}

void Site::house(
    float x, float y, float w, float d, float h, float roofHigh, Ridge ridge, const Paint& walls, const Paint& tiles,
    float z, float eaves) {
    if (z == 0) box(x, y, 0, w + 0.25f, d + 0.25f, 0.5f, kit.stone2);
    box(x, y, z, w, d, h, walls);
    const bool alongY = ridge == AlongY;
    Paint gableEnd = walls;
    // The gable takes the wall's paint without its windows and door, in a copy, so that the walls
    // below keep theirs.
    gableEnd.winStep = 0, gableEnd.door = 0;
    gable(x, y, z + h, w, d, roofHigh * 0.94f, alongY, gableEnd);
    // Two slabs make the roof, so that the gable end stays visible.
    constexpr float kThick = 0.22f;
    // `low` is how far the roof drops below the wall's top at the edge of the eaves. For half =
    // 1.2, roofHigh = 1.6 and eaves = 0.45, run is 1.65 and low is 0.6.
    const float half = (alongY ? w : d) / 2, run = half + eaves, low = eaves * (roofHigh / half);
    const float length = (alongY ? d : w) / 2 + eaves;
    const auto across = [&](float aside, float up) { return alongY ? Vec3{aside, 0, up} : Vec3{0, aside, up}; };
    const auto along = [&](float way) { return alongY ? Vec3{0, way, 0} : Vec3{way, 0, 0}; };
    for (const float side : {-1.0f, 1.0f}) {
        const Vec3 slope = across(side * roofHigh, half);
        // A slab is the room where dot(normal, p) <= far for all six planes, measured from the
        // middle of the wall's top. The first two are the upper and lower faces, kThick apart in
        // height; at the ridge they lie at roofHigh + 0.22 and roofHigh. The next two keep the
        // slab between ridge and eaves, the last two end it lengthwise.
        const Plane planes[] = {
            {slope, half * (roofHigh + kThick)},
            {slope * -1, -(half * roofHigh)},
            {across(-side, 0), 0},
            {across(side, 0), run},
            {along(1), length},
            {along(-1), length}};
        Shape& slab = poly(
            {x, y, z + h - low}, 0, {}, alongY ? Vec3{run, length, 0} : Vec3{length, run, 0}, roofHigh + kThick + low,
            tiles);
        for (const Plane& plane : planes) {
            const float steep = std::sqrt(dot(plane.normal, plane.normal));
            const Vec3 normal = plane.normal * (1 / steep);
            // Dividing normal and distance by the same length leaves the plane where it was. The
            // slab's origin lies `low` beneath the wall's top, so each distance grows by normal.z
            // * low; without that the roof would sink by `low`.
            slab.planes[slab.planeCount++] = {normal, plane.far / steep + normal.z * low};
        }
    }
    // The beam covers the seam of the slabs: it starts inside them and rises 0.06 above their
    // upper edge.
    if (alongY)
        box(x, y, z + h + roofHigh + 0.04f, 0.26f, d + eaves * 2, 0.24f, kit.plank);
    else
        box(x, y, z + h + roofHigh + 0.04f, w + eaves * 2, 0.26f, 0.24f, kit.plank);
}

void Site::chimney(float x, float y, float z, float h) {
    box(x, y, z, 0.7f, 0.7f, h, kit.stone2);
    box(x, y, z + h, 0.9f, 0.9f, 0.2f, kit.stone);
}

void Site::tree(float x, float y, float size, int seed, bool pine) {
    if (pine) {
        round(x, y, 0, 0.16f * size, 0.1f * size, 1.0f * size, kit.plank);
        // Each cone is 1.45 high but the next starts 0.85 further up, so they overlap, while the
        // radius shrinks from 1.25 to 0.41.
        for (int i = 0; i < 4; ++i)
            round(x, y, (0.6f + i * 0.85f) * size, (1.25f - i * 0.28f) * size, 0.12f * size, 1.45f * size, kit.pine);
        return;
    }
    round(x, y, 0, 0.2f * size, 0.13f * size, 1.5f * size, kit.plank);
    if (kit.dark) {
        for (int i = 0; i < 5; ++i) {
            float turn = i * 1.3f + seed;
            // Starts at 1, so a bough begins beside the trunk; its beads thin from 0.11 to 0.05.
            for (int j = 1; j < 5; ++j)
                ball(
                    x + std::cos(turn) * j * 0.24f * size, y + std::sin(turn) * j * 0.24f * size,
                    (1.3f + j * 0.36f + i * 0.08f) * size, (0.13f - j * 0.02f) * size, kit.plank);
        }
        return;
    }
    for (int i = 0; i < 9; ++i) {
        // The first ball fills the middle, the others ring it. Steps of 2.4 radians, close to the
        // golden angle, spread them without lining them up, and the seed turns the whole crown.
        float turn = i * 2.4f + seed, r = (i ? 0.62f : 0) * size;
        ball(
            x + std::cos(turn) * r, y + std::sin(turn) * r, (1.95f + hash(i, seed) * 0.95f) * size,
            (0.62f + 0.2f * hash(i, seed, 2)) * size, kit.leaf.size(size));
    }
}

void Site::limb(Vec3 from, Vec3 to, float thick, float thin, const Paint& paint, Vec3 bend) {
    const Vec3 way = to - from;
    // Beads are spaced for the thin end, so that they overlap there too: a straight limb of length
    // 1 with thin = 0.2 gets 18, about 0.06 apart. `thin` must be above zero. Starting from 2
    // keeps the division by beads - 1 sound.
    const int beads = 2 + static_cast<int>(std::sqrt(dot(way, way) + 2 * dot(bend, bend)) / (0.3f * thin));
    for (int i = 0; i < beads; ++i) {
        const float t = static_cast<float>(i) / (beads - 1);
        // The weight 4t(1 - t) is 0 at both ends and 1 halfway, so the ends stay put and the
        // middle moves by the whole bend.
        const Vec3 at = from + way * t + bend * (4 * t * (1 - t));
        ball(at.x, at.y, at.z, thick + (thin - thick) * t, paint);
    }
}

// As hash gives 0 to 1, the balls lie on the side of growing x and y: the given point is a corner,
// not the middle.
void Site::bush(float x, float y, float size, int seed) {
    for (int i = 0; i < 3; ++i)
        ball(x + hash(i, seed) * size, y + hash(i, seed, 1) * size, 0.3f * size, 0.5f * size, kit.leaf.size(0.7f));
}

void Site::barrel(float x, float y) {
    round(x, y, 0, 0.34f, 0.4f, 0.45f, kit.plank.size(0.6f));
    // Both halves are 0.4 wide where they meet, which gives the barrel its belly.
    round(x, y, 0.45f, 0.4f, 0.33f, 0.45f, kit.plank.size(0.6f));
    round(x, y, 0.3f, 0.41f, 0.41f, 0.08f, kit.iron);
}

void Site::crate(float x, float y, float size, float z, float turn) {
    box(x, y, z, size, size, size, kit.plank.size(0.7f), turn);
    box(x, y, z + size * 0.42f, size * 1.05f, size * 1.05f, size * 0.14f, kit.plank.tint(rgb(0x5A3A22)), turn);
}

void Site::sack(float x, float y) { ball(x, y, 0.28f, 0.36f, Paint(Plain, kit.dark ? 0x8A8278 : 0xCDB488), 0.85f); }

void Site::rack(float x, float y) {
    box(x, y, 0.9f, 1.8f, 0.1f, 0.12f, kit.plank);
    for (int i = -2; i <= 2; ++i) {
        box(x + i * 0.36f, y + 0.08f, 0, 0.07f, 0.07f, 1.9f, kit.plank);
        hip(x + i * 0.36f, y + 0.08f, 1.9f, 0.16f, 0.08f, 0.45f, 0, 0, kit.iron);
    }
}

void Site::target(float x, float y) {
    round(x, y, 0, 0.07f, 0.07f, 1.3f, kit.plank);
    box(x, y, 1.0f, 1.0f, 0.14f, 1.1f, Paint(Plain, 0xE9DDBB), 0);
    // Set 0.06 towards y, so the mark shows on that side only and stays hidden in the board on the
    // other.
    box(x, y + 0.06f, 1.25f, 0.55f, 0.1f, 0.6f, Paint(Plain, 0xC0392B), 0);
}

void Site::lamp(float x, float y, float h) {
    round(x, y, 0, 0.1f, 0.07f, h, kit.iron);
    ball(x, y, h + 0.15f, 0.26f, Paint(Glow, kit.dark ? 0x8CFFC0 : 0xFFC25A));
}

void Site::crystal(float x, float y, float z, float size, const Paint& paint) {
    constexpr int kSides = 6;
    std::vector<Plane> facets;
    for (int i = 0; i < kSides; ++i) {  // those below lie between those above
        // The lower facets lean outwards and the upper ones inwards, half a step round. The stone
        // widens from 0.24 size at the foot to about 0.64 size at a height of 1.14 size, then
        // closes to a point near 2.56 size, inside the 2.7 given to poly.
        const float low = 6.2832f * i / kSides, high = low + 3.1416f / kSides;
        facets.push_back({{std::cos(low), std::sin(low), -0.35f}, 0.24f * size});
        facets.push_back({{std::cos(high), std::sin(high), 0.45f}, 1.15f * size});
    }
    Paint gem = paint.size(size);
    if (paint.material == Glow) gem.material = Gem;
    poly({x, y, z}, 0.2f, facets, {size, size, 0}, 2.7f * size, gem);
}

void Site::spikes(float x, float y, float r, int count) {
    // Does nothing for the living, so one plan can serve both peoples. Heights run from 1.5 to 2.9
    // and depend on `count` as well.
    if (kit.dark)
        for (int i = 0; i < count; ++i) {
            float turn = 6.28f * i / count + 0.3f;
            hip(x + std::cos(turn) * r, y + std::sin(turn) * r, 0, 0.5f, 0.5f, 1.5f + hash(i, count) * 1.4f, 0, 0,
                Paint(Plain, 0xBDB59C), turn);
        }
}

void Site::tent(float x, float y, float w, float d, float h, const Paint& paint) {
    hip(x, y, h * 0.55f, w * 1.1f, d * 1.1f, h * 0.6f, 0.15f, 0.15f, paint);
    // The body reaches 0.56 h and the roof begins at 0.55 h, so no slit shows between them.
    box(x, y, 0, w * 0.94f, d * 0.94f, h * 0.56f, paint.doors(w * 0.32f, TowardsBoth));
    round(x, y, h * 1.1f, 0.05f, 0.05f, 0.6f, kit.plank);
    ball(x, y, h * 1.1f + 0.6f, 0.14f, kit.gold);
}

void Site::stall(float x, float y, const Paint& awning) {
    for (int i : {-1, 1})
        for (int j : {-1, 1}) box(x + i * 1.0f, y + j * 0.7f, 0, 0.12f, 0.12f, j > 0 ? 1.7f : 2.2f, kit.plank);
    box(x, y + 0.3f, 0, 2.0f, 0.8f, 0.9f, kit.plank);
    // The first two planes are parallel and leave a sheet 0.12 thick in height, which falls 1 for
    // every 3 towards the front, where the posts are shorter.
    poly(
        {x, y, 1.6f}, 0,
        {{{0, 0.5f, 1.5f}, 0.9f},
         {{0, -0.5f, -1.5f}, -0.72f},
         {{1, 0, 0}, 1.35f},
         {{-1, 0, 0}, 1.35f},
         {{0, 1, 0}, 1.15f},
         {{0, -1, 0}, 1.0f}},
        {1.35f, 1.15f, 0}, 1.0f, awning);
    for (int i = 0; i < 4; ++i)
        ball(x - 0.7f + i * 0.45f, y + 0.45f, 1.0f, 0.16f, Paint(Plain, i & 1 ? 0xD8702A : 0xB5C23A));
}

void Site::fence(float x0, float y0, float x1, float y1, float h) {
    float dx = x1 - x0, dy = y1 - y0, length = std::sqrt(dx * dx + dy * dy);
    // Must come out at least 1, as it divides below: the ends need to be 0.36 or more apart. One
    // post more than this is set, so both ends have theirs.
    int posts = static_cast<int>(length / 0.36f);
    for (int i = 0; i <= posts; ++i) {
        float along = static_cast<float>(i) / posts;
        round(x0 + dx * along, y0 + dy * along, 0, 0.17f, 0.15f, h * (0.9f + 0.2f * hash(i, 5)), kit.plank);
        // Uses the same hash as the post, so that the point sits exactly on its top.
        round(x0 + dx * along, y0 + dy * along, h * (0.9f + 0.2f * hash(i, 5)), 0.15f, 0, 0.3f, kit.plank);
    }
}

}  // namespace art
