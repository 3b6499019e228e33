// Large pictures: painted landscapes, the far sky of the city, battlefields, old maps.
#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

#include "Kit.h"
#include "Recipes.h"
#include "Solids.h"
#include "Store.h"

namespace art {

void vignette(Picture& picture, double strength) {
    // A radial run that is the same for every row: drawn at a quarter of the size and stretched.
    const int w = std::max(8, picture.w / 4), h = std::max(8, picture.h / 4);
    Picture dark(w, h);
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) {
            const double r = std::hypot(x + 0.5 - w / 2.0, y + 0.5 - h * 0.47) / w,
                         k = std::clamp((r - 0.23) / 0.47, 0.0, 1.0);
            std::uint8_t* pixel = dark.at(x, y);
            pixel[0] = 5, pixel[1] = 8, pixel[2] = 14;
            pixel[3] = static_cast<std::uint8_t>(255 * strength * (k < 0.5 ? k * 0.36 : 0.18 + (k - 0.5) * 1.64));
        }
    over(picture, fit(dark, picture.w, picture.h), 0, 0);
}

namespace {

// A landscape from a few ridges, for machines without the art package.
Picture drawnLandscape(int w, int h, unsigned seed) {
    Canvas canvas(w, h);
    cairo_t* cairo = canvas.cairo();
    cairo_rectangle(cairo, 0, 0, w, h);
    canvas.down(0, h * 0.75, {0x6E9AC8, 0xB8CCD8, 0xF2DDB0});
    std::mt19937 dice(seed * 7919 + 13);
    const Colour far = 0xA8B4C4, near = seed % 3 == 1   ? Colour(0x5A5A4A)
                                        : seed % 3 == 2 ? Colour(0x4A5468)
                                                        : Colour(0x4E6A34);
    for (int ridge = 0; ridge < 5; ++ridge) {
        const double y = h * (0.38 + 0.12 * ridge), height = h * (0.20 - 0.03 * ridge), bend = dice() % 628 / 100.0,
                     swing = dice() % 628 / 100.0;
        cairo_move_to(cairo, 0, h);
        for (int x = 0; x <= w; x += 6) {
            const double u = x * 6.0 / w * (1 + ridge * 0.4);
            cairo_line_to(
                cairo, x,
                y - height * (0.5 * std::sin(u + bend) + 0.3 * std::sin(2.3 * u + swing) +
                              0.12 * std::sin(7.1 * u + bend * swing)));
        }
        cairo_line_to(cairo, w, h);
        cairo_close_path(cairo);
        const Colour colour = mixed(far, near, ridge / 4.0);
        canvas.down(y - height, h, {mixed(colour, 0xFFE6B0, 0.25), colour, mixed(colour, 0x101810, 0.3)});
    }
    return canvas.picture();
}

unsigned seedOf(const std::string& text) {
    unsigned seed = 0;
    for (char letter : text) seed = seed * 31 + static_cast<unsigned>(letter);
    return seed;
}

}  // namespace

Picture landscape(const std::string& source, int w, int h) {
    const Picture& all = packaged(source);
    return all ? all : drawnLandscape(std::max(w, 640), std::max(h, 480), seedOf(source));
}

// A painting that covers the frame; what is cut off goes more from below than from above.
Picture covering(const std::string& source, int w, int h, double lift) {
    const Picture all = landscape(source, w, h);
    const double scale = std::max(static_cast<double>(w) / all.w, static_cast<double>(h) / all.h);
    const int shownW = std::min(all.w, static_cast<int>(w / scale + 0.5)),
              shownH = std::min(all.h, static_cast<int>(h / scale + 0.5));
    return fit(crop(all, {(all.w - shownW) / 2, static_cast<int>((all.h - shownH) * lift), shownW, shownH}), w, h);
}

Grade soilOf(const std::string& name) {
    if (name == "sand") return {.warm = 4, .colour = 0.5, .light = 1.02};
    if (name == "snow") return {.warm = -1.4, .colour = 0.16, .light = 1.62};
    if (name == "ash") return {.warm = -0.6, .colour = 0.34, .light = 0.70};
    if (name == "red") return {.warm = 8, .colour = 0.62, .light = 0.84};
    if (name == "stone") return {.warm = 0.2, .colour = 0.42, .light = 1.02};
    if (name == "mire") return {.warm = -0.4, .colour = 0.62, .light = 0.66};
    return {.warm = 1, .colour = 0.95, .light = 1};
}

