// The tutorial on the screens. Its steps are rows (TutorialSteps.cpp): on which screen, while which guide is on, at
// which button to point. Screens know nothing of it. They name their buttons for tasks (BaseCtrl::fileTaskButton,
// getTaskButton), and the same names serve here. While a guided screen waits for its data nothing can be touched; an
// answer that fails lets go of everything, so that nobody is locked in.
#pragma once

#include <functional>
#include <map>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "app/guide/Errand.h"
#include "app/guide/qvGuideManager.h"
#include "base/Life.h"
#include "base/Single.h"

namespace qv {

class BaseCtrl;
class ScrollView;

// Buttons for which tasks have no number.
enum GuideButton {
    kWayBack = 1,  // the screen's guildbackBtn
    kWanted,       // what the guide's `parm` names: an item, a hero, a soldier, a place
    kDoIt,         // what is then to be done with it
    kRefresh,      // offers others, when the wanted one is not there
    kLookAt,       // what he should see first: materials, prices
    kQueue,        // the list of what is being made
    kHisTask,      // the task bar's: takes an award, or goes where the task is done
    kNextAward,    // one that waits there: no lesson leads him away from it, and stories let him take it first
};

// Of a screen's rows, the first that fits and whose button is there shows.
struct TutorialStep {
    struct How {
        int after = 0;             // due once this button has been touched under its pointer
        bool (*only)() = nullptr;  // and as long as this holds
        int type = 0;              // goes into `parm`, for buttons that are one of several
        std::string_view story{};  // field of the guide's record with lines that are told first
        std::string_view text{};   // the same, of a text beside the button
        float textWidth = 250;
        bool stays = false;     // the pointer stays after the touch, until the answer has come
        bool explains = false;  // frames the button; a touch anywhere goes on
        bool dialog = false;    // the next dialog belongs to the step too
        bool free = false;      // he may also do something else, whatever the guide says (`force` of its parm)
        bool home = false;      // the last step: from now on all screens point at their way back
    };

    std::string_view screen;
    GuideKind guide;  // while this is on
    int button;       // asked of the screen, with the guide's `parm`
    How how{};
};

std::span<const TutorialStep> tutorialSteps();

// Pointers and stories wait until then: they would lie above it, and it could not be closed.
bool awardStands();
bool questionStands();  // takes every touch, so that hands rest below it

class Tutorial : public Single<Tutorial> {
public:
    Tutorial();

    void opened(BaseCtrl&);
    void ready(BaseCtrl&);  // it has shown an answer; may be a part of the screen on top
    void cameBack();        // to a screen, from one above it
    void again();           // looks what is due, after something has changed without an answer
    void letGo();           // nobody is held or pointed at: an answer failed, or something else comes first

    // Where a button leads that he has pressed; `hasGoal`: a hand of its own shows him what to do there. As on every
    // way that he takes from the city by himself, the lesson that he has left calls him back only when he is there
    // again.
    void goHisWay(bool hasGoal, const std::function<void()>& go);
    void sendFor(const Value& tid);  // by the task bar; once it is done he is shown the way back there

private:
    enum class Way { WithLessons, Alone, ToGoal };

    void seeWay(const BaseCtrl& opened);
    void setOut(Way);
    bool isWanted(const TutorialStep&, const BaseCtrl&) const;
    bool isGuided(const BaseCtrl&) const;
    void show(BaseCtrl&);
    bool point(BaseCtrl&, const TutorialStep&);
    bool mayTell(BaseCtrl&) const;
    void tell(const Value& guide, const Value& story);
    bool arrives(const Node& button);
    void pointAt(BaseCtrl&, const Node& button, const TutorialStep&);
    void pointLater(BaseCtrl&, const Weak<const Node>& button, const TutorialStep&);
    GuideCover coverFor(BaseCtrl&, const Node& button, const TutorialStep&);
    void holdLists(const Node& button);  // in which it lies
    void seeErrand();
    void pointHome(BaseCtrl&);
    void touched(BaseCtrl&, const TutorialStep&);

    GuideHold hold_;
    Weak<Node> pointer_;
    std::vector<Weak<ScrollView>> still_;              // lists that must not carry the button away
    std::map<std::string, int, std::less<>> touched_;  // the last step's button, by screen
    std::set<std::string> told_;                       // stories: nobody hears one twice
    bool telling_ = false;
    double tookAt_ = -60;  // when he last took an award
    Way way_ = Way::WithLessons;
    std::string left_;                      // the guide that was on when he set out; a new one is heard anywhere
    bool leaves_ = false, atHome_ = false;  // no page has opened yet on his way; the last one was the city
    bool pressed_ = false;                  // what a hand pointed at, in this frame
    Errand errand_;
    bool justCame_ = false;  // to a screen that has not shown an answer yet
    Rect place_{};           // of a button that still moves
    int looks_ = 0;          // at it
    Scope scope_;
};

}  // namespace qv
