// Buildings of the home city; the same plan with other materials serves the undead city.
#include "Site.h"

namespace art {

using namespace masonry;

namespace {

// Sets up buildings piece by piece on a Site: ground first, then walls, houses and towers, then
// small things such as flags and barrels. x and y lie on the ground, the third number of a box or
// round is its foot above it, and growing x and y together come towards the viewer. Paints are
// mostly taken from site.kit, which is how one plan serves two cities, and kit.dark picks between
// colours where the kit has none. The functions share no changing state; cityPlans only stores
// them by name beside their picture sizes, and they run when a plan is drawn.
void barracks(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0.5f, 9.6f, 9.2f, kit.earth);
    site.house(
        -2.6f, -2.2f, 9.5f, 4.6f, 3.2f, 2.7f, AlongX,
        kit.plaster.windows(1.55f, 1.2f, 0.55f, 0.95f, 1, 2, 0.6f).doors(1.5f, TowardsY), kit.roof2);
    site.house(
        -4.6f, 2.2f, 4.4f, 5.0f, 2.8f, 2.2f, AlongY,
        kit.plaster.windows(1.5f, 1.1f, 0.5f, 0.9f, 1, 2, 0.6f).doors(1.3f, TowardsY), kit.roof2);
    site.tower(3.1f, -3.2f, 1.25f, 5.4f, Pointed, kit.roof);
    site.chimney(-6, -2.6f, 4.2f, 2.4f);
    site.fence(6.6f, -3.8f, 6.6f, 4.6f);
    site.fence(6.6f, 4.6f, 1.8f, 5.8f);
    site.target(4.9f, 1.0f);
    site.target(4.9f, -1.0f);
    site.rack(1.2f, 2.6f);
    site.flag(-1.0f, 5.4f, 0, 4.4f, kit.cloth);
    site.barrel(-1.3f, 0.6f);
    site.barrel(-0.6f, 0.9f);
    site.crate(5.4f, 3.4f);
    site.spikes(0, 0, 7.6f, 9);
    site.banner(-0.2f, 0.15f, 1.4f, 0.8f, 1.6f, TowardsY, kit.cloth);
}

void castle(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 18, 18, kit.pave);
    // Half the side of the square of walls. Gate, corner towers and gate banners are placed from
    // it, while the keep and the houses inside have fixed places, so a smaller value would push
    // the walls into them.
    float half = 10.2f, high = 4.2f;
    site.wall(-half, -half, half, -half, high);
    site.wall(-half, -half, -half, half, high);
    // The front wall comes in two parts that leave x from -2.3 to 2.3 open. The gate block is 4.8
    // wide and reaches 2.4 to each side, so it overlaps both wall ends by 0.1 and no slit shows.
    site.wall(-half, half, -2.3f, half, high);
    site.wall(2.3f, half, half, half, high);
    site.wall(half, -half, half, half, high);
    for (int i : {-1, 1})
        for (int j : {-1, 1}) site.tower(i * half, j * half, 1.95f, 6.4f, Pointed, kit.roof, 0, 1);
    site.tower(half, 0, 1.5f, 5.4f, Battlements, kit.roof, 0, 1);
    // gate
    site.box(0, half, 0, 4.8f, 2.2f, 5.6f, kit.stone.doors(2.7f, TowardsY));
    // The block is 2.2 deep and 5.6 high, so its faces lie 1.1 before and behind the wall line;
    // teeth at 1.0 stand on its top just inside both edges.
    site.teeth(-2.4f, half + 1, 2.4f, half + 1, 5.6f);
    site.teeth(-2.4f, half - 1, 2.4f, half - 1, 5.6f);
    site.tower(-2.6f, half + 0.2f, 1.15f, 6.2f, Pointed, kit.roof, 0, 1);
    site.tower(2.6f, half + 0.2f, 1.15f, 6.2f, Pointed, kit.roof, 0, 1);
    // keep
    site.box(-1, -1.4f, 0, 10.6f, 9.4f, 1.0f, kit.stone2);
    // Feet of the keep's layers follow from the heights below them: the plinth ends at 1.0, this
    // body at 7.6, and the ledge starts at 7.5 to sink in by 0.1 and ends at 7.9, where the teeth
    // stand. Changing one height means moving all that rests on it.
    site.box(
        -1, -1.4f, 1, 9.2f, 8.0f, 6.6f,
        kit.stone.windows(2.0f, 1.6f, 0.7f, 1.4f, 2, 2.9f, 0.7f).doors(1.7f, TowardsBoth));
    site.box(-1, -1.4f, 7.5f, 9.8f, 8.6f, 0.4f, kit.stone2);
    // Battlements run along the two sides towards the viewer only. The ledge reaches to x 3.9 and
    // y 2.9, so the rows at 3.8 and 2.8 stand 0.1 inside its edge.
    site.teeth(-5.8f, 2.8f, 3.8f, 2.8f, 7.9f);
    site.teeth(3.8f, -5.6f, 3.8f, 2.8f, 7.9f);
    site.house(
        -1.4f, -1.8f, 6.0f, 5.2f, 2.6f, 3.6f, AlongX, kit.stone.windows(1.4f, 0.7f, 0.55f, 1.1f, 1, 2, 0.8f), kit.roof,
        7.8f);
    site.tower(-5.6f, 2.6f, 1.75f, 10.4f, Pointed, kit.roof, 0, 3);
    site.tower(3.6f, 2.6f, 1.55f, 8.8f, Pointed, kit.roof, 0, 2);
    site.tower(3.6f, -5.4f, 1.9f, 12.4f, Pointed, kit.roof, 0, 3);
    site.tower(-5.4f, -5.4f, 2.3f, 15.4f, PointedOverBattlements, kit.roof, 0, 4);
    // Banners hang a little before the wall, or the stone would cover them. The keep's front is at
    // -1.4 + 4.0 = 2.6 and the cloth at 2.66; its right side is at 3.6 and the cloth there at
    // 3.67.
    site.banner(-2.9f, 2.66f, 3.0f, 1.1f, 3.2f, TowardsY, kit.cloth);
    site.banner(0.9f, 2.66f, 3.0f, 1.1f, 3.2f, TowardsY, kit.cloth);
    site.banner(3.67f, -3.2f, 3.0f, 1.1f, 3.2f, TowardsX, kit.cloth2);
    site.banner(-1.55f, half + 1.14f, 2.4f, 0.7f, 2.2f, TowardsY, kit.cloth);
    site.banner(1.55f, half + 1.14f, 2.4f, 0.7f, 2.2f, TowardsY, kit.cloth);
    site.flag(-5.4f, -5.4f, 23.2f, 2.4f, kit.cloth, 1.7f);
    site.flag(half, 0, 6.2f, 2.8f, kit.cloth2);
    // houses inside the walls
    site.house(
        7.2f, 6.4f, 2.8f, 2.4f, 1.8f, 1.5f, AlongX,
        kit.plaster.windows(1.1f, 0.8f, 0.4f, 0.7f, 1, 2, 0.8f).doors(0.8f, TowardsY), kit.roof2);
    site.house(
        6.9f, -6.9f, 3.2f, 2.6f, 1.9f, 1.6f, AlongY, kit.plaster.windows(1.1f, 0.8f, 0.4f, 0.7f, 1, 2, 0.8f),
        kit.roof2);
    site.house(
        -7.4f, 6.6f, 2.8f, 2.8f, 1.8f, 1.5f, AlongY, kit.plaster.windows(1.1f, 0.8f, 0.4f, 0.7f, 1, 2, 0.8f),
        kit.roof2);
    site.tree(5.6f, 3.8f, 0.8f, 2);
    site.tree(-4.6f, 7.0f, 0.7f, 5);
    site.lamp(1.8f, 5.4f);
    site.lamp(-1.8f, 5.4f);
    site.spikes(0, 0, 13.6f, 22);
    site.bush(11.8f, 5, 1, 3);
    site.bush(5.2f, 12, 1, 8);
    site.tree(12.6f, 9.4f, 0.9f, 4, true);
    site.tree(9.6f, 12.8f, 0.8f, 4, true);
}

