// People, carts, the fountain and the mill: solids that move.
#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <numbers>

#include "CityLife.h"
#include "Sheet.h"
#include "solids/Townsfolk.h"

namespace art {

namespace {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kScale = 17;  // points a unit, as the buildings nearby

// Solids drawn around one point of the frame; `place` is where the ground's middle lies.
void build(
    Picture& frame, float x, float y, int w, int h, bool undead, const std::function<void(Site&)>& make,
    float scale = kScale) {
    // The parameter hides the function of the same name, so the kit has to be fetched as
    // art::undead().
    Site site(undead ? art::undead() : human());
    site.groundNear = 0;  // too grainy for small figures
    make(site);
    // The w by h box is set on whole pixels, with the wanted point at half its width and three
    // fifths of its height. The fraction that floor cuts off goes into render through x - left and
    // y - top, so a walker glides instead of jumping by pixels. With x = 100.4 and w = 120, left
    // is 40 and the solids stand at 60.4 inside the box.
    const int left = static_cast<int>(std::floor(x)) - w / 2, top = static_cast<int>(std::floor(y)) - h * 3 / 5;
    over(frame, site.render(w, h, scale, x - left, y - top, 2), left, top);
}

// Undoes a slanted view in which right is x - y and down is (x + y) / 2 on the ground. Length does
// not matter, as atan2 looks at the ratio alone. Straight to the right, (1, 0), gives atan2(-1,
// 1), minus 45 degrees; straight down, (0, 1), gives plus 45.
float headingOf(float right, float down) {  // the way on the ground that leads so over the screen
    return std::atan2(2 * down - right, right + 2 * down);
}

// Built at the first call and kept. The callers look names up with at(), which throws
// std::out_of_range for a name that is not listed; "cart" and "rider" are not people and stroll
// must catch them first.
const std::map<std::string, Folk>& folkNames() {
    static const std::map<std::string, Folk> all = {
        {"man", Folk::Man},       {"woman", Folk::Woman},       {"child", Folk::Child},
        {"guard", Folk::Guard},   {"mage", Folk::Mage},         {"smith", Folk::Smith},
        {"porter", Folk::Porter}, {"skeleton", Folk::Skeleton}, {"cultist", Folk::Cultist}};
    return all;
}

// Spreads 34 drops along one arc, all moved on by t. The term 4 * share * (1 - share) is 0 at both
// ends and 1 in the middle, while drop grows with the square. With height 17 and drop 26 the water
// stands 17 - 6.5 = 10.5 above its start at half way and ends 26 below it.
void jet(Picture& picture, float x, float y, float reach, float height, float drop, float t, int seed) {
    for (int i = 0; i < 34; ++i) {
        // Spray is multiplied by share, so the jet leaves its mouth as a thin thread and is up to
        // 1.1 wide to either side where it lands.
        const float share = part(t + static_cast<float>(i) / 34), spray = (jitter(i % 17, seed) - 0.5f) * 2.2f * share;
        const float px = x + reach * share + spray, py = y - height * 4 * share * (1 - share) + drop * share * share;
        dab(picture, px, py, 1.3f + 1.1f * share, 0xDFF4FF, 0.75f * (1 - share * 0.5f));
        if (i % 3 == 0) dab(picture, px - 0.5f, py - 0.6f, 1.0f, 0xFFFFFF, 0.9f);
    }
}

}  // namespace

Frames stroll(const Order& order) {
    Frames frames = empty(order, 90);
    const Value folk = order.how["folk"];
    const bool undead = order.num("undead") != 0;
    const float rx = static_cast<float>(order.w) / 2 - 44, ry = static_cast<float>(order.h) / 2 - 40;
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        // t stops short of 1, so the last frame leads on to the first instead of repeating it.
        // "back" turns the round the other way.
        const float t = static_cast<float>(frame) / frames.size(), turn = t * 2 * kPi * (order.num("back") ? -1 : 1);
        const float x = static_cast<float>(order.w) / 2 + rx * std::cos(turn),
                    y = static_cast<float>(order.h) / 2 + 16 + ry * std::sin(turn);
        // These are the derivatives of x and y along the ellipse. The sign for "back" has to be
        // applied here as well, or the group would walk backwards.
        const float way = headingOf(
            -rx * std::sin(turn) * (order.num("back") ? -1.0f : 1.0f),
            ry * std::cos(turn) * (order.num("back") ? -1.0f : 1.0f));
        // The length of the way, taken as a circle of radius rx, is cut into steps of about 26
        // points and rounded to a whole number, so the feet meet again at the seam. With rx = 96
        // that is 603 / 26 = 23.2, thus 23 steps.
        const float step = part(t * std::round(2 * kPi * std::max(rx, 20.0f) / 26));
        build(frames[frame], x, y, 120, 104, undead, [&](Site& site) {
            for (std::size_t i = 0; i < folk.size(); ++i) {
                const std::string who = folk.at(i).text();
                // Centres the row on the path: three people stand at -0.62, 0 and 0.62.
                const float side = i * 0.62f - (folk.size() - 1) * 0.31f;
                // (-sin, cos) is square to the heading, so they walk abreast however the path
                // bends. The 0.3 between neighbours keeps them from marching in step.
                const Pose pose{
                    .x = -std::sin(way) * side,
                    .y = std::cos(way) * side,
                    .heading = way,
                    .step = part(step + i * 0.3f),
                    .look = static_cast<int>(order.num("look")) + static_cast<int>(i)};
                if (who == "cart")
                    cart(site, pose);
                else if (who == "rider")
                    horse(site, pose, true);
                else
                    person(site, folkNames().at(who), pose);
            }
        });
    }
    return frames;
}

