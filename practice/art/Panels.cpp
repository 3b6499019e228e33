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
Picture cloth(const Order& order) {
    Canvas canvas(order.w, order.h);
    canvas.roundRect(0, 0, order.w, order.h, 5);
    canvas.flat(order.colour("fill", 0x1D2B38));
    const double shade[] = {0.55, 0.38, 0.24, 0.14, 0.08, 0.04};
    for (int i = 0; i < 6; ++i) {
        canvas.roundRect(i + 0.5, i + 0.5, order.w - 2 * i - 1, order.h - 2 * i - 1, 5 - i * 0.5);
        canvas.line(Colour(0x05090D, shade[i]), 1);
    }
    canvas.roundRect(7.5, 7.5, order.w - 15, order.h - 15, 2);
    canvas.line(Colour(0x40586B, 0.5), 1);
    if (order.num("rim")) canvas.metal([&] { canvas.roundRect(2, 2, order.w - 4, order.h - 4, 4); }, 0, order.h, 2);
    return canvas.picture();
}

// Walnut board with a brass rim 13 wide.
Picture board(const Order& order) {
    const double w = order.w, h = order.h;
    Canvas canvas(order.w, order.h);
    canvas.roundRect(0.5, 0.5, w - 1, h - 1, 9);
    canvas.flat(walnut[2], Canvas::Stay);
    canvas.line(0x0D0704, 1);
    const int wood[] = {3, 3, 2, 2, 1, 1};
    for (int i = 0; i < 6; ++i) {
        canvas.roundRect(3.5 + i, 3.5 + i, w - 7 - 2 * i, h - 7 - 2 * i, 8 - i * 0.8);
        canvas.line(walnut[wood[i]], 1);
    }
    canvas.metal([&] { canvas.roundRect(2.6, 2.6, w - 5.2, h - 5.2, 7.5); }, 0, h, 2.2);
    canvas.metal([&] { canvas.roundRect(11.2, 11.2, w - 22.4, h - 22.4, 4); }, 0, h, 1.0);
    for (double x : {7.0, w - 7})
        for (double y : {7.0, h - 7}) canvas.bead(x, y, 3, {brass[0], brass[1], brass[3]});
    return canvas.picture();
}

Picture thinFrame(const Order& order) {
    Canvas canvas(order.w, order.h);
    if (const double alpha = order.num("alpha"); alpha > 0) {
        canvas.roundRect(3, 3, order.w - 6, order.h - 6, 4);
        canvas.flat(night[0].faint(alpha));
    }
    canvas.metal(
        [&] { canvas.roundRect(3, 3, order.w - 6, order.h - 6, 4); }, 0, order.h, 2,
        order.text("tone") == "steel" ? steel : brass);
    return canvas.picture();
}

void cornerPiece(Canvas& canvas) {
    cairo_t* cairo = canvas.cairo();
    auto leaf = [cairo] {
        cairo_new_path(cairo);
        cairo_move_to(cairo, 4, 34);
        cairo_curve_to(cairo, 5, 22, 9, 15, 17, 13);
        cairo_curve_to(cairo, 13, 17, 14, 21, 17, 22);
        cairo_curve_to(cairo, 21, 21, 21, 17, 17, 13);
        cairo_curve_to(cairo, 19, 9, 24, 5, 34, 4);
    };
    leaf();
    canvas.line(brass[4], 4.6);
    leaf();
    canvas.line(brass[2], 3);
    leaf();
    canvas.line(brass[0].faint(0.9), 1);
    canvas.bead(8, 8, 4.4, {0xFF9A7A, 0xC8321E, 0x5E0E0A});
}

Picture corner(const Order& order) {
    constexpr double kDrawn = 40;
    Canvas canvas(order.w, order.h);
    cairo_scale(canvas.cairo(), order.w / kDrawn, order.h / kDrawn);
    cornerPiece(canvas);
    return turned(canvas.picture(), order.num("turn"));
}

