// Cut stones: eight colours, three cuts, finer with their rank.
#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

constexpr double kPi = std::numbers::pi;

struct Tones {
    Colour light, middle, dark;
};
constexpr int kColours = 8;
const Tones& tonesOf(int colour) {
    static const std::array<Tones, kColours> all = {
        {{0xA8E0FF, 0x2A84EC, 0x0E2E86},
         {0xFFB0A0, 0xE83426, 0x7A0A0E},
         {0xC0FFF4, 0x2CC4B4, 0x08525A},
         {0xFFF2B0, 0xF0B424, 0x8A4E08},
         {0xFFFFFF, 0xC4D4E4, 0x5E7488},
         {0xF2C4FF, 0xB04CE4, 0x480E7A},
         {0xFFD4A8, 0xF07E2C, 0x8A2E08},
         {0xC4FFB0, 0x34B44A, 0x0A4E26}}};
    return all[static_cast<std::size_t>(colour) % all.size()];
}

// Facets around a flat table; those that face the upper left are light.
void cut(
    Canvas& canvas, double x, double y, double rx, double ry, int sides, double turn, double table,
    const Tones& tones) {
    auto corner = [&](double i, double far) {
        const double turnedTo = turn + i * 2 * kPi / sides;
        return std::pair{x + rx * far * std::cos(turnedTo), y + ry * far * std::sin(turnedTo)};
    };
    auto outline = [&](double far) {
        cairo_new_path(canvas.cairo());
        for (int i = 0; i < sides; ++i) cairo_line_to(canvas.cairo(), corner(i, far).first, corner(i, far).second);
        cairo_close_path(canvas.cairo());
    };
    outline(1);
    canvas.line(mixed(tones.dark, 0x000000, 0.55), rx * 0.16);
    auto facet = [&](std::pair<double, double> turnedTo, std::pair<double, double> b, std::pair<double, double> c,
                     double angle, double lift) {
        const double shine = 0.5 - 0.5 * std::cos(angle - 0.75 * kPi * -1) + lift;  // light comes from the upper left
        const Colour colour = shine > 0.5 ? mixed(tones.middle, tones.light, std::min(1.0, (shine - 0.5) * 2))
                                          : mixed(tones.dark, tones.middle, std::max(0.0, shine * 2));
        canvas.polygon({turnedTo, b, c});
        canvas.flat(colour, Canvas::Stay);
        canvas.line(colour, 0.6);
    };
    for (int i = 0; i < sides; ++i) {
        const double middle = turn + (i + 0.5) * 2 * kPi / sides, edge = turn + i * 2 * kPi / sides;
        facet(corner(i, 1), corner(i + 1, 1), corner(i + 0.5, table), middle + kPi, 0);
        facet(corner(i, 1), corner(i + 0.5, table), corner(i - 0.5, table), edge + kPi, 0.12);
    }
    cairo_new_path(canvas.cairo());
    for (int i = 0; i < sides; ++i)
        cairo_line_to(canvas.cairo(), corner(i + 0.5, table).first, corner(i + 0.5, table).second);
    cairo_close_path(canvas.cairo());
    canvas.down(
        y - ry * table, y + ry * table,
        {mixed(tones.light, 0xFFFFFF, 0.35), tones.middle, mixed(tones.middle, tones.dark, 0.45)}, Canvas::Stay);
    canvas.line(mixed(tones.light, 0xFFFFFF, 0.5).faint(0.8), 0.9);
    canvas.polygon(
        {{x - rx * table * 0.62, y - ry * table * 0.25},
         {x - rx * table * 0.1, y - ry * table * 0.72},
         {x + rx * table * 0.05, y - ry * table * 0.6},
         {x - rx * table * 0.5, y - ry * table * 0.05}});
    canvas.flat(Colour(0xFFFFFF, 0.75));
}

Picture gem(const Order& order) {
    const int id = order.number(0), rank = id % 10;
    const Tones& tones = tonesOf(id / 10);
    const double w = order.w, middle = w / 2, r = w * 0.33;
    Canvas canvas(order.w, order.h);
    canvas.oval(middle, middle + r * 1.02, r * 0.95, r * 0.22);
    canvas.flat(Colour(0x000000, 0.35));
    if (rank < 4)
        cut(canvas, middle, middle, r * 1.02, r * 0.86, 10, 0, 0.56, tones);
    else if (rank < 7)
        cut(canvas, middle, middle, r * 0.86, r * 1.12, 8, kPi / 8, 0.52, tones);
    else {  // set in gold
        canvas.metal([&] { canvas.disc(middle, middle, r * 1.04); }, middle - r, middle + r, w * 0.06);
        cut(canvas, middle, middle, r * 0.92, r * 0.92, 12, 0, 0.58, tones);
    }
    for (int i = 0; i < rank % 4; ++i) {  // a spark for each step within a cut
        const double x = middle + r * (0.75 - i * 0.36), y = middle - r * (0.78 + 0.12 * (i % 2)), size = w * 0.05;
        canvas.polygon({{x, y - size * 1.6}, {x + size * 0.3, y}, {x, y + size * 1.6}, {x - size * 0.3, y}});
        canvas.flat(0xFFFFFF);
        canvas.polygon({{x - size * 1.6, y}, {x, y + size * 0.3}, {x + size * 1.6, y}, {x, y - size * 0.3}});
        canvas.flat(0xFFFFFF);
    }
    return canvas.picture();
}

}  // namespace

Chapter gemRecipes() { return {{"Gems.cpp"}, {{"gem", gem}}}; }

}  // namespace art
