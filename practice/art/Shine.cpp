// Lights that move over the interface: halos around faces, rays behind rewards, pointers, sweeps over buttons.
#include <cmath>
#include <map>
#include <numbers>

#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

constexpr double kPi = std::numbers::pi;

// Light runs around a frame: round or with the corners of a face.
Picture halo(const Order& o, double t) {
    const double w = o.w, h = o.h, edge = o.num("edge", 9), mw = w / 2, mh = h / 2;
    const bool disc = o.text("shape") == "disc";
    const Colour k = o.colour("colour", 0xFFD870);
    Canvas p(o.w, o.h);
    auto outline = [&](double grow) {
        if (disc)
            p.oval(mw, mh, mw - edge + grow, mh - edge + grow);
        else
            p.roundRect(edge - grow, edge - grow, w - 2 * edge + 2 * grow, h - 2 * edge + 2 * grow, 8 + grow);
    };
    const double pulse = .72 + .28 * std::sin(t * 2 * kPi);
    for (int i = 5; i >= 0; i--) {
        outline(0);
        p.line(k.faint(.13 * pulse), 2.0 + i * edge * .3);
    }
    outline(0);
    p.line(mixed(k, 0xFFFFFF, .45).faint(.85), 1.8);
    for (int comet = 0; comet < 2; comet++)
        for (int i = 0; i < 16; i++) {
            const double a = (t + comet * .5 - i * .012) * 2 * kPi;
            double x = std::cos(a), y = std::sin(a);
            if (!disc) {  // onto the square
                const double far = std::max(std::abs(x), std::abs(y));
                x = std::clamp(x / far, -1.0, 1.0), y = std::clamp(y / far, -1.0, 1.0);
            }
            const double r = edge * .62 * (1 - i / 18.0);
            const double px = mw + x * (mw - edge), py = mh + y * (mh - edge);
            p.disc(px, py, r * 1.5);
            p.glow(px, py, 0, r * 1.5,
                   {Colour(0xFFFFFF, .5 * (1 - i / 16.0)), k.faint(.22 * (1 - i / 16.0)), k.faint(0)});
        }
    return p.picture();
}

// Sun rays that turn; the wheel looks the same after one ray.
Picture turningRays(const Order& o, double t) {
    const double mw = o.w / 2.0, mh = o.h / 2.0, reach = std::min(mw, mh);
    const Colour k = o.colour("colour", 0xFFD870);
    Canvas p(o.w, o.h);
    constexpr int n = 10;
    for (int i = 0; i < n; i++)
        for (int kind : {0, 1}) {
            const double a = (i + (kind ? .5 + t : -t)) * 2 * kPi / n, d = kPi / n * (kind ? .34 : .6),
                         far = reach * (kind ? .96 : .84);
            p.polygon({{mw, mh},
                       {mw + far * std::cos(a - d), mh + far * std::sin(a - d)},
                       {mw + far * std::cos(a + d), mh + far * std::sin(a + d)}});
            p.glow(mw, mh, reach * .05, far * .96, {k.faint(.5), k.faint(.2), k.faint(0)});
        }
    p.disc(mw, mh, reach * .6);
    p.glow(mw, mh, 0, reach * .6, {Colour(0xFFF8DC, .55), k.faint(.22), k.faint(0)});
    return p.picture();
}

// Rings that open like on water: here, tap here.
Picture openingRings(const Order& o, double t) {
    const double mw = o.w / 2.0, mh = o.h / 2.0, reach = std::min(mw, mh) - 4,
                 flat = o.num("flat") ? double(o.h) / o.w : 1;
    const Colour k = o.colour("colour", 0xFFD24A);
    Canvas p(o.w, o.h);
    for (int i = 0; i < 3; i++) {
        const double age = std::fmod(t + i / 3.0, 1.0), r = (o.num("flat") ? mw - 4 : reach) * (.25 + .75 * age),
                     a = std::sin(age * kPi);
        p.oval(mw, mh, r, r * flat);
        p.line(k.faint(.35 * a), 7 * (1 - age * .5));
        p.oval(mw, mh, r, r * flat);
        p.line(mixed(k, 0xFFFFFF, .5).faint(.95 * a), 2.4 * (1 - age * .4));
    }
    return p.picture();
}

// A band of light crosses a button or a word; a breath of darkness before it returns.
Picture sweep(const Order& o, double t) {
    const double w = o.w, h = o.h, x = -h + (w + 2 * h) * t * 1.5, inset = o.num("edge", 6);
    const Colour k = o.colour("colour", 0xFFFFFF);
    Canvas p(o.w, o.h), mask(o.w, o.h);
    for (int i = 0; i < 7; i++) {
        const double wide = h * (.08 + .09 * i);
        p.polygon({{x - wide + h * .3, 0}, {x + wide + h * .3, 0}, {x + wide - h * .3, h}, {x - wide - h * .3, h}});
        p.flat(k.faint(.12));
    }
    p.roundRect(inset - 2, inset - 2, w - 2 * inset + 4, h - 2 * inset + 4, 11);
    p.line(mixed(k, 0xFFD24A, .6).faint(.35 + .35 * std::sin(t * 2 * kPi)), 3);
    mask.roundRect(inset - 4, inset - 4, w - 2 * inset + 8, h - 2 * inset + 8, 12);
    mask.flat(0xFFFFFF);
    Picture out = p.picture();
    keepInside(out, mask.picture());
    return out;
}

