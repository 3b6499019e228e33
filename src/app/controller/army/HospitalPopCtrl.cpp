#include "app/controller/army/HospitalPopCtrl.h"

#include <algorithm>

#include "app/controller/army/Healing.h"
#include "app/controller/army/HealingView.h"
#include "app/controller/army/HospitalCell.h"
#include "app/controller/army/SackView.h"
#include "app/message/qvAlertManager.h"
#include "app/parts/Capacity.h"
#include "app/parts/SpeedUp.h"
#include "app/player/PlayerTables.h"
#include "base/Entries.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/serverApi.h"
#include "constant/taskSys.h"
#include "kit/Backs.h"
#include "kit/Money.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/text/Formats.h"
#include "kit/text/Labels.h"
#include "kit/text/TimeNode.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr Size kWindow{800, 500}, kTable{776, 372};
constexpr float kRow = 124, kButtons = 56, kPrices = 98, kAtOnce = 470, kInTime = 680;
constexpr int kMithril = 8;

std::string capacityText(const Value& panel) {
    double wounded = 0;
    for (const Value& troop : panel["armys_data"].rows()) wounded += troop["num"].num();
    return numberText(wounded) + "/" + qvdisplay::stringFormatUnit(panel["capacity"].num());
}

void chooseAsBefore(const Value& troops, const Value& before) {
    for (Value troop : troops.rows())
        if (const Value known = entryWith(before, "cid", troop["cid"]); known.present())
            troop.set("choose_num", std::min(known["choose_num"].num(), troop["num"].num()));
}

}  // namespace

HospitalPopCtrl::HospitalPopCtrl(std::function<void(const Value&)> shown)
    : PopCtrl("HospitalPopCtrl", {.size = kWindow}), shown_(std::move(shown)) {
    addFrame();
    addButtons();
    requestData();
    scope().on(eventSys::NAME_QUENEDELDATA, [this](const Value& removed) {
        if (removed[kBUILD_QUEUE_TYPE7].size() == 0) return;
        if (healing_) healing_.get()->remove();
        requestData();
    });
}

void HospitalPopCtrl::addFrame() {
    window_ = setBackGroundType(2, {.title = I18N("医疗")});
    capacity_ = addCapacity(window_, I18N("医疗容量"));
    Node* back = place(*window_.content, qvdisplay::createScale9Back2(kTable), {kWindow.w / 2, kWindow.h - 10}, kByTop);
    message_ = place(*back, qvdisplay::newLabel2("", fontSize20, darkColor), {kTable.w / 2, kTable.h / 2});
    const auto fill = [this](Node& cell, std::size_t row) {
        Value troop = panel_["armys_data"].at(row);
        cell.add<HospitalCell>(
            cell.size(), troop,
            HospitalCellOptions{
                .most = troop["num"].integer(1),
                .chosen = troop["choose_num"].integer(),
                .changed =
                    [this, troop](int count) mutable {
                        troop.set("choose_num", count);
                        showCost();
                    },
                .sack = [this, troop] { askSack(troop); },
                .boxNode = list_});
    };
    list_ = place<List>(
        *back, {kTable.w / 2, kTable.h / 2}, kByMiddle, Size{kTable.w - 8, kTable.h - 8},
        Rows{.height = kRow, .fill = fill, .stripes = Stripes::FirstRow});
}

void HospitalPopCtrl::addButtons() {
    Node& content = *window_.content;
    const auto button = [&](float x, Look look, const std::string& text, std::function<void()> press) {
        buttons_.push_back(content.add<qvButton>(
            Vec2{x, kButtons}, ButtonOptions{.look = look, .text = text, .clickCallback = std::move(press)}));
    };
    button(110, Look::Go, I18N("全 部"), [this] { chooseAll(); });
    button(kAtOnce, Look::Quiet, I18N("立即治疗"), [this] { heal(true); });
    button(kInTime, Look::Main, I18N("治 疗"), [this] { heal(false); });
    fileTaskButton(taskSys::HospitalPopCtrl_ZL_ID, buttons_.back());
    const auto price = [&](float x, int money) {
        place(content, qvdisplay::newLabel2(I18N("消耗"), fontSize18, darkColor), {x - 14, kPrices}, kByRight);
        return place(
            content, createMoneyText(money, 0, {.fontSize = fontSize18, .iconScale = 0.5f}), {x - 8, kPrices}, kByLeft);
    };
    gems_ = price(kAtOnce, 3);
    goods_ = price(kInTime, kMithril);
    time_ = place<TimeNode>(content, {kInTime, 18}, kByMiddle, 0);
}

