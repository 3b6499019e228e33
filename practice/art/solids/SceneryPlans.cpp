// What stands between the buildings of the home city: trees, cottages, gardens, wells.
#include "Site.h"

namespace art {

using namespace masonry;

namespace {

void leafyTrees(Site& site) {
    site.tree(0, 0, 1.5f, 1);
    site.tree(2.2f, -1.8f, 1.15f, 4);
    site.tree(-2.2f, 1.6f, 1.05f, 8);
    site.bush(1.8f, 2.4f, 1, 2);
}

void firs(Site& site) {
    site.tree(0, 0, 1.35f, 1, true);
    site.tree(2, -1.6f, 1.6f, 1, true);
    site.tree(-2, 1.8f, 1.15f, 1, true);
    site.tree(-1.4f, -2.6f, 1.2f, 2, true);
    site.bush(2.4f, 2, 1, 5);
}

void rocks(Site& site) {
    site.rock(0, 0, 0, 1.7f, 1.7f, 3, site.kit.rock);
    site.rock(1.9f, -1.1f, 0, 1.1f, 1.0f, 7, site.kit.rock);
    site.rock(-1.6f, 1.5f, 0, 0.9f, 0.7f, 12, site.kit.rock);
    site.bush(1.4f, 1.6f, 0.8f, 6);
}

// A piece of a hedge, short enough to follow the edge of a hill.
void hedge(Site& site) {
    const Paint leaf = (site.kit.dark ? site.kit.leaf : Paint(Leaf, 0x2C5424, 0x6C9438)).size(0.7f);
    for (int i = -2; i <= 2; ++i) {
        const float along = i * 0.5f;
        site.ball(along, -along, 0.5f, 0.7f + 0.14f * hash(i, 3), leaf);
        site.ball(along + 0.2f, 0.2f - along, 1.0f + 0.2f * hash(i, 4), 0.5f, leaf);
    }
}

void houses(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8.4f, 8.4f, kit.earth);
    site.house(
        -3.2f, -2.4f, 4.2f, 3.4f, 2.5f, 2.2f, AlongX,
        kit.plaster.windows(1.3f, 0.9f, 0.5f, 0.8f, 1, 2, 0.8f).doors(1, TowardsY), kit.roof2);
    site.chimney(-4.4f, -2.8f, 3.4f, 1.9f);
    site.house(
        2.6f, -3.4f, 3.4f, 4, 2.8f, 2.1f, AlongY,
        kit.plaster.windows(1.2f, 0.9f, 0.5f, 0.8f, 1, 2, 0.8f).doors(1, TowardsY), kit.thatch);
    site.house(
        -0.2f, 3.2f, 4.6f, 3.0f, 2.3f, 2, AlongX,
        kit.plaster.windows(1.2f, 0.8f, 0.5f, 0.8f, 1, 2, 0.8f).doors(1, TowardsY), kit.roof2.tint(kit.roof.colour));
    site.tree(4.4f, 1.6f, 0.8f, 3);
    site.fence(-5.6f, 0.8f, -3, 3.6f, 0.6f);
    site.barrel(3.2f, 3.2f);
    site.spikes(0, 0, 6.8f, 7);
}

void farm(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8.4f, 8.4f, kit.earth);
    site.house(
        -1.6f, -2.6f, 7.4f, 3.6f, 2.3f, 2.6f, AlongX,
        kit.plaster.windows(1.3f, 0.9f, 0.5f, 0.8f, 1, 2, 0.8f).doors(1, TowardsY), kit.thatch);
    site.chimney(-4.2f, -2.9f, 3.6f, 1.9f);
    site.house(4.0f, 1.2f, 3.0f, 3.4f, 1.9f, 1.6f, AlongY, kit.plank.doors(1.6f, TowardsX), kit.thatch);
    for (const float r : {1.2f, 0.9f}) {  // haystacks
        const float x = r > 1 ? -4.2f : -1.8f, y = r > 1 ? 2.4f : 4.2f;
        site.round(x, y, 0, r, r * 0.9f, r * 0.8f, Paint(Thatch, site.kit.dark ? 0x7E7A6A : 0xD9B45A));
        site.round(x, y, r * 0.8f, r, 0.1f, r * 1.1f, Paint(Thatch, site.kit.dark ? 0x8E8A78 : 0xE6C66E));
    }
    site.fence(-0.4f, 5.4f, 4.6f, 5.4f, 0.6f);
    site.fence(4.6f, 5.4f, 6.4f, 3.4f, 0.6f);
    site.tree(1.4f, 3.2f, 0.7f, 6);
    site.spikes(0, 0, 6.8f, 5);
}

