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

// What is further away is smaller.
double depth(double y, int h) { return 0.42 + 0.58 * std::clamp((y - kHorizon) / (h - kHorizon), 0.0, 1.0); }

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
    const Value roads = table("stage_roads"), road = roads.at(static_cast<std::size_t>(chapter - 1) % roads.size());
    std::vector<Spot> spots;
    for (std::size_t i = 0; i < road.size(); ++i)
        spots.push_back({road.at(i).at(0).num(), h - road.at(i).at(1).num() - 35});  // where the figures' feet are
    return spots;
}

// A trodden way through all spots: worn edges, lighter in the middle, narrower far away.
void treadRoad(Picture& ground, const std::vector<Spot>& spots, Colour colour, unsigned seed) {
    const Noise edge(seed, 64), stain(seed + 3, 40);
    std::vector<float> worn(static_cast<std::size_t>(ground.w) * ground.h);
    const auto tread = [&](double x, double y, double half) {
        for (int j = std::max(0, static_cast<int>(y - half)); j < std::min(ground.h, static_cast<int>(y + half) + 1);
             ++j)
            for (int i = std::max(0, static_cast<int>(x - half * 2));
                 i < std::min(ground.w, static_cast<int>(x + half * 2) + 1); ++i) {
                const double rough = 0.5 + edge.clouded(static_cast<float>(i) / 16, static_cast<float>(j) / 8);
                const double d = std::hypot((i - x) / 2, j - y) / half / rough;
                float& w = worn[static_cast<std::size_t>(j) * ground.w + i];
                w = std::max(w, static_cast<float>(1 - smooth(0.55, 1, d)));
            }
    };
    std::vector<Spot> way = spots;
    way.insert(way.begin(), {-60, spots.front().y + 20});
    way.push_back({spots.back().x + 60, kHorizon - 10.0});
    const auto at = [&](int i) {
        return way[static_cast<std::size_t>(std::clamp(i, 0, static_cast<int>(way.size()) - 1))];
    };
    for (int i = 0; i + 1 < static_cast<int>(way.size()); ++i)
        for (double t = 0; t < 1; t += 0.02) {
            const auto part = [&](double a, double b, double c, double d) {
                return 0.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t +
                              (3 * b - a - 3 * c + d) * t * t * t);
            };
            const double x = part(at(i - 1).x, at(i).x, at(i + 1).x, at(i + 2).x),
                         y = part(at(i - 1).y, at(i).y, at(i + 1).y, at(i + 2).y);
            tread(x, y, 15 * depth(y, ground.h));
        }
    for (const Spot& spot : spots) tread(spot.x, spot.y, 27 * depth(spot.y, ground.h));
    for (int j = kHorizon; j < ground.h; ++j)
        for (int i = 0; i < ground.w; ++i) {
            const double share = worn[static_cast<std::size_t>(j) * ground.w + i];
            if (share <= 0) continue;
            const double tone =
                0.84 + 0.3 * stain.clouded(static_cast<float>(i) / 22, static_cast<float>(j) / 11) - 0.16 * (1 - share);
            std::uint8_t* pixel = ground.at(i, j);
            const double tones[] = {colour.r, colour.g, colour.b};
            for (int n = 0; n < 3; ++n)
                pixel[n] = static_cast<std::uint8_t>(
                    std::clamp(pixel[n] * (1 - share * 0.82) + 255 * tones[n] * tone * share * 0.82, 0.0, 255.0));
        }
}

