/*
 * Draws one-colour icons as raised metal signs from SVG path text. useIcons fills a list shared by
 * the whole file, and a name is looked up there or, while the list is empty, matched to a simple
 * sign; so useIcons has to run before any drawing that should use the package. iconPath fits the
 * 512 box to the wanted size and lets PathReader trace the outline, and emblem fills that path
 * twice, once in colour and once as a plain mask for the relief.
 */
#include "Emblem.h"

#include <cctype>
#include <charconv>
#include <cmath>
#include <fstream>
#include <map>
#include <numbers>
#include <sstream>
#include <stdexcept>

#include "base/Value.h"

namespace art {

namespace {

std::map<std::string, std::string, std::less<>> outlines;  // icon name → path data, box 512

// Signs for a machine without the icon package, in the same box.
const std::map<std::string, std::string, std::less<>> kSimple = {
    {"sword", "M440 40 l32 32 -232 260 -32 -32 z M150 290 l72 72 -30 30 -32 -32 -70 90 -38 -38 90 -70 -32 -32 z"},
    {"swords",
     "M440 40 l32 32 -232 260 -32 -32 z M150 290 l72 72 -30 30 -32 -32 -70 90 -38 -38 90 -70 -32 -32 z "
     "M72 40 l-32 32 160 180 32 -32 z M290 320 l-60 40 60 60 32 -30 70 90 38 -38 -90 -70 30 -32 z"},
    {"shield", "M256 40 q100 50 180 50 q10 250 -180 382 q-190 -132 -180 -382 q80 0 180 -50 z"},
    {"castle",
     "M60 460 v-260 h-20 v-90 h50 v40 h40 v-40 h50 v90 h-20 v60 h60 v-130 h-20 v-80 h40 v30 h32 v-30 h40 v80 "
     "h-20 v130 h60 v-60 h-20 v-90 h50 v40 h40 v-40 h50 v90 h-20 v260 h-150 v-90 a46 46 0 0 0 -92 0 v90 z"},
    {"star", "M256 40 l62 140 152 16 -114 102 32 150 -132 -78 -132 78 32 -150 -114 -102 152 -16 z"},
    {"crown", "M60 400 l-20 -250 110 90 106 -150 106 150 110 -90 -20 250 z M60 420 h392 v50 h-392 z"},
    {"book", "M60 90 q110 -20 186 30 v310 q-80 -40 -186 -24 z M452 90 q-110 -20 -186 30 v310 q80 -40 186 -24 z"},
    {"bag", "M170 60 h172 l-30 70 q150 110 120 260 q-20 80 -176 80 q-156 0 -176 -80 q-30 -150 120 -260 z"},
    {"letter", "M40 110 h432 l-216 170 z M40 150 l216 170 216 -170 v250 h-432 z"},
    {"arrow", "M60 200 h210 v-110 l190 166 -190 166 v-110 h-210 z"},
    {"heart", "M256 460 q-330 -210 -190 -360 q110 -90 190 40 q80 -130 190 -40 q140 150 -190 360 z"},
    {"gear",
     "M220 40 h72 l12 56 40 18 50 -30 50 50 -30 50 18 40 56 12 v72 l-56 12 -18 40 30 50 -50 50 -50 -30 -40 18 "
     "-12 56 h-72 l-12 -56 -40 -18 -50 30 -50 -50 30 -50 -18 -40 -56 -12 v-72 l56 -12 18 -40 -30 -50 50 -50 50 "
     "30 40 -18 z M256 180 a76 76 0 1 0 1 0 z"},
    {"flag", "M80 40 h36 v430 h-36 z M130 60 q90 50 170 0 q70 -40 150 0 v210 q-80 -40 -150 0 q-80 50 -170 0 z"}};

// Which simple sign stands in for an icon, by a word in its name.
const std::pair<const char*, const char*> kStandIns[] = {
    {"swords", "swords"},  {"axes", "swords"},     {"clash", "swords"},       {"sword", "sword"},
    {"shield", "shield"},  {"armor", "shield"},    {"breastplate", "shield"}, {"castle", "castle"},
    {"wall", "castle"},    {"barracks", "castle"}, {"temple", "castle"},      {"coliseum", "castle"},
    {"crown", "crown"},    {"king", "crown"},      {"trophy", "crown"},       {"book", "book"},
    {"scroll", "book"},    {"bookshelf", "book"},  {"map", "book"},           {"bag", "bag"},
    {"sack", "bag"},       {"chest", "bag"},       {"shop", "bag"},           {"envelope", "letter"},
    {"letter", "letter"},  {"arrow", "arrow"},     {"return", "arrow"},       {"play", "arrow"},
    {"pointing", "arrow"}, {"heart", "heart"},     {"health", "heart"},       {"cog", "gear"},
    {"anvil", "gear"},     {"hammer", "gear"},     {"cycle", "gear"},         {"banner", "flag"},
    {"flag", "flag"}};

// Once a list is read an unknown name is an error, so a misspelt icon is noticed; without one a
// sign is always found, the star at worst.
const std::string& outline(const std::string& name) {
    if (const auto found = outlines.find(name); found != outlines.end()) return found->second;
    if (!outlines.empty()) throw std::runtime_error("no icon is called \"" + name + "\"");
    // The first hit wins, so "swords" stands before "sword": "crossed-swords" holds both words and
    // must get the crossed pair.
    for (auto [word, sign] : kStandIns)
        if (name.find(word) != std::string::npos) return kSimple.at(sign);
    return kSimple.at("star");
}

// Reads the path language of SVG and hands it to cairo.
class PathReader {
public:
    PathReader(cairo_t* cairo, std::string_view text) : c_(cairo), at_(text.data()), end_(text.data() + text.size()) {}

