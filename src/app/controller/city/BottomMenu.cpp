#include "app/controller/city/BottomMenu.h"

#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/ButtonFunctionCtrl.h"
#include "app/parts/RedDots.h"
#include "app/player/PlayerTables.h"
#include "constant/gameSys.h"
#include "constant/taskSys.h"
#include "engine/Sprite.h"
#include "engine/Stage.h"
#include "kit/Place.h"
#include "kit/qvButton.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kCorner = 65;                 // middle of the large button, from both edges
constexpr float kFirst = 100, kBetween = 95;  // along the row and the column
constexpr float kThick = 48;                  // of row and column
constexpr float kRowEnd = 70;                 // from the right edge
constexpr RedDotOptions kDot{.offset = {-18, -18}};
constexpr double kSettleTime = 0.7, kSlideTime = 0.2, kFanTime = 0.1;

// Both make room for what they list.
float lengthOf(std::size_t entries) { return 2 * kFirst + kBetween * static_cast<float>(entries - 1); }

std::function<void()> screen(const char* name) {
    return [name] { pushScreen(name); };
}

}  // namespace

struct BottomMenu::Entry {
    const char* picture;
    std::string_view reminder;
    int taskButton;  // 0: the task system never points at it
    std::function<void()> open;
};

BottomMenu::BottomMenu(BaseCtrl& page) : page_(page) {
    setSize(Stage::get().view());
    setZ(500);
    addFan();
    addColumn();
    addRow();
    auto* nav = add<qvButton>(
        Vec2{size().w - kCorner, kCorner},
        ButtonOptions{.normalPath = "home/home_bbtn_1.png", .clickCallback = [this] { press(); }});
    nav->setZ(10);
    page.fileTaskButton(taskSys::HomeMapCtrl_MENU2_ID, nav);
}

void BottomMenu::addFan() {
    const auto lock = [](qvButton& button) {
        auto* sign =
            place<Sprite>(button, {button.size().w / 2, button.size().h / 2}, kByMiddle, "home/home_bbtn_lock.png");
        sign->setZ(200);
        return sign;
    };
    auto* world = addFanButton("home/home_bbtn_1_3.png", {-165, 0}, taskSys::HomeMapCtrl_WorldCtrl_ID, [] {
        if (!refuseLocked(kBUILD_ID_WORLD))
            gqvSceneManager().replaceSceneWithName("WorldScene", {}, {.sceneLoading = true});
    });
    auto* res = addFanButton("home/home_bbtn_1_2.png", {-120, 116}, taskSys::HomeMapCtrl_ResBuildCtrl_ID, [] {
        if (!refuseLocked(kBUILD_ID_RES)) gqvSceneManager().replaceSceneWithName("ResBuildScene");
    });
    addFanButton("home/home_bbtn_1_1.png", {0, 160}, taskSys::HomeMapCtrl_StageMapCtrl_ID, [this] {
        gqvSceneManager().replaceSceneWithName("StageScene", Value{{"enter_from", 1}, {"stage_type", stageType()}});
    });
    worldLock_ = lock(*world);
    resLock_ = lock(*res);
}

qvButton* BottomMenu::addFanButton(const char* picture, Vec2 away, int taskButton, std::function<void()> open) {
    auto* button = add<qvButton>(
        Vec2{size().w - kCorner, kCorner}, ButtonOptions{.normalPath = picture, .clickCallback = std::move(open)});
    button->setVisible(false);
    page_.fileTaskButton(taskButton, button);
    fan_.push_back({button, away});
    return button;
}

void BottomMenu::addColumn() {
    const Entry entries[] = {
        {"home/home_btn_43.png", "", 0, screen("WorldSkillBookCtrl")},
        {"home/home_btn_46.png", kREDDOT_USE_PLUS, 0, screen("TurfPopCtrl")},
    };
    auto* clip = add<Clip>(Size{size().w, size().h - kCorner});
    clip->setPosition({0, kCorner});
    column_ = clip->add<Node>();
    column_->setSize({kThick, lengthOf(std::size(entries))});
    column_->setAnchor({0.5f, 0});
    column_->setPosition({size().w - kCorner, 0});
    Vec2 at{kThick / 2, kFirst};
    for (const Entry& entry : entries) {
        if (entry.reminder == kREDDOT_USE_PLUS)
            addEntry<ButtonFunctionCtrl>(*column_, at, entry)->showRedDot(0, {.offset = {-18, -18}, .numvis = true});
        else
            addEntry(*column_, at, entry);
        at.y += kBetween;
    }
}

