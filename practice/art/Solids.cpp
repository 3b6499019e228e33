#include "Solids.h"

#include <algorithm>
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
std::string planOf(const Order& o) {
    std::string plan = o.text("plan", o.text("value"));
    const Value plans = o.how["plans"];
    const int id = std::max(0, o.number(int(o.num("idPart"))));
    if (o.text("rule") == "rank")
        plan = plans.at(std::size_t(std::clamp((o.number(1) - 1) * 8 / 60, 0, 7))).text();
    else if (o.text("rule") == "first")
        plan = plans.at(std::size_t(std::max(0, id - 1)) % plans.size()).text();
    else if (o.text("rule") == "material") {
        static const char* const kinds[] = {"i_ingot", "i_cloth", "i_ore", "i_hide", "i_dust", "i_plank"};
        plan = kinds[id / 4 % 6] + std::to_string(id % 4 + 1);
    } else if (o.text("rule") == "goods") {
        const Value goods = table("goods");
        plan = goods["fixed"][o.part(o.parts.size() - 1)].text();
        if (plan.empty())
            plan = goods["plans"]
                       .at(std::size_t(std::max(0, o.number(o.parts.size() - 1))) % goods["plans"].size())
                       .text();
    } else if (plan.empty() && plans.size() > 0) {
        plan = plans.at(std::size_t(id) % plans.size()).text();
    }
    return plan;
}

Picture solidOrder(const Order& o) {
    const bool undead = o.num("undead") != 0 || (o.text("rule") == "rank" && o.part(0) == "2");
    const std::string plan = planOf(o);
    if (plan == "i_star") return star(std::min(o.w, o.h), true);
    if (plan == "i_gem") return fit(cutStone(std::min(o.w, o.h), 0x96E2FF, 0x2A8CEC, 0x103E96), o.w, o.h);
    const Picture& p = solid(plan, undead);
    if (o.w == 0) return scaled(p, o.num("scale", 1));
    // Goods fill their frame: cut to what is drawn, then fitted with a little air.
    const Box ink = inked(p, 90);
    const double air = o.num("air", .04), k = std::min(o.w * (1 - 2 * air) / ink.w, o.h * (1 - 2 * air) / ink.h);
    Picture out(o.w, o.h);
    const Picture small = scaled(p, std::min(k, 1.0));
    over(out, small, o.w / 2.0 - (ink.x + ink.w / 2.0) * small.w / p.w,
         o.h / 2.0 - (ink.y + ink.h / 2.0) * small.h / p.h);
    if (const std::string caption = o.text("caption"); !caption.empty()) {
        constexpr int kTop = 5, kBand = 24;
        over(out, fadingPlate(o.w, kBand), 0, kTop);
        Canvas words(o.w, o.h);
        words.letters(caption, o.w / 2.0, kTop + kBand / 2.0, {.size = 17});
        over(out, words.picture(), 0, 0);
    }
    return out;
}

Picture landOrder(const Order& o) {
    static Store planted;
    const std::string name = o.text("land");
    const Picture& land = planted.get(name, [&] {
        Picture p = openLand(name);
        plantMeadow(p, 3000, false, 7);
        return p;
    });
    return crop(land, {int(o.num("x")), int(o.num("y")), o.w, o.h});
}

// One small plant: blades of grass, some with a flower.
Picture tuft(int look, bool undead) {
    const Run blades = undead ? Run{0x3C4A46, 0x66746E, 0x949CA4} : Run{0x3E5E26, 0x6E9038, 0xB4C060};
    Canvas p(22, 16);
    cairo_t* c = p.c();
    std::mt19937 dice(unsigned(look) * 31 + 5);
    auto some = [&](double a, double b) { return a + (b - a) * double(dice() >> 8) / double(1 << 24); };
    for (int i = 0; i < 7; i++) {
        const double x = some(6, 16), lean = some(-5, 5), high = some(4, 10);
        cairo_move_to(c, x, 15);
        cairo_curve_to(c, x, 15 - high * .5, x + lean * .4, 15 - high * .8, x + lean, 15 - high);
        p.line(blades[std::size_t(i + look) % 3], some(.8, 1.5));
    }
    if (look % 4 != 3) return p.picture();
    const Colour bloom[] = {0xFFF6E0, 0xF2C23C, 0xE86A5A, 0xC08AE8, 0x8AC0F0};
    for (int i = 0; i < 3; i++) {
        const double x = some(5, 17), y = some(4, 9);
        p.disc(x, y, some(1.3, 2.1));
        p.flat(undead ? Colour(0x7CFFC0, .8) : bloom[look / 4 % 5]);
    }
    return p.picture();
}

bool isUndead(const std::string& plan, bool undead) { return undead && !plan.starts_with("i_"); }  // goods are alike

