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
        {"violet", {{0xF8E8FF, 0xB86AF0}, 0x1E0630}}, {"ink", {{0x4A3018, 0x2A1608}, Colour(0xFFFFFF, .0)}}};
    const auto found = all.find(name);
    return found == all.end() ? all.at("gold") : found->second;
}

std::vector<std::string> characters(const std::string& text) {
    std::vector<std::string> out;
    for (char c : text) {
        if ((c & 0xC0) != 0x80) out.emplace_back();
        out.back() += c;
    }
    return out;
}

// Digit strips: equal cells side by side, "0" first unless told otherwise.
Picture digits(const Order& o) {
    const Ink& k = ink(o.text("run", "gold"));
    const auto chars = characters(o.text("chars", o.text("value", "0123456789")));
    const double w = double(o.w) / chars.size(), h = o.h;
    Canvas p(o.w, o.h);
    for (std::size_t i = 0; i < chars.size(); i++) {
        const double size = o.num("letters", std::min(h * 1.12, w * 1.5));
        p.letters(chars[i], w * (i + .5), h / 2,
                  {.size = size,
                   .run = k.run,
                   .edge = k.edge,
                   .edgeWidth = o.num("edge", h < 16   ? .8
                                              : h < 24 ? 1.2
                                                       : 1.8)});
    }
    return p.picture();
}

Picture wordOrder(const Order& o) {
    return word(o.text("text", o.text("value")), o.w, o.h, o.text("run", "gold"),
                o.text("face") == "hei" ? Face::Hei : Face::Kai, o.num("letters"));
}

// The name of the game over crossed swords.
Picture logo(const Order& o) {
    const double w = o.w, h = o.h;
    Picture out(o.w, o.h);
    put(out,
        emblem("crossed-swords", int(h * .94),
               {.run = {0xE8F0F6, 0x93A9BB, 0x4A6072}, .edge = 0x0E161E, .edgeWidth = 3}),
        w / 2, h / 2);
    Canvas band(o.w, o.h);
    cairo_rectangle(band.c(), 0, h * .30, w, h * .48);
    band.across(0, w,
                {{0, Colour(0x3A0A06, 0)},
                 {.16, Colour(0x6E1D14, .9)},
                 {.5, Colour(0x8E2A1C, .95)},
                 {.84, Colour(0x6E1D14, .9)},
                 {1, Colour(0x3A0A06, 0)}});
    for (double y : {h * .30, h * .78 - 2}) {
        cairo_rectangle(band.c(), 0, y, w, 2);
        band.across(
            0, w,
            {{0, tone::brass[1].faint(0)}, {.25, tone::brass[1]}, {.75, tone::brass[1]}, {1, tone::brass[1].faint(0)}});
    }
    over(out, band.picture(), 0, 0);
    put(out, word(o.text("text"), o.w, o.h, "gold", Face::Kai, h * .50), w / 2, h * .54);
    return out;
}

Picture qualityWord(const Order& o) {
    const double w = o.w, h = o.h;
    const int q = std::clamp(o.number(0), 0, 5);
    const Colour k = tone::quality[q];
    Canvas p(o.w, o.h);
    p.cutRect(3, 4, w - 6, h - 8, h * .26);
    p.down(4, h - 4, {mixed(k, 0x000000, .25), mixed(k, 0x000000, .72)});
    p.metal([&] { p.cutRect(4, 5, w - 8, h - 10, h * .24); }, 3, h - 3, 2);
    p.letters(o.how["words"].at(std::size_t(q)).text(), w / 2, h / 2, {.size = h * .5, .edge = mixed(k, 0x000000, .8)});
    return p.picture();
}

// Faces 1 to 16: eight pairs of eyes and four mouths, paired by hand so that every face says something else.
enum Eyes { Open, Smile, Wink, Angry, Sad, Hearts, Dizzy, Asleep };
enum Mouth { Grin, Flat, Round, Down, Tongue };
constexpr std::pair<Eyes, Mouth> kFaces[16] = {{Smile, Grin},  {Open, Grin},   {Wink, Grin},   {Hearts, Grin},
                                               {Open, Flat},   {Open, Round},  {Sad, Down},    {Angry, Down},
                                               {Dizzy, Round}, {Asleep, Flat}, {Wink, Tongue}, {Smile, Tongue},
                                               {Angry, Flat},  {Sad, Round},   {Smile, Round}, {Dizzy, Down}};

