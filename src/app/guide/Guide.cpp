#include "app/guide/Guide.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "app/guide/TaskPath.h"
#include "app/navigation/BaseCtrl.h"
#include "app/navigation/qvLayerManager.h"
#include "app/player/PlayerTables.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/taskSys.h"
#include "engine/Stage.h"
#include "kit/list/MapScroll.h"
#include "kit/qvButton.h"

namespace qv {

namespace {

constexpr std::string_view kCity = "HomeMapCtrl";
constexpr double kLook = 0.1;

double now() { return Loop::get().clock.steady(); }

// Its buttons are not there yet, or may change; the city's always are.
bool asks(BaseCtrl& screen) {
    return screen.name() != kCity && gqvHttpRequestManager().isAsking(screen.scope().number());
}

int pageOf(int step) { return taskSys::getPageIDWithTaskID(step); }

// Null also for one that would not answer.
Node* buttonOf(BaseCtrl& screen, int name, const Value& parm) {
    Node* node = name == kWayBack ? screen.guildbackBtn : screen.getTaskButton(name, parm);
    const qvButton* button = qvButton::around(node);
    return button && !button->getTouchEnabled() ? nullptr : node;
}

Value parmOf(const LessonStep& step) { return qvGuideManager::getGuide(step.guide)["parm"]; }

bool forces(const Value& parm) { return !parm["force"].present() || parm["force"].is(1); }
bool forces(const LessonStep& step) { return !step.how.free && forces(parmOf(step)); }

}  // namespace

Guide::Guide() {
    scope_.on(eventSys::GUIDE_DATA, [this](const Value&) { heedLessons(); });
    scope_.on(eventSys::HOMEMAP_GUIDE_UPDATE, [this](const Value&) { cameBack(); });
    scope_.every(kLook, [this] { look(); });
}

void Guide::heedLessons() {
    std::string lessons = GUIDE_DATA.json();
    if (lessons == lessons_) return;
    lessons_ = std::move(lessons);
    tried_.clear();
    touched_.erase(std::string(kCity));
    aloneUntil_ = 0;
    slipped_ = false;
    clear();
    const BaseCtrl* top = gqvLayerManager().topLayer();
    if (top && hasLearned(*top)) goesHome_ = true;
}

// What he was taught here is over, whichever button has done it.
bool Guide::hasLearned(const BaseCtrl& screen) const {
    const auto belongsHere = [&](const LessonStep& step) {
        return step.guide == taught_ && step.screen == screen.name();
    };
    return taught_ != kGUIDE_ID_PUBLIC && !qvGuideManager::checkGuide(taught_) && screen.name() != kCity &&
           std::ranges::any_of(lessonSteps(), belongsHere);
}

void Guide::opened(BaseCtrl& screen) {
    touched_.erase(screen.name());
    if (screen.name() != kCity) goesHome_ = false;  // he goes another way
    cameBack();
    const auto holds = [&](const LessonStep& step) { return isDue(step, screen) && forces(step); };
    if (std::ranges::any_of(lessonSteps(), holds)) hold_.lay();  // until its answer has come
}

void Guide::cameBack() {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    clear();
    gqvGuideManager().kGUIDE_RECRUIT_ARMY_ALERT_STATUS = false;  // nothing was asked, or he has gone on
    aloneUntil_ = 0;
    slipped_ = false;
    if (!top || top->name() != kCity) return;  // where every way begins anew
    touched_.erase(top->name());
    if (!steps_.empty()) taskCancel();
}

void Guide::goAlone() {
    taskCancel();
    clear();
    aloneUntil_ = std::numeric_limits<double>::infinity();
}

// The first time his finger may have slipped.
void Guide::touchedBeside() {
    constexpr double kWhile = 5, kOn = 1;
    if (now() < pressesOnUntil_) {  // he still means the button before, and the hand is soon back
        pressesOnUntil_ = std::max(pressesOnUntil_, now() + kOn);
        return;
    }
    const bool mayHaveSlipped = !task_.present() && !std::exchange(slipped_, true);
    goAlone();
    if (mayHaveSlipped) aloneUntil_ = now() + kWhile;
}

void Guide::look() {
    BaseCtrl* top = gqvLayerManager().topLayer();
    const bool isTouched = hand_ && !hand_.get()->visible(), holds = last_ && !last_.get()->asleep();
    if (isTouched || holds || story_ || now() < aloneUntil_ || (top && (asks(*top) || isCovered(*top)))) return;
    hold_.release();
    if (!top || (!leadLesson(*top) && !leadTask(*top))) clear();
}

void Guide::clear() {
    hold_.release();
    if (hand_) hand_.get()->remove();
    if (airy_) airy_.get()->setIgnoreOpacityEnable(true);
    airy_ = nullptr;
}

bool Guide::pointsAt(const Node* button, int name) const {
    const bool stands = busyUntil_ > 0 ? now() < busyUntil_ : bool(hand_);
    return stands && button_.get() == button && name_ == name;
}

void Guide::touched(const BaseCtrl& screen, int button) {
    busyUntil_ = now() + 0.8;
    pressesOnUntil_ = now() + 1.5;
    if (button != kHisTask) touched_[screen.name()] = button;  // that may be an award: see leadsOn
    const auto step = std::find(steps_.begin() + static_cast<std::ptrdiff_t>(next_), steps_.end(), button);
    if (step != steps_.end()) next_ = static_cast<std::size_t>(step - steps_.begin()) + 1;
    if (!steps_.empty() && next_ == steps_.size()) taskCancel();
}

void Guide::pointAt(BaseCtrl& screen, int name, const Value& parm, GuideCover how) {
    clear();
    screen.bringIntoView(name, parm);
    Node* button = buttonOf(screen, name, parm);
    if (button_.get() != button || name_ != name) pressesOnUntil_ = std::max(pressesOnUntil_, now() + 0.75);
    button_ = button;
    name_ = name;
    busyUntil_ = 0;
    if (!button) return;
    if (auto* map = dynamic_cast<MapScroll*>(ScrollView::around(*button)))
        map->centreOn(map->inner().fromScreen(button->screenBox().middle()));
    how.button = button;
    if (auto* airy = dynamic_cast<qvButton*>(button); airy && airy->getIgnoreOpacityEnable()) {
        airy->setIgnoreOpacityEnable(false);
        airy_ = airy;
    }
    constexpr float kRoom = 80;  // below, for a hand
    const float height = button->screenBox().middle().y;
    const bool isFoot = screen.name() != kCity && height > kRoom && height < Stage::get().view().h / 4;
    if (name == kWayBack || isFoot) how.iconType = kFromBelow;  // prices stand above the buttons at a page's foot
    how.callback = screen.scope().wrap([this, &screen, name, then = how.callback] {
        touched(screen, name);
        then();
    });
    if (how.noTouchZone)
        how.coverCallback = how.callback;
    else if (!how.force)
        how.coverCallback = [this] { touchedBeside(); };
    hand_ = gqvGuideManager().createCoverByRect(std::move(how));
}

// The way to a task's goal -------------------------------------------------------------------------------------------

void Guide::exeTask(const Value& task) {
    taskCancel();
    const BaseCtrl* top = gqvLayerManager().topLayer();
    if (!top || top->TASKID == 0 || !task["target"].isNumber()) return;
    task_ = task;
    clear();
    aloneUntil_ = 0;
}

void Guide::taskCancel() {
    task_ = {};
    steps_.clear();
    next_ = 0;
}

void Guide::findWay(const BaseCtrl& from) {
    const bool otherStage = task_["stage_type"].is(1) || !task_["stage"].sameText(SEL_STAGE_DATA["id"]);
    if (from.TASKID == taskSys::StageListCtrl_ID && otherStage) return;
    const bool elite = task_["stage_type"].is(gameSys::STAGE_TYPE_COPY);
    steps_ = taskSys::findSteps(from.TASKID, task_["target"].integer(), elite);
    if (!steps_.empty() && from.TASKID == taskSys::StageMapCtrl_JY_ID)
        steps_.insert(steps_.begin(), taskSys::StageMapCtrl_PT_ID);
    const auto here = std::ranges::find(steps_, from.TASKID);  // he stands behind that step already
    next_ = here == steps_.end() ? 0 : static_cast<std::size_t>(here - steps_.begin()) + 1;
}

// Where no way leads on, he is shown the way back, and led from there.
bool Guide::leadTask(BaseCtrl& screen) {
    if (!task_.present() || screen.TASKID == 0) return false;
    const auto giveUp = [this] {  // beside a hand that holds him: it is the last one
        if (!hand_ || !hand_.get()->child("hole")) return;
        taskCancel();
        last_ = hand_;
    };
    if (steps_.empty()) {
        if (pointsAt(screen.guildbackBtn, kWayBack)) return true;
        findWay(screen);
    }
    if (steps_.empty()) {
        pointAt(screen, kWayBack, {}, {.force = forces(task_), .coverCallback = giveUp});
        return true;
    }
    for (std::size_t i = next_; i < steps_.size(); ++i) {
        const int step = steps_[i];
        if (pageOf(step) != pageOf(screen.TASKID)) continue;
        const Node* button = buttonOf(screen, step, task_);
        const bool hasWord = task_["target"].is(step) && task_["tips"].present();
        if (!button && !hasWord) continue;
        if (pointsAt(button, step)) return true;
        pointAt(screen, step, task_, {.force = task_["force"].is(1), .coverCallback = giveUp});
        // At the goal the task may have a word to say, also where no button answers for it. It takes the hand's place
        // until it is tapped away.
        if (hasWord)
            hand_ = gqvGuideManager().createCoverByRect(
                {.noTouchZone = true,
                 .coverCallback = screen.scope().wrap([this, step, &screen] {
                     clear();
                     touched(screen, step);
                 }),
                 .text = task_["tips"].text(),
                 .textSize = {500, 120},
                 .textOffPoint = {Stage::get().view().w / 2, Stage::get().view().h / 2 - 100},
                 .textAnchorPoint = {0.5f, 0.5f}});
        return true;
    }
    const int missing = next_ < steps_.size() ? steps_[next_] : 0;
    if (task_["msg"].present() && pageOf(missing) == pageOf(screen.TASKID) && !touched_.contains(screen.name()))
        screen.bringIntoView(missing, std::exchange(task_, {}));  // which has a word for it
    return false;
}

// Lessons ------------------------------------------------------------------------------------------------------------

// None calls him away from his task, but some begin as he asks for it (leadsOn). Where one would lead him to it, or
// back, it may still have a story to tell.
bool Guide::isDue(const LessonStep& step, const BaseCtrl& screen) const {
    if (!step.screen.empty() && step.screen != screen.name()) return false;
    if (step.guide != kGUIDE_ID_PUBLIC && !qvGuideManager::checkGuide(step.guide)) return false;
    if (step.how.only && !step.how.only()) return false;
    const auto last = touched_.find(screen.name());
    if (step.how.after != 0 && (last == touched_.end() || last->second != step.how.after)) return false;
    if (step.how.after == kHisTask && parmOf(step)["award_status"].is(1)) return false;  // that has his award
    return !task_.present() || step.button == kHisTask || screen.name() != kCity;
}

const LessonStep* Guide::dueStep(BaseCtrl& screen) const {
    for (const LessonStep& step : lessonSteps())
        if (isDue(step, screen) && buttonOf(screen, step.button, parmOf(step))) return &step;
    return nullptr;
}

bool Guide::leadsOn(BaseCtrl& page) {
    touched_[page.name()] = kHisTask;
    aloneUntil_ = 0;
    const LessonStep* next = dueStep(page);
    return next && next->how.after == kHisTask;
}

// He may have pressed the button of his task on another page.
bool Guide::beginsTask(BaseCtrl& page) {
    if (!task_["target"].same(TASK_DATA["btn"]["parm"]["target"])) return false;
    const Value asked = std::exchange(task_, {});
    if (leadsOn(page)) return taskCancel(), true;
    task_ = asked;
    return false;
}

bool Guide::leadLesson(BaseCtrl& screen) {
    const LessonStep* step = dueStep(screen);
    if (!step) return false;
    const Value guide = qvGuideManager::getGuide(step->guide), parm = guide["parm"];
    if (task_.present() && (step->button == kHisTask || step->button == kWayBack)) {
        if (tell(guide, guide[step->how.story])) return true;
        return step->button == kHisTask && beginsTask(screen) && leadLesson(screen);
    }
    if (pointsAt(buttonOf(screen, step->button, parm), step->button)) return true;
    if (tell(guide, guide[step->how.story])) return true;
    const auto done = [this, step] {
        tried_.insert(step);
        if (step->how.dialog) gqvGuideManager().kGUIDE_RECRUIT_ARMY_ALERT_STATUS = true;
        if (step->button == kHisTask) goesHome_ = false;  // he is there
    };
    taught_ = step->guide;
    const bool isNew = !tried_.contains(step);
    if (isNew && parm["once"].is(1) && step->how.once && step->how.once()) {
        screen.bringIntoView(step->button, parm);
        touched(screen, step->button);
        done();
        if (qvButton* button = qvButton::around(buttonOf(screen, step->button, parm))) button->click();
        return true;
    }
    const bool isBuilding = step->button == taskSys::HomeMapCtrl_BUILD_ID && step->how.text.empty();
    const Value text = isBuilding ? parm["guideContent"] : guide[step->how.text];
    pointAt(
        screen, step->button, parm,
        {.force = isNew && forces(*step),
         .noTouchZone = step->how.explains,
         .noClear = step->how.stays,
         .callback = done,
         .text = text.text(),
         .textSize = {step->how.textWidth, 0}});
    return true;
}

bool Guide::tell(const Value& guide, const Value& story) {
    if (story.size() == 0 || story.same(heard_)) return false;
    heard_ = story;
    if (!told_.insert(story.json()).second) return false;
    story_ = gqvGuideManager().createStoryView(guide["face"], story, {{Stage::get().view().w / 2, 250}, {}});
    return true;
}

}  // namespace qv
