#include "app/guide/Guide.h"

#include <algorithm>

#include "app/guide/TaskPath.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "constant/eventSys.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr std::string_view kCity = "HomeMapCtrl";

// Its buttons are not there yet, or may change; the city's always are.
bool asks(BaseCtrl& screen) {
    return screen.name() != kCity && gqvHttpRequestManager().isAsking(screen.scope().number());
}

int pageOf(int step) { return taskSys::getPageIDWithTaskID(step); }

Node* buttonOf(BaseCtrl& screen, int name, const Value& parm) {
    return name == kWayBack ? screen.guildbackBtn : screen.getTaskButton(name, parm);
}

Value parmOf(const LessonStep& step) {
    const Value parm = qvGuideManager::getGuide(step.guide)["parm"];
    Value asked = parm.present() ? parm.copy() : Value::record();
    if (step.how.type != 0) asked.set("type", step.how.type);
    return asked;
}

}  // namespace

Guide::Guide() {
    scope_.on(eventSys::GUIDE_DATA, [this](const Value&) {
        goesAlone_ = false;
        again();
    });
}

void Guide::opened(BaseCtrl& screen) {
    letGo();
    touched_.erase(screen.name());
    if (screen.name() != kCity) gqvGuideManager().kGUIDE_HOME_TASK_STATUS = false;  // he goes another way
    const auto isOn = [&](const LessonStep& step) { return isDue(step, screen); };
    if (std::ranges::any_of(lessonSteps(), isOn)) hold_.lay();  // until its answer has come
    cameBack();
}

void Guide::cameBack() {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    goesAlone_ = false;
    if (top && top->name() == kCity) {  // where every way begins anew
        touched_.erase(top->name());
        if (!steps_.empty()) taskCancel();
    }
    again();
}

void Guide::goAlone() {
    taskCancel();
    letGo();
    goesAlone_ = true;
}

// In the next frame, when everything has its place, and what asks for its data has begun to.
void Guide::again() {
    scope_.after(0.01, [this] {
        const BaseCtrl* top = gqvLayerManager().topLayer();
        top ? ready(*top) : letGo();
    });
}

void Guide::ready(const BaseCtrl& shown) {
    BaseCtrl* top = gqvLayerManager().topLayer();
    if (top && qvGuideManager::isPartOf(&shown, *top) && !asks(*top)) lead(*top);
}

void Guide::lead(BaseCtrl& screen) {
    if (story_) return;
    letGo();
    if (goesAlone_) return;
    if (!leadLesson(screen)) leadTask(screen);
}

void Guide::letGo() {
    hold_.release();
    if (hand_) hand_.get()->remove();
    if (airy_) airy_.get()->setIgnoreOpacityEnable(true);
    airy_ = nullptr;
}

void Guide::touched(const BaseCtrl& screen, int button) {
    touched_[screen.name()] = button;
    const auto step = std::find(steps_.begin() + static_cast<std::ptrdiff_t>(next_), steps_.end(), button);
    if (step != steps_.end()) next_ = static_cast<std::size_t>(step - steps_.begin()) + 1;
    if (!steps_.empty() && next_ == steps_.size()) taskCancel();
    if (task_.present()) again();
}

void Guide::pointAt(BaseCtrl& screen, Node& button, int name, GuideCover how) {
    const auto next = [this, &screen, name, then = how.callback] {
        touched(screen, name);
        then();
    };
    how.button = &button;
    if (auto* airy = dynamic_cast<qvButton*>(&button); airy && airy->getIgnoreOpacityEnable()) {
        airy->setIgnoreOpacityEnable(false);
        airy_ = airy;
    }
    if (name == kWayBack) how.iconType = kFromBelow;
    how.callback = screen.scope().wrap(next);
    if (how.noTouchZone)
        how.coverCallback = how.callback;
    else if (!how.force)
        how.coverCallback = [this] { goAlone(); };
    hand_ = gqvGuideManager().createCoverByRect(std::move(how));
}

// The way to a task's goal -------------------------------------------------------------------------------------------

void Guide::exeTask(const Value& task) {
    taskCancel();
    BaseCtrl* top = gqvLayerManager().topLayer();
    if (!top || top->TASKID == 0 || !task["target"].isNumber()) return;
    task_ = task;
    goesAlone_ = false;
    lead(*top);  // whatever it still asks for
}

void Guide::taskCancel() {
    task_ = {};
    steps_.clear();
    next_ = 0;
}

