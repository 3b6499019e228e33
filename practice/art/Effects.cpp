// Sheets and pictures of skills: shapes of light (Glow.h), spirits (an icon that moves), weapons.
#include <cmath>
#include <stdexcept>

#include "Emblem.h"
#include "Glow.h"
#include "Kit.h"
#include "Recipes.h"

namespace art {

namespace {

// Turns a name into a number from 1 to 9973, the same for the same name, so an effect keeps its
// seed when it is drawn again. For "a" the sum is 7 * 31 + 97 = 314, which gives 315.
unsigned seedOf(const std::string& name) {
    unsigned seed = 7;
    for (char letter : name) seed = seed * 31 + static_cast<unsigned>(letter);
    return seed % 9973 + 1;
}

// "skill/3040/…" takes the colour of skill 3040 unless the order names one.
std::string colourOfSkill(const Order& order) {
    if (const std::string own = order.text("colour"); !own.empty()) return own;
    const std::size_t slash = order.name.find('/');
    // In "skill/3040/hit" the slashes are at 5 and 10, so 4 letters from 6 on are taken. Without a
    // second slash it is the rest of the name, without any slash the whole name, as npos + 1 wraps
    // to 0.
    const std::string id = order.name.substr(slash + 1, order.name.find('/', slash + 1) - slash - 1);
    return table("skill_colours")[id].text("holy");
}

// Draws the effect at time t as if it ran to the right and turns the finished picture at the end.
// The shapes therefore need not know the direction, and the order's foot refers to the picture
// before turning.
Picture moment(const Order& order, float t) {
    // With an icon the shape is only a layer under it and may be missing; without one it is the
    // main thing and falls back to "burst".
    const std::string icon = order.text("icon"),
                      shape = order.text(icon.empty() ? "shape" : "under", icon.empty() ? "burst" : "");
    const GlowShape draw = shapeNamed(shape);
    if (!draw && !shape.empty()) throw std::runtime_error("no shape \"" + shape + "\" for " + order.name);
    const int turn = static_cast<int>(order.num("turn"));  // 90: upwards, 180: to the left, 270: downwards
    const bool upright = turn == 90 || turn == 270;
    const Value foot = order.how["foot"];
    Moment moment{
        .w = upright ? order.h : order.w,
        .h = upright ? order.w : order.h,
        .t = t,
        .seed =
            static_cast<unsigned>(order.num("seed", seedOf(order.name))),  // one for pictures that follow each other
        .colour = colourOfSkill(order)};
    if (foot.size() == 2)
        moment.footX = static_cast<float>(foot.at(0).num()), moment.footY = static_cast<float>(foot.at(1).num());
    if (shape == "column" || shape == "bolt" || shape == "flame") moment.footY = std::max(moment.footY, 0.06f);
    Picture picture = draw ? draw(moment) : Picture(moment.w, moment.h);
    if (!icon.empty())
        over(picture, spirit(moment, icon, order.text("moves"), static_cast<float>(order.num("tilt"))), 0, 0);
    if (turn == 180) return mirrored(picture);
    if (!upright) return picture;
    Picture out(order.w, order.h);
    // Columns become rows: for 90 the right end of the picture lands in the first row, for 270 in
    // the last. The 4 is the bytes of one pixel.
    for (int y = 0; y < order.h; ++y)
        for (int x = 0; x < order.w; ++x) std::copy_n(picture.at(turn == 90 ? order.h - 1 - y : y, x), 4, out.at(x, y));
    return out;
}

std::vector<Picture> effect(const Order& order) {
    std::vector<Picture> frames;
    const int count = static_cast<int>(order.num("frames", 8));
    // Times are the middles of equal steps: 8 frames give 0.0625, 0.1875 and so on up to 0.9375,
    // so neither 0 nor 1 is drawn.
    for (int i = 0; i < count; ++i) frames.push_back(moment(order, (i + 0.5f) / count));
    return frames;
}

// A weapon of light, its point to the right; `turn` as above, 270 = point down.
Picture weapon(const Order& order) {
    const bool down = order.num("turn") == 270, up = order.num("turn") == 90;
    const int w = down || up ? order.h : order.w, h = down || up ? order.w : order.h;
    const Tones& t = tones(colourOfSkill(order));
    const double middle = h / 2.0, blade = h * 0.13;
    Canvas canvas(w, h);
    const std::string kind = order.text("kind", "sword");
    // While no icon list is read hasIcon is false for each name, so a kind other than arrow or
    // spear ends as the sword below.
    if (hasIcon(kind)) {  // a thing of stone or metal, upright
        // The 22 leaves 11 points on each side, 4 of them the emblem's own air. A tilted thing
        // gets 0.8 of the size so that its corners stay inside: for 128 points 84 instead of 106.
        const Picture thing = emblem(
            kind, static_cast<int>((std::min(w, h) - 22) * (order.num("tilt") != 0 ? 0.8 : 1)),
            {.run = {t.white, t.light, t.middle}, .edge = t.dark});
        Picture upright(w, h);  // with room for its light
        put(upright, turned(thing, order.num("tilt"), thing.w / 2.0, thing.h / 2.0), w / 2.0, h / 2.0);
        Picture glow = shadowOf(upright, 0, 0, 8, 0.9);
        // Only the three colour bytes are replaced and the alpha stays, which turns the soft
        // shadow into a glow of the light tone.
        for (std::size_t k = 0; k < glow.px.size(); k += 4)
            for (int i = 0; i < 3; ++i) glow.px[k + i] = static_cast<std::uint8_t>(t.light >> (16 - 8 * i) & 255);
        over(glow, upright, 0, 0);
        return glow;
    }
    if (kind == "arrow" || kind == "spear") {
        cairo_rectangle(canvas.cairo(), w * 0.06, middle - h * 0.035, w * 0.76, h * 0.07);
        canvas.down(middle - 2, middle + 2, {0xD8B078, 0x7E5A34});
        canvas.polygon(
            {{w * 0.97, middle},
             {w * 0.78, middle - blade * 1.1},
             {w * 0.83, middle},
             {w * 0.78, middle + blade * 1.1}});
        canvas.down(middle - blade, middle + blade, {0xFFFFFF, t.light, t.middle});
        for (double side : {-1.0, 1.0}) {
            canvas.polygon(
                {{w * 0.03, middle + side * blade * 1.2},
                 {w * 0.16, middle + side * blade * 1.2},
                 {w * 0.22, middle},
                 {w * 0.08, middle}});
            canvas.flat(t.light);
        }
    } else {
        canvas.polygon(
            {{w * 0.97, middle},
             {w * 0.84, middle - blade},
             {w * 0.30, middle - blade},
             {w * 0.30, middle + blade},
             {w * 0.84, middle + blade}});
        // Stay keeps the path, so the edge follows the same outline after the fill.
        canvas.down(middle - blade, middle + blade, {0xFFFFFF, t.light, t.white, t.middle}, Canvas::Stay);
        canvas.line(Colour(t.dark, 0.8), 1.4);
        canvas.polygon(
            {{w * 0.31, middle - h * 0.3},
             {w * 0.26, middle - h * 0.34},
             {w * 0.24, middle},
             {w * 0.26, middle + h * 0.34},
             {w * 0.31, middle + h * 0.3}});
        canvas.down(middle - h * 0.3, middle + h * 0.3, {tone::brass[0], tone::brass[2], tone::brass[3]}, Canvas::Stay);
        canvas.line(tone::brass[4], 1.2);
        canvas.roundRect(w * 0.09, middle - blade * 0.5, w * 0.16, blade, blade * 0.4);
        canvas.down(middle - blade, middle + blade, {0x8A5A3A, 0x3A2214});
        canvas.disc(w * 0.07, middle, blade * 0.7);
        canvas.flat(tone::brass[1]);
    }
    const Picture sharp = canvas.picture();
    Picture glow = shadowOf(sharp, 0, 0, h * 0.09, 1.0);
    for (std::size_t k = 0; k < glow.px.size(); k += 4)
        for (int i = 0; i < 3; ++i) glow.px[k + i] = static_cast<std::uint8_t>(t.light >> (16 - 8 * i) & 255);
    over(glow, sharp, 0, 0);
    if (!down && !up) return order.num("turn") == 180 ? mirrored(glow) : glow;
    Picture out(order.w, order.h);
    // Both are quarter turns: the right end of glow, where the point is, lands in the last row for
    // down and in the first for up.
    for (int y = 0; y < order.h; ++y)
        for (int x = 0; x < order.w; ++x)
            std::copy_n(down ? glow.at(y, order.w - 1 - x) : glow.at(order.h - 1 - y, x), 4, out.at(x, y));
    return out;
}

}  // namespace

// A still needs a time, so effect_still passes the one in "at", 0.42 if none is given, while
// effect goes through the whole run.
Chapter effectRecipes() {
    return {
        {"Effects.cpp", "Emblem.cpp", "Glow.cpp", "Noise.cpp", "Spells.cpp", "Spirits.cpp"},
        {{"effect_still", [](const Order& order) { return moment(order, static_cast<float>(order.num("at", 0.42))); }},
         {"weapon", weapon}},
        {{"effect", effect}}};
}

}  // namespace art
