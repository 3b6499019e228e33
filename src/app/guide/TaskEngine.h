// Leads the player to a task's goal, button after button: it points, he presses, and it goes on when the pressed
// button has done its work. Screens report when they can be pointed at (ctrlLoadFinish) and answer which of their
// buttons a step means (getTaskButton).
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Life.h"
#include "base/Single.h"
#include "base/Value.h"

namespace qv {

class BaseCtrl;

class TaskEngine : public Single<TaskEngine> {
public:
    void exeTask(const Value& task);  // `target` and what the screens on the way need; replaces the running task
    void goOn(const Value& task);     // the same, from the page that a jump has just opened
    void goOnIn(std::string_view screen, const Value& task);  // once this one, which has just opened, has loaded
    void taskCancel();
    void forget();       // also a task that waits for a screen
    bool leads() const;  // and has not come to the last button
    void ctrlLoadFinish(std::string_view screen);

private:
    enum class Signal { Touched, Loaded };  // the button of the step before, or a screen

    void start(const Value& task);
    void returnTask(const Value& task);  // goes on from the screen behind the back button
    void next(Signal, int page = 0, std::string_view screen = {});
    void point(int step, Value task, int waited = 0);

    Value task_;
    std::vector<int> steps_;
    std::size_t next_ = 0;
    Value waitBack_;       // a task that goes on when the player has come back to an earlier screen
    std::string waitFor_;  // or when this one has loaded
    Scope scope_;
};

}  // namespace qv
