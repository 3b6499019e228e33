#include "app/controller/world/MapEventMgr.h"

#include "app/constant/I18N.h"
#include "app/constant/serverApi.h"
#include "app/controller/lineup/HeroReplaceCtrl.h"
#include "app/controller/world/WorldBZCtrl.h"
#include "app/controller/world/WorldCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvLayerManager.h"
#include "app/world/March.h"

namespace qv {

namespace {

// Screens that need nothing but the answer.
const char* screenOf(int code) {
    switch (code) {
        case 6:
            return "SendResCtrl";
        case 9:
        case 18:
        case 19:
            return "UserCenterCtrl";
        case 10:
            return "UserInfoCtrl";
        case 11:
        case 20:
        case 30:
            return "NPCInfo";
        case 33:
            return "WallPopCtrl";
        case 34:
            return "RecruitMiddleArmy";
        default:
            return nullptr;
    }
}

}  // namespace

void MapEventMgr::exeAction(const Value& event, const Value& id, Done done) {
    Value action = event.copy(), parm = event["parm"].copy();
    if (!parm.present()) parm = Value::record();
    if (id.present()) parm.set("id", id);
    action.set("parm", parm);
    if (event["action"].is(1)) {
        page_.sendRequestURl(event["url"].text(), parm,
                             [this, done](const Value& reply) { open(reply["data"]["type"].integer(), reply, done); });
        return;
    }
    if (!open(event["eventAction"].integer(-1), action, done)) executeAction(action, {.ok = done});
}

bool MapEventMgr::open(int code, const Value& reply, const Done& done) {
    switch (code) {
        case 1:
            return showSpyHeroPage(reply, done), true;
        case 2:
        case 3:
        case 4:
        case 12:
        case 13:
        case 14:
        case 15:
        case 26:
            return showBZHeroPage(reply["data"], done), true;
        case 90:
            return showMoveHomePage(reply["parm"]["id"]), true;
        default:
            if (const char* screen = screenOf(code)) return pushScreen(screen, reply["data"]), true;
            return false;
    }
}

void MapEventMgr::showSpyHeroPage(const Value& reply, const Done& done) {
    const Value target = reply["data"], parm{{"type", target["type"]}, {"id", target["id"]}};
    gqvLayerManager().push(std::make_unique<HeroReplaceCtrl>(HeroReplaceOptions{
        .title = I18N("选择英雄"),
        .api = std::string(serverApi::worldteam),
        .parm = parm,
        .first = target["hero_list"].present() ? reply : Value(),
        .buttonTitle = I18N("侦 查"),
        .callback = page_.scope().wrap([this, target, done](const Value& hero, int, HeroReplaceCtrl&) {
            page_.sendRequestURl(serverApi::world_build_team,
                                 Value{{"type", QUEUE_TYPE_SPY}, {"id", target["id"]}, {"team1", hero["bid"]}}, done);
        })}));
}
void MapEventMgr::showBZHeroPage(const Value& data, const Done& done) {
    gqvLayerManager().push(std::make_unique<WorldBZCtrl>(data, page_.scope().wrap(done)));
}
void MapEventMgr::showMoveHomePage(const Value&) { pushScreen("MovingHome"); }

}  // namespace qv
