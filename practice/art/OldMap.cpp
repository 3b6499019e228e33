// The campaign's old map: ink on brown paper.
#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>

#include "Canvas.h"
#include "Glow.h"
#include "Recipes.h"
#include "Store.h"

namespace art {

namespace {

constexpr double kPi = std::numbers::pi;
const Colour kInk = 0x3A2210;

class Land {  // what lies where; level at its right edge, where the mirrored half goes on
public:
    explicit Land(int w) : w_(w) {}
    double height(double x, double y) const {  // 0 sea to 1 mountains
        const double wide = 6 * levelled(x) / w_, down = 6 * y / w_;
        double v = 0.62 * shape_.at(static_cast<float>(wide), static_cast<float>(down)) +
                   0.26 * fine_.at(static_cast<float>(wide * 2), static_cast<float>(down * 2)) +
                   0.12 * rough_.at(static_cast<float>(wide * 6), static_cast<float>(down * 6));
        return v + 0.05;
    }
    double wood(double x, double y) const {
        return wood_.at(static_cast<float>(10 * x / w_), static_cast<float>(10 * y / w_));
    }

private:
    double levelled(double x) const {
        constexpr double kReach = 160;
        const double left = w_ - x;
        return left < kReach ? w_ - (left * left / kReach + kReach) / 2 : x;
    }

