// The world map inside its scroll view: ground, places, armies with their tracks, and the tip of what was tapped. It
// turns taps into a choice and tells its owner what the player wants.
#pragma once

#include <functional>

#include "app/controller/world/MapTips.h"
#include "app/world/WorldLand.h"
#include "app/world/tile/ItemTiledLayer.h"
#include "engine/Node.h"

namespace qv {

class MarchLayer;
class ScrollView;
class Sprite;

struct WorldMapActions {
    std::function<void(const Value& event, const Value& id)> run{};  // a button; `id`: the place, absent for marches
    std::function<void(SIdx)> refresh{};                // asks for the place's record, then calls refreshed()
    std::function<bool()> awaitsLand{};                 // the records of what is seen are on their way
    std::function<void(const Value& cell)> remember{};  // as a favourite
};

class WorldMap : public Node {
public:
    WorldMap(ScrollView& view, const WorldLand&, const MapStore&, WorldMapActions);

    const WorldLand& land() const { return land_; }
    const MapStore& store() const { return store_; }
    const MapGeometry& geometry() const { return land_.map(); }
    ItemTiledLayer& tiles() const { return *tiles_; }
    MarchLayer& marches() const { return *marches_; }

    // The view
    enum class Pace { AtOnce, Quickly, Slowly };
    void setMapPositon(SIdx, Pace = Pace::AtOnce, std::function<void()> done = {});
    void scrollBy(Vec2 way);        // on the screen
    GridXY getMapPosition() const;  // under the middle of the screen
    float getMapScale() const;
    void setMapScale(float, double seconds = 0);

    void updateObj(bool atOnce = false);  // the records have changed
    void frameUpdate();

    // A choice. It waits until it is known what stands there, and whoever touches the map meanwhile means something
    // else.
    void mapClickIndex(SIdx);  // as if tapped
    void highlight(SIdx);      // without buttons, as for a jump
    void refreshed(SIdx);      // its record came
    void removeTanchuButtons();
    qvButton* getCurrentTiledBT(std::size_t n) const;  // of the open tip, from 0
    bool isAskedNear(Vec2 screen) const;               // the buttons of an open tip stand there

    // Armies
    void showInfoQueue(const Value& march);  // follows it
    void stopFollowing();
    void startMousterAttack(const Value& march);  // what it has reached fights back

private:
    void initTouch();
    void stand();
    void tapped(Vec2 at);
    void dragged();
    void whenKnown(SIdx, std::function<void()> then);
    void choose(SIdx);
    void showHighlight(SIdx);
    void marchTapped(const Value& march);
    void showMarchTips();
    void follow();
    MapRect seen() const;

    ScrollView& view_;
    const WorldLand& land_;
    const MapStore& store_;
    WorldMapActions actions_;
    ItemTiledLayer* tiles_;
    MarchLayer* marches_;
    Node* tips_;
    Weak<MapTiledTips> tiledBts_;
    Weak<QueueTips> marchTips_;
    Weak<Sprite> light_;
    SIdx chosen_;
    unsigned wish_ = 0;              // the number of that wish
    std::function<void()> waiting_;  // a choice
    Value followQueue_;
    int fingers_ = 0;
    Vec2 tappedAt_;                 // on the screen
    double tappedUntil_ = 0;        // so long another tap there is still the same one
    bool tapsOn_ = false;           // with this gesture
    int moving_ = 0, zooming_ = 0;  // the running change of place and of size
    bool oneFinger_ = false;        // this gesture
};

}  // namespace qv