void cityWall(Site& site) {
    const Materials& kit = site.kit;
    float h = 4.6f;
    site.ground(0, 0, 13, 13, kit.earth);
    float slant = 0.7071f;
    // Turns places given as seen on the screen into ground coordinates: along runs sideways, ahead
    // comes towards the viewer. With along 10 and ahead 0 this gives about (7.07, -7.07), with 0
    // and 10 about (7.07, 7.07).
    auto at = [&](float along, float ahead) {
        return std::pair{(along + ahead) * slant, (-along + ahead) * slant};
    };  // along the screen
    auto seg = [&](float t0, float t1) {
        auto [x0, y0] = at(t0, 0);
        auto [x1, y1] = at(t1, 0);
        site.wall(x0, y0, x1, y1, h, 1.5f);
    };
    // The wall leaves the middle free from -3.4 to 3.4, while the gate block reaches only 3.0 to
    // each side. The gate towers at 3.5 stand over these joints and close them, so the three
    // numbers have to move together.
    seg(-13.5f, -3.4f);
    seg(3.4f, 13.5f);
    for (float along : {-12.8f, 12.8f}) {
        auto [x, y] = at(along, 0);
        site.tower(x, y, 1.8f, 6.0f, Pointed, kit.roof, 0, 1);
    }
    for (float along : {-3.5f, 3.5f}) {
        auto [x, y] = at(along, 0.4f);
        site.tower(x, y, 1.75f, 6.7f, Pointed, kit.roof, 0, 2);
    }
    auto [gx, gy] = at(0, 0);
    // -0.785 is an eighth of a turn backwards, which lays the long side of the block along the
    // screen, in line with the wall pieces made through at.
    site.box(gx, gy, 0, 6.0f, 2.6f, 6.2f, kit.stone.doors(3.0f, AllRound), -0.785f);
    auto [a0, b0] = at(-2.6f, 1.2f);
    auto [a1, b1] = at(2.6f, 1.2f);
    site.teeth(a0, b0, a1, b1, 6.2f);
    for (float along : {-7.6f, 7.6f}) {
        auto [x, y] = at(along, 0);
        site.flag(x, y, 5.0f, 3.0f, kit.cloth);
    }
    for (float along : {-1.9f, 1.9f}) {
        auto [x, y] = at(along, 2.6f);
        site.lamp(x, y, 2.6f);
    }
    // Six places, 4.2 apart from -10.5 to 10.5, of which the test drops -2.1 and 2.1 so that
    // nothing grows before the gate. It looks at the place before the shift by 1, which moves the
    // rest outwards: -6.3 becomes -7.3. Odd ones stand one unit nearer to the viewer.
    for (int i = 0; i < 6; ++i) {
        auto [x, y] = at(-10.5f + i * 4.2f + (i > 2 ? 1 : -1), 2.3f + (i & 1));
        if (std::fabs(-10.5f + i * 4.2f) > 4.5f) site.bush(x, y, 0.9f, i);
    }
}

