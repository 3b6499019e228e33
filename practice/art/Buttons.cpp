// Buttons, tabs, medals and the small round signs that are touched.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

using namespace tone;
constexpr double kPi = std::numbers::pi;

Picture button(const Order& o) {
    const double w = o.w, h = o.h, r = 11, low = h - 4;
    const Run& t = enamel(o.text("tone", "gold"));
    Canvas p(o.w, o.h);
    p.roundRect(2, 3, w - 4, h - 4, r);
    p.flat(Colour(0x000000, .45));
    p.roundRect(2, 1.5, w - 4, low - 1.5, r);
    p.down(1.5, low, std::vector<Stop>{{0, t[0]}, {.42, t[1]}, {1, t[2]}});
    p.roundRect(6, 5, w - 12, (low - 8) * .46, r - 4);
    p.down(5, 5 + h * .42, {Colour(0xFFFFFF, .50), Colour(0xFFFFFF, .10)});
    p.roundRect(5.4, 4.9, w - 10.8, low - 8.3, r - 3);
    p.line(t[3].faint(.35), 1);
    p.metal([&] { p.roundRect(3, 2.5, w - 6, low - 3.5, r - 1); }, 0, h, 2.4);
    if (const std::string text = o.text("text"); !text.empty())
        p.letters(text, w / 2, h / 2 - 1.5, {.size = std::min(h * .46, 38.0), .edge = t[3]});
    Picture out = p.picture();
    if (o.num("pressed")) grade(out, {.light = .86});
    return out;
}

// A tongue that stands out of a window's side; the chosen one is gold.
Picture tab(const Order& o) {
    const double w = o.w, h = o.h;
    const bool on = o.num("on") != 0;
    Canvas p(o.w, o.h);
    cairo_t* c = p.c();
    auto shape = [&](double i) {
        cairo_new_path(c);
        cairo_move_to(c, 2 + i, 3 + i);
        cairo_line_to(c, w - 16, 3 + i);
        cairo_curve_to(c, w - 9, 3 + i, w - 4 - i, 12, w - 3 - i, h / 2);
        cairo_curve_to(c, w - 4 - i, h - 14, w - 9, h - 5 - i, w - 16, h - 5 - i);
        cairo_line_to(c, 2 + i, h - 5 - i);
        cairo_close_path(c);
    };
    shape(0);
    p.down(3, h - 5, on ? Run{0xFFD985, 0xE2952C, 0x9E5216} : Run{0x4E667A, 0x2C4152, 0x192733});
    shape(3.4);
    p.line(on ? Colour(0xFFF2C8, .55) : Colour(0x8FB0C8, .25), 1);
    p.metal([&] { shape(0); }, 2, h - 4, 2.2, on ? brass : Run{0xD9C08A, 0xA3803F, 0x74531F, 0x4A3212, 0x120B05});
    const Picture out = p.picture();
    return o.text("side") == "left" ? mirrored(out) : out;
}

Picture closeButton(const Order& o) {
    const double s = o.w, m = s / 2, k = s * .15;
    Canvas p(o.w, o.h);
    cairo_t* c = p.c();
    p.disc(m, m + 1.5, m - 3);
    p.flat(Colour(0x000000, .5));
    p.disc(m, m, m - 5);
    p.glow(m - 5, m - 8, 2, m, {0xFF8A66, 0xC83220, 0x7A120C});
    p.metal([&] { p.disc(m, m, m - 6); }, 4, s - 4, s * .066);
    cairo_set_line_cap(c, CAIRO_LINE_CAP_ROUND);
    for (auto [colour, width] : {std::pair{Colour(0x4A0C06), s * .15}, std::pair{ivory, s * .09}}) {
        cairo_move_to(c, m - k, m - k);
        cairo_line_to(c, m + k, m + k);
        cairo_move_to(c, m + k, m - k);
        cairo_line_to(c, m - k, m + k);
        p.line(colour, width);
    }
    return p.picture();
}

constexpr double kSignUp = .07;  // of the size: makes room for a caption

// On a band at the foot of a round button.
void addCaption(Picture& button, const std::string& caption) {
    if (caption.empty()) return;
    const double s = button.w;
    const int band = int(s * .29);
    over(button, fadingPlate(button.w, band, .85), 0, button.w - band - 1);
    Canvas name(button.w, button.w);
    const double letters = std::min(s * .185, s * .92 / std::max<double>(1, Canvas::lettersWidth(caption, 1)));
    name.letters(caption, s / 2, s - band / 2.0 - 1, {.size = letters});
    over(button, name.picture(), 0, 0);
}

