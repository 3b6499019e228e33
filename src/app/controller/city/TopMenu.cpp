#include "app/controller/city/TopMenu.h"

#include "app/controller/city/LoginAward.h"
#include "app/message/alert/Choices.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/Screens.h"
#include "app/navigation/qvSceneManager.h"
#include "app/parts/RedDots.h"
#include "constant/gameSys.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"
#include "kit/AniSprite.h"
#include "kit/qvButton.h"

namespace qv {

using namespace gameSys;

namespace {

constexpr float kRight = 48, kTop = 103, kBetween = 85;

struct Entry {
    const char* picture;
    std::string_view reminder;
    std::string_view feature;  // shut while this is locked
    const char* screen;        // or
    const char* scene;         // or, with neither, the exam
};
constexpr Entry kEntries[] = {
    {"home/home_btn_7.png", kREDDOT_TASK_DAY, kBUILD_ID_TASK_LIST, "TaskCtrl", nullptr},
    {"home/home_btn_10.png", kREDDOT_ACTIVITY, kBUILD_ID_GAME_ACTIVITY, "GameActivityCtrl", nullptr},
    {"home/home_btn_47.png", kREDDOT_AWARD_VIP, "", "PayCtrl", nullptr},
    {"home/home_btn_19.png", kREDDOT_FindBOX, kBUILD_ID_FIND_BOX, nullptr, "FindBoxScene"},
    {"home/home_btn_40.png", kREDDOT_LUCKY_DRAW, kBUILD_ID_LUCKY, nullptr, "LuckyDrawScene"},
    {"home/home_btn_44.png", kREDDOT_EXAM, kBUILD_ID_TEXT, nullptr, nullptr},
};

void follow(const Entry& entry) {
    if (!entry.feature.empty() && refuseLocked(entry.feature)) return;
    if (entry.scene)
        gqvSceneManager().replaceSceneWithName(entry.scene);
    else if (entry.screen)
        pushScreen(entry.screen);
    else
        alert::createExamView();
}

}  // namespace

TopMenu::TopMenu(BaseCtrl& page) {
    setSize(Stage::get().view());
    setZ(500);
    Vec2 place{size().w - kRight, size().h - kTop};
    int taskButton = taskSys::HomeMapCtrl_TaskCtrl_ID;
    for (const Entry& entry : kEntries) {
        auto* button = add<qvButton>(
            place, ButtonOptions{.normalPath = entry.picture, .clickCallback = [&entry] { follow(entry); }});
        button->showRedDot(0, {.offset = {-12, -12}});
        page.fileTaskButton(taskButton++, button);
        topBtnMap_[std::string(entry.reminder)] = button;
        if (!entry.feature.empty()) addLock(*button, entry.feature);
        place.x -= kBetween;
    }
    add<LoginAward>()->setPosition(place);

    auto* shine = topBtnMap_[std::string(kREDDOT_AWARD_VIP)];
    shine->add(newAniSprite("animation/home/ani_pay.plist", {.frameTime = 0.1}))
        ->setPosition({shine->size().w / 2, shine->size().h / 2 + 7});
}

void TopMenu::addLock(qvButton& button, std::string_view feature) {
    auto* lock = button.add<Sprite>("home/home_bbtn_lock.png");
    lock->setPosition({button.size().w / 2, button.size().h / 2});
    lock->setScale(0.8f);
    lock->setVisible(false);
    lock->setZ(200);
    locks_.emplace_back(feature, lock);
}

void TopMenu::updateLocks(Unsaid unsaid) {
    for (const auto& [feature, lock] : locks_) {
        showLock(*lock, feature, feature == kBUILD_ID_TASK_LIST ? Unsaid::Locked : unsaid);
        if (lock->visible()) qvButton::around(lock)->updateRedDot(0);
    }
}

void TopMenu::showRedDot() {
    for (const Entry& entry : kEntries) {
        const bool off = !entry.feature.empty() && isLocked(entry.feature);
        topBtnMap_[std::string(entry.reminder)]->updateRedDot(off ? 0 : remindCount(entry.reminder));
    }
}

}  // namespace qv