// The page of the wall shows two of them, which run beyond its sides: towers rise above its panels, and the battlements
// of the outer one stand below them. Fires burn in their gaps, `kApart` from each other on the page.
constexpr float kFires = 140;

void innerWall(Site& site) {
    const Materials& kit = site.kit;
    // The 20 is the scale of b03_inner in cityPlans and has to change with it. Two fires are 280
    // pixels apart, which makes 280 / 20 = 14 units between towers. The wall reaches 32 units to
    // each side, 640 pixels, and so passes the edge of a picture 1200 wide.
    constexpr float kSlant = 0.7071f, kLong = 32, kHigh = 4.6f, kApart = 2 * kFires / 20;
    site.wall(-kLong * kSlant, kLong * kSlant, kLong * kSlant, -kLong * kSlant, kHigh, 1.5f);
    // Towers stand at -28, -14, 0, 14 and 28 along the wall, and each flag half a step further on.
    // The last flag is at 35, past the end of the wall and outside the picture.
    for (int i = -2; i <= 2; ++i) {
        const float at = kApart * static_cast<float>(i) * kSlant;
        site.tower(at, -at, 1.9f, 5.6f, Pointed, kit.roof, 0, 1);
        site.flag(at + 0.5f * kApart * kSlant, -at - 0.5f * kApart * kSlant, kHigh, 3.4f, kit.cloth);
    }
}

void outerWall(Site& site) {
    const Materials& kit = site.kit;
    // Here the divisor is 40, the scale of b03_outer, so 140 / 40 = 3.5 units lie between two
    // battlements, one step of the fires. Both walls thus keep the same measure on the page
    // although they are drawn at different sizes.
    constexpr float kSlant = 0.7071f, kLong = 34, kHigh = 8, kApart = kFires / 40, kTurn = -0.785f;
    site.box(0, 0, 0, kLong, 3, kHigh, kit.stone, kTurn);
    site.box(0, 0, kHigh - 0.4f, kLong, 3.5f, 0.4f, kit.stone2, kTurn);
    for (int i = -5; i <= 5; ++i) {
        // The wall is 3 deep, so its front face is 1.5 ahead of the middle. Battlements 0.8 deep
        // at 1.2 ahead reach 1.6, a little over the face but still within the ledge, which ends at
        // 1.75.
        const float along = kApart * static_cast<float>(i), ahead = 1.2f;
        const float x = (along + ahead) * kSlant, y = (ahead - along) * kSlant;
        site.box(x, y, kHigh, 2, 0.8f, 1.5f, kit.stone, kTurn);
        site.box(x, y, kHigh + 1.5f, 2.25f, 1.05f, 0.25f, kit.stone2, kTurn);
    }
}

