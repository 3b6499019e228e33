// The task bar of a page: a button that leads to the current task's goal, and what the task is. Once the city has shown
// a task, other pages show it only where its goal lies, or when it is done and its award waits.
#pragma once

#include "app/navigation/BaseCtrl.h"

namespace qv {

class qvButton;

class TaskView : public BaseCtrl {
public:
    TaskView();

    void createTaskView();

    void onEnter() override;

protected:
    virtual Value getTaskData() const;

private:
    bool belongsHere(const Value& task) const;
    void pointAtButton(const Value& task);
    void taskButtonClick();

    qvButton* btn_ = nullptr;  // null while no task shows
    Weak<Node> pointer_;
};

}  // namespace qv