Picture parchment(const Order& order) {
    const double w = order.w, h = order.h;
    Canvas canvas(order.w, order.h);
    canvas.roundRect(1, 1, w - 2, h - 2, 5);
    canvas.flat(paper[1], Canvas::Stay);
    canvas.line(0x5C4020, 1.4);
    const double shade[] = {0.45, 0.32, 0.2, 0.12, 0.07, 0.04};
    for (int i = 0; i < 6; ++i) {
        canvas.roundRect(2 + i * 1.6, 2 + i * 1.6, w - 4 - i * 3.2, h - 4 - i * 3.2, 4);
        canvas.line(Colour(0x8A6230, shade[i]), 1.7);
    }
    return canvas.picture();
}

// Long hexagon of enamel, red for most windows, green for friendly ones. `air` beside it pushes a window's cross into
// its corner, as that stands midway between the picture and the edge.
Picture titlePlate(const Order& order) {
    const double air = order.num("air"), w = order.w - 2 * air, h = order.h;
    Canvas canvas(order.w, order.h);
    cairo_t* cairo = canvas.cairo();
    cairo_translate(cairo, air, 0);
    const std::string kind = order.text("tone", "red");
    const Run base = kind == "green"  ? Run{0x5E9A4A, 0x2C5E2A, 0x143416}
                     : kind == "blue" ? Run{0x4A7FA6, 0x28506F, 0x142C42}
                                      : Run{0xA33A26, 0x6E1D14, 0x430D0A};
    auto shape = [&](double i) {
        canvas.polygon(
            {{22 + i, 4 + i},
             {w - 22 - i, 4 + i},
             {w - 5 - i * 1.4, h / 2},
             {w - 22 - i, h - 5 - i},
             {22 + i, h - 5 - i},
             {5 + i * 1.4, h / 2}});
    };
    shape(0);
    canvas.down(4, h - 4, base);
    shape(4);
    canvas.line(Colour(0xFFB090, 0.28), 1);
    canvas.metal([&] { shape(0); }, 3, h - 4, 2.6);
    for (double x : {5.0, w - 5}) {
        cairo_new_path(cairo);
        canvas.polygon({{x, h / 2 - 7}, {x + 5, h / 2}, {x, h / 2 + 7}, {x - 5, h / 2}});
        canvas.down(h / 2 - 7, h / 2 + 7, {brass[0], brass[2], brass[3]}, Canvas::Stay);
        canvas.line(brass[4], 1);
    }
    return canvas.picture();
}

Picture moneyCell(const Order& order) {
    const double w = order.w, h = order.h;
    Canvas canvas(order.w, order.h);
    canvas.roundRect(1, 4, w - 2, h - 8, 13);
    canvas.down(4, h - 4, {Colour(0x070B10, 0.92), Colour(0x1B2833, 0.92)});
    canvas.metal([&] { canvas.roundRect(2, 5, w - 4, h - 10, 12); }, 4, h - 4, 1.5);
    return canvas.picture();
}

// Bars have round ends; the fill is as large as the back, so that one lies on the other.
Picture bar(const Order& order) {
    const double w = order.w, h = order.h;
    Canvas canvas(order.w, order.h);
    const std::string fill = order.text("tone");
    if (order.num("frame")) {
        canvas.metal([&] { canvas.roundRect(1.5, 1.5, w - 3, h - 3, h / 2); }, 0, h, std::max(1.4, h * 0.08));
        return canvas.picture();
    }
    if (fill.empty()) {
        canvas.roundRect(0.5, 0.5, w - 1, h - 1, h / 2);
        canvas.down(0, h, {0x04070A, 0x1A2630});
        canvas.metal([&] { canvas.roundRect(1.5, 1.5, w - 3, h - 3, h / 2); }, 0, h, h < 12 ? 0.8 : 1.2);
        return canvas.picture();
    }
    const Run& tones = enamel(fill);
    const double in = h < 8 ? 1 : h < 14 ? 2 : 3;
    canvas.roundRect(in, in, w - 2 * in, h - 2 * in, h / 2);
    canvas.down(in, h - in, std::vector<Stop>{{0, tones[0]}, {0.45, tones[1]}, {1, tones[2]}});
    canvas.roundRect(in + 3, in + 1, w - 2 * in - 6, std::max(1.0, (h - 2 * in) * 0.3), 2);
    canvas.flat(Colour(0xFFFFFF, 0.42));
    return canvas.picture();
}

