// The world map's page: it keeps the records of the part that is being looked at, asks for more as the view moves, and
// carries everything that the server tells of the world over to the map.
#pragma once

#include "app/controller/world/MapEventMgr.h"
#include "app/controller/world/WorldGuide.h"
#include "app/controller/world/WorldMap.h"
#include "app/navigation/PageCtrl.h"
#include "app/world/WorldLand.h"
#include "engine/Sheets.h"

namespace qv {

class MapScroll;
class WorldButtonView;
class WorldMapExtView;

class WorldCtrl : public PageCtrl {
public:
    explicit WorldCtrl(const Value& init);  // the answer to world_init_map

    WorldMap& getMap() const { return *map_; }
    MapStore& mapData() { return store_; }
    MapEventMgr& mapEventMgr() { return events_; }
    WorldButtonView& buttonView() const { return *buttonView_; }
    float minScale() const;  // of the map

    // Where to look. Takes away a marker that waits for a place.
    void setMapPosition(SIdx, WorldMap::Pace = WorldMap::Pace::AtOnce, std::function<void()> done = {});
    void goHome(WorldMap::Pace = WorldMap::Pace::AtOnce);
    void lookAt(SIdx);                        // as he has chosen
    void jumpMapTargetPosition(SIdx);         // the same, and lights the place up
    void findQueueTiled(const Value& march);  // its target, as if tapped
    void goTo(SIdx);                          // and choose what stands there

    // A button's template, for a place or, without one, for a march.
    void eventRequest(const Value& event, const Value& id);
    void addFavActionRequest(const Value& cell);
    void updateHomePosition(const Value& reply);  // of a move of the city
    void updatePlace(SIdx, bool animate = false);

    void endGuide(const Value& cells);  // the tutorial's own world makes room for the real one

    // Every request of the map says when it was made.
    bool sendRequestURl(std::string_view path, Value parm, Reply ok = {}, Reply fail = {}, RequestOptions = {});

    Value getDanmuData() const override;
    void showJumpPage(int mode, const Value& place) override;
    void onEnter() override;
    void freeMemory() override;

private:
    void addMap();
    void listen();
    void showAnew();  // after something may have been missed
    void frame();
    void moveActionRequest(bool force = false);
    bool isFar(GridXY area) const;  // what is seen now needs another one
    void askArea(std::string_view path, Value parm);
    void responseMapData(const Value& data);
    void refresh(SIdx);
    void updateTiledWithData(const Value& world);
    void fights(Value result);
    void queueUpdate();
    void placeMoved(const Value& data);

    Value init_;
    WorldLand land_;
    MapStore store_{land_.map()};
    MapEventMgr events_{*this};
    WorldGuide guide_;
    std::vector<SheetRef> sheets_;
    MapScroll* view_ = nullptr;
    WorldMap* map_ = nullptr;
    WorldButtonView* buttonView_ = nullptr;
    WorldMapExtView* mapExtView_ = nullptr;

    int areaW_ = 5, areaH_ = 5;  // half the size of an area, in steps of the grid
    GridXY asked_, came_;        // the middle of the last one
    double noAskBefore_ = 0;
};

}  // namespace qv
