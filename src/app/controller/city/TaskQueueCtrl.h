// The tasks of all kinds on a panel that slides in from the right edge: how far each is, and the way to it. Its tab
// stays in sight and calls when something is finished.
#pragma once

#include <vector>

#include "app/navigation/BaseCtrl.h"

namespace qv {

class List;
class Sprite;
class qvButton;

class TaskQueueCtrl : public BaseCtrl {
public:
    TaskQueueCtrl();
    void requestData();  // again from TASK_LIST

private:
    struct Row {
        Value task;
        std::string heading{};  // of the group that begins here
        bool line = false;      // stands below another of its group
    };

    void addTab();
    void updateTabelView(const Value& groups);
    void fill(Node& cell, const Row&);
    void addTitle(Node& cell, const Value& task);
    void addHeading(Node& cell, const std::string& title);
    void jumpContentOffset();
    void showRedDot();
    void toggle();
    void turnArrow();
    void press(const Value& button);
    static float heightOf(const Row&);

    std::vector<Row> rows_;
    Node* box_;
    List* table_;
    qvButton* tab_ = nullptr;
    Sprite* arrow_ = nullptr;
    Node* shine_ = nullptr;
};

}  // namespace qv
