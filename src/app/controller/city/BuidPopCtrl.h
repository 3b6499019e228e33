// All buildings that can be raised, each with its level, the time of its next one or how far it is, and what the server
// lets be done.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class ScrollView;

class BuidPopCtrl : public PopCtrl {
public:
    BuidPopCtrl();

private:
    void requestData();
    void createView(const Value& panel);
    std::vector<Value> inOrder(const Value& buildings);
    void addRow(Node& row, const Value& record, Node& list);
    void addCosts(Node& row, const Value& conditions);
    void addState(Node& row, const Value& record);
    void addButtons(Node& row, const Value& record, Node& list);
    void press(const Value& button, const Value& queueType);
    void updateQueueBtnText();
    void resourcesChanged();

    struct Running {
        qvButton* speed;
        std::string queueType;
        Value queueId;
    };

    Window window_;
    ScrollView* list_ = nullptr;
    std::vector<int> order_;  // of the buildings, as they came
    std::vector<Running> running_;
    std::vector<Value> lacking_;  // conditions with a price that the stores cannot pay yet
};

}  // namespace qv