Picture rule(const Order& order) {
    Canvas canvas(order.w, order.h);
    if (order.num("chain")) {  // joins two researches; repeats along x
        cairo_rectangle(canvas.cairo(), 0, 2, order.w, order.h - 4);
        canvas.down(2, order.h - 2, {brass[1], brass[2], brass[3]});
        return canvas.picture();
    }
    if (order.num("upright")) {
        cairo_rectangle(canvas.cairo(), 0, 0, order.w, order.h);
        canvas.down(0, order.h, {brass[2].faint(0), brass[2].faint(0.8), brass[2].faint(0)});
        return canvas.picture();
    }
    const Colour colour = order.colour("colour", brass[2]);
    cairo_rectangle(canvas.cairo(), 0, 0, order.w, order.h);
    canvas.across(
        0, order.w, {{0, colour.faint(0)}, {0.25, colour.faint(0.8)}, {0.75, colour.faint(0.8)}, {1, colour.faint(0)}});
    if (order.h < 6) return canvas.picture();
    // A broad rule is an ornament: a lozenge between two fading lines.
    Canvas ornament(order.w, order.h);
    const double middle = order.w / 2.0, y = order.h / 2.0, r = std::min(6.0, order.h / 2.0 - 0.5);
    for (double side : {-1.0, 1.0}) {
        const double from = middle + side * (r + 4), to = middle + side * middle;
        cairo_rectangle(ornament.cairo(), std::min(from, to), y - 0.8, std::abs(to - from), 1.6);
        side > 0 ? ornament.across(from, to, {{0, colour}, {1, colour.faint(0)}})
                 : ornament.across(to, from, {{0, colour.faint(0)}, {1, colour}});
    }
    ornament.polygon({{middle, y - r}, {middle + r, y}, {middle, y + r}, {middle - r, y}});
    ornament.down(y - r, y + r, {brass[0], brass[1], brass[3]}, Canvas::Stay);
    ornament.line(brass[4], 1);
    return ornament.picture();
}

Picture fill(const Order& order) {
    Canvas canvas(order.w, order.h);
    cairo_rectangle(canvas.cairo(), 0, 0, order.w, order.h);
    canvas.flat(order.colour("fill", 0x000000).faint(order.num("alpha", 1)));
    return canvas.picture();
}

Picture selectFrame(const Order& order) {
    const double w = order.w, h = order.h, strength = order.num("strength", 1);
    Canvas canvas(order.w, order.h);
    canvas.roundRect(6, 6, w - 12, h - 12, 9);
    canvas.line(Colour(0xFFF2B0, 0.35 * strength), 7);
    canvas.metal(
        [&] { canvas.roundRect(7, 7, w - 14, h - 14, 9); }, 4, h - 4, 3.5,
        {0xFFFFFF, 0xFFF0A0, 0xFFD24A, 0xE8A020, 0x5A2A00});
    Picture out = canvas.picture();
    if (strength < 1) fade(out, strength);
    return out;
}

// Coloured edge with a clear middle: laid over the screen when an alarm is on.
Picture edgeGlow(const Order& order) {
    Canvas canvas(order.w, order.h);
    const Colour colour = order.colour("value", 0xF2503A);
    for (int i = 0; i < 26; ++i) {
        cairo_rectangle(canvas.cairo(), i + 0.5, i + 0.5, order.w - 2 * i - 1, order.h - 2 * i - 1);
        canvas.line(colour.faint(0.75 * std::pow(1 - i / 26.0, 2)), 1);
    }
    return canvas.picture();
}

