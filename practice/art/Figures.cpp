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
constexpr Rgb rgb(std::uint32_t h) { return {int(h >> 16 & 255), int(h >> 8 & 255), int(h & 255)}; }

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
        const double light = (old[0] + old[1] + old[2]) / 3.0, k = light / reference,
                     up = (light - reference) / (255 - reference);
        for (int i = 0; i < 3; i++)
            run[tone][i] = int(
                std::clamp(k <= 1 ? middle[i] * k + dark[i] * (1 - k) : middle[i] * (1 - up) + 255 * up, 0.0, 255.0));
    }
    return run;
}

void paintTeam(Picture& p, const std::string& side) {
    static const auto runs = [] {
        std::map<std::string, std::map<std::uint32_t, Rgb>, std::less<>> all;
        for (const auto& [name, tones] : kSides) all[name] = runOf(tones);
        return all;
    }();
    const auto run = runs.find(side);
    if (run == runs.end()) return;
    for (std::size_t k = 0; k < p.px.size(); k += 4) {
        if (!p.px[k + 3]) continue;
        const auto found =
            run->second.find(std::uint32_t(p.px[k]) << 16 | std::uint32_t(p.px[k + 1]) << 8 | p.px[k + 2]);
        if (found != run->second.end())
            for (int i = 0; i < 3; i++) p.px[k + i] = std::uint8_t(found->second[i]);
    }
}

// Takes the flat purple ground shadow out of a unit picture; the game draws its own.
void removeGroundShadow(Picture& p) {
    for (int y = 0; y < p.h; y++)
        for (int x = 0; x < p.w; x++) {
            std::uint8_t* s = p.at(x, y);
            const int r = s[0], g = s[1], b = s[2], sum = r + g + b;
            const bool purple = y > p.h * .66 && b > r + 8 && sum < 190 && std::abs(r - g) < 26 && b - g < 62 &&
                                std::abs(r - 49) < 22 && std::abs(g - 38) < 24;
            if (purple || (s[3] < 200 && sum < 90)) s[3] = 0;
        }
}

}  // namespace

Picture twice(const Picture& p) {
    Picture out(p.w * 2, p.h * 2);
    auto at = [&](int x, int y) { return p.at(std::clamp(x, 0, p.w - 1), std::clamp(y, 0, p.h - 1)); };
    auto like = [](const std::uint8_t* a, const std::uint8_t* b) {
        return std::abs(a[0] - b[0]) + std::abs(a[1] - b[1]) + std::abs(a[2] - b[2]) + std::abs(a[3] - b[3]) < 52;
    };
    for (int y = 0; y < p.h; y++)
        for (int x = 0; x < p.w; x++) {
            const std::uint8_t *c = at(x, y), *u = at(x, y - 1), *d = at(x, y + 1), *l = at(x - 1, y),
                               *r = at(x + 1, y);
            const bool lu = like(l, u), ur = like(u, r), ld = like(l, d), rd = like(r, d);
            auto corner = [&](int ox, int oy, bool join, const std::uint8_t* a, const std::uint8_t* b) {
                std::uint8_t* o = out.at(2 * x + ox, 2 * y + oy);
                for (int i = 0; i < 4; i++) o[i] = join ? std::uint8_t((a[i] + b[i] + c[i]) / 3) : c[i];
            };
            corner(0, 0, lu && !ld && !ur, l, u);
            corner(1, 0, ur && !lu && !rd, u, r);
            corner(0, 1, ld && !rd && !lu, d, l);
            corner(1, 1, rd && !ur && !ld, r, d);
        }
    return out;
}

Picture unit(const std::string& path, const std::string& side) {
    Picture p = packaged(path);
    paintTeam(p, side);
    removeGroundShadow(p);
    return p;
}

