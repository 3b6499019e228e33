// A building site: materials of both peoples and the parts from which buildings, trees and goods are put together.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "Masonry.h"

namespace art {

using namespace masonry;

// One set of materials for each people; the same plans give two cities.
struct Materials {
    bool dark = false;
    Paint stone, stone2, plaster, plank, roof, roof2, gold, cloth, cloth2, thatch, earth, pave, rock, leaf, pine, glow,
        iron;
};
inline Paint P(Material m, uint32_t a, uint32_t b = 0x2A241E, float s = 1) {
    Paint p;
    p.m = m;
    p.a = rgb(a);
    p.b = rgb(b);
    p.s = s;
    return p;
}

inline Materials human() {
    Materials k;
    k.stone = P(Stone, 0xB4AA9C, 0x4E463E);
    k.stone2 = P(Stone, 0x8F877E, 0x3E3934);
    k.plaster = P(Plaster, 0xDCCBA8, 0x50331F);
    k.plank = P(Plank, 0x9A6B40, 0x4A2F1A);
    k.roof = P(Tile, 0x34668F);
    k.roof2 = P(Tile, 0x9C4630);
    k.gold = P(Metal, 0xD99E3C);
    k.cloth = P(Cloth, 0xC23A2E, 0xF0D9A0);
    k.cloth2 = P(Cloth, 0x2F6FB5, 0xE8DDC0);
    k.thatch = P(Thatch, 0xB8934E);
    k.earth = P(Earth, 0x64823A, 0x9C835A);
    k.pave = P(Pave, 0xA39883, 0x5C5B40);
    k.rock = P(Rock, 0x9A9388, 0x7F9A50);
    k.leaf = P(Leaf, 0x3E6E2A, 0x84A03C);
    k.pine = P(Leaf, 0x1F4A30, 0x4A7A48, .7f);
    k.glow = P(Glow, 0x6FD8FF);
    k.iron = P(Metal, 0x6A6F78);
    return k;
}
inline Materials undead() {
    Materials k;
    k.dark = true;
    k.stone = P(Stone, 0x8A8699, 0x2E2A3A);
    k.stone2 = P(Stone, 0x6C6880, 0x25212F);
    k.plaster = P(Plaster, 0x9C95A0, 0x332A38);
    k.plank = P(Plank, 0x6A5560, 0x2A2028);
    k.roof = P(Tile, 0x5A4A86);
    k.roof2 = P(Tile, 0x3C6B66);
    k.gold = P(Metal, 0xC9C2A0);
    k.cloth = P(Cloth, 0x6A3A8C, 0xB9B090);
    k.cloth2 = P(Cloth, 0x2F7A6A, 0xA8A890);
    k.thatch = P(Thatch, 0x7A7080);
    k.earth = P(Earth, 0x5C6650, 0x6E6570);
    k.pave = P(Pave, 0x7C788A, 0x3C4038);
    k.rock = P(Rock, 0x716E80, 0x4E5C50);
    k.leaf = P(Leaf, 0x4E5F4A, 0x7E6F86);
    k.pine = P(Leaf, 0x34504C, 0x5A6A66, .7f);
    k.glow = P(Glow, 0x6CFFB0);
    k.iron = P(Metal, 0x5A5C6A);
    for (Paint* p : {&k.stone, &k.stone2, &k.plaster, &k.plank}) p->lit = rgb(0x7CFFB8) * 1.5f;
    return k;
}

struct Site : Scene {
    Materials k;
    explicit Site(const Materials& kit) : k(kit) {
        if (k.dark) {
            sun = rgb(0xD8D2FF) * 1.9f;
            sky = rgb(0x8F9AD8) * 1.0f;
            bounce = rgb(0x6A8A78) * .5f;
        }
    }
    void ground(float cx, float cy, float rx, float ry, const Paint& p) {
        padCx = cx, padCy = cy, padX = rx, padY = ry, pad = p;
    }
    void flag(float x, float y, float z, float h, const Paint& c, float w = 1.3f) {
        round(x, y, z, .06f, .05f, h, k.iron);
        ball(x, y, z + h, .13f, k.gold);
        // the cloth hangs along the screen, in three folds
        for (int i = 0; i < 3; i++) {
            float s = w / 3;
            box(x + (i + .5f) * s * .72f, y - (i + .5f) * s * .72f + (i == 1 ? .1f : 0), z + h - 1.05f + i * .06f,
                s * 1.05f, .05f, .95f - i * .17f, Paint(c).size(9), -.785f + (i == 1 ? .28f : -.2f));
        }
    }
    void banner(float x, float y, float z, float w, float h, int face, const Paint& c) {  // hangs on a wall
        if (face == 2) {
            box(x, y, z, w, .07f, h, Paint(c).size(9));
            box(x, y + .03f, z + h * .42f, w * .42f, .07f, w * .42f, k.gold);
            box(x, y + .02f, z + h, w * 1.15f, .12f, .1f, k.gold);
        } else {
            box(x, y, z, .07f, w, h, Paint(c).size(9));
            box(x + .03f, y, z + h * .42f, .07f, w * .42f, w * .42f, k.gold);
            box(x + .02f, y, z + h, .12f, w * 1.15f, .1f, k.gold);
        }
    }
    void teeth(float x0, float y0, float x1, float y1, float z, float t = .4f, float step = .95f) {
        float dx = x1 - x0, dy = y1 - y0, l = std::sqrt(dx * dx + dy * dy);
        int n = std::max(1, int(l / step));
        for (int i = 0; i < n; i++) {
            float f = (i + .5f) / n;
            box(x0 + dx * f, y0 + dy * f, z, .52f, t, .62f, k.stone, std::atan2(dy, dx));
        }
    }
    void ringTeeth(float x, float y, float r, float z, int n) {
        for (int i = 0; i < n; i++) {
            float a = 6.2832f * i / n;
            box(x + std::cos(a) * r, y + std::sin(a) * r, z, .5f, .36f, .6f, k.stone, a + 1.5708f);
        }
    }
    // round tower; roof: 0 battlements, 1 pointed roof, 2 both
    void tower(float x, float y, float r, float h, int roof, const Paint& tiles, float z = 0, int rows = 2) {
        if (z == 0) round(x, y, 0, r * 1.22f, r, h * .16f, k.stone2);
        round(x, y, z, r, r * .97f, h, k.stone.windows(2.1f * r, h * .36f, r * .36f, r * .78f, rows, h * .3f, .75f));
        round(x, y, z + h - .2f, r * .97f, r * 1.22f, .55f, k.stone2);
        round(x, y, z + h + .35f, r * 1.22f, r * 1.22f, .5f, k.stone);
        if (roof != 1) ringTeeth(x, y, r * 1.08f, z + h + .85f, std::max(7, int(r * 5)));
        if (roof) {
            float b = roof == 2 ? r * .86f : r * 1.42f, z0 = z + h + (roof == 2 ? 1.9f : .85f);
            if (roof == 2) round(x, y, z + h + .85f, r * .72f, r * .72f, 1.1f, k.stone);
            round(x, y, z0, b, 0, b * 2.15f, tiles);
            round(x, y, z0 - .12f, b * .93f, b * 1.0f, .16f, k.plank);
            round(x, y, z0 + b * 2.0f, .14f, .02f, .9f, k.gold);
            ball(x, y, z0 + b * 2.13f, .2f, k.gold);
        }
    }
    void wall(float x0, float y0, float x1, float y1, float h, float t = 1.0f, bool fancy = true) {
        float dx = x1 - x0, dy = y1 - y0, l = std::sqrt(dx * dx + dy * dy), a = std::atan2(dy, dx), mx = (x0 + x1) / 2,
              my = (y0 + y1) / 2;
        box(mx, my, 0, l, t * 1.3f, h * .16f, k.stone2, a);
        box(mx, my, 0, l, t, h, fancy ? k.stone.windows(2.8f, h * .45f, .22f, .8f, 1, 2, 0) : k.stone, a);
        box(mx, my, h - .25f, l, t * 1.25f, .3f, k.stone2, a);
        float nx = -dy / l * t * .5f, ny = dx / l * t * .5f;
        teeth(x0 + nx, y0 + ny, x1 + nx, y1 + ny, h + .05f);
        teeth(x0 - nx, y0 - ny, x1 - nx, y1 - ny, h + .05f);
    }
    // walls with a gable roof; axis 0 = ridge along x
    void house(float x, float y, float w, float d, float h, float rh, int axis, const Paint& body, const Paint& tiles,
               float z = 0, float over = .45f) {
        if (z == 0) box(x, y, 0, w + .25f, d + .25f, .5f, Paint(k.stone2));
        box(x, y, z, w, d, h, body);
        Paint top = body;
        top.winStep = 0, top.door = 0;
        gable(x, y, z + h, w, d, rh * .94f, axis, top);
        // two slabs make the roof, so that the gable end stays visible
        float half = (axis ? w : d) / 2, run = half + over, t = .22f, sl = rh / half;
        for (int s : {-1, 1}) {
            std::vector<std::pair<V, float>> pl;
            float len = (axis ? d : w) / 2 + over;
            V n = axis ? V{s * rh, 0, half} : V{0, s * rh, half};
            float top_ = half * (rh + t), bot = half * rh;
            pl = {{n, top_},
                  {n * -1, -bot},
                  {axis ? V{float(-s), 0, 0} : V{0, float(-s), 0}, 0},
                  {axis ? V{float(s), 0, 0} : V{0, float(s), 0}, run},
                  {axis ? V{0, 1, 0} : V{1, 0, 0}, len},
                  {axis ? V{0, -1, 0} : V{-1, 0, 0}, len}};
            float low = over * sl;
            Shape& q = poly({x, y, z + h - low}, 0, {}, axis ? V{run, len, 0} : V{len, run, 0}, rh + t + low, tiles);
            q.np = 6;
            for (int i = 0; i < 6; i++) {
                float l = std::sqrt(dot(pl[i].first, pl[i].first));
                q.pn[i] = pl[i].first * (1 / l);
                q.pd[i] = pl[i].second / l + q.pn[i].z * low;
            }
        }
        if (axis)
            box(x, y, z + h + rh + .04f, .26f, d + over * 2, .24f, Paint(k.plank));
        else
            box(x, y, z + h + rh + .04f, w + over * 2, .26f, .24f, Paint(k.plank));
    }
    void chimney(float x, float y, float z, float h) {
        box(x, y, z, .7f, .7f, h, k.stone2);
        box(x, y, z + h, .9f, .9f, .2f, k.stone);
    }
    void tree(float x, float y, float s, int seed, bool pine = false) {
        if (pine) {
            round(x, y, 0, .16f * s, .1f * s, 1.0f * s, k.plank);
            for (int i = 0; i < 4; i++)
                round(x, y, (.6f + i * .85f) * s, (1.25f - i * .28f) * s, .12f * s, 1.45f * s, k.pine);
            return;
        }
        round(x, y, 0, .2f * s, .13f * s, 1.5f * s, k.plank);
        if (k.dark) {
            for (int i = 0; i < 5; i++) {
                float a = i * 1.3f + seed;
                for (int j = 1; j < 5; j++)
                    ball(x + std::cos(a) * j * .24f * s, y + std::sin(a) * j * .24f * s,
                         (1.3f + j * .36f + i * .08f) * s, (.13f - j * .02f) * s, k.plank);
            }
            return;
        }
        for (int i = 0; i < 9; i++) {
            float a = i * 2.4f + seed, r = (i ? .62f : 0) * s;
            ball(x + std::cos(a) * r, y + std::sin(a) * r, (1.95f + hash(i, seed) * .95f) * s,
                 (.62f + .2f * hash(i, seed, 2)) * s, Paint(k.leaf).size(s));
        }
    }
    // A branch, a rib, a horn: runs from one place to the other, thinner all the way; `bend` is how far its middle lies
    // aside.
    void limb(V from, V to, float thick, float thin, const Paint& p, V bend = {}) {
        const V way = to - from;
        const int beads = 2 + int(std::sqrt(dot(way, way) + 2 * dot(bend, bend)) / (.3f * thin));
        for (int i = 0; i < beads; i++) {
            const float t = float(i) / float(beads - 1);
            const V at = from + way * t + bend * (4 * t * (1 - t));
            ball(at.x, at.y, at.z, thick + (thin - thick) * t, p);
        }
    }
    void bush(float x, float y, float s, int seed) {
        for (int i = 0; i < 3; i++)
            ball(x + hash(i, seed) * s, y + hash(i, seed, 1) * s, .3f * s, .5f * s, Paint(k.leaf).size(.7f));
    }
    void barrel(float x, float y, float z = 0) {
        round(x, y, z, .34f, .4f, .45f, Paint(k.plank).size(.6f));
        round(x, y, z + .45f, .4f, .33f, .45f, Paint(k.plank).size(.6f));
        round(x, y, z + .3f, .41f, .41f, .08f, k.iron);
    }
    void crate(float x, float y, float s = .8f, float z = 0, float t = .2f) {
        box(x, y, z, s, s, s, Paint(k.plank).size(.7f), t);
        box(x, y, z + s * .42f, s * 1.05f, s * 1.05f, s * .14f, Paint(k.plank).tint(rgb(0x5A3A22)), t);
    }
    void sack(float x, float y) { ball(x, y, .28f, .36f, P(Plain, k.dark ? 0x8A8278 : 0xCDB488), .85f); }
    void rack(float x, float y) {
        box(x, y, .9f, 1.8f, .1f, .12f, k.plank);
        for (int i = -2; i <= 2; i++) {
            box(x + i * .36f, y + .08f, 0, .07f, .07f, 1.9f, k.plank);
            hip(x + i * .36f, y + .08f, 1.9f, .16f, .08f, .45f, 0, 0, k.iron);
        }
    }
    void target(float x, float y) {
        round(x, y, 0, .07f, .07f, 1.3f, k.plank);
        box(x, y, 1.0f, 1.0f, .14f, 1.1f, P(Plain, 0xE9DDBB), 0);
        box(x, y + .06f, 1.25f, .55f, .1f, .6f, P(Plain, 0xC0392B), 0);
    }
    void lamp(float x, float y, float h = 2.2f) {
        round(x, y, 0, .1f, .07f, h, k.iron);
        ball(x, y, h + .15f, .26f, P(Glow, k.dark ? 0x8CFFC0 : 0xFFC25A));
    }
    void crystal(float x, float y, float z, float s, const Paint& g) {
        constexpr int kSides = 6;
        std::vector<std::pair<V, float>> facets;
        for (int i = 0; i < kSides; i++) {  // those below lie between those above
            const float low = 6.2832f * i / kSides, high = low + 3.1416f / kSides;
            facets.push_back({{std::cos(low), std::sin(low), -.35f}, .24f * s});
            facets.push_back({{std::cos(high), std::sin(high), .45f}, 1.15f * s});
        }
        Paint gem = Paint(g).size(s);
        if (g.m == Glow) gem.m = Gem;
        poly({x, y, z}, .2f, facets, {s, s, 0}, 2.7f * s, gem);
    }
    void spikes(float x, float y, float r, int n) {
        if (k.dark)
            for (int i = 0; i < n; i++) {
                float a = 6.28f * i / n + .3f;
                hip(x + std::cos(a) * r, y + std::sin(a) * r, 0, .5f, .5f, 1.5f + hash(i, n) * 1.4f, 0, 0,
                    P(Plain, 0xBDB59C), a);
            }
    }
    void tent(float x, float y, float w, float d, float h, const Paint& c) {
        hip(x, y, h * .55f, w * 1.1f, d * 1.1f, h * .6f, .15f, .15f, c);
        box(x, y, 0, w * .94f, d * .94f, h * .56f, Paint(c).doors(w * .32f, 3));
        round(x, y, h * 1.1f, .05f, .05f, .6f, k.plank);
        ball(x, y, h * 1.1f + .6f, .14f, k.gold);
    }
    void stall(float x, float y, const Paint& c, float t = 0) {
        for (int i : {-1, 1})
            for (int j : {-1, 1}) box(x + i * 1.0f, y + j * .7f, 0, .12f, .12f, j > 0 ? 1.7f : 2.2f, k.plank);
        box(x, y + .3f, 0, 2.0f, .8f, .9f, k.plank);
        poly({x, y, 1.6f}, t,
             {{{0, .5f, 1.5f}, .9f},
              {{0, -.5f, -1.5f}, -.72f},
              {{1, 0, 0}, 1.35f},
              {{-1, 0, 0}, 1.35f},
              {{0, 1, 0}, 1.15f},
              {{0, -1, 0}, 1.0f}},
             {1.35f, 1.15f, 0}, 1.0f, c);
        for (int i = 0; i < 4; i++)
            ball(x - .7f + i * .45f, y + .45f, 1.0f, .16f, P(Plain, i & 1 ? 0xD8702A : 0xB5C23A));
    }
    void fence(float x0, float y0, float x1, float y1, float h = 1.2f) {
        float dx = x1 - x0, dy = y1 - y0, l = std::sqrt(dx * dx + dy * dy);
        int n = int(l / .36f);
        for (int i = 0; i <= n; i++) {
            float f = float(i) / n;
            round(x0 + dx * f, y0 + dy * f, 0, .17f, .15f, h * (.9f + .2f * hash(i, 5)), k.plank);
            round(x0 + dx * f, y0 + dy * f, h * (.9f + .2f * hash(i, 5)), .15f, 0, .3f, k.plank);
        }
    }
};

struct Plan {
    int w, h;
    float scale, ox, oy;  // points a unit; where the middle of the ground lies in the picture
    std::function<void(Site&)> make;
};
using Plans = std::map<std::string, Plan>;

void cityPlans(Plans&);     // buildings of the home city
void sceneryPlans(Plans&);  // what stands between them
void worldPlans(Plans&);    // cities, gathering places and ruins of the world map
void wildPlans(Plans&);     // trees and traces in the wilds around them
void fieldPlans(Plans&);    // farms, quarries and mines outside the walls, by stage
void goodsPlans(Plans&);    // money, chests, potions, books, stones

}  // namespace art
