#include "app/controller/army/HospitalPopCtrl.h"

#include <cmath>

#include "app/controller/army/Healing.h"
#include "app/controller/army/HealingView.h"
#include "app/controller/army/HospitalCell.h"
#include "app/controller/army/SackView.h"
#include "app/message/qvAlertManager.h"
#include "app/parts/Capacity.h"
#include "app/parts/SpeedUp.h"
#include "base/Entries.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/moneySys.h"
#include "constant/serverApi/army.h"
#include "constant/serverApi/do.h"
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

constexpr Size kWindow{800, 500}, kTable{758, 367};
constexpr float kRow = 125, kButtons = 56, kPrices = 98, kAtOnce = 470, kInTime = 680;

std::string capacityText(const Value& panel) {
    double wounded = 0;
    for (const Value& troop : panel["armys_data"].rows()) wounded += troop["num"].num();
    return numberText(wounded) + "/" + qvdisplay::stringFormatUnit(panel["capacity"].num());
}

bool tellsTroops(const Value& panel) {
    return panel["armys_data"].present() || panel["info"].present() || panel["info1"].present();
}

}  // namespace

HospitalPopCtrl::HospitalPopCtrl(std::function<void(const Value&)> shown)
    : PopCtrl("HospitalPopCtrl", {.size = kWindow}), shown_(std::move(shown)) {
    addFrame();
    load();
    scope().on(eventSys::NAME_QUENEDELDATA, [this](const Value& removed) {
        if (removed[kBUILD_QUEUE_TYPE7].size() == 0) return;
        if (healing_) healing_.get()->remove();
        load();
    });
}

void HospitalPopCtrl::addFrame() {
    window_ = setBackGroundType(2, {.title = I18N("医疗")});
    capacity_ = addCapacity(window_, I18N("医疗容量"));
    Node* back = place(*window_.content, qvdisplay::createScale9Back2(kTable), {kWindow.w / 2, kWindow.h - 10}, kByTop);
    message_ = place(*back, qvdisplay::newLabel2("", fontSize20, darkColor), {kTable.w / 2, kTable.h / 2});
    const auto fill = [this](Node& cell, std::size_t row) {
        Value troop = troops_.at(row);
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
        return content.add<qvButton>(
            Vec2{x, kButtons}, ButtonOptions{.look = look, .text = text, .clickCallback = std::move(press)});
    };
    all_ = button(110, Look::Go, I18N("全 部"), [this] { chooseAll(); });
    atOnce_ = button(kAtOnce, Look::Quiet, I18N("立即治疗"), [this] { heal(true); });
    inTime_ = button(kInTime, Look::Main, I18N("治 疗"), [this] { heal(false); });
    const auto price = [&](float x, int money) {  // whatever it is, it stands over its button, together with its word
        constexpr float kBetween = 6;
        auto amount = createMoneyText(money, 0, {.fontSize = fontSize18, .iconScale = 0.5f});
        const Node* word = place(
            *amount, qvdisplay::newLabel2(I18N("消耗"), fontSize18, darkColor), {-kBetween, amount->size().h / 2},
            kByRight);
        return place(content, std::move(amount), {x + (word->size().w + kBetween) / 2, kPrices});
    };
    gems_ = price(kAtOnce, moneySys::kGems);
    goods_ = price(kInTime, moneySys::kMithril);
    time_ = place<TimeNode>(content, {kInTime, 18}, kByMiddle, 0);
}

void HospitalPopCtrl::load() {
    ask(
        serverApi::army_cure_panel, {}, [this](const Value& data) { createView(data); },
        [this] {
            if (!panel_.present()) closeSelf();  // nobody could be healed here
        });
}

void HospitalPopCtrl::createView(const Value& panel) {
    panel_ = panel;
    if (!all_) addButtons();
    allChosen_ = false;
    for (Value troop : panel["armys_data"].rows())
        troop.set("choose_num", entryWith(panel["cur_data"]["list"], "cid", troop["cid"])["num"].integer());
    showTroops(panel);
    capacity_->setText(capacityText(panel));
    if (panel["cur_data"].present()) showHealing(panel["cur_data"]);
}

// Who lies here now, or why nobody does.
void HospitalPopCtrl::showTroops(const Value& told) {
    troops_ = told["armys_data"].present() ? told["armys_data"] : Value::list();
    message_->setText(told[told["info"].present() ? "info" : "info1"].text());
    list_->refresh(troops_.size());
    showCost();
    if (shown_) shown_(told);
}

void HospitalPopCtrl::showCost() {
    const HealingCost cost = healingCost(troops_, panel_["cardinal"]);
    gems_->setString(cost.gems);
    goods_->setString(qvdisplay::formatNumber(std::floor(cost.goods)));
    time_->updateLabelTime(std::floor(cost.seconds));
    const bool empty = troops_.size() == 0;
    for (qvButton* button : {all_, atOnce_, inTime_}) button->setDarkEnabled(empty);
}

void HospitalPopCtrl::chooseAll() {
    allChosen_ = !allChosen_;
    for (Value troop : troops_.rows()) troop.set("choose_num", allChosen_ ? troop["num"] : Value(0));
    showCost();
    list_->refresh();
}

void HospitalPopCtrl::heal(bool atOnce) {
    if (troops_.size() == 0) return gqvAlertManager().createAlertView1(panel_["info2"]);
    order(
        atOnce ? serverApi::army_do_army_cure_money : serverApi::do_army_cure, {{"cure_ids", chosenTroops(troops_)}},
        [this](const Value& data) { healed(data); });
}

// The page below hears who still lies there also when he has closed this meanwhile.
void HospitalPopCtrl::order(std::string_view path, const Value& parm, Use use) {
    const auto done = [page = Weak(this), shown = shown_, use = std::move(use)](const Value& reply) {
        const Value data = reply["data"];
        if (page)
            use(data);
        else if (shown && tellsTroops(data))
            shown(data);
    };
    sendForGood(path, parm, done);
}

void HospitalPopCtrl::healed(const Value& told) {
    if (!told.present()) return;
    if (tellsTroops(told)) showTroops(told);
    if (told["cur_data"].present()) showHealing(told["cur_data"]);
    capacity_->setText(capacityText(told));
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
    act(button["url"].text(), button["parm"], [this](const Value& data) {
        if (openSpeedUp(data, std::string(kBUILD_QUEUE_TYPE7))) return;
        if (healing_) healing_.get()->remove();
    });
}

void HospitalPopCtrl::askSack(const Value& troop) {
    const auto sack = [this, troop](int count) {
        order(
            serverApi::army_army_disband, {{"bid", troop["bid"]}, {"num", count}},
            [this, asked = sacking_](const Value& data) {
                if (asked) asked.get()->remove();
                if (data.present()) createView(data);
            });
    };
    Node* view = window_.content->add<SackView>(window_.content->size(), troop, sack);
    view->setZ(20);
    sacking_ = view;
}

}  // namespace qv
