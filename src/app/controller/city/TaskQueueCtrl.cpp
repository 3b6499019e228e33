#include "app/controller/city/TaskQueueCtrl.h"

#include <algorithm>

#include "app/controller/city/CityState.h"
#include "app/navigation/ServerAction.h"
#include "app/parts/RedDots.h"
#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "engine/Sprite.h"
#include "kit/AniSprite.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/face/FaceButton.h"
#include "kit/list/List.h"
#include "kit/text/Labels.h"

namespace qv {

namespace {

constexpr Size kBox{275, 375};
constexpr float kTop = 145, kHeading = 25, kRow = 50;
constexpr double kSlide = 0.1;

bool& isOpen() { return CityState::get().tasksOpen; }

}  // namespace

TaskQueueCtrl::TaskQueueCtrl() : BaseCtrl("TaskQueueCtrl") {
    box_ = add<Node>();
    box_->setSize(kBox);
    box_->setPosition({size().w - (isOpen() ? kBox.w : 0), size().h - kTop - kBox.h});
    box_->add<qvButton>(Vec2{kBox.w / 2, kBox.h / 2}, ButtonOptions{.size = kBox, .isScale = false});
    box_->add<ColourBox>(Colour{10, 14, 22, 190}, kBox);  // the medals below must not shine through the lines
    box_->add(qvdisplay::create9Png("home/shop_back.png", {8, 8}, kBox))->setPosition({kBox.w / 2, kBox.h / 2});
    table_ = box_->add<List>(
        kBox, Rows{
                  .fill = [this](Node& cell, std::size_t row) { fill(cell, rows_[row]); },
                  .heightOf = [this](std::size_t row) { return heightOf(rows_[row]); }});
    addTab();
    requestData();
    showRedDot();
    scope().on(eventSys::TASK_LIST, [this](const Value&) { requestData(); });
    scope().on(eventSys::NAME_USERDATA, [this](const Value&) { showRedDot(); });
    scope().on(eventSys::CLOSE_TASK_VIEW, [this](const Value&) {
        if (isOpen()) toggle();
    });
}

void TaskQueueCtrl::addTab() {
    tab_ = box_->add<qvButton>(
        Vec2{-18, kBox.h - 45},
        ButtonOptions{.normalPath = "home/ac_rw_2.png", .isScale = false, .clickCallback = [this] { toggle(); }});
    const Vec2 middle{tab_->size().w / 2, tab_->size().h / 2};
    shine_ = tab_->add(newAniSprite("animation/home/task_queue_ani.plist", {.frameTime = 0.1}));
    shine_->setPosition(middle);
    tab_->add<Sprite>("home/ac_rw_1.png")->setPosition(middle + Vec2{0, 14});
    arrow_ = tab_->add<Sprite>("home/btn_nextpage.png");
    arrow_->setScale(0.3f);
    tab_->showRedDot(0, {.offset = {-16, -4}, .scale = 0.5f});
    turnArrow();
}

void TaskQueueCtrl::toggle() {
    isOpen() = !isOpen();
    box_->run(moveTo({size().w - (isOpen() ? kBox.w : 0), box_->position().y}, kSlide));
    turnArrow();
}

// It bobs while the panel is closed.
void TaskQueueCtrl::turnArrow() {
    const bool open = isOpen();
    arrow_->stopActions();
    arrow_->setFlip(!open, false);
    arrow_->setPosition({tab_->size().w / 2 - (open ? 2 : 0), tab_->size().h / 2 - 20});
    if (!open) arrow_->run(forever(seq(moveBy({-5, 0}, 0.5), moveBy({5, 0}, 0.5))));
}

void TaskQueueCtrl::requestData() { updateTabelView(TASK_LIST); }

void TaskQueueCtrl::updateTabelView(const Value& groups) {
    rows_.clear();
    for (const Value& row : groups.rows()) {
        const Value group = row, tasks = group["content"];
        const bool headed = group["type"].present() && group["title"].present();
        for (std::size_t i = 0; i < tasks.size(); ++i)
            rows_.push_back(
                {.task = tasks.at(i),
                 .heading = i == 0 && headed ? group["title"].text() : std::string(),
                 .line = i > 0});
    }
    table_->refresh(rows_.size());
    jumpContentOffset();
}

float TaskQueueCtrl::heightOf(const Row& row) { return kRow + (row.heading.empty() ? 0 : kHeading); }

void TaskQueueCtrl::jumpContentOffset() {
    const auto done = std::find_if(rows_.begin(), rows_.end(), [](const Row& row) { return row.task["status"].is(1); });
    if (done != rows_.end()) table_->scrollTo(static_cast<std::size_t>(done - rows_.begin()));
}

// With how much of it is done.
void TaskQueueCtrl::addTitle(Node& cell, const Value& task) {
    const bool done = task["status"].is(1);
    const auto line = [&](const std::string& text, float y) {
        const Colour colour = done ? gameSys::greenColor : gameSys::whiteColor;
        return place(cell, qvdisplay::newLabel2(text, gameSys::fontSize16, colour), {54, kRow / 2 + y}, kByLeft);
    };
    constexpr float kRoom = kBox.w - 54 - 8, kLeast = 0.8f;  // smaller letters stand in two rows
    const std::string number = "(" + task["do_num"].text() + "/" + task["need_num"].text() + ")";
    Label* title = line(task["title"].text(), 10);
    if (title->size().w * kLeast > kRoom) {
        title->setText(task["title"].text() + number);
        title->setBox({kRoom, 0});
        title->setPosition({54, kRow / 2});
    } else {
        fit(*title, kRoom);
        line(number, -10);
    }
}

void TaskQueueCtrl::fill(Node& cell, const Row& row) {
    const Value task = row.task;
    if (task["status"].is(1)) {
        auto* glow = cell.add(newAniSprite("animation/home/task_ani.plist", {.frameTime = 0.1}));
        glow->setPosition({kBox.w / 2, kRow / 2});
    }
    auto* chosen = cell.add(qvdisplay::create9Png("home/bg_chose_rw.png", {12, 12}, {kBox.w - 6, kRow - 4}));
    chosen->setPosition({kBox.w / 2, kRow / 2});
    chosen->setVisible(false);
    auto* face = cell.add<FaceButton>(task["face"], FaceOptions{.noTips = true, .touchStatus = false});
    face->setScale(0.4f);
    face->setAnchor({0.5f, 0.5f});
    face->setPosition({28, kRow / 2});
    addTitle(cell, task);
    if (row.line) {
        auto* line = cell.add<Sprite>("home/line0_4.png");
        line->setSize({kBox.w - 16, line->size().h});
        line->setPosition({kBox.w / 2, kRow});
    }
    if (!row.heading.empty()) addHeading(cell, row.heading);
    auto* button = cell.add<qvButton>(
        Vec2{kBox.w / 2, kRow / 2}, ButtonOptions{
                                        .size = Size{kBox.w, kRow},
                                        .swallowTouches = false,
                                        .boxNode = table_,
                                        .isScale = false,
                                        .touchBeginCallback = [chosen] { chosen->setVisible(true); },
                                        .touchEndCallback = [chosen] { chosen->setVisible(false); },
                                        .clickCallback = [this, task] { press(task["btn"]); }});
    button->setName(task["tid"].text());  // who presses on when it is done does not mean the next one
}

void TaskQueueCtrl::addHeading(Node& cell, const std::string& title) {
    const float y = kRow + kHeading / 2;
    auto* strip = cell.add<Sprite>("home/bag_back_1.png");
    strip->setSize({kBox.w - 4, kHeading});
    strip->setPosition({kBox.w / 2, y});
    auto* icon = cell.add<Sprite>("home/ac_rw_1.png");
    icon->setScale(0.5f);
    icon->setPosition({20, y});
    place(cell, qvdisplay::newLabel2(title, gameSys::fontSize16, gameSys::yellowColor2), {36, y}, kByLeft);
}

void TaskQueueCtrl::showRedDot() {
    const int count = remindCount(gameSys::kREDDOT_TASK_MAIN);
    tab_->updateRedDot(count);
    shine_->setVisible(count > 0);
}

void TaskQueueCtrl::press(const Value& button) {
    if (button["action"].is(1) && button["url"].present()) {
        act(button["url"].text(), button["parm"]);
    } else if (button["action"].is(2)) {
        if (isOpen()) toggle();
        executeAction(button);
    }
}

}  // namespace qv
