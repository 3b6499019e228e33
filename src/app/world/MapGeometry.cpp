#include "app/world/MapGeometry.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>

#include "constant/marchSys.h"

namespace qv {

namespace {

constexpr float kFoot = 32;  // armies leave and reach a place below its middle

// Rows of `width` places, counted from 1.
GridXY inRows(int index, int width) {
    if (index <= 0) return {0, 0};
    return {(index - 1) % width + 1, (index - 1) / width + 1};
}

template <std::size_t N>
std::array<SIdx, N> indexesOf(const MapGeometry& map, const std::array<GridXY, N>& points) {
    std::array<SIdx, N> all;
    std::ranges::transform(points, all.begin(), [&map](GridXY p) { return map.sXYToSidx(p); });
    return all;
}

}  // namespace

CellIdx sIdxTocIdx(SIdx s) { return {s.v % 2 == 0 ? -s.v / 2 : (s.v - 1) / 2 + 1}; }
SIdx cIdxTosIdx(CellIdx c) { return {c.v < 0 ? -2 * c.v : 2 * (c.v - 1) + 1}; }

CellIdx MapGeometry::mapXYTocIdx(MapXY p) const { return {p.x + w * (p.y - 1)}; }
SIdx MapGeometry::mapXYToSIdx(MapXY p) const { return cIdxTosIdx(mapXYTocIdx(p)); }

MapXY MapGeometry::cIdxToMapxy(CellIdx c) const {
    const GridXY p = inRows(std::abs(c.v), w);
    return {p.x, p.y};
}

MapXY MapGeometry::sIdxToMapXY(SIdx s) const { return cIdxToMapxy(sIdxTocIdx(s)); }
GridXY MapGeometry::sIdxToSxy(SIdx s) const { return inRows(s.v, 2 * w); }
SIdx MapGeometry::sXYToSidx(GridXY p) const { return {(p.y - 1) * 2 * w + p.x}; }

Vec2 MapGeometry::mapXYToGLxy(MapXY p) const {
    const int shift = p.y % 2 == 0 ? tw / 2 : 0;
    return {static_cast<float>((p.x - 1) * tw + tw / 2 + shift), static_cast<float>((h - p.y) * th / 2 + th / 2)};
}

Vec2 MapGeometry::cIdxToGLxy(CellIdx c) const {
    return mapXYToGLxy(cIdxToMapxy(c)) + Vec2{c.v < 0 ? static_cast<float>(tw) / 2 : 0, 0};
}

Vec2 MapGeometry::sIdxToGLXY(SIdx s) const { return cIdxToGLxy(sIdxTocIdx(s)); }
Vec2 MapGeometry::sXYToGLXY(GridXY p) const { return sIdxToGLXY(sXYToSidx(p)); }

GridXY MapGeometry::glXYToSxy(Vec2 at) const {
    const int y = h - static_cast<int>(std::floor(at.y / (static_cast<float>(th) / 2) + 0.5f)) + 1;
    const int x = static_cast<int>(std::floor(at.x / (static_cast<float>(tw) / 2) + 0.5f));
    return {y % 2 == 0 ? x - 1 : x, y};
}

MapXY MapGeometry::glXYToMapxy(Vec2 at) const {
    const double a = at.y - at.x / 2.0 - th, b = at.x + a, half = tw / 2.0;
    const double left = std::ceil(-a / half), right = std::ceil(b / half);
    return {static_cast<int>(std::floor((left + right) / 2)), static_cast<int>(std::floor(h + (left - right) - 1))};
}

Size MapGeometry::contentSize() const {
    return {static_cast<float>(w * tw + tw / 2), static_cast<float>((h + 1) * th / 2)};
}

std::array<GridXY, 4> MapGeometry::around4Point(GridXY p) {
    const int x = p.y % 2 == 0 ? p.x + 1 : p.x - 1;
    return {{{x, p.y - 1}, {x, p.y + 1}, {p.x - 1, p.y}, {p.x + 1, p.y}}};
}

std::array<GridXY, 8> MapGeometry::around9Point(GridXY p) {
    const int left = p.y % 2 == 0 ? p.x : p.x - 2;
    return {
        {{left, p.y - 1},
         {left + 2, p.y - 1},
         {left, p.y + 1},
         {left + 2, p.y + 1},
         {p.x, p.y + 2},
         {p.x, p.y - 2},
         {p.x - 2, p.y},
         {p.x + 2, p.y}}};
}

std::array<GridXY, 16> MapGeometry::around16Point(GridXY p) {
    std::array<GridXY, 16> all;
    auto* next = all.begin();
    for (const GridXY middle : {GridXY{p.x, p.y - 2}, {p.x, p.y + 2}, {p.x - 2, p.y}, {p.x + 2, p.y}})
        next = std::ranges::copy(around4Point(middle), next).out;
    return all;
}

std::array<SIdx, 4> MapGeometry::around4Indexs(SIdx s) const { return indexesOf(*this, around4Point(sIdxToSxy(s))); }

std::array<SIdx, 16> MapGeometry::around16Indexs(SIdx s) const { return indexesOf(*this, around16Point(sIdxToSxy(s))); }

MapRect MapGeometry::getShowRect(CellIdx c, int dx, int dy) const {
    const MapXY p = cIdxToMapxy(c);
    const int left = std::max(1, p.x - dx), top = std::max(1, p.y - dy);
    return {left, top, std::min(w, p.x + dx) - left, std::min(h, p.y + dy) - top};
}

double MapGeometry::getDistance(SIdx from, SIdx to) const {
    const GridXY a = sIdxToSxy(from), b = sIdxToSxy(to);
    return kPix * std::hypot(a.x - b.x, a.y - b.y);
}

MarchWay MapGeometry::getAngleAndDistance(CellIdx from, CellIdx to, int status) const {
    MarchWay way{.from = cIdxToGLxy(from), .to = cIdxToGLxy(to)};
    (isGoing(status) ? way.to : way.from).y -= kFoot;
    const Vec2 d = way.to - way.from;
    way.distance = d.length();
    way.angle = std::atan2(d.y, d.x) * 180 / std::numbers::pi_v<float>;
    if (d.x < 0 && d.y < 0) way.angle += 360;  // left and down: 180 to 270
    return way;
}

}  // namespace qv
