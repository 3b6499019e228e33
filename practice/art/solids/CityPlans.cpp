// Buildings of the home city; the same plan with other materials serves the undead city.
#include "Site.h"

namespace art {

using namespace masonry;

void cityPlans(Plans& m) {
    // ---- home city, ids of the buildings in the names ----
    m["b01_barracks"] = {340, 280, 19.5f, 160, 168, [](Site& s) {
                             auto& k = s.k;
                             s.ground(0, .5f, 9.6f, 9.2f, k.earth);
                             s.house(-2.6f, -2.2f, 9.5f, 4.6f, 3.2f, 2.7f, 0,
                                     k.plaster.windows(1.55f, 1.2f, .55f, .95f, 1, 2, .6f).doors(1.5f, 2), k.roof2);
                             s.house(-4.6f, 2.2f, 4.4f, 5.0f, 2.8f, 2.2f, 1,
                                     k.plaster.windows(1.5f, 1.1f, .5f, .9f, 1, 2, .6f).doors(1.3f, 2), k.roof2);
                             s.tower(3.1f, -3.2f, 1.25f, 5.4f, 1, k.roof);
                             s.chimney(-6, -2.6f, 4.2f, 2.4f);
                             s.fence(6.6f, -3.8f, 6.6f, 4.6f);
                             s.fence(6.6f, 4.6f, 1.8f, 5.8f);
                             s.target(4.9f, 1.0f);
                             s.target(4.9f, -1.0f);
                             s.rack(1.2f, 2.6f);
                             s.flag(-1.0f, 5.4f, 0, 4.4f, k.cloth);
                             s.barrel(-1.3f, .6f);
                             s.barrel(-.6f, .9f);
                             s.crate(5.4f, 3.4f);
                             s.spikes(0, 0, 7.6f, 9);
                             s.banner(-.2f, .15f, 1.4f, .8f, 1.6f, 2, k.cloth);
                         }};
    m["b02_castle"] = {
        560, 520, 14.2f, 280, 330, [](Site& s) {
            auto& k = s.k;
            s.ground(0, 0, 18, 18, k.pave);
            float a = 10.2f, h = 4.2f;
            s.wall(-a, -a, a, -a, h);
            s.wall(-a, -a, -a, a, h);
            s.wall(-a, a, -2.3f, a, h);
            s.wall(2.3f, a, a, a, h);
            s.wall(a, -a, a, a, h);
            for (int i : {-1, 1})
                for (int j : {-1, 1}) s.tower(i * a, j * a, 1.95f, 6.4f, 1, k.roof, 0, 1);
            s.tower(a, 0, 1.5f, 5.4f, 0, k.roof, 0, 1);
            // gate
            s.box(0, a, 0, 4.8f, 2.2f, 5.6f, k.stone.doors(2.7f, 2));
            s.teeth(-2.4f, a + 1, 2.4f, a + 1, 5.6f);
            s.teeth(-2.4f, a - 1, 2.4f, a - 1, 5.6f);
            s.tower(-2.6f, a + .2f, 1.15f, 6.2f, 1, k.roof, 0, 1);
            s.tower(2.6f, a + .2f, 1.15f, 6.2f, 1, k.roof, 0, 1);
            // keep
            s.box(-1, -1.4f, 0, 10.6f, 9.4f, 1.0f, k.stone2);
            s.box(-1, -1.4f, 1, 9.2f, 8.0f, 6.6f, k.stone.windows(2.0f, 1.6f, .7f, 1.4f, 2, 2.9f, .7f).doors(1.7f, 3));
            s.box(-1, -1.4f, 7.5f, 9.8f, 8.6f, .4f, k.stone2);
            s.teeth(-5.8f, 2.8f, 3.8f, 2.8f, 7.9f);
            s.teeth(3.8f, -5.6f, 3.8f, 2.8f, 7.9f);
            s.house(-1.4f, -1.8f, 6.0f, 5.2f, 2.6f, 3.6f, 0, k.stone.windows(1.4f, .7f, .55f, 1.1f, 1, 2, .8f), k.roof,
                    7.8f);
            s.tower(-5.6f, 2.6f, 1.75f, 10.4f, 1, k.roof, 0, 3);
            s.tower(3.6f, 2.6f, 1.55f, 8.8f, 1, k.roof, 0, 2);
            s.tower(3.6f, -5.4f, 1.9f, 12.4f, 1, k.roof, 0, 3);
            s.tower(-5.4f, -5.4f, 2.3f, 15.4f, 2, k.roof, 0, 4);
            s.banner(-2.9f, 2.66f, 3.0f, 1.1f, 3.2f, 2, k.cloth);
            s.banner(.9f, 2.66f, 3.0f, 1.1f, 3.2f, 2, k.cloth);
            s.banner(3.67f, -3.2f, 3.0f, 1.1f, 3.2f, 1, k.cloth2);
            s.banner(-1.55f, a + 1.14f, 2.4f, .7f, 2.2f, 2, k.cloth);
            s.banner(1.55f, a + 1.14f, 2.4f, .7f, 2.2f, 2, k.cloth);
            s.flag(-5.4f, -5.4f, 23.2f, 2.4f, k.cloth, 1.7f);
            s.flag(a, 0, 6.2f, 2.8f, k.cloth2);
            // houses inside the walls
            s.house(7.2f, 6.4f, 2.8f, 2.4f, 1.8f, 1.5f, 0,
                    k.plaster.windows(1.1f, .8f, .4f, .7f, 1, 2, .8f).doors(.8f, 2), k.roof2);
            s.house(6.9f, -6.9f, 3.2f, 2.6f, 1.9f, 1.6f, 1, k.plaster.windows(1.1f, .8f, .4f, .7f, 1, 2, .8f), k.roof2);
            s.house(-7.4f, 6.6f, 2.8f, 2.8f, 1.8f, 1.5f, 1, k.plaster.windows(1.1f, .8f, .4f, .7f, 1, 2, .8f), k.roof2);
            s.tree(5.6f, 3.8f, .8f, 2);
            s.tree(-4.6f, 7.0f, .7f, 5);
            s.lamp(1.8f, 5.4f);
            s.lamp(-1.8f, 5.4f);
            s.spikes(0, 0, 13.6f, 22);
            s.bush(11.8f, 5, 1, 3);
            s.bush(5.2f, 12, 1, 8);
            s.tree(12.6f, 9.4f, .9f, 4, true);
            s.tree(9.6f, 12.8f, .8f, 4, true);
        }};
    m["b03_wall"] = {520, 250, 17.0f, 260, 178, [](Site& s) {
                         auto& k = s.k;
                         float h = 4.6f;
                         s.ground(0, 0, 13, 13, k.earth);
                         float q = .7071f;
                         auto at = [&](float t, float o) {
                             return std::pair{(t + o) * q, (-t + o) * q};
                         };  // along the screen
                         auto seg = [&](float t0, float t1) {
                             auto [x0, y0] = at(t0, 0);
                             auto [x1, y1] = at(t1, 0);
                             s.wall(x0, y0, x1, y1, h, 1.5f);
                         };
                         seg(-13.5f, -3.4f);
                         seg(3.4f, 13.5f);
                         for (float t : {-12.8f, 12.8f}) {
                             auto [x, y] = at(t, 0);
                             s.tower(x, y, 1.8f, 6.0f, 1, k.roof, 0, 1);
                         }
                         for (float t : {-3.5f, 3.5f}) {
                             auto [x, y] = at(t, .4f);
                             s.tower(x, y, 1.75f, 6.7f, 1, k.roof, 0, 2);
                         }
                         auto [gx, gy] = at(0, 0);
                         s.box(gx, gy, 0, 6.0f, 2.6f, 6.2f, k.stone.doors(3.0f, 4), -.785f);
                         auto [a0, b0] = at(-2.6f, 1.2f);
                         auto [a1, b1] = at(2.6f, 1.2f);
                         s.teeth(a0, b0, a1, b1, 6.2f);
                         for (float t : {-7.6f, 7.6f}) {
                             auto [x, y] = at(t, 0);
                             s.flag(x, y, 5.0f, 3.0f, k.cloth);
                         }
                         for (float t : {-1.9f, 1.9f}) {
                             auto [x, y] = at(t, 2.6f);
                             s.lamp(x, y, 2.6f);
                         }
                         for (int i = 0; i < 6; i++) {
                             auto [x, y] = at(-10.5f + i * 4.2f + (i > 2 ? 1 : -1), 2.3f + (i & 1));
                             if (std::fabs(-10.5f + i * 4.2f) > 4.5f) s.bush(x, y, .9f, i);
                         }
                     }};
    m["b03_rampart"] = m["b03_wall"];  // with the tips of its towers, for a page of its own
    m["b03_rampart"].h += 30, m["b03_rampart"].oy += 30;
    m["b06_altar"] = {300, 250, 19.5f, 150, 160, [](Site& s) {
                          auto& k = s.k;
                          s.ground(0, 0, 8.4f, 8.4f, k.earth);
                          s.round(0, 0, 0, 5.9f, 5.9f, .5f, k.stone2);
                          s.round(0, 0, .5f, 4.9f, 4.9f, .5f, k.stone);
                          s.round(0, 0, 1, 3.9f, 3.9f, .45f, k.stone2);
                          s.round(0, 0, 1.43f, 3.3f, 3.3f, .06f, k.glow);
                          s.round(0, 0, 1.44f, 2.9f, 2.9f, .08f, k.stone);
                          s.round(0, 0, 1.5f, 1.5f, 1.5f, .05f, k.glow);
                          s.round(0, 0, 1.5f, 1.2f, .9f, 1.0f, k.stone2);
                          for (int i = 0; i < 6; i++) {
                              float a = 6.2832f * (i + .25f) / 6, x = std::cos(a) * 4.5f, y = std::sin(a) * 4.5f;
                              s.box(x, y, .9f, 1.1f, 1.1f, .5f, k.stone2, a);
                              s.round(x, y, 1.4f, .42f, .36f, 3.7f, k.stone.size(.7f));
                              s.box(x, y, 5.1f, 1.0f, 1.0f, .4f, k.stone2, a);
                              if (i & 1)
                                  s.crystal(x, y, 5.6f, .42f, k.glow);
                              else
                                  s.ball(x, y, 5.85f, .38f, k.gold);
                          }
                          s.crystal(0, 0, 2.9f, 1.05f, k.glow);
                          s.spikes(0, 0, 6.9f, 9);
                          const Paint tread = P(Plain, k.dark ? 0x7C7890 : 0xA69B8B);
                          for (int i = 0; i < 3; i++) {  // steps over both rings
                              const float at = (5.3f + i * .62f) * .7071f, high = .75f - i * .25f;
                              s.box(at, at, 0, 3.0f, .62f, high - .07f, k.stone2, -.785f);
                              s.box(at, at, high - .07f, 3.1f, .66f, .07f, tread, -.785f);
                          }
                      }};
    m["b07_arena"] = {
        360, 270, 17.5f, 180, 158, [](Site& s) {
            auto& k = s.k;
            s.ground(0, 0, 10.6f, 10.6f, k.earth);
            int n = 24;
            float r = 8.2f;
            for (int t = 0; t < 3; t++)
                for (int i = 0; i < n; i++) {
                    float a = 6.2832f * (i + .5f) / n, back = std::cos(a - .785f);
                    if (back > .80f) continue;
                    float hh = back > .2f ? 2.4f : 4.6f;
                    float rr = r - t * 1.0f;
                    s.box(std::cos(a) * rr, std::sin(a) * rr, 0, 1.05f, 6.2832f * rr / n * 1.06f, hh - t * (hh * .27f),
                          t ? k.stone2 : k.stone.windows(1.7f, .5f, 1.0f, 1.5f, hh > 3 ? 2 : 1, 2.15f, .35f), a);
                }
            for (int i = 0; i < n; i++) {
                float a = 6.2832f * (i + .5f) / n, back = std::cos(a - .785f);
                if (back > .2f || i % 3) continue;
                s.flag(std::cos(a) * r, std::sin(a) * r, 4.6f, 2.2f, (i / 3) & 1 ? k.cloth : k.cloth2, 1.0f);
            }
            s.round(0, 0, 0, 5.2f, 5.2f, .08f, P(Earth, k.dark ? 0x7A7080 : 0xDDBF85, k.dark ? 0x5E5866 : 0xC4A36A));
            for (float u : {-3.4f, 3.4f}) s.tower(u * .707f + 5.0f, -u * .707f + 5.0f, .95f, 3.6f, 1, k.roof2, 0, 1);
            s.box(0, 0, 0, .8f, .8f, .5f, k.stone2, .6f);
            s.round(0, 0, .5f, .25f, .2f, 1.1f, k.stone);
            s.ball(0, 0, 1.9f, .4f, k.gold);
            s.spikes(0, 0, 9.6f, 12);
        }};
    m["b08_science"] = {
        280, 390, 18.5f, 142, 300, [](Site& s) {
            auto& k = s.k;
            s.ground(0, 0, 7.8f, 7.8f, k.earth);
            s.house(2.6f, -.6f, 4.6f, 4.2f, 3.0f, 2.3f, 0,
                    k.plaster.windows(1.4f, 1.1f, .55f, 1.0f, 1, 2, .8f).doors(1.2f, 2), k.roof);
            s.box(-1.6f, -1.2f, 0, 5.6f, 5.6f, 1.2f, k.stone2);
            s.round(-1.6f, -1.2f, 1.2f, 2.35f, 2.05f, 10.2f, k.stone.windows(3.7f, 1.6f, .8f, 1.5f, 3, 3.1f, .8f));
            s.round(-1.6f, -1.2f, 11.2f, 2.05f, 3.0f, .9f, k.stone2);
            s.round(-1.6f, -1.2f, 12.1f, 3.0f, 3.0f, .4f, k.stone);
            s.ringTeeth(-1.6f, -1.2f, 2.75f, 12.5f, 13);
            s.round(-1.6f, -1.2f, 12.5f, 2.0f, 2.0f, 1.0f, k.stone.windows(2.1f, .1f, .7f, .8f, 1, 2, 1));
            s.ball(-1.6f, -1.2f, 13.5f, 2.05f, k.gold.tint(k.dark ? rgb(0x6A5A9A) : rgb(0x3E7FA8)), 1.0f);
            const V eye{-.6f, -2.2f, 14.2f}, way{1.9f, -1.9f, 1.5f};  // a telescope of three tubes
            for (const float part : {0.f, .36f, .72f})
                s.limb(eye + way * part, eye + way * (part + .36f), .2f + .2f * part, .2f + .2f * part, k.gold);
            for (int i = 0; i < 120; i++) {
                const float a = 6.2832f * i / 120, out = std::cos(a) * 2.0f;
                s.ball(-1.6f + out, -1.2f - out, 14.9f + std::sin(a) * 2.6f, i % 10 ? .08f : .17f, k.gold);
            }
            s.crystal(-1.6f, -1.2f, 15.9f, .55f, k.glow);
            s.tree(3.6f, 4.2f, .8f, 3);
            s.tree(-4.8f, 3.6f, .7f, 6, true);
            s.crate(.6f, 3.4f);
            s.barrel(5.6f, 2.4f);
            s.lamp(1.6f, 3.6f);
            s.spikes(0, 0, 6.4f, 8);
            s.banner(-1.6f, 1.2f, 5.4f, .9f, 2.6f, 2, k.cloth2);
        }};
    m["b09_smith"] = {330, 300, 19.5f, 165, 200, [](Site& s) {
                          auto& k = s.k;
                          s.ground(0, 0, 8.8f, 8.6f, k.earth);
                          s.house(-1.4f, -2.2f, 8.0f, 5.2f, 3.0f, 2.7f, 0,
                                  k.stone.windows(1.7f, 1.1f, .7f, .9f, 1, 2, 1).doors(1.6f, 2), k.roof2);
                          s.box(-4.2f, -2.6f, 3, 1.9f, 1.9f, 4.4f, k.stone2);
                          s.box(-4.2f, -2.6f, 7.4f, 2.2f, 2.2f, .35f, k.stone);
                          s.box(-4.2f, -2.6f, 7.6f, 1.2f, 1.2f, .2f, P(Glow, 0xFF7A2A));
                          for (int i : {0, 1})
                              for (int j : {0, 1})
                                  s.box(.4f + i * 4.8f, 1.0f + j * 3.0f, 0, .3f, .3f, j ? 2.5f : 3.2f, k.plank);
                          s.poly({2.8f, 2.5f, 2.3f}, 0,
                                 {{{0, .8f, 3.2f}, 1.95f},
                                  {{0, -.8f, -3.2f}, -1.35f},
                                  {{1, 0, 0}, 3.0f},
                                  {{-1, 0, 0}, 3.0f},
                                  {{0, 1, 0}, 2.1f},
                                  {{0, -1, 0}, 2.1f}},
                                 {3, 2.1f, 0}, 1.5f, k.roof2);
                          s.box(1.4f, 1.7f, 0, 1.7f, 1.4f, 1.2f, k.stone2);
                          s.box(1.4f, 1.7f, 1.2f, 1.2f, .9f, .12f, P(Glow, 0xFF8A30));
                          s.round(3.4f, 3.4f, 0, .42f, .36f, .8f, k.plank);
                          s.box(3.4f, 3.4f, .8f, 1.1f, .42f, .34f, k.iron, .4f);
                          s.rack(-2.6f, 2.4f);
                          s.barrel(5.4f, 4.6f);
                          s.barrel(-5.2f, 1.4f);
                          s.crate(5.9f, .2f);
                          s.crate(5.9f, .2f, .6f, .8f);
                          s.flag(-5.6f, 3.4f, 0, 4, k.cloth);
                          s.spikes(0, 0, 7.2f, 8);
                      }};
    m["b10_council"] = {
        360, 350, 18.0f, 180, 232, [](Site& s) {
            auto& k = s.k;
            s.ground(0, 0, 10.2f, 10.2f, k.pave);
            for (int i = 0; i < 3; i++) s.box(0, 0, i * .4f, 13.4f - i * .9f, 11.6f - i * .9f, .4f, k.stone2);
            s.box(0, -.6f, 1.2f, 9.2f, 7.2f, 5.0f, k.stone.windows(1.9f, 1.4f, .8f, 1.9f, 1, 2, .7f).doors(1.9f, 2));
            for (int i = 0; i < 6; i++) {
                float x = -4.6f + i * 1.84f;
                s.box(x, 4.3f, 1.2f, .95f, .95f, .35f, k.stone2);
                s.round(x, 4.3f, 1.5f, .42f, .36f, 4.3f, P(Plain, k.dark ? 0x9A95AA : 0xE9DFC8));
                s.box(x, 4.3f, 5.8f, .95f, .95f, .4f, k.stone2);
            }
            for (int i = 0; i < 3; i++) {
                float y = 2.4f - i * 2.1f;
                s.round(5.3f, y, 1.2f, .42f, .36f, 4.6f, P(Plain, k.dark ? 0x9A95AA : 0xE9DFC8));
                s.box(5.3f, y, 5.8f, .95f, .95f, .4f, k.stone2);
            }
            s.box(.2f, .5f, 6.2f, 11.4f, 9.2f, .7f, k.stone);
            s.house(.2f, .5f, 10.6f, 8.6f, .2f, 2.5f, 1, Paint(k.stone), k.roof, 6.9f, .4f);
            s.round(.2f, -1.0f, 8.0f, 2.2f, 2.2f, 2.4f, k.stone.windows(1.5f, .4f, .6f, 1.3f, 1, 2, .9f));
            s.round(.2f, -1, 10.4f, 2.45f, 2.45f, .3f, k.stone2);
            s.ball(.2f, -1, 10.7f, 2.2f, k.gold, 1.0f);
            s.round(.2f, -1, 12.8f, .16f, .04f, 1.4f, k.gold);
            s.banner(-2.8f, 3.04f, 2.2f, 1, 2.8f, 2, k.cloth2);
            s.banner(2.8f, 3.04f, 2.2f, 1, 2.8f, 2, k.cloth2);
            s.lamp(-5, 6.2f);
            s.lamp(5, 6.2f);
            s.tree(7.6f, -4, .8f, 4);
            s.tree(-7.6f, 4.4f, .8f, 9);
            s.spikes(0, 0, 8.8f, 12);
        }};
    m["b11_hospital"] = {320, 300, 19.5f, 160, 200, [](Site& s) {
                             auto& k = s.k;
                             s.ground(0, 0, 8.6f, 8.6f, k.earth);
                             Paint white = k.plaster;
                             if (!k.dark) white.a = rgb(0xF4EEDD), white.b = rgb(0x8A6A48);
                             s.house(-1.4f, -1.8f, 8.6f, 5.0f, 4.6f, 2.8f, 0,
                                     white.windows(1.5f, 1.0f, .6f, .9f, 2, 2.1f, .6f).doors(1.3f, 2),
                                     k.roof2.tint(k.dark ? k.roof2.a : rgb(0x4E8F5A)));
                             s.house(1.6f, 2.0f, 3.2f, 3.4f, 2.6f, 2.2f, 1, white.doors(1.4f, 2),
                                     k.roof2.tint(k.dark ? k.roof2.a : rgb(0x4E8F5A)));
                             Paint g = P(Glow, k.dark ? 0x58E8A0 : 0x3FBF6A);
                             s.box(1.6f, 3.76f, 3.0f, .34f, .1f, 1.1f, g);
                             s.box(1.6f, 3.76f, 3.38f, 1.1f, .1f, .34f, g);
                             s.round(-4.6f, -2, 6.4f, .8f, .8f, 1.8f, k.stone.windows(1.4f, .3f, .5f, .9f, 1, 2, 1));
                             s.round(-4.6f, -2, 8.2f, 1.15f, 0, 1.9f, k.roof2.tint(k.dark ? k.roof2.a : rgb(0x4E8F5A)));
                             for (int i = 0; i < 4; i++)
                                 for (int j = 0; j < 3; j++)
                                     s.ball(-4.9f + i * .95f, 2.6f + j * .9f, .12f, .28f,
                                            Paint(k.leaf).tint(i & 1 ? rgb(0x7FB54A) : rgb(0xB86FA8)).size(.5f));
                             s.fence(-5.6f, 5.3f, -1.4f, 5.3f, .6f);
                             s.barrel(5.4f, 1.2f);
                             s.sack(4.8f, 2.2f);
                             s.lamp(3.9f, 4.4f);
                             s.tree(5.8f, -2.6f, .9f, 7);
                             s.spikes(0, 0, 7, 8);
                         }};
    m["b12_store"] = {330, 280, 19.0f, 160, 176, [](Site& s) {
                          auto& k = s.k;
                          s.ground(0, 0, 8.8f, 8.6f, k.earth);
                          s.house(-1.2f, -1.8f, 8.4f, 6.4f, 3.6f, 3.4f, 1, k.plank.size(1.1f).doors(2.6f, 2),
                                  k.thatch.tint(k.dark ? k.thatch.a : rgb(0xB98A48)));
                          s.house(4.4f, -2.2f, 3.0f, 4.6f, 2.2f, 1.7f, 1,
                                  k.plank.windows(1.3f, .9f, .5f, .7f, 1, 2, .7f), k.thatch);
                          s.crate(3.9f, 2.2f, 1.1f);
                          s.crate(5.1f, 2.5f, .9f);
                          s.crate(4.4f, 2.3f, .8f, 1.05f, .6f);
                          s.barrel(2.6f, 3.4f);
                          s.barrel(3.3f, 3.9f);
                          s.barrel(-5.4f, 2.6f);
                          for (int i = 0; i < 5; i++) s.sack(-3.9f + i * .62f, 2.9f + (i & 1) * .4f);
                          s.box(-.9f, 5.0f, .35f, 2.4f, 1.2f, .5f, k.plank, .2f);
                          s.ball(-1.8f, 5.5f, .36f, .36f, k.plank, 1);
                          s.ball(.1f, 5.8f, .36f, .36f, k.plank, 1);
                          s.sack(-.9f, 5.0f);
                          s.flag(-5.8f, 1.0f, 0, 4.2f, k.cloth2);
                          s.tree(6.6f, .4f, .7f, 2, true);
                          s.spikes(0, 0, 7.4f, 8);
                      }};
    m["b18_market"] = {330, 270, 19.5f, 162, 162, [](Site& s) {
                           auto& k = s.k;
                           s.ground(0, 0, 9, 9, k.pave);
                           s.tent(-1.6f, -2.6f, 5.4f, 4.6f, 4.6f,
                                  P(Cloth, k.dark ? 0x3C2A5A : 0x5A2A6E, k.dark ? 0x7A9A80 : 0xD9A441));
                           s.tent(4.2f, -1.6f, 3.2f, 3.2f, 3.2f, k.cloth2);
                           s.stall(-4.9f, 2.6f, k.cloth);
                           s.stall(.2f, 4.4f, P(Cloth, 0xD9A441, 0x6E2A3A));
                           s.lamp(-2.3f, 3.4f, 2.4f);
                           s.lamp(3.2f, 2.4f, 2.4f);
                           s.crate(4.6f, 3.4f);
                           s.barrel(5.6f, 2.4f);
                           s.crate(-6.4f, .4f, .9f);
                           s.sack(3.5f, 4.3f);
                           s.box(2.3f, 1.4f, 0, 1.2f, .8f, .5f, k.plank, .3f);
                           s.ball(2.3f, 1.4f, .55f, .38f, k.gold, .6f);
                           s.flag(-4.8f, -4.4f, 0, 5, P(Cloth, 0x5A2A6E));
                           s.spikes(0, 0, 7.4f, 8);
                       }};
    m["b19_library"] = {320, 340, 18.5f, 152, 234, [](Site& s) {
                            auto& k = s.k;
                            s.ground(0, 0, 9, 9, k.earth);
                            s.box(-.6f, -1, 0, 9.6f, 7.0f, .8f, k.stone2);
                            s.house(-.6f, -1, 8.6f, 6.0f, 5.0f, 3.8f, 0,
                                    k.stone.windows(1.7f, 1.2f, .8f, 2.7f, 1, 2, .8f).doors(1.4f, 2), k.roof, .8f);
                            for (int i = 0; i < 5; i++) s.box(-4.4f + i * 1.9f, 2.2f, 0, .5f, .8f, 4.6f, k.stone2);
                            s.box(4.6f, 1.6f, 0, 3.2f, 3.2f, 9.4f, k.stone.windows(2, 1.8f, .8f, 1.5f, 3, 2.6f, .9f));
                            s.box(4.6f, 1.6f, 9.4f, 3.7f, 3.7f, .4f, k.stone2);
                            s.hip(4.6f, 1.6f, 9.8f, 3.9f, 3.9f, 4.4f, 0, 0, k.roof);
                            s.round(4.6f, 1.6f, 14.0f, .12f, .03f, 1.1f, k.gold);
                            s.round(4.6f, 3.28f, 7.9f, 0.01f, .01f, .01f, k.gold);
                            s.ball(4.6f, 3.05f, 8.3f, .62f, k.gold, 1);
                            s.box(-3.4f, 4.6f, 0, 1.5f, 1.1f, .9f, k.stone2);
                            s.box(-3.4f, 4.6f, .9f, 1.3f, .9f, .22f, P(Plain, 0x7A2E2A), .2f);
                            s.box(-3.4f, 4.6f, 1.12f, 1.2f, .8f, .1f, P(Plain, 0xEFE3C4), .2f);
                            s.tree(-6.2f, 2.4f, .9f, 3);
                            s.lamp(1.9f, 4.4f);
                            s.bush(6.6f, 3.6f, .8f, 2);
                            s.spikes(0, 0, 7.4f, 8);
                        }};
}

}  // namespace art
