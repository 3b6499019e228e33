#include "Canvas.h"

#include <cairo-ft.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

namespace art {

namespace {

constexpr int kFiner = 3;
constexpr double kPi = std::numbers::pi;

void addStops(cairo_pattern_t* pattern, const std::vector<Stop>& stops) {
    for (const Stop& stop : stops)
        cairo_pattern_add_color_stop_rgba(pattern, stop.at, stop.colour.r, stop.colour.g, stop.colour.b, stop.colour.a);
}

std::vector<Stop> evenly(const Run& run) {
    std::vector<Stop> stops;
    for (std::size_t i = 0; i < run.size(); ++i)
        stops.push_back({static_cast<double>(i) / std::max<std::size_t>(1, run.size() - 1), run[i]});
    return stops;
}

struct FontFile {
    std::string file;
    int face = 0;
};
FontFile fontFiles[2];

// FreeType faces must not be shared between threads, so each thread opens its own.
struct OpenFont {
    FT_Face ft = nullptr;
    cairo_font_face_t* face = nullptr;
    double middle = 0.38;  // height of the middle of a full character above the baseline, in sizes
};

const OpenFont& font(Face which) {
    thread_local FT_Library library = [] {
        FT_Library l = nullptr;
        FT_Init_FreeType(&l);
        return l;
    }();
    thread_local OpenFont fonts[2];
    OpenFont& font = fonts[static_cast<int>(which)];
    if (!font.face) {
        const FontFile& from = fontFiles[static_cast<int>(which)];
        if (FT_New_Face(library, from.file.c_str(), from.face, &font.ft) == 0) {
            font.face = cairo_ft_font_face_create_for_ft_face(font.ft, FT_LOAD_NO_HINTING);
            if (FT_Load_Char(font.ft, 0x56FD, FT_LOAD_NO_SCALE) == 0) {
                const auto& metrics = font.ft->glyph->metrics;
                font.middle = static_cast<double>(metrics.horiBearingY - metrics.height / 2) / font.ft->units_per_EM;
            }
        } else {
            font.face = cairo_toy_font_face_create("sans", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
        }
    }
    return font;
}

}  // namespace

void useFonts(const std::string& hei, int heiFace, const std::string& kai, int kaiFace) {
    fontFiles[0] = {hei, heiFace};
    fontFiles[1] = {kai, kaiFace};
}

Colour colourOf(std::string_view text) {
    if (text.starts_with('#')) text.remove_prefix(1);
    return Colour(static_cast<std::uint32_t>(std::stoul(std::string(text.empty() ? "0" : text), nullptr, 16)));
}

Colour mixed(Colour a, Colour b, double share) {
    return {a.r + (b.r - a.r) * share, a.g + (b.g - a.g) * share, a.b + (b.b - a.b) * share, a.a + (b.a - a.a) * share};
}

const Run& tone::enamel(std::string_view name) {
    static const std::map<std::string, Run, std::less<>> all = {
        {"gold", {0xFFDF85, 0xEFA630, 0xB9641A, 0x6A300C}},  {"green", {0xB4E86E, 0x4FA83A, 0x24702C, 0x123C16}},
        {"blue", {0xA7CBE0, 0x4A7FA6, 0x284F74, 0x122A42}},  {"red", {0xFF9B78, 0xD2402A, 0x85190F, 0x430806}},
        {"azure", {0xA6DCFF, 0x2F8CF0, 0x1450A8, 0x08203F}}, {"violet", {0xD9A8F0, 0x8A4CB4, 0x512673, 0x270E3C}},
        {"grey", {0xC2C6CA, 0x868D94, 0x565C63, 0x2A2E33}}};
    const auto found = all.find(name);
    return found == all.end() ? all.at("blue") : found->second;
}

Canvas::Canvas(int w, int h)
    : w_(std::max(1, w)),
      h_(std::max(1, h)),
      surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, w_ * kFiner, h_ * kFiner)),
      cairo_(cairo_create(surface_)) {
    cairo_scale(cairo_, kFiner, kFiner);
    cairo_set_line_join(cairo_, CAIRO_LINE_JOIN_ROUND);
}

Canvas::~Canvas() {
    cairo_destroy(cairo_);
    cairo_surface_destroy(surface_);
}

