#include "app/controller/world/WorldGuide.h"

#include <algorithm>

#include "app/controller/world/WorldButtonView.h"
#include "app/controller/world/WorldCtrl.h"
#include "app/controller/world/WorldGuideAni.h"
#include "app/controller/world/march/MarchLayer.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/navigation/qvTransitSceneManager.h"
#include "app/player/PlayerTables.h"
#include "app/player/ServerTime.h"
#include "app/world/March.h"
#include "app/world/worldSys.h"
#include "constant/serverApi/others.h"
#include "kit/Backs.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr const char* kArmy = "-100";
constexpr double kBattle = 7;  // seconds that the fiend needs
constexpr double kTipOpens = 0.5;
constexpr Size kWayBackText{260, 35}, kErrandsText{250, 50};
constexpr float kFilmY = 450;

// Him, too, who stands higher than his place.
Rect placeWithFigure(const TiledBase& place) {
    const Rect cell = qvGuideManager::getRect(&place), figure = place.pictureBox();
    const Vec2 low = place.toScreen({figure.x, figure.y}),
               high = place.toScreen({figure.x + figure.w, figure.y + figure.h});
    const float left = std::min(cell.x, low.x), bottom = std::min(cell.y, low.y);
    return {left, bottom, std::max(cell.x + cell.w, high.x) - left, std::max(cell.y + cell.h, high.y) - bottom};
}

void addFrame(Node& cover, const Rect& around, Size wider) {
    place(cover, qvdisplay::createScale9Back6({around.w + wider.w, around.h + wider.h}), around.middle())
        ->run(forever(seq(fadeTo(100, 0.7), fadeTo(255, 0.7))));
}

}  // namespace

void WorldGuide::begin() {
    hold_.lay();
    texts_ = qvGuideManager::getGuide(kGUIDE_ID_WORLD).copy();
    page_.buttonView().setOpen(false);
    page_.buttonView().setVisible(false);  // there is nothing yet that they could do
    page_.run(seq(wait(1), call([this] { lookAtTarget(); })));
}

void WorldGuide::lookAtTarget() {
    page_.setMapPosition(target_, WorldMap::Pace::Slowly, [this] {
        gqvGuideManager().createStoryView(
            texts_["face"], texts_["content1"], {{page_.size().w / 2, 250}, [this] {
                                                     pointAtTarget();
                                                     page_.scope().every(kTipOpens, [this] { pointAgain(); });
                                                 }});
    });
}

// He has read about the fiend or thought better of it, or his order came to nothing.
void WorldGuide::pointAgain() {
    const bool isBusy = gqvLayerManager().topLayer() != &page_ || gqvGuideManager().getContentLayer() ||
                        gqvHttpRequestManager().isAsking(page_.scope().number()) ||
                        page_.getMap().getCurrentTiledBT(0);  // he can press what is open
    if (running() && !isBusy && !worldSys::get().findMarch(kArmy).present()) pointAtTarget();
}

void WorldGuide::pointAtTarget() {
    page_.getMap().setMapPositon(target_);
    TiledBase* fiend = page_.getMap().tiles().getTiled(target_);
    if (!fiend) return gqvGuideManager().clear();
    gqvGuideManager().createCoverByRect(
        {.rect = placeWithFigure(*fiend),
         .touchzoneSwallow = true,
         .noClear = true,
         .elsewhere = {page_.guildbackBtn},
         .callback = page_.scope().wrap([this] {
             page_.getMap().mapClickIndex(target_);
             page_.run(seq(wait(kTipOpens), call([this] { pointAtButton(); })));
         })});
}

void WorldGuide::pointAtButton() {
    qvButton *details = page_.getMap().getCurrentTiledBT(0), *attack = page_.getMap().getCurrentTiledBT(1);
    if (!attack) return gqvGuideManager().clear();
    gqvGuideManager().createCoverByRect(
        {.rect = qvGuideManager::getRect(attack), .elsewhere = {details, page_.guildbackBtn}});
}

