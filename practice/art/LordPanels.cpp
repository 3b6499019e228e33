// The panels at the upper left of the city: the lord's own, and the list of what is being built.
#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

using namespace tone;

// Runs out into a point on the right; the portrait's dark ground is on its left.
Picture lordBar(const Order& o) {
    const double w = o.w, h = o.h, middle = h / 2;
    Canvas p(o.w, o.h);
    const auto shape = [&](double i) {
        p.polygon({{middle, 14 + i},
                   {w - 18 - i, 14 + i},
                   {w - 2 - i * 1.6, middle},
                   {w - 18 - i, h - 14 - i},
                   {middle, h - 14 - i}});
    };
    shape(0);
    p.down(14, h - 14, {Colour(0x22384C, .94), Colour(0x0E1822, .94)});
    p.metal([&] { shape(1); }, 12, h - 12, 2.2);
    shape(5);
    p.line(Colour(0x5C7A92, .35), 1);
    p.disc(middle, middle, middle - 3);
    p.flat(0x0A1017);
    return p.picture();
}

Picture ring(const Order& o) {
    const double s = o.w, m = s / 2;
    Canvas p(o.w, o.h);
    p.disc(m, m, m - s * .075);
    p.line(Colour(0x000000, .55), s * .03);
    p.metal([&] { p.disc(m, m, m - s * .045); }, 2, s - 2, s * .05);
    return p.picture();
}

}  // namespace

Chapter lordPanelRecipes() { return {{"LordPanels.cpp"}, {{"lord_bar", lordBar}, {"portrait_ring", ring}}}; }

}  // namespace art
