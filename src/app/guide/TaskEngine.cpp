#include "app/guide/TaskEngine.h"

#include <algorithm>
#include <string>

#include "app/guide/TaskPath.h"
#include "app/guide/qvGuideManager.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"

namespace qv {

namespace {

// The wall of this race lies beside its own button.
constexpr int kRaceWithShiftedWall = 2, kWall = 3;
constexpr float kWallShift = 120;

constexpr double kLook = 0.05;  // seconds between two looks at a moving button
constexpr int kLongestWay = 20;

}  // namespace

void TaskEngine::exeTask(const Value& task) {
    forget();
    start(task);
}

void TaskEngine::forget() {
    waitBack_ = {};
    waitFor_.clear();
    taskCancel();
}

void TaskEngine::goOn(const Value& task) {
    BaseCtrl* top = gqvLayerManager().topLayer();
    if (!top || !task["target"].present()) return;
    if (!gqvHttpRequestManager().isAsking(top->scope().number())) return exeTask(task);
    goOnIn(top->name(), task);
}

void TaskEngine::goOnIn(std::string_view screen, const Value& task) {
    waitBack_ = task;
    waitFor_ = screen;
}

void TaskEngine::start(const Value& task) {
    BaseCtrl* top = gqvLayerManager().topLayer();
    const int target = task["target"].isNumber() ? task["target"].integer() : 0;
    if (!top || top->TASKID == 0 || target == 0) return;

    const bool otherStage = task["stage_type"].is(1) || !task["stage"].sameText(SEL_STAGE_DATA["id"]);
    if (top->TASKID == taskSys::StageListCtrl_ID && otherStage) return returnTask(task);
    steps_ = taskSys::findSteps(top->TASKID, target);
    if (steps_.empty()) return returnTask(task);
    if (top->TASKID == taskSys::StageMapCtrl_JY_ID) steps_.insert(steps_.begin(), taskSys::StageMapCtrl_PT_ID);

    const auto here = std::ranges::find(steps_, top->TASKID);  // the player already stands behind that step
    next_ = here == steps_.end() ? 0 : static_cast<std::size_t>(here - steps_.begin()) + 1;
    task_ = task;

    const int step = next_ < steps_.size() ? steps_[next_] : 0;
    const auto go = [this, step] { next(Signal::Loaded, taskSys::getPageIDWithTaskID(step)); };
    if (step == taskSys::HomeMapCtrl_BUILD_ID)
        top->showTaskBuilding(task["build_id"], scope_.wrap(go));
    else
        go();
}

void TaskEngine::taskCancel() {
    task_ = {};
    steps_.clear();
    next_ = 0;
}

bool TaskEngine::leads() const { return next_ < steps_.size() || waitBack_.present(); }

void TaskEngine::ctrlLoadFinish(std::string_view screen) {
    if (waitBack_.present()) {
        const BaseCtrl* page = gqvLayerManager().getTopPage();
        const std::string wanted = !waitFor_.empty() ? waitFor_ : page ? page->name() : "";
        if (screen != wanted) return;
        waitFor_.clear();
        start(std::exchange(waitBack_, {}));
    } else if (task_.present()) {
        next(Signal::Loaded, taskSys::findId(std::string(screen) + "_ID"), screen);
    }
}

void TaskEngine::returnTask(const Value& task) {
    const bool force = !task["force"].present() || task["force"].is(1);
    gqvLayerManager().topLayer()->showGuildBackView(scope_.wrap([this, task] { waitBack_ = task; }), force);
}

void TaskEngine::next(Signal signal, int page, std::string_view screen) {
    if (steps_.empty()) return;
    const int step = next_ < steps_.size() ? steps_[next_] : 0;
    const taskSys::StepOption option = taskSys::stepOption(step);
    if (signal == Signal::Touched && option.wait) return;
    if (signal == Signal::Loaded) {
        const int wanted = taskSys::getPageIDWithTaskID(step);
        const bool partOfHeroes = screen == "EquipDetailCtrl" && wanted == taskSys::HeroFunctionCtrl_ID;
        if (!partOfHeroes && wanted != taskSys::getPageIDWithTaskID(page)) return;
    }
    ++next_;
    if (option.ani > 0)
        scope_.after(option.ani, [this, step, task = task_] { point(step, task); });
    else
        point(step, task_);
}

void TaskEngine::point(int step, Value task, int waited) {
    BaseCtrl* top = gqvLayerManager().topLayer();
    if (!top || step == 0 || !task.same(task_)) return;
    auto& guide = gqvGuideManager();
    const Node* button = top->getTaskButton(step, task);
    if (!button && taskSys::stepOption(step).optional)
        return next(Signal::Loaded, taskSys::getPageIDWithTaskID(step));  // what comes next here
    if (button) {
        // It may still be on its way to its place; one that never rests is pointed at where it is.
        if (qvGuideManager::isOnItsWay(*button) && waited < kLongestWay)
            return scope_.after(kLook, [=, this] { point(step, task, waited + 1); });
        Rect place = qvGuideManager::getRect(button);
        if (step == taskSys::HomeMapCtrl_BUILD_ID && USER_DATA["race"].is(kRaceWithShiftedWall) &&
            task["build_id"].is(kWall))
            place.x -= kWallShift;
        if (!task["force"].present()) task.set("force", 0);
        guide.createCoverByRect(
            {.rect = place,
             .force = task["force"].is(1),
             .callback = scope_.wrap([this] { next(Signal::Touched); }),
             .coverCallback = scope_.wrap([this] { taskCancel(); })});
    }
    // At the goal the task may have a word to say. It takes the pointer's place until it is tapped away.
    if (task["target"].is(step) && task["tips"].present())
        guide.createCoverByRect(
            {.force = false,
             .noTouchZone = true,
             .coverCallback = [&guide] { guide.clear(); },
             .text = task["tips"].text(),
             .textSize = {500, 120},
             .textOffPoint = {Stage::get().view().w / 2, Stage::get().view().h / 2 - 100},
             .textAnchorPoint = {0.5f, 0.5f}});
}

}  // namespace qv
