#include "app/controller/city/CityGuide.h"

#include "app/controller/city/ChooseNode.h"
#include "app/controller/city/HomeMapCtrl.h"
#include "app/economy/qvGlobalManager.h"
#include "app/guide/TaskView.h"
#include "app/guide/Tutorial.h"
#include "app/navigation/qvLayerManager.h"
#include "constant/gameSys.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

bool hasAward(const Value& guide) { return guide["parm"]["award_status"].is(1); }

// Where to touch a building: its pictures have wide clear edges.
Rect touchPlace(const Node& button, int building) {
    Rect box = button.screenBox();
    box = {box.x + 20, box.y + 25, box.w - 40, box.h - 50};
    if (building == gameSys::kBUILD_ID_BINGYING && gqvGlobalManager().getRace() == gameSys::kRACE_NODIE)
        box = {box.x + 40, box.y + 50, box.w - 80, box.h - 60};
    return box;
}

}  // namespace

TaskView* CityGuide::taskView() const {
    auto* view = dynamic_cast<TaskView*>(city_.taskView());
    return view && view->button() ? view : nullptr;
}

void CityGuide::guideChanged() {
    if (TaskView* task = taskView(); task && !qvGuideManager::hasForceGuide()) task->setBtnFuncStatus(false);
}

void CityGuide::awardClosed() {
    if (waits_) city_.scope().after(0.01, [this] { updateGuide(); });  // it goes only then
}

void CityGuide::updateGuide() {
    if (gqvLayerManager().topLayer() != &city_) return;  // the city is told again when what lies above it has gone
    waits_ = awardStands();
    if (waits_) return gqvGuideManager().clear();
    guideData_ = Value::record();
    if (qvGuideManager::hasForceGuide(true)) city_.foldMenu();  // its buttons are pointed at where they then stand
    if (TaskView* task = taskView()) task->setBtnFuncStatus(false);
    qvGuideManager& guide = gqvGuideManager();
    const auto on = [](GuideKind kind) { return qvGuideManager::checkGuide(kind); };
    const auto record = [](GuideKind kind) { return qvGuideManager::getGuide(kind); };
    const auto show = [&guide](GuideView view, Next then = {}) {
        guide.createGuideView(view, {.callback = std::move(then)});
    };
    // Where an award waits, only the task button is pointed at.
    const auto step = [&](GuideKind kind, Next otherwise) {
        if (hasAward(record(kind)))
            return pointAtTask({}, kind == kGUIDE_ID_NEWBIE ? record(kind)["content4"].text() : "");
        otherwise();
    };
    const auto withParm = [&](GuideKind kind, const std::function<void(const Value&)>& go) {
        if (const Value parm = record(kind)["parm"]; parm.present()) go(parm);
    };

    if (on(kGUIDE_ID_NEWBIE)) {
        step(kGUIDE_ID_NEWBIE,
             [=, this] { show(kGUIDE_ID_99, [=, this] { leadByTask([=] { show(kGUIDE_ID_100); }); }); });
    } else if (on(kGUIDE_ID_HERO_LEVELUP)) {
        step(kGUIDE_ID_HERO_LEVELUP, [=, this] { leadByTask([=] { show(kGUIDE_ID_110); }); });
    } else if (on(kGUIDE_ID_RECRUIT_ARMY)) {
        step(kGUIDE_ID_RECRUIT_ARMY, [=, this] { recruitArmy(record(kGUIDE_ID_RECRUIT_ARMY)); });
    } else if (on(kGUIDE_ID_TEAM_ARMY)) {
        step(kGUIDE_ID_TEAM_ARMY, [=, this] { leadByTask([=] { show(kGUIDE_ID_130); }); });
    } else if (on(kGUIDE_ID_RECRUIT_HERO)) {
        withParm(kGUIDE_ID_RECRUIT_HERO, [this](const Value& parm) { showBuilding(parm); });
    } else if (on(kGUIDE_ID_TEAM_HERO)) {
        withParm(kGUIDE_ID_TEAM_HERO, [=, this, &guide](const Value& parm) {
            guide.createGuideView(kGUIDE_ID_221, {.callback = [=, this] { showBuilding(parm); },
                                                  .text = record(kGUIDE_ID_TEAM_HERO)["content2"].text(),
                                                  .textSize = {200, 35},
                                                  .textOffPoint = {-20, 150}});
        });
    } else if (on(kGUIDE_ID_STAGE_COPY)) {
        withParm(kGUIDE_ID_STAGE_COPY,
                 [=, this](const Value& parm) { show(kGUIDE_ID_155, [=, this] { showStages(parm); }); });
    } else if (on(kGUIDE_ID_EQUIP_COMBINE)) {
        show(kGUIDE_ID_160);
    } else if (on(kGUIDE_ID_EQUIP_FORGE)) {
        withParm(kGUIDE_ID_EQUIP_FORGE, [this](const Value& parm) { showBuilding(parm); });
    } else if (on(kGUIDE_ID_EQUIP_COORN) || on(kGUIDE_ID_EQUIP_UPGRADE)) {
        withParm(on(kGUIDE_ID_EQUIP_COORN) ? kGUIDE_ID_EQUIP_COORN : kGUIDE_ID_EQUIP_UPGRADE,
                 [=](const Value&) { show(kGUIDE_ID_180); });
    } else if (std::exchange(guide.kGUIDE_HOME_TASK_STATUS, false)) {
        pointAtTask({}, {}, false);
    }
}