void altar(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8.4f, 8.4f, kit.earth);
    site.round(0, 0, 0, 5.9f, 5.9f, 0.5f, kit.stone2);
    site.round(0, 0, 0.5f, 4.9f, 4.9f, 0.5f, kit.stone);
    site.round(0, 0, 1, 3.9f, 3.9f, 0.45f, kit.stone2);
    // Glowing rings are made by covering discs, not by cutting holes. This disc ends at 1.49 with
    // radius 3.3, the stone one above it at 1.52 with radius 2.9, so light shows only between 2.9
    // and 3.3. The inner ring works alike: radius 1.5 under a foot of 1.2.
    site.round(0, 0, 1.43f, 3.3f, 3.3f, 0.06f, kit.glow);
    site.round(0, 0, 1.44f, 2.9f, 2.9f, 0.08f, kit.stone);
    site.round(0, 0, 1.5f, 1.5f, 1.5f, 0.05f, kit.glow);
    site.round(0, 0, 1.5f, 1.2f, 0.9f, 1.0f, kit.stone2);
    for (int i = 0; i < 6; ++i) {
        // The quarter step puts the pillars at 15, 75, 135 degrees and so on. The way to the
        // viewer, at 45 degrees, falls midway between two of them and stays open for the steps.
        float turn = 6.2832f * (i + 0.25f) / 6, x = std::cos(turn) * 4.5f, y = std::sin(turn) * 4.5f;
        site.box(x, y, 0.9f, 1.1f, 1.1f, 0.5f, kit.stone2, turn);
        site.round(x, y, 1.4f, 0.42f, 0.36f, 3.7f, kit.stone.size(0.7f));
        site.box(x, y, 5.1f, 1.0f, 1.0f, 0.4f, kit.stone2, turn);
        if (i & 1)
            site.crystal(x, y, 5.6f, 0.42f, kit.glow);
        else
            site.ball(x, y, 5.85f, 0.38f, kit.gold);
    }
    site.crystal(0, 0, 2.9f, 1.05f, kit.glow);
    site.spikes(0, 0, 6.9f, 9);
    for (int i = 0; i < 3; ++i) {  // steps over both rings
        // Steps go down outwards: 5.3 from the middle the top is at 0.75, then 0.5 at 5.92 and
        // 0.25 at 6.54. Their spacing equals their depth of 0.62, so they touch. The slab of 0.07
        // is taken off the body's height and set on top.
        const float at = (5.3f + i * 0.62f) * 0.7071f, high = 0.75f - i * 0.25f;
        site.box(at, at, 0, 3.0f, 0.62f, high - 0.07f, kit.stone2, -0.785f);
        site.box(at, at, high - 0.07f, 3.1f, 0.66f, 0.07f, kit.stone, -0.785f);
    }
}

void arena(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 10.6f, 10.6f, kit.earth);
    int blocks = 24;
    float r = 8.2f;
    for (int t = 0; t < 3; ++t)
        for (int i = 0; i < blocks; ++i) {
            // back is the cosine of the angle between a block and the viewer's side: 1 right in
            // front, -1 at the far side. Blocks are 15 degrees wide and i + 0.5 aims at their
            // middles.
            float turn = 6.2832f * (i + 0.5f) / blocks, back = std::cos(turn - 0.785f);
            // Leaves the entrance open. Blocks 1 to 4 lie 7.5 or 22.5 degrees off the front and
            // are skipped; the next ones, at 37.5 degrees, have about 0.79 and stay.
            if (back > 0.80f) continue;
            // Three blocks on either side of the entrance are kept low so that they don't hide the
            // sand; the other fourteen are high.
            float high = back > 0.2f ? 2.4f : 4.6f;
            float ring = r - t * 1.0f;
            // Each tier inwards is 1.0 nearer to the middle and 27 percent of the height lower, so
            // high blocks stand at 4.6, 3.36 and 2.12. The width is the block's share of the
            // circle plus 6 percent, since straight boxes set on a ring would otherwise leave gaps
            // at the outside.
            site.box(
                std::cos(turn) * ring, std::sin(turn) * ring, 0, 1.05f, 6.2832f * ring / blocks * 1.06f,
                high - t * (high * 0.27f),
                t ? kit.stone2 : kit.stone.windows(1.7f, 0.5f, 1.0f, 1.5f, high > 3 ? 2 : 1, 2.15f, 0.35f), turn);
        }
    for (int i = 0; i < blocks; ++i) {
        float turn = 6.2832f * (i + 0.5f) / blocks, back = std::cos(turn - 0.785f);
        // Flags belong on high blocks, whose top is the 4.6 used below, hence the same limit of
        // 0.2 as above. Every third one remains: 9, 12, 15, 18 and 21, in alternating cloth.
        if (back > 0.2f || i % 3) continue;
        site.flag(std::cos(turn) * r, std::sin(turn) * r, 4.6f, 2.2f, (i / 3) & 1 ? kit.cloth : kit.cloth2, 1.0f);
    }
    site.round(
        0, 0, 0, 5.2f, 5.2f, 0.08f, Paint(Earth, kit.dark ? 0x7A7080 : 0xDDBF85, kit.dark ? 0x5E5866 : 0xC4A36A));
    for (float u : {-3.4f, 3.4f})
        site.tower(u * 0.707f + 5.0f, -u * 0.707f + 5.0f, 0.95f, 3.6f, Pointed, kit.roof2, 0, 1);
    site.box(0, 0, 0, 0.8f, 0.8f, 0.5f, kit.stone2, 0.6f);
    site.round(0, 0, 0.5f, 0.25f, 0.2f, 1.1f, kit.stone);
    site.ball(0, 0, 1.9f, 0.4f, kit.gold);
    site.spikes(0, 0, 9.6f, 12);
}