Picture Canvas::picture() const {
    cairo_surface_flush(surface_);
    const unsigned char* data = cairo_image_surface_get_data(surface_);
    const int stride = cairo_image_surface_get_stride(surface_);
    Picture out(w_, h_);
    for (int y = 0; y < h_; ++y)
        for (int x = 0; x < w_; ++x) {
            unsigned sum[4] = {};
            for (int j = 0; j < kFiner; ++j) {
                const unsigned char* fine = data + (y * kFiner + j) * stride + x * kFiner * 4;
                for (int k = 0; k < kFiner * 4; ++k) sum[k & 3] += fine[k];
            }
            if (!sum[3]) continue;
            std::uint8_t* pixel = out.at(x, y);
            for (int i = 0; i < 3; ++i)
                pixel[i] = static_cast<std::uint8_t>(std::min(255u, (sum[2 - i] * 255 + sum[3] / 2) / sum[3]));
            pixel[3] = static_cast<std::uint8_t>((sum[3] + kFiner * kFiner / 2) / (kFiner * kFiner));
        }
    return out;
}

void Canvas::roundRect(double x, double y, double w, double h, double r) {
    r = std::max(0.0, std::min({r, w / 2, h / 2}));
    cairo_new_sub_path(cairo_);
    cairo_arc(cairo_, x + w - r, y + r, r, -kPi / 2, 0);
    cairo_arc(cairo_, x + w - r, y + h - r, r, 0, kPi / 2);
    cairo_arc(cairo_, x + r, y + h - r, r, kPi / 2, kPi);
    cairo_arc(cairo_, x + r, y + r, r, kPi, 1.5 * kPi);
    cairo_close_path(cairo_);
}

void Canvas::cutRect(double x, double y, double w, double h, double corner) {
    polygon(
        {{x + corner, y},
         {x + w - corner, y},
         {x + w, y + corner},
         {x + w, y + h - corner},
         {x + w - corner, y + h},
         {x + corner, y + h},
         {x, y + h - corner},
         {x, y + corner}});
}

void Canvas::disc(double x, double y, double r) { oval(x, y, r, r); }

void Canvas::oval(double x, double y, double rx, double ry) {
    cairo_new_sub_path(cairo_);
    cairo_save(cairo_);
    cairo_translate(cairo_, x, y);
    cairo_scale(cairo_, std::max(1e-3, rx), std::max(1e-3, ry));
    cairo_arc(cairo_, 0, 0, 1, 0, 2 * kPi);
    cairo_restore(cairo_);
    cairo_close_path(cairo_);
}

void Canvas::polygon(std::initializer_list<std::pair<double, double>> points) {
    cairo_new_sub_path(cairo_);
    for (auto [x, y] : points) cairo_line_to(cairo_, x, y);
    cairo_close_path(cairo_);
}

void Canvas::source(cairo_pattern_t* pattern, Keep keep) {
    cairo_set_source(cairo_, pattern);
    cairo_pattern_destroy(pattern);
    keep == Stay ? cairo_fill_preserve(cairo_) : cairo_fill(cairo_);
}

void Canvas::flat(Colour colour, Keep keep) {
    source(cairo_pattern_create_rgba(colour.r, colour.g, colour.b, colour.a), keep);
}

void Canvas::line(Colour colour, double width, Keep keep) {
    cairo_set_source_rgba(cairo_, colour.r, colour.g, colour.b, colour.a);
    cairo_set_line_width(cairo_, width);
    keep == Stay ? cairo_stroke_preserve(cairo_) : cairo_stroke(cairo_);
}

void Canvas::down(double y0, double y1, const Run& run, Keep keep) { down(y0, y1, evenly(run), keep); }

void Canvas::down(double y0, double y1, const std::vector<Stop>& stops, Keep keep) {
    cairo_pattern_t* pattern = cairo_pattern_create_linear(0, y0, 0, y1);
    addStops(pattern, stops);
    source(pattern, keep);
}

void Canvas::across(double x0, double x1, const std::vector<Stop>& stops, Keep keep) {
    cairo_pattern_t* pattern = cairo_pattern_create_linear(x0, 0, x1, 0);
    addStops(pattern, stops);
    source(pattern, keep);
}

