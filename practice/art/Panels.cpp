// Backs, boards, frames, plates and bars. Stretched pieces keep all ornament inside their insets.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

using namespace tone;

// The cloth that lines every window.
Picture cloth(const Order& o) {
    Canvas p(o.w, o.h);
    p.roundRect(0, 0, o.w, o.h, 5);
    p.flat(o.colour("fill", 0x1D2B38));
    const double shade[] = {.55, .38, .24, .14, .08, .04};
    for (int i = 0; i < 6; i++) {
        p.roundRect(i + .5, i + .5, o.w - 2 * i - 1, o.h - 2 * i - 1, 5 - i * .5);
        p.line(Colour(0x05090D, shade[i]), 1);
    }
    p.roundRect(7.5, 7.5, o.w - 15, o.h - 15, 2);
    p.line(Colour(0x40586B, .5), 1);
    if (o.num("rim")) p.metal([&] { p.roundRect(2, 2, o.w - 4, o.h - 4, 4); }, 0, o.h, 2);
    return p.picture();
}

// Walnut board with a brass rim 13 wide.
Picture board(const Order& o) {
    const double w = o.w, h = o.h;
    Canvas p(o.w, o.h);
    p.roundRect(.5, .5, w - 1, h - 1, 9);
    p.flat(walnut[2], Canvas::Stay);
    p.line(0x0D0704, 1);
    const int wood[] = {3, 3, 2, 2, 1, 1};
    for (int i = 0; i < 6; i++) {
        p.roundRect(3.5 + i, 3.5 + i, w - 7 - 2 * i, h - 7 - 2 * i, 8 - i * .8);
        p.line(walnut[wood[i]], 1);
    }
    p.metal([&] { p.roundRect(2.6, 2.6, w - 5.2, h - 5.2, 7.5); }, 0, h, 2.2);
    p.metal([&] { p.roundRect(11.2, 11.2, w - 22.4, h - 22.4, 4); }, 0, h, 1.0);
    for (double x : {7.0, w - 7})
        for (double y : {7.0, h - 7}) p.bead(x, y, 3, {brass[0], brass[1], brass[3]});
    return p.picture();
}

Picture thinFrame(const Order& o) {
    Canvas p(o.w, o.h);
    if (const double alpha = o.num("alpha"); alpha > 0) {
        p.roundRect(3, 3, o.w - 6, o.h - 6, 4);
        p.flat(night[0].faint(alpha));
    }
    p.metal([&] { p.roundRect(3, 3, o.w - 6, o.h - 6, 4); }, 0, o.h, 2, o.text("tone") == "steel" ? steel : brass);
    return p.picture();
}

void cornerPiece(Canvas& p) {
    cairo_t* c = p.c();
    auto leaf = [c] {
        cairo_new_path(c);
        cairo_move_to(c, 4, 34);
        cairo_curve_to(c, 5, 22, 9, 15, 17, 13);
        cairo_curve_to(c, 13, 17, 14, 21, 17, 22);
        cairo_curve_to(c, 21, 21, 21, 17, 17, 13);
        cairo_curve_to(c, 19, 9, 24, 5, 34, 4);
    };
    leaf();
    p.line(brass[4], 4.6);
    leaf();
    p.line(brass[2], 3);
    leaf();
    p.line(brass[0].faint(.9), 1);
    p.bead(8, 8, 4.4, {0xFF9A7A, 0xC8321E, 0x5E0E0A});
}

Picture corner(const Order& o) {
    constexpr double kDrawn = 40;
    Canvas p(o.w, o.h);
    cairo_scale(p.c(), o.w / kDrawn, o.h / kDrawn);
    cornerPiece(p);
    return turned(p.picture(), o.num("turn"));
}

Picture parchment(const Order& o) {
    const double w = o.w, h = o.h;
    Canvas p(o.w, o.h);
    p.roundRect(1, 1, w - 2, h - 2, 5);
    p.flat(paper[1], Canvas::Stay);
    p.line(0x5C4020, 1.4);
    const double shade[] = {.45, .32, .2, .12, .07, .04};
    for (int i = 0; i < 6; i++) {
        p.roundRect(2 + i * 1.6, 2 + i * 1.6, w - 4 - i * 3.2, h - 4 - i * 3.2, 4);
        p.line(Colour(0x8A6230, shade[i]), 1.7);
    }
    return p.picture();
}

