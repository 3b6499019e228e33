// Words and digits as pictures, and the drawn smileys of the chat.
#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

struct Ink {
    Run run;
    Colour edge;
};

const Ink& ink(const std::string& name) {
    static const std::map<std::string, Ink> all = {
        {"gold", {{0xFFF7D0, 0xF5BE4E}, 0x3A1A06}},   {"white", {{0xFFFFFF, 0xDCE6EE}, 0x14202A}},
        {"level", {{0xFFF0A0, 0xFFB92E}, 0x1B0E06}},  {"cream", {{0xFFFFFF, 0xFFEFCC}, 0x1B0E06}},
        {"hurt", {{0xFFF6B0, 0xFF6A22}, 0x4A0A02}},   {"heal", {{0xF0FFC0, 0x4FD03A}, 0x0C3A08}},
        {"harm", {{0xFFD8C0, 0xF2503A}, 0x3A0804}},   {"steel", {{0xF4F8FC, 0x8FA4B6}, 0x14202A}},
        {"violet", {{0xF8E8FF, 0xB86AF0}, 0x1E0630}}, {"ink", {{0x4A3018, 0x2A1608}, Colour(0xFFFFFF, 0.0)}}};
    const auto found = all.find(name);
    return found == all.end() ? all.at("gold") : found->second;
}

std::vector<std::string> characters(const std::string& text) {
    std::vector<std::string> out;
    for (char letter : text) {
        if ((letter & 0xC0) != 0x80) out.emplace_back();
        out.back() += letter;
    }
    return out;
}

// Digit strips: equal cells side by side, "0" first unless told otherwise.
Picture digits(const Order& order) {
    const Ink& tones = ink(order.text("run", "gold"));
    const auto chars = characters(order.text("chars", order.text("value", "0123456789")));
    const double w = static_cast<double>(order.w) / chars.size(), h = order.h;
    Canvas canvas(order.w, order.h);
    for (std::size_t i = 0; i < chars.size(); ++i) {
        const double size = order.num("letters", std::min(h * 1.12, w * 1.5));
        canvas.letters(
            chars[i], w * (i + 0.5), h / 2,
            {.size = size,
             .run = tones.run,
             .edge = tones.edge,
             .edgeWidth = order.num(
                 "edge", h < 16   ? 0.8
                         : h < 24 ? 1.2
                                  : 1.8)});
    }
    return canvas.picture();
}

Picture wordOrder(const Order& order) {
    const std::string below = order.text("below");  // in small letters
    const int line = below.empty() ? 0 : 30;
    Picture out(order.w, order.h);
    over(
        out,
        word(
            order.text("text", order.text("value")), order.w, order.h - line, order.text("run", "gold"),
            order.text("face") == "hei" ? Face::Hei : Face::Kai, order.num("letters")),
        0, 0);
    if (line > 0) over(out, word(below, order.w, line, "white", Face::Hei, 18), 0, order.h - line);
    return out;
}

// The name of the game over crossed swords.
Picture logo(const Order& order) {
    const double w = order.w, h = order.h;
    Picture out(order.w, order.h);
    put(out,
        emblem(
            "crossed-swords", static_cast<int>(h * 0.94),
            {.run = {0xE8F0F6, 0x93A9BB, 0x4A6072}, .edge = 0x0E161E, .edgeWidth = 3}),
        w / 2, h / 2);
    Canvas band(order.w, order.h);
    cairo_rectangle(band.cairo(), 0, h * 0.30, w, h * 0.48);
    band.across(
        0, w,
        {{0, Colour(0x3A0A06, 0)},
         {0.16, Colour(0x6E1D14, 0.9)},
         {0.5, Colour(0x8E2A1C, 0.95)},
         {0.84, Colour(0x6E1D14, 0.9)},
         {1, Colour(0x3A0A06, 0)}});
    for (double y : {h * 0.30, h * 0.78 - 2}) {
        cairo_rectangle(band.cairo(), 0, y, w, 2);
        band.across(
            0, w,
            {{0, tone::brass[1].faint(0)},
             {0.25, tone::brass[1]},
             {0.75, tone::brass[1]},
             {1, tone::brass[1].faint(0)}});
    }
    over(out, band.picture(), 0, 0);
    put(out, word(order.text("text"), order.w, order.h, "gold", Face::Kai, h * 0.50), w / 2, h * 0.54);
    return out;
}

