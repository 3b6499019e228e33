// What stands on the loaded part of the world map: the server's record of each place, by its number. The seven fixed
// sites are always there. Remaining seconds become moments when a record comes in, so that drawing it again prolongs
// nothing: `endTime` of each entry of its `status_data`, and its own where it has a `time`.
#pragma once

#include <array>
#include <unordered_map>

#include "app/world/MapGeometry.h"
#include "base/Value.h"

namespace qv {

// The `type` of a record.
enum TiledKind {
    TILED_TYPE_MONSTER = 1,
    TILED_TYPE_SM = 5,
    TILED_TYPE_TREE = 90,  // also open ground; the server never sends it
    TILED_TYPE_RES = 103,
    TILED_TYPE_USER = 104,
    TILED_TYPE_GHBoss = 105,
    TILED_TYPE_Ruins = 106,
    TILED_TYPE_GuideBoss = 107,
    TILED_TYPE_Zhaomu = 108,
    TILED_TYPE_YaoSai = 109,
    TILED_TYPE_QiJi = 110,
};
constexpr bool isAttackable(int kind) {  // fights back when an army comes
    return kind == TILED_TYPE_MONSTER || kind == TILED_TYPE_GHBoss || kind == TILED_TYPE_GuideBoss;
}

struct FixedSite {
    SIdx id;
    int type;
    const char* name;
    int ico;
};
extern const std::array<FixedSite, 7> YaoSaiData;

class MapStore {
public:
    explicit MapStore(const MapGeometry& map);

    void replace(const Value& cells, double now);  // all there was
    // An area's answer: what lies within `w` and `h` steps of the grid around its middle and is not listed is gone.
    void mergeArea(const Value& cells, SIdx middle, int w, int h, double now);
    void put(Value cell, double now);  // under its `id`
    void erase(SIdx);

    Value at(SIdx) const;          // absent: nothing there
    Value at(GridXY place) const;  // nor beyond the edge
    bool has(SIdx s) const { return cells_.contains(s.v); }
    SIdx siteAt(SIdx) const;     // the place itself, or that of the city, fortress or wonder that covers it
    bool hasAround(SIdx) const;  // something stands on one of the four places beside it

private:
    void addSites(double now);

    const MapGeometry& map_;
    std::unordered_map<int, Value> cells_;
};

}  // namespace qv
