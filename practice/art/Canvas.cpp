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

void addStops(cairo_pattern_t* g, const std::vector<Stop>& stops) {
    for (const Stop& s : stops)
        cairo_pattern_add_color_stop_rgba(g, s.at, s.colour.r, s.colour.g, s.colour.b, s.colour.a);
}

std::vector<Stop> evenly(const Run& run) {
    std::vector<Stop> stops;
    for (std::size_t i = 0; i < run.size(); i++)
        stops.push_back({double(i) / std::max<std::size_t>(1, run.size() - 1), run[i]});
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
    double middle = .38;  // height of the middle of a full character above the baseline, in sizes
};

const OpenFont& font(Face which) {
    thread_local FT_Library library = [] {
        FT_Library l = nullptr;
        FT_Init_FreeType(&l);
        return l;
    }();
    thread_local OpenFont fonts[2];
    OpenFont& f = fonts[int(which)];
    if (!f.face) {
        const FontFile& from = fontFiles[int(which)];
        if (FT_New_Face(library, from.file.c_str(), from.face, &f.ft) == 0) {
            f.face = cairo_ft_font_face_create_for_ft_face(f.ft, FT_LOAD_NO_HINTING);
            if (FT_Load_Char(f.ft, 0x56FD, FT_LOAD_NO_SCALE) == 0) {
                const auto& m = f.ft->glyph->metrics;
                f.middle = double(m.horiBearingY - m.height / 2) / f.ft->units_per_EM;
            }
        } else {
            f.face = cairo_toy_font_face_create("sans", CAIRO_FONT_SLANT_NORMAL, CAIRO_FONT_WEIGHT_BOLD);
        }
    }
    return f;
}

}  // namespace

void useFonts(const std::string& hei, int heiFace, const std::string& kai, int kaiFace) {
    fontFiles[0] = {hei, heiFace};
    fontFiles[1] = {kai, kaiFace};
}

Colour colourOf(std::string_view text) {
    if (text.starts_with('#')) text.remove_prefix(1);
    return Colour(std::uint32_t(std::stoul(std::string(text.empty() ? "0" : text), nullptr, 16)));
}

