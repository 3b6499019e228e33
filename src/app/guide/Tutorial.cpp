#include "app/guide/Tutorial.h"

#include <algorithm>
#include <utility>

#include "app/guide/GuideHand.h"
#include "app/guide/TaskEngine.h"
#include "app/guide/TaskView.h"
#include "app/navigation/PageCtrl.h"
#include "app/navigation/QVScene.h"
#include "app/navigation/qvLayerManager.h"
#include "app/navigation/qvSceneManager.h"
#include "app/player/PlayerTables.h"
#include "base/Loop.h"
#include "constant/eventSys.h"
#include "constant/gameSys.h"
#include "constant/taskSys.h"
#include "engine/ScrollView.h"
#include "engine/Stage.h"
#include "kit/Backs.h"

namespace qv {

namespace {

constexpr std::string_view kCity = "HomeMapCtrl";

constexpr double kLook = 0.05;  // seconds between two looks at a moving button
constexpr int kMostLooks = 20;

bool fits(const TutorialStep& step, const BaseCtrl& screen) {
    return step.screen == screen.name() && qvGuideManager::checkGuide(step.guide) &&
           (!step.how.only || step.how.only());
}

bool asks(BaseCtrl& screen) { return gqvHttpRequestManager().isAsking(screen.scope().number()); }

bool isForced(const TutorialStep& step) {
    const Value force = qvGuideManager::getGuide(step.guide)["parm"]["force"];
    return !step.how.free && (!force.present() || force.is(1));
}

// Something large lies over it that is no screen of its own: a book, a picture that he has opened.
bool isCovered(const Node& button, const BaseCtrl& screen) {
    constexpr float kLarge = 0.9f;  // of the screen
    const Size view = Stage::get().view();
    for (const Node* taker : Stage::get().takers(button.screenBox().middle())) {
        if (qvGuideManager::isPartOf(&button, *taker)) return false;
        const Rect area = taker->screenBox();
        const bool isLarge = area.w >= view.w * kLarge && area.h >= view.h * kLarge;
        if (isLarge && qvGuideManager::isPartOf(taker, screen)) return true;
    }
    return false;
}

// To be seen, and nothing lies over it.
bool isInReach(const Node& button) {
    const Vec2 middle = button.screenBox().middle();
    const Size view = Stage::get().view();
    if (!Rect{0, 0, view.w, view.h}.contains(middle)) return false;
    for (const Node* taker : Stage::get().takers(middle))
        if (taker->screenBox().contains(middle)) return qvGuideManager::isPartOf(&button, *taker);
    return true;
}

// Beside it, where they hide least, wholly on the screen.
void addText(Node& cover, const Rect& hole, const Rect& hand, const std::string& text, float width) {
    constexpr float kGap = 30, kEdge = 8;
    if (text.empty()) return;
    auto box = qvGuideManager::createRichNode(text, {width, 0});
    const Size size = box->size(), view = Stage::get().view();
    const Vec2 middle = hole.middle();
    const float above = std::max(hole.y + hole.h, hand.y + hand.h), below = std::min(hole.y, hand.y);
    const Vec2 right{hole.x + hole.w + kGap, middle.y - size.h / 2}, left{hole.x - kGap - size.w, right.y};
    const Vec2 upper{middle.x - size.w / 2, above + kGap}, lower{upper.x, below - kGap - size.h};
    const Vec2 higher{upper.x, upper.y + size.h};
    const bool isLeft = middle.x > view.w / 2;
    std::vector<Rect> places;
    for (const Vec2 corner : {isLeft ? left : right, isLeft ? right : left, lower, upper, higher})
        places.push_back(
            {std::clamp(corner.x, kEdge, std::max(kEdge, view.w - size.w - kEdge)),
             std::clamp(corner.y, kEdge, std::max(kEdge, view.h - size.h - kEdge)), size.w, size.h});
    std::vector<Rect> kept = signsInSight();
    kept.insert(kept.end(), {hole, hole, hand, hand});  // these above all
    const Rect place = clearest(places, kept);
    box->setAnchor({0, 0});
    box->setPosition({place.x, place.y});
    cover.adopt(std::move(box));
}

// Something of the scene's own, by its draw order.
bool standsBetween(int lowest, int highest) {
    const QVScene* scene = gqvSceneManager().getCurScene();
    return scene && std::ranges::any_of(scene->children(), [&](const auto& layer) {
               return !layer->removed() && !layer->children().empty() && layer->z() >= lowest && layer->z() <= highest;
           });
}

TaskView* taskBarOf(const BaseCtrl& screen) {
    const auto* page = dynamic_cast<const PageCtrl*>(&screen);
    return page ? dynamic_cast<TaskView*>(page->taskView()) : nullptr;
}

// On this screen: his task's, or another.
Node* awardOn(BaseCtrl& screen) {
    const Node* claim = gqvGuideManager().claimBtn.get();
    const bool isHisTask = claim && qvGuideManager::isPartOf(claim, screen);
    return screen.getTaskButton(isHisTask ? kHisTask : kNextAward, {});
}

bool isFighting() { return gqvSceneManager().getCureSceneName() == "FightingScene"; }

// By a task's pointers.
bool isLed() {
    const auto* tasks = TaskEngine::find();
    return tasks && tasks->leads();
}

void addFrame(Node& cover, const Rect& place) {
    constexpr float kAround = 10;
    constexpr double kHalf = 0.7;
    auto* frame = cover.add(qvdisplay::createScale9Back14({place.w + 2 * kAround, place.h + 2 * kAround}));
    frame->setPosition(place.middle());
    frame->run(forever(seq(fadeTo(100, kHalf), fadeTo(255, kHalf))));
}

}  // namespace

bool awardStands() { return standsBetween(gameSys::kUI_ZORDER_AWARD_22222, gameSys::kUI_ZORDER_AWARD_22222); }

bool questionStands() { return standsBetween(gameSys::kUI_ZORDER_ALERT_55555, gameSys::kUI_ZORDER_ALERT_55555); }

Tutorial::Tutorial() {
    scope_.on(eventSys::GUIDE_DATA, [this](const Value&) { again(); });
    scope_.on(eventSys::AWARD_CLOSE, [this](const Value&) {
        tookAt_ = Loop::get().clock.steady();
        again();
    });
    scope_.on(eventSys::TASK_LIST, [this](const Value&) {
        if (errand_.isDone()) again();
    });
}

void Tutorial::opened(BaseCtrl& screen) {
    letGo();
    touched_.erase(screen.name());
    justCame_ = true;
    seeWay(screen);
    const bool staysHere = gqvLayerManager().getCount() > 1 && !isFighting();  // a battle's result says nothing of it
    if (staysHere) gqvGuideManager().kGUIDE_HOME_TASK_STATUS = false;
    if (isGuided(screen)) hold_.lay();
    if (!asks(screen)) again();  // one with tabs asks in the next frame
}

void Tutorial::seeWay(const BaseCtrl& screen) {
    const bool isCity = screen.name() == kCity, wasHome = std::exchange(atHome_, isCity);
    if (std::exchange(leaves_, false)) return;  // he has told it by the button that he pressed
    if (isCity || taskBarOf(screen)) errand_ = {};
    if (isCity)
        way_ = Way::WithLessons;
    else if (wasHome && !touched_.contains(kCity))  // no hand has led him here
        setOut(Way::Alone);
}

// In the next frame, when everything has its place.
void Tutorial::again() {
    scope_.after(0.01, [this] {
        BaseCtrl* top = gqvLayerManager().topLayer();
        top ? ready(*top) : letGo();
    });
}

void Tutorial::ready(BaseCtrl& shown) {
    BaseCtrl* top = gqvLayerManager().topLayer();
    if (!top || !qvGuideManager::isPartOf(&shown, *top) || asks(*top)) return;
    if (telling_ && gqvGuideManager().getContentLayer()) return;
    letGo();
    if (awardStands()) return;
    if (GUIDE_DATA.json() != left_ && !isLed()) way_ = Way::WithLessons;
    seeErrand();
    if (isGuided(*top))
        show(*top);
    else if (gqvGuideManager().kGUIDE_HOME_TASK_STATUS && way_ == Way::WithLessons)
        pointHome(*top);
    if (taskBarOf(*top)) gqvGuideManager().kGUIDE_HOME_TASK_STATUS = false;
}

// After a battle, not above its result. Who has only come to look around may do so.
void Tutorial::seeErrand() {
    if (leaves_) return;
    const bool justCame = std::exchange(justCame_, false);
    if (!errand_.isDone() || isFighting()) return;
    errand_ = {};
    if (auto* tasks = TaskEngine::find()) tasks->forget();
    gqvGuideManager().clear();  // its hand
    if (justCame) return;
    gqvGuideManager().kGUIDE_HOME_TASK_STATUS = true;
    way_ = Way::WithLessons;
}

// What he came for is done: his task goes on with him.
void Tutorial::pointHome(BaseCtrl& screen) {
    static const TutorialStep kBack{"", kGUIDE_ID_NEWBIE, kWayBack, {.free = true}};
    if (TaskView* bar = taskBarOf(screen))
        bar->pointAgain();
    else if (screen.guildbackBtn)
        pointAt(screen, *screen.guildbackBtn, kBack);
}

void Tutorial::cameBack() {
    const BaseCtrl* top = gqvLayerManager().topLayer();
    if (top && taskBarOf(*top)) errand_ = {};
    if (top && top->name() == kCity) {
        way_ = Way::WithLessons;
        atHome_ = true;
        touched_.erase(top->name());
    }
    again();
}

void Tutorial::setOut(Way way) {
    way_ = way;
    left_ = GUIDE_DATA.json();
}

void Tutorial::goHisWay(bool hasGoal, const std::function<void()>& go) {
    if (pressed_) return go();  // it is the tutorial's way too
    letGo();
    errand_ = {};
    gqvGuideManager().kGUIDE_HOME_TASK_STATUS = false;
    leaves_ = true;
    const Way way = hasGoal ? Way::ToGoal : Way::Alone;
    setOut(way);
    go();
    setOut(way);  // windows that closed for it are no coming back
}

void Tutorial::sendFor(const Value& tid) { errand_ = Errand(tid); }

bool Tutorial::isWanted(const TutorialStep& step, const BaseCtrl& screen) const {
    const bool callsAway = step.button == kWayBack || screen.name() == kCity;
    return way_ == Way::WithLessons || (way_ == Way::Alone && !callsAway);
}

bool Tutorial::isGuided(const BaseCtrl& screen) const {
    return std::ranges::any_of(
        tutorialSteps(), [&](const TutorialStep& step) { return fits(step, screen) && isWanted(step, screen); });
}

void Tutorial::show(BaseCtrl& screen) {
    const auto touched = touched_.find(screen.name());
    for (const TutorialStep& step : tutorialSteps()) {
        const bool due = step.how.after == 0 || (touched != touched_.end() && touched->second == step.how.after);
        if (!due || !fits(step, screen)) continue;
        if (!isWanted(step, screen) || point(screen, step)) return;
    }
}

bool Tutorial::point(BaseCtrl& screen, const TutorialStep& step) {
    const Value guide = qvGuideManager::getGuide(step.guide);
    Value parm = guide["parm"].present() ? guide["parm"].copy() : Value::record();
    if (step.how.type != 0) parm.set("type", step.how.type);
    const Weak<Node> button = step.button == kWayBack ? screen.guildbackBtn : screen.getTaskButton(step.button, parm);
    if (!button) return false;
    if (Node* award = step.button == kWayBack && !isForced(step) ? awardOn(screen) : nullptr) {
        static const TutorialStep kTakeIt{"", kGUIDE_ID_NEWBIE, kNextAward, {.free = true}};
        pointAt(screen, *award, kTakeIt);
        return true;
    }
    if (const Value story = guide[step.how.story]; story.size() > 0 && !told_.contains(story.json())) {
        constexpr double kLater = 0.25;
        if (!mayTell(screen)) {
            scope_.after(kLater, [this] { again(); });
            return true;
        }
        told_.insert(story.json());
        tell(guide, story);
    } else if (step.button == taskSys::HomeMapCtrl_BUILD_ID) {
        hold_.lay();
        screen.showTaskBuilding(parm["build_id"], screen.scope().wrap([this, &screen, &step, button] {
            letGo();
            if (button && gqvLayerManager().topLayer() == &screen) pointAt(screen, *button.get(), step);
        }));
    } else if (arrives(*button.get())) {
        hold_.lay();
        scope_.after(kLook, [this] { again(); });
    } else {
        pointAt(screen, *button.get(), step);
    }
    return true;
}

// Not under a notice, and not just when he reaches for the next award of several.
bool Tutorial::mayTell(BaseCtrl& screen) const {
    constexpr double kReaches = 4;
    const int notices = gameSys::kUI_ZORDER_ALERT_55555;
    if (standsBetween(notices, notices + 1)) return false;
    return Loop::get().clock.steady() - tookAt_ > kReaches || !screen.getTaskButton(kNextAward, {});
}

void Tutorial::tell(const Value& guide, const Value& story) {
    telling_ = true;
    const auto end = [this] {
        telling_ = false;
        again();
    };
    gqvGuideManager().createStoryView(guide["face"], story, {{Stage::get().view().w / 2, 250}, scope_.wrap(end)});
}

// Whether it is still on its way to its place; one that never rests is pointed at where it is.
bool Tutorial::arrives(const Node& button) {
    const Rect before = std::exchange(place_, qvGuideManager::getRect(&button));
    const bool moves = qvGuideManager::isOnItsWay(button) && place_ != before && looks_ < kMostLooks;
    looks_ = moves ? looks_ + 1 : 0;
    return moves;
}

GuideCover Tutorial::coverFor(BaseCtrl& screen, const Node& button, const TutorialStep& step) {
    const auto next = screen.scope().wrap([this, &screen, &step] { touched(screen, step); });
    if (step.how.explains) return {.force = !step.how.free, .noTouchZone = true, .coverCallback = next};
    const auto later =
        screen.scope().wrap([this, &screen, &step, at = Weak(&button)] { pointLater(screen, at, step); });
    const bool force = isForced(step);
    return {
        .rect = qvGuideManager::getRect(&button),
        .force = force,
        .noClear = step.how.stays,
        .iconType = step.button == kWayBack ? kFromBelow : 0,
        .callback = next,
        .coverCallback = force ? Callback<>() : Callback<>(later)};
}

void Tutorial::pointAt(BaseCtrl& screen, const Node& button, const TutorialStep& step) {
    constexpr double kWaits = 0.5;
    if (isCovered(button, screen)) return scope_.after(kWaits, [this] { again(); });
    const Rect place = qvGuideManager::getRect(&button);
    GuideCover cover = coverFor(screen, button, step);
    if (auto* tasks = TaskEngine::find(); tasks && step.button != kHisTask) tasks->taskCancel();
    Node* shown = gqvGuideManager().createCoverByRect(std::move(cover));
    if (!shown) return;
    pointer_ = shown;
    if (step.how.explains) addFrame(*shown, place);
    // Beside the whole task bar, so that he can read the task.
    const Rect kept = step.button == kHisTask ? qvGuideManager::getRect(button.parent()) : place;
    if (!step.how.text.empty())
        addText(
            *shown, kept, handArea(place.middle(), clearestSide(place.middle())),
            qvGuideManager::getGuide(step.guide)[step.how.text].text(), step.how.textWidth);
    if (step.how.dialog) gqvGuideManager().kGUIDE_RECRUIT_ARMY_ALERT_STATUS = true;
    if (isForced(step)) holdLists(button);
}

void Tutorial::holdLists(const Node& button) {
    for (Node* node = button.parent(); node; node = node->parent())
        if (auto* list = dynamic_cast<ScrollView*>(node); list && list->draggable()) {
            list->setDragging(false);
            still_.emplace_back(list);
        }
}

// Who touched something else has not said that he needs no hand. The city does not slide away under him for it: there
// the hand waits until its building is to be seen.
void Tutorial::pointLater(BaseCtrl& screen, const Weak<const Node>& button, const TutorialStep& step) {
    constexpr double kLooksAround = 6;
    screen.scope().after(kLooksAround, [this, &screen, button, &step] {
        if (gqvGuideManager().getContentLayer() || gqvLayerManager().topLayer() != &screen) return;
        const bool isBuilding = step.button == taskSys::HomeMapCtrl_BUILD_ID && button && fits(step, screen);
        if (!isBuilding)
            again();
        else if (isWanted(step, screen) && !awardStands() && isInReach(*button.get()))
            pointAt(screen, *button.get(), step);
        else
            pointLater(screen, button, step);
    });
}

// The button itself gets the touch after this.
void Tutorial::touched(BaseCtrl& screen, const TutorialStep& step) {
    touched_[screen.name()] = step.button;
    pressed_ = true;
    if (screen.name() == kCity && step.button != kHisTask) errand_ = Errand(step.guide);
    scope_.after(0, [this] { pressed_ = false; });
    place_ = {};  // the next button may begin where this one stands
    if (step.how.home) gqvGuideManager().kGUIDE_HOME_TASK_STATUS = true;
    if (!step.how.stays) letGo();
    const auto follows = [&](const TutorialStep& next) { return next.how.after == step.button && fits(next, screen); };
    if (step.how.explains || std::ranges::any_of(tutorialSteps(), follows)) again();
}

void Tutorial::letGo() {
    hold_.release();
    if (std::exchange(telling_, false)) gqvGuideManager().clear();
    if (pointer_) pointer_.get()->remove();
    for (const Weak<ScrollView>& list : std::exchange(still_, {}))
        if (list) list.get()->setDragging(true);
}

}  // namespace qv
