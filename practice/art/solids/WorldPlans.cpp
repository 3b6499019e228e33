// Cities by rank, gathering places and ruins of the world map.
#include "Site.h"

namespace art {

using namespace masonry;

void worldPlans(Plans& m) {
    // ---- world map: cities by rank, 1 unit smaller scale ----
    for (int r = 1; r <= 8; r++)
        m["w_city" + std::to_string(r)] = {
            r < 4   ? 280
            : r < 7 ? 340
                    : 400,
            r < 4   ? 220
            : r < 7 ? 310
                    : 350,
            r < 4   ? 11.8f
            : r < 7 ? 11.2f
                    : 11.0f,
            r < 4   ? 140.f
            : r < 7 ? 170.f
                    : 200.f,
            r < 4   ? 138.f
            : r < 7 ? 208.f
                    : 232.f,
            [r](Site& s) {
                auto& k = s.k;
                float a = 4.8f + r * .55f, h = 1.7f + r * .14f;
                s.ground(0, 0, a * 1.55f, a * 1.55f, r < 4 ? k.earth : k.pave);
                Paint pl = k.plaster.windows(1.2f, .8f, .5f, .8f, 1, 2, .9f).doors(.9f, 2);
                if (r < 3) {
                    s.fence(-a, a, a, a, 1.3f);
                    s.fence(a, -a, a, a, 1.3f);
                    s.fence(-a, -a, a, -a, 1.3f);
                    s.fence(-a, -a, -a, a, 1.3f);
                } else {
                    s.wall(-a, -a, a, -a, h, .9f, false);
                    s.wall(-a, -a, -a, a, h, .9f, false);
                    s.wall(-a, a, a, a, h, .9f, false);
                    s.wall(a, -a, a, a, h, .9f, false);
                    for (int i : {-1, 1})
                        for (int j : {-1, 1})
                            s.tower(i * a, j * a, 1.0f + r * .08f, h + 1.2f + r * .12f, r > 4 ? 1 : 0, k.roof, 0, 1);
                    s.box(0, a, 0, 3.2f, 1.7f, h + 1.5f, k.stone.doors(1.8f, 2));
                    s.teeth(-1.6f, a + .7f, 1.6f, a + .7f, h + 1.5f);
                }
                float kh = 3.0f + r * .75f;
                if (r < 3)
                    s.house(-.6f, -.8f, 4.4f, 3.6f, 2.8f, 2.5f, 0, pl, k.roof);
                else {
                    s.box(-.4f, -.8f, 0, 4.2f + r * .25f, 3.8f + r * .25f, kh,
                          k.stone.windows(1.5f, 1.2f, .6f, 1.1f, r > 5 ? 2 : 1, 2.4f, .8f).doors(1.2f, 3));
                    s.hip(-.4f, -.8f, kh, 4.9f + r * .25f, 4.5f + r * .25f, 2.4f + r * .15f, 1.2f, 1.0f, k.roof);
                }
                if (r > 3)
                    s.tower(-2.9f - r * .1f, -2.9f - r * .1f, 1.15f + r * .05f, kh + 2.4f + r * .25f, 1, k.roof, 0, 2);
                if (r > 5) s.tower(2.3f, 1.7f, 1.0f, kh + 1.2f, 1, k.roof, 0, 2);
                if (r > 6) s.tower(2.4f, -3.2f, 1.15f, kh + 3.2f, 1, k.roof, 0, 2);
                s.house(a * .62f, -a * .45f, 2.5f, 2.4f, 1.9f, 1.6f, 1, pl, k.roof2);
                s.house(-a * .5f, a * .62f, 2.6f, 2.3f, 1.8f, 1.6f, 0, pl, k.roof2);
                if (r > 1) s.house(a * .6f, a * .55f, 2.4f, 2.5f, 1.9f, 1.6f, 0, pl, k.thatch);
                if (r > 3) {
                    s.house(a * .12f, a * .66f, 2.3f, 2.1f, 1.8f, 1.5f, 1, pl, k.roof2);
                    s.house(a * .66f, a * .05f, 2.2f, 2.3f, 2.0f, 1.5f, 0, pl, k.roof2);
                }
                if (r > 5) {
                    s.house(a * .66f, -a * .78f, 2.0f, 1.9f, 1.9f, 1.5f, 0, pl, k.thatch);
                    s.house(-a * .8f, a * .3f, 1.9f, 2.1f, 1.9f, 1.5f, 1, pl, k.thatch);
                }
                s.flag(.2f, a + (r < 3 ? -1 : 0), r < 3 ? 0 : h + 1.1f, 3, k.cloth, 1.5f);
                s.tree(a * 1.28f, a * .4f, .8f, 3);
                s.tree(a * .3f, a * 1.32f, .7f, 5, true);
                s.spikes(0, 0, a * 1.32f, 8 + r);
            }};
    // ---- world map: places to gather ----
    m["w_res1"] = {220, 160, 12.5f, 110, 92, [](Site& s) {
                       auto& k = s.k;
                       s.ground(0, 0, 8, 8, P(Earth, 0xD9B24A, 0x9AA845));
                       for (int i = 0; i < 7; i++)
                           for (int j = 0; j < 9; j++)
                               if (i > 2 || j > 3)
                                   s.round(-3.8f + i * 1.1f, -4 + j * .95f, 0, .4f, .5f, .75f,
                                           k.thatch.tint(rgb(0xE2BC50)));
                       s.house(-2.9f, -2.9f, 3.4f, 2.8f, 2, 1.8f, 0,
                               k.plaster.windows(1.2f, .8f, .5f, .7f).doors(.9f, 2), k.thatch);
                       s.round(1.4f, -4.4f, 0, 1.1f, .8f, 3.6f, k.stone);
                       s.round(1.4f, -4.4f, 3.6f, 1.2f, 0, 1.2f, k.roof2);
                       for (int i = 0; i < 4; i++)
                           s.poly({1.95f, -3.85f, 3.6f}, 0,
                                  {{{0, 1, 0}, .04f},
                                   {{0, -1, 0}, .04f},
                                   {{1, 0, 0}, .3f},
                                   {{-1, 0, 0}, .3f},
                                   {{0, 0, 1}, 1},
                                   {{0, 0, -1}, 1}},
                                  {.3f, .1f, 0}, 1, k.plank);
                   }};
    m["w_res2"] = {220, 170, 12.5f, 110, 104, [](Site& s) {
                       auto& k = s.k;
                       s.ground(0, 0, 8, 8, k.earth);
                       s.house(-1.6f, -1.6f, 4.4f, 3.2f, 2.2f, 1.9f, 0, k.plank.doors(1.3f, 2), k.thatch);
                       for (int r = 0; r < 3; r++)
                           for (int i = 0; i < 4 - r; i++)
                               for (int j = 0; j < 9; j++)
                                   s.ball(2.3f + i * .62f + r * .31f, -.6f + j * .32f, .3f + r * .52f, .32f,
                                          k.plank.tint(rgb(0xA87848)));
                       s.tree(-4.8f, 2.4f, 1, 1, true);
                       s.tree(-3.0f, 3.9f, 1.2f, 1, true);
                       s.tree(3.4f, -4.2f, 1.2f, 1, true);
                       s.tree(1.4f, -5.2f, 1, 1, true);
                       s.round(.2f, 3.4f, 0, .5f, .45f, .5f, k.plank);
                       s.box(.2f, 3.4f, .5f, .5f, .1f, .35f, k.iron, .5f);
                   }};
    m["w_res3"] = {220, 160, 12.5f, 110, 96, [](Site& s) {
                       auto& k = s.k;
                       s.ground(0, 0, 8, 8, P(Earth, 0xA89E86, 0x8A8272));
                       for (int i = 0; i < 6; i++)
                           s.rock(-4 + i * 1.5f, -4 + hash(i, 4), 0, 1.9f, 2.2f + hash(i, 5) * 1.6f, i + 3, k.rock);
                       for (int i = 0; i < 5; i++)
                           s.box(-1.6f + i * 1.2f, 1.4f + hash(i, 2), 0, .95f, .8f, .6f, P(Plain, 0xC9C2B2),
                                 hash(i, 3));
                       s.box(0, 2, .6f, .95f, .8f, .6f, P(Plain, 0xC9C2B2), .3f);
                       s.box(3.8f, .4f, 0, .25f, .25f, 3.4f, k.plank);
                       s.box(3.2f, 1.0f, 3.1f, 2.6f, .2f, .2f, k.plank, -.785f);
                       s.box(2.5f, 1.7f, 1.7f, .05f, .05f, 1.4f, k.plank);
                       s.box(2.5f, 1.7f, 1.1f, .7f, .7f, .6f, P(Plain, 0xC9C2B2));
                   }};
    for (int r = 4; r <= 5; r++)
        m["w_res" + std::to_string(r)] = {
            220, 170, 12.5f, 110, 106, [r](Site& s) {
                auto& k = s.k;
                Paint ore = r == 4 ? P(Metal, 0xB56A48) : P(Glow, 0x7FC8F0);
                s.ground(0, 0, 8, 8, P(Earth, 0x8E8470, 0x6F6A5E));
                s.rock(-1.8f, -1.8f, 0, 4.0f, 4.6f, 21 + r, k.rock);
                s.rock(2.2f, -3.2f, 0, 2.2f, 2.8f, 5, k.rock);
                s.rock(-4.4f, 1.8f, 0, 1.8f, 2.0f, 8, k.rock);
                s.box(.7f, .7f, 0, 2.0f, 1.6f, 2.1f, P(Plain, 0x14110F), -.785f);
                for (float t : {-.95f, .95f})
                    s.box(1.35f + t * .707f, 1.35f - t * .707f, 0, .3f, .3f, 2.3f, k.plank, -.785f);
                s.box(1.35f, 1.35f, 2.2f, 2.6f, .35f, .32f, k.plank, -.785f);
                for (int i = 0; i < 6; i++)
                    if (r == 4)
                        s.rock(3 + hash(i, 1) * 1.6f, 1.2f + hash(i, 2) * 2, 0, .5f, .45f, i, ore);
                    else
                        s.crystal(-3.2f + i * 1.2f, 2.6f - i * .5f + hash(i, 3), 0, .42f + .2f * hash(i, 4), ore);
                s.box(3.4f, 3.0f, .25f, 1.3f, .9f, .6f, k.iron, .785f);
                s.ball(3.4f, 3.0f, .85f, .45f, ore, .6f);
            }};
    m["w_ruin1"] = {260, 190, 13, 130, 116, [](Site& s) {
                        auto& k = s.k;
                        s.ground(0, 0, 8.6f, 8.6f, k.pave);
                        for (int i = 0; i < 2; i++) s.box(0, 0, i * .35f, 9.6f - i, 8 - i, .35f, k.stone2);
                        for (int i = 0; i < 5; i++)
                            for (int j = 0; j < 2; j++) {
                                float x = -3.6f + i * 1.8f, y = j ? 2.9f : -2.9f,
                                      h = hash(i, j, 8) > .4f ? 3.8f : 1 + hash(i, j) * 2;
                                s.round(x, y, .7f, .45f, .4f, h, k.stone);
                                if (h > 3.7f) s.box(x, y, 4.5f, .95f, .95f, .35f, k.stone2);
                            }
                        s.box(-2.7f, -2.9f, 4.85f, 3.2f, 1.0f, .7f, k.stone);
                        s.box(0, 0, .7f, 2.2f, 2.2f, 1.3f, k.stone2.doors(1, 2));
                        s.crystal(0, 0, 2.1f, .8f, k.glow);
                        s.rock(4.2f, 4.4f, 0, .7f, .6f, 4, k.rock);
                        s.bush(-5, 3.4f, .9f, 2);
                        s.tree(4.8f, -3.6f, .9f, 2);
                    }};
}

}  // namespace art
