#include "app/controller/army/RecruitArmyCtrl.h"

#include <algorithm>

#include "app/controller/army/RecruitArmyPopCtrl.h"
#include "app/controller/army/SoldierPanel.h"
#include "app/guide/qvGuideManager.h"
#include "app/message/qvTipManager.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvLayerManager.h"
#include "app/parts/MoneyView3.h"
#include "app/parts/QueueButton.h"
#include "app/parts/WayHome.h"
#include "app/parts/army/SoldierTile.h"
#include "app/player/PlayerTables.h"
#include "base/Entries.h"
#include "constant/I18N.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/marchSys.h"
#include "constant/serverApi/army.h"
#include "constant/taskSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Pictures.h"
#include "kit/Place.h"
#include "kit/list/List.h"
#include "kit/qvButton.h"
#include "kit/qvTab.h"
#include "kit/text/RichTexts.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr std::size_t kInRow = 4;
constexpr float kRow = 175, kBottom = 98, kLeftSide = 186;
constexpr Size kGrid{670, 390};  // on the lowest screen; higher ones show more rows
constexpr float kSide = 72;      // from the right edge to the list
constexpr int kAll = 1;          // the tab; those of the classes follow in their order

// The lesson about soldiers has one kind in mind.
Value lessonsKind() {
    const Value lesson = qvGuideManager::getGuide(kGUIDE_ID_RECRUIT_ARMY)["parm"];
    const bool isDone = lesson["award_status"].is(1) || QUEUE_DATA[kBUILD_QUEUE_TYPE2].size() > 0;
    return isDone ? Value() : lesson["card_id"];
}

// What wide screens leave free on either side of panel and list.
float margin() { return std::max(0.f, (Stage::get().view().w - 1136) / 2); }

std::vector<std::string> titles() {
    return {I18N("全部"), I18N("步兵招募"), I18N("弓兵招募"), I18N("骑兵招募"), I18N("法兵招募")};
}

}  // namespace

RecruitArmyCtrl::RecruitArmyCtrl() : PageCtrl("RecruitArmyCtrl") {
    addFrame();
    addBottom();
    ask(serverApi::army_recruit_list, {{"type", 0}}, [this](const Value& data) {
        kinds_ = data["army_data"];
        addNote(data["info"]);
        if (tabs_->index() > 0) showClass(tabs_->index());
    });
    scope().on(eventSys::WORLD_UPDATE, [this](const Value& world) {
        if (world["queue_info"]["status"].is(QUEUE_STATUS_FINISH)) countAnew();
    });
    scope().on(eventSys::NAME_QUENEDELDATA, [this](const Value& ended) {
        for (const std::string_view type : {kBUILD_QUEUE_TYPE1, kBUILD_QUEUE_TYPE2, kBUILD_QUEUE_TYPE7})
            if (ended[type].present()) return countAnew();
    });
}

void RecruitArmyCtrl::addFrame() {
    const Size view = Stage::get().view();
    add(qvdisplay::createFullScreenBitmapByName("home/zb_bg.png"));
    place<Sprite>(*this, {0, view.h / 2}, kByLeft, "home/zb_bg_0.png");
    place<MoneyView3>(*this, {view.w / 2, view.h - 32}, kByMiddle)->setScale(0.9f);
    addWayHome(*this);
    const Size grid{kGrid.w, kGrid.h + view.h - 640};
    window_ = createWindow2(*this, grid, {.title = titles().front()});
    window_.window->setAnchor({1, 0.5f});
    window_.window->setPosition({view.w - kSide - margin(), (view.h + kBottom) / 2 - 16});
    list_ = place<List>(
        *window_.content, {grid.w / 2, grid.h / 2}, kByMiddle, Size{grid.w - 10, grid.h - 10},
        Rows{.height = kRow, .fill = [this](Node& cell, std::size_t row) { fillRow(cell, row); }});
    const auto explain = [](qvButton& button) {
        gqvTipManager().showTips(button, Value::record(), qvTipManager::kArmyTypeTips);
    };
    window_.window->add<qvButton>(
        Vec2{34, window_.window->size().h - 30},
        ButtonOptions{.normalPath = "home/ico_kz.png", .clickCallback = explain});
}

