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

void starPath(Canvas& canvas, double x, double y, double r) {
    cairo_new_path(canvas.cairo());
    for (int i = 0; i < 10; ++i) {
        const double turn = -kPi / 2 + i * kPi / 5, reach = i % 2 ? r * 0.47 : r;
        cairo_line_to(canvas.cairo(), x + reach * std::cos(turn), y + reach * std::sin(turn));
    }
    cairo_close_path(canvas.cairo());
}

Picture redDot(const Order& order) {
    const double size = order.w, middle = size / 2;
    const bool green = order.text("tone") == "green";
    Canvas canvas(order.w, order.h);
    canvas.disc(middle, middle + 0.8, middle - 1.5);
    canvas.flat(Colour(0x000000, 0.5));
    canvas.disc(middle, middle, middle - 2.5);
    canvas.glow(
        middle - 2, middle - 3, 0, middle,
        green ? Run{0xD8FFB0, 0x4FB83A, 0x1C6A20} : Run{0xFF9A80, 0xE8301C, 0x9C0C06}, Canvas::Stay);
    canvas.line(0xFFE9C8, 1.6);
    return canvas.picture();
}

Picture levelBadge(const Order& order) {
    const double w = order.w, h = order.h, size = std::min(w, h);
    Canvas canvas(order.w, order.h);
    canvas.cutRect(2, 2, w - 4, h - 4, size / 4);
    canvas.down(2, h - 2, {0x5C86A8, 0x1E3447});
    canvas.metal([&] { canvas.cutRect(3, 3, w - 6, h - 6, size / 4 - 1); }, 2, h - 2, 2);
    Picture out = canvas.picture();
    if (!order.text("icon").empty()) put(out, emblem(order.text("icon"), static_cast<int>(size * 0.7)), w / 2, h / 2);
    return out;
}

// The knob of a slider: a brass disc with a blue stone.
Picture knob(const Order& order) {
    const double middle = order.w / 2.0;
    Canvas canvas(order.w, order.h);
    canvas.disc(middle, middle + 1.5, middle - 2);
    canvas.flat(Colour(0x000000, 0.5));
    canvas.disc(middle, middle, middle - 4);
    canvas.glow(middle - 4, middle - 6, 1, middle, {brass[0], brass[1], brass[2], brass[3]});
    canvas.metal([&] { canvas.disc(middle, middle, middle - 5); }, 2, order.h - 2, 3);
    canvas.bead(middle, middle, middle * 0.42, {0xC8F0FF, 0x3C92D8, 0x123A6E});
    return canvas.picture();
}

// A pointing hand of cream metal, for hints. Its finger tip is the lower left corner: that is where it is held.
Picture hand(const Order& order) {
    const Picture sign = mirrored(emblem(
        "pointing", std::min(order.w, order.h) - 4,
        {.run = {0xFFFFFF, 0xFFE9B8, 0xD89A48}, .edge = 0x3A1C08, .edgeWidth = order.w > 50 ? 2.4 : 1.4}));
    const Box ink = inked(sign, 128);
    Picture out(order.w, order.h);
    over(out, sign, -ink.x, order.h - ink.y - ink.h);
    return out;
}

Picture gemSlot(const Order& order) {
    const int rank = std::clamp(order.number(0), 0, 6);
    const double middle = order.w / 2.0;
    const bool empty = order.num("empty") != 0;
    Canvas canvas(order.w, order.h);
    const Colour colour = empty ? Colour(0x5C7A92) : quality[rank];
    if (!empty || order.part(0) != "1") {  // that one lies over a picture
        canvas.disc(middle, middle, middle - 4);
        canvas.glow(
            middle * 0.8, middle * 0.6, 1, middle, {mixed(colour, 0x101820, 0.45), mixed(colour, 0x0C1218, 0.85)});
    }
    canvas.metal(
        [&] { canvas.disc(middle, middle, middle - 6); }, 2, order.h - 2, 5,
        {mixed(colour, 0xFFFFFF, 0.6), mixed(colour, 0xFFFFFF, 0.2), colour, mixed(colour, 0x000000, 0.5), 0x100A06});
    if (empty && order.part(0) == "2") {
        canvas.disc(middle, middle, middle * 0.5);
        canvas.line(Colour(0xC9D2DA, 0.5), 2);
    }
    return canvas.picture();
}