// A medal over which light passes.
Picture seal(const Order& o, double t) {
    Picture out = medal({.icon = o.text("icon"), .tone = o.text("tone", "violet"), .caption = o.text("caption")}, o.w);
    const double size = o.w, x = size * (2.2 * t - .6);
    Canvas light(o.w, o.w), mask(o.w, o.w);
    for (int i = 0; i < 5; i++) {
        const double wide = size * (.03 + .03 * i);
        light.polygon({{x - wide + size * .2, 0}, {x + wide + size * .2, 0}, {x + wide, size}, {x - wide, size}});
        light.flat(Colour(0xFFFFFF, .1));
    }
    mask.disc(size / 2, size / 2, size * .45);
    mask.flat(0xFFFFFF);
    Picture band = light.picture();
    keepInside(band, mask.picture());
    put(out, band, size / 2, size / 2);
    return out;
}

// Four-pointed stars that flash here and there.
Picture sparkles(const Order& o, double t) {
    const Colour k = o.colour("colour", 0xFFF2B8);
    Canvas p(o.w, o.h);
    const int count = int(o.num("count", 7));
    for (int i = 0; i < count; i++) {
        const double age = std::fmod(t + i * .618, 1.0), a = std::pow(std::sin(age * kPi), 2);
        const double x = o.w * (.14 + .72 * std::fmod(i * .618 + .1, 1.0)),
                     y = o.h * (.16 + .68 * std::fmod(i * .377 + .3, 1.0));
        const double r = std::min(o.w, o.h) * (.09 + .07 * (i % 3)) * a + .1;
        for (double turn : {0.0, kPi / 2}) {
            const double c = std::cos(turn), s = std::sin(turn);
            p.polygon({{x + c * r, y + s * r},
                       {x - s * r * .12, y + c * r * .12},
                       {x - c * r, y - s * r},
                       {x + s * r * .12, y - c * r * .12}});
            p.flat(Colour(0xFFFFFF, .95 * a));
        }
        p.disc(x, y, r * .8);
        p.glow(x, y, 0, r * .8, {k.faint(.8 * a), k.faint(.25 * a), k.faint(0)});
    }
    return p.picture();
}

// Clouds close over the screen and open again when a scene changes. They are drawn small and seen large, so all is
// soft.
Picture curtain(const Order& o, double t) {
    const double shut = o.num("opens") ? 1 - t : t, w = o.w, h = o.h;
    constexpr int kPuffs = 620;
    auto chance = [](int i, int k) {
        const double v = std::sin(i * 12.9898 + k * 78.233) * 43758.5453;
        return v - std::floor(v);
    };
    const double reach = w * (.62 * shut + .02);  // how far the clouds have come from each side
    Canvas p(o.w, o.h);
    const double solid = std::max(0.0, reach - h * .22);  // behind the puffs
    for (double x : {0.0, w - solid}) {
        cairo_rectangle(p.c(), x, 0, solid, h);
        p.flat(0xDDE1EA);
    }
    for (int i = 0; i < kPuffs; i++) {  // from the edges inwards, so that the front lies on top
        const double behind = (1 - double(i) / kPuffs) * w * .62, r = h * (.05 + .10 * chance(i, 1) * chance(i, 4));
        const double x = reach - behind + (chance(i, 2) - .5) * h * .3, y = h * chance(i, 3);
        if (x + r < 0) continue;
        const double px = i % 2 ? w - x : x;
        p.disc(px, y, r);
        p.glow(px - r * .2, y - r * .45, r * .1, r * 1.3,
               {0xFFFEF8, 0xF6EEE2, Colour(0xD6DCE8, .95), Colour(0xB4C0D4, .5)});
    }
    Picture out = blurred(p.picture(), .8);
    if (shut > .98)
        for (std::size_t k = 0; k < out.px.size(); k += 4) out.px[k + 3] = 255;
    return out;
}

std::vector<Picture> shine(const Order& o) {
    static const std::map<std::string, Picture (*)(const Order&, double)> all = {
        {"halo", halo},         {"rays", turningRays}, {"rings", openingRings}, {"sweep", sweep},
        {"sparkles", sparkles}, {"curtain", curtain},  {"seal", seal}};
    const auto draw = all.at(o.text("what"));
    const int count = int(o.num("frames", 12));
    std::vector<Picture> frames;
    for (int i = 0; i < count; i++)
        frames.push_back(draw(o, double(i) / (o.text("what") == "curtain" ? count - 1 : count)));
    return frames;
}

}  // namespace

// One step of the light that runs around a chosen face: "…_00" to "…_12".
Picture glowFrame(const Order& o) { return halo(o, o.number(0) / 13.0); }

// Laid behind a bar that fills, so that it seems to burn.
Picture glowBar(const Order& o) {
    Canvas p(o.w, o.h);
    for (int i = 0; i < 8; i++) {
        p.roundRect(i * 1.6, i * 1.6, o.w - i * 3.2, o.h - i * 3.2, o.h / 2.0);
        p.flat(Colour(0xFFC04A, .09));
    }
    return p.picture();
}

Chapter shineRecipes() {
    return {{"Shine.cpp"}, {{"glow_frame", glowFrame}, {"glow_bar", glowBar}}, {{"shine", shine}}};
}

}  // namespace art
