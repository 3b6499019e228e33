// A small ray tracer that draws buildings, trees and rocks from boxes, roofs, round towers and spheres:
// one sun, one sky, one camera for the whole game, and a soft shadow on the ground.
#pragma once

#include <array>
#include <utility>
#include <vector>

#include "Picture.h"
#include "Space.h"

namespace masonry {

enum Material { Stone, Plaster, Plank, Tile, Thatch, Metal, Cloth, Earth, Pave, Glow, Rock, Leaf, Plain, Water, Gem };

struct Paint {
    Material m = Plain;
    V a{.5f, .5f, .5f};   // main colour
    V b{.2f, .15f, .1f};  // second colour: mortar, beams, stripes
    float s = 1;          // size of the pattern
    float winStep = 0;    // windows: distance, 0 = none
    float winSill = 1, winW = .5f, winH = .9f, winLit = .5f;
    int winRows = 1;
    float winRise = 2.4f;     // distance of window rows
    float door = 0;           // width of a door in the middle of the face, 0 = none
    int doorFace = 3;         // 1 = +x, 2 = +y, 3 = both
    V lit{1.6f, 1.0f, .38f};  // light in the windows
    float snow = 0;           // on whatever looks up
    Paint windows(float step, float sill, float w, float h, int rows = 1, float rise = 2.4f,
                  float litShare = .5f) const {
        Paint p = *this;
        p.winStep = step, p.winSill = sill, p.winW = w, p.winH = h, p.winRows = rows, p.winRise = rise,
        p.winLit = litShare;
        return p;
    }
    Paint doors(float w, int face = 3) const {
        Paint p = *this;
        p.door = w, p.doorFace = face;
        return p;
    }
    Paint size(float k) const {
        Paint p = *this;
        p.s = k;
        return p;
    }
    Paint tint(V c) const {
        Paint p = *this;
        p.a = c;
        return p;
    }
};

inline constexpr float kTufts = 5.5f;  // of leaves, in one unit

// What a ray meets.
struct Hit {
    float t = 1e9f;                      // how far along the ray
    V n;                                 // where the face looks
    float u = 0, v = 0, hu = 0, hv = 0;  // the place on the face, along it and up; where the face ends
    const Paint* paint = nullptr;
    V middle;  // of the solid
};

// The colour of the place that was hit; what shines by itself goes into `emit`.
V colourOf(const Hit&, V place, V& emit);

struct Shape {
    enum Kind { Poly, Round, Ball } kind = Poly;
    Paint paint;
    V c;                   // centre of the base (Poly, Round) or of the ball
    float cs = 1, sn = 0;  // turn about the vertical axis
    std::array<V, 12> pn;  // Poly: all points with pn · p <= pd, in its own space
    std::array<float, 12> pd;
    int np = 0;
    float hu = 1, hv = 1, h = 1;  // half its width and depth; its height
    float r0 = 1, r1 = 1;         // Round: below and on top; Ball: its radius, and how flat it is
    V lo, hi;                     // the box around it
};

struct Seed {  // of the chance that soft light needs
    int x = 0, y = 0, ray = 0;
};

class Scene {
public:
    float padX = 0, padY = 0, padCx = 0, padCy = 0;  // a soft patch of ground: how far it reaches, and its middle
    Paint pad;
    V sun = rgb(0xFFDCA6) * 2.75f, sky = rgb(0x93ABDD) * .84f, bounce = rgb(0xB8905E) * .40f;
    float groundShadow = .52f, groundNear = .34f;  // shade of the sun; shade near standing things

    // Solids stand on (x, y, z), the middle of their base; w goes along x, d along y, h up.
    Shape& poly(V c, float turn, const std::vector<std::pair<V, float>>& planes, V half, float h, const Paint&);
    void box(float x, float y, float z, float w, float d, float h, const Paint&, float turn = 0);
    // gable roof, ridge along x (axis 0) or y (axis 1); the gable ends take the roof paint: put a wall prism under it
    void gable(float x, float y, float z, float w, float d, float h, int axis, const Paint&, float turn = 0);
    // four-sided roof that ends in a flat top of w1 x d1 (0 = a point)
    void hip(float x, float y, float z, float w, float d, float h, float w1, float d1, const Paint&, float turn = 0);
    // round tower, cone (r1 = 0) or drum
    void round(float x, float y, float z, float r0, float r1, float h, const Paint&);
    void ball(float x, float y, float z, float r, const Paint&, float flat = 1);
    void rock(float x, float y, float z, float r, float h, int seed, const Paint&);

    // scale: pixels per unit; (ox, oy): where the ground point (0, 0, 0) lies; grid: rays across a pixel, and down it
    art::Picture render(int w, int h, float scale, float ox, float oy, int grid = 3);

private:
    struct Node {  // of the tree of boxes in which a ray finds its shapes
        V lo, hi;
        int left = -1, right = -1, first = 0, count = 0;
    };

    int split(int a, int b);
    Hit trace(V o, V d, float tmax = 1e9f, bool any = false) const;
    V shade(V o, V d, const Hit&, Seed) const;
    V shadeGround(V p, float& alpha, Seed) const;
    float open(V p, V n, Seed, int rays, float reach) const;  // the share of the sky that is seen from there
    float lightAt(V p, V n, Seed) const;                      // of the sun

    std::vector<Shape> shapes_;
    std::vector<int> order_;
    std::vector<Node> nodes_;
};

}  // namespace masonry