    void run() {
        while (skip(), at_ < end_) {
            if (std::isalpha(static_cast<unsigned char>(*at_)))
                command_ = *at_++;
            else if (!command_)
                return;
            const char* before = at_;
            step();
            if (at_ == before && std::toupper(command_) != 'Z') return;  // no number where one must stand
        }
    }

private:
    void skip() {
        while (at_ < end_ && (std::isspace(static_cast<unsigned char>(*at_)) || *at_ == ',')) ++at_;
    }
    // from_chars stops where the number ends, so "10-5" gives 10 and then -5. It takes no plus
    // sign, hence the skip before it. Where no number stands the result is 0.
    double number() {
        skip();
        if (at_ < end_ && *at_ == '+') ++at_;
        double v = 0;
        const auto [next, error] = std::from_chars(at_, end_, v);
        if (error == std::errc()) at_ = next;
        return v;
    }
    bool flag() {  // flags may stand without a blank between them
        skip();
        return at_ < end_ && *at_++ == '1';
    }
    void curve(double x1, double y1, double x2, double y2, double x, double y) {
        cairo_curve_to(c_, x1, y1, x2, y2, x, y);
        handleX_ = x2, handleY_ = y2, x_ = x, y_ = y;
    }
    // The cubic curve of cairo needs two control points, each two thirds of the way from an end to
    // q: for 0, 30 and 60 they are 20 and 40. The handle kept is q itself, because T mirrors that
    // one.
    void quadratic(double qx, double qy, double x, double y) {
        cairo_curve_to(
            c_, x_ + 2 * (qx - x_) / 3, y_ + 2 * (qy - y_) / 3, x + 2 * (qx - x) / 3, y + 2 * (qy - y) / 3, x, y);
        handleX_ = qx, handleY_ = qy, x_ = x, y_ = y;
    }

