#include "app/controller/hero/HeroListCtrl.h"

#include "app/controller/hero/HeroForTask.h"
#include "app/controller/hero/HeroPanel.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/hero/HeroParts.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/serverApi/card.h"
#include "constant/taskSys.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/list/List.h"

namespace qv {

namespace {

constexpr float kRow = 190;

}  // namespace

HeroListCtrl::HeroListCtrl() : TabPopup("HeroListCtrl") {
    add(qvdisplay::createFullScreenBitmapByName("home/shade_back.png"));
    window_ =
        setTabs({I18N("全部"), I18N("勇士"), I18N("射手"), I18N("骑士"), I18N("法师")}, {.title = I18N("英雄列表")});
    const Size room = window_.content->size();
    const auto fill = [this](Node& cell, std::size_t row) { addRow(cell, row); };
    list_ = place<List>(
        *window_.content, {room.w / 2, room.h / 2}, kByMiddle, Size{room.w, room.h - 10},
        Rows{.height = kRow, .fill = fill});
    scope().on(eventSys::NAME_CARDDATA, [this](const Value& change) { updateHeroes(change); });
}

void HeroListCtrl::onTab(int, bool) {
    heroes_.restart();
    list_->show(0);
    requestData(1);
}

void HeroListCtrl::requestData(int page) {
    const int ticket = heroes_.ticket();
    ask(
        serverApi::hero_list, Value{{"role_type", tab() - 1}, {"page", page}},
        [this, ticket](const Value& data) {
            if (heroes_.accept(ticket, data)) refresh();
        },
        [this, ticket] { heroes_.failed(ticket); });
}

void HeroListCtrl::refresh() { list_->refresh((heroes_.items().size() + 1) / 2); }

void HeroListCtrl::addRow(Node& cell, std::size_t row) {
    const float gap = (cell.size().w - 2 * HeroPanel::kSize.w) / 3;
    for (const std::size_t side : {0, 1}) {
        const Value hero = heroes_.items().at(2 * row + side);
        if (!hero.present()) continue;
        const float left = gap + static_cast<float>(side) * (HeroPanel::kSize.w + gap);
        place<HeroPanel>(
            cell, {left, kRow / 2}, kByLeft, hero, [this, hero] { openHero(hero); }, list_);
    }
    if (row + 1 != heroes_.items().size() / 2) return;  // the last row of two heroes calls for the next page
    if (const int next = heroes_.nextPage()) requestData(next);
}

void HeroListCtrl::openHero(const Value& hero) {
    const Value heroes = heroes_.items().copy();
    int place = 1;
    for (std::size_t i = 0; i < heroes.size(); ++i)
        if (hero["bid"].present() && heroes.at(i)["bid"].sameText(hero["bid"])) place = static_cast<int>(i) + 1;
    pushScreen(
        "HeroFunctionCtrl",
        Value{
            {"heroList", heroes},
            {"curIndex", place},
            {"extData", {{"selTag", tab()}, {"curPage", heroes_.page()}, {"pageNum", heroes_.pages()}}}});
}

void HeroListCtrl::updateHeroes(const Value& change) {
    changed_ = true;
    if (change["CARDDATA"].present()) heroes_.replace(change["CARDDATA"]);
    const Value usedUp = change["EXTDATA"]["data"]["stuff_bid"];
    for (const Value& bid : usedUp.rows()) heroes_.remove(bid);
    refresh();
    if (isOnTop(*this)) updateReminders();  // he has come back before the answer
}

void HeroListCtrl::unTopCallback() {
    customLayerVisible = true;
    setVisible(false);
}

void HeroListCtrl::topCallback() {
    customLayerVisible = false;
    setVisible(true);
    refresh();
    if (changed_) updateReminders();
}

void HeroListCtrl::updateReminders() {
    ask(serverApi::up_hero_remind, {}, [this](const Value& data) {
        const Value reminders = data["hero_list"];
        for (Value hero : heroes_.items().rows())
            if (const Value fresh = reminders[hero["bid"].text()]; fresh.present()) hero.set("remind", fresh);
        refresh();
    });
}

Node* HeroListCtrl::getTaskButton(int step, const Value& task) {
    if (step != taskSys::HeroListCtrl_HeroFunctionCtrl_ID) return BaseCtrl::getTaskButton(step, task);
    constexpr int kReachable = 6;  // without scrolling
    const int hero = heroForTask(heroes_.items(), task);
    const Node* row = hero < 0 || hero >= kReachable ? nullptr : list_->cell(static_cast<std::size_t>(hero / 2));
    const auto side = static_cast<std::size_t>(hero % 2);
    return row && side < row->children().size() ? row->children()[side].get() : nullptr;
}

}  // namespace qv
