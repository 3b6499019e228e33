// The world map: where which ground lies, its tiles, and the small picture of the whole.
//
// Every corner of a tile has a terrain, so equal corners always join. Corners lie at whole numbers (x, y), 128 and 64
// points apart, whose sum is odd; the middles of the tiles lie at those whose sum is even.
#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numbers>
#include <random>

#include "Canvas.h"
#include "Glow.h"
#include "Recipes.h"
#include "Solids.h"
#include "Store.h"

namespace art {

namespace {

constexpr double kWood = .60;  // trees stand where the woods are thicker
constexpr int kWide = 512, kHigh = 1024, kTileW = 256, kTileH = 128, kBorder = 19;
enum Terrain : std::uint8_t { Grass, Meadow, Dry, Rock, Snow, Ash, Water };

// ---- numbers of the tiles ----
struct TileNumber {
    Terrain second;
    int first;  // of fourteen numbers: first + mask - 1; the mask holds the corners of the second terrain
};
constexpr TileNumber kPairs[] = {{Meadow, 5}, {Dry, 20}, {Rock, 34}, {Ash, 48}, {Water, 70}, {Snow, 84}};
struct PlainTile {
    int number;
    Terrain terrain;
    int variant;
};
constexpr PlainTile kPlain[] = {{1, Grass, 0},   {2, Grass, 1},   {3, Grass, 2},   {4, Grass, 3},    {kBorder, Rock, 9},
                                {62, Meadow, 0}, {63, Dry, 0},    {64, Water, 0},  {65, Rock, 1},    {66, Ash, 0},
                                {67, Snow, 0},   {98, Meadow, 1}, {99, Meadow, 2}, {100, Meadow, 3}, {101, Grass, 4},
                                {102, Grass, 5}, {103, Dry, 1},   {104, Snow, 1},  {105, Ash, 1},    {106, Rock, 2},
                                {107, Snow, 2}};

int numberOf(const std::array<Terrain, 4>& corner, int variant) {  // top, right, bottom, left
    int mask = 0;
    Terrain second = Grass;
    for (int i = 0; i < 4; i++)
        if (corner[i] != Grass) mask |= 1 << i, second = corner[i];
    if (mask == 0 || mask == 15) {
        std::vector<int> alike;
        for (const PlainTile& p : kPlain)
            if (p.terrain == second && p.number != kBorder) alike.push_back(p.number);
        const std::size_t quiet = std::max<std::size_t>(1, alike.size() - 1);  // the last has flowers and is rare
        return variant > 51 ? alike.back() : alike[std::size_t(variant) % quiet];
    }
    for (const TileNumber& p : kPairs)
        if (p.second == second) return p.first + mask - 1;
    return 1;
}

// ---- the world ----
struct Place {
    int x, y;
};
constexpr Place kSites[] = {{523, 524}, {233, 320}, {523, 167}, {857, 352}, {239, 848}, {523, 912}, {855, 864}};
constexpr Place kHomes[] = {{430, 598}, {501, 694}};  // where players begin: open ground all around

constexpr int kCliffs[] = {10090, 10092, 10093, 10239, 10240, 10241, 10242, 100351, 100352, 100353, 100354};

class World {
public:
    World() : corners_(std::size_t(kX) * kY, Grass) {
        for (int y = 0; y < kY; y++)
            for (int x = (y + 1) % 2; x < kX; x += 2) at(x, y) = wild(x, y);
        for (int cell : kCliffs) {  // bare rock that everybody knows
            const int row = (cell - 1) / kWide + 1, x = middle((cell - 1) % kWide + 1, row);
            at(x, row - 1) = at(x + 1, row) = at(x, row + 1) = at(x - 1, row) = Rock;
        }
        for (bool mixed = true; mixed;) {  // two foreign terrains never meet in one tile
            mixed = false;
            for (int y = 1; y <= kHigh; y++)
                for (int x = 1 + (y + 1) % 2; x < kX - 1; x += 2) {
                    Terrain first = Grass;
                    for (Terrain* c : {&at(x, y - 1), &at(x + 1, y), &at(x, y + 1), &at(x - 1, y)}) {
                        if (*c == Grass) continue;
                        if (first == Grass) first = *c;
                        if (*c != first) *c = Grass, mixed = true;
                    }
                }
        }
    }
    std::array<Terrain, 4> tile(int column, int row) const {  // both from 1
        const int x = middle(column, row);
        return {at(x, row - 1), at(x + 1, row), at(x, row + 1), at(x - 1, row)};
    }
    static int middle(int column, int row) { return 2 * column - row % 2; }
    Terrain near(double x, double y) const {  // for the small picture
        int cx = std::clamp(int(x), 0, kX - 1);
        const int cy = std::clamp(int(y), 0, kY - 1);
        if ((cx + cy) % 2 == 0) cx = cx > 0 ? cx - 1 : 1;
        return at(cx, cy);
    }
    static double relief(double x, double y) {
        static const Noise n(77, 64);
        return n.clouded(float(x / 34), float(y / 34));
    }
    static double wood(double x, double y) {
        static const Noise n(91, 256);
        return n.clouded(float(x / 17), float(y / 17));
    }
    static bool open(int x, int y, int room) {
        auto close = [&](const Place& p) { return std::abs(p.x - x) + std::abs(p.y - y) < room; };
        return std::ranges::none_of(kSites, close) && std::ranges::none_of(kHomes, close);
    }

private:
    static constexpr int kX = 2 * kWide + 2, kY = kHigh + 2;
    Terrain& at(int x, int y) { return corners_[std::size_t(y) * kX + x]; }
    const Terrain& at(int x, int y) const { return corners_[std::size_t(y) * kX + x]; }

