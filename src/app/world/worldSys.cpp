#include "app/world/worldSys.h"

#include "app/message/qvAlertManager.h"
#include "app/player/ServerTime.h"
#include "app/server/ReplyTables.h"
#include "app/server/qvHttpRequestManager.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/serverApi/world.h"
#include "kit/text/Markup.h"

namespace qv {

worldSys::worldSys() {
    scope_.every(1, [this] { worldQueueCheck(); });
}

void worldSys::updateQueue(const Value& world) {
    if (world["movehome_tips"].present()) moveHomeTips_ = world["movehome_tips"];
    if (const Value march = book_.apply(world, qvdisplay::serverTime()); march.present()) fights(march);
    if (world["userdata"].present()) updateGlobalData(Value{{"userdata", world["userdata"]}});
    Loop::get().events.dispatch(eventSys::WORLD_UPDATE, world);
}

void worldSys::fights(const Value& march) {
    Value face = march["face"].copy();
    face.set("scale", 0.6);
    gqvAlertManager().createAlert(Value::record(
        {{"type", 11}, {"content", "[face]" + RichText::plain(face.json()) + "[/face]" + I18N("战争开始")}}));
}

void worldSys::worldQueueCheck() {
    const MarchBook::Due due = book_.due(qvdisplay::serverTime());
    for (const Value& result : due.results) {
        book_.settle(result);
        updateQueue(result);
        if (result["userdata"].present()) ReplyHandler::get().askForTables();  // newer ones may have come meanwhile
    }
    if (due.changed) updateQueue();
    for (const Value& march : due.arrived)
        gqvHttpRequestManager().send(
            0, serverApi::world_arrived_team, Value{{"queue_id", march["id"]}, {"status", march["status"]}}, {}, {},
            {.isOverride = Same::Replace, .isLoading = false, .silent = true});  // it is asked again
}

}  // namespace qv