// The cart rolls on the spot, heading right across the screen; its step runs through once in the
// list, so the run can be repeated while something else moves the picture.
Frames drive(const Order& order) {
    Frames frames = empty(order, 16);
    for (std::size_t frame = 0; frame < frames.size(); ++frame)
        build(
            frames[frame], static_cast<float>(order.w) / 2, order.h * 0.7f, order.w, order.h, order.num("undead") != 0,
            [&](Site& site) {
                cart(site, {.heading = headingOf(1, 0), .step = static_cast<float>(frame) / frames.size()});
            });
    return frames;
}

// As large as its pictures where the world map shows it, at 0.35.
void carriage(const Order& order, Output& out) {
    constexpr double kPoints = 1 / 0.35, kGround = 10, kStep = 0.06;
    // Left, top, width and height, with the middle of the picture on x = 0. An order 70 wide
    // becomes 200 wide and starts at -100.
    const Value place = Value::list({-order.w * kPoints / 2, -kGround * kPoints, order.w * kPoints, order.h * kPoints});
    std::vector<Frame> frames;
    Value pictures = Value::record(), steps = Value::list();
    for (const Picture& drawn : drive(order)) {
        // The count of frames so far gives the name, the key's time and the entry in the skin, so
        // push_back must stay last in the loop. Sixteen frames give run_0 at 0 up to run_15 at
        // 0.90.
        const std::string name = "run_" + std::to_string(frames.size());
        steps.push(Value::list({kStep * static_cast<double>(frames.size()), name}));
        pictures.set(name, Value::list({Value{{"from", 0}, {"frame", name}, {"at", place}}}));
        frames.push_back({name, drawn});
    }
    // One step longer than the last key, 0.96 for sixteen frames, so that the last picture is held
    // as long as the others.
    const double pass = kStep * static_cast<double>(frames.size());
    // No tracks: stand, attack and dead change nothing, and the slot itself names run_0 as its
    // picture.
    const Value none = Value::list(), still = Value{{"time", pass}, {"tracks", none}};
    const Value rolls = Value{{"slot", "figure"}, {"what", "picture"}, {"keys", steps}};
    // Blue and red share this one skin, so both sides get the same pictures.
    const Value skin = Value{{"figure", pictures}};
    const Value figure = Value::record(
        {{"size", Value::list({120, 275})},
         {"bones", Value::list({Value{{"name", "root"}}})},
         {"slots", Value::list({Value{{"name", "figure"}, {"bone", "root"}, {"picture", "run_0"}}})},
         {"skins", Value{{"blue", skin}, {"red", skin}}},
         {"animations", Value{
                            {"stand", still},
                            {"run", Value{{"time", pass}, {"tracks", Value::list({rolls})}}},
                            {"attack", still},
                            {"dead", still}}}});
    const Sheet sheet = packed(frames, "skeleton.png");
    out.picture(order.path() + "/skeleton.png", sheet.texture);
    out.file(order.path() + "/skeleton.atlas", sheet.list.json());
    out.file(order.path() + "/skeleton.json", figure.json());
}

