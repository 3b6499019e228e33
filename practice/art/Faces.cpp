// Square faces of heroes, lords, soldiers and things, and the frames in the colours of their quality.
#include <algorithm>
#include <cmath>

#include "Figures.h"
#include "Kit.h"
#include "Recipes.h"
#include "Store.h"

namespace art {

namespace {

int qualityOf(const Order& o) {
    return o.how["q"].present() ? int(o.num("q"))
                                : std::clamp(o.number(o.parts.size() > 1 && o.part(0).size() > 1 ? 1 : 0), 0, 6);
}

// Lays a head into a face of the given size: rounded corners, a soft shadow behind it.
Picture framed(Picture p, int size) {
    const int inner = size * 86 / 94, edge = (size - inner) / 2;
    Canvas mask(inner, inner);
    mask.roundRect(0, 0, inner, inner, 5);
    mask.flat(0xFFFFFF);
    keepInside(p, mask.picture());
    Picture out(size, size);
    over(out, shadowOf(p, 0, 2, 3, .5), edge, edge);
    over(out, p, edge, edge);
    return out;
}

Picture knightFace(int size, unsigned look) {
    const Picture whole = drawnKnight(size * 2, size * 2, look, false);
    return crop(whole, {size / 2, size / 8, size, size});
}

Picture heroFace(const Order& o) {
    const std::string id =
        o.num("shift") ? std::to_string(o.number(0) + int(o.num("shift"))) : o.text("value", o.part(0));
    const Value row = table(o.text("ids", "heroes"))[id];
    const int inner = o.w * 86 / 94;
    Picture p = head(row["portrait"].text(), row["head"], inner);
    if (!p) p = knightFace(inner, unsigned(o.number(0)));
    return framed(std::move(p), o.w);
}

// Monsters have no marked head: it is where their painting is highest.
Picture bossFace(const Order& o) {
    const Value row = table("bosses")[o.part(0)];
    const int inner = o.w * 86 / 94;
    const Picture& whole = packaged(row["portrait"].text());
    if (!whole) return framed(knightFace(inner, unsigned(o.number(0))), o.w);
    const Box ink = inked(whole, 60);
    const Box top = inked(crop(whole, {0, ink.y, whole.w, ink.h / 4}), 60);
    const int side = std::min(ink.w, ink.h) * 6 / 10,
              middle = std::clamp(top.x + top.w / 2, ink.x + side / 2, ink.x + ink.w - side / 2);
    Picture p = fit(crop(whole, {middle - side / 2, ink.y, side, side}), inner, inner);
    sharpen(p, 1, .4);
    return framed(std::move(p), o.w);
}

// Frame around a monster's card, rich as its rank.
Picture bossFrame(const Order& o) {
    const Colour c = tone::quality[std::clamp(o.number(0), 0, 5)];
    const double w = o.w, h = o.h;
    Canvas p(o.w, o.h);
    p.metal([&] { p.cutRect(6, 6, w - 12, h - 12, 14); }, 0, h, 6,
            {mixed(c, 0xFFFFFF, .6), mixed(c, 0xFFFFFF, .2), c, mixed(c, 0x000000, .5), 0x100A06});
    p.cutRect(12, 12, w - 24, h - 24, 11);
    p.line(tone::brass[1].faint(.8), 1.4);
    for (double x : {w * .5, 14.0, w - 14})
        for (double y : {8.0, h - 8})
            p.bead(x, y, x == w * .5 ? 7 : 5, {0xFFFFFF, mixed(c, 0xFFFFFF, .3), mixed(c, 0x000000, .4)});
    return p.picture();
}

Picture unknownFace(const Order& o) {
    Picture out(o.w, o.h);
    const EmblemStyle quiet{.run = {0x6E8AA2, 0x4A6478, 0x33495A}, .edge = 0x0A1016, .edgeWidth = 1.2};
    put(out, emblem("visored-helm", int(o.w * .66), quiet), o.w / 2.0, o.h / 2.0);
    return out;
}

// Soldiers show the upper part of their small figure, doubled.
Picture soldierFace(const Order& o) {
    const Value row = table("soldiers")[o.text("value", o.part(0))];
    Picture p = unit(row["base"].text(), "blue");
    if (!p) return framed(knightFace(o.w * 86 / 94, unsigned(o.number(0))), o.w);
    const Box ink = inked(p, 60);
    const int side = std::max(30, std::min(ink.w, ink.h * 7 / 10)), x = ink.x + ink.w / 2 - side / 2;
    p = fit(twice(twice(crop(p, {x, ink.y - 2, side, side}))), o.w * 82 / 94.0, o.w * 82 / 94.0);
    Picture out(o.w, o.h);
    over(out, shadowOf(p, 0, 3, 2.5, .6), o.w * 6 / 94.0, o.w * 6 / 94.0);
    over(out, p, o.w * 6 / 94.0, o.w * 6 / 94.0);
    return out;
}

// Painted icons stand on black. What is dark and hangs together with the edge becomes clear.
Picture paintedThing(const std::string& path, int size) {
    const Picture& whole = packaged(path);
    if (!whole) return {};
    Picture p = crop(whole, {4, 4, 52, 52});
    constexpr int n = 52;
    std::vector<float> clear(n * n, 0.f);
    std::vector<std::pair<int, int>> open;
    auto visit = [&](int x, int y) {
        if (x < 0 || y < 0 || x >= n || y >= n || clear[y * n + x] > 0) return;
        const std::uint8_t* s = p.at(x, y);
        if (std::max({s[0], s[1], s[2]}) >= 26) return;
        clear[y * n + x] = 1;
        open.emplace_back(x, y);
    };
    for (int i = 0; i < n; i++) visit(i, 0), visit(i, n - 1), visit(0, i), visit(n - 1, i);
    while (!open.empty()) {
        const auto [x, y] = open.back();
        open.pop_back();
        visit(x + 1, y), visit(x - 1, y), visit(x, y + 1), visit(x, y - 1);
    }
    // Thin dark lines stay: only places whose whole neighbourhood is clear melt away.
    for (int y = 0; y < n; y++)
        for (int x = 0; x < n; x++) {
            float around = 0;
            for (int j = -1; j <= 1; j++)
                for (int i = -1; i <= 1; i++)
                    around += clear[std::clamp(y + j, 0, n - 1) * n + std::clamp(x + i, 0, n - 1)];
            const double gone = std::clamp((around - 4) / 4.0, 0.0, 1.0), edge = std::min({x, y, n - 1 - x, n - 1 - y});
            p.at(x, y)[3] = std::uint8_t(255 * (1 - gone) * std::clamp((edge + .5) / 3.5, 0.0, 1.0));
        }
    p = fit(p, size, size);
    sharpen(p, 1.2, .45);
    return p;
}

std::string thingFile(const Order& o) {
    const std::string list = o.text("list");
    const Value rows = table(list);
    const int id = std::max(0, o.number(o.parts.size() - 1));
    if (list == "equipment") {  // "card_3_{kind}{number}"
        int kind = std::atoi(o.name.substr(o.name.rfind('_') + 1).c_str()) / 100 % 10;
        if (kind < 1 || kind > 6) kind = 1;
        const Value row = rows[std::to_string(kind)];
        return row["folder"].text() + "/" + row["files"].at(std::size_t(id) % row["files"].size()).text();
    }
    const std::size_t at = std::size_t(list == "artifacts" ? std::max(0, id - 1) : id);
    return rows["folder"].text() + "/" + rows["files"].at(at % rows["files"].size()).text();
}

Picture thing(const Order& o) {
    const std::string file = thingFile(o);
    Picture p = paintedThing(file + ".png", int(o.w * .97));
    if (!p)
        p = emblem(file.find("bow") != std::string::npos ? "arrow"
                   : file.find("icons/") == 0            ? "shield"
                                                         : "sword",
                   int(o.w * .7));
    Picture out(o.w, o.h);
    put(out, shadowOf(p, 0, 3, 3, .55), o.w / 2.0, o.h / 2.0);
    put(out, p, o.w / 2.0, o.h / 2.0 - 1);
    return out;
}

// A figure that reaches beyond its picture melts at the sides, as painted figures do at the foot.
void meltSides(Picture& p, int width) {
    for (int i = 0; i < width; i++)
        for (int y = 0; y < p.h; y++)
            for (const int x : {i, p.w - 1 - i}) {
                std::uint8_t& a = p.at(x, y)[3];
                a = std::uint8_t(a * i / width);
            }
}

// Large figure: a lord in his box, a boss on his card.
Picture body(const Order& o) {
    const Value row = table(o.text("ids"))[o.part(0)];
    const Value size = row["size"];
    const int w = o.w ? o.w : int(size.at(0).num(335)), h = o.h ? o.h : int(size.at(1).num(455));
    const double most = o.num("most", 1.25);  // of the picture's width; what is beyond melts away
    Picture p = painted(row["portrait"].text(), int(h * o.num("share", 1)));
    Picture out(w, h);
    if (!p) p = drawnKnight(h * 3 / 4, h, unsigned(o.number(0)), false);
    if (p.w > w * most) p = painted(row["portrait"].text(), int(p.h * w * most / p.w));
    put(out, p, w / 2.0, h - p.h / 2.0);
    meltSides(out, 18);
    return out;
}

}  // namespace

Picture faceBack(int q, int size) {
    const Colour c = tone::quality[std::clamp(q, 0, 6)];
    auto tinted = [&](double f, double g) {
        return Colour(std::min(1.0, c.r * f + g), std::min(1.0, c.g * f + g), std::min(1.0, c.b * f + g));
    };
    Canvas p(size, size);
    cairo_scale(p.c(), size / 94.0, size / 94.0);
    p.roundRect(4, 4, 86, 86, 7);
    p.glow(47, 40, 4, 62, {tinted(.78, .06), tinted(.42, .03), tinted(.16, .01)});
    for (int i = 0; i < 5; i++) {
        p.roundRect(4 + i, 4 + i, 86 - 2 * i, 86 - 2 * i, 7);
        p.line(Colour(0x000000, .26 - i * .05), 1);
    }
    return p.picture();
}

Picture faceFront(int q, int size) {
    const Colour c = tone::quality[std::clamp(q, 0, 6)];
    auto tinted = [&](double f, double g) {
        return Colour(std::min(1.0, c.r * f + g), std::min(1.0, c.g * f + g), std::min(1.0, c.b * f + g));
    };
    const Run t = {tinted(.66, .32), tinted(.9, .04), tinted(.62, 0), tinted(.36, 0), 0x100A06};
    Canvas p(size, size);
    cairo_t* cr = p.c();
    cairo_scale(cr, size / 94.0, size / 94.0);
    p.metal([&] { p.roundRect(3.5, 3.5, 87, 87, 7.5); }, 2, 92, 4.2, t);
    p.roundRect(7.5, 7.5, 79, 79, 4.5);
    p.line(Colour(0x000000, .55), 1);
    for (int sx : {0, 1})
        for (int sy : {0, 1}) {
            cairo_save(cr);
            cairo_translate(cr, 94 * sx, 94 * sy);
            cairo_scale(cr, sx ? -1 : 1, sy ? -1 : 1);
            const double k = q > 1 ? 17 : 12;
            p.polygon({{1.2, 1.2}, {k, 1.2}, {k - 5, 6.4}, {6.4, k - 5}, {1.2, k}});
            p.glow(4, 4, 0, 15, {t[0], t[1], t[3]}, Canvas::Stay);
            p.line(t[4], 1.1);
            cairo_restore(cr);
        }
    if (q >= 3)
        for (double y : {3.5, 90.5}) p.bead(47, y, 4.2, {0xFFFFFF, t[0], t[2]}, t[4]);
    return p.picture();
}

Chapter faceRecipes() {
    return {{"Faces.cpp", "Figures.cpp"},
            {{"face_back", [](const Order& o) { return fit(faceBack(qualityOf(o), o.w), o.w, o.h); }},
             {"face_front", [](const Order& o) { return fit(faceFront(qualityOf(o), o.w), o.w, o.h); }},
             {"face", heroFace},
             {"unknown_face", unknownFace},
             {"boss_face", bossFace},
             {"boss_frame", bossFrame},
             {"soldier_face", soldierFace},
             {"painted", thing},
             {"body", body}}};
}

}  // namespace art
