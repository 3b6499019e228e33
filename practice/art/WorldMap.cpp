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
#include <set>

#include "Canvas.h"
#include "Glow.h"
#include "Recipes.h"
#include "Solids.h"
#include "Store.h"
#include "Terrain.h"

namespace art {

namespace {

constexpr int kWide = 512, kHigh = 1024, kTileW = 256, kTileH = 128;

// For each point of a field the share, from 0 to 1, of those around it that `are`.
template <class Are>
std::vector<float> sharesAround(int w, int h, int reach, Are are) {
    // A table of sums makes the cost independent of reach: sum(x, y) counts the matching points in
    // the first x columns and y rows. Its first row and column stay 0, so the edge needs no
    // special case.
    std::vector<int> sums(static_cast<std::size_t>((w + 1) * (h + 1)));  // of what lies above and to the left
    const auto sum = [&](int x, int y) -> int& { return sums[static_cast<std::size_t>(y * (w + 1) + x)]; };
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) sum(x + 1, y + 1) = are(x, y) + sum(x, y + 1) + sum(x + 1, y) - sum(x, y);
    std::vector<float> shares;
    shares.reserve(static_cast<std::size_t>(w * h));
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) {
            // The window is cut at the edges and the count divided by what is left of it: with a
            // reach of 16, a corner point looks at 17 * 17 = 289 points instead of 33 * 33 = 1089.
            const int left = std::max(0, x - reach), right = std::min(w, x + reach + 1);
            const int top = std::max(0, y - reach), foot = std::min(h, y + reach + 1);
            shares.push_back(
                static_cast<float>(sum(right, foot) - sum(left, foot) - sum(right, top) + sum(left, top)) /
                ((right - left) * (foot - top)));
        }
    return shares;
}

// ---- the world ----
class World {
public:
    World() : grounds_(static_cast<std::size_t>(kX) * kY, Grass), corners_(grounds_) {
        // The borders of the climates are smooth, so that only few tiles hold grass of two climates beside a shore.
        constexpr int kSmooth = 80;
        constexpr float kReigns = 0.5f;
        const auto reign = [&](Climate climate, Terrain ground) {
            const auto shares = sharesAround(kX, kY, kSmooth, [&](int x, int y) { return climateAt(x, y) == climate; });
            for (std::size_t i = 0; i < shares.size(); ++i)
                if (shares[i] > kReigns) grounds_[i] = ground;
        };
        reign(Cold, Frost);
        reign(Burnt, Scorch);
        for (int y = 0; y < kY; ++y)
            for (int x = (y + 1) % 2; x < kX; x += 2) corners_[index(x, y)] = painted(x, y);
    }
    // The corners go top, right, bottom, left, the order in which the function tile weighs them. x
    // + y must be even, and both must lie at least one step inside the field; nothing checks it.
    Corners tile(int x, int y) const { return {at(x, y - 1), at(x + 1, y), at(x, y + 1), at(x - 1, y)}; }
    Terrain near(double x, double y) const {  // for the small picture
        int cx = std::clamp(static_cast<int>(x), 0, kX - 1);
        const int cy = std::clamp(static_cast<int>(y), 0, kY - 1);
        // An even sum is the middle of a tile, where no terrain was painted; step to the left, or
        // to the right at x = 0.
        if ((cx + cy) % 2 == 0) cx = cx > 0 ? cx - 1 : 1;
        return at(cx, cy);
    }

private:
    static constexpr int kX = 2 * kWide + 2, kY = kHigh + 2;
    static std::size_t index(int x, int y) { return static_cast<std::size_t>(y) * kX + static_cast<std::size_t>(x); }
    Terrain at(int x, int y) const { return corners_[index(x, y)]; }

    // What grows on the ground of its climate stays away from the next one.
    Terrain painted(int x, int y) const {
        const Terrain own = terrainAt(x, y), ground = grounds_[index(x, y)];
        if (own >= Rock) return own;
        // Snow belongs to Frost, Ash to Scorch, Meadow and Dry to Grass; anything else becomes the
        // plain ground. So does a native corner if one of the eight corners it shares a tile with
        // has other ground. Thus no tile joins, say, Meadow with Frost, which keeps the number of
        // joints down.
        const bool native = ground == Frost ? own == Snow : ground == Scorch ? own == Ash : own == Meadow || own == Dry;
        const auto isAlike = [&](int dx, int dy) {
            return grounds_[index(std::clamp(x + dx, 0, kX - 1), std::clamp(y + dy, 0, kY - 1))] == ground;
        };
        constexpr int kSharedTiles[][2] = {{1, 1}, {1, -1}, {-1, 1}, {-1, -1}, {2, 0}, {-2, 0}, {0, 2}, {0, -2}};
        const auto isForeign = [&](const int(&way)[2]) { return !isAlike(way[0], way[1]); };
        return native && std::ranges::none_of(kSharedTiles, isForeign) ? own : ground;
    }