    void step() {
        const char kind = static_cast<char>(std::toupper(command_));
        const bool relative = std::islower(static_cast<unsigned char>(command_));
        const double ox = relative ? x_ : 0, oy = relative ? y_ : 0;
        const bool smooth =
            (kind == 'S' && (last_ == 'C' || last_ == 'S')) || (kind == 'T' && (last_ == 'Q' || last_ == 'T'));
        // The mirrored handle lies as far beyond the current point: point 100 and handle 80 give
        // 120. After a command of another kind it is the point itself.
        const double handX = smooth ? 2 * x_ - handleX_ : x_, handY = smooth ? 2 * y_ - handleY_ : y_;
        switch (kind) {
            case 'M':
                x_ = startX_ = ox + number(), y_ = startY_ = oy + number();
                cairo_move_to(c_, x_, y_);
                command_ = relative ? 'l' : 'L';  // further pairs are lines
                break;
            case 'L':
                x_ = ox + number(), y_ = oy + number();
                cairo_line_to(c_, x_, y_);
                break;
            case 'H':
                cairo_line_to(c_, x_ = ox + number(), y_);
                break;
            case 'V':
                cairo_line_to(c_, x_, y_ = oy + number());
                break;
            case 'C': {
                // The numbers are read into names first, since C++ does not fix the order in which
                // the arguments of a call are worked out; just the last is read inside it.
                const double a = ox + number(), b = oy + number(), d = ox + number(), e = oy + number(),
                             x = ox + number();
                curve(a, b, d, e, x, oy + number());
                break;
            }
            case 'S': {
                const double d = ox + number(), e = oy + number(), x = ox + number();
                curve(handX, handY, d, e, x, oy + number());
                break;
            }
            case 'Q': {
                const double a = ox + number(), b = oy + number(), x = ox + number();
                quadratic(a, b, x, oy + number());
                break;
            }
            case 'T': {
                const double x = ox + number();
                quadratic(handX, handY, x, oy + number());
                break;
            }
            case 'A': {
                const double rx = number(), ry = number(), turn = number();
                const bool large = flag(), sweep = flag();
                const double x = ox + number();
                arc(std::abs(rx), std::abs(ry), turn * std::numbers::pi / 180, large, sweep, x, oy + number());
                break;
            }
            default:
                cairo_close_path(c_);
                x_ = startX_, y_ = startY_;
        }
        // This is kind and not command_, because M has already changed command_ to a line.
        last_ = kind;
    }

    // SVG gives an arc by its two ends, cairo wants a centre and angles. The centre is worked out
    // from the point halfway between the ends, in axes turned with the ellipse. In "a46 46 0 0 0
    // -92 0" u is 46 and v is 0, so beyond is 1, side is 0 and the centre lies midway: a half
    // circle that passes above from right to left.
    void arc(double rx, double ry, double turn, bool large, bool sweep, double x, double y) {
        if (rx == 0 || ry == 0) {
            cairo_line_to(c_, x_ = x, y_ = y);
            return;
        }
        const double cosine = std::cos(turn), sine = std::sin(turn), dx = (x_ - x) / 2, dy = (y_ - y) / 2;
        const double u = cosine * dx + sine * dy, v = -sine * dx + cosine * dy,
                     beyond = u * u / rx / rx + v * v / ry / ry;
        // Radii too small to span the ends grow until they just do: with ends 20 apart and radii
        // of 5, beyond is 4 and both become 10.
        if (beyond > 1) rx *= std::sqrt(beyond), ry *= std::sqrt(beyond);
        const double below = rx * rx * v * v + ry * ry * u * u;
        // In general two such ellipses pass through both ends, and the sign chooses the one that
        // fits the flags. The inner max keeps the division from 0, the outer one keeps rounding
        // from giving a negative root.
        const double side =
            std::sqrt(std::max(0.0, (rx * rx * ry * ry - below) / std::max(1e-9, below))) * (large == sweep ? -1 : 1);
        const double cx = side * rx * v / ry, cy = -side * ry * u / rx;
        const double from = std::atan2((v - cy) / ry, (u - cx) / rx), to = std::atan2((-v - cy) / ry, (-u - cx) / rx);
        // The arc is a unit circle stretched by the matrix. cairo stores path points already
        // transformed, so restoring the matrix leaves the arc in place.
        cairo_save(c_);
        cairo_translate(c_, cosine * cx - sine * cy + (x_ + x) / 2, sine * cx + cosine * cy + (y_ + y) / 2);
        cairo_rotate(c_, turn);
        cairo_scale(c_, rx, ry);
        sweep ? cairo_arc(c_, 0, 0, 1, from, to) : cairo_arc_negative(c_, 0, 0, 1, from, to);
        cairo_restore(c_);
        x_ = x, y_ = y;
    }