void WorldGuide::marched() {
    const Value march = worldSys::get().findMarch(kArmy);
    if (!running() || !march.present()) return;
    hold_.lay();
    page_.run(
        seq(wait(std::max(0.0, getQueueDownTime(march))), call([this, march] {
                WorldBing* army = page_.getMap().marches().find(march);
                if (!army) return;
                page_.getMap().marches().fight(*army);
                Value fighting = army->march().copy();  // its row says so, and offers no haste any more
                const double now = qvdisplay::serverTime();
                fighting.merge({{"begintime", now}, {"time", now + kBattle}, {"qbtn", 0}});
                worldSys::get().updateQueue(Value{{"queue_info", fighting}});
            }),
            wait(kBattle), call([this] { lost(); })));
}

void WorldGuide::lost() {
    worldSys::get().updateQueue(Value{{"queue_info", Value{{"id", kArmy}, {"status", QUEUE_STATUS_FINISH}}}});
    gqvGuideManager().createStoryView(
        texts_["face"], texts_["content6"], {{page_.size().w / 2, 250}, page_.scope().wrap([this] {
                                                 hold_.lay();
                                                 page_.mapData().erase(target_);
                                                 page_.updatePlace(target_, true);
                                                 leave();
                                             })});
}

void WorldGuide::leave() {
    page_.sendRequestURl(
        serverApi::up_world_guide_step, {},
        [this](const Value& reply) {
            const Value cells = reply["data"]["map"];
            playEntering(*gqvSceneManager().getCurScene(), page_.scope().wrap([this, cells] { showHome(cells); }));
        },
        [](const Value&) { gqvSceneManager().replaceSceneWithName("HomeScene"); });  // from where he can begin anew
}

void WorldGuide::showHome(const Value& cells) {
    target_ = {};
    page_.endGuide(cells);
    page_.buttonView().setVisible(true);
    QVScene& scene = *gqvSceneManager().getCurScene();
    if (Node* fallen = scene.child(kCurtain)) fallen->remove();
    const auto city = [this] { return page_.getMap().tiles().getTiled({USER_DATA["world_loc"].integer()}); };
    if (TiledBase* hidden = city()) hidden->setItemVisible(false);
    const std::function<void()> then = page_.scope().wrap([this] {
        page_.buttonView().setOpen(true);
        gqvGuideManager().createStoryView(
            texts_["face"], texts_["content7"],
            {{page_.size().w / 2, 180}, page_.scope().wrap([this] { showWays(); })});
        const Value home = page_.mapData().at(SIdx{USER_DATA["world_loc"].integer()});
        if (Node* story = gqvGuideManager().getContentLayer(); story && home.present())
            place<WorldGuideAni>(*story, {page_.size().w / 2, kFilmY}, kByMiddle, home);
    });
    playExiting(scene, page_.scope().wrap([city, then] {
        TiledBase* fresh = city();
        fresh ? fresh->showAction(then) : then();
    }));
}

// What there is to do out here; after the next touch, the way home.
void WorldGuide::showWays() {
    const Node* errands = page_.child("world_task");
    if (!errands || errands->size().w <= 0) return gqvGuideManager().clear();
    const Rect line = qvGuideManager::getRect(errands);
    Node* cover = gqvGuideManager().createCoverByRect(
        {.noTouchZone = true,
         .coverCallback = page_.scope().wrap([this] { showWayHome(); }),
         .text = texts_["content8"].text(),
         .textSize = kErrandsText,
         .textOffPoint = {line.x + 10, line.y + line.h + 60}});
    if (cover) addFrame(*cover, line, {30, 50});
}

void WorldGuide::showWayHome() {
    gqvGuideManager().createCoverByRect(
        {.rect = qvGuideManager::getRect(page_.guildbackBtn),
         .force = false,
         .iconType = kFromBelow,
         .text = texts_["content9"].text(),
         .textSize = kWayBackText,
         .textOffPoint = {-10, 0},
         .textAnchorPoint = {1, 0}});
}

}  // namespace qv