void science(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 7.8f, 7.8f, kit.earth);
    site.house(
        2.6f, -0.6f, 4.6f, 4.2f, 3.0f, 2.3f, AlongX,
        kit.plaster.windows(1.4f, 1.1f, 0.55f, 1.0f, 1, 2, 0.8f).doors(1.2f, TowardsY), kit.roof);
    site.box(-1.6f, -1.2f, 0, 5.6f, 5.6f, 1.2f, kit.stone2);
    site.round(-1.6f, -1.2f, 1.2f, 2.35f, 2.05f, 10.2f, kit.stone.windows(3.7f, 1.6f, 0.8f, 1.5f, 3, 3.1f, 0.8f));
    site.round(-1.6f, -1.2f, 11.2f, 2.05f, 3.0f, 0.9f, kit.stone2);
    site.round(-1.6f, -1.2f, 12.1f, 3.0f, 3.0f, 0.4f, kit.stone);
    site.ringTeeth(-1.6f, -1.2f, 2.75f, 12.5f, 13);
    site.round(-1.6f, -1.2f, 12.5f, 2.0f, 2.0f, 1.0f, kit.stone.windows(2.1f, 0.1f, 0.7f, 0.8f, 1, 2, 1));
    site.ball(-1.6f, -1.2f, 13.5f, 2.05f, kit.gold.tint(kit.dark ? rgb(0x6A5A9A) : rgb(0x3E7FA8)), 1.0f);
    // The tubes cover 0 to 0.36, 0.36 to 0.72 and 0.72 to 1.08 of the way. Each starts where the
    // last one ends and is thicker, 0.2, 0.27 and 0.34, so that the joints show.
    const Vec3 eye{-0.6f, -2.2f, 14.2f}, way{1.9f, -1.9f, 1.5f};  // a telescope of three tubes
    for (const float part : {0.0f, 0.36f, 0.72f})
        site.limb(eye + way * part, eye + way * (part + 0.36f), 0.2f + 0.2f * part, 0.2f + 0.2f * part, kit.gold);
    for (int i = 0; i < 120; ++i) {
        // x grows while y shrinks by the same amount, which keeps the ring upright and facing the
        // viewer. It is about 2.83 wide to each side, 2.0 times the root of two, and 2.6 high;
        // every tenth bead is larger.
        const float turn = 6.2832f * i / 120, out = std::cos(turn) * 2.0f;
        site.ball(-1.6f + out, -1.2f - out, 14.9f + std::sin(turn) * 2.6f, i % 10 ? 0.08f : 0.17f, kit.gold);
    }
    site.crystal(-1.6f, -1.2f, 15.9f, 0.55f, kit.glow);
    site.tree(3.6f, 4.2f, 0.8f, 3);
    site.tree(-4.8f, 3.6f, 0.7f, 6, true);
    site.crate(0.6f, 3.4f);
    site.barrel(5.6f, 2.4f);
    site.lamp(1.6f, 3.6f);
    site.spikes(0, 0, 6.4f, 8);
    site.banner(-1.6f, 1.2f, 5.4f, 0.9f, 2.6f, TowardsY, kit.cloth2);
}