// Hills of a painting, open ground before them, and a road from place to place.
Picture chapterPainting(const Order& order) {
    static Store store;
    const int chapter = order.number(0);
    const Picture& all = store.get(std::to_string(chapter), [&] {
        const int w = order.w * 2, h = order.h;
        const bool undead = order.num("undead") != 0;
        const Grade soil = soilOf(order.text("soil"));
        const Land land = landOf(order.text("soil"));
        Picture out(w, h);
        Picture far = covering(order.text("source"), w, static_cast<int>(w * 0.75), 0);
        over(out, far, 0, -order.num("top", 60));
        Picture ground = crop(openLand("g_field1"), {90, 0, w, h - kHorizon});
        plantMeadow(ground, order.text("soil").empty() ? 900 : 200, undead, static_cast<unsigned>(chapter));
        grade(ground, soil);
        for (int y = 0; y < 26; ++y)  // no hard edge on the horizon
            for (int x = 0; x < w; ++x)
                ground.at(x, y)[3] = static_cast<std::uint8_t>(ground.at(x, y)[3] * smooth(-4, 26, y));
        over(out, ground, 0, kHorizon);
        const std::vector<Spot> spots = roadOf(chapter, h);
        treadRoad(out, spots, land.road, static_cast<unsigned>(chapter) * 7 + 1);

        std::vector<Placed> things;
        const auto add = [&](const std::string& plan, double x, double y, double scale) {
            Picture picture = solid(plan, undead, scale * depth(y, h));
            if (!order.text("soil").empty())
                grade(picture, {.warm = soil.warm * 0.35, .colour = (1 + soil.colour) / 2});
            haze(picture, 0.3 * (1 - depth(y, h)));
            things.push_back({std::move(picture), x, y});
        };
        std::mt19937 dice(static_cast<unsigned>(chapter) * 131 + 5);
        const auto pick = [&](double a, double b) { return a + (b - a) * (dice() % 10000) / 10000; };
        for (int i = 0; i < 46; ++i) {
            const double y = i < 24 ? pick(kHorizon + 4, kHorizon + 26) : pick(kHorizon + 30, h + 10), x = pick(0, w);
            const bool clear = i < 24 || std::ranges::all_of(spots, [&](const Spot& spot) {
                                   return std::abs(spot.x - x) > 105 || std::abs(spot.y - y) > 60;
                               });
            if (clear) add(land.trees[dice() % 3], x, y, i < 24 ? pick(0.5, 0.8) : pick(0.42, 0.66));
        }
        const Value sites = order.how["sites"];
        for (std::size_t i = 0; i < spots.size() && i < sites.size(); ++i) {
            const double side = spots[i].x < w * 0.5 ? 1 : -1, large = i + 1 == spots.size() ? 1.0 : 0.82;
            const Value site = sites.at(i);  // a plan, or one with its scale
            add(site.isList() ? site.at(0).text() : site.text(), spots[i].x + side * 54, spots[i].y - 14,
                large * site.at(1).num(1));
        }
        stand(out, std::move(things));

        // The hour and the weather
        grade(out, {.warm = order.num("warm", 1), .colour = order.num("colour", 0.95), .light = order.num("light", 1)});
        haze(out, order.num("haze"), static_cast<std::uint32_t>(std::stoul(order.text("air", "C4D4DE"), nullptr, 16)));
        Canvas light(w / 4, h / 4);
        cairo_rectangle(light.cairo(), 0, 0, w / 4.0, h / 4.0);
        const Colour sun = order.colour("sun", 0xFFD890);
        light.glow(
            order.num("sunX", 200) / 4, order.num("sunY", 40) / 4, 0, w / 7.0,
            {sun.faint(0.55), sun.faint(0.24), sun.faint(0.07), sun.faint(0)});
        over(out, fit(light.picture(), w, h), 0, 0);
        vignette(out, order.num("vignette", 0.55));
        return out;
    });
    return crop(all, {order.part(1) == "1" ? order.w : 0, 0, order.w, order.h});
}

// A painting that runs out into the paper around it. A breath of paint, which nobody sees, stays below, where the
// place's name will be written: whoever touches the name touches the picture.
Picture vignetteOnPaper(const Order& order) {
    const Value sources = order.how["sources"];
    const int w = order.w, h = order.h, number = std::max(0, (order.number(0) - 1) % 100);
    Picture picture = covering(sources.at(static_cast<std::size_t>(number) % sources.size()).text(), w, h, 0.3);
    grade(
        picture, order.num("dark") ? Grade{.warm = 2, .colour = 0.7, .light = 0.66}
                                   : Grade{.warm = 1.6, .colour = 1, .light = 1.08});
    const Noise edge(static_cast<unsigned>(number) + 21, 40);
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) {
            const double r = std::hypot((x + 0.5 - w / 2.0) / (w / 2.0), (y + 0.5 - h / 2.0) / (h / 2.0));
            const double brushed =
                r + 0.42 * (edge.clouded(static_cast<float>(x) / 26, static_cast<float>(y) / 9) - 0.5);
            const double thick = 1 - smooth(0.72, 0.84, brushed), wet = smooth(0.58, 0.8, brushed);
            std::uint8_t* pixel = picture.at(x, y);
            const int ink[] = {92, 54, 24};  // paint gathers at its edge
            for (int part = 0; part < 3; ++part)
                pixel[part] = static_cast<std::uint8_t>(pixel[part] * (1 - 0.45 * wet) + ink[part] * 0.45 * wet);
            const bool underName = y > h * 0.8 && std::abs(x - w / 2) < w * 0.3;
            pixel[3] = static_cast<std::uint8_t>(std::max(255 * thick, underName ? 1.0 : 0.0));
        }
    return picture;
}

}  // namespace

Chapter campaignRecipes() {
    return {
        {"Campaign.cpp", "Scenes.cpp", "Solids.cpp", "Glow.cpp", "Noise.cpp", "solids"},
        {{"chapter_painting", chapterPainting}, {"painting_on_paper", vignetteOnPaper}}};
}

}  // namespace art