void chapel(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8.2f, 8.2f, kit.earth);
    site.house(
        -1.8f, -1.2f, 5.6f, 3.4f, 3.0f, 2.6f, AlongX, kit.stone.windows(1.4f, 1.2f, 0.5f, 1.3f, 1, 2, 0.9f), kit.roof);
    site.box(2.2f, -1.2f, 0, 2.4f, 2.4f, 6.2f, kit.stone.windows(1.6f, 3.6f, 0.6f, 1.1f, 1, 2, 0.9f));
    site.box(2.2f, -1.2f, 6.2f, 2.8f, 2.8f, 0.3f, kit.stone2);
    site.hip(2.2f, -1.2f, 6.5f, 2.9f, 2.9f, 3.6f, 0, 0, kit.roof);
    site.round(2.2f, -1.2f, 10, 0.1f, 0.03f, 0.9f, kit.gold);
    site.house(
        -2.4f, 4.2f, 3.6f, 2.8f, 2.1f, 1.8f, AlongY,
        kit.plaster.windows(1.2f, 0.8f, 0.5f, 0.8f, 1, 2, 0.8f).doors(1, TowardsY), kit.roof2);
    site.tree(3.6f, 3.4f, 0.95f, 5);
    site.tree(-5.6f, 0.6f, 0.8f, 2);
    site.spikes(0, 0, 6.8f, 6);
}

// Hedges around flower beds, a path between them.
void garden(Site& site) {
    for (int i : {-1, 1}) {
        const float x = i * 2.1f, y = -i * 2.1f;
        site.box(x, y, 0, 3.1f, 2.3f, 0.16f, Paint(Earth, 0x5A4230, 0x6E5238));
        for (int plant = 0; plant < 26; ++plant) {
            const float u = hash(plant, i + 3) - 0.5f, v = hash(plant, i + 5) - 0.5f;
            const std::uint32_t bloom[] = {0xE0503C, 0xF2C23C, 0xF4F0E4, 0xD86AA8, 0x7A6AD8};
            if (site.kit.dark)
                site.ball(x + u * 2.6f, y + v * 1.8f, 0.32f, 0.13f, Paint(Glow, 0x3CC88A));
            else
                site.ball(x + u * 2.6f, y + v * 1.8f, 0.34f, 0.16f, Paint(Plain, bloom[plant % 5]));
            site.ball(x + u * 2.6f, y + v * 1.8f, 0.18f, 0.2f, site.kit.leaf);
        }
        for (int plant = -3; plant <= 3; ++plant) {
            site.ball(x + plant * 0.52f, y + 1.3f, 0.26f, 0.36f, site.kit.leaf.size(0.6f));
            site.ball(x + plant * 0.52f, y - 1.3f, 0.26f, 0.36f, site.kit.leaf.size(0.6f));
        }
    }
    site.lamp(0, 0, 2.1f);
}

// A kitchen field behind a fence.
void kitchenField(Site& site) {
    site.ground(0, 0, 5.4f, 4.4f, Paint(Earth, 0x7A5A3A, 0x8E6E48));
    const bool dark = site.kit.dark;
    for (int row = 0; row < 6; ++row)
        for (int plant = 0; plant < 13; ++plant) {
            const float x = -3.4f + plant * 0.56f, y = -2.3f + row * 0.86f;
            if (row % 3 == 0)
                site.ball(x, y, 0.2f, 0.27f, dark ? Paint(Glow, 0x2A8A5E) : Paint(Leaf, 0x5E9A3A, 0xA8C850).size(0.5f));
            else
                site.round(
                    x, y, 0, 0.2f, 0.06f, 0.75f + 0.2f * hash(plant, row), Paint(Thatch, dark ? 0x8A8296 : 0xD8B04A));
        }
    site.fence(4.3f, -3, 4.3f, 3, 0.7f);
    site.fence(4.3f, 3, -4.3f, 3, 0.7f);
    site.round(0, -3.2f, 0, 0.07f, 0.06f, 2.1f, site.kit.plank);  // a scarecrow
    site.box(0, -3.2f, 1.3f, 1.7f, 0.1f, 0.12f, site.kit.plank, -0.785f);
    site.round(0, -3.2f, 0.9f, 0.34f, 0.2f, 0.7f, Paint(Cloth, 0x8A4A3A, 0xB8935E));
    site.ball(0, -3.2f, 1.85f, 0.2f, Paint(Plain, 0xD8C08A));
    site.round(0, -3.2f, 1.95f, 0.36f, 0.04f, 0.3f, site.kit.thatch);
}

