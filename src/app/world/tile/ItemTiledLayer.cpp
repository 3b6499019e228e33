#include "app/world/tile/ItemTiledLayer.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace qv {

namespace {

// Else it has to be drawn anew: a city has grown.
bool looksAlike(const Value& one, const Value& other) {
    return std::ranges::all_of(std::initializer_list<const char*>{"type", "id", "ico", "lev"}, [&](const char* field) {
        return one[field].text() == other[field].text();  // fortresses have no level, trees no `ico` either
    });
}

}  // namespace

ItemTiledLayer::ItemTiledLayer(const WorldLand& land, const MapStore& store, Node& badges)
    : land_(land), store_(store), badges_(badges) {}

void ItemTiledLayer::show(MapRect seen, bool force) {
    if (!force && seen == seen_) return;
    const MapRect before = std::exchange(seen_, seen);
    std::erase_if(waiting_, [this](int index) { return !inView({index}); });
    std::vector<int> gone;
    for (const auto& [index, tiled] : tileds_)
        if (!inView({index})) gone.push_back(index);
    for (const int index : gone) removeTiled({index});
    const MapGeometry& map = land_.map();
    for (int y = std::max(1, seen.y); y <= std::min(map.h, seen.y + seen.h); ++y)
        for (int x = std::max(1, seen.x); x <= std::min(map.w, seen.x + seen.w); ++x) {
            if (!force && before.contains({x, y})) continue;
            const CellIdx cell = map.mapXYTocIdx({x, y});
            waiting_.insert(cIdxTosIdx(cell).v);
            waiting_.insert(cIdxTosIdx({-cell.v}).v);
        }
}

void ItemTiledLayer::updateTiled(SIdx place, bool animate) {
    if (inView(place)) drawPlace(place, animate);
}

void ItemTiledLayer::frameUpdate() {
    for (int i = 0; i < kPerFrame && !waiting_.empty(); ++i) drawPlace({waiting_.extract(waiting_.begin()).value()});
}

void ItemTiledLayer::updateItem() {
    while (!waiting_.empty()) frameUpdate();
}

TiledBase* ItemTiledLayer::getTiled(SIdx place) const {
    const auto found = tileds_.find(place.v);
    return found == tileds_.end() ? nullptr : found->second;
}

SIdx ItemTiledLayer::figureAt(Vec2 point) const {
    SIdx found;
    for (const auto& [index, tiled] : tileds_)
        if (index > found.v && isAttackable(tiled->kind()) && tiled->covers(point)) found.v = index;
    return found;
}

void ItemTiledLayer::drawPlace(SIdx place, bool animate) {
    const Value record = store_.at(place), cell = record.present() ? record : treeAt(place);
    TiledBase* stands = getTiled(place);
    if (stands && (!cell.present() || !looksAlike(stands->cell(), cell))) {
        const bool wasWide = stands->kind() == TILED_TYPE_USER || stands->kind() == TILED_TYPE_GHBoss;
        removeTiled(place, animate);
        stands = nullptr;
        if (wasWide && !cell.present())
            for (const SIdx uncovered : land_.map().around4Indexs(place)) updateTiled(uncovered);  // trees come back
    }
    if (!cell.present()) return;
    if (!stands) return appendTileForData(place, cell);
    if (stands->kind() != TILED_TYPE_TREE) stands->updateValue(cell);
}

void ItemTiledLayer::appendTileForData(SIdx place, const Value& cell) {
    const MapGeometry& map = land_.map();
    const int kind = cell["type"].integer();
    if (kind == TILED_TYPE_USER || kind == TILED_TYPE_GHBoss)
        for (const SIdx covered : map.around4Indexs(place))
            if (map.inMap(map.sIdxToSxy(covered))) removeTiled(covered);
    auto* tiled = add(ItemTiled::create(cell, &badges_));
    tiled->standAt(map.sIdxToGLXY(place));
    tiled->setZ(static_cast<float>(place.v));
    tiled->runDefaultAction();
    tileds_[place.v] = tiled;
}

void ItemTiledLayer::removeTiled(SIdx place, bool animate) {
    const auto found = tileds_.find(place.v);
    if (found == tileds_.end()) return;
    found->second->removeSelf(animate);
    tileds_.erase(found);
}

// Trees give way to whatever stands at one of their corners.
Value ItemTiledLayer::treeAt(SIdx place) const {
    const int tree = land_.tree(sIdxTocIdx(place));
    if (tree == 0 || store_.hasAround(place)) return {};
    return Value{{"type", TILED_TYPE_TREE}, {"id", tree}};
}

}  // namespace qv
