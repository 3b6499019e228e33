// A building site: the materials of both peoples, and the parts of which buildings, trees and goods are put together.
//
// A plan stands on the ground around (0, 0). x runs to the lower right of the picture, y to the lower left, z upwards;
// a man is about 1.4 units high. Widths lie along x, depths along y. Angles are radians. A new building is a function
// that takes the Site and a line in the table at the end of its file:
//
//     void shed(Site& site) {
//         site.ground(0, 0, 5, 5, site.kit.earth);
//         site.house(0, 0, 3, 2.4f, 1.8f, 1.6f, AlongX, site.kit.plank.doors(1, TowardsY), site.kit.thatch);
//     }
#pragma once

#include <functional>
#include <map>
#include <string>

#include "Masonry.h"

namespace art {

using namespace masonry;

// One set for each people; the same plans give two cities.
struct Materials {
    bool dark = false;     // the undead's
    Paint stone, stone2;   // walls; the darker stone of plinths and rims
    Paint plaster, plank;  // with beams; wood
    Paint roof, roof2;     // of towers and halls; of dwellings
    Paint thatch, gold, iron, glow;
    Paint cloth, cloth2;  // of flags and tents
    Paint earth, pave;    // under a building
    Paint rock, leaf, pine;
};
Materials human();
Materials undead();

enum Top { Battlements, Pointed, PointedOverBattlements };  // of a tower
enum Ridge { AlongX, AlongY };                              // of a roof

struct Site : Scene {
    Materials kit;
    explicit Site(const Materials&);

    // What stands on the ground has no z of its own. Sizes are in units unless they are called a `size`, which
    // multiplies the usual one.
    void ground(float x, float y, float reachX, float reachY, const Paint&);  // the patch under it all

    // Buildings
    void house(
        float x, float y, float w, float d, float h, float roofHigh, Ridge, const Paint& walls, const Paint& tiles,
        float z = 0, float eaves = 0.45f);
    void tower(float x, float y, float r, float h, Top, const Paint& tiles, float z = 0, int windowRows = 2);
    void wall(float x0, float y0, float x1, float y1, float h, float thick = 1.0f, bool loopholes = true);
    void teeth(float x0, float y0, float x1, float y1, float z);
    void ringTeeth(float x, float y, float r, float z, int count);
    void chimney(float x, float y, float z, float h);
    void tent(float x, float y, float w, float d, float h, const Paint&);
    void stall(float x, float y, const Paint& awning);
    void fence(float x0, float y0, float x1, float y1, float h = 1.2f);

    // Things
    void flag(float x, float y, float z, float h, const Paint&, float w = 1.3f);
    void banner(float x, float y, float z, float w, float h, Faces, const Paint&);  // hangs on a wall
    void lamp(float x, float y, float h = 2.2f);
    void barrel(float x, float y);
    void crate(float x, float y, float size = 0.8f, float z = 0, float turn = 0.2f);
    void sack(float x, float y);
    void rack(float x, float y);  // of spears
    void target(float x, float y);
    void crystal(float x, float y, float z, float size, const Paint&);

    // What grows
    void tree(float x, float y, float size, int seed, bool pine = false);
    void bush(float x, float y, float size, int seed);
    void spikes(float x, float y, float r, int count);  // a ring of bone; only the undead have it

    // A branch, a rib, a horn: runs from one place to the other, thinner all the way; `bend` is how far its middle lies
    // aside.
    void limb(Vec3 from, Vec3 to, float thick, float thin, const Paint&, Vec3 bend = {});
};

struct Plan {
    int w, h;             // of the picture
    float scale, ox, oy;  // points a unit; where the middle of the ground lies in the picture
    std::function<void(Site&)> make;
};
using Plans = std::map<std::string, Plan>;  // by the names that data/*.json call them

void cityPlans(Plans&);     // buildings of the home city
void sceneryPlans(Plans&);  // what stands between them
void worldPlans(Plans&);    // cities, gathering places and ruins of the world map
void wildPlans(Plans&);     // trees and traces in the wilds around them
void fieldPlans(Plans&);    // farms, quarries and mines outside the walls, by stage
void goodsPlans(Plans&);    // money, chests, potions, books, stones

}  // namespace art
