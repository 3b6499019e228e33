// The first look at the world: the view glides to a fiend of fire, the lord sends his first army against it, and loses
// it. Then the curtain falls, and his city stands on its place among the others.
#pragma once

#include "app/guide/qvGuideManager.h"
#include "app/world/MapGeometry.h"
#include "base/Value.h"

namespace qv {

class WorldCtrl;

class WorldGuide {
public:
    WorldGuide(WorldCtrl& page, SIdx target) : page_(page), target_(target) {}

    bool running() const { return target_.v > 0; }
    void begin();
    void marched();  // the army is on its way

private:
    void lookAtTarget();
    void pointAgain();
    void pointAtTarget();
    void pointAtButton();
    void lost();
    void leave();
    void showHome(const Value& cells);
    void showWays();
    void showWayHome();

    WorldCtrl& page_;
    SIdx target_;  // 0: it is over, or never began
    Value texts_;  // the guide's record, which the server takes back before the last ones
    GuideHold hold_;
};

}  // namespace qv