    int w_;
    Noise shape_{31, 12}, fine_{32, 24}, rough_{33, 72}, wood_{34, 20};
};
constexpr double kCoast = 0.36;

Picture paper(int w, int h, const Land& land) {
    const Noise stain(41, 16), grain(42, 1800);
    Picture picture(w, h);
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) {
            const float u = 8.0f * x / w, v = 8.0f * y / w;
            const double tone =
                0.76 + 0.34 * stain.clouded(u, v) +
                0.07 * (grain.at(900 * static_cast<float>(x) / w, 900 * static_cast<float>(y) / w) - 0.5);
            const double z = land.height(x, y), sea = std::clamp((kCoast - z) * 40, 0.0, 1.0);
            Colour colour = mixed(0xE0C48E, 0xA9BDAE, sea * 0.85);
            for (double band : {0.0, 0.018, 0.04}) {  // lines along the coast
                const double d = std::abs(z - (kCoast - band)) / (band > 0 ? 0.0016 : 0.0026);
                if (d < 1) colour = mixed(colour, kInk, (1 - d) * (band > 0 ? 0.34 : 0.85));
            }
            const double edge = std::min(y, h - 1 - y), dark = std::pow(std::clamp(1 - edge / 70.0, 0.0, 1.0), 2) * 0.5;
            colour = mixed(colour, 0x3A1E08, dark);
            std::uint8_t* pixel = picture.at(x, y);
            pixel[0] = static_cast<std::uint8_t>(std::min(255.0, colour.r * tone * 255)),
            pixel[1] = static_cast<std::uint8_t>(std::min(255.0, colour.g * tone * 255)),
            pixel[2] = static_cast<std::uint8_t>(std::min(255.0, colour.b * tone * 255)), pixel[3] = 255;
        }
    return picture;
}

void peak(Canvas& canvas, double x, double y, double size, double lean) {
    cairo_t* cairo = canvas.cairo();
    cairo_move_to(cairo, x - size, y);
    cairo_curve_to(
        cairo, x - size * 0.5, y - size * 0.5, x - size * 0.25, y - size * 1.25, x + lean * size, y - size * 1.4);
    cairo_curve_to(cairo, x + size * 0.3, y - size * 0.9, x + size * 0.55, y - size * 0.35, x + size, y);
    canvas.flat(Colour(0xD8B67C, 0.95), Canvas::Stay);
    canvas.line(kInk.faint(0.9), 1.5);
    for (int i = 0; i < 5; ++i) {  // shade on the right side
        const double at = 0.16 + i * 0.17;
        cairo_move_to(cairo, x + lean * size + size * at * 0.75, y - size * (1.34 - at * 1.05));
        cairo_line_to(cairo, x + lean * size + size * at * 0.55 + size * 0.04, y - size * (0.95 - at * 0.9));
        canvas.line(kInk.faint(0.5), 1.1);
    }
}

void tree(Canvas& canvas, double x, double y, double size) {
    canvas.polygon({{x - size * 0.42, y}, {x, y - size * 1.5}, {x + size * 0.42, y}});
    canvas.down(y - size * 1.5, y, {0x7C8A4A, 0x4A5A2C}, Canvas::Stay);
    canvas.line(kInk.faint(0.8), 0.9);
    cairo_rectangle(canvas.cairo(), x - 0.6, y, 1.2, size * 0.3);
    canvas.flat(kInk);
}

void tower(Canvas& canvas, double x, double y, double size) {
    cairo_rectangle(canvas.cairo(), x - size * 0.5, y - size, size, size);
    canvas.flat(0x8E3A22, Canvas::Stay);
    canvas.line(kInk, 1.2);
    for (double side : {-1.0, 1.0}) {
        cairo_rectangle(canvas.cairo(), x + side * size * 0.62 - size * 0.2, y - size * 1.25, size * 0.4, size * 1.25);
        canvas.flat(0xA84A2C, Canvas::Stay);
        canvas.line(kInk, 1.1);
        canvas.polygon(
            {{x + side * size * 0.62 - size * 0.3, y - size * 1.25},
             {x + side * size * 0.62, y - size * 1.8},
             {x + side * size * 0.62 + size * 0.3, y - size * 1.25}});
        canvas.flat(0x4A2418);
    }
}

void compass(Canvas& canvas, double x, double y, double r) {
    for (double size : {1.0, 0.86, 0.3}) {
        canvas.disc(x, y, r * size);
        canvas.line(kInk.faint(0.75), size == 1 ? 2.4 : 1.2);
    }
    for (int i = 0; i < 16; ++i) {
        const double turn = i * kPi / 8, far = r * (i % 4 == 0 ? 1.18 : i % 2 == 0 ? 0.84 : 0.58), w = 0.17;
        for (double side : {-1.0, 1.0}) {
            canvas.polygon(
                {{x, y},
                 {x + far * std::cos(turn), y + far * std::sin(turn)},
                 {x + r * 0.26 * std::cos(turn + side * w * 2), y + r * 0.26 * std::sin(turn + side * w * 2)}});
            canvas.flat(side > 0 ? kInk.faint(0.85) : Colour(0xD8A850, 0.95));
        }
    }
}

// The left half of the map. The client mirrors it: the way crosses the middle level, the compass lies there.
Picture halfMap(int w, int h) {
    const Land land(w);
    Picture out = paper(w, h, land);
    Canvas canvas(w, h);
    constexpr double kCompass = 52;
    const double compassY = h - 112;
    std::mt19937 dice(12);
    auto some = [&](double a, double b) { return a + (b - a) * (dice() >> 8) / (1 << 24); };
    struct Mark {
        double y, x, s;
        int kind;
    };
    std::vector<Mark> marks;
    for (int i = 0; i < 3400; ++i) {
        const Mark mark{some(34, h - 20), some(0, w - 18), 0, 0};
        const double z = land.height(mark.x, mark.y);
        const auto crowded = [&](double room) {
            return std::hypot(mark.x - w, mark.y - compassY) < kCompass + 32 ||
                   std::ranges::any_of(marks, [&](const Mark& other) {
                       return std::abs(other.x - mark.x) < room && std::abs(other.y - mark.y) < room * 0.45;
                   });
        };
        if (z > 0.66 && !crowded(26)) marks.push_back({mark.y, mark.x, some(13, 20) * (1 + (z - 0.66) * 2), 0});
        if (z > kCoast + 0.04 && z < 0.6 && land.wood(mark.x, mark.y) > 0.62 && !crowded(8))
            marks.push_back({mark.y, mark.x, some(8, 11), 1});
        if (z > kCoast + 0.06 && z < 0.58 && land.wood(mark.x, mark.y) < 0.5 && i % 60 == 0 && !crowded(70))
            marks.push_back({mark.y, mark.x, some(9, 13), 2});
    }
    cairo_save(canvas.cairo());  // the way of the campaign, from chapter to chapter
    constexpr double kDots[] = {2.4, 7};
    cairo_set_dash(canvas.cairo(), kDots, 2, 0);
    cairo_set_line_cap(canvas.cairo(), CAIRO_LINE_CAP_ROUND);
    const Value chapters = table("chapters");
    for (std::size_t i = 0; i <= chapters.size(); ++i) {
        const Value from = chapters.at(i == 0 ? 0 : i - 1), to = chapters.at(std::min(i, chapters.size() - 1));
        const double ax = i == 0 ? -60 : from.at(0).num(), bx = i == chapters.size() ? w : to.at(0).num(),
                     ay = h - from.at(1).num(), by = h - to.at(1).num();
        cairo_move_to(canvas.cairo(), ax, ay);
        cairo_curve_to(canvas.cairo(), (ax + bx) / 2, ay, (ax + bx) / 2, by, bx, by);
        canvas.line(Colour(0x7A1E10, 0.85), 3.4);
    }
    cairo_restore(canvas.cairo());
    std::ranges::sort(marks, {}, &Mark::y);
    for (const Mark& mark : marks) {
        if (mark.kind == 0) peak(canvas, mark.x, mark.y, mark.s, std::fmod(mark.s, 1) * 0.3 - 0.15);
        if (mark.kind == 1) tree(canvas, mark.x, mark.y, mark.s);
        if (mark.kind == 2) tower(canvas, mark.x, mark.y, mark.s);
    }
    compass(canvas, w, compassY, kCompass);
    over(out, canvas.picture(), 0, 0);
    return out;
}

// Quarters of the map, two of them; "ember" is the map of the hard campaign.
Picture oldMap(const Order& order) {
    static Store store;
    const bool ember = order.text("tint") == "ember";
    const Picture& half = store.get(ember ? "ember" : "day", [&] {
        Picture picture = halfMap(order.w * 2, order.h);
        if (ember) grade(picture, {.warm = 3.4, .colour = 0.8, .light = 0.58}), haze(picture, 0.16, 0x5A1E10);
        return picture;
    });
    return crop(half, {order.number(1) * order.w, 0, order.w, order.h});
}

}  // namespace

Chapter oldMapRecipes() { return {{"OldMap.cpp", "Glow.cpp", "Noise.cpp"}, {{"old_map", oldMap}}}; }

}  // namespace art
