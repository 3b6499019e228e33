// Cities by rank, gathering places and ruins of the world map.
#include "Site.h"

namespace art {

using namespace masonry;

namespace {

// From half fenced hamlet to half citadel: `rank` runs from 1 to 8.
void city(Site& site, int rank) {
    const Materials& kit = site.kit;
    // half is half the side of the enclosure, from 5.35 at rank 1 to 9.2 at rank 8. Walls, small
    // houses, trees and ground are placed by it, so a city spreads with this one number.
    float half = 4.8f + rank * 0.55f, high = 1.7f + rank * 0.14f;
    site.ground(0, 0, half * 1.55f, half * 1.55f, rank < 4 ? kit.earth : kit.pave);
    Paint cottage = kit.plaster.windows(1.2f, 0.8f, 0.5f, 0.8f, 1, 2, 0.9f).doors(0.9f, TowardsY);
    if (rank < 3) {
        site.fence(-half, half, half, half, 1.3f);
        site.fence(half, -half, half, half, 1.3f);
        site.fence(-half, -half, half, -half, 1.3f);
        site.fence(-half, -half, -half, half, 1.3f);
    } else {
        site.wall(-half, -half, half, -half, high, 0.9f, false);
        site.wall(-half, -half, -half, half, high, 0.9f, false);
        site.wall(-half, half, half, half, high, 0.9f, false);
        site.wall(half, -half, half, half, high, 0.9f, false);
        for (int i : {-1, 1})
            for (int j : {-1, 1})
                site.tower(
                    i * half, j * half, 1.0f + rank * 0.08f, high + 1.2f + rank * 0.12f,
                    rank > 4 ? Pointed : Battlements, kit.roof, 0, 1);
        site.box(0, half, 0, 3.2f, 1.7f, high + 1.5f, kit.stone.doors(1.8f, TowardsY));
        site.teeth(-1.6f, half + 0.7f, 1.6f, half + 0.7f, high + 1.5f);
    }
    // Height of the stone keep, 5.25 at rank 3 and 9 at rank 8. The inner towers add to it, so
    // they stay taller than its walls at every rank.
    float keep = 3.0f + rank * 0.75f;
    if (rank < 3)
        site.house(-0.6f, -0.8f, 4.4f, 3.6f, 2.8f, 2.5f, AlongX, cottage, kit.roof);
    else {
        site.box(
            -0.4f, -0.8f, 0, 4.2f + rank * 0.25f, 3.8f + rank * 0.25f, keep,
            kit.stone.windows(1.5f, 1.2f, 0.6f, 1.1f, rank > 5 ? 2 : 1, 2.4f, 0.8f).doors(1.2f, TowardsBoth));
        // Walls and roof both grow by 0.25 a rank, which keeps the eaves 0.35 out on each side.
        site.hip(
            -0.4f, -0.8f, keep, 4.9f + rank * 0.25f, 4.5f + rank * 0.25f, 2.4f + rank * 0.15f, 1.2f, 1.0f, kit.roof);
    }
    if (rank > 3)
        site.tower(
            -2.9f - rank * 0.1f, -2.9f - rank * 0.1f, 1.15f + rank * 0.05f, keep + 2.4f + rank * 0.25f, Pointed,
            kit.roof, 0, 2);
    if (rank > 5) site.tower(2.3f, 1.7f, 1.0f, keep + 1.2f, Pointed, kit.roof, 0, 2);
    if (rank > 6) site.tower(2.4f, -3.2f, 1.15f, keep + 3.2f, Pointed, kit.roof, 0, 2);
    // The small houses keep their size while their places move out with half, so higher ranks have
    // room for more: 2 at rank 1, 3 at ranks 2 and 3, 5 at 4 and 5, 7 from 6 on.
    site.house(half * 0.62f, -half * 0.45f, 2.5f, 2.4f, 1.9f, 1.6f, AlongY, cottage, kit.roof2);
    site.house(-half * 0.5f, half * 0.62f, 2.6f, 2.3f, 1.8f, 1.6f, AlongX, cottage, kit.roof2);
    if (rank > 1) site.house(half * 0.6f, half * 0.55f, 2.4f, 2.5f, 1.9f, 1.6f, AlongX, cottage, kit.thatch);
    if (rank > 3) {
        site.house(half * 0.12f, half * 0.66f, 2.3f, 2.1f, 1.8f, 1.5f, AlongY, cottage, kit.roof2);
        site.house(half * 0.66f, half * 0.05f, 2.2f, 2.3f, 2.0f, 1.5f, AlongX, cottage, kit.roof2);
    }
    if (rank > 5) {
        site.house(half * 0.66f, -half * 0.78f, 2.0f, 1.9f, 1.9f, 1.5f, AlongX, cottage, kit.thatch);
        site.house(-half * 0.8f, half * 0.3f, 1.9f, 2.1f, 1.9f, 1.5f, AlongY, cottage, kit.thatch);
    }
    // Below rank 3 there is no gatehouse, so the pole stands on the ground one unit inside the
    // fence. Otherwise it begins at high + 1.1, which is 0.4 below the gatehouse's top, so that it
    // does not float.
    site.flag(0.2f, half + (rank < 3 ? -1 : 0), rank < 3 ? 0 : high + 1.1f, 3, kit.cloth, 1.5f);
    site.tree(half * 1.28f, half * 0.4f, 0.8f, 3);
    site.tree(half * 0.3f, half * 1.32f, 0.7f, 5, true);
    site.spikes(0, 0, half * 1.32f, 8 + rank);
}

void mine(Site& site, bool crystals) {
    const Materials& kit = site.kit;
    // One paint for the ore on the ground and the load of the cart, so that both change together.
    const Paint ore = crystals ? Paint(Glow, 0x7FC8F0) : Paint(Metal, 0xB56A48);
    site.ground(0, 0, 8, 8, Paint(Earth, 0x8E8470, 0x6F6A5E));
    site.rock(-1.8f, -1.8f, 0, 4.0f, 4.6f, crystals ? 26 : 25, kit.rock);
    site.rock(2.2f, -3.2f, 0, 2.2f, 2.8f, 5, kit.rock);
    site.rock(-4.4f, 1.8f, 0, 1.8f, 2.0f, 8, kit.rock);
    site.box(0.7f, 0.7f, 0, 2.0f, 1.6f, 2.1f, Paint(Plain, 0x14110F), -0.785f);
    // The mouth looks along the diagonal where x equals y, so the posts step sideways from it by
    // (0.707, -0.707) and stand at about (0.68, 2.02) and (2.02, 0.68). The lintel is turned by
    // the same -0.785.
    for (float t : {-0.95f, 0.95f})
        site.box(1.35f + t * 0.707f, 1.35f - t * 0.707f, 0, 0.3f, 0.3f, 2.3f, kit.plank, -0.785f);
    site.box(1.35f, 1.35f, 2.2f, 2.6f, 0.35f, 0.32f, kit.plank, -0.785f);
    for (int i = 0; i < 6; ++i)
        if (crystals)
            site.crystal(-3.2f + i * 1.2f, 2.6f - i * 0.5f + hash(i, 3), 0, 0.42f + 0.2f * hash(i, 4), ore);
        else
            site.rock(3 + hash(i, 1) * 1.6f, 1.2f + hash(i, 2) * 2, 0, 0.5f, 0.45f, i, ore);
    site.box(3.4f, 3.0f, 0.25f, 1.3f, 0.9f, 0.6f, kit.iron, 0.785f);
    site.ball(3.4f, 3.0f, 0.85f, 0.45f, ore, 0.6f);
}

void cornfield(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8, 8, Paint(Earth, 0xD9B24A, 0x9AA845));
    // Leaves out i from 0 to 2 with j from 0 to 3, 12 of the 63 sheaves, to make room for the
    // house in that corner.
    for (int i = 0; i < 7; ++i)
        for (int j = 0; j < 9; ++j)
            if (i > 2 || j > 3)
                site.round(-3.8f + i * 1.1f, -4 + j * 0.95f, 0, 0.4f, 0.5f, 0.75f, kit.thatch.tint(rgb(0xE2BC50)));
    site.house(
        -2.9f, -2.9f, 3.4f, 2.8f, 2, 1.8f, AlongX, kit.plaster.windows(1.2f, 0.8f, 0.5f, 0.7f).doors(0.9f, TowardsY),
        kit.thatch);
    site.round(1.4f, -4.4f, 0, 1.1f, 0.8f, 3.6f, kit.stone);
    site.round(1.4f, -4.4f, 3.6f, 1.2f, 0, 1.2f, kit.roof2);
    for (int i = 0; i < 4; ++i)
        site.poly(
            {1.95f, -3.85f, 3.6f}, 0,
            {{{0, 1, 0}, 0.04f},
             {{0, -1, 0}, 0.04f},
             {{1, 0, 0}, 0.3f},
             {{-1, 0, 0}, 0.3f},
             {{0, 0, 1}, 1},
             {{0, 0, -1}, 1}},
            {0.3f, 0.1f, 0}, 1, kit.plank);
}

void lumberCamp(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8, 8, kit.earth);
    site.house(-1.6f, -1.6f, 4.4f, 3.2f, 2.2f, 1.9f, AlongX, kit.plank.doors(1.3f, TowardsY), kit.thatch);
    // Rows of 4, 3 and 2 logs; each row shifts by 0.31, half the spacing, so a log lies in the dip
    // between two below. A log is nine balls set close enough to merge.
    for (int r = 0; r < 3; ++r)
        for (int i = 0; i < 4 - r; ++i)
            for (int j = 0; j < 9; ++j)
                site.ball(
                    2.3f + i * 0.62f + r * 0.31f, -0.6f + j * 0.32f, 0.3f + r * 0.52f, 0.32f,
                    kit.plank.tint(rgb(0xA87848)));
    site.tree(-4.8f, 2.4f, 1, 1, true);
    site.tree(-3.0f, 3.9f, 1.2f, 1, true);
    site.tree(3.4f, -4.2f, 1.2f, 1, true);
    site.tree(1.4f, -5.2f, 1, 1, true);
    site.round(0.2f, 3.4f, 0, 0.5f, 0.45f, 0.5f, kit.plank);
    site.box(0.2f, 3.4f, 0.5f, 0.5f, 0.1f, 0.35f, kit.iron, 0.5f);
}

