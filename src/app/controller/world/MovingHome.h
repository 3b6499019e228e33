// Where shall it stand? A marker on the map with the picture of what is to be placed: the player's city, or a boss that
// his guild summons. He drags it about; the map follows at the screen's edges, and it settles on the nearest corner of
// the cells. Four quarters show which of its cells are free.
#pragma once

#include <array>
#include <functional>

#include "app/world/MapGeometry.h"
#include "base/Value.h"
#include "engine/Node.h"

namespace qv {

class Sprite;
class WorldCtrl;
class WorldMap;
class qvButton;

struct MovingHomeOptions {
    std::string confirm = "传送";
    bool ableUsePosition = true;  // the city's own ground counts as free
    Value price{};                // absent: none is shown
    std::function<void(SIdx)> chosen{};
    std::function<void()> gone{};  // the map may be as large as before
};

class MovingHome : public Node {
public:
    MovingHome(WorldCtrl&, const Value& cell, SIdx start, MovingHomeOptions);
    void leave();

private:
    void standAt(SIdx);
    void addButtons();
    void confirm();
    void addPrice(const Value& price, Vec2 at);
    void initTouch();
    void moved(const Touch&);
    GridXY getFitPosition() const;
    void fitPosition();
    void updateSpriteState();
    bool isTaken(GridXY cell) const;
    bool contains(Vec2 screen) const;  // the marker's diamond
    bool waits() const;                // where it is, for the answer to what was chosen

    WorldCtrl& page_;
    WorldMap& map_;
    MovingHomeOptions options_;
    std::array<Sprite*, 4> quarters_{};  // up, down, left, right
    qvButton* confirm_ = nullptr;
    SIdx place_;
    Vec2 began_;
    int finger_ = 0;
};

}  // namespace qv