void RecruitArmyCtrl::addNote(const Value& note) {
    if (note.text().empty()) return;
    const Rect list = window_.window->box();
    const float middle = list.x + list.w / 2;
    note_ = place(
        *this, qvdisplay::onBand(qvdisplay::newRichText({0, 0}, note, {.size = fontSize18, .color = redColor})),
        {middle, list.y - 18});
    fit(*note_, 2 * (size().w - middle));
}

void RecruitArmyCtrl::addBottom() {
    constexpr float kBesideChat = 88;  // whose button lies in the corner
    const Size view = Stage::get().view();
    Node* bar = place(*this, qvdisplay::createScale9Back2({view.w + 10, kBottom}), {view.w / 2, 0}, kByBottom);
    tabs_ = place<qvTab>(
        *bar, {kBesideChat, kBottom / 2}, kByLeft,
        TabOptions{
            .textArray = titles(),
            .callback = [this](int tab) { showClass(tab); },
            .direction = TabDirection::Row,
            .spaceX = 12,
            .normalPath = "home/btn_bz_0.png",
            .selectPath = "home/btn_bz_1.png"});
    bar->add<qvButton>(
        Vec2{view.w - 50, kBottom / 2 + 4},
        ButtonOptions{.normalPath = "home/home_btn_35.png", .scale = 0.85f, .clickCallback = [] {
                          pushScreen("AramyInfoCtrl");
                      }});
    queue_ = add<QueueButton>(
        Vec2{55, view.h - 55}, std::string(kBUILD_QUEUE_TYPE2), [] { pushScreen("QueuePopCtrl", kBUILD_QUEUE_TYPE2); },
        "home/home_btn_32.png");
    fileTaskButton(taskSys::RecruitArmyCtrl_QueuePopCtrl_ID, queue_);
}

void RecruitArmyCtrl::showClass(int tab) {
    window_.updateTitle(titles()[static_cast<std::size_t>(tab) - 1]);
    shown_ = Value::list();
    for (const Value& kind : kinds_.rows())
        if (tab == kAll || kind["army_type"].is(tab - 1)) shown_.push(kind);
    const Value wanted = entryWith(shown_, "cid", lessonsKind());
    choose(wanted.present() ? wanted : shown_.at(0));
    list_->show((shown_.size() + kInRow - 1) / kInRow);
}

void RecruitArmyCtrl::fillRow(Node& cell, std::size_t row) {
    const float step = cell.size().w / kInRow;
    for (std::size_t i = row * kInRow; i < std::min((row + 1) * kInRow, shown_.size()); ++i) {
        const Value kind = shown_.at(i);
        auto* tile = place<SoldierTile>(
            cell, {step * (static_cast<float>(i % kInRow) + 0.5f), kRow / 2}, kByMiddle, kind, kind["info"].text(),
            [this, kind] { choose(kind); }, list_);
        if (kind["status_recruit"].num() == 0) tile->lock(kind["lock_info"]);
        tile->setChosen(kind.same(chosen_));
        tiles_[kind["cid"].text()] = tile;
    }
}

void RecruitArmyCtrl::choose(const Value& kind) {
    if (panel_ && kind.same(chosen_)) return;
    const auto mark = [this](bool chosen) {
        if (const auto tile = tiles_.find(chosen_["cid"].text()); tile != tiles_.end() && tile->second)
            tile->second.get()->setChosen(chosen);
    };
    mark(false);
    chosen_ = kind;
    mark(true);
    if (panel_) panel_->remove();
    panel_ = nullptr;
    if (note_) note_->setVisible(kind["status_recruit"].num() != 0);
    if (!kind.present()) return;
    constexpr float kBelowQueue = 304;  // whose words stand above
    panel_ = place<SoldierPanel>(
        *this, {kLeftSide + margin(), kBelowQueue + (Stage::get().view().h - 640) / 2}, kByMiddle, kind,
        [this] { recruit(); });
}