void openQuarry(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8, 8, Paint(Earth, 0xA89E86, 0x8A8272));
    for (int i = 0; i < 6; ++i)
        site.rock(-4 + i * 1.5f, -4 + hash(i, 4), 0, 1.9f, 2.2f + hash(i, 5) * 1.6f, i + 3, kit.rock);
    for (int i = 0; i < 5; ++i)
        site.box(-1.6f + i * 1.2f, 1.4f + hash(i, 2), 0, 0.95f, 0.8f, 0.6f, Paint(Plain, 0xC9C2B2), hash(i, 3));
    site.box(0, 2, 0.6f, 0.95f, 0.8f, 0.6f, Paint(Plain, 0xC9C2B2), 0.3f);
    site.box(3.8f, 0.4f, 0, 0.25f, 0.25f, 3.4f, kit.plank);
    // The parts of the crane fit by number: the beam's diagonal passes over the post at (3.8, 0.4)
    // and the rope at (2.5, 1.7), the rope runs from 3.1 down to 1.7, and the block's top is 1.1 +
    // 0.6 = 1.7. Move one and the others must follow.
    site.box(3.2f, 1.0f, 3.1f, 2.6f, 0.2f, 0.2f, kit.plank, -0.785f);
    site.box(2.5f, 1.7f, 1.7f, 0.05f, 0.05f, 1.4f, kit.plank);
    site.box(2.5f, 1.7f, 1.1f, 0.7f, 0.7f, 0.6f, Paint(Plain, 0xC9C2B2));
}

