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

Picture button(const Order& order) {
    const double w = order.w, h = order.h, r = 11, low = h - 4;
    const Run& tones = enamel(order.text("tone", "gold"));
    Canvas canvas(order.w, order.h);
    canvas.roundRect(2, 3, w - 4, h - 4, r);
    canvas.flat(Colour(0x000000, 0.45));
    canvas.roundRect(2, 1.5, w - 4, low - 1.5, r);
    canvas.down(1.5, low, std::vector<Stop>{{0, tones[0]}, {0.42, tones[1]}, {1, tones[2]}});
    canvas.roundRect(6, 5, w - 12, (low - 8) * 0.46, r - 4);
    canvas.down(5, 5 + h * 0.42, {Colour(0xFFFFFF, 0.50), Colour(0xFFFFFF, 0.10)});
    canvas.roundRect(5.4, 4.9, w - 10.8, low - 8.3, r - 3);
    canvas.line(tones[3].faint(0.35), 1);
    canvas.metal([&] { canvas.roundRect(3, 2.5, w - 6, low - 3.5, r - 1); }, 0, h, 2.4);
    if (const std::string text = order.text("text"); !text.empty())
        canvas.letters(text, w / 2, h / 2 - 1.5, {.size = std::min(h * 0.46, 38.0), .edge = tones[3]});
    Picture out = canvas.picture();
    if (order.num("pressed")) grade(out, {.light = 0.86});
    return out;
}

// A tongue that stands out of a window's side; the chosen one is gold.
Picture tab(const Order& order) {
    const double w = order.w, h = order.h;
    const bool on = order.num("on") != 0;
    Canvas canvas(order.w, order.h);
    cairo_t* cairo = canvas.cairo();
    auto shape = [&](double i) {
        cairo_new_path(cairo);
        cairo_move_to(cairo, 2 + i, 3 + i);
        cairo_line_to(cairo, w - 16, 3 + i);
        cairo_curve_to(cairo, w - 9, 3 + i, w - 4 - i, 12, w - 3 - i, h / 2);
        cairo_curve_to(cairo, w - 4 - i, h - 14, w - 9, h - 5 - i, w - 16, h - 5 - i);
        cairo_line_to(cairo, 2 + i, h - 5 - i);
        cairo_close_path(cairo);
    };
    shape(0);
    canvas.down(3, h - 5, on ? Run{0xFFD985, 0xE2952C, 0x9E5216} : Run{0x4E667A, 0x2C4152, 0x192733});
    shape(3.4);
    canvas.line(on ? Colour(0xFFF2C8, 0.55) : Colour(0x8FB0C8, 0.25), 1);
    canvas.metal([&] { shape(0); }, 2, h - 4, 2.2, on ? brass : Run{0xD9C08A, 0xA3803F, 0x74531F, 0x4A3212, 0x120B05});
    const Picture out = canvas.picture();
    return order.text("side") == "left" ? mirrored(out) : out;
}

Picture closeButton(const Order& order) {
    const double size = order.w, middle = size / 2, reach = size * 0.15;
    Canvas canvas(order.w, order.h);
    cairo_t* cairo = canvas.cairo();
    canvas.disc(middle, middle + 1.5, middle - 3);
    canvas.flat(Colour(0x000000, 0.5));
    canvas.disc(middle, middle, middle - 5);
    canvas.glow(middle - 5, middle - 8, 2, middle, {0xFF8A66, 0xC83220, 0x7A120C});
    canvas.metal([&] { canvas.disc(middle, middle, middle - 6); }, 4, size - 4, size * 0.066);
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
    for (auto [colour, width] : {std::pair{Colour(0x4A0C06), size * 0.15}, std::pair{ivory, size * 0.09}}) {
        cairo_move_to(cairo, middle - reach, middle - reach);
        cairo_line_to(cairo, middle + reach, middle + reach);
        cairo_move_to(cairo, middle + reach, middle - reach);
        cairo_line_to(cairo, middle - reach, middle + reach);
        canvas.line(colour, width);
    }
    return canvas.picture();
}

constexpr double kSignUp = 0.07;  // of the size: makes room for a caption

// On a band at the foot of a round button.
void addCaption(Picture& button, const std::string& caption) {
    if (caption.empty()) return;
    const double size = button.w;
    const int band = static_cast<int>(size * 0.29);
    over(button, fadingPlate(button.w, band, 0.85), 0, button.w - band - 1);
    Canvas name(button.w, button.w);
    const double letters = std::min(size * 0.185, size * 0.92 / std::max<double>(1, Canvas::lettersWidth(caption, 1)));
    name.letters(caption, size / 2, size - band / 2.0 - 1, {.size = letters});
    over(button, name.picture(), 0, 0);
}