Picture vipTag(const Order& order) {
    const double w = order.w, h = order.h;
    Canvas canvas(order.w, order.h);
    canvas.roundRect(1, 1, w - 2, h - 3, 6);
    canvas.down(1, h - 2, {0xFFE28A, 0xC8801E});
    canvas.roundRect(2, 2, w - 4, h - 5, 5);
    canvas.line(0x6A340A, 1.2);
    canvas.letters(
        "VIP " + order.part(0), w / 2, h / 2 - 1,
        {.size = h * 0.56, .colour = 0xFFFFFF, .edge = 0x7A2A08, .edgeWidth = 1});
    return canvas.picture();
}

Picture nameCapsule(const Order& order) {
    const std::string name = order.text("value");
    const int w = static_cast<int>(Canvas::lettersWidth(name, 18)) + 42, h = order.h;
    Canvas canvas(w, h);
    canvas.roundRect(1, 2, w - 2, h - 5, 12);
    canvas.down(2, h - 3, {Colour(0x2A1B10, 0.95), Colour(0x120B07, 0.95)});
    canvas.metal([&] { canvas.roundRect(2, 3, w - 4, h - 7, 11); }, 2, h - 3, 1.4);
    canvas.letters(name, w / 2.0, h / 2.0 - 0.5, {.size = 18, .edgeWidth = 1});
    return canvas.picture();
}

// A slanted rubber stamp with a word or a sign.
Picture stamp(const Order& order) {
    const double w = order.w, h = order.h;
    if (const std::string icon = order.text("icon"); !icon.empty()) {
        const bool green = order.text("tone") == "green";
        Picture out(order.w, order.h);
        const EmblemStyle metal{
            .run = green ? Run{0xE4FFB8, 0x7CD84A, 0x2E8A2A} : Run{0xFFC0A0, 0xF0503A, 0x96180E}, .edge = 0x140A06};
        put(out, emblem(icon, static_cast<int>(std::min(w, h) * 0.8), metal), w / 2, h / 2);
        return out;
    }
    const std::string text = order.text("text", order.text("value"));
    const Colour red = order.colour("colour", 0xE8442C);
    Canvas canvas(order.w, order.h);
    cairo_t* cairo = canvas.cairo();
    cairo_translate(cairo, w / 2, h / 2);
    cairo_rotate(cairo, -12 * kPi / 180);
    const double size = std::min(h * 0.42, (w - 24) * 0.95 / std::max(1.0, Canvas::lettersWidth(text, 1)));
    const double half = Canvas::lettersWidth(text, size) / 2 + 8;
    canvas.roundRect(-half, -size * 0.8, 2 * half, size * 1.6, 4);
    canvas.flat(Colour(0x1A0806, 0.45));
    canvas.roundRect(-half, -size * 0.8, 2 * half, size * 1.6, 4);
    canvas.line(Colour(0xFFE0C0, 0.35), 4.4, Canvas::Stay);
    canvas.line(red, 2.8);
    canvas.letters(text, 0, 0, {.size = size, .colour = red, .edge = Colour(0xFFF0DC), .edgeWidth = 0.8});
    return canvas.picture();
}

Picture silhouette(const Order& order) {
    Picture out = emptySlot(order.w, order.h);
    const EmblemStyle quiet{.run = {0x4E667A, 0x3A4F60, 0x2A3B49}, .edge = 0x0A1016, .edgeWidth = 1, .drop = false};
    put(out, emblem(order.text("value", "help"), static_cast<int>(std::min(order.w, order.h) * 0.6), quiet),
        order.w / 2.0, order.h / 2.0);
    return out;
}

Picture plainEmblem(const Order& order) {
    EmblemStyle metal;
    const Value tones = order.how["tones"];
    if (tones.size() == 3)
        metal.run = {colourOf(tones.at(0).text()), colourOf(tones.at(1).text()), colourOf(tones.at(2).text())};
    std::string icon = order.text("icon", order.text("value", "help"));
    const Value icons = order.how["icons"];
    if (icons.size() > 0) icon = icons.at(std::max(0, order.number(0) - 1) % icons.size()).text();
    const int size = std::min(order.w, order.h) - 4;
    metal.edgeWidth = size < 30 ? 1.1 : 1.6;
    Picture out(order.w, order.h);
    put(out, emblem(icon, size - static_cast<int>(order.num("air", 4)), metal), order.w / 2.0, order.h / 2.0);
    return order.text("side") == "right" ? mirrored(out) : out;
}

