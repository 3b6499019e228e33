// Carries out the buttons of the world map. Each has a template from the server: it either asks for what comes next,
// and the answer's `data.type` names the screen, or its own number does. The numbers are those of the kinds of marches
// where an army has to be set up.
#pragma once

#include <functional>

#include "app/controller/world/MovingHome.h"
#include "base/Value.h"

namespace qv {

class WorldCtrl;

Value eventFor(const Value& march, const Value& event);  // a button's template, meant for that march

class MapEventMgr {
public:
    using Done = std::function<void(const Value& reply)>;  // what the last screen's request brought

    explicit MapEventMgr(WorldCtrl& page) : page_(page) {}

    // `id`: the place; absent for marches, whose id is in the template's parameters already.
    void exeAction(const Value& event, const Value& id, Done);
    bool open(int code, const Value& reply, const Done&);  // the screen of that number; false: there is none

    void showAddBossPage(const Value& boss);  // his card: where the guild wants him to appear
    void removeMarker();                      // the one that waits for a place

private:
    void showSpyHeroPage(const Value& reply, const Done&);
    void showNpcInfoPage(const Value& data, const Done&);
    void showBZHeroPage(const Value& data, const Done&);
    void showMoveHomePage(const Value& place);
    Node& showMarker(const Value& cell, SIdx start, MovingHomeOptions);

    WorldCtrl& page_;
};

}  // namespace qv