void Guide::findWay(const BaseCtrl& from) {
    const bool otherStage = task_["stage_type"].is(1) || !task_["stage"].sameText(SEL_STAGE_DATA["id"]);
    if (from.TASKID == taskSys::StageListCtrl_ID && otherStage) return;
    steps_ = taskSys::findSteps(from.TASKID, task_["target"].integer());
    if (!steps_.empty() && from.TASKID == taskSys::StageMapCtrl_JY_ID)
        steps_.insert(steps_.begin(), taskSys::StageMapCtrl_PT_ID);
    const auto here = std::ranges::find(steps_, from.TASKID);  // he stands behind that step already
    next_ = here == steps_.end() ? 0 : static_cast<std::size_t>(here - steps_.begin()) + 1;
}

// Where no way leads on, he is shown the way back, and led from there.
bool Guide::leadTask(BaseCtrl& screen) {
    if (!task_.present() || screen.TASKID == 0) return false;
    if (steps_.empty()) findWay(screen);
    if (steps_.empty()) {
        const bool force = !task_["force"].present() || task_["force"].is(1);
        if (screen.guildbackBtn) pointAt(screen, *screen.guildbackBtn, kWayBack, {.force = force});
        return true;
    }
    for (std::size_t i = next_; i < steps_.size(); ++i) {
        const int step = steps_[i];
        if (pageOf(step) != pageOf(screen.TASKID)) continue;
        Node* button = screen.getTaskButton(step, task_);
        if (button) pointAt(screen, *button, step, {.force = task_["force"].is(1)});
        // At the goal the task may have a word to say. It takes the hand's place until it is tapped away.
        if (task_["target"].is(step) && task_["tips"].present())
            hand_ = gqvGuideManager().createCoverByRect(
                {.noTouchZone = true,
                 .coverCallback = screen.scope().wrap([this, step, &screen] {
                     letGo();
                     touched(screen, step);
                 }),
                 .text = task_["tips"].text(),
                 .textSize = {500, 120},
                 .textOffPoint = {Stage::get().view().w / 2, Stage::get().view().h / 2 - 100},
                 .textAnchorPoint = {0.5f, 0.5f}});
        if (hand_) return true;
    }
    return false;
}

// Lessons ------------------------------------------------------------------------------------------------------------

// None calls him away from his task; where one would lead him to it, or back, it may still have a story to tell.
bool Guide::isDue(const LessonStep& step, const BaseCtrl& screen) const {
    if (step.screen != screen.name() || (step.how.only && !step.how.only())) return false;
    if (step.guide != kGUIDE_ID_PUBLIC && !qvGuideManager::checkGuide(step.guide)) return false;
    const auto last = touched_.find(screen.name());
    if (step.how.after != 0 && (last == touched_.end() || last->second != step.how.after)) return false;
    return !task_.present() || step.button == kHisTask || screen.name() != kCity;
}

bool Guide::leadLesson(BaseCtrl& screen) {
    for (const LessonStep& step : lessonSteps()) {
        if (!isDue(step, screen)) continue;
        const Value guide = qvGuideManager::getGuide(step.guide), parm = parmOf(step);
        if (task_.present() && (step.button == kHisTask || step.button == kWayBack))
            return tell(guide, guide[step.how.story]);
        Node* button = buttonOf(screen, step.button, parm);
        if (!button) continue;
        if (tell(guide, guide[step.how.story])) return true;
        const bool isBuilding = step.button == taskSys::HomeMapCtrl_BUILD_ID;
        const Value text = isBuilding ? parm["guideContent"] : guide[step.how.text];
        pointAt(
            screen, *button, step.button,
            {.force = !step.how.free && (!parm["force"].present() || parm["force"].is(1)),
             .noTouchZone = step.how.explains,
             .noClear = step.how.stays,
             .callback =
                 [this, &screen, &step] {
                     auto& guide = gqvGuideManager();
                     if (step.how.dialog) guide.kGUIDE_RECRUIT_ARMY_ALERT_STATUS = true;
                     if (step.how.home) guide.kGUIDE_HOME_TASK_STATUS = true;
                     if (step.button == kHisTask) guide.kGUIDE_HOME_TASK_STATUS = false;  // he is there
                     const auto follows = [&](const LessonStep& next) {
                         return next.how.after == step.button && isDue(next, screen);
                     };
                     if (step.how.explains || std::ranges::any_of(lessonSteps(), follows)) again();
                 },
             .text = text.text(),
             .textSize = {step.how.textWidth, 0}});
        return true;
    }
    return false;
}

bool Guide::tell(const Value& guide, const Value& story) {
    if (story.size() == 0 || !told_.insert(story.json()).second) return false;
    story_ = gqvGuideManager().createStoryView(
        guide["face"], story, {{Stage::get().view().w / 2, 250}, scope_.wrap([this] { again(); })});
    return true;
}

}  // namespace qv