// The wheel on which the map's action buttons stand. It is open at its foot, where the target's name and time are.
Picture ring(const Order& order) {
    constexpr double kOpen = kPi / 4;  // to either side
    const double r = order.w * 0.4;
    Canvas canvas(order.w, order.h);
    const auto draw = [&](double radius, Colour colour, double width) {
        const double x = order.w / 2.0, y = order.h / 2.0, from = kPi / 2 + kOpen, to = kPi * 5 / 2 - kOpen;
        cairo_new_path(canvas.cairo());
        cairo_arc(canvas.cairo(), x, y, radius + width / 2, from, to);
        cairo_arc_negative(canvas.cairo(), x, y, radius - width / 2, to, from);
        canvas.down(order.h * 0.5, order.h * 0.74, {{0, colour}, {1, colour.faint(0)}});
    };
    draw(r, Colour(0x0A1016, 0.42), 30);
    draw(r, brass[1].faint(0.9), 1.6);
    for (const double aside : {-16, 16}) draw(r + aside, brass[1].faint(0.7), 1.2);
    return canvas.picture();
}

Picture foot(const Order& order) {  // two footprints of a march line; repeats along x
    Canvas canvas(order.w, order.h);
    cairo_translate(canvas.cairo(), order.w / 2.0, order.h / 2.0);
    const auto prints = [&canvas](double wider, Colour colour) {
        for (const double side : {-1, 1})
            for (const auto& [x, r] : {std::pair{4.0, 3.4}, {0.5, 2.6}, {-4.0, 2.7}}) {  // sole, arch, heel
                canvas.disc(side * 8 + x, side * 5.5, r + wider);
                canvas.flat(colour);
            }
    };
    prints(1.5, 0x0E1A10);
    prints(0, order.colour("colour", 0xFFFFFF));
    return canvas.picture();
}

// The ground below a fighter in the colour of his side; heroes stand in a ring.
Picture footing(const Order& order) {
    const Colour colour = order.colour("colour", 0xFFFFFF);
    Canvas canvas(order.w, order.h);
    cairo_translate(canvas.cairo(), order.w / 2.0, order.h / 2.0);
    cairo_scale(canvas.cairo(), order.w / 2.0, order.h / 2.0);
    canvas.disc(0, 0, 1);
    const Colour dark = mixed(colour, 0x000000, 0.75);
    canvas.glow(
        0, 0, 0, 1, {dark.faint(0.8), dark.faint(0.75), colour.faint(0.8), colour.faint(0.65), colour.faint(0.4)});
    if (order.num("ring")) {
        canvas.disc(0, 0, 0.8);
        canvas.line(colour, 0.1);
        canvas.disc(0, 0, 0.82);
        canvas.line(mixed(colour, 0xFFFFFF, 0.7), 0.045);
    }
    return canvas.picture();
}

// Two letters before crossed swords: who fights whom.
Picture versus(const Order& order) {
    const double size = std::min(order.w, order.h);
    Picture out(order.w, order.h);
    put(out, medal({.icon = "crossed-swords", .tone = "red", .share = 0.86}, static_cast<int>(size)), order.w / 2.0,
        order.h / 2.0);
    Canvas canvas(order.w, order.h);
    canvas.letters(
        "VS", order.w / 2.0, order.h / 2.0,
        {.size = size * 0.42, .run = {0xFFFFFF, 0xFFD25A}, .edge = 0x3A0A04, .edgeWidth = 3});
    over(out, canvas.picture(), 0, 0);
    return out;
}

// A dome of light around a protected figure.
Picture ward(const Order& order) {
    const double w = order.w, h = order.h;
    const Colour colour = order.colour("colour", 0xFFD870);
    Canvas canvas(order.w, order.h);
    cairo_save(canvas.cairo());
    cairo_translate(canvas.cairo(), w / 2, h / 2);
    cairo_scale(canvas.cairo(), w / 2, h / 2);
    canvas.disc(0, 0, 0.96);
    canvas.glow(-0.15, -0.25, 0.2, 1, {colour.faint(0.05), colour.faint(0.18), colour.faint(0.55)});
    cairo_restore(canvas.cairo());
    canvas.oval(w / 2, h / 2, w * 0.47, h * 0.47);
    canvas.line(mixed(colour, 0xFFFFFF, 0.6).faint(0.9), 1.6);
    canvas.oval(w * 0.36, h * 0.26, w * 0.13, h * 0.10);
    canvas.flat(Colour(0xFFFFFF, 0.5));
    return canvas.picture();
}