    // Within `half` steps of where the noise has its middle: a winding line of even width.
    static bool onLine(const Noise& n, float x, float y, float size, float half) {
        const auto height = [&](float px, float py) { return n.clouded(px / size, py / size); };
        const float here = height(x, y) - .5f;
        if (std::abs(here) > .1f) return false;
        return std::abs(here) < half * std::hypot(height(x + 1, y) - .5f - here, height(x, y + 1) - .5f - here);
    }

    static Terrain wild(int x, int y) {
        static const Noise zone(5, 64), patch(6, 256), water(7, 128), rock(8, 128);
        static const Noise river(21, 128), road(33, 128), spot(45, 256);
        const float u = float(x), v = float(y);
        if (open(x, y, 4)) {  // both follow the heights of a hidden land, so that they wind and never just end
            if (onLine(river, u, v, 44, 1.05f)) return Water;
            if (onLine(road, u, v, 30, .8f)) return Dry;
            if (water.clouded(u / 58, v / 58) < .215f) return Water;
            if (const float bare = spot.clouded(u / 12, v / 12); bare > .77f || bare < .20f)
                return bare > .5f ? Rock : Dry;
        }
        if (open(x, y, 16) && rock.clouded(u / 44, v / 44) > .80f) return Rock;
        const float land = patch.clouded(u / 17, v / 17), warp = zone.clouded(u / 70, v / 70);
        const float north = 1 - v / float(kHigh) + (warp - .5f) * .5f, east = u / float(2 * kWide) + (warp - .5f) * .5f;
        if (north > .80f) return land > .36f ? Snow : Grass;                // snow in the north
        if (north < .24f && east > .55f) return land > .40f ? Ash : Grass;  // ash in the south-east
        if (east < .34f && north < .62f) return land > .52f ? Dry : Grass;  // steppe in the west
        return land > .56f ? Meadow : Grass;
    }
    std::vector<Terrain> corners_;
};

const World& world() {
    static const World one;
    return one;
}

bool closed(const std::array<Terrain, 4>& c) {
    return std::ranges::count(c, Water) > 1 || std::ranges::count(c, Rock) == 4;
}

void mapFile(const Order& o, Output& out) {
    Value ground = Value::list(), shut = Value::list(), trees = Value::list();
    std::mt19937 dice(2024);
    constexpr char kDigits[] = "0123456789abcdef";
    for (int row = 1; row <= kHigh; row++) {
        std::string line;
        for (int column = 1; column <= kWide; column++) {
            const auto corners = world().tile(column, row);
            const int n = numberOf(corners, int(dice() % 60)), cell = column + kWide * (row - 1),
                      x = World::middle(column, row);
            line += {kDigits[n >> 4], kDigits[n & 15]};
            const bool blocked = closed(corners) || std::ranges::find(kCliffs, cell) != std::end(kCliffs);
            if (blocked) shut.push(cell);
            if (blocked || corners[0] == Water || corners[2] == Water || !World::open(x, row, 4)) continue;
            const double thick = World::wood(x, row);
            if (thick < kWood ? dice() % 30 != 0 : dice() % 100 >= unsigned(34 + 300 * (thick - kWood))) continue;
            const bool cold = corners[0] == Snow || corners[0] == Rock, bare = corners[0] == Dry || corners[0] == Ash;
            constexpr int kKinds[] = {94, 95, 99, 94, 95, 98};
            trees.push(cell);
            trees.push(bare ? (dice() % 2 ? 101 : 98) : cold ? (dice() % 4 ? 95 : 98) : kKinds[dice() % 6]);
        }
        ground.push(line);
    }
    out.file(o.path() + ".tmx", Value::record({{"size", Value::list({kWide, kHigh})},
                                               {"tile", Value::list({kTileW, kTileH})},
                                               {"border", kBorder},
                                               {"ground", ground},
                                               {"closed", shut},
                                               {"trees", trees}})
                                    .json());
}

// ---- tiles ----
struct Soil {
    Colour low, middle, high;
    double grain;
};
const Soil& soil(Terrain t) {
    static const std::array<Soil, 7> all = {{{0x5F7F39, 0x7A9A48, 0x9DB05C, .30},
                                             {0x4B6C33, 0x638A3E, 0x86A44E, .34},
                                             {0x93804C, 0xB09A5E, 0xCBB67C, .26},
                                             {0x77705F, 0x918A78, 0xB1AA98, .34},
                                             {0xC4D2DC, 0xDDE7EC, 0xF6FAFB, .10},
                                             {0x4E4C56, 0x64606C, 0x807A86, .24},
                                             {0x2A6A94, 0x3A86AE, 0x6FB4CC, .10}}};
    return all[t];
}

// u and v run along the tile's edges, 0 to 1; whatever is drawn from them repeats from tile to tile.
double clouds(int seed, double u, double v) {
    auto layer = [&](int k, int cells) {
        return double(Noise(unsigned(seed + k), cells).at(float(u * cells), float(v * cells)));
    };
    return .46 * layer(0, 4) + .27 * layer(1, 8) + .16 * layer(2, 20) + .11 * layer(3, 48);
}

Colour soilAt(Terrain t, int variant, double u, double v) {
    const Soil& s = soil(t);
    double n = clouds(11 + 7 * t, u, v);
    if (variant) {  // variants differ in the middle only
        const double inside = std::clamp(std::min({u, 1 - u, v, 1 - v}) * 5, 0.0, 1.0);
        n = n * (1 - inside) + clouds(100 * variant + t, u, v) * inside;
    }
    n = std::clamp((n - .5) * (t == Grass || t == Meadow ? 1.15 : 1.6) + .5, 0.0, 1.0);
    const Colour k = n < .5 ? mixed(s.low, s.middle, n * 2) : mixed(s.middle, s.high, n * 2 - 1);
    double grain =
        .6 * Noise(7, 60).at(float(u * 60), float(v * 60)) + .4 * Noise(8, 97).at(float(u * 97), float(v * 97));
    if (t == Water) grain = .5 + .5 * std::pow(std::sin(clouds(3, u, v) * 7 + v * 2 * std::numbers::pi * 9), 6);
    const double light = 1 - s.grain / 2 + s.grain * grain;
    return {k.r * light, k.g * light, k.b * light};
}

Picture tile(const std::array<Terrain, 4>& corner, int variant) {
    Picture p(kTileW, kTileH);
    Terrain second = corner[0];
    for (Terrain t : corner)
        if (t != Grass) second = t;
    const bool pair = std::ranges::any_of(corner, [&](Terrain t) { return t != second; });
    for (int y = 0; y < kTileH; y++)
        for (int x = 0; x < kTileW; x++) {
            const double a = (x + .5 - kTileW / 2) / (kTileW / 2), b = (y + .5 - kTileH / 2) / (kTileH / 2);
            if (std::abs(a) + std::abs(b) > 1.03) continue;  // a hair wider than the cell, so that no seam shows
            const double u = (a + b) / 2 + .5, v = (b - a) / 2 + .5, uu = u - std::floor(u), vv = v - std::floor(v);
            Colour k = soilAt(pair ? Grass : second, variant, uu, vv);
            if (pair) {
                const double share[4] = {(1 - u) * (1 - v), u * (1 - v), u * v, (1 - u) * v};
                double s = (clouds(77, uu, vv) - .5) * .75;
                for (int i = 0; i < 4; i++)
                    if (corner[i] == second) s += share[i];
                k = mixed(k, soilAt(second, 0, uu, vv), std::clamp((s - .40) / .16, 0.0, 1.0));
                if (second == Water) k = mixed(k, 0xD6C896, std::exp(-std::pow((s - .47) / .035, 2)) * .75);  // beach
            }
            std::uint8_t* px = p.at(x, y);
            px[0] = std::uint8_t(std::min(1.0, k.r) * 255), px[1] = std::uint8_t(std::min(1.0, k.g) * 255),
            px[2] = std::uint8_t(std::min(1.0, k.b) * 255), px[3] = 255;
        }
    return p;
}

// Grass and flowers grow well inside a tile, so that its neighbours do not cut them.
void grow(Picture& p, int count, bool ash, unsigned seed) {
    Picture inner = p;
    for (int y = 0; y < p.h; y++)
        for (int x = 0; x < p.w; x++)
            if (std::abs(2 * x + 1 - p.w) * p.h + std::abs(2 * y + 1 - p.h) * p.w > p.w * p.h * 22 / 25)
                inner.at(x, y)[3] = 0;
    plantMeadow(inner, count, ash, seed);
    over(p, inner, 0, 0);
}

Picture groundTile(const Order& o) {
    const int n = o.number(0);
    for (const PlainTile& p : kPlain)
        if (p.number == n) {
            Picture one = tile({p.terrain, p.terrain, p.terrain, p.terrain}, p.variant);
            if (n == 100 || n == 102) grow(one, 46, false, unsigned(n));
            if (p.terrain == Ash) grow(one, 60, true, unsigned(n));
            return one;
        }
    for (const TileNumber& p : kPairs)
        if (n >= p.first && n < p.first + 14) {
            std::array<Terrain, 4> corner{};
            for (int i = 0; i < 4; i++) corner[std::size_t(i)] = (n - p.first + 1) >> i & 1 ? p.second : Grass;
            return tile(corner, 0);
        }
    return tile({Grass, Grass, Grass, Grass}, 0);
}

// A plot of the fields outside the walls: one tile of earth, ploughed when it is free.
Picture plot(const Order& o) {
    const Picture p = tile({Dry, Dry, Dry, Dry}, o.number(0));
    Picture out = fit(p, o.w, o.h);
    Canvas edge(o.w, o.h);
    edge.polygon({{o.w / 2.0, 3}, {o.w - 5.0, o.h / 2.0}, {o.w / 2.0, o.h - 3.0}, {5, o.h / 2.0}});
    edge.line(Colour(0x5A3A1C, .7), 3);
    over(out, edge.picture(), 0, 0);
    return out;
}

// The whole world at a glance, lit from the upper left.
Picture smallWorld(const Order& o) {
    Picture p(o.w, o.h);
    for (int y = 0; y < o.h; y++)
        for (int x = 0; x < o.w; x++) {
            const double wx = (x + .5) * 2 * kWide / o.w, wy = (y + .5) * kHigh / o.h;
            double r = 0, g = 0, b = 0;
            constexpr int kReach = 2, kPoints = (2 * kReach + 1) * (2 * kReach + 1);
            for (int i = 0; i < kPoints; i++) {
                const Colour k = soil(world().near(wx + (i % 5 - kReach) * 1.6, wy + (i / 5 - kReach) * 1.6)).middle;
                r += k.r / kPoints, g += k.g / kPoints, b += k.b / kPoints;
            }
            const double woods = std::clamp((World::wood(wx, wy) - kWood + .08) * 7, 0.0, .5);
            r += (.20 - r) * woods, g += (.33 - g) * woods, b += (.16 - b) * woods;
            const double slope = World::relief(wx - 4, wy - 4) - World::relief(wx + 4, wy + 4),
                         edge = std::min({x, y, o.w - 1 - x, o.h - 1 - y});
            const double light = (.92 - slope * 1.1) * (.62 + .38 * std::min(1.0, edge / 40));
            std::uint8_t* px = p.at(x, y);
            px[0] = std::uint8_t(std::clamp(r * light * 1.04, 0.0, 1.0) * 255),
            px[1] = std::uint8_t(std::clamp(g * light, 0.0, 1.0) * 255);
            px[2] = std::uint8_t(std::clamp(b * light * .94, 0.0, 1.0) * 255), px[3] = 255;
        }
    Canvas rim(o.w, o.h);
    rim.metal([&] { rim.roundRect(3, 3, o.w - 6, o.h - 6, 5); }, 0, o.h, 3);
    over(p, rim.picture(), 0, 0);
    return p;
}

// A plate that points rightwards, with room for a distance.
Picture wayPlate(const Order& o) {
    const double w = o.w, h = o.h, tip = h * .55;
    Canvas p(o.w, o.h);
    const auto shape = [&](double in) {
        p.polygon({{in, in}, {w - tip, in}, {w - in, h / 2}, {w - tip, h - in}, {in, h - in}, {in + h * .16, h / 2}});
    };
    shape(3);
    p.down(0, h, {tone::night[2], tone::night[0]});
    p.metal([&] { shape(3); }, 0, h, 3);
    return p.picture();
}

}  // namespace

Chapter worldMapRecipes() {
    return {{"WorldMap.cpp", "Glow.cpp", "Solids.cpp"},
            {{"ground_tile", groundTile}, {"plot", plot}, {"small_world", smallWorld}, {"way_plate", wayPlate}},
            {},
            {{"world_map", mapFile}}};
}

}  // namespace art
