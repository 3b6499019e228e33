// What stands on the loaded part of the world map: the server's record of each place, by its number. The seven fixed
// sites are always there. Remaining seconds become moments when a record comes in, so that drawing it again prolongs
// nothing: `endTime` of each entry of its `status_data`, and its own where it has a `time`.
#pragma once

#include <array>
#include <unordered_map>

#include "app/world/MapGeometry.h"
#include "base/Value.h"
#include "constant/tiledSys.h"

namespace qv {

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
