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

void vignette(Picture& p, double strength) {
    // A radial run that is the same for every row: drawn at a quarter of the size and stretched.
    const int w = std::max(8, p.w / 4), h = std::max(8, p.h / 4);
    Picture dark(w, h);
    for (int y = 0; y < h; y++)
        for (int x = 0; x < w; x++) {
            const double r = std::hypot(x + .5 - w / 2.0, y + .5 - h * .47) / w,
                         k = std::clamp((r - .23) / .47, 0.0, 1.0);
            std::uint8_t* d = dark.at(x, y);
            d[0] = 5, d[1] = 8, d[2] = 14;
            d[3] = std::uint8_t(255 * strength * (k < .5 ? k * .36 : .18 + (k - .5) * 1.64));
        }
    over(p, fit(dark, p.w, p.h), 0, 0);
}

namespace {

// A landscape from a few ridges, for machines without the art package.
Picture drawnLandscape(int w, int h, unsigned seed) {
    Canvas p(w, h);
    cairo_t* c = p.c();
    cairo_rectangle(c, 0, 0, w, h);
    p.down(0, h * .75, {0x6E9AC8, 0xB8CCD8, 0xF2DDB0});
    std::mt19937 dice(seed * 7919 + 13);
    const Colour far = 0xA8B4C4, near = seed % 3 == 1   ? Colour(0x5A5A4A)
                                        : seed % 3 == 2 ? Colour(0x4A5468)
                                                        : Colour(0x4E6A34);
    for (int ridge = 0; ridge < 5; ridge++) {
        const double y = h * (.38 + .12 * ridge), height = h * (.20 - .03 * ridge), a = dice() % 628 / 100.0,
                     b = dice() % 628 / 100.0;
        cairo_move_to(c, 0, h);
        for (int x = 0; x <= w; x += 6) {
            const double u = x * 6.0 / w * (1 + ridge * .4);
            cairo_line_to(
                c, x,
                y - height * (.5 * std::sin(u + a) + .3 * std::sin(2.3 * u + b) + .12 * std::sin(7.1 * u + a * b)));
        }
        cairo_line_to(c, w, h);
        cairo_close_path(c);
        const Colour k = mixed(far, near, ridge / 4.0);
        p.down(y - height, h, {mixed(k, 0xFFE6B0, .25), k, mixed(k, 0x101810, .3)});
    }
    return p.picture();
}

unsigned seedOf(const std::string& text) {
    unsigned n = 0;
    for (char c : text) n = n * 31 + unsigned(c);
    return n;
}

}  // namespace

Picture landscape(const std::string& source, int w, int h) {
    const Picture& all = packaged(source);
    return all ? all : drawnLandscape(std::max(w, 640), std::max(h, 480), seedOf(source));
}

// A painting that covers the frame; what is cut off goes more from below than from above.
Picture covering(const std::string& source, int w, int h, double lift) {
    const Picture all = landscape(source, w, h);
    const double s = std::max(double(w) / all.w, double(h) / all.h);
    const int cw = std::min(all.w, int(w / s + .5)), ch = std::min(all.h, int(h / s + .5));
    return fit(crop(all, {(all.w - cw) / 2, int((all.h - ch) * lift), cw, ch}), w, h);
}

Grade soilOf(const std::string& name) {
    if (name == "sand") return {.warm = 4, .colour = .5, .light = 1.02};
    if (name == "snow") return {.warm = -1.4, .colour = .16, .light = 1.62};
    if (name == "ash") return {.warm = -.6, .colour = .34, .light = .70};
    if (name == "red") return {.warm = 8, .colour = .62, .light = .84};
    if (name == "stone") return {.warm = .2, .colour = .42, .light = 1.02};
    if (name == "mire") return {.warm = -.4, .colour = .62, .light = .66};
    return {.warm = 1, .colour = .95, .light = 1};
}

