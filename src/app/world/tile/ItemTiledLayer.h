// All places of the world map that can be seen now, each drawn over those above and left of it. It follows the map's
// records and adds the land's trees where nothing else stands; a long way is drawn over several frames.
#pragma once

#include <set>
#include <unordered_map>

#include "app/world/WorldLand.h"
#include "app/world/tile/TiledBase.h"

namespace qv {

class ItemTiledLayer : public Node {
public:
    ItemTiledLayer(const WorldLand&, const MapStore&, Node& badges);

    void show(MapRect seen, bool force);           // forced: all of it is looked at again
    void updateTiled(SIdx, bool animate = false);  // this place has changed
    void frameUpdate();                            // some of what waits to be drawn
    void updateItem();                             // all of it
    TiledBase* getTiled(SIdx) const;               // null: nothing is drawn there
    SIdx figureAt(Vec2) const;                     // the foremost monster or boss under the point; 0: none

private:
    static constexpr int kPerFrame = 81;

    void drawPlace(SIdx, bool animate = false);
    void appendTileForData(SIdx, const Value& cell);
    void removeTiled(SIdx, bool animate = false);
    Value treeAt(SIdx) const;
    bool inView(SIdx s) const { return seen_.contains(land_.map().sIdxToMapXY(s)); }

    const WorldLand& land_;
    const MapStore& store_;
    Node& badges_;
    MapRect seen_{0, 0, -1, -1};
    std::unordered_map<int, TiledBase*> tileds_;
    std::set<int> waiting_;  // places to be looked at
};

}  // namespace qv
