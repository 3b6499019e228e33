// Badges, stars, money, name plates, stands: what sits on top of other things.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

using namespace tone;
constexpr double kPi = std::numbers::pi;

void starPath(Canvas& p, double x, double y, double r) {
    cairo_new_path(p.c());
    for (int i = 0; i < 10; i++) {
        const double a = -kPi / 2 + i * kPi / 5, q = i % 2 ? r * .47 : r;
        cairo_line_to(p.c(), x + q * std::cos(a), y + q * std::sin(a));
    }
    cairo_close_path(p.c());
}

Picture redDot(const Order& o) {
    const double s = o.w, m = s / 2;
    const bool green = o.text("tone") == "green";
    Canvas p(o.w, o.h);
    p.disc(m, m + .8, m - 1.5);
    p.flat(Colour(0x000000, .5));
    p.disc(m, m, m - 2.5);
    p.glow(m - 2, m - 3, 0, m, green ? Run{0xD8FFB0, 0x4FB83A, 0x1C6A20} : Run{0xFF9A80, 0xE8301C, 0x9C0C06},
           Canvas::Stay);
    p.line(0xFFE9C8, 1.6);
    return p.picture();
}

Picture levelBadge(const Order& o) {
    const double w = o.w, h = o.h, s = std::min(w, h);
    Canvas p(o.w, o.h);
    p.cutRect(2, 2, w - 4, h - 4, s / 4);
    p.down(2, h - 2, {0x5C86A8, 0x1E3447});
    p.metal([&] { p.cutRect(3, 3, w - 6, h - 6, s / 4 - 1); }, 2, h - 2, 2);
    Picture out = p.picture();
    if (!o.text("icon").empty()) put(out, emblem(o.text("icon"), int(s * .7)), w / 2, h / 2);
    return out;
}

// The knob of a slider: a brass disc with a blue stone.
Picture knob(const Order& o) {
    const double m = o.w / 2.0;
    Canvas p(o.w, o.h);
    p.disc(m, m + 1.5, m - 2);
    p.flat(Colour(0x000000, .5));
    p.disc(m, m, m - 4);
    p.glow(m - 4, m - 6, 1, m, {brass[0], brass[1], brass[2], brass[3]});
    p.metal([&] { p.disc(m, m, m - 5); }, 2, o.h - 2, 3);
    p.bead(m, m, m * .42, {0xC8F0FF, 0x3C92D8, 0x123A6E});
    return p.picture();
}

// A pointing hand of cream metal, for hints. Its finger tip is the lower left corner: that is where it is held.
Picture hand(const Order& o) {
    const Picture sign =
        mirrored(emblem("pointing", std::min(o.w, o.h) - 4,
                        {.run = {0xFFFFFF, 0xFFE9B8, 0xD89A48}, .edge = 0x3A1C08, .edgeWidth = o.w > 50 ? 2.4 : 1.4}));
    const Box ink = inked(sign, 128);
    Picture out(o.w, o.h);
    over(out, sign, -ink.x, o.h - ink.y - ink.h);
    return out;
}

Picture gemSlot(const Order& o) {
    const int q = std::clamp(o.number(0), 0, 6);
    const double m = o.w / 2.0;
    const bool empty = o.num("empty") != 0;
    Canvas r(o.w, o.h);
    const Colour k = empty ? Colour(0x5C7A92) : quality[q];
    if (!empty || o.part(0) != "1") {  // that one lies over a picture
        r.disc(m, m, m - 4);
        r.glow(m * .8, m * .6, 1, m, {mixed(k, 0x101820, .45), mixed(k, 0x0C1218, .85)});
    }
    r.metal([&] { r.disc(m, m, m - 6); }, 2, o.h - 2, 5,
            {mixed(k, 0xFFFFFF, .6), mixed(k, 0xFFFFFF, .2), k, mixed(k, 0x000000, .5), 0x100A06});
    if (empty && o.part(0) == "2") {
        r.disc(m, m, m * .5);
        r.line(Colour(0xC9D2DA, .5), 2);
    }
    return r.picture();
}

Picture vipTag(const Order& o) {
    const double w = o.w, h = o.h;
    Canvas p(o.w, o.h);
    p.roundRect(1, 1, w - 2, h - 3, 6);
    p.down(1, h - 2, {0xFFE28A, 0xC8801E});
    p.roundRect(2, 2, w - 4, h - 5, 5);
    p.line(0x6A340A, 1.2);
    p.letters("VIP " + o.part(0), w / 2, h / 2 - 1,
              {.size = h * .56, .colour = 0xFFFFFF, .edge = 0x7A2A08, .edgeWidth = 1});
    return p.picture();
}