Picture painted(const std::string& portrait, int height, double melting) {
    const Picture& whole = packaged(portrait);
    if (!whole) return {};
    const Box ink = inked(whole, 40);
    const Picture cut = crop(whole, ink);
    Picture p = scaled(cut, double(height) / cut.h);
    sharpen(p, 1, .35);
    // Some paintings end at their frame: there the figure melts away too.
    const int side = p.w / 14;
    for (const bool right : {false, true}) {
        if (right ? ink.x + ink.w < whole.w - 1 : ink.x > 0) continue;
        for (int y = 0; y < p.h; y++)
            for (int i = 0; i < side; i++) {
                std::uint8_t& a = p.at(right ? p.w - 1 - i : i, y)[3];
                a = std::uint8_t(a * (i + .5) / side);
            }
    }
    const int n = std::max(1, int(p.h * melting));
    for (int i = 0; i < n; i++) {
        const double k = std::pow(double(i) / n, 1.3);
        for (int x = 0; x < p.w; x++) {
            std::uint8_t& a = p.at(x, p.h - 1 - i)[3];
            a = std::uint8_t(a * k);
        }
    }
    return p;
}

Picture head(const std::string& portrait, const qv::Value& place, int size) {
    const Picture& whole = packaged(portrait);
    if (!whole) return {};
    const double x = place.at(0).num(), y = place.at(1).num(), r = place.at(2).num() * 1.02;
    Picture p = fit(crop(whole, {int(x - r), int(y - r), int(2 * r), int(2 * r)}), size, size);
    sharpen(p, 1, .4);
    return p;
}

std::vector<std::string> filesOf(const qv::Value& patterns) {
    std::vector<std::string> out;
    for (std::size_t i = 0; i < patterns.size(); i++)
        for (Expansion& e : expand(patterns.at(i).text())) out.push_back(std::move(e.name));
    return out;
}

Picture drawnKnight(int w, int h, unsigned look, bool red, double lunge) {
    Canvas p(w, h);
    cairo_t* c = p.c();
    const double k = h / 100.0, m = w / 2.0;
    cairo_translate(c, m + lunge * 8 * k, 0);
    cairo_scale(c, k, k);
    const char* tones[] = {"blue", "green", "violet", "gold", "grey"};
    const Run& coat = tone::enamel(red ? "red" : tones[look % 5]);
    auto piece = [&](double y0, double y1, const Run& run) {
        p.down(y0, y1, run, Canvas::Stay);
        p.line(0x1A120C, 1.6);
    };
    for (double x : {-8.0, 3.0}) p.roundRect(x, 66, 7, 28, 3), piece(66, 94, {tone::steel[1], tone::steel[3]});
    p.polygon({{-13, 38}, {13, 38}, {16, 74}, {-16, 74}});
    piece(36, 74, {coat[0], coat[1], coat[2]});
    cairo_save(c);  // the weapon arm swings when he attacks
    cairo_translate(c, 12, 44);
    cairo_rotate(c, .35 + lunge * .9);
    if (look % 3 == 0)
        cairo_rectangle(c, -1.3, -44, 2.6, 62);
    else
        p.polygon({{-2.4, -6}, {-2, -36}, {0, -42}, {2, -36}, {2.4, -6}});
    piece(-42, 10, {tone::steel[0], tone::steel[2]});
    p.roundRect(-4, -6, 8, 20, 4);
    piece(-6, 14, {tone::steel[1], tone::steel[3]});
    cairo_restore(c);
    p.disc(0, 26, 12);
    piece(12, 38, {tone::steel[0], tone::steel[1], tone::steel[3]});
    cairo_rectangle(c, 1, 23, 10, 3.4);
    p.flat(0x0A0E12);
    p.polygon({{-3, 15}, {-14, 4}, {-9, 17}});
    piece(4, 18, {coat[0], coat[1]});
    p.polygon({{-20, 42}, {-4, 42}, {-4, 60}, {-12, 70}, {-20, 60}});
    piece(42, 70, {coat[1], coat[2]});
    p.disc(-12, 53, 3.4);
    p.flat(tone::brass[1]);
    return p.picture();
}

}  // namespace art