void smith(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8.8f, 8.6f, kit.earth);
    site.house(
        -1.4f, -2.2f, 8.0f, 5.2f, 3.0f, 2.7f, AlongX,
        kit.stone.windows(1.7f, 1.1f, 0.7f, 0.9f, 1, 2, 1).doors(1.6f, TowardsY), kit.roof2);
    site.box(-4.2f, -2.6f, 3, 1.9f, 1.9f, 4.4f, kit.stone2);
    site.box(-4.2f, -2.6f, 7.4f, 2.2f, 2.2f, 0.35f, kit.stone);
    site.box(-4.2f, -2.6f, 7.6f, 1.2f, 1.2f, 0.2f, Paint(Glow, 0xFF7A2A));
    // Posts of the lean-to: the back pair is 3.2 high, the front pair 2.5, to meet the sloping
    // roof set on them next.
    for (int i : {0, 1})
        for (int j : {0, 1}) site.box(0.4f + i * 4.8f, 1.0f + j * 3.0f, 0, 0.3f, 0.3f, j ? 2.5f : 3.2f, kit.plank);
    // The roof is the space between planes, each given by a direction and a limit around the
    // centre. The first two make a slab with 0.8y + 3.2z from 1.35 to 1.95. At the back posts, y =
    // -1.5 from the centre, it spans heights 3.10 to 3.28, at the front ones 2.35 to 2.53, so both
    // pairs of posts end inside it.
    site.poly(
        {2.8f, 2.5f, 2.3f}, 0,
        {{{0, 0.8f, 3.2f}, 1.95f},
         {{0, -0.8f, -3.2f}, -1.35f},
         {{1, 0, 0}, 3.0f},
         {{-1, 0, 0}, 3.0f},
         {{0, 1, 0}, 2.1f},
         {{0, -1, 0}, 2.1f}},
        {3, 2.1f, 0}, 1.5f, kit.roof2);
    site.box(1.4f, 1.7f, 0, 1.7f, 1.4f, 1.2f, kit.stone2);
    site.box(1.4f, 1.7f, 1.2f, 1.2f, 0.9f, 0.12f, Paint(Glow, 0xFF8A30));
    site.round(3.4f, 3.4f, 0, 0.42f, 0.36f, 0.8f, kit.plank);
    site.box(3.4f, 3.4f, 0.8f, 1.1f, 0.42f, 0.34f, kit.iron, 0.4f);
    site.rack(-2.6f, 2.4f);
    site.barrel(5.4f, 4.6f);
    site.barrel(-5.2f, 1.4f);
    site.crate(5.9f, 0.2f);
    site.crate(5.9f, 0.2f, 0.6f, 0.8f);
    site.flag(-5.6f, 3.4f, 0, 4, kit.cloth);
    site.spikes(0, 0, 7.2f, 8);
}

void council(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 10.2f, 10.2f, kit.pave);
    // Three steps of 0.4 lift the floor to 1.2, the foot of hall and columns. Each is 0.9 smaller
    // than the last, which leaves a tread of 0.45 on each side.
    for (int i = 0; i < 3; ++i) site.box(0, 0, i * 0.4f, 13.4f - i * 0.9f, 11.6f - i * 0.9f, 0.4f, kit.stone2);
    site.box(
        0, -0.6f, 1.2f, 9.2f, 7.2f, 5.0f, kit.stone.windows(1.9f, 1.4f, 0.8f, 1.9f, 1, 2, 0.7f).doors(1.9f, TowardsY));
    for (int i = 0; i < 6; ++i) {
        float x = -4.6f + i * 1.84f;
        site.box(x, 4.3f, 1.2f, 0.95f, 0.95f, 0.35f, kit.stone2);
        site.round(x, 4.3f, 1.5f, 0.42f, 0.36f, 4.3f, Paint(Plain, kit.dark ? 0x9A95AA : 0xE9DFC8));
        site.box(x, 4.3f, 5.8f, 0.95f, 0.95f, 0.4f, kit.stone2);
    }
    // Columns stand on the front and on this one side, the two the viewer sees. These have no foot
    // stone, so the shaft starts at 1.2 and is 4.6 long to end at 5.8 like those in front; all
    // capitals reach 6.2, where the beam lies.
    for (int i = 0; i < 3; ++i) {
        float y = 2.4f - i * 2.1f;
        site.round(5.3f, y, 1.2f, 0.42f, 0.36f, 4.6f, Paint(Plain, kit.dark ? 0x9A95AA : 0xE9DFC8));
        site.box(5.3f, y, 5.8f, 0.95f, 0.95f, 0.4f, kit.stone2);
    }
    site.box(0.2f, 0.5f, 6.2f, 11.4f, 9.2f, 0.7f, kit.stone);
    site.house(0.2f, 0.5f, 10.6f, 8.6f, 0.2f, 2.5f, AlongY, kit.stone, kit.roof, 6.9f, 0.4f);
    site.round(0.2f, -1.0f, 8.0f, 2.2f, 2.2f, 2.4f, kit.stone.windows(1.5f, 0.4f, 0.6f, 1.3f, 1, 2, 0.9f));
    site.round(0.2f, -1, 10.4f, 2.45f, 2.45f, 0.3f, kit.stone2);
    site.ball(0.2f, -1, 10.7f, 2.2f, kit.gold, 1.0f);
    site.round(0.2f, -1, 12.8f, 0.16f, 0.04f, 1.4f, kit.gold);
    site.banner(-2.8f, 3.04f, 2.2f, 1, 2.8f, TowardsY, kit.cloth2);
    site.banner(2.8f, 3.04f, 2.2f, 1, 2.8f, TowardsY, kit.cloth2);
    site.lamp(-5, 6.2f);
    site.lamp(5, 6.2f);
    site.tree(7.6f, -4, 0.8f, 4);
    site.tree(-7.6f, 4.4f, 0.8f, 9);
    site.spikes(0, 0, 8.8f, 12);
}

