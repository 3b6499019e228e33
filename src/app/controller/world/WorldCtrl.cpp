#include "app/controller/world/WorldCtrl.h"

#include <cmath>

#include "app/controller/world/WorldButtonView.h"
#include "app/controller/world/WorldMapExtView.h"
#include "app/controller/world/march/MarchLayer.h"
#include "app/navigation/Screens.h"
#include "app/navigation/WatchedFrom.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/WayHome.h"
#include "app/player/PlayerTables.h"
#include "app/player/ServerTime.h"
#include "app/player/TableNotes.h"
#include "app/server/AppSocket.h"
#include "app/sound/qvSoundManager.h"
#include "app/world/worldSys.h"
#include "base/Entries.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/serverApi/pushes.h"
#include "constant/serverApi/world.h"
#include "constant/wishSys.h"
#include "engine/Engine.h"
#include "engine/Stage.h"
#include "kit/list/MapScroll.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr const char* kSheets[] = {
    "world/ground/ground_tj_0", "world/ground/ground_tj_1", "world/bts_tj_0",
    "world/city/city_tj_0",     "world/city/city_tj_1",     "world/city/city_tj_2",
    "world/city/city_tj_3",     "world/city/city_tj_4",     "world/worldres/worldres_tj_0"};
constexpr double kAfterFailure = 3;  // seconds
constexpr float kGuideScale = 0.6f;

SIdx home() { return {USER_DATA["world_loc"].integer()}; }
double now() { return qvdisplay::serverTime(); }

}  // namespace

WorldCtrl::WorldCtrl(const Value& init)
    : PageCtrl("WorldCtrl"),
      init_(init),
      guide_(*this, {init["world"]["guide"].present() ? init["data"]["move_guide"].integer() : 0}) {
    for (const char* sheet : kSheets) sheets_.push_back(Sheets::get().load(std::string(sheet) + ".plist"));
    worldSys::get().map = land_.map();
    worldSys::get().events = init["data"]["event"];
    tables::keepRallies(init["data"]["mass_type"]);
    if (const Value area = init["data"]["area"]; area["w"].num() > 0 && area["h"].num() > 0)
        areaW_ = area["w"].integer(), areaH_ = area["h"].integer();
    store_.replace(init["data"]["map"], now());
    addMap();
    buttonView_ = add<WorldButtonView>(*this);
    buttonView_->setZ(10);
    mapExtView_ = add<WorldMapExtView>(*this);
    mapExtView_->setZ(9);
    mapExtView_->setName("mapExtView");
    addWayHome(*this);
    guildbackBtn->setZ(11);
    updateTiledWithData(init["world"]);
    queueUpdate();
    listen();
}

void WorldCtrl::addMap() {
    view_ = add<MapScroll>(size(), MapScrollOptions{.contents = land_.map().contentSize()});
    view_->setZoomRange(minScale(), worldSys::kMapMaxScale);
    view_->setGlide(0.92f, 0.4f);
    map_ = view_->inner().add<WorldMap>(
        *view_, land_, store_,
        WorldMapActions{
            .run = [this](const Value& event, const Value& id) { eventRequest(event, id); },
            .refresh = [this](SIdx place) { refresh(place); },
            .awaitsLand = [this] { return isFar(came_); },
            .remember = [this](const Value& cell) { addFavActionRequest(cell); }});
    if (guide_.running()) map_->setMapScale(kGuideScale);
    const Value asked = init_["data"]["loc"];  // a jump into the world begins there
    map_->setMapPositon(asked.present() ? SIdx{asked.integer()} : home());
    asked_ = came_ = map_->getMapPosition();
    run(forever(call([this] { frame(); })));
}

float WorldCtrl::minScale() const { return guide_.running() ? kGuideScale : worldSys::kMapMinScale; }

void WorldCtrl::listen() {
    scope().on(eventSys::WORLD_UPDATE, [this](const Value& world) { updateTiledWithData(world); });
    scope().on(eventSys::WORLD_BOSS_REMOVE, [this](const Value& id) {
        sendRequestURl(serverApi::World_delete_gboss, Value{{"id", id}});
        store_.erase({id.integer()});
        updatePlace({id.integer()});
    });
    scope().on(eventSys::WORLD_ATK_BEGIN, [this](const Value& march) { map_->startMousterAttack(march); });
    for (const std::string_view missed : {kToForeground, kTablesCameAnew})
        scope().on(missed, [this](const Value&) { showAnew(); });
    onPush(serverApi::socket_worldqueue_back, [](const Value& packet) { worldSys::get().updateQueue(packet["data"]); });
    onPush(serverApi::socket_worldmovehome_back, [this](const Value& packet) { placeMoved(packet["data"]); });
    onPush(serverApi::socket_worldupStatus_back, [this](const Value& packet) {
        const Value cell = packet["data"]["upstatus"];
        if (!cell["id"].present()) return;
        store_.put(cell, now());
        updatePlace({cell["id"].integer()});
    });
    onPush(serverApi::socket_login_back, [](const Value&) {
        AppSocket::get().send(
            serverApi::socket_world_relogin, Value{
                                                 {"uid", USER_DATA["uid"].text()},
                                                 {"w_lev", USER_DATA["world_lev"]},
                                                 {"sid", SELECT_SERVER_DATA["id"]}});
    });
    AppSocket::get().addToCheckFuncArray(
        scope().number(), scope().wrap([](bool connected) { gqvSceneManager().updateWorldLoadingStatus(connected); }));
}