Picture nameCapsule(const Order& o) {
    const std::string name = o.text("value");
    const int w = int(Canvas::lettersWidth(name, 18)) + 42, h = o.h;
    Canvas p(w, h);
    p.roundRect(1, 2, w - 2, h - 5, 12);
    p.down(2, h - 3, {Colour(0x2A1B10, .95), Colour(0x120B07, .95)});
    p.metal([&] { p.roundRect(2, 3, w - 4, h - 7, 11); }, 2, h - 3, 1.4);
    p.letters(name, w / 2.0, h / 2.0 - .5, {.size = 18, .edgeWidth = 1});
    return p.picture();
}

Picture slotRound(const Order& o) {
    const double s = std::min(o.w, o.h), m = s / 2;
    Canvas r(o.w, o.h);
    r.disc(o.w / 2.0, o.h / 2.0, m - 1);
    r.flat(0x2A1A10);
    r.metal([&] { r.disc(o.w / 2.0, o.h / 2.0, m - s * .05); }, 0, o.h, std::max(1.5, s * .03));
    r.disc(o.w / 2.0, o.h / 2.0, m - s * .08);
    r.glow(o.w / 2.0 - m * .25, o.h / 2.0 - m * .4, 1, m, {0x6A5038, 0x20140C});
    return r.picture();
}

// A slanted rubber stamp with a word or a sign.
Picture stamp(const Order& o) {
    const double w = o.w, h = o.h;
    if (const std::string icon = o.text("icon"); !icon.empty()) {
        const bool green = o.text("tone") == "green";
        Picture out(o.w, o.h);
        const EmblemStyle metal{.run = green ? Run{0xE4FFB8, 0x7CD84A, 0x2E8A2A} : Run{0xFFC0A0, 0xF0503A, 0x96180E},
                                .edge = 0x140A06};
        put(out, emblem(icon, int(std::min(w, h) * .8), metal), w / 2, h / 2);
        return out;
    }
    const std::string text = o.text("text", o.text("value"));
    const Colour red = o.colour("colour", 0xE8442C);
    Canvas p(o.w, o.h);
    cairo_t* c = p.c();
    cairo_translate(c, w / 2, h / 2);
    cairo_rotate(c, -12 * kPi / 180);
    const double size = std::min(h * .42, (w - 24) * .95 / std::max(1.0, Canvas::lettersWidth(text, 1)));
    const double half = Canvas::lettersWidth(text, size) / 2 + 8;
    p.roundRect(-half, -size * .8, 2 * half, size * 1.6, 4);
    p.flat(Colour(0x1A0806, .45));
    p.roundRect(-half, -size * .8, 2 * half, size * 1.6, 4);
    p.line(Colour(0xFFE0C0, .35), 4.4, Canvas::Stay);
    p.line(red, 2.8);
    p.letters(text, 0, 0, {.size = size, .colour = red, .edge = Colour(0xFFF0DC), .edgeWidth = .8});
    return p.picture();
}

Picture silhouette(const Order& o) {
    Picture out = emptySlot(o.w, o.h);
    const EmblemStyle quiet{.run = {0x4E667A, 0x3A4F60, 0x2A3B49}, .edge = 0x0A1016, .edgeWidth = 1, .drop = false};
    put(out, emblem(o.text("value", "help"), int(std::min(o.w, o.h) * .6), quiet), o.w / 2.0, o.h / 2.0);
    return out;
}

Picture plainEmblem(const Order& o) {
    EmblemStyle metal;
    const Value tones = o.how["tones"];
    if (tones.size() == 3)
        metal.run = {colourOf(tones.at(0).text()), colourOf(tones.at(1).text()), colourOf(tones.at(2).text())};
    std::string icon = o.text("icon", o.text("value", "help"));
    const Value icons = o.how["icons"];
    if (icons.size() > 0) icon = icons.at(std::max(0, o.number(0) - 1) % icons.size()).text();
    const int size = std::min(o.w, o.h) - 4;
    metal.edgeWidth = size < 30 ? 1.1 : 1.6;
    Picture out(o.w, o.h);
    put(out, emblem(icon, size - int(o.num("air", 4)), metal), o.w / 2.0, o.h / 2.0);
    return o.text("side") == "right" ? mirrored(out) : out;
}