// Cloth along the upper or lower edge of the screen, hemmed with brass.
Picture clothBand(const Order& order) {
    const double w = order.w, h = order.h;
    const bool top = order.text("side") == "top",
               both = order.text("side") == "both";  // both: it lies across the screen
    Canvas canvas(order.w, order.h);
    cairo_rectangle(canvas.cairo(), 0, 0, w, h);
    canvas.down(
        0, h,
        both  ? Run{0x121C26, 0x23384A, 0x121C26}
        : top ? Run{0x0C1218, 0x1D2B38}
              : Run{0x1D2B38, 0x0C1218});
    for (const bool low : {false, true}) {
        if (!both && low != top) continue;
        const double hem = low ? h - 9 : 6, y = low ? h - 24 : 24;
        canvas.metal([&] { cairo_rectangle(canvas.cairo(), -8, hem, w + 16, 3); }, hem - 3, hem + 6, 3);
        for (double x = w / 2 - 528; x < w; x += 48) {
            if (both && std::abs(x - w / 2) < 150) continue;  // stretched on wide screens
            canvas.polygon({{x, y - 6}, {x + 9, y}, {x, y + 6}, {x - 9, y}});
            canvas.flat(Colour(0x5C7A92, 0.35));
        }
    }
    return canvas.picture();
}

// Where soldiers are set in the line-up: a worn stone slab that leans as their rows do, outlined when it is a target.
Picture cellPlate(const Order& order) {
    const double w = order.w, h = order.h, lean = h * 0.46;
    Canvas canvas(order.w, order.h);
    auto slab = [&](double i) {
        canvas.polygon(
            {{4 + i * 1.6, 4 + i}, {w - lean - i, 4 + i}, {w - 4 - i * 1.6, h - 8 - i}, {lean + i, h - 8 - i}});
    };
    cairo_translate(canvas.cairo(), 0, 4);
    slab(0);
    canvas.flat(Colour(0x000000, 0.45));
    cairo_translate(canvas.cairo(), 0, -4);
    slab(0);
    canvas.down(4, h - 8, {Colour(0x6E7A72, 0.62), Colour(0x3A4644, 0.62)});
    const Colour edge = order.colour("colour", 0xC9D2C0);
    slab(5);
    canvas.line(edge.faint(order.how["colour"].present() ? 1 : 0.4), order.how["colour"].present() ? 3.5 : 1.4);
    slab(0);
    canvas.line(Colour(0x141C1A, 0.8), 1.6);
    return canvas.picture();
}

// Laid over the faces of special heroes and soldiers: a second frame of gold leaves.
Picture specialFrame(const Order& order) {
    const double size = order.w, scale = size / 154.0;
    Canvas canvas(order.w, order.h);
    cairo_scale(canvas.cairo(), scale, scale);
    canvas.metal([&] { canvas.cutRect(5, 5, 144, 144, 14); }, 0, 154, 4);
    for (int i = 0; i < 4; ++i) {
        cairo_save(canvas.cairo());
        cairo_translate(canvas.cairo(), 77, 77);
        cairo_rotate(canvas.cairo(), i * std::numbers::pi / 2);
        cairo_translate(canvas.cairo(), -77, -77);
        canvas.polygon({{77, 0}, {90, 8}, {77, 17}, {64, 8}});
        canvas.down(0, 17, {brass[0], brass[1], brass[3]}, Canvas::Stay);
        canvas.line(brass[4], 1.6);
        canvas.bead(14, 14, 9, {0xFFB08A, 0xE0402A, 0x6E140C});
        cairo_restore(canvas.cairo());
    }
    return canvas.picture();
}