Picture built(const std::string& name, bool undead, float size) {
    const auto found = allPlans().find(name);
    if (found == allPlans().end()) throw std::runtime_error("no plan \"" + name + "\"");
    const Plan& plan = found->second;
    Site site(isUndead(name, undead) ? art::undead() : human());
    plan.make(site);
    const int rays = size > 1.5f ? 4 : 3;  // grain shows where things are large
    return site.render(int(plan.w * size), int(plan.h * size), plan.scale * size, plan.ox * size, plan.oy * size, rays);
}

// Ground strips of the city layers, with everything small that stands on them.
Picture strip(const Order& o) {
    const bool undead = o.num("undead") != 0;
    constexpr int kAir = 120;
    const Picture& ground = openLand(o.text("land"), undead);
    Picture out(ground.w, ground.h + kAir);
    over(out, o.num("mirrored") ? mirrored(ground) : ground, 0, kAir);
    for (const char* set : {"scatter", "then"}) {
        const Value s = o.how[set];
        if (!s.present()) continue;
        Scatter how{.count = int(s["count"].num()),
                    .top = s["band"].at(0).num(),
                    .bottom = s["band"].at(1).num(),
                    .small = s["sizes"].at(0).num(),
                    .large = s["sizes"].at(1).num(),
                    .haze = s["haze"].num(),
                    .seed = unsigned(s["seed"].num())};
        for (std::size_t i = 0; i < s["plans"].size(); i++) how.plans.push_back(s["plans"].at(i).text());
        for (std::size_t i = 0; i < s["gaps"].size(); i++)
            how.gaps.emplace_back(s["gaps"].at(i).at(0).num(), s["gaps"].at(i).at(1).num());
        scatter(out, how, undead, kAir);
        if (std::string_view(set) == "scatter") plantMeadow(out, int(o.num("tufts")), undead, how.seed + 77);
    }
    return out;
}

}  // namespace

const Picture& solid(const std::string& name, bool undead) {
    static Store store;
    return store.get(name + (isUndead(name, undead) ? "_2" : "_1"), [&] { return built(name, undead, 1); });
}

Picture solid(const std::string& name, bool undead, double size) {
    return size > 1 ? built(name, undead, float(size)) : scaled(solid(name, undead), size);
}

const Picture& openLand(const std::string& name, bool undead) {
    static Store store;
    static const auto all = lands();
    const std::string full = undead && all.contains(name + "_2") ? name + "_2" : name;
    return store.get(full, [&] {
        const auto found = all.find(full);
        if (found == all.end()) throw std::runtime_error("no land \"" + full + "\"");
        return found->second.draw();
    });
}

void plantMeadow(Picture& ground, int count, bool undead, unsigned seed) {
    std::vector<Picture> plants;
    for (int i = 0; i < 24; i++) plants.push_back(tuft(i, undead));
    std::mt19937 dice(seed);
    std::vector<std::pair<int, int>> places;
    for (int i = 0; i < count; i++)
        places.emplace_back(int(dice() % unsigned(ground.h)), int(dice() % unsigned(ground.w)));
    std::ranges::sort(places);
    for (const auto& [y, x] : places) {
        const std::uint8_t* k = ground.at(x, y);
        const bool meadow =
            undead ? std::abs(k[0] - k[1]) < 14 && k[2] >= k[1] - 6 : k[1] > k[0] + 6 && k[1] > k[2] + 30;
        if (k[3] < 255 || !meadow) continue;
        const bool flower = dice() % 5 == 0;
        const std::size_t which = dice() % 6 * 4 + (flower ? 3 : dice() % 3);
        put(ground, plants[which], x, y - 6, .85);
    }
}

void scatter(Picture& ground, const Scatter& how, bool undead, int air) {
    std::mt19937 dice(how.seed);
    auto between = [&](double a, double b) { return a + (b - a) * double(dice() >> 8) / double(1 << 24); };
    struct Thing {
        double y, x, scale;
        std::size_t plan;
    };
    std::vector<Thing> things;
    while (int(things.size()) < how.count) {
        const double x = between(0, ground.w);
        const bool free = std::ranges::none_of(how.gaps, [&](auto& g) { return g.first < x && x < g.second; });
        const Thing t{between(how.top, how.bottom), x, between(how.small, how.large), dice() % how.plans.size()};
        if (free) things.push_back(t);
    }
    std::ranges::sort(things, {}, &Thing::y);
    for (const Thing& t : things) {
        Picture p = solid(how.plans[t.plan], undead, t.scale);
        if (how.haze > 0) haze(p, how.haze, undead ? 0x8E8CB8 : 0xC4D4DE);
        over(ground, p, t.x - p.w / 2.0, t.y + air - p.h * .74);
    }
}

Chapter solidRecipes() {
    return {{"Solids.cpp", "solids"}, {{"solid", solidOrder}, {"land", landOrder}, {"strip", strip}}};
}

}  // namespace art