void WorldCtrl::onEnter() {
    PageCtrl::onEnter();
    gqvSoundManager().playMusic(qvSoundManager::kMUSIC_World);
    map_->updateObj(true);
    if (!init_["data"].present()) return;  // it comes back from below another page
    for (const Value& entry : entriesOf(init_["data"]["march"])) map_->marches().otherPersonMoveStart(entry);
    init_.erase("data");
    if (const Value boss = init_["summon"]; boss.present()) events_.showAddBossPage(boss);
    if (guide_.running()) guide_.begin();
}

void WorldCtrl::endGuide(const Value& cells) {
    init_ = {};
    view_->setZoomRange(minScale(), worldSys::kMapMaxScale);
    map_->setMapScale(worldSys::kMapDefaultScale);
    store_.replace(cells, now());
    setMapPosition(home());
    map_->updateObj(true);
}

void WorldCtrl::freeMemory() {
    WatchedFrom::get().keepMap(land_.map().sXYToSidx(map_->getMapPosition()).v);
    PageCtrl::freeMemory();
    AppSocket::get().send(serverApi::socket_worldlogout, Value{{"w_lev", USER_DATA["world_lev"]}});
}

void WorldCtrl::frame() {
    map_->frameUpdate();
    moveActionRequest();
    buttonView_->setPositionLabelValue(map_->getMapPosition());
    buttonView_->updateIconReturnState(!guide_.running());
}

// The view --------------------------------------------------------------------------------------------------------

void WorldCtrl::setMapPosition(SIdx place, WorldMap::Pace pace, std::function<void()> done) {
    events_.removeMarker();
    map_->stopFollowing();
    map_->setMapPositon(place, pace, std::move(done));
}

void WorldCtrl::goHome(WorldMap::Pace pace) {
    if (home().v > 0) setMapPosition(home(), pace);
}

void WorldCtrl::lookAt(SIdx place) { setMapPosition(place); }

void WorldCtrl::jumpMapTargetPosition(SIdx place) {
    if (!land_.map().inMap(land_.map().sIdxToSxy(place))) return;
    map_->removeTanchuButtons();
    setMapPosition(place);
    map_->highlight(place);
}

void WorldCtrl::findQueueTiled(const Value& march) {
    if (const SIdx target{march["to"].integer()}; target.v != 0) goTo(target);
}

void WorldCtrl::goTo(SIdx place) {
    setMapPosition(place);
    map_->mapClickIndex(place);
}

void WorldCtrl::showJumpPage(int /*mode*/, const Value& place) {
    const SIdx there = land_.map().sXYToSidx({place["x"].integer(), place["y"].integer()});
    place["choose"].is(1) ? goTo(there) : jumpMapTargetPosition(there);
}

void WorldCtrl::updatePlace(SIdx place, bool animate) { map_->tiles().updateTiled(place, animate); }

// Areas -------------------------------------------------------------------------------------------------------------

bool WorldCtrl::isFar(GridXY area) const {
    const GridXY middle = map_->getMapPosition();
    return std::hypot(middle.x - area.x, middle.y - area.y) >= areaW_ / 2.0;
}

void WorldCtrl::moveActionRequest(bool force) {
    if (now() >= noAskBefore_ && (force || isFar(asked_)))
        askArea(serverApi::world_move, Value{{"guide", init_["world"]["guide"]}});
}

void WorldCtrl::askArea(std::string_view path, Value parm) {
    const GridXY middle = map_->getMapPosition(), before = asked_;
    parm.merge(
        {{"old", land_.map().sXYToSidx(before).v},
         {"loc", land_.map().sXYToSidx(middle).v},
         {wishSys::kMoment, now()}});
    asked_ = middle;
    ask(
        path, parm,
        [this, middle](const Value& data) {
            if (asked_ == middle) came_ = middle;
            responseMapData(data);
        },
        [this, before, middle] {
            noAskBefore_ = now() + kAfterFailure;
            if (asked_ == middle) asked_ = before;
        });
}

void WorldCtrl::showAnew() {
    if (!guide_.running()) askArea(serverApi::world_sync_init_map, Value::record());
}

