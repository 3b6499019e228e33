// Sheets and pictures of skills: shapes of light (Glow.h), spirits (an icon that moves), weapons.
#include <cmath>
#include <stdexcept>

#include "Emblem.h"
#include "Glow.h"
#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

unsigned seedOf(const std::string& name) {
    unsigned n = 7;
    for (char c : name) n = n * 31 + unsigned(c);
    return n % 9973 + 1;
}

// "skill/3040/…" takes the colour of skill 3040 unless the order names one.
std::string colourOfSkill(const Order& o) {
    if (const std::string own = o.text("colour"); !own.empty()) return own;
    const std::size_t slash = o.name.find('/');
    const std::string id = o.name.substr(slash + 1, o.name.find('/', slash + 1) - slash - 1);
    return table("skill_colours")[id].text("holy");
}

Picture moment(const Order& o, float t) {
    const std::string icon = o.text("icon"),
                      shape = o.text(icon.empty() ? "shape" : "under", icon.empty() ? "burst" : "");
    const GlowShape draw = shapeNamed(shape);
    if (!draw && !shape.empty()) throw std::runtime_error("no shape \"" + shape + "\" for " + o.name);
    const int turn = int(o.num("turn"));  // 90: upwards, 180: to the left, 270: downwards
    const bool upright = turn == 90 || turn == 270;
    const Value foot = o.how["foot"];
    Moment m{
        .w = upright ? o.h : o.w, .h = upright ? o.w : o.h, .t = t, .seed = seedOf(o.name), .colour = colourOfSkill(o)};
    if (foot.size() == 2) m.footX = float(foot.at(0).num()), m.footY = float(foot.at(1).num());
    if (shape == "column" || shape == "bolt" || shape == "flame") m.footY = std::max(m.footY, .06f);
    Picture p = draw ? draw(m) : Picture(m.w, m.h);
    if (!icon.empty()) over(p, spirit(m, icon, o.text("moves"), float(o.num("tilt"))), 0, 0);
    if (turn == 180) return mirrored(p);
    if (!upright) return p;
    Picture out(o.w, o.h);
    for (int y = 0; y < o.h; y++)
        for (int x = 0; x < o.w; x++) std::copy_n(p.at(turn == 90 ? o.h - 1 - y : y, x), 4, out.at(x, y));
    return out;
}

std::vector<Picture> effect(const Order& o) {
    std::vector<Picture> frames;
    const int count = int(o.num("frames", 8));
    for (int i = 0; i < count; i++) frames.push_back(moment(o, (float(i) + .5f) / float(count)));
    return frames;
}

// A weapon of light, its point to the right; `turn` as above, 270 = point down.
Picture weapon(const Order& o) {
    const bool down = o.num("turn") == 270, up = o.num("turn") == 90;
    const int w = down || up ? o.h : o.w, h = down || up ? o.w : o.h;
    const Tones& t = tones(colourOfSkill(o));
    const double m = h / 2.0, b = h * .13;
    Canvas p(w, h);
    const std::string kind = o.text("kind", "sword");
    if (hasIcon(kind)) {  // a thing of stone or metal, upright
        const Picture thing = emblem(kind, int((std::min(w, h) - 22) * (o.num("tilt") != 0 ? .8 : 1)),
                                     {.run = {t.white, t.light, t.middle}, .edge = t.dark});
        Picture upright(w, h);  // with room for its light
        put(upright, turned(thing, o.num("tilt"), thing.w / 2.0, thing.h / 2.0), w / 2.0, h / 2.0);
        Picture glow = shadowOf(upright, 0, 0, 8, .9);
        for (std::size_t k = 0; k < glow.px.size(); k += 4)
            for (int i = 0; i < 3; i++) glow.px[k + i] = std::uint8_t(t.light >> (16 - 8 * i) & 255);
        over(glow, upright, 0, 0);
        return glow;
    }
    if (kind == "arrow" || kind == "spear") {
        cairo_rectangle(p.c(), w * .06, m - h * .035, w * .76, h * .07);
        p.down(m - 2, m + 2, {0xD8B078, 0x7E5A34});
        p.polygon({{w * .97, m}, {w * .78, m - b * 1.1}, {w * .83, m}, {w * .78, m + b * 1.1}});
        p.down(m - b, m + b, {0xFFFFFF, t.light, t.middle});
        for (double side : {-1.0, 1.0}) {
            p.polygon({{w * .03, m + side * b * 1.2}, {w * .16, m + side * b * 1.2}, {w * .22, m}, {w * .08, m}});
            p.flat(t.light);
        }
    } else {
        p.polygon({{w * .97, m}, {w * .84, m - b}, {w * .30, m - b}, {w * .30, m + b}, {w * .84, m + b}});
        p.down(m - b, m + b, {0xFFFFFF, t.light, t.white, t.middle}, Canvas::Stay);
        p.line(Colour(t.dark, .8), 1.4);
        p.polygon({{w * .31, m - h * .3},
                   {w * .26, m - h * .34},
                   {w * .24, m},
                   {w * .26, m + h * .34},
                   {w * .31, m + h * .3}});
        p.down(m - h * .3, m + h * .3, {tone::brass[0], tone::brass[2], tone::brass[3]}, Canvas::Stay);
        p.line(tone::brass[4], 1.2);
        p.roundRect(w * .09, m - b * .5, w * .16, b, b * .4);
        p.down(m - b, m + b, {0x8A5A3A, 0x3A2214});
        p.disc(w * .07, m, b * .7);
        p.flat(tone::brass[1]);
    }
    const Picture sharp = p.picture();
    Picture glow = shadowOf(sharp, 0, 0, h * .09, 1.0);
    for (std::size_t k = 0; k < glow.px.size(); k += 4)
        for (int i = 0; i < 3; i++) glow.px[k + i] = std::uint8_t(t.light >> (16 - 8 * i) & 255);
    over(glow, sharp, 0, 0);
    if (!down && !up) return o.num("turn") == 180 ? mirrored(glow) : glow;
    Picture out(o.w, o.h);
    for (int y = 0; y < o.h; y++)
        for (int x = 0; x < o.w; x++)
            std::copy_n(down ? glow.at(y, o.w - 1 - x) : glow.at(o.h - 1 - y, x), 4, out.at(x, y));
    return out;
}

}  // namespace

Chapter effectRecipes() {
    return {{"Effects.cpp", "Emblem.cpp", "Glow.cpp", "Noise.cpp", "Spells.cpp", "Spirits.cpp"},
            {{"effect_still", [](const Order& o) { return moment(o, float(o.num("at", .42))); }}, {"weapon", weapon}},
            {{"effect", effect}}};
}

}  // namespace art
