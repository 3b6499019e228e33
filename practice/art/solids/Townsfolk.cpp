/*
 * Draws people, a horse, a cart, a windmill and a fountain as groups of small solids in a Site. A
 * Pose gives place, heading and moment of the stride; Beside turns offsets from a figure's middle
 * into places in the scene, and rod strings balls between two such places to make limbs. The cart
 * calls the horse, and the horse can call person for its rider. Nothing is kept between calls, so
 * movement comes from calling again with another step, arm or turn.
 */
#include "Townsfolk.h"

#include <algorithm>
#include <cmath>

namespace art {

namespace {

constexpr float kTurn = 6.2831853f;

struct Wear {
    std::uint32_t coat, legs, hair;
};
// Five trades have fixed clothes and ignore `look`; the rest take coat and hair from the lists. As
// these are 6 and 4 long, the pairs repeat after 12 looks.
Wear wearOf(Folk who, int look) {
    static const std::uint32_t coats[] = {0xB5483A, 0x3F7FB0, 0x5E8E3E, 0xC98F38, 0x8A5AA0, 0x4E8E8A};
    static const std::uint32_t hairs[] = {0x4A2E1A, 0x8A5A2A, 0xC9A050, 0x2A2220};
    // The cast to unsigned keeps the index within the list for a negative look.
    const std::uint32_t coat = coats[static_cast<unsigned>(look) % 6],
                        hair = hairs[static_cast<unsigned>(look + 1) % 4];
    switch (who) {
        case Folk::Guard:
            return {0x2F66B8, 0x59616B, 0x9AA8B4};
        case Folk::Mage:
            return {0x6A4AB0, 0x4A3A70, 0xE6E2DA};
        case Folk::Smith:
            return {0x7A5232, 0x4A3526, 0x3A2418};
        case Folk::Skeleton:
            return {0x4A3A66, 0xCFC8B0, 0xE2DCC6};
        case Folk::Cultist:
            return {0x2E6A5C, 0x25212F, 0x3A3050};
        default:
            return {coat, 0x5A4634, hair};
    }
}

// A point beside the middle of a figure: `side` to its right hand, `ahead` before it.
struct Beside {
    // Only a reference: the pose must outlive this helper.
    const Pose& p;
    float s;
    // With heading 0, ahead is +x and the right hand is +y. The offsets are scaled by s, the
    // figure's own place is not.
    Vec3 at(float side, float ahead, float up) const {
        const float cosine = std::cos(p.heading), sine = std::sin(p.heading);
        return {p.x + (cosine * ahead - sine * side) * s, p.y + (sine * ahead + cosine * side) * s, p.z + up * s};
    }
};

void rod(Site& site, Vec3 from, Vec3 to, float r, const Paint& paint) {  // a row of balls, smooth enough at this size
    const Vec3 way = to - from;
    // Balls stand about 0.8 of their radius apart, so they melt into one another. A standing man's
    // leg, 0.58 long with r = 0.115, gets 6 steps and so 7 balls. `r` must be above zero.
    const int steps = std::max(2, static_cast<int>(std::sqrt(dot(way, way)) / (r * 0.8f)));
    for (int i = 0; i <= steps; ++i) {
        const Vec3 at = from + way * (static_cast<float>(i) / steps);
        site.ball(at.x, at.y, at.z, r, paint);
    }
}

}  // namespace

void person(Site& site, Folk who, const Pose& pose) {
    const Wear wear = wearOf(who, pose.look);
    // A step below 0 means standing still; otherwise 0 to 1 is one whole stride. The body offsets
    // are for a figure of scale 1, so a child has the same build, only smaller.
    const float size = who == Folk::Child ? 0.95f : 1.35f,
                swing = pose.step < 0 ? 0 : std::sin(pose.step * kTurn) * 0.26f;
    // Cosine against the sine of the swing: the body is highest when the legs pass each other and
    // lowest when they are furthest apart.
    const float hop = pose.step < 0 ? 0 : std::abs(std::cos(pose.step * kTurn)) * 0.05f;
    const Beside me{pose, size};
    const Paint coat = Paint(Plain, wear.coat), legs = Paint(Plain, wear.legs), skin = Paint(Plain, 0xE0A878),
                hair = Paint(Plain, wear.hair), bone = Paint(Plain, 0xE2DCC6);
    // A robe reaches down to 0.02 and hides the legs, so none are drawn.
    const bool robe = who == Folk::Woman || who == Folk::Mage || who == Folk::Cultist;
    if (!robe)
        for (int i : {-1, 1})
            rod(site, me.at(i * 0.1f, 0, 0.5f), me.at(i * 0.1f, i * swing, 0.07f), 0.085f * size, legs);
    // Already in the scene's units, as `at` has scaled it; the radii and heights below still need
    // their own `size`.
    const Vec3 hip = me.at(0, 0, (robe ? 0.02f : 0.42f) + hop), chest = me.at(0, 0, 0.62f + hop),
               head = me.at(0, 0.03f, 1.2f + hop);
    site.round(hip.x, hip.y, hip.z, (robe ? 0.3f : 0.21f) * size, 0.17f * size, (robe ? 0.62f : 0.24f) * size, coat);
    site.round(chest.x, chest.y, chest.z, 0.18f * size, 0.2f * size, 0.34f * size, coat);
    // Raises the right arm only, the one with i = 1.
    const float lift = pose.arm * 0.75f;
    for (int i : {-1, 1}) {
        const float up = i > 0 ? lift : 0;
        // The minus sign lets each arm swing against the leg on its side. A raised hand also moves
        // a little forwards.
        rod(site, me.at(i * 0.22f, 0, 0.92f + hop),
            me.at(i * 0.27f, 0.12f - i * swing * 0.8f + up * 0.2f, 0.55f + hop + up), 0.07f * size,
            who == Folk::Skeleton ? bone : coat);
    }
    site.ball(head.x, head.y, head.z, 0.155f * size, who == Folk::Skeleton ? bone : skin);
    switch (who) {
        case Folk::Guard:
        case Folk::Skeleton: {
            site.round(head.x, head.y, head.z - 0.02f, 0.17f * size, 0.15f * size, 0.1f * size, site.kit.iron);
            site.round(head.x, head.y, head.z + 0.11f * size, 0.15f * size, 0.02f, 0.16f * size, site.kit.iron);
            const Vec3 hand = me.at(0.3f, 0.14f, 0.02f), shield = me.at(-0.3f, 0.14f, 0.62f);
            // Stands on pose.z rather than on the hopping hand, so the shaft doesn't leave the
            // ground at each step; the shield does move with the body.
            site.round(hand.x, hand.y, pose.z, 0.035f, 0.03f, 1.75f * size, site.kit.plank);
            site.round(hand.x, hand.y, pose.z + 1.75f * size, 0.06f, 0.005f, 0.3f * size, site.kit.iron);
            site.ball(
                shield.x, shield.y, shield.z + hop, 0.2f * size, Paint(Plain, who == Folk::Guard ? 0xC9463A : 0x5A4A86),
                1.2f);
            break;
        }
        case Folk::Mage:
        case Folk::Cultist: {
            site.round(head.x, head.y, head.z + 0.03f * size, 0.24f * size, 0.22f * size, 0.04f * size, coat);
            site.round(head.x, head.y, head.z + 0.07f * size, 0.15f * size, 0.01f, 0.38f * size, coat);
            const Vec3 hand = me.at(0.3f, 0.16f, 0);
            site.round(hand.x, hand.y, pose.z, 0.035f, 0.03f, 1.5f * size, site.kit.plank);
            // The glowing ball reaches down to 1.49, just into the staff's end at 1.5.
            site.ball(hand.x, hand.y, pose.z + 1.58f * size, 0.09f * size, site.kit.glow);
            break;
        }
        case Folk::Woman: {
            // Larger than the head but set further back, so the face stays free.
            const Vec3 bun = me.at(0, -0.06f, 1.23f + hop);
            site.ball(bun.x, bun.y, bun.z, 0.165f * size, hair);
            const Vec3 basket = me.at(0.28f, 0.2f, 0.52f);
            site.round(basket.x, basket.y, basket.z, 0.1f, 0.14f, 0.13f, Paint(Plank, 0xB8853E));
            break;
        }
        case Folk::Smith: {
            // Adding `lift` keeps the tool at the raised right hand: with arm = 1 the hand is at
            // 1.30 and the tool at 1.35, before scaling.
            const Vec3 tool = me.at(0.27f, 0.3f, 0.6f + lift);
            site.ball(head.x, head.y, head.z + 0.04f * size, 0.15f * size, hair);
            site.box(tool.x, tool.y, tool.z, 0.2f, 0.14f, 0.14f, site.kit.iron, pose.heading);
            break;
        }
        case Folk::Porter: {
            const Vec3 load = me.at(0, -0.24f, 0.72f + hop);
            // The load hangs behind the back and hops with the body.
            site.ball(load.x, load.y, load.z, 0.27f * size, Paint(Plain, 0xCDB488), 1.15f);
            site.round(head.x, head.y, head.z + 0.05f * size, 0.25f * size, 0.05f, 0.13f * size, site.kit.thatch);
            break;
        }
        default: {
            const Vec3 crown = me.at(0, -0.03f, 1.25f + hop);
            site.ball(crown.x, crown.y, crown.z, 0.155f * size, hair);
        }
    }
}

void horse(Site& site, const Pose& pose, bool rider) {
    const Beside me{pose, 1.25f};
    const Paint coat = Paint(Plain, pose.look & 1 ? 0x6E4A30 : 0xC9BCA8),
                mane = Paint(Plain, pose.look & 1 ? 0x2E1E14 : 0x7E6A52);
    const float hop = pose.step < 0 ? 0 : std::abs(std::sin(pose.step * kTurn)) * 0.05f;
    for (int i = 0; i < 4; ++i) {
        // Left and right legs move half a turn apart, and the hind pair runs 1.6 radians, about a
        // quarter turn, ahead of the front pair in phase.
        const float swing =
            pose.step < 0
                ? 0
                : std::sin(pose.step * kTurn + static_cast<float>(i % 2 ? 3.14f : 0) + (i / 2) * 1.6f) * 0.24f;
        const float along = i < 2 ? 0.52f : -0.5f, side = i % 2 ? 0.16f : -0.16f;
        rod(site, me.at(side, along, 0.75f), me.at(side, along + swing, 0.08f), 0.085f, coat);
    }
    // Trunk, neck, head, mane and tail share the same hop, so they stay joined; the legs keep
    // their height and reach into the trunk.
    rod(site, me.at(0, -0.48f, 0.88f + hop), me.at(0, 0.5f, 0.92f + hop), 0.3f, coat);
    rod(site, me.at(0, 0.62f, 1.0f + hop), me.at(0, 0.92f, 1.5f + hop), 0.16f, coat);
    rod(site, me.at(0, 0.92f, 1.52f + hop), me.at(0, 1.2f, 1.36f + hop), 0.12f, coat);
    rod(site, me.at(0, 0.52f, 1.2f + hop), me.at(0, 0.8f, 1.62f + hop), 0.08f, mane);
    rod(site, me.at(0, -0.78f, 1.0f + hop), me.at(0, -0.98f, 0.5f + hop), 0.07f, mane);
    if (!rider) return;
    // A place in the scene, which becomes the rider's own pose. He sits 0.1 lower, so that his
    // legs sink into the horse, and his spear starts from that height, not from the ground.
    const Vec3 seat = me.at(0, 0, 0.78f + hop);
    person(
        site, Folk::Guard, {.x = seat.x, .y = seat.y, .z = seat.z - 0.1f, .heading = pose.heading, .look = pose.look});
}

void cart(Site& site, const Pose& pose) {
    // Scale 1, so the offsets are plain units. The horse walks 1.5 ahead of the cart's middle, and
    // only it moves with the step; bed, wheels and load stay level.
    const Beside me{pose, 1};
    const Vec3 front = me.at(0, 1.5f, 0), bed = me.at(0, -0.4f, 0.55f);
    horse(site, {.x = front.x, .y = front.y, .heading = pose.heading, .step = pose.step, .look = 1}, false);
    site.box(bed.x, bed.y, bed.z, 2.0f, 1.1f, 0.16f, site.kit.plank, pose.heading);
    for (int i : {-1, 1}) {
        const Vec3 rail = me.at(i * 0.52f, -0.4f, 0.7f);
        site.box(rail.x, rail.y, rail.z, 2.0f, 0.08f, 0.36f, site.kit.plank, pose.heading);
        for (float along : {-1.0f, 0.25f}) {
            const Vec3 wheel = me.at(i * 0.62f, along, 0.42f);
            site.ball(wheel.x, wheel.y, wheel.z, 0.36f, Paint(Plank, 0x6E4829));
        }
    }
    for (int i = 0; i < 5; ++i) {
        // The sacks lie in two staggered rows, from 1.05 behind the middle to 0.15 before it.
        const Vec3 sack = me.at(i % 2 ? 0.22f : -0.22f, -1.05f + i * 0.3f, 0.95f);
        site.ball(sack.x, sack.y, sack.z, 0.29f, i % 3 ? Paint(Plain, 0xCDB488) : Paint(Plain, 0xC97A3A));
    }
}

void windmill(Site& site, float turn) {
    site.round(0, 0, 0, 1.9f, 1.5f, 1.0f, site.kit.stone2);
    site.round(
        0, 0, 1, 1.55f, 1.05f, 3.6f,
        site.kit.plaster.windows(2.4f, 1.2f, 0.45f, 0.8f, 2, 1.5f, 0.8f).doors(1.1f, AllRound));
    site.round(0, 0, 4.6f, 1.35f, 0.05f, 1.5f, site.kit.roof2);
    // The wheel stands square to the view: its spokes run along (1, -1) and upwards.
    const Vec3 hub{1.2f, 1.2f, 4.2f};
    // The axle starts inside the tower and carries the wheel 1.7 from its middle. That is more
    // than the body's greatest radius above the plinth, 1.55, so the sails pass clear of it.
    rod(site, {0.5f, 0.5f, 4.2f}, hub, 0.14f, site.kit.plank);
    for (int i = 0; i < 4; ++i) {
        // The four spokes are alike, so the picture repeats after a quarter turn. The factor
        // 0.7071 shares the sideways reach equally between x and -y.
        const float spoke = turn + i * kTurn / 4, across = std::cos(spoke) * 0.7071f, up = std::sin(spoke);
        for (int bead = 1; bead < 15; ++bead) {
            // Beads run from 0.2 to 2.8 from the hub, so the lowest still hangs 1.4 above the
            // ground. The first three carry no cloth.
            const float r = bead * 0.2f;
            const Vec3 at{hub.x + across * r, hub.y - across * r, hub.z + up * r};
            site.ball(at.x, at.y, at.z, 0.09f, site.kit.plank);
            if (bead < 4) continue;
            // The spoke's direction turned by a quarter: when a spoke lies level, its cloth runs
            // straight up. Three balls, 0.17 apart, make its width.
            const float clothX = -std::sin(spoke) * 0.7071f,
                        clothUp = std::cos(spoke);  // cloth on one side of each spoke
            for (int w = 1; w < 4; ++w)
                site.ball(
                    at.x + clothX * 0.17f * w, at.y - clothX * 0.17f * w, at.z + clothUp * 0.17f * w, 0.11f,
                    Paint(Plain, bead % 4 ? 0xEADFC4 : 0xC9B48A));
        }
    }
    site.ball(hub.x, hub.y, hub.z, 0.2f, site.kit.gold);
}

void fountain(Site& site) {
    const Paint water = [] {
        Paint paint = Paint(Water, 0x3E8EC0);
        paint.second = rgb(0x7FC8E8);
        return paint;
    }();
    site.round(0, 0, 0, 2.7f, 2.6f, 0.3f, site.kit.stone2);
    site.round(0, 0, 0.3f, 2.35f, 2.4f, 0.5f, site.kit.stone);
    // The bowl is solid, so the water has to rise above it: its top is at 0.82, the stone's at
    // 0.8. Being 0.3 narrower, it leaves a rim of stone. The upper bowl does the same, with 2.2
    // over 2.18.
    site.round(0, 0, 0.62f, 2.1f, 2.1f, 0.2f, water);
    site.round(0, 0, 0.8f, 0.34f, 0.26f, 1.2f, site.kit.stone);
    site.round(0, 0, 1.9f, 0.5f, 1.05f, 0.28f, site.kit.stone);
    site.round(0, 0, 2.1f, 0.9f, 0.9f, 0.1f, water);
    site.round(0, 0, 2.1f, 0.2f, 0.15f, 0.7f, site.kit.stone2);
    site.ball(0, 0, 2.95f, 0.22f, site.kit.gold);
}

}  // namespace art