void well(Site& site) {
    site.ground(0, 0, 2.4f, 2.4f, site.kit.pave);
    site.round(0, 0, 0, 0.95f, 0.9f, 0.9f, site.kit.stone);
    site.round(0, 0, 0.82f, 0.68f, 0.68f, 0.1f, Paint(Water, 0x2E5E80, 0x10202E));
    for (int i : {-1, 1}) site.box(i * 0.85f, -i * 0.85f * 0, 0, 0.14f, 0.14f, 2.3f, site.kit.plank);
    site.gable(0, 0, 2.2f, 2.5f, 1.7f, 0.95f, 0, site.kit.roof2);
    site.barrel(1.5f, 0.9f);
    site.bush(-1.7f, 1.2f, 0.7f, 3);
}

// The founder of the city.
void statue(Site& site) {
    site.ground(0, 0, 3.1f, 3.1f, site.kit.pave);
    site.box(0, 0, 0, 3.0f, 3.0f, 0.3f, site.kit.stone2);
    site.box(0, 0, 0.3f, 2.2f, 2.2f, 1.7f, site.kit.stone);
    site.box(0, 0, 2.0f, 2.5f, 2.5f, 0.25f, site.kit.stone2);
    const Paint metal = site.kit.gold;
    // He stands with his cloak behind him, leans on his shield and lifts his sword.
    const Vec3 hip{0, 0, 3.25f}, neck{0, 0, 4.4f}, hand{0.62f, -0.5f, 5.0f};
    for (float side : {-0.2f, 0.2f})
        site.limb({side * 1.4f, -side * 1.4f, 2.3f}, hip + Vec3{side, -side, 0}, 0.15f, 0.2f, metal);
    site.round(0, 0, 3.15f, 0.42f, 0.3f, 0.5f, metal);
    site.round(0, 0, 3.6f, 0.3f, 0.44f, 0.7f, metal);
    site.limb(neck + Vec3{0.3f, -0.3f, -0.15f}, hand, 0.16f, 0.11f, metal, {0.12f, -0.12f, -0.15f});
    site.limb(neck + Vec3{-0.3f, 0.3f, -0.15f}, {-0.55f, 0.75f, 3.5f}, 0.16f, 0.11f, metal, {-0.1f, 0.1f, 0});
    site.limb(hand - Vec3{0, 0, 0.25f}, hand + Vec3{0.1f, -0.1f, 1.5f}, 0.07f, 0.04f, metal);
    site.limb(hand + Vec3{-0.2f, 0.2f, 0.1f}, hand + Vec3{0.2f, -0.2f, 0.1f}, 0.06f, 0.05f, metal);
    site.ball(-0.55f, 0.85f, 3.0f, 0.46f, metal, 1.25f);
    site.hip(-0.22f, -0.22f, 2.4f, 1.1f, 0.3f, 1.95f, 0.7f, 0.2f, metal, -0.785f);
    site.ball(0, 0, 4.72f, 0.26f, metal);
    site.limb({-0.18f, -0.18f, 4.75f}, {0.12f, 0.12f, 5.02f}, 0.07f, 0.07f, metal, {0, 0, 0.2f});
    site.lamp(2.2f, 0);
    site.lamp(0, 2.2f);
}

void pond(Site& site) {
    const Paint water = Paint(Water, site.kit.dark ? 0x3A5A62 : 0x3F86A8, site.kit.dark ? 0x1E4A40 : 0x2E5E70);
    site.round(-1.4f, 1.0f, 0, 3.5f, 3.5f, 0.07f, water);
    site.round(1.8f, -1.4f, 0, 3.0f, 3.0f, 0.07f, water);
    site.round(0.2f, -0.2f, 0, 3.2f, 3.2f, 0.07f, water);
    for (int i = 0; i < 26; ++i) {
        const float turn = i * 0.2417f, along = 5.6f * std::cos(turn) * 0.7071f,
                    across = 3.7f * std::sin(turn) * 0.7071f;
        const float x = 0.1f + along + across, y = -0.1f - along + across;
        site.ball(x, y, 0.1f, 0.24f + 0.3f * hash(i, 4), site.kit.rock, 0.7f);
        if (i % 3 == 0)
            for (int blade = 0; blade < 4; ++blade)
                site.round(
                    x * 0.92f + hash(i, blade) * 0.5f, y * 0.92f + hash(i, blade, 2) * 0.5f, 0, 0.05f, 0.03f,
                    0.9f + hash(blade, i) * 0.6f, Paint(Leaf, 0x4E7A34, 0x8AA848));
    }
    for (int i = 0; i < 5; ++i)
        site.round(-2.2f + i * 0.7f, 1.8f - hash(i, 9) * 2, 0.07f, 0.3f, 0.3f, 0.03f, Paint(Plain, 0x5E9A48));
}