// Long hexagon of enamel, red for most windows, green for friendly ones.
Picture titlePlate(const Order& o) {
    const double w = o.w, h = o.h;
    Canvas p(o.w, o.h);
    cairo_t* c = p.c();
    const std::string kind = o.text("tone", "red");
    const Run base = kind == "green"  ? Run{0x5E9A4A, 0x2C5E2A, 0x143416}
                     : kind == "blue" ? Run{0x4A7FA6, 0x28506F, 0x142C42}
                                      : Run{0xA33A26, 0x6E1D14, 0x430D0A};
    auto shape = [&](double i) {
        p.polygon({{22 + i, 4 + i},
                   {w - 22 - i, 4 + i},
                   {w - 5 - i * 1.4, h / 2},
                   {w - 22 - i, h - 5 - i},
                   {22 + i, h - 5 - i},
                   {5 + i * 1.4, h / 2}});
    };
    shape(0);
    p.down(4, h - 4, base);
    shape(4);
    p.line(Colour(0xFFB090, .28), 1);
    p.metal([&] { shape(0); }, 3, h - 4, 2.6);
    for (double x : {5.0, w - 5}) {
        cairo_new_path(c);
        p.polygon({{x, h / 2 - 7}, {x + 5, h / 2}, {x, h / 2 + 7}, {x - 5, h / 2}});
        p.down(h / 2 - 7, h / 2 + 7, {brass[0], brass[2], brass[3]}, Canvas::Stay);
        p.line(brass[4], 1);
    }
    return p.picture();
}

Picture moneyCell(const Order& o) {
    const double w = o.w, h = o.h;
    Canvas p(o.w, o.h);
    p.roundRect(1, 4, w - 2, h - 8, 13);
    p.down(4, h - 4, {Colour(0x070B10, .92), Colour(0x1B2833, .92)});
    p.metal([&] { p.roundRect(2, 5, w - 4, h - 10, 12); }, 4, h - 4, 1.5);
    return p.picture();
}

// Bars have round ends; the fill is as large as the back, so that one lies on the other.
Picture bar(const Order& o) {
    const double w = o.w, h = o.h;
    Canvas p(o.w, o.h);
    const std::string fill = o.text("tone");
    if (o.num("frame")) {
        p.metal([&] { p.roundRect(1.5, 1.5, w - 3, h - 3, h / 2); }, 0, h, std::max(1.4, h * .08));
        return p.picture();
    }
    if (fill.empty()) {
        p.roundRect(.5, .5, w - 1, h - 1, h / 2);
        p.down(0, h, {0x04070A, 0x1A2630});
        p.metal([&] { p.roundRect(1.5, 1.5, w - 3, h - 3, h / 2); }, 0, h, h < 12 ? .8 : 1.2);
        return p.picture();
    }
    const Run& t = enamel(fill);
    const double k = h < 8 ? 1 : h < 14 ? 2 : 3;
    p.roundRect(k, k, w - 2 * k, h - 2 * k, h / 2);
    p.down(k, h - k, std::vector<Stop>{{0, t[0]}, {.45, t[1]}, {1, t[2]}});
    p.roundRect(k + 3, k + 1, w - 2 * k - 6, std::max(1.0, (h - 2 * k) * .3), 2);
    p.flat(Colour(0xFFFFFF, .42));
    return p.picture();
}