void HospitalPopCtrl::requestData() {
    sendRequest(serverApi::army_cure_panel, {}, [this](const Value& reply) { take(reply["data"]); });
}

void HospitalPopCtrl::take(const Value& panel, const Value& before) {
    if (!panel.present()) return;
    panel_.merge(panel);
    if (!panel["cur_data"].present()) panel_.erase("cur_data");
    if (!panel["cur_data"].present())
        chooseAffordable(panel["armys_data"], USER_DATA["r_money" + std::to_string(kMithril)]["value"].num());
    chooseAsBefore(panel["armys_data"], before);
    for (Value troop : panel["armys_data"].rows())
        if (const Value healed = entryWith(panel["cur_data"]["list"], "cid", troop["cid"]); healed.present())
            troop.set("choose_num", healed["num"]);
    allChosen_ = false;
    const bool empty = panel["armys_data"].size() == 0;
    const bool idle = empty && !panel["cur_data"].present();
    message_->setText(idle ? panel[panel["info"].present() ? "info" : "info1"].text() : "");
    capacity_->setText(capacityText(panel));
    for (qvButton* button : buttons_) button->setDarkEnabled(empty);
    list_->refresh(panel["armys_data"].size());
    showCost();
    if (shown_) shown_(panel);
    if (panel["cur_data"].present()) showHealing(panel["cur_data"]);
}

void HospitalPopCtrl::showCost() {
    const HealingCost cost = healingCost(panel_["armys_data"], panel_["cardinal"]);
    gems_->setString(cost.gems);
    goods_->setString(qvdisplay::formatNumber(std::floor(cost.goods)));
    time_->updateLabelTime(std::floor(cost.seconds));
}

void HospitalPopCtrl::chooseAll() {
    allChosen_ = !allChosen_;
    for (Value troop : panel_["armys_data"].rows()) troop.set("choose_num", allChosen_ ? troop["num"] : Value(0));
    showCost();
    list_->refresh();
}

void HospitalPopCtrl::heal(bool atOnce) {
    if (panel_["armys_data"].size() == 0) return gqvAlertManager().createAlertView1(panel_["info2"]);
    sendRequest(
        atOnce ? serverApi::army_do_army_cure_money : serverApi::do_army_cure,
        {{"cure_ids", chosenTroops(panel_["armys_data"])}}, [this](const Value& reply) { take(reply["data"]); });
}

void HospitalPopCtrl::showHealing(const Value& healing) {
    if (healing_) healing_.get()->remove();
    Node* view = window_.content->add<HealingView>(
        window_.content->size(), healing, [this](const Value& button) { treat(button); });
    view->setZ(10);
    healing_ = view;
}

// The server's own buttons for those who are being healed.
void HospitalPopCtrl::treat(const Value& button) {
    sendRequest(button["url"].text(), button["parm"], [this](const Value& reply) {
        if (openSpeedUp(reply["data"], std::string(kBUILD_QUEUE_TYPE7))) return;
        if (healing_) healing_.get()->remove();
    });
}

void HospitalPopCtrl::askSack(const Value& troop) {
    const auto sack = [this, troop](int count) {
        sendRequest(serverApi::army_army_disband, {{"bid", troop["bid"]}, {"num", count}}, [this](const Value& reply) {
            if (sacking_) sacking_.get()->remove();
            take(reply["data"], panel_["armys_data"]);
        });
    };
    Node* view = window_.content->add<SackView>(window_.content->size(), troop, sack);
    view->setZ(20);
    sacking_ = view;
}

}  // namespace qv
