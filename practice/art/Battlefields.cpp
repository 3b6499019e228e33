// The places where armies meet: a strip of sky, what stands along the horizon, and ground on which one can fight.
#include <algorithm>
#include <cmath>
#include <random>

#include "Glow.h"
#include "Recipes.h"
#include "Solids.h"
#include "Store.h"

namespace art {

namespace {

constexpr int kWidth = 1400, kHeight = 936, kHorizon = 262;

// Flat water with ragged banks, or a chasm when its tone is dark enough. Each pool is its middle, half its width and
// half its height; a river is one that leaves the picture on both sides.
void flood(Picture& land, const Value& pools, Colour tone, unsigned seed) {
    const Noise bank(seed, 64), wave(seed + 5, 64);
    const double parts[] = {tone.r, tone.g, tone.b};
    for (const Value& pool : pools.rows()) {
        const double cx = pool.at(0).num(), cy = pool.at(1).num(), rx = pool.at(2).num(), ry = pool.at(3).num();
        for (int y = std::max(0, static_cast<int>(cy - ry * 1.3));
             y < std::min(land.h, static_cast<int>(cy + ry * 1.3)); ++y)
            for (int x = std::max(0, static_cast<int>(cx - rx * 1.3));
                 x < std::min(land.w, static_cast<int>(cx + rx * 1.3)); ++x) {
                const double far = std::hypot((x - cx) / rx, (y - cy) / ry) +
                                   0.9 * (bank.clouded(static_cast<float>(x) / 46, static_cast<float>(y) / 17) - 0.5);
                const double wet = 1 - smooth(0.8, 0.92, far), muddy = 1 - smooth(0.86, 1.1, far);
                if (muddy <= 0) continue;
                const double shine =
                    0.72 + 0.75 * std::pow(wave.clouded(static_cast<float>(x) / 80, static_cast<float>(y) / 7), 2);
                std::uint8_t* pixel = land.at(x, y);
                for (int i = 0; i < 3; ++i) {
                    const double mud = pixel[i] * (1 - 0.3 * muddy);
                    pixel[i] = static_cast<std::uint8_t>(
                        std::clamp(mud * (1 - wet) + 255 * parts[i] * shine * wet, 0.0, 255.0));
                }
            }
    }
}

int horizonOf(const Order& order) { return static_cast<int>(order.num("horizon", kHorizon)); }

// `soil`, `water` with its `tone`, `trees` along the horizon (`wood` of them), `things` with their places, `lost`
// weapons the colour of its `earth` and the hour make one place differ from the other.
Picture field(const Order& order) {
    const unsigned seed =
        order.parts.size() > 1 ? static_cast<unsigned>(order.number(0)) * 97 + 13 : 5;  // the same for both halves
    const std::string soil = order.text("soil");
    const int horizon = horizonOf(order);
    Picture out(kWidth, kHeight);
    const Picture wide = landscape(order.text("sky"), kWidth, 1050);
    Picture far = fit(wide, kWidth, static_cast<double>(kWidth) * wide.h / wide.w);
    grade(far, {.warm = order.num("skyWarm", 1.3), .colour = 0.78, .light = order.num("skyLight", 1.05)});
    const std::uint32_t air = static_cast<std::uint32_t>(std::stoul(order.text("air", "C4D4DE"), nullptr, 16));
    haze(far, order.num("haze", 0.32), air);
    // The painting's own horizon comes to lie behind the ground's edge.
    const int top = static_cast<int>(far.h * order.num("top", 0.12)) + kHorizon - horizon;
    over(out, crop(far, {0, top, kWidth, horizon + 60}), 0, 0);

    Picture ground = openLand("g_field1");
    plantMeadow(ground, static_cast<int>(order.num("meadow", soil.empty() ? 2600 : 260)), false, seed);
    if (!soil.empty()) grade(ground, soilOf(soil));
    if (order.num("dust"))
        haze(ground, order.num("dust"), static_cast<std::uint32_t>(std::stoul(order.text("earth"), nullptr, 16)));
    if (ground.h < kHeight - horizon) ground = fit(ground, kWidth, kHeight - horizon);
    over(out, ground, 0, horizon);
    flood(out, order.how["water"], order.colour("tone", 0x5E92A8), seed);

    std::vector<Placed> things;
    std::mt19937 dice(seed);
    const auto pick = [&](int a, int b) { return a + static_cast<int>(dice() % static_cast<unsigned>(b - a + 1)); };
    const auto add = [&](const std::string& plan, double x, double y, double scale) {
        Picture picture = solid(plan, false, scale);
        if (!soil.empty()) {
            const Grade earth = soilOf(soil);
            grade(
                picture, {.warm = earth.warm * 0.35,
                          .colour = (1 + earth.colour) / 2,
                          .light = std::min(1.0, (1 + earth.light) / 2)});
        }
        haze(picture, 0.22 * (1 - smooth(horizon, 500, y)), air);
        things.push_back({std::move(picture), x, y});
    };
    const Value trees =
        order.how["trees"].present() ? order.how["trees"] : Value::list({"d_trees2", "d_trees1", "d_rocks"});
    const double tall = order.num("tall", 1);
    for (int i = 0; i < static_cast<int>(order.num("wood", 40)); ++i)
        add(trees.at(static_cast<std::size_t>(pick(0, 99)) % trees.size()).text(), pick(0, kWidth),
            horizon + pick(24, 56), tall * pick(28, 50) / 100.0);
    for (const Value& thing : order.how["things"].rows())
        add(thing.at(0).text(), thing.at(1).num(), thing.at(2).num(), thing.at(3).num(1));
    stand(out, std::move(things));

    const char* lost[] = {"items/spear.png", "items/sword.png", "items/buckler.png",
                          "items/axe.png",   "items/bones.png", "scenery/rubble.png"};
    for (int i = 0; i < static_cast<int>(order.num("lost", 26)); ++i) {
        const Picture& thing = packaged(lost[pick(0, 5)]);
        const int x = pick(420, 980), y = pick(430, 850), turn = pick(0, 359);
        if (thing) put(out, turned(fit(thing, 44, 44), turn), x, y, 0.7);
    }
    return out;
}

// Late sun on the foreground, cool air before the horizon.
void lightUp(Picture& out, int horizon, double haze, Colour air) {
    const double sky[3] = {air.r * 255, air.g * 255, air.b * 255};
    for (int y = horizon; y < kHeight; ++y) {
        const double near = static_cast<double>(y - horizon) / (kHeight - horizon), grown = std::min(1.0, near * 9);
        const double thick = haze * grown * std::max(0.0, 1 - near * 2.2);
        const double tone[3] = {
            1 + grown * (0.16 * near - 0.04), 1 + grown * (0.07 * near - 0.03), 1 + grown * (0.04 - 0.16 * near)};
        for (int x = 0; x < kWidth; ++x)
            for (int i = 0; i < 3; ++i) {
                std::uint8_t& part = out.at(x, y)[i];
                part = static_cast<std::uint8_t>(std::clamp(part * tone[i] * (1 - thick) + sky[i] * thick, 0.0, 255.0));
            }
    }
}

Picture battlefield(const Order& order) {
    static Store store;
    const Picture& all = store.get(order.name.substr(0, order.name.size() - 1), [&] {
        Picture out = field(order);
        lightUp(out, horizonOf(order), order.num("mist", 0.2), order.colour("mistTone", 0xB0C8D6));
        grade(out, {.warm = order.num("warm"), .colour = order.num("colour", 1), .light = order.num("light", 1)});
        vignette(out, 0.5);
        return out;
    });
    return crop(all, {order.part(order.parts.size() - 1) == "1" ? order.w : 0, 0, order.w, order.h});
}

}  // namespace

Chapter battlefieldRecipes() {
    return {
        {"Battlefields.cpp", "Scenes.cpp", "Solids.cpp", "Glow.cpp", "Noise.cpp", "solids"},
        {{"battlefield", battlefield}}};
}

}  // namespace art