void WorldCtrl::responseMapData(const Value& data) {
    store_.mergeArea(data["map"], {data["loc"].integer()}, areaW_, areaH_, now());
    for (const Value& entry : entriesOf(data["march"])) map_->marches().otherPersonMoveStart(entry);
    map_->updateObj();
}

void WorldCtrl::refresh(SIdx place) {
    const auto came = [this, place](const Value& reply) {
        if (const Value cell = reply["data"]["info"]; cell.present())
            store_.put(cell, now());
        else
            store_.erase(place);
        updatePlace(place);
        map_->refreshed(place);
    };
    sendRequestURl(serverApi::world_refresh, Value{{"id", place.v}}, came, {}, {.isOverride = Same::Join});
}

// What happens in the world -------------------------------------------------------------------------------------------

void WorldCtrl::updateTiledWithData(const Value& world) {
    if (world["fight"].present()) fights(world["fight"]);
    for (const Value& entry : entriesOf(world["marchs"])) map_->marches().otherPersonMoveStart(entry);
    if (world["march"].present()) map_->marches().otherPersonMoveStart(world["march"]);
    queueUpdate();
    if (const Value gone = world["remove_id"]; gone.present()) {
        store_.erase({gone.integer()});
        updatePlace({gone.integer()}, true);
    }
    if (const Value cell = world["new_build"]; cell["id"].present()) {
        store_.put(cell, now());
        updatePlace({cell["id"].integer()});
    }
    if (world["told"].present()) return;
    if (world["win"].is(1)) gqvSoundManager().playEffect(qvSoundManager::kEFFECT_VICTORY);
    if (world["win"].is(0)) gqvSoundManager().playEffect(qvSoundManager::kEFFECT_FAILURE2);
    if (world["go_home"].num() > 0) goHome();
}

// With the army on the map its battle is seen first; if it is the player's, the marches bring the result afterwards.
// Else it counts at once, and what can be heard or moves the view does not come again.
void WorldCtrl::fights(Value result) {
    const Value id = result["id"].present() ? result["id"] : result["mass_id"], own = worldSys::get().findMarch(id);
    if (WorldBing* army = map_->marches().find(own.present() ? own : Value{{"id", id}})) {
        if (own.present()) return;
        map_->marches().fight(*army);
        return scope().after(MarchBook::kBattleShown, [this, result] { updateTiledWithData(result); });
    }
    updateTiledWithData(result);
    result.set("told", 1);
}

void WorldCtrl::queueUpdate() {
    const Value marches = worldSys::get().world_queue();
    for (const std::string& id : marches.keys()) {
        Value march = marches[id];
        if (!march["uid"].present()) march.set("uid", USER_DATA["uid"]);
        map_->marches().personMoveUpdate(march);
    }
    map_->marches().removeLost();
    mapExtView_->reload();
    map_->marches().updateLine();
}

void WorldCtrl::placeMoved(const Value& data) {
    if (const SIdx old{data["remove_id"].integer()}; old.v > 0) {
        store_.erase(old);
        updatePlace(old, true);
    }
    if (const Value cell = data["new_build"]; cell["id"].present()) {
        const SIdx place{cell["id"].integer()};
        const bool known = store_.has(place);
        store_.put(cell, now());
        updatePlace(place);
        if (TiledBase* city = map_->tiles().getTiled(place); city && !known) city->showAction({});
    }
}

void WorldCtrl::updateHomePosition(const Value& reply) {
    const SIdx old{reply["data"]["old_id"].integer()}, fresh{reply["userdata"]["world_loc"].integer()};
    if (old.v == 0) return;
    if (Value cell = store_.at(old).copy(); cell.present() && fresh.v > 0) {
        cell.set("id", fresh.v);
        placeMoved(Value{{"new_build", cell}});
    } else {
        moveActionRequest(true);
    }
    store_.erase(old);
    updatePlace(old);
}

// Requests ------------------------------------------------------------------------------------------------------------

bool WorldCtrl::sendRequestURl(std::string_view path, Value parm, Reply ok, Reply fail, RequestOptions options) {
    parm.set(wishSys::kMoment, now());
    return sendRequest(path, parm, std::move(ok), std::move(fail), options);
}

void WorldCtrl::eventRequest(const Value& event, const Value& id) {
    events_.exeAction(event, id, [this](const Value& reply) {
        if (guide_.running()) return guide_.marched();
        if (reply["data"].present() && !hasGoneOn()) goHome(WorldMap::Pace::Quickly);  // an army has set out
    });
}

void WorldCtrl::addFavActionRequest(const Value& cell) {
    sendRequestURl(serverApi::world_show_fav, Value{{"id", cell["id"]}}, [](const Value& reply) {
        pushScreen("LikeView", reply["data"]);
    });
}

Value WorldCtrl::getDanmuData() const {
    Value settings = PageCtrl::getDanmuData();
    settings.set("paopaoStyle", 2);
    return settings;
}

}  // namespace qv