void CityGuide::recruitArmy(const Value& guide) {
    const auto recruits = [] { return gqvGlobalManager().getQueueingNumberByType(gameSys::kBUILD_QUEUE_TYPE2) > 0; };
    const auto lead = [=, this] {
        leadByTask([=, this] {
            Value parm = guide["parm"];
            if (!parm.present()) return;
            if (!recruits()) parm.set("guideContent", guide["content2"]);
            showBuilding(parm);
        });
    };
    if (recruits())
        lead();
    else
        gqvGuideManager().createGuideView(kGUIDE_ID_120, {.callback = lead});
}

void CityGuide::pointAtTask(Next tapped, const std::string& text, bool force) {
    const TaskView* task = taskView();
    if (!task) return;
    const Rect hole = qvGuideManager::getRect(task->button());
    gqvGuideManager().createCoverByRect({.rect = hole,
                                         .force = force,
                                         .noClear = true,
                                         .callback = std::move(tapped),
                                         .text = text,
                                         .textSize = {235, 35},
                                         .textOffPoint = {hole.w + 50, hole.h + 45},
                                         .textAnchorPoint = {0, 0.5f}});
}

void CityGuide::leadByTask(Next tapped) {
    if (TaskView* task = taskView()) task->setBtnFuncStatus(true);
    pointAtTask(std::move(tapped));
}

void CityGuide::showStages(const Value& parm) {
    guideData_ = parm;
    if (parm["stage_type"].present()) gqvGuideManager().createGuideView(kGUIDE_ID_50, {.force = forced()});
}

void CityGuide::showBuilding(const Value& parm) {
    city_.stopMap();
    guideData_ = parm;
    const int id = parm["build_id"].integer();
    if (!city_.buildings().find(id)) return;
    guideStatus_ = true;
    if (parm["once"].is(1)) return goAtOnce(id);
    hold_.lay();
    city_.adaptBuidingPosition(id, HomeMapCtrl::Scroll::Slowly, [this, id] {
        hold_.release();
        pointAtBuilding(id);
    });
}

// Straight to the building's buttons, as if it had been tapped.
void CityGuide::goAtOnce(int building) {
    city_.adaptBuidingPosition(building, HomeMapCtrl::Scroll::AtOnce);
    if (forced()) {
        city_.setMenuEnabled(false);
        city_.buildings().find(building)->button->setTouchEnabled(true);
    }
    city_.buildingTapped(building);
    if (!pointAtEntrance()) clearStep(building);
}

void CityGuide::pointAtBuilding(int id) {
    qvButton& button = *city_.buildings().find(id)->button;
    button.setIgnoreOpacityEnable(false);
    if (forced()) {
        city_.setMenuEnabled(false);
        button.setTouchEnabled(true);
    }
    const Rect hole = touchPlace(button, id);
    gqvGuideManager().createCoverByRect({.rect = hole,
                                         .force = forced(),
                                         .callback = [this, id] { followInside(id); },
                                         .clearCallback = [this, id] { clearStep(id); },
                                         .text = guideData_["guideContent"].text(),
                                         .textSize = {205, 35},
                                         .textOffPoint = {hole.w / 2 + 50, hole.h / 2},
                                         .textAnchorPoint = {0, 0.5f}});
}

// The tap has reached the building too; its buttons are on their way out.
void CityGuide::followInside(int building) {
    hold_.lay();
    city_.scope().after(0.1, [this, building] {
        hold_.release();
        guideStatus_ = true;
        if (!pointAtEntrance()) clearStep(building);
    });
}

bool CityGuide::pointAtEntrance() {
    const ChooseNode* choose = city_.chooseNode();
    if (!choose || !choose->getBuildingBtn()) return false;
    gqvGuideManager().createCoverByRect({.rect = choose->placeOf(*choose->getBuildingBtn()),
                                         .force = forced(),
                                         .clearCallback = [this] { clearStep(0); }});
    return true;
}

void CityGuide::clearStep(int building) {
    if (const Building* pointed = city_.buildings().find(building))
        pointed->button->setIgnoreOpacityEnable(!pointed->clearParts);
    if (forced()) city_.setMenuEnabled(true);
    guideStatus_ = false;
}

void CityGuide::stop() {
    if (!guideStatus_) return;
    hold_.release();
    clearStep(0);
}

}  // namespace qv
