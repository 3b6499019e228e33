#include "app/controller/city/HomeMapCtrl.h"

#include <cmath>

#include "app/controller/city/BottomMenu.h"
#include "app/controller/city/BuildingPlate.h"
#include "app/controller/city/ChooseNode.h"
#include "app/controller/city/CityMap.h"
#include "app/controller/city/TaskQueueCtrl.h"
#include "app/controller/city/TopMenu.h"
#include "app/economy/qvGlobalManager.h"
#include "app/guide/Guide.h"
#include "app/guide/qvGuideManager.h"
#include "app/message/award/LevelUpView.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/HeroInfoView.h"
#include "app/parts/MoneyView.h"
#include "app/player/PlayerTables.h"
#include "app/sound/qvSoundManager.h"
#include "base/Loop.h"
#include "base/Settings.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/main.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {

using namespace gameSys;

namespace {

// How far the picture has to move so that a building at x stands where it is seen well.
float wayIntoView(int building, float x, float width) {
    const float middle = width / 2;
    if (building == kBUILD_ID_CHENGBAO) return x < middle - 250 || x > middle - 90 ? middle - 200 - x : 0;
    if (building == kBUILD_ID_KEJITA) return x < middle - 220 || x > middle - 40 ? middle - 150 - x : 0;
    if (building == kBUILD_ID_JITAN && gqvGlobalManager().getRace() == kRACE_NODIE) return width * 3 / 4 - x;
    return x < width / 3 || x > width * 2 / 3 ? middle - x : 0;
}

}  // namespace

HomeMapCtrl::HomeMapCtrl(const Value& enterFromValue) : PageCtrl("HomeMapCtrl"), enterFrom_(enterFromValue.integer()) {
    gqvSoundManager().playMainMusic();
    initTouch();
    addMap(enterFromValue);
    addPanels();
    listen();
}

void HomeMapCtrl::addMap(const Value& enterFromValue) {
    map_ = add<CityMap>();
    buildings_ = std::make_unique<CityBuildings>(*map_, [this](int id) { buildingTapped(id); });
    map_->onMoved([this](int layer, float way) {
        if (ChooseNode* open = layer == chosenLayer_ ? chooseNode_.get() : nullptr) open->follow(way);
    });
    if (enterFrom_ == FromLogin) CityMap::resetMapPosition();
    map_->readMapPosition();
    if (!enterFromValue.present() || enterFrom_ == FromBattle) requestMainIndex();
}

void HomeMapCtrl::addPanels() {
    place<MoneyView>(*this, {size().w - 10, size().h - 5}, kByTopRight);
    add<HeroInfoView>();
    bottomMenu_ = add<BottomMenu>(*this);
    bottomMenu_->pressed = [this] { clickTaskBtnCallback(); };
    topMenu_ = add<TopMenu>(*this);
    taskQueue_ = add<TaskQueueCtrl>();
    taskQueue_->setName("task_queue");
    taskQueue_->setZ(1000);
    bottomMenu_->stageType = [] { return qvGuideManager::getGuide(kGUIDE_ID_STAGE_COPY)["parm"]["stage_type"]; };
    updateHomeMap(Unsaid::Open);
}

void HomeMapCtrl::listen() {
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) { showRedDot(); });
    scope().on(eventSys::NAME_QUENEDATA_COUNTDOWN, [this](const Value&) { buildings_->updateBuidingQueueTimeNode(); });
    scope().on(eventSys::NAME_HOMEMAPDATA, [this](const Value&) { updateHomeMap(Unsaid::Locked); });
    celebrateLevels(*this);
    scope().on(eventSys::NAME_WALL_DEFENCE, [this](const Value& wall) {
        if (wall["value"].present() && wall["max"].present())
            buildings_->updateWallDefence(wall["value"].num(), wall["max"].num());
    });
}

void HomeMapCtrl::initTouch() {
    onTouch(
        {.began =
             [this](const Touch& touch) {
                 if (map_->checkMapHandle() || finger_ || gqvGuideManager().holdsPlayer()) return false;
                 finger_ = touch.finger;
                 return true;
             },
         .moved = [this](const Touch& touch) { map_->updateMapPosition(touch.at - touch.before); },
         .ended =
             [this](const Touch&) {
                 finger_.reset();
                 pointAt({});
                 map_->saveMapPosition();
             },
         .cancelled = [this](const Touch&) { finger_.reset(); }});  // what it was meant for has gone: the hand stays
}

void HomeMapCtrl::onExit() {
    PageCtrl::onExit();
    finger_.reset();
    buildings_->forgetTouch();
    map_->clearMapHandle();
}

void HomeMapCtrl::requestMainIndex() { ask(serverApi::main_index); }

void HomeMapCtrl::updateHomeMap(Unsaid unsaid) {
    buildings_->createBuidingTimeNode();
    pointAt(pointedAt_);
    for (const auto& [id, building] : buildings_->all())
        if (building.plate) fileTaskButton(taskSys::HomeMapCtrl_ID + id, building.button);
    showRedDot();
    bottomMenu_->updateLocks(unsaid);  // take the dots off what is locked
    topMenu_->updateLocks(unsaid);
    if (HOMEMAP_DATA[kBUILD_ID_TASK_LIST].present()) taskQueue_->setVisible(!isLocked(kBUILD_ID_TASK_LIST, unsaid));
}

void HomeMapCtrl::showRedDot() {
    buildings_->showRedDot();
    bottomMenu_->showRedDot();
    topMenu_->showRedDot();
}