Colour mixed(Colour a, Colour b, double k) {
    return {a.r + (b.r - a.r) * k, a.g + (b.g - a.g) * k, a.b + (b.b - a.b) * k, a.a + (b.a - a.a) * k};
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
      c_(cairo_create(surface_)) {
    cairo_scale(c_, kFiner, kFiner);
    cairo_set_line_join(c_, CAIRO_LINE_JOIN_ROUND);
}

Canvas::~Canvas() {
    cairo_destroy(c_);
    cairo_surface_destroy(surface_);
}

Picture Canvas::picture() const {
    cairo_surface_flush(surface_);
    const unsigned char* data = cairo_image_surface_get_data(surface_);
    const int stride = cairo_image_surface_get_stride(surface_);
    Picture out(w_, h_);
    for (int y = 0; y < h_; y++)
        for (int x = 0; x < w_; x++) {
            unsigned sum[4] = {};
            for (int j = 0; j < kFiner; j++) {
                const unsigned char* s = data + (y * kFiner + j) * stride + x * kFiner * 4;
                for (int k = 0; k < kFiner * 4; k++) sum[k & 3] += s[k];
            }
            if (!sum[3]) continue;
            std::uint8_t* o = out.at(x, y);
            for (int i = 0; i < 3; i++) o[i] = std::uint8_t(std::min(255u, (sum[2 - i] * 255 + sum[3] / 2) / sum[3]));
            o[3] = std::uint8_t((sum[3] + kFiner * kFiner / 2) / (kFiner * kFiner));
        }
    return out;
}

void Canvas::roundRect(double x, double y, double w, double h, double r) {
    r = std::max(0.0, std::min({r, w / 2, h / 2}));
    cairo_new_sub_path(c_);
    cairo_arc(c_, x + w - r, y + r, r, -kPi / 2, 0);
    cairo_arc(c_, x + w - r, y + h - r, r, 0, kPi / 2);
    cairo_arc(c_, x + r, y + h - r, r, kPi / 2, kPi);
    cairo_arc(c_, x + r, y + r, r, kPi, 1.5 * kPi);
    cairo_close_path(c_);
}

void Canvas::cutRect(double x, double y, double w, double h, double k) {
    polygon({{x + k, y},
             {x + w - k, y},
             {x + w, y + k},
             {x + w, y + h - k},
             {x + w - k, y + h},
             {x + k, y + h},
             {x, y + h - k},
             {x, y + k}});
}

void Canvas::disc(double x, double y, double r) { oval(x, y, r, r); }

void Canvas::oval(double x, double y, double rx, double ry) {
    cairo_new_sub_path(c_);
    cairo_save(c_);
    cairo_translate(c_, x, y);
    cairo_scale(c_, std::max(1e-3, rx), std::max(1e-3, ry));
    cairo_arc(c_, 0, 0, 1, 0, 2 * kPi);
    cairo_restore(c_);
    cairo_close_path(c_);
}

void Canvas::polygon(std::initializer_list<std::pair<double, double>> points) {
    cairo_new_sub_path(c_);
    for (auto [x, y] : points) cairo_line_to(c_, x, y);
    cairo_close_path(c_);
}

void Canvas::source(cairo_pattern_t* pattern, Keep keep) {
    cairo_set_source(c_, pattern);
    cairo_pattern_destroy(pattern);
    keep == Stay ? cairo_fill_preserve(c_) : cairo_fill(c_);
}

void Canvas::flat(Colour k, Keep keep) { source(cairo_pattern_create_rgba(k.r, k.g, k.b, k.a), keep); }

void Canvas::line(Colour k, double width, Keep keep) {
    cairo_set_source_rgba(c_, k.r, k.g, k.b, k.a);
    cairo_set_line_width(c_, width);
    keep == Stay ? cairo_stroke_preserve(c_) : cairo_stroke(c_);
}

void Canvas::down(double y0, double y1, const Run& run, Keep keep) { down(y0, y1, evenly(run), keep); }

void Canvas::down(double y0, double y1, const std::vector<Stop>& stops, Keep keep) {
    cairo_pattern_t* g = cairo_pattern_create_linear(0, y0, 0, y1);
    addStops(g, stops);
    source(g, keep);
}

void Canvas::across(double x0, double x1, const std::vector<Stop>& stops, Keep keep) {
    cairo_pattern_t* g = cairo_pattern_create_linear(x0, 0, x1, 0);
    addStops(g, stops);
    source(g, keep);
}

void Canvas::glow(double x, double y, double r0, double r1, const Run& run, Keep keep) {
    cairo_pattern_t* g = cairo_pattern_create_radial(x, y, r0, x, y, r1);
    addStops(g, evenly(run));
    source(g, keep);
}

void Canvas::metal(const Path& path, double y0, double y1, double width, const Run& t) {
    cairo_new_path(c_);
    path();
    line(t[4], width + 2);
    path();
    cairo_pattern_t* g = cairo_pattern_create_linear(0, y0, 0, y1);
    addStops(g, {{0, t[0]}, {.16, t[1]}, {.5, t[2]}, {.82, t[3]}, {1, t[1]}});
    cairo_set_source(c_, g);
    cairo_pattern_destroy(g);
    cairo_set_line_width(c_, width);
    cairo_stroke(c_);
    path();
    line(t[0].faint(.55), std::max(.5, width * .18));
}

void Canvas::bead(double x, double y, double r, const Run& run, Colour rim) {
    disc(x, y, r);
    flat(rim);
    disc(x, y, r * .8);
    glow(x - r * .25, y - r * .3, 0, r, run);
}

void Canvas::letters(const std::string& text, double cx, double cy, const Lettering& how) {
    const OpenFont& f = font(how.face);
    cairo_set_font_face(c_, f.face);
    cairo_set_font_size(c_, how.size);
    cairo_text_extents_t e;
    cairo_text_extents(c_, text.c_str(), &e);
    const double y = cy + f.middle * how.size, x = cx - (e.x_advance > 0 ? e.x_advance / 2 : e.width / 2);
    auto path = [&](double dy) {
        cairo_new_path(c_);
        cairo_move_to(c_, x, y + dy);
        cairo_text_path(c_, text.c_str());
    };
    if (how.edgeWidth > 0) {
        path(how.run.empty() ? 0 : 1);
        line(how.edge, 2 * (how.edgeWidth + how.bold));
    }
    path(0);
    const Run run = how.run.empty() ? Run{how.colour, how.colour} : how.run;
    cairo_pattern_t* g = cairo_pattern_create_linear(0, cy - how.size * .45, 0, cy + how.size * .45);
    addStops(g, evenly(run));
    cairo_set_source(c_, g);
    cairo_pattern_destroy(g);
    cairo_fill_preserve(c_);
    if (how.bold > 0) {
        cairo_set_line_width(c_, 2 * how.bold);
        cairo_stroke_preserve(c_);
    }
    cairo_new_path(c_);
}

double Canvas::lettersWidth(const std::string& text, double size, Face face) {
    Canvas scratch(1, 1);
    cairo_set_font_face(scratch.c(), font(face).face);
    cairo_set_font_size(scratch.c(), size);
    cairo_text_extents_t e;
    cairo_text_extents(scratch.c(), text.c_str(), &e);
    return e.x_advance;
}

void emboss(Picture& p, const Picture& shape, int step, double light, double shade) {
    auto alpha = [&](int x, int y) { return y < 0 || y >= shape.h ? 0 : int(shape.at(x, y)[3]); };
    Picture relief(p.w, p.h);
    for (int y = 0; y < std::min(p.h, shape.h); y++)
        for (int x = 0; x < std::min(p.w, shape.w); x++) {
            const int here = alpha(x, y), top = std::max(0, here - alpha(x, y - step)),
                      low = std::max(0, here - alpha(x, y + step));
            const double a = top * light, b = low * shade;
            std::uint8_t* o = relief.at(x, y);
            if (a >= b)
                o[0] = o[1] = o[2] = 255;
            else
                o[0] = 40, o[1] = 16;
            o[3] = std::uint8_t(std::max(a, b));
        }
    over(p, relief, 0, 0);
}

}  // namespace art