void hospital(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8.6f, 8.6f, kit.earth);
    // A copy, so that whitening the walls leaves the kit alone for other buildings. With a dark
    // kit the plaster stays as it is, and the roofs below are tinted with their own colour for the
    // same reason.
    Paint white = kit.plaster;
    if (!kit.dark) white.colour = rgb(0xF4EEDD), white.second = rgb(0x8A6A48);
    site.house(
        -1.4f, -1.8f, 8.6f, 5.0f, 4.6f, 2.8f, AlongX,
        white.windows(1.5f, 1.0f, 0.6f, 0.9f, 2, 2.1f, 0.6f).doors(1.3f, TowardsY),
        kit.roof2.tint(kit.dark ? kit.roof2.colour : rgb(0x4E8F5A)));
    site.house(
        1.6f, 2.0f, 3.2f, 3.4f, 2.6f, 2.2f, AlongY, white.doors(1.4f, TowardsY),
        kit.roof2.tint(kit.dark ? kit.roof2.colour : rgb(0x4E8F5A)));
    Paint paint = Paint(Glow, kit.dark ? 0x58E8A0 : 0x3FBF6A);
    // Upright and bar share their middle at height 3.55: 3.0 + 0.55 and 3.38 + 0.17. The gable's
    // wall ends at y 3.7, so the sign begins 0.01 before it.
    site.box(1.6f, 3.76f, 3.0f, 0.34f, 0.1f, 1.1f, paint);
    site.box(1.6f, 3.76f, 3.38f, 1.1f, 0.1f, 0.34f, paint);
    site.round(-4.6f, -2, 6.4f, 0.8f, 0.8f, 1.8f, kit.stone.windows(1.4f, 0.3f, 0.5f, 0.9f, 1, 2, 1));
    site.round(-4.6f, -2, 8.2f, 1.15f, 0, 1.9f, kit.roof2.tint(kit.dark ? kit.roof2.colour : rgb(0x4E8F5A)));
    for (int i = 0; i < 4; ++i)
        for (int j = 0; j < 3; ++j)
            site.ball(
                -4.9f + i * 0.95f, 2.6f + j * 0.9f, 0.12f, 0.28f,
                kit.leaf.tint(i & 1 ? rgb(0x7FB54A) : rgb(0xB86FA8)).size(0.5f));
    site.fence(-5.6f, 5.3f, -1.4f, 5.3f, 0.6f);
    site.barrel(5.4f, 1.2f);
    site.sack(4.8f, 2.2f);
    site.lamp(3.9f, 4.4f);
    site.tree(5.8f, -2.6f, 0.9f, 7);
    site.spikes(0, 0, 7, 8);
}

void storehouse(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 8.8f, 8.6f, kit.earth);
    site.house(
        -1.2f, -1.8f, 8.4f, 6.4f, 3.6f, 3.4f, AlongY, kit.plank.size(1.1f).doors(2.6f, TowardsY),
        kit.thatch.tint(kit.dark ? kit.thatch.colour : rgb(0xB98A48)));
    site.house(
        4.4f, -2.2f, 3.0f, 4.6f, 2.2f, 1.7f, AlongY, kit.plank.windows(1.3f, 0.9f, 0.5f, 0.7f, 1, 2, 0.7f), kit.thatch);
    site.crate(3.9f, 2.2f, 1.1f);
    site.crate(5.1f, 2.5f, 0.9f);
    // The third crate rests on the pile: it starts at 1.05, just under the top of the first, which
    // is 1.1 high.
    site.crate(4.4f, 2.3f, 0.8f, 1.05f, 0.6f);
    site.barrel(2.6f, 3.4f);
    site.barrel(3.3f, 3.9f);
    site.barrel(-5.4f, 2.6f);
    for (int i = 0; i < 5; ++i) site.sack(-3.9f + i * 0.62f, 2.9f + (i & 1) * 0.4f);
    site.box(-0.9f, 5.0f, 0.35f, 2.4f, 1.2f, 0.5f, kit.plank, 0.2f);
    site.ball(-1.8f, 5.5f, 0.36f, 0.36f, kit.plank, 1);
    site.ball(0.1f, 5.8f, 0.36f, 0.36f, kit.plank, 1);
    site.sack(-0.9f, 5.0f);
    site.flag(-5.8f, 1.0f, 0, 4.2f, kit.cloth2);
    site.tree(6.6f, 0.4f, 0.7f, 2, true);
    site.spikes(0, 0, 7.4f, 8);
}