// The wheel on which the map's action buttons stand. It is open at its foot, where the target's name and time are.
Picture ring(const Order& o) {
    constexpr double kOpen = kPi / 4;  // to either side
    const double r = o.w * .4;
    Canvas p(o.w, o.h);
    const auto draw = [&](double radius, Colour colour, double width) {
        cairo_new_path(p.c());
        cairo_arc(p.c(), o.w / 2.0, o.h / 2.0, radius, kPi / 2 + kOpen, kPi * 5 / 2 - kOpen);
        p.line(colour, width);
    };
    draw(r, Colour(0x0A1016, .42), 30);
    draw(r, brass[1].faint(.9), 1.6);
    for (const double aside : {-16, 16}) draw(r + aside, brass[1].faint(.7), 1.2);
    return p.picture();
}

Picture foot(const Order& o) {  // one chevron of a march line; repeats along x
    const double s = o.w;
    Canvas p(o.w, o.h);
    cairo_translate(p.c(), s / 2, s / 2);
    p.polygon({{-7, -9}, {5, 0}, {-7, 9}, {-1, 0}});
    p.line(Colour(0x0E1A10, .8), 4, Canvas::Stay);
    p.flat(o.colour("colour", 0xFFFFFF));
    return p.picture();
}

// The ground below a fighter in the colour of his side; heroes stand in a ring.
Picture footing(const Order& o) {
    const Colour k = o.colour("colour", 0xFFFFFF);
    Canvas p(o.w, o.h);
    cairo_translate(p.c(), o.w / 2.0, o.h / 2.0);
    cairo_scale(p.c(), o.w / 2.0, o.h / 2.0);
    p.disc(0, 0, 1);
    const Colour dark = mixed(k, 0x000000, .75);
    p.glow(0, 0, 0, 1, {dark.faint(.8), dark.faint(.75), k.faint(.8), k.faint(.65), k.faint(.4)});
    if (o.num("ring")) {
        p.disc(0, 0, .8);
        p.line(k, .1);
        p.disc(0, 0, .82);
        p.line(mixed(k, 0xFFFFFF, .7), .045);
    }
    return p.picture();
}

// Two letters before crossed swords: who fights whom.
Picture versus(const Order& o) {
    const double s = std::min(o.w, o.h);
    Picture out(o.w, o.h);
    put(out, medal({.icon = "crossed-swords", .tone = "red", .share = .86}, int(s)), o.w / 2.0, o.h / 2.0);
    Canvas p(o.w, o.h);
    p.letters("VS", o.w / 2.0, o.h / 2.0,
              {.size = s * .42, .run = {0xFFFFFF, 0xFFD25A}, .edge = 0x3A0A04, .edgeWidth = 3});
    over(out, p.picture(), 0, 0);
    return out;
}

// A dome of light around a protected figure.
Picture ward(const Order& o) {
    const double w = o.w, h = o.h;
    const Colour k = o.colour("colour", 0xFFD870);
    Canvas p(o.w, o.h);
    cairo_save(p.c());
    cairo_translate(p.c(), w / 2, h / 2);
    cairo_scale(p.c(), w / 2, h / 2);
    p.disc(0, 0, .96);
    p.glow(-.15, -.25, .2, 1, {k.faint(.05), k.faint(.18), k.faint(.55)});
    cairo_restore(p.c());
    p.oval(w / 2, h / 2, w * .47, h * .47);
    p.line(mixed(k, 0xFFFFFF, .6).faint(.9), 1.6);
    p.oval(w * .36, h * .26, w * .13, h * .10);
    p.flat(Colour(0xFFFFFF, .5));
    return p.picture();
}

Picture rays(const Order& o) {
    const double m = o.w / 2.0, reach = std::min(o.w, o.h) / 2.0;
    const Colour k = o.colour("colour", 0xFFD870);
    Canvas p(o.w, o.h);
    constexpr int n = 16;
    for (int i = 0; i < n; i++) {
        const double t = i * 2 * kPi / n, d = kPi / n * (i % 2 ? .38 : .62), far = reach * (i % 2 ? .8 : 1);
        p.polygon({{m, o.h / 2.0},
                   {m + far * std::cos(t - d), o.h / 2.0 + far * std::sin(t - d)},
                   {m + far * std::cos(t + d), o.h / 2.0 + far * std::sin(t + d)}});
        p.glow(m, o.h / 2.0, reach * .05, far * .97, {k.faint(.42), k.faint(.16), k.faint(0)});
    }
    p.disc(m, o.h / 2.0, reach * .55);
    p.glow(m, o.h / 2.0, 0, reach * .55, {Colour(0xFFF6D0, .5), k.faint(.18), k.faint(0)});
    return p.picture();
}