// The large button of the lower right corner: red enamel, four blue stones.
Picture navigation(const Order& o) {
    const double s = o.w, m = s / 2, r = m - s * .078;
    Canvas p(o.w, o.h);
    p.disc(m, m + 3, m - 5);
    p.flat(Colour(0x000000, .5));
    p.disc(m, m, m - 7);
    p.glow(m - s * .09, m - s * .19, 3, m * 1.1, {0xFF9A6A, 0xC23A22, 0x6E140C, 0x3A0805});
    p.metal([&] { p.disc(m, m, r); }, 4, s - 4, s * .069);
    for (int k = 0; k < 4; k++) {
        const double t = k * kPi / 2 + kPi / 4;
        p.bead(m + r * std::cos(t), m + r * std::sin(t), s * .052, {0xC8F0FF, 0x3C92D8, 0x123A6E});
    }
    p.disc(m, m, r - s * .069);
    p.line(Colour(0x000000, .5), 1.2);
    Picture out = p.picture();
    const std::string caption = o.text("caption");
    put(out, emblem(o.text("icon"), int(s * .53)), m, m - (caption.empty() ? 0 : s * kSignUp));
    addCaption(out, caption);
    return out;
}

Picture roundSign(const Order& o) {
    const double s = o.w, m = s / 2, k = s * .24, w = s * .12;
    const Run& t = enamel(o.text("tone", "green"));
    Canvas p(o.w, o.h);
    p.disc(m, m + 1, m - 1.5);
    p.flat(Colour(0x000000, .4));
    p.disc(m, m, m - 3);
    p.glow(m - s * .12, m - s * .18, 1, m, {t[0], t[1], t[2]});
    p.metal([&] { p.disc(m, m, m - 3); }, 2, s - 2, 2.2);
    cairo_rectangle(p.c(), m - k, m - w / 2, 2 * k, w);
    if (o.text("sign", "+") == "+") cairo_rectangle(p.c(), m - w / 2, m - k, w, 2 * k);
    p.flat(0xFFFFFF);
    return p.picture();
}

Picture arrow(const Order& o) {
    const double w = o.w, h = o.h;
    Canvas p(o.w, o.h);
    p.polygon({{w * .23, h * .13}, {w * .77, h / 2}, {w * .23, h * .87}, {w * .36, h / 2}});
    p.down(h * .1, h * .9, {brass[0], brass[1], brass[2]}, Canvas::Stay);
    p.line(brass[4], std::min(2.4, w * .06), Canvas::Stay);
    p.down(h * .1, h * .9, {brass[0], brass[1], brass[2]});
    const Picture out = turned(p.picture(), o.num("turn"));
    return o.text("side") == "left" ? mirrored(out) : out;
}

// A three-tone disc with a menu name on a band at its foot.
Picture menuMedal(const Order& o) {
    const Value icons = o.how["icons"];
    Medal m{.icon = o.text("icon", "help"),
            .tone = o.text("tone", "blue"),
            .caption = o.text("caption"),
            .share = o.num("share", .56)};
    if (icons.size() > 0) {  // a long list of ids shares some icons and tones
        const int id = std::max(0, o.parts.size() > 1 ? o.number(0) * 100 + o.number(1) : o.number(0));
        m.icon = icons.at(id % icons.size()).text();
        const Value tones = o.how["tones"];
        if (tones.size() > 0) m.tone = tones.at(id / 100 % tones.size()).text();
    }
    if (o.w == o.h) return medal(m, o.w);
    Picture out(o.w, o.h);
    put(out, medal(m, std::min(o.w, o.h)), o.w / 2.0, o.h / 2.0);
    return out;
}

}  // namespace

Picture medal(const Medal& how, int size) {
    const Run& t = enamel(how.tone);
    const double s = size, m = s / 2, r = m - std::max(2.0, s * .045);
    Canvas p(size, size);
    p.disc(m, m + 1.5, r + 1.5);
    p.flat(Colour(0x000000, .5));
    p.disc(m, m, r);
    p.glow(m, m - r * .45, 2, r * 1.35, t);
    p.metal([&] { p.disc(m, m, r - 1.5); }, 3, s - 3, s * .052);
    p.disc(m, m, r - s * .075);
    p.line(Colour(0x000000, .4), 1);
    Picture out = p.picture();
    const EmblemStyle cream{.run = {0xFFF8E0, 0xF6D283, 0xC98A34}, .edgeWidth = std::min(1.6, s / 36)};
    const bool plain = !how.sign && how.icon.empty();
    const Picture sign = plain || how.sign ? how.sign : emblem(how.icon, int(s * how.share), cream);
    if (!plain) put(out, sign, m, m - (how.caption.empty() ? 0 : s * kSignUp));
    addCaption(out, how.caption);
    return out;
}

Chapter buttonRecipes() {
    return {{"Buttons.cpp"},
            {{"button", button},
             {"tab", tab},
             {"close_button", closeButton},
             {"nav", navigation},
             {"round_sign", roundSign},
             {"arrow", arrow},
             {"medal", menuMedal}}};
}

}  // namespace art
