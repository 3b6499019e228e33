// Figures that move: soldiers as four lists, heroes and monsters as skeletons; see FORMATS.md.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "Figures.h"
#include "Kit.h"
#include "Recipes.h"
#include "Sheet.h"
#include "Store.h"

namespace art {

namespace {

constexpr double kPi = std::numbers::pi;

Value numbers(std::initializer_list<double> list) {
    Value out = Value::list();
    for (double v : list) out.push(v);
    return out;
}

// A long list keeps its first and last picture and even steps between them.
std::vector<std::string> thinned(std::vector<std::string> files, std::size_t most) {
    if (files.size() <= most) return files;
    std::vector<std::string> out;
    for (std::size_t i = 0; i < most; ++i) out.push_back(files[i * (files.size() - 1) / (most - 1)]);
    return out;
}

// One small figure in its frame: feet in the middle, `foot` above the lower edge.
struct Stance {
    double right = 0, up = 0, tall = 1, lean = 0, alpha = 1;
};
Picture standing(const Picture& figure, int size, int foot, const Stance& stance = {}) {
    Picture frame(size, size);
    if (!figure) return frame;
    Picture picture = stance.tall == 1 ? figure : fit(figure, figure.w, figure.h * stance.tall);
    if (stance.lean != 0) {  // room around it, so that nothing is cut off when it falls
        Picture wide(picture.w * 2, picture.h + picture.w);
        over(wide, picture, picture.w / 2.0, picture.w / 2.0);
        picture = turned(wide, stance.lean, wide.w / 2.0, picture.w / 2.0 + picture.h * 0.84);
        over(
            frame, picture, size / 2.0 - picture.w / 2.0 + stance.right,
            size - foot - figure.w / 2.0 - figure.h * 0.86 * stance.tall - stance.up, stance.alpha);
        return frame;
    }
    over(
        frame, picture, size / 2.0 - picture.w / 2.0 + stance.right, size - foot - picture.h * 0.86 - stance.up,
        stance.alpha);
    return frame;
}

// The edge of a figure takes the colour of its side, so that it can be told apart in a crowd.
Picture rimmed(const Picture& figure, Colour rim, int wide) {
    Picture out = figure;
    const auto clear = [&](int x, int y) {
        return x < 0 || y < 0 || x >= figure.w || y >= figure.h || figure.at(x, y)[3] < 128;
    };
    const double tones[] = {rim.r * 255, rim.g * 255, rim.b * 255};
    for (int y = 0; y < out.h; ++y)
        for (int x = 0; x < out.w; ++x) {
            bool edge = false;
            for (int d = 1; d <= wide && !edge; ++d)
                edge = clear(x - d, y) || clear(x + d, y) || clear(x, y - d) || clear(x, y + d);
            if (!edge) continue;
            std::uint8_t* spot = out.at(x, y);
            for (int i = 0; i < 3; ++i)
                spot[i] = static_cast<std::uint8_t>(std::lround(std::lerp(spot[i], tones[i], rim.a)));
        }
    return out;
}

Picture figureOf(const std::string& file, const std::string& side, unsigned look, double lunge = 0) {
    constexpr int kHuge = 150;  // dragons: others are shown twice as large as they come, these a little smaller
    const Picture small = unit(file, side);
    const Picture figure = small.h > kHuge ? scaled(small, 0.8)
                           : small         ? twice(small)
                                           : drawnKnight(120, 110, look, side == "red", lunge);
    return rimmed(figure, side == "red" ? Colour(0xB01408, 0.9) : Colour(0x0B3C9C, 0.9), 2);
}

// What no list of the package shows is moved out of the standing figure.
std::vector<Picture> march(
    const Value& row, const std::string& action, const std::string& side, int size, int foot, unsigned look) {
    const std::vector<std::string> files = thinned(filesOf(row[action]), 8);
    std::vector<Picture> frames;
    for (const std::string& file : files)
        if (packaged(file)) frames.push_back(standing(figureOf(file, side, look), size, foot));
    if (!frames.empty()) return frames;
    const Picture base = figureOf(row["base"].text(), side, look);
    constexpr int kFrames = 6;
    for (int i = 0; i < kFrames; ++i) {
        const double t = static_cast<double>(i) / kFrames, wave = std::sin(t * 2 * kPi);
        Stance stance;
        if (action == "stand") stance.tall = 1 + 0.012 * (wave + 1);
        if (action == "run") stance.up = 8 * std::abs(wave), stance.lean = 4 + 7 * wave;
        if (action == "attack") stance.right = 20 * std::sin(t * kPi), stance.lean = 8 * std::sin(t * kPi);
        if (action == "dead") stance.lean = -78 * t, stance.alpha = 1 - std::max(0.0, t - 0.5) * 1.5;
        frames.push_back(standing(
            action == "attack" && !hasArt() ? figureOf("", side, look, std::sin(t * kPi)) : base, size, foot, stance));
    }
    return frames;
}

// card_2_<id>: the player's, in blue; card_2_<id>_1: the opponent's, in red. Both look to the right.
void soldier(const Order& order, Output& out) {
    const std::string id = order.text("value", order.part(0));
    const Value row = table("soldiers")[id];
    const bool rider = row["army_type"].num() == 3, red = order.num("red") != 0;
    const int size = rider ? 200 : 144, foot = rider ? 30 : 20;
    for (const char* action : {"stand", "run", "attack", "dead"}) {
        const std::vector<Picture> frames =
            march(row, action, red ? "red" : "blue", size, foot, static_cast<unsigned>(std::atoi(id.c_str())));
        writeAnimation(out, order.path() + "/" + action, frames);
    }
}

Value track(const char* on, const char* name, const char* what, std::initializer_list<Value> keys) {
    Value list = Value::list();
    for (const Value& key : keys) list.push(key);
    return Value::record({{on, name}, {"what", what}, {"keys", list}});
}

Value animation(
    double time, std::initializer_list<Value> tracks,
    std::initializer_list<std::pair<double, const char*>> events = {}) {
    Value list = Value::list(), fired = Value::list();
    for (const Value& t : tracks) list.push(t);
    for (const auto& [at, name] : events) fired.push(Value::list({at, name}));
    Value out = Value::record({{"time", time}, {"tracks", list}});
    if (fired.size()) out.set("events", fired);
    return out;
}

Value heroAnimations(std::size_t attackFrames) {
    Value strikes = Value::list();
    for (std::size_t i = 0; i < attackFrames; ++i)
        strikes.push(Value::list({0.06 + 0.46 * i / attackFrames, "attack_" + std::to_string(i + 1)}));
    strikes.push(Value::list({0.54, "stand"}));
    const Value strike = Value::record({{"slot", "figure"}, {"what", "picture"}, {"keys", strikes}});
    Value all = Value::record();
    all.set(
        "stand",
        animation(
            1.2,
            {track("bone", "body", "scale", {numbers({0, 1, 1}), numbers({0.6, 1, 1.015}), numbers({1.2, 1, 1})})}));
    all.set(
        "run", animation(
                   0.5, {track(
                             "bone", "root", "move",
                             {numbers({0, 0, 0}), numbers({0.125, 0, 8}), numbers({0.25, 0, 0}), numbers({0.375, 0, 8}),
                              numbers({0.5, 0, 0})}),
                         track("bone", "body", "turn", {numbers({0, 3}), numbers({0.25, 5}), numbers({0.5, 3})})}));
    all.set(
        "attack", animation(
                      0.6,
                      {track(
                           "bone", "root", "move",
                           {numbers({0, 0, 0}), numbers({0.12, -8, 0}), numbers({0.32, 30, 0}), numbers({0.6, 0, 0})}),
                       strike},
                      {{0.35, "attack_frame"}, {0.6, "attack_over"}}));
    all.set(
        "dead", animation(
                    0.6,
                    {track(
                         "bone", "body", "turn",
                         {numbers({0, 0}), numbers({0.1, 6}), numbers({0.45, -80}), numbers({0.6, -80})}),
                     track("slot", "figure", "alpha", {numbers({0, 1}), numbers({0.4, 1}), numbers({0.6, 0})})},
                    {{0.6, "dead_over"}}));
    return all;
}

// The painted figure with a halo in the colour of its quality, `high` points from feet to crown.
Picture portraitOf(const Value& row, int high, unsigned look) {
    Picture picture = painted(row["portrait"].text(), high);
    if (!picture) picture = drawnKnight(high * 3 / 4, high, look, false);
    if (picture.w > high * 1.15) {  // wide paintings, such as riders, lose their sides
        const int w = static_cast<int>(high * 1.15);
        picture = crop(picture, {(picture.w - w) / 2, 0, w, picture.h});
        for (int y = 0; y < picture.h; ++y)
            for (int x = 0; x < 24; ++x)
                for (int side : {x, picture.w - 1 - x})
                    picture.at(side, y)[3] = static_cast<std::uint8_t>(picture.at(side, y)[3] * x / 24);
    }
    const Colour colour =
        tone::quality[static_cast<std::size_t>(std::clamp(static_cast<int>(row["sort"].num()), 0, 5))];
    const int w = picture.w + 60;
    Canvas halo(w, picture.h);
    cairo_translate(halo.cairo(), w / 2.0, picture.h * 0.5);
    cairo_scale(halo.cairo(), w * 0.5, picture.h * 0.5);
    halo.disc(0, 0, 1);
    halo.glow(
        0, 0, 0.05, 1,
        {mixed(colour, 0xFFFFFF, 0.5).faint(0.4), colour.faint(0.2), colour.faint(0.05), colour.faint(0)});
    Picture out = halo.picture();
    over(out, picture, 30, 0);
    return out;
}

// A hero or a monster: small and quick from afar, painted from near.
void hero(const Order& order, Output& out) {
    const std::string id = order.text("value", order.part(0));
    const Value row = table(order.text("table", "heroes"))[id];
    const auto look = static_cast<unsigned>(std::atoi(id.c_str()));
    constexpr int kSmall = 168, kFoot = 24, kHigh = 380;
    constexpr double kPoints = 2 * 0.98, kPainted = 340.0 / kHigh;
    const double grown = row["scale"].num() > 0 ? row["scale"].num() / 1.7 : 1, small = kPoints * grown;

    std::vector<std::string> strikes = thinned(filesOf(row["attack"]), 6);
    std::erase_if(strikes, [](const std::string& file) { return !packaged(file); });
    std::vector<Frame> frames = {{"painted", portraitOf(row, kHigh, look)}};
    const Picture& full = frames[0].picture;
    const Value near = Value::record(
        {{"from", 0.38},
         {"frame", "painted"},
         {"at", numbers({-full.w * kPainted / 2, 0, full.w * kPainted, full.h * kPainted})}});
    Value skins = Value::record();
    for (const char* side : {"blue", "red"}) {
        Value pictures = Value::record();
        auto add = [&](const std::string& name, Picture picture) {
            frames.push_back({std::string(side) + "/" + name, std::move(picture)});
            const Value far = Value::record(
                {{"from", 0},
                 {"frame", std::string(side) + "/" + name},
                 {"at", numbers({-kSmall * small / 2, -kFoot * small, kSmall * small, kSmall * small})}});
            pictures.set(name, Value::list({far, near}));
        };
        const Picture base = figureOf(row["sprite"].text(), side, look);
        add("stand", standing(base, kSmall, kFoot));
        for (std::size_t i = 0; i < strikes.size(); ++i)
            add("attack_" + std::to_string(i + 1), standing(figureOf(strikes[i], side, look), kSmall, kFoot));
        if (strikes.empty())
            for (int i = 0; i < 2; ++i)
                add("attack_" + std::to_string(i + 1),
                    standing(base, kSmall, kFoot, {.right = 6.0 + 8 * i, .lean = i ? 12.0 : -8.0}));
        skins.set(side, Value::record({{"figure", pictures}}));
    }
    const Sheet sheet = packed(frames, "skeleton.png");
    const Value body = Value::record({{"name", "body"}, {"parent", "root"}});
    const Value figure = Value::record(
        {{"size", numbers({120 * grown, 275 * grown})},
         {"bones", Value::list({Value::record({{"name", "root"}}), body})},
         {"slots", Value::list({Value::record({{"name", "figure"}, {"bone", "body"}, {"picture", "stand"}})})},
         {"skins", skins},
         {"animations", heroAnimations(std::max<std::size_t>(2, strikes.size()))}});
    out.picture(order.path() + "/skeleton.png", sheet.texture);
    out.file(order.path() + "/skeleton.atlas", sheet.list.json());
    out.file(order.path() + "/skeleton.json", figure.json());
}

}  // namespace

Chapter figureRecipes() { return {{"Units.cpp", "Figures.cpp"}, {}, {}, {{"soldier", soldier}, {"skeleton", hero}}}; }

}  // namespace art
