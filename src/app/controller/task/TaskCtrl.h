// The tasks of the day: each done one brings points, and the points open the boxes along the bar below.
#pragma once

#include <vector>

#include "app/navigation/TabPopup.h"

namespace qv {

class qvButton;

class TaskCtrl : public TabPopup {
public:
    TaskCtrl();

private:
    struct Box {
        Value id;
        qvButton* button = nullptr;
        Node* shine = nullptr;  // while it can be emptied
    };

    void onTab(int tab, bool first) override;
    void show(const Value& data);
    void addTasks(const Value& tasks);
    void addActivityBar(const Value& data);
    void addBox(Node& bar, const Value& record, std::size_t number, Vec2 middle);
    void openBox(const Value& id);
    void showBoxes(const Value& records);
    void press(const Value& button);

    Node *board_ = nullptr, *content_ = nullptr;
    std::vector<Box> boxes_;
};

}  // namespace qv
