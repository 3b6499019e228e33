// What stands between the buildings of the home city: trees, cottages, gardens, wells.
#include "Site.h"

namespace art {

using namespace masonry;

void sceneryPlans(Plans& m) {
    m["d_trees1"] = {240, 190, 22, 120, 140, [](Site& s) {
                         s.tree(0, 0, 1.5f, 1);
                         s.tree(2.2f, -1.8f, 1.15f, 4);
                         s.tree(-2.2f, 1.6f, 1.05f, 8);
                         s.bush(1.8f, 2.4f, 1, 2);
                     }};
    m["d_trees2"] = {240, 230, 22, 120, 170, [](Site& s) {
                         s.tree(0, 0, 1.35f, 1, true);
                         s.tree(2, -1.6f, 1.6f, 1, true);
                         s.tree(-2, 1.8f, 1.15f, 1, true);
                         s.tree(-1.4f, -2.6f, 1.2f, 2, true);
                         s.bush(2.4f, 2, 1, 5);
                     }};
    m["d_rocks"] = {200, 130, 22, 100, 88, [](Site& s) {
                        s.rock(0, 0, 0, 1.7f, 1.7f, 3, s.k.rock);
                        s.rock(1.9f, -1.1f, 0, 1.1f, 1.0f, 7, s.k.rock);
                        s.rock(-1.6f, 1.5f, 0, .9f, .7f, 12, s.k.rock);
                        s.bush(1.4f, 1.6f, .8f, 6);
                    }};
    m["d_houses"] = {300, 220, 15.5f, 150, 130, [](Site& s) {
                         auto& k = s.k;
                         s.ground(0, 0, 8.4f, 8.4f, k.earth);
                         s.house(-3.2f, -2.4f, 4.2f, 3.4f, 2.5f, 2.2f, 0,
                                 k.plaster.windows(1.3f, .9f, .5f, .8f, 1, 2, .8f).doors(1, 2), k.roof2);
                         s.chimney(-4.4f, -2.8f, 3.4f, 1.9f);
                         s.house(2.6f, -3.4f, 3.4f, 4, 2.8f, 2.1f, 1,
                                 k.plaster.windows(1.2f, .9f, .5f, .8f, 1, 2, .8f).doors(1, 2), k.thatch);
                         s.house(-.2f, 3.2f, 4.6f, 3.0f, 2.3f, 2, 0,
                                 k.plaster.windows(1.2f, .8f, .5f, .8f, 1, 2, .8f).doors(1, 2), k.roof2.tint(k.roof.a));
                         s.tree(4.4f, 1.6f, .8f, 3);
                         s.fence(-5.6f, .8f, -3, 3.6f, .6f);
                         s.barrel(3.2f, 3.2f);
                         s.spikes(0, 0, 6.8f, 7);
                     }};
    m["d_farm"] = {300, 220, 15.5f, 150, 130, [](Site& s) {
                       auto& k = s.k;
                       s.ground(0, 0, 8.4f, 8.4f, k.earth);
                       s.house(-1.6f, -2.6f, 7.4f, 3.6f, 2.3f, 2.6f, 0,
                               k.plaster.windows(1.3f, .9f, .5f, .8f, 1, 2, .8f).doors(1, 2), k.thatch);
                       s.chimney(-4.2f, -2.9f, 3.6f, 1.9f);
                       s.house(4.0f, 1.2f, 3.0f, 3.4f, 1.9f, 1.6f, 1, k.plank.doors(1.6f, 1.5f), k.thatch);
                       for (const float r : {1.2f, .9f}) {  // haystacks
                           const float x = r > 1 ? -4.2f : -1.8f, y = r > 1 ? 2.4f : 4.2f;
                           s.round(x, y, 0, r, r * .9f, r * .8f, P(Thatch, s.k.dark ? 0x7E7A6A : 0xD9B45A));
                           s.round(x, y, r * .8f, r, .1f, r * 1.1f, P(Thatch, s.k.dark ? 0x8E8A78 : 0xE6C66E));
                       }
                       s.fence(-.4f, 5.4f, 4.6f, 5.4f, .6f);
                       s.fence(4.6f, 5.4f, 6.4f, 3.4f, .6f);
                       s.tree(1.4f, 3.2f, .7f, 6);
                       s.spikes(0, 0, 6.8f, 5);
                   }};
    m["d_chapel"] = {300, 270, 15.5f, 150, 180, [](Site& s) {
                         auto& k = s.k;
                         s.ground(0, 0, 8.2f, 8.2f, k.earth);
                         s.house(-1.8f, -1.2f, 5.6f, 3.4f, 3.0f, 2.6f, 0,
                                 k.stone.windows(1.4f, 1.2f, .5f, 1.3f, 1, 2, .9f), k.roof);
                         s.box(2.2f, -1.2f, 0, 2.4f, 2.4f, 6.2f, k.stone.windows(1.6f, 3.6f, .6f, 1.1f, 1, 2, .9f));
                         s.box(2.2f, -1.2f, 6.2f, 2.8f, 2.8f, .3f, k.stone2);
                         s.hip(2.2f, -1.2f, 6.5f, 2.9f, 2.9f, 3.6f, 0, 0, k.roof);
                         s.round(2.2f, -1.2f, 10, .1f, .03f, .9f, k.gold);
                         s.house(-2.4f, 4.2f, 3.6f, 2.8f, 2.1f, 1.8f, 1,
                                 k.plaster.windows(1.2f, .8f, .5f, .8f, 1, 2, .8f).doors(1, 2), k.roof2);
                         s.tree(3.6f, 3.4f, .95f, 5);
                         s.tree(-5.6f, .6f, .8f, 2);
                         s.spikes(0, 0, 6.8f, 6);
                     }};
    m["d_garden"] = {250, 150, 19.5f, 125, 78, [](Site& s) {  // hedges around flower beds, a path between them
                         for (int i : {-1, 1}) {
                             const float x = float(i) * 2.1f, y = float(-i) * 2.1f;
                             s.box(x, y, 0, 3.1f, 2.3f, .16f, P(Earth, 0x5A4230, 0x6E5238));
                             for (int k = 0; k < 26; k++) {
                                 const float u = hash(k, i + 3) - .5f, v = hash(k, i + 5) - .5f;
                                 const uint32_t bloom[] = {0xE0503C, 0xF2C23C, 0xF4F0E4, 0xD86AA8, 0x7A6AD8};
                                 if (s.k.dark)
                                     s.ball(x + u * 2.6f, y + v * 1.8f, .32f, .13f, P(Glow, 0x3CC88A));
                                 else
                                     s.ball(x + u * 2.6f, y + v * 1.8f, .34f, .16f, P(Plain, bloom[k % 5]));
                                 s.ball(x + u * 2.6f, y + v * 1.8f, .18f, .2f, s.k.leaf);
                             }
                             for (int k = -3; k <= 3; k++) {
                                 s.ball(x + float(k) * .52f, y + 1.3f, .26f, .36f, Paint(s.k.leaf).size(.6f));
                                 s.ball(x + float(k) * .52f, y - 1.3f, .26f, .36f, Paint(s.k.leaf).size(.6f));
                             }
                         }
                         s.lamp(0, 0, 2.1f);
                     }};
    m["d_field"] = {
        300, 180, 19.5f, 150, 92, [](Site& s) {  // a kitchen field behind a fence
            s.ground(0, 0, 5.4f, 4.4f, P(Earth, 0x7A5A3A, 0x8E6E48));
            const bool dark = s.k.dark;
            for (int row = 0; row < 6; row++)
                for (int k = 0; k < 13; k++) {
                    const float x = -3.4f + float(k) * .56f, y = -2.3f + float(row) * .86f;
                    if (row % 3 == 0)
                        s.ball(x, y, .2f, .27f, dark ? P(Glow, 0x2A8A5E) : P(Leaf, 0x5E9A3A, 0xA8C850).size(.5f));
                    else
                        s.round(x, y, 0, .2f, .06f, .75f + .2f * hash(k, row), P(Thatch, dark ? 0x8A8296 : 0xD8B04A));
                }
            s.fence(4.3f, -3, 4.3f, 3, .7f);
            s.fence(4.3f, 3, -4.3f, 3, .7f);
            s.round(0, -3.2f, 0, .07f, .06f, 2.1f, s.k.plank);  // a scarecrow
            s.box(0, -3.2f, 1.3f, 1.7f, .1f, .12f, s.k.plank, -.785f);
            s.round(0, -3.2f, .9f, .34f, .2f, .7f, P(Cloth, 0x8A4A3A, 0xB8935E));
            s.ball(0, -3.2f, 1.85f, .2f, P(Plain, 0xD8C08A));
            s.round(0, -3.2f, 1.95f, .36f, .04f, .3f, s.k.thatch);
        }};
    m["d_well"] = {130, 130, 19.5f, 65, 86, [](Site& s) {
                       s.ground(0, 0, 2.4f, 2.4f, s.k.pave);
                       s.round(0, 0, 0, .95f, .9f, .9f, s.k.stone);
                       s.round(0, 0, .82f, .68f, .68f, .1f, P(Water, 0x2E5E80, 0x10202E));
                       for (int i : {-1, 1})
                           s.box(float(i) * .85f, float(-i) * .85f * 0, 0, .14f, .14f, 2.3f, s.k.plank);
                       s.gable(0, 0, 2.2f, 2.5f, 1.7f, .95f, 0, s.k.roof2);
                       s.barrel(1.5f, .9f);
                       s.bush(-1.7f, 1.2f, .7f, 3);
                   }};
    m["d_statue"] = {140, 200, 19.5f, 70, 146, [](Site& s) {  // the founder of the city
                         s.ground(0, 0, 3.1f, 3.1f, s.k.pave);
                         s.box(0, 0, 0, 3.0f, 3.0f, .3f, s.k.stone2);
                         s.box(0, 0, .3f, 2.2f, 2.2f, 1.7f, s.k.stone);
                         s.box(0, 0, 2.0f, 2.5f, 2.5f, .25f, s.k.stone2);
                         const Paint metal = s.k.gold;
                         // He stands with his cloak behind him, leans on his shield and lifts his sword.
                         const V hip{0, 0, 3.25f}, neck{0, 0, 4.4f}, hand{.62f, -.5f, 5.0f};
                         for (float side : {-.2f, .2f})
                             s.limb({side * 1.4f, -side * 1.4f, 2.3f}, hip + V{side, -side, 0}, .15f, .2f, metal);
                         s.round(0, 0, 3.15f, .42f, .3f, .5f, metal);
                         s.round(0, 0, 3.6f, .3f, .44f, .7f, metal);
                         s.limb(neck + V{.3f, -.3f, -.15f}, hand, .16f, .11f, metal, {.12f, -.12f, -.15f});
                         s.limb(neck + V{-.3f, .3f, -.15f}, {-.55f, .75f, 3.5f}, .16f, .11f, metal, {-.1f, .1f, 0});
                         s.limb(hand - V{0, 0, .25f}, hand + V{.1f, -.1f, 1.5f}, .07f, .04f, metal);
                         s.limb(hand + V{-.2f, .2f, .1f}, hand + V{.2f, -.2f, .1f}, .06f, .05f, metal);
                         s.ball(-.55f, .85f, 3.0f, .46f, metal, 1.25f);
                         s.hip(-.22f, -.22f, 2.4f, 1.1f, .3f, 1.95f, .7f, .2f, metal, -.785f);
                         s.ball(0, 0, 4.72f, .26f, metal);
                         s.limb({-.18f, -.18f, 4.75f}, {.12f, .12f, 5.02f}, .07f, .07f, metal, {0, 0, .2f});
                         s.lamp(2.2f, 0);
                         s.lamp(0, 2.2f);
                     }};
    m["d_pond"] = {320, 170, 19.5f, 160, 88, [](Site& s) {
                       const Paint water = P(Water, s.k.dark ? 0x3A5A62 : 0x3F86A8, s.k.dark ? 0x1E4A40 : 0x2E5E70);
                       s.round(-1.4f, 1.0f, 0, 3.5f, 3.5f, .07f, water);
                       s.round(1.8f, -1.4f, 0, 3.0f, 3.0f, .07f, water);
                       s.round(.2f, -.2f, 0, 3.2f, 3.2f, .07f, water);
                       for (int i = 0; i < 26; i++) {
                           const float a = float(i) * .2417f, along = 5.6f * std::cos(a) * .7071f,
                                       across = 3.7f * std::sin(a) * .7071f;
                           const float x = .1f + along + across, y = -.1f - along + across;
                           s.ball(x, y, .1f, .24f + .3f * hash(i, 4), s.k.rock, .7f);
                           if (i % 3 == 0)
                               for (int k = 0; k < 4; k++)
                                   s.round(x * .92f + hash(i, k) * .5f, y * .92f + hash(i, k, 2) * .5f, 0, .05f, .03f,
                                           .9f + hash(k, i) * .6f, P(Leaf, 0x4E7A34, 0x8AA848));
                       }
                       for (int i = 0; i < 5; i++)
                           s.round(-2.2f + float(i) * .7f, 1.8f - hash(i, 9) * 2, .07f, .3f, .3f, .03f,
                                   P(Plain, 0x5E9A48));
                   }};
    m["d_camp"] = {270, 170, 19.5f, 135, 100, [](Site& s) {  // tents of the levy, a fire between them
                       s.ground(0, 0, 5.6f, 5.0f, s.k.earth);
                       s.tent(-2.4f, -1.6f, 2.8f, 2.6f, 2.2f, s.k.cloth);
                       s.tent(2.4f, -2.8f, 2.4f, 2.4f, 2.0f, s.k.cloth2);
                       s.rack(2.6f, .8f);
                       for (int i = 0; i < 6; i++) {
                           const float a = float(i) * 1.047f;
                           s.ball(.1f + std::cos(a) * .6f, 1.6f + std::sin(a) * .6f, .1f, .18f, s.k.rock);
                       }
                       s.ball(.1f, 1.6f, .25f, .3f, P(Glow, s.k.dark ? 0x3CE89A : 0xFF9A3C));
                       s.barrel(-3.8f, 1.2f);
                       s.crate(-3.1f, 1.9f);
                       s.flag(0, -3.4f, 0, 4.2f, s.k.cloth);
                   }};
    m["d_post"] = {190, 170, 17.0f, 95, 112, [](Site& s) {  // the gate's guard post
                       s.ground(0, 0, 4.4f, 4.0f, s.k.pave);
                       s.box(-1.6f, -1.4f, 0, 2.6f, 2.2f, 2.4f, s.k.plank.doors(1.1f, 2));
                       s.hip(-1.6f, -1.4f, 2.4f, 3.3f, 2.9f, 1.5f, .4f, .2f, s.k.roof2);
                       s.rack(1.6f, -1.8f);
                       s.barrel(.6f, -.6f);
                       s.crate(1.4f, .2f);
                       s.lamp(2.6f, 1.6f);
                       s.flag(-3.0f, .6f, 0, 4.0f, s.k.cloth);
                   }};
    m["d_brazier"] = {90, 120, 19.5f, 45, 84, [](Site& s) {
                          s.round(0, 0, 0, .8f, .6f, .3f, s.k.stone2);
                          s.round(0, 0, .3f, .25f, .2f, 1.5f, s.k.iron);
                          s.round(0, 0, 1.7f, .35f, .8f, .5f, s.k.iron);
                          s.ball(0, 0, 2.15f, .5f, P(Glow, s.k.dark ? 0x3CE89A : 0xFF9A3C));
                          s.spikes(0, 0, 1.6f, 4);
                      }};
}

}  // namespace art