Picture rays(const Order& order) {
    const double middle = order.w / 2.0, reach = std::min(order.w, order.h) / 2.0;
    const Colour colour = order.colour("colour", 0xFFD870);
    Canvas canvas(order.w, order.h);
    constexpr int kRays = 16;
    for (int i = 0; i < kRays; ++i) {
        const double t = i * 2 * kPi / kRays, d = kPi / kRays * (i % 2 ? 0.38 : 0.62), far = reach * (i % 2 ? 0.8 : 1);
        canvas.polygon(
            {{middle, order.h / 2.0},
             {middle + far * std::cos(t - d), order.h / 2.0 + far * std::sin(t - d)},
             {middle + far * std::cos(t + d), order.h / 2.0 + far * std::sin(t + d)}});
        canvas.glow(
            middle, order.h / 2.0, reach * 0.05, far * 0.97, {colour.faint(0.42), colour.faint(0.16), colour.faint(0)});
    }
    canvas.disc(middle, order.h / 2.0, reach * 0.55);
    canvas.glow(middle, order.h / 2.0, 0, reach * 0.55, {Colour(0xFFF6D0, 0.5), colour.faint(0.18), colour.faint(0)});
    return canvas.picture();
}

Picture standOrder(const Order& order) {
    if (order.part(0).size() == 1 && order.num("byQuality"))
        return stand(order.w, order.h, quality[std::clamp(order.number(0), 0, 5)]);
    return stand(order.w, order.h, order.colour("ring", 0x7FD8FF));
}

Picture dot(const Order& order) {
    const double middle = order.w / 2.0;
    Canvas canvas(order.w, order.h);
    canvas.disc(middle, middle, middle - 1);
    canvas.flat(Colour(0x0A0F14, 0.85));
    canvas.disc(middle, middle, middle - 3);
    const Colour colour = order.colour("colour", 0xFFFFFF);
    canvas.glow(
        middle - 1, middle - 2, 0, middle - 2, {mixed(colour, 0xFFFFFF, 0.6), colour, mixed(colour, 0x000000, 0.35)});
    return canvas.picture();
}

Picture cellMark(const Order& order) {
    const double w = order.w, h = order.h;
    const Colour colour = order.colour("colour", 0x7CE86A);
    Canvas canvas(order.w, order.h);
    const Value rings = order.how["rings"];  // one in the other, as shares of the size
    for (std::size_t i = 0; i < std::max<std::size_t>(1, rings.size()); ++i) {
        const double share = rings.at(i).num(1), x = (w / 2 - 6) * share, y = (h / 2 - 3) * share;
        canvas.polygon({{w / 2, h / 2 - y}, {w / 2 + x, h / 2}, {w / 2, h / 2 + y}, {w / 2 - x, h / 2}});
        canvas.flat(colour.faint(rings.size() > 0 ? 0.12 : 0.25), Canvas::Stay);
        canvas.line(Colour(0x0A1410, 0.5), rings.size() > 0 ? 3 : 6, Canvas::Stay);
        canvas.line(colour, rings.size() > 0 ? 1.6 : 3.4);
    }
    return canvas.picture();
}

Picture currency(const Order& order) {
    if (order.text("draw") == "coin") return coin(order.w);
    if (order.text("draw") == "star") return star(order.w, true);
    if (order.text("draw") == "diamond") return cutStone(order.w, Colour(0x96E2FF), Colour(0x2A8CEC), Colour(0x103E96));
    return plainEmblem(order);
}

}  // namespace

Picture star(int size, bool on) {
    const double middle = size / 2.0;
    Canvas canvas(size, size);
    starPath(canvas, middle, middle + 0.8, middle - 2);
    canvas.line(0x3A1C06, 2.6);
    starPath(canvas, middle, middle + 0.8, middle - 2);
    canvas.down(1, size, on ? Run{0xFFF7B8, 0xFFC933, 0xE07A12} : Run{0x39444E, 0x202A33, 0x151C23});
    if (on) {
        starPath(canvas, middle, middle + 0.8, middle * 0.55);
        canvas.flat(Colour(0xFFFFFF, 0.35));
    }
    return canvas.picture();
}

Picture coin(int size) {
    const double middle = size / 2.0, scale = size / 40.0;
    Canvas canvas(size, size);
    canvas.disc(middle, middle + scale, middle - 2 * scale);
    canvas.flat(0x2A1405);
    canvas.disc(middle, middle, middle - 3 * scale);
    canvas.glow(middle - 4 * scale, middle - 6 * scale, scale, middle, {0xFFF6BE, 0xF7C23C, 0xC07A18});
    canvas.disc(middle, middle, middle - 7.5 * scale);
    canvas.line(0x8E520F, 1.6 * scale);
    canvas.disc(middle, middle - 0.6 * scale, middle - 7.5 * scale);
    canvas.line(Colour(0xFFF3B0, 0.8), 0.8 * scale);
    Picture out = canvas.picture();
    put(out,
        emblem(
            "crown", static_cast<int>(size * 0.46),
            {.run = {0xFFF7CC, 0xE8A92C, 0xA8640F}, .edge = 0x7A430C, .edgeWidth = 1, .drop = false}),
        middle, middle);
    return out;
}

