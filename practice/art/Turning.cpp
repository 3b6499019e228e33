// Dice, fortune wheels and spinners: what turns.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

using namespace tone;
constexpr double kPi = std::numbers::pi;

// The wheel's pointer, to the right.
Picture pointer(const Order& o) {
    const double w = o.w, h = o.h, m = h / 2;
    Canvas p(o.w, o.h);
    p.polygon({{w - 4, m},
               {w * .52, h * .12},
               {w * .58, m - 7},
               {6, m - 7},
               {6, m + 7},
               {w * .58, m + 7},
               {w * .52, h * .88}});
    p.line(brass[4], 5, Canvas::Stay);
    p.down(h * .1, h * .9, {0xFF9A7A, 0xD2402A, 0x6E140C}, Canvas::Stay);
    p.line(brass[1], 2);
    return p.picture();
}

// A golden tail that runs around a dark ring, seen on any ground: turned by the client or played as a list.
Picture spinner(int size, int step) {
    constexpr int kSteps = 12, kPieces = 5;  // of a whole turn, and of a step
    const double m = size / 2.0, r = m * .78, wide = m * .2;
    Canvas p(size, size);
    p.disc(m, m, r);
    p.line(Colour(0x150C06, .72), wide * 2);
    for (int i = 3 * kPieces; i < kSteps * kPieces; i++) {
        const double k = double(i) / (kSteps * kPieces), a = (step + i / double(kPieces)) * 2 * kPi / kSteps;
        cairo_new_path(p.c());
        cairo_arc(p.c(), m, m, r, a, a + 2.2 * kPi / kSteps / kPieces);
        p.line(mixed(Colour(0x7E4E1C), Colour(0xFFF3C4), k * k), wide * (.4 + .6 * k));
    }
    return p.picture();
}

std::vector<Picture> turningSpinner(const Order& o) {
    std::vector<Picture> frames;
    for (int i = 0; i < 12; i++) frames.push_back(spinner(o.w, i));
    return frames;
}

// The fortune wheel: twelve enamel segments that turn in a rim with coins on it, and the light that lies on them.
Picture wheel(const Order& o) {
    const double s = o.w, m = s / 2, r = m - s * .05;
    const std::string part = o.text("part");
    Canvas p(o.w, o.h);
    if (part == "light") {
        p.disc(m, m, r);
        p.glow(m * .7, m * .6, 0, s * .5, {Colour(0xFFF0C8, .22), Colour(0xFFF0C8, .06), Colour(0xFFF0C8, 0)});
        p.disc(m, m, r);
        p.glow(m * .75, m * .7, s * .3, s * .78, {Colour(0x05080E, 0), Colour(0x05080E, .16), Colour(0x05080E, .5)});
        return p.picture();
    }
    const bool turns = part == "face";
    if (turns) {
        const char* tones[] = {"blue", "red", "violet", "green"};
        for (int i = 0; i < 12; i++) {
            const Run& t = enamel(tones[i % 4]);
            cairo_new_path(p.c());
            cairo_move_to(p.c(), m, m);
            cairo_arc(p.c(), m, m, r, (i - .5) * kPi / 6, (i + .5) * kPi / 6);
            cairo_close_path(p.c());
            p.glow(m, m, s * .08, r, {mixed(t[1], t[2], .35), t[2], t[3]}, Canvas::Stay);
            p.line(brass[2], 2.2);
        }
    }
    const double far = turns ? 2 * s : 0;  // what turns is lit the same all round
    p.metal([&] { p.disc(m, m, r); }, -far, s + far, s * .035);
    for (int i = 0; i < 24; i++) {
        const double a = (i + .5) * kPi / 12;
        p.bead(m + r * std::cos(a), m + r * std::sin(a), s * .011, {0xFFFFFF, 0xFFE08A, 0xC88020});
    }
    return p.picture();
}

Picture die(int size, int n) {  // white cube with pips
    const double u = size / 120.0;
    Canvas p(size, size);
    cairo_scale(p.c(), u, u);
    p.oval(62, 104, 44, 11);
    p.flat(Colour(0x000000, .35));
    p.roundRect(14, 12, 92, 92, 20);
    p.down(12, 104, {0xFFFFFF, 0xF3E9D2, 0xC9B68E}, Canvas::Stay);
    p.line(0x4A3420, 2.6);
    p.roundRect(20, 17, 80, 78, 15);
    p.line(Colour(0xFFFFFF, .8), 2);
    auto pip = [&](double x, double y) {
        const double r = n == 1 ? 15 : 9;
        p.disc(60 + x * 25, 57 + y * 25, r);
        p.glow(58 + x * 25, 54 + y * 25, 0, r,
               n == 1 || n == 4 ? Run{0xFF8A6A, 0xC8301E, 0x7A120C} : Run{0x6A7C90, 0x22303E, 0x0A1016});
    };
    if (n % 2) pip(0, 0);
    if (n > 1) pip(-1, -1), pip(1, 1);
    if (n > 3) pip(1, -1), pip(-1, 1);
    if (n == 6) pip(-1, 0), pip(1, 0);
    return p.picture();
}

std::vector<Picture> rollingDie(const Order& o) {  // turns on its corner, other pips each time
    constexpr int kPips[] = {3, 5, 1, 6, 2, 4};
    std::vector<Picture> frames;
    for (int i = 0; i < 6; i++) {
        Picture frame(o.w, o.h);
        put(frame, turned(die(o.w * 4 / 5, kPips[i]), i * 60.0 + 15), o.w / 2.0,
            o.h / 2.0 - 8 * std::abs(std::sin(i * kPi / 3)));
        frames.push_back(std::move(frame));
    }
    return frames;
}

}  // namespace

Chapter turningRecipes() {
    return {{"Turning.cpp"},
            {{"pointer", pointer},
             {"spinner", [](const Order& o) { return spinner(o.w, 0); }},
             {"wheel", wheel},
             {"die", [](const Order& o) { return die(o.w, std::clamp(o.number(0), 1, 6)); }}},
            {{"spinner_sheet", turningSpinner}, {"dice_roll", rollingDie}}};
}

}  // namespace art
