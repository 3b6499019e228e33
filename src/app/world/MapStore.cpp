#include "app/world/MapStore.h"

#include <algorithm>
#include <cstdlib>
#include <optional>

#include "base/Entries.h"
#include "constant/I18N.h"

namespace qv {

const std::array<FixedSite, 7> YaoSaiData{
    {{{536074}, TILED_TYPE_QiJi, "大奇迹", 7},
     {{326888}, TILED_TYPE_YaoSai, "暴风奇观要塞", 1},
     {{170506}, TILED_TYPE_YaoSai, "影牙奇观要塞", 2},
     {{360280}, TILED_TYPE_YaoSai, "末日奇观要塞", 4},
     {{867566}, TILED_TYPE_YaoSai, "狮鹫奇观要塞", 3},
     {{933386}, TILED_TYPE_YaoSai, "霜冻奇观要塞", 5},
     {{884566}, TILED_TYPE_YaoSai, "巫妖奇观要塞", 6}}};

MapStore::MapStore(const MapGeometry& map) : map_(map) { addSites(0); }

void MapStore::addSites(double now) {
    for (const FixedSite& site : YaoSaiData) {
        Value cell = at(site.id).copy();
        cell.merge({{"id", site.id.v}, {"type", site.type}, {"name", I18N(site.name)}, {"ico", site.ico}});
        put(cell, now);
    }
}

void MapStore::replace(const Value& cells, double now) {
    cells_.clear();
    for (const Value& cell : entriesOf(cells)) put(cell, now);
    addSites(now);
}

void MapStore::mergeArea(const Value& cells, SIdx middle, int w, int h, double now) {
    const GridXY centre = map_.sIdxToSxy(middle);
    std::erase_if(cells_, [&](const auto& entry) {
        const GridXY p = map_.sIdxToSxy({entry.first});
        return std::abs(p.x - centre.x) <= w && std::abs(p.y - centre.y) <= h;
    });
    for (const Value& cell : entriesOf(cells)) put(cell, now);
    addSites(now);
}

void MapStore::put(Value cell, double now) {
    const int id = cell["id"].integer();
    if (id < 1 || id > 2 * map_.w * map_.h) return;
    for (Value state : cell["status_data"].rows())
        if (!state["endTime"].present()) state.set("endTime", now + state["time"].num());
    if (cell["time"].present() && !cell["endTime"].present()) cell.set("endTime", now + cell["time"].num());
    cells_[id] = cell;
}

void MapStore::erase(SIdx s) { cells_.erase(s.v); }

Value MapStore::at(SIdx s) const {
    const auto found = cells_.find(s.v);
    return found == cells_.end() ? Value() : found->second;
}

Value MapStore::at(GridXY place) const { return map_.inMap(place) ? at(map_.sXYToSidx(place)) : Value(); }

SIdx MapStore::siteAt(SIdx s) const {
    if (has(s)) return s;
    const GridXY here = map_.sIdxToSxy(s);
    const auto covering = [&](const auto& around, int kind) -> std::optional<SIdx> {
        const auto found = std::ranges::find_if(around, [&](GridXY p) { return at(p)["type"].is(kind); });
        if (found == around.end()) return {};
        return map_.sXYToSidx(*found);
    };
    const auto beside = MapGeometry::around4Point(here);
    for (const int kind : {TILED_TYPE_USER, TILED_TYPE_YaoSai})
        if (const auto site = covering(beside, kind)) return *site;
    return covering(MapGeometry::around16Point(here), TILED_TYPE_QiJi).value_or(s);
}

bool MapStore::hasAround(SIdx s) const {
    return std::ranges::any_of(
        MapGeometry::around4Point(map_.sIdxToSxy(s)), [this](GridXY p) { return at(p).present(); });
}

}  // namespace qv
