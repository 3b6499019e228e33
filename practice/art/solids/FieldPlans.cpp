// The buildings of the fields outside the walls: farm, sawmill, quarry and mines, each in four stages of growth.
#include "Site.h"

namespace art {

using namespace masonry;

namespace {

void farm(Site& s, int stage) {
    auto& k = s.k;
    s.ground(0, 0, 8, 8, P(Earth, 0xD9B24A, 0x9AA845));
    const int rows = 3 + stage, first = 7 - rows;  // the corn spreads from the front
    for (int i = first; i < 7; i++)
        for (int j = 0; j < 9; j++)
            if (i > 2 || j > 3)
                s.round(-3.8f + i * 1.1f, -4 + j * .95f, 0, .4f, .5f, .6f + stage * .06f, k.thatch.tint(rgb(0xE2BC50)));
    const Paint body = k.plaster.windows(1.2f, .8f, .5f, .7f).doors(.9f, 2);
    if (stage < 3)
        s.house(-2.9f, -2.9f, 2.4f + stage * .5f, 2 + stage * .4f, 1.5f + stage * .25f, 1.8f, 0, body, k.thatch);
    else
        s.house(-2.9f, -2.9f, 3.8f, 3, 2.4f, 2.1f, 0, body, k.roof2);
    if (stage > 1) {
        s.round(1.4f, -4.4f, 0, 1.1f, .8f, 3.2f, k.stone);
        s.round(1.4f, -4.4f, 3.2f, 1.2f, 0, 1.2f, k.roof2);
    }
    if (stage > 2) {  // a windmill, its sails towards us
        s.round(-4.6f, 1.6f, 0, 1.2f, .85f, 4.4f, k.stone2);
        s.round(-4.6f, 1.6f, 4.4f, 1.15f, 0, 1.4f, k.roof);
        for (const float turn : {0.0f, 1.0f}) {
            s.box(-3.6f, 2.6f, turn > 0 ? 1.6f : 4.0f, turn > 0 ? .3f : 4.8f, .1f, turn > 0 ? 4.8f : .3f, k.plank,
                  -.785f);
        }
        s.box(-3.5f, 2.7f, 3.9f, .5f, .3f, .5f, k.iron, -.785f);
    }
    if (stage > 3) {
        s.house(3.9f, -3.4f, 3, 3.6f, 2.4f, 2, 1, k.plank.doors(1.4f, 3), k.roof2);
        s.fence(-5.2f, 4.9f, 4.8f, 4.9f, .8f);
        s.sack(4.6f, -.6f), s.sack(4.9f, .2f), s.barrel(4.2f, .2f);
    }
}

void logs(Site& s, float x, float y, int layers) {
    for (int r = 0; r < layers; r++)
        for (int i = 0; i < layers + 1 - r; i++)
            for (int j = 0; j < 9; j++)
                s.ball(x + i * .62f + r * .31f, y + j * .32f, .3f + r * .52f, .32f, s.k.plank.tint(rgb(0xA87848)));
}

void sawmill(Site& s, int stage) {
    auto& k = s.k;
    s.ground(0, 0, 8, 8, k.earth);
    const float grown = .3f * (stage - 1);
    if (stage < 4)
        s.house(-1.6f, -1.6f, 3 + grown * 2, 2.4f + grown, 1.8f + grown, 1.7f, 0, k.plank.doors(1.3f, 2),
                stage < 3 ? k.thatch : k.roof2);
    else
        s.house(-1.6f, -1.8f, 5.4f, 3.6f, 2.8f, 2.3f, 0, k.plaster.windows(1.4f, 1, .5f, .8f).doors(1.4f, 3), k.roof2);
    logs(s, 2.3f, -.6f, std::min(stage + 1, 3));
    if (stage > 1) logs(s, -3.4f, 2.6f, stage - 1);
    if (stage > 2) {  // a crane for the trunks
        s.box(.8f, 4.2f, 0, .3f, .3f, 4, k.plank);
        s.box(1.6f, 3.4f, 3.7f, 3, .24f, .24f, k.plank, -.785f);
        s.box(2.5f, 2.5f, 2.3f, .05f, .05f, 1.4f, k.plank);
        s.box(2.5f, 2.5f, 2.0f, 1.6f, .4f, .4f, k.plank.tint(rgb(0xA87848)));
    }
    s.tree(-4.8f, 2.0f - grown, 1, 1, true);
    s.tree(3.4f, -4.2f, 1.2f, 1, true);
    s.tree(1.4f, -5.2f, 1, 1, true);
    if (stage < 3) s.tree(-3.0f, 4.6f, 1.2f, 1, true), s.tree(4.8f, 3.2f, 1, 2, true);
    if (stage > 3) s.chimney(-3.2f, -2.6f, 3.6f, 1.8f), s.lamp(4.6f, 4.2f, 2);
}

void quarry(Site& s, int stage) {
    auto& k = s.k;
    const Paint cut = P(Plain, 0xC9C2B2);
    s.ground(0, 0, 8, 8, P(Earth, 0xA89E86, 0x8A8272));
    for (int i = 0; i < 6; i++)
        s.rock(-4 + i * 1.5f, -4 + hash(i, 4), 0, 1.9f, 3.4f - stage * .25f + hash(i, 5) * 1.6f, i + 3, k.rock);
    for (int layer = 0; layer < (stage + 1) / 2; layer++)  // more of it lies ready
        for (int i = 0; i < 3 + stage - layer * 2; i++)
            s.box(-2.4f + i * 1.15f + layer * .5f, 1.6f + hash(i, 2) * .5f, layer * .62f, .95f, .8f, .6f, cut,
                  hash(i, 3) * .4f);
    if (stage > 1) {
        s.box(3.8f, .4f, 0, .3f, .3f, 3 + stage * .4f, k.plank);
        s.box(3.2f, 1.0f, 2.7f + stage * .4f, 2.8f, .24f, .24f, k.plank, -.785f);
        s.box(2.4f, 1.8f, 1.7f, .05f, .05f, 1 + stage * .4f, k.plank);
        s.box(2.4f, 1.8f, 1.2f, .8f, .8f, .6f, cut);
    }
    if (stage > 2) s.house(-4.2f, 2.8f, 2.4f, 2.2f, 1.8f, 1.5f, 0, k.plank.doors(.9f, 2), k.roof2);
    if (stage > 3) {
        s.tower(4.2f, -3.4f, 1.1f, 3.6f, 1, k.roof, 0, 1);
        for (int i = 0; i < 3; i++) s.round(-.6f + i * 1.4f, 4.2f, 0, .45f, .4f, 2, cut);  // columns for the capital
    }
}

void mine(Site& s, int stage, const Paint& ore, bool crystals) {
    auto& k = s.k;
    const float grown = .35f * stage;
    s.ground(0, 0, 8, 8, P(Earth, 0x8E8470, 0x6F6A5E));
    s.rock(-1.8f, -1.8f, 0, 3.4f + grown * .6f, 3.8f + grown, crystals ? 26 : 25, k.rock);
    s.rock(2.2f, -3.2f, 0, 2.2f, 2.8f, 5, k.rock);
    s.rock(-4.4f, 1.8f, 0, 1.8f, 2.0f, 8, k.rock);
    s.box(.7f, .7f, 0, 2.0f, 1.6f, 2.1f, P(Plain, 0x14110F), -.785f);
    for (const float t : {-.95f, .95f}) s.box(1.35f + t * .707f, 1.35f - t * .707f, 0, .3f, .3f, 2.3f, k.plank, -.785f);
    s.box(1.35f, 1.35f, 2.2f, 2.6f, .35f, .32f, k.plank, -.785f);
    for (int i = 0; i < 2 + stage * 2; i++)
        if (crystals)
            s.crystal(-3.2f + i * .8f, 3.0f - i * .35f + hash(i, 3), 0, .36f + .06f * stage + .2f * hash(i, 4), ore);
        else
            s.rock(2.8f + hash(i, 1) * 2.2f, .8f + hash(i, 2) * 2.4f, 0, .5f, .45f, i, ore);
    for (int cart = 0; cart < (stage + 1) / 2; cart++) {
        const float x = 3.4f - cart * 2.2f, y = 3.0f + cart * 1.6f;
        s.box(x, y, .25f, 1.3f, .9f, .6f, k.iron, .785f);
        s.ball(x, y, .85f, .45f, ore, .6f);
    }
    if (stage > 1) s.lamp(3.2f, -.4f, 2), s.lamp(-.6f, 3.4f, 2);
    if (stage > 2) {  // the hoist above the shaft
        for (const float x : {-1.0f, 1.0f})
            for (const float y : {-1.0f, 1.0f}) s.box(-4.0f + x, -4.0f + y, 0, .3f, .3f, 5.4f, k.plank);
        s.hip(-4, -4, 5.4f, 3.2f, 3.2f, 1.5f, 0, 0, k.roof2);
    }
    if (stage > 3) {  // where it is smelted
        s.house(4.6f, -2.6f, 2.8f, 2.8f, 2.2f, 1.8f, 0, k.stone.doors(1.2f, 3), k.roof);
        s.chimney(5.2f, -3.2f, 3, 2.4f);
    }
}

}  // namespace

void fieldPlans(Plans& m) {
    for (int stage = 1; stage <= 4; stage++) {
        const auto add = [&](const char* name, std::function<void(Site&)> make) {
            m[name + std::to_string(stage)] = {230, 206, 12.5f, 115, 136, std::move(make)};
        };
        add("f_farm", [stage](Site& s) { farm(s, stage); });
        add("f_sawmill", [stage](Site& s) { sawmill(s, stage); });
        add("f_quarry", [stage](Site& s) { quarry(s, stage); });
        add("f_iron", [stage](Site& s) { mine(s, stage, P(Metal, 0xB56A48), false); });
        add("f_mithril", [stage](Site& s) { mine(s, stage, P(Glow, 0x7FC8F0), true); });
    }
    m["f_sapling"] = {60, 80, 12, 30, 72, [](Site& s) { s.tree(0, 0, .8f, 1, true); }};
}

}  // namespace art