Picture smiley(int n, int size) {
    constexpr double kPi = std::numbers::pi;
    const double m = 40;
    const auto [eyes, mouth] = kFaces[std::clamp(n - 1, 0, 15)];
    Canvas p(size, size);
    cairo_t* c = p.c();
    cairo_scale(c, size / 80.0, size / 80.0);
    cairo_set_line_cap(c, CAIRO_LINE_CAP_ROUND);
    const Colour brown = 0x4A2408;
    p.disc(m, m + 2, 36);
    p.flat(Colour(0x000000, .35));
    p.disc(m, m, 35);
    p.glow(30, 22, 3, 46, {0xFFF6B0, 0xFFCB38, 0xE0861A}, Canvas::Stay);
    p.line(0x7A3E0A, 2);
    p.oval(31, 17, 13, 6);
    p.flat(Colour(0xFFFFFF, .4));
    for (int i : {0, 1}) {
        const double x = m + (i ? 14 : -14), y = 33, d = i ? -1 : 1;
        if (eyes == Hearts) {
            cairo_move_to(c, x, y + 9);
            cairo_curve_to(c, x - 16, y - 3, x - 5, y - 12, x, y - 4);
            cairo_curve_to(c, x + 5, y - 12, x + 16, y - 3, x, y + 9);
            p.flat(0xE0301E);
        } else if (eyes == Smile || (eyes == Wink && i)) {
            cairo_arc(c, x, y + 4, 7, kPi * 1.1, kPi * 1.9);
            p.line(brown, 3.6);
        } else if (eyes == Asleep) {
            cairo_arc(c, x, y - 4, 7, .3, kPi - .3);
            p.line(brown, 3.4);
        } else if (eyes == Dizzy) {
            for (int k : {-1, 1}) {
                cairo_move_to(c, x - 5, y - 5 * k);
                cairo_line_to(c, x + 5, y + 5 * k);
                p.line(brown, 3.2);
            }
        } else {
            p.oval(x, y, 5, 6.5);
            p.flat(0x3A1C06);
            p.disc(x - 1.5, y - 2.5, 2);
            p.flat(0xFFFFFF);
            if (eyes == Angry || eyes == Sad) {
                const double k = eyes == Angry ? 3.5 : -3.5;
                cairo_move_to(c, x - 8 * d, y - 11 - k);
                cairo_line_to(c, x + 7 * d, y - 11 + k);
                p.line(brown, 3.4);
            }
        }
    }
    if (eyes == Sad && mouth == Down) {
        cairo_move_to(c, 58, 38);
        cairo_curve_to(c, 66, 50, 62, 56, 58, 56);
        cairo_curve_to(c, 54, 56, 50, 50, 58, 38);
        p.down(38, 56, {0xE0F6FF, 0x4AA8E8});
    }
    switch (mouth) {
        case Grin:
        case Tongue:
            cairo_arc(c, m, 48, 15, .1, kPi - .1);
            cairo_close_path(c);
            p.flat(0x6A1408, Canvas::Stay);
            p.line(brown, 2.4);
            if (mouth == Tongue) {
                p.roundRect(m - 2, 54, 12, 15, 6);
                p.flat(0xF07A6A, Canvas::Stay);
                p.line(0x8A2A1E, 1.6);
            } else {
                cairo_rectangle(c, m - 12, 49, 24, 4.5);
                p.flat(0xFFFFFF);
            }
            break;
        case Round:
            p.oval(m, 56, 6.5, 8);
            p.flat(0x6A1408, Canvas::Stay);
            p.line(brown, 2);
            break;
        case Down:
            cairo_arc(c, m, 64, 11, kPi * 1.15, kPi * 1.85);
            p.line(brown, 3.6);
            break;
        case Flat:
            cairo_move_to(c, m - 10, 56);
            cairo_line_to(c, m + 10, 56);
            p.line(brown, 3.6);
    }
    return p.picture();
}

Picture emoji(const Order& o) {
    const int n = o.number(0);
    if (n <= 16) return smiley(n, o.w);
    const Value icons = o.how["icons"];
    const EmblemStyle dark{
        .run = {0x7A3A10, 0x6A2C0A, 0x4A1C06}, .edge = Colour(0xFFF2B0, .6), .edgeWidth = 1, .drop = false};
    Canvas p(o.w, o.h);
    const double m = o.w / 2.0;
    p.disc(m, m + 2, m - 4);
    p.flat(Colour(0x000000, .35));
    p.disc(m, m, m - 5);
    p.glow(m * .75, m * .55, 3, m * 1.1, {0xFFF3A0, 0xFFC933, 0xE0861A}, Canvas::Stay);
    p.line(0x7A3E0A, 2);
    Picture out = p.picture();
    put(out, emblem(icons.at(std::size_t(n - 17) % icons.size()).text(), int(o.w * .56), dark), m, m);
    return out;
}

}  // namespace

Picture word(const std::string& text, int w, int h, const std::string& run, Face face, double size) {
    const Ink& k = ink(run);
    if (size <= 0) size = std::min(h * .74, w * .92 / std::max(1.0, Canvas::lettersWidth(text, 1, face)));
    Canvas p(w, h);
    p.letters(text, w / 2.0, h / 2.0,
              {.size = size,
               .run = k.run,
               .edge = k.edge,
               .edgeWidth = size < 24   ? 1.4
                            : size < 60 ? 2.2
                                        : 3.2,
               .bold = face == Face::Kai ? size / 50 : 0,
               .face = face});
    Picture out = p.picture();
    if (run == "ink") return out;
    Picture low = shadowOf(out, 0, std::max(1.0, size / 24), std::max(1.0, size / 16), .5);
    over(low, out, 0, 0);
    return low;
}

Chapter wordRecipes() {
    return {{"Words.cpp"},
            {{"digits", digits}, {"word", wordOrder}, {"logo", logo}, {"quality_word", qualityWord}, {"emoji", emoji}}};
}

}  // namespace art