Picture cutStone(int size, Colour light, Colour middleTone, Colour dark) {
    Canvas canvas(size, size);
    cairo_scale(canvas.cairo(), size / 40.0, size / 40.0);
    const Colour white = 0xFFFFFF;
    canvas.polygon({{11, 7}, {29, 7}, {37, 16}, {20, 36}, {3, 16}});
    canvas.line(mixed(dark, 0x000000, 0.6), 4);
    auto facet = [&](double x1, double y1, double x2, double y2, double x3, double y3, Colour colour) {
        canvas.polygon({{x1, y1}, {x2, y2}, {x3, y3}});
        canvas.flat(colour, Canvas::Stay);
        canvas.line(colour, 0.5);
    };
    facet(11, 7, 3, 16, 13, 16, mixed(light, white, 0.2));
    facet(11, 7, 20, 7, 13, 16, light);
    facet(20, 7, 13, 16, 27, 16, mixed(light, white, 0.4));
    facet(20, 7, 29, 7, 27, 16, mixed(light, middleTone, 0.5));
    facet(29, 7, 27, 16, 37, 16, middleTone);
    facet(3, 16, 13, 16, 20, 36, mixed(light, middleTone, 0.65));
    facet(13, 16, 27, 16, 20, 36, mixed(middleTone, white, 0.1));
    facet(27, 16, 37, 16, 20, 36, mixed(middleTone, dark, 0.65));
    canvas.polygon({{14, 9}, {18, 9}, {14, 14}});
    canvas.flat(Colour(0xFFFFFF, 0.8));
    return canvas.picture();
}

Picture softOval(int w, int h, double alpha) {
    Canvas canvas(w, h);
    cairo_translate(canvas.cairo(), w / 2.0, h / 2.0);
    cairo_scale(canvas.cairo(), w / 2.0, h / 2.0);
    canvas.disc(0, 0, 1);
    canvas.glow(
        0, 0, 0, 1,
        {Colour(0x000000, alpha), Colour(0x000000, alpha * 0.6), Colour(0x000000, alpha * 0.2), Colour(0x000000, 0)});
    return canvas.picture();
}

Picture stand(int w, int h, Colour glow) {
    Canvas canvas(w, h);
    const double middle = w / 2.0;
    canvas.oval(middle, h * 0.62, w * 0.49, h * 0.34);
    canvas.flat(Colour(0x000000, 0.5));
    canvas.oval(middle, h * 0.56, w * 0.48, h * 0.33);
    canvas.down(h * 0.2, h * 0.9, {0x8A7A66, 0x3E352C, 0x1E1813});
    canvas.metal(
        [&] { canvas.oval(middle, h * 0.50, w * 0.47, h * 0.32); }, h * 0.2, h * 0.85, std::min(3.0, h * 0.04));
    canvas.oval(middle, h * 0.42, w * 0.43, h * 0.27);
    canvas.down(h * 0.12, h * 0.7, {0x3A5A74, 0x1C3042});
    canvas.oval(middle, h * 0.42, w * 0.34, h * 0.20);
    canvas.line(glow.faint(0.85), 1.6);
    canvas.oval(middle, h * 0.42, w * 0.26, h * 0.15);
    canvas.line(glow.faint(0.6), 1);
    return canvas.picture();
}

Chapter signRecipes() {
    return {
        {"Signs.cpp"},
        {{"star", [](const Order& order) { return star(std::min(order.w, order.h), order.num("on", 1) != 0); }},
         {"red_dot", redDot},
         {"level_badge", [](const Order& order) { return order.num("slider") ? knob(order) : levelBadge(order); }},
         {"hand", hand},
         {"gem_slot", gemSlot},
         {"vip", vipTag},
         {"name_capsule", nameCapsule},
         {"stamp", stamp},
         {"silhouette", silhouette},
         {"emblem", plainEmblem},
         {"soft_ellipse", [](const Order& order) { return softOval(order.w, order.h, order.num("alpha", 0.42)); }},
         {"ring", ring},
         {"foot", foot},
         {"footing", footing},
         {"rays", rays},
         {"versus", versus},
         {"ward", ward},
         {"stand", standOrder},
         {"dot", dot},
         {"cell_mark", cellMark},
         {"currency", currency}}};
}

}  // namespace art
