#include "app/guide/TaskView.h"

#include "app/guide/Guide.h"
#include "app/navigation/PageCtrl.h"
#include "app/navigation/ServerAction.h"
#include "app/player/PlayerTables.h"
#include "app/player/TableNotes.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"
#include "kit/Backs.h"
#include "kit/Fit.h"
#include "kit/Place.h"
#include "kit/qvButton.h"
#include "kit/text/RichTexts.h"

namespace qv {

namespace {

constexpr Size kSize{278, 40};
enum First { kSeenInCity = 1, kSeenElsewhere = 2 };

int pageOfTarget(const Value& target) { return target.isNumber() ? taskSys::getPageIDWithTaskID(target.integer()) : 0; }

Vec2 placeOn(const std::string& page) {
    const Size view = Stage::get().view();
    if (page == "HomeMapCtrl") return {162, 130};              // beside the gate, which it would hide
    if (page == "ResearchMapCtrl") return {256, view.h - 36};  // clear of the tree
    if (page == "ResBuildCtrl" || page == "ResearchCtrl")
        return {view.w / 2, view.h - 135};                          // on the sky, clear of the title, fields and cards
    if (page == "StageListCtrl") return {view.w / 2, view.h - 85};  // on the sky, clear of stages and stars
    return {view.w / 2, 40};  // on the campaign's map, below the chapters and their stars
}

PageCtrl* pageOf(const Node& view) { return dynamic_cast<PageCtrl*>(view.parent()); }

}  // namespace

TaskView::TaskView() : BaseCtrl("TaskView") {
    setSize(kSize);
    setAnchor({0.5f, 0.5f});
    scope().on(
        eventSys::TASK_DATA, [this](const Value&) { createTaskView(); }, Hear::WhileShown);
}

void TaskView::onEnter() {
    BaseCtrl::onEnter();
    setPosition(placeOn(pageOf(*this)->name()));
    createTaskView();
}

Value TaskView::getTaskData() const { return TASK_DATA; }

void TaskView::createTaskView() {
    removeChildren();
    btn_ = nullptr;
    if (pointer_) pointer_.get()->remove();
    const Value task = getTaskData();
    PageCtrl* page = pageOf(*this);
    if (!page || task["no_show"].is(1) || !task["status"].present()) return;
    const bool city = page->name() == "HomeMapCtrl";
    if (!city && task["first"].is(kSeenInCity) && task["status"].is(0) && !belongsHere(task)) return;
    tables::taskSeen(city ? kSeenInCity : kSeenElsewhere);

    add(qvdisplay::createScale9Back11(kSize))->setPosition({kSize.w / 2, kSize.h / 2});
    const bool usual = task["btn_type"].num(1) == 1;
    btn_ = add<qvButton>(
        Vec2{36, kSize.h / 2}, ButtonOptions{
                                   .size = Size{120, 60},
                                   .normalPath = usual ? "home/btn_info_up.png" : "home/btn_info_up1.png",
                                   .scale = 0.72f,
                                   .text = task["btn"]["name"].text(),
                                   .fontsize = gameSys::fontSize18,
                                   .offset = {0, -2},
                                   .clickCallback = [this] { taskButtonClick(); }});
    page->fileTaskButton(kHisTask, btn_);
    gqvGuideManager().claimBtn = task["status"].is(1) ? btn_ : nullptr;
    auto title =
        qvdisplay::newRichText({}, task["title"], {.size = gameSys::fontSize18, .color = gameSys::yellowColor});
    fit(*place(*this, std::move(title), {171, kSize.h / 2}), kSize.w - 80);
    pointAtButton(task);
}

bool TaskView::belongsHere(const Value& task) const {
    const Value target = task["btn"]["parm"]["target"];
    if (!target.present()) return false;
    const int here = taskSys::findId(pageOf(*this)->name() + "_ID"), there = pageOfTarget(target);
    const bool fights = there == taskSys::StageDetailCtrl_ID || there == taskSys::FightLineupTeamCtrl_ID;
    return here == there || (here == taskSys::StageListCtrl_ID && fights);
}

// Once for every change of the task, unless the tutorial points somewhere already.
void TaskView::pointAtButton(const Value& task) {
    if (qvGuideManager::hasForceGuide(true) && !qvGuideManager::checkGuide(kGUIDE_ID_WORLD)) return;
    const bool wanted =
        (task["task_guide"].is(1) && task["status"].is(0)) || (task["task_award"].is(1) && task["status"].is(1));
    const Value changed = task["showGuide"];
    if (wanted && changed.present() && !changed.isFalse())
        pointer_ = gqvGuideManager().createCoverByRect({.button = btn_, .force = task["force"].is(1)});
    tables::taskPointedAt();
}

void TaskView::taskButtonClick() {
    PageCtrl* page = pageOf(*this);
    page->clickTaskBtnCallback();
    if (!getTaskData()["status"].is(1) && Guide::get().leadsOn(*page)) return;
    const auto done = [](const Value&) { Loop::get().events.dispatch(eventSys::HOMEMAP_GUIDE_UPDATE); };
    executeAction(getTaskData()["btn"], {.ok = done});
}

}  // namespace qv
