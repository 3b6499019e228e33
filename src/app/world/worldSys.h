// The player's own marches, which go on whatever screen is open: every second those that have arrived are reported,
// and a battle is shown for a while before its result counts.
#pragma once

#include "base/Life.h"
#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class worldSys : public Single<worldSys> {
public:
    worldSys();

    // The `world` record of a reply or a push. Ends with the event WORLD_UPDATE, also without a record.
    void updateQueue(const Value& world = {});

    const Value& world_queue() const { return world_queue_; }  // by march id
    const Value& moveHomeTips() const { return moveHomeTips_; }

private:
    void showBattle(const Value& fight);
    void worldQueueCheck();
    void queueChek(Value march);

    Value world_queue_ = Value::record(), atkReturnQueue_ = Value::record(), moveHomeTips_;
    Scope scope_;
};

}  // namespace qv