    std::vector<Terrain> grounds_;  // what lies there where nothing else does
    std::vector<Terrain> corners_;
};

const World& world() {
    static const World one;
    return one;
}

// ---- numbers of the tiles: first those of one terrain, then all that join several, as the world needs them ----
struct PlainTile {
    Terrain terrain;
    int variant;
};
// The place in this list, counted from 1, is the tile's number, so a row put in between shifts the
// numbers after it. Number 7, {Rock, 9}, is kBorder, which numberOf does not deal out; with 27
// entries the joints start at 28.
constexpr PlainTile kPlain[] = {{Grass, 0},  {Grass, 1},  {Grass, 2},  {Grass, 3},  {Grass, 4},  {Grass, 5}, {Rock, 9},
                                {Meadow, 0}, {Meadow, 1}, {Meadow, 2}, {Meadow, 3}, {Dry, 0},    {Dry, 1},   {Rock, 1},
                                {Rock, 2},   {Water, 0},  {Ash, 0},    {Ash, 1},    {Snow, 0},   {Snow, 1},  {Snow, 2},
                                {Frost, 0},  {Frost, 1},  {Frost, 2},  {Scorch, 0}, {Scorch, 1}, {Scorch, 2}};
constexpr int kPlains = static_cast<int>(std::size(kPlain)), kBorder = 7;

bool isPlain(const Corners& corners) { return std::ranges::count(corners, corners[0]) == 4; }

const std::vector<Corners>& joints() {
    static const std::vector<Corners> all = [] {
        // The set drops duplicates and sorts, and stable_partition keeps that order within both
        // halves, so the same world gives the same numbers again; mapFile and groundTile must
        // agree on them.
        std::set<Corners> met;
        for (int row = 1; row <= kHigh; ++row)
            for (int column = 1; column <= kWide; ++column)
                if (const Corners corners = world().tile(2 * column - row % 2, row); !isPlain(corners))
                    met.insert(corners);
        std::vector<Corners> list(met.begin(), met.end());
        // Players live in the mild lands: their tiles come first and share the sheets that are always there.
        std::ranges::stable_partition(list, [](const Corners& corners) {
            return std::ranges::none_of(corners, [](Terrain terrain) {
                return terrain == Frost || terrain == Scorch || terrain == Snow || terrain == Ash;
            });
        });
        return list;
    }();
    return all;
}

int numberOf(const Corners& corners, int dice) {
    // Grass has the numbers 1 to 6: a dice of 13 gives 13 % 5 = 3 and so number 4, while 52 to 59
    // give the last, 6. Water has a single tile; without the max below, the remainder would divide
    // by 0.
    if (isPlain(corners)) {
        std::vector<int> alike;
        for (int i = 0; i < kPlains; ++i)
            if (kPlain[i].terrain == corners[0] && i + 1 != kBorder) alike.push_back(i + 1);
        const std::size_t quiet = std::max<std::size_t>(1, alike.size() - 1);  // the last has flowers and is rare
        return dice > 51 ? alike.back() : alike[static_cast<std::size_t>(dice) % quiet];
    }
    static const auto numbers = [] {
        std::map<Corners, int> all;
        for (const Corners& c : joints()) all.emplace(c, kPlains + 1 + static_cast<int>(all.size()));
        return all;
    }();
    return numbers.at(corners);
}

