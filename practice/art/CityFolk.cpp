// People, carts, the fountain and the mill: solids that move.
#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <numbers>

#include "CityLife.h"
#include "solids/Townsfolk.h"

namespace art {

namespace {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kScale = 17;  // points a unit, as the buildings nearby

// Solids drawn around one point of the frame; `place` is where the ground's middle lies.
void build(Picture& frame, float x, float y, int w, int h, bool undead, const std::function<void(Site&)>& make,
           float scale = kScale) {
    Site site(undead ? art::undead() : human());
    site.groundNear = 0;  // too grainy for small figures
    make(site);
    const int left = int(std::floor(x)) - w / 2, top = int(std::floor(y)) - h * 3 / 5;
    over(frame, site.render(w, h, scale, x - float(left), y - float(top), 2), left, top);
}

float headingOf(float right, float down) {  // the way on the ground that leads so over the screen
    return std::atan2(2 * down - right, right + 2 * down);
}

const std::map<std::string, Folk>& folkNames() {
    static const std::map<std::string, Folk> all = {
        {"man", Folk::Man},       {"woman", Folk::Woman},       {"child", Folk::Child},
        {"guard", Folk::Guard},   {"mage", Folk::Mage},         {"smith", Folk::Smith},
        {"porter", Folk::Porter}, {"skeleton", Folk::Skeleton}, {"cultist", Folk::Cultist}};
    return all;
}

void jet(Picture& p, float x, float y, float reach, float height, float drop, float t, int seed) {
    for (int i = 0; i < 34; i++) {
        const float k = part(t + float(i) / 34), spray = (jitter(i % 17, seed) - .5f) * 2.2f * k;
        const float px = x + reach * k + spray, py = y - height * 4 * k * (1 - k) + drop * k * k;
        dab(p, px, py, 1.3f + 1.1f * k, 0xDFF4FF, .75f * (1 - k * .5f));
        if (i % 3 == 0) dab(p, px - .5f, py - .6f, 1.0f, 0xFFFFFF, .9f);
    }
}

}  // namespace

Frames stroll(const Order& o) {
    Frames frames = empty(o, 90);
    const Value folk = o.how["folk"];
    const bool undead = o.num("undead") != 0;
    const float rx = float(o.w) / 2 - 44, ry = float(o.h) / 2 - 40;
    for (std::size_t f = 0; f < frames.size(); f++) {
        const float t = float(f) / float(frames.size()), a = t * 2 * kPi * (o.num("back") ? -1 : 1);
        const float x = float(o.w) / 2 + rx * std::cos(a), y = float(o.h) / 2 + 16 + ry * std::sin(a);
        const float way = headingOf(-rx * std::sin(a) * (o.num("back") ? -1.f : 1.f),
                                    ry * std::cos(a) * (o.num("back") ? -1.f : 1.f));
        const float step = part(t * std::round(2 * kPi * std::max(rx, 20.f) / 26));
        build(frames[f], x, y, 120, 104, undead, [&](Site& s) {
            for (std::size_t i = 0; i < folk.size(); i++) {
                const std::string who = folk.at(i).text();
                const float side = float(i) * .62f - float(folk.size() - 1) * .31f;
                const Pose p{.x = -std::sin(way) * side,
                             .y = std::cos(way) * side,
                             .heading = way,
                             .step = part(step + float(i) * .3f),
                             .look = int(o.num("look")) + int(i)};
                if (who == "cart")
                    cart(s, p);
                else if (who == "rider")
                    horse(s, p, true);
                else
                    person(s, folkNames().at(who), p);
            }
        });
    }
    return frames;
}

Frames drive(const Order& o) {
    Frames frames = empty(o, 16);
    for (std::size_t f = 0; f < frames.size(); f++)
        build(frames[f], float(o.w) / 2, float(o.h) * .7f, o.w, o.h, o.num("undead") != 0,
              [&](Site& s) { cart(s, {.heading = headingOf(1, 0), .step = float(f) / float(frames.size())}); });
    return frames;
}

Frames stay(const Order& o) {
    Frames frames = empty(o, 24);
    const Value folk = o.how["folk"];
    const float facing = float(o.num("facing")) * kPi / 180;
    for (std::size_t f = 0; f < frames.size(); f++) {
        const float t = float(f) / float(frames.size());
        build(frames[f], float(o.w) / 2, float(o.h) * .6f, o.w, o.h, o.num("undead") != 0, [&](Site& s) {
            for (std::size_t i = 0; i < folk.size(); i++) {
                const Folk who = folkNames().at(folk.at(i).text());
                const float place = float(i) - float(folk.size() - 1) / 2, at = part(t + float(i) * .37f);
                const float look = .45f * std::sin(at * 2 * kPi),
                            strike = std::pow(std::abs(std::sin(t * 2 * kPi)), 3.f);
                person(s, who,
                       {.x = place * .95f,
                        .y = -place * .95f,
                        .heading = facing + look,
                        .arm = who == Folk::Smith ? strike : 0,
                        .look = int(i) + int(o.num("look"))});
            }
            if (o.text("beside") == "anvil") {
                s.box(.6f, .3f, 0, .5f, .5f, .55f, s.k.plank);
                s.box(.6f, .3f, .55f, .62f, .3f, .2f, s.k.iron, facing);
            }
        });
        if (o.text("beside") == "anvil" && std::abs(std::sin(t * 2 * kPi)) < .35f)  // sparks when the hammer falls
            for (int i = 0; i < 9; i++) {
                const float a = jitter(i, int(f)) * 2 * kPi, r = 3 + 13 * jitter(i, int(f) + 40);
                dab(frames[f], float(o.w) * .5f + 5 + r * std::cos(a), float(o.h) * .6f - 2 + r * .7f * std::sin(a),
                    1.8f, 0xFFD870, .95f, 1);
            }
    }
    return frames;
}

Frames fountainFrames(const Order& o) {
    Frames frames = empty(o, 17);
    Picture stone(o.w, o.h);
    const float x = float(o.w) / 2, y = float(o.h) * .66f;
    build(stone, x, y, o.w, o.h, o.num("undead") != 0, [](Site& s) { fountain(s); });
    for (std::size_t f = 0; f < frames.size(); f++) {
        frames[f] = stone;
        const float t = float(f) / float(frames.size()) * 2;  // the jets repeat after half a list
        for (int i = 0; i < 8; i++) {
            const float a = float(i) * kPi / 4 + .4f;
            jet(frames[f], x + std::cos(a) * 4, y - 42, std::cos(a) * 30, 17, 26 + std::sin(a) * 14, part(t), i);
        }
        for (int i = 0; i < 16; i++) {  // rings where the water falls
            const float age = part(t * .5f + jitter(i, 2)), a = float(i) * kPi / 8;
            dab(frames[f], x + std::cos(a) * 32, y - 9 + std::sin(a) * 14, 2 + 5 * age, 0xE8F8FF, .4f * (1 - age));
        }
    }
    return frames;
}

Frames mill(const Order& o) {
    Frames frames = empty(o, 20);
    for (std::size_t f = 0; f < frames.size(); f++) {
        const float turn = float(f) / float(frames.size()) * kPi / 2;
        build(
            frames[f], float(o.w) / 2, float(o.h) * .6f, o.w, o.h, o.num("undead") != 0,
            [&](Site& s) { windmill(s, turn); }, float(o.num("scale", 12)));
        if (o.num("haze") > 0) haze(frames[f], o.num("haze"));
    }
    return frames;
}

Frames hover(const Order& o) {
    Frames frames = empty(o, 24);
    for (std::size_t f = 0; f < frames.size(); f++) {
        const float t = float(f) / float(frames.size()) * 2 * kPi;
        build(frames[f], float(o.w) / 2, float(o.h) * .6f, o.w, o.h, true, [&](Site& s) {
            s.groundShadow = 0;
            for (int i = 0; i < 3; i++)
                s.crystal(float(i - 1) * 1.5f, float(1 - i) * .8f, 1.1f + .3f * std::sin(t + float(i) * 2),
                          .55f + .2f * float(i % 2), s.k.glow);
        });
    }
    return frames;
}

}  // namespace art