// People stand in a row and look about. The optional anvil comes into the same Site as the people,
// while the sparks are dabbed on the finished frame and so lie over everything.
Frames stay(const Order& order) {
    Frames frames = empty(order, 24);
    const Value folk = order.how["folk"];
    const float facing = static_cast<float>(order.num("facing")) * kPi / 180;
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        const float t = static_cast<float>(frame) / frames.size();
        build(
            frames[frame], static_cast<float>(order.w) / 2, order.h * 0.6f, order.w, order.h, order.num("undead") != 0,
            [&](Site& site) {
                for (std::size_t i = 0; i < folk.size(); ++i) {
                    const Folk who = folkNames().at(folk.at(i).text());
                    // Three people get the places -1, 0 and 1. The shift of 0.37 in time keeps
                    // neighbours from turning their heads together.
                    const float place = i - static_cast<float>(folk.size() - 1) / 2, at = part(t + i * 0.37f);
                    // The strike follows t and not the person's own time, because the sparks below
                    // are timed by the same sine. It peaks twice in a list, at a quarter and three
                    // quarters; the cube keeps the arm low for longer between the peaks.
                    const float look = 0.45f * std::sin(at * 2 * kPi),
                                strike = std::pow(std::abs(std::sin(t * 2 * kPi)), 3.0f);
                    // x and y change by equal and opposite amounts, which by headingOf is a level
                    // line across the screen.
                    person(
                        site, who,
                        {.x = place * 0.95f,
                         .y = -place * 0.95f,
                         .heading = facing + look,
                         .arm = who == Folk::Smith ? strike : 0,
                         .look = static_cast<int>(i) + static_cast<int>(order.num("look"))});
                }
                if (order.text("beside") == "anvil") {
                    site.box(0.6f, 0.3f, 0, 0.5f, 0.5f, 0.55f, site.kit.plank);
                    site.box(0.6f, 0.3f, 0.55f, 0.62f, 0.3f, 0.2f, site.kit.iron, facing);
                }
            });
        // With 24 frames the sine moves 15 degrees a frame, so sparks show in frames 0, 1, 11, 12,
        // 13 and 23, around both falls.
        if (order.text("beside") == "anvil" && std::abs(std::sin(t * 2 * kPi)) < 0.35f)  // sparks when the hammer falls
            for (int i = 0; i < 9; ++i) {
                // The frame is the seed, so the sparks lie differently from frame to frame yet
                // come out the same when drawn again.
                const float turn = jitter(i, static_cast<int>(frame)) * 2 * kPi,
                            r = 3 + 13 * jitter(i, static_cast<int>(frame) + 40);
                dab(frames[frame], order.w * 0.5f + 5 + r * std::cos(turn),
                    order.h * 0.6f - 2 + r * 0.7f * std::sin(turn), 1.8f, 0xFFD870, 0.95f, 1);
            }
    }
    return frames;
}

Frames fountainFrames(const Order& order) {
    Frames frames = empty(order, 17);
    Picture stone(order.w, order.h);
    const float x = static_cast<float>(order.w) / 2, y = order.h * 0.66f;
    // The stone does not move, so it is rendered once and copied into the frames; only the water
    // is drawn anew.
    build(stone, x, y, order.w, order.h, order.num("undead") != 0, [](Site& site) { fountain(site); });
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        frames[frame] = stone;
        // With the usual 17 frames, an odd count, the second pass falls between the moments of the
        // first: frame 9 stands at 18/17, thus 1/17. An even count would show the same moments
        // twice.
        const float t = static_cast<float>(frame) / frames.size() * 2;  // the jets repeat after half a list
        for (int i = 0; i < 8; ++i) {
            const float turn = i * kPi / 4 + 0.4f;
            // Jets towards the viewer drop further, up to 40, and those at the back as little as
            // 12, so their ends lie on a flattened ring.
            jet(frames[frame], x + std::cos(turn) * 4, y - 42, std::cos(turn) * 30, 17, 26 + std::sin(turn) * 14,
                part(t), i);
        }
        for (int i = 0; i < 16; ++i) {  // rings where the water falls
            // t runs to 2 here, so half of it gives a ring exactly one life in the list.
            const float age = part(t * 0.5f + jitter(i, 2)), turn = i * kPi / 8;
            dab(frames[frame], x + std::cos(turn) * 32, y - 9 + std::sin(turn) * 14, 2 + 5 * age, 0xE8F8FF,
                0.4f * (1 - age));
        }
    }
    return frames;
}

Frames mill(const Order& order) {
    Frames frames = empty(order, 20);
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        // A quarter turn in the whole list: the seam is hidden if the sails look alike at every 90
        // degrees.
        const float turn = static_cast<float>(frame) / frames.size() * kPi / 2;
        build(
            frames[frame], static_cast<float>(order.w) / 2, order.h * 0.6f, order.w, order.h, order.num("undead") != 0,
            [&](Site& site) { windmill(site, turn); }, static_cast<float>(order.num("scale", 12)));
        if (order.num("haze") > 0) haze(frames[frame], order.num("haze"));
    }
    return frames;
}

Frames hover(const Order& order) {
    Frames frames = empty(order, 24);
    for (std::size_t frame = 0; frame < frames.size(); ++frame) {
        const float t = static_cast<float>(frame) / frames.size() * 2 * kPi;
        build(frames[frame], static_cast<float>(order.w) / 2, order.h * 0.6f, order.w, order.h, true, [&](Site& site) {
            // Switched off because the crystals float; build has already set up the site, so this
            // overrides it for this picture alone.
            site.groundShadow = 0;
            // The three bob about a third of a round apart, between 0.8 and 1.4, and the middle
            // one is larger, 0.75 against 0.55.
            for (int i = 0; i < 3; ++i)
                site.crystal(
                    (i - 1) * 1.5f, (1 - i) * 0.8f, 1.1f + 0.3f * std::sin(t + static_cast<float>(i) * 2),
                    0.55f + 0.2f * (i % 2), site.kit.glow);
        });
    }
    return frames;
}

}  // namespace art
