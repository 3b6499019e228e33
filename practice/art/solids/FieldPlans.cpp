// The buildings of the fields outside the walls: farm, sawmill, quarry and mines, each in four stages of growth.
#include "Site.h"

namespace art {

using namespace masonry;

namespace {

// Builds the same plot at four stages, where a higher stage adds, enlarges or replaces pieces by
// plain tests on the stage number. The viewer looks from the side where x and y are large, so high
// things stand at the back and work goes on in front. mine serves two kinds of ore through its
// paint and a switch, and logs is a helper of sawmill. fieldPlans stores one function per kind and
// stage, each holding its own stage number until it is drawn.
void farm(Site& site, int stage) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8, 8, Paint(Earth, 0xD9B24A, 0x9AA845));
    // Stage 1 has rows 3 to 6, stage 4 all seven from 0. The test below keeps rows 0 to 2 free in
    // their first four places, where the house stands.
    const int rows = 3 + stage, first = 7 - rows;  // the corn spreads from the front
    for (int i = first; i < 7; ++i)
        for (int j = 0; j < 9; ++j)
            if (i > 2 || j > 3)
                site.round(
                    -3.8f + i * 1.1f, -4 + j * 0.95f, 0, 0.4f, 0.5f, 0.6f + stage * 0.06f,
                    kit.thatch.tint(rgb(0xE2BC50)));
    const Paint body = kit.plaster.windows(1.2f, 0.8f, 0.5f, 0.7f).doors(0.9f, TowardsY);
    // The cottage grows from 2.9 by 2.4 at stage 1 to 3.4 by 2.8 at stage 2; from stage 3 on it
    // has a fixed size and a better roof.
    if (stage < 3)
        site.house(
            -2.9f, -2.9f, 2.4f + stage * 0.5f, 2 + stage * 0.4f, 1.5f + stage * 0.25f, 1.8f, AlongX, body, kit.thatch);
    else
        site.house(-2.9f, -2.9f, 3.8f, 3, 2.4f, 2.1f, AlongX, body, kit.roof2);
    if (stage > 1) {
        site.round(1.4f, -4.4f, 0, 1.1f, 0.8f, 3.2f, kit.stone);
        site.round(1.4f, -4.4f, 3.2f, 1.2f, 0, 1.2f, kit.roof2);
    }
    if (stage > 2) {  // a windmill, its sails towards us
        site.round(-4.6f, 1.6f, 0, 1.2f, 0.85f, 4.4f, kit.stone2);
        site.round(-4.6f, 1.6f, 4.4f, 1.15f, 0, 1.4f, kit.roof);
        // Two crossed beams make the sails: the first is 4.8 wide and lies at 4.0, the second is
        // 4.8 high and starts at 1.6. They stand one unit in x and y before the mill and are
        // turned to face the viewer.
        for (const float turn : {0.0f, 1.0f}) {
            site.box(
                -3.6f, 2.6f, turn > 0 ? 1.6f : 4.0f, turn > 0 ? 0.3f : 4.8f, 0.1f, turn > 0 ? 4.8f : 0.3f, kit.plank,
                -0.785f);
        }
        site.box(-3.5f, 2.7f, 3.9f, 0.5f, 0.3f, 0.5f, kit.iron, -0.785f);
    }
    if (stage > 3) {
        site.house(3.9f, -3.4f, 3, 3.6f, 2.4f, 2, AlongY, kit.plank.doors(1.4f, TowardsBoth), kit.roof2);
        site.fence(-5.2f, 4.9f, 4.8f, 4.9f, 0.8f);
        site.sack(4.6f, -0.6f), site.sack(4.9f, 0.2f), site.barrel(4.2f, 0.2f);
    }
}

// Stacks trunks, each a row of nine overlapping balls. The lowest layer has one trunk more than
// there are layers and every higher one loses one, shifted by half a trunk to lie in the gaps:
// three layers take 4 + 3 + 2 = 9 trunks.
void logs(Site& site, float x, float y, int layers) {
    for (int r = 0; r < layers; ++r)
        for (int i = 0; i < layers + 1 - r; ++i)
            for (int j = 0; j < 9; ++j)
                site.ball(
                    x + i * 0.62f + r * 0.31f, y + j * 0.32f, 0.3f + r * 0.52f, 0.32f,
                    site.kit.plank.tint(rgb(0xA87848)));
}