Picture standOrder(const Order& o) {
    if (o.part(0).size() == 1 && o.num("byQuality")) return stand(o.w, o.h, quality[std::clamp(o.number(0), 0, 5)]);
    return stand(o.w, o.h, o.colour("ring", 0x7FD8FF));
}

// Lies on a stand, before the hero: where a painted figure ends, he stands behind leaves of brass.
Picture laurel(const Order& o) {
    constexpr int kLeaves = 9;
    const double length = o.h * .27, wide = length * .36;
    Canvas p(o.w, o.h);
    const auto leaf = [&](double x, double y, double angle) {
        cairo_save(p.c());
        cairo_translate(p.c(), x, y);
        cairo_rotate(p.c(), angle);
        cairo_new_path(p.c());
        cairo_move_to(p.c(), 0, 0);
        cairo_curve_to(p.c(), length * .3, -wide, length * .7, -wide * .8, length, 0);
        cairo_curve_to(p.c(), length * .7, wide * .8, length * .3, wide, 0, 0);
        p.down(-wide, wide, {brass[0], brass[1], brass[2], brass[3]}, Canvas::Stay);
        p.line(brass[4], 1.1);
        cairo_restore(p.c());
    };
    for (const int side : {-1, 1})
        for (int i = kLeaves - 1; i >= 0; i--) {  // from the ends to the middle, which lies on top
            const double turn = kPi / 2 - side * (.06 + i * .125);
            const double x = o.w / 2.0 + std::cos(turn) * o.w * .42, y = o.h * .44 + std::sin(turn) * o.h * .29;
            const double along = side > 0 ? turn - kPi / 2 : turn + kPi / 2;
            leaf(x, y, along + side * .45);
            leaf(x, y, along - side * .75);
        }
    p.bead(o.w / 2.0, o.h * .72, o.h * .06, {0xFF9A80, 0xC8321E, 0x5E0C08});
    return p.picture();
}

Picture dot(const Order& o) {
    const double m = o.w / 2.0;
    Canvas p(o.w, o.h);
    p.disc(m, m, m - 1);
    p.flat(Colour(0x0A0F14, .85));
    p.disc(m, m, m - 3);
    const Colour k = o.colour("colour", 0xFFFFFF);
    p.glow(m - 1, m - 2, 0, m - 2, {mixed(k, 0xFFFFFF, .6), k, mixed(k, 0x000000, .35)});
    return p.picture();
}

Picture cellMark(const Order& o) {
    const double w = o.w, h = o.h;
    const Colour k = o.colour("colour", 0x7CE86A);
    Canvas p(o.w, o.h);
    const Value rings = o.how["rings"];  // one in the other, as shares of the size
    for (std::size_t i = 0; i < std::max<std::size_t>(1, rings.size()); i++) {
        const double share = rings.at(i).num(1), x = (w / 2 - 6) * share, y = (h / 2 - 3) * share;
        p.polygon({{w / 2, h / 2 - y}, {w / 2 + x, h / 2}, {w / 2, h / 2 + y}, {w / 2 - x, h / 2}});
        p.flat(k.faint(rings.size() > 0 ? .12 : .25), Canvas::Stay);
        p.line(Colour(0x0A1410, .5), rings.size() > 0 ? 3 : 6, Canvas::Stay);
        p.line(k, rings.size() > 0 ? 1.6 : 3.4);
    }
    return p.picture();
}

Picture currency(const Order& o) {
    if (o.text("draw") == "coin") return coin(o.w);
    if (o.text("draw") == "star") return star(o.w, true);
    if (o.text("draw") == "diamond") return cutStone(o.w, Colour(0x96E2FF), Colour(0x2A8CEC), Colour(0x103E96));
    return plainEmblem(o);
}

}  // namespace

Picture star(int s, bool on) {
    const double m = s / 2.0;
    Canvas p(s, s);
    starPath(p, m, m + .8, m - 2);
    p.line(0x3A1C06, 2.6);
    starPath(p, m, m + .8, m - 2);
    p.down(1, s, on ? Run{0xFFF7B8, 0xFFC933, 0xE07A12} : Run{0x39444E, 0x202A33, 0x151C23});
    if (on) {
        starPath(p, m, m + .8, m * .55);
        p.flat(Colour(0xFFFFFF, .35));
    }
    return p.picture();
}

