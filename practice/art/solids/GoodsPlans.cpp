// Goods: one solid serves as icon, bag picture and award.
#include "Site.h"

namespace art {

using namespace masonry;

void goodsPlans(Plans& m) {
    // ---- goods: 188 x 188, shown at 94 or smaller; one solid serves icon, bag picture and award ----
    auto good = [&](const char* n, float sc, float oy, std::function<void(Site&)> f) {
        m[std::string("i_") + n] = {188, 188, sc, 94, oy, std::move(f)};
    };
    static const Paint gold = P(Metal, 0xE8A92E), silver = P(Metal, 0xB9C2CC), wood = P(Plank, 0x8A5A32, 0x4A2F1A, .5f),
                       paper = P(Plain, 0xE6D3A2), glass = P(Metal, 0xDCE8F0), dark = P(Plain, 0x2A2030);
    good("gold", 30, 118, [](Site& s) {
        for (int p = 0; p < 5; p++) {
            float x[] = {-1.1f, .5f, -.4f, 1.3f, .9f}, y[] = {-.4f, -1.1f, .9f, .5f, 1.7f};
            int n[] = {6, 8, 4, 5, 2};
            for (int i = 0; i < n[p]; i++)
                s.round(x[p] + hash(i, p) * .12f, y[p] + hash(i, p, 1) * .12f, i * .24f, .66f, .66f, .2f, gold);
            s.round(x[p], y[p], n[p] * .24f - .04f, .42f, .42f, .05f, P(Metal, 0xFFD36A));
        }
    });
    good("gem", 42, 132, [](Site& s) {
        Paint g = P(Metal, 0x2F8FE8);
        g.b = rgb(0x2F8FE8);
        s.hip(0, 0, 1.35f, 2.7f, 2.7f, .62f, 1.6f, 1.6f, g, .3f);
        s.poly({0, 0, 0}, .3f,
               {{{1, 0, -1}, 0},
                {{-1, 0, -1}, 0},
                {{0, 1, -1}, 0},
                {{0, -1, -1}, 0},
                {{0, 0, 1}, 1.36f},
                {{.72f, .72f, -1}, .02f},
                {{-.72f, .72f, -1}, .02f},
                {{.72f, -.72f, -1}, .02f}},
               {1.4f, 1.4f, 0}, 1.36f, g);
        s.ball(-.2f, .9f, 1.75f, .12f, P(Glow, 0xFFFFFF));
    });
    good("wood", 31, 116, [](Site& s) {
        int k = 0;
        for (int r = 0; r < 3; r++)
            for (int i = 0; i < 3 - r; i++, k++)
                for (int j = 0; j < 14; j++) {
                    float y = -1.5f + j * .24f;
                    s.ball(-1.15f + i * 1.1f + r * .55f, y, .52f + r * .92f, .55f,
                           j == 13 ? P(Plain, 0xD9A868) : Paint(wood).size(.3f), 1);
                }
    });
    good("stone", 32, 112, [](Site& s) {
        Paint b = P(Rock, 0xAFAA9E, 0xC9C4B6);
        s.box(-.8f, -.6f, 0, 1.5f, 1.4f, 1.0f, b, .15f);
        s.box(.9f, -.5f, 0, 1.4f, 1.4f, 1.05f, b, -.2f);
        s.box(0, 1.1f, 0, 1.6f, 1.1f, .95f, b, .1f);
        s.box(0, -.3f, 1.02f, 1.5f, 1.3f, .95f, b, .5f);
    });
    good("iron", 33, 112, [](Site& s) {
        Paint b = P(Metal, 0x8FA0B4);
        for (int r = 0; r < 2; r++)
            for (int i = 0; i < 3 - r; i++)
                s.hip(-1.15f + i * 1.12f + r * .56f, 0, r * .66f, 1.04f, 2.9f, .62f, .72f, 2.5f, b);
    });
    good("mithril", 34, 126, [](Site& s) {
        Paint g = P(Glow, 0x58B8D8);
        g.m = Metal;
        g.a = rgb(0x7FE0F0);
        s.crystal(0, 0, 0, 1.05f, g);
        s.crystal(1.2f, .2f, 0, .62f, g);
        s.crystal(-.4f, 1.3f, 0, .55f, g);
        s.crystal(-1.1f, -.4f, 0, .7f, g);
        s.rock(0, .4f, -.2f, 1.7f, .55f, 4, P(Rock, 0x6A7080, 0x8890A0));
    });
    good("food", 33, 132, [](Site& s) {
        Paint w = P(Plain, 0xE8B83E), t = P(Plain, 0xC08A2A);
        for (int i = 0; i < 26; i++) {
            float a = hash(i, 1) * 6.28f, r = .2f + hash(i, 2) * .55f, l = 1.6f;
            for (int j = 0; j < 9; j++) {
                float f = j / 8.f, q = r * (f < .4f ? 1.2f - f * 1.6f : .56f + (f - .4f) * 2.0f);
                s.ball(std::cos(a) * q, std::sin(a) * q, .15f + f * l * 1.8f, j > 5 ? .17f : .07f, j > 5 ? w : t, 1.4f);
            }
        }
        s.round(0, 0, 1.05f, .5f, .5f, .34f, P(Plain, 0xB03A2E));
    });
    for (int q = 0; q < 4; q++)
        for (int open = 0; open < 2; open++)
            good(("chest" + std::to_string(q + 1) + (open ? "o" : "")).c_str(), 33, 118, [q, open](Site& s) {
                Paint body = q == 0   ? wood
                             : q == 1 ? P(Plank, 0x3F6E8E, 0, .5f)
                             : q == 2 ? P(Plank, 0x8E2E34, 0, .5f)
                                      : P(Plank, 0x5A2F86, 0, .5f),
                      rim = q == 0   ? P(Metal, 0x8C6A4A)
                            : q == 1 ? silver
                                     : gold;
                s.box(0, 0, 0, 3.2f, 2.1f, 1.35f, body);
                for (float x : {-1.5f, 0.f, 1.5f}) s.box(x, 0, -.02f, .3f, 2.24f, 1.4f, rim);
                s.box(0, 0, 1.2f, 3.34f, 2.24f, .2f, rim);
                if (open) {
                    s.box(0, -1.25f, 1.35f, 3.2f, .3f, 1.5f, body);
                    s.box(0, -1.2f, 2.75f, 3.3f, .4f, .2f, rim);
                    for (int i = 0; i < 26; i++)
                        s.ball(-1.3f + hash(i, 1) * 2.6f, -.7f + hash(i, 2) * 1.4f, 1.35f + hash(i, 3) * .35f, .25f,
                               i % 5 ? gold : P(Glow, i & 1 ? 0xE0503A : 0x48B0E8), .5f);
                } else {
                    for (int i = 0; i < 9; i++) {
                        float a = 3.1416f * (i + .5f) / 9;
                        s.box(0, std::cos(a) * .95f, 1.35f + std::sin(a) * .72f - .12f, 3.2f, .5f, .26f, body);
                        for (float x : {-1.5f, 0.f, 1.5f})
                            s.box(x, std::cos(a) * 1.0f, 1.38f + std::sin(a) * .78f - .12f, .3f, .5f, .28f, rim);
                    }
                    s.box(0, 1.16f, .85f, .62f, .16f, .75f, gold);
                    s.ball(0, 1.25f, 1.25f, .12f, dark);
                }
            });
    uint32_t liquid[] = {0xE0342E, 0x2E7FE0, 0x43B83A, 0xE8B02A, 0xA64AE0, 0x3AD0C8};
    for (int i = 0; i < 6; i++) {
        uint32_t c = liquid[i];
        good(("potion" + std::to_string(i + 1)).c_str(), 37, 134, [c](Site& s) {
            Paint g = P(Metal, c);
            g.b = g.a;
            s.ball(0, 0, 1.05f, 1.1f, g, .95f);
            s.round(0, 0, 1.9f, .42f, .36f, .75f, glass);
            s.round(0, 0, 2.6f, .52f, .52f, .16f, glass);
            s.round(0, 0, 2.72f, .33f, .38f, .42f, P(Plank, 0xA87848, 0, .3f));
            s.round(0, 0, 2.0f, .5f, .5f, .14f, gold);
            s.ball(-.1f, .82f, 1.5f, .17f, P(Glow, 0xFFFFFF), 1);
            s.ball(-.35f, .93f, 1.0f, .08f, P(Glow, 0xFFFFFF), 1);
        });
    }
    uint32_t cover[] = {0x8E2E2A, 0x2A5A8E, 0x3A7A3A, 0x7A3A8E, 0xB07A2A, 0x2A2A38};
    for (int i = 0; i < 6; i++) {
        uint32_t c = cover[i];
        good(("book" + std::to_string(i + 1)).c_str(), 34, 112, [c](Site& s) {
            float t = .35f;
            Paint l = P(Plain, c);
            s.box(0, 0, 0, 2.9f, 2.2f, .16f, l, t);
            s.box(.05f, 0, .16f, 2.7f, 2.0f, .62f, paper, t);
            for (int k = 0; k < 4; k++) s.box(.05f, 0, .24f + k * .14f, 2.72f, 2.02f, .03f, P(Plain, 0xB89A64), t);
            s.box(0, 0, .78f, 2.9f, 2.2f, .18f, l, t);
            s.box(0, 0, .95f, 2.3f, 1.6f, .03f, gold, t);
            s.box(0, 0, .97f, 2.15f, 1.45f, .03f, l, t);
            s.ball(0, 0, 1.0f, .42f, gold, .35f);
            s.ball(0, 0, 1.1f, .24f, P(Glow, c ^ 0x604020), .6f);
            for (int a : {-1, 1})
                for (int b : {-1, 1})
                    s.box((a * 1.28f) * std::cos(t) - b * .93f * std::sin(t),
                          (a * 1.28f) * std::sin(t) + b * .93f * std::cos(t), .74f, .42f, .42f, .26f, gold, t);
        });
    }
    good("scroll", 35, 112, [](Site& s) {
        for (int i = 0; i < 26; i++) {
            float x = -1.45f + i * .116f;
            s.ball(x, -.5f, .5f, .5f, i < 2 || i > 23 ? P(Plain, 0x9A6A3A) : paper, 1);
        }
        s.box(0, .5f, .12f, 2.5f, 1.9f, .08f, paper);
        for (int k = 0; k < 4; k++)
            s.box(-.1f, .25f + k * .36f, .2f, 1.9f - (k == 3) * .8f, .09f, .02f, P(Plain, 0x7A5A34));
        s.round(.8f, 1.15f, .2f, .34f, .34f, .1f, P(Plain, 0xC0302A));
    });
    good("hourglass", 37, 138, [](Site& s) {
        s.round(0, 0, 0, 1.05f, 1.05f, .26f, gold);
        s.round(0, 0, 3.05f, 1.05f, 1.05f, .26f, gold);
        s.round(0, 0, .26f, .82f, .14f, 1.4f, P(Metal, 0x9FD0E8));
        s.round(0, 0, 1.66f, .14f, .82f, 1.4f, P(Metal, 0x9FD0E8));
        s.round(0, 0, .27f, .86f, .2f, .75f, P(Plain, 0xF0B23A));
        for (int i = 0; i < 3; i++) {
            float a = i * 2.094f + .5f;
            s.round(std::cos(a) * .92f, std::sin(a) * .92f, .2f, .09f, .09f, 2.9f, gold);
        }
    });
    good("sack", 34, 124, [](Site& s) {
        Paint c = P(Plain, 0xB98E58);
        s.ball(0, 0, .95f, 1.25f, c, .85f);
        s.round(0, 0, 1.8f, .5f, .42f, .3f, c);
        s.round(0, 0, 2.0f, .34f, .75f, .55f, c);
        s.round(0, 0, 1.95f, .47f, .47f, .16f, P(Plain, 0x8E2E2A));
        for (int i = 0; i < 7; i++) s.round(1.0f + hash(i, 1) * .9f, .8f + hash(i, 2) * .8f, 0, .36f, .36f, .14f, gold);
        s.round(.62f, .95f, .85f, .01f, .01f, .01f, gold);
    });
    good("anvil", 34, 118, [](Site& s) {
        Paint b = P(Metal, 0x7A8494);
        s.box(0, 0, 0, 2.0f, 1.2f, .42f, b);
        s.box(0, 0, .42f, 1.0f, .8f, .8f, b);
        s.box(.1f, 0, 1.2f, 2.7f, 1.1f, .62f, b);
        s.round(-1.5f, 0, 1.35f, .1f, .1f, .1f, b);
        s.box(.2f, .1f, 1.85f, .35f, .3f, .3f, wood);
        s.box(.5f, .4f, 2.0f, 2.2f, .2f, .2f, wood, .5f);
        s.box(-.35f, -.05f, 1.85f, .6f, 1.1f, .6f, P(Metal, 0xB8C2CE), .5f);
    });
    good("orb", 38, 128, [](Site& s) {
        s.round(0, 0, 0, .95f, .6f, .5f, gold);
        Paint g = P(Metal, 0x7A3AD8);
        g.b = g.a;
        s.ball(0, 0, 1.55f, 1.15f, g);
        s.ball(-.3f, .8f, 2.0f, .2f, P(Glow, 0xF0D8FF));
        for (int i = 0; i < 5; i++)
            s.ball(hash(i, 1) * 1.2f - .1f, .7f + hash(i, 3) * .3f, 1.1f + hash(i, 2) * .9f, .06f, P(Glow, 0xE8C8FF));
    });
    uint32_t gems[] = {0xE0302A, 0x2F7FE8, 0x35B84A, 0xE8A828, 0xB048E0, 0x38C8D8, 0xE8E8F0, 0xE8602A};
    for (int i = 0; i < 8; i++)
        for (int l = 0; l < 3; l++) {
            uint32_t c = gems[i];
            good(("stone" + std::to_string(i + 1) + char('a' + l)).c_str(), 40, 124, [c, l](Site& s) {
                Paint g = P(Metal, c);
                if (l == 0) {
                    s.ball(0, 0, 1.0f, 1.25f, g, .8f);
                } else if (l == 1)
                    s.crystal(0, 0, -.3f, 1.25f, g);
                else {
                    s.crystal(0, 0, -.1f, 1.15f, g);
                    for (int k = 0; k < 12; k++)
                        s.ball(std::cos(k * .5236f) * 1.3f, std::sin(k * .5236f) * 1.3f, .3f, .17f, gold);
                    s.round(0, 0, 0, 1.35f, 1.2f, .25f, gold);
                }
                s.ball(-.25f, .72f, l == 2 ? 2.0f : 1.45f, .12f, P(Glow, 0xFFFFFF));
            });
        }
    // ---- materials of the workshop, four grades each ----
    static const uint32_t bars[] = {0xB87333, 0xAEB8C2, 0xE8C060, 0x8A6AE0},
                          cloths[] = {0xB89A70, 0x4E8E5A, 0x3F74B8, 0xB04A8A},
                          ores[] = {0xA0643A, 0x7A8A98, 0x4AB0C8, 0xC05AE0},
                          hides[] = {0x9A6A42, 0x6E4A34, 0x4E5A40, 0x5A3A60};
    for (int q = 0; q < 4; q++) {
        const std::string grade = std::to_string(q + 1);
        good(("ingot" + grade).c_str(), 33, 116, [q](Site& s) {
            const Paint b = P(Metal, bars[q]);
            for (int i = 0; i < 3; i++) s.hip(-1.2f + float(i) * 1.2f, .3f, 0, .95f, 2.6f, .62f, .62f, 2.2f, b);
            for (int i = 0; i < 2; i++) s.hip(-.6f + float(i) * 1.2f, .2f, .62f, .95f, 2.6f, .62f, .62f, 2.2f, b);
            s.hip(0, .1f, 1.24f, .95f, 2.6f, .62f, .62f, 2.2f, b);
        });
        good(("cloth" + grade).c_str(), 34, 122, [q](Site& s) {
            const Paint c = P(Plain, cloths[q]), band = P(Metal, 0xE8A92E);
            for (int i = 0; i < 3; i++) {
                const float x = -1.0f + float(i) * 1.0f, z = i == 1 ? .85f : 0;
                for (int k = 0; k < 22; k++) s.ball(x * .7f, -1.5f + float(k) * .14f, .55f + z, .56f, c);
                for (float y : {-.8f, .8f}) s.ball(x * .7f, y, .55f + z, .6f, band, 1);
            }
        });
        good(("ore" + grade).c_str(), 34, 116, [q](Site& s) {
            const Paint vein = P(Glow, ores[q]), rock = P(Rock, 0x7E766C, 0x8E867A);
            s.rock(-.5f, -.4f, 0, 1.5f, 1.8f, 3 + q, rock);
            s.rock(1.1f, .3f, 0, 1.1f, 1.2f, 8 + q, rock);
            s.rock(-.3f, 1.3f, 0, .9f, .8f, 12 + q, rock);
            for (int i = 0; i < 9; i++)
                s.crystal(-1.0f + hash(i, q) * 2.4f, .5f + hash(i, q, 1) * 1.3f, .2f + hash(i, q, 2) * .7f,
                          .26f + .2f * hash(i, q, 3), vein);
        });
        good(("hide" + grade).c_str(), 34, 118, [q](Site& s) {
            const Paint h = P(Plain, hides[q]), cord = P(Plain, 0xE0C890);
            for (int i = 0; i < 4; i++)
                s.hip(.05f * float(i), 0, float(i) * .34f, 2.9f - .1f * float(i), 2.3f, .34f, 2.6f, 2.0f, h,
                      .06f * float(i));
            s.box(0, 0, 0, 3.0f, .2f, 1.42f, cord);
            s.box(0, 0, 0, .2f, 2.4f, 1.42f, cord);
            s.ball(0, 0, 1.5f, .26f, cord);
        });
        good(("dust" + grade).c_str(), 36, 126, [q](Site& s) {
            s.round(0, 0, 0, 1.2f, 1.35f, .9f, P(Plain, hides[(q + 1) % 4]));
            s.round(0, 0, .9f, 1.35f, .55f, .8f, P(Plain, hides[(q + 1) % 4]));
            s.round(0, 0, 1.65f, .6f, .6f, .14f, P(Metal, 0xE8A92E));
            s.round(0, 0, 1.78f, .5f, .95f, .4f, P(Plain, hides[(q + 1) % 4]));
            for (int i = 0; i < 12; i++)
                s.ball(std::cos(float(i)) * .6f, std::sin(float(i)) * .6f, 2.15f, .24f, P(Glow, ores[q]));
        });
        good(("plank" + grade).c_str(), 33, 116, [q](Site& s) {
            static const uint32_t woods[] = {0xB08050, 0x8A5A32, 0x5E3A2A, 0x9AA0A8};
            for (int i = 0; i < 5; i++)
                s.box(-.2f + .1f * float(i % 2), -1.1f + float(i % 3) * 1.0f, i < 3 ? 0 : .4f, 3.2f, .85f, .36f,
                      P(Plank, woods[q], 0x3A2414, .5f), .05f * float(i));
        });
    }
}

}  // namespace art
