#include "Townsfolk.h"

#include <algorithm>
#include <cmath>

namespace art {

namespace {

constexpr float kTurn = 6.2831853f;

struct Wear {
    uint32_t coat, legs, hair;
};
Wear wearOf(Folk who, int look) {
    static const uint32_t coats[] = {0xB5483A, 0x3F7FB0, 0x5E8E3E, 0xC98F38, 0x8A5AA0, 0x4E8E8A};
    static const uint32_t hairs[] = {0x4A2E1A, 0x8A5A2A, 0xC9A050, 0x2A2220};
    const uint32_t coat = coats[unsigned(look) % 6], hair = hairs[unsigned(look + 1) % 4];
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
    const Pose& p;
    float s;
    V at(float side, float ahead, float up) const {
        const float c = std::cos(p.heading), n = std::sin(p.heading);
        return {p.x + (c * ahead - n * side) * s, p.y + (n * ahead + c * side) * s, p.z + up * s};
    }
};

void limb(Site& s, V from, V to, float r, const Paint& paint) {  // a row of balls, smooth enough at this size
    const V way = to - from;
    const int steps = std::max(2, int(std::sqrt(dot(way, way)) / (r * .8f)));
    for (int i = 0; i <= steps; i++) {
        const V q = from + way * (float(i) / float(steps));
        s.ball(q.x, q.y, q.z, r, paint);
    }
}

}  // namespace

void person(Site& s, Folk who, const Pose& p) {
    const Wear wear = wearOf(who, p.look);
    const float size = who == Folk::Child ? .95f : 1.35f, swing = p.step < 0 ? 0 : std::sin(p.step * kTurn) * .26f;
    const float hop = p.step < 0 ? 0 : std::abs(std::cos(p.step * kTurn)) * .05f;
    const Beside me{p, size};
    const Paint coat = P(Plain, wear.coat), legs = P(Plain, wear.legs), skin = P(Plain, 0xE0A878),
                hair = P(Plain, wear.hair), bone = P(Plain, 0xE2DCC6);
    const bool robe = who == Folk::Woman || who == Folk::Mage || who == Folk::Cultist;
    if (!robe)
        for (int i : {-1, 1})
            limb(s, me.at(float(i) * .1f, 0, .5f), me.at(float(i) * .1f, float(i) * swing, .07f), .085f * size, legs);
    const V hip = me.at(0, 0, (robe ? .02f : .42f) + hop), chest = me.at(0, 0, .62f + hop),
            head = me.at(0, .03f, 1.2f + hop);
    s.round(hip.x, hip.y, hip.z, (robe ? .3f : .21f) * size, .17f * size, (robe ? .62f : .24f) * size, coat);
    s.round(chest.x, chest.y, chest.z, .18f * size, .2f * size, .34f * size, coat);
    const float lift = p.arm * .75f;
    for (int i : {-1, 1}) {
        const float up = i > 0 ? lift : 0;
        limb(s, me.at(float(i) * .22f, 0, .92f + hop),
             me.at(float(i) * .27f, .12f - float(i) * swing * .8f + up * .2f, .55f + hop + up), .07f * size,
             who == Folk::Skeleton ? bone : coat);
    }
    s.ball(head.x, head.y, head.z, .155f * size, who == Folk::Skeleton ? bone : skin);
    switch (who) {
        case Folk::Guard:
        case Folk::Skeleton: {
            s.round(head.x, head.y, head.z - .02f, .17f * size, .15f * size, .1f * size, s.k.iron);
            s.round(head.x, head.y, head.z + .11f * size, .15f * size, .02f, .16f * size, s.k.iron);
            const V hand = me.at(.3f, .14f, .02f), shield = me.at(-.3f, .14f, .62f);
            s.round(hand.x, hand.y, p.z, .035f, .03f, 1.75f * size, s.k.plank);
            s.round(hand.x, hand.y, p.z + 1.75f * size, .06f, .005f, .3f * size, s.k.iron);
            s.ball(shield.x, shield.y, shield.z + hop, .2f * size, P(Plain, who == Folk::Guard ? 0xC9463A : 0x5A4A86),
                   1.2f);
            break;
        }
        case Folk::Mage:
        case Folk::Cultist: {
            s.round(head.x, head.y, head.z + .03f * size, .24f * size, .22f * size, .04f * size, coat);
            s.round(head.x, head.y, head.z + .07f * size, .15f * size, .01f, .38f * size, coat);
            const V hand = me.at(.3f, .16f, 0);
            s.round(hand.x, hand.y, p.z, .035f, .03f, 1.5f * size, s.k.plank);
            s.ball(hand.x, hand.y, p.z + 1.58f * size, .09f * size, s.k.glow);
            break;
        }
        case Folk::Woman: {
            const V bun = me.at(0, -.06f, 1.23f + hop);
            s.ball(bun.x, bun.y, bun.z, .165f * size, hair);
            const V basket = me.at(.28f, .2f, .52f);
            s.round(basket.x, basket.y, basket.z, .1f, .14f, .13f, P(Plank, 0xB8853E));
            break;
        }
        case Folk::Smith: {
            const V tool = me.at(.27f, .3f, .6f + lift);
            s.ball(head.x, head.y, head.z + .04f * size, .15f * size, hair);
            s.box(tool.x, tool.y, tool.z, .2f, .14f, .14f, s.k.iron, p.heading);
            break;
        }
        case Folk::Porter: {
            const V load = me.at(0, -.24f, .72f + hop);
            s.ball(load.x, load.y, load.z, .27f * size, P(Plain, 0xCDB488), 1.15f);
            s.round(head.x, head.y, head.z + .05f * size, .25f * size, .05f, .13f * size, s.k.thatch);
            break;
        }
        default: {
            const V crown = me.at(0, -.03f, 1.25f + hop);
            s.ball(crown.x, crown.y, crown.z, .155f * size, hair);
        }
    }
}

void horse(Site& s, const Pose& p, bool rider) {
    const Beside me{p, 1.25f};
    const Paint coat = P(Plain, p.look & 1 ? 0x6E4A30 : 0xC9BCA8), mane = P(Plain, p.look & 1 ? 0x2E1E14 : 0x7E6A52);
    const float hop = p.step < 0 ? 0 : std::abs(std::sin(p.step * kTurn)) * .05f;
    for (int i = 0; i < 4; i++) {
        const float swing =
            p.step < 0 ? 0 : std::sin(p.step * kTurn + float(i % 2 ? 3.14f : 0) + float(i / 2) * 1.6f) * .24f;
        const float along = i < 2 ? .52f : -.5f, side = i % 2 ? .16f : -.16f;
        limb(s, me.at(side, along, .75f), me.at(side, along + swing, .08f), .085f, coat);
    }
    limb(s, me.at(0, -.48f, .88f + hop), me.at(0, .5f, .92f + hop), .3f, coat);
    limb(s, me.at(0, .62f, 1.0f + hop), me.at(0, .92f, 1.5f + hop), .16f, coat);
    limb(s, me.at(0, .92f, 1.52f + hop), me.at(0, 1.2f, 1.36f + hop), .12f, coat);
    limb(s, me.at(0, .52f, 1.2f + hop), me.at(0, .8f, 1.62f + hop), .08f, mane);
    limb(s, me.at(0, -.78f, 1.0f + hop), me.at(0, -.98f, .5f + hop), .07f, mane);
    if (!rider) return;
    const V seat = me.at(0, 0, .78f + hop);
    person(s, Folk::Guard, {.x = seat.x, .y = seat.y, .z = seat.z - .1f, .heading = p.heading, .look = p.look});
}

void cart(Site& s, const Pose& p) {
    const Beside me{p, 1};
    const V front = me.at(0, 1.5f, 0), bed = me.at(0, -.4f, .55f);
    horse(s, {.x = front.x, .y = front.y, .heading = p.heading, .step = p.step, .look = 1}, false);
    s.box(bed.x, bed.y, bed.z, 2.0f, 1.1f, .16f, s.k.plank, p.heading);
    for (int i : {-1, 1}) {
        const V rail = me.at(float(i) * .52f, -.4f, .7f);
        s.box(rail.x, rail.y, rail.z, 2.0f, .08f, .36f, s.k.plank, p.heading);
        for (float along : {-1.0f, .25f}) {
            const V wheel = me.at(float(i) * .62f, along, .42f);
            s.ball(wheel.x, wheel.y, wheel.z, .36f, P(Plank, 0x6E4829));
        }
    }
    for (int i = 0; i < 5; i++) {
        const V sack = me.at(i % 2 ? .22f : -.22f, -1.05f + float(i) * .3f, .95f);
        s.ball(sack.x, sack.y, sack.z, .29f, i % 3 ? P(Plain, 0xCDB488) : P(Plain, 0xC97A3A));
    }
}

void windmill(Site& s, float turn) {
    s.round(0, 0, 0, 1.9f, 1.5f, 1.0f, s.k.stone2);
    s.round(0, 0, 1, 1.55f, 1.05f, 3.6f, s.k.plaster.windows(2.4f, 1.2f, .45f, .8f, 2, 1.5f, .8f).doors(1.1f, 4));
    s.round(0, 0, 4.6f, 1.35f, .05f, 1.5f, s.k.roof2);
    // The wheel stands square to the view: its spokes run along (1, -1) and upwards.
    const V hub{1.2f, 1.2f, 4.2f};
    limb(s, {.5f, .5f, 4.2f}, hub, .14f, s.k.plank);
    for (int i = 0; i < 4; i++) {
        const float a = turn + float(i) * kTurn / 4, across = std::cos(a) * .7071f, up = std::sin(a);
        for (int k = 1; k < 15; k++) {
            const float r = float(k) * .2f;
            const V q{hub.x + across * r, hub.y - across * r, hub.z + up * r};
            s.ball(q.x, q.y, q.z, .09f, s.k.plank);
            if (k < 4) continue;
            const float sx = -std::sin(a) * .7071f, su = std::cos(a);  // cloth on one side of each spoke
            for (int w = 1; w < 4; w++)
                s.ball(q.x + sx * .17f * float(w), q.y - sx * .17f * float(w), q.z + su * .17f * float(w), .11f,
                       P(Plain, k % 4 ? 0xEADFC4 : 0xC9B48A));
        }
    }
    s.ball(hub.x, hub.y, hub.z, .2f, s.k.gold);
}

void fountain(Site& s) {
    const Paint water = [] {
        Paint p = P(Water, 0x3E8EC0);
        p.b = rgb(0x7FC8E8);
        return p;
    }();
    s.round(0, 0, 0, 2.7f, 2.6f, .3f, s.k.stone2);
    s.round(0, 0, .3f, 2.35f, 2.4f, .5f, s.k.stone);
    s.round(0, 0, .62f, 2.1f, 2.1f, .2f, water);
    s.round(0, 0, .8f, .34f, .26f, 1.2f, s.k.stone);
    s.round(0, 0, 1.9f, .5f, 1.05f, .28f, s.k.stone);
    s.round(0, 0, 2.1f, .9f, .9f, .1f, water);
    s.round(0, 0, 2.1f, .2f, .15f, .7f, s.k.stone2);
    s.ball(0, 0, 2.95f, .22f, s.k.gold);
}

}  // namespace art