void HomeMapCtrl::buildingTapped(int id) {
    constexpr int kFigures = 4, kSkills = 5;  // developers find their screens here
    if (id == kFigures || id == kSkills) {
        if (settings().debug) pushScreen(id == kFigures ? "BookCtrl" : "FightSkillCtrl");
        return;
    }
    const std::string key = std::to_string(id);
    if (HOMEMAP_DATA[key]["build_id"].present() && !refuseLocked(key)) openChooseNode(id);
}

void HomeMapCtrl::openChooseNode(int id) {
    const Building& building = *buildings_->find(id);
    if (ChooseNode* open = chooseNode_.get()) open->remove();
    auto* choose = add<ChooseNode>(
        id, building.button->toScreen(Vec2{building.button->size().w / 2, building.button->size().h / 2}),
        [this, id](int tag) { exeClickChooseButton(id, tag); });
    chooseNode_ = choose;
    chosenLayer_ = building.layer;
    fileTaskButton(taskSys::HomeMapCtrl_LEFT_ID, choose->getUpgradeBtn());
    fileTaskButton(taskSys::HomeMapCtrl_RIGHT_ID, choose->getBuildingBtn());
    choose->popOut();
}

void HomeMapCtrl::exeClickChooseButton(int building, int tag) {
    if (tag == 2) return enter(building);
    if (building == kBUILD_ID_TIEJIANGPU)
        gqvSceneManager().replaceSceneWithName("SplitRebornScene");
    else
        pushScreen(
            "BuidingUpgradeCtrl",
            Value{
                {"building", HOMEMAP_DATA[std::to_string(building)]}, {"queueType", std::string(kBUILD_QUEUE_TYPE1)}});
}

void HomeMapCtrl::enter(int building) {
    const auto scene = [](const char* name) { gqvSceneManager().replaceSceneWithName(name); };
    switch (building) {
        case kBUILD_ID_BINGYING:
            return scene("RecruitArmyScene");
        case kBUILD_ID_CHENGBAO: {
            constexpr int kTerritory = 2;  // the tab
            return static_cast<void>(pushScreen("UserInfoCtrl", kTerritory));
        }
        case kBUILD_ID_CHENGQIANG:
            return scene("WallScene");
        case kBUILD_ID_JITAN:
            return scene("RecruitHeroScene");
        case kBUILD_ID_JINGJICHANG:
            return scene("ArenaScene");
        case kBUILD_ID_KEJITA:
            return scene("ResearchScene");
        case kBUILD_ID_TIEJIANGPU:
            return scene("BlackSmithScene");
        case kBUILD_ID_NEIZHENGTING:
            return scene("BattleCardScene");
        case kBUILD_ID_YILIAOSUO:
            return scene("HospitalScene");
        case kBUILD_ID_CANGKU:
            return static_cast<void>(pushScreen("BuidingResListCtrl"));
        case kBUILD_ID_HEISHI:
            return static_cast<void>(pushScreen("MysteryShopCtrl"));
        case kBUILD_ID_TUSHUGUAN:
            return static_cast<void>(pushScreen("SkillBookCtrl"));
        default:
            return;
    }
}

void HomeMapCtrl::adaptBuidingPosition(const Value& buildId, bool atOnce) {
    const Building* building = buildings_->find(buildId);
    if (!building) return;
    const float x = building->button->parent()->toScreen(building->button->position()).x;
    const float way = wayIntoView(buildId.integer(), x, size().w);
    if (way == 0) return;
    const auto arrived = [this] {
        map_->saveMapPosition();
        if (enterFrom_ == FromJump) requestMainIndex();
    };
    const float nearest = std::floor(way * CityMap::getLayerScaleByIndex(building->layer));
    if (!atOnce) return map_->scroll(nearest, arrived);
    map_->scrollAtOnce(nearest);
    arrived();
}

void HomeMapCtrl::showJumpPage(int from, const Value& data) {
    PageCtrl::showJumpPage(from, data);
    if (from == kCITY_BUILDING && data["build_id"].present()) {
        Guide::get().goAlone();
        gqvGuideManager().clear();  // one hand points: the building's
        adaptBuidingPosition(data["build_id"]);
        pointAt(data["build_id"]);
    }
    if (from == kCITY_BUILD) pushScreen("BuidPopCtrl");
    if (from == kCITY_LIBRARY) pushScreen("SkillBookCtrl");
}

void HomeMapCtrl::pointAt(const Value& building) {
    pointedAt_ = building;
    for (const auto& [id, there] : buildings_->all())
        if (there.plate) there.plate->setTapIconVisible(id == building.integer());
}

Node* HomeMapCtrl::getTaskButton(int step, const Value& task) {
    if (step != taskSys::HomeMapCtrl_BUILD_ID) return PageCtrl::getTaskButton(step, task);
    const Building* building = buildings_->find(task["build_id"]);
    return building && building->plate ? building->button : nullptr;
}

void HomeMapCtrl::bringIntoView(int step, const Value& task) {
    pointAt({});  // the next way has a hand of its own
    if (step == taskSys::HomeMapCtrl_MENU2_ID || bottomMenu_->rowHolds(step)) bottomMenu_->setNavBtnStatus(false);
    if (step == taskSys::HomeMapCtrl_BUILD_ID) adaptBuidingPosition(task["build_id"], task["once"].is(1));
}

Value HomeMapCtrl::getDanmuData() const {
    Value settings = PageCtrl::getDanmuData();
    settings.set("paopaoStyle", 2);
    return settings;
}

void HomeMapCtrl::clickTaskBtnCallback() {
    pointAt({});
    Loop::get().events.dispatch(eventSys::CLOSE_TASK_VIEW);
}

}  // namespace qv
