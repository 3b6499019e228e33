// Draws interface pieces with cairo, three times as large as asked, and averages them down once.
// One light for everything: from above, a little from the left. Brass never is flat yellow.
#pragma once

#include <cairo.h>

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "Picture.h"

namespace art {

struct Colour {
    double r = 0, g = 0, b = 0, a = 1;
    Colour() = default;
    Colour(double red, double green, double blue, double alpha = 1) : r(red), g(green), b(blue), a(alpha) {}
    Colour(std::uint32_t hex, double alpha = 1)  // 0xRRGGBB
        : r((hex >> 16 & 255) / 255.0), g((hex >> 8 & 255) / 255.0), b((hex & 255) / 255.0), a(alpha) {}
    Colour faint(double alpha) const { return {r, g, b, alpha}; }
};
Colour colourOf(std::string_view text);      // "#RRGGBB"
Colour mixed(Colour, Colour, double share);  // share of the second

using Run = std::vector<Colour>;  // a run of tones, spread evenly unless places are given

struct Stop {
    double at;
    Colour colour;
};

namespace tone {
inline const Run night = {0x0C1218, 0x15202A, 0x203040, 0x344B5E, 0x5C7A92};
inline const Run walnut = {0x1D110A, 0x33200F, 0x4E311C, 0x6E4829, 0x94683E};
inline const Run brass = {0xFFF3C4, 0xF2CB6C, 0xC98F38, 0x7E4E1C, 0x3B210D};
inline const Run steel = {0xEAF2F8, 0xA9BCCB, 0x6C8496, 0x3D5262, 0x172430};
inline const Run paper = {0xF3E6C3, 0xE3CF9F, 0xB9985F};
inline const Run quality = {0xD9DDE2, 0x5BC84E, 0x3FC3E8, 0xC763EC, 0xF5B52E, 0xF2503A, 0xFFE9A0};
inline const Colour ivory = 0xFFF6E0, ink = 0x1B0E06;
const Run& enamel(std::string_view name);  // gold, green, blue, red, violet, grey: light, middle, dark, line
}  // namespace tone

enum class Face { Hei, Kai };  // labels; titles and word pictures

struct Lettering {
    double size = 18;
    Colour colour = tone::ivory;
    Run run{};  // top and bottom tone; replaces the colour
    Colour edge = tone::ink;
    double edgeWidth = 2;
    double bold = 0;  // thickens the strokes
    Face face = Face::Hei;
};

class Canvas {
public:
    Canvas(int w, int h);
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    cairo_t* cairo() const { return cairo_; }
    Picture picture() const;
    using Path = std::function<void()>;

    // Paths
    void roundRect(double x, double y, double w, double h, double r);
    void cutRect(double x, double y, double w, double h, double k);  // corners cut off
    void disc(double x, double y, double r);
    void oval(double x, double y, double rx, double ry);
    void polygon(std::initializer_list<std::pair<double, double>>);

    // Paints: they use up the path unless it shall be kept
    enum Keep { Drop, Stay };
    void flat(Colour, Keep = Drop);
    void line(Colour, double width, Keep = Drop);
    void down(double y0, double y1, const Run&, Keep = Drop);
    void down(double y0, double y1, const std::vector<Stop>&, Keep = Drop);
    void across(double x0, double x1, const std::vector<Stop>&, Keep = Drop);
    void glow(double x, double y, double r0, double r1, const Run&, Keep = Drop);
    void metal(const Path&, double y0, double y1, double width, const Run& = tone::brass);  // raised rim
    void bead(double x, double y, double r, const Run&, Colour rim = tone::brass[4]);       // small round stone

    void letters(const std::string& text, double cx, double cy, const Lettering&);  // middle of the text
    static double lettersWidth(const std::string& text, double size, Face = Face::Hei);

private:
    void source(cairo_pattern_t*, Keep);
    int w_, h_;
    cairo_surface_t* surface_;
    cairo_t* cairo_;
};

// Where the two faces come from; set once before anything is drawn.
void useFonts(const std::string& hei, int heiFace, const std::string& kai, int kaiFace);

// Turns a flat shape into a raised one: light along its upper edges, shade along the lower.
void emboss(Picture&, const Picture& shape, int step);

}  // namespace art
