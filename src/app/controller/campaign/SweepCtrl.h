// What repeated sweeps of a stage have brought, battle by battle, and the buttons for more.
//     pushScreen("SweepCtrl", {{"data", reply["data"]}, {"stage", stage}});
#pragma once

#include "app/navigation/PopCtrl.h"

namespace qv {

class List;

class SweepCtrl : public PopCtrl {
public:
    SweepCtrl(const Value& data, Value stage);  // the answer to a sweep, and the stage's record
    void askAnew() override {}                  // the next press tells what the last one has brought

private:
    void createContentView(const Value& data);
    void fill(Node& cell, std::size_t battle);
    void requestData(int diff);

    Value stageData_;
    Value battles_ = Value::list();  // the goods of each
    Node* content_;
    List* list_ = nullptr;
};

}  // namespace qv