    cairo_t* c_;
    const char *at_, *end_;
    char command_ = 0, last_ = 0;
    double x_ = 0, y_ = 0, startX_ = 0, startY_ = 0, handleX_ = 0, handleY_ = 0;
};

}  // namespace

void useIcons(const std::string& file) {
    // A file that cannot be opened gives an empty text, so the list stays as it was and no error
    // is raised.
    std::ifstream in(file, std::ios::binary);
    std::ostringstream all;
    all << in.rdbuf();
    const std::string text = std::move(all).str();
    // The list has five megabytes of which a hundred entries are used, so it is cut up, not parsed.
    for (std::size_t at = text.find("\"icons\""); (at = text.find("\"body\":", at)) != std::string::npos;) {
        // An entry reads "name":{"body":"..."}, so the name is the last quoted key before the
        // body, which has to come first in its entry.
        const std::size_t nameEnd = text.rfind("\":", at), nameStart = text.rfind('"', nameEnd - 1) + 1;
        const std::size_t start = text.find('"', at + 7) + 1;
        std::size_t end = start;
        while (end < text.size() && (text[end] != '"' || text[end - 1] == '\\')) ++end;
        std::string& path = outlines[text.substr(nameStart, nameEnd - nameStart)];
        const std::string_view body(&text[start], end - start);
        // The text is still escaped, so a path starts with a blank, d= and an escaped quote, 5
        // letters in all. The blank keeps out names that only end in d, such as id. Several paths
        // of one icon are joined with a blank.
        for (std::size_t d = 0; (d = body.find(" d=\\\"", d)) != std::string::npos;) {
            d += 5;
            path.append(body.substr(d, body.find("\\\"", d) - d)).push_back(' ');
        }
        at = end;
    }
}

bool hasIcon(const std::string& name) { return outlines.contains(name); }

void iconPath(Canvas& canvas, const std::string& name, double cx, double cy, double size) {
    cairo_t* cairo = canvas.cairo();
    cairo_new_path(cairo);
    cairo_save(cairo);
    // The last matrix works first: the middle of the box moves to 0, is scaled and then moved to
    // (cx, cy). At size 64 the factor is 0.125 and the left edge lands at cx - 32.
    cairo_translate(cairo, cx, cy);
    cairo_scale(cairo, size / 512, size / 512);
    cairo_translate(cairo, -256, -256);
    PathReader(cairo, outline(name)).run();
    // The path keeps its place, while later line widths count in canvas points and not in units of
    // the icon.
    cairo_restore(cairo);
}

Picture emblem(const std::string& name, int size, const EmblemStyle& metal) {
    constexpr int kAir = 4;
    const int all = size + 2 * kAir;
    const double middle = all / 2.0;
    Canvas canvas(all, all), shape(all, all);
    iconPath(canvas, name, middle, middle, size);
    // A line lies half inside the outline and the fill covers that half, so twice the width is
    // drawn to leave edgeWidth visible.
    canvas.line(metal.edge, metal.edgeWidth * 2, Canvas::Stay);
    canvas.down(kAir, kAir + size, metal.run);
    iconPath(shape, name, middle, middle, size);
    shape.flat(0xFFFFFF);
    Picture out = canvas.picture();
    // The relief grows with the size, 3 for 120, but stays at least 1, as 30 / 40 gives 0.
    emboss(out, shape.picture(), std::max(1, size / 40));
    if (!metal.drop) return out;
    Picture low = shadowOf(out, 0, 2, 2, 0.65);
    over(low, out, 0, 0);
    return low;
}

}  // namespace art