void market(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 9, 9, kit.pave);
    site.tent(
        -1.6f, -2.6f, 5.4f, 4.6f, 4.6f, Paint(Cloth, kit.dark ? 0x3C2A5A : 0x5A2A6E, kit.dark ? 0x7A9A80 : 0xD9A441));
    site.tent(4.2f, -1.6f, 3.2f, 3.2f, 3.2f, kit.cloth2);
    site.stall(-4.9f, 2.6f, kit.cloth);
    site.stall(0.2f, 4.4f, Paint(Cloth, 0xD9A441, 0x6E2A3A));
    site.lamp(-2.3f, 3.4f, 2.4f);
    site.lamp(3.2f, 2.4f, 2.4f);
    site.crate(4.6f, 3.4f);
    site.barrel(5.6f, 2.4f);
    site.crate(-6.4f, 0.4f, 0.9f);
    site.sack(3.5f, 4.3f);
    site.box(2.3f, 1.4f, 0, 1.2f, 0.8f, 0.5f, kit.plank, 0.3f);
    site.ball(2.3f, 1.4f, 0.55f, 0.38f, kit.gold, 0.6f);
    site.flag(-4.8f, -4.4f, 0, 5, Paint(Cloth, 0x5A2A6E));
    site.spikes(0, 0, 7.4f, 8);
}

void library(Site& site) {
    const Materials& kit = site.kit;
    site.ground(0, 0, 9, 9, kit.earth);
    site.box(-0.6f, -1, 0, 9.6f, 7.0f, 0.8f, kit.stone2);
    site.house(
        -0.6f, -1, 8.6f, 6.0f, 5.0f, 3.8f, AlongX,
        kit.stone.windows(1.7f, 1.2f, 0.8f, 2.7f, 1, 2, 0.8f).doors(1.4f, TowardsY), kit.roof, 0.8f);
    for (int i = 0; i < 5; ++i) site.box(-4.4f + i * 1.9f, 2.2f, 0, 0.5f, 0.8f, 4.6f, kit.stone2);
    site.box(4.6f, 1.6f, 0, 3.2f, 3.2f, 9.4f, kit.stone.windows(2, 1.8f, 0.8f, 1.5f, 3, 2.6f, 0.9f));
    site.box(4.6f, 1.6f, 9.4f, 3.7f, 3.7f, 0.4f, kit.stone2);
    // Tower, ledge and roof meet at 9.4 and 9.8. The roof ends at 14.2 and the golden tip starts
    // at 14.0, so it grows out of the roof instead of balancing on its point.
    site.hip(4.6f, 1.6f, 9.8f, 3.9f, 3.9f, 4.4f, 0, 0, kit.roof);
    site.round(4.6f, 1.6f, 14.0f, 0.12f, 0.03f, 1.1f, kit.gold);
    site.round(4.6f, 3.28f, 7.9f, 0.01f, 0.01f, 0.01f, kit.gold);
    // The ball's middle lies 0.15 behind the tower's front at y 3.2, so only its front part stands
    // out and reads as a round golden face.
    site.ball(4.6f, 3.05f, 8.3f, 0.62f, kit.gold, 1);
    site.box(-3.4f, 4.6f, 0, 1.5f, 1.1f, 0.9f, kit.stone2);
    // An open book of two slabs: the dark one below is 0.1 larger each way and shows as a rim
    // around the light pages.
    site.box(-3.4f, 4.6f, 0.9f, 1.3f, 0.9f, 0.22f, Paint(Plain, 0x7A2E2A), 0.2f);
    site.box(-3.4f, 4.6f, 1.12f, 1.2f, 0.8f, 0.1f, Paint(Plain, 0xEFE3C4), 0.2f);
    site.tree(-6.2f, 2.4f, 0.9f, 3);
    site.lamp(1.9f, 4.4f);
    site.bush(6.6f, 3.6f, 0.8f, 2);
    site.spikes(0, 0, 7.4f, 8);
}

}  // namespace

// The numbers are the buildings' ids.
void cityPlans(Plans& plans) {
    // A row holds the picture's width and height, the pixels per unit, the point in the picture
    // where the plan's middle lands, and the function that builds it. The scales of both b03 wall
    // pages are repeated as divisors in innerWall and outerWall.
    plans["b01_barracks"] = {340, 280, 19.5f, 160, 168, barracks};
    plans["b02_castle"] = {560, 520, 14.2f, 280, 330, castle};
    plans["b03_wall"] = {520, 250, 17.0f, 260, 178, cityWall};
    plans["b03_inner"] = {1200, 280, 20, 600, 250, innerWall};
    plans["b03_outer"] = {1200, 360, 40, 600, 380, outerWall};
    plans["b06_altar"] = {300, 250, 19.5f, 150, 160, altar};
    plans["b07_arena"] = {360, 270, 17.5f, 180, 158, arena};
    plans["b08_science"] = {280, 390, 18.5f, 142, 300, science};
    plans["b09_smith"] = {330, 300, 19.5f, 165, 200, smith};
    plans["b10_council"] = {360, 350, 18.0f, 180, 232, council};
    plans["b11_hospital"] = {320, 300, 19.5f, 160, 200, hospital};
    plans["b12_store"] = {330, 280, 19.0f, 160, 176, storehouse};
    plans["b18_market"] = {330, 270, 19.5f, 162, 162, market};
    plans["b19_library"] = {320, 340, 18.5f, 152, 234, library};
}

}  // namespace art