void RecruitArmyCtrl::recruit() {
    bringIntoView(chosen_["cid"]);
    auto order = std::make_unique<RecruitArmyPopCtrl>(
        chosen_, scope().wrap([this, kind = chosen_](const Value&) { sendOff(kind); }));
    order_ = order.get();
    gqvLayerManager().push(std::move(order));
}

// He runs off to where he is trained.
void RecruitArmyCtrl::sendOff(const Value& kind) {
    constexpr double kFlight = 0.5, kGone = 0.2;
    const SoldierTile* tile = bringIntoView(kind["cid"]);
    if (!tile) return;
    const Rect from = tile->screenBox();
    auto* recruit = place<SoldierBody>(*this, fromScreen(from.middle()), kByMiddle, kind);
    recruit->setZ(10);
    recruit->run(
        seq(together(moveTo(queue_->position(), kFlight), scaleTo(0.3f, kGone), fadeOut(kGone)), removeSelf()));
}

// Soldiers have been trained, have come home from a march or out of the infirmary, or the barracks have risen.
void RecruitArmyCtrl::countAnew() {
    const auto count = [this](const Value& data) {
        for (const Value& now : data["army_data"].rows()) {
            Value kind = kindOf(now["cid"]);
            for (const std::string& field : kind.keys()) kind.erase(field);  // what is not named is no longer so
            kind.merge(now);
        }
        showCounts();
    };
    if (kinds_.size() == 0) return;  // they are being asked for the first time
    ask(serverApi::army_recruit_list, {{"type", 0}}, count, {}, {.isLoading = false, .silent = true});
}

void RecruitArmyCtrl::showCounts() {
    const Value chosen = std::exchange(chosen_, Value());
    choose(chosen);
    list_->refresh();
    if (order_) order_.get()->showOwned(chosen);
}

Value RecruitArmyCtrl::kindOf(const Value& cid) const { return entryWith(kinds_, "cid", cid); }

SoldierTile* RecruitArmyCtrl::bringIntoView(const Value& cid) {
    for (std::size_t i = 0; i < shown_.size(); ++i) {
        if (!shown_.at(i)["cid"].sameText(cid)) continue;
        list_->reveal(i / kInRow);
        const auto tile = tiles_.find(cid.text());
        return tile == tiles_.end() ? nullptr : tile->second.get();
    }
    return nullptr;
}

void RecruitArmyCtrl::showJumpPage(int, const Value&) { pushScreen("QueuePopCtrl", kBUILD_QUEUE_TYPE2); }

void RecruitArmyCtrl::bringIntoView(int step, const Value& task) {
    if (step == taskSys::RecruitArmyCtrl_SELITEM_ID) bringIntoView(task["card_id"]);
}

Node* RecruitArmyCtrl::getTaskButton(int step, const Value& task) {
    switch (step) {
        case taskSys::RecruitArmyCtrl_SEBOTTOMBT_ID:
            return tabs_->getButtonArray()[static_cast<std::size_t>(std::clamp(task["army_type"].integer(1), 0, 4))];
        case taskSys::RecruitArmyCtrl_SELITEM_ID:
            if (const auto tile = tiles_.find(task["card_id"].text()); tile != tiles_.end() && tile->second)
                return tile->second.get();
            return entryWith(shown_, "cid", task["card_id"]).present() ? list_ : nullptr;
        case taskSys::RecruitArmyCtrl_ZMBT_ID: {
            const Value wanted = task["card_id"];
            const bool isOther = wanted.num() != 0 && !wanted.sameText(chosen_["cid"]);  // his own choice
            return panel_ && !isOther ? panel_->recruitButton() : nullptr;
        }
        default:
            return PageCtrl::getTaskButton(step, task);
    }
}

}  // namespace qv
