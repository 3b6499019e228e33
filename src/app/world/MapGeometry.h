// Places on the world map. Its cells lie staggered: rows are counted from the top, every second one half a cell further
// to the right. A place has five names, each with a type of its own:
//
//     MapXY    column and row of a cell, from 1
//     CellIdx  the cells counted row by row; negative: the right corner of that cell, where four cells meet
//     SIdx     the server's number of a place: odd for a cell, even for a corner
//     GridXY   the same place on the server's grid, as the player reads it: X 1 to 1024, Y 1 to 1024
//     Vec2     a point of the map's picture, from its lower left corner
//
// Monsters, fields and trees stand on cells. Cities, guild bosses and fortresses stand on corners and cover the four
// cells around, the wonder covers sixteen. Places beyond the edge come out of the functions too: ask inMap().
#pragma once

#include <array>
#include <compare>

#include "engine/Geometry.h"

namespace qv {

struct MapXY {
    int x = 0, y = 0;
    friend bool operator==(MapXY, MapXY) = default;
};
struct GridXY {
    int x = 0, y = 0;
    friend bool operator==(GridXY, GridXY) = default;
};
struct CellIdx {
    int v = 0;
    friend auto operator<=>(CellIdx, CellIdx) = default;
};
struct SIdx {
    int v = 0;
    friend auto operator<=>(SIdx, SIdx) = default;
};

// From a place of departure to a target, as an army goes.
struct MarchWay {
    float angle = 0;  // degrees to the left from rightwards, -90 to 270
    float distance = 0;
    Vec2 from{}, to{};
};

struct MapRect {  // both edges count
    int x = 0, y = 0, w = 0, h = 0;
    bool contains(MapXY p) const { return p.x >= x && p.x <= x + w && p.y >= y && p.y <= y + h; }
    friend bool operator==(MapRect, MapRect) = default;
};

struct MapGeometry {
    int w = 512, h = 1024;            // cells
    int tw = 256, th = 128;           // points of a cell
    static constexpr int kPix = 100;  // a step on the grid, as marches count it

    CellIdx mapXYTocIdx(MapXY) const;
    SIdx mapXYToSIdx(MapXY) const;
    MapXY cIdxToMapxy(CellIdx) const;
    MapXY sIdxToMapXY(SIdx) const;  // of a corner: the cell that it belongs to
    GridXY sIdxToSxy(SIdx) const;
    SIdx sXYToSidx(GridXY) const;

    Vec2 mapXYToGLxy(MapXY) const;
    Vec2 cIdxToGLxy(CellIdx) const;
    Vec2 sIdxToGLXY(SIdx) const;
    Vec2 sXYToGLXY(GridXY) const;
    GridXY glXYToSxy(Vec2) const;   // the nearest place
    MapXY glXYToMapxy(Vec2) const;  // the cell under the point

    bool inMap(MapXY p) const { return p.x >= 1 && p.x <= w && p.y >= 1 && p.y <= h; }
    bool inMap(GridXY p) const { return p.x >= 1 && p.x <= 2 * w && p.y >= 1 && p.y <= h; }
    Size contentSize() const;  // of the whole picture

    // Up, down, left, right: the corners of a cell, or the cells around a corner.
    static std::array<GridXY, 4> around4Point(GridXY);
    static std::array<GridXY, 8> around9Point(GridXY);    // its neighbours of the same kind
    static std::array<GridXY, 16> around16Point(GridXY);  // of a corner: four by four cells
    std::array<SIdx, 4> around4Indexs(SIdx) const;
    std::array<SIdx, 16> around16Indexs(SIdx) const;

    MapRect getShowRect(CellIdx, int dx, int dy) const;
    double getDistance(SIdx, SIdx) const;  // divided by an army's speed: seconds
    MarchWay getAngleAndDistance(CellIdx from, CellIdx to, int status = 1) const;
};

CellIdx sIdxTocIdx(SIdx);
SIdx cIdxTosIdx(CellIdx);

}  // namespace qv
