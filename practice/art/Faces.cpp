// Square faces of heroes, lords, soldiers and things, and the frames in the colours of their quality.
#include <algorithm>
#include <cmath>

#include "Figures.h"
#include "Kit.h"
#include "Recipes.h"
#include "Store.h"

namespace art {

namespace {

int qualityOf(const Order& order) {
    return order.how["q"].present()
               ? static_cast<int>(order.num("q"))
               : std::clamp(order.number(order.parts.size() > 1 && order.part(0).size() > 1 ? 1 : 0), 0, 6);
}

// Lays a head into a face of the given size: rounded corners, a soft shadow behind it.
Picture framed(Picture picture, int size) {
    const int inner = size * 86 / 94, edge = (size - inner) / 2;
    Canvas mask(inner, inner);
    mask.roundRect(0, 0, inner, inner, 5);
    mask.flat(0xFFFFFF);
    keepInside(picture, mask.picture());
    Picture out(size, size);
    over(out, shadowOf(picture, 0, 2, 3, 0.5), edge, edge);
    over(out, picture, edge, edge);
    return out;
}

Picture knightFace(int size, unsigned look) {
    const Picture whole = drawnKnight(size * 2, size * 2, look, false);
    return crop(whole, {size / 2, size / 8, size, size});
}

Picture heroFace(const Order& order) {
    const std::string id = order.num("shift") ? std::to_string(order.number(0) + static_cast<int>(order.num("shift")))
                                              : order.text("value", order.part(0));
    const Value row = table(order.text("ids", "heroes"))[id];
    const int inner = order.w * 86 / 94;
    Picture picture = head(row["portrait"].text(), row["head"], inner);
    if (!picture) picture = knightFace(inner, static_cast<unsigned>(order.number(0)));
    return framed(std::move(picture), order.w);
}

// Monsters have no marked head: it is where their painting is highest.
Picture bossFace(const Order& order) {
    const Value row = table("bosses")[order.part(0)];
    const int inner = order.w * 86 / 94;
    const Picture& whole = packaged(row["portrait"].text());
    if (!whole) return framed(knightFace(inner, static_cast<unsigned>(order.number(0))), order.w);
    const Box ink = inked(whole, 60);
    const Box top = inked(crop(whole, {0, ink.y, whole.w, ink.h / 4}), 60);
    const int side = std::min(ink.w, ink.h) * 6 / 10,
              middle = std::clamp(top.x + top.w / 2, ink.x + side / 2, ink.x + ink.w - side / 2);
    Picture picture = fit(crop(whole, {middle - side / 2, ink.y, side, side}), inner, inner);
    sharpen(picture, 1, 0.4);
    return framed(std::move(picture), order.w);
}

// Frame around a monster's card, rich as its rank.
Picture bossFrame(const Order& order) {
    const Colour tone = tone::quality[std::clamp(order.number(0), 0, 5)];
    const double w = order.w, h = order.h;
    Canvas canvas(order.w, order.h);
    canvas.metal(
        [&] { canvas.cutRect(6, 6, w - 12, h - 12, 14); }, 0, h, 6,
        {mixed(tone, 0xFFFFFF, 0.6), mixed(tone, 0xFFFFFF, 0.2), tone, mixed(tone, 0x000000, 0.5), 0x100A06});
    canvas.cutRect(12, 12, w - 24, h - 24, 11);
    canvas.line(tone::brass[1].faint(0.8), 1.4);
    for (double x : {w * 0.5, 14.0, w - 14})
        for (double y : {8.0, h - 8})
            canvas.bead(x, y, x == w * 0.5 ? 7 : 5, {0xFFFFFF, mixed(tone, 0xFFFFFF, 0.3), mixed(tone, 0x000000, 0.4)});
    return canvas.picture();
}

Picture unknownFace(const Order& order) {
    Picture out(order.w, order.h);
    const EmblemStyle quiet{.run = {0x6E8AA2, 0x4A6478, 0x33495A}, .edge = 0x0A1016, .edgeWidth = 1.2};
    put(out, emblem("visored-helm", static_cast<int>(order.w * 0.66), quiet), order.w / 2.0, order.h / 2.0);
    return out;
}

// Soldiers show the upper part of their small figure, doubled.
Picture soldierFace(const Order& order) {
    const Value row = table("soldiers")[order.text("value", order.part(0))];
    Picture picture = unit(row["base"].text(), "blue");
    if (!picture) return framed(knightFace(order.w * 86 / 94, static_cast<unsigned>(order.number(0))), order.w);
    const Box ink = inked(picture, 60);
    const int side = std::max(30, std::min(ink.w, ink.h * 7 / 10)), x = ink.x + ink.w / 2 - side / 2;
    picture = fit(twice(twice(crop(picture, {x, ink.y - 2, side, side}))), order.w * 82 / 94.0, order.w * 82 / 94.0);
    Picture out(order.w, order.h);
    over(out, shadowOf(picture, 0, 3, 2.5, 0.6), order.w * 6 / 94.0, order.w * 6 / 94.0);
    over(out, picture, order.w * 6 / 94.0, order.w * 6 / 94.0);
    return out;
}

// Painted icons stand on black. What is dark and hangs together with the edge becomes clear, and so does what one sees
// through a ring or between a bow and its string.
Picture paintedThing(const std::string& path, int size) {
    constexpr int kBlack = 8;
    const bool pierced = path.find("bow") != std::string::npos || path.find("ring") != std::string::npos;
    const Picture& whole = packaged(path);
    if (!whole) return {};
    Picture picture = crop(whole, {4, 4, 52, 52});
    constexpr int kSide = 52;
    std::vector<float> clear(kSide * kSide, 0.0f);
    std::vector<std::pair<int, int>> open;
    auto visit = [&](int x, int y) {
        if (x < 0 || y < 0 || x >= kSide || y >= kSide || clear[y * kSide + x] > 0) return;
        const std::uint8_t* pixel = picture.at(x, y);
        if (std::max({pixel[0], pixel[1], pixel[2]}) >= 26) return;
        clear[y * kSide + x] = 1;
        open.emplace_back(x, y);
    };
    for (int i = 0; i < kSide; ++i) visit(i, 0), visit(i, kSide - 1), visit(0, i), visit(kSide - 1, i);
    for (int i = 0; pierced && i < kSide * kSide; ++i) {
        const std::uint8_t* pixel = picture.at(i % kSide, i / kSide);
        if (std::max({pixel[0], pixel[1], pixel[2]}) < kBlack) visit(i % kSide, i / kSide);
    }
    while (!open.empty()) {
        const auto [x, y] = open.back();
        open.pop_back();
        visit(x + 1, y), visit(x - 1, y), visit(x, y + 1), visit(x, y - 1);
    }
    // Thin dark lines stay: only places whose whole neighbourhood is clear melt away.
    for (int y = 0; y < kSide; ++y)
        for (int x = 0; x < kSide; ++x) {
            float around = 0;
            for (int j = -1; j <= 1; ++j)
                for (int i = -1; i <= 1; ++i)
                    around += clear[std::clamp(y + j, 0, kSide - 1) * kSide + std::clamp(x + i, 0, kSide - 1)];
            const double gone = std::clamp((around - 4) / 4.0, 0.0, 1.0),
                         edge = std::min({x, y, kSide - 1 - x, kSide - 1 - y});
            picture.at(x, y)[3] =
                static_cast<std::uint8_t>(255 * (1 - gone) * std::clamp((edge + 0.5) / 3.5, 0.0, 1.0));
        }
    picture = fit(picture, size, size);
    sharpen(picture, 1.2, 0.45);
    return picture;
}

std::string thingFile(const Order& order) {
    const std::string list = order.text("list");
    const Value rows = table(list);
    const int id = std::max(0, order.number(order.parts.size() - 1));
    if (list == "equipment") {  // "card_3_{kind}{number}"
        int kind = std::atoi(order.name.substr(order.name.rfind('_') + 1).c_str()) / 100 % 10;
        if (kind < 1 || kind > 6) kind = 1;
        const Value row = rows[std::to_string(kind)];
        return row["folder"].text() + "/" + row["files"].at(static_cast<std::size_t>(id) % row["files"].size()).text();
    }
    const std::size_t at = static_cast<std::size_t>(list == "artifacts" ? std::max(0, id - 1) : id);
    return rows["folder"].text() + "/" + rows["files"].at(at % rows["files"].size()).text();
}

Picture thing(const Order& order) {
    const std::string file = thingFile(order);
    Picture picture = paintedThing(file + ".png", static_cast<int>(order.w * 0.97));
    if (!picture)
        picture = emblem(
            file.find("bow") != std::string::npos ? "arrow"
            : file.find("icons/") == 0            ? "shield"
                                                  : "sword",
            static_cast<int>(order.w * 0.7));
    Picture out(order.w, order.h);
    put(out, shadowOf(picture, 0, 3, 3, 0.55), order.w / 2.0, order.h / 2.0);
    put(out, picture, order.w / 2.0, order.h / 2.0 - 1);
    return out;
}

// A figure that reaches beyond its picture melts at the sides, as painted figures do at the foot.
void meltSides(Picture& picture, int width) {
    for (int i = 0; i < width; ++i)
        for (int y = 0; y < picture.h; ++y)
            for (const int x : {i, picture.w - 1 - i}) {
                std::uint8_t& alpha = picture.at(x, y)[3];
                alpha = static_cast<std::uint8_t>(alpha * i / width);
            }
}

// Large figure: a lord in his box, a boss on his card.
Picture body(const Order& order) {
    const Value row = table(order.text("ids"))[order.part(0)];
    const Value size = row["size"];
    const int w = order.w ? order.w : static_cast<int>(size.at(0).num(335)),
              h = order.h ? order.h : static_cast<int>(size.at(1).num(455));
    const double most = order.num("most", 1.25);  // of the picture's width; what is beyond melts away
    Picture picture = painted(row["portrait"].text(), static_cast<int>(h * order.num("share", 1)));
    Picture out(w, h);
    if (!picture) picture = drawnKnight(h * 3 / 4, h, static_cast<unsigned>(order.number(0)), false);
    if (picture.w > w * most)
        picture = painted(row["portrait"].text(), static_cast<int>(picture.h * w * most / picture.w));
    put(out, picture, w / 2.0, h - picture.h / 2.0);
    meltSides(out, 18);
    return out;
}

}  // namespace

Picture faceBack(int rank, int size) {
    const Colour tone = tone::quality[std::clamp(rank, 0, 6)];
    auto tinted = [&](double f, double g) {
        return Colour(std::min(1.0, tone.r * f + g), std::min(1.0, tone.g * f + g), std::min(1.0, tone.b * f + g));
    };
    Canvas canvas(size, size);
    cairo_scale(canvas.cairo(), size / 94.0, size / 94.0);
    canvas.roundRect(4, 4, 86, 86, 7);
    canvas.glow(47, 40, 4, 62, {tinted(0.78, 0.06), tinted(0.42, 0.03), tinted(0.16, 0.01)});
    for (int i = 0; i < 5; ++i) {
        canvas.roundRect(4 + i, 4 + i, 86 - 2 * i, 86 - 2 * i, 7);
        canvas.line(Colour(0x000000, 0.26 - i * 0.05), 1);
    }
    return canvas.picture();
}

Picture faceFront(int rank, int size) {
    const Colour tone = tone::quality[std::clamp(rank, 0, 6)];
    auto tinted = [&](double f, double g) {
        return Colour(std::min(1.0, tone.r * f + g), std::min(1.0, tone.g * f + g), std::min(1.0, tone.b * f + g));
    };
    const Run tones = {tinted(0.66, 0.32), tinted(0.9, 0.04), tinted(0.62, 0), tinted(0.36, 0), 0x100A06};
    Canvas canvas(size, size);
    cairo_t* cairo = canvas.cairo();
    cairo_scale(cairo, size / 94.0, size / 94.0);
    canvas.metal([&] { canvas.roundRect(3.5, 3.5, 87, 87, 7.5); }, 2, 92, 4.2, tones);
    canvas.roundRect(7.5, 7.5, 79, 79, 4.5);
    canvas.line(Colour(0x000000, 0.55), 1);
    for (int right : {0, 1})
        for (int low : {0, 1}) {
            cairo_save(cairo);
            cairo_translate(cairo, 94 * right, 94 * low);
            cairo_scale(cairo, right ? -1 : 1, low ? -1 : 1);
            const double k = rank > 1 ? 17 : 12;
            canvas.polygon({{1.2, 1.2}, {k, 1.2}, {k - 5, 6.4}, {6.4, k - 5}, {1.2, k}});
            canvas.glow(4, 4, 0, 15, {tones[0], tones[1], tones[3]}, Canvas::Stay);
            canvas.line(tones[4], 1.1);
            cairo_restore(cairo);
        }
    if (rank >= 3)
        for (double y : {3.5, 90.5}) canvas.bead(47, y, 4.2, {0xFFFFFF, tones[0], tones[2]}, tones[4]);
    return canvas.picture();
}

Chapter faceRecipes() {
    return {
        {"Faces.cpp", "Figures.cpp"},
        {{"face_back", [](const Order& order) { return fit(faceBack(qualityOf(order), order.w), order.w, order.h); }},
         {"face_front", [](const Order& order) { return fit(faceFront(qualityOf(order), order.w), order.w, order.h); }},
         {"face", heroFace},
         {"unknown_face", unknownFace},
         {"boss_face", bossFace},
         {"boss_frame", bossFrame},
         {"soldier_face", soldierFace},
         {"painted", thing},
         {"body", body}}};
}

}  // namespace art
