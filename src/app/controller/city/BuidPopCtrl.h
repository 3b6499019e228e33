// All buildings that can be raised, each with its level, the time of its next one or how far it is, and what the server
// lets be done.
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class ScrollView;

class BuidPopCtrl : public PopCtrl {
public:
    BuidPopCtrl();

    void topCallback() override { load(); }  // his stores may have been filled

private:
    void load();
    void createView(const Value& panel);
    void addRow(Node& row, const Value& record, Node& list);
    void addState(Node& row, const Value& record);
    void addButtons(Node& row, const Value& record, Node& list);
    void press(const Value& button, const Value& queueType);

    Window window_;
    ScrollView* list_ = nullptr;
};

}  // namespace qv
