#include "app/controller/world/WorldMap.h"

#include <algorithm>
#include <cmath>

#include "app/controller/world/GroundLayer.h"
#include "app/controller/world/MapEventMgr.h"
#include "app/controller/world/march/MarchLayer.h"
#include "app/controller/world/march/WorldBing.h"
#include "app/server/qvHttpRequestManager.h"
#include "app/world/worldSys.h"
#include "base/Loop.h"
#include "constant/marchSys.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "kit/Place.h"

namespace qv {

namespace {

enum Layer { kGround = 1, kTiles = 10, kBadges = 11, kMarches = 12, kTips = 14 };
constexpr float kTap = 10;          // points that a finger may slip
constexpr float kTremble = 25;      // between the taps of one that taps again
constexpr double kDouble = 0.9;     // seconds between them: he has yet to see that the map has moved
constexpr Vec2 kFromLow{460, 270};  // a place's buttons from the map's edges, where the page has its own
constexpr Vec2 kFromHigh{260, 300};
constexpr int kAbove = 2, kBelow = 7;  // rows beyond the screen from where something tall still shows
constexpr const char* kMonsterEvent = "11";

bool slips(const Touch& touch) { return (touch.at - touch.start).length() >= kTap; }

double now() { return Loop::get().clock.steady(); }

float lightScale(int kind) {
    switch (kind) {
        case TILED_TYPE_USER:
        case TILED_TYPE_GHBoss:
            return 3.2f;
        case TILED_TYPE_YaoSai:
            return 4.8f;
        case TILED_TYPE_QiJi:
            return 6.4f;
        default:
            return 1.6f;
    }
}

}  // namespace

WorldMap::WorldMap(ScrollView& view, const WorldLand& land, const MapStore& store, WorldMapActions actions)
    : view_(view), land_(land), store_(store), actions_(std::move(actions)) {
    setSize(land.map().contentSize());
    add<GroundLayer>(land)->setZ(kGround);
    auto* badges = add<Node>();
    badges->setZ(kBadges);
    tiles_ = add<ItemTiledLayer>(land, store, *badges);
    tiles_->setZ(kTiles);
    marches_ = add<MarchLayer>(*this);
    marches_->setZ(kMarches);
    tips_ = add<Node>();
    tips_->setZ(kTips);
    initTouch();
}

// The view --------------------------------------------------------------------------------------------------------

void WorldMap::setMapPositon(SIdx place, Pace pace, std::function<void()> done) {
    const Vec2 at = geometry().sIdxToGLXY(place), middle{view_.size().w / 2, view_.size().h / 2};
    const double seconds = pace == Pace::AtOnce ? 0 : pace == Pace::Quickly ? 0.2 : 3;
    stop(moving_);
    moving_ = 0;
    waiting_ = {};
    chosen_ = {};
    if (seconds <= 0)
        view_.setOffset(middle - at * getMapScale());
    else  // the zoom may change on the way
        moving_ = run(tween(seconds, [this, from = fromScreen(middle), at, middle](Node&, float t) {
            view_.setOffset(middle - (from + (at - from) * t) * getMapScale());
        }));
    if (done) run(seq(wait(pace == Pace::Slowly ? seconds + 0.3 : seconds), call(std::move(done))));
}

void WorldMap::scrollBy(Vec2 way) { view_.setOffset(view_.offset() + way); }

GridXY WorldMap::getMapPosition() const {
    const GridXY at = geometry().glXYToSxy(fromScreen({view_.size().w / 2, view_.size().h / 2}));
    return {std::clamp(at.x, 1, 2 * geometry().w), std::clamp(at.y, 1, geometry().h)};
}

float WorldMap::getMapScale() const { return view_.zoom(); }

void WorldMap::setMapScale(float scale, double seconds) {
    const Vec2 middle{view_.size().w / 2, view_.size().h / 2};
    stop(zooming_);
    zooming_ = 0;
    if (seconds <= 0) return view_.setZoom(scale, middle);
    zooming_ = run(tween(seconds, [this, middle, scale, from = getMapScale()](Node&, float t) {
        view_.setZoom(from + (scale - from) * t, middle);
    }));
}

MapRect WorldMap::seen() const {
    const Size view = view_.size();
    const Vec2 low = fromScreen({0, 0}), high = fromScreen({view.w, view.h});
    const auto wide = static_cast<float>(geometry().tw), half = static_cast<float>(geometry().th) / 2;
    const auto row = [&](float y) { return geometry().h + 1 - static_cast<int>(std::floor(y / half)); };
    const int left = static_cast<int>(std::floor(low.x / wide)), top = row(high.y) - kAbove;
    return {left, top, static_cast<int>(std::floor(high.x / wide)) + 2 - left, row(low.y) + kBelow - top};
}

void WorldMap::updateObj(bool atOnce) {
    tiles_->show(seen(), true);
    if (atOnce) tiles_->updateItem();
}

void WorldMap::frameUpdate() {
    follow();
    if (waiting_ && !actions_.awaitsLand()) std::exchange(waiting_, {})();
    tiles_->show(seen(), false);
    tiles_->frameUpdate();
    marches_->frameUpdate();
    for (MapTips* tips : {static_cast<MapTips*>(tiledBts_.get()), static_cast<MapTips*>(marchTips_.get())})
        if (tips) tips->keepSize(getMapScale());
}

// Taps --------------------------------------------------------------------------------------------------------------

void WorldMap::initTouch() {
    onTouch(
        {.swallow = false,
         .began =
             [this](const Touch& touch) {
                 oneFinger_ = fingers_++ == 0;
                 tapsOn_ = now() < tappedUntil_ && (touch.at - tappedAt_).length() < kTremble;
                 if (!tapsOn_) stand();
                 return true;
             },
         .moved =
             [this](const Touch& touch) {
                 if (tapsOn_ && slips(touch)) stand();
             },
         .ended =
             [this](const Touch& touch) {
                 fingers_ = std::max(0, fingers_ - 1);
                 if (slips(touch) || !oneFinger_) return dragged();
                 tappedUntil_ = now() + kDouble;
                 if (tapsOn_) return;  // the map may have moved, but he means what he has tapped
                 tappedAt_ = touch.at;
                 tapped(fromScreen(touch.at));
             },
         .cancelled = [this](const Touch&) { fingers_ = std::max(0, fingers_ - 1); }});
}

void WorldMap::stand() {
    tapsOn_ = false;
    stop(moving_);
    waiting_ = {};
    stopFollowing();
}

// One target: an army, else a figure that stands higher than its cell, else the cell itself.
void WorldMap::tapped(Vec2 at) {
    if (const WorldBing* army = marches_->at(at)) return marchTapped(army->march());
    if (const SIdx figure = tiles_->figureAt(at); figure.v > 0) return mapClickIndex(figure);
    const MapXY cell = geometry().glXYToMapxy(at);
    if (geometry().inMap(cell)) mapClickIndex(geometry().mapXYToSIdx(cell));
}

void WorldMap::dragged() {
    if (const MapTiledTips* open = tiledBts_.get(); open && open->data()["type"].is(TILED_TYPE_TREE))
        removeTanchuButtons();
    else if (light_)
        light_.get()->remove();
}

void WorldMap::whenKnown(SIdx place, std::function<void()> then) {
    if (store_.has(store_.siteAt(place)) || !actions_.awaitsLand()) return then();
    waiting_ = std::move(then);
}

void WorldMap::mapClickIndex(SIdx touched) {
    gqvHttpRequestManager().wished(Scope().number());
    wish_ = gqvHttpRequestManager().wish();
    showHighlight(touched);
    whenKnown(touched, [this, touched] {
        const SIdx place = store_.siteAt(touched);
        showHighlight(place);
        chosen_ = place;
        if (store_.at(place)["refresh"].is(1)) return actions_.refresh(place);
        choose(place);
    });
}

void WorldMap::refreshed(SIdx place) {
    if (light_ && chosen_ == place) choose(place);
}

void WorldMap::choose(SIdx place) {
    Value cell = store_.at(place);
    const MapTiledTips* open = tiledBts_.get();
    const bool wasOpen = open, wasSeen = open && view_.screenBox().contains(toScreen(open->position()));
    if (wasOpen) removeTanchuButtons();
    if (!cell.present()) {
        if (wasSeen) return;  // a tap on open ground closes the tip
        cell = Value{{"id", place.v}, {"type", TILED_TYPE_TREE}};
        if (land_.closed(sIdxTocIdx(place))) cell.set("isFilter", 1);
    }
    if (wasOpen) showHighlight(place);
    if (cell["type"].is(TILED_TYPE_MONSTER)) {  // no button asks what he wants there
        if (wish_ == gqvHttpRequestManager().wish()) actions_.run(worldSys::get().events[kMonsterEvent], place.v);
        return;
    }
    auto* tips = tips_->add<MapTiledTips>(
        cell, getMapScale(),
        TiledTipActions{
            .run =
                [this, place](const Value& event) {
                    removeTanchuButtons();
                    actions_.run(event, place.v);
                },
            .remember =
                [this, cell] {
                    removeTanchuButtons();
                    actions_.remember(cell);
                },
            .close = [this] { removeTanchuButtons(); }});
    const float unit = 1 / getMapScale();
    const Vec2 spot = geometry().sIdxToGLXY(place), low = kFromLow * unit;
    const Vec2 high = Vec2{size().w, size().h} - kFromHigh * unit;
    tips->setPosition({std::clamp(spot.x, low.x, high.x), std::clamp(spot.y, low.y, high.y)});
    tiledBts_ = tips;
    setMapPositon(place, Pace::Quickly);  // elsewhere its buttons would lie under those of the page
}

void WorldMap::showHighlight(SIdx place) {
    if (light_) light_.get()->remove();
    auto* light = tiles_->add<Sprite>("world/hightLightCellImg.png");
    light->setAnchor(kByMiddle);
    light->setPosition(geometry().sIdxToGLXY(place));
    light->setZ(-1);
    light->setScale(lightScale(store_.at(place)["type"].integer()));
    light->run(forever(seq(fadeOut(0.5), fadeIn(0.5))));
    light_ = light;
}

void WorldMap::highlight(SIdx place) {
    whenKnown(place, [this, place] {
        const int kind = store_.at(place)["type"].integer();
        if (kind != TILED_TYPE_USER && kind != TILED_TYPE_GHBoss) showHighlight(place);
    });
}

void WorldMap::removeTanchuButtons() {
    if (tiledBts_) tiledBts_.get()->remove();
    if (light_) light_.get()->remove();
    chosen_ = {};
}

qvButton* WorldMap::getCurrentTiledBT(std::size_t n) const {
    const MapTiledTips* tips = tiledBts_.get();
    return tips && n < tips->tipButtons().size() ? tips->tipButtons()[n] : nullptr;
}

bool WorldMap::isAskedNear(Vec2 screen) const {
    constexpr float kReach = 240;  // of the buttons, and of what might lie over them
    for (const MapTips* tips : {static_cast<MapTips*>(tiledBts_.get()), static_cast<MapTips*>(marchTips_.get())})
        if (tips && (toScreen(tips->position()) - screen).length() < kReach) return true;
    return false;
}

// Armies ------------------------------------------------------------------------------------------------------------

void WorldMap::marchTapped(const Value& march) {
    gqvHttpRequestManager().wished(Scope().number());
    showInfoQueue(march);
}

void WorldMap::showInfoQueue(const Value& march) {
    stand();
    removeTanchuButtons();
    followQueue_ = march;
    follow();
}

void WorldMap::stopFollowing() {
    followQueue_ = {};
    if (marchTips_) marchTips_.get()->remove();
}

void WorldMap::startMousterAttack(const Value& march) {
    TiledBase* target = tiles_->getTiled({march["to"].integer()});
    WorldBing* army = marches_->find(march);
    if (target && army) target->attack(*army);
}

void WorldMap::follow() {
    if (!followQueue_.present()) return;
    WorldBing* army = marches_->find(followQueue_);
    if (!army) return stopFollowing();
    if (army->march()["status"].is(QUEUE_STATUS_EXE_TASK)) return stopFollowing();  // it fights
    view_.setOffset(Vec2{view_.size().w / 2, view_.size().h / 2} - army->middle() * getMapScale());
    if (!marchTips_) showMarchTips();
    marchTips_.get()->setPosition(army->middle());
}

void WorldMap::showMarchTips() {
    const Value march = followQueue_;
    marchTips_ = tips_->add<QueueTips>(
        march, getMapScale(),
        QueueTipActions{
            .run =
                [this, march](const Value& event) {
                    stopFollowing();
                    actions_.run(eventFor(march, event), {});
                },
            .showTarget =
                [this, march] {
                    stopFollowing();
                    setMapPositon({march["to"].integer()}, Pace::Quickly);
                }});
}

}  // namespace qv
