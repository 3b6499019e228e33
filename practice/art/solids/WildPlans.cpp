// What stands in the wilds of the world map: trees of cold and dry lands, and what is left of those who came there.
#include "Site.h"

namespace art {

using namespace masonry;

void wildPlans(Plans& m) {
    m["d_snowpines"] = {240, 230, 22, 120, 170, [](Site& s) {
                            s.k.pine = P(Leaf, 0x1F4A3A, 0x47705C, .7f);
                            s.k.pine.snow = .95f;
                            s.tree(0, 0, 1.35f, 1, true);
                            s.tree(2, -1.6f, 1.6f, 1, true);
                            s.tree(-2, 1.8f, 1.15f, 1, true);
                            s.tree(-1.4f, -2.6f, 1.2f, 2, true);
                        }};
    m["d_snowrocks"] = {200, 130, 22, 100, 88, [](Site& s) {
                            Paint rock = P(Rock, 0x7E8896, 0x98A2B0);
                            rock.snow = 1;
                            s.rock(0, 0, 0, 1.7f, 1.7f, 3, rock);
                            s.rock(1.9f, -1.1f, 0, 1.1f, 1.0f, 7, rock);
                            s.rock(-1.6f, 1.5f, 0, .9f, .7f, 12, rock);
                            s.rock(-2.6f, .6f, 0, .5f, .4f, 5, rock);
                        }};
    m["d_drytrees"] = {220, 170, 22, 110, 122, [](Site& s) {  // flat crowns of the steppe
                           const Paint leaf = P(Leaf, 0x6E7434, 0xA8A04C);
                           for (int t = 0; t < 2; t++) {
                               const float x = t ? 2 : -1, y = t ? -1.6f : .8f, k = t ? .8f : 1.1f;
                               s.round(x, y, 0, .2f * k, .12f * k, 2.3f * k, s.k.plank);
                               s.ball(x, y, 2.6f * k, .9f * k, leaf, .5f);
                               for (int i = 0; i < 8; i++)
                                   s.ball(x + std::cos(i * .8f) * 1.1f * k, y + std::sin(i * .8f) * 1.1f * k,
                                          (2.3f + .25f * hash(i, t)) * k, .72f * k, leaf, .45f);
                           }
                           for (int i = 0; i < 4; i++)
                               s.ball(-2.4f + i * 1.3f, 2.2f - 1.4f * hash(i, 6), .15f, .3f + .15f * hash(i, 7), leaf);
                       }};
    m["d_deadtrees"] = {
        220, 190, 22, 110, 142, [](Site& s) {
            const Paint bark = P(Plain, 0x3A3034);
            for (int t = 0; t < 3; t++) {
                const float x = 2.1f * (t - 1), y = -1.5f * (t - 1), k = t == 1 ? 1.3f : .95f;
                s.round(x, y, 0, .22f * k, .1f * k, 2.4f * k, bark);
                for (int i = 0; i < 7; i++) {
                    const float a = i * 2.4f + t, out = (1.15f - .1f * i) * k, low = (1.1f + .2f * i) * k;
                    const V fork{x + std::cos(a) * out * .55f, y + std::sin(a) * out * .55f, low + .6f * k};
                    const V tip{x + std::cos(a) * out, y + std::sin(a) * out, low + 1.5f * k};
                    s.limb({x, y, low}, tip, .1f * k, .035f, bark, {0, 0, -.12f});
                    s.limb(fork, fork + V{std::cos(a + 1) * .5f, std::sin(a + 1) * .5f, .6f} * k, .06f * k, .03f, bark);
                }
            }
        }};
    m["d_bushes"] = {
        180, 110, 20, 90, 70, [](Site& s) {
            const V places[] = {{-1.9f, .7f, .9f}, {-.6f, -.9f, 1.15f}, {.9f, .4f, .8f}, {2.1f, -1.3f, .7f}};
            for (int i = 0; i < 4; i++) s.bush(places[i].x, places[i].y, places[i].z, i);
            const uint32_t bloom[] = {0xF2C23C, 0xF4F0E4, 0xE0604C};
            for (int i = 0; i < 15; i++) {  // in three patches, each of its own colour
                const float x = -2.2f + 2 * (i % 3) + 1.1f * hash(i, 4), y = 1.9f - 1.1f * (i % 3) + hash(i, 5);
                s.round(x, y, 0, .03f, .03f, .22f, s.k.leaf);
                s.ball(x, y, .26f, .1f, P(Plain, bloom[i % 3]));
            }
        }};
    m["d_embers"] = {
        200, 130, 22, 100, 88, [](Site& s) {  // rocks over a crack that still glows
            const Paint rock = P(Rock, 0x4E4850, 0x5E5458), fire = P(Glow, 0xE8641C);
            const V places[] = {{-1.7f, 1.0f, .9f}, {0, -.8f, 1.6f}, {1.9f, -1.2f, 1.1f}, {1.2f, 1.1f, .5f}};
            for (int i = 0; i < 4; i++)
                s.rock(places[i].x, places[i].y, 0, places[i].z, places[i].z * 1.1f, 3 + 4 * i, rock);
            for (int i = 0; i < 60; i++) {
                const float along = i / 59.f, x = -3.2f + 6.2f * along,
                            y = 1.9f - 1.8f * along + .5f * noise(along * 7, 1), r = .05f + .15f * hash(i, 3);
                s.round(x, y, 0, r, r, .04f, fire);
            }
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
    m["d_bones"] = {
        240, 160, 17, 120, 104, [](Site& s) {  // of something that nobody wants to meet
            const Paint bone = P(Plain, 0xD8CDB0), hollow = P(Plain, 0x2A2420);
            for (int i = 0; i < 7; i++) {
                const float x = -3.6f + 1.15f * i, wide = 1.9f - .22f * std::abs(i - 3), high = 1.2f * wide;
                for (int side : {-1, 1})
                    s.limb({x, 0, high}, {x + .3f, side * wide * .8f, 0}, .17f, .08f, bone,
                           {0, side * wide * .55f, high * .25f});
            }
            s.limb({-6.4f, .7f, .1f}, {-3.6f, 0, 1.6f}, .08f, .22f, bone, {0, .4f, -.5f});
            s.limb({-3.6f, 0, 1.6f}, {4.0f, 0, 1.3f}, .22f, .26f, bone, {0, 0, .8f});
            s.ball(5.0f, 0, .9f, .95f, bone, .85f);
            s.ball(5.9f, 0, .55f, .65f, bone, .7f);
            for (int side : {-1, 1}) {
                s.ball(5.7f, .5f * side, 1.1f, .2f, hollow);
                s.limb({4.7f, .7f * side, 1.4f}, {3.6f, 1.5f * side, 2.7f}, .22f, .05f, bone, {-.3f, .3f * side, -.2f});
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
