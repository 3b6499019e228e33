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

class Land {  // what lies where; the same after one width
public:
    Land(int w, int h) : w_(w), h_(h) {}
    double height(double x, double y) const {  // 0 sea to 1 mountains
        const double wide = 12 * x / w_, down = 12 * y / w_;
        double v = .62 * shape_.at(float(wide), float(down)) + .26 * fine_.at(float(wide * 2), float(down * 2)) +
                   .12 * rough_.at(float(wide * 6), float(down * 6));
        return v + .05;
    }
    double wood(double x, double y) const { return wood_.at(float(20 * x / w_), float(20 * y / w_)); }

private:
    int w_, h_;
    Noise shape_{31, 12}, fine_{32, 24}, rough_{33, 72}, wood_{34, 20};
};
constexpr double kCoast = .36;

Picture paper(int w, int h, const Land& land) {
    const Noise stain(41, 16), grain(42, 1800);
    Picture p(w, h);
    for (int y = 0; y < h; y++)
        for (int x = 0; x < w; x++) {
            const float u = 16.f * float(x) / float(w), v = 16.f * float(y) / float(w);
            const double tone = .76 + .34 * stain.clouded(u, v) +
                                .07 * (grain.at(1800 * float(x) / float(w), 1800 * float(y) / float(w)) - .5);
            const double z = land.height(x, y), sea = std::clamp((kCoast - z) * 40, 0.0, 1.0);
            Colour k = mixed(0xE0C48E, 0xA9BDAE, sea * .85);
            for (double band : {.0, .018, .04}) {  // lines along the coast
                const double d = std::abs(z - (kCoast - band)) / (band > 0 ? .0016 : .0026);
                if (d < 1) k = mixed(k, kInk, (1 - d) * (band > 0 ? .34 : .85));
            }
            const double edge = std::min(y, h - 1 - y), dark = std::pow(std::clamp(1 - edge / 70.0, 0.0, 1.0), 2) * .5;
            k = mixed(k, 0x3A1E08, dark);
            std::uint8_t* s = p.at(x, y);
            s[0] = std::uint8_t(std::min(255.0, k.r * tone * 255)),
            s[1] = std::uint8_t(std::min(255.0, k.g * tone * 255)),
            s[2] = std::uint8_t(std::min(255.0, k.b * tone * 255)), s[3] = 255;
        }
    return p;
}

void peak(Canvas& p, double x, double y, double s, double lean) {
    cairo_t* c = p.c();
    cairo_move_to(c, x - s, y);
    cairo_curve_to(c, x - s * .5, y - s * .5, x - s * .25, y - s * 1.25, x + lean * s, y - s * 1.4);
    cairo_curve_to(c, x + s * .3, y - s * .9, x + s * .55, y - s * .35, x + s, y);
    p.flat(Colour(0xD8B67C, .95), Canvas::Stay);
    p.line(kInk.faint(.9), 1.5);
    for (int i = 0; i < 5; i++) {  // shade on the right side
        const double k = .16 + i * .17;
        cairo_move_to(c, x + lean * s + s * k * .75, y - s * (1.34 - k * 1.05));
        cairo_line_to(c, x + lean * s + s * k * .55 + s * .04, y - s * (.95 - k * .9));
        p.line(kInk.faint(.5), 1.1);
    }
}

void tree(Canvas& p, double x, double y, double s) {
    p.polygon({{x - s * .42, y}, {x, y - s * 1.5}, {x + s * .42, y}});
    p.down(y - s * 1.5, y, {0x7C8A4A, 0x4A5A2C}, Canvas::Stay);
    p.line(kInk.faint(.8), .9);
    cairo_rectangle(p.c(), x - .6, y, 1.2, s * .3);
    p.flat(kInk);
}

void tower(Canvas& p, double x, double y, double s) {
    cairo_rectangle(p.c(), x - s * .5, y - s, s, s);
    p.flat(0x8E3A22, Canvas::Stay);
    p.line(kInk, 1.2);
    for (double side : {-1.0, 1.0}) {
        cairo_rectangle(p.c(), x + side * s * .62 - s * .2, y - s * 1.25, s * .4, s * 1.25);
        p.flat(0xA84A2C, Canvas::Stay);
        p.line(kInk, 1.1);
        p.polygon({{x + side * s * .62 - s * .3, y - s * 1.25},
                   {x + side * s * .62, y - s * 1.8},
                   {x + side * s * .62 + s * .3, y - s * 1.25}});
        p.flat(0x4A2418);
    }
}

