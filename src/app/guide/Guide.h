// Leads the player by the hand, from button to button, screen after screen. There are two lists of buttons: the way to
// his task's goal (TaskPath.h), and the rows of the lessons that the server has switched on (Lessons.cpp). On each
// screen one of them points, at the first button that is there. It looks by itself what is due, many times a second:
// screens only name their buttons (BaseCtrl::fileTaskButton, getTaskButton).
#pragma once

#include <map>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "app/guide/qvGuideManager.h"
#include "base/Life.h"
#include "base/Single.h"

namespace qv {

class BaseCtrl;
class qvButton;

// Buttons for which tasks have no number.
enum GuideButton {
    kWayBack = 1,  // the screen's guildbackBtn
    kWanted,       // what the lesson's `parm` names: an item, a hero, a soldier, a place
    kDoIt,         // what is then to be done with it
    kRefresh,      // offers others, when the wanted one is not there
    kLookAt,       // what he should see first: materials, prices
    kQueue,        // the list of what is being made
    kTab,          // on which the lesson goes on
    kHisTask,      // the task bar's: takes an award, or goes where the task is done
};

struct LessonStep {
    struct How {
        int after = 0;             // due once this button has been touched under its hand
        bool (*only)() = nullptr;  // and as long as this holds
        bool (*once)() = nullptr;  // where this holds, a lesson with `once` in its `parm` presses the button by itself
        std::string_view story{};  // field of the lesson's record with lines that are told first
        std::string_view text{};   // the same, of a text beside the button; else a building's is `guideContent`
        float textWidth = 250;
        bool stays = false;     // the hand stays after the touch, until the answer has come
        bool explains = false;  // frames the button; a touch anywhere goes on
        bool dialog = false;    // the next dialog belongs to the step too
        bool free = false;      // he may also do something else, whatever the lesson says (`force` of its parm)
    };

    std::string_view screen;  // empty: any
    GuideKind guide;          // while this is on; kGUIDE_ID_PUBLIC: always
    int button;               // asked of the screen, with the lesson's `parm`
    How how{};
};

std::span<const LessonStep> lessonSteps();

class Guide : public Single<Guide> {
public:
    Guide();

    void exeTask(const Value& task);  // to its `target`, with what the screens on the way need; replaces the last one
    void taskCancel();
    bool leadsOn(BaseCtrl& page);  // from its task bar, whose button does nothing else then: a lesson begins there
    bool goesHome() const { return goesHome_; }  // a lesson has ended on a screen, and his task goes on in the city

    void opened(BaseCtrl&);
    void cameBack();  // to a screen, from one above it
    void goAlone();   // he has chosen another way: no hand until a screen opens or another lesson begins

private:
    void look();
    void heedLessons();
    bool hasLearned(const BaseCtrl&) const;
    void touchedBeside();
    void clear();
    void findWay(const BaseCtrl& from);
    bool leadTask(BaseCtrl&);
    bool isDue(const LessonStep&, const BaseCtrl&) const;
    const LessonStep* dueStep(BaseCtrl&) const;
    bool beginsTask(BaseCtrl&);
    bool leadLesson(BaseCtrl&);
    bool tell(const Value& guide, const Value& story);
    bool pointsAt(const Node* button, int name) const;
    void pointAt(BaseCtrl&, int name, const Value& parm, GuideCover);
    void touched(const BaseCtrl&, int button);

    Value task_;
    std::vector<int> steps_;  // of his task; none while he is on his way back to where one begins
    std::size_t next_ = 0;
    std::string lessons_;                              // that are on
    std::set<const LessonStep*> tried_;                // of these lessons: nobody is held at a button twice
    std::map<std::string, int, std::less<>> touched_;  // the last button that was pointed at, by screen
    std::set<std::string> told_;                       // stories: nobody hears one twice
    Value heard_;                                      // the last one
    GuideKind taught_ = kGUIDE_ID_PUBLIC;              // the lesson whose hand came last
    double aloneUntil_ = 0;                            // he has touched something else on this screen
    bool slipped_ = false;                             // since he came here, or since these lessons began
    bool goesHome_ = false;
    GuideHold hold_;
    Weak<Node> hand_, story_;
    Weak<Node> last_;          // hand of a task that he has given up: stays until it is obeyed
    Weak<const Node> button_;  // at which the hand points
    int name_ = 0;
    double busyUntil_ = 0;       // it has been touched, and has a moment to do what it does
    double pressesOnUntil_ = 0;  // a touch beside it may still mean the button before
    Weak<qvButton> airy_;        // while it is pointed at, its clear parts can be touched, too
    Scope scope_;
};

}  // namespace qv
