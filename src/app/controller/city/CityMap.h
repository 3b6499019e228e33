// The wide picture of the city: five layers that slide past each other when it is dragged, the nearest the fastest. How
// they stand to each other follows from the nearest one, whatever the height of the screen.
// What stands on them is added by others. The place where the player left it lasts, for each account.
#pragma once

#include <array>
#include <functional>

#include "engine/Node.h"

namespace qv {

class CityMap : public Node {
public:
    static constexpr int kLayers = 5;  // 1 is the farthest

    CityMap();

    Node& layer(int index) { return *layers_[static_cast<std::size_t>(index - 1)]; }
    static float getLayerScaleByIndex(int index);  // 1.6: while layer 5 moves 16 points, this one moves 10
    float mapScale() const { return mapScale_; }   // of layers 3 to 5
    float uncovered() const;                       // height above layers 3 to 5, in their points

    bool updateMapPosition(Vec2 way);  // true when an edge stopped it; the height does not count
    void onMoved(std::function<void(int layer, float way)> call) { moved_ = std::move(call); }

    // So many points of layer 5, in the same number of frames whatever the way. `done` is not called when another
    // scroll takes its place or the page ends.
    void scroll(float way, std::function<void()> done);
    void scrollAtOnce(float way);
    bool checkMapHandle() const { return scrolling_ != 0; }
    void clearMapHandle();

    void saveMapPosition();
    void readMapPosition();
    static void resetMapPosition();  // to where a lord sees his castle first

private:
    void addSky();
    float restrained(int index, float x) const;  // so that no edge of the layer comes into view
    void moveTo(float nearest);

    std::array<Node*, kLayers> layers_{};
    float mapScale_;
    std::function<void(int, float)> moved_;
    int scrolling_ = 0;  // the running action
};

}  // namespace qv