void compass(Canvas& p, double x, double y, double r) {
    for (double k : {1.0, .86, .3}) {
        p.disc(x, y, r * k);
        p.line(kInk.faint(.75), k == 1 ? 2.4 : 1.2);
    }
    for (int i = 0; i < 16; i++) {
        const double a = i * kPi / 8, far = r * (i % 4 == 0 ? 1.18 : i % 2 == 0 ? .84 : .58), w = .17;
        for (double side : {-1.0, 1.0}) {
            p.polygon({{x, y},
                       {x + far * std::cos(a), y + far * std::sin(a)},
                       {x + r * .26 * std::cos(a + side * w * 2), y + r * .26 * std::sin(a + side * w * 2)}});
            p.flat(side > 0 ? kInk.faint(.85) : Colour(0xD8A850, .95));
        }
    }
}

Picture wholeMap(int w, int h) {
    const Land land(w, h);
    Picture out = paper(w, h, land);
    Canvas p(w, h);
    std::mt19937 dice(12);
    auto some = [&](double a, double b) { return a + (b - a) * double(dice() >> 8) / double(1 << 24); };
    struct Mark {
        double y, x, s;
        int kind;
    };
    std::vector<Mark> marks;
    for (int i = 0; i < 6800; i++) {
        const Mark m{some(34, h - 20), some(0, w), 0, 0};
        const double z = land.height(m.x, m.y);
        const auto crowded = [&](double room) {
            return std::ranges::any_of(
                marks, [&](const Mark& o) { return std::abs(o.x - m.x) < room && std::abs(o.y - m.y) < room * .45; });
        };
        if (z > .66 && !crowded(26)) marks.push_back({m.y, m.x, some(13, 20) * (1 + (z - .66) * 2), 0});
        if (z > kCoast + .04 && z < .6 && land.wood(m.x, m.y) > .62 && !crowded(8))
            marks.push_back({m.y, m.x, some(8, 11), 1});
        if (z > kCoast + .06 && z < .58 && land.wood(m.x, m.y) < .5 && i % 60 == 0 && !crowded(70))
            marks.push_back({m.y, m.x, some(9, 13), 2});
    }
    const Value chapters = table("chapters");
    const int count = int(chapters.size());
    auto chapter = [&](int n) {  // the way begins and goes on beyond those that are told
        const Value c = chapters.at(std::size_t(std::clamp(n, 0, count - 1)));
        constexpr double kStep = 228, kWinds = 65;
        const int beyond = n < 0 ? n : std::max(0, n - count + 1);
        return std::pair{c.at(0).num() + kStep * beyond, h - c.at(1).num() - (beyond % 2 ? kWinds : 0)};
    };
    cairo_save(p.c());  // the way of the campaign, from chapter to chapter and on
    constexpr double kDots[] = {2.4, 7};
    cairo_set_dash(p.c(), kDots, 2, 0);
    cairo_set_line_cap(p.c(), CAIRO_LINE_CAP_ROUND);
    for (int i = -1; chapter(i).first < w; i++) {
        const auto [ax, ay] = chapter(i);
        const auto [bx, by] = chapter(i + 1);
        cairo_move_to(p.c(), ax, ay);
        cairo_curve_to(p.c(), ax + (bx - ax) * .5, ay, ax + (bx - ax) * .5, by, bx, by);
        p.line(Colour(0x7A1E10, .85), 3.4);
    }
    cairo_restore(p.c());
    std::ranges::sort(marks, {}, &Mark::y);
    for (const Mark& m : marks)
        for (double x : {m.x - w, m.x, m.x + w}) {
            if (x < -40 || x > w + 40) continue;
            if (m.kind == 0) peak(p, x, m.y, m.s, std::fmod(m.s, 1) * .3 - .15);
            if (m.kind == 1) tree(p, x, m.y, m.s);
            if (m.kind == 2) tower(p, x, m.y, m.s);
        }
    double bestX = w * .5, bestY = h * .5, low = 1;  // the compass lies where the sea is widest
    for (int y = 90; y < h - 90; y += 12)
        for (int x = 90; x < w - 90; x += 12) {
            double z = 0;
            for (int k = 0; k < 8; k++)
                z = std::max(z, land.height(x + 60 * std::cos(k * kPi / 4), y + 60 * std::sin(k * kPi / 4)));
            if (z < low) low = z, bestX = x, bestY = y;
        }
    compass(p, bestX, bestY, 52);
    over(out, p.picture(), 0, 0);
    return out;
}

// Quarters of the map; "ember" is the map of the hard campaign.
Picture oldMap(const Order& o) {
    static Store store;
    const bool ember = o.text("tint") == "ember";
    const Picture& all = store.get(ember ? "ember" : "day", [&] {
        Picture p = wholeMap(o.w * 4, o.h);
        if (ember) grade(p, {.warm = 3.4, .colour = .8, .light = .58}), haze(p, .16, 0x5A1E10);
        return p;
    });
    return crop(all, {o.number(1) * o.w, 0, o.w, o.h});
}

}  // namespace

Chapter oldMapRecipes() { return {{"OldMap.cpp", "Glow.cpp", "Noise.cpp"}, {{"old_map", oldMap}}}; }

}  // namespace art