void Canvas::glow(double x, double y, double r0, double r1, const Run& run, Keep keep) {
    cairo_pattern_t* pattern = cairo_pattern_create_radial(x, y, r0, x, y, r1);
    addStops(pattern, evenly(run));
    source(pattern, keep);
}

void Canvas::metal(const Path& path, double y0, double y1, double width, const Run& tones) {
    cairo_new_path(cairo_);
    path();
    line(tones[4], width + 2);
    path();
    cairo_pattern_t* pattern = cairo_pattern_create_linear(0, y0, 0, y1);
    addStops(pattern, {{0, tones[0]}, {0.16, tones[1]}, {0.5, tones[2]}, {0.82, tones[3]}, {1, tones[1]}});
    cairo_set_source(cairo_, pattern);
    cairo_pattern_destroy(pattern);
    cairo_set_line_width(cairo_, width);
    cairo_stroke(cairo_);
    path();
    line(tones[0].faint(0.55), std::max(0.5, width * 0.18));
}

void Canvas::bead(double x, double y, double r, const Run& run, Colour rim) {
    disc(x, y, r);
    flat(rim);
    disc(x, y, r * 0.8);
    glow(x - r * 0.25, y - r * 0.3, 0, r, run);
}

void Canvas::letters(const std::string& text, double cx, double cy, const Lettering& how) {
    const OpenFont& f = font(how.face);
    cairo_set_font_face(cairo_, f.face);
    cairo_set_font_size(cairo_, how.size);
    cairo_text_extents_t extents;
    cairo_text_extents(cairo_, text.c_str(), &extents);
    const double y = cy + f.middle * how.size,
                 x = cx - (extents.x_advance > 0 ? extents.x_advance / 2 : extents.width / 2);
    auto path = [&](double dy) {
        cairo_new_path(cairo_);
        cairo_move_to(cairo_, x, y + dy);
        cairo_text_path(cairo_, text.c_str());
    };
    if (how.edgeWidth > 0) {
        path(how.run.empty() ? 0 : 1);
        line(how.edge, 2 * (how.edgeWidth + how.bold));
    }
    path(0);
    const Run run = how.run.empty() ? Run{how.colour, how.colour} : how.run;
    cairo_pattern_t* pattern = cairo_pattern_create_linear(0, cy - how.size * 0.45, 0, cy + how.size * 0.45);
    addStops(pattern, evenly(run));
    cairo_set_source(cairo_, pattern);
    cairo_pattern_destroy(pattern);
    cairo_fill_preserve(cairo_);
    if (how.bold > 0) {
        cairo_set_line_width(cairo_, 2 * how.bold);
        cairo_stroke_preserve(cairo_);
    }
    cairo_new_path(cairo_);
}

double Canvas::lettersWidth(const std::string& text, double size, Face face) {
    Canvas scratch(1, 1);
    cairo_set_font_face(scratch.cairo(), font(face).face);
    cairo_set_font_size(scratch.cairo(), size);
    cairo_text_extents_t extents;
    cairo_text_extents(scratch.cairo(), text.c_str(), &extents);
    return extents.x_advance;
}

void emboss(Picture& picture, const Picture& shape, int step) {
    constexpr double kLight = 0.55, kShade = 0.38;
    auto alpha = [&](int x, int y) { return y < 0 || y >= shape.h ? 0 : static_cast<int>(shape.at(x, y)[3]); };
    Picture relief(picture.w, picture.h);
    for (int y = 0; y < std::min(picture.h, shape.h); ++y)
        for (int x = 0; x < std::min(picture.w, shape.w); ++x) {
            const int here = alpha(x, y), top = std::max(0, here - alpha(x, y - step)),
                      low = std::max(0, here - alpha(x, y + step));
            const double lit = top * kLight, dark = low * kShade;
            std::uint8_t* pixel = relief.at(x, y);
            if (lit >= dark)
                pixel[0] = pixel[1] = pixel[2] = 255;
            else
                pixel[0] = 40, pixel[1] = 16;
            pixel[3] = static_cast<std::uint8_t>(std::max(lit, dark));
        }
    over(picture, relief, 0, 0);
}

}  // namespace art
