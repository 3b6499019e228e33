#include "Terrain.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "Glow.h"

namespace art {

namespace {

struct Place {
    int x, y;
};
constexpr Place kSites[] = {{523, 524}, {233, 320}, {523, 167}, {857, 352}, {239, 848}, {523, 912}, {855, 864}};
constexpr Place kHomes[] = {{430, 598}, {501, 694}};  // where players begin: open ground all around
constexpr int kCliffs[] = {10090, 10092, 10093, 10239, 10240, 10241, 10242, 100351, 100352, 100353, 100354};

bool isOpen(int x, int y, int room) {
    const auto close = [&](const Place& place) { return std::abs(place.x - x) + std::abs(place.y - y) < room; };
    return std::ranges::none_of(kSites, close) && std::ranges::none_of(kHomes, close);
}
bool isSettled(int x, int y) {  // most cities stand here
    constexpr int kAround = 110;
    return std::ranges::any_of(
        kHomes, [&](const Place& place) { return std::abs(place.x - x) + std::abs(place.y - y) < kAround; });
}

// Steps to the nearest of the cliffs that everybody knows.
int toCliff(int x, int y) {
    int least = kLandWide;
    for (const int cell : kCliffs) {
        const int row = (cell - 1) / 512 + 1, middle = 2 * ((cell - 1) % 512 + 1) - row % 2;
        least = std::min(least, std::abs(x - middle) + std::abs(y - row));
    }
    return least;
}

// Within `half` steps of where the noise has its middle: a winding line of even width.
bool onLine(const Noise& noise, float x, float y, float size, float half) {
    const auto height = [&](float px, float py) { return noise.clouded(px / size, py / size); };
    const float here = height(x, y) - 0.5f;
    if (std::abs(here) > 0.1f) return false;
    return std::abs(here) < half * std::hypot(height(x + 1, y) - 0.5f - here, height(x, y + 1) - 0.5f - here);
}

// From 0 in the south to 1 in the north, with crooked borders.
float north(float u, float v) {
    static const Noise zone(5, 64);
    return 1 - v / kLandHigh + (zone.clouded(u / 70, v / 70) - 0.5f) * 0.5f;
}
float east(float u, float v) {
    static const Noise zone(5, 64);
    return u / kLandWide + (zone.clouded(u / 70, v / 70) - 0.5f) * 0.5f;
}
bool isCold(float u, float v) { return north(u, v) > 0.80f; }
bool isBurnt(float u, float v) { return north(u, v) < 0.24f && east(u, v) > 0.55f; }

Terrain wild(int x, int y) {
    static const Noise patch(6, 256), water(7, 128), rock(8, 128), river(21, 128), road(33, 128), spot(45, 256),
        ridge(57, 128), range(63, 128);
    const float u = static_cast<float>(x), v = static_cast<float>(y);
    if (const int steps = toCliff(x, y); steps <= 3) return steps == 1 ? Rock : Grass;
    if (isOpen(x, y, 4)) {  // all follow the heights of a hidden land, so that they wind and never just end
        if (onLine(river, u, v, 44, 1.05f) || water.clouded(u / 58, v / 58) < 0.215f) return Water;
        if (onLine(road, u, v, 30, 0.8f)) return Dry;
        if (isOpen(x, y, 14) && range.clouded(u / 36, v / 36) > 0.50f && onLine(ridge, u, v, 64, 2.2f)) return Rock;
        if (const float bare = spot.clouded(u / 12, v / 12); bare > 0.77f || bare < 0.20f)
            return bare > 0.5f ? Rock : Dry;
    }
    if (isOpen(x, y, 16) && rock.clouded(u / 44, v / 44) > 0.80f) return Rock;
    const float land = patch.clouded(u / 17, v / 17);
    if (isCold(u, v)) return land > 0.36f ? Snow : Grass;
    if (isBurnt(u, v)) return land > 0.40f ? Ash : Grass;
    if (east(u, v) < 0.34f && north(u, v) < 0.62f) return land > 0.52f ? Dry : Grass;  // steppe in the west
    return land > 0.56f ? Meadow : Grass;
}

unsigned thrown(int x, int y) {  // chance that a place keeps
    unsigned h = static_cast<unsigned>(x) * 0x27D4EB2Fu ^ static_cast<unsigned>(y) * 0x165667B1u;
    h ^= h >> 15, h *= 0x2C1B3C6Du, h ^= h >> 12, h *= 0x297A2D39u, h ^= h >> 15;
    return h;
}

// What stands there now and then; the first that the dice allow.
struct Thing {
    unsigned of1000;
    int picture;
};
template <std::size_t N>
int drawn(const Thing (&things)[N], unsigned dice) {
    for (const Thing& thing : things) {
        if (dice < thing.of1000) return thing.picture;
        dice -= thing.of1000;
    }
    return 0;
}

constexpr Thing kOnWater[] = {{10, 135}, {22, 136}};  // a boat, rocks
constexpr Thing kOnShore[] = {{200, 137}, {50, 98}};  // reeds
constexpr Thing kPeaks[] = {{60, 110}, {60, 111}, {60, 112}, {60, 118}, {60, 119}, {60, 125}, {120, 95}, {160, 98}};
constexpr Thing kIcyPeaks[] = {{120, 113}, {120, 114}, {120, 115}, {120, 120}, {160, 121}};
constexpr Thing kFirePeaks[] = {{170, 116}, {170, 117}, {200, 124}, {60, 123}};
constexpr Thing kGreenWood[] = {{330, 94}, {300, 95}, {230, 99}, {40, 138}, {20, 98}};
constexpr Thing kGreen[] = {{75, 94}, {60, 95}, {36, 98}, {110, 138}, {3, 132}, {3, 133}};  // a tower, standing stones
constexpr Thing kCopse[] = {{300, 94}, {280, 95}, {90, 98}, {120, 138}};
constexpr Thing kPasture[] = {{60, 94}, {40, 95}, {80, 98}, {190, 138}, {5, 133}};
constexpr Thing kColdWood[] = {{620, 120}, {60, 121}};
constexpr Thing kCold[] = {{26, 120}, {16, 121}, {3, 133}};
constexpr Thing kBurntWood[] = {{420, 123}, {60, 124}};
constexpr Thing kBurnt[] = {{30, 123}, {20, 124}, {4, 134}};  // bones
constexpr Thing kSteppeWood[] = {{300, 122}, {60, 101}};
constexpr Thing kSteppe[] = {{24, 122}, {16, 101}, {3, 134}, {2, 132}};

}  // namespace

Terrain terrainAt(int x, int y) {
    constexpr Place kSharedTiles[] = {{1, 1}, {1, -1}, {-1, 1}, {-1, -1}, {2, 0}, {-2, 0}, {0, 2}, {0, -2}};
    const Terrain own = wild(x, y);
    const auto yields = [&](const Place& place) { return wild(x + place.x, y + place.y) > own; };
    return own != Grass && std::ranges::any_of(kSharedTiles, yields) ? Grass : own;
}

Climate climateAt(int x, int y) {
    const float u = static_cast<float>(x), v = static_cast<float>(y);
    return isCold(u, v) ? Cold : isBurnt(u, v) ? Burnt : Mild;
}

bool isShut(const Corners& corners) {
    return std::ranges::count(corners, Water) > 1 || std::ranges::count(corners, Rock) == 4;
}

bool isShut(int x, int y) {
    const auto of = [&](Terrain (*corner)(int, int)) {
        return Corners{corner(x, y - 1), corner(x + 1, y), corner(x, y + 1), corner(x - 1, y)};
    };
    return isShut(of(wild)) && isShut(of(terrainAt));  // the second takes longer and only ever gives more grass
}

int sceneryAt(int x, int y, const Corners& corners) {
    const auto isSite = [&](const Place& place) { return std::abs(place.x - x) + std::abs(place.y - y) < 4; };
    if (std::ranges::any_of(kSites, isSite)) return 0;
    const float u = static_cast<float>(x), v = static_cast<float>(y);
    const unsigned dice = thrown(x, y) % 1000;
    const bool cold = isCold(u, v), burnt = isBurnt(u, v), wooded = forestAt(u, v) > 0;
    switch (std::ranges::count(corners, Water)) {
        case 0:
            break;
        case 4:
            return drawn(kOnWater, dice);
        default:
            return cold || burnt ? 0 : drawn(kOnShore, dice);
    }
    if (std::ranges::count(corners, Rock) == 4)
        return cold ? drawn(kIcyPeaks, dice) : burnt ? drawn(kFirePeaks, dice) : drawn(kPeaks, dice);
    if (cold) return wooded ? drawn(kColdWood, dice) : drawn(kCold, dice);
    if (burnt) return wooded ? drawn(kBurntWood, dice) : drawn(kBurnt, dice);
    if (corners[0] == Dry || corners[2] == Dry) return wooded ? drawn(kSteppeWood, dice) : drawn(kSteppe, dice);
    if (wooded) return drawn(kGreenWood, dice);
    if (!isSettled(x, y)) return drawn(kGreen, dice);
    return forestAt(3 * u, 3 * v) > -0.04f ? drawn(kCopse, dice) : drawn(kPasture, dice);
}

float forestAt(float x, float y) {
    static const Noise wood(91, 256);
    return wood.clouded(x / 17, y / 17) - 0.57f;
}

}  // namespace art