void sawmill(Site& site, int stage) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8, 8, kit.earth);
    const float grown = 0.3f * (stage - 1);
    if (stage < 4)
        site.house(
            -1.6f, -1.6f, 3 + grown * 2, 2.4f + grown, 1.8f + grown, 1.7f, AlongX, kit.plank.doors(1.3f, TowardsY),
            stage < 3 ? kit.thatch : kit.roof2);
    else
        site.house(
            -1.6f, -1.8f, 5.4f, 3.6f, 2.8f, 2.3f, AlongX,
            kit.plaster.windows(1.4f, 1, 0.5f, 0.8f).doors(1.4f, TowardsBoth), kit.roof2);
    // The first pile has 2 layers at stage 1 and 3 from then on; the second starts at stage 2 with
    // 1 and reaches 3 at stage 4.
    logs(site, 2.3f, -0.6f, std::min(stage + 1, 3));
    if (stage > 1) logs(site, -3.4f, 2.6f, stage - 1);
    if (stage > 2) {  // a crane for the trunks
        site.box(0.8f, 4.2f, 0, 0.3f, 0.3f, 4, kit.plank);
        site.box(1.6f, 3.4f, 3.7f, 3, 0.24f, 0.24f, kit.plank, -0.785f);
        // The rope fills the space from the trunk to the beam: it begins at 2.3, inside the trunk
        // that ends at 2.4, and ends at 3.7, the beam's underside.
        site.box(2.5f, 2.5f, 2.3f, 0.05f, 0.05f, 1.4f, kit.plank);
        site.box(2.5f, 2.5f, 2.0f, 1.6f, 0.4f, 0.4f, kit.plank.tint(rgb(0xA87848)));
    }
    site.tree(-4.8f, 2.0f - grown, 1, 1, true);
    site.tree(3.4f, -4.2f, 1.2f, 1, true);
    site.tree(1.4f, -5.2f, 1, 1, true);
    if (stage < 3) site.tree(-3.0f, 4.6f, 1.2f, 1, true), site.tree(4.8f, 3.2f, 1, 2, true);
    if (stage > 3) site.chimney(-3.2f, -2.6f, 3.6f, 1.8f), site.lamp(4.6f, 4.2f, 2);
}

void quarry(Site& site, int stage) {
    const Materials& kit = site.kit;
    const Paint cut = Paint(Plain, 0xC9C2B2);
    site.ground(0, 0, 8, 8, Paint(Earth, 0xA89E86, 0x8A8272));
    // Each stage takes 0.25 off the height of the rocks, as if they were being cut away.
    for (int i = 0; i < 6; ++i)
        site.rock(-4 + i * 1.5f, -4 + hash(i, 4), 0, 1.9f, 3.4f - stage * 0.25f + hash(i, 5) * 1.6f, i + 3, kit.rock);
    // One layer at stages 1 and 2, two after that; an upper layer has two blocks fewer. Stage 1
    // shows 4 blocks, stage 4 shows 7 + 5 = 12.
    for (int layer = 0; layer < (stage + 1) / 2; ++layer)  // more of it lies ready
        for (int i = 0; i < 3 + stage - layer * 2; ++i)
            site.box(
                -2.4f + i * 1.15f + layer * 0.5f, 1.6f + hash(i, 2) * 0.5f, layer * 0.62f, 0.95f, 0.8f, 0.6f, cut,
                hash(i, 3) * 0.4f);
    if (stage > 1) {
        // Post, beam and rope all grow by 0.4 per stage while the load stays at 1.2, so the rope's
        // top keeps meeting the beam, at 3.5 for stage 2.
        site.box(3.8f, 0.4f, 0, 0.3f, 0.3f, 3 + stage * 0.4f, kit.plank);
        site.box(3.2f, 1.0f, 2.7f + stage * 0.4f, 2.8f, 0.24f, 0.24f, kit.plank, -0.785f);
        site.box(2.4f, 1.8f, 1.7f, 0.05f, 0.05f, 1 + stage * 0.4f, kit.plank);
        site.box(2.4f, 1.8f, 1.2f, 0.8f, 0.8f, 0.6f, cut);
    }
    if (stage > 2) site.house(-4.2f, 2.8f, 2.4f, 2.2f, 1.8f, 1.5f, AlongX, kit.plank.doors(0.9f, TowardsY), kit.roof2);
    if (stage > 3) {
        site.tower(4.2f, -3.4f, 1.1f, 3.6f, Pointed, kit.roof, 0, 1);
        for (int i = 0; i < 3; ++i)
            site.round(-0.6f + i * 1.4f, 4.2f, 0, 0.45f, 0.4f, 2, cut);  // columns for the capital
    }
}