namespace {

// Dark corners alone, to lie over a page.
Picture shade(const Order& order) {
    Picture picture(order.w, order.h);
    vignette(picture, order.num("vignette", 0.8));
    return picture;
}

Picture painting(const Order& order) {
    const std::string source = order.text("value", order.text("source"));
    Picture picture = covering(source, order.w, order.h, order.num("lift", 0.35));
    grade(picture, {.warm = order.num("warm", 1), .colour = 0.9, .light = order.num("light", 1.02)});
    vignette(picture, order.num("vignette", 0.55));
    return picture;
}

// Behind what is won: a calm night, warm in its middle, from where soft beams of light fade outwards. Reckoned pixel by
// pixel and with a little noise, since such faint light would show in steps.
Picture triumph(const Order& order) {
    const Colour night = 0x0A0F16, dusk = 0x26323F, gold = 0xFFCF70;
    Picture picture(order.w, order.h);
    for (int y = 0; y < order.h; ++y)
        for (int x = 0; x < order.w; ++x) {
            const double dx = x - order.w / 2.0, dy = y - order.h * 0.52, r = std::hypot(dx, dy) / (order.w * 0.56);
            const double turn = std::atan2(dy, dx), fade = std::pow(std::max(0.0, 1 - r), 1.6);
            const double beam = std::pow(0.5 + 0.5 * std::cos(turn * 18), 3) * (0.7 + 0.3 * std::cos(turn * 5 + 1));
            const double light = fade * (0.10 + 0.30 * beam) + 0.25 * std::exp(-r * r * 18);
            const double noise =
                ((static_cast<unsigned>(x) * 73856093u ^ static_cast<unsigned>(y) * 19349663u) >> 8 & 255) / 255.0 -
                0.5;
            const Colour colour = mixed(mixed(dusk, night, std::min(1.0, r * 1.1)), gold, light);
            const double parts[] = {colour.r, colour.g, colour.b};
            for (int i = 0; i < 3; ++i)
                picture.at(x, y)[i] = static_cast<std::uint8_t>(std::clamp(parts[i] * 255 + noise + 0.5, 0.0, 255.0));
            picture.at(x, y)[3] = 255;
        }
    return picture;
}

// The far sky of the city, cut into three tiles. Behind the left part the same painting lies mirrored, larger and
// lower, so that no axis shows; they melt into each other in the clouds.
Picture panorama(const Order& order) {
    static Store store;
    const bool undead = order.num("undead") != 0;
    const Picture& all = store.get(undead ? "undead" : "human", [&] {
        Picture source = landscape(order.text("source"), 1280, 960);
        grade(source, {.warm = undead ? -1.2 : 0.9, .colour = undead ? 0.55 : 0.86, .light = undead ? 0.72 : 1.04});
        Picture out(2676, 768);
        over(out, fit(source, 1337, 1003), 0, -30);
        Picture right = crop(fit(mirrored(source), 1742, 1305), {0, 170, 1742, 768});
        for (int x = 0; x < 400; ++x) {
            const double share = std::pow(std::clamp((x - 60) / 330.0, 0.0, 1.0), 1.5);
            for (int y = 0; y < right.h; ++y) right.at(x, y)[3] = static_cast<std::uint8_t>(255 * share);
        }
        over(out, right, 934, 0);
        Canvas glow(669, 192);  // sunset in the upper left, or moonlight
        cairo_rectangle(glow.cairo(), 0, 0, 669, 192);
        const Colour colour = undead ? 0x8A70D0 : 0xFFDC90;
        glow.glow(90, 20, 0, 420, {colour.faint(0.5), colour.faint(0.22), colour.faint(0)});
        over(out, fit(glow.picture(), out.w, out.h), 0, 0);
        return out;
    });
    return crop(all, {(order.number(0) - 1) * order.w, 0, order.w, order.h});
}

// Painted hills far away: in the late sun, or in the undead's violet night.
void distance(Picture& hills, bool undead) {
    grade(hills, {.warm = undead ? -1.2 : 1.3, .colour = undead ? 0.45 : 0.8, .light = undead ? 0.62 : 1.05});
    haze(hills, undead ? 0.3 : 0.14, undead ? 0x6A58A8 : 0xC4D4DE);
}

// The fields outside the walls: sky and hills above, open ground below for the plots. The picture continues itself.
Picture farmland(const Order& order) {
    static Store store;
    const bool undead = order.num("undead") != 0;
    const Picture& all = store.get(undead ? "undead fields" : "fields", [&] {
        constexpr int kWidth = 1400, kHeight = 640, kGround = 196, kJoin = 320;
        Picture out(kWidth, kHeight);
        // What goes beyond the right edge melts into the left one.
        auto endless = [&](const Picture& wide, int y) {
            Picture first = crop(wide, {0, 0, kWidth, wide.h}), next = crop(wide, {kWidth, 0, kJoin, wide.h});
            for (int row = 0; row < next.h; ++row)
                for (int x = 0; x < kJoin; ++x)
                    next.at(x, row)[3] =
                        static_cast<std::uint8_t>(next.at(x, row)[3] * (1 - static_cast<double>(x) / kJoin));
            over(first, next, 0, 0);
            over(out, first, 0, y);
        };
        Picture far = scaled(landscape(order.text("source"), kWidth, 1050), 1);
        far = fit(far, kWidth + kJoin, static_cast<double>(kWidth + kJoin) * far.h / far.w);
        distance(far, undead);
        endless(crop(far, {0, far.h / 9, far.w, kGround + 60}), 0);
        Picture ground = crop(openLand("g_city3", undead), {300, 0, kWidth + kJoin, kHeight - kGround});
        plantMeadow(ground, undead ? 300 : 1800, undead, 21);
        endless(ground, kGround);
        struct Thing {
            int y, x, kind;
            double scale;
        };
        std::vector<Thing> things = {{292, 330, 3, 0.62}, {286, 1060, 3, 0.54}};
        std::mt19937 dice(5);
        for (int i = 0; i < 34; ++i)
            things.push_back(
                {248 + static_cast<int>(dice() % 46), static_cast<int>(dice() % kWidth), static_cast<int>(dice() % 3),
                 0.42 + static_cast<double>(dice() % 30) / 100});
        std::ranges::sort(things, {}, &Thing::y);
        const char* scenery[] = {"d_trees2", "d_trees1", "d_rocks", "d_houses"};
        for (const Thing& thing : things) {
            Picture picture = solid(scenery[thing.kind], undead, thing.scale);
            haze(picture, 0.12);
            for (int x : {thing.x - kWidth, thing.x, thing.x + kWidth})
                over(out, picture, x - picture.w / 2.0, thing.y - picture.h * 0.75);
        }
        return out;
    });
    return crop(all, {order.part(0) == "1" ? order.w : 0, 0, order.w, order.h});
}

// A place outdoors: sky, trees along the horizon, and `things` on the grass: each a plan, the place of its foot and its
// size, the farthest first.
Picture yard(const Order& order) {
    const int horizon = static_cast<int>(order.num("horizon", 300));
    const std::string sky = order.text("sky");
    const bool undead = order.num("undead") != 0;
    Picture out(order.w, order.h);
    Picture far = covering(sky, order.w, horizon + 70, order.num("lift", 0.3));
    distance(far, undead);
    over(out, far, 0, 0);
    Picture ground = crop(openLand("g_field1"), {(1400 - order.w) / 2, 0, order.w, order.h - horizon});
    plantMeadow(ground, undead ? 300 : 2200, undead, seedOf(order.name));
    if (undead) grade(ground, {.warm = -1.5, .colour = 0.3, .light = 0.8});
    over(out, ground, 0, horizon);
    std::mt19937 dice(seedOf(order.name) | 1);
    const char* scenery[] = {"d_trees2", "d_trees1", "d_rocks"};
    for (int i = 0; i < 26; ++i) {
        Picture tree = solid(scenery[dice() % 3], undead, 0.34 + static_cast<double>(dice() % 20) / 100);
        haze(tree, 0.2);
        over(out, tree, (dice() % static_cast<unsigned>(order.w)) - tree.w / 2.0, horizon + 22 + i - tree.h * 0.75);
    }
    for (const Value& thing : order.how["things"].rows()) {
        const Picture built = solid(thing.at(0).text(), undead, thing.at(3).num(1));
        over(out, built, thing.at(1).num() - built.w / 2.0, thing.at(2).num() - built.h);
    }
    grade(out, {.warm = 0.6, .colour = 1, .light = order.num("light", 1)});
    vignette(out, order.num("vignette", 0.6));
    return out;
}

// A yard at dusk with `lights`, each a place, how far it reaches, its colour and strength.
Picture shrine(const Order& order) {
    Picture out = yard(order);
    grade(out, {.warm = -0.8, .colour = 1.05, .light = 0.48});
    for (const Value& light : order.how["lights"].rows()) {
        const double reach = light.at(2).num(), strength = light.at(4).num();
        const Colour colour = colourOf(light.at(3).text());
        const double parts[] = {colour.r, colour.g, colour.b};
        for (int y = 0; y < out.h; ++y)
            for (int x = 0; x < out.w; ++x) {
                const double far = std::hypot(x - light.at(0).num(), y - light.at(1).num()) / reach;
                if (far >= 1) continue;
                const double lit = strength * std::pow(1 - far, 2);
                for (int i = 0; i < 3; ++i) {  // what is bright already takes most of it
                    std::uint8_t& part = out.at(x, y)[i];
                    part = static_cast<std::uint8_t>(
                        std::min(255.0, part * (1 + 1.6 * lit * parts[i]) + 60 * lit * parts[i]));
                }
            }
    }
    return out;
}

}  // namespace

Chapter sceneRecipes() {
    return {
        {"Scenes.cpp", "Solids.cpp", "solids"},
        {{"painting", painting},
         {"triumph", triumph},
         {"vignette", shade},
         {"farmland", farmland},
         {"panorama", panorama},
         {"yard", yard},
         {"shrine", shrine}}};
}

}  // namespace art