Picture qualityWord(const Order& order) {
    const double w = order.w, h = order.h;
    const int rank = std::clamp(order.number(0), 0, 5);
    const bool dark = order.text("plate") == "night";
    const Colour colour = tone::quality[rank], plate = dark ? tone::night[3] : colour;
    Canvas canvas(order.w, order.h);
    canvas.cutRect(3, 4, w - 6, h - 8, h * 0.26);
    canvas.down(4, h - 4, {mixed(plate, 0x000000, 0.25), mixed(plate, 0x000000, 0.72)});
    canvas.metal([&] { canvas.cutRect(4, 5, w - 8, h - 10, h * 0.24); }, 3, h - 3, 2);
    canvas.letters(
        order.how["words"].at(static_cast<std::size_t>(rank)).text(), w / 2, h / 2,
        {.size = h * 0.5, .colour = dark ? colour : tone::ivory, .edge = mixed(plate, 0x000000, 0.8)});
    return canvas.picture();
}

// Faces 1 to 16: eight pairs of eyes and four mouths, paired by hand so that every face says something else.
enum Eyes { Open, Smile, Wink, Angry, Sad, Hearts, Dizzy, Asleep };
enum Mouth { Grin, Flat, Round, Down, Tongue };
constexpr std::pair<Eyes, Mouth> kFaces[16] = {{Smile, Grin},  {Open, Grin},   {Wink, Grin},   {Hearts, Grin},
                                               {Open, Flat},   {Open, Round},  {Sad, Down},    {Angry, Down},
                                               {Dizzy, Round}, {Asleep, Flat}, {Wink, Tongue}, {Smile, Tongue},
                                               {Angry, Flat},  {Sad, Round},   {Smile, Round}, {Dizzy, Down}};

Picture smiley(int number, int size) {
    constexpr double kPi = std::numbers::pi;
    const double middle = 40;
    const auto [eyes, mouth] = kFaces[std::clamp(number - 1, 0, 15)];
    Canvas canvas(size, size);
    cairo_t* cairo = canvas.cairo();
    cairo_scale(cairo, size / 80.0, size / 80.0);
    cairo_set_line_cap(cairo, CAIRO_LINE_CAP_ROUND);
    const Colour brown = 0x4A2408;
    canvas.disc(middle, middle + 2, 36);
    canvas.flat(Colour(0x000000, 0.35));
    canvas.disc(middle, middle, 35);
    canvas.glow(30, 22, 3, 46, {0xFFF6B0, 0xFFCB38, 0xE0861A}, Canvas::Stay);
    canvas.line(0x7A3E0A, 2);
    canvas.oval(31, 17, 13, 6);
    canvas.flat(Colour(0xFFFFFF, 0.4));
    for (int i : {0, 1}) {
        const double x = middle + (i ? 14 : -14), y = 33, d = i ? -1 : 1;
        if (eyes == Hearts) {
            cairo_move_to(cairo, x, y + 9);
            cairo_curve_to(cairo, x - 16, y - 3, x - 5, y - 12, x, y - 4);
            cairo_curve_to(cairo, x + 5, y - 12, x + 16, y - 3, x, y + 9);
            canvas.flat(0xE0301E);
        } else if (eyes == Smile || (eyes == Wink && i)) {
            cairo_arc(cairo, x, y + 4, 7, kPi * 1.1, kPi * 1.9);
            canvas.line(brown, 3.6);
        } else if (eyes == Asleep) {
            cairo_arc(cairo, x, y - 4, 7, 0.3, kPi - 0.3);
            canvas.line(brown, 3.4);
        } else if (eyes == Dizzy) {
            for (int side : {-1, 1}) {
                cairo_move_to(cairo, x - 5, y - 5 * side);
                cairo_line_to(cairo, x + 5, y + 5 * side);
                canvas.line(brown, 3.2);
            }
        } else {
            canvas.oval(x, y, 5, 6.5);
            canvas.flat(0x3A1C06);
            canvas.disc(x - 1.5, y - 2.5, 2);
            canvas.flat(0xFFFFFF);
            if (eyes == Angry || eyes == Sad) {
                const double side = eyes == Angry ? 3.5 : -3.5;
                cairo_move_to(cairo, x - 8 * d, y - 11 - side);
                cairo_line_to(cairo, x + 7 * d, y - 11 + side);
                canvas.line(brown, 3.4);
            }
        }
    }
    if (eyes == Sad && mouth == Down) {
        cairo_move_to(cairo, 58, 38);
        cairo_curve_to(cairo, 66, 50, 62, 56, 58, 56);
        cairo_curve_to(cairo, 54, 56, 50, 50, 58, 38);
        canvas.down(38, 56, {0xE0F6FF, 0x4AA8E8});
    }
    switch (mouth) {
        case Grin:
        case Tongue:
            cairo_arc(cairo, middle, 48, 15, 0.1, kPi - 0.1);
            cairo_close_path(cairo);
            canvas.flat(0x6A1408, Canvas::Stay);
            canvas.line(brown, 2.4);
            if (mouth == Tongue) {
                canvas.roundRect(middle - 2, 54, 12, 15, 6);
                canvas.flat(0xF07A6A, Canvas::Stay);
                canvas.line(0x8A2A1E, 1.6);
            } else {
                cairo_rectangle(cairo, middle - 12, 49, 24, 4.5);
                canvas.flat(0xFFFFFF);
            }
            break;
        case Round:
            canvas.oval(middle, 56, 6.5, 8);
            canvas.flat(0x6A1408, Canvas::Stay);
            canvas.line(brown, 2);
            break;
        case Down:
            cairo_arc(cairo, middle, 64, 11, kPi * 1.15, kPi * 1.85);
            canvas.line(brown, 3.6);
            break;
        case Flat:
            cairo_move_to(cairo, middle - 10, 56);
            cairo_line_to(cairo, middle + 10, 56);
            canvas.line(brown, 3.6);
    }
    return canvas.picture();
}

