// What stands in the wilds of the world map: trees of cold and dry lands, and what is left of those who came there.
#include "Site.h"

namespace art {

using namespace masonry;

void wildPlans(Plans& m) {
    static const Paint snow = P(Plain, 0xF2F7FA);
    m["d_snowpines"] = {240, 230, 22, 120, 170, [](Site& s) {
                            s.k.pine = P(Leaf, 0x1C4034, 0xAEC4CA, .9f);
                            s.tree(0, 0, 1.35f, 1, true);
                            s.tree(2, -1.6f, 1.6f, 1, true);
                            s.tree(-2, 1.8f, 1.15f, 1, true);
                            s.tree(-1.4f, -2.6f, 1.2f, 2, true);
                        }};
    m["d_snowrocks"] = {200, 130, 22, 100, 88, [](Site& s) {
                            s.rock(0, 0, 0, 1.7f, 1.7f, 3, P(Rock, 0x8C96A4, 0xF2F7FA));
                            s.rock(1.9f, -1.1f, 0, 1.1f, 1.0f, 7, P(Rock, 0x8C96A4, 0xF2F7FA));
                            s.ball(-1.6f, 1.2f, 0, 1.1f, snow, .5f);
                        }};
    m["d_drytrees"] = {220, 170, 22, 110, 122, [](Site& s) {  // flat crowns of the steppe
                           const Paint leaf = P(Leaf, 0x6E7434, 0xA8A04C);
                           for (int t = 0; t < 2; t++) {
                               const float x = t ? 2 : -1, y = t ? -1.6f : .8f, k = t ? .8f : 1.1f;
                               s.round(x, y, 0, .2f * k, .12f * k, 2.3f * k, s.k.plank);
                               for (int i = 0; i < 8; i++)
                                   s.ball(x + std::cos(i * .8f) * 1.1f * k, y + std::sin(i * .8f) * 1.1f * k,
                                          (2.4f + .25f * hash(i, t)) * k, .72f * k, leaf, .45f);
                           }
                           for (int i = 0; i < 3; i++) s.ball(-2.6f + i * 1.7f, 2.6f - i * .3f, .2f, .4f, leaf);
                       }};
    m["d_deadtrees"] = {220, 190, 22, 110, 142, [](Site& s) {
                            const Paint bark = P(Plain, 0x3A3034);
                            for (int t = 0; t < 3; t++) {
                                const float x = 2.1f * (t - 1), y = -1.5f * (t - 1), k = t == 1 ? 1.3f : .95f;
                                s.round(x, y, 0, .22f * k, .1f * k, 2.4f * k, bark);
                                for (int i = 0; i < 6; i++)
                                    for (int j = 0; j < 16; j++) {
                                        const float a = i * 1.1f + t, far = j * .075f * k;
                                        s.ball(x + std::cos(a) * far, y + std::sin(a) * far,
                                               (1.2f + i * .22f) * k + far * (.7f + .06f * j), (.1f - j * .005f) * k,
                                               bark);
                                    }
                            }
                        }};
    m["d_bushes"] = {180, 110, 20, 90, 70, [](Site& s) {
                         for (int i = 0; i < 4; i++)
                             s.bush(-2.2f + 1.3f * i, 1.6f - 1.1f * i, .6f + .5f * hash(i, 2), i);
                         const uint32_t bloom[] = {0xF2C23C, 0xF4F0E4, 0xE0604C};
                         for (int i = 0; i < 14; i++)
                             s.ball(-2.6f + .42f * i, 2.6f - .36f * i + hash(i, 4), .14f, .12f, P(Plain, bloom[i % 3]));
                     }};
    m["d_embers"] = {200, 130, 22, 100, 88, [](Site& s) {
                         for (int i = 0; i < 3; i++)
                             s.rock(-1.5f + 1.5f * i, .9f - i, 0, 1.2f, 1.5f + .5f * i, 5 + i,
                                    P(Rock, 0x4E4850, 0x3A343C));
                         for (int i = 0; i < 6; i++)
                             s.ball(-1.8f + .8f * i, 2.2f - .7f * i, 0, .22f + .12f * hash(i, 2), P(Glow, 0xE05A1C));
                     }};
    m["d_watchtower"] = {
        200, 230, 15, 100, 176, [](Site& s) {  // nobody has kept watch here for long
            auto& k = s.k;
            s.ground(0, 0, 5, 5, k.earth);
            s.round(0, 0, 0, 2.1f, 1.8f, 1.2f, k.stone2);
            s.round(0, 0, 1.2f, 1.7f, 1.6f, 6.2f, k.stone.windows(3.4f, 3.4f, .5f, 1.2f, 1, 2, 0).doors(1.2f, 3));
            for (int i = 0; i < 7; i++)
                s.box(std::cos(i * .9f) * 1.5f, std::sin(i * .9f) * 1.5f, 7.3f, .7f, .5f, .4f + 1.5f * hash(i, 3),
                      k.stone, i * .9f + 1.57f);
            for (int i = 0; i < 6; i++)
                s.rock(2.2f + hash(i, 1) * 1.8f, 2.6f - 1.1f * i, 0, .45f + .3f * hash(i, 5), .5f, i, k.rock);
            s.bush(-2.8f, 1.6f, 1, 4);
            s.tree(-3.2f, -2, .9f, 3);
        }};
    m["d_stones"] = {230, 160, 17, 115, 104, [](Site& s) {  // a ring that was here before all peoples
                         for (int i = 0; i < 8; i++) {
                             const float a = i * .785f, x = std::cos(a) * 3.6f, y = std::sin(a) * 3.6f;
                             s.hip(x, y, 0, 1.1f, .7f, 2.6f + 1.1f * hash(i, 3), .7f, .45f, s.k.rock, a + 1.57f);
                         }
                         s.box(0, 0, 0, 1.7f, 1.3f, .8f, s.k.rock, .4f);
                         s.crystal(0, 0, .9f, .5f, s.k.glow);
                     }};
    m["d_bones"] = {240, 160, 17, 120, 104, [](Site& s) {  // of something that nobody wants to meet
                        const Paint bone = P(Plain, 0xD8CDB0);
                        for (int i = 0; i < 7; i++)
                            for (int side : {-1, 1})
                                for (int k = 0; k < 9; k++) {
                                    const float a = k * .19f, r = 2.2f - .16f * std::abs(i - 2);
                                    s.ball(-4 + 1.3f * i, side * std::cos(a) * r, std::sin(a) * r * 1.35f,
                                           .2f - .008f * k, bone);
                                }
                        for (int i = 0; i < 16; i++) s.ball(-4.6f + .62f * i, 0, .25f, .3f, bone);
                        s.ball(5.9f, 0, .7f, 1.1f, bone, .8f);
                        for (int side : {-1, 1}) {
                            s.ball(6.6f, .45f * side, .95f, .3f, P(Plain, 0x2A2420));
                            for (int k = 0; k < 6; k++)
                                s.ball(5.4f - .25f * k, side * (.8f + .22f * k), 1.3f + .3f * k, .2f - .025f * k, bone);
                        }
                    }};
    m["d_boat"] = {180, 130, 17, 90, 96, [](Site& s) {
                       const Paint wood = s.k.plank;
                       for (int i = 0; i < 9; i++) {
                           const float x = -2.2f + .55f * i, w = .9f - .055f * (i - 4) * (i - 4);
                           for (int side : {-1, 1})
                               s.box(x, side * w, 0, .6f, .16f, .62f, wood, side * -.03f * (i - 4));
                           s.box(x, 0, 0, .6f, 2 * w, .1f, wood);
                       }
                       s.round(.2f, 0, .1f, .09f, .06f, 4.2f, wood);
                       s.hip(.2f, .1f, 1, 2.6f, .14f, 2.9f, .4f, .1f, P(Cloth, 0xE9DFC4, 0xD8CBA8), 0);
                   }};
    m["d_brokenbridge"] = {
        440, 300, 26, 220, 180, [](Site& s) {  // stands on both banks; its middle has fallen
            auto& k = s.k;
            for (int side : {-1, 1}) {
                for (int i = 0; i < 3; i++) {
                    const float x = side * (8.2f - 2.3f * i);
                    s.box(x, 0, 0, 1.1f, 2.7f, 1.9f, k.stone2);
                    s.box(x - side * .4f, 0, 1.9f, 2.4f, 3, .5f, k.stone);
                    for (float edge : {-1.4f, 1.4f})
                        s.box(x - side * .4f, edge, 2.4f, 2.4f, .3f, .35f + .5f * hash(i, side + 3), k.stone);
                }
                for (int i = 0; i < 5; i++)
                    s.box(side * (2.1f + .8f * hash(i, side + 5)), -1.2f + .6f * i, 1.9f, 1.1f, .6f, .5f, k.stone,
                          .1f * i);
            }
            for (int i = 0; i < 6; i++)
                s.rock(-1.8f + .7f * i, 1.2f - hash(i, 7) * 2.4f, 0, .5f + .3f * hash(i, 2), .6f, i, k.rock);
        }};
    m["d_ropebridge"] = {440, 300, 26, 220, 180, [](Site& s) {  // hangs between two rocks
                             auto& k = s.k;
                             const Paint rope = P(Plain, 0x6A5232);
                             const auto sag = [](float x) { return 1.5f + 1.3f * x * x / 64; };
                             for (float x = -8; x <= 8; x += .42f)
                                 s.box(x, 0, sag(x), .3f, 1.7f, .12f, k.plank, .05f * hash(int(x * 9), 1));
                             for (float edge : {-.9f, .9f}) {
                                 for (float x = -8; x <= 8; x += .2f) s.ball(x, edge, sag(x) + 1, .09f, rope);
                                 for (float x = -7.6f; x <= 8; x += 1.9f) s.round(x, edge, sag(x), .05f, .05f, 1, rope);
                                 for (int side : {-1, 1}) s.round(side * 8.2f, edge, 0, .24f, .2f, 4.4f, k.plank);
                             }
                             for (int side : {-1, 1}) s.rock(side * 9, 0, 0, 1.6f, 2.4f, 3 + side, k.rock);
                         }};
    m["d_skerry"] = {200, 130, 20, 100, 84, [](Site& s) {
                         s.rock(0, 0, 0, 1.5f, 1.3f, 3, s.k.rock);
                         s.rock(1.8f, -1.3f, 0, .9f, .7f, 7, s.k.rock);
                         s.tree(-.1f, -.2f, .8f, 1, true);
                     }};
    m["d_reeds"] = {150, 80, 14, 75, 52, [](Site& s) {
                        for (int i = 0; i < 60; i++) {
                            const float x = (hash(i, 1) - .5f) * 6, y = -x * .5f + (hash(i, 2) - .5f) * 2.4f,
                                        h = 1 + hash(i, 3);
                            s.round(x, y, 0, .07f, .02f, h, P(Plain, i % 3 ? 0x7C9440 : 0xA4A858));
                            if (i % 5 == 0) s.round(x, y, h, .1f, .1f, .4f, P(Plain, 0x6A4426));
                        }
                        s.rock(2.4f, .6f, 0, .6f, .4f, 4, s.k.rock);
                    }};
}

}  // namespace art
