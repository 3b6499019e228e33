// The panels at the upper left of the city: the lord's own, and the list of what is being built.
#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

using namespace tone;

// Runs out into a point on the right; the portrait's dark ground is on its left.
Picture lordBar(const Order& order) {
    const double w = order.w, h = order.h, middle = h / 2;
    Canvas canvas(order.w, order.h);
    const auto shape = [&](double i) {
        canvas.polygon(
            {{middle, 14 + i},
             {w - 18 - i, 14 + i},
             {w - 2 - i * 1.6, middle},
             {w - 18 - i, h - 14 - i},
             {middle, h - 14 - i}});
    };
    shape(0);
    canvas.down(14, h - 14, {Colour(0x22384C, 0.94), Colour(0x0E1822, 0.94)});
    canvas.metal([&] { shape(1); }, 12, h - 12, 2.2);
    shape(5);
    canvas.line(Colour(0x5C7A92, 0.35), 1);
    canvas.disc(middle, middle, middle - 3);
    canvas.flat(0x0A1017);
    return canvas.picture();
}

Picture ring(const Order& order) {
    const double size = order.w, middle = size / 2;
    Canvas canvas(order.w, order.h);
    canvas.disc(middle, middle, middle - size * 0.075);
    canvas.line(Colour(0x000000, 0.55), size * 0.03);
    canvas.metal([&] { canvas.disc(middle, middle, middle - size * 0.045); }, 2, size - 2, size * 0.05);
    return canvas.picture();
}

}  // namespace

Chapter lordPanelRecipes() { return {{"LordPanels.cpp"}, {{"lord_bar", lordBar}, {"portrait_ring", ring}}}; }

}  // namespace art
