#include "app/controller/army/RecruitArmyPopCtrl.h"

#include <algorithm>

#include "app/parts/army/CostTable.h"
#include "app/parts/army/SoldierHead.h"
#include "constant/I18N.h"
#include "constant/gameSys.h"
#include "constant/serverApi/army.h"
#include "constant/serverApi/do.h"
#include "constant/serverApi/others.h"
#include "constant/taskSys.h"
#include "kit/Backs.h"
#include "kit/CountPicker.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"
#include "kit/text/TimeNode.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{550, 530}, kCosts{518, 218}, kCount{518, 112};
constexpr float kMiddle = kWindow.w / 2;

}  // namespace

RecruitArmyPopCtrl::RecruitArmyPopCtrl(const Value& kind, std::function<void(const Value&)> recruited)
    : PopCtrl("RecruitArmyPopCtrl", {.size = kWindow}),
      recruited_(std::move(recruited)),
      window_(setBackGroundType(1, {})),
      cid_(kind["cid"]) {
    ask(serverApi::army_recruit_info, {{"cid", cid_}}, [this](const Value& data) { createView(data); });
}

void RecruitArmyPopCtrl::createView(const Value& data) {
    const int chosen = picker_ ? picker_->count() : 0;
    data_ = data;
    showOwned(data["card_info"]);
    if (order_) order_->remove();
    order_ = window_.content->add<Node>();
    costs_ = place<CostTable>(
        *order_, {kMiddle, 192}, kByBottom, kCosts, data["condition"], [this](const Value& price, double needed) {
            askToShow(
                *this, serverApi::opt_item_panel,
                {{"type", price["type"]}, {"cid", price["cid"]}, {"need_num", needed}});
        });
    addCount(chosen > 0 ? chosen : costs_->affordable());
    auto* ok = order_->add<qvButton>(
        Vec2{kMiddle, 38}, ButtonOptions{.text = I18N("招募"), .clickCallback = [this] { recruit(); }});
    fileTaskButton(taskSys::RecruitArmyPopCtrl_ZM_ID, ok);
}

void RecruitArmyPopCtrl::showOwned(const Value& kind) {
    if (head_) head_->remove();
    head_ = window_.content->add<Node>();
    head_->setSize(window_.content->size());
    addSoldierHead(*head_, kind);
}

void RecruitArmyPopCtrl::addCount(int count) {
    constexpr float kTitle = 24, kValue = 170;
    most_ = std::max(1, data_["num_select_limit"].integer(1));
    Node* back = place(*order_, qvdisplay::createScale9Back2(kCount), {kMiddle, 74}, kByBottom);
    const float upper = kCount.h - 22;
    place(*back, qvdisplay::newLabel2(I18N("选择招募数量"), fontSize18, darkColor), {kTitle, upper}, kByLeft);
    count_ = place(*back, qvdisplay::newLabel2("", fontSize18), {kValue, upper}, kByLeft);
    place(*back, qvdisplay::newLabel2(I18N("招募花费时间"), fontSize18, darkColor), {260, upper}, kByLeft);
    time_ = place<TimeNode>(*back, {390, upper}, kByLeft, 0);
    picker_ = place<CountPicker>(
        *back, {kCount.w / 2, 36}, kByMiddle,
        CountPickerOptions{.maxNum = most_, .defaultNum = std::clamp(count, 1, most_), .changed = [this](int count) {
                               setCount(count);
                           }});
}

void RecruitArmyPopCtrl::setCount(int count) {
    count_->setText(std::to_string(count));
    time_->updateLabelTime(data_["build_time"].num() * count);
    costs_->show(count);
}

void RecruitArmyPopCtrl::recruit() {
    const auto recruited = [this](const Value& data) {
        recruited_(data);
        closeSelf();
    };
    const Value wanted{{"cid", data_["card_info"]["cid"]}, {"num", picker_->count()}};
    act(serverApi::do_army_recruit, wanted, recruited, {}, {.oneAtATime = true});
}

// A task may want a certain number of them.
Node* RecruitArmyPopCtrl::getTaskButton(int step, const Value& task) {
    const Value wanted = task["card_id"];
    if (wanted.present() && !wanted.sameText(cid_)) return nullptr;  // he recruits others
    return PopCtrl::getTaskButton(step, task);
}

void RecruitArmyPopCtrl::bringIntoView(int step, const Value& task) {
    if (step != taskSys::RecruitArmyPopCtrl_ZM_ID || !picker_ || !task["num"].present()) return;
    picker_->setCount(std::clamp(task["num"].integer(), 1, most_));
    setCount(picker_->count());
}

}  // namespace qv
