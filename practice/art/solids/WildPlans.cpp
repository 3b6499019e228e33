// What stands in the wilds of the world map: trees of cold and dry lands, and what is left of those who came there.
#include "Site.h"

namespace art {

using namespace masonry;

namespace {

// A tree takes no paint as an argument, so the snow goes into the site's own kit.pine and has to
// be there before the first tree. The change stays in the Site after the return.
void snowyFirs(Site& site) {
    site.kit.pine = Paint(Leaf, 0x1F4A3A, 0x47705C, 0.7f);
    site.kit.pine.snow = 0.95f;
    site.tree(0, 0, 1.35f, 1, true);
    site.tree(2, -1.6f, 1.6f, 1, true);
    site.tree(-2, 1.8f, 1.15f, 1, true);
    site.tree(-1.4f, -2.6f, 1.2f, 2, true);
}

void snowyRocks(Site& site) {
    Paint rock = Paint(Rock, 0x7E8896, 0x98A2B0);
    rock.snow = 1;
    site.rock(0, 0, 0, 1.7f, 1.7f, 3, rock);
    site.rock(1.9f, -1.1f, 0, 1.1f, 1.0f, 7, rock);
    site.rock(-1.6f, 1.5f, 0, 0.9f, 0.7f, 12, rock);
    site.rock(-2.6f, 0.6f, 0, 0.5f, 0.4f, 5, rock);
}

// Flat crowns of the steppe.
void steppeTrees(Site& site) {
    const Paint leaf = Paint(Leaf, 0x6E7434, 0xA8A04C);
    for (int tree = 0; tree < 2; ++tree) {
        // Lengths below are multiples of size, so the tree of 0.8 keeps the proportions of the one
        // of 1.1.
        const float x = tree ? 2 : -1, y = tree ? -1.6f : 0.8f, size = tree ? 0.8f : 1.1f;
        site.round(x, y, 0, 0.2f * size, 0.12f * size, 2.3f * size, site.kit.plank);
        site.ball(x, y, 2.6f * size, 0.9f * size, leaf, 0.5f);
        // Eight steps of 0.8 radians end at 5.6, near enough to a full turn of 6.28 to close the
        // ring around the middle ball.
        for (int i = 0; i < 8; ++i)
            site.ball(
                x + std::cos(i * 0.8f) * 1.1f * size, y + std::sin(i * 0.8f) * 1.1f * size,
                (2.3f + 0.25f * hash(i, tree)) * size, 0.72f * size, leaf, 0.45f);
    }
    for (int i = 0; i < 4; ++i)
        site.ball(-2.4f + i * 1.3f, 2.2f - 1.4f * hash(i, 6), 0.15f, 0.3f + 0.15f * hash(i, 7), leaf);
}

void deadTrees(Site& site) {
    const Paint bark = Paint(Plain, 0x3A3034);
    for (int tree = 0; tree < 3; ++tree) {
        const float x = 2.1f * (tree - 1), y = -1.5f * (tree - 1), size = tree == 1 ? 1.3f : 0.95f;
        site.round(x, y, 0, 0.22f * size, 0.1f * size, 2.4f * size, bark);
        for (int i = 0; i < 7; ++i) {
            // Steps of 2.4 radians, close to the golden angle, keep a branch from growing right
            // above the one before it. Higher branches are shorter: out falls from 1.15 to 0.55 of
            // size while low climbs from 1.1 to 2.3, still just below the trunk's top at 2.4.
            const float turn = i * 2.4f + tree, out = (1.15f - 0.1f * i) * size, low = (1.1f + 0.2f * i) * size;
            const Vec3 fork{x + std::cos(turn) * out * 0.55f, y + std::sin(turn) * out * 0.55f, low + 0.6f * size};
            const Vec3 tip{x + std::cos(turn) * out, y + std::sin(turn) * out, low + 1.5f * size};
            site.limb({x, y, low}, tip, 0.1f * size, 0.035f, bark, {0, 0, -0.12f});
            site.limb(
                fork, fork + Vec3{std::cos(turn + 1) * 0.5f, std::sin(turn + 1) * 0.5f, 0.6f} * size, 0.06f * size,
                0.03f, bark);
        }
    }
}

void bushes(Site& site) {
    // Not points in space: the third number is the size of the bush.
    const Vec3 places[] = {{-1.9f, 0.7f, 0.9f}, {-0.6f, -0.9f, 1.15f}, {0.9f, 0.4f, 0.8f}, {2.1f, -1.3f, 0.7f}};
    for (int i = 0; i < 4; ++i) site.bush(places[i].x, places[i].y, places[i].z, i);
    const std::uint32_t bloom[] = {0xF2C23C, 0xF4F0E4, 0xE0604C};
    for (int i = 0; i < 15; ++i) {  // in three patches, each of its own colour
        // i % 3 picks the patch, so five flowers fall to each; the patches start from (-2.2, 1.9),
        // (-0.2, 0.8) and (1.8, -0.3). The same remainder indexes bloom, so patches and colours
        // must stay equal in number.
        const float x = -2.2f + 2 * (i % 3) + 1.1f * hash(i, 4), y = 1.9f - 1.1f * (i % 3) + hash(i, 5);
        site.round(x, y, 0, 0.03f, 0.03f, 0.22f, site.kit.leaf);
        site.ball(x, y, 0.26f, 0.1f, Paint(Plain, bloom[i % 3]));
    }
}

// Rocks over a crack that still glows.
void embers(Site& site) {
    const Paint rock = Paint(Rock, 0x4E4850, 0x5E5458), fire = Paint(Glow, 0xE8641C);
    const Vec3 places[] = {{-1.7f, 1.0f, 0.9f}, {0, -0.8f, 1.6f}, {1.9f, -1.2f, 1.1f}, {1.2f, 1.1f, 0.5f}};
    for (int i = 0; i < 4; ++i)
        site.rock(places[i].x, places[i].y, 0, places[i].z, places[i].z * 1.1f, 3 + 4 * i, rock);
    for (int i = 0; i < 60; ++i) {
        // Dividing by 59.0f makes along run from 0 to 1 over the 60 spots; an integer 59 would
        // leave it 0 until the last. Before the noise the crack goes from (-3.2, 1.9) to (3, 0.1).
        const float along = i / 59.0f, x = -3.2f + 6.2f * along, y = 1.9f - 1.8f * along + 0.5f * noise(along * 7, 1),
                    r = 0.05f + 0.15f * hash(i, 3);
        site.round(x, y, 0, r, r, 0.04f, fire);
    }
}

// Nobody has kept watch here for long.
void watchtower(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 5, 5, kit.earth);
    site.round(0, 0, 0, 2.1f, 1.8f, 1.2f, kit.stone2);
    site.round(
        0, 0, 1.2f, 1.7f, 1.6f, 6.2f, kit.stone.windows(3.4f, 3.4f, 0.5f, 1.2f, 1, 2, 0).doors(1.2f, TowardsBoth));
    // The shaft ends at 1.2 + 6.2 = 7.4, and these blocks begin at 7.3 so that none floats. The
    // extra 1.57, a quarter turn, lays their long side along the rim.
    for (int i = 0; i < 7; ++i)
        site.box(
            std::cos(i * 0.9f) * 1.5f, std::sin(i * 0.9f) * 1.5f, 7.3f, 0.7f, 0.5f, 0.4f + 1.5f * hash(i, 3), kit.stone,
            i * 0.9f + 1.57f);
    for (int i = 0; i < 6; ++i)
        site.rock(2.2f + hash(i, 1) * 1.8f, 2.6f - 1.1f * i, 0, 0.45f + 0.3f * hash(i, 5), 0.5f, i, kit.rock);
    site.bush(-2.8f, 1.6f, 1, 4);
    site.tree(-3.2f, -2, 0.9f, 3);
}

// A ring that was here before all peoples.
void stones(Site& site) {
    for (int i = 0; i < 8; ++i) {
        // 0.785 is an eighth of a full turn, so eight stones close the ring; 1.57 more turns the
        // broad side to the middle.
        const float turn = i * 0.785f, x = std::cos(turn) * 3.6f, y = std::sin(turn) * 3.6f;
        site.hip(x, y, 0, 1.1f, 0.7f, 2.6f + 1.1f * hash(i, 3), 0.7f, 0.45f, site.kit.rock, turn + 1.57f);
    }
    site.box(0, 0, 0, 1.7f, 1.3f, 0.8f, site.kit.rock, 0.4f);
    site.crystal(0, 0, 0.9f, 0.5f, site.kit.glow);
}

// Of something that nobody wants to meet.
void bones(Site& site) {
    const Paint bone = Paint(Plain, 0xD8CDB0), hollow = Paint(Plain, 0x2A2420);
    for (int i = 0; i < 7; ++i) {
        // The ribs are widest in the middle: wide is 1.9 at i = 3 and 1.24 at both ends, and high
        // follows it.
        const float x = -3.6f + 1.15f * i, wide = 1.9f - 0.22f * std::abs(i - 3), high = 1.2f * wide;
        for (int side : {-1, 1})
            site.limb(
                {x, 0, high}, {x + 0.3f, side * wide * 0.8f, 0}, 0.17f, 0.08f, bone,
                {0, side * wide * 0.55f, high * 0.25f});
    }
    site.limb({-6.4f, 0.7f, 0.1f}, {-3.6f, 0, 1.6f}, 0.08f, 0.22f, bone, {0, 0.4f, -0.5f});
    // Starts where the tail ends, with the same thickness of 0.22, so the two join without a step.
    site.limb({-3.6f, 0, 1.6f}, {4.0f, 0, 1.3f}, 0.22f, 0.26f, bone, {0, 0, 0.8f});
    site.ball(5.0f, 0, 0.9f, 0.95f, bone, 0.85f);
    site.ball(5.9f, 0, 0.55f, 0.65f, bone, 0.7f);
    for (int side : {-1, 1}) {
        site.ball(5.7f, 0.5f * side, 1.1f, 0.2f, hollow);
        site.limb(
            {4.7f, 0.7f * side, 1.4f}, {3.6f, 1.5f * side, 2.7f}, 0.22f, 0.05f, bone, {-0.3f, 0.3f * side, -0.2f});
    }
}

void boat(Site& site) {
    const Paint wood = site.kit.plank;
    for (int i = 0; i < 9; ++i) {
        // w is half the hull's width: 0.9 in the middle and 0.9 - 0.055 * 16 = 0.02 at both ends,
        // where the sides meet. A factor above 0.05625 would make w negative there and cross the
        // sides. Pieces 0.6 long at steps of 0.55 overlap, which leaves no gaps.
        const float x = -2.2f + 0.55f * i, w = 0.9f - 0.055f * (i - 4) * (i - 4);
        for (int side : {-1, 1}) site.box(x, side * w, 0, 0.6f, 0.16f, 0.62f, wood, side * -0.03f * (i - 4));
        site.box(x, 0, 0, 0.6f, 2 * w, 0.1f, wood);
    }
    site.round(0.2f, 0, 0.1f, 0.09f, 0.06f, 4.2f, wood);
    site.hip(0.2f, 0.1f, 1, 2.6f, 0.14f, 2.9f, 0.4f, 0.1f, Paint(Cloth, 0xE9DFC4, 0xD8CBA8), 0);
}

// Stands on both banks; its middle has fallen.
void brokenBridge(Site& site) {
    const Materials& kit = site.kit;
    for (int side : {-1, 1}) {
        for (int i = 0; i < 3; ++i) {
            // Counts from the bank inwards: 8.2, 5.9, 3.6. Deck pieces of 2.4 overlap at steps of
            // 2.3, and their shift of 0.4 to the middle ends the last whole one at 2.0 from the
            // centre.
            const float x = side * (8.2f - 2.3f * i);
            site.box(x, 0, 0, 1.1f, 2.7f, 1.9f, kit.stone2);
            site.box(x - side * 0.4f, 0, 1.9f, 2.4f, 3, 0.5f, kit.stone);
            for (float edge : {-1.4f, 1.4f})
                site.box(x - side * 0.4f, edge, 2.4f, 2.4f, 0.3f, 0.35f + 0.5f * hash(i, side + 3), kit.stone);
        }
        // Five slabs 0.6 wide fill the deck's width of 3, from -1.5 to 1.5; their uneven reach
        // makes the ragged edge.
        for (int i = 0; i < 5; ++i)
            site.box(
                side * (2.1f + 0.8f * hash(i, side + 5)), -1.2f + 0.6f * i, 1.9f, 1.1f, 0.6f, 0.5f, kit.stone,
                0.1f * i);
    }
    for (int i = 0; i < 6; ++i)
        site.rock(-1.8f + 0.7f * i, 1.2f - hash(i, 7) * 2.4f, 0, 0.5f + 0.3f * hash(i, 2), 0.6f, i, kit.rock);
}

// Hangs between two rocks.
void ropeBridge(Site& site) {
    const Materials& kit = site.kit;
    const Paint rope = Paint(Plain, 0x6A5232);
    // Height of the walkway: 1.5 in the middle and 1.5 + 1.3 = 2.8 at both ends, since 64 is 8
    // squared. Planks, ropes and hangers share it, so a new span has to change this divisor and
    // the loops together.
    const auto sag = [](float x) { return 1.5f + 1.3f * x * x / 64; };
    for (float x = -8; x <= 8; x += 0.42f)
        site.box(x, 0, sag(x), 0.3f, 1.7f, 0.12f, kit.plank, 0.05f * hash(static_cast<int>(x * 9), 1));
    for (float edge : {-0.9f, 0.9f}) {
        for (float x = -8; x <= 8; x += 0.2f) site.ball(x, edge, sag(x) + 1, 0.09f, rope);
        for (float x = -7.6f; x <= 8; x += 1.9f) site.round(x, edge, sag(x), 0.05f, 0.05f, 1, rope);
        for (int side : {-1, 1}) site.round(side * 8.2f, edge, 0, 0.24f, 0.2f, 4.4f, kit.plank);
    }
    for (int side : {-1, 1}) site.rock(side * 9, 0, 0, 1.6f, 2.4f, 3 + side, kit.rock);
}

void skerry(Site& site) {
    site.rock(0, 0, 0, 1.5f, 1.3f, 3, site.kit.rock);
    site.rock(1.8f, -1.3f, 0, 0.9f, 0.7f, 7, site.kit.rock);
    site.tree(-0.1f, -0.2f, 0.8f, 1, true);
}

void reeds(Site& site) {
    for (int i = 0; i < 60; ++i) {
        // The reeds keep to a slanting band: y follows -x / 2 and strays to either side of it.
        const float x = (hash(i, 1) - 0.5f) * 6, y = -x * 0.5f + (hash(i, 2) - 0.5f) * 2.4f, h = 1 + hash(i, 3);
        site.round(x, y, 0, 0.07f, 0.02f, h, Paint(Plain, i % 3 ? 0x7C9440 : 0xA4A858));
        if (i % 5 == 0) site.round(x, y, h, 0.1f, 0.1f, 0.4f, Paint(Plain, 0x6A4426));
    }
    site.rock(2.4f, 0.6f, 0, 0.6f, 0.4f, 4, site.kit.rock);
}

}  // namespace