void mapFile(const Order& order, Output& out) {
    Value ground = Value::list(), shut = Value::list(), trees = Value::list();
    // A fixed seed with a plain remainder gives the same dice with any standard library, as the
    // standard fixes the sequence of mt19937 but not the results of its distributions.
    std::mt19937 dice(2024);
    constexpr char kDigits[] = "0123456789abcdef";
    for (int row = 1; row <= kHigh; ++row) {
        std::string tiles, closed, scenery;
        // Two hex digits for a number, 28 becoming "1c"; the number must lie between 0 and 255, or
        // kDigits would be read past its end.
        const auto add = [&](std::string& to, int number) { to += {kDigits[number >> 4], kDigits[number & 15]}; };
        for (int column = 1; column <= kWide; ++column) {
            // Odd rows lie half a tile to the left: the first middle is 1 in row 1 and 2 in row 2,
            // which keeps the sum with the row even, as World::tile needs.
            const int middle = 2 * column - row % 2;
            const Corners corners = world().tile(middle, row);
            // The dice are rolled for joints too, though they ignore them, so a changed corner
            // does not shift the dice of the tiles after it.
            add(tiles, numberOf(corners, static_cast<int>(dice() % 60)));
            closed += isShut(corners) ? '1' : '0';
            add(scenery, sceneryAt(middle, row, corners));
        }
        ground.push(tiles);
        shut.push(closed);
        trees.push(scenery);
    }
    out.file(
        order.path() + ".tmx", Value::record({{"size", Value::list({kWide, kHigh})},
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
const Soil& soil(Terrain terrain) {  // in their order
    static const Soil all[] = {
        {0x5F7F39, 0x7A9A48, 0x9DB05C, 0.30},  // Grass
        {0x8C9A7C, 0xA6B294, 0xC2CBB2, 0.26},  // Frost
        {0x6A5842, 0x866F52, 0xA48A66, 0.30},  // Scorch
        {0x4B6C33, 0x638A3E, 0x86A44E, 0.34},  // Meadow
        {0xC4D2DC, 0xDDE7EC, 0xF6FAFB, 0.10},  // Snow
        {0x4A474C, 0x605B60, 0x7C7578, 0.24},  // Ash
        {0x93804C, 0xB09A5E, 0xCBB67C, 0.26},  // Dry
        {0x77705F, 0x918A78, 0xB1AA98, 0.34},  // Rock
        {0x2A6A94, 0x3A86AE, 0x6FB4CC, 0.10},  // Water
    };
    return all[terrain];
}

// u and v run along the tile's edges, 0 to 1; whatever is drawn from them repeats from tile to tile.
double clouds(int seed, double u, double v, double fine = 1) {
    auto layer = [&](int k, int cells) {
        return static_cast<double>(Noise(static_cast<unsigned>(seed + k), cells)
                                       .at(static_cast<float>(u * cells), static_cast<float>(v * cells)));
    };
    // With fine at 1 the weights add up to 1. A smaller fine puts the middle value 0.5 in place of
    // what it takes from the two finest layers, so the detail fades but the level stays.
    return 0.46 * layer(0, 4) + 0.27 * layer(1, 8) + 0.27 * (1 - fine) * 0.5 +
           fine * (0.16 * layer(2, 20) + 0.11 * layer(3, 48));
}

Colour soilAt(Terrain terrain, int variant, double u, double v) {
    const Soil& tones = soil(terrain);
    double place = clouds(11 + 7 * terrain, u, v);
    if (variant) {  // variants differ in the middle only
        // Falls from 1 at a fifth of the tile inwards to 0 at its edge, so the variants of a
        // terrain share one edge and can lie side by side.
        const double inside = std::clamp(std::min({u, 1 - u, v, 1 - v}) * 5, 0.0, 1.0);
        place = place * (1 - inside) + clouds(100 * variant + terrain, u, v) * inside;
    }
    // Stretches or dampens the contrast around 0.5: a place of 0.7 becomes 0.82 at a factor of
    // 1.6, which is 64 percent of the way from middle to high, but 0.66 for Water.
    place = std::clamp(
        (place - 0.5) * (terrain == Water                        ? 0.8
                         : terrain == Grass || terrain == Meadow ? 1.15
                                                                 : 1.6) +
            0.5,
        0.0, 1.0);
    const Colour colour =
        place < 0.5 ? mixed(tones.low, tones.middle, place * 2) : mixed(tones.middle, tones.high, place * 2 - 1);
    double grain = 0.6 * Noise(7, 60).at(static_cast<float>(u * 60), static_cast<float>(v * 60)) +
                   0.4 * Noise(8, 97).at(static_cast<float>(u * 97), static_cast<float>(v * 97));
    // Nine whole waves fit into v, so the water joins at the tile's edges. The even power turns
    // both halves of a wave into a narrow crest and keeps the grain between 0.5 and 1.
    if (terrain == Water) grain = 0.5 + 0.5 * std::pow(std::sin(clouds(3, u, v) * 7 + v * 2 * std::numbers::pi * 9), 6);
    const double light = 1 - tones.grain / 2 + tones.grain * grain;
    // light can exceed 1, so whoever turns this into bytes must cap it, as tile does.
    return {colour.r * light, colour.g * light, colour.b * light};
}

Picture tile(const Corners& corner, int variant) {
    Picture picture(kTileW, kTileH);
    // Sorted by terrain, which is also the order of painting: a terrain with a higher value covers
    // a lower one.
    const std::set<Terrain> lands(corner.begin(), corner.end());
    if (lands.size() > 1) variant = 0;
    for (int y = 0; y < kTileH; ++y)
        for (int x = 0; x < kTileW; ++x) {
            const double acrossX = (x + 0.5 - kTileW / 2) / (kTileW / 2),
                         acrossY = (y + 0.5 - kTileH / 2) / (kTileH / 2);
            if (std::abs(acrossX) + std::abs(acrossY) > 1.03)
                continue;  // a hair wider than the cell, so that no seam shows
            // u runs from the top corner to the right one, v from the top to the left one. The
            // extra hair puts them slightly outside 0 to 1; inU and inV wrap them, -0.01 to 0.99,
            // so the pattern goes on as in the next tile.
            const double u = (acrossX + acrossY) / 2 + 0.5, v = (acrossY - acrossX) / 2 + 0.5, inU = u - std::floor(u),
                         inV = v - std::floor(v);
            const double share[4] = {(1 - u) * (1 - v), u * (1 - v), u * v, (1 - u) * v};
            Colour colour = soilAt(*lands.begin(), variant, inU, inV);
            for (auto land = std::next(lands.begin()); land != lands.end(); ++land) {  // each lies over those before it
                // Lands above this one are left out of the comparison, since they are painted over
                // it later; the tiny start of under avoids a division by 0 at their corners.
                double own = 0, under = 1e-6;
                for (int i = 0; i < 4; ++i) {
                    if (corner[i] == *land) own += share[i];
                    if (corner[i] <= *land) under += share[i];
                }
                // Along an edge just its two corners have a share, so both neighbours blend alike.
                // With clouds within 0 to 1, the noise moves reach by at most 0.375: a land
                // missing from the edge stays below 0.40 and does not show there, one that owns it
                // stays above 0.56 and covers it wholly. Changing one of these numbers alone can
                // open seams.
                const double reach = own / under + (clouds(77, inU, inV, *land == Water ? 0.25 : 1) - 0.5) * 0.75;
                colour = mixed(colour, soilAt(*land, 0, inU, inV), std::clamp((reach - 0.40) / 0.16, 0.0, 1.0));
                if (*land == Water)
                    colour = mixed(colour, 0xD6C896, std::exp(-std::pow((reach - 0.47) / 0.035, 2)) * 0.75);  // beach
            }
            std::uint8_t* pixel = picture.at(x, y);
            pixel[0] = static_cast<std::uint8_t>(std::min(1.0, colour.r) * 255),
            pixel[1] = static_cast<std::uint8_t>(std::min(1.0, colour.g) * 255),
            pixel[2] = static_cast<std::uint8_t>(std::min(1.0, colour.b) * 255), pixel[3] = 255;
        }
    return picture;
}

// Grass and flowers grow well inside a tile, so that its neighbours do not cut them.
void grow(Picture& picture, int count, bool ash, unsigned seed) {
    Picture inner = picture;
    // The diamond of tile in whole numbers: beyond 0.88 of the way from the middle to the edge,
    // the copy becomes transparent before anything is planted on it.
    for (int y = 0; y < picture.h; ++y)
        for (int x = 0; x < picture.w; ++x)
            if (std::abs(2 * x + 1 - picture.w) * picture.h + std::abs(2 * y + 1 - picture.h) * picture.w >
                picture.w * picture.h * 22 / 25)
                inner.at(x, y)[3] = 0;
    plantMeadow(inner, count, ash, seed);
    over(picture, inner, 0, 0);
}

Picture groundTile(const Order& order) {
    // The reverse of numberOf: 28 is the first of joints(). The number must be at least 1; one too
    // large makes at throw, and the order fails.
    const int number = order.number(0);
    if (number > kPlains) return tile(joints().at(static_cast<std::size_t>(number - kPlains - 1)), 0);
    const PlainTile& plain = kPlain[number - 1];
    Picture picture = tile({plain.terrain, plain.terrain, plain.terrain, plain.terrain}, plain.variant);
    // These are the last variants of Grass and Meadow in kPlain, the ones numberOf deals out
    // rarely; the two places must change together.
    const bool flowers =
        (plain.terrain == Grass && plain.variant == 5) || (plain.terrain == Meadow && plain.variant == 3);
    if (flowers) grow(picture, 16, false, static_cast<unsigned>(number));
    if (plain.terrain == Ash) grow(picture, 60, true, static_cast<unsigned>(number));
    return picture;
}

// A plot of the fields outside the walls: one tile of earth, ploughed when it is free.
Picture plot(const Order& order) {
    const Picture picture = tile({Dry, Dry, Dry, Dry}, order.number(0));
    Picture out = fit(picture, order.w, order.h);
    Canvas edge(order.w, order.h);
    edge.polygon(
        {{order.w / 2.0, 3}, {order.w - 5.0, order.h / 2.0}, {order.w / 2.0, order.h - 3.0}, {5, order.h / 2.0}});
    edge.line(Colour(0x5A3A1C, 0.7), 3);
    over(out, edge.picture(), 0, 0);
    return out;
}

// The whole world at a glance: quiet areas with borders of ink, so that names can be read on them.
Picture smallWorld(const Order& order) {
    struct Area {
        Terrain terrain;
        float weight;  // what is narrow must not be lost
        Colour colour;
    };
    const Area areas[] = {{Grass, 0.8f, 0x8A9A5C},  {Meadow, 0.6f, 0x7C9252}, {Dry, 1, 0xC2A468},
                          {Ash, 1.2f, 0x6E5E58},    {Snow, 1.2f, 0xD4DCE0},   {Frost, 0.8f, 0xB0B898},
                          {Scorch, 0.8f, 0x96805F}, {Rock, 1.3f, 0x94846C},   {Water, 1.6f, 0x5C8494}};
    constexpr int kReach = 16;
    std::vector<std::size_t> owner(static_cast<std::size_t>(order.w * order.h));
    std::vector<float> most(owner.size());
    // A pixel goes to the area with the largest weighted share of the 33 by 33 pixels around it:
    // 40 percent Water claims 0.64 and beats 60 percent Grass with 0.48. On a tie the earlier area
    // keeps the pixel.
    for (std::size_t area = 0; area < std::size(areas); ++area) {
        const std::vector<float> shares = sharesAround(order.w, order.h, kReach, [&](int x, int y) {
            return world().near((x + 0.5) * 2 * kWide / order.w, (y + 0.5) * kHigh / order.h) == areas[area].terrain;
        });
        for (std::size_t i = 0; i < owner.size(); ++i)
            if (const float claim = shares[i] * areas[area].weight; claim > most[i]) most[i] = claim, owner[i] = area;
    }
    Picture picture(order.w, order.h);
    const Colour ink = 0x2A1608;
    for (int y = 0; y < order.h; ++y)
        for (int x = 0; x < order.w; ++x) {
            const auto at = [&](int px, int py) {
                return owner[static_cast<std::size_t>(std::min(py, order.h - 1) * order.w + std::min(px, order.w - 1))];
            };
            // Looks just right and down, so a border is one pixel wide instead of two; in the last
            // column and row, at compares the pixel with itself.
            const bool border = at(x, y) != at(x + 1, y) || at(x, y) != at(x, y + 1);
            const double edge = std::min({x, y, order.w - 1 - x, order.h - 1 - y});
            // Rises from 0.7 at the rim to 0.9 from 40 pixels inwards; as it stays below 1, the
            // bytes need no cap.
            const double light = 0.7 + 0.2 * std::min(1.0, edge / 40);
            const Colour colour = mixed(areas[at(x, y)].colour, ink, border ? 0.6 : 0);
            std::uint8_t* pixel = picture.at(x, y);
            pixel[0] = static_cast<std::uint8_t>(colour.r * light * 255),
            pixel[1] = static_cast<std::uint8_t>(colour.g * light * 255);
            pixel[2] = static_cast<std::uint8_t>(colour.b * light * 255), pixel[3] = 255;
        }
    Canvas rim(order.w, order.h);
    rim.metal([&] { rim.roundRect(3, 3, order.w - 6, order.h - 6, 5); }, 0, order.h, 3);
    over(picture, rim.picture(), 0, 0);
    return picture;
}

}  // namespace

// Kitchen takes the marks of the files in the first list into the stamps, so a change to one of
// them remakes the orders of all four recipes. mapFile stands apart because it writes its own
// file, while the others return a picture.
Chapter worldMapRecipes() {
    return {
        {"WorldMap.cpp", "Terrain.h", "Terrain.cpp", "Noise.cpp", "Solids.cpp"},
        {{"ground_tile", groundTile}, {"plot", plot}, {"small_world", smallWorld}},
        {},
        {{"world_map", mapFile}}};
}

}  // namespace art
