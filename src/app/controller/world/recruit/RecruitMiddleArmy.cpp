#include "app/controller/world/recruit/RecruitMiddleArmy.h"

#include <algorithm>

#include "app/parts/army/CostTable.h"
#include "app/parts/army/SoldierHead.h"
#include "base/Loop.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/serverApi/world.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/CountPicker.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/Labels.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{550, 500}, kCosts{518, 190}, kCount{518, 112};
constexpr float kMiddle = kWindow.w / 2;

}  // namespace

RecruitMiddleArmy::RecruitMiddleArmy(Value data)
    : PopCtrl("RecruitMiddleArmy", {.size = kWindow}),
      soldierData_(std::move(data)),
      content_(setBackGroundType(1, {}).content) {
    initRecruitArmyView();
    createMoneyBar();
    scope().on(eventSys::KEY_SHOPBUY_EVENT, [this](const Value& purchase) { bought(purchase); });
}

void RecruitMiddleArmy::initRecruitArmyView() {
    if (view_) view_->remove();
    view_ = content_->add<Node>();
    view_->setSize(kWindow);
    addSoldierHead(*view_, soldierData_["card_info"]);
    costs_ = place<CostTable>(*view_, {kMiddle, 192}, kByBottom, kCosts, soldierData_["condition"]);
    addCount(*view_);
    view_->add<qvButton>(
        Vec2{kMiddle, 38}, ButtonOptions{.text = I18N("招募"), .clickCallback = [this] { recruit(); }});
}

// As many as he can pay.
void RecruitMiddleArmy::addCount(Node& view) {
    const int most = std::max(1, soldierData_["recruit_num_limit"].integer(1));
    Node* back = place(view, qvdisplay::createScale9Back2(kCount), {kMiddle, 74}, kByBottom);
    const auto text = [back](const std::string& words, float x, Colour colour) {
        return place(*back, qvdisplay::newLabel2(words, fontSize18, colour), {x, kCount.h - 22}, kByLeft);
    };
    text(I18N("选择招募数量"), 24, darkColor);
    count_ = text("", 170, whiteColor);
    text(I18N("可招募数量"), 290, darkColor);
    text(soldierData_["recruit_num_limit"].text("1"), 415, whiteColor);
    picker_ = place<CountPicker>(
        *back, {kCount.w / 2, 36}, kByMiddle,
        CountPickerOptions{
            .maxNum = most, .defaultNum = std::clamp(costs_->affordable(), 1, most), .changed = [this](int count) {
                setCount(count);
            }});
}

void RecruitMiddleArmy::setCount(int count) {
    count_->setText(std::to_string(count));
    costs_->show(count);
}

// What he owns of all that neutral soldiers ask for, at the top of the screen.
void RecruitMiddleArmy::createMoneyBar() {
    constexpr float kStep = 200, kTop = 34;
    if (moneyBar_node_) moneyBar_node_->remove();
    moneyBar_node_ = add<Node>();
    float left = 20;
    for (const Value& thing : soldierData_["recruit_props"].rows()) {
        place<TitleAtt>(*moneyBar_node_, {left, Stage::get().view().h - kTop}, kByLeft, thing);
        left += kStep;
    }
}

void RecruitMiddleArmy::recruit() {
    const Value parm{{"type", soldierData_["type"]}, {"id", soldierData_["id"]}, {"num", picker_->count()}};
    const auto recruited = [this](const Value& data) {
        Loop::get().events.dispatch(eventSys::WORLD_RECRUIT, data);
        if (data["recruit_num_limit"].is(0)) return closeSelf();
        soldierData_ = data;
        initRecruitArmyView();
        createMoneyBar();
    };
    act(serverApi::world_do_world_recruit, parm, recruited, {}, {.oneAtATime = true});
}

void RecruitMiddleArmy::bought(const Value& purchase) {
    const Value cid = purchase["info"]["cid"];
    for (const auto& [table, field] : {std::pair{"condition", "own_num"}, {"recruit_props", "num"}})
        for (Value thing : soldierData_[table].rows())
            if (thing["cid"].sameText(cid)) thing.set(field, purchase["mynum"].num());
    initRecruitArmyView();
    createMoneyBar();
}

}  // namespace qv
