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
Picture pointer(const Order& order) {
    const double w = order.w, h = order.h, middle = h / 2;
    Canvas canvas(order.w, order.h);
    canvas.polygon(
        {{w - 4, middle},
         {w * 0.52, h * 0.12},
         {w * 0.58, middle - 7},
         {6, middle - 7},
         {6, middle + 7},
         {w * 0.58, middle + 7},
         {w * 0.52, h * 0.88}});
    canvas.line(brass[4], 5, Canvas::Stay);
    canvas.down(h * 0.1, h * 0.9, {0xFF9A7A, 0xD2402A, 0x6E140C}, Canvas::Stay);
    canvas.line(brass[1], 2);
    return canvas.picture();
}

// A golden tail that runs around a dark ring, seen on any ground: turned by the client or played as a list.
Picture spinner(int size, int step) {
    constexpr int kSteps = 12, kPieces = 5;  // of a whole turn, and of a step
    const double middle = size / 2.0, r = middle * 0.78, wide = middle * 0.2;
    Canvas canvas(size, size);
    canvas.disc(middle, middle, r);
    canvas.line(Colour(0x150C06, 0.72), wide * 2);
    for (int i = 3 * kPieces; i < kSteps * kPieces; ++i) {
        const double share = static_cast<double>(i) / (kSteps * kPieces),
                     turn = (step + i / static_cast<double>(kPieces)) * 2 * kPi / kSteps;
        cairo_new_path(canvas.cairo());
        cairo_arc(canvas.cairo(), middle, middle, r, turn, turn + 2.2 * kPi / kSteps / kPieces);
        canvas.line(mixed(Colour(0x7E4E1C), Colour(0xFFF3C4), share * share), wide * (0.4 + 0.6 * share));
    }
    return canvas.picture();
}

std::vector<Picture> turningSpinner(const Order& order) {
    std::vector<Picture> frames;
    for (int i = 0; i < 12; ++i) frames.push_back(spinner(order.w, i));
    return frames;
}

// The fortune wheel: twelve enamel segments that turn in a rim with coins on it.
Picture wheel(const Order& order) {
    const double size = order.w, middle = size / 2, r = middle - size * 0.05;
    Canvas canvas(order.w, order.h);
    const bool turns = order.text("part") == "face";
    if (turns) {
        const char* tones[] = {"blue", "red", "violet", "green"};
        for (int i = 0; i < 12; ++i) {
            const Run& t = enamel(tones[i % 4]);
            cairo_new_path(canvas.cairo());
            cairo_move_to(canvas.cairo(), middle, middle);
            cairo_arc(canvas.cairo(), middle, middle, r, (i - 0.5) * kPi / 6, (i + 0.5) * kPi / 6);
            cairo_close_path(canvas.cairo());
            canvas.glow(middle, middle, size * 0.08, r, {mixed(t[1], t[2], 0.35), t[2], t[3]}, Canvas::Stay);
            canvas.line(brass[2], 2.2);
        }
    }
    const double far = turns ? 2 * size : 0;  // what turns is lit the same all round
    canvas.metal([&] { canvas.disc(middle, middle, r); }, -far, size + far, size * 0.035);
    for (int i = 0; i < 24; ++i) {
        const double turn = (i + 0.5) * kPi / 12;
        canvas.bead(
            middle + r * std::cos(turn), middle + r * std::sin(turn), size * 0.011, {0xFFFFFF, 0xFFE08A, 0xC88020});
    }
    return canvas.picture();
}

Picture die(int size, int pips) {  // white cube with pips
    const double u = size / 120.0;
    Canvas canvas(size, size);
    cairo_scale(canvas.cairo(), u, u);
    canvas.oval(62, 104, 44, 11);
    canvas.flat(Colour(0x000000, 0.35));
    canvas.roundRect(14, 12, 92, 92, 20);
    canvas.down(12, 104, {0xFFFFFF, 0xF3E9D2, 0xC9B68E}, Canvas::Stay);
    canvas.line(0x4A3420, 2.6);
    canvas.roundRect(20, 17, 80, 78, 15);
    canvas.line(Colour(0xFFFFFF, 0.8), 2);
    auto pip = [&](double x, double y) {
        const double r = pips == 1 ? 15 : 9;
        canvas.disc(60 + x * 25, 57 + y * 25, r);
        canvas.glow(
            58 + x * 25, 54 + y * 25, 0, r,
            pips == 1 || pips == 4 ? Run{0xFF8A6A, 0xC8301E, 0x7A120C} : Run{0x6A7C90, 0x22303E, 0x0A1016});
    };
    if (pips % 2) pip(0, 0);
    if (pips > 1) pip(-1, -1), pip(1, 1);
    if (pips > 3) pip(1, -1), pip(-1, 1);
    if (pips == 6) pip(-1, 0), pip(1, 0);
    return canvas.picture();
}

std::vector<Picture> rollingDie(const Order& order) {  // turns on its corner, other pips each time
    constexpr int kPips[] = {3, 5, 1, 6, 2, 4};
    std::vector<Picture> frames;
    for (int i = 0; i < 6; ++i) {
        Picture frame(order.w, order.h);
        put(frame, turned(die(order.w * 4 / 5, kPips[i]), i * 60.0 + 15), order.w / 2.0,
            order.h / 2.0 - 8 * std::abs(std::sin(i * kPi / 3)));
        frames.push_back(std::move(frame));
    }
    return frames;
}

}  // namespace

Chapter turningRecipes() {
    return {
        {"Turning.cpp"},
        {{"pointer", pointer},
         {"spinner", [](const Order& order) { return spinner(order.w, 0); }},
         {"wheel", wheel},
         {"die", [](const Order& order) { return die(order.w, std::clamp(order.number(0), 1, 6)); }}},
        {{"spinner_sheet", turningSpinner}, {"dice_roll", rollingDie}}};
}

}  // namespace art
