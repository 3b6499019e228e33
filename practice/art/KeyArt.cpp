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
void dusk(Picture& picture, double from, Colour colour, double strength) {
    const int first = static_cast<int>(picture.h * from);
    for (int y = first; y < picture.h; ++y) {
        const double share = std::pow(static_cast<double>(y - first) / (picture.h - first), 1.2) * strength;
        for (int x = 0; x < picture.w; ++x) {
            std::uint8_t* pixel = picture.at(x, y);
            pixel[0] = static_cast<std::uint8_t>(pixel[0] + (colour.r * 255 - pixel[0]) * share);
            pixel[1] = static_cast<std::uint8_t>(pixel[1] + (colour.g * 255 - pixel[1]) * share);
            pixel[2] = static_cast<std::uint8_t>(pixel[2] + (colour.b * 255 - pixel[2]) * share);
        }
    }
}

void light(Picture& picture, double x, double y, double r, Colour colour, double strength) {
    Canvas canvas(picture.w / 4, picture.h / 4);
    canvas.disc(x / 4, y / 4, r / 4);
    canvas.glow(
        x / 4, y / 4, 0, r / 4,
        {colour.faint(strength), colour.faint(strength * 0.45), colour.faint(strength * 0.12), colour.faint(0)});
    over(picture, fit(canvas.picture(), picture.w, picture.h), 0, 0);
}

// "figures": [portrait, middle x, height, distance 0 to 1, mirrored]
void stand(Picture& out, const Value& row, Colour air, Colour rim) {
    const double high = row.at(2).num(), far = row.at(3).num();
    Picture picture = painted(row.at(0).text(), static_cast<int>(high), 0.22);
    if (!picture)
        picture = drawnKnight(
            static_cast<int>(high * 0.8), static_cast<int>(high), static_cast<unsigned>(row.at(1).num()), far > 0.5);
    if (row.at(4).num()) picture = mirrored(picture);
    if (far > 0)
        haze(
            picture, far * 0.5,
            static_cast<std::uint32_t>(air.r * 255) << 16 | static_cast<std::uint32_t>(air.g * 255) << 8 |
                static_cast<std::uint32_t>(air.b * 255));
    Picture glow = shadowOf(picture, 0, 0, 9, 0.75);  // the light behind them draws a soft rim
    for (std::size_t k = 0; k < glow.px.size(); k += 4)
        glow.px[k] = static_cast<std::uint8_t>(rim.r * 255), glow.px[k + 1] = static_cast<std::uint8_t>(rim.g * 255),
        glow.px[k + 2] = static_cast<std::uint8_t>(rim.b * 255);
    const double x = row.at(1).num(), y = out.h - picture.h / 2.0 + row.at(5).num();
    put(out, glow, x, y, 0.5);
    put(out, picture, x, y);
}

Picture keyArt(const Order& order) {
    Picture out(order.w, order.h);
    const Picture& wide = packaged(order.text("source"));
    if (wide) {
        const double size = std::max(static_cast<double>(order.w) / wide.w, static_cast<double>(order.h) / wide.h) *
                            order.num("zoom", 1);
        const Picture picture = scaled(wide, size);
        over(
            out, picture, (order.w - picture.w) * order.num("across", 0.5),
            (order.h - picture.h) * order.num("down", 0.3));
    } else {
        Canvas sky(order.w, order.h);
        cairo_rectangle(sky.cairo(), 0, 0, order.w, order.h);
        sky.down(0, order.h, {0x4E7AA8, 0xE8C890, 0x4A5A34});
        out = sky.picture();
    }
    const bool undead = order.num("undead") != 0;
    grade(out, {.warm = order.num("warm", 1.6), .colour = order.num("colour", 0.92), .light = order.num("light", 1)});
    const Colour air = order.colour("air", 0xD8C8A8), rim = order.colour("rim", 0xFFDFA0),
                 low = order.colour("low", 0x0C1218);
    if (const Value sun = order.how["sun"]; sun.size() == 3)
        light(out, sun.at(0).num(), sun.at(1).num(), sun.at(2).num(), rim, 0.85);
    const Value solids = order.how["solids"];  // [plan, middle x, middle y, scale, haze]
    for (std::size_t i = 0; i < solids.size(); ++i) {
        const Value thing = solids.at(i);
        Picture picture = solid(thing.at(0).text(), undead, thing.at(3).num());
        haze(
            picture, thing.at(4).num(),
            static_cast<std::uint32_t>(air.r * 255) << 16 | static_cast<std::uint32_t>(air.g * 255) << 8 |
                static_cast<std::uint32_t>(air.b * 255));
        put(out, picture, thing.at(1).num(), thing.at(2).num());
    }
    const Value figures = order.how["figures"];
    for (std::size_t i = 0; i < figures.size(); ++i) stand(out, figures.at(i), air, rim);
    dusk(out, order.num("dusk", 0.72), low, 0.94);
    return out;
}

// Two who will fight, with crossed blades between them; the words of the page stand on these.
Picture duel(const Order& order) {
    const double x = order.w / 2.0, y = order.h / 2.0;
    const Colour fire = 0xE8642C;
    Canvas glow(order.h, order.h);
    glow.disc(y, y, y);
    glow.glow(y, y, 0, y, {fire.faint(0.6), fire.faint(0.34), fire.faint(0.1), fire.faint(0)});
    Picture out(order.w, order.h);
    put(out, fit(glow.picture(), order.w, order.h), x, y);
    put(out,
        emblem(
            "crossed-swords", static_cast<int>(order.h * 0.8),
            {.run = {0xC8D4DE, 0x6E8496, 0x36495A}, .edge = 0x0E161E}),
        x, y, 0.7);
    const Value figures = order.how["figures"];  // [portrait, middle x, height, mirrored]
    for (std::size_t i = 0; i < figures.size(); ++i) {
        const Value row = figures.at(i);
        const Picture picture = painted(row.at(0).text(), static_cast<int>(row.at(2).num()), 0.2);
        put(out, row.at(3).num() ? mirrored(picture) : picture, row.at(1).num(), order.h - picture.h / 2.0);
    }
    return out;
}

// A board for offers; on the picture of a gift pack its treasure shines.
Picture offerBoard(const Order& order) {
    const Colour colour = order.colour("colour", 0x28506F);
    const bool shines = order.num("shines") != 0;
    const double w = order.w, h = order.h, size = std::min(w, h) * 0.74;
    Picture out = ornateBox(order.w, order.h, mixed(colour, 0x0E1620, shines ? 0.35 : 0.62));
    const double x = shines ? w * 0.5 : w * 0.22, y = shines ? h * 0.52 : h * 0.1;
    Canvas glow(order.w, order.h);
    glow.cutRect(8, 8, w - 16, h - 16, 8);
    glow.glow(
        x, y, 0, w * (shines ? 0.55 : 0.75),
        {mixed(colour, 0xFFF0C0, 0.7).faint(shines ? 0.8 : 0.34), colour.faint(0.16), colour.faint(0)});
    over(out, glow.picture(), 0, 0);
    if (!shines) return out;
    put(out, fit(solid("i_gold"), size * 0.7, size * 0.7), w * 0.26, h - size * 0.36);
    put(out, fit(solid(order.text("plan", "i_chest3o")), size, size), w * 0.56, h - size * 0.58);
    return out;
}

}  // namespace

Chapter keyArtRecipes() {
    return {
        {"KeyArt.cpp", "Figures.cpp", "Solids.cpp", "solids"},
        {{"key_art", keyArt}, {"offer_board", offerBoard}, {"duel", duel}}};
}

}  // namespace art