Picture emoji(const Order& order) {
    const int number = order.number(0);
    if (number <= 16) return smiley(number, order.w);
    const Value icons = order.how["icons"];
    const EmblemStyle dark{
        .run = {0x7A3A10, 0x6A2C0A, 0x4A1C06}, .edge = Colour(0xFFF2B0, 0.6), .edgeWidth = 1, .drop = false};
    Canvas canvas(order.w, order.h);
    const double middle = order.w / 2.0;
    canvas.disc(middle, middle + 2, middle - 4);
    canvas.flat(Colour(0x000000, 0.35));
    canvas.disc(middle, middle, middle - 5);
    canvas.glow(middle * 0.75, middle * 0.55, 3, middle * 1.1, {0xFFF3A0, 0xFFC933, 0xE0861A}, Canvas::Stay);
    canvas.line(0x7A3E0A, 2);
    Picture out = canvas.picture();
    put(out,
        emblem(
            icons.at(static_cast<std::size_t>(number - 17) % icons.size()).text(), static_cast<int>(order.w * 0.56),
            dark),
        middle, middle);
    return out;
}

}  // namespace

Picture word(const std::string& text, int w, int h, const std::string& run, Face face, double size) {
    const Ink& tones = ink(run);
    if (size <= 0) size = std::min(h * 0.74, w * 0.92 / std::max(1.0, Canvas::lettersWidth(text, 1, face)));
    Canvas canvas(w, h);
    canvas.letters(
        text, w / 2.0, h / 2.0,
        {.size = size,
         .run = tones.run,
         .edge = tones.edge,
         .edgeWidth = size < 24   ? 1.4
                      : size < 60 ? 2.2
                                  : 3.2,
         .bold = face == Face::Kai ? size / 50 : 0,
         .face = face});
    Picture out = canvas.picture();
    if (run == "ink") return out;
    Picture low = shadowOf(out, 0, std::max(1.0, size / 24), std::max(1.0, size / 16), 0.5);
    over(low, out, 0, 0);
    return low;
}

Chapter wordRecipes() {
    return {
        {"Words.cpp"},
        {{"digits", digits}, {"word", wordOrder}, {"logo", logo}, {"quality_word", qualityWord}, {"emoji", emoji}}};
}

}  // namespace art