Picture coin(int s) {
    const double m = s / 2.0, k = s / 40.0;
    Canvas p(s, s);
    p.disc(m, m + k, m - 2 * k);
    p.flat(0x2A1405);
    p.disc(m, m, m - 3 * k);
    p.glow(m - 4 * k, m - 6 * k, k, m, {0xFFF6BE, 0xF7C23C, 0xC07A18});
    p.disc(m, m, m - 7.5 * k);
    p.line(0x8E520F, 1.6 * k);
    p.disc(m, m - .6 * k, m - 7.5 * k);
    p.line(Colour(0xFFF3B0, .8), .8 * k);
    Picture out = p.picture();
    put(out,
        emblem("crown", int(s * .46),
               {.run = {0xFFF7CC, 0xE8A92C, 0xA8640F}, .edge = 0x7A430C, .edgeWidth = 1, .drop = false}),
        m, m);
    return out;
}

Picture cutStone(int s, Colour a, Colour b, Colour d) {
    Canvas p(s, s);
    cairo_scale(p.c(), s / 40.0, s / 40.0);
    const Colour white = 0xFFFFFF;
    p.polygon({{11, 7}, {29, 7}, {37, 16}, {20, 36}, {3, 16}});
    p.line(mixed(d, 0x000000, .6), 4);
    auto facet = [&](double x1, double y1, double x2, double y2, double x3, double y3, Colour k) {
        p.polygon({{x1, y1}, {x2, y2}, {x3, y3}});
        p.flat(k, Canvas::Stay);
        p.line(k, .5);
    };
    facet(11, 7, 3, 16, 13, 16, mixed(a, white, .2));
    facet(11, 7, 20, 7, 13, 16, a);
    facet(20, 7, 13, 16, 27, 16, mixed(a, white, .4));
    facet(20, 7, 29, 7, 27, 16, mixed(a, b, .5));
    facet(29, 7, 27, 16, 37, 16, b);
    facet(3, 16, 13, 16, 20, 36, mixed(a, b, .65));
    facet(13, 16, 27, 16, 20, 36, mixed(b, white, .1));
    facet(27, 16, 37, 16, 20, 36, mixed(b, d, .65));
    p.polygon({{14, 9}, {18, 9}, {14, 14}});
    p.flat(Colour(0xFFFFFF, .8));
    return p.picture();
}

Picture softOval(int w, int h, double alpha) {
    Canvas p(w, h);
    cairo_translate(p.c(), w / 2.0, h / 2.0);
    cairo_scale(p.c(), w / 2.0, h / 2.0);
    p.disc(0, 0, 1);
    p.glow(0, 0, 0, 1,
           {Colour(0x000000, alpha), Colour(0x000000, alpha * .6), Colour(0x000000, alpha * .2), Colour(0x000000, 0)});
    return p.picture();
}

Picture stand(int w, int h, Colour glow) {
    Canvas p(w, h);
    const double m = w / 2.0;
    p.oval(m, h * .62, w * .49, h * .34);
    p.flat(Colour(0x000000, .5));
    p.oval(m, h * .56, w * .48, h * .33);
    p.down(h * .2, h * .9, {0x8A7A66, 0x3E352C, 0x1E1813});
    p.metal([&] { p.oval(m, h * .50, w * .47, h * .32); }, h * .2, h * .85, std::min(3.0, h * .04));
    p.oval(m, h * .42, w * .43, h * .27);
    p.down(h * .12, h * .7, {0x3A5A74, 0x1C3042});
    p.oval(m, h * .42, w * .34, h * .20);
    p.line(glow.faint(.85), 1.6);
    p.oval(m, h * .42, w * .26, h * .15);
    p.line(glow.faint(.6), 1);
    return p.picture();
}

Chapter signRecipes() {
    return {{"Signs.cpp"},
            {{"star", [](const Order& o) { return star(std::min(o.w, o.h), o.num("on", 1) != 0); }},
             {"red_dot", redDot},
             {"level_badge", [](const Order& o) { return o.num("slider") ? knob(o) : levelBadge(o); }},
             {"hand", hand},
             {"gem_slot", gemSlot},
             {"vip", vipTag},
             {"name_capsule", nameCapsule},
             {"slot_round", slotRound},
             {"stamp", stamp},
             {"silhouette", silhouette},
             {"emblem", plainEmblem},
             {"soft_ellipse", [](const Order& o) { return softOval(o.w, o.h, o.num("alpha", .42)); }},
             {"ring", ring},
             {"foot", foot},
             {"footing", footing},
             {"rays", rays},
             {"versus", versus},
             {"ward", ward},
             {"stand", standOrder},
             {"laurel", laurel},
             {"dot", dot},
             {"cell_mark", cellMark},
             {"currency", currency}}};
}

}  // namespace art
