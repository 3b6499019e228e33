#include "app/controller/city/BuidingUpgradeCtrl.h"

#include "app/controller/city/ConditionList.h"
#include "app/controller/city/UpgradeItem.h"
#include "app/guide/Guide.h"
#include "app/navigation/Screens.h"
#include "app/parts/SpeedUp.h"
#include "base/Entries.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/faceKind.h"
#include "constant/gameSys.h"
#include "constant/serverApi/bag.h"
#include "constant/serverApi/build.h"
#include "constant/serverApi/building.h"
#include "constant/taskSys.h"
#include "engine/Sprite.h"
#include "kit/qvButton.h"

namespace qv {

BuidingUpgradeCtrl::BuidingUpgradeCtrl(const Value& arguments)
    : PopCtrl("BuidingUpgradeCtrl"),
      building_(arguments["building"]),
      queueType_(arguments["queueType"].text()),
      treeId_(arguments["treeId"].text()) {
    window_ = setBackGroundType(2, {.title = building_["name"].text(" ")});  // else the server names it
    auto* rule = window_.content->add<Sprite>("home/line0_3.png");
    rule->setSize({470, rule->size().h});
    rule->setRotation(90);
    rule->setPosition({302, 250});
    scope().on(eventSys::NAME_USERRESDATA, [this](const Value&) { resourcesChanged(); });
    scope().on(eventSys::NAME_QUENEDELDATA, [this](const Value& removed) { queueRemoved(removed); });
    load();
}

void BuidingUpgradeCtrl::load() {
    const auto show = [this](const Value& data) { createView(data); };
    if (queueType_ == gameSys::kBUILD_QUEUE_TYPE4)
        ask(serverApi::build_science_upgrade_panel, Value{{"tree_id", treeId_}}, show);
    else
        ask(serverApi::building_levelup, Value{{"build_id", building_["build_id"]}, {"pos", building_["pos"]}}, show);
}

void BuidingUpgradeCtrl::createView(const Value& panel) {
    panel_ = panel.present() ? panel : Value::record();
    for (Node* half : {static_cast<Node*>(item_), static_cast<Node*>(conditions_)})
        if (half) half->remove();
    window_.updateTitle(panel_["curr"]["name"].text());
    item_ = window_.content->add<UpgradeItem>(
        panel_, UpgradeItem::Options{
                    .isResearch = queueType_ == gameSys::kBUILD_QUEUE_TYPE4,
                    .info = [this] { showInfo(); },
                    .pressed = [this](const Value& button) { press(button); }});
    conditions_ = window_.content->add<ConditionList>(
        panel_["next"], panel_["tips"], [this](const Value& condition) { meet(condition); });
    conditions_->setPosition({312, 0});
}

// With the last missing resource produced, the server's buttons appear without a tap. It counts for itself, and may be
// a moment behind.
void BuidingUpgradeCtrl::resourcesChanged() {
    if (conditions_ && conditions_->refresh()) scope().after(1, [this] { load(); });
}

// Its own work is done; or another one, and that may be what it has waited for.
void BuidingUpgradeCtrl::queueRemoved(const Value& removed) {
    const Value own = panel_["queue_id"];
    if (own.present() && entryWith(removed[panel_["queue_type"].text()], "id", own).present())
        scope().after(0.05, [this] { closeSelf(); });
    else if (!own.present() && (removed[gameSys::kBUILD_QUEUE_TYPE1].size() > 0 || removed[queueType_].size() > 0))
        load();
}

void BuidingUpgradeCtrl::press(const Value& button) {
    act(button["url"].text(), button["parm"], [this](const Value& data) {
        if (!data.present() || openSpeedUp(data, queueType_)) return;
        const bool done = data["window_status"].is(1);
        Loop::get().events.dispatch(eventSys::KEY_BUILDING_UPDATE, data);
        done ? closeSelf() : createView(data);
    });
}

void BuidingUpgradeCtrl::showInfo() {
    const auto show = [](const Value& data) {
        pushScreen("PublicPopCtrl", Value{{"type", "BuidingUpgradeCtrl"}, {"data", data}});
    };
    const Value now = panel_["curr"];
    if (queueType_ == gameSys::kBUILD_QUEUE_TYPE4)
        askToShow(*this, serverApi::building_science_tips, Value{{"tree_id", now["tree_id"]}}, show);
    else
        askToShow(*this, serverApi::building_building_tips, Value{{"build_id", now["build_id"]}}, show);
}

// What is lacking: the server leads on, by a message or to another screen.
void BuidingUpgradeCtrl::meet(const Value& condition) {
    switch (condition["type"].whole()) {
        case faceKind::kHero:
        case faceKind::kMaster:
            askToShow(*this, serverApi::building_guide, Value{{"guide_id", 1}});
            break;
        case faceKind::kProp:
            askToShow(
                *this, serverApi::bag_opt_item_panel,
                Value{{"type", faceKind::kProp}, {"cid", condition["cid"]}, {"need_num", condition["cost_num"].num()}});
            break;
        case faceKind::kBuilding:
            askToShow(
                *this, serverApi::building_guide,
                Value{{"guide_id", 2}, {"build_id", building_["build_id"]}, {"need_build_id", condition["build_id"]}});
            break;
        case faceKind::kScience:
            if (!condition["tree_id"].present()) break;
            closeSelf();
            pushScreen(
                "BuidingUpgradeCtrl",
                Value{{"queueType", std::string(gameSys::kBUILD_QUEUE_TYPE4)}, {"treeId", condition["tree_id"]}});
            break;
        default:
            break;
    }
}

void BuidingUpgradeCtrl::showGuide(const Value& guide) {
    if (guide["build_func"].is(1))
        Guide::get().exeTask({{"target", taskSys::BuidingUpgradeCtrl_SJ_ID}, {"force", guide["force"]}});
}

Node* BuidingUpgradeCtrl::getTaskButton(int, const Value&) { return item_ ? item_->functionButton() : nullptr; }

}  // namespace qv
