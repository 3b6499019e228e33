#include "Solids.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <stdexcept>

#include "Kit.h"
#include "Recipes.h"
#include "Store.h"
#include "solids/Land.h"
#include "solids/Site.h"

namespace art {

namespace {

const Plans& allPlans() {
    static const Plans plans = [] {
        Plans m;
        cityPlans(m);
        sceneryPlans(m);
        worldPlans(m);
        wildPlans(m);
        fieldPlans(m);
        goodsPlans(m);
        return m;
    }();
    return plans;
}

// A plan by name, by the rules of ids, or by the rank of a city.
std::string planOf(const Order& order) {
    std::string plan = order.text("plan", order.text("value"));
    const Value plans = order.how["plans"];
    const int id = std::max(0, order.number(static_cast<int>(order.num("idPart"))));
    if (order.text("rule") == "rank")
        plan = plans.at(static_cast<std::size_t>(std::clamp((order.number(1) - 1) * 8 / 60, 0, 7))).text();
    else if (order.text("rule") == "first")
        plan = plans.at(static_cast<std::size_t>(std::max(0, id - 1)) % plans.size()).text();
    else if (order.text("rule") == "material") {
        static const char* const kinds[] = {"i_ingot", "i_cloth", "i_ore", "i_hide", "i_dust", "i_plank"};
        plan = kinds[id / 4 % 6] + std::to_string(id % 4 + 1);
    } else if (order.text("rule") == "goods") {
        const Value goods = table("goods");
        plan = goods["fixed"][order.part(order.parts.size() - 1)].text();
        if (plan.empty())
            plan = goods["plans"]
                       .at(static_cast<std::size_t>(std::max(0, order.number(order.parts.size() - 1))) %
                           goods["plans"].size())
                       .text();
    } else if (plan.empty() && plans.size() > 0) {
        plan = plans.at(static_cast<std::size_t>(id) % plans.size()).text();
    }
    return plan;
}

Picture solidOrder(const Order& order) {
    const bool undead = order.num("undead") != 0 || (order.text("rule") == "rank" && order.part(0) == "2");
    const std::string plan = planOf(order);
    if (plan == "i_star") return star(std::min(order.w, order.h), true);
    if (plan == "i_gem")
        return fit(cutStone(std::min(order.w, order.h), 0x96E2FF, 0x2A8CEC, 0x103E96), order.w, order.h);
    const Picture& picture = solid(plan, undead);
    if (order.w == 0) return scaled(picture, order.num("scale", 1));
    // Goods fill their frame: cut to what is drawn, then fitted with a little air.
    const Box ink = inked(picture, 90);
    const double air = order.num("air", 0.04),
                 size = std::min(order.w * (1 - 2 * air) / ink.w, order.h * (1 - 2 * air) / ink.h);
    Picture out(order.w, order.h);
    const Picture small = scaled(picture, std::min(size, 1.0));
    over(
        out, small, order.w / 2.0 - (ink.x + ink.w / 2.0) * small.w / picture.w,
        order.h / 2.0 - (ink.y + ink.h / 2.0) * small.h / picture.h);
    if (const std::string caption = order.text("caption"); !caption.empty()) {
        constexpr int kTop = 5, kBand = 24;
        over(out, fadingPlate(order.w, kBand), 0, kTop);
        Canvas words(order.w, order.h);
        words.letters(caption, order.w / 2.0, kTop + kBand / 2.0, {.size = 17});
        over(out, words.picture(), 0, 0);
    }
    return out;
}

Picture landOrder(const Order& order) {
    static Store planted;
    const std::string name = order.text("land");
    const Picture& land = planted.get(name, [&] {
        Picture picture = openLand(name);
        plantMeadow(picture, 3000, false, 7);
        return picture;
    });
    return crop(land, {static_cast<int>(order.num("x")), static_cast<int>(order.num("y")), order.w, order.h});
}

// One small plant: blades of grass, some with a flower.
Picture tuft(int look, bool undead) {
    const Run blades = undead ? Run{0x3C4A46, 0x66746E, 0x949CA4} : Run{0x3E5E26, 0x6E9038, 0xB4C060};
    Canvas canvas(22, 16);
    cairo_t* cairo = canvas.cairo();
    std::mt19937 dice(static_cast<unsigned>(look) * 31 + 5);
    auto some = [&](double a, double b) { return a + (b - a) * (dice() >> 8) / (1 << 24); };
    for (int i = 0; i < 7; ++i) {
        const double x = some(6, 16), lean = some(-5, 5), high = some(4, 10);
        cairo_move_to(cairo, x, 15);
        cairo_curve_to(cairo, x, 15 - high * 0.5, x + lean * 0.4, 15 - high * 0.8, x + lean, 15 - high);
        canvas.line(blades[static_cast<std::size_t>(i + look) % 3], some(0.8, 1.5));
    }
    if (look % 4 != 3) return canvas.picture();
    const Colour bloom[] = {0xFFF6E0, 0xF2C23C, 0xE86A5A, 0xC08AE8, 0x8AC0F0};
    for (int i = 0; i < 3; ++i) {
        const double x = some(5, 17), y = some(4, 9);
        canvas.disc(x, y, some(1.3, 2.1));
        canvas.flat(undead ? Colour(0x7CFFC0, 0.8) : bloom[look / 4 % 5]);
    }
    return canvas.picture();
}

bool isUndead(const std::string& plan, bool undead) { return undead && !plan.starts_with("i_"); }  // goods are alike

Picture built(const std::string& name, bool undead, float size) {
    const auto found = allPlans().find(name);
    if (found == allPlans().end()) throw std::runtime_error("no plan \"" + name + "\"");
    const Plan& plan = found->second;
    Site site(isUndead(name, undead) ? art::undead() : human());
    plan.make(site);
    const int rays = size > 1.5f ? 4 : 3;  // grain shows where things are large
    return site.render(
        static_cast<int>(plan.w * size), static_cast<int>(plan.h * size), plan.scale * size, plan.ox * size,
        plan.oy * size, rays);
}

int upperEdge(const Picture& ground, int x) {
    int y = 0;
    while (y < ground.h - 1 && ground.at(x, y)[3] < 128) ++y;
    return y;
}

const Land& landNamed(const std::string& name, bool undead) {
    static const auto all = lands();
    const auto dark = undead ? all.find(name + "_2") : all.end();
    const auto found = dark == all.end() ? all.find(name) : dark;
    if (found == all.end()) throw std::runtime_error("no land \"" + name + "\"");
    return found->second;
}

// The part of a land from `span` to `span`, with `hills` on it: each is [middle, half its width, height].
Picture hillyLand(const Order& order, bool undead) {
    Land land = landNamed(order.text("land"), undead);
    const Value span = order.how["span"], hills = order.how["hills"];
    land.from = span.at(0).integer();
    land.w = span.at(1).integer() - land.from;
    for (std::size_t i = 0; i < hills.size(); ++i) {
        const auto number = [hill = hills.at(i)](std::size_t at) { return static_cast<float>(hill.at(at).num()); };
        land.hills.push_back({number(0), number(1), number(2)});
    }
    return land.draw();
}

// What lies behind the edge of a nearer ground lies in its shadow.
void shadeBehind(Picture& ground) {
    constexpr int kFar = 18;
    for (int x = 0; x < ground.w; ++x) {
        const int edge = upperEdge(ground, x);
        for (int far = 1; far <= std::min(kFar, edge); ++far) {
            const float near = 1 - static_cast<float>(far) / (kFar + 1);
            std::uint8_t* pixel = ground.at(x, edge - far);
            if (pixel[3] == 0) pixel[3] = static_cast<std::uint8_t>(90 * near * near);
        }
    }
}

// Grows along the upper edge, with a rock now and then: one sees where the nearer ground ends.
void plantHedge(Picture& ground, double small, double large, bool undead) {
    constexpr int kWhole = 30;  // no plant is cut by an end of the picture
    std::mt19937 dice(static_cast<unsigned>(ground.w));
    const auto between = [&](double a, double b) { return a + (b - a) * (dice() >> 8) / (1 << 24); };
    std::vector<Placed> plants;
    double gap = 0;
    for (int x = kWhole, before = upperEdge(ground, x); x < ground.w - kWhole; ++x) {
        const int y = upperEdge(ground, x);
        gap -= std::hypot(1, y - before);
        before = y;
        if (gap > 0) continue;
        gap = between(12, 24);
        const char* plan = dice() % 9 == 0 ? "d_rocks" : "d_hedge";
        plants.push_back({solid(plan, undead, between(small, large)), static_cast<double>(x), y + 6.0});
    }
    stand(ground, std::move(plants));
}

// Ground strips of the city layers, with everything small that stands on them.
Picture strip(const Order& order) {
    const bool undead = order.num("undead") != 0;
    constexpr int kAir = 120;
    const Picture ground =
        order.how["hills"].present() ? hillyLand(order, undead) : openLand(order.text("land"), undead);
    Picture out(ground.w, ground.h + kAir);
    over(out, ground, 0, kAir);
    if (const Value hedge = order.how["hedge"]; hedge.present()) {
        shadeBehind(out);
        plantHedge(out, hedge.at(0).num(), hedge.at(1).num(), undead);
    }
    for (const char* set : {"scatter", "then"}) {
        const Value sown = order.how[set];
        if (!sown.present()) continue;
        Scatter how{
            .count = static_cast<int>(sown["count"].num()),
            .top = sown["band"].at(0).num(),
            .bottom = sown["band"].at(1).num(),
            .small = sown["sizes"].at(0).num(),
            .large = sown["sizes"].at(1).num(),
            .haze = sown["haze"].num(),
            .seed = static_cast<unsigned>(sown["seed"].num())};
        for (std::size_t i = 0; i < sown["plans"].size(); ++i) how.plans.push_back(sown["plans"].at(i).text());
        for (std::size_t i = 0; i < sown["gaps"].size(); ++i)
            how.gaps.emplace_back(sown["gaps"].at(i).at(0).num(), sown["gaps"].at(i).at(1).num());
        scatter(out, how, undead, kAir);
        if (std::string_view(set) == "scatter")
            plantMeadow(out, static_cast<int>(order.num("tufts")), undead, how.seed + 77);
    }
    return out;
}

}  // namespace

const Picture& solid(const std::string& name, bool undead) {
    static Store store;
    return store.get(name + (isUndead(name, undead) ? "_2" : "_1"), [&] { return built(name, undead, 1); });
}

Picture solid(const std::string& name, bool undead, double size) {
    return size > 1 ? built(name, undead, static_cast<float>(size)) : scaled(solid(name, undead), size);
}

const Picture& openLand(const std::string& name, bool undead) {
    static Store store;
    return store.get(name + (undead ? "_2" : "_1"), [&] { return landNamed(name, undead).draw(); });
}

void plantMeadow(Picture& ground, int count, bool undead, unsigned seed) {
    std::vector<Picture> plants;
    for (int i = 0; i < 24; ++i) plants.push_back(tuft(i, undead));
    std::mt19937 dice(seed);
    std::vector<std::pair<int, int>> places;
    for (int i = 0; i < count; ++i)
        places.emplace_back(
            static_cast<int>(dice() % static_cast<unsigned>(ground.h)),
            static_cast<int>(dice() % static_cast<unsigned>(ground.w)));
    std::ranges::sort(places);
    for (const auto& [y, x] : places) {
        const std::uint8_t* soil = ground.at(x, y);
        const bool meadow = undead ? std::abs(soil[0] - soil[1]) < 14 && soil[2] >= soil[1] - 6
                                   : soil[1] > soil[0] + 6 && soil[1] > soil[2] + 30;
        if (soil[3] < 255 || !meadow) continue;
        const bool flower = dice() % 5 == 0;
        const std::size_t which = dice() % 6 * 4 + (flower ? 3 : dice() % 3);
        put(ground, plants[which], x, y - 6, 0.85);
    }
}

void stand(Picture& ground, std::vector<Placed> things) {
    std::ranges::stable_sort(things, {}, &Placed::y);
    for (const Placed& thing : things)
        over(ground, thing.picture, thing.x - thing.picture.w / 2.0, thing.y - thing.picture.h * 0.74);
}

void scatter(Picture& ground, const Scatter& how, bool undead, int air) {
    std::mt19937 dice(how.seed);
    auto between = [&](double a, double b) { return a + (b - a) * (dice() >> 8) / (1 << 24); };
    std::vector<Placed> things;
    while (static_cast<int>(things.size()) < how.count) {
        const double x = between(0, ground.w), y = between(how.top, how.bottom), scale = between(how.small, how.large);
        const std::string& plan = how.plans[dice() % how.plans.size()];
        if (std::ranges::any_of(how.gaps, [&](auto& g) { return g.first < x && x < g.second; })) continue;
        Picture picture = solid(plan, undead, scale);
        if (how.haze > 0) haze(picture, how.haze, undead ? 0x8E8CB8 : 0xC4D4DE);
        things.push_back({std::move(picture), x, y + air});
    }
    stand(ground, std::move(things));
}

Chapter solidRecipes() {
    return {{"Solids.cpp", "solids"}, {{"solid", solidOrder}, {"land", landOrder}, {"strip", strip}}};
}

}  // namespace art