Picture rule(const Order& o) {
    Canvas p(o.w, o.h);
    if (o.num("chain")) {  // joins two researches; repeats along x
        cairo_rectangle(p.c(), 0, 2, o.w, o.h - 4);
        p.down(2, o.h - 2, {brass[1], brass[2], brass[3]});
        return p.picture();
    }
    if (o.num("upright")) {
        cairo_rectangle(p.c(), 0, 0, o.w, o.h);
        p.down(0, o.h, {brass[2].faint(0), brass[2].faint(.8), brass[2].faint(0)});
        return p.picture();
    }
    const Colour k = o.colour("colour", brass[2]);
    cairo_rectangle(p.c(), 0, 0, o.w, o.h);
    p.across(0, o.w, {{0, k.faint(0)}, {.25, k.faint(.8)}, {.75, k.faint(.8)}, {1, k.faint(0)}});
    if (o.h < 6) return p.picture();
    // A broad rule is an ornament: a lozenge between two fading lines.
    Canvas q(o.w, o.h);
    const double m = o.w / 2.0, y = o.h / 2.0, r = std::min(6.0, o.h / 2.0 - .5);
    for (double side : {-1.0, 1.0}) {
        const double a = m + side * (r + 4), b = m + side * m;
        cairo_rectangle(q.c(), std::min(a, b), y - .8, std::abs(b - a), 1.6);
        side > 0 ? q.across(a, b, {{0, k}, {1, k.faint(0)}}) : q.across(b, a, {{0, k.faint(0)}, {1, k}});
    }
    q.polygon({{m, y - r}, {m + r, y}, {m, y + r}, {m - r, y}});
    q.down(y - r, y + r, {brass[0], brass[1], brass[3]}, Canvas::Stay);
    q.line(brass[4], 1);
    return q.picture();
}

Picture fill(const Order& o) {
    Canvas p(o.w, o.h);
    cairo_rectangle(p.c(), 0, 0, o.w, o.h);
    p.flat(o.colour("fill", 0x000000).faint(o.num("alpha", 1)));
    return p.picture();
}

Picture selectFrame(const Order& o) {
    const double w = o.w, h = o.h, strength = o.num("strength", 1);
    Canvas p(o.w, o.h);
    p.roundRect(6, 6, w - 12, h - 12, 9);
    p.line(Colour(0xFFF2B0, .35 * strength), 7);
    p.metal([&] { p.roundRect(7, 7, w - 14, h - 14, 9); }, 4, h - 4, 3.5,
            {0xFFFFFF, 0xFFF0A0, 0xFFD24A, 0xE8A020, 0x5A2A00});
    Picture out = p.picture();
    if (strength < 1) fade(out, strength);
    return out;
}

// Coloured edge with a clear middle: laid over the screen when an alarm is on.
Picture edgeGlow(const Order& o) {
    Canvas p(o.w, o.h);
    const Colour k = o.colour("value", 0xF2503A);
    for (int i = 0; i < 26; i++) {
        cairo_rectangle(p.c(), i + .5, i + .5, o.w - 2 * i - 1, o.h - 2 * i - 1);
        p.line(k.faint(.75 * std::pow(1 - i / 26.0, 2)), 1);
    }
    return p.picture();
}

// Cloth along the upper or lower edge of the screen, hemmed with brass.
Picture clothBand(const Order& o) {
    const double w = o.w, h = o.h;
    const bool top = o.text("side") == "top", both = o.text("side") == "both";  // both: it lies across the screen
    Canvas p(o.w, o.h);
    cairo_rectangle(p.c(), 0, 0, w, h);
    p.down(0, h, both ? Run{0x121C26, 0x23384A, 0x121C26} : top ? Run{0x0C1218, 0x1D2B38} : Run{0x1D2B38, 0x0C1218});
    for (const bool low : {false, true}) {
        if (!both && low != top) continue;
        const double hem = low ? h - 9 : 6, y = low ? h - 24 : 24;
        p.metal([&] { cairo_rectangle(p.c(), -8, hem, w + 16, 3); }, hem - 3, hem + 6, 3);
        for (double x = w / 2 - 528; x < w; x += 48) {
            p.polygon({{x, y - 6}, {x + 9, y}, {x, y + 6}, {x - 9, y}});
            p.flat(Colour(0x5C7A92, .35));
        }
    }
    return p.picture();
}

// Where soldiers are set in the line-up: a worn stone slab that leans as their rows do, outlined when it is a target.
Picture cellPlate(const Order& o) {
    const double w = o.w, h = o.h, lean = h * .46;
    Canvas p(o.w, o.h);
    auto slab = [&](double i) {
        p.polygon({{4 + i * 1.6, 4 + i}, {w - lean - i, 4 + i}, {w - 4 - i * 1.6, h - 8 - i}, {lean + i, h - 8 - i}});
    };
    cairo_translate(p.c(), 0, 4);
    slab(0);
    p.flat(Colour(0x000000, .45));
    cairo_translate(p.c(), 0, -4);
    slab(0);
    p.down(4, h - 8, {Colour(0x6E7A72, .62), Colour(0x3A4644, .62)});
    const Colour edge = o.colour("colour", 0xC9D2C0);
    slab(5);
    p.line(edge.faint(o.how["colour"].present() ? 1 : .4), o.how["colour"].present() ? 3.5 : 1.4);
    slab(0);
    p.line(Colour(0x141C1A, .8), 1.6);
    return p.picture();
}