void ruin(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8.6f, 8.6f, kit.pave);
    // Two steps of 0.35 put the floor at 0.7, where the columns begin.
    for (int i = 0; i < 2; ++i) site.box(0, 0, i * 0.35f, 9.6f - i, 8 - i, 0.35f, kit.stone2);
    for (int i = 0; i < 5; ++i)
        for (int j = 0; j < 2; ++j) {
            // A column is either whole, 3.8 high, or a stump of 1 + hash * 2. The test against 3.7
            // below tells them apart, and a capital starts at 0.7 + 3.8 = 4.5.
            float x = -3.6f + i * 1.8f, y = j ? 2.9f : -2.9f, h = hash(i, j, 8) > 0.4f ? 3.8f : 1 + hash(i, j) * 2;
            site.round(x, y, 0.7f, 0.45f, 0.4f, h, kit.stone);
            if (h > 3.7f) site.box(x, y, 4.5f, 0.95f, 0.95f, 0.35f, kit.stone2);
        }
    // Set at the height of the capitals' tops, 4.5 + 0.35 = 4.85, over the first two columns of
    // the row at -2.9. Whether those are whole depends on the hash above, so a new seed there
    // means checking this beam.
    site.box(-2.7f, -2.9f, 4.85f, 3.2f, 1.0f, 0.7f, kit.stone);
    site.box(0, 0, 0.7f, 2.2f, 2.2f, 1.3f, kit.stone2.doors(1, TowardsY));
    site.crystal(0, 0, 2.1f, 0.8f, kit.glow);
    site.rock(4.2f, 4.4f, 0, 0.7f, 0.6f, 4, kit.rock);
    site.bush(-5, 3.4f, 0.9f, 2);
    site.tree(4.8f, -3.6f, 0.9f, 2);
}

}  // namespace

void worldPlans(Plans& plans) {
    for (int rank = 1; rank <= 8; ++rank) {
        // Captured by value, since the plan outlives the loop's variable; a reference would dangle
        // by the time the city is drawn.
        const auto make = [rank](Site& site) { city(site, rank); };
        // Three sizes serve the eight ranks: 1 to 3, 4 to 6, then 7 and 8.
        plans["w_city" + std::to_string(rank)] = rank < 4   ? Plan{280, 220, 11.8f, 140, 138, make}
                                                 : rank < 7 ? Plan{340, 310, 11.2f, 170, 208, make}
                                                            : Plan{400, 350, 11.0f, 200, 232, make};
    }
    plans["w_res1"] = {220, 160, 12.5f, 110, 92, cornfield};
    plans["w_res2"] = {220, 170, 12.5f, 110, 104, lumberCamp};
    plans["w_res3"] = {220, 160, 12.5f, 110, 96, openQuarry};
    // The wrappers settle the second argument, as a builder is given only a Site: false makes
    // heaps of ore, true makes crystals.
    plans["w_res4"] = {220, 170, 12.5f, 110, 106, [](Site& site) { mine(site, false); }};
    plans["w_res5"] = {220, 170, 12.5f, 110, 106, [](Site& site) { mine(site, true); }};
    plans["w_ruin1"] = {260, 190, 13, 130, 116, ruin};
}

}  // namespace art
