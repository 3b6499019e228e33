#include "app/controller/city/BuidingSpeedCtrl.h"

#include <utility>

#include "app/controller/city/BuildingPictures.h"
#include "app/controller/city/Parts.h"
#include "app/economy/qvGlobalManager.h"
#include "app/guide/Guide.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/QueueView.h"
#include "app/parts/SpeedUp.h"
#include "app/parts/items/PropsListCtrl.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi/do.h"
#include "constant/taskSys.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/face/UnitFigure.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kWindow{500, 550};
constexpr float kListHeight = 362;
constexpr Vec2 kPicture{88, 432};
constexpr float kTexts = 172, kGems = 306;  // left edge of name and bar; middle of button and price

}  // namespace

BuidingSpeedCtrl::BuidingSpeedCtrl(const Value& arguments)
    : PopCtrl("BuidingSpeedCtrl", {.size = kWindow}),
      queue_(arguments["data"]["build_data"]),
      type_(arguments["type"].text()) {
    content_ = setBackGroundType(1, {}).content;
    addTitle(*content_, I18N("加速生产"), {kWindow.w / 2, kWindow.h - 26});
    addQueue();
    addGems();

    const Value data = arguments["data"];
    need_ = Value{
        {"queue_id", queue_["queue_id"]},
        {"queue_type", queue_["queue_type"]},
        {"type", data["type"]},
        {"ico", data["ico"]}};
    itemUsed({});
    items_ = content_->add<PropsListCtrl>(
        Size{kWindow.w - 10, kListHeight},
        PropsListOptions{.list = data["shop_data"], .need = need_, .use = BatchUse::Time});
    items_->setPosition({5, 5});

    updateQueueBtnText();
    scope().on(eventSys::NAME_QUENEDATA_COUNTDOWN, [this](const Value&) { updateQueueBtnText(); });
    scope().on(eventSys::PROPSLIST_USED, [this](const Value& reply) { itemUsed(reply); });
}

Node* BuidingSpeedCtrl::getTaskButton(int step, const Value& task) {
    if (step != kWanted) return PopCtrl::getTaskButton(step, task);
    constexpr int kWorthIt = 10;  // seconds; an hourglass would be wasted on fewer
    return need_["finish_time"].num() < kWorthIt ? nullptr : items_->useButton(task["prop_id"]);
}

void BuidingSpeedCtrl::bringIntoView(int step, const Value& task) {
    if (step == kWanted) items_->bringIntoView(task["prop_id"]);
}

void BuidingSpeedCtrl::addQueue() {
    content_->add(createIconNode())->setPosition(kPicture);
    place(
        *content_, qvdisplay::newLabel2(nameLine(), gameSys::fontSize20, gameSys::yellowColor2),
        {kTexts, kPicture.y + 56}, kByLeft);
    bar_ = place<QueueBar>(*content_, {kTexts, kPicture.y + 28}, kByLeft);
    bar_->follow(queue_["queue_type"].text(), queue_["queue_id"]);
    tips_ = place(
        *content_, qvdisplay::newLabel2("", gameSys::fontSize18, gameSys::greenColor), {kTexts, kPicture.y + 28},
        kByLeft);
}

void BuidingSpeedCtrl::addGems() {
    gems_ = content_->add<qvButton>(
        Vec2{kGems, kPicture.y - 12},
        ButtonOptions{
            .look = Look::Quiet, .text = I18N("晶石加速"), .fontsize = gameSys::fontSize20, .clickCallback = [this] {
                buy();
            }});
    fileTaskButton(taskSys::BuidingSpeedCtrl_JSJS_ID, gems_);
    const Value money = queue_["money"];
    price_ = place(
        *content_, createMoneyText(money["type"], money["num"], {.fontSize = gameSys::fontSize20, .iconScale = 0.7f}),
        {kGems, kPicture.y - 50}, kByMiddle);
}

std::string BuidingSpeedCtrl::nameLine() const {
    const Value building = queue_["building"], army = queue_["army"], science = queue_["science"];
    const auto levelled = [](const Value& thing) { return thing["name"].text() + "(LV" + thing["level"].text() + ")"; };
    if (type_ == gameSys::kBUILD_QUEUE_TYPE2) return army["name"].text() + "x" + army["num"].text();
    if (type_ == gameSys::kBUILD_QUEUE_TYPE3) return building["name"].text() + "x" + building["num"].text();
    if (type_ == gameSys::kBUILD_QUEUE_TYPE4) return levelled(science);
    if (type_ == gameSys::kBUILD_QUEUE_TYPE1 || type_ == gameSys::kBUILD_QUEUE_TYPE7) return levelled(building);
    return {};
}

std::unique_ptr<Node> BuidingSpeedCtrl::createIconNode() const {
    if (type_ == gameSys::kBUILD_QUEUE_TYPE1 || type_ == gameSys::kBUILD_QUEUE_TYPE7)
        return buildingPicture(queue_["building"]["ico"].integer(), {150, 130});
    if (type_ == gameSys::kBUILD_QUEUE_TYPE2) {
        const Value army = queue_["army"];
        auto soldier =
            std::make_unique<UnitFigure>(Unit::Soldier, army, UnitOptions{.scale = 1.1f, .super = army["super"].is(1)});
        soldier->setAnchor({0.5f, 0.5f});
        return soldier;
    }
    const char* what = type_ == gameSys::kBUILD_QUEUE_TYPE4 ? "science" : "building";
    auto face = std::make_unique<FaceButton>(queue_[what], FaceOptions{.noTips = true});
    face->setAnchor({0.5f, 0.5f});
    return face;
}

void BuidingSpeedCtrl::updateQueueBtnText() {
    const QueueView queue = viewQueue(queue_["queue_type"].text(), queue_["queue_id"]);
    gems_->setUsable(queue.running);
    price_->setString(speedUpPrice(queue.running ? queue.left : 0));
    need_.set("finish_time", queue.running ? queue.left : 0);
    if (!queue.running) {
        tips_->setText(I18N("已完成,无需加速"));
        if (gqvLayerManager().findByName(name()) == this) closeAndTell(Value{{"type", 3}});
        return;
    }
    const bool canBeFree = type_ == gameSys::kBUILD_QUEUE_TYPE1 || type_ == gameSys::kBUILD_QUEUE_TYPE4;
    if (!canBeFree || !queue.freeFinish) return;
    showFree(*gems_, queue);
    price_->setVisible(false);
}

void BuidingSpeedCtrl::itemUsed(const Value& reply) {
    const Value record = gqvGlobalManager().getQueueDataByTypeAndId(queue_["queue_type"], queue_["queue_id"]);
    need_.set("finish_time", record["time"].num());
    need_.set("build_time", record["build_time"].num());
    const bool isOther = hasGoneOn() && record.present();  // the work that is done was shown before this one
    if (reply["data"]["status"].is(1) && !isOther) closeAndTell(Value{{"status", 1}, {"type", 2}});
}

void BuidingSpeedCtrl::buy() {
    act(serverApi::do_queue_speedup, Value{{"from", queue_["from"]}, {"queue_id", queue_["queue_id"]}},
        [this](const Value&) {
            closeAndTell(Value{{"type", 1}});
        });
}

void BuidingSpeedCtrl::closeAndTell(Value event) {
    closeSelf();
    Loop::get().events.dispatch(eventSys::UPGRADE_BUIDING_SPEED, event);
}

}  // namespace qv