void BottomMenu::addRow() {
    const Entry entries[] = {
        {"home/home_btn_6.png", "", taskSys::HomeMapCtrl_ShopCtrl_ID, screen("ShopCtrl")},
        {"home/home_btn_12.png", kREDDOT_MESSAGE, taskSys::HomeMapCtrl_EmailCtrl_ID, screen("EmailCtrl")},
        {"home/home_btn_5.png", kREDDOT_BAG, taskSys::HomeMapCtrl_BagContentCtrl_ID, screen("BagCtrl")},
        {"home/home_btn_4.png", kREDDOT_UNION_WAR, taskSys::HomeMapCtrl_GHBT_ID, [this] { openUnion(); }},
        {"home/home_btn_2.png", kREDDOT_LINEUP, taskSys::HomeMapCtrl_FightLineupTeamCtrl_ID,
         [] { gqvSceneManager().replaceSceneWithName("LineupScene", kTEAM_TYPE_HOME); }},
        {"home/home_btn_1.png", kREDDOT_HEROLIST, taskSys::HomeMapCtrl_HeroListCtrl_ID, screen("HeroListCtrl")},
    };
    auto* clip = add<Clip>(Size{size().w - kRowEnd, size().h});
    row_ = clip->add<Node>();
    row_->setSize({lengthOf(std::size(entries)), kThick});
    row_->setAnchor({1, 0.5f});
    row_->setPosition({size().w - kRowEnd, kCorner});
    Vec2 at{row_->size().w - kFirst, kThick / 2};
    for (const Entry& entry : entries) {
        addEntry(*row_, at, entry);
        at.x -= kBetween;
    }
    unionBtn_ = bottomBtnMap_[std::string(kREDDOT_UNION_WAR)];
    unionLock_ = place<Sprite>(
        *unionBtn_, {unionBtn_->size().w / 2, unionBtn_->size().h / 2}, kByMiddle, "home/home_bbtn_lock.png");
    unionLock_->setScale(0.85f);
    unionLock_->setZ(200);
}

template <class Button>
qvButton* BottomMenu::addEntry(Node& parent, Vec2 place, const Entry& entry) {
    qvButton* button =
        parent.add<Button>(place, ButtonOptions{.normalPath = entry.picture, .clickCallback = entry.open});
    button->showRedDot(0, kDot);
    if (entry.taskButton != 0) page_.fileTaskButton(entry.taskButton, button);
    if (!entry.reminder.empty()) bottomBtnMap_[std::string(entry.reminder)] = button;
    return button;
}

bool BottomMenu::rowHolds(int taskButton) {
    return taskButton >= taskSys::HomeMapCtrl_ShopCtrl_ID && taskButton <= taskSys::HomeMapCtrl_HeroListCtrl_ID;
}

void BottomMenu::openUnion() {
    if (refuseLocked(kBUILD_ID_UNION)) return;
    if (USER_DATA["gid"].num() > 0)
        gqvSceneManager().replaceSceneWithName("UnionScene");
    else
        pushScreen("UnionList");
}

void BottomMenu::press() {
    bool moving = acting() || column_->acting() || row_->acting();
    for (const Fanned& part : fan_) moving = moving || part.button->acting();
    if (!moving) {
        open_ = !open_;
        page_.TASKID = open_ ? taskSys::HomeMapCtrl_MENU2_ID : taskSys::HomeMapCtrl_ID;  // where tasks find the player
        if (open_) run(wait(kSettleTime));  // who presses on does not fold it again
        const float there = open_ ? 1 : -1;
        column_->run(moveBy({0, -column_->size().h * there}, kSlideTime, ease::out));
        row_->run(moveBy({row_->size().w * there, 0}, kSlideTime, ease::out));
        for (const auto& [button, away] : fan_) {
            const Action way = moveBy(away * there, kFanTime, ease::out);
            button->run(open_ ? seq(show(), way) : seq(way, hide()));
        }
    } else if (acting()) {  // nor does any further press
        stopActions();
        run(wait(kSettleTime));
    }
    if (pressed) pressed();
}

void BottomMenu::setNavBtnStatus(bool open) {
    if (open == open_) return;
    stopActions();  // a way that leads there does not wait
    press();
}

void BottomMenu::updateLocks(Unsaid unsaid) {
    showLock(*worldLock_, kBUILD_ID_WORLD, unsaid);
    showLock(*resLock_, kBUILD_ID_RES, unsaid);
    showLock(*unionLock_, kBUILD_ID_UNION, unsaid);
    if (unionLock_->visible()) unionBtn_->updateRedDot(0);
}

void BottomMenu::showRedDot() {
    for (const auto& [reminder, button] : bottomBtnMap_) button->updateRedDot(remindCount(reminder));
    if (isLocked(kBUILD_ID_UNION)) unionBtn_->updateRedDot(0);
}

}  // namespace qv