// Laid over the faces of special heroes and soldiers: a second frame of gold leaves.
Picture specialFrame(const Order& o) {
    const double s = o.w, k = s / 154.0;
    Canvas p(o.w, o.h);
    cairo_scale(p.c(), k, k);
    p.metal([&] { p.cutRect(5, 5, 144, 144, 14); }, 0, 154, 4);
    for (int i = 0; i < 4; i++) {
        cairo_save(p.c());
        cairo_translate(p.c(), 77, 77);
        cairo_rotate(p.c(), i * std::numbers::pi / 2);
        cairo_translate(p.c(), -77, -77);
        p.polygon({{77, 0}, {90, 8}, {77, 17}, {64, 8}});
        p.down(0, 17, {brass[0], brass[1], brass[3]}, Canvas::Stay);
        p.line(brass[4], 1.6);
        p.bead(14, 14, 9, {0xFFB08A, 0xE0402A, 0x6E140C});
        cairo_restore(p.c());
    }
    return p.picture();
}

// Speech of the chat: light, since its letters are dark; the tail points at the speaker.
Picture bubble(const Order& o) {
    const double w = o.w, h = o.h;
    const Colour k = o.colour("fill", paper[0]);
    Canvas p(o.w, o.h);
    cairo_t* c = p.c();
    auto shape = [&](double dy) {
        const double l = 14, t = 5 + dy, r = w - 5, b = h - 8 + dy, q = 13;
        cairo_new_path(c);
        cairo_move_to(c, l + q, t);
        cairo_line_to(c, r - q, t);
        cairo_curve_to(c, r, t, r, t, r, t + q);
        cairo_line_to(c, r, b - q);
        cairo_curve_to(c, r, b, r, b, r - q, b);
        cairo_line_to(c, l + q, b);
        cairo_curve_to(c, l, b, l, b, l, b - q);
        cairo_line_to(c, l, t + 42);
        cairo_line_to(c, 3, t + 30);
        cairo_line_to(c, l, t + 26);
        cairo_line_to(c, l, t + q);
        cairo_curve_to(c, l, t, l, t, l + q, t);
        cairo_close_path(c);
    };
    shape(2.5);
    p.line(Colour(0x000000, .28), 3, Canvas::Stay);
    p.flat(Colour(0x000000, .35));
    shape(0);
    p.flat(k, Canvas::Stay);
    p.line(mixed(k, 0x5A3A14, .55), 1.6);
    const Picture out = p.picture();
    return o.text("side") == "right" ? mirrored(out) : out;
}

// Looks the same wherever it is cut: some pages stretch a piece of it, others the whole.
Picture band(const Order& o) {
    Canvas p(o.w, o.h);
    cairo_rectangle(p.c(), 0, 0, o.w, o.h);
    p.flat(night[0].faint(.82));
    for (double y : {0.0, o.h - 1.5}) {
        cairo_rectangle(p.c(), 0, y, o.w, 1.5);
        p.flat(brass[2].faint(.75));
    }
    return p.picture();
}

// Behind the head of a section; it may be stretched as a whole.
Picture headStrip(const Order& o) {
    const Colour k = o.colour("colour", walnut[3]);
    Canvas p(o.w, o.h);
    cairo_rectangle(p.c(), 0, 0, o.w, o.h);
    p.across(0, o.w, {{0, k.faint(.95)}, {.5, k.faint(.6)}, {1, k.faint(0)}});
    return p.picture();
}

Picture card(const Order& o) {
    if (o.text("side") == "face") return ornateBox(o.w, o.h, 0x23384A);
    Picture out = ornateBox(o.w, o.h, 0x1E4A6E);
    put(out, emblem("star-prominences", int(o.h * .6)), o.w / 2.0, o.h / 2.0);
    return out;
}

