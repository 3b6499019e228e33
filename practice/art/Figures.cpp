#include "Figures.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numbers>

#include "Canvas.h"
#include "Order.h"
#include "Store.h"

namespace art {

namespace {

using Rgb = std::array<int, 3>;
constexpr Rgb rgb(std::uint32_t h) {
    return {static_cast<int>(h >> 16 & 255), static_cast<int>(h >> 8 & 255), static_cast<int>(h & 255)};
}

// The magenta tones that mark team colours in unit pictures; the first is their middle.
constexpr std::uint32_t kTeamTones[] = {0xF49AC1, 0x3F0016, 0x55002A, 0x690039, 0x7B0045, 0x8C0051, 0x9E005D,
                                        0xB10069, 0xC30074, 0xD6007F, 0xEC008C, 0xEE3D96, 0xEF5BA1, 0xF172AC,
                                        0xF287B6, 0xF4ADCD, 0xF6C1D9, 0xF8D5E5, 0xFDE9F1};
struct Side {
    std::uint32_t middle, dark;
};
const std::map<std::string, Side, std::less<>> kSides = {
    {"blue", {0x2E62D8, 0x0B1433}},  {"red", {0xE0301E, 0x2A0303}},    {"gold", {0xE8B02A, 0x3A2200}},
    {"green", {0x3FA032, 0x0A2408}}, {"violet", {0x9A46D0, 0x1C0630}}, {"grey", {0x8C949C, 0x1A1D20}}};

std::map<std::uint32_t, Rgb> runOf(const Side& side) {
    const Rgb middle = rgb(side.middle), dark = rgb(side.dark), first = rgb(kTeamTones[0]);
    const double reference = (first[0] + first[1] + first[2]) / 3.0;
    std::map<std::uint32_t, Rgb> run;
    for (std::uint32_t tone : kTeamTones) {
        const Rgb old = rgb(tone);
        const double light = (old[0] + old[1] + old[2]) / 3.0, share = light / reference,
                     up = (light - reference) / (255 - reference);
        for (int i = 0; i < 3; ++i)
            run[tone][i] = static_cast<int>(std::clamp(
                share <= 1 ? middle[i] * share + dark[i] * (1 - share) : middle[i] * (1 - up) + 255 * up, 0.0, 255.0));
    }
    return run;
}

void paintTeam(Picture& picture, const std::string& side) {
    static const auto runs = [] {
        std::map<std::string, std::map<std::uint32_t, Rgb>, std::less<>> all;
        for (const auto& [name, tones] : kSides) all[name] = runOf(tones);
        return all;
    }();
    const auto run = runs.find(side);
    if (run == runs.end()) return;
    for (std::size_t k = 0; k < picture.px.size(); k += 4) {
        if (!picture.px[k + 3]) continue;
        const auto found = run->second.find(
            static_cast<std::uint32_t>(picture.px[k]) << 16 | static_cast<std::uint32_t>(picture.px[k + 1]) << 8 |
            picture.px[k + 2]);
        if (found != run->second.end())
            for (int i = 0; i < 3; ++i) picture.px[k + i] = static_cast<std::uint8_t>(found->second[i]);
    }
}

// Takes the flat purple ground shadow out of a unit picture; the game draws its own.
void removeGroundShadow(Picture& picture) {
    for (int y = 0; y < picture.h; ++y)
        for (int x = 0; x < picture.w; ++x) {
            std::uint8_t* pixel = picture.at(x, y);
            const int r = pixel[0], g = pixel[1], b = pixel[2], sum = r + g + b;
            const bool purple = y > picture.h * 0.66 && b > r + 8 && sum < 190 && std::abs(r - g) < 26 && b - g < 62 &&
                                std::abs(r - 49) < 22 && std::abs(g - 38) < 24;
            if (purple || (pixel[3] < 200 && sum < 90)) pixel[3] = 0;
        }
}

}  // namespace

Picture twice(const Picture& picture) {
    Picture out(picture.w * 2, picture.h * 2);
    auto at = [&](int x, int y) {
        return picture.at(std::clamp(x, 0, picture.w - 1), std::clamp(y, 0, picture.h - 1));
    };
    auto like = [](const std::uint8_t* a, const std::uint8_t* b) {
        return std::abs(a[0] - b[0]) + std::abs(a[1] - b[1]) + std::abs(a[2] - b[2]) + std::abs(a[3] - b[3]) < 52;
    };
    for (int y = 0; y < picture.h; ++y)
        for (int x = 0; x < picture.w; ++x) {
            const std::uint8_t *own = at(x, y), *above = at(x, y - 1), *below = at(x, y + 1), *left = at(x - 1, y),
                               *right = at(x + 1, y);
            const bool upperLeft = like(left, above), upperRight = like(above, right), lowerLeft = like(left, below),
                       lowerRight = like(right, below);
            auto corner = [&](int ox, int oy, bool join, const std::uint8_t* a, const std::uint8_t* b) {
                std::uint8_t* target = out.at(2 * x + ox, 2 * y + oy);
                for (int i = 0; i < 4; ++i)
                    target[i] = join ? static_cast<std::uint8_t>((a[i] + b[i] + own[i]) / 3) : own[i];
            };
            corner(0, 0, upperLeft && !lowerLeft && !upperRight, left, above);
            corner(1, 0, upperRight && !upperLeft && !lowerRight, above, right);
            corner(0, 1, lowerLeft && !lowerRight && !upperLeft, below, left);
            corner(1, 1, lowerRight && !upperRight && !lowerLeft, right, below);
        }
    return out;
}

Picture unit(const std::string& path, const std::string& side) {
    Picture picture = packaged(path);
    paintTeam(picture, side);
    removeGroundShadow(picture);
    return picture;
}

Picture painted(const std::string& portrait, int height, double melting) {
    const Picture& whole = packaged(portrait);
    if (!whole) return {};
    const Box ink = inked(whole, 40);
    const Picture cut = crop(whole, ink);
    Picture picture = scaled(cut, static_cast<double>(height) / cut.h);
    sharpen(picture, 1, 0.35);
    // Some paintings end at their frame: there the figure melts away too.
    const int side = picture.w / 14;
    for (const bool right : {false, true}) {
        if (right ? ink.x + ink.w < whole.w - 1 : ink.x > 0) continue;
        for (int y = 0; y < picture.h; ++y)
            for (int i = 0; i < side; ++i) {
                std::uint8_t& alpha = picture.at(right ? picture.w - 1 - i : i, y)[3];
                alpha = static_cast<std::uint8_t>(alpha * (i + 0.5) / side);
            }
    }
    const int rows = std::max(1, static_cast<int>(picture.h * melting));
    for (int i = 0; i < rows; ++i) {
        const double share = std::pow(static_cast<double>(i) / rows, 1.3);
        for (int x = 0; x < picture.w; ++x) {
            std::uint8_t& alpha = picture.at(x, picture.h - 1 - i)[3];
            alpha = static_cast<std::uint8_t>(alpha * share);
        }
    }
    return picture;
}

Picture head(const std::string& portrait, const qv::Value& place, int size) {
    const Picture& whole = packaged(portrait);
    if (!whole) return {};
    const double x = place.at(0).num(), y = place.at(1).num(), r = place.at(2).num() * 1.02;
    Picture picture =
        fit(crop(
                whole,
                {static_cast<int>(x - r), static_cast<int>(y - r), static_cast<int>(2 * r), static_cast<int>(2 * r)}),
            size, size);
    sharpen(picture, 1, 0.4);
    return picture;
}

std::vector<std::string> filesOf(const qv::Value& patterns) {
    std::vector<std::string> out;
    for (std::size_t i = 0; i < patterns.size(); ++i)
        for (Expansion& expansion : expand(patterns.at(i).text())) out.push_back(std::move(expansion.name));
    return out;
}

Picture drawnKnight(int w, int h, unsigned look, bool red, double lunge) {
    Canvas canvas(w, h);
    cairo_t* cairo = canvas.cairo();
    const double size = h / 100.0, middle = w / 2.0;
    cairo_translate(cairo, middle + lunge * 8 * size, 0);
    cairo_scale(cairo, size, size);
    const char* tones[] = {"blue", "green", "violet", "gold", "grey"};
    const Run& coat = tone::enamel(red ? "red" : tones[look % 5]);
    auto piece = [&](double y0, double y1, const Run& run) {
        canvas.down(y0, y1, run, Canvas::Stay);
        canvas.line(0x1A120C, 1.6);
    };
    for (double x : {-8.0, 3.0}) canvas.roundRect(x, 66, 7, 28, 3), piece(66, 94, {tone::steel[1], tone::steel[3]});
    canvas.polygon({{-13, 38}, {13, 38}, {16, 74}, {-16, 74}});
    piece(36, 74, {coat[0], coat[1], coat[2]});
    cairo_save(cairo);  // the weapon arm swings when he attacks
    cairo_translate(cairo, 12, 44);
    cairo_rotate(cairo, 0.35 + lunge * 0.9);
    if (look % 3 == 0)
        cairo_rectangle(cairo, -1.3, -44, 2.6, 62);
    else
        canvas.polygon({{-2.4, -6}, {-2, -36}, {0, -42}, {2, -36}, {2.4, -6}});
    piece(-42, 10, {tone::steel[0], tone::steel[2]});
    canvas.roundRect(-4, -6, 8, 20, 4);
    piece(-6, 14, {tone::steel[1], tone::steel[3]});
    cairo_restore(cairo);
    canvas.disc(0, 26, 12);
    piece(12, 38, {tone::steel[0], tone::steel[1], tone::steel[3]});
    cairo_rectangle(cairo, 1, 23, 10, 3.4);
    canvas.flat(0x0A0E12);
    canvas.polygon({{-3, 15}, {-14, 4}, {-9, 17}});
    piece(4, 18, {coat[0], coat[1]});
    canvas.polygon({{-20, 42}, {-4, 42}, {-4, 60}, {-12, 70}, {-20, 60}});
    piece(42, 70, {coat[1], coat[2]});
    canvas.disc(-12, 53, 3.4);
    canvas.flat(tone::brass[1]);
    return canvas.picture();
}

}  // namespace art
