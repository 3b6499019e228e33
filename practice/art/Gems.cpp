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
    static const std::array<Tones, kColours> all = {{{0xA8E0FF, 0x2A84EC, 0x0E2E86},
                                                     {0xFFB0A0, 0xE83426, 0x7A0A0E},
                                                     {0xC0FFF4, 0x2CC4B4, 0x08525A},
                                                     {0xFFF2B0, 0xF0B424, 0x8A4E08},
                                                     {0xFFFFFF, 0xC4D4E4, 0x5E7488},
                                                     {0xF2C4FF, 0xB04CE4, 0x480E7A},
                                                     {0xFFD4A8, 0xF07E2C, 0x8A2E08},
                                                     {0xC4FFB0, 0x34B44A, 0x0A4E26}}};
    return all[std::size_t(colour) % all.size()];
}

// Facets around a flat table; those that face the upper left are light.
void cut(Canvas& p, double x, double y, double rx, double ry, int sides, double turn, double table, const Tones& t) {
    auto corner = [&](double i, double far) {
        const double a = turn + i * 2 * kPi / sides;
        return std::pair{x + rx * far * std::cos(a), y + ry * far * std::sin(a)};
    };
    auto outline = [&](double far) {
        cairo_new_path(p.c());
        for (int i = 0; i < sides; i++) cairo_line_to(p.c(), corner(i, far).first, corner(i, far).second);
        cairo_close_path(p.c());
    };
    outline(1);
    p.line(mixed(t.dark, 0x000000, .55), rx * .16);
    auto facet = [&](std::pair<double, double> a, std::pair<double, double> b, std::pair<double, double> c,
                     double angle, double lift) {
        const double shine = .5 - .5 * std::cos(angle - .75 * kPi * -1) + lift;  // light comes from the upper left
        const Colour k = shine > .5 ? mixed(t.middle, t.light, std::min(1.0, (shine - .5) * 2))
                                    : mixed(t.dark, t.middle, std::max(0.0, shine * 2));
        p.polygon({a, b, c});
        p.flat(k, Canvas::Stay);
        p.line(k, .6);
    };
    for (int i = 0; i < sides; i++) {
        const double middle = turn + (i + .5) * 2 * kPi / sides, edge = turn + i * 2 * kPi / sides;
        facet(corner(i, 1), corner(i + 1, 1), corner(i + .5, table), middle + kPi, 0);
        facet(corner(i, 1), corner(i + .5, table), corner(i - .5, table), edge + kPi, .12);
    }
    cairo_new_path(p.c());
    for (int i = 0; i < sides; i++) cairo_line_to(p.c(), corner(i + .5, table).first, corner(i + .5, table).second);
    cairo_close_path(p.c());
    p.down(y - ry * table, y + ry * table, {mixed(t.light, 0xFFFFFF, .35), t.middle, mixed(t.middle, t.dark, .45)},
           Canvas::Stay);
    p.line(mixed(t.light, 0xFFFFFF, .5).faint(.8), .9);
    p.polygon({{x - rx * table * .62, y - ry * table * .25},
               {x - rx * table * .1, y - ry * table * .72},
               {x + rx * table * .05, y - ry * table * .6},
               {x - rx * table * .5, y - ry * table * .05}});
    p.flat(Colour(0xFFFFFF, .75));
}

Picture gem(const Order& o) {
    const int id = o.number(0), rank = id % 10;
    const Tones& t = tonesOf(id / 10);
    const double w = o.w, m = w / 2, r = w * .33;
    Canvas p(o.w, o.h);
    p.oval(m, m + r * 1.02, r * .95, r * .22);
    p.flat(Colour(0x000000, .35));
    if (rank < 4)
        cut(p, m, m, r * 1.02, r * .86, 10, 0, .56, t);
    else if (rank < 7)
        cut(p, m, m, r * .86, r * 1.12, 8, kPi / 8, .52, t);
    else {  // set in gold
        p.metal([&] { p.disc(m, m, r * 1.04); }, m - r, m + r, w * .06);
        cut(p, m, m, r * .92, r * .92, 12, 0, .58, t);
    }
    for (int i = 0; i < rank % 4; i++) {  // a spark for each step within a cut
        const double x = m + r * (.75 - i * .36), y = m - r * (.78 + .12 * (i % 2)), s = w * .05;
        p.polygon({{x, y - s * 1.6}, {x + s * .3, y}, {x, y + s * 1.6}, {x - s * .3, y}});
        p.flat(0xFFFFFF);
        p.polygon({{x - s * 1.6, y}, {x, y + s * .3}, {x + s * 1.6, y}, {x, y - s * .3}});
        p.flat(0xFFFFFF);
    }
    return p.picture();
}

}  // namespace

Chapter gemRecipes() { return {{"Gems.cpp"}, {{"gem", gem}}}; }

}  // namespace art