void mine(Site& site, int stage, const Paint& ore, bool crystals) {
    const Materials& kit = site.kit;
    const float grown = 0.35f * stage;
    site.ground(0, 0, 8, 8, Paint(Earth, 0x8E8470, 0x6F6A5E));
    site.rock(-1.8f, -1.8f, 0, 3.4f + grown * 0.6f, 3.8f + grown, crystals ? 26 : 25, kit.rock);
    site.rock(2.2f, -3.2f, 0, 2.2f, 2.8f, 5, kit.rock);
    site.rock(-4.4f, 1.8f, 0, 1.8f, 2.0f, 8, kit.rock);
    // An almost black box stands for the opening, so no hole has to be cut into the rock. The
    // posts and lintel are set just before it as a frame.
    site.box(0.7f, 0.7f, 0, 2.0f, 1.6f, 2.1f, Paint(Plain, 0x14110F), -0.785f);
    for (const float t : {-0.95f, 0.95f})
        site.box(1.35f + t * 0.707f, 1.35f - t * 0.707f, 0, 0.3f, 0.3f, 2.3f, kit.plank, -0.785f);
    site.box(1.35f, 1.35f, 2.2f, 2.6f, 0.35f, 0.32f, kit.plank, -0.785f);
    for (int i = 0; i < 2 + stage * 2; ++i)
        if (crystals)
            site.crystal(
                -3.2f + i * 0.8f, 3.0f - i * 0.35f + hash(i, 3), 0, 0.36f + 0.06f * stage + 0.2f * hash(i, 4), ore);
        else
            site.rock(2.8f + hash(i, 1) * 2.2f, 0.8f + hash(i, 2) * 2.4f, 0, 0.5f, 0.45f, i, ore);
    // One cart at stages 1 and 2, two at 3 and 4. The ore is a flattened ball whose middle lies at
    // the cart's rim, 0.25 + 0.6 = 0.85, so only its upper half shows as a heap.
    for (int cart = 0; cart < (stage + 1) / 2; ++cart) {
        const float x = 3.4f - cart * 2.2f, y = 3.0f + cart * 1.6f;
        site.box(x, y, 0.25f, 1.3f, 0.9f, 0.6f, kit.iron, 0.785f);
        site.ball(x, y, 0.85f, 0.45f, ore, 0.6f);
    }
    if (stage > 1) site.lamp(3.2f, -0.4f, 2), site.lamp(-0.6f, 3.4f, 2);
    if (stage > 2) {  // the hoist above the shaft
        for (const float x : {-1.0f, 1.0f})
            for (const float y : {-1.0f, 1.0f}) site.box(-4.0f + x, -4.0f + y, 0, 0.3f, 0.3f, 5.4f, kit.plank);
        site.hip(-4, -4, 5.4f, 3.2f, 3.2f, 1.5f, 0, 0, kit.roof2);
    }
    if (stage > 3) {  // where it is smelted
        site.house(4.6f, -2.6f, 2.8f, 2.8f, 2.2f, 1.8f, AlongX, kit.stone.doors(1.2f, TowardsBoth), kit.roof);
        site.chimney(5.2f, -3.2f, 3, 2.4f);
    }
}

}  // namespace

void fieldPlans(Plans& plans) {
    for (int stage = 1; stage <= 4; ++stage) {
        const auto add = [&](const char* name, std::function<void(Site&)> make) {
            // All stages share size, scale and middle, so a plot stays in place when one picture
            // follows another. The names end in the stage, such as f_farm1.
            plans[name + std::to_string(stage)] = {230, 206, 12.5f, 115, 136, std::move(make)};
        };
        // The stage is captured by value because the function is called after this loop has ended;
        // a reference would point to a variable that is gone.
        add("f_farm", [stage](Site& site) { farm(site, stage); });
        add("f_sawmill", [stage](Site& site) { sawmill(site, stage); });
        add("f_quarry", [stage](Site& site) { quarry(site, stage); });
        add("f_iron", [stage](Site& site) { mine(site, stage, Paint(Metal, 0xB56A48), false); });
        add("f_mithril", [stage](Site& site) { mine(site, stage, Paint(Glow, 0x7FC8F0), true); });
    }
    plans["f_sapling"] = {60, 80, 12, 30, 72, [](Site& site) { site.tree(0, 0, 0.8f, 1, true); }};
}

}  // namespace art
