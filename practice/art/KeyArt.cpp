// Large pictures that open the game: heroes before a landscape, a castle in the distance.
#include <algorithm>
#include <cmath>

#include "Figures.h"
#include "Kit.h"
#include "Recipes.h"
#include "Solids.h"
#include "Store.h"

namespace art {

namespace {

// Mist or dusk that grows towards the lower edge; the cut of the figures vanishes in it.
void dusk(Picture& p, double from, Colour colour, double strength) {
    const int first = int(p.h * from);
    for (int y = first; y < p.h; y++) {
        const double k = std::pow(double(y - first) / (p.h - first), 1.2) * strength;
        for (int x = 0; x < p.w; x++) {
            std::uint8_t* s = p.at(x, y);
            s[0] = std::uint8_t(s[0] + (colour.r * 255 - s[0]) * k);
            s[1] = std::uint8_t(s[1] + (colour.g * 255 - s[1]) * k);
            s[2] = std::uint8_t(s[2] + (colour.b * 255 - s[2]) * k);
        }
    }
}

void light(Picture& p, double x, double y, double r, Colour colour, double strength) {
    Canvas c(p.w / 4, p.h / 4);
    c.disc(x / 4, y / 4, r / 4);
    c.glow(x / 4, y / 4, 0, r / 4,
           {colour.faint(strength), colour.faint(strength * .45), colour.faint(strength * .12), colour.faint(0)});
    over(p, fit(c.picture(), p.w, p.h), 0, 0);
}

// "figures": [portrait, middle x, height, distance 0 to 1, mirrored]
void stand(Picture& out, const Value& row, Colour air, Colour rim) {
    const double high = row.at(2).num(), far = row.at(3).num();
    Picture p = painted(row.at(0).text(), int(high), .22);
    if (!p) p = drawnKnight(int(high * .8), int(high), unsigned(row.at(1).num()), far > .5);
    if (row.at(4).num()) p = mirrored(p);
    if (far > 0)
        haze(p, far * .5,
             std::uint32_t(air.r * 255) << 16 | std::uint32_t(air.g * 255) << 8 | std::uint32_t(air.b * 255));
    Picture glow = shadowOf(p, 0, 0, 9, .75);  // the light behind them draws a soft rim
    for (std::size_t k = 0; k < glow.px.size(); k += 4)
        glow.px[k] = std::uint8_t(rim.r * 255), glow.px[k + 1] = std::uint8_t(rim.g * 255),
        glow.px[k + 2] = std::uint8_t(rim.b * 255);
    const double x = row.at(1).num(), y = out.h - p.h / 2.0 + row.at(5).num();
    put(out, glow, x, y, .5);
    put(out, p, x, y);
}

Picture keyArt(const Order& o) {
    Picture out(o.w, o.h);
    const Picture& wide = packaged(o.text("source"));
    if (wide) {
        const double k = std::max(double(o.w) / wide.w, double(o.h) / wide.h) * o.num("zoom", 1);
        const Picture p = scaled(wide, k);
        over(out, p, (o.w - p.w) * o.num("across", .5), (o.h - p.h) * o.num("down", .3));
    } else {
        Canvas sky(o.w, o.h);
        cairo_rectangle(sky.c(), 0, 0, o.w, o.h);
        sky.down(0, o.h, {0x4E7AA8, 0xE8C890, 0x4A5A34});
        out = sky.picture();
    }
    const bool undead = o.num("undead") != 0;
    grade(out, {.warm = o.num("warm", 1.6), .colour = o.num("colour", .92), .light = o.num("light", 1)});
    const Colour air = o.colour("air", 0xD8C8A8), rim = o.colour("rim", 0xFFDFA0), low = o.colour("low", 0x0C1218);
    if (const Value sun = o.how["sun"]; sun.size() == 3)
        light(out, sun.at(0).num(), sun.at(1).num(), sun.at(2).num(), rim, .85);
    const Value solids = o.how["solids"];  // [plan, middle x, middle y, scale, haze]
    for (std::size_t i = 0; i < solids.size(); i++) {
        const Value s = solids.at(i);
        Picture p = solid(s.at(0).text(), undead, s.at(3).num());
        haze(p, s.at(4).num(),
             std::uint32_t(air.r * 255) << 16 | std::uint32_t(air.g * 255) << 8 | std::uint32_t(air.b * 255));
        put(out, p, s.at(1).num(), s.at(2).num());
    }
    const Value figures = o.how["figures"];
    for (std::size_t i = 0; i < figures.size(); i++) stand(out, figures.at(i), air, rim);
    dusk(out, o.num("dusk", .72), low, .94);
    return out;
}

// Two who will fight, with crossed blades between them; the words of the page stand on these.
Picture duel(const Order& o) {
    const double x = o.w / 2.0, y = o.h / 2.0;
    const Colour fire = 0xE8642C;
    Canvas glow(o.h, o.h);
    glow.disc(y, y, y);
    glow.glow(y, y, 0, y, {fire.faint(.6), fire.faint(.34), fire.faint(.1), fire.faint(0)});
    Picture out(o.w, o.h);
    put(out, fit(glow.picture(), o.w, o.h), x, y);
    put(out, emblem("crossed-swords", int(o.h * .8), {.run = {0xC8D4DE, 0x6E8496, 0x36495A}, .edge = 0x0E161E}), x, y,
        .7);
    const Value figures = o.how["figures"];  // [portrait, middle x, height, mirrored]
    for (std::size_t i = 0; i < figures.size(); i++) {
        const Value row = figures.at(i);
        const Picture p = painted(row.at(0).text(), int(row.at(2).num()), .2);
        put(out, row.at(3).num() ? mirrored(p) : p, row.at(1).num(), o.h - p.h / 2.0);
    }
    return out;
}

// A board for offers; on the picture of a gift pack its treasure shines.
Picture offerBoard(const Order& o) {
    const Colour k = o.colour("colour", 0x28506F);
    const bool shines = o.num("shines") != 0;
    const double w = o.w, h = o.h, size = std::min(w, h) * .74;
    Picture out = ornateBox(o.w, o.h, mixed(k, 0x0E1620, shines ? .35 : .62));
    const double x = shines ? w * .5 : w * .22, y = shines ? h * .52 : h * .1;
    Canvas glow(o.w, o.h);
    glow.cutRect(8, 8, w - 16, h - 16, 8);
    glow.glow(x, y, 0, w * (shines ? .55 : .75),
              {mixed(k, 0xFFF0C0, .7).faint(shines ? .8 : .34), k.faint(.16), k.faint(0)});
    over(out, glow.picture(), 0, 0);
    if (!shines) return out;
    put(out, fit(solid("i_gold"), size * .7, size * .7), w * .26, h - size * .36);
    put(out, fit(solid(o.text("plan", "i_chest3o")), size, size), w * .56, h - size * .58);
    return out;
}

}  // namespace

Chapter keyArtRecipes() {
    return {{"KeyArt.cpp", "Figures.cpp", "Solids.cpp", "solids"},
            {{"key_art", keyArt}, {"offer_board", offerBoard}, {"duel", duel}}};
}

}  // namespace art
