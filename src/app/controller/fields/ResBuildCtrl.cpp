#include "app/controller/fields/ResBuildCtrl.h"

#include "app/controller/fields/BuildingChooser.h"
#include "app/controller/fields/FieldBuilding.h"
#include "app/controller/fields/FieldMap.h"
#include "app/controller/fields/FieldMenu.h"
#include "app/guide/Guide.h"
#include "app/message/award/LevelUpView.h"
#include "app/message/qvAlertManager.h"
#include "app/navigation/Screens.h"
#include "app/parts/HeroInfoView.h"
#include "app/parts/MoneyView3.h"
#include "app/parts/WayHome.h"
#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/others.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kMenuZ = 500, kChooserZ = 1000;

}  // namespace

ResBuildCtrl::ResBuildCtrl() : PageCtrl("ResBuildCtrl") {
    map_ = add<FieldMap>(FieldCalls{
        .free = [this](int place) { choose(place); }, .built = [this](const Value& record) { raise(record); }});
    addHead();
    add<FieldMenu>(*this)->setZ(kMenuZ);
    celebrateLevels(*this);
    requestData();
    scope().on(kTablesCameAnew, [this](const Value&) { requestData(); });
    scope().on(eventSys::KEY_BUILDING_UPDATE, [this](const Value& data) {
        for (const std::string& place : data["build_data"].keys()) map_->update(place, data["build_data"][place]);
    });
    scope().on(eventSys::NAME_QUENEUPDATA, [this](const Value& begun) { refresh(begun[kBUILD_QUEUE_TYPE1], false); });
    scope().on(eventSys::NAME_QUENEDELDATA, [this](const Value& ended) { refresh(ended[kBUILD_QUEUE_TYPE1], true); });
}

void ResBuildCtrl::requestData() {
    ask(serverApi::outside_city_panel, {}, [this](const Value& data) {
        map_->show(data);
        ready_ = true;
        showTarget();
    });
}

void ResBuildCtrl::addHead() {
    const Size view = Stage::get().view();
    place<HeroInfoView>(*this, {0, view.h}, kByTopLeft);
    constexpr float kGoods = 390;
    place<MoneyView3>(*this, {kGoods, view.h - 32}, kByLeft, MoneyView3::Form::TwoRows);
    auto* gems = place<TitleAtt>(
        *this, {kGoods + 362, view.h - 77}, kByLeft, "home/ico_money_3.png", USER_DATA["v_money3"].num(),
        TitleAttOptions{.add = [] { pushScreen("PayCtrl"); }, .size = {146, 37}});
    scope().on(eventSys::NAME_USERDATA, [gems](const Value&) { gems->setTitleNumberValue(USER_DATA["v_money3"]); });
    addWayHome(*this);
}

void ResBuildCtrl::choose(int place) {
    askToShow(*this, serverApi::choose_building_panel, {{"pos", place}}, [this, place](const Value& data) {
        auto* chooser = add<BuildingChooser>(data, [this, place](const Value& kind) {
            Value wanted = kind.copy();
            wanted.set("pos", place);
            raise(wanted);
        });
        chooser->setZ(kChooserZ);
        chooser_ = chooser;
    });
}

void ResBuildCtrl::raise(const Value& record) {
    if (record["pos"].num() > 0)
        pushScreen("BuidingUpgradeCtrl", Value{{"building", record}, {"queueType", std::string(kBUILD_QUEUE_TYPE1)}});
}

// Every plot of the field whose work has begun or ended: also a free one, whose window may have closed meanwhile.
void ResBuildCtrl::refresh(const Value& works, bool finished) {
    for (const std::string& key : works.keys()) {
        const std::size_t mark = key.find('_');
        const std::string place = mark == std::string::npos ? "" : key.substr(mark + 1);
        if (!map_->button(place)) continue;
        ask(serverApi::outside_city_panel, {{"pos", place}}, [this, place, key, finished](const Value& data) {
            const Value plot = data["build_data"][place];
            if (!plot.present()) return;
            const FieldBuilding* building = map_->building(key);
            const bool higher = building && plot["level"].num() > building->record()["level"].num();
            if (finished && higher)
                map_->raised(place, plot);
            else
                map_->update(place, plot);
        });
    }
}

void ResBuildCtrl::showJumpPage(int, const Value& options) {
    target_ = options;
    if (ready_) showTarget();
}

void ResBuildCtrl::showTarget() {
    if (!target_.present()) return;
    if (target_["pos"].is(0) && target_["prompt"].present()) gqvAlertManager().createAlertView1(target_["prompt"]);
    map_->pointAt(target_["pos"]);
    target_ = {};
}

void ResBuildCtrl::showGuide(const Value& guide) {
    if (!guide["pos"].present() || !guide["build_id"].present()) return;
    const bool isOnce = guide["once"].is(1), isNew = guide["is_new"].is(1) && !isOnce;
    const FieldBuilding* built = map_->building(guide["build_id"].text() + "_" + guide["pos"].text());
    if (built && isOnce && guide["is_new"].is(1) && guide["build_func"].present()) return raise(built->record());
    Value way = guide.copy();
    way.set("target", isNew ? taskSys::ResBuildCtrl_BuildRes_ID : taskSys::ResBuildCtrl_JZ_ID);
    Guide::get().exeTask(way);
}

Node* ResBuildCtrl::getTaskButton(int step, const Value& task) {
    if (step == taskSys::ResBuildCtrl_BuildRes_ID) return chooser_ ? chooser_.get()->entry(task["build_id"]) : nullptr;
    return step == taskSys::ResBuildCtrl_JZ_ID ? map_->button(task["pos"]) : PageCtrl::getTaskButton(step, task);
}

void ResBuildCtrl::bringIntoView(int step, const Value& task) {
    if (!getTaskButton(step, task)) gqvAlertManager().createAlert(task["msg"]);
}

}  // namespace qv