// Speech of the chat: light, since its letters are dark; the tail points at the speaker.
Picture bubble(const Order& order) {
    const double w = order.w, h = order.h;
    const Colour colour = order.colour("fill", paper[0]);
    Canvas canvas(order.w, order.h);
    cairo_t* cairo = canvas.cairo();
    auto shape = [&](double dy) {
        const double left = 14, top = 5 + dy, right = w - 5, foot = h - 8 + dy, round = 13;
        cairo_new_path(cairo);
        cairo_move_to(cairo, left + round, top);
        cairo_line_to(cairo, right - round, top);
        cairo_curve_to(cairo, right, top, right, top, right, top + round);
        cairo_line_to(cairo, right, foot - round);
        cairo_curve_to(cairo, right, foot, right, foot, right - round, foot);
        cairo_line_to(cairo, left + round, foot);
        cairo_curve_to(cairo, left, foot, left, foot, left, foot - round);
        cairo_line_to(cairo, left, top + 42);
        cairo_line_to(cairo, 3, top + 30);
        cairo_line_to(cairo, left, top + 26);
        cairo_line_to(cairo, left, top + round);
        cairo_curve_to(cairo, left, top, left, top, left + round, top);
        cairo_close_path(cairo);
    };
    shape(2.5);
    canvas.line(Colour(0x000000, 0.28), 3, Canvas::Stay);
    canvas.flat(Colour(0x000000, 0.35));
    shape(0);
    canvas.flat(colour, Canvas::Stay);
    canvas.line(mixed(colour, 0x5A3A14, 0.55), 1.6);
    const Picture out = canvas.picture();
    return order.text("side") == "right" ? mirrored(out) : out;
}

// Looks the same wherever it is cut: some pages stretch a piece of it, others the whole.
Picture band(const Order& order) {
    Canvas canvas(order.w, order.h);
    cairo_rectangle(canvas.cairo(), 0, 0, order.w, order.h);
    canvas.flat(night[0].faint(0.82));
    for (double y : {0.0, order.h - 1.5}) {
        cairo_rectangle(canvas.cairo(), 0, y, order.w, 1.5);
        canvas.flat(brass[2].faint(0.75));
    }
    return canvas.picture();
}

// Behind the head of a section; it may be stretched as a whole.
Picture headStrip(const Order& order) {
    const Colour colour = order.colour("colour", walnut[3]);
    Canvas canvas(order.w, order.h);
    cairo_rectangle(canvas.cairo(), 0, 0, order.w, order.h);
    canvas.across(0, order.w, {{0, colour.faint(0.95)}, {0.5, colour.faint(0.6)}, {1, colour.faint(0)}});
    return canvas.picture();
}

Picture card(const Order& order) {
    if (order.text("side") == "face") return ornateBox(order.w, order.h, 0x23384A);
    Picture out = ornateBox(order.w, order.h, 0x1E4A6E);
    put(out, emblem("star-prominences", static_cast<int>(order.h * 0.6)), order.w / 2.0, order.h / 2.0);
    return out;
}

// For what somebody says who stands at its left: ruled for large letters, with the crown's mark in the paper.
Picture speechSheet(const Order& order) {
    constexpr double kLeft = 122, kTop = 62, kLine = 28, kMark = 140;
    const double w = order.w, h = order.h;
    const Colour ochre = 0x8A6230;
    Canvas print(order.w, order.h);
    iconPath(print, "crenel-crown", w - 0.8 * kMark, h / 2, kMark);
    print.flat(ochre.faint(0.14));
    for (double y = kTop; y < h - 20; y += kLine) {
        cairo_rectangle(print.cairo(), kLeft, y, w - kLeft - 34, 1);
        print.flat(ochre.faint(0.3));
    }
    Picture sheet = ornateBox(order.w, order.h, order.colour("fill", paper[1]));
    over(sheet, print.picture(), 0, 0);
    return sheet;
}

Picture emblemCard(const Order& order) {
    Picture out = ornateBox(order.w, order.h, Colour(0x1D2B38, 0.6));
    Canvas light(order.w, order.h);
    light.oval(order.w / 2.0, order.h * 0.48, order.h * 0.42, order.h * 0.42);
    light.glow(
        order.w / 2.0, order.h * 0.48, 0, order.h * 0.42,
        {Colour(0x6FA0C8, 0.55), Colour(0x2C4A66, 0.25), Colour(0x1D2B38, 0)});
    over(out, light.picture(), 0, 0);
    put(out, emblem(order.text("value", "help"), static_cast<int>(order.h * 0.55)), order.w / 2.0, order.h * 0.48);
    return out;
}

}  // namespace