namespace {

// Dark corners alone, to lie over a page.
Picture shade(const Order& o) {
    Picture p(o.w, o.h);
    vignette(p, o.num("vignette", .8));
    return p;
}

Picture painting(const Order& o) {
    const std::string source = o.text("value", o.text("source"));
    const int full = int(o.num("halves") ? o.w * 2 : o.w);
    Picture p = covering(source, full, o.h, o.num("lift", .35));
    grade(p, {.warm = o.num("warm", 1), .colour = .9, .light = o.num("light", 1.02)});
    vignette(p, o.num("vignette", .55));
    return o.num("halves") ? crop(p, {o.part(o.parts.size() - 1) == "1" ? o.w : 0, 0, o.w, o.h}) : p;
}

// Behind what is won: a calm night, warm in its middle, from where soft beams of light fade outwards. Reckoned pixel by
// pixel and with a little noise, since such faint light would show in steps.
Picture triumph(const Order& o) {
    const Colour night = 0x0A0F16, dusk = 0x26323F, gold = 0xFFCF70;
    Picture p(o.w, o.h);
    for (int y = 0; y < o.h; y++)
        for (int x = 0; x < o.w; x++) {
            const double dx = x - o.w / 2.0, dy = y - o.h * .52, r = std::hypot(dx, dy) / (o.w * .56);
            const double turn = std::atan2(dy, dx), fade = std::pow(std::max(0., 1 - r), 1.6);
            const double beam = std::pow(.5 + .5 * std::cos(turn * 18), 3) * (.7 + .3 * std::cos(turn * 5 + 1));
            const double light = fade * (.10 + .30 * beam) + .25 * std::exp(-r * r * 18);
            const double noise = ((unsigned(x) * 73856093u ^ unsigned(y) * 19349663u) >> 8 & 255) / 255.0 - .5;
            const Colour k = mixed(mixed(dusk, night, std::min(1., r * 1.1)), gold, light);
            const double parts[] = {k.r, k.g, k.b};
            for (int i = 0; i < 3; i++) p.at(x, y)[i] = std::uint8_t(std::clamp(parts[i] * 255 + noise + .5, 0., 255.));
            p.at(x, y)[3] = 255;
        }
    return p;
}

// The far sky of the city, cut into three tiles. Behind the left part the same painting lies mirrored, larger and
// lower, so that no axis shows; they melt into each other in the clouds.
Picture panorama(const Order& o) {
    static Store store;
    const bool undead = o.num("undead") != 0;
    const Picture& all = store.get(undead ? "undead" : "human", [&] {
        Picture source = landscape(o.text("source"), 1280, 960);
        grade(source, {.warm = undead ? -1.2 : .9, .colour = undead ? .55 : .86, .light = undead ? .72 : 1.04});
        Picture out(2676, 768);
        over(out, fit(source, 1337, 1003), 0, -30);
        Picture right = crop(fit(mirrored(source), 1742, 1305), {0, 170, 1742, 768});
        for (int x = 0; x < 400; x++) {
            const double k = std::pow(std::clamp((x - 60) / 330.0, 0.0, 1.0), 1.5);
            for (int y = 0; y < right.h; y++) right.at(x, y)[3] = std::uint8_t(255 * k);
        }
        over(out, right, 934, 0);
        Canvas glow(669, 192);  // sunset in the upper left, or moonlight
        cairo_rectangle(glow.c(), 0, 0, 669, 192);
        const Colour k = undead ? 0x8A70D0 : 0xFFDC90;
        glow.glow(90, 20, 0, 420, {k.faint(.5), k.faint(.22), k.faint(0)});
        over(out, fit(glow.picture(), out.w, out.h), 0, 0);
        return out;
    });
    return crop(all, {(o.number(0) - 1) * o.w, 0, o.w, o.h});
}

// Painted hills far away: in the late sun, or in the undead's violet night.
void distance(Picture& hills, bool undead) {
    grade(hills, {.warm = undead ? -1.2 : 1.3, .colour = undead ? .45 : .8, .light = undead ? .62 : 1.05});
    haze(hills, undead ? .3 : .14, undead ? 0x6A58A8 : 0xC4D4DE);
}

// The fields outside the walls: sky and hills above, open ground below for the plots. The picture continues itself.
Picture farmland(const Order& o) {
    static Store store;
    const bool undead = o.num("undead") != 0;
    const Picture& all = store.get(undead ? "undead fields" : "fields", [&] {
        constexpr int kWidth = 1400, kHeight = 640, kGround = 196, kJoin = 320;
        Picture out(kWidth, kHeight);
        // What goes beyond the right edge melts into the left one.
        auto endless = [&](const Picture& wide, int y) {
            Picture first = crop(wide, {0, 0, kWidth, wide.h}), next = crop(wide, {kWidth, 0, kJoin, wide.h});
            for (int row = 0; row < next.h; row++)
                for (int x = 0; x < kJoin; x++)
                    next.at(x, row)[3] = std::uint8_t(next.at(x, row)[3] * (1 - double(x) / kJoin));
            over(first, next, 0, 0);
            over(out, first, 0, y);
        };
        Picture far = scaled(landscape(o.text("source"), kWidth, 1050), 1);
        far = fit(far, kWidth + kJoin, double(kWidth + kJoin) * far.h / far.w);
        distance(far, undead);
        endless(crop(far, {0, far.h / 9, far.w, kGround + 60}), 0);
        Picture ground = crop(openLand("g_city3", undead), {300, 0, kWidth + kJoin, kHeight - kGround});
        plantMeadow(ground, undead ? 300 : 1800, undead, 21);
        endless(ground, kGround);
        struct Thing {
            int y, x, kind;
            double scale;
        };
        std::vector<Thing> things = {{292, 330, 3, .62}, {286, 1060, 3, .54}};
        std::mt19937 dice(5);
        for (int i = 0; i < 34; i++)
            things.push_back(
                {248 + int(dice() % 46), int(dice() % kWidth), int(dice() % 3), .42 + double(dice() % 30) / 100});
        std::ranges::sort(things, {}, &Thing::y);
        const char* scenery[] = {"d_trees2", "d_trees1", "d_rocks", "d_houses"};
        for (const Thing& t : things) {
            Picture p = solid(scenery[t.kind], undead, t.scale);
            haze(p, .12);
            for (int x : {t.x - kWidth, t.x, t.x + kWidth}) over(out, p, x - p.w / 2.0, t.y - p.h * .75);
        }
        return out;
    });
    return crop(all, {o.part(0) == "1" ? o.w : 0, 0, o.w, o.h});
}

// A place outdoors: sky, trees along the horizon, and `things` on the grass: each a plan, the place of its foot and its
// size, the farthest first.
Picture yard(const Order& o) {
    const int horizon = int(o.num("horizon", 300));
    const std::string sky = o.text("sky");
    const bool undead = o.num("undead") != 0;
    Picture out(o.w, o.h);
    Picture far = covering(sky, o.w, horizon + 70, o.num("lift", .3));
    distance(far, undead);
    over(out, far, 0, 0);
    Picture ground = crop(openLand("g_field1"), {(1400 - o.w) / 2, 0, o.w, o.h - horizon});
    plantMeadow(ground, undead ? 300 : 2200, undead, seedOf(o.name));
    if (undead) grade(ground, {.warm = -1.5, .colour = .3, .light = .8});
    over(out, ground, 0, horizon);
    std::mt19937 dice(seedOf(o.name) | 1);
    const char* scenery[] = {"d_trees2", "d_trees1", "d_rocks"};
    for (int i = 0; i < 26; i++) {
        Picture tree = solid(scenery[dice() % 3], undead, .34 + double(dice() % 20) / 100);
        haze(tree, .2);
        over(out, tree, double(dice() % unsigned(o.w)) - tree.w / 2.0, horizon + 22 + i - tree.h * .75);
    }
    for (const Value& thing : o.how["things"].rows()) {
        const Picture built = solid(thing.at(0).text(), undead, thing.at(3).num(1));
        over(out, built, thing.at(1).num() - built.w / 2.0, thing.at(2).num() - built.h);
    }
    grade(out, {.warm = .6, .colour = 1, .light = o.num("light", 1)});
    vignette(out, o.num("vignette", .6));
    return out;
}

// A yard at dusk with `lights`, each a place, how far it reaches, its colour and strength.
Picture shrine(const Order& o) {
    Picture out = yard(o);
    grade(out, {.warm = -.8, .colour = 1.05, .light = .48});
    for (const Value& light : o.how["lights"].rows()) {
        const double reach = light.at(2).num(), strength = light.at(4).num();
        const Colour k = colourOf(light.at(3).text());
        const double parts[] = {k.r, k.g, k.b};
        for (int y = 0; y < out.h; y++)
            for (int x = 0; x < out.w; x++) {
                const double far = std::hypot(x - light.at(0).num(), y - light.at(1).num()) / reach;
                if (far >= 1) continue;
                const double lit = strength * std::pow(1 - far, 2);
                for (int i = 0; i < 3; i++) {  // what is bright already takes most of it
                    std::uint8_t& part = out.at(x, y)[i];
                    part = std::uint8_t(std::min(255.0, part * (1 + 1.6 * lit * parts[i]) + 60 * lit * parts[i]));
                }
            }
    }
    return out;
}

}  // namespace

Chapter sceneRecipes() {
    return {{"Scenes.cpp", "Solids.cpp", "solids"},
            {{"painting", painting},
             {"triumph", triumph},
             {"vignette", shade},
             {"farmland", farmland},
             {"panorama", panorama},
             {"yard", yard},
             {"shrine", shrine}}};
}

}  // namespace art
