#include "app/world/worldSys.h"

#include "app/constant/I18N.h"
#include "app/constant/eventSys.h"
#include "app/constant/serverApi.h"
#include "app/message/qvAlertManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/ServerTime.h"
#include "app/server/qvHttpRequestManager.h"
#include "app/world/March.h"
#include "base/Loop.h"
#include "kit/text/Markup.h"

namespace qv {

namespace {
constexpr double kBattleShown = 5;  // seconds
}

worldSys::worldSys() {
    scope_.every(1, [this] { worldQueueCheck(); });
}

void worldSys::updateQueue(const Value& world) {
    if (world["movehome_tips"].present()) moveHomeTips_ = world["movehome_tips"];
    if (world["queue"].present()) world_queue_ = world["queue"];
    if (const Value march = world["queue_info"]; march.present()) world_queue_.set(march["id"].text(), march);
    if (world["fight"].present()) showBattle(world["fight"]);
    if (world["userdata"].present()) {
        USER_DATA.merge(world["userdata"]);
        Loop::get().events.dispatch(eventSys::NAME_USERDATA);
    }
    Loop::get().events.dispatch(eventSys::WORLD_UPDATE, world);
}

// The march fights at its target for a while; only then the result counts.
void worldSys::showBattle(const Value& fight) {
    const Value known = world_queue_[fight["id"].text()];
    Value march = (known.present() ? known : fight["queue_info"]).copy();
    if (!march.present()) return;
    if (march["status"].whole() == QUEUE_STATUS_BACK) {  // shown where it had gone to
        const Value from = march["from"];
        march.set("from", march["to"]);
        march.set("to", from);
    }
    const auto [name, state] = getQueueNameWithState(march["type"], QUEUE_STATUS_EXE_TASK);
    const double now = qvdisplay::serverTime();
    march.merge({{"status", QUEUE_STATUS_EXE_TASK},
                 {"status_show", name + state},
                 {"begintime", now},
                 {"time", now + kBattleShown},
                 {"is_fight", 1}});
    march.erase("sending");
    world_queue_.set(march["id"].text(), march);
    atkReturnQueue_.set(march["id"].text(), fight);

    Value face = march["face"].copy();
    face.set("scale", 0.6);
    gqvAlertManager().createAlert(Value::record(
        {{"type", 11}, {"content", "[face]" + RichText::plain(face.json()) + "[/face]" + I18N("战争开始")}}));
}

void worldSys::worldQueueCheck() {
    for (const std::string& id : world_queue_.keys()) {
        const Value march = world_queue_[id];  // an earlier one may have brought new marches
        if (march["status"].whole() == QUEUE_STATUS_FINISH) {
            world_queue_.erase(id);
            updateQueue();
        } else if (march.present() && getQueueDownTime(march) <= 0) {
            queueChek(march);
        }
    }
}

void worldSys::queueChek(Value march) {
    if (march["sending"].present()) return;
    if (queueNeedATK(march) && march["status"].whole() == QUEUE_STATUS_EXE_TASK) {
        const Value result = atkReturnQueue_[march["id"].text()];
        atkReturnQueue_.erase(march["id"].text());  // first: the result's events come back here
        if (result.present()) updateQueue(result);
        return;
    }
    march.set("sending", true);
    gqvHttpRequestManager().send(0, serverApi::world_arrived_team,
                                 Value{{"queue_id", march["id"]}, {"status", march["status"]}});
}

}  // namespace qv