Picture emblemCard(const Order& o) {
    Picture out = ornateBox(o.w, o.h, Colour(0x1D2B38, .6));
    Canvas light(o.w, o.h);
    light.oval(o.w / 2.0, o.h * .48, o.h * .42, o.h * .42);
    light.glow(o.w / 2.0, o.h * .48, 0, o.h * .42, {Colour(0x6FA0C8, .55), Colour(0x2C4A66, .25), Colour(0x1D2B38, 0)});
    over(out, light.picture(), 0, 0);
    put(out, emblem(o.text("value", "help"), int(o.h * .55)), o.w / 2.0, o.h * .48);
    return out;
}

}  // namespace

Picture darkBack(int w, int h, double r, double alpha, Colour fill) {
    Canvas p(w, h);
    p.roundRect(.5, .5, w - 1, h - 1, r);
    p.flat(fill.faint(alpha));
    p.roundRect(1, 1, w - 2, h - 2, r);
    p.line(Colour(0x050709, .9), 1);
    p.roundRect(2, 2, w - 4, h - 4, r - 1);
    p.line(night[3].faint(.75), 1);
    return p.picture();
}

Picture ornateBox(int w, int h, Colour fill, double corner) {
    Canvas p(w, h);
    p.cutRect(4, 4, w - 8, h - 8, 9);
    p.flat(fill);
    p.cutRect(7.5, 7.5, w - 15, h - 15, 8);
    p.line(fill.r > .6 ? Colour(0x8A6230, .6) : Colour(0x3A5164, .8), 1);
    p.metal([&] { p.cutRect(4, 4, w - 8, h - 8, 9); }, 0, h, 1.8);
    const double k = std::min({1.0, std::min(w, h) / 84.0, corner / 36});  // small boxes have small corners
    for (int sx : {0, 1})
        for (int sy : {0, 1}) {
            cairo_save(p.c());
            cairo_translate(p.c(), w * sx, h * sy);
            cairo_scale(p.c(), sx ? -k : k, sy ? -k : k);
            cornerPiece(p);
            cairo_restore(p.c());
        }
    return p.picture();
}

Picture fadingPlate(int w, int h, double alpha) {
    Canvas p(w, h);
    const Colour dark = 0x0B1016;
    cairo_rectangle(p.c(), 0, 3, w, h - 6);
    p.across(0, w, {{0, dark.faint(0)}, {.2, dark.faint(alpha)}, {.8, dark.faint(alpha)}, {1, dark.faint(0)}});
    for (double y : {3.0, h - 4.0}) {
        cairo_rectangle(p.c(), 0, y, w, 1);
        p.across(0, w,
                 {{0, brass[2].faint(0)}, {.3, brass[2].faint(.9)}, {.7, brass[2].faint(.9)}, {1, brass[2].faint(0)}});
    }
    return p.picture();
}

Picture emptySlot(int w, int h) {
    Canvas q(w, h);
    q.roundRect(1, 1, w - 2, h - 2, 7);
    q.flat(Colour(0x0D151C, .85));
    q.roundRect(1.5, 1.5, w - 3, h - 3, 7);
    q.line(0x2F4454, 1.2);
    q.roundRect(4, 4, w - 8, h - 8, 5);
    q.line(Colour(0x05090C, .8), 1);
    return q.picture();
}

Chapter panelRecipes() {
    return {{"Panels.cpp"},
            {{"back_dark",
              [](const Order& o) { return darkBack(o.w, o.h, 6, o.num("alpha", .80), o.colour("fill", night[0])); }},
             {"cloth", cloth},
             {"board", board},
             {"thin_frame", thinFrame},
             {"ornate",
              [](const Order& o) {
                  return ornateBox(o.w, o.h, o.colour("fill", Colour(0x16222D, .92)), o.num("corner", 36));
              }},
             {"corner", corner},
             {"parchment", parchment},
             {"title_plate", titlePlate},
             {"plate", [](const Order& o) { return fadingPlate(o.w, o.h); }},
             {"money_cell", moneyCell},
             {"slot", [](const Order& o) { return emptySlot(o.w, o.h); }},
             {"bar", bar},
             {"rule", rule},
             {"fill", fill},
             {"select", selectFrame},
             {"edge_glow", edgeGlow},
             {"head_strip", headStrip},
             {"bubble", bubble},
             {"band", band},
             {"card", card},
             {"cloth_band", clothBand},
             {"cell_plate", cellPlate},
             {"special_frame", specialFrame},
             {"emblem_card", emblemCard}}};
}

}  // namespace art
