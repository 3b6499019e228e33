// Flags, ribbons and drawings on paper.
#include <algorithm>

#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

using namespace tone;

// A cloth ribbon with folded ends, for results.
Picture ribbon(const Order& order) {
    if (order.num("half")) {  // the left half of a longer one; mirrored beside it, it makes the whole
        Order whole = order;
        whole.how = order.how.copy();
        whole.how.set("half", 0);
        whole.w = order.w * 2;
        return crop(ribbon(whole), {0, 0, order.w, order.h});
    }
    const double w = order.w, h = order.h;
    const Run& tones = enamel(order.text("tone", "red"));
    Canvas canvas(order.w, order.h);
    for (double side : {-1.0, 1.0}) {
        auto x = [&](double share) { return w / 2 + side * w * share; };
        canvas.polygon(
            {{x(0.30), h * 0.34}, {x(0.48), h * 0.34}, {x(0.43), h * 0.60}, {x(0.48), h * 0.88}, {x(0.30), h * 0.88}});
        canvas.down(h * 0.3, h * 0.9, {tones[2], tones[3]}, Canvas::Stay);
        canvas.line(brass[3], 1.6);
        canvas.polygon({{x(0.30), h * 0.76}, {x(0.38), h * 0.76}, {x(0.30), h * 0.88}});
        canvas.flat(0x1C0604);
    }
    canvas.roundRect(w * 0.12, h * 0.14, w * 0.76, h * 0.62, 3);
    canvas.down(h * 0.14, h * 0.76, {tones[1], tones[2], tones[2]});
    canvas.metal([&] { canvas.roundRect(w * 0.12, h * 0.14, w * 0.76, h * 0.62, 3); }, 0, h, 2.4);
    for (double y : {h * 0.22, h * 0.67}) {
        cairo_rectangle(canvas.cairo(), w * 0.15, y, w * 0.70, 1.2);
        canvas.flat(brass[1].faint(0.7));
    }
    return canvas.picture();
}

Picture banner(const Order& order) {  // a pennant in a light wind
    const double w = order.w, h = order.h;
    std::string which = order.text("tone");
    const Value tones = order.how["tones"];
    if (tones.size() > 0) which = tones.at(std::max(0, order.number(0) - 1) % tones.size()).text();
    Run t = enamel(which);
    if (order.num("byQuality")) {
        const Colour tone = quality[std::clamp(order.number(1), 0, 5)];
        t = {
            mixed(tone, 0xFFFFFF, 0.35), mixed(tone, 0x000000, 0.15), mixed(tone, 0x000000, 0.5),
            mixed(tone, 0x000000, 0.75)};
    }
    Canvas canvas(order.w, order.h);
    cairo_t* cairo = canvas.cairo();
    cairo_move_to(cairo, w * 0.16, h * 0.12);
    cairo_curve_to(cairo, w * 0.4, h * 0.02, w * 0.6, h * 0.24, w * 0.92, h * 0.12);
    cairo_line_to(cairo, w * 0.86, h * 0.66);
    cairo_curve_to(cairo, w * 0.66, h * 0.78, w * 0.56, h * 0.66, w * 0.5, h * 0.92);
    cairo_curve_to(cairo, w * 0.46, h * 0.70, w * 0.34, h * 0.62, w * 0.18, h * 0.70);
    cairo_close_path(cairo);
    canvas.across(w * 0.1, w, {{0, t[1]}, {0.25, t[0]}, {0.5, t[1]}, {0.75, t[2]}, {1, t[1]}}, Canvas::Stay);
    canvas.line(t[3], 2.4, Canvas::Stay);
    canvas.line(brass[1].faint(0.9), 1);
    if (tones.size() > 0 &&
        order.number(0) > static_cast<int>(tones.size())) {  // a second round of colours wears a pale band
        cairo_move_to(cairo, w * 0.165, h * 0.34);
        cairo_curve_to(cairo, w * 0.4, h * 0.24, w * 0.6, h * 0.46, w * 0.9, h * 0.34);
        cairo_line_to(cairo, w * 0.885, h * 0.48);
        cairo_curve_to(cairo, w * 0.6, h * 0.60, w * 0.4, h * 0.38, w * 0.172, h * 0.48);
        cairo_close_path(cairo);
        canvas.flat(Colour(0xFFF3D6, 0.92));
    }
    cairo_rectangle(cairo, w * 0.09, h * 0.05, w * 0.06, h * 0.92);
    canvas.down(0, h, {brass[0], brass[1], brass[2], brass[3]}, Canvas::Stay);
    canvas.line(brass[4], 1);
    canvas.bead(w * 0.12, h * 0.06, w * 0.06, {brass[0], brass[1], brass[2]});
    return canvas.picture();
}

// A builder's drawing: white lines on blue paper, its ends rolled.
Picture drawingSheet(const Order& order) {
    const double w = order.w, h = order.h;
    Canvas canvas(order.w, order.h);
    cairo_translate(canvas.cairo(), w / 2, h / 2);
    cairo_rotate(canvas.cairo(), -0.12);
    const double reachX = w * 0.36, reachY = h * 0.30;
    cairo_rectangle(canvas.cairo(), -reachX, -reachY, 2 * reachX, 2 * reachY);
    canvas.down(-reachY, reachY, {0x4A86C8, 0x28599A}, Canvas::Stay);
    canvas.line(0x10284A, 1.6);
    for (int i = 1; i < 8; ++i) {
        cairo_rectangle(canvas.cairo(), -reachX + 2 * reachX * i / 8 - 0.3, -reachY, 0.6, 2 * reachY);
        cairo_rectangle(canvas.cairo(), -reachX, -reachY + 2 * reachY * i / 8 - 0.3, 2 * reachX, 0.6);
    }
    canvas.flat(Colour(0xFFFFFF, 0.22));
    for (double side : {-1.0, 1.0}) {
        canvas.roundRect(side * reachX - w * 0.045, -reachY - 3, w * 0.09, 2 * reachY + 6, w * 0.04);
        canvas.across(
            side * reachX - w * 0.045, side * reachX + w * 0.045, {{0, 0x7FB0E0}, {0.5, 0x3A6EB0}, {1, 0x1C3E70}},
            Canvas::Stay);
        canvas.line(0x10284A, 1.2);
    }
    Picture out = shadowOf(canvas.picture(), 0, 3, 3, 0.5);
    over(out, canvas.picture(), 0, 0);
    const Value icons = order.how["icons"];
    const EmblemStyle chalk{
        .run = {0xFFFFFF, 0xE8F4FF, 0xC0DCF4}, .edge = Colour(0x10284A, 0.8), .edgeWidth = 1, .drop = false};
    put(out,
        emblem(
            icons.at(static_cast<std::size_t>(order.number(0)) % icons.size()).text(), static_cast<int>(h * 0.44),
            chalk),
        w / 2, h / 2);
    return out;
}

}  // namespace

Chapter bannerRecipes() {
    return {{"Banners.cpp"}, {{"ribbon", ribbon}, {"banner", banner}, {"drawing_sheet", drawingSheet}}};
}

}  // namespace art
