#include "app/controller/world/MapEventMgr.h"

#include <algorithm>

#include "app/controller/world/WorldBZCtrl.h"
#include "app/controller/world/WorldButtonView.h"
#include "app/controller/world/WorldCtrl.h"
#include "app/controller/world/detail/NPCInfo.h"
#include "app/controller/world/detail/UserCenterCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/ServerAction.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/hero/HeroReplaceCtrl.h"
#include "app/player/PlayerTables.h"
#include "app/world/worldSys.h"
#include "constant/I18N.h"
#include "constant/mapScreen.h"
#include "constant/marchSys.h"
#include "constant/serverApi/others.h"
#include "constant/serverApi/world.h"

namespace qv {

namespace {

constexpr const char* kMarker = "moveNode";
constexpr int kBesideCity = 3;

// Screens that need nothing but the answer.
const char* screenOf(int code) {
    switch (code) {
        case mapScreen::kSendRes:
            return "SendResCtrl";
        case mapScreen::kUserInfo:
            return "UserInfoCtrl";
        case mapScreen::kHelpInfo:
            return "WallPopCtrl";
        case mapScreen::kRecruitArmy:
            return "RecruitMiddleArmy";
        default:
            return nullptr;
    }
}

Value withParm(const Value& event, const char* name, const Value& value) {
    Value action = event.copy(), parm = parmOf(event);
    if (value.present()) parm.set(name, value);
    action.set("parm", parm);
    return action;
}

// Also while the map looks elsewhere and has no record of it.
Value ownCity(const MapStore& cells) {
    const Value known = cells.at(SIdx{USER_DATA["world_loc"].integer()});
    if (known.present()) return known;
    return Value{{"type", TILED_TYPE_USER}, {"ico", USER_DATA["race"]}, {"lev", USER_DATA["v_level"]}};
}

}  // namespace

Value eventFor(const Value& march, const Value& event) { return withParm(event, "queue_id", march["id"]); }

void MapEventMgr::exeAction(const Value& event, const Value& id, Done done) {
    const Value action = withParm(event, "id", id);
    if (event["action"].is(1))
        return void(page_.sendRequestURl(event["url"].text(), action["parm"], [this, done](const Value& reply) {
            open(reply["data"]["type"].integer(), reply, done);
        }));
    if (!open(event["eventAction"].integer(-1), action, done)) executeAction(action, {.ok = done});
}

bool MapEventMgr::open(int code, const Value& reply, const Done& done) {
    if (const char* screen = screenOf(code)) return pushScreen(screen, reply["data"]), true;
    if (mapScreen::isArmySetup(code)) return showBZHeroPage(reply["data"], done), true;
    if (mapScreen::isNpcInfo(code)) return showNpcInfoPage(reply["data"], done), true;
    if (code == mapScreen::kSupport || mapScreen::isTeamInfo(code))
        gqvLayerManager().push(std::make_unique<UserCenterCtrl>(reply["data"], page_.scope().wrap(done)));
    else if (code == mapScreen::kSpyHero)
        showSpyHeroPage(reply, done);
    else if (code == mapScreen::kMoveHome)
        showMoveHomePage(reply["parm"]["id"]);
    else
        return false;
    return true;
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
            page_.sendRequestURl(
                serverApi::world_build_team,
                Value{{"type", QUEUE_TYPE_SPY}, {"id", target["id"]}, {"team1", hero["bid"]}}, done);
        })}));
}

// What its buttons bring opens the next screen.
void MapEventMgr::showNpcInfoPage(const Value& data, const Done& done) {
    gqvLayerManager().push(std::make_unique<NPCInfo>(data, page_.scope().wrap([this, done](const Value& reply) {
        open(reply["data"]["type"].integer(), reply, done);
    })));
}

void MapEventMgr::showBZHeroPage(const Value& data, const Done& done) {
    gqvLayerManager().push(std::make_unique<WorldBZCtrl>(data, page_.scope().wrap(done)));
}

void MapEventMgr::showMoveHomePage(const Value& place) {
    const MapGeometry& map = page_.getMap().geometry();
    constexpr std::size_t kBelow = 1;
    const SIdx here{place.integer()};
    const GridXY below = MapGeometry::around4Point(map.sIdxToSxy(here))[kBelow];
    const SIdx start = map.inMap(below) ? map.sXYToSidx(below) : here;
    const auto moved = [this](const Value& reply) {
        removeMarker();
        page_.updateHomePosition(reply);
    };
    const auto move = [this, moved](SIdx chosen) {
        page_.sendRequestURl(serverApi::world_movehome, Value{{"id", chosen.v}}, moved, {}, {.oneAtATime = true});
    };
    Node& marker = showMarker(
        ownCity(page_.mapData()), start, {.price = worldSys::get().moveHomeTips(), .chosen = move, .gone = [this] {
                                              page_.getMap().setMapScale(worldSys::kMapDefaultScale);
                                          }});
    marker.scope().on(kTablesCameAnew, [this, before = USER_DATA["world_loc"]](const Value&) {
        if (!USER_DATA["world_loc"].sameText(before)) removeMarker();  // it has moved: only the answer was lost
    });
}

void MapEventMgr::showAddBossPage(const Value& boss) {
    const MapGeometry& map = page_.getMap().geometry();
    const Value home = USER_DATA["world_loc"];
    GridXY start = home.present() ? map.sIdxToSxy({home.integer()}) : page_.getMap().getMapPosition();
    start.x = std::min(start.x + kBesideCity, 2 * map.w);
    Value cell = boss.copy();
    cell.set("type", TILED_TYPE_GHBoss);
    page_.buttonView().setOpen(false);
    showMarker(
        cell, map.sXYToSidx(start),
        {.confirm = "召唤",
         .ableUsePosition = false,
         .chosen =
             [this, boss](SIdx chosen) {
                 const Value parm{{"sub_type", boss["sub_type"]}, {"card_id", boss["card_id"]}, {"id", chosen.v}};
                 page_.sendRequestURl(
                     serverApi::guildboss_call, parm, [this](const Value&) { removeMarker(); }, {},
                     {.oneAtATime = true});
             },
         .gone = [this] { page_.buttonView().setOpen(true); }});
}

void MapEventMgr::removeMarker() {
    if (Node* marker = page_.child(kMarker)) static_cast<MovingHome*>(marker)->leave();
}

Node& MapEventMgr::showMarker(const Value& cell, SIdx start, MovingHomeOptions options) {
    removeMarker();
    page_.getMap().setMapScale(worldSys::kMapMinScale);
    auto* marker = page_.add<MovingHome>(page_, cell, start, std::move(options));
    marker->setName(kMarker);
    marker->setZ(999);
    return *marker;
}

}  // namespace qv