Picture darkBack(int w, int h, double r, double alpha, Colour fill) {
    Canvas canvas(w, h);
    canvas.roundRect(0.5, 0.5, w - 1, h - 1, r);
    canvas.flat(fill.faint(alpha));
    canvas.roundRect(1, 1, w - 2, h - 2, r);
    canvas.line(Colour(0x050709, 0.9), 1);
    canvas.roundRect(2, 2, w - 4, h - 4, r - 1);
    canvas.line(night[3].faint(0.75), 1);
    return canvas.picture();
}

Picture ornateBox(int w, int h, Colour fill, double corner) {
    Canvas canvas(w, h);
    canvas.cutRect(4, 4, w - 8, h - 8, 9);
    canvas.flat(fill);
    canvas.cutRect(7.5, 7.5, w - 15, h - 15, 8);
    canvas.line(fill.r > 0.6 ? Colour(0x8A6230, 0.6) : Colour(0x3A5164, 0.8), 1);
    canvas.metal([&] { canvas.cutRect(4, 4, w - 8, h - 8, 9); }, 0, h, 1.8);
    const double scale = std::min({1.0, std::min(w, h) / 84.0, corner / 36});  // small boxes have small corners
    for (int right : {0, 1})
        for (int low : {0, 1}) {
            cairo_save(canvas.cairo());
            cairo_translate(canvas.cairo(), w * right, h * low);
            cairo_scale(canvas.cairo(), right ? -scale : scale, low ? -scale : scale);
            cornerPiece(canvas);
            cairo_restore(canvas.cairo());
        }
    return canvas.picture();
}

Picture fadingPlate(int w, int h, double alpha) {
    Canvas canvas(w, h);
    const Colour dark = 0x0B1016;
    cairo_rectangle(canvas.cairo(), 0, 3, w, h - 6);
    canvas.across(0, w, {{0, dark.faint(0)}, {0.2, dark.faint(alpha)}, {0.8, dark.faint(alpha)}, {1, dark.faint(0)}});
    for (double y : {3.0, h - 4.0}) {
        cairo_rectangle(canvas.cairo(), 0, y, w, 1);
        canvas.across(
            0, w,
            {{0, brass[2].faint(0)}, {0.3, brass[2].faint(0.9)}, {0.7, brass[2].faint(0.9)}, {1, brass[2].faint(0)}});
    }
    return canvas.picture();
}

Picture emptySlot(int w, int h) {
    Canvas canvas(w, h);
    canvas.roundRect(1, 1, w - 2, h - 2, 7);
    canvas.flat(Colour(0x0D151C, 0.85));
    canvas.roundRect(1.5, 1.5, w - 3, h - 3, 7);
    canvas.line(0x2F4454, 1.2);
    canvas.roundRect(4, 4, w - 8, h - 8, 5);
    canvas.line(Colour(0x05090C, 0.8), 1);
    return canvas.picture();
}

Chapter panelRecipes() {
    return {
        {"Panels.cpp"},
        {{"back_dark",
          [](const Order& order) {
              return darkBack(order.w, order.h, 6, order.num("alpha", 0.80), order.colour("fill", night[0]));
          }},
         {"cloth", cloth},
         {"board", board},
         {"thin_frame", thinFrame},
         {"ornate",
          [](const Order& order) {
              return ornateBox(order.w, order.h, order.colour("fill", 0x16222D), order.num("corner", 36));
          }},
         {"speech", speechSheet},
         {"corner", corner},
         {"parchment", parchment},
         {"title_plate", titlePlate},
         {"plate", [](const Order& order) { return fadingPlate(order.w, order.h); }},
         {"money_cell", moneyCell},
         {"slot", [](const Order& order) { return emptySlot(order.w, order.h); }},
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