// Only records the builders; none is run here. A name already in plans is overwritten. In each row
// the fourth number is half the first, so change them together.
void wildPlans(Plans& plans) {
    plans["d_snowpines"] = {240, 230, 22, 120, 170, snowyFirs};
    plans["d_snowrocks"] = {200, 130, 22, 100, 88, snowyRocks};
    plans["d_drytrees"] = {220, 170, 22, 110, 122, steppeTrees};
    plans["d_deadtrees"] = {220, 190, 22, 110, 142, deadTrees};
    plans["d_bushes"] = {180, 110, 20, 90, 70, bushes};
    plans["d_embers"] = {200, 130, 22, 100, 88, embers};
    plans["d_watchtower"] = {200, 230, 15, 100, 176, watchtower};
    plans["d_stones"] = {230, 160, 17, 115, 104, stones};
    plans["d_bones"] = {240, 160, 17, 120, 104, bones};
    plans["d_boat"] = {180, 130, 17, 90, 96, boat};
    plans["d_brokenbridge"] = {440, 300, 26, 220, 180, brokenBridge};
    plans["d_ropebridge"] = {440, 300, 26, 220, 180, ropeBridge};
    plans["d_skerry"] = {200, 130, 20, 100, 84, skerry};
    plans["d_reeds"] = {150, 80, 14, 75, 52, reeds};
}

}  // namespace art
