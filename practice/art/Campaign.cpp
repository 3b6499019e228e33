// The campaign's pictures: chapters with their roads, the places along them, and what moves in the air.
#include <algorithm>
#include <cmath>
#include <random>

#include "Canvas.h"
#include "Glow.h"
#include "Recipes.h"
#include "Solids.h"
#include "Store.h"

namespace art {

namespace {

constexpr int kHorizon = 210;  // from the upper edge; all stages stand below

double smooth(double from, double to, double x) {
    const double k = std::clamp((x - from) / (to - from), 0.0, 1.0);
    return k * k * (3 - 2 * k);
}

// What is further away is smaller.
double depth(double y, int h) { return .42 + .58 * std::clamp((y - kHorizon) / (h - kHorizon), 0.0, 1.0); }

struct Land {
    Colour road;
    const char* trees[3];
};
Land landOf(const std::string& soil) {
    if (soil == "sand") return {0xFFF0CC, {"d_rocks", "d_rocks", "d_rocks"}};
    if (soil == "snow") return {0x9DA9BC, {"d_trees2", "d_rocks", "d_trees2"}};
    if (soil == "ash") return {0x8A8292, {"d_trees2", "d_rocks", "d_trees1"}};
    if (soil == "red") return {0xE0A078, {"d_rocks", "d_rocks", "d_trees2"}};
    if (soil == "stone") return {0xC0B7A4, {"d_rocks", "d_trees2", "d_rocks"}};
    return {0xD2B47E, {"d_trees2", "d_trees1", "d_trees2"}};
}

struct Spot {
    double x, y;  // from the upper left corner
};
std::vector<Spot> roadOf(int chapter, int h) {
    const Value roads = table("stage_roads"), road = roads.at(std::size_t(chapter - 1) % roads.size());
    std::vector<Spot> spots;
    for (std::size_t i = 0; i < road.size(); i++)
        spots.push_back({road.at(i).at(0).num(), h - road.at(i).at(1).num() - 35});  // where the figures' feet are
    return spots;
}

// A trodden way through all spots: worn edges, lighter in the middle, narrower far away.
void treadRoad(Picture& ground, const std::vector<Spot>& spots, Colour colour, unsigned seed) {
    const Noise edge(seed, 64), stain(seed + 3, 40);
    std::vector<float> worn(std::size_t(ground.w) * ground.h);
    const auto tread = [&](double x, double y, double half) {
        for (int j = std::max(0, int(y - half)); j < std::min(ground.h, int(y + half) + 1); j++)
            for (int i = std::max(0, int(x - half * 2)); i < std::min(ground.w, int(x + half * 2) + 1); i++) {
                const double rough = .5 + edge.clouded(float(i) / 16, float(j) / 8);
                const double d = std::hypot((i - x) / 2, j - y) / half / rough;
                float& w = worn[std::size_t(j) * ground.w + i];
                w = std::max(w, float(1 - smooth(.55, 1, d)));
            }
    };
    std::vector<Spot> way = spots;
    way.insert(way.begin(), {-60, spots.front().y + 20});
    way.push_back({spots.back().x + 60, kHorizon - 10.0});
    const auto at = [&](int i) { return way[std::size_t(std::clamp(i, 0, int(way.size()) - 1))]; };
    for (int i = 0; i + 1 < int(way.size()); i++)
        for (double t = 0; t < 1; t += .02) {
            const auto part = [&](double a, double b, double c, double d) {
                return .5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t +
                             (3 * b - a - 3 * c + d) * t * t * t);
            };
            const double x = part(at(i - 1).x, at(i).x, at(i + 1).x, at(i + 2).x),
                         y = part(at(i - 1).y, at(i).y, at(i + 1).y, at(i + 2).y);
            tread(x, y, 15 * depth(y, ground.h));
        }
    for (const Spot& spot : spots) tread(spot.x, spot.y, 27 * depth(spot.y, ground.h));
    for (int j = kHorizon; j < ground.h; j++)
        for (int i = 0; i < ground.w; i++) {
            const double k = worn[std::size_t(j) * ground.w + i];
            if (k <= 0) continue;
            const double tone = .84 + .3 * stain.clouded(float(i) / 22, float(j) / 11) - .16 * (1 - k);
            std::uint8_t* s = ground.at(i, j);
            const double c[] = {colour.r, colour.g, colour.b};
            for (int n = 0; n < 3; n++)
                s[n] = std::uint8_t(std::clamp(s[n] * (1 - k * .82) + 255 * c[n] * tone * k * .82, 0.0, 255.0));
        }
}

struct Thing {
    Picture picture;
    double x, y;  // where it stands
};

// Hills of a painting, open ground before them, and a road from place to place.
Picture chapterPainting(const Order& o) {
    static Store store;
    const int chapter = o.number(0);
    const Picture& all = store.get(std::to_string(chapter), [&] {
        const int w = o.w * 2, h = o.h;
        const bool undead = o.num("undead") != 0;
        const Grade soil = soilOf(o.text("soil"));
        const Land land = landOf(o.text("soil"));
        Picture out(w, h);
        Picture far = covering(o.text("source"), w, int(w * .75), 0);
        over(out, far, 0, -o.num("top", 60));
        Picture ground = crop(openLand("g_field1"), {90, 0, w, h - kHorizon});
        plantMeadow(ground, o.text("soil").empty() ? 900 : 200, undead, unsigned(chapter));
        grade(ground, soil);
        for (int y = 0; y < 26; y++)  // no hard edge on the horizon
            for (int x = 0; x < w; x++) ground.at(x, y)[3] = std::uint8_t(ground.at(x, y)[3] * smooth(-4, 26, y));
        over(out, ground, 0, kHorizon);
        const std::vector<Spot> spots = roadOf(chapter, h);
        treadRoad(out, spots, land.road, unsigned(chapter) * 7 + 1);

        std::vector<Thing> things;
        const auto add = [&](const std::string& plan, double x, double y, double scale) {
            Picture p = solid(plan, undead, scale * depth(y, h));
            if (!o.text("soil").empty()) grade(p, {.warm = soil.warm * .35, .colour = (1 + soil.colour) / 2});
            haze(p, .3 * (1 - depth(y, h)));
            things.push_back({std::move(p), x, y});
        };
        std::mt19937 dice(unsigned(chapter) * 131 + 5);
        const auto pick = [&](double a, double b) { return a + (b - a) * double(dice() % 10000) / 10000; };
        for (int i = 0; i < 46; i++) {
            const double y = i < 24 ? pick(kHorizon + 4, kHorizon + 26) : pick(kHorizon + 30, h + 10), x = pick(0, w);
            const bool clear = i < 24 || std::ranges::all_of(spots, [&](const Spot& s) {
                                   return std::abs(s.x - x) > 105 || std::abs(s.y - y) > 60;
                               });
            if (clear) add(land.trees[dice() % 3], x, y, i < 24 ? pick(.5, .8) : pick(.42, .66));
        }
        const Value sites = o.how["sites"];
        for (std::size_t i = 0; i < spots.size() && i < sites.size(); i++) {
            const double side = spots[i].x < w * .5 ? 1 : -1, large = i + 1 == spots.size() ? 1.0 : .82;
            const Value site = sites.at(i);  // a plan, or one with its scale
            add(site.isList() ? site.at(0).text() : site.text(), spots[i].x + side * 54, spots[i].y - 14,
                large * site.at(1).num(1));
        }
        std::ranges::stable_sort(things, {}, &Thing::y);
        for (const Thing& t : things) over(out, t.picture, t.x - t.picture.w / 2.0, t.y - t.picture.h * .74);

        // The hour and the weather
        grade(out, {.warm = o.num("warm", 1), .colour = o.num("colour", .95), .light = o.num("light", 1)});
        haze(out, o.num("haze"), std::uint32_t(std::stoul(o.text("air", "C4D4DE"), nullptr, 16)));
        Canvas light(w / 4, h / 4);
        cairo_rectangle(light.c(), 0, 0, w / 4.0, h / 4.0);
        const Colour sun = o.colour("sun", 0xFFD890);
        light.glow(o.num("sunX", 200) / 4, o.num("sunY", 40) / 4, 0, w / 7.0,
                   {sun.faint(.55), sun.faint(.24), sun.faint(.07), sun.faint(0)});
        over(out, fit(light.picture(), w, h), 0, 0);
        vignette(out, o.num("vignette", .55));
        return out;
    });
    return crop(all, {o.part(1) == "1" ? o.w : 0, 0, o.w, o.h});
}

// A soft bank of mist; thinner to its edges.
Picture mist(const Order& o) {
    Picture p(o.w, o.h);
    const Noise cloud(unsigned(o.num("seed", 9)), 48);
    for (int y = 0; y < p.h; y++)
        for (int x = 0; x < p.w; x++) {
            const double r = std::hypot((x + .5 - p.w / 2.0) / (p.w / 2.0), (y + .5 - p.h / 2.0) / (p.h / 2.0));
            const double thick = cloud.clouded(float(x) / 46, float(y) / 34);
            const double k = (1 - smooth(.35, 1, r)) * smooth(.12, .62, thick + .34 * (1 - r));
            std::uint8_t* s = p.at(x, y);
            const double tone = .86 + .2 * cloud.clouded(float(x) / 30 + 9, float(y) / 22 + 5);
            s[0] = std::uint8_t(std::min(255.0, 232 * tone)), s[1] = std::uint8_t(std::min(255.0, 236 * tone)),
            s[2] = std::uint8_t(std::min(255.0, 244 * tone)), s[3] = std::uint8_t(255 * k * o.num("strength", .95));
        }
    return p;
}

// A painting that runs out into the paper around it.
Picture vignetteOnPaper(const Order& o) {
    const Value sources = o.how["sources"];
    const int w = o.w, h = o.h, number = std::max(0, (o.number(0) - 1) % 100);
    Picture p = covering(sources.at(std::size_t(number) % sources.size()).text(), w, h, .3);
    grade(p, o.num("dark") ? Grade{.warm = 2, .colour = .7, .light = .66}
                           : Grade{.warm = 1.6, .colour = 1, .light = 1.08});
    const Noise edge(unsigned(number) + 21, 40);
    for (int y = 0; y < h; y++)
        for (int x = 0; x < w; x++) {
            const double r = std::hypot((x + .5 - w / 2.0) / (w / 2.0), (y + .5 - h / 2.0) / (h / 2.0));
            const double brushed = r + .42 * (edge.clouded(float(x) / 26, float(y) / 9) - .5);
            const double k = 1 - smooth(.72, .84, brushed), wet = smooth(.58, .8, brushed);
            std::uint8_t* s = p.at(x, y);
            const int ink[] = {92, 54, 24};  // paint gathers at its edge
            for (int n = 0; n < 3; n++) s[n] = std::uint8_t(s[n] * (1 - .45 * wet) + ink[n] * .45 * wet);
            s[3] = std::uint8_t(255 * k);
        }
    return p;
}

// What drifts through the air: a soft dot, a leaf, a streak.
Picture speck(const Order& o) {
    Canvas c(o.w, o.h);
    const double x = o.w / 2.0, y = o.h / 2.0;
    if (o.part(0) == "leaf") {
        cairo_move_to(c.c(), x, 1);
        cairo_curve_to(c.c(), o.w * .95, o.h * .3, o.w * .85, o.h * .75, x, o.h - 1);
        cairo_curve_to(c.c(), o.w * .1, o.h * .7, o.w * .1, o.h * .3, x, 1);
        c.flat(0xFFFFFF, Canvas::Stay);
        c.line(Colour(0x5A3A10, .5), 1);
        cairo_move_to(c.c(), x, 2);
        cairo_line_to(c.c(), x, o.h - 2);
        c.line(Colour(0x5A3A10, .4), .8);
    } else {
        cairo_rectangle(c.c(), 0, 0, o.w, o.h);
        c.glow(x, y, 0, x, {Colour(0xFFFFFF), Colour(0xFFFFFF, .75), Colour(0xFFFFFF, .2), Colour(0xFFFFFF, 0)});
    }
    return c.picture();
}

}  // namespace

Chapter campaignRecipes() {
    return {{"Campaign.cpp", "Scenes.cpp", "Solids.cpp", "Glow.cpp", "Noise.cpp", "solids"},
            {{"chapter_painting", chapterPainting},
             {"mist", mist},
             {"painting_on_paper", vignetteOnPaper},
             {"speck", speck}}};
}

}  // namespace art
