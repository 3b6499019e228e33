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

enum Faces { TowardsX = 1, TowardsY = 2, TowardsBoth = 3, AllRound = 4 };  // of a wall that have a door

// What a face is made of. The functions give a changed copy: kit.plaster.windows(1.3f, 0.9f, 0.5f, 0.8f).doors(1)
struct Paint {
    Paint() = default;
    Paint(Material what, std::uint32_t tone, std::uint32_t otherTone = 0x2A241E, float size = 1)
        : material(what), colour(rgb(tone)), second(rgb(otherTone)), grain(size) {}

    Material material = Plain;
    Vec3 colour{0.5f, 0.5f, 0.5f};
    Vec3 second{0.2f, 0.15f, 0.1f};  // of mortar, beams, stripes
    float grain = 1;                 // size of the pattern
    float snow = 0;                  // on whatever looks up

    float winStep = 0;  // windows: distance, 0 = none
    float winSill = 1, winW = 0.5f, winH = 0.9f, winLit = 0.5f;
    int winRows = 1;
    float winRise = 2.4f;         // distance of window rows
    Vec3 lit{1.6f, 1.0f, 0.38f};  // light in the windows

    float door = 0;  // width of a door in the middle of the face, 0 = none
    Faces doorFace = TowardsBoth;

    Paint windows(
        float step, float sill, float w, float h, int rows = 1, float rise = 2.4f, float litShare = 0.5f) const {
        Paint paint = *this;
        paint.winStep = step, paint.winSill = sill, paint.winW = w, paint.winH = h;
        paint.winRows = rows, paint.winRise = rise, paint.winLit = litShare;
        return paint;
    }
    Paint doors(float w, Faces faces = TowardsBoth) const {
        Paint paint = *this;
        paint.door = w, paint.doorFace = faces;
        return paint;
    }
    Paint size(float pattern) const {
        Paint paint = *this;
        paint.grain = pattern;
        return paint;
    }
    Paint tint(Vec3 tone) const {
        Paint paint = *this;
        paint.colour = tone;
        return paint;
    }
};

inline constexpr float kTufts = 5.5f;  // of leaves, in one unit

// What a ray meets.
struct Hit {
    float far = 1e9f;                        // along the ray
    Vec3 normal;                             // where the face looks
    float u = 0, v = 0, endU = 0, endV = 0;  // the place on the face, along it and up; where the face ends
    const Paint* paint = nullptr;
    Vec3 middle;  // of the solid
};

// The colour of the place that was hit; what shines by itself goes into `emit`.
Vec3 colourOf(const Hit&, Vec3 place, Vec3& emit);

// Holds all points whose way along the normal is not above `far`.
struct Plane {
    Vec3 normal;
    float far = 0;
};

struct Shape {
    enum Kind { Poly, Round, Ball } kind = Poly;
    Paint paint;
    Vec3 place;                    // centre of the base (Poly, Round) or of the ball
    float cosine = 1, sine = 0;    // of its turn about the vertical axis
    std::array<Plane, 12> planes;  // Poly: what it lies within, in its own space
    int planeCount = 0;
    float halfX = 1, halfY = 1, h = 1;  // half its width and depth; its height
    float r0 = 1, r1 = 1;               // Round: below and on top; Ball: its radius, and how flat it is
    Vec3 low, high;                     // corners of the box around it
};

struct Seed {  // of the chance that soft light needs
    int x = 0, y = 0, ray = 0;
};

class Scene {
public:
    float padX = 0, padY = 0, padCx = 0, padCy = 0;  // a soft patch of ground: how far it reaches, and its middle
    Paint pad;
    Vec3 sun = rgb(0xFFDCA6) * 2.75f, sky = rgb(0x93ABDD) * 0.84f, bounce = rgb(0xB8905E) * 0.40f;
    float groundShadow = 0.52f, groundNear = 0.34f;  // shade of the sun; shade near standing things

    // Solids stand on (x, y, z), the middle of their base; w goes along x, d along y, h up.
    void box(float x, float y, float z, float w, float d, float h, const Paint&, float turn = 0);
    // Gable roof, its ridge along x or y. The gable ends take the roof's paint: put a wall prism under it.
    void gable(float x, float y, float z, float w, float d, float h, bool alongY, const Paint&);
    // Four-sided roof that ends in a flat top of topW x topD; 0 = a point.
    void hip(
        float x, float y, float z, float w, float d, float h, float topW, float topD, const Paint&, float turn = 0);
    // Round tower, cone (r1 = 0) or drum
    void round(float x, float y, float z, float r0, float r1, float h, const Paint&);
    void ball(float x, float y, float z, float r, const Paint&, float flat = 1);
    void rock(float x, float y, float z, float r, float h, int seed, const Paint&);
    // Whatever lies within up to twelve planes; `half` and `h` tell how large it is.
    Shape& poly(Vec3 place, float turn, const std::vector<Plane>&, Vec3 half, float h, const Paint&);

    // scale: pixels per unit; (ox, oy): where the ground point (0, 0, 0) lies; grid: rays across a pixel, and down it
    art::Picture render(int w, int h, float scale, float ox, float oy, int grid = 3);

private:
    struct Node {  // of the tree of boxes in which a ray finds its shapes
        Vec3 low, high;
        int left = -1, right = -1, first = 0, count = 0;
    };

    int split(int first, int end);
    Hit trace(Vec3 from, Vec3 way, float reach = 1e9f, bool any = false) const;
    Vec3 shade(Vec3 from, Vec3 way, const Hit&, Seed) const;
    Vec3 shadeGround(Vec3 place, float& alpha, Seed) const;
    float open(Vec3 place, Vec3 normal, Seed, int rays, float reach) const;  // the share of the sky seen from there
    float lightAt(Vec3 place, Vec3 normal, Seed) const;                      // of the sun

    std::vector<Shape> shapes_;
    std::vector<int> order_;
    std::vector<Node> nodes_;
};

}  // namespace masonry
