// The world map as far as it lasts longer than its page: the player's own marches, which go on whatever screen is open,
// what the map's buttons do, and its measures. Every second the marches that have arrived are reported, and a battle is
// shown for a while before its result counts.
#pragma once

#include "app/world/MapGeometry.h"
#include "app/world/MarchBook.h"
#include "base/Life.h"
#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class worldSys : public Single<worldSys> {
public:
    static constexpr float kMapMinScale = 0.7f, kMapMaxScale = 1.6f, kMapDefaultScale = 1;

    worldSys();

    // The `world` record of a reply or a push. Ends with the event WORLD_UPDATE, also without a record.
    void updateQueue(const Value& world = {});

    const Value& world_queue() const { return book_.marches(); }  // by march id
    Value findMarch(const Value& idOrKey) const { return book_.find(idOrKey); }
    const Value& moveHomeTips() const { return moveHomeTips_; }  // what moving the city costs

    Value events{};  // the templates of the map's buttons, by number: see MapEventMgr
    MapGeometry map{};

private:
    void fights(const Value& march);
    void worldQueueCheck();

    MarchBook book_;
    Value moveHomeTips_;
    Scope scope_;
};

}  // namespace qv
