// Flags, ribbons and drawings on paper.
#include <algorithm>

#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

using namespace tone;

// A cloth ribbon with folded ends, for results.
Picture ribbon(const Order& o) {
    if (o.num("half")) {  // the left half of a longer one; mirrored beside it, it makes the whole
        Order whole = o;
        whole.how = o.how.copy();
        whole.how.set("half", 0);
        whole.w = o.w * 2;
        return crop(ribbon(whole), {0, 0, o.w, o.h});
    }
    const double w = o.w, h = o.h;
    const Run& t = enamel(o.text("tone", "red"));
    Canvas p(o.w, o.h);
    for (double side : {-1.0, 1.0}) {
        auto x = [&](double share) { return w / 2 + side * w * share; };
        p.polygon({{x(.30), h * .34}, {x(.48), h * .34}, {x(.43), h * .60}, {x(.48), h * .88}, {x(.30), h * .88}});
        p.down(h * .3, h * .9, {t[2], t[3]}, Canvas::Stay);
        p.line(brass[3], 1.6);
        p.polygon({{x(.30), h * .76}, {x(.38), h * .76}, {x(.30), h * .88}});
        p.flat(0x1C0604);
    }
    p.roundRect(w * .12, h * .14, w * .76, h * .62, 3);
    p.down(h * .14, h * .76, {t[1], t[2], t[2]});
    p.metal([&] { p.roundRect(w * .12, h * .14, w * .76, h * .62, 3); }, 0, h, 2.4);
    for (double y : {h * .22, h * .67}) {
        cairo_rectangle(p.c(), w * .15, y, w * .70, 1.2);
        p.flat(brass[1].faint(.7));
    }
    return p.picture();
}

Picture banner(const Order& o) {  // a pennant in a light wind
    const double w = o.w, h = o.h;
    std::string which = o.text("tone");
    const Value tones = o.how["tones"];
    if (tones.size() > 0) which = tones.at(std::max(0, o.number(0) - 1) % tones.size()).text();
    Run t = enamel(which);
    if (o.num("byQuality")) {
        const Colour q = quality[std::clamp(o.number(1), 0, 5)];
        t = {mixed(q, 0xFFFFFF, .35), mixed(q, 0x000000, .15), mixed(q, 0x000000, .5), mixed(q, 0x000000, .75)};
    }
    Canvas p(o.w, o.h);
    cairo_t* c = p.c();
    cairo_move_to(c, w * .16, h * .12);
    cairo_curve_to(c, w * .4, h * .02, w * .6, h * .24, w * .92, h * .12);
    cairo_line_to(c, w * .86, h * .66);
    cairo_curve_to(c, w * .66, h * .78, w * .56, h * .66, w * .5, h * .92);
    cairo_curve_to(c, w * .46, h * .70, w * .34, h * .62, w * .18, h * .70);
    cairo_close_path(c);
    p.across(w * .1, w, {{0, t[1]}, {.25, t[0]}, {.5, t[1]}, {.75, t[2]}, {1, t[1]}}, Canvas::Stay);
    p.line(t[3], 2.4, Canvas::Stay);
    p.line(brass[1].faint(.9), 1);
    if (tones.size() > 0 && o.number(0) > int(tones.size())) {  // a second round of colours wears a pale band
        cairo_move_to(c, w * .165, h * .34);
        cairo_curve_to(c, w * .4, h * .24, w * .6, h * .46, w * .9, h * .34);
        cairo_line_to(c, w * .885, h * .48);
        cairo_curve_to(c, w * .6, h * .60, w * .4, h * .38, w * .172, h * .48);
        cairo_close_path(c);
        p.flat(Colour(0xFFF3D6, .92));
    }
    cairo_rectangle(c, w * .09, h * .05, w * .06, h * .92);
    p.down(0, h, {brass[0], brass[1], brass[2], brass[3]}, Canvas::Stay);
    p.line(brass[4], 1);
    p.bead(w * .12, h * .06, w * .06, {brass[0], brass[1], brass[2]});
    return p.picture();
}

// A builder's drawing: white lines on blue paper, its ends rolled.
Picture drawingSheet(const Order& o) {
    const double w = o.w, h = o.h;
    Canvas p(o.w, o.h);
    cairo_translate(p.c(), w / 2, h / 2);
    cairo_rotate(p.c(), -.12);
    const double a = w * .36, b = h * .30;
    cairo_rectangle(p.c(), -a, -b, 2 * a, 2 * b);
    p.down(-b, b, {0x4A86C8, 0x28599A}, Canvas::Stay);
    p.line(0x10284A, 1.6);
    for (int i = 1; i < 8; i++) {
        cairo_rectangle(p.c(), -a + 2 * a * i / 8 - .3, -b, .6, 2 * b);
        cairo_rectangle(p.c(), -a, -b + 2 * b * i / 8 - .3, 2 * a, .6);
    }
    p.flat(Colour(0xFFFFFF, .22));
    for (double side : {-1.0, 1.0}) {
        p.roundRect(side * a - w * .045, -b - 3, w * .09, 2 * b + 6, w * .04);
        p.across(side * a - w * .045, side * a + w * .045, {{0, 0x7FB0E0}, {.5, 0x3A6EB0}, {1, 0x1C3E70}},
                 Canvas::Stay);
        p.line(0x10284A, 1.2);
    }
    Picture out = shadowOf(p.picture(), 0, 3, 3, .5);
    over(out, p.picture(), 0, 0);
    const Value icons = o.how["icons"];
    const EmblemStyle chalk{
        .run = {0xFFFFFF, 0xE8F4FF, 0xC0DCF4}, .edge = Colour(0x10284A, .8), .edgeWidth = 1, .drop = false};
    put(out, emblem(icons.at(std::size_t(o.number(0)) % icons.size()).text(), int(h * .44), chalk), w / 2, h / 2);
    return out;
}

}  // namespace

Chapter bannerRecipes() {
    return {{"Banners.cpp"}, {{"ribbon", ribbon}, {"banner", banner}, {"drawing_sheet", drawingSheet}}};
}

}  // namespace art