// The large button of the lower right corner: red enamel, four blue stones.
Picture navigation(const Order& order) {
    const double size = order.w, middle = size / 2, r = middle - size * 0.078;
    Canvas canvas(order.w, order.h);
    canvas.disc(middle, middle + 3, middle - 5);
    canvas.flat(Colour(0x000000, 0.5));
    canvas.disc(middle, middle, middle - 7);
    canvas.glow(middle - size * 0.09, middle - size * 0.19, 3, middle * 1.1, {0xFF9A6A, 0xC23A22, 0x6E140C, 0x3A0805});
    canvas.metal([&] { canvas.disc(middle, middle, r); }, 4, size - 4, size * 0.069);
    for (int i = 0; i < 4; ++i) {
        const double turn = i * kPi / 2 + kPi / 4;
        canvas.bead(
            middle + r * std::cos(turn), middle + r * std::sin(turn), size * 0.052, {0xC8F0FF, 0x3C92D8, 0x123A6E});
    }
    canvas.disc(middle, middle, r - size * 0.069);
    canvas.line(Colour(0x000000, 0.5), 1.2);
    Picture out = canvas.picture();
    const std::string caption = order.text("caption");
    put(out, emblem(order.text("icon"), static_cast<int>(size * 0.53)), middle,
        middle - (caption.empty() ? 0 : size * kSignUp));
    addCaption(out, caption);
    return out;
}

Picture roundSign(const Order& order) {
    const double size = order.w, middle = size / 2, reach = size * 0.24, w = size * 0.12;
    const Run& tones = enamel(order.text("tone", "green"));
    Canvas canvas(order.w, order.h);
    canvas.disc(middle, middle + 1, middle - 1.5);
    canvas.flat(Colour(0x000000, 0.4));
    canvas.disc(middle, middle, middle - 3);
    canvas.glow(middle - size * 0.12, middle - size * 0.18, 1, middle, {tones[0], tones[1], tones[2]});
    canvas.metal([&] { canvas.disc(middle, middle, middle - 3); }, 2, size - 2, 2.2);
    cairo_rectangle(canvas.cairo(), middle - reach, middle - w / 2, 2 * reach, w);
    if (order.text("sign", "+") == "+") cairo_rectangle(canvas.cairo(), middle - w / 2, middle - reach, w, 2 * reach);
    canvas.flat(0xFFFFFF);
    return canvas.picture();
}

Picture arrow(const Order& order) {
    const double w = order.w, h = order.h;
    Canvas canvas(order.w, order.h);
    canvas.polygon({{w * 0.23, h * 0.13}, {w * 0.77, h / 2}, {w * 0.23, h * 0.87}, {w * 0.36, h / 2}});
    canvas.down(h * 0.1, h * 0.9, {brass[0], brass[1], brass[2]}, Canvas::Stay);
    canvas.line(brass[4], std::min(2.4, w * 0.06), Canvas::Stay);
    canvas.down(h * 0.1, h * 0.9, {brass[0], brass[1], brass[2]});
    const Picture out = turned(canvas.picture(), order.num("turn"));
    return order.text("side") == "left" ? mirrored(out) : out;
}

// A three-tone disc with a menu name on a band at its foot.
Picture menuMedal(const Order& order) {
    const Value icons = order.how["icons"];
    Medal how{
        .icon = order.text("icon", "help"),
        .tone = order.text("tone", "blue"),
        .caption = order.text("caption"),
        .share = order.num("share", 0.56)};
    if (icons.size() > 0) {  // a long list of ids shares some icons and tones
        const int id = std::max(0, order.parts.size() > 1 ? order.number(0) * 100 + order.number(1) : order.number(0));
        how.icon = icons.at(id % icons.size()).text();
        const Value tones = order.how["tones"];
        if (tones.size() > 0) how.tone = tones.at(id / 100 % tones.size()).text();
    }
    if (order.w == order.h) return medal(how, order.w);
    Picture out(order.w, order.h);
    put(out, medal(how, std::min(order.w, order.h)), order.w / 2.0, order.h / 2.0);
    return out;
}

}  // namespace

Picture medal(const Medal& how, int size) {
    const Run& tones = enamel(how.tone);
    const double middle = size / 2.0, r = middle - std::max(2.0, size * 0.045);
    Canvas canvas(size, size);
    canvas.disc(middle, middle + 1.5, r + 1.5);
    canvas.flat(Colour(0x000000, 0.5));
    canvas.disc(middle, middle, r);
    canvas.glow(middle, middle - r * 0.45, 2, r * 1.35, tones);
    canvas.metal([&] { canvas.disc(middle, middle, r - 1.5); }, 3, size - 3, size * 0.052);
    canvas.disc(middle, middle, r - size * 0.075);
    canvas.line(Colour(0x000000, 0.4), 1);
    Picture out = canvas.picture();
    const EmblemStyle cream{.run = {0xFFF8E0, 0xF6D283, 0xC98A34}, .edgeWidth = std::min(1.6, size / 36.0)};
    const bool plain = !how.sign && how.icon.empty();
    const Picture sign = plain || how.sign ? how.sign : emblem(how.icon, static_cast<int>(size * how.share), cream);
    if (!plain) put(out, sign, middle, middle - (how.caption.empty() ? 0 : size * kSignUp));
    addCaption(out, how.caption);
    return out;
}

Chapter buttonRecipes() {
    return {
        {"Buttons.cpp"},
        {{"button", button},
         {"tab", tab},
         {"close_button", closeButton},
         {"nav", navigation},
         {"round_sign", roundSign},
         {"arrow", arrow},
         {"medal", menuMedal}}};
}

}  // namespace art