// Tents of the levy, a fire between them.
void camp(Site& site) {
    site.ground(0, 0, 5.6f, 5.0f, site.kit.earth);
    site.tent(-2.4f, -1.6f, 2.8f, 2.6f, 2.2f, site.kit.cloth);
    site.tent(2.4f, -2.8f, 2.4f, 2.4f, 2.0f, site.kit.cloth2);
    site.rack(2.6f, 0.8f);
    for (int i = 0; i < 6; ++i) {
        const float turn = i * 1.047f;
        site.ball(0.1f + std::cos(turn) * 0.6f, 1.6f + std::sin(turn) * 0.6f, 0.1f, 0.18f, site.kit.rock);
    }
    site.ball(0.1f, 1.6f, 0.25f, 0.3f, Paint(Glow, site.kit.dark ? 0x3CE89A : 0xFF9A3C));
    site.barrel(-3.8f, 1.2f);
    site.crate(-3.1f, 1.9f);
    site.flag(0, -3.4f, 0, 4.2f, site.kit.cloth);
}

// The gate's guard post.
void guardPost(Site& site) {
    site.ground(0, 0, 4.4f, 4.0f, site.kit.pave);
    site.box(-1.6f, -1.4f, 0, 2.6f, 2.2f, 2.4f, site.kit.plank.doors(1.1f, TowardsY));
    site.hip(-1.6f, -1.4f, 2.4f, 3.3f, 2.9f, 1.5f, 0.4f, 0.2f, site.kit.roof2);
    site.rack(1.6f, -1.8f);
    site.barrel(0.6f, -0.6f);
    site.crate(1.4f, 0.2f);
    site.lamp(2.6f, 1.6f);
    site.flag(-3.0f, 0.6f, 0, 4.0f, site.kit.cloth);
}

void brazier(Site& site) {
    site.round(0, 0, 0, 0.8f, 0.6f, 0.3f, site.kit.stone2);
    site.round(0, 0, 0.3f, 0.25f, 0.2f, 1.5f, site.kit.iron);
    site.round(0, 0, 1.7f, 0.35f, 0.8f, 0.5f, site.kit.iron);
    site.ball(0, 0, 2.15f, 0.5f, Paint(Glow, site.kit.dark ? 0x3CE89A : 0xFF9A3C));
    site.spikes(0, 0, 1.6f, 4);
}

}  // namespace

void sceneryPlans(Plans& plans) {
    plans["d_trees1"] = {240, 190, 22, 120, 140, leafyTrees};
    plans["d_trees2"] = {240, 230, 22, 120, 170, firs};
    plans["d_rocks"] = {200, 130, 22, 100, 88, rocks};
    plans["d_hedge"] = {110, 80, 22, 55, 58, hedge};
    plans["d_houses"] = {300, 220, 15.5f, 150, 130, houses};
    plans["d_farm"] = {300, 220, 15.5f, 150, 130, farm};
    plans["d_chapel"] = {300, 270, 15.5f, 150, 180, chapel};
    plans["d_garden"] = {250, 150, 19.5f, 125, 78, garden};
    plans["d_field"] = {300, 180, 19.5f, 150, 92, kitchenField};
    plans["d_well"] = {130, 130, 19.5f, 65, 86, well};
    plans["d_statue"] = {140, 200, 19.5f, 70, 146, statue};
    plans["d_pond"] = {320, 170, 19.5f, 160, 88, pond};
    plans["d_camp"] = {270, 170, 19.5f, 135, 100, camp};
    plans["d_post"] = {190, 170, 17.0f, 95, 112, guardPost};
    plans["d_brazier"] = {90, 120, 19.5f, 45, 84, brazier};
}

}  // namespace art
